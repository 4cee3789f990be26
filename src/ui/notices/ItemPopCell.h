/*
 * Declares the line for a received item and the data that it shows.
 */
#pragma once
#include "engine/scene/Component.h"

#include <memory>
#include <string>

namespace seaside {

class GText;
class Image;
class Label;

struct ItemPopInfo {
  std::string itemId;
  int number = 0;
};

// The notice that the player got an item.
class ItemPopCell : public Component {
 public:
  // The caller shares this object with the cell. A change to its number is seen only after another
  // SetPopInfo.
  const std::shared_ptr<ItemPopInfo>& PopInfo() const { return _popInfo; }
  void SetPopInfo(std::shared_ptr<ItemPopInfo> info);

  void Describe(Fields& fields) override;

 private:
  Ref<Image> img_item;
  Ref<GText> txt_name;
  Ref<Label> txt_number;
  std::shared_ptr<ItemPopInfo> _popInfo;
};

}  // namespace seaside
