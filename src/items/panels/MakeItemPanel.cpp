/*
 * Lets the player browse what can be made, see the materials, skill and energy involved, and make
 * a chosen number. ShowPanel fills one bag with a sample of everything and one bag for each kind.
 * Choosing a title puts one of these bags into the grid and selects its first sample. The selected
 * id is the shared state: the details, the highlighted cell and the make button all work from it.
 */
#include "items/panels/MakeItemPanel.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "engine/base/Lists.h"
#include "engine/scene/Fields.h"
#include "items/Giving.h"
#include "items/ItemMakeConfigManager.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegItemCell.h"
#include "items/panels/BegUIPanel.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/CellParts.h"
#include "ui/widgets/TitleToggleCell.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(MakeItemPanel);
// kKinds leaves out the title for everything, so the panel works with one title more than there
// are kinds.
constexpr int kKinds = 3, kMostAtOnce = 99;
constexpr int kLowEnergy = 20;

ItemMakeConfigManager& MakePlans() { return TotalGameManager::instance->GameDataMgr().ItemMakeConfigMgr(); }

// The shelves start with a capacity of 0, so a place must be added before each sample or there
// would be no room for it.
void AddSample(TBeg& shelf, const std::string& id) {
  shelf.AddCapacity(1);
  shelf.AddItem(NewStack(id));
}

void ShowNeed(const Object& cell, const ItemMakeInfo::NeedItemInfo& need) {
  const int owned = MainBag()->GetItemNumber(need.needItemId);
  const std::string count = std::to_string(owned);
  SetSprite(cell.Child("img_item")->Get<Image>(), ItemConfig::GetData(need.needItemId)->Sprite());
  SetText(cell.Child("txt_item_name")->Get<Label>(), ItemName(need.needItemId));
  // The owned number turns red only when it is below the need: 2 of 3 is red, 3 of 3 is plain.
  SetText(cell.Child("has_item_back")->Child("txt_has_item_num")->Get<Label>(),
          owned < need.needItemNum ? "<color=#D5453A>" + count + "</color>" : count);
  SetText(cell.Child("txt_need_item")->Get<Label>(), std::to_string(need.needItemNum));
}

}  // namespace

void MakeItemPanel::Init() {
  PhoneAppPanel::Init();
  for (size_t i = 0; i < _btn_type_begs.size(); ++i)
    _btn_type_begs[i]->onClick.Add(this, [this, i] { OnSelectBegTitle(static_cast<int>(i)); });
  _begpanel->UseDirectClickFunc = true;
  _begpanel->CellCanShowInfoBob = false;
  // A press on an empty place passes an empty id, which hides the details instead of keeping the
  // previous item on show.
  _begpanel->_directClickFunc = [this](const TBeg::Place& place, int, int) {
    OnItemSelect(place ? place->item->itemId : "");
  };
  _begpanel->Init();
  for (const Ref<BegItemCell>& cell : _begpanel->Cells()) cell->SetArrowsChoose(true);
  btn_make->onClick.Add(this, [this] { OnMakeItem(); });
}

void MakeItemPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // The bags are built afresh on every showing, so they follow the current list of plans and hold
  // no samples from the last time.
  _beg_allItem = std::make_shared<TBeg>(nullptr, "makeitempanelbeg_all", 0);
  _type_begs.clear();
  for (int i = 0; i < kKinds; ++i)
    _type_begs.push_back(std::make_shared<TBeg>(nullptr, Format("makeitempanelbeg_{0}", {i}), 0));
  for (const ItemMakeInfo* info : MakePlans().GetMakeInfoList()) {
    AddSample(*_beg_allItem, info->_id);
    // The kind is an unchecked index into _type_begs, so it must lie between 0 and kKinds - 1. A
    // new kind needs a larger kKinds and a title button of its own.
    AddSample(*_type_begs[info->_makeItemType], info->_id);
  }
  OnSelectBegTitle(0);
}

void MakeItemPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  _begpanel->OnHide();
}

