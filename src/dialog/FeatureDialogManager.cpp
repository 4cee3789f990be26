/*
 * Keeps the texts of pages by id and puts pages into the dialogue box. The many ways to show a
 * page lead to two overloads, one for a speaker and one for a mere name, which check the listener,
 * collect the answers and pass them to Queue. Queue turns the answers into options and wraps the
 * callbacks. When a page is hidden, its successor goes through the same overload, so a chain runs
 * on by itself. A chosen answer reaches OnAnswer, which runs its callback, a registered cell or a
 * stored page. Ids are found only after ReParseFeatureDialogConfig has filled the store.
 */
#include "dialog/FeatureDialogManager.h"

#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "dialog/DialogContentManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "tables/StaticDialogConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

using Page = FeatureDialogManager::Page;
using Call = FeatureDialogManager::OnDowndialogFunc;

// A null listener counts as not being the player, so callers need no null check of their own.
bool IsPlayer(const Ref<PlayerState>& listener) { return listener && listener->IsPlayer(); }

// Makes a new page on each call, so callers can add answers or triggers without changing the
// store.
Page PageOf(std::string_view text, std::string id = "") {
  const Page page = FeatureDialog::CreateContentFeatureDialog(std::string(text));
  page->id = std::move(id);
  return page;
}

// The order of the table decides, not the order of the words: {"angry", "happy"} gives HAPPY.
// Without a known word the result is NORMAL, so a plain page also clears the face left by the one
// before.
NearestEmojiType FaceOf(const std::vector<std::string>& triggers) {
  static constexpr std::pair<const char*, NearestEmojiType> kFaces[] = {
      {"happy", NearestEmojiType::HAPPY},
      {"shy", NearestEmojiType::SHY},
      {"angry", NearestEmojiType::ANGRY},
      {"so_angry", NearestEmojiType::SO_ANGRY}};
  for (const auto& [word, face] : kFaces)
    if (Contains(triggers, word)) return face;
  return NearestEmojiType::NORMAL;
}

}  // namespace

// The store

void FeatureDialogManager::ReParseFeatureDialogConfig() {
  // A multimap never replaces an entry, so without clearing, a second parse would hold every text
  // twice.
  _allFeatureDialogList.clear();
  for (const StaticDialogConfig& row : StaticDialogConfig::Rows())
    _allFeatureDialogList.emplace(row.ID, row.content);
  for (const DialogContent& line : DialogContentManager::Instance().AllDialogContents())
    _allFeatureDialogList.emplace(line.PageId(), line.content);
}

// If several texts share an id, this returns the one stored first, and the static rows are stored
// before the talk lines.
Page FeatureDialogManager::GetFeatureDialog(std::string_view id) const {
  const auto first = _allFeatureDialogList.lower_bound(id);
  return first != _allFeatureDialogList.end() && first->first == id ? PageOf(first->second, first->first)
                                                                    : nullptr;
}

// The ids are sorted, so those with the same beginning lie side by side and the loop can stop at
// the first that differs. Only the length is checked after that: for "a", the ids "a" and "a_0"
// belong to the family, while "ab" and "a_10" do not. Texts that share an id are all in the draw.
Page FeatureDialogManager::GetRandomFeatureDialog(std::string_view pageFamily, bool autoAddSelection) const {
  std::vector<decltype(_allFeatureDialogList)::const_iterator> family;
  for (auto at = _allFeatureDialogList.lower_bound(pageFamily);
       at != _allFeatureDialogList.end() && at->first.starts_with(pageFamily); ++at)
    if (at->first.size() == pageFamily.size() || at->first.size() == pageFamily.size() + 2)
      family.push_back(at);
  if (family.empty()) return nullptr;

  // Relies on Random::Int leaving out its upper bound: with 3 texts the index must be 0, 1 or 2.
  const auto drawn = family[static_cast<size_t>(Random::Int(0, static_cast<int>(family.size())))];
  const Page page = PageOf(drawn->second, drawn->first);
  // The row is looked up by the family's id even if "a_1" was drawn for "a". Without such a row,
  // or with an empty reply, no button is added.
  const StaticDialogConfig* row = StaticDialogConfig::GetData(pageFamily);
  if (autoAddSelection && row && !row->replycontent.empty())
    page->selection_list.push_back(FeatureSelection::CreateDelegateSelection(row->replycontent));
  return page;
}

// Somebody speaks

