/*
 * Runs the life of an animal: clock events drive its age, care and hunger, and in each frame its
 * goals choose a target to which Walk moves it. The visible body is a separate object that exists
 * only near the player, so lasting state is kept in the pawn and OnGenerateBody applies it to a
 * new body. Create sets the position, then calls Init, then tells the animal whether its scene is
 * shown. Death stops the frame work and the clock events before the object is removed.
 */
#include "farm/animals/AnimalPawn.h"

#include "ai/GoalAgent.h"
#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceManager.h"
#include "core/resources/ResourceTag.h"
#include "core/save/DataTranslateTool.h"
#include "core/time/ClockManager.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/PawnDialogManager.h"
#include "dialog/Talk.h"
#include "engine/assets/Templates.h"
#include "engine/base/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "farm/animals/AnimalItemBody.h"
#include "items/bags/TBeg.h"
#include "player/NCamera.h"
#include "player/SceneDector.h"
#include "player/tools/HI_Tool.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/GroundActiveSpace.h"
#include "world/SceneEntrance.h"
#include "world/effects/DialogCloud.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(AnimalPawn);

constexpr float kSeenFrom = 10, kArrived = 0.1f, kStill = 0.01f;
constexpr float kEatSeconds = 2, kHoursUntilEmpty = 48;

// Wider than what fills a stomach: something edible without a gain is accepted and eaten too.
bool IsFeed(const BegItem& item) {
  return item.Config().ItemType == BegItemType::FEED_ || item.IsFood() ||
         item.CheckHasAnyTag({"fish", "seafood"});
}

}  // namespace

std::vector<const char*> NamesOf(AnimalType) {
  return {"BIG_ANIMAL", "SMALL_ANIMAL", "BIRD", "FISH", "FLY_BUGS"};
}

Ref<AnimalPawn> AnimalPawn::Create(std::string_view id, Ref<Object> parent, Vec3 position) {
  if (!Templates::instance().Has(id)) return nullptr;
  const Ref<Object> object = Resources().InstanceObj(id, parent);
  const Ref<AnimalPawn> animal = object->Get<AnimalPawn>();
  // An object without an AnimalPawn is of no use here and is destroyed again at once, so that it
  // doesn't stay in the scene.
  if (!animal) return object->DestroyNow(), nullptr;
  // The position must be set before Init, which takes it as the first target. Otherwise the animal
  // would set off for the place where it was created.
  object->SetPosition(position);
  animal->Init();
  const Ref<BaseScene> scene = animal->Scene();
  animal->SetOwningSceneIsShow(!scene || scene->IsShow());
  return animal;
}

std::string AnimalPawn::AnimalName() const { return GText::GetLocalizeText(_animalName); }

void AnimalPawn::Init() {
  _targetPos = Host().Position();
  _isMale = Random::Real() > 0.5f;
  if (const ItemConfig* row = ItemConfig::GetData(_releventItemId)) _animalName = row->textName;
  // Without a clock the animal still works, but doesn't age or grow hungry by it. The handlers
  // hold a bare pointer to the animal, so OnRemove has to take them off again.
  if (ClockManager::instance) {
    G_Time& time = Clock();
    time.dayUpdate.Set(this, [this] { OnNewDay(); });
    time.hourUpdate.Set(this, [this] { OnNewHour(); });
    time.minuteUpdate.Set(this, [this] { OnNewMinute(); });
  }
  _goalAgent = Host().Get<GoalAgent>();
  if (_goalAgent) _goalAgent->Init();
  // Keeps the starting blood as a measure; the alert goal compares the present blood with it.
  _intBloodCopy = _intBlood;
}

void AnimalPawn::OnRemove() {
  if (!ClockManager::instance) return;
  G_Time& time = Clock();
  for (Event<>* event : {&time.dayUpdate, &time.hourUpdate, &time.minuteUpdate}) event->RemoveAll(this);
}

Ref<BaseScene> AnimalPawn::Scene() const { return Host().GetAbove<BaseScene>(); }

