// What animals set out to do. Their goal lists (content/texts/goals) name these by the ids at the end.
#include "ai/GoalAgent.h"
#include "core/Game.h"
#include "core/MathTool.h"
#include "core/time/ClockManager.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "farm/animals/AnimalFeeder.h"
#include "farm/animals/AnimalItemBody.h"
#include "farm/animals/AutoGetMilkMachine.h"
#include "farm/animals/LiveStockAnimalPawn.h"
#include "farm/animals/PetPawn.h"
#include "farm/animals/WildAnimalPawn.h"
#include "player/PlayerController.h"
#include "world/AnimalActiveSpace.h"
#include "world/effects/DialogCloud.h"

namespace seaside {

namespace {

// Keeps the owner under its exact type, so that goals can call what only that kind of animal has.
// Make reads the Owner alias to find the matching component on the object.
template <class Kind>
class AnimalGoal : public GoalBase {
 public:
  using Owner = Kind;

 protected:
  AnimalGoal(const char* id, Ref<Kind> owner) : GoalBase(id), _owner(owner) {}
  Ref<Kind> _owner;
};

// Walks to a point, or to the nearest one that its space has.
class SetAndGotoTagetPosGoal : public AnimalGoal<AnimalPawn> {
 public:
  // The target is moved into the animal's space once, at the start. Otherwise a point outside
  // could never be reached, and Tick would not finish.
  SetAndGotoTagetPosGoal(Ref<AnimalPawn> owner, Vec2 target)
      : AnimalGoal("animal_set_and_go_target_pos", owner),
        _targetPos(owner->TActiveSpace() ? owner->TActiveSpace()->GetPointInSpaceRange(target) : target) {}

  void Tick(float) override {
    const Ref<AnimalActiveSpace> space = _owner->TActiveSpace();
    if (!space) return;
    // The waypoint is asked for anew in each tick, because the way can lead over points in
    // between.
    const Vec2 waypoint = space->GetMinistPointFromStartToTargetPos(_owner->Host().Position(), _targetPos);
    _owner->MoveTo(waypoint);
    // Arriving at a waypoint isn't enough: it must also lie within 0.5 of the real target, or the
    // next tick walks on to the following one.
    if (_owner->CheckIsArriveTarget() && Length(waypoint - _targetPos) < 0.5f) Finish();
  }

 private:
  Vec2 _targetPos;
};

// Strolls a little, and rests.
class NormalAnimalGoal : public AnimalGoal<AnimalPawn> {
 public:
  NormalAnimalGoal(Ref<AnimalPawn> owner, Vec2 waitRange)
      : AnimalGoal("animal_normal", owner), _waitRange(waitRange) {}

  void Schedule() override {
    GoalBase::Schedule();
    // Without a space there is nowhere to stroll, and the goal consists of the rest alone.
    if (const Ref<AnimalActiveSpace> space = _owner->TActiveSpace())
      Add<SetAndGotoTagetPosGoal>(_owner, space->GetNearlyRandomPosInSpace(_owner->Host().Position()));
    Wait(_waitRange.x, _waitRange.y);
  }

 private:
  Vec2 _waitRange;
};

// Sometimes shows that the animal is hungry.
class AnimalExpressionGoal : public AnimalGoal<AnimalPawn> {
 public:
  explicit AnimalExpressionGoal(Ref<AnimalPawn> owner) : AnimalGoal("animal_expression", owner) {}

  void Tick(float deltaTime) override {
    // The counter starts at 10, so the first tick can already show the cloud. Later looks at the
    // hunger are more than 5 seconds apart, whether or not the animal was hungry.
    if ((_sinceLast += deltaTime) <= 5) return;
    _sinceLast = 0;
    if (_owner->IsHungry()) _owner->ShowDialogCloud(DialogType::NEED_FEED_, "", 3);
  }

 private:
  float _sinceLast = 10;
};

// Lets the animal call from time to time. The first call can come about 2 seconds after the start,
// since the counter begins at 10.
class BreedAnimalShoutGoal : public AnimalGoal<BreedAnimalPawn> {
 public:
  explicit BreedAnimalShoutGoal(Ref<BreedAnimalPawn> owner) : AnimalGoal("breed_animal_shout", owner) {}

