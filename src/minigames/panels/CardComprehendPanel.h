#pragma once
#include "ui/PhoneAppPanel.h"

#include <vector>

namespace seaside {

class CardCell;
class GText;

// Offers three cards. The player keeps one.
class CardComprehendPanel : public PhoneAppPanel {
 public:
  Ref<GText> txt_desc;
  std::vector<Ref<CardCell>> _cardCellList;

  void Init() override;
  void HidePanel() override;
  void Cancel() override;
  bool IsCostly() const override { return true; }
  void Describe(Fields& fields) override;
};

}  // namespace seaside
