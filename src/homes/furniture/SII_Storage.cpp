/*
 * Gives furniture a bag of its own and menu options that open it. Each kind sets itself up in
 * InitFunc: InitBeg creates the bag and clears the option list, then AddOpenOption adds the
 * exchange panel with a rule for what is refused. On top of that, the fridge and the microwave
 * listen to the clock and put dynamic tags on the items in the bag. The contents are saved with
 * the furniture, but the progress of a running microwave isn't.
 */
#include "homes/furniture/SII_Storage.h"

#include "core/Game.h"
#include "core/time/G_Time.h"
#include "engine/audio/AudioSource.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"
#include "homes/Uses.h"
#include "homes/furniture/SII_CookTool.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Cabient);
REGISTER_COMPONENT(SII_Wardrobe);
REGISTER_COMPONENT(SII_Binxiang);
REGISTER_COMPONENT(SII_Weibolu);

constexpr int kFreezing = 3600, kStaysHot = 1800;  // game seconds

bool IsNoCloth(const TBeg::Item& item) { return item->Config().ItemType != BegItemType::CLOTH_; }
bool IsNoFood(const TBeg::Item& item) { return item->Config().ItemType != BegItemType::FOOD_; }
// Returns true to refuse. Food passes, and so does an item with one of the three tags: a fish that
// isn't of type FOOD_ gives true && !true, which is false, so it is accepted.
bool IsNotForTheFridge(const TBeg::Item& item) {
  return IsNoFood(item) && !item->CheckHasAnyTag({"tiao_liao", "seafood", "fish"});
}

}  // namespace

void SII_Storage::InitBeg(std::string id) {
  SceneInteractItem::InitFunc();
  // The options copy this pointer, so InitBeg has to run before AddOpenOption, and ArchiveLoad
  // refills the same bag instead of creating another.
  _ownBeg = std::make_shared<TBeg>(Player(), std::move(id), _capacity);
  _sceneInteractOptionList.clear();
}

void SII_Storage::AddOpenOption(std::string option, std::string title, Rule refuses) {
  _sceneInteractOptionList.emplace_back(std::move(option),
                                        [bag = _ownBeg, title = std::move(title), refuses] {
                                          CommonUIUtils::ShowBegExchangePanel(bag, title, refuses);
                                        });
}

// The contents aren't looked at here, unlike in GetRefusal.
const char* SII_Storage::MoveRefusal(Ref<PawnController>) { return _builtInFixture ? kBelongsHere : nullptr; }

bool SII_Storage::IsEmpty() const { return SceneInteractItem::IsEmpty() && _ownBeg->GetIsEmpty(); }

const char* SII_Storage::GetRefusal(Ref<PawnController> pawn) {
  if (!IsEmpty()) return kHoldsThings;
  return _builtInFixture ? kBelongsHere : SceneInteractItem::MoveRefusal(pawn);
}

Json SII_Storage::ArchiveSave() {
  Json json = SceneInteractItem::ArchiveSave();
  json["own_beg"] = _ownBeg->ToJson();
  return json;
}

void SII_Storage::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  _ownBeg->FromJsonData(json["own_beg"]);
}

void SII_Storage::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_capacity, _builtInFixture);
}

// ---- Cabinet and wardrobe

const char* SII_Cabient::MoveRefusal(Ref<PawnController> pawn) {
  const char* why = SII_Storage::MoveRefusal(pawn);
  return why ? why : SceneInteractItem::MoveRefusal(pawn);
}

void SII_Cabient::InitFunc() {
  InitBeg("cabient");
  AddOpenOption(Word("open"), _cabientName, nullptr);
}

void SII_Cabient::Describe(Fields& fields) {
  SII_Storage::Describe(fields);
  FIELDS(_cabientName);
}

void SII_Wardrobe::InitFunc() {
  InitBeg("wardrobe");
  AddOpenOption("放置服饰", "衣橱", IsNoCloth);
  _sceneInteractOptionList.emplace_back(
      "换衣搭配", [bag = _ownBeg] { CommonUIUtils::ShowWardrobePanel(bag, IsNoCloth); });
}

