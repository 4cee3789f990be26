#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class Label;

// What using an item gives: one of a few icons, and how much.
class ItemPropertyCell : public Component {
 public:
  void SetVal(int ptype, int addVal);

  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<Object>> _property_sprite_list;
  Ref<Label> _txt_val;
};

}  // namespace seaside
