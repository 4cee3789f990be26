#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "player/growth/InspirationTagManager.h"

#include <string>
#include <vector>

namespace seaside {

class GButton;
class Image;
class InspirationTagUICell;
class Label;

enum class RollState { WAIT_, ROLLING_, COMPUTE_, FINIHSED_ };
std::vector<const char*> NamesOf(RollState);

// Four reels of the player's tags, with the button that starts and stops them and the bar that their points
// fill. The machine has them, and so has the night's dream.
class InspirationReels : public Component {
 public:
  static constexpr int kReels = 4, kCells = 12;  // on each

  Event<> onScored;  // half a second after both passes

  void Init();
  void Reset(InspirationScene scene, int maxCount, int startCount);  // freshly filled, and waiting
  RollState State() const { return rollState; }
  int ThisCount() const { return thisCount; }
  void AddCount(int points);

  // Where the tags lie, reel by reel: the middle of each is filled first.
  static std::vector<std::string> initTagList(std::vector<std::string> source);

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void Press();
  void Move(float seconds);
  void finishRoll();
  void computeRoll(bool isFirst);
  void ShowCount(float seconds);

  Ref<GButton> btn_roll;
  std::string _stopText;
  Ref<Image> fill_This;
  Ref<Label> txt_count, txt_maxcount;
  Ref<Object> node_reels, node_cell;  // hold the cells, and the numbers that float up
  std::vector<float> lineSpeedList;   // pixels a second; below 0 is down
  float downCellHeight = 0, cellHeight = 80, cellWidth = 96;

  std::vector<Ref<InspirationTagUICell>> allInspirationTagUICellList;
  std::vector<Ref<InspirationTagUICell>> thisRolledTagUICellList;  // the board
  InspirationScene _scene = InspirationScene::SLEEP_;
  int maxInspirationCount = 1, thisCount = 0;
  RollState rollState = RollState::WAIT_;
};

}  // namespace seaside
