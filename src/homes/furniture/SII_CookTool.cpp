/*
 * Runs kitchen appliances that turn ingredients into a dish over game time, or through a cooking
 * game for the stove. Ingredients wait in the container bag; when work ends, by finishing or by
 * stopping, the result lies in the output bag, and OnGetAllOutputs passes it to the player.
 * _isInWork tells whether work is going on, and _hasCooked whether the output is a dish or
 * returned ingredients. Each change of state ends in the virtual UpdateLook, through which the
 * kinds add their own animation, glow or rising juice.
 */
#include "homes/furniture/SII_CookTool.h"

#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "core/time/G_Time.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Numbers.h"
#include "engine/draw/TextRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "homes/HouseState.h"
#include "items/Giving.h"
#include "items/RecipeManager.h"
#include "items/bags/TBeg.h"
#include "items/panels/CookBegPanel.h"
#include "items/panels/CookProcessPanel.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Dianfanbao);
REGISTER_COMPONENT(SII_Chaocaiji);
REGISTER_COMPONENT(SII_Jiaobanji);
REGISTER_COMPONENT(SII_Zhazhiji);
REGISTER_COMPONENT(SII_Kaoxiang);
REGISTER_COMPONENT(SII_Zaotai);

void Praise(const BegItem& dish) {
  const auto say = [&dish](std::string_view pattern) {
    CommonUIUtils::AddQuickMsg(GText::GFormat(pattern, {ItemName(dish.itemId)}), 3, dish.Config().Sprite());
  };
  // The recipe message appears only when the dish adds a recipe to those already learned. The
  // message for a tagged dish comes every time.
  if (TotalGameManager::instance->GameDataMgr().RecipeMgr().CheckAndAddNewLearnedRecipe(dish.itemId)) {
    say("发现新菜谱-<color=yellow>{0}</color>");
    PlaySound("level_up");
  }
  if (dish.CheckHasTag("ming_cai")) say("恭喜您烹饪出了名菜<color=yellow>{0}</color>!");
}

}  // namespace

// Does nothing for a thing outside a house or for a fee of zero or less. The fee is booked under
// the thing's item id.
void ChargeElectricity(const SceneItem& thing, float fee) {
  const Ref<HouseState> house = thing.Host().GetAbove<HouseState>();
  if (house && fee > 0) house->AddElectricFee(thing._OwnBegItemId, fee);
}

void SII_CookTool::InitFunc() {
  SceneInteractItem::InitFunc();
  _cookContainer.Init(_cook_process);
  // The option holds a Ref and tests it, because the appliance may be gone by the time the option
  // is chosen.
  _sceneInteractOptionList = {{_cook_process_name, [self = Ref<SII_CookTool>(this)] {
                                 if (!self) return;
                                 UIManager::instance->GetPanel<CookBegPanel>()->SetCookBeg(self);
                                 UIManager::instance->ShowPanel(UIPanelIndex::CookBegPanel);
                               }}};
  if (!_isFeed)
    _sceneInteractOptionList.emplace_back("菜谱",
                                          [] { UIManager::instance->ShowPanel(UIPanelIndex::RecipePanel); });
  UpdateLook();
}

// While it works, it can only be stopped, and then it has to be emptied.
std::vector<CommonOption> SII_CookTool::GetMainScreenOptions(Ref<PawnController> pawn) {
  // Only the first option is renamed, so the base has to supply at least one. With 60 minutes
  // needed and 25 passed, it says that 35 are left. An appliance that needs 0 minutes keeps the
  // usual name while it works.
  std::vector<CommonOption> options = SceneInteractItem::GetMainScreenOptions(pawn);
  if (_isInWork && _need_minutes > 0)
    options.front().optionName = GText::GFormat("停止（还剩{0}分钟）", {_need_minutes - AccMinute()});
  else if (IsDone())
    options.front().optionName = "做完了，取出来";
  return options;
}

void SII_CookTool::OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) {
  // Remembered before CancelWork clears the flag. Cancelling puts the ingredients into the output
  // bag, so IsDone is true right after it and the same press hands them back.
  const bool isBrokenOff = _isInWork;
  if (isBrokenOff) CancelWork();
  if (IsDone()) return OnGetAllOutputs(isBrokenOff);
  TellOfIngredients();  // cooking that was interrupted by a load
  SceneInteractItem::OnSceneInteractItemSelected(pawn, enableDirectInvokeOption);
}

void SII_CookTool::TellOfIngredients() {
  if (!_cookContainer.ContainerBeg()->GetIsEmpty())
    CommonUIUtils::AddQuickMsg(GText::GFormat("材料还放在{0}里", {GetTxtName()}));
}

