#pragma once
#include "core/Game.h"
#include "engine/base/Text.h"
#include "engine/driver/Inspector.h"
#include "support/HomeTest.h"
#include "ui/UIManager.h"
#include "ui/widgets/GButton.h"

namespace seaside {

// The player at home, rested, with an empty bag and nothing left to read in the dialogue box.
class ItemsTest : public HomeTest {
 protected:
  ItemsTest() {
    Player()->_val_energy.SetThisVal(100);
    Bag().UseBegItem(0);
  }
  ~ItemsTest() override {
    Hero().DeleteAllActGroup();
    for (int i = 0; i < 20 && !Said().empty(); ++i) Answer(0);
  }

  static void Press(std::string_view button) {
    World::instance().Find(button, Inactive::Skip)->Get<GButton>()->OnSubmit();
  }
  static std::string Said() {
    Run(0.2f);
    return Inspector::Get("DownDialogPanel.Text").AsText();
  }
  // Reads the page to its end and closes it, with the given answer if it has answers.
  static void Answer(int option) {
    Run(0.3f);
    if (World::instance().Find("btn_next", Inactive::Skip)) Press("btn_next");
    Run(0.4f);
    const std::string answer = Format("option_{0}", {option});
    Press(World::instance().Find(answer, Inactive::Skip) ? answer : "btn_next_arrow");
  }
  // Advances the game's time without frames. The minute event is raised once.
  static void Pass(int seconds) { ClockManager::instance->addTimes(static_cast<float>(seconds)); }
};

}  // namespace seaside
