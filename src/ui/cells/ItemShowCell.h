#pragma once
#include "ui/widgets/GButton.h"

#include <string>

namespace seaside {

class CommonBuyNeedItem;

// A line of a price: "Mugwort 0/4", in red while the player lacks some of it.
class ItemShowCell : public GButton {
 public:
  void Init();  // binds the tooltip and the sound
  void SetData(const CommonBuyNeedItem& line);
  const std::string& SetItemId() const { return _setItemId; }

  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_item;
  Ref<Label> txt_number;
  std::string _setItemId;
  int _setNumber = 0;
  bool _isInit = false;
};

}  // namespace seaside
