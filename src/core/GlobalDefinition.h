#pragma once
#include "engine/scene/Object.h"

#include <functional>
#include <string>
#include <string_view>

namespace seaside {

class SceneLight;

// Shared constants and small tools: running ids, the names of the months and days, formatting.
class GlobalDefinition {
 public:
  inline static int thisUUID = 0;
  static constexpr int CHARA_PROPERTY_COUNT = 7;
  static constexpr int monthDayDict_Normal[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  static constexpr int monthDayDict_Run[] = {31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  static constexpr const char* weekTxtmap[] = {"星期一", "星期二", "星期三", "星期四",
                                               "星期五", "星期六", "星期日"};
  static constexpr int maxCardStarLevel = 3;
  inline static int _stateUUID = 0;
  static constexpr float ability_need_exp_list[] = {100,  380,  770,  1300,  2150,
                                                    3300, 4800, 6900, 10000, 15000};

  static int GetUUID() { return ++thisUUID; }
  static int GetStateUUID() { return ++_stateUUID; }
  static std::string formatTime(std::string text, int length);  // pads the text with zeros on the left
  static std::string GetGUIImgPath(std::string_view name);
  static bool GetIsMidNight(int hour) { return hour == 23 || hour == 24 || (hour >= 0 && hour <= 6); }
  static bool GetIsNeedSleepHour(int hour) { return hour >= 0 && hour <= 4; }
  static Color HexToColor(std::string_view text);  // for example "FF8000"

  // Lights an object and everything below it with the light of a place, wherever the object is.
  static void ChangeAllMats(Object& item, Ref<SceneLight> light);
  static void ChangeItemLayer(Object& item, std::string_view layer, bool isRecursive);
  static void WaitTimeAndDoSomething(float seconds, std::function<void()> callback);
};

}  // namespace seaside