const char* SII_CookTool::MoveRefusal(Ref<PawnController>) {
  return _builtInFixture ? kBelongsHere : nullptr;
}

// Ingredients and finished output both count, so neither can be lost unnoticed with the appliance.
bool SII_CookTool::IsEmpty() const {
  return SceneInteractItem::IsEmpty() && _cookContainer.ContainerBeg()->GetIsEmpty() && !IsDone();
}

const char* SII_CookTool::GetRefusal(Ref<PawnController> pawn) {
  // Asked first, so a filled appliance that is also built in tells the player to empty it.
  if (!IsEmpty()) return "请先清空家电内的物品";
  return _builtInFixture ? kBelongsHere : SceneInteractItem::MoveRefusal(pawn);
}

// ---- Its work

int SII_CookTool::AccMinute() const { return (GameSeconds() - _lastTimeStamp) / 60; }

// True for any output, including ingredients returned by a cancel. _hasCooked tells the two apart.
bool SII_CookTool::IsDone() const { return !_cookContainer.OutputBeg()->GetIsEmpty(); }

// While working, the elapsed share of the time: 15 of 60 minutes give 0.25. The clamp holds it at
// 1 if the clock has run past the end. Otherwise it is 1 with output waiting and 0 without.
float SII_CookTool::Progress() const {
  return _isInWork ? Clamp01(static_cast<float>(AccMinute()) / static_cast<float>(_need_minutes)) : IsDone();
}

void SII_CookTool::BeginWork() {
  // A second start while working changes nothing, so the start time stays and no second listener
  // is added.
  if (std::exchange(_isInWork, true)) return;
  _lastTimeStamp = GameSeconds();
  _cookContainer.UpdateDict();
  // With 0 minutes no listener exists, and work goes on until something calls onFinishWork or
  // CancelWork.
  if (_need_minutes > 0) {
    _minuteListener = Clock().minuteUpdate.Add(this, [this] { tickMinute(); });
    Input::instance().Rest(1);  // one press too many would stop it
  }
  UpdateLook();
}

void SII_CookTool::tickMinute() {
  // Greater or equal, so that work also ends when the clock skips the exact minute.
  if (AccMinute() >= _need_minutes)
    onFinishWork();
  else
    UpdateLook();
}

// Goes round onFinishWork, so a cancelled cooking makes no dish and costs no electricity.
void SII_CookTool::CancelWork() {
  _hasCooked = false;
  onEndWork();
}

void SII_CookTool::onFinishWork() {
  // Has to come before onEndWork, which puts whatever the container still holds into the output
  // bag. The result is false when no recipe fits, and the ingredients then come out unchanged.
  _hasCooked = _cookContainer.GenerateOuputs();
  onEndWork();
  // Charged for the whole set time, even without a fitting recipe. At 0.1 per minute, 60 minutes
  // cost 6; an appliance with 0 minutes costs nothing.
  ChargeElectricity(*this, _electricFeePerMinute * static_cast<float>(_need_minutes));
}

void SII_CookTool::onEndWork() {
  for (const TBeg::Item& item : _cookContainer.ContainerBeg()->GetAllBegItems())
    _cookContainer.OutputBeg()->AddItem(item);
  // The stored handle becomes 0 in the same step, so a later end doesn't pass the old one again.
  Clock().minuteUpdate.Remove(std::exchange(_minuteListener, 0));
  _isInWork = false;
  UpdateLook();
}

void SII_CookTool::OnGetAllOutputs(bool isBrokenOff) {
  // After a stop the player expects the ingredients back, so only a finished cooking without a
  // recipe is explained.
  if (!_hasCooked && !isBrokenOff) CommonUIUtils::AddQuickMsg("没有菜谱用得上这些材料，都还给你了");
  for (const TBeg::Item& item : _cookContainer.OutputBeg()->GetAllBegItems()) {
    // Taken out of the output bag before it goes to the player, so it doesn't belong to both.
    _cookContainer.OutputBeg()->RemoveItem(item);
    if (_hasCooked) Praise(*item);
    if (_hasCooked)
      CommonUIUtils::AddItemToPlayer(item, /*isRightDownPop=*/true);
    else
      GiveBack(item);
  }
  UpdateLook();
}

