/*
 * Lets a test act through the dialogue box and its answers in one game shared by the suite. Said
 * is the centre of it: it runs a frame, completes the page and returns its text, and Answer,
 * AnswerByKey, ReadOn and the destructor call it first so that they act on a finished page.
 * Options then supplies the cells to click. Since the game lives on between tests, the destructor
 * talks its way out of an open dialogue before the next one.
 */
#pragma once
#include "ai/AIController.h"
#include "core/ConfigManager.h"
#include "core/TotalGameManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "support/TownTest.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/PlainCells.h"
#include "ui/panels/hud/DownDialogPanel.h"

namespace seaside {

// The player has 1000 and an empty bag, and the townspeople stand still.
class CustomerTest : public TownTest {
 protected:
  static void SetUpTestSuite() {
    TownTest::SetUpTestSuite();
    for (const Ref<AIController>& townsperson : World::instance().All<AIController>())
      townsperson->SetInterruptAI(true);
    ConfigManager::instance->SetHasAccessYinsi(true);
    TotalGameManager::instance->InitSDK();
    Run(0.3f);
  }
  CustomerTest() {
    Bag().RemoveAllItems();
    Player()->_val_money.SetThisVal(1000);
  }
  ~CustomerTest() override {
    // Said completes each page, so the press or click that follows moves the talk on. The last
    // option is taken wherever there is a choice.
    while (!Said().empty()) {
      if (Options().empty())
        Box().OnBtnNext();
      else
        Options().back()->onClick();
    }
  }

  static int Money() { return Player()->_val_money.ThisValInt(); }
  static void Run(float seconds) {
    // Rounds to whole frames of 0.1 seconds: 0.3 runs three, and less than 0.05 runs none.
    for (int i = 0; i < std::lround(seconds * 10); ++i) RunFrame(0.1f);
  }

  template <class T>
  static T& Thing(std::string_view name) {
    for (const Ref<T>& thing : World::instance().All<T>())
      if (thing->Host().Name() == name) return *thing;
    throw std::runtime_error("there is no " + std::string(name));
  }
  static void Press(std::string_view panel, std::string_view button) {
    UIManager::instance->GetPanel(panel)->Host().FindBelow(button)->Get<GButton>()->onClick();
  }

  // The whole text of the dialogue box, or an empty text if it is closed.
  static std::string Said() {
    RunFrame(0.05f);
    if (!Box()._isShow) return "";
    if (!ToJson(Box()).Get("IsWhole", false)) Box().OnBtnNext();
    // The leading space keeps the text of an open box from being empty even when its labels are,
    // so an empty result always means a closed box.
    std::string text = " ";
    for (const Ref<Label>& label : Box().Host().AllBelow<Label>()) text += label->Text() + "\n";
    return text;
  }
  static bool Says(std::string_view words) { return Said().find(words) != std::string::npos; }
  static void Answer(std::string_view words) {
    const std::string said = Said();
    // The first option that contains the words is clicked, so they must be distinct enough to pick
    // out one.
    for (const Ref<ScreenSelectionCell>& option : Options())
      if (option->txt_content->Text().find(words) != std::string::npos) return option->onClick();
    FAIL() << "no answer \"" << words << "\" to" << said;
  }
  static void AnswerByKey() {  // without choosing
    Said();
    Box().FirstSelected()->Get<ScreenSelectionCell>()->onClick();
  }
  static bool Offers(std::string_view words) {
    const auto options = Options();
    return std::any_of(options.begin(), options.end(), [words](const Ref<ScreenSelectionCell>& option) {
      return option->txt_content->Text().find(words) != std::string::npos;
    });
  }
  static void ReadOn() {
    Said();
    Box().OnBtnNext();
  }

 private:
  static DownDialogPanel& Box() { return *UIManager::instance->GetPanel<DownDialogPanel>(); }
  // The answers of the page, or the options of the menu that a townsperson has opened.
  static std::vector<Ref<ScreenSelectionCell>> Options() {
    // Answers in the box come first; the interaction panel is searched only when the box has none.
    const auto answers = Box().Host().AllBelow<ScreenSelectionCell>();
    if (!answers.empty()) return answers;
    return UIManager::instance->GetPanel(UIPanelIndex::MainScreenPeopleInteractPanel)
        ->Host()
        .AllBelow<ScreenSelectionCell>();
  }
};

}  // namespace seaside
