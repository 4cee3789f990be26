#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>

namespace seaside {

class Label;
class TBeg;

// Buys from a shop that only sells.
class NewBuyPanel : public PhoneAppPanel {
 public:
  Ref<Label> txt_storeName;
  std::shared_ptr<TBeg> _supplyBeg;

  void Describe(Fields& fields) override;
};

}  // namespace seaside
