#pragma once
#include "ui/widgets/GButton.h"

#include <string>

namespace seaside {

// A required item and its number.
class ItemShowCell : public GButton {
 public:
  void Init();  // binds the tooltip and the sound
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
