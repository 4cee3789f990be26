#pragma once
#include "ui/PhoneAppPanel.h"

#include <memory>

namespace seaside {

class BegItem;
class BegUIPanel;
class FeatureDialog;
class FeatureSelection;
class TBeg;

// Opens when the player has fainted. The player chooses what to keep: everything outside the small rescue bag
// is lost. Watching a video makes the rescue bag larger.
class DeadPanel : public PhoneAppPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

  bool TakesKeys() const override { return true; }  // "Cancel" doesn't close it, though

  void OnConfirm();
  // Moves the stack, or `count` of it, from one bag to the other if there is room. -1 moves all.
  void OnTransportItem(const std::shared_ptr<TBeg>& from, const std::shared_ptr<BegItem>& item, int count);

 private:
  void Bind(BegUIPanel& view);
  void Leave();  // confirms, after an offer of the video
  void OfferVideo(const std::shared_ptr<FeatureSelection>& refusal);
  void PlayVideo();
  void OnVideoEnded(int status);

  std::shared_ptr<TBeg> _beg_zoviz;
  Ref<BegUIPanel> _zovizUIBeg, _playerUIBeg;
  Ref<GButton> btn_confirm, btn_playvideo;
  bool _hasPlayVideo = false;  // the player has watched the video this time
};

}  // namespace seaside
