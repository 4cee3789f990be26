/*
 * Runs the panel of a building site, where materials go from the bag into the site and back. The
 * counts live in the site's own list of needs, which GetNeedItem looks up and the two translate
 * methods change. Deposit and Withdraw ask for a number first, so the translate methods check the
 * amounts again when the answer arrives. After a move updateUI redraws the cells, sets which
 * stacks in the bag may be chosen and decides whether the build button works. Finishing or
 * removing the building closes the panel.
 */
#include "ui/panels/BuildingPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/objects/CoinItem.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(BuildingPanel);
REGISTER_COMPONENT(BuildingNeedItemCell);

void AskNumber(const char* question, int most, CommonUIUtils::NumberFunc answer) {
  CommonUIUtils::ShowNumberSet(
      std::move(answer), [question](int, Ref<GText> caption) { caption->SetText(question); }, most, 1);
}

// Splits a number of items into stacks of the allowed size.
std::vector<std::shared_ptr<BegItem>> Stacks(const std::string& itemId, int number) {
  std::vector<std::shared_ptr<BegItem>> stacks;
  // With a stack size of 20, 45 items become stacks of 20, 20 and 5. The lower limit of 1 in the
  // clamp makes the number shrink even if the configured size is 0; without it this loop would not
  // end. A number of 0 gives no stacks.
  for (; number > 0; number -= stacks.back()->number) {
    stacks.push_back(std::make_shared<BegItem>(itemId));
    stacks.back()->number = std::clamp(stacks.back()->Config().FoldNum, 1, number);
  }
  return stacks;
}

}  // namespace

void BuildingNeedItemCell::SetTNeedItem(const DynamicBuildingItem::NeedItem& need) {
  const ItemConfig& row = *ItemConfig::GetData(need._item_id);
  img_item->SetSprite(row.Sprite());
  txt_name->SetText(row.textName);
  txt_number->SetText(Format("{0}/{1}", {need._this_number, need._need_number}));
}

void BuildingNeedItemCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_item, txt_number, txt_name);
}

void BuildingPanel::Init() {
  PhoneAppPanel::Init();
  _myBegUI->UseDirectClickFunc = true;
  _myBegUI->_directClickFunc = [self = Ref<BuildingPanel>(this)](const std::shared_ptr<BegItemInBeg>& place,
                                                                 int, int) {
    if (place) self->Deposit(place->item);
  };
  // Inactive cells are included because updateUI switches off those that the current site doesn't
  // need.
  _allBuildingNeedItemCellList = Host().AllBelow<BuildingNeedItemCell>(Inactive::Include);
  for (size_t i = 0; i < _allBuildingNeedItemCellList.size(); ++i) {
    // The position of a cell is also the index of its material in the site's list, as updateUI
    // fills them in the same order.
    _allBuildingNeedItemCellList[i]->onClick.Add(this, [this, i] { Withdraw(i); });
    _allBuildingNeedItemCellList[i]->onEnter.Add([] { PlaySound("select"); });
  }
  btn_build->onClick.Add(this, [this] { finishBuilding(); });
  btn_remove->onClick.Add(this, [this] {
    CommonUIUtils::ShowNewConfirmPanel("确定要拆除吗？",
                                       [self = Ref<BuildingPanel>(this)] { self->removeBuilding(); });
  });
}

void BuildingPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  _myBegUI->SetBeg(MainBag());
  _myBegUI->OnShow();
  updateUI();
}

void BuildingPanel::HidePanel() {
  // The flags sit on the stacks of the player's bag, not on this panel, so they must be cleared or
  // the stacks would stay barred elsewhere.
  for (const auto& stack : MainBag()->GetAllBegItems()) stack->isProhibit = false;
  _myBegUI->OnHide();
  _myBegUI->SetBeg(nullptr);
  PhoneAppPanel::HidePanel();
}

// Returns a pointer into the site's list, so that callers change the real count. Null means that
// there is no site or that it doesn't need this item.
DynamicBuildingItem::NeedItem* BuildingPanel::GetNeedItem(std::string_view itemId) const {
  if (!_buildingItem) return nullptr;
  for (DynamicBuildingItem::NeedItem& need : _buildingItem->_thisNeedItemList)
    if (need._item_id == itemId) return &need;
  return nullptr;
}

