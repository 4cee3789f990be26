/*
 * Runs the clock and the small scripted scenes of the show scene. On start it sets up the clock,
 * the daylight and the fish waters, then schedules the angler's line; after that each frame drives
 * the clock. The bar scene isn't started here, but Describe offers it as a call by name.
 */
#include "dialog/shows/ShowSceneManager.h"

#include "core/time/ClockManager.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "engine/time/Time.h"
#include "farm/animals/FishContainer.h"
#include "front/ShowPawn.h"
#include "world/sky/DayLightManager.h"

namespace seaside {

REGISTER_COMPONENT(ShowSceneManager);

void ShowSceneManager::OnStart() {
  ClockManager::instance->Init();
  ClockManager::instance->StartUse();
  DayLightManager::instance->StartUse();
  for (const Ref<FishContainer>& water : Host().Scene().AllBelow<FishContainer>()) water->Init();
  play_show_fishing();
}

void ShowSceneManager::OnFrame() { ClockManager::instance->Tick(Time::instance().Frame()); }

void ShowSceneManager::play_show_fishing() {
  Sequence().Wait(15).Call(
      this, [this] { _pawn_fishing_1->ShowDialogCloud(DialogType::TXT_, "鱼不急，我也不急。", 5); });
}

void ShowSceneManager::play_show_bar() {
  // The second wait counts from the start of the drinking, so "none" ends that animation 4 after
  // it began.
  Sequence()
      .Wait(10)
      .Call(this, [this] { _pawn_main->PlayAnimation("drink", 1); })
      .Wait(4)
      .Call(this, [this] { _pawn_main->PlayAnimation("none", 1); });
}

void ShowSceneManager::Describe(Fields& fields) {
  FIELDS(_pawn_main, _pawn_fishing_1);
  fields.Call("play_show_bar", [this] { play_show_bar(); });
}

}  // namespace seaside
