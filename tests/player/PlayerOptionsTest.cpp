/*
 * Puts machines beside the hero and checks what they offer, by the cells of the main screen panel,
 * by keys and by OptionCount. A machine in reach shows as a cell with its name, or, after
 * SetHasButtons, with the name of its option. Place moves the hero, and Cells lets time pass
 * before it reads the panel, so that the display has caught up.
 */
#include "engine/physics/Collider.h"
#include "engine/ui/Label.h"
#include "support/PlayedGame.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/PlainCells.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {
namespace {

class ButtonMachine : public SceneInteractItem {
 public:
  int uses = 0;
  bool isBroken = false;
  ButtonMachine() {
    _sceneInteractOptionList = {{"踢一脚", [this] { ++uses; }}};
  }
  void SetHasButtons() { _directMainScreenOptions = true; }
  bool CanInteracted(Ref<PawnController> pawn) override {
    return !isBroken && SceneInteractItem::CanInteracted(pawn);
  }

 protected:
  // Index 0 is there because the constructor fills the list.
  void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController>) override {
    _sceneInteractOptionList[0].optionName = uses > 0 ? "再踢一脚" : "踢一脚";
  }
};

class PlayerOptionsTest : public PlayedGame {
 protected:
  static Ref<ButtonMachine> Put(const char* name, float x) {
    const Ref<Object> thing = World::instance().Create(name);
    thing->SetPosition(kGround + Vec2{x, 0.5f});
    const Ref<ButtonMachine> machine = thing->Add<ButtonMachine>();
    machine->txtName = name;
    thing->Add<BoxCollider>()->SetTrigger(true);
    return machine;
  }
  // The cells that can be pressed, after the next second.
  static std::vector<Ref<ScreenSelectionCell>> Cells() {
    Run(2);
    return UIManager::instance->GetPanel(UIPanelIndex::MainScreenInteractPanel)
        ->Host()
        .AllBelow<ScreenSelectionCell>();
  }
  static std::string Shown() {
    std::string names;
    for (const Ref<ScreenSelectionCell>& cell : Cells()) names += cell->txt_content->Text() + " ";
    return names;
  }
};

TEST_F(PlayerOptionsTest, TheDisplayOffersWhatIsInReach) {
  Put("甲", -7);
  const Ref<ButtonMachine> second = Put("乙", -6.8f);
  // Without a name it gets no cell, though it is in reach.
  Put("", -7);
  second->SetHasButtons();
  EXPECT_EQ(Shown(), "");
  Place({-7, 0.02f});
  EXPECT_EQ(Shown(), "甲 踢一脚 ");
  Cells()[1]->onClick();
  EXPECT_EQ(second->uses, 1);
  EXPECT_EQ(Shown(), "甲 再踢一脚 ");

  Hero().AddLockPlayerInput();
  EXPECT_EQ(Shown(), "");
  Hero().RemoveLockPlayerInput();
  // These cells are taken while the machine still works. Pressing one after it breaks must not use
  // it, so uses stays 1.
  const std::vector<Ref<ScreenSelectionCell>> cells = Cells();
  ASSERT_EQ(cells.size(), 2u);
  second->isBroken = true;
  cells[1]->onClick();
  EXPECT_EQ(second->uses, 1);
  EXPECT_EQ(Shown(), "甲 ");
  Place({-3, 0.02f});
  EXPECT_EQ(Shown(), "");
}

TEST_F(PlayerOptionsTest, KeysReachAllThatIsOffered) {
  const Ref<ButtonMachine> nearest = Put("甲", -7), other = Put("乙", -6.6f);
  nearest->SetHasButtons();
  other->SetHasButtons();
  Place({-7, 0.02f});
  // Both counts go back to 0 as they are read, so a pair tells of one press: (1, 0) is the
  // nearest, 0 away, and (0, 1) the other, 0.4 away.
  const auto use = [&] {
    Press("Interact");
    return std::pair(std::exchange(nearest->uses, 0), std::exchange(other->uses, 0));
  };
  EXPECT_EQ(use(), std::pair(1, 0));
  Hold("Vertical", -1);
  Run(0.02f);
  Hold("Vertical", 0);
  EXPECT_EQ(use(), std::pair(0, 1));
  Press("Horizontal");
  EXPECT_EQ(use(), std::pair(1, 0)) << "whoever walks on uses the nearest again";
}

TEST_F(PlayerOptionsTest, ButtonsStayWhileAPartIsInReach) {
  for (const bool hasButtons : {false, true}) {
    const Ref<ButtonMachine> machine = Put("甲", -7);
    if (hasButtons) machine->SetHasButtons();
    const Ref<Object> handle = World::instance().Create("handle", machine->Host());
    handle->SetPosition(kGround + Vec2{-6, 0.5f});
    handle->Add<BoxCollider>()->SetTrigger(true);
    Place({-6.5f, 0.02f});
    EXPECT_EQ(Hero().OptionCount(), 1);
    // Now 0.6 from the handle and 1.6 from the machine: with buttons the handle alone keeps the
    // option, without them it is gone.
    Place({-5.4f, 0.02f});
    EXPECT_EQ(Hero().OptionCount(), hasButtons ? 1 : 0);
    Place({-3, 0.02f});
    EXPECT_EQ(Hero().OptionCount(), 0);
    // Otherwise the second round would have two machines in reach.
    machine->Host().Destroy();
  }
}

}  // namespace
}  // namespace seaside
