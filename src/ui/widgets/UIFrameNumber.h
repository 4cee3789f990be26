#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

// One digit. Each of the ten values has its own object.
class UIFrameNumber : public Component {
 public:
  int Number() const { return _idx; }
  void SetNumber(int number);  // shows nothing if `number` isn't a digit
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<Object>> _allNumberList;
  int _idx = 0;
};

}  // namespace seaside
