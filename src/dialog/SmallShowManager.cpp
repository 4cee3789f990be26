/*
 * Finds a short scene by name and plays it with the input locked. PlayShow takes the lock and
 * calls the scene. If that returns false, PlayShow unlocks at once; otherwise the scene has to
 * unlock in its own end step.
 */
#include "dialog/SmallShowManager.h"

#include "characters/PawnActivity.h"
#include "core/Game.h"
#include "engine/base/Log.h"
#include "player/PlayerController.h"

namespace seaside {

void SmallShowManager::Init() { _smallShowFuncDict.Set("lu_mao", &SmallShowManager::lu_mao); }

void SmallShowManager::PlayShow(std::string_view name, const Arguments& arguments) {
  if (_isInSmallShow) return Log::Warning("is already in small show");
  const SmallShowFunc* show = _smallShowFuncDict.Find(name);
  if (!show) return Log::Warning("small show can't found: " + std::string(name));
  // Locked before the call, so that a scene that ends within it finds the lock there to release.
  SetIsInSmallShow(true);
  if (!(this->**show)(arguments)) SetIsInSmallShow(false);
}

// Acts on a change alone, so the counted input lock is taken and released in pairs even if the end
// is reported twice.
void SmallShowManager::SetIsInSmallShow(bool plays) {
  if (std::exchange(_isInSmallShow, plays) == plays) return;
  PlayerController& player = Hero();
  if (plays)
    player.AddLockPlayerInput();
  else
    player.RemoveLockPlayerInput();
}

bool SmallShowManager::lu_mao(const Arguments& arguments) {
  // How far from the cat the player stops, on his own side: with the cat at 5, he goes to 5.7 when
  // coming from 7, and to 4.3 when coming from 3.
  constexpr float kArmsLength = 0.7f;
  constexpr float kStroking = 150;  // game seconds
  if (arguments.empty() || !arguments[0]) return false;
  PlayerController& player = Hero();
  const Vec3 at = player.Host().Position();
  // Just the position is kept, so the steps don't depend on the cat object later.
  const float cat = arguments[0]->Position().x;
  const auto begin = [cat](Ref<PawnController> pawn) {
    pawn->SetIsLeft(cat < pawn->Host().Position().x);  // it may have stepped back from the cat
    pawn->SetSecondPState(SecondPawnState::Lu_Mao);
  };
  const auto end = [self = Ref(this)](Ref<PawnController> pawn) {
    pawn->SetSecondPState(SecondPawnState::None);
    if (self) self->SetIsInSmallShow(false);
  };
  // `end` is an end step, so it also unlocks the input if the stroking is interrupted.
  const auto group = std::make_shared<ActivityGroup>(
      PawnActivity::Create(
          {ActivityCell::ToPos(cat + (at.x > cat ? kArmsLength : -kArmsLength), at.y, /*isRun=*/false),
           ActivityCell::Delegate(begin), ActivityCell::Empty(kStroking)},
          {}, {ActivityCell::Delegate(end)}),
      "lu_mao");
  // Asked before the group is added, because afterwards the new group would be among those asked
  // about.
  const bool isFree = player.IsAllActGroupCanBeCanceled();
  player.AddActGroup(group);  // tells the player if it is impossible
  return isFree;
}

}  // namespace seaside
