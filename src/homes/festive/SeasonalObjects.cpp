/*
 * Answers the player's clicks on Christmas, winter and Mid-Autumn objects with presents, charm or
 * a menu. The socks and the wishing tree first ask IngameTownActivityManager whether Christmas
 * gifts may be given, then draw a gift that can be absent, hand it over and save. The star and the
 * big tree know of each other only through a story mark, which the star sets and the tree reads.
 * The wishing tree and the mirror keep their daily limit in PlayerState, so two copies of one
 * object share it.
 */
#include "homes/festive/SeasonalObjects.h"

#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/ArchiveManager.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "homes/Uses.h"
#include "items/Giving.h"
#include "tables/ItemConfig.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "tasks/events/MidAutumnEvent.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_ChirstmasEgg);
REGISTER_COMPONENT(ChristmasTree);
REGISTER_COMPONENT(SII_ChirstmasSocks);
REGISTER_COMPONENT(SII_ChistmasStar);
REGISTER_COMPONENT(SII_StarFeatherTree);
REGISTER_COMPONENT(SII_FrostIceMirror);
REGISTER_COMPONENT(SII_MidAutumnLantern);

// The star is moved here instead of being destroyed, so its object and component live on after it
// is taken.
const Vec3 kOutOfReach{100000, 100000, 10000};
constexpr const char* kStarTaken = "has_get_chirstmas_star";

IngameTownActivityManager& Calendar() { return InGameManager::instance->IngameTownActivityMgr(); }
// Returns a reference to one of its arguments. With a literal as the fallback that is a temporary
// string, so use the result within the same expression and don't keep it in a reference.
const std::string& Or(const std::string& text, const std::string& other) {
  return text.empty() ? other : text;
}

}  // namespace

void SII_ChirstmasEgg::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  // The flag is set by the first click, so further clicks on the same egg give nothing.
  if (std::exchange(_hasOpend, true)) return;
  CommonUIUtils::AddQuickMsg("恭喜您发现了圣诞彩蛋！");
  // The draw can come back empty. The egg is then used up all the same, only without a present.
  if (const auto gift = Calendar().GetRandomEgg()) GivePresent(gift->ItemId, gift->Count);
  PlaySound("chirstmas_bell");
  // The manager is told while the egg still exists, and the save comes last so that it holds both
  // the present and the used egg.
  Calendar().OnUseChirstmasEgg(this);
  Resources().DestoryInstanceObj(Ref<Object>(Host()));
  ArchiveManager::instance->HourCache();
}

void ChristmasTree::updateTime(int) {
  constexpr int kDecember = 11;
  // Months count from zero here, so 11 is December. Either condition is enough: the tree also
  // shows in another month of the game while Christmas gifts can be granted.
  SetShown(_tree, Clock().Month() == kDecember || IngameTownActivityManager::CanGrantChristmasEventItem());
  // The star depends on the mark alone, not on the season.
  SetShown(_star, !Story().HasMark(kStarTaken));
}

void ChristmasTree::Describe(Fields& fields) { FIELDS(_tree, _star); }

void SII_ChirstmasSocks::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  if (!IngameTownActivityManager::CanGrantChristmasEventItem())
    return CommonUIUtils::AddQuickMsg("袜子的魔力已经失效啦！等待明年的圣诞节吧。");
  // Without a gift the click ends here, with no message and no save.
  if (const auto gift = Calendar().GetSockGift()) {
    GivePresent(gift->ItemId, gift->Count);
    ArchiveManager::instance->HourCache();
  }
}

void SII_ChistmasStar::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  GivePresent("sheng_dan_zhi_xin");
  Story().AddMark(kStarTaken);
  Host().SetPosition(kOutOfReach);
}

void SII_ChistmasStar::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  if (Story().HasMark("has_get_chirstmas_star_1")) Host().SetPosition(kOutOfReach);  // sic
}

// The wishing tree

void SII_StarFeatherTree::InitFunc() {
  SceneInteractItem::InitFunc();
  _sceneInteractOptionList = {
      CommonOption(Or(_optionName, "祈愿"), While(this, [this] { OnTreeClicked(); }))};
}

// The checks run from general to personal: a controller, the season, a gift, then today's claim. A
// day's claim is used up only when a present is really handed over, so a click that finds no gift
// can be repeated later that day.
void SII_StarFeatherTree::OnTreeClicked() {
  PlaySound(_audioId);
  if (!PawnManager::instance->MainController()) return CommonUIUtils::AddQuickMsg("暂时无法感应星羽雪树。");
  if (!IngameTownActivityManager::CanGrantChristmasEventItem()) return ShowDialog(_inactiveDialog);
  const auto gift = Calendar().GetRandomEgg();
  if (!gift) return ShowDialog(_noRewardDialog);
  // Read once and used for both the check and the record, so a change of day in between can't
  // split them.
  const int day = IngameTownActivityManager::GetDay();
  PlayerState& player = *Player();
  if (player.HasClaimedStarFeatherTreeToday(day)) return ShowDialog(_alreadyDialog);
  GivePresent(gift->ItemId, gift->Count);
  player.RecordStarFeatherTreeClaim(day);  // before the save, or loading it would give another
  ArchiveManager::instance->HourCache();
  ShowDialog(GText::GFormat(_rewardDialogFormat, {BuildRewardDesc(gift->ItemId, gift->Count)}));
}

