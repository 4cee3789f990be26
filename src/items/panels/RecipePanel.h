#pragma once
#include "ui/PhoneAppPanel.h"

#include <string>
#include <vector>

namespace seaside {

class GText;
class RecipeItemCell;

// The cookbook. It lists all dishes, and the recipes that the player knows.
class RecipePanel : public PhoneAppPanel {
 public:
  void SetThisSelectCell(Ref<RecipeItemCell> cell);

  void Init() override;
  void ShowPanel() override;
  void Describe(Fields& fields) override;

 private:
  void OnSelectCellUpdate();

  Ref<Object> _container_recipe_list;
  std::vector<Ref<RecipeItemCell>> _allRecipeItemCellList, _material_cell_list;
  Ref<RecipeItemCell> _cell_this_select;  // the large cell
  Ref<GText> txt_recipe_name;
  std::vector<Ref<Object>> _cook_process_obj_list;  // one for each of these:
  std::vector<std::string> _cook_process_id_list;
  Ref<RecipeItemCell> _thisSelectCell;
};

}  // namespace seaside