void MakeItemPanel::OnSelectBegTitle(int index) {
  for (size_t i = 0; i < _btn_type_begs.size(); ++i)
    _btn_type_begs[i]->SetIsSelect(static_cast<int>(i) == index);
  // Title 0 stands for everything, so the kinds are shifted by one: title 2 shows _type_begs[1].
  // An index above kKinds makes at() throw.
  _begpanel->SetBeg(index == 0 ? _beg_allItem : _type_begs.at(static_cast<size_t>(index - 1)));
  // An empty bag has no first item. The empty id then hides the details, so nothing from the
  // previous title stays visible.
  const TBeg::Item first = _begpanel->Beg()->GetItem(0);
  OnItemSelect(first ? first->itemId : "");
  _begpanel->OnShow();
}

// The id is stored even if no plan has it. In that case the details are hidden and the method
// stops before it reads the item's table row.
void MakeItemPanel::OnItemSelect(const std::string& id) {
  _thisSelectItemId = id;
  const ItemMakeInfo* info = MakePlans().GetItemMakeInfo(id);
  _obj_item_panel->SetActive(info != nullptr);
  if (!info) return;
  const PeopleSkillDataManager& skills = *PeopleSkillDataManager::instance;
  // The skill is looked up only if the plan needs one. A null skill here leads to the text for no
  // requirement below.
  const std::shared_ptr<SkillData> skill =
      info->NeedsSkill() ? skills.GetSkillData(info->_need_skill) : nullptr;
  const ItemConfig& row = *ItemConfig::GetData(id);
  txt_item_name->SetText(row.textName);
  txt_place->SetText(Contains(row.Tags(), "furniture") ? "只能放在自己的家里" : "");
  txt_need_skill_level->SetText(skill ? skill->skill_name : "无");
  obj_skill_level_not_enough->SetActive(info->NeedsSkill() && !skills.CheckHasSkill(info->_need_skill));
  // This is only a warning beside the item. An energy of 19 shows it and 20 does not, and the make
  // button is not switched off here.
  obj_energy_not_enough->SetActive(Player()->_val_energy.ThisValInt() < kLowEnergy);
  // The cells are fixed in the scene and reused. With 5 cells and 2 materials the last 3 are
  // hidden; materials beyond the number of cells are not shown.
  for (size_t i = 0; i < _needItemCellList.size(); ++i) {
    _needItemCellList[i]->SetActive(i < info->_allNeedItems.size());
    if (i < info->_allNeedItems.size()) ShowNeed(*_needItemCellList[i], info->_allNeedItems[i]);
  }
}

// With isShown false the highlight is taken off all the cells. Empty cells are tested first
// because they have no item to compare.
void MakeItemPanel::ShowChoice(bool isShown) {
  for (const Ref<BegItemCell>& cell : _begpanel->Cells())
    cell->SetIsChosen(isShown && cell->OwnBegItem() && cell->OwnBegItem()->itemId == _thisSelectItemId);
}

void MakeItemPanel::OnMakeItem() {
  // Making even one must be possible before the number dialog opens, so its upper limit is not
  // worked out for an item that can't be made.
  if (!MakePlans().CanMake(_thisSelectItemId, 1)) return;
  CommonUIUtils::ShowNumberSet(
      [this](int count) {
        // The id is read when the player confirms, not when the dialog opens. The panel stays open
        // if MakeItem returns false, so the player can choose again.
        if (MakePlans().MakeItem(_thisSelectItemId, count)) Close();
      },
      [](int, Ref<GText> caption) { caption->SetText("制作多少个？"); },
      std::min(MakePlans().MostToMake(_thisSelectItemId), kMostAtOnce), 1);
}

void MakeItemPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_begpanel, _btn_type_begs, btn_make, _obj_item_panel, obj_skill_level_not_enough,
         obj_energy_not_enough, txt_item_name, txt_place, txt_need_skill_level, _needItemCellList);
}

}  // namespace seaside
