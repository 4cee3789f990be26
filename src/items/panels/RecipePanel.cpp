/*
 * Shows the cookbook as a list of cells, one for each recipe, and the details of the selected one.
 * Init creates the cells once, and ShowPanel gives them their ids again and selects the first.
 * Each selection passes through SetThisSelectCell, which marks the cell and then refreshes the
 * details. A recipe that the player has not learned is still listed, but its name, materials and
 * cooking process are withheld.
 */
#include "items/panels/RecipePanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/scene/Fields.h"
#include "items/RecipeManager.h"
#include "ui/cells/RecipeItemCell.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(RecipePanel);

const RecipeManager& Recipes() { return TotalGameManager::instance->GameDataMgr().RecipeMgr(); }
}  // namespace

void RecipePanel::Init() {
  PhoneAppPanel::Init();
  // Cells are appended in the order of AllRecipes. ShowPanel pairs the two lists by index, so the
  // recipes must not become fewer or change places after this.
  for (const RecipeTranslationData& recipe : Recipes().AllRecipes()) {
    const Ref<Object> made =
        Resources().InstanceObj("RecipeItemCell", _container_recipe_list, /*canUsePool=*/false);
    made->SetName("dish_" + recipe._id);
    const Ref<RecipeItemCell> cell = made->Get<RecipeItemCell>();
    cell->onClick.Add(this, [this, cell] { SetThisSelectCell(cell); });
    cell->SetArrowsChoose(true);
    _allRecipeItemCellList.push_back(cell);
  }
}

void RecipePanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // The ids are set again here rather than only in Init, so the cells can pick up recipes learned
  // since the last showing.
  for (size_t i = 0; i < _allRecipeItemCellList.size(); ++i)
    _allRecipeItemCellList[i]->SetItemId(Recipes().AllRecipes()[i]._id);
  SetThisSelectCell(_allRecipeItemCellList.empty() ? nullptr : _allRecipeItemCellList.front());
}

// Null clears the selection on all cells and leaves the details alone, since OnSelectCellUpdate
// reads the id from the selected cell and needs one.
void RecipePanel::SetThisSelectCell(Ref<RecipeItemCell> cell) {
  _thisSelectCell = cell;
  for (const Ref<RecipeItemCell>& each : _allRecipeItemCellList) each->SetIsSelect(each == cell);
  if (cell) OnSelectCellUpdate();
}

void RecipePanel::OnSelectCellUpdate() {
  const std::string& id = _thisSelectCell->ItemId();
  _cell_this_select->SetItemId(id);
  // A null here means not learned, and everything below branches on it: the name becomes question
  // marks, all material cells are hidden and the process is "none".
  const RecipeTranslationData* known =
      Recipes().HasLearnedRecipe(id) ? Recipes().GetRecipeTranslationData(id) : nullptr;
  txt_recipe_name->SetText(known ? ItemName(id) : "???");
  for (size_t i = 0; i < _material_cell_list.size(); ++i) {
    const bool isNeeded = known && i < known->_material_list.size();
    _material_cell_list[i]->Host().SetActive(isNeeded);
    if (!isNeeded) continue;
    _material_cell_list[i]->SetItemId(known->_material_list[i]._id);
    _material_cell_list[i]->SetNumber(known->_material_list[i].number_min);
  }
  // Objects and ids are parallel lists filled from the scene. Each object needs an id at the same
  // index, or at() throws.
  for (size_t i = 0; i < _cook_process_obj_list.size(); ++i)
    _cook_process_obj_list[i]->SetActive(_cook_process_id_list.at(i) ==
                                         (known ? known->_process_id : "none"));
}

void RecipePanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_container_recipe_list, _cell_this_select, txt_recipe_name, _material_cell_list,
         _cook_process_obj_list, _cook_process_id_list);
}

}  // namespace seaside
