#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class Label;

// One effect of using an item: an icon and a number.
class ItemPropertyCell : public Component {
 public:
  void SetVal(int ptype, int addVal);

  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<Object>> _property_sprite_list;
  Ref<Label> _txt_val;
};

}  // namespace seaside
