#pragma once
#include "engine/base/Dates.h"
#include "engine/base/Json.h"
#include "engine/base/Vector.h"

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace seaside {

class BegItem;
class CommonBuyItem;
class Fields;

// The Mid-Autumn season. Work brings tokens, the visitor and the rabbit lantern each ask a riddle every real
// day, and the visitor sells the season's items for tokens. All progress is stored in story marks.
class MidAutumnEvent {
 public:
  static constexpr const char* ItemIdKeyword = "midautumn";
  static constexpr const char* RiddleChannelNpc = "npc";
  static constexpr const char* RiddleChannelLantern = "lamp";
  static constexpr std::array DropSources{"task", "animal", "crop", "weed", "tree", "stone", "fishing"};

  struct Riddle {
    std::string id, text;
    std::string answer_item_id;
    std::vector<std::string> answer_item_ids;  // other accepted answers
    void Describe(Fields& fields);
  };
  struct Config {
    std::string token_id;
    int riddle_reward = 0;  // in tokens
    std::vector<std::string> greetings;
    std::vector<Riddle> riddles;
    Json sale_items, drop_rates;
    void Describe(Fields& fields);
  };
  static const Config& Settings();  // read once

  static bool IsSeasonActive();
  static void SetSeasonActive(bool active, bool showMessage);
  static std::vector<std::string> GetAllItemIds();

  // The options of the visitor and the lantern
  static void ShowIntroduction();
  static void ShowExchange();
  static std::vector<std::shared_ptr<CommonBuyItem>> GetExchangeItems();
  static void ShowRiddle(const std::string& channel);

  // Gives a token with a certain chance: on the ground at the position, or into the bag.
  static void TryDrop(std::string_view source, std::optional<Vec3> position = {});
  static float GetDropRate(std::string_view source);

  // The riddle for a day, and the story mark for having solved it.
  static std::vector<int> RiddleDeck(int year, int month, int count);  // the first month is 0
  static int RiddleIndex(const LocalDate& date, int count, std::string_view channel);
  static std::string DayKey(std::string_view channel, const LocalDate& date);
  static std::string TodayKey(std::string_view channel) { return DayKey(channel, ToLocalDate()); }
  static std::vector<std::string> AnswerItemIds(const Riddle& riddle);
  static std::string ChannelName(std::string_view channel);

 private:
  struct Question {
    std::string channel, mark;
    const Riddle* riddle;
  };
  static void ShowRiddleNow(const std::string& channel);
  static bool IsStillOpen(const Question& question);  // if not, tells the player why
  static void OpenAnswerSelection(const Question& question);
  static void SubmitAnswer(const Question& question, const std::shared_ptr<BegItem>& item);
  static void ShowRiddleRewardFeedback(std::string_view channel);
};

}  // namespace seaside
