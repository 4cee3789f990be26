#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class Label;

// A line between two widgets, with a number on it.
class LineBetweenObjects : public Component {
 public:
  void SetVals(Ref<Object> one, Ref<Object> two, int number);

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> object1, object2;  // the left one and the right one
  float _thickness = 8;
  Ref<Label> txt_num;
};

}  // namespace seaside
