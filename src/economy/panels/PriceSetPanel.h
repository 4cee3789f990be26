#pragma once
#include "ui/CommonInteractUIPanel.h"

#include <functional>
#include <string>

namespace seaside {

class GText;
class PriceNumCell;

// Asks for a price, digit by digit. However it closes, the price is told.
class PriceSetPanel : public CommonInteractUIPanel {
 public:
  std::string set_txt;
  std::function<void(int)> onFinishSetPrice;
  int normal_price = 0;  // at the opening; what doesn't fit shows as the highest price

  int getPrice() const;

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  Ref<Object> FirstSelected() const override;
  void Describe(Fields& fields) override;

 private:
  std::vector<Ref<PriceNumCell>> _price_num_cell_list;  // from the left
  Ref<GButton> btn_confirm;
  Ref<GText> txt_label;
};

}  // namespace seaside
