#pragma once
#include "core/CommonOption.h"
#include "engine/base/Ref.h"

#include <functional>
#include <memory>
#include <string>

namespace seaside {

class PlayerState;

// An answer button below a page. Copies of a page share their answers.
class FeatureSelection {
 public:
  enum SelectionType { NONE_, TRIGGER_, DIALOG_, DELEGATE_ };
  // The arguments are the speaker, or none, and the listener.
  using FeatureSelectionCallback = std::function<void(Ref<PlayerState> from, Ref<PlayerState> to)>;

  static std::shared_ptr<FeatureSelection> CreateDelegateSelection(std::string content,
                                                                   FeatureSelectionCallback call = nullptr);
  static std::shared_ptr<FeatureSelection> CreateTriggerSelection(std::string content, std::string invoke_id);
  static std::shared_ptr<FeatureSelection> CreateDialogSelection(std::string content, std::string dialog_id);

  std::string content;
  SelectionType selection_type = NONE_;
  std::string tinvoke;  // the id of the trigger, or of the next page
  FeatureSelectionCallback selection_callback;
  bool isFinallySelection = false;  // listed after the other answers
  AnswerKind kind = AnswerKind::Plain;
  bool isWayOut = false;
};

// The function of a TRIGGER_ button, for one listener and for one speaker or all.
struct FeatureInvokeCell {
  using FeatureInvokeCallback = FeatureSelection::FeatureSelectionCallback;

  std::string invoke_id;
  Ref<PlayerState> from_player, to_player;
  FeatureInvokeCallback callback;
};

}  // namespace seaside
