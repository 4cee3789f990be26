#pragma once
#include "social/roles/AQiang.h"
#include "ui/PhoneAppPanel.h"

namespace seaside {

class GText;
class ItemShowCell;

// Lets the player try the hairdresser's offers on in a mirror, and plays the haircut.
class HairStylePanel : public PhoneAppPanel {
 public:
  // The first entry of each list is the player's present one.
  std::vector<HairStyleChoice> _hairstyle_choice_list;
  std::vector<HairColorChoice> _haircolor_choice_list;

  // Both start again at the other end.
  int ThisHairSytleIndex() const { return _thisHairStyleIndex; }
  void SetThisHairSytleIndex(int index);
  int ThisHairColorIndex() const { return _thisHairColorIndex; }
  void SetThisHairColorIndex(int index);
  Color ThisHairColor() const;  // the colour being tried on
  const std::vector<CommonBuyNeedItem>& Price() const { return _thisNeedItemList; }
  void PayAndSeat();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  Ref<Object> FirstSelected() const override;
  void Describe(Fields& fields) override;

 private:
  const HairStyleChoice& Style() const {
    return _hairstyle_choice_list.at(static_cast<size_t>(_thisHairStyleIndex));
  }
  const HairColorChoice& Dye() const {
    return _haircolor_choice_list.at(static_cast<size_t>(_thisHairColorIndex));
  }
  void UpdateUI();
  void AddToPrice(const std::vector<CommonBuyNeedItem>& lines);
  void Confirm();
  void Seat();
  void changeHairStyleFunc();
  void Cut();

  int _thisHairStyleIndex = 0, _thisHairColorIndex = 0;
  std::vector<CommonBuyNeedItem> _thisNeedItemList;
  Ref<GText> txt_this_hairstyle, txt_this_haircolor;
  Ref<Object> txt_has_made, txt_free, _root_price;
  std::vector<Ref<ItemShowCell>> _allItemShowCellList;
  Ref<GButton> btn_hairstyle_left, btn_hairstyle_right, btn_haircolor_left, btn_haircolor_right,
      btn_refresh_hairstyle, btn_refresh_haircolor, btn_confirm;
};

}  // namespace seaside