  void Tick(float deltaTime) override {
    // The limit is drawn anew in each tick, so one low draw is enough. Calls therefore come soon
    // after 12 seconds rather than evenly spread up to 30.
    if ((_sinceLast += deltaTime) <= Random::Real(12, 30)) return;
    _sinceLast = 0;
    _owner->PlayShout();
  }

 private:
  float _sinceLast = 10;
};

// Shared by the sleep goals. Entering stops the animal before it falls asleep, so that it doesn't
// glide on towards its old target; leaving wakes it. The derived goals decide only when sleep is
// wanted and when it ends.
template <class Kind>
class SleepGoal : public AnimalGoal<Kind> {
 public:
  using AnimalGoal<Kind>::AnimalGoal;

  void OnEnter() override {
    this->_owner->stopMovement();
    this->_owner->SetIsInSleep(true);
  }
  void OnExit() override { this->_owner->SetIsInSleep(false); }
};

// Sleeps exactly as long as the pawn's need for sleep lasts: the same flag raises the wish and
// ends the goal.
class BreedAnimalSleepGoal : public SleepGoal<BreedAnimalPawn> {
 public:
  explicit BreedAnimalSleepGoal(Ref<BreedAnimalPawn> owner) : SleepGoal("breed_animal_sleep", owner) {}

  float GetTrendVal() override { return _owner->NeedSleep() ? 0.8f : 0; }
  void Tick(float) override {
    if (!_owner->NeedSleep()) Finish();
  }
};

class PetAnimalSleepGoal : public SleepGoal<PetPawn> {
 public:
  explicit PetAnimalSleepGoal(Ref<PetPawn> owner) : SleepGoal("pet_animal_sleep", owner) {}

  float GetTrendVal() override {
    return ClockManager::instance->IsNight() ? Random::Real(0.3f, 0.9f) : Random::Real(0.1f, 0.7f);
  }
  void OnEnter() override {
    SleepGoal::OnEnter();
    // Drawn on entry, so that each sleep gets its own length between 10 and 60 seconds.
    need_seconds = Random::Real(10, 60);
  }
  void Tick(float deltaTime) override {
    if ((need_seconds -= deltaTime) <= 0) return Finish();
    // The chance is drawn only once the pause has run out. Then each tick shows the cloud with 80%
    // probability, and a miss just delays it to a later tick.
    if ((last_show_dialog_time -= deltaTime) > 0 || Random::Real() <= 0.2f) return;
    _owner->ShowDialogCloud(DialogType::TXT_, "zzz", 1.5f);
    last_show_dialog_time = 3;
  }

 private:
  float need_seconds = 0, last_show_dialog_time = 0;
};

// Looks for a partner, walks to it and mates. Tick never searches again: if the chosen partner is
// no longer suitable, the goal fails.
class BreedAnimalMatingGoal : public AnimalGoal<BreedAnimalPawn> {
 public:
  explicit BreedAnimalMatingGoal(Ref<BreedAnimalPawn> owner) : AnimalGoal("breed_animal_mate", owner) {}

  float GetTrendVal() override {
    // The animal's own conditions and the draw come first, so the search for a partner runs only
    // if they all hold. Without a wish or a partner the value is below zero.
    const bool wants = _owner->ThisCycle() == AnimalCycle::MATURE_ && _owner->HappyVal() >= 0 &&
                       _owner->SecondsSinceMating() >= BreedAnimalPawn::kMatingRest &&
                       Random::Real() <= _owner->MatingRatio();
    return wants && _owner->UpdateFindingMatingAnimal() ? 0.6f : -0.1f;
  }
  void Tick(float) override {
    // The check is made twice. Without the distance it tells whether the pair is still possible at
    // all; with it, whether they are close enough. The target is set in each tick because the
    // partner may move.
    if (!_owner->CanMakeLoveWithMatingAnimal(/*ignoresDistance=*/true)) return Fail();
    _owner->MoveTo(_owner->TMatingAnimal()->Host().Position());
    if (!_owner->CanMakeLoveWithMatingAnimal(/*ignoresDistance=*/false)) return;
    _owner->MakeLoveWithMatingAnimal();
    Finish();
  }
};

// Goes to a feeder, and eats until it is full.
class BreedAnimalEatGoal : public AnimalGoal<BreedAnimalPawn> {
 public:
  explicit BreedAnimalEatGoal(Ref<BreedAnimalPawn> owner) : AnimalGoal("breed_animal_eat", owner) {
    // Reaching the feeder ends only the walk. The goal itself must go on, since Tick starts the
    // eating after that.
    _childGoalFinishedIsFinished = false;
  }

