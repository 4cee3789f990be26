/*
 * Turns clicks, the wheel, the arrow and keys into a change of the bag's place in use, and fills
 * the buff icons. Tap and TurnPage act at once, while the number keys and single steps go through
 * _wanted, which OnFrame applies as soon as the player is free and no dialog is open. The shown
 * page is worked out from the place in use. While the panel is shown, the clock's display update
 * calls updateUI, which hands out the buffs to the icons anew and renews the page if the bag's
 * size has changed.
 */
#include "items/panels/DownPropertyPanel.h"

#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/ClockManager.h"
#include "dialog/FateManager.h"
#include "dialog/Talk.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegItemCell.h"
#include "items/panels/BegUIPanel.h"
#include "items/use/ItemUseFuncGroup.h"
#include "player/PlayerController.h"
#include "player/input/PhoneTouchManager.h"
#include "player/placing/PlaceItemManager.h"
#include "tables/BuffConfig.h"
#include "tables/ItemConfig.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/UIManager.h"
#include "ui/panels/hud/OptionButtons.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(DownPropertyPanel);
REGISTER_COMPONENT(BuffText);
constexpr float kFadeSpeed = 10, kOpaque = 0.99f;
constexpr float kLook = 0.5f;  // in seconds; a longer press only shows the item's tooltip

// Null for a missing buff, so callers need to test just the row.
const BuffConfig* RowOf(const std::shared_ptr<PawnBuff>& buff) {
  return buff ? BuffConfig::GetData(buff->BuffShow()._showBuffId) : nullptr;
}

// Rounds up: a pearl adds half a page.
int Pages() { return std::max((MainBag()->Capacity() - 1) / DownPropertyPanel::kPlacesOfAPage + 1, 1); }

bool IsBusy() {
  const PlayerController& player = Hero();
  return player.LockChangeUseItemIndex() || player.IsInUseItem();
}

// Whether the key "UseItem" eats, reads, wears or places it. Tools and seeds have the action button, and some
// food must be cooked first.
bool IsUsedByKey(const std::shared_ptr<BegItem>& item) {
  // This test comes before the kinds, so an item of the kind FOOD_ whose use function is cantEat
  // gets no key.
  if (!item || InGameManager::instance->ItemUseMgr().GetUseFunc(item->itemId) == ItemUseFuncGroup::cantEat)
    return false;
  // In placing mode the key serves just for art work, and not while something is already being
  // placed.
  if (PhoneTouchManager::instance->IsInPlaceItemMode())
    return PlaceItemManager::UsedAs(item->Config()) == BegItemType::ART_WORK_ &&
           !PlaceItemManager::instance->IsPlayerIsPlacingItem();
  const int kind = item->Config().ItemType;
  return kind == BegItemType::FOOD_ || kind == BegItemType::BOOK_ || kind == BegItemType::CLOTH_ ||
         item->CheckHasTag("eatable");
}

}  // namespace

void BuffText::Init() {
  FloatWindowPanel::ShowInfoUnderPointer(this, [this] { return Info(); });
  // The click does something just for the Labor Day buff. The icon may also be empty, hence the
  // test of _buff.
  const auto tellTask = [this] {
    if (_buff && IngameTownActivityManager::CheckIsLaborDayBuffShowId(_buff->BuffShow()._showBuffId))
      talk::Say(
          "今日特别劳动",
          talk::Text(InGameManager::instance->IngameTownActivityMgr().GetCurrentLaborDayTaskDetailContent()));
  };
  onClick.Add(this, WhenFree(tellTask));
}

void BuffText::SetPBuff(std::shared_ptr<PawnBuff> buff) {
  Host().SetActive(buff != nullptr);
  // updateUI sets the icons again at each display update. This test spares the sprite when the
  // buff has stayed the same.
  if (buff == _buff) return;
  _buff = std::move(buff);
  if (const BuffConfig* row = RowOf(_buff)) img_buff_icon->SetSprite(row->BuffID);
}

FloatInfo BuffText::Info() const {
  const BuffConfig* row = RowOf(_buff);
  if (!row) return {};
  // A lasting buff has no time to show, but it may supply a function that rewrites its
  // description.
  if (_buff->IsForeverBuff())
    return {row->TxtName, _buff->func_convertDesc ? _buff->func_convertDesc(row->Desc) : row->Desc};
  // For example, 93784 seconds left give 1 day, 2 hours and 3 minutes; the last 4 seconds are
  // dropped.
  const int left = _buff->DuringSeconds() - _buff->FinishedSeconds();
  return {row->TxtName, row->Desc,
          GText::GFormat("{0}天{1}小时{2}分", {left / 86400, left / 3600 % 24, left / 60 % 60})};
}

