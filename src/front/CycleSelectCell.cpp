/*
 * Shows one option out of a ring and steps through it with two buttons. Init collects the existing
 * children and has to run before SetUseCount, which creates only the options missing from that
 * list. A step by the player also refreshes the NielianPanel above and plays a sound, while
 * SetThisIndex only changes what is visible.
 */
#include "front/CycleSelectCell.h"

#include "core/Game.h"
#include "engine/assets/Templates.h"
#include "engine/scene/Fields.h"
#include "front/NielianPanel.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(CycleSelectCell);

void CycleSelectCell::Init() {
  _allChilds.clear();
  for (Object* child : _select_list_container->Children()) _allChilds.push_back(child);
  const auto step = [this](Ref<GButton> button, int way) {
    button->onPointerDown.Set(this, [this, way] { Step(way); });
    // This handler is assigned without an owner, so it tests for itself whether the cell still
    // exists.
    button->onSubmit = [cell = Ref<CycleSelectCell>(this), way] {
      if (cell) cell->Step(way);
    };
  };
  step(btn_left, -1);
  step(btn_right, 1);
  SetThisIndex(0);
}

void CycleSelectCell::Step(int way) {
  SetThisIndex(_thisIndex + way);
  if (const auto creator = Host().GetAbove<NielianPanel>()) creator->updatePeopleAgent();
  PlaySound("select");
}

void CycleSelectCell::SetThisIndex(int index) {
  // Adding the count first keeps the remainder from being negative: with 4 options, -1 becomes 3
  // and 4 becomes 0.
  _thisIndex = (index + _use_child_count) % _use_child_count;
  for (int i = 0; i < static_cast<int>(_allChilds.size()); ++i) _allChilds[i]->SetActive(i == _thisIndex);
}

void CycleSelectCell::SetUseCount(int count) {
  // The count is a divisor in SetThisIndex, so it can't be 0.
  _use_child_count = std::max(count, 1);
  while (static_cast<int>(_allChilds.size()) < _use_child_count)
    _allChilds.push_back(Templates::instance().Create(_optionTemplate, _select_list_container));
  SetThisIndex(std::min(_thisIndex, _use_child_count - 1));
}

void CycleSelectCell::Describe(Fields& fields) {
  FIELDS(btn_left, btn_right, _select_list_container);
  fields("optionTemplate", _optionTemplate);
  FIELDS(_use_child_count);
  fields.Read("ThisIndex", [this] { return _thisIndex; });
}

}  // namespace seaside
