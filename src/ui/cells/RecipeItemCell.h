#pragma once
#include "ui/widgets/GButton.h"

#include <string>

namespace seaside {

// An ingredient or the result of a recipe. Faint while the player doesn't know the recipe.
class RecipeItemCell : public GButton {
 public:
  const std::string& ItemId() const { return _item_id; }
  void SetItemId(std::string id);
  bool IsSelect() const { return _isSelect; }
  void SetIsSelect(bool select);
  bool IsChosen() const override { return _isSelect; }
  int Number() const { return _number; }
  void SetNumber(int number);  // shows no number for 1

  void Describe(Fields& fields) override;

 private:
  void UpdateUI();

  Ref<Image> img_item;
  Ref<Object> _obj_onselect, obj_number;
  Ref<Label> txt_number;
  std::string _item_id;
  bool _isSelect = false;
  int _number = 1;
};

}  // namespace seaside
