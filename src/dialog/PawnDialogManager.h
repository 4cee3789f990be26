#pragma once
#include "dialog/DialogableTarget.h"
#include "dialog/FeatureDialog.h"

#include <memory>
#include <string_view>
#include <vector>

namespace seaside {

class PlayerState;

// Two characters who talk with each other.
struct DialogCell {
  Ref<DialogableTarget> player_0, player_1;
};

// Knows who talks with whom. A talk of the player ends in the first second in which the input is free again.
class PawnDialogManager : public Tracked {
 public:
  void OnGameStart();

  // None if the character isn't talking.
  std::shared_ptr<DialogCell> GetDialog(Ref<DialogableTarget> player) const;
  bool CanInvokeDialog(Ref<DialogableTarget> player_0, Ref<DialogableTarget> player_1) const {
    return !GetDialog(player_0) && !GetDialog(player_1);
  }
  void RemoveDialog(std::shared_ptr<DialogCell> dialog);

  // Turns the two characters to each other and moves the camera closer.
  void OnMainPlayerInvokeDialog(Ref<DialogableTarget> to_player);
  void OnMainPlayerInvokeDialog(Ref<PlayerState> person);
  bool IsInMainPlayerInvokeDialog() const { return _isInMainPlayerInvokeDialog; }
  void FocusOnTalk();  // shows both from nearby, if the player talks with somebody

  // Shows the player's own thoughts.
  void OnMainPlayerSelfInvokeDialog(std::shared_ptr<FeatureDialog> dialog, std::string_view title,
                                    FeatureDialog::OnDowndialogFunc onhide = nullptr);
  bool IsInPlayerSelfInvokeDialog() const { return _isInPlayerSelfInvokeDialog; }

 private:
  void SecondUpdate();
  void SetIsInMainPlayerInvokeDialog(bool talks);
  void SetIsInPlayerSelfInvokeDialog(bool thinks);

  std::vector<std::shared_ptr<DialogCell>> _allDialogCellList;
  bool _isInMainPlayerInvokeDialog = false, _isInPlayerSelfInvokeDialog = false;
};

}  // namespace seaside
