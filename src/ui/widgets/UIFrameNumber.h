#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

// One digit, shown by one of ten objects.
class UIFrameNumber : public Component {
 public:
  int Number() const { return _idx; }
  void SetNumber(int number);  // nothing is shown for what is no digit
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<Object>> _allNumberList;
  int _idx = 0;
};

}  // namespace seaside
