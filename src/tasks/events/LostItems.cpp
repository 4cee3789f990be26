// The part of IngameTownActivityManager that collects lost items, and adds lucky finds to work.
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "core/save/DataTranslateTool.h"
#include "core/save/LoadEach.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/scene/World.h"
#include "engine/time/Sequence.h"
#include "items/Giving.h"
#include "items/bags/BegManager.h"
#include "items/bags/TBeg.h"
#include "items/panels/LostItemBoxTooptipPanel.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "tasks/events/MidAutumnEvent.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/objects/CoinItem.h"

namespace seaside {

namespace {

using Level = LostItemBoxWarningLevel;

constexpr const char* kFetchThem = "您有遗失的物品，请前往礼堂门口<color=yellow>失物招领箱</color>处领取";

void Tell(std::string_view pattern, int number, float seconds) {
  CommonUIUtils::AddQuickMsg(GText::GFormat(pattern, {number}), seconds);
}

// Returns a separate list, so callers can destroy pickups while they walk through it. Pickups
// without an item are dropped here, and the callers rely on that when they use BegItem()
// unchecked.
std::vector<Ref<CoinItem>> LyingAbout() {
  std::vector<Ref<CoinItem>> pickups = World::instance().All<CoinItem>();
  std::erase_if(pickups,
                [](const Ref<CoinItem>& pickup) { return pickup->IsInDestory() || !pickup->BegItem(); });
  return pickups;
}

// The finds. `kWorks` has their chances for each kind of work, in this order.
struct Find {
  const char* itemId;
  // Null means that the find is not tied to a season.
  bool (*isInSeason)() = nullptr;
};
constexpr Find kFinds[] = {{"surprise_coin"},
                           {"travel_coin"},
                           {"li_shi", IngameTownActivityManager::CanGrantNewYearEventItem},
                           {"jiang_bin_ren", IngameTownActivityManager::CanGrantChristmasEventItem},
                           {"travel_scroll"},
                           {"huan_jing_wan_hua_tong", IngameTownActivityManager::CanGrantChristmasEventItem}};
struct Work {
  const char* message;
  std::string_view source;
  // One chance for each entry of kFinds, matched by position. A find added there without a number
  // here gets 0 and never turns up for that work.
  float chances[std::size(kFinds)];
};
constexpr Work kWorks[] = {
    {MESSAGE_TYPE::ON_FINISH_NORMAL_TASK, "task", {0.1f, 0.1f, 0, 0.1f, 0.4f, 0}},
    {MESSAGE_TYPE::ON_KILL_WILD_ANIMAL, "animal", {0.03f, 0.03f, 0.08f, 0.09f, 0.2f, 0.1f}},
    {MESSAGE_TYPE::ON_CLEAR_CORP, "crop", {0.02f, 0.02f, 0.036f, 0.045f, 0.2f, 0.09f}},
    {MESSAGE_TYPE::ON_CLEAR_STONE, "stone", {0.015f, 0.015f, 0.039f, 0.045f, 0.2f, 0.1f}},
    {MESSAGE_TYPE::ON_CLEAR_WEED, "weed", {0, 0, 0.01f, 0.01f, 0.05f, 0.04f}},
    {MESSAGE_TYPE::ON_CLEAR_TREE, "tree", {0.02f, 0.02f, 0.1f, 0.1f, 0.3f, 0.2f}}};

// Each find is rolled separately, so one piece of work can bring several finds or none. Messages
// other than the one for jobs must carry a position as parameter 0, and those for animals also a
// bool as parameter 1.
void RollFinds(const Work& work, const AH_Message& message) {
  std::optional<Vec3> spot;  // none for jobs, whose finds go into the bag
  if (work.source != "task") spot = message.Param<Vec3>(0);
  // For an animal with a true flag, only the token drop counts as fishing. The finds below still
  // use the chances of the animal row.
  MidAutumnEvent::TryDrop(work.source == "animal" && message.Param<bool>(1) ? "fishing" : work.source, spot);
  for (size_t i = 0; i < std::size(kFinds); ++i) {
    const Find& find = kFinds[i];
    // Luck changes only the first find, so surprise_coin must stay at index 0 of kFinds. With a
    // ratio of 1.2, its chance for a job rises from 0.1 to 0.12.
    const float chance = work.chances[i] * (i == 0 ? IngameTownActivityManager::GetSurpriseCoinRatio() : 1);
    // The season is asked last, only after a roll has succeeded.
    if (chance == 0 || !Random::Chance(chance) || (find.isInSeason && !find.isInSeason())) continue;
    if (spot)
      CoinItem::CreateCoinItem(find.itemId, *spot + Vec3(0, 0.6f, 0), 0.5f);
    else
      Give(find.itemId);
  }
}

}  // namespace

// The handlers keep references to the rows, which is possible because kWorks exists for the whole
// run of the program.
void IngameTownActivityManager::ListenForDrops() {
  for (const Work& work : kWorks)
    Listen(work.message, [&work](const AH_Message& message) { RollFinds(work, message); });
}

float IngameTownActivityManager::GetSurpriseCoinRatio() {
  constexpr std::pair<std::string_view, float> kLuck[] = {{"tian_jiang_jing_xi_I", 1.1f},
                                                          {"tian_jiang_jing_xi_II", 1.2f},
                                                          {"tian_jiang_jing_xi_III", 1.3f},
                                                          {"e_yun_lian_lian_I", 0.9f},
                                                          {"e_yun_lian_lian_II", 0.8f}};
  const Ref<PawnBuffManager> buffs = Player()->BuffMgr();
  // The first matching tag wins and ratios are not multiplied. With both tian_jiang_jing_xi_I and
  // e_yun_lian_lian_I the result is 1.1, not 0.99.
  for (const auto& [tag, ratio] : kLuck)
    if (buffs->GetHasBuffHasTags(tag)) return ratio;
  return 1;
}

// False means that the item was not stored, because the box is full or refused it. The caller
// decides what becomes of the item.
bool IngameTownActivityManager::AddItemToLostItemBeg(Item new_item) {
  return !_beg_lostItem->GetIsFull() && _beg_lostItem->AddItem(std::move(new_item));
}

float IngameTownActivityManager::GetLostItemBegUsagePercentage() const {
  const int capacity = _beg_lostItem->Capacity();
  // A box with no capacity counts as unused, which avoids a division by zero.
  return capacity < 1 ? 0 : static_cast<float>(_beg_lostItem->GetItemNum()) / static_cast<float>(capacity);
}

// For display only. The levels compare the unrounded usage, so 249 of 250 places reads as 100% but
// is still Critical, not Full.
int IngameTownActivityManager::LostItemPercent() const {
  return RoundHalfEven(GetLostItemBegUsagePercentage() * 100);
}

// In a box of 50 places, Warning starts at 30 items, Critical at 45 and Full at 50.
Level IngameTownActivityManager::GetLostItemBegWarningLevel() const {
  const float usage = GetLostItemBegUsagePercentage();
  if (usage >= 1) return Level::Full;
  if (usage >= 0.9f) return Level::Critical;
  return usage >= 0.6f ? Level::Warning : Level::Normal;
}

// The limit lies inside the Warning range, so draws stop before the box becomes Critical: with 100
// places, 79 items still allow a draw and 80 do not.
bool IngameTownActivityManager::CanPlayerDrawLottery() const {
  return GetLostItemBegUsagePercentage() < 0.8f;
}

void IngameTownActivityManager::UpdateLostItemBoxTooltipPanel() const {
  constexpr const char* kPanel = UIPanelIndex::LostItemBoxTooptipPanel;
  if (GetLostItemBegWarningLevel() == Level::Normal) return UIManager::instance->HidePanel(kPanel);
  UIManager::instance->ShowPanel(kPanel);
  UIManager::instance->GetPanel<LostItemBoxTooptipPanel>(kPanel)->UpdateWarningMessage();
}

// Level and percentage come from the caller, so a delayed warning shows what was measured when it
// was planned. Normal brings no message.
void IngameTownActivityManager::WarnOfLostItems(Level level, int percent) const {
  if (level == Level::Warning)
    Tell("<color=orange>提醒：失物招领箱占用{0}%，建议尽快清理</color>", percent, 5);
  if (level == Level::Critical) Tell("<color=red>警告：失物招领箱占用{0}%！急需清理！</color>", percent, 7);
  if (level == Level::Full)
    CommonUIUtils::AddQuickMsg("<color=red>危险：失物招领箱已满！必须清理！</color>", 7);
}

// Moves the pickups left behind into the box. Level and percentage are measured before anything is
// moved, and the messages below use these values, while the panel update at the end measures
// again.
void IngameTownActivityManager::OnMainPlayerChangeScene() {
  const Level level = GetLostItemBegWarningLevel();
  const int percent = LostItemPercent();
  // Relies on the levels being declared in rising order, so that Full is included.
  if (level >= Level::Critical)
    CommonUIUtils::AddQuickMsg(
        "<color=red>重要提醒：失物招领箱空间不足！请立即清理，否则新物品将永久丢失！</color>", 10);

  int stored = 0, lost = 0;
  for (const Ref<CoinItem>& pickup : LyingAbout()) {
    // Pickups that are meant to stay are neither stored nor destroyed. SaveLostItems() records
    // them with their position.
    if (pickup->StaysThere()) continue;
    // The conditional picks which of the two counters is raised. The pickup is destroyed in both
    // cases, so an item the box refuses is gone for good.
    ++(AddItemToLostItemBeg(pickup->BegItem()) ? stored : lost);
    pickup->ToDestory();
    Resources().DestoryInstanceObj(Ref<Component>(pickup));
  }

  if (stored > 0 && level == Level::Warning)
    Tell("您有遗失的物品已存入<color=yellow>失物招领箱</color>\n当前占用{0}%，请尽快清理避免物品丢失",
         percent, 7);
  else if (stored > 0 && level == Level::Critical)
    Tell("<color=orange>您有遗失的物品已存入失物招领箱\n当前占用{0}%！急需清理！</color>", percent, 8);
  else if (stored > 0)
    CommonUIUtils::AddQuickMsg(kFetchThem, 5);
  // Not part of the chain above, so a box that takes 3 of 5 pickups leads to both messages: one
  // for what was stored and one for the 2 lost.
  if (lost > 0)
    Tell("<color=red>失物招领箱已满，有{0}件物品永久丢失！\n请及时前往礼堂门口清理失物招领箱</color>", lost,
         10);
  // The general warning about usage appears only if nothing was collected, since the messages
  // above already cover the other case.
  if (stored + lost == 0) WarnOfLostItems(level, percent);
  if (stored + lost > 0 || level != Level::Normal) UpdateLostItemBoxTooltipPanel();
}

// Fills the box from the player's storages, without the main bag. It stops at the first item the
// box refuses, and what went in before stays there: if the fifth item is refused, the result is 4.
int IngameTownActivityManager::GetAllItemsToLostItemBeg() {
  int moved = 0;
  for (const Ref<TBeg>& storage : InGameManager::instance->BegMgr().GetAllPlayerBegs(/*exceptMain=*/true)) {
    if (!storage) continue;
    for (const Item& item : storage->GetAllBegItems()) {
      if (!AddItemToLostItemBeg(item)) {
        CommonUIUtils::AddQuickMsg("失物招领箱已满，请先取回部分道具");
        return moved;
      }
      ++moved;
    }
  }
  return moved;
}

void IngameTownActivityManager::SaveLostItems(Json& json) const {
  json["lost_item_beg"] = _beg_lostItem->ToJson();
  Json& pickups = json["coinitem_list"] = Json::MakeArray();
  for (const Ref<CoinItem>& pickup : LyingAbout()) {
    // The place and the lost flag are added to the item's own record, so LoadLostItems() can build
    // the item from the same object.
    Json record = pickup->BegItem()->ToJson();
    record["lies_at"] = DataTranslateTool::VecToJson(pickup->Host().Position());
    record["is_lost"] = !pickup->StaysThere();
    pickups.Push(std::move(record));
  }
}

void IngameTownActivityManager::LoadLostItems(const Json& json) {
  // The box is read before the pickups, because lost ones are added to its contents below.
  if (json.Has("lost_item_beg")) _beg_lostItem->FromJsonData(json["lost_item_beg"]);
  bool isAnyLost = false;
  LoadEach(json["coinitem_list"].Items(), "a lost item is left out", [&](const Json& record) {
    const Item item = BegItem::CreateBegItemFromJson(record);
    const bool hasPlace = record.Has("lies_at");  // missing in older saves for lost items
    // Without a flag, a record counts as lost exactly if it has no place. If the box refuses a
    // lost item, it is laid out in the world again, at its old place or else by the player, so a
    // full box loses nothing on loading.
    if (record.Get("is_lost", !hasPlace) && AddItemToLostItemBeg(item))
      isAnyLost = true;
    else
      CoinItem::CreateCoinItem(
          item, hasPlace ? DataTranslateTool::JsonToVec(record["lies_at"]) : Player()->Host().Position(), 0);
  });
  if (isAnyLost) Sequence().Wait(2).Call(this, [] { CommonUIUtils::AddQuickMsg(kFetchThem, 5); });
  // Measured after the lost pickups have gone in. This warning comes after half a second, ahead of
  // the hint to fetch the items, which waits for two.
  if (const Level level = GetLostItemBegWarningLevel(); level != Level::Normal)
    Sequence().Wait(0.5f).Call(this, [this, level, percent = LostItemPercent()] {
      WarnOfLostItems(level, percent);
      UpdateLostItemBoxTooltipPanel();
    });
}

}  // namespace seaside
