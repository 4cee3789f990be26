#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

class GText;

// Shows a text until the player closes it.
class InfoConfirmPanel : public PhoneAppPanel {
 public:
  Ref<GText> txt_content;

  void Describe(Fields& fields) override;
};

}  // namespace seaside
