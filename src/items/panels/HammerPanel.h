#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>
#include <string>

namespace seaside {

class BegItem;
class Image;
class ItemSlot;
class Rect;

// Hammers a scroll into a tool. While they lie here the two are in no bag.
class HammerPanel : public PhoneAppPanel {
 public:
  std::shared_ptr<BegItem> ItemLeft() const;   // the tool
  std::shared_ptr<BegItem> ItemRight() const;  // the scroll
  float HammerProcessVal() const { return _hammerProcessVal; }
  void SetHammerProcessVal(float value);  // from 1 on, the scroll acts

  // What the scroll does to the tool; the player is told. False: it can't act, and is not used up.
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
  float _hammer_max_offset = 1;  // from the middle; so far out a blow has its full force
  float _hammerProcessVal = 0;
  bool _isInHammerDown = false;
};

}  // namespace seaside
