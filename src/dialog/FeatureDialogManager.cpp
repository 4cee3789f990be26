#include "dialog/FeatureDialogManager.h"

#include "characters/PawnManager.h"
#include "characters/PlayerState.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

using Page = std::shared_ptr<FeatureDialog>;
using Call = FeatureDialogManager::OnDowndialogFunc;

bool IsPlayer(const Ref<PlayerState>& listener) {
  return listener && listener == PawnManager::instance->MainController()->_player;
}

void Tell(const char* type, std::vector<std::any> values) {
  InGameManager::instance->MsgDispatcher().SendMessage({type, std::move(values)});
}

void SetFace(PlayerState& speaker, const std::vector<std::string>& triggers) {
  static constexpr std::pair<const char*, NearestEmojiType> kFaces[] = {
      {"happy", NearestEmojiType::HAPPY},
      {"shy", NearestEmojiType::SHY},
      {"angry", NearestEmojiType::ANGRY},
      {"so_angry", NearestEmojiType::SO_ANGRY}};
  speaker._nearestEmojiType = NearestEmojiType::NORMAL;
  for (const auto& [word, face] : kFaces)
    if (std::find(triggers.begin(), triggers.end(), word) != triggers.end()) {
      speaker._nearestEmojiType = face;
      return;
    }
}

std::vector<CommonOption> OptionsOf(FeatureDialog::Selections answers, const Ref<PlayerState>& speaker,
                                    const Ref<PlayerState>& listener) {
  std::stable_partition(answers.begin(), answers.end(),
                        [](const auto& answer) { return !answer->isFinallySelection; });
  std::vector<CommonOption> options;
  for (const std::shared_ptr<FeatureSelection>& answer : answers)
    options.push_back({answer->content, [answer, speaker, listener] {
                         if (answer->selection_callback) answer->selection_callback(speaker, listener);
                       }});
  return options;
}

// `showNext` shows the page after this one.
void Queue(const Page& page, std::string_view name, const Ref<PlayerState>& speaker,
           const Ref<PlayerState>& listener, Call onShow, Call onHide, std::function<void(Page)> showNext) {
  FeatureDialog::Selections answers;
  if (page->useGetSelectionFunc) answers = page->getSelectionFunc(speaker, listener);
  if (speaker || !page->useGetSelectionFunc)
    answers.insert(answers.end(), page->selection_list.begin(), page->selection_list.end());
  const std::string id = speaker ? speaker->PlayerNameId() : std::string(name);
  CommonUIUtils::AddDownDialog(
      name, page->content, speaker ? id : "", OptionsOf(std::move(answers), speaker, listener),
      page->id + "_" + id + "_" + listener->Host().Name(), true,
      [page, onShow = std::move(onShow)](bool isOptionHide) {
        Tell(MESSAGE_TYPE::ON_FEATURE_DIALOG_SHOW, {page->id});
        if (onShow) onShow(isOptionHide);
        if (page->_on_show) page->_on_show(isOptionHide);
      },
      [page, onHide = std::move(onHide), showNext = std::move(showNext)](bool isOptionHide) {
        Tell(MESSAGE_TYPE::ON_FEATURE_DIALOG_HIDE, {page->id});
        if (onHide) onHide(isOptionHide);
        if (page->_on_hide) page->_on_hide(isOptionHide);
        if (page->_next_dialog) showNext(page->_next_dialog);
      });
}

}  // namespace

void FeatureDialogManager::InvokeDownDialog(Page page, std::string_view speaker, Ref<PlayerState> listener,
                                            Call onShow, Call onHide) {
  if (!page || !IsPlayer(listener)) return;
  Queue(page, speaker, nullptr, listener, std::move(onShow), std::move(onHide),
        [this, name = std::string(speaker), listener](Page next) { InvokeDownDialog(next, name, listener); });
}

void FeatureDialogManager::InvokeDownDialog(Page page, Ref<PlayerState> speaker, Ref<PlayerState> listener) {
  if (!page || !speaker || !IsPlayer(listener)) return;
  SetFace(*speaker, page->_invokeTriggers);
  Queue(page, speaker->PeopleName(), speaker, listener, nullptr, nullptr,
        [this, speaker, listener](Page next) { InvokeDownDialog(next, speaker, listener); });
  for (const std::string& word : page->_invokeTriggers)
    Tell(MESSAGE_TYPE::ON_INVOKE_DIALOG_TRIGGER, {speaker->PlayerNameId(), word});
}

void FeatureDialogManager::InvokeDownDialogByRawContent(std::string_view content, std::string_view speaker,
                                                        Ref<PlayerState> listener,
                                                        const FeatureDialog::Selections& answers) {
  const auto page = std::make_shared<FeatureDialog>(std::string(content));
  page->selection_list = answers;
  InvokeDownDialog(page, speaker, listener);
}

}  // namespace seaside