void FeatureDialogManager::InvokeDownDialog(Page dialog, const Selections& add_selections,
                                            Ref<PlayerState> speaker, Ref<PlayerState> listener, Call onShow,
                                            Call onHide) {
  // The null check also ends a chain, since the last page passes on an empty successor, and it
  // makes an unknown id do nothing.
  if (!dialog || !speaker || !IsPlayer(listener)) return;
  Selections answers;
  // The answers are gathered in a local list: first those of the function, then the page's, then
  // the caller's. The page itself stays unchanged, so showing it again doesn't pile up answers.
  if (dialog->useGetSelectionFunc) answers = dialog->getSelectionFunc(speaker, listener);
  answers.insert(answers.end(), dialog->selection_list.begin(), dialog->selection_list.end());
  answers.insert(answers.end(), add_selections.begin(), add_selections.end());
  // The face changes when the page is handed over, not in the callback that runs when it appears.
  speaker->_nearestEmojiType = FaceOf(dialog->_invokeTriggers);
  // The page is copied and not moved here, because the loop below still reads its words.
  Queue(dialog, std::move(answers), speaker->PeopleName(), speaker, listener, std::move(onShow),
        std::move(onHide));
  // Every word is sent, including those that have no face.
  for (const std::string& word : dialog->_invokeTriggers)
    Send(MESSAGE_TYPE::ON_INVOKE_DIALOG_TRIGGER, {speaker->PlayerNameId(), word});
}

void FeatureDialogManager::InvokeDownDialog(Page dialog, Ref<PlayerState> speaker,
                                            Ref<PlayerState> listener) {
  InvokeDownDialog(std::move(dialog), Selections(), speaker, listener);
}

// The id may name a family, in which case a random member is shown.
void FeatureDialogManager::InvokeDownDialog(std::string_view dialogId, Ref<PlayerState> speaker,
                                            Ref<PlayerState> listener, Call onShow, Call onHide) {
  InvokeDownDialog(GetRandomFeatureDialog(dialogId), Selections(), speaker, listener, std::move(onShow),
                   std::move(onHide));
}

void FeatureDialogManager::InvokeDownDialogByRawContent(std::string_view content, Ref<PlayerState> speaker,
                                                        Ref<PlayerState> listener, Call onShow, Call onHide) {
  InvokeDownDialog(PageOf(content), Selections(), speaker, listener, std::move(onShow), std::move(onHide));
}

void FeatureDialogManager::InvokeDownDialogByRawContent(std::string_view content, Ref<PlayerState> speaker,
                                                        Ref<PlayerState> listener, const Selections& answers,
                                                        Call onShow, Call onHide) {
  InvokeDownDialog(PageOf(content), answers, speaker, listener, std::move(onShow), std::move(onHide));
}

void FeatureDialogManager::InvokeDownDialogByRawContentWithTriggers(
    std::string_view content, const std::vector<std::string>& invoke_triggers, Ref<PlayerState> speaker,
    Ref<PlayerState> listener, const Selections& answers, Call onShow, Call onHide) {
  const Page page = PageOf(content);
  // The words must be on the page before it is shown, because the overload reads them at once for
  // the face and the messages.
  page->_invokeTriggers = invoke_triggers;
  InvokeDownDialog(page, answers, speaker, listener, std::move(onShow), std::move(onHide));
}

// Only a name

void FeatureDialogManager::InvokeDownDialog(Page dialog, std::string_view speaker, Ref<PlayerState> listener,
                                            Call onShow, Call onHide) {
  if (!dialog || !IsPlayer(listener)) return;
  // Here the function's answers replace the page's own list, whereas the overload with a speaker
  // puts them in front of it. The function receives a null speaker and must be able to handle
  // that.
  if (dialog->useGetSelectionFunc) dialog->selection_list = dialog->getSelectionFunc(nullptr, listener);
  Queue(dialog, dialog->selection_list, std::string(speaker), nullptr, listener, std::move(onShow),
        std::move(onHide));
}

void FeatureDialogManager::InvokeDownDialog(std::string_view dialogId, std::string_view speaker,
                                            Ref<PlayerState> listener, Call onShow, Call onHide) {
  InvokeDownDialog(GetRandomFeatureDialog(dialogId), speaker, listener, std::move(onShow), std::move(onHide));
}

void FeatureDialogManager::InvokeDownDialogByRawContent(std::string_view content, std::string_view speaker,
                                                        Ref<PlayerState> listener, Call onShow, Call onHide) {
  InvokeDownDialog(PageOf(content), speaker, listener, std::move(onShow), std::move(onHide));
}

void FeatureDialogManager::InvokeDownDialogByRawContent(std::string_view content, std::string_view speaker,
                                                        Ref<PlayerState> listener, const Selections& answers,
                                                        Call onShow, Call onHide) {
  const Page page = PageOf(content);
  // This overload has no parameter for extra answers, so they are stored on the new page.
  page->selection_list = answers;
  InvokeDownDialog(page, speaker, listener, std::move(onShow), std::move(onHide));
}

// In the box, which goes with the game as this manager does

