#pragma once
#include "dialog/FeatureDialog.h"

#include <functional>
#include <memory>
#include <string_view>

namespace seaside {

class PlayerState;

// Talks with choices.
class FeatureDialogManager {
 public:
  using OnDowndialogFunc = std::function<void(bool isOptionHide)>;

  void ReParseFeatureDialogConfig() {}
  // One of those with that id; none when there is none.
  std::shared_ptr<FeatureDialog> GetRandomFeatureDialog(std::string_view id, bool addSelections) {
    return nullptr;
  }

  // Shows the page, and those that follow it, when the listener is the player. The speaker is a name alone,
  // or somebody whose face and answers it then has.
  void InvokeDownDialog(std::shared_ptr<FeatureDialog> page, std::string_view speaker,
                        Ref<PlayerState> listener, OnDowndialogFunc onShow = nullptr,
                        OnDowndialogFunc onHide = nullptr);
  void InvokeDownDialog(std::shared_ptr<FeatureDialog> page, Ref<PlayerState> speaker,
                        Ref<PlayerState> listener);
  void InvokeDownDialogByRawContent(std::string_view content, std::string_view speaker,
                                    Ref<PlayerState> listener, const FeatureDialog::Selections& answers = {});
};

}  // namespace seaside
