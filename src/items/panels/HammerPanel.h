#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <string>

namespace seaside {

class BegItem;
class Image;
class ItemSlot;
class Rect;

// Improves a tool with a scroll. While they are on this panel, the two are in no bag.
class HammerPanel : public PhoneAppPanel {
 public:
  std::shared_ptr<BegItem> ItemLeft() const;   // the tool
  std::shared_ptr<BegItem> ItemRight() const;  // the scroll
  float HammerProcessVal() const { return _hammerProcessVal; }
  void SetHammerProcessVal(float value);  // from 1 on, the scroll takes effect

  // Applies the scroll to the tool and tells the player the result. Returns false, without using the scroll
  // up, if that is impossible.
  static bool Temper(BegItem& tool, const BegItem& scroll);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void BindSlot(Ref<ItemSlot> slot, const std::string& tag);
  void OnSlot(Ref<ItemSlot> slot, const std::string& tag);
  void Swing();
  void Strike();
  void onHammerFinished();

  Ref<ItemSlot> btn_item_left, btn_item_right;
  Ref<Image> img_process;
  Ref<GButton> _btn_hammer;
  Ref<Rect> _obj_hammer;
  float _hammer_max_offset = 1;  // the distance from the middle at which a blow has its full force
  float _hammerProcessVal = 0;
  bool _isInHammerDown = false;
};

}  // namespace seaside
