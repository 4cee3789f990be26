#pragma once
#include "ui/widgets/TitleToggleCell.h"

#include <string>

namespace seaside {

// A sign of the inspiration board, and how many of it there are.
class InspirationShowCell : public TitleToggleCell {
 public:
  const std::string& InspirationTagID() const { return _tagId; }
  void SetInspirationTagID(std::string id);
  int Number() const { return _number; }
  void SetNumber(int number);  // hides the number 0

  void OnStart() override;
  void Describe(Fields& fields) override;

 private:
  void UpdateUI();

  Ref<Image> img_tag;
  Ref<Object> _circle;
  Ref<Label> txt_number;
  std::string _tagId;
  int _number = 0;
};

// Only the sign, as on the reels of the machine.
class InspirationTagUICell : public Component {
 public:
  void ReInit();  // clears the cell
  const std::string& TInspirationTag() const { return _inspirationTag; }
  void SetTInspirationTag(std::string id);
  void Describe(Fields& fields) override;

 private:
  std::string _inspirationTag;
  Ref<Image> img_tag;
};

}  // namespace seaside
