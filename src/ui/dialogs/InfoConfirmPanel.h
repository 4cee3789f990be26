#pragma once
#include "ui/PhoneAppPanel.h"

namespace seaside {

class GText;

// Tells something that the player closes once it is read.
class InfoConfirmPanel : public PhoneAppPanel {
 public:
  Ref<GText> txt_content;

  void Describe(Fields& fields) override;
};

}  // namespace seaside
