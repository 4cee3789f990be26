// The part of IngameTownActivityManager that makes one kind of work pay more for a day.
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "engine/base/Dates.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "items/Giving.h"
#include "items/bags/BegItem.h"
#include "platform/Platform.h"
#include "tables/ItemConfig.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "tasks/events/LaborDayTaskConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/objects/CoinItem.h"

namespace seaside {

namespace {

using Theme = LaborDayTaskConfigItem;
constexpr float kSpread = 0.5f;

const LaborDayTaskConfigRoot& Config() { return LaborDayTaskConfigTable::Config(); }
// Text of nothing but spaces counts as unset, like empty text.
std::string Or(const std::string& text, const std::string& usual) {
  return Trim(text).empty() ? usual : text;
}
// A negative number means unset, while 0 is a real setting: Or(-1, 0.2) gives 0.2 and Or(0, 0.2)
// gives 0.
float Or(float value, float usual) { return value < 0 ? usual : value; }
std::string NameOf(const Theme& theme) { return GText::GetLocalizeText(theme.task_name); }

}  // namespace

// The answer comes later. A failed request leaves the present theme and its buff alone, while a
// successful one with an id that the table doesn't know clears both.
void IngameTownActivityManager::RefreshLaborDayTaskFromCloud(bool showQuickMsg) {
  const auto apply = [this, showQuickMsg](const Answer<CloudObject>& answer) {
    if (!InGameManager::instance) return;  // the game has ended meanwhile
    if (!answer.Succeeded()) return Log::Warning("refresh labor day task failed: " + answer.error);
    ApplyLaborDayTask(Trim(answer.value.fields.Get(Config().cloud_field_name, "")), showQuickMsg);
  };
  Platform::instance().cloudObjects->Fetch(Config().cloud_class_name, Config().cloud_object_id, this, apply);
}

// The theme stays in the config table. The manager and the buff's description keep only a pointer,
// so the table's entries must not move or vanish while a theme is active.
void IngameTownActivityManager::ApplyLaborDayTask(std::string_view taskId, bool showQuickMsg) {
  const Theme* theme = LaborDayTaskConfigTable::GetTaskConfig(taskId);
  if (!theme) return ClearLaborDayTask();
  _currentLaborDayTaskConfig = theme;
  // Done before the checks for the message, so the buff is renewed even when no message is due.
  RefreshLaborDayBuff();

  // Joins the date and the task, so the same task is announced once a day, while another task or a
  // new day is announced again.
  const std::string noticeKey = Format("{0}_{1}", {FormatDate("yyyy-MM-dd"), taskId});
  // A silent call returns before the key is stored, so a later call that may show the message
  // still does.
  if (!showQuickMsg || noticeKey == _lastLaborDayNoticeKey) return;
  _lastLaborDayNoticeKey = noticeKey;
  const std::string usual = GText::GFormat(
      "<color=yellow>今日劳动任务：{0}</color>\n可点击左下角<color=yellow>今日特别劳动</color>buff查看详情。",
      {NameOf(*theme)});
  CommonUIUtils::AddQuickMsg(Or(theme->quick_msg_desc, usual), Config().quick_msg_duration);
}

void IngameTownActivityManager::ClearLaborDayTask() {
  _currentLaborDayTaskConfig = nullptr;
  RefreshLaborDayBuff();
}

// Removes the old buff by its tag before it adds one, so repeated calls never pile up buffs of
// this kind. Without a theme the removal is all that happens, and that is how ClearLaborDayTask
// takes the buff away.
void IngameTownActivityManager::RefreshLaborDayBuff() {
  const Ref<PawnBuffManager> buffs = Player()->BuffMgr();
  if (!buffs) return;
  buffs->RemoveBuffHasTags({LaborDayBuffTag});
  const Theme* theme = _currentLaborDayTaskConfig;
  if (!theme) return;
  // The buff has no end of its own. It lasts until the next refresh removes it by its tag.
  const auto buff = PawnBuff::CreateBuff(Player(), PawnBuff::kForever);
  buff->SetBuffTagList({LaborDayBuffTag});
  buff->SetBuffShow({true, Or(theme->buff_show_id, Config().buff_show_id)});
  // The text is built when it is asked for and not stored. The lambda holds the theme and not the
  // manager.
  buff->func_convertDesc = [theme](const std::string&) { return GetLaborDayTaskDetailContent(theme); };
  buffs->AddBuff(buff);
}

// The rewards and tickets pass through this check. A kind of work other than today's gets null,
// which the callers turn into no bonus.
const Theme* IngameTownActivityManager::GetActiveLaborDayTaskConfig(std::string_view taskId) const {
  const Theme* theme = _currentLaborDayTaskConfig;
  return theme && theme->task_id == taskId ? theme : nullptr;
}

bool IngameTownActivityManager::CheckIsLaborDayBuffShowId(std::string_view buffShowId) {
  // A theme may leave its own show id empty to use the common one. Without this check an empty
  // argument would match such a theme.
  if (Trim(buffShowId).empty()) return false;
  return buffShowId == Config().buff_show_id ||
         std::ranges::count(Config().task_list, buffShowId, &Theme::buff_show_id) > 0;
}

std::string IngameTownActivityManager::GetLaborDayTaskDetailContent(const Theme* theme) {
  if (!theme) return GText::GetLocalizeText("今天的每日特别劳动还没有公布，晚点再来问我吧。");
  return Or(GText::GetLocalizeText(theme->buff_desc),
            GText::GFormat("今日劳动节主题为<color=yellow>{0}</color>。", {NameOf(*theme)}));
}

std::string IngameTownActivityManager::GetCurrentLaborDayTaskDetailContent() const {
  return GetLaborDayTaskDetailContent(_currentLaborDayTaskConfig);
}

// Returns 0 for work that isn't today's, so the amounts worked out from it come to nothing. A
// theme with a negative ratio uses the common one, and a ratio of 0 means no bonus.
float IngameTownActivityManager::GetLaborDayRewardBonusRatio(std::string_view taskId) const {
  const Theme* theme = GetActiveLaborDayTaskConfig(taskId);
  return theme ? Or(theme->reward_bonus_ratio, Config().default_reward_bonus_ratio) : 0;
}

int IngameTownActivityManager::GetLaborDayExtraIntReward(std::string_view taskId, int baseValue) const {
  if (baseValue < 1) return 0;
  // Halves go to the even neighbour. With a ratio of 0.5, a base of 5 gives 2.5 and so 2, a base
  // of 7 gives 3.5 and so 4, and a base of 1 gives nothing.
  return RoundHalfEven(GetLaborDayRewardBonusRatio(taskId) * static_cast<float>(baseValue));
}

// The fraction of the extra count is the chance of one more item.
int IngameTownActivityManager::GetLaborDayExtraItemCount(std::string_view taskId, int baseCount) const {
  if (baseCount < 1 || !CheckIsLaborDayTaskActive(taskId)) return 0;
  // A ratio of 0.5 and 3 items make 1.5: one extra item for certain and a second with a chance of
  // 0.5. Over many rewards the average keeps to the ratio, even for single items, where rounding
  // would give the same result each time.
  const float extra = GetLaborDayRewardBonusRatio(taskId) * static_cast<float>(baseCount);
  return Truncate(extra) + Random::Chance(extra - std::floor(extra));
}

// Pays the bonus only, as the base reward is the caller's to pay. The amount is returned so that
// the caller can list it in a message.
int IngameTownActivityManager::ApplyLaborDayMoneyBonus(std::string_view taskId, int baseValue) const {
  const int extra = GetLaborDayExtraIntReward(taskId, baseValue);
  if (extra > 0) Player()->ChangeMoney(static_cast<float>(extra));
  return extra;
}

int IngameTownActivityManager::ApplyLaborDayPopularityBonus(std::string_view taskId, int baseValue) const {
  const int extra = GetLaborDayExtraIntReward(taskId, baseValue);
  if (extra > 0) Player()->ChangePopularty(static_cast<float>(extra));
  return extra;
}

// Returns null if there is no source, if the work isn't today's or if the draw gives no extra
// item, so callers must check.
std::shared_ptr<BegItem> IngameTownActivityManager::CreateLaborDayBonusItem(std::string_view taskId,
                                                                            const Item& sourceItem) const {
  const int count = sourceItem ? GetLaborDayExtraItemCount(taskId, sourceItem->number) : 0;
  if (count < 1) return nullptr;
  const Item bonus = sourceItem->CreateOneCopy();
  // The copy carries only the extra count. The source keeps its own number, and the caller still
  // has to hand out both.
  bonus->number = count;
  return bonus;
}

void IngameTownActivityManager::CreateLaborDayBonusCoinItem(std::string_view taskId, const Item& sourceItem,
                                                            Vec3 position) const {
  if (const Item bonus = CreateLaborDayBonusItem(taskId, sourceItem))
    CoinItem::CreateCoinItem(bonus, position, kSpread);
}

// The chance for the kind of gathering goes before the theme's general one. If fishing is set to
// -1 and the theme to 0.1, the result is 0.1; if fishing is set to 0, it stays 0. An unknown kind
// uses the general chance.
float IngameTownActivityManager::GetOutdoorGatheringTicketDropChance(std::string_view subType) const {
  const Theme* theme = GetActiveLaborDayTaskConfig("outdoor_gathering");
  // -1 tells the caller that the work isn't today's. TryGrantLaborDayTicket reads a negative
  // chance as unset, but its own check of the theme fails then too, so no ticket is given.
  if (!theme) return -1;
  const float own = subType == "mining"      ? theme->mining_ticket_drop_chance
                    : subType == "tree"      ? theme->tree_ticket_drop_chance
                    : subType == "fishing"   ? theme->fishing_ticket_drop_chance
                    : subType == "gathering" ? theme->gathering_ticket_drop_chance
                                             : -1;
  return Or(own, theme->ticket_drop_chance);
}

std::string IngameTownActivityManager::GetLaborDayTicketItemId(const Theme& activeTaskConfig) {
  return Or(activeTaskConfig.ticket_item_id, Config().default_ticket_item_id);
}

// Returns true only when a ticket was handed out. Work that isn't today's, a lost draw and a
// ticket id without an item all return false, with no message.
bool IngameTownActivityManager::TryGrantLaborDayTicket(std::string_view taskId, std::optional<Vec3> worldPos,
                                                       float overrideChance) const {
  const Theme* theme = GetActiveLaborDayTaskConfig(taskId);
  if (!theme || !Random::Chance(Or(overrideChance, theme->ticket_drop_chance))) return false;
  const ItemConfig* ticket = ItemConfig::GetData(GetLaborDayTicketItemId(*theme));
  if (!ticket) return false;
  if (worldPos)
    CoinItem::CreateCoinItem(ticket->ID, *worldPos, kSpread);
  else
    Give(ticket->ID);
  CommonUIUtils::AddQuickMsg(GText::GFormat("劳动节加成生效，额外获得了<color=yellow>{0}</color>。",
                                            {GText::GetLocalizeText(ticket->textName)}),
                             3, ticket->Sprite());
  return true;
}

// Like the two methods below it, gives empty text when there is nothing to tell. Callers can pass
// all the texts to ShowLaborDayBonusRewardQuickMsg, which skips the empty ones.
std::string IngameTownActivityManager::GetLaborDayMoneyRewardDesc(int addMoney) {
  return addMoney < 1 ? "" : GText::GFormat("现金<color=yellow>+{0}</color>", {addMoney});
}

std::string IngameTownActivityManager::GetLaborDayPopularityRewardDesc(int addPopularity) {
  return addPopularity < 1 ? "" : GText::GFormat("人气<color=yellow>+{0}</color>", {addPopularity});
}

std::string IngameTownActivityManager::GetLaborDayItemRewardDesc(std::string_view itemId, int count) {
  const ItemConfig* item = ItemConfig::GetData(itemId);
  if (!item || count < 1) return "";
  return Format("<color=yellow>{0} x{1}</color>", {GText::GetLocalizeText(item->textName), count});
}

void IngameTownActivityManager::ShowLaborDayBonusRewardQuickMsg(
    std::string_view taskId, const std::vector<std::string>& rewardDescList, const Picture* sprite,
    float duration) const {
  std::string rewards;
  for (const std::string& reward : rewardDescList)
    if (!Trim(reward).empty()) rewards += (rewards.empty() ? "" : GText::GetLocalizeText("、")) + reward;
  const Theme* theme = GetActiveLaborDayTaskConfig(taskId);
  // Shows nothing if all the texts were blank, or if the theme has changed since the reward was
  // worked out.
  if (!theme || rewards.empty()) return;
  CommonUIUtils::AddQuickMsg(GText::GFormat("由于今日的<color=yellow>{0}</color>劳动加成，额外获得了{1}。",
                                            {NameOf(*theme), rewards}),
                             duration, sprite);
}

}  // namespace seaside
