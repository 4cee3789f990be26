#include "dialog/Talk.h"

#include "characters/PawnManager.h"
#include "characters/PlayerState.h"
#include "core/GText.h"
#include "core/InGameManager.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FeatureDialogManager.h"
#include "tables/WordConfig.h"

#include <stdexcept>

namespace seaside::talk {

namespace {
FeatureDialogManager& Dialogs() { return InGameManager::instance->FeatureDialogMgr(); }
}  // namespace

Person Player() { return PawnManager::instance->MainController()->Player(); }

std::string Word(std::string_view id) {
  const WordConfig* word = WordConfig::GetData(id);
  if (!word) throw std::runtime_error("there is no word " + std::string(id));
  return word->content;
}

Page Text(std::string_view content) {
  return FeatureDialog::CreateContentFeatureDialog(std::string(content));
}

// A translation may have other pages than the Chinese text, so the whole is translated first.
Page Pages(std::string_view content) {
  if (content.find('&') == std::string_view::npos) return Text(content);
  const std::string whole = GText::GetLocalizeText(content);
  const std::vector<std::string_view> parts = Split(whole, '&');
  Page first;
  for (size_t i = parts.size(); i-- > 0;) {
    const Page page = Text(Trim(parts[i]));
    page->_next_dialog = std::exchange(first, page);
  }
  return first;
}

Page Stored(std::string_view family, std::initializer_list<FormatValue> values) {
  const Page page = Dialogs().GetRandomFeatureDialog(family, true);
  if (!page) throw std::runtime_error("there is no page " + std::string(family));
  if (values.size() > 0) page->content = GText::GFormat(page->content, values);
  return page;
}

Page Line(std::string_view scene, Person speaker, bool use_special) {
  const DialogContent* line = DialogContentManager::Instance().GetAndUseDialogContentByScene(
      scene, speaker->PlayerNameId(), use_special);
  return line ? Dialogs().GetFeatureDialog(line->PageId()) : nullptr;
}

Page Then(Page page, Action afterwards) {
  page->_on_hide = [afterwards = std::move(afterwards)](bool) { afterwards(); };
  return page;
}

Answer Option(std::string text, Action action) {
  if (!action) return FeatureSelection::CreateDelegateSelection(std::move(text));
  return FeatureSelection::CreateDelegateSelection(
      std::move(text), [action = std::move(action)](Person, Person) { action(); });
}

void Say(Person speaker, Page page, const Answers& answers) {
  Dialogs().InvokeDownDialog(std::move(page), answers, speaker, Player());
}

void Say(std::string_view name, Page page, const Answers& answers) {
  page->selection_list.insert(page->selection_list.end(), answers.begin(), answers.end());
  Dialogs().InvokeDownDialog(std::move(page), name, Player());
}

}  // namespace seaside::talk
