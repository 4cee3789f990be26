/*
 * Runs the Mid-Autumn season: tokens dropped by work, a shop that takes them, and two riddles a
 * day that pay them. Settings() supplies the data for all three. A riddle goes from ShowRiddle()
 * through ShowRiddleNow() and OpenAnswerSelection() to SubmitAnswer(), with a wait of one frame
 * before each step after the first. The day or the season can end in between, so the last two
 * steps ask IsStillOpen() again. The story mark from DayKey() is what prevents a second reward.
 */
#include "tasks/events/MidAutumnEvent.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "dialog/FateManager.h"
#include "dialog/Talk.h"
#include "economy/Offers.h"
#include "engine/base/Files.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Routine.h"
#include "front/LinkConfigManager.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/objects/CoinItem.h"

#include <numeric>
#include <utility>

namespace seaside {

namespace {

constexpr const char* kNoRiddle = "暂时还没有可用的灯谜。";

// Takes the action by value, so that the coroutine owns it while it waits. A reference could
// outlive the caller's object.
Routine InNextFrame(std::function<void()> action) {
  co_await Frames(1);
  action();
}

// Runs in the next frame, after the dialogue box or picker has closed. Does nothing if the game ends before.
void RunAfterInteraction(std::function<void()> action) {
  Routines::Start(InGameManager::instance, InNextFrame(std::move(action)));
}

void OfferSponsoring() {
  // Else the dialogue box would wait until it closes.
  UIManager::instance->HidePanel(UIPanelIndex::CommonItemBuyPanel);
  const auto go = [] { LinkConfigManager::OpenLink("zhong_qiu", "", "6a0c1d2e3f405162738495c1"); };
  talk::Say("小圆", "现在参与众筹即可获得专属桂月签，请问是否要前往?",
            {{"<color=#CB639E>前往</color>", go}, {"算了", nullptr}});
}

}  // namespace

void MidAutumnEvent::Riddle::Describe(Fields& fields) { FIELDS(id, text, answer_item_id, answer_item_ids); }

void MidAutumnEvent::Config::Describe(Fields& fields) {
  FIELDS(token_id, riddle_reward, greetings, riddles, sale_items, drop_rates);
}

const MidAutumnEvent::Config& MidAutumnEvent::Settings() {
  // If the lambda throws, the static stays uninitialized and the next call tries to load again.
  // Unlike the Labor Day table, there are no defaults to fall back on.
  static const Config settings = [] {
    std::string text;
    if (!Files::Read(Files::Content() / "texts" / "MidAutumnEvent.json", text))
      throw std::runtime_error("Missing MidAutumnEvent config");
    Config config;
    FromJson(config, Json::Parse(text), nullptr, "MidAutumnEvent");
    return config;
  }();
  return settings;
}

// Without a manager the season counts as closed, so callers need no check of their own.
bool MidAutumnEvent::IsSeasonActive() {
  return TotalGameManager::instance && TotalGameManager::instance->_is_mid_autumn;
}

void MidAutumnEvent::SetSeasonActive(bool active, bool showMessage) {
  if (!TotalGameManager::instance) return Log::Warning("TotalGameManager 尚未初始化，无法切换中秋活动。");
  TotalGameManager::instance->_is_mid_autumn = active;
  const char* news = active ? "中秋活动已开启，小圆在平水街等你。" : "中秋活动已关闭。";
  Log::Info(news);
  if (showMessage) CommonUIUtils::AddQuickMsg(news);
}

std::vector<std::string> MidAutumnEvent::GetAllItemIds() {
  std::vector<std::string> ids;
  for (const std::string& id : ItemConfig::GetKeys())
    if (id.find(ItemIdKeyword) != std::string::npos) ids.push_back(id);
  // Makes the order independent of how the table lists its keys.
  std::ranges::sort(ids);
  return ids;
}

// Tokens

float MidAutumnEvent::GetDropRate(std::string_view source) {
  const Json& written = Settings().drop_rates[source];
  // A rate may be written as a number or as a text such as "0.05". Anything else gives 0, so that
  // source drops nothing.
  if (written.IsNumber()) return written.AsFloat();
  float rate = 0;
  return written.IsText() && ParseFloat(written.AsText(), rate) ? rate : 0;
}

void MidAutumnEvent::TryDrop(std::string_view source, std::optional<Vec3> position) {
  // The season is checked first, so out of season the settings are not even read.
  if (!IsSeasonActive() || !Random::Chance(GetDropRate(source))) return;
  if (position)
    CoinItem::CreateCoinItem(Settings().token_id, *position, 0.5f);
  else
    Give(Settings().token_id);
}

void MidAutumnEvent::ShowIntroduction() {
  CommonUIUtils::AddDownDialog("小圆",
                               "中秋期间我都会在平水街等你！完成普通任务、收获作物、钓鱼，以及清理野草、树木"
                               "、石头和野生动物，都有机会得到桂月签。每天我这里和家里的桂月兔灯各有一道灯谜"
                               "，答对各得1枚！拿它们来换衣裳、头饰、家具、庭院装饰和玉兔月轮车吧。",
                               "midautumn_tuantuan");
}

// An entry is left out as a whole if the item for sale or any item of its price is unknown, or if
// a needed number is missing or below 1. An entry with an empty price list passes, since all_of is
// true for no elements.
std::vector<std::shared_ptr<CommonBuyItem>> MidAutumnEvent::GetExchangeItems() {
  const auto isItem = [](const Json& entry) {
    return ItemConfig::GetData(entry.Get("item_id", "")) != nullptr;
  };
  const auto isPrice = [&](const Json& need) { return isItem(need) && need.Get("item_number", 0) > 0; };
  std::vector<std::shared_ptr<CommonBuyItem>> offers;
  for (const Json& entry : Settings().sale_items.Items()) {
    if (!isItem(entry) || !std::ranges::all_of(entry["need_item_list"].Items(), isPrice)) continue;
    offers.emplace_back(std::make_shared<CommonBuyItem>())->ArchiveLoad(entry);
  }
  return offers;
}

void MidAutumnEvent::ShowExchange() {
  if (!IsSeasonActive()) return CommonUIUtils::AddQuickMsg("中秋活动尚未开启。");
  CommonUIUtils::ShowCommonItemBuyPanel(GetExchangeItems(), "小圆的中秋兑换铺",
                                        LinkConfigManager::HasLink("zhong_qiu"), "专属桂月签",
                                        OfferSponsoring);
}

// Riddles

std::vector<int> MidAutumnEvent::RiddleDeck(int year, int month, int count) {
  // Starts as 0 to count - 1 in order, and is then only swapped around, so each riddle appears
  // exactly once. A negative count gives an empty deck.
  std::vector<int> deck(static_cast<size_t>(std::max(count, 0)));
  std::iota(deck.begin(), deck.end(), 0);
  // Uses its own random numbers, so that all players get the same riddle on the same day.
  uint32_t state =
      (static_cast<uint32_t>(year) * 372 + static_cast<uint32_t>(month)) * 0x9E3779B1u ^ 0x9E3779B9u;
  // The xorshift steps below turn 0 into 0 again, so a zero state would never produce anything
  // else.
  if (state == 0) state = 1;
  // A Fisher-Yates shuffle from the end: the last open slot trades places with a slot from 0 to
  // size - 1 and is then settled. Any change to the steps, their order or the seed gives players a
  // different riddle from those with the old code.
  for (size_t size = deck.size(); size > 1; --size) {
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    std::swap(deck[size - 1], deck[state % size]);
  }
  return deck;
}

// Uses the day as a place in the month's deck, with the lantern half a deck ahead. With 10 riddles
// on day 7, the visitor takes place 7 and the lantern (7 + 5) % 10 = 2, so their riddles differ.
// On day 17 both come round again. For fewer than 2 riddles the result is 0, so the caller must
// rule out an empty list.
int MidAutumnEvent::RiddleIndex(const LocalDate& date, int count, std::string_view channel) {
  if (count < 2) return 0;
  const int place = date.day + (channel == RiddleChannelLantern ? count / 2 : 0);
  return RiddleDeck(date.year, date.month - 1, count)[static_cast<size_t>(place % count)];
}

// Holds both channel and date, so the two riddles are solved separately and a new day opens them
// again without a reset. The marks are stored progress: with another format, riddles already
// solved today would count as open.
std::string MidAutumnEvent::DayKey(std::string_view channel, const LocalDate& date) {
  return Format("midautumn_riddle_{0}_{1}_{2}_{3}", {channel, date.year, date.month, date.day});
}

std::vector<std::string> MidAutumnEvent::AnswerItemIds(const Riddle& riddle) {
  std::vector<std::string> answers;
  const auto accept = [&](const std::string& id) {
    // Skips unknown items and repeated ids. An empty result means that nobody could solve the
    // riddle, and ShowRiddleNow() then does not offer it.
    if (ItemConfig::GetData(id) && !Contains(answers, id)) answers.push_back(id);
  };
  accept(riddle.answer_item_id);
  std::ranges::for_each(riddle.answer_item_ids, accept);
  return answers;
}

std::string MidAutumnEvent::ChannelName(std::string_view channel) {
  return GText::GetLocalizeText(channel == RiddleChannelLantern ? "桂月兔灯" : "小圆");
}

void MidAutumnEvent::ShowRiddle(const std::string& channel) {
  // Copies the channel, because the caller's string may be gone in the next frame.
  RunAfterInteraction([channel] { ShowRiddleNow(channel); });
}

void MidAutumnEvent::ShowRiddleNow(const std::string& channel) {
  if (!IsSeasonActive()) return CommonUIUtils::AddQuickMsg("灯谜会在中秋活动期间开放。");
  const std::vector<Riddle>& riddles = Settings().riddles;
  if (riddles.empty()) return CommonUIUtils::AddQuickMsg(kNoRiddle);
  if (Story().HasMark(TodayKey(channel)))
    return CommonUIUtils::AddQuickMsg(
        GText::GFormat("今天{0}这边的灯谜已经猜对啦，明天再来吧！", {ChannelName(channel)}));
  // Refers into the settings, which are never reloaded, so the question can carry a pointer to the
  // riddle through the later frames.
  const Riddle& riddle =
      riddles[static_cast<size_t>(RiddleIndex(ToLocalDate(), static_cast<int>(riddles.size()), channel))];
  if (riddle.text.empty() || AnswerItemIds(riddle).empty()) return CommonUIUtils::AddQuickMsg(kNoRiddle);

  // Fixes the mark when the riddle is shown. If the player answers after midnight, TodayKey() no
  // longer matches it and IsStillOpen() turns the answer away.
  const auto answer = [question = Question{channel, TodayKey(channel), &riddle}] {
    RunAfterInteraction([question] { OpenAnswerSelection(question); });
  };
  CommonUIUtils::AddDownDialog(
      "今日中秋灯谜",
      GText::GFormat("{0}\n猜一件物品。提交正确物品1件，获得桂月签×{1}；答错不扣物品。",
                     {GText::GetLocalizeText(riddle.text), Settings().riddle_reward}),
      "", {{"放入谜底物品", answer}, {"再想一想", nullptr}}, "midautumn_daily_riddle");
}

bool MidAutumnEvent::IsStillOpen(const Question& question) {
  const bool isOfToday = IsSeasonActive() && question.mark == TodayKey(question.channel);
  if (isOfToday && !Story().HasMark(question.mark)) return true;
  // If the question is still of today, the only reason left is that it has been solved. Otherwise
  // the day has changed or the season has closed.
  CommonUIUtils::AddQuickMsg(isOfToday ? "今天的奖励已经领取过啦。" : "灯谜已经刷新，请重新查看今天的题目。");
  return false;
}

void MidAutumnEvent::OpenAnswerSelection(const Question& question) {
  if (!IsStillOpen(question)) return;
  const auto caption = [](int, Ref<GText> text) { text->SetText("提交1件"); };
  // The flag is shared by all copies of the callback, so confirming twice submits once. The number
  // is tested first, so a call with 0 does not use up the only submission.
  const auto submit = [question, isSubmitted = std::make_shared<bool>()](std::shared_ptr<BegItem> item,
                                                                         int number) {
    if (number > 0 && !std::exchange(*isSubmitted, true))
      RunAfterInteraction([question, item] { SubmitAnswer(question, item); });
  };
  CommonUIUtils::ShowSelectItem(MainBag(), nullptr, caption, submit, /*canSetNumber=*/false);
}

void MidAutumnEvent::SubmitAnswer(const Question& question, const std::shared_ptr<BegItem>& item) {
  TBeg& beg = *MainBag();
  // Another frame has passed since the choice, so both the question and the item's presence in the
  // bag are checked again.
  if (!IsStillOpen(question) || !TBeg::CheckItemIsValid(beg.GetBIBItem(item))) return;
  if (!Contains(AnswerItemIds(*question.riddle), item->itemId))
    return CommonUIUtils::AddQuickMsg("这件物品还不太对，再想一想吧！物品已保留。");
  // Checked before anything changes, so that the player does not give up an item or the day's
  // riddle for a reward that cannot be paid.
  if (!ItemConfig::GetData(Settings().token_id) || Settings().riddle_reward < 1)
    return CommonUIUtils::AddQuickMsg("灯谜奖励暂不可用，请稍后再试。");
  // From here on there is no early return. The mark comes first, so any later submission for this
  // question fails in IsStillOpen().
  Story().AddMark(question.mark);
  beg.DeleteItem(item);
  const auto tokens = std::make_shared<BegItem>(Settings().token_id);
  tokens->number = Settings().riddle_reward;
  CommonUIUtils::AddItemToPlayer(tokens, /*isRightDownPop=*/true);
  ShowRiddleRewardFeedback(question.channel);
}

void MidAutumnEvent::ShowRiddleRewardFeedback(std::string_view channel) {
  // Used without a null check, because SubmitAnswer() has already made sure that the token exists
  // in the table.
  const ItemConfig& token = *ItemConfig::GetData(Settings().token_id);
  CommonUIUtils::AddQuickMsg(GText::GFormat("<color=#7CE38B>猜对啦！</color><color=#8FD3FF>{0}</"
                                            "color>这边的灯谜解开了，获得 <color=#FFD24A>{1} ×{2}</color>。",
                                            {ChannelName(channel), GText::GetLocalizeText(token.textName),
                                             Settings().riddle_reward}),
                             4, token.Sprite());
  PlaySound(Format("bianzhong_small_{0}", {Random::Int(0, 3)}), 0.5f);
}

}  // namespace seaside
