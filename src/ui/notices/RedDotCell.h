#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class Label;

// A red dot with a number.
class RedDotCell : public Component {
 public:
  Ref<Label> txt_count;
  void Describe(Fields& fields) override;
};

}  // namespace seaside
