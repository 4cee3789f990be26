/*
 * Shows the player's bag beside a target bag and moves items between them by clicks.
 * `FillBegPanel` does the common work, and its subclasses decide through `Takes` what may go in.
 * The target must be set with `Fill`, or with `SetCookBeg` for cooking, before the panel opens,
 * because the marks and the grids are made from it. Closing takes back the marks, the hidden bar
 * and the pause.
 */
#include "items/panels/CookBegPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/scene/Fields.h"
#include "homes/furniture/SII_CookTool.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(CookBegPanel);
REGISTER_COMPONENT(FuelBegPanel);

void FillBegPanel::Init() {
  PhoneAppPanel::Init();
  // The target grid gets no function here, so a click in it does nothing unless a subclass sets
  // one.
  _myBegUI->UseDirectClickFunc = _cookBegUI->UseDirectClickFunc = true;
  _myBegUI->_directClickFunc = [this](const TBeg::Place& place, int, int) {
    // Moves one item per click and ignores the number passed, so the right button doesn't move the
    // whole stack here.
    if (place && TBeg::TranslateItem(*MainBag(), *_target, place->item, 1, /*changeSale=*/false,
                                     /*isInSale=*/false, /*canFold=*/false))
      PlaySound("click_2");
  };
  btn_cancel->onClick.Add(this, [this] { Close(); });
}

void FillBegPanel::Fill(std::string_view title, std::shared_ptr<TBeg> target) {
  txt_cook_tool->SetText(title);
  _target = std::move(target);
}

void FillBegPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // Without a target everything is prohibited, and `Takes` isn't asked. This matters for cooking,
  // where `Takes` needs the tool.
  MainBag()->MarkProhibited([this](const TBeg::Item& item) { return !_target || !Takes(item); });
  _cookBegUI->SetBeg(_target);
  _myBegUI->SetBeg(MainBag());
  _cookBegUI->OnShow();
  _myBegUI->OnShow();
  UIManager::instance->VisualHidePanel(UIPanelIndex::DownPropertyPanel);
  ClockManager::instance->AddPauseGame();
}

void FillBegPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  MainBag()->MarkProhibited(nullptr);
  for (const Ref<BegUIPanel>& grid : {_myBegUI, _cookBegUI}) {
    grid->SetBeg(nullptr);
    grid->OnHide();
  }
  _target = nullptr;
  UIManager::instance->VisualShowPanel(UIPanelIndex::DownPropertyPanel);
  // Balances the `AddPauseGame` in `ShowPanel`, so each opening needs exactly one closing.
  ClockManager::instance->RemovePauseGame();
}

void FillBegPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_myBegUI, _cookBegUI, btn_cancel, txt_cook_tool);
}

void CookBegPanel::Init() {
  FillBegPanel::Init();
  // Unlike the way in, this uses the number: the right button takes back the whole stack.
  _cookBegUI->_directClickFunc = [this](const TBeg::Place& place, int, int count) {
    if (place && TBeg::TranslateItem(*_cookBegUI->Beg(), *MainBag(), place->item, count))
      PlaySound("click_2");
  };
  btn_confirm->onClick.Add(this, [this] {
    // Cleared before `Close`, so that `HidePanel` doesn't call `TellOfIngredients` when the player
    // confirms. The local reference keeps the tool for the steps below.
    const Ref<SII_CookTool> tool = std::exchange(_cookTook, nullptr);
    Close();
    if (!tool) return;
    if (tool->TCookContainer().ContainerBeg()->GetIsEmpty())
      return CommonUIUtils::AddQuickMsg(GText::GFormat("{0}里还没有材料", {tool->GetTxtName()}));
    tool->BeginWork();
  });
}

void CookBegPanel::HidePanel() {
  FillBegPanel::HidePanel();
  if (_cookTook) _cookTook->TellOfIngredients();
}

void CookBegPanel::OnFrame() {
  FillBegPanel::OnFrame();
  // Asked in each frame, since clicks in either grid can fill or empty the container.
  if (_cookTook) btn_confirm->SetUsable(!_cookTook->TCookContainer().ContainerBeg()->GetIsEmpty());
}

// Must run before `ShowPanel`, which marks the player's stacks through `Takes` and so needs
// `_cookTook`.
void CookBegPanel::SetCookBeg(Ref<SII_CookTool> tool) {
  _cookTook = tool;
  btn_confirm->SetTxt(tool->CookProcessName());
  txt_stars->Host().SetActive(!tool->IsFeed());  // feed has always one
  Fill(tool->GetTxtName(), tool->TCookContainer().ContainerBeg());
}

bool CookBegPanel::Takes(const std::shared_ptr<BegItem>& item) const {
  if (item->_add_intval > 1 || item->CheckHasTag("yao_wu")) return false;  // cooked twice, or medicine
  // Feed has its own rule, but the exclusions above hold for it too.
  if (_cookTook->IsFeed()) return CookContainer::IsFeedStuff(item);
  return item->IsFood() || item->CheckHasAnyTag({"tiao_liao", "seafood", "fish"});
}

void CookBegPanel::Describe(Fields& fields) {
  FillBegPanel::Describe(fields);
  FIELDS(btn_confirm, txt_stars);
}

bool FuelBegPanel::Takes(const std::shared_ptr<BegItem>& item) const {
  // True means accepted here, the reverse of the check that `CoalPanel` makes on the same
  // property.
  return item->_add_property.Has("fuel");
}

}  // namespace seaside
