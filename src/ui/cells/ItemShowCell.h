#pragma once
#include "ui/widgets/GButton.h"

#include <string>

namespace seaside {

// An item that is needed, and how many of it.
class ItemShowCell : public GButton {
 public:
  void Init();  // its tooltip and sound
  void SetData(std::string itemId, int number);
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
