#pragma once
#include "ui/CommonInteractUIPanel.h"

#include <functional>
#include <string>

namespace seaside {

class GText;
class PriceNumCell;

// Lets the player set a price digit by digit. The callback gets the price, or 0 if the player calls it off.
class PriceSetPanel : public CommonInteractUIPanel {
 public:
  std::string set_txt;
  std::function<void(int)> onFinishSetPrice;
  // The price shown at first; a price with too many digits becomes the highest possible one.
  int normal_price = 0;

  int getPrice() const;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void CallOff();

  std::vector<Ref<PriceNumCell>> _price_num_cell_list;  // from left to right
  Ref<GButton> btn_confirm, btn_cancel;
  Ref<GText> txt_label;
};

}  // namespace seaside