  float GetTrendVal() override {
    if (_owner->IsFull() || !_owner->FindAnimalFeeder_Baoshi()) return 0;
    const ManProperty& stomach = _owner->_val_hungry;
    // The wish grows with the empty part of the stomach and reaches its top at 80% empty. With a
    // maximum of 100, a value of 60 gives 40 / 80 = 0.5, and 20 or less gives 1.
    return Clamp01((stomach.MaxVal() - stomach.ThisVal()) / (0.8f * stomach.MaxVal()));
  }
  void Schedule() override {
    GoalBase::Schedule();
    if (!_owner->TAnimalFeeder()) return Fail();
    const Vec2 feeder = _owner->TAnimalFeeder()->Host().Position();
    const float trough = HalfWidth(*_owner->TAnimalFeeder());
    // It stands beside the feeder, with its head above the food. It has a body only while somebody sees it:
    // else it counts as wide as the feeder.
    const float aside = (_owner->TBody() ? HalfWidth(*_owner->TBody()) : trough) + trough / 2;
    // The animal stays on the side it comes from. With half widths of 0.5 for the body and 1 for
    // the feeder, aside is 1, so from the left it goes to 1 before the feeder's middle.
    Add<SetAndGotoTagetPosGoal>(_owner, feeder + Vec2{IsLeftOf(feeder) ? -aside : aside, 0});
  }
  void Tick(float deltaTime) override {
    GoalBase::Tick(deltaTime);
    // The feeder can vanish during the walk or the meal, so this is tested in each tick before it
    // is used.
    if (!_owner->TAnimalFeeder()) return Fail();
    if (_owner->IsFull()) return Finish();
    if (CheckIsFinishedChildGoals()) {
      // It turns towards the food: standing to the right of the feeder, it faces left.
      _owner->Face(!IsLeftOf(_owner->TAnimalFeeder()->Host().Position()));
      if (_owner->CanAddBaoshi())
        _owner->EatBaoshi();
      else
        Fail();
    }
  }

 private:
  // The thing must have a Collider on its own object, for the result is used without a test.
  static float HalfWidth(const Component& thing) {
    return thing.Host().Get<Collider>()->Bounds().Size().x / 2;
  }
  bool IsLeftOf(Vec2 point) const { return _owner->Host().Position().x < point.x; }
};

// Brings an animal that has milk to a milking machine and keeps it there for the time of the
// milking.
class LiveStockAnimalGetMilkGoal : public AnimalGoal<LiveStockAnimalPawn> {
 public:
  explicit LiveStockAnimalGetMilkGoal(Ref<LiveStockAnimalPawn> owner)
      : AnimalGoal("livestock_animal_goal", owner) {}

  float GetTrendVal() override { return _owner->CanGetMilk() && _owner->FindAutoGetMilkMachine() ? 0.7f : 0; }
  void Schedule() override {
    GoalBase::Schedule();
    const Ref<AutoGetMilkMachine> machine = _owner->FindAutoGetMilkMachine();
    if (!machine) return Fail();
    Add<SetAndGotoTagetPosGoal>(_owner, machine->Host().Position());
    // The milking is a step of its own between the walk and the wait, so it happens on arrival and
    // not when the plan is made.
    Add<DelegateGoal>([this](Ref<GoalAgent>, GoalBase&) { return BeMilked(); });
    Wait(AutoGetMilkMachine::kMilkingSeconds);
  }

