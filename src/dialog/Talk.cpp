/*
 * Building blocks from which the menus put talks together. Pages come from plain text, from the
 * stored families or from a person's lines; they are linked through _next_dialog, get options and
 * an action for when they close, and are then handed to the dialogue manager by Say. Pages and
 * answers are shared objects that these helpers change in place, so a function that returns its
 * argument hands back the same object, which allows nested calls.
 */
#include "dialog/Talk.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/InGameManager.h"
#include "core/resources/ResourceManager.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialogGroup.h"
#include "dialog/FeatureDialogManager.h"
#include "items/bags/BegItem.h"
#include "social/SocialManager.h"
#include "social/roles/Romance.h"
#include "social/roles/Worker.h"
#include "tables/ItemConfig.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/panels/hud/DownDialogPanel.h"

#include <stdexcept>

namespace seaside::talk {

namespace {

Page WithOptions(Page page, const Options& options) {
  for (const CommonOption& option : options) page->selection_list.push_back(Option(option));
  return page;
}

}  // namespace

Page Text(std::string_view content, const Options& options) {
  return WithOptions(FeatureDialog::CreateContentFeatureDialog(std::string(content)), options);
}

// Translates before it splits, because a translation can have other pages than the Chinese text.
Page Pages(std::string_view content) {
  // Text without a separator is passed on untranslated, as Text does with any content. Otherwise
  // the parts are views into the translated string, which must live until each has been copied
  // into its page.
  if (content.find('&') == std::string_view::npos) return Text(content);
  const std::string whole = GText::GetLocalizeText(content);
  std::vector<Page> pages;
  for (const std::string_view part : Split(whole, '&')) pages.push_back(Text(Trim(part)));
  return Linked(pages);
}

// Links 0 to 1, 1 to 2 and so on, and returns the first. A single page stays as it is, and an
// empty list throws at the end.
Page Linked(const std::vector<Page>& pages) {
  for (size_t i = 1; i < pages.size(); ++i) pages[i - 1]->_next_dialog = pages[i];
  return pages.at(0);
}

// Throws if the family is missing, so the result needs no test. Prompt, in contrast, makes do with
// a page of dots, so that its options can still be chosen.
Page Stored(std::string_view pageFamily, std::initializer_list<FormatValue> values) {
  const Page page = Dialogs().GetRandomFeatureDialog(pageFamily, /*autoAddSelection=*/true);
  if (!page) throw std::runtime_error("there is no page " + std::string(pageFamily));
  if (values.size() > 0) page->content = GText::GFormat(page->content, values);
  return page;
}

Page Prompt(std::string_view pageFamily, const Options& options) {
  const Page page = Dialogs().GetRandomFeatureDialog(pageFamily, /*autoAddSelection=*/false);
  return page ? WithOptions(page, options) : Text("……", options);
}

// Null if the person has nothing to say for that scene, so test it before using Last or Then.
// AfterAll takes a null page.
Page Line(std::string_view scene, Person speaker, bool use_special) {
  const DialogContent* line = DialogContentManager::Instance().GetAndUseDialogContentByScene(
      scene, speaker->PlayerNameId(), use_special);
  if (!line) return nullptr;
  const Page page = Pages(line->content);
  // Pages returned the first page of the chain, so the id and the triggers belong to that one,
  // even if the line has several pages.
  page->id = line->PageId();
  page->_invokeTriggers = line->triggers;
  return page;
}

Page Chain(std::string_view id) { return FeatureDialogGroup::GetFeatureDialogFunc(id)(); }

// Needs a page, not null, and a chain that doesn't lead back into itself.
Page Last(Page chain) {
  while (chain->_next_dialog) chain = chain->_next_dialog;
  return chain;
}

// Replaces an action that the page already had. The flag is dropped, so the action runs however
// the page was closed.
Page Then(Page page, Action afterwards) {
  page->_on_hide = [afterwards = std::move(afterwards)](bool) { afterwards(); };
  return page;
}

// For a missing line the action runs at once, so that a story doesn't stop because somebody had
// nothing to say.
void AfterAll(Page chain, Action afterwards) {
  if (chain)
    Then(Last(std::move(chain)), std::move(afterwards));
  else
    afterwards();
}

// An empty action must not be wrapped, because the wrapper would look like a real one and fail
// when called. The two people passed to a delegate aren't needed here.
Answer Option(std::string text, Action action) {
  if (!action) return FeatureSelection::CreateDelegateSelection(std::move(text));
  return FeatureSelection::CreateDelegateSelection(
      std::move(text), [action = std::move(action)](Person, Person) { action(); });
}

Answer Option(const CommonOption& option) {
  const Answer answer = Option(option.optionName, option.optionCallback);
  answer->kind = option.kind;
  answer->isWayOut = option.isWayOut;
  return answer;
}

// Marks the given answer itself and returns it, so it can stand around Option in a list.
Answer Wanted(Answer answer) {
  answer->kind = AnswerKind::Wanted;
  return answer;
}

Answer Costly(Answer answer) {
  answer->kind = AnswerKind::Costly;
  return answer;
}

void Say(Person speaker, Page page, const Answers& answers) {
  Dialogs().InvokeDownDialog(std::move(page), answers, speaker, Player());
}

void Say(std::string_view name, Page page, const Answers& answers) {
  // Without a page there is nothing to hang the answers on, so nothing opens. Here they go into
  // the page itself, after its own options, because this way of opening takes no separate answers.
  if (!page) return;
  page->selection_list.insert(page->selection_list.end(), answers.begin(), answers.end());
  Dialogs().InvokeDownDialog(std::move(page), name, Player());
}

void Say(std::string_view name, std::string_view text, const Options& options) {
  Say(name, Text(text, options));
}

void Think(Page page, const Answers& answers) { Say(Word("self"), std::move(page), answers); }

// The box may not have been created yet, which counts as closed.
bool IsDialogOpen() {
  const auto box = UIManager::instance->GetPanel<DownDialogPanel>();
  return box && box->_isShow;
}

// Asks before a gift is given, and adds warnings where it means more than a gift. Nothing is
// handed over here: `give` runs when the first option is chosen, and the other one has no action.
void ConfirmGift(Person receiver, const BegItem& gift, int number, Action give) {
  const std::string name = gift.Name(), whom = receiver->PeopleName();
  std::string question =
      number == 1 ? GText::GFormat("确认要赠送<color=red>{0}</color>给{1}吗?", {name, whom})
                  : GText::GFormat("确认要赠送<color=red>{0} x{1}</color>给{2}吗?", {name, number, whom});
  const Ref<Worker> role = receiver->Host().Get<Worker>();
  // Decides between the two proposal texts: the player already has a lover, or the wedding event
  // is on its last day.
  const bool isTaken = Social().GetHasLover(Player()->PlayerNameId()) ||
                       InGameManager::instance->IngameTownActivityMgr().IsInMarrageLastDay();
  // The number decides as well as the gift. If more than kFlowers are offered and exactly kFlowers
  // would be a proposal, the player learns that the surplus makes it a mere gift. Somebody who is
  // taken doesn't get this hint.
  if (role && role->IsProposal(gift, number))
    question +=
        "\n" + GText::GetLocalizeText(
                   isTaken ? "<color=red>这是求婚，可你已经许了别人，对方不能和你结婚。</color>"
                           : "<color=red>这是求婚。对方要是答应，三天后就举行婚礼，不能反悔。</color>");
  else if (role && !isTaken && number > Romance::Confession::kFlowers &&
           role->IsProposal(gift, Romance::Confession::kFlowers))
    question += "\n" + GText::GFormat("求婚要正好{0}朵，多了就只是礼物。", {Romance::Confession::kFlowers});
  // Tested apart from the proposal, so this warning doesn't depend on which branch was taken
  // above. For somebody who isn't a lover, it says that the wedding is already fixed.
  if (role && role->IsFarewell(gift, number))
    question +=
        "\n" + GText::GetLocalizeText(
                   receiver->IsLover() ? "<color=red>九朵白玫瑰是告别的意思，你们会就此分手。</color>"
                                       : "<color=red>九朵白玫瑰是告别的意思，可婚期已定，取消不了。</color>");
  Say(receiver, Text(question), {Costly(Option("确定赠送", std::move(give))), Option("算了")});
}

void AddTask(const std::string& taskId) { PlayerTaskManager::OfPlayer()->AddTask(taskId); }

// True for a task that is over as well, as long as it can be found by its id.
bool HasTask(std::string_view taskId) {
  return PlayerTaskManager::OfPlayer()->GetTaskByID(taskId) != nullptr;
}

int Money() { return Player()->_val_money.ThisValInt(); }

void NotifyOfBonus(std::string_view message) {
  CommonUIUtils::AddQuickMsg(message, 3, Resources().GetGUIItemSprite("hong_bao"));
}

}  // namespace seaside::talk
