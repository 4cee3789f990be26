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

// Moves things between the bag and a box.
class BegExchangePanel : public PhoneAppPanel {
 public:
  // Whether an item may not be moved or chosen.
  using CheckItemIsProhibitFunc = std::function<bool(const std::shared_ptr<BegItem>&)>;

  std::shared_ptr<TBeg> _setStoreBeg;
  std::string _fromBegName;
  CheckItemIsProhibitFunc checkItemProhibitFunc;
  bool _canPushToBeg = true;

  // To the other side, if there is room; a count of -1 is the whole stack.
  void OnTransportItem(TBeg& from, const std::shared_ptr<BegItemInBeg>& place, int count);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void OnClick(const std::shared_ptr<TBeg>& from, const std::shared_ptr<BegItemInBeg>& place,
               const char* question);

  Ref<BegUIPanel> _storeUIBeg, _originUIBeg;
  Ref<GText> txt_fromBeg;
  Ref<GButton> _btn_sort_up, _btn_sort_down;
};

}  // namespace seaside