std::string AnimalPawn::GetTextureItemId() const {
  const ItemConfig* row = ItemConfig::GetData(_releventItemId);
  return row ? row->texturePath : "";
}

// How it feels

void AnimalPawn::SetIsMature(bool isMature) {
  // Only the step from young to grown counts, so a repeated call doesn't double the stomach again.
  // Loading writes the field directly and doesn't pass through here.
  if (std::exchange(_isMature, isMature) != isMature && isMature) OnBecomeMature();
}

void AnimalPawn::OnBecomeMature() {
  _val_hungry.SetMaxVal(_val_hungry.MaxVal() * 2);
  updateBodyList();
}

void AnimalPawn::SetHasBeenCaress(bool isCaredFor) {
  _hasBeenCaress = isCaredFor;
  // Care starts the countdown of hours again; taking the flag away leaves the counter as it is.
  if (isCaredFor) _thisLastCaressHour = _caressContainsHours;
}

void AnimalPawn::SetNeedSleep(bool needs) {
  _needSleep = needs;
  // The agent gets its own copy under this key, so the flag should be changed only through this
  // method.
  if (_goalAgent) _goalAgent->SetBlackBoard("need_sleep", needs);
}

void AnimalPawn::SetIsInSleep(bool sleeps) {
  _isInSleep = sleeps;
  SetThisActState(sleeps ? ActiveState::Sleep : ActiveState::Normal);
}

void AnimalPawn::SetThisActState(ActiveState state) {
  // Only a real change starts the animation, or repeated calls would begin it again and again.
  if (std::exchange(_thisActiveState, state) != state) OnUpdateAnimation();
}

void AnimalPawn::OnNewDay() {
  SetHasBeenCaress(true);
  // The sum is made in 64 bits, so that adding a day to the highest 32-bit value doesn't overflow
  // before Wrap32 gets it.
  _lifeDayCount = Wrap32(int64_t{_lifeDayCount} + 1);
}

void AnimalPawn::updateWantSleep() {
  const ClockManager& clock = *ClockManager::instance;
  const float draw = Random::Real();
  // Midnight is tested first and gives 90%. Otherwise the laziness is scaled by the time of day:
  // with 0.5 the chance is 0.75 at night, 0.2 in the morning and 0.6 at other times.
  _wantSleep = clock.IsMidNight() ? draw > 0.1f
                                  : draw < _lazyRatio * (clock.IsNight()     ? 1.5f
                                                         : clock.IsMorning() ? 0.4f
                                                                             : 1.2f);
}

void AnimalPawn::PassHour() {
  // The flag falls when the counter drops below zero, not at zero: a counter of 2 lasts through
  // two calls and ends with the third.
  if (_hasBeenCaress && (_thisLastCaressHour -= 1) < 0) SetHasBeenCaress(false);
  // The loss is a share of the maximum, so a full stomach lasts 48 hours at every size. With a
  // maximum of 96 it loses 2 an hour.
  _val_hungry.AddVal(-_val_hungry.MaxVal() / kHoursUntilEmpty);
}

bool AnimalPawn::OnEatFeed(const BegItem& item) {
  // False means that nothing was eaten and the caller must keep the item. After true, it is up to
  // the caller to remove it, as EatFromBag does.
  if (_isInEating || !IsFeed(item)) return false;
  _isInEating = true;
  for (const char* key : {"animal_baoshi", "baoshi"})
    if (const float* gain = item._add_property.Find(key)) _val_hungry.AddVal(*gain);
  SetThisActState(ActiveState::Eat);
  stopMovement();
  // The goals rest during the meal, or they would send the animal away while it eats. The sequence
  // below must wake them again.
  if (_goalAgent) _goalAgent->SetIsInPause(true);
  Sequence().Wait(kEatSeconds).Call(this, [this] {
    // A sleeping animal can be fed as well, so it goes back to sleep instead of to normal.
    SetThisActState(_isInSleep ? ActiveState::Sleep : ActiveState::Normal);
    if (_goalAgent) _goalAgent->SetIsInPause(false);
    _isInEating = false;
  });
  return true;
}