void BuildingPanel::updateUI() {
  // Without a site GetNeedItem finds nothing, and the whole bag is barred.
  for (const auto& stack : MainBag()->GetAllBegItems()) stack->isProhibit = !GetNeedItem(stack->itemId);
  _myBegUI->UpdateCellItems();
  if (!_buildingItem) return;
  txt_item_name->SetText(_buildingItem->GetTxtName());
  const auto& needs = _buildingItem->_thisNeedItemList;
  // A site that needs no materials can be built at once, since the test holds for an empty list.
  btn_build->SetUsable(std::ranges::all_of(needs, [](const auto& need) { return need.Missing() <= 0; }));
  for (size_t i = 0; i < _allBuildingNeedItemCellList.size(); ++i) {
    _allBuildingNeedItemCellList[i]->Host().SetActive(i < needs.size());
    if (i < needs.size()) _allBuildingNeedItemCellList[i]->SetTNeedItem(needs[i]);
  }
}

void BuildingPanel::Deposit(const std::shared_ptr<BegItem>& stack) {
  const auto* need = GetNeedItem(stack->itemId);
  if (!need) return;
  if (need->Missing() <= 0) return CommonUIUtils::AddQuickMsg("该材料已足够", 3);
  // If 10 are needed, 4 are there and the stack holds 9, the question allows up to 6.
  AskNumber("放入多少个？", std::min(stack->number, need->Missing()),
            [self = Ref<BuildingPanel>(this), stack](int number) {
              self->translateItemFromMyBegToBuilding(stack, number);
            });
}

void BuildingPanel::translateItemFromMyBegToBuilding(const std::shared_ptr<BegItem>& stack, int number) {
  auto* need = GetNeedItem(stack->itemId);
  // The site or the stack may have changed while the question was open, so the number is limited
  // once more. A material that is no longer needed gives 0 and nothing moves.
  const int moved = need ? std::min({number, need->Missing(), stack->number}) : 0;
  if (moved <= 0) return;
  need->_this_number += moved;
  // A stack that is used up leaves the bag instead of staying there with a number of 0.
  if (moved == stack->number)
    MainBag()->RemoveItem(stack);
  else
    stack->number -= moved;
  updateUI();
  if (btn_build->IsUsable()) BeginKeys();  // the next press builds
}

void BuildingPanel::Withdraw(size_t index) {
  if (!_buildingItem) return;
  const DynamicBuildingItem::NeedItem& need = _buildingItem->_thisNeedItemList.at(index);
  if (need._this_number <= 0) {  // nothing to take back: then the press means the materials in the bag
    const TBeg::Place held = MainBag()->GetBIBItem(need._item_id);
    return held ? Deposit(held->item) : CommonUIUtils::AddQuickMsg("背包里没有这种材料", 3);
  }
  // The id is copied into the callback, which looks the need up again rather than holding a
  // reference into the list until the answer comes.
  AskNumber("取回多少个？", need._this_number,
            [self = Ref<BuildingPanel>(this), id = need._item_id](int number) {
              self->translateItemFromBuildingToMybeg(id, number);
            });
}

void BuildingPanel::translateItemFromBuildingToMybeg(const std::string& itemId, int number) {
  auto* need = GetNeedItem(itemId);
  // With 7 on the site, an answer of 9 takes back 7.
  const int moved = need ? std::min(number, need->_this_number) : 0;
  if (moved <= 0) return;
  need->_this_number -= moved;
  // The count on the site has already gone down by the same amount, and Stacks splits it so that
  // no stack exceeds the allowed size.
  CommonUIUtils::AddItemToPlayer(Stacks(itemId, moved), /*isRightDownPop=*/true);
  updateUI();
}

void BuildingPanel::finishBuilding() {
  if (!_buildingItem) return;
  // The site is asked again here, so finishing doesn't depend on the state of the button alone.
  if (!_buildingItem->CheckNeedItemIsEnough()) return CommonUIUtils::AddQuickMsg("建筑材料不足", 3);
  _buildingItem->OnBuildFinished();
  Close();
}

void BuildingPanel::removeBuilding() {
  if (!_buildingItem) return;
  // The position and the list of needs are read before OnRemove, and nothing here touches the
  // building after it. The materials already delivered drop at the site in stacks, followed by the
  // item that the building was made from.
  const Vec3 site = _buildingItem->Host().Position();
  for (const DynamicBuildingItem::NeedItem& need : _buildingItem->_thisNeedItemList)
    for (const auto& stack : Stacks(need._item_id, need._this_number))
      CoinItem::CreateCoinItem(stack, site, 0.5f);
  CoinItem::CreateCoinItem(_buildingItem->_OwnBegItemId, site, 0.5f);
  _buildingItem->OnRemove();
  Close();
}

void BuildingPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(txt_item_name, btn_build, btn_remove, _myBegUI);
}

}  // namespace seaside
