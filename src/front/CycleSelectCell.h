#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

class GButton;

// Shows one of several options, with two arrows to change it.
class CycleSelectCell : public Component {
 public:
  void Init();

  int ThisIndex() const { return _thisIndex; }
  void SetThisIndex(int index);  // continues at the other end
  // Uses the first `count` options. Missing ones are created.
  void SetUseCount(int count);
  const std::vector<Ref<Object>>& Options() const { return _allChilds; }

  void Describe(Fields& fields) override;

 private:
  void Step(int way);

  Ref<GButton> btn_left, btn_right;
  Ref<Object> _select_list_container;
  std::string _optionTemplate;  // the template for missing options
  std::vector<Ref<Object>> _allChilds;
  int _thisIndex = 0, _use_child_count = 1;
};

}  // namespace seaside
