/*
 * Builds answer buttons that act in one of three ways: call a function, fire a trigger or open a
 * page. Trigger and page ids share tinvoke, so selection_type must be read first to know which one
 * it holds.
 */
#include "dialog/FeatureSelection.h"

namespace seaside {

// The call may be left out. Calling an empty std::function throws, so test it first.
std::shared_ptr<FeatureSelection> FeatureSelection::CreateDelegateSelection(std::string content,
                                                                            FeatureSelectionCallback call) {
  return std::make_shared<FeatureSelection>(
      FeatureSelection{std::move(content), DELEGATE_, "", std::move(call)});
}

std::shared_ptr<FeatureSelection> FeatureSelection::CreateTriggerSelection(std::string content,
                                                                           std::string invoke_id) {
  return std::make_shared<FeatureSelection>(
      FeatureSelection{std::move(content), TRIGGER_, std::move(invoke_id), nullptr});
}

std::shared_ptr<FeatureSelection> FeatureSelection::CreateDialogSelection(std::string content,
                                                                          std::string dialog_id) {
  return std::make_shared<FeatureSelection>(
      FeatureSelection{std::move(content), DIALOG_, std::move(dialog_id), nullptr});
}

}  // namespace seaside
