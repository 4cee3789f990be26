/*
 * Turns a row of buttons into a choice of one index. A click stores the index, moves the arrow and
 * has the NielianPanel above, if there is one, rebuild its figure.
 */
#include "front/ColorSelectListCell.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Rect.h"
#include "front/NielianPanel.h"
#include "ui/widgets/GButton.h"

namespace seaside {

REGISTER_COMPONENT(ColorSelectListCell);

void ColorSelectListCell::OnStart() {
  for (int i = 0; i < static_cast<int>(_allColorBtns.size()); ++i) {
    _allColorBtns[i]->onClick.Add(this, [this, i] {
      SetThisIndex(i);
      if (const auto creator = Host().GetAbove<NielianPanel>()) creator->updatePeopleAgent();
    });
  }
  SetThisIndex(0);
}

void ColorSelectListCell::SetThisIndex(int index) {
  _thisIndex = index;
  // Only x follows the button; the arrow keeps its height. An index outside the row makes at()
  // throw.
  const float x = Rect::Of(_allColorBtns.at(static_cast<size_t>(index))->Host())->AnchoredPosition().x;
  _rect_arrow->SetAnchoredPosition({x, _rect_arrow->AnchoredPosition().y});
}

void ColorSelectListCell::Describe(Fields& fields) { FIELDS(_allColorBtns, _rect_arrow); }

}  // namespace seaside