void AnimalPawn::SetIntBlood(float value) {
  _intBlood = value;
  if (_intBlood <= 0) OnDead();
}

bool AnimalPawn::BeAttacked(float attackVal, bool isSpecialAttack) {
  SetIntBlood(_intBlood - attackVal * (isSpecialAttack ? 2.f : 1.f));
  return true;
}

void AnimalPawn::OnDead() {
  // Further hits on a dead animal come here again; without this test they would report the death
  // and plan the removal twice.
  if (_isDead) return;
  if (_body) _body->CrossFadeInFixedTime("Dead", 0.1f);
  // From now on ShowMovement and OnUpdateAnimation do nothing, so they can't replace the "Dead"
  // animation started above.
  _isDead = true;
  OnRemove();
  Sequence().Wait(_deadWaitTime + 0.1f).Call(this, [this] { Resources().DestoryInstanceObj(Host()); });
  Send(MESSAGE_TYPE::ON_ANIMAL_DEAD, {_releventItemId});
}

// Each frame

void AnimalPawn::OnFrame() {
  // In a hidden scene the animal neither plans nor walks, but the clock events still reach it, so
  // it goes on getting hungry.
  if (!_owningSceneIsShow || _isDead) return;
  if (_isInDialog) stopMovement();  // it stands still while the player talks to it
  const float seconds = Time::instance().Frame();
  // Goals run only while the animal is shown. Walk below runs regardless, so an unseen animal
  // still finishes the way to its last target.
  if (_selfIsShow && _goalAgent && !_isInDialog) _goalAgent->Tick(seconds);
  UpdateShow();
  Walk(seconds);
}

void AnimalPawn::UpdateShow() {
  const Ref<PlayerController> player =
      PawnManager::instance ? PawnManager::instance->MainController() : nullptr;
  const Vec2 way = player ? Vec2(player->Host().Position() - Host().Position()) : Vec2();
  // Sideways it is enough to be near the player or near the camera's view, whichever is closer.
  // The height is compared with the player's alone.
  const float aside = std::min(std::abs(way.x), NCamera::FromView(Host().Position().x));
  SetSelfIsShow(aside <= kSeenFrom && std::abs(way.y) <= kSeenFrom);
  const bool isNear = std::abs(way.x) < 0.2f && std::abs(way.y) < 2;
  // The exchange stands first so that the flag is updated in each frame. OnPlayerPass is then
  // called once on coming near, not for as long as the player stays.
  if (!std::exchange(_isNearPlayer, isNear) && isNear) OnPlayerPass();
}

bool AnimalPawn::CheckIsArriveTarget() const {
  return Length(_targetPos - Vec2(Host().Position())) < kArrived;
}

void AnimalPawn::stopMovement() {
  // The target must move here too; clearing the speed alone would let Walk set off again in the
  // next frame.
  _targetPos = Host().Position();
  _velocity = {};
}

void AnimalPawn::Walk(float seconds) {
  // A hook comes before all other movement: the animal follows it at up to 50 units a second,
  // whatever its target or space.
  if (_targetHook) {
    Host().SetPosition(Approach(Host().Position(), _targetHook->Position(), seconds * 50));
  } else if (CheckIsArriveTarget() || !_activeSpace) {
    _velocity = {};
  } else {
    if (dynamic_cast<GroundActiveSpace*>(_activeSpace.Get()))
      WalkOnGround(seconds);
    else
      Swim(seconds);
    Host().SetRotation(_activeSpace->GetPointRotation(Host().Position()));
  }
  // Almost standing still, it keeps its direction; tiny speeds around zero would make it flip back
  // and forth.
  if (std::abs(_velocity.x) > kStill) Face(_velocity.x < 0);
  const bool walks = Length(_velocity) > kStill;
  if (std::exchange(_isInWalking, walks) != walks) ShowMovement();
}

void AnimalPawn::SetTargetHook(Ref<Object> hook) {
  _targetHook = hook;
  // Being hooked doesn't change _isInWalking, so Walk wouldn't start the new animation by itself.
  ShowMovement();
}