// Makes the text for the {0} in _rewardDialogFormat. An item without a row in the table appears
// under its raw id, and a count below 1 is shown as 1: an unknown item "abc" with count 0 gives
// "abc x1". Cash shows its count unchanged.
std::string SII_StarFeatherTree::BuildRewardDesc(const std::string& itemId, int count) {
  if (itemId.empty()) return "-";
  if (itemId == "xian_jin") return GText::GFormat("<color=#FFD700>现金 {0}</color>", {count});
  const ItemConfig* row = ItemConfig::GetData(itemId);
  return Format("{0} x{1}", {row ? GText::GetLocalizeText(row->textName) : itemId, std::max(count, 1)});
}

void SII_StarFeatherTree::ShowDialog(const std::string& text) {
  // An empty title falls back to the object's own name, and an empty text to the inactive dialog,
  // so fields left blank still give a readable dialog.
  CommonUIUtils::AddDownDialog(Or(_dialogTitle, GetTxtName()), Or(text, _inactiveDialog), "", {},
                               "star_feather_tree_dialog_" + std::to_string(UUID()));
}

void SII_StarFeatherTree::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_optionName, _dialogTitle, _inactiveDialog, _alreadyDialog, _rewardDialogFormat, _noRewardDialog,
         _audioId);
}

// The mirror

void SII_FrostIceMirror::InitFunc() {
  SceneInteractItem::InitFunc();
  _sceneInteractOptionList = {
      CommonOption(Or(_optionName, "照耀"), While(this, [this] { OnMirrorClicked(); }))};
}

void SII_FrostIceMirror::OnMirrorClicked() {
  if (!PawnManager::instance->MainController()) return CommonUIUtils::AddQuickMsg("暂时无法使用霜语冰镜");
  PlayerState& player = *Player();
  // This is a day of the game, while the wishing tree takes its day from
  // IngameTownActivityManager. The two keys must not be mixed.
  const int day = PlayerState::GetCurrentGameDayKey();
  if (player.HasUsedFrostIceMirrorToday(day)) return ShowDialog("冰镜表面覆上一层霜花，今天已经回应过你了。");
  PlaySound(_audioId, 1);
  const int charm = RollCharm();
  // A roll of 0 is recorded too, so it uses up the day like any other result.
  player.RecordFrostIceMirrorResult(day, charm);
  ShowDialog(GText::GFormat("{0}\n\n魅力 +{1}", {GText::GetLocalizeText(GetDialogByCharm(charm)), charm}));
  CommonUIUtils::AddQuickMsg(GText::GFormat("魅力 +{0}（持续一天）", {charm}));
}

int SII_FrostIceMirror::RollCharm() {
  const float draw = Random::Real();
  // The bounds are cumulative. With an even draw from 0 to 1 the chances are 15% for 0, 60% for 1,
  // 20% for 2 and 5% for 3; a draw of 0.8 gives 2. To change one chance, shift the later bounds as
  // well.
  return draw < 0.15f ? 0 : draw < 0.75f ? 1 : draw < 0.95f ? 2 : 3;
}

std::string SII_FrostIceMirror::GetDialogByCharm(int charm) const {
  // Values outside 0 to 3 take the nearest list, so 5 reads from _dialogWhenThree. An empty list
  // falls back to _defaultDesc.
  const std::vector<std::string>& lines = charm <= 0   ? _dialogWhenZero
                                          : charm == 1 ? _dialogWhenOne
                                          : charm == 2 ? _dialogWhenTwo
                                                       : _dialogWhenThree;
  return lines.empty() ? _defaultDesc : Random::OneOf(lines);
}

void SII_FrostIceMirror::ShowDialog(const std::string& text) {
  CommonUIUtils::AddDownDialog(Or(_dialogTitle, GetTxtName()), Or(text, _defaultDesc), "", {},
                               "frost_ice_mirror_dialog_" + std::to_string(UUID()));
}

void SII_FrostIceMirror::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_optionName, _dialogTitle, _defaultDesc, _audioId, _dialogWhenZero, _dialogWhenOne, _dialogWhenTwo,
         _dialogWhenThree);
}

// The rabbit lantern

void SII_MidAutumnLantern::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool) {
  // The flag is exchanged last, so a click by a townsperson or without a pawn never sets it. A
  // second click before the menu opens is dropped and doesn't move the frame number.
  if (!pawn || !pawn->IsPlayer() || std::exchange(_isOpeningInteraction, true)) return;
  _clickedInFrame = Time::instance().FrameCount();
}

void SII_MidAutumnLantern::OnFrame() {
  // The comparison is strict, so it doesn't matter whether OnFrame runs before or after the click
  // within a frame: a click in frame 100 opens the menu in frame 101 at the earliest.
  if (_isOpeningInteraction && Time::instance().FrameCount() > _clickedInFrame) ShowInteractionAfterClick();
}

void SII_MidAutumnLantern::ShowInteractionAfterClick() {
  // Cleared first, or OnFrame would open the menu again in every following frame.
  _isOpeningInteraction = false;
  std::vector<CommonOption> options{
      CommonOption(SwitchName(), While(this, [this] { SetIsOn(!IsOn()); })),
      {"查看今日灯谜", [] { MidAutumnEvent::ShowRiddle(MidAutumnEvent::RiddleChannelLantern); }}};
  // The general options go between the lantern's own two and the way back, which has no action and
  // stays last.
  for (CommonOption& option : GetSceneItemCommonOptions(&Hero())) options.push_back(std::move(option));
  options.emplace_back("返回", nullptr);
  CommonUIUtils::AddDownDialog(GetTxtName(), "兔灯照团圆，灯下藏谜题。", "", options, "midautumn_lantern");
}

}  // namespace seaside
