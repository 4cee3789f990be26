/*
 * Draws a townsperson away from the day's routine for four events: the player's guitar, the
 * campfire concert, the wedding and the boat trip. GetProperty rates how much a goal wants to run
 * now, Schedule queues the way there, and Tick carries on after arrival. No event pushes its end
 * to these goals: the guitar and campfire goals ask their managers on every tick and fail once it
 * is over.
 */
#include "ai/InterruptGoals.h"

#include "ai/MusicGoals.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/G_Time.h"
#include "economy/stalls/StallSaler.h"
#include "engine/base/Random.h"
#include "minigames/GuitarPlayManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "tasks/events/TownActivityManager.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

// The player's guitar

float ListenGuitarGoal::GetProperty() {
  constexpr float kEarshot = 6;
  const GuitarPlayManager& guitar = *GuitarPlayManager::instance;
  if (!guitar.IsInPlay() || Length(Vec2(PlayerPosition()) - Vec2(Position())) >= kEarshot) return -1;
  // The cast keeps the division from truncating. A combo of 5 gives a random value up to 0.5, 10
  // or more up to 1, and 0 gives 0.
  return Random::Real(0, std::min(static_cast<float>(guitar.ComboNum()) / 10, 1.f));
}

void ListenGuitarGoal::Schedule() {
  InterruptStateGoal::Schedule();
  constexpr float kNearest = 1.5f, kFarthest = 4;
  const ScenePosPair stage{_ownerPawn->GetScenePosPair().scene_id, PlayerPosition()};
  // Stays on the side where the listener already is, so nobody walks through the player. On the
  // left the farthest point has the smaller x, hence the minmax for the bounds.
  const float side = Position().x > stage.pos.x ? 1 : -1;
  const auto [from, to] =
      std::minmax({Shifted(stage, side * kNearest).pos.x, Shifted(stage, side * kFarthest).pos.x});
  WalkTo(FreeSpot(Shifted(stage, side * Random::Real(kNearest, kFarthest)), from, to));
  // The position is read when the step runs, since the player may have moved during the walk.
  Do([this] { Face(PlayerPosition().x); });
  Wait(1, 3);
}

void ListenGuitarGoal::Tick(float deltaTime) {
  InterruptStateGoal::Tick(deltaTime);
  // The base Tick may have ended the goal, and nothing may be queued after that.
  if (!IsRunning()) return;
  if (!GuitarPlayManager::instance->IsInPlay()) return Fail();
  const int combo = GuitarPlayManager::instance->ComboNum();
  if (CheckIsFinishedChildGoals() && combo > 3 && Random::Chance(_stayChance)) {
    Wait(2, 4);
    Face(PlayerPosition().x);
  }
  // Rolled on every tick, so a combo of 5 or more brings the tip after about 12 ticks on average.
  // It also keeps the upper bound in Tip above its lower bound of 3.
  if (combo > 4 && !_hasGiveMoney && Random::Chance(0.08f)) Tip(combo);
}

void ListenGuitarGoal::Tip(int combo) {
  _hasGiveMoney = true;
  const int money = Random::Int(3, std::min(combo, 10));
  Player()->ChangeMoney(static_cast<float>(money), /*has_tax=*/true);
  CommonUIUtils::AddQuickMsg(
      GText::GFormat("<color=yellow>{0}</color>觉得你演奏得很棒，打赏了<color=yellow>{1}</color>",
                     {_ownerPawn->Player()->PeopleName(), money}),
      3, Resources().GetGUIItemSprite("hong_bao"));
  _ownerPawn->ShowDialogCloud(Random::OneOf(dialog_list), 5);
}

// The campfire

float JoinLihuawanGuitarShowGoal::GetProperty() {
  return TownActivityManager::instance->CheckIsInActRegion(Campfire::kActivity, _ownerPawn) ? _property : -1;
}

void JoinLihuawanGuitarShowGoal::Schedule() {
  InterruptStateGoal::Schedule();
  WalkTo(PointOf(Campfire::kPlace));
}

void JoinLihuawanGuitarShowGoal::Tick(float deltaTime) {
  // Closing the campfire ends the goal even in the middle of a round.
  if (!Campfire::IsOpen()) return Fail();
  if (NeedsNextRound(deltaTime)) Add<CampfireRound>(_ownerPawn, _listen_type);
}

// The wedding

float JoinMarriageGoal::GetProperty() {
  const bool isToday = InGameManager::instance->IngameTownActivityMgr().IsTodayMarriageDay();
  return isToday && Clock().Hour() >= 5 ? 1 : 0;
}

void JoinMarriageGoal::Schedule() {
  InterruptStateGoal::Schedule();
  WalkTo(ScenePosPair("scene_lihuawan", Vec3(_set_pos, 0)));
}

void JoinMarriageGoal::Tick(float deltaTime) {
  // Adds no child goal, so the guest stays at the point, turned to the given side.
  if (NeedsNextRound(deltaTime)) _ownerPawn->SetIsLeft(_is_left);
}

// The boat trip

float YizhichenTransport::GetProperty() {
  const Ref<Yizhichen> role = Role<Yizhichen>();
  return role && role->IsInTransporting() ? 1 : -1;
}

void YizhichenTransport::Schedule() {
  InterruptStateGoal::Schedule();
  const Ref<Yizhichen> role = Role<Yizhichen>();
  if (!role) return Fail();
  _ownerPawn->CheckAndDownVehicle();
  RideTo(PointOf(role->ThisTargetAILandMark()));
  // Queued behind the ride, so the role hears of the arrival only once the ride is done. The
  // captured Ref keeps the role alive until then.
  Do([role] { role->NotifyOnTargetIsArrive(); });
}

}  // namespace seaside
