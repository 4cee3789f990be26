/*
 * Draws one item of a recipe from three stored values: the item id, the number and the selection.
 * Each setter stores its value and then runs UpdateUI, which rebuilds the whole look, so the
 * setters work in any order.
 */
#include "ui/cells/RecipeItemCell.h"

#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "engine/scene/Fields.h"
#include "items/RecipeManager.h"
#include "tables/ItemConfig.h"
#include "tables/RecipeConfig.h"
#include "ui/cells/CellParts.h"

namespace seaside {

namespace {
REGISTER_COMPONENT(RecipeItemCell);
constexpr float kUnknown = 0.3f;
}  // namespace

void RecipeItemCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(img_item, _obj_onselect, obj_number, txt_number);
}

void RecipeItemCell::SetItemId(std::string id) {
  _item_id = std::move(id);
  UpdateUI();
}

void RecipeItemCell::SetIsSelect(bool select) {
  _isSelect = select;
  UpdateUI();
}

void RecipeItemCell::SetNumber(int number) {
  _number = number;
  UpdateUI();
}

void RecipeItemCell::UpdateUI() {
  SetShown(_obj_onselect, _isSelect);
  if (!_item_id.empty()) {
    const ItemConfig* row = ItemConfig::GetData(_item_id);
    // An id without a row in ItemConfig is itself used as the name of the picture. An empty id
    // skips this block and keeps the former sprite.
    SetSprite(img_item, row ? row->Sprite() : &Pictures::instance().Get(_item_id));
  }
  SetShown(obj_number, _number > 1);
  SetText(txt_number, std::to_string(_number));
  // An item without a recipe counts as known and stays bright.
  const bool hasRecipe = _item_id.empty() || RecipeConfig::GetData(_item_id);
  const bool isKnown =
      !hasRecipe || TotalGameManager::instance->GameDataMgr().RecipeMgr().HasLearnedRecipe(_item_id);
  const float light = isKnown ? 1 : kUnknown;
  // The factor also scales alpha, so an unknown recipe is both darker and more transparent.
  if (img_item) img_item->SetTint({light, light, light, light});
}

}  // namespace seaside
