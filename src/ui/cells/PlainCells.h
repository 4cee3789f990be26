#pragma once
#include "ui/widgets/GButton.h"
#include "ui/widgets/TitleToggleCell.h"

namespace seaside {

// Cells that add nothing to their base class. The panels that create them fill them.

// An answer in the dialogue box, or an option of a thing nearby. The option that the "Interact" key chooses
// shows that key.
class ScreenSelectionCell : public GButton {
 public:
  Ref<Label> txt_content;
  Ref<Image> img_type;
  void ShowKey(bool isShown);
  void OnEnable() override;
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