void SII_CookTool::UpdateLook() {
  if (_txt_lasttime) {
    _txt_lasttime->Host().SetActive(_isInWork && _need_minutes > 0);
    // Unlike the visibility, the text is set only during work, as the start time means nothing
    // otherwise.
    if (_isInWork) _txt_lasttime->SetText(std::to_string(_need_minutes - AccMinute()));
  }
  SetShown(_txt_ok, IsDone());
  SetShown(_smoke, _isInWork || IsDone());
  const bool isHeard = _isInWork && SelfIsShow();
  // Switched only when the state differs, so a sound that is already playing isn't started anew at
  // each minute's update.
  if (_audio_work && _audio_work->IsPlaying() != isHeard) _audio_work->SetPlaying(isHeard);
}

void SII_CookTool::SetIsPlay(bool plays) {
  if (const Ref<Animator> animator = Host().Get<Animator>()) animator->SetBool("IsPlay", plays);
}

Json SII_CookTool::ArchiveSave() {
  Json json = SceneInteractItem::ArchiveSave();
  json["cook_container"] = _cookContainer.ArchiveSave();
  json["cook_process"] = _cook_process;
  json["is_in_work"] = _isInWork;
  json["has_cooked"] = _hasCooked;
  json["need_minutes"] = _need_minutes;
  json["last_time_stamp"] = _lastTimeStamp;
  return json;
}

void SII_CookTool::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  _cookContainer.ArchiveLoad(json["cook_container"]);
  _cook_process = json.Get("cook_process", _cook_process.c_str());
  // _isInWork isn't read, so an appliance saved during work loads as idle with its ingredients
  // still in the container, and TellOfIngredients mentions them at the next use. A save without
  // has_cooked has its output treated as a dish.
  _hasCooked = json.Get("has_cooked", true);
  _lastTimeStamp = json.Get("last_time_stamp", 0);
  UpdateLook();
}

void SII_CookTool::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_cookContainer, _cook_process, _cook_process_name, _isFeed, _builtInFixture, _electricFeePerMinute,
         _need_minutes, _audio_work, _txt_lasttime, _txt_ok, _smoke);
  fields.Read("IsInWork", [this] { return _isInWork; });
}

// ---- Its kinds

void SII_Dianfanbao::UpdateLook() {
  SII_CookTool::UpdateLook();
  // Moves once there is output, not during the work.
  SetIsPlay(IsDone());
}

void SII_Jiaobanji::UpdateLook() {
  SII_CookTool::UpdateLook();
  SetIsPlay(IsInWork());
}

void SII_Zhazhiji::UpdateLook() {
  SII_Jiaobanji::UpdateLook();
  // Only the height changes. With the default range of 0 to 1, a quarter of the time gives a
  // height of 0.25, and the juice stays at full height until the output is taken.
  _sprite_water->SetLocalScale(
      {_sprite_water->LocalScale().x, Lerp(_sprite_scale_min, _sprite_scale_max, Progress())});
}

void SII_Zhazhiji::Describe(Fields& fields) {
  SII_Jiaobanji::Describe(fields);
  FIELDS(_sprite_water, _sprite_scale_min, _sprite_scale_max);
}

// Cancelling doesn't come through here, so the bell rings only when the time is up, and only if
// the oven is in view.
void SII_Kaoxiang::onFinishWork() {
  SII_CookTool::onFinishWork();
  if (SelfIsShow()) _audio_finish->Play();
}

void SII_Kaoxiang::UpdateLook() {
  SII_CookTool::UpdateLook();
  _mask_work->SetActive(IsInWork());
}

void SII_Kaoxiang::Describe(Fields& fields) {
  SII_CookTool::Describe(fields);
  FIELDS(_audio_finish, _mask_work);
}

void SII_Zaotai::InitFunc() {
  // The base builds the option list, so it must run before the first option can be renamed.
  SII_CookTool::InitFunc();
  _sceneInteractOptionList.front().optionName = Word("stir_fry");
}

void SII_Zaotai::BeginWork() {
  SII_CookTool::BeginWork();
  UIManager::instance->ShowPanel(UIPanelIndex::CookProcessPanel);
  const auto game = UIManager::instance->GetPanel<CookProcessPanel>();
  // Success runs the normal finish and hands the result over at once, so the player needn't return
  // to the stove.
  game->event_success.Add(this, [this] {
    onFinishWork();
    OnGetAllOutputs();
  });
  // A failure counts as broken off, which suppresses the message about a missing recipe in favour
  // of the one below.
  game->event_failed.Add(this, [this] {
    CancelWork();
    OnGetAllOutputs(/*isBrokenOff=*/true);
    CommonUIUtils::AddQuickMsg("没做成，食材放回背包了");
  });
}

}  // namespace seaside