void AnimalPawn::Face(bool isLeft) {
  if (std::exchange(_isleft, isLeft) == isLeft) return;
  const Vec2 scale = Host().LocalScale();
  // A positive scale looks left. The absolute value keeps the size and makes the result
  // independent of the sign it had.
  Host().SetLocalScale({std::abs(scale.x) * (_isleft ? 1.f : -1.f), scale.y});
}

void AnimalPawn::WalkOnGround(float seconds) {
  // The cast is unchecked and relies on Walk, which calls this only after testing the type of the
  // space.
  const auto& ground = static_cast<const GroundActiveSpace&>(*_activeSpace);
  const float from = ground.GetRatioByPos(Host().Position()), to = ground.GetRatioByPos(_targetPos);
  float ratio = from, speed = 0;
  if (_isAverageSpeed) {
    const float step = Speed() * seconds / ground.TotalEdgeLength();
    // The step is a share of the ground's length and can't go past the target. With speed 2, 0.5
    // seconds and a length of 100 it is 0.01: from 0.30 towards 0.50 it reaches 0.31.
    ratio = std::clamp(to, from - step, from + step);
    speed = from < to ? Speed() : from > to ? -Speed() : 0;
  } else {
    ratio = SmoothDamp(from, to, speed, 3 / Speed(), seconds);
    // SmoothDamp worked with shares of the ground here; the length turns the speed into world
    // units, which the limits in Walk expect.
    speed *= ground.TotalEdgeLength();
  }
  Host().SetPosition(Vec3(ground.GetPosByRatio(ratio)));
  _velocity = {speed, 0};
}

void AnimalPawn::Swim(float seconds) {
  const Vec2 from = Host().Position();
  const float smoothing = 3 / Speed();
  // The speed is carried over in _velocity from frame to frame, which makes the start and the stop
  // soft. A Speed() of 2 gives a smoothing time of 1.5 seconds.
  const Vec2 to{SmoothDamp(from.x, _targetPos.x, _velocity.x, smoothing, seconds),
                SmoothDamp(from.y, _targetPos.y, _velocity.y, smoothing, seconds)};
  // The smoothed point can lie outside the space, so it is brought back in before it is used.
  Host().SetPosition(Vec3(_activeSpace->GetPointInSpaceRange(to)));
}

void AnimalPawn::UpdateActiveSpace() {
  const Ref<BaseScene> scene = Scene();
  // A space that is already set stays; the ground of the scene is only the fallback.
  if (_activeSpace || !scene || !scene->Ground()) return;
  _activeSpace = scene->Ground();
  Host().SetPosition(Vec3(_activeSpace->GetPointInSpaceRange(Host().Position())));
  // The old target belongs to the place before the move onto the ground, so it is given up.
  stopMovement();
}

// Its body

void AnimalPawn::SetOwningSceneIsShow(bool isShown) {
  _owningSceneIsShow = isShown;
  if (isShown) return;
  // OnFrame returns early in a hidden scene and would never remove the body, so it happens here.
  // When the scene is shown again, UpdateShow makes a new one if the player is near.
  SetSelfIsShow(false);
  _isNearPlayer = false;
}

void AnimalPawn::SetSelfIsShow(bool isShown) {
  if (std::exchange(_selfIsShow, isShown) == isShown) return;
  // The field is cleared before the body is destroyed, so nothing reaches the old body through it
  // any more.
  if (_body) std::exchange(_body, nullptr)->Host().Destroy();
  const Ref<Object> body =
      isShown ? Templates::instance().Create("body_" + Host().Get<ResourceTag>()->RES_ID, Host()) : nullptr;
  if (!body) return;
  _body = body->Get<AnimalItemBody>();
  // The link must be in place before OnGenerateBody, since the body passes touches on and chooses
  // its sounds through it.
  _body->_setAnimalPawn = this;
  // What the old body had detected no longer counts; the new one reports its own finds.
  _detectedObjList.clear();
  OnGenerateBody();
}

