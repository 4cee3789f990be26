#pragma once
#include "ui/PhoneAppPanel.h"

#include <functional>
#include <memory>
#include <string>

namespace seaside {

class BegItem;
class BegUIPanel;
class GText;
class TBeg;
struct BegItemInBeg;

// Moves items between the player's bag and a container.
class BegExchangePanel : public PhoneAppPanel {
 public:
  // Returns true for items that may not be moved or chosen.
  using CheckItemIsProhibitFunc = std::function<bool(const std::shared_ptr<BegItem>&)>;

  std::shared_ptr<TBeg> _setStoreBeg;
  std::string _fromBegName;
  CheckItemIsProhibitFunc checkItemProhibitFunc;
  bool _canPushToBeg = true;

  // Moves a stack to the other side if there is room. A count of -1 moves the whole stack.
  void OnTransportItem(TBeg& from, const std::shared_ptr<BegItemInBeg>& place, int count);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  bool IsCostly() const override { return true; }
  void Describe(Fields& fields) override;

 private:
  void OnClick(const std::shared_ptr<TBeg>& from, const std::shared_ptr<BegItemInBeg>& place,
               const char* question);

  Ref<BegUIPanel> _storeUIBeg, _originUIBeg;
  Ref<GText> txt_fromBeg;
  Ref<GButton> _btn_sort_up, _btn_sort_down;
};

}  // namespace seaside