// ---- Fridge

void SII_Binxiang::InitFunc() {
  InitBeg("bin_xiang");
  AddOpenOption(Word("open"), Word("refrige"), IsNotForTheFridge);
  G_Time& time = Clock();
  time.minuteUpdate.Add(this, [this] { Freeze(); });
  time.hourUpdate.Add(this, [this] { ChargeElectricity(*this, _electricFeePerHour); });
}

// After loading, all items seem to be new in the fridge. Items that were frozen stay frozen.
void SII_Binxiang::Freeze() {
  // The tag is renewed every minute for another 3600 s, so it lasts for up to an hour after the
  // item was taken out. The comparison is strict: after exactly 3600 s an item isn't frozen yet, a
  // minute later it is.
  for (const TBeg::Item& item : _ownBeg->GetAllBegItems())
    if (GameSeconds() - item->ChangeBegSecondStamp() > kFreezing || item->CheckHasTag("leng_dong"))
      item->SetDynamicTag("leng_dong", kFreezing);
}

const char* SII_Binxiang::GetRefusal(Ref<PawnController> pawn) { return SceneInteractItem::GetRefusal(pawn); }

void SII_Binxiang::Describe(Fields& fields) {
  SII_Storage::Describe(fields);
  FIELDS(_electricFeePerHour);
}

// ---- Microwave

void SII_Weibolu::InitFunc() {
  InitBeg("wei_bo_lu");
  AddOpenOption(Word("open"), "微波炉", IsNoFood);
  _sceneInteractOptionList.emplace_back("加热", [self = Ref<SII_Weibolu>(this)] {
    if (!self) return;
    if (self->_ownBeg->GetIsEmpty()) return CommonUIUtils::AddQuickMsg("请先放入食物");
    // Set before SetIsInUse, which ticks at once. Choosing the option again during heating starts
    // the full time anew.
    self->_lastMinute = self->_setUseMinutes;
    self->SetIsInUse(true);
  });
  _sceneInteractOptionList.push_back(uses::Back());
  SetIsInUse(false);
}

void SII_Weibolu::SetIsInUse(bool isInUse) {
  _isInUse = isInUse;
  Event<>& minute = Clock().minuteUpdate;
  // Removing the old listener first keeps a second start from counting down twice per minute.
  minute.Remove(_minuteListener);
  _minuteListener = isInUse ? minute.Add(this, [this] { tickMinute(); }) : 0;
  _txt_lasttime->Host().SetActive(isInUse);
  _mask_work->SetActive(isInUse);
  UpdateSelfIsShowStatus();
  // Has to come last: with one minute left, the tick runs finishUse, which calls
  // SetIsInUse(false), and lines after it would undo that.
  if (isInUse) tickMinute();
}

void SII_Weibolu::UpdateSelfIsShowStatus() { _audio_work->SetPlaying(_isInUse && SelfIsShow()); }

void SII_Weibolu::tickMinute() {
  _txt_lasttime->SetText(
      Format(_lastMinute % 60 < 10 ? "{0}:0{1}" : "{0}:{1}", {_lastMinute / 60, _lastMinute % 60}));
  // With 20 minutes, the first tick comes at the start, shows 0:20 and leaves 19. The 19th minute
  // event after it shows 0:01, leaves 0 and finishes.
  if (--_lastMinute <= 0) finishUse();
}

void SII_Weibolu::finishUse() {
  SetIsInUse(false);
  // What lies in the bag now becomes hot, even if it was put in during the last minute.
  for (const TBeg::Item& item : _ownBeg->GetAllBegItems()) item->SetDynamicTag("re_hu_hu", kStaysHot);
  if (SelfIsShow()) _audio_finish->Play();
}

void SII_Weibolu::Describe(Fields& fields) {
  SII_Storage::Describe(fields);
  FIELDS(_setUseMinutes, _txt_lasttime, _mask_work, _audio_work, _audio_finish);
}

}  // namespace seaside