 private:
  bool BeMilked() {
    // Both conditions are asked again, because the milk or the machine may be gone after the walk.
    // The result tells whether a machine was used.
    const Ref<AutoGetMilkMachine> machine = _owner->CanGetMilk() ? _owner->FindAutoGetMilkMachine() : nullptr;
    _owner->stopMovement();
    if (machine) machine->OnGetMilk(*_owner);
    return static_cast<bool>(machine);
  }
};

// Flees from the player or attacks, as long as the animal is alarmed.
class AlertGoal : public AnimalGoal<WildAnimalPawn> {
 public:
  explicit AlertGoal(Ref<WildAnimalPawn> owner) : AnimalGoal("wild_animal_alert", owner) {
    // Reaching one point doesn't end the alarm; Tick plans the next point instead. Nothing here
    // finishes the goal: its value falls to -1 when the alarm is over.
    _childGoalFinishedIsFinished = false;
  }

  float GetTrendVal() override { return _owner->IsInAlert() ? 1 : -1; }
  void Schedule() override {
    GoalBase::Schedule();
    const Vec2 player = Hero().Host().Position(), here = _owner->Host().Position();
    // An angry animal attacks only above a fifth of its starting blood, rounded down. With 18 at
    // the start the limit is 3, so at 3 or less it flees.
    const bool charges = _owner->IsInHate() && _owner->IntBlood() > std::trunc(0.2f * _owner->IntBloodCopy());
    Add<SetAndGotoTagetPosGoal>(_owner,
                                charges ? player + MathTool::Unit(player - here) * 6 : Refuge(here, player));
  }
  void Tick(float deltaTime) override {
    GoalBase::Tick(deltaTime);
    if (CheckIsFinishedChildGoals()) Schedule();
  }

 private:
  static Vec2 Refuge(Vec2 here, Vec2 player) {
    const bool staysOnItsSide = Random::Real() < 0.8f;
    // In 80% of cases the sign keeps the animal on its own side. With the player at 0 and the
    // animal at 3, the point lies between 5 and 6, otherwise between -5 and -6.
    const float away = Random::Real(5, 6) * ((here.x >= player.x) == staysOnItsSide ? 1.f : -1.f);
    const Vec2 target = player + Vec2{away, Random::Real(-1, 1)};
    // A distant point is replaced by one 5 units away in the same direction, so the animal soon
    // plans again from where the player is then.
    return Length(target - here) < 6 ? target : here + MathTool::Unit(target - here) * 5;
  }
};

// The common maker for goals that need no settings. A goal list given to the wrong kind of animal
// throws here, before a goal without an owner exists.
template <class Goal>
GoalBase::Ptr Make(Object& animal, const Json&) {
  const Ref<typename Goal::Owner> owner = animal.Get<typename Goal::Owner>();
  if (!owner) throw std::runtime_error("that is no goal for this kind of animal");
  return std::make_shared<Goal>(owner);
}

GoalBase::Ptr MakeNormal(Object& animal, const Json& entry) {
  // The entry must hold wait_range with two numbers, the shortest and the longest rest.
  const Json& range = entry.At("wait_range");
  return std::make_shared<NormalAnimalGoal>(animal.Get<AnimalPawn>(),
                                            Vec2{range[0].AsFloat(), range[1].AsFloat()});
}

// Goal lists depend on these ids, so renaming one breaks the lists that use it. They needn't equal
// the id a goal gives its base: "normal_animal" makes a goal called "animal_normal". One class can
// also serve two ids, as the expression goal does.
const GoalKind kinds[] = {{"normal_animal", GoalKind::AlsoSustained, MakeNormal},
                          {"wild_animal_alert", GoalKind::AlsoSustained, Make<AlertGoal>},
                          {"breed_animal_sleep", GoalKind::AlsoSustained, Make<BreedAnimalSleepGoal>},
                          {"breed_animal_eat", GoalKind::AlsoSustained, Make<BreedAnimalEatGoal>},
                          {"breed_animal_expression", GoalKind::AlsoSustained, Make<AnimalExpressionGoal>},
                          {"breed_animal_shout", GoalKind::AlsoSustained, Make<BreedAnimalShoutGoal>},
                          {"breed_animal_mate", GoalKind::BigOnly, Make<BreedAnimalMatingGoal>},
                          {"livestock_animal_getmilk", GoalKind::BigOnly, Make<LiveStockAnimalGetMilkGoal>},
                          {"pet_animal_sleep", GoalKind::BigOnly, Make<PetAnimalSleepGoal>},
                          {"pet_animal_expression", GoalKind::BigOnly, Make<AnimalExpressionGoal>}};

}  // namespace

}  // namespace seaside
