#pragma once
#include "ui/widgets/GButton.h"

namespace seaside {

class ManProperty;

// A value of a character as a bar with numbers.
class PropertyCell : public GButton {
 public:
  // As it is now; none empties the bar.
  void SetTProperty(const ManProperty* property);

  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_val;
  Ref<Label> txt_val;
};

}  // namespace seaside
