/*
 * Shows the object whose place in the list equals the number and hides the rest. The number is
 * kept even if no object matches.
 */
#include "ui/widgets/UIFrameNumber.h"

#include "engine/scene/Fields.h"

namespace seaside {

REGISTER_COMPONENT(UIFrameNumber);

void UIFrameNumber::Describe(Fields& fields) { FIELDS(_allNumberList); }

void UIFrameNumber::SetNumber(int number) {
  _idx = number;
  for (size_t i = 0; i < _allNumberList.size(); ++i)
    if (_allNumberList[i]) _allNumberList[i]->SetActive(static_cast<int>(i) == number);
}

}  // namespace seaside
