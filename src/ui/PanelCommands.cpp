/*
 * Registers driver commands that open and close panels and show messages, questions and tooltips
 * through UIManager and CommonUIUtils. The questions return at once; their callbacks later write
 * to the one shared string, which is readable as Answer.last. A script therefore asks, lets the
 * question be answered and then checks that field.
 */
#include "characters/PawnManager.h"
#include "core/GText.h"
#include "engine/driver/Command.h"
#include "engine/driver/Inspector.h"
#include "items/BegItem.h"
#include "items/TBeg.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/FloatWindowPanel.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

namespace {

// What the player said to the last question: `expect Answer.last == yes`.
std::string answer;

// The parameter names in the third entry stand in the order of the lambda's parameters.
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
       // When the first callback runs and then the second, the answer reads "received gone". The
       // second alone appends to whatever was there before, so "yes" becomes "yes gone".
       CommonUIUtils::AddRightDownPop(
           title, text, nullptr, [](const auto&) { answer = "received"; },
           [](const auto&) { answer += " gone"; }, true, seconds);
     }},
    {"gain",
     "Shows that an item was gained",
     {"item"},
     [](const std::string& item) { CommonUIUtils::AddItemPop(item, 1); }},
    {"ask",
     "Asks a question",
     {"text"},
     [](const std::string& text) {
       // Asking doesn't clear the answer: until one of the callbacks runs, the field still holds
       // the previous one.
       CommonUIUtils::ShowConfirmPanel(
           text, [] { answer = "yes"; }, [] { answer = "no"; });
     }},
    {"inform",
     "Tells something that is closed once it is read",
     {"text"},
     [](const std::string& text) { CommonUIUtils::ShowInfoConfirmPanel(text); }},
    {"ask_number",
     "Asks for a number",
     {"text", "most"},
     [](const std::string& text, int most) {
       // The number is stored as text, so 5 reads as "5". The caption callback holds its own copy
       // of the text, because the command's parameter may be gone when it runs.
       CommonUIUtils::ShowNumberSet([](int number) { answer = std::to_string(number); },
                                    [text](int, Ref<GText> caption) { caption->SetText(text); }, most);
     }},
    {"tell_item",
     "Shows the tooltip of an item",
     {"item"},
     [](const std::string& item) {
       UIManager::instance->GetPanel<FloatWindowPanel>(UIPanelIndex::FloatWindowPanel)
           ->ShowItemWindow({}, std::make_shared<BegItem>(item));
     }},
};

// Hands out the string itself, so later answers show without registering again.
const Inspected answered("Answer", [](Fields& fields) { fields("last", answer); });

}  // namespace

}  // namespace seaside
