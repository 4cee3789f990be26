/*
 * Opens the game's panels and messages from commands, so that they can be tried without playing up
 * to them. The player's reaction comes through callbacks that write to the one string `answer`,
 * which can be inspected as Answer.last. A new question doesn't clear it, so the old answer stands
 * until the next callback.
 */
#include "characters/PawnManager.h"
#include "core/GText.h"
#include "engine/driver/Command.h"
#include "engine/driver/Inspector.h"
#include "engine/scene/World.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

namespace {

// The player's answer to the last question: `expect Answer.last == yes`.
std::string answer;

// Makes one option for each name between semicolons: "tea;milk" gives two, and choosing the second
// sets the answer to "milk".
std::vector<CommonOption> Options(const std::string& names) {
  std::vector<CommonOption> list;
  // The callback needs a string of its own, as the view points into `names`, which may be gone
  // when the player chooses.
  for (const std::string_view name : Split(names, ';'))
    list.push_back({std::string(name), [name = std::string(name)] { answer = name; }});
  return list;
}

// The names in braces stand for the lambda's parameters, in the same order.
const Command commands[] = {
    {"show_panel",
     "Opens a panel",
     {"id"},
     [](const std::string& id) { UIManager::instance->ShowPanel(id); }},
    {"hide_panel",
     "Closes a panel",
     {"id"},
     [](const std::string& id) { UIManager::instance->HidePanel(id); }},
    {"say",
     "Shows a short message",
     {"text"},
     [](const std::string& text) { CommonUIUtils::AddQuickMsg(text); }},
    {"say_item",
     "Shows a short message with an item's picture",
     {"text", "item"},
     [](const std::string& text, const std::string& item) {
       CommonUIUtils::AddQuickMsg(text, 3, ItemConfig::GetData(item)->Sprite());
     }},
    {"notify",
     "Shows a notice that can be answered",
     {"title", "text", "seconds"},
     [](const std::string& title, const std::string& text, float seconds) {
       // The second callback adds to the answer instead of replacing it, so "received gone" shows
       // that both ran and in which order.
       CommonUIUtils::AddRightDownPop(
           title, text, nullptr, [](const auto&) { answer = "received"; },
           [](const auto&) { answer += " gone"; }, /*showTime=*/true, seconds);
     }},
    {"gain",
     "Shows that an item was gained",
     {"item"},
     [](const std::string& item) { CommonUIUtils::AddItemPop(item, 1); }},
    {"ask",
     "Asks a question",
     {"text"},
     [](const std::string& text) {
       CommonUIUtils::ShowConfirmPanel(
           text, [] { answer = "yes"; }, [] { answer = "no"; });
     }},
    {"ask_which",
     "Asks which of several answers it shall be",
     {"text", "answers"},
     [](const std::string& text, const std::string& answers) {
       CommonUIUtils::ShowSelection(Options(answers), text);
     }},
    {"inform",
     "Tells something that is closed once it is read",
     {"text"},
     [](const std::string& text) { CommonUIUtils::ShowInfoConfirmPanel(text); }},
    {"ask_number",
     "Asks for a number",
     {"text", "most"},
     [](const std::string& text, int most) {
       // The caption's callback copies the text, so it doesn't depend on the command's argument
       // living on.
       CommonUIUtils::ShowNumberSet([](int number) { answer = std::to_string(number); },
                                    [text](int, Ref<GText> caption) { caption->SetText(text); }, most);
     }},
    {"choose_item",
     "Lets the player choose from a bag with these items",
     {"ids"},
     [](const std::string& ids) {
       // A bag made for this question, so the player's own bags stay out of it.
       const auto beg = std::make_shared<TBeg>(nullptr, "choose", 25, 2);
       for (const std::string_view id : Split(ids, ';')) {
         const auto item = std::make_shared<BegItem>(std::string(id));
         // Counted before the item goes in, so the empty bag gives the first item the number 1.
         item->number = beg->GetItemNum() + 1;
         beg->AddItem(item);
       }
       CommonUIUtils::ShowSelectItem(
           beg, nullptr, [](int, Ref<GText> caption) { caption->SetText("选择物品"); },
           [](const std::shared_ptr<BegItem>& item, int number) {
             // Gives the id and the chosen number with a space between, such as "tea 3".
             answer = item->itemId + " " + std::to_string(number);
           });
     }},
    {"offer_item",
     "Tells about an item and what can be done with it",
     {"item", "options"},
     [](const std::string& item, const std::string& options) {
       CommonUIUtils::ShowItemFloatWithButtonPanel(std::make_shared<BegItem>(item), Options(options));
     }},
    {"take_time",
     "Shows a bar over an object for some seconds",
     {"object", "seconds"},
     [](const std::string& object, float seconds) {
       CommonUIUtils::ShowSimpleProcessPanel(World::instance().Find(object), seconds);
     }},
    {"tell_item",
     "Shows the tooltip of an item",
     {"item"},
     [](const std::string& item) {
       UIManager::instance->GetPanel<FloatWindowPanel>()->ShowItemWindow({}, std::make_shared<BegItem>(item));
     }},
};

// Reads the string when asked, so a script sees the latest answer.
const Inspected answered("Answer", [](Fields& fields) { fields("last", answer); });

}  // namespace

}  // namespace seaside