void AnimalPawn::OnGenerateBody() {
  if (const Ref<SceneDector> eyes = _body->Host().GetBelow<SceneDector>())
    eyes->OnDectoredObjChanged.Set(this, [this](Ref<Object> obj, bool isAdd) {
      if (obj) OnDetectedNewObj(obj, isAdd);
    });
  // A change of look can replace the animator, as in ChickAnimalBody::ShowLook, so the animation
  // is started after it.
  updateBodyList();
  OnUpdateAnimation();
}

void AnimalPawn::UpdateBodyPos() {
  if (!_body || !_body->FootPos()) return;
  // Lifts the body until its foot is level with the pawn's own position. With the pawn at 2 and
  // the foot at 1.5, it rises by 0.5; a second call changes nothing.
  const float rise = Host().Position().y - _body->FootPos()->Position().y;
  _body->Host().SetPosition(_body->Host().Position() + Vec3(0, rise));
}

void AnimalPawn::ShowMovement() {
  if (_body && !_isDead)
    _body->CrossFadeInFixedTime(_targetHook ? "hooked" : _isInWalking ? "walk" : "idle", 0.2f);
}

void AnimalPawn::OnUpdateAnimation() {
  if (!_body || _isDead) return;
  // The order must match the values of ActiveState, which serve as the index. These states play on
  // layer 1, apart from the walking and standing that ShowMovement starts.
  constexpr const char* kStates[] = {"none", "sleep", "eat", "produce"};
  _body->CrossFadeInFixedTime(kStates[static_cast<int>(_thisActiveState)], 0.1f, 1);
  ShowMovement();
  // Inactive parts must be included: the lids are switched off while the animal is awake and
  // couldn't be found again for sleep.
  for (const Ref<SpriteRenderer>& part : _body->Host().AllBelow<SpriteRenderer>(Inactive::Include))
    if (part->Host().Name() == "lids") part->Host().SetActive(_thisActiveState == ActiveState::Sleep);
}

void AnimalPawn::ShowDialogCloud(DialogType kind, std::string_view text, float seconds) {
  if (const Ref<DialogCloud> cloud = _body ? _body->Host().GetBelow<DialogCloud>(Inactive::Include) : nullptr)
    cloud->Show(kind, seconds, text);
}

void AnimalPawn::PlayShout() {
  if (_body) _body->PlayShout();
}

// Strokes go past those that aren't wild.
void AnimalPawn::OnResponse(Ref<Object> other) {
  // A reason that the tool already has is kept, so the first one is what counts.
  if (const Ref<HI_Tool> tool = other->Get<HI_Tool>(); tool && tool->_whyInVain.empty())
    tool->_whyInVain = "它是家养的，别用工具碰它";
}

void AnimalPawn::OnDetectedNewObj(Ref<Object> obj, bool isAdd) {
  // Removes lost references and the object itself, so that a second report doesn't enter it twice.
  std::erase_if(_detectedObjList, [&](const Ref<Object>& known) { return !known || known == obj; });
  if (isAdd && obj->GetAbove<PlayerController>()) _detectedObjList.push_back(obj);
  // Leaving clears the entrance only if it is the one remembered. After entering A and then B,
  // leaving A keeps B.
  if (const Ref<SceneEntrance> door = obj->Get<SceneEntrance>(); door && (isAdd || door == _tentrance))
    _tentrance = isAdd ? door : nullptr;
}

// Talking with the player

CommonOption AnimalPawn::InteractOption() {
  return {AnimalName(), [self = Ref<AnimalPawn>(this)] {
            // The option can be chosen after the animal is gone or has become unavailable, so both
            // are tested again at that moment.
            if (self && self->CanInteract()) self->OnInteract();
          }};
}

void AnimalPawn::Caress() {
  ShowDialogCloud(DialogType::AIXIN_, "", 2);
  SetHasBeenCaress(true);
}