void FeatureDialogManager::Queue(Page page, Selections answers, std::string name, Ref<PlayerState> speaker,
                                 Ref<PlayerState> listener, Call onShow, Call onHide) {
  // Moves the final answers to the end and otherwise keeps the order: A, Bye (final), B becomes A,
  // B, Bye. This is needed because the caller's answers were added after the page's own.
  std::ranges::stable_partition(answers, [](const auto& answer) { return !answer->isFinallySelection; });
  std::vector<CommonOption> options;
  for (const std::shared_ptr<FeatureSelection>& answer : answers) {
    CommonVoidCallBack choose;  // none for an answer that only closes the page
    // Trigger and dialogue answers work through tinvoke, so they get a function even without a
    // callback. The lambda copies the shared pointer, which keeps the answer alive as long as the
    // option.
    if (answer->selection_type != FeatureSelection::DELEGATE_ || answer->selection_callback)
      choose = [=, this] { OnAnswer(*answer, speaker, listener); };
    CommonOption& option = options.emplace_back(answer->content, std::move(choose));
    option.kind = answer->kind;
    option.isWayOut = answer->isWayOut;
  }

  // The message goes out first, then the caller's callback runs, then the page's own.
  const auto shown = [=](bool isOptionHide) {
    Send(MESSAGE_TYPE::ON_FEATURE_DIALOG_SHOW, {page->id});
    if (onShow) onShow(isOptionHide);
    if (page->_on_show) page->_on_show(isOptionHide);
  };
  // The successor is read only after both callbacks have run, so they can still set or change it.
  // It is shown without the caller's callbacks, which therefore apply to the first page alone.
  const auto hidden = [=, this](bool isOptionHide) {
    Send(MESSAGE_TYPE::ON_FEATURE_DIALOG_HIDE, {page->id});
    if (onHide) onHide(isOptionHide);
    if (page->_on_hide) page->_on_hide(isOptionHide);
    if (speaker)
      InvokeDownDialog(page->_next_dialog, speaker, listener);
    else
      InvokeDownDialog(page->_next_dialog, name, listener);
  };
  const std::string speakerId = speaker ? speaker->PlayerNameId() : "";
  // Page "p" from "x" to "y" gets the key "p_x_y". Without a speaker, the displayed name takes the
  // place of the speaker's id.
  const std::string key = page->id + "_" + (speaker ? speakerId : name) + "_" + listener->PlayerNameId();
  CommonUIUtils::AddDownDialog(name, page->content, speakerId, options, key, /*forceshow=*/true, shown,
                               hidden);
}

// A callback runs even when the page has only a name, and then receives a null speaker. Triggers
// and follow-up pages need a real speaker and are skipped without one.
void FeatureDialogManager::OnAnswer(const FeatureSelection& answer, Ref<PlayerState> speaker,
                                    Ref<PlayerState> listener) {
  if (answer.selection_type == FeatureSelection::DELEGATE_ && answer.selection_callback)
    answer.selection_callback(speaker, listener);
  if (!speaker) return;
  if (answer.selection_type == FeatureSelection::TRIGGER_)
    InvokeFeatureDialogTrigger(answer.tinvoke, speaker, listener);
  // Looks for exactly this id, not a family, so no reply button is added. An unknown id gives no
  // page, and nothing is shown.
  if (answer.selection_type == FeatureSelection::DIALOG_)
    InvokeDownDialog(GetFeatureDialog(answer.tinvoke), speaker, listener);
}

// Trigger cells

std::shared_ptr<FeatureInvokeCell> FeatureDialogManager::GetFeatureInvokeCell(
    std::string_view invoke_id, Ref<PlayerState> from_player, Ref<PlayerState> to_player) const {
  // The first match in the order of adding wins. The listener must be the same, while a cell
  // without a speaker fits whoever speaks.
  for (const std::shared_ptr<FeatureInvokeCell>& cell : _featureInvokeCellList)
    if (cell->invoke_id == invoke_id && cell->to_player == to_player &&
        (!cell->from_player || cell->from_player == from_player))
      return cell;
  return nullptr;
}

void FeatureDialogManager::AddFeatureInvokeCell(std::string invoke_id, Ref<PlayerState> from_player,
                                                Ref<PlayerState> to_player,
                                                FeatureInvokeCell::FeatureInvokeCallback callback) {
  // The lookup takes the first match, so an old entry left in place would win over the new one at
  // the end of the list.
  RemoveFeatureInvokeCell(invoke_id, from_player, to_player);
  _featureInvokeCellList.push_back(std::make_shared<FeatureInvokeCell>(
      FeatureInvokeCell{std::move(invoke_id), from_player, to_player, std::move(callback)}));
}

void FeatureDialogManager::RemoveFeatureInvokeCell(std::string_view invoke_id, Ref<PlayerState> from_player,
                                                   Ref<PlayerState> to_player) {
  // Erases the one cell that the lookup finds. If it finds none, the null pointer equals no entry
  // and the list stays as it is.
  std::erase(_featureInvokeCellList, GetFeatureInvokeCell(invoke_id, from_player, to_player));
}

void FeatureDialogManager::InvokeFeatureDialogTrigger(std::string_view invoke_id,
                                                      Ref<PlayerState> from_player,
                                                      Ref<PlayerState> to_player) {
  // The local shared pointer keeps the cell alive during the call, even if the callback removes or
  // replaces its own entry.
  const auto cell = GetFeatureInvokeCell(invoke_id, from_player, to_player);
  if (cell && cell->callback) cell->callback(from_player, to_player);
}

}  // namespace seaside
