#pragma once
#include "characters/state/PlayerState.h"
#include "dialog/Talk.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"
#include "support/TownTest.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/PlainCells.h"
#include "ui/panels/hud/DownDialogPanel.h"

namespace seaside {

// Reads and answers the dialogue box and the menu beside a person, as the player does.
class TalkTest : public TownTest {
 protected:
  using Texts = std::vector<std::string>;

  // Checks that the test has left no page open, and the player unlocked.
  void TearDown() override {
    EXPECT_FALSE(Box()._isShow) << Said();
    Play(0.1f);
    EXPECT_FALSE(Player()->Controller()->LockPlayerInput());
    EXPECT_EQ(ClockManager::instance->PauseGameCount(), 0);
  }

  static Ref<PlayerState> Somebody(std::string_view nameId) {
    return PawnManager::instance->GetPlayerByPeopleNameId(nameId);
  }
  static void Play(float seconds) {
    for (float gone = 0; gone < seconds; gone += 0.05f) RunFrame(0.05f);
  }

  static DownDialogPanel& Box() { return *UIManager::instance->GetPanel<DownDialogPanel>(); }
  static std::string Said() { return ToJson(Box())["Text"].AsText(); }

  // Reads until there is something to choose, or the talk is over.
  static std::vector<Ref<ScreenSelectionCell>> Cells() {
    for (int step = 0; step < 200; ++step) {
      if (!Box()._isShow) RunFrame(0.05f);  // the next page may appear only with the next second
      if (!Box()._isShow) break;
      if (const auto answers = Box().Host().AllBelow<ScreenSelectionCell>(); !answers.empty()) return answers;
      Box().OnBtnNext();
    }
    return UIManager::instance->GetPanel(UIPanelIndex::MainScreenPeopleInteractPanel)
        ->Host()
        .AllBelow<ScreenSelectionCell>();
  }
  static Texts Offered() {
    Texts texts;
    for (const Ref<ScreenSelectionCell>& cell : Cells()) texts.push_back(cell->txt_content->Text());
    return texts;
  }
  static void Choose(std::string_view words) {
    for (const Ref<ScreenSelectionCell>& cell : Cells())
      if (cell->txt_content->Text().find(words) != std::string::npos) return cell->onClick();
    ADD_FAILURE() << words << " is not offered; said: " << Said();
  }
  // Chooses the last answer, which usually ends the talk.
  static void ReadToTheEnd() {
    for (auto cells = Cells(); !cells.empty(); cells = Cells()) cells.back()->onClick();
  }
};

}  // namespace seaside
