#pragma once
#include "ui/widgets/GButton.h"
#include "ui/widgets/TitleToggleCell.h"

namespace seaside {

// Cells that do no more than their base; whoever makes them fills them.

// An answer in the dialogue box, or what can be done with something near. The one that "Interact" takes shows
// the key.
class ScreenSelectionCell : public GButton {
 public:
  Ref<Label> txt_content;
  Ref<Image> img_type;
  void ShowKey(bool isShown);
  void OnSelect() override;
  void OnDeselect() override;
  void Describe(Fields& fields) override;
};

// An app on the phone
class AppIconCell : public GButton {};

class TwoTxtCell : public Component {
 public:
  Ref<Label> txt_name, txt_desc;
  void Describe(Fields& fields) override;
};

// A text that is as wide as it needs to be
class ChoiceItemCell : public TitleToggleCell {
 public:
  void SetStr(std::string_view text);
};

}  // namespace seaside
