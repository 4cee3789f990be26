#pragma once
#include "characters/Pawn.h"
#include "core/GText.h"
#include "engine/assets/Templates.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "support/TownTest.h"
#include "ui/notices/MsgCell.h"

namespace seaside {

// A game for each test, whose player stands on the training ground, ready to be moved. A frame is a fixed
// step.
class PlayedGame : public TownTest {
 protected:
  static constexpr Vec2 kGround{-400, -400};

  static void SetUpTestSuite() {}
  static void TearDownTestSuite() {}
  PlayedGame() {
    TownTest::SetUpTestSuite();
    Templates::instance().Create("training_ground")->SetPosition(kGround);
    Place({-3, 0.02f});
  }
  ~PlayedGame() override { TownTest::TearDownTestSuite(); }

  static void Run(float seconds) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) RunFrame(1 / 50.f);
  }
  // Puts the player at a point of the training ground, standing still.
  static void Place(Vec2 place) {
    Hero().Host().SetPosition(kGround + place);
    Hero().Host().Get<Body>()->SetVelocity({});
    Run(0.2f);
  }
  static Vec2 At() { return Vec2(Hero().Host().Position()) - kGround; }
  static void Hold(const char* axis, float value) { Input::instance().HoldAxis(axis, value); }
  static void Press(const char* axis) {
    Hold(axis, 1);
    Run(0.02f);
    Hold(axis, 0);
    Run(0.02f);
  }
  static Pawn& Man() { return *Hero().OwnerPawn(); }

  // Whether the screen shows that message.
  static bool IsTold(std::string_view text) {
    Run(0.14f);
    for (const Ref<MsgCell>& message : World::instance().All<MsgCell>())
      if (message->MsgVal() == GText::GetLocalizeText(text)) return true;
    return false;
  }
};

}  // namespace seaside