void AnimalPawn::Talk(std::string_view pageId, const std::string& text,
                      const std::vector<CommonOption>& answers) {
  FeatureDialogManager& dialogs = Dialogs();
  // A copy is needed because the text and the answers are changed below; they would otherwise stay
  // in the shared page and pile up with each talk.
  const auto page = dialogs.GetRandomFeatureDialog(pageId, /*autoAddSelection=*/true)->GetCopy();
  page->content = text.empty() ? GText::GFormat(page->content, {AnimalName()}) : text;
  for (CommonOption answer : answers) {
    if (answer.optionCallback)
      answer.optionCallback = [self = Ref<AnimalPawn>(this), act = answer.optionCallback] {
        // An answer may be given after the animal has died or vanished; then it does nothing.
        if (self && !self->IsDead()) act();
      };
    page->selection_list.push_back(talk::Option(answer));
  }
  if (!answers.empty())
    InGameManager::instance->PawnDialogMgr().OnMainPlayerInvokeDialog(Ref<DialogableTarget>(this));
  dialogs.InvokeDownDialog(page, AnimalName(), Player());
}

void AnimalPawn::ChooseFood(std::function<void(const std::shared_ptr<BegItem>&, int)> feed) {
  CommonUIUtils::ShowSelectItem(
      MainBag(), nullptr,
      [](int number, Ref<GText> caption) { caption->SetText(GText::GFormat("投喂{0}个", {number})); },
      [self = Ref<AnimalPawn>(this), feed = std::move(feed)](std::shared_ptr<BegItem> food, int number) {
        if (self && food) feed(food, number);
      },
      /*canSetNumber=*/true, /*isSale=*/false,
      [](const std::shared_ptr<BegItem>& item) { return !IsFeed(*item); });
}

bool AnimalPawn::EatFromBag(const std::shared_ptr<BegItem>& food, int number) {
  // At most one meal starts, whatever the number.
  const bool eats = number > 0 && OnEatFeed(*food);
  if (eats) MainBag()->DeleteItem(food);
  // Tells the player that not everything was taken. Choosing 3 gives one meal and the message;
  // choosing 1 gives the message only if the animal was already eating.
  if (_isInEating && number > (eats ? 1 : 0))
    CommonUIUtils::AddQuickMsg(GText::GFormat("{0}正在吃呢", {AnimalName()}), 3);
  return eats;
}

// Saving

void AnimalPawn::DescribeSave(SaveFields fields) {
  // The keys are part of saved games, so renaming one loses the values stored under it.
  fields.Write("relevent_item_id", _releventItemId);
  fields("int_blood", _intBlood);
  fields("is_dead", _isDead);
  fields("is_male", _isMale);
  fields("life_day", _lifeDayCount);
  fields("mature_day", _matureDayCount, 1);
  fields("is_mature", _isMature);
  fields("animal_name", _animalName);
  fields("has_been_caress", _hasBeenCaress);
  fields("star_level", star_level);
  fields("caress_last_hour", _thisLastCaressHour);
  fields("val_hungry", _val_hungry);
}

Json AnimalPawn::ArchiveSave() {
  Json record = ArchiveInterface::ArchiveSave();
  record["pos"] = DataTranslateTool::VecToJson(Host().Position());
  return record;
}

void AnimalPawn::ArchiveLoad(const Json& json) {
  ArchiveInterface::ArchiveLoad(json);
  if (json.Has("pos")) Host().SetPosition(DataTranslateTool::JsonToVec(json["pos"]));
  // Must follow the new position, or the animal would walk back to its place before loading. The
  // body is updated as well, because the loaded maturity bypassed SetIsMature.
  stopMovement();
  updateBodyList();
}

void AnimalPawn::Describe(Fields& fields) {
  FIELDS(_releventItemId, _animalType, _speed, _isAverageSpeed, _val_hungry, _intBlood, _deadWaitTime,
         _matureDayCount, _lazyRatio, _canInteract, _showAnimalTitle, star_level);
  fields.Read("SelfIsShow", [this] { return _selfIsShow; });
  fields.Read("_happy_val", [this] { return _happy_val; });
  fields.Read("IsInSleep", [this] { return _isInSleep; });
}

}  // namespace seaside
