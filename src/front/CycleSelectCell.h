#pragma once
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace seaside {

class GButton;

// Shows one of several options and steps through them with two arrows.
class CycleSelectCell : public Component {
 public:
  void Init();

  int ThisIndex() const { return _thisIndex; }
  void SetThisIndex(int index);  // one step beyond either end comes in at the other
  // The first of the options take part. Missing ones are made.
  void SetUseCount(int count);
  const std::vector<Ref<Object>>& Options() const { return _allChilds; }

  void Describe(Fields& fields) override;

 private:
  void Step(int way);

  Ref<GButton> btn_left, btn_right;
  Ref<Object> _select_list_container;
  std::string _optionTemplate;  // what missing options are made from
  std::vector<Ref<Object>> _allChilds;
  int _thisIndex = 0, _use_child_count = 1;
};

}  // namespace seaside
