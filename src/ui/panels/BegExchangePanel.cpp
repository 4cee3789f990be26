/*
 * Shows the player's bag and a container side by side and moves stacks between them. Callers set
 * the public fields before the panel opens, since ShowPanel reads them to fill both grids. A click
 * goes through OnClick, which works out how much can move and asks for a number if there is a
 * choice, and then OnTransportItem does the move. The prohibition marks are put on the shared main
 * bag, so they have to be lifted again on closing.
 */
#include "ui/panels/BegExchangePanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "ui/CommonUIUtils.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(BegExchangePanel);

void Sort(const BegUIPanel& grid) {
  PlaySound("sort_beg");
  if (grid.Beg()) grid.Beg()->SortAll();
}
}  // namespace

void BegExchangePanel::Init() {
  PhoneAppPanel::Init();
  _storeUIBeg->UseDirectClickFunc = _originUIBeg->UseDirectClickFunc = true;
  _storeUIBeg->_directClickFunc = [this](const TBeg::Place& place, int, int) {
    OnClick(_setStoreBeg, place, "取回多少个?");
  };
  _originUIBeg->_directClickFunc = [this](const TBeg::Place& place, int, int) {
    // An empty cell skips this message and reaches OnClick, which plays the click and returns.
    if (place && !_canPushToBeg) return CommonUIUtils::AddQuickMsg("这里的东西只能取出，不能放入");
    if (_setStoreBeg) OnClick(MainBag(), place, "放入多少个?");
  };
  _btn_sort_up->onClick.Add(this, [this] { Sort(*_storeUIBeg); });
  _btn_sort_down->onClick.Add(this, [this] { Sort(*_originUIBeg); });
}

void BegExchangePanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  txt_fromBeg->SetText(_fromBegName);
  MainBag()->MarkProhibited(checkItemProhibitFunc);
  _storeUIBeg->SetBeg(_setStoreBeg);
  _originUIBeg->SetBeg(MainBag());
  _storeUIBeg->OnShow();
  _originUIBeg->OnShow();
}

void BegExchangePanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  // The player's bag outlives the panel, so marks left on it would still hold after closing.
  MainBag()->MarkProhibited(nullptr);
  _storeUIBeg->OnHide();
  _originUIBeg->OnHide();
}

void BegExchangePanel::OnClick(const std::shared_ptr<TBeg>& from, const TBeg::Place& place,
                               const char* question) {
  PlaySound("click_2", 1);
  if (!place) return;
  const TBeg& to = from == MainBag() ? *_setStoreBeg : *MainBag();
  // A stack of 30 with room for 12 on the other side gives 12 as the largest answer.
  const auto most = static_cast<int>(std::min<int64_t>(place->item->number, to.RoomFor(place->item)));
  if (most <= 1) return OnTransportItem(*from, place, 1);  // which tells if there is no room
  CommonUIUtils::ShowNumberSet([this, from, place](int count) { OnTransportItem(*from, place, count); },
                               [question](int, Ref<GText> caption) { caption->SetText(question); }, most, 1);
}

void BegExchangePanel::OnTransportItem(TBeg& from, const TBeg::Place& place, int count) {
  TBeg& bag = *MainBag();
  // The size of the stack is read before the move; a count of 50 from a stack of 30 moves 30, and
  // so does -1.
  const int all = place->item->number;
  TBeg::TranslateItem(from, &from == &bag ? *_setStoreBeg : bag, place->item,
                      count < 0 ? all : std::min(count, all));
}

void BegExchangePanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_storeUIBeg, _originUIBeg, txt_fromBeg, _btn_sort_up, _btn_sort_down);
}

}  // namespace seaside
