#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>

namespace seaside {

class BegItem;
class BegUIPanel;
class FeatureDialog;
class FeatureSelection;
class TBeg;

// The player has fainted and says what is to be kept: whatever is not in the small rescue bag is lost. A film
// makes that bag larger.
class DeadPanel : public PhoneAppPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

  bool TakesKeys() const override { return true; }  // though "Cancel" does not close it

  void OnConfirm();
  // The stack, or `count` of it, goes from one bag to the other when there is room. -1 is all of it.
  void OnTransportItem(const std::shared_ptr<TBeg>& from, const std::shared_ptr<BegItem>& item, int count);

 private:
  void Bind(BegUIPanel& view);
  void OfferVideo(const std::shared_ptr<FeatureSelection>& refusal);
  void PlayVideo();
  void OnVideoEnded(int status);

  std::shared_ptr<TBeg> _beg_zoviz;
  Ref<BegUIPanel> _zovizUIBeg, _playerUIBeg;
  Ref<GButton> btn_confirm, btn_playvideo;
  bool _hasPlayVideo = false;  // during this faint
};

}  // namespace seaside