void BuffText::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_buff_icon);
}

void DownPropertyPanel::Init() {
  UIPanel::Init();
  _btn_begpanel_arrow->onClick.Add(this, [this] { TurnPage(); });
  // Furniture can be dragged from the bar into the room, also when it was chosen before. Anything else waits
  // until it's clear that the player doesn't hold it to read about it.
  _begUIPanel->_directPointerDownFunc = [this](const TBeg::Place&, int index, int) {
    if (!PhoneTouchManager::instance->IsInPlaceItemMode()) return;
    // Remembered for the click that follows the press. If the piece is already being placed, the
    // press leaves it alone so that it can be dragged.
    _wasInHand =
        index == MainBag()->ThisUseItemIndex() && PlaceItemManager::instance->IsPlayerIsPlacingItem();
    if (!_wasInHand) Tap(index);
  };
  _begUIPanel->onUpdateBegItemFunc = [](Ref<BegItemCell> cell) {
    const bool isInUse = cell->BIPair()->_index == cell->BIPair()->_beg->ThisUseItemIndex();
    const bool hasKey = isInUse && IsUsedByKey(cell->OwnBegItem());
    // In placing mode, furniture that is in use but not being placed shows the key instead of the
    // mark. It's marked as chosen while it is being placed.
    cell->SetIsChosen(isInUse && !(hasKey && PhoneTouchManager::instance->IsInPlaceItemMode()));
    cell->Host().Child("key_use")->SetActive(hasKey);
  };
  _begUIPanel->Init();
  for (const Ref<BegItemCell>& cell : _begUIPanel->Cells()) {
    cell->onScroll_data.Add(this, [this](const PointerEvent& event) { TurnPage(event.wheel < 0 ? 1 : -1); });
    cell->onClick_data.Add(this, [this, cell](const PointerEvent& event) {
      // In placing mode the press has already called Tap, so the click passes only for a piece
      // that was being placed before, and puts it away. Without _wasInHand, one click would take a
      // piece in hand and put it away again.
      if (event.seconds < kLook && cell->BIPair() && !cell->_isLock &&
          (_wasInHand || !PhoneTouchManager::instance->IsInPlaceItemMode()))
        Tap(cell->BIPair()->_index);
    });
  }
  // Icons without a buff are inactive. A search that left them out would miss any that are hidden
  // at this moment, and they could not show a buff later.
  _allBuffTexts = _buffTextRoot->AllBelow<BuffText>(Inactive::Include);
  for (const Ref<BuffText>& icon : _allBuffTexts) icon->Init();
}

void DownPropertyPanel::ShowPanel() {
  UIPanel::ShowPanel();
  const std::shared_ptr<TBeg> bag = MainBag();
  // The bag has to be set before updateUI, because UpdateThisPageByUseItemIndex returns early
  // without one. _shownPages starts at 0 and Pages() is at least 1, so the first updateUI sets the
  // page.
  _begUIPanel->SetBeg(bag);
  _begUIPanel->OnShow();
  ClockManager::instance->displayUpdate.Set(this, [this] { updateUI(); });
  bag->RenewUsedItem();  // after a load, a tool that lies in the place in use is not yet in the hand
  updateUI();
}

void DownPropertyPanel::HidePanel() {
  UIPanel::HidePanel();
  _begUIPanel->OnHide();
  ClockManager::instance->displayUpdate.RemoveAll(this);
}

void DownPropertyPanel::UpdateThisPageByUseItemIndex() {
  if (!_begUIPanel->Beg()) return;
  // Pages count from 0 here and from 1 in the text: in a bag of 24 places, place 10 is on page 1
  // and shows "2/3".
  _thisPage = _begUIPanel->Beg()->ThisUseItemIndex() / kPlacesOfAPage;
  _shownPages = Pages();
  txt_page->SetText(GText::GFormat("{0}/{1}", {_thisPage + 1, _shownPages}));
  _begUIPanel->SetThisPage(_thisPage);
  int place = 0;
  for (const Ref<BegItemCell>& cell : _begUIPanel->Cells())
    cell->Host().Child("key")->Get<Label>()->SetText(std::to_string(++place));
}

void DownPropertyPanel::TurnPage(int step) {
  // A page turn during a stroke or a meal is dropped, not remembered as a tap is.
  if (IsBusy()) return;
  TBeg& bag = *MainBag();
  // Keeps the column and wraps around; adding Pages() keeps the remainder from going negative.
  // With 20 places, going back from place 5 on page 0 leads to page 2 and place 21, which the next
  // line limits to 19.
  const int index =
      bag.ThisUseItemIndex() % kPlacesOfAPage + (_thisPage + step + Pages()) % Pages() * kPlacesOfAPage;
  bag.UseBegItem(std::max(std::min(index, bag.Capacity() - 1), 0));
  PlaySound("click_2");
  Story().AddMark("has_switch_page");
}

