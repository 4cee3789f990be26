// The steps of the opening story and of all quest lines. Their words and their order stand in tasks.tsv.
#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "dialog/FateManager.h"
#include "economy/JobTasks.h"
#include "engine/time/Sequence.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_CapeVilla.h"
#include "items/bags/TBeg.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "social/SocialManager.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/quests/DivingTasks.h"
#include "tasks/quests/QuestStep.h"

namespace seaside {

namespace {

using Rules = std::vector<QuestRule>;
using Message = MESSAGE_TYPE;

constexpr int kTwoHearts = 2 * PlayerFetter::kHeart;

// ---- What is measured

auto AnyMark(std::vector<const char*> marks) {
  // Gives 1 if at least one mark is set, else 0, and so goes with a `need` of 1. The list is
  // captured by value because the rule outlives this call; the texts are only pointed to and must
  // last as long.
  return [marks](const QuestStep&) {
    return std::ranges::any_of(marks, [](auto mark) { return Story().HasMark(mark); });
  };
}

auto Held(const char* itemId) {
  // Asks the bag at each check, so the number falls again when the items are used up.
  return [itemId](const QuestStep& step) { return step.OwnPlayer()->MainBeg()->GetItemNumber(itemId); };
}

// Counts the characters whose friendship with the player is at least two hearts. The player is
// skipped, should the list include them.
int Friends(const QuestStep& step) {
  const Ref<PlayerState> player = step.OwnPlayer();
  const auto isFriend = [&](const Ref<PlayerState>& person) {
    return person != player &&
           Social().GetPlayerFriendly(person->PlayerNameId(), player->PlayerNameId()) >= kTwoHearts;
  };
  return static_cast<int>(std::ranges::count_if(PawnManager::instance->DirectAllPawns(), isFriend));
}

// Without a delivery job the pointer is null and the number is 0.
int Deliveries(const QuestStep&) {
  const auto job = std::dynamic_pointer_cast<DelevaryWorkTask>(
      PlayerTaskManager::OfPlayer()->GetTaskByID("delivery_work"));
  return job ? job->SuccessTask() : 0;
}

// Gives 0 or 1 and not the number of sheds, since any_of stops at the first. Null entries in the
// list are passed over.
int Sheds(const QuestStep& step) {
  const auto isShed = [](const Ref<HouseState>& house) {
    return house && house->Host().Get<HouseState_Jishe>();
  };
  return std::ranges::any_of(step.OwnPlayer()->AllHouse(), isShed);
}

// The plan is used up as soon as the site stands.
int PlansOfSheds(const QuestStep& step) {
  // The sum is compared with a `need` of 1, so a plan in the bag, the mark of a placed site or a
  // finished shed is enough alone. A player who placed the plan early isn't stuck.
  return Held("ji_she")(step) + Story().HasMark("has_placed_ji_she") + Sheds(step);
}

// ---- What is counted

int CountTakings(int sum, const AH_Message& sale) {
  // A negative amount counts as 0, and the upper bound is the room left below kMostCounted, so the
  // sum can't overflow. 590 and a sale of 25 make 615. The clamp needs a `sum` no higher than
  // kMostCounted, which ArchiveLoad ensures for saved values.
  return sum + std::clamp(sale.Param<int>(1), 0, PawnTask::kMostCounted - sum);
}

int CountStreak(int streak, const AH_Message& message) {
  // Whichever task failed, the streak is broken: 9 becomes 0.
  if (message.message_type == Message::TASK_FAILED) return 0;
  const auto task = message.Param<std::shared_ptr<PawnTask>>(0);
  // The condition adds 1 for a "delivery_order" and 0 for other tasks, which leave the streak as
  // it is.
  return streak + (task && task->TaskID() == "delivery_order");
}

int CountPerch(int count, const AH_Message& message) {
  const auto item = message.Param<std::shared_ptr<BegItem>>(0);
  // Adds 1 for each matching message. Perch that come in while GathersUnderWater() is false don't
  // count here, whereas nature_2 takes them from anywhere, since it looks at the bag.
  return count + (item && item->itemId == "lu_yu" && GathersUnderWater());
}

auto Says(const char* name, const char* text) {
  return [=] { return KeyValueStringPair{name, text}; };
}

KeyValueStringPair NeedsVehicle() {
  // Looked up whenever the page is built. Getting a vehicle changes only this line: knight_00 has
  // no `need` and ends by its mark.
  return {"载具", Player()->VechileCount() > 0 ? "已拥有" : "风潭路 八棱汽车"};
}

void OpenLivelihoods() {
  const Ref<PlayerTaskManager> tasks = PlayerTaskManager::OfPlayer();
  // Called by GiveRewards while main_plot_1 is ending. The short wait puts off the first steps of
  // the three other lines until that call is over.
  Sequence().Wait(0.1f).Call(tasks, [tasks] {
    for (const char* id : {"nature_00", "gold_00", "knight_00"}) tasks->AddTask(id);
  });
}

// clang-format off
Rules MainPlot() {
  // The initializers have to keep the order of the fields in QuestRule, and fields left out keep
  // their defaults. main_plot_01 has no `need`, so there is nothing to reach and it just waits for
  // its mark.
  return {
    {.id = "main_plot_0", .ownerKey = "MainPlotTask_0",
     .need = 1, .measure = AnyMark({"has_house_hire", "has_house_owned", SII_CapeVilla::UnlockMark}),
     .demand = Says("任务目标", "找一个房子住")},
    {.id = "main_plot_01", .ownerKey = "MainPlotTask_01", .finishedMark = "mainplot_01_finished"},
    {.id = "main_plot_1", .ownerKey = "MainPlotTask_1", .finishedMark = "mainplot_1_finished",
     .demand = Says("任务目标", "前往镇上的公告栏"), .afterwards = OpenLivelihoods}};
}

// There are no supply runs yet.
Rules RiderLine() {
  // A reward lists popularity, friendship and coupons: {10, 20, 1} gives one coupon, {20, 20}
  // none. knight_2 asks the delivery job for its number, while knight_4 counts messages itself and
  // needs `countKey` to keep the count in a save. knight_5 has the key but no `count`, so it only
  // carries a loaded number on into the next save.
  return {
    {.id = "knight_00", .ownerKey = "Knight_00", .demand = NeedsVehicle},
    {.id = "knight_0", .ownerKey = "KnightTask_0",
     .need = 1, .measure = AnyMark({"has_open_knight_order"}), .reward = {10, 20, 1}},
    {.id = "knight_2", .ownerKey = "KnightTask_2",
     .need = 5, .measure = Deliveries, .watches = {Message::TASK_SUCCESS},
     .progressName = "完成订单", .reward = {20, 20}},
    {.id = "knight_4", .ownerKey = "KnightTask_4",
     .need = 10, .watches = {Message::TASK_SUCCESS, Message::TASK_FAILED}, .count = CountStreak, .countKey = "acc_num",
     .isStreakOfADay = true, .progressName = "连续成功", .reward = {50, 60, 1}},
    {.id = "knight_5", .ownerKey = "KnightTask_5", .countKey = "acc_num", .isOpenEnd = true},
    {.id = "knight_6", .ownerKey = "KnightTask_6"}};
}

// The fund is closed, so nobody can invest yet.
Rules MoneyLine() {
  // gold_1 and gold_4 hear the same message; one adds 1 for each sale, the other the amount.
  // gold_5 has both `measure` and `countKey`, so its number is saved but measured anew after
  // loading. The measure of gold_6 is 1 from the start: its first check makes it finishable, and
  // then only the mark is awaited.
  return {
    {.id = "gold_00", .ownerKey = "GoldTask_00"},
    {.id = "gold_0", .ownerKey = "GoldTask_0",
     .need = 1, .measure = AnyMark({"has_pick_up_from_mlr"}), .reward = {10, 20}},
    {.id = "gold_1", .ownerKey = "GoldTask_1",
     .need = 3, .watches = {Message::ON_PROMOTION_SUCCESS}, .count = [](int sales, auto&) { return sales + 1; },
     .countKey = "acc_order", .progressName = "完成单量", .reward = {20, 30, 1}},
    {.id = "gold_2", .ownerKey = "GoldTask_2", .need = 1, .measure = AnyMark({"has_level_up_card"})},
    {.id = "gold_3", .ownerKey = "GoldTask_3",
     .need = 1, .measure = [](auto& step) { return step.OwnPlayer()->GetBookProcess("tan_pan_primary") >= 1; },
     .watches = {Message::ON_BOOK_READ_FINISHED}, .reward = {30, 30, 1}},
    {.id = "gold_4", .ownerKey = "GoldTask_4",
     .need = 600, .watches = {Message::ON_PROMOTION_SUCCESS}, .count = CountTakings,
     .countKey = "acc_day_finished_money", .demand = Says("任务要求", "在人物菜单里选“推销”，谈成的才算"),
     .progressName = "今日销售额", .reward = {40, 60, 2}},
    {.id = "gold_5", .ownerKey = "GoldTask_5",
     .need = 3, .measure = Friends, .watches = {Message::ADD_FRIEND_VAL}, .countKey = "this_friend_count",
     .demand = Says("任务目标", "和三个人的友好度达到两颗心"), .progressName = "当前数量", .reward = {30, 30}},
    {.id = "gold_6", .ownerKey = "GoldTask_6", .need = 1, .measure = [](auto&) { return 1; }},
    {.id = "gold_7", .ownerKey = "GoldTask_7", .countKey = "this_investment_amount", .isOpenEnd = true}};
}

Rules NatureLine() {
  // nature_0, nature_1 and nature_2 look at the bag, and `handedIn` takes the needed number out at
  // the end, such as 20 za_cao. nature_3 wants both tools at the same time but leaves them with
  // the player. nature_4 reads a counter of the story, and its reward {20, 0, 1} has no friendship
  // in it.
  return {
    {.id = "nature_00", .ownerKey = "NatureTask_00"},
    {.id = "nature_0", .ownerKey = "NatureTask_0", .startMark = "has_get_nature_task",
     .need = 20, .measure = Held("za_cao"), .watches = {Message::NEW_ITEM},
     .progressName = "杂草数量", .handedIn = "za_cao", .reward = {10, 20, 1}},
    {.id = "nature_1", .ownerKey = "NatureTask_1",
     .need = 10, .measure = Held("wood"), .watches = {Message::NEW_ITEM},
     .progressName = "木材数量", .handedIn = "wood", .reward = {20, 30}},
    {.id = "nature_2", .ownerKey = "NatureTask_2",
     .need = 6, .measure = Held("lu_yu"), .watches = {Message::NEW_ITEM},
     .progressName = "鲈鱼数量", .handedIn = "lu_yu", .reward = {20, 30, 1}},
    {.id = "nature_3", .ownerKey = "NatureTask_3",
     .need = 1, .measure = [](auto& step) { return step.OwnPlayer()->MainBeg()->HasItems({"jiao_shui_hu", "chu_tou"}); },
     .watches = {Message::NEW_ITEM}, .demand = Says("任务要求", "打造<color=red>浇水壶和锄头</color>各一把"), .reward = {20}},
    {.id = "nature_4", .ownerKey = "NatureTask_4",
     .need = 3, .measure = [](auto&) { return Story().GetAchievementCount("farm_reward_count"); },
     .watches = {Message::NEW_ITEM}, .demand = Says("任务要求", "播种并收获3次"), .progressName = "当前收获次数",
     .reward = {20, 0, 1}}};
}

Rules BreedingLine() {
  // These marks don't follow the default pattern, which would give "breed_1_finished", so each has
  // to be named.
  return {
    {.id = "breed_0", .ownerKey = "BreedTask_0", .finishedMark = "plot_breed_0_finished",
     .demand = Says("任务要求", "去叽叽黄焖鸡找刘芳聊聊")},
    {.id = "breed_1", .ownerKey = "BreedTask_1", .finishedMark = "breed_finished_1",
     .need = 1, .measure = PlansOfSheds, .watches = {Message::NEW_ITEM},
     .demand = Says("任务要求", "获得<color=red>小型畜棚施工图</color>")},
    {.id = "breed_2", .ownerKey = "BreedTask_2", .finishedMark = "breed_finished_2",
     .need = 1, .measure = Sheds, .watches = {Message::BUILD_FINISHED},
     .demand = Says("任务要求", "建造一座小型畜棚")}};
}

Rules WaveLine() {
  // A function and not a finished text, so that the words are translated when the page is built
  // and not when the table is.
  const auto lungs = [] {
    return KeyValueStringPair{"任务要求", GText::GFormat("<color=red>[{0}]</color>达到<color=red>{1}</color>",
                                                     {GText::GetLocalizeText("强健"), 1})};
  };
  // wave_1 counts five catches from its own messages, wave_2 looks into the bag. Its test of
  // CanBeFinshed() keeps the number at 1 even if the item has left the bag since.
  return {
    {.id = "wave_0", .ownerKey = "WaveTask_0", .finishedMark = "wave_finished_0", .startMark = "has_get_wave_task",
     .need = 1, .measure = [](auto&) { return PeopleSkillDataManager::instance->CheckHasSkill("qiang_jian_0"); },
     .watches = {Message::PLAYER_SKILL_LEVEL_UP}, .demand = lungs, .reward = {20, 30, 1}},
    {.id = "wave_1", .ownerKey = "WaveTask_1", .finishedMark = "wave_finished_1",
     .need = 5, .watches = {Message::NEW_ITEM}, .count = CountPerch, .countKey = "this_count",
     .progressName = "捕获数量", .reward = {20, 30, 1}},
    {.id = "wave_2", .ownerKey = "WaveTask_2", .finishedMark = "wave_finished_2",
     .need = 1, .measure = [](auto& step) { return step.CanBeFinshed() || Held("lang_zi_zhi_xin")(step) > 0; },
     .watches = {Message::NEW_ITEM}, .progressName = "浪子之心", .reward = {20, 30, 1}}};
}
// clang-format on

}  // namespace

const Rules& QuestRule::All() {
  // Built at the first call and not changed afterwards. Each QuestStep keeps a reference to its
  // rule, which would dangle if this vector grew or was replaced.
  static const Rules all = [] {
    Rules rules;
    for (const auto line : {MainPlot, RiderLine, MoneyLine, NatureLine, BreedingLine, WaveLine})
      std::ranges::move(line(), std::back_inserter(rules));
    return rules;
  }();
  return all;
}

}  // namespace seaside
