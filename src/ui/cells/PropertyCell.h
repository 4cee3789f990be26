#pragma once
#include "ui/widgets/GButton.h"

namespace seaside {

class ManProperty;

// One of a character's values, as a bar with numbers.
class PropertyCell : public GButton {
 public:
  // Shows the present value. A null value empties the bar.
  void SetTProperty(const ManProperty* property);

  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_val;
  Ref<Label> txt_val;
};

}  // namespace seaside