void DownPropertyPanel::Tap(int index) {
  const bool isInUse = index == MainBag()->ThisUseItemIndex();
  // The choice waits in _wanted. Tapping the place already in use withdraws a waiting choice.
  if (IsBusy()) return void(_wanted = isInUse ? -1 : index);
  PlaceItemManager& placing = *PlaceItemManager::instance;
  // A tap on the item in use puts it away if it is being placed. If PutAway reports that it did
  // nothing, the tap goes on and uses the item.
  if ((isInUse || placing.IsPlayerMovingItem()) && placing.PutAway()) return;
  // This must come first, because the call below takes no index and works with the place in use.
  if (!isInUse) MainBag()->UseBegItem(index);
  Hero().InvokeUseThisIndexBegItem();
}

void DownPropertyPanel::CheckKeys() {
  const Input& input = Input::instance();
  if (input.IsTyping()) return;
  const int places = MainBag()->Capacity();
  // On page 1, the keys 1 to 9 stand for places 8 to 16; those beyond the bag are ignored. The
  // cast needs the digit keys to follow one another in Key.
  for (int digit = 0; digit <= kPlacesOfAPage; ++digit)  // 9 is the next page's first
    if (const int index = _thisPage * kPlacesOfAPage + digit;
        index < places && input.IsDown(static_cast<Key>(static_cast<int>(Key::Digit1) + digit)))
      _wanted = index;
  // The number keys above work even while the player's input is locked or a panel takes the keys.
  // The keys below don't.
  if (Hero().LockPlayerInput() || UIManager::instance->PanelWithKeys()) return;
  const int present = MainBag()->ThisUseItemIndex();
  // Steps from the waiting place if there is one, so presses during a stroke add up: from place 3,
  // two steps forward give 5. The remainder wraps from the first place to the last.
  if (input.IsAxisDown("BegPlace") && !PlaceItemManager::instance->HasInHand())  // else it moves that
    _wanted = ((_wanted < 0 ? present : _wanted) + (input.Axis("BegPlace") < 0 ? -1 : 1) + places) % places;
  else if (input.IsAxisDown("BegPage"))
    TurnPage();
  else if (input.IsAxisDown("UseItem"))
    Tap(present);
}

void DownPropertyPanel::OnFrame() {
  CheckKeys();
  if (_wanted >= 0 && !IsBusy() && !talk::IsDialogOpen()) {  // a question may be about the item in use
    // Empties _wanted so that the choice is applied once. The place is selected but its item isn't
    // used, unlike after a tap.
    MainBag()->UseBegItem(std::exchange(_wanted, -1));
    PlaySound("select");
  }
  // From this opacity on, neither the bar nor the arrow is moved any more.
  if (_obj_begPanel->Alpha() >= kOpaque) return;
  const float step = kFadeSpeed * Time::instance().Frame();
  _obj_begPanel->SetAlpha(Approach(_obj_begPanel->Alpha(), 1.f, step));
  Rect& arrow = *Rect::Of(_btn_begpanel_arrow->Host());
  arrow.SetAnchoredPosition(Approach(arrow.AnchoredPosition(), _arrow_pos_right, step));
}

void DownPropertyPanel::updateUI() {
  if (_shownPages != Pages()) UpdateThisPageByUseItemIndex();  // the bag has grown
  const PawnBuffManager& buffs = *Player()->BuffMgr();
  // The iterator advances just for buffs that are shown, so the icons have no gaps: if the second
  // of three buffs is hidden, the first two icons show the first and the third. Buffs beyond the
  // last icon are left out, and unused icons are cleared below.
  auto icon = _allBuffTexts.begin();
  for (int i = 0; i < buffs.GetBuffCount() && icon != _allBuffTexts.end(); ++i) {
    const std::shared_ptr<PawnBuff> buff = buffs.GetBuff(i);
    const BuffConfig* row = buff && buff->BuffShow()._isShow ? RowOf(buff) : nullptr;
    if (row && row->IsShow && PawnBuffManager::CheckBuffIsValid(buff)) (*icon++)->SetPBuff(buff);
  }
  while (icon != _allBuffTexts.end()) (*icon++)->SetPBuff(nullptr);
}

void DownPropertyPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_begUIPanel, txt_page, _btn_begpanel_arrow, _obj_begPanel, _arrow_pos_right, _buffTextRoot);
  fields.Read("ThisPage", [this] { return _thisPage; });
}

}  // namespace seaside
