#pragma once
#include "dialog/FeatureSelection.h"

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

struct DialogContent;

// A page of dialogue: the text and the possible answers.
class FeatureDialog {
 public:
  using Selections = std::vector<std::shared_ptr<FeatureSelection>>;
  using GetSelectioFunc = std::function<Selections(Ref<PlayerState> speaker, Ref<PlayerState> listener)>;
  // false when the page appears and when it was read, true when it was answered
  using OnDowndialogFunc = std::function<void(bool isOptionHide)>;

  FeatureDialog() = default;
  explicit FeatureDialog(std::string text) : content(std::move(text)) {}
  static std::shared_ptr<FeatureDialog> CreateContentFeatureDialog(std::string text) {
    return std::make_shared<FeatureDialog>(std::move(text));
  }
  static std::shared_ptr<FeatureDialog> CreateByDialogContent(const DialogContent& line);
  // Copies only the id, the text and the answers.
  std::shared_ptr<FeatureDialog> GetCopy() const {
    auto copy = std::make_shared<FeatureDialog>(content);
    copy->id = id;
    copy->selection_list = selection_list;
    return copy;
  }

  std::string id;
  std::string content;  // in Simplified Chinese, with places like #name# for the speaker
  Selections selection_list;
  bool useGetSelectionFunc = false;  // calls the function for the answers each time it is shown
  GetSelectioFunc getSelectionFunc;
  std::any _addParams;  // any data that the creator of the page needs later
  // Words that set the speaker's expression and are sent as messages.
  std::vector<std::string> _invokeTriggers;
  OnDowndialogFunc _on_show, _on_hide;
  std::shared_ptr<FeatureDialog> _next_dialog;
};

}  // namespace seaside
