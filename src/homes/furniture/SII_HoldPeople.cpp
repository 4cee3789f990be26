/*
 * Holds a character on a piece of furniture and puts it back on the ground afterwards. ToHoldPawn
 * notes the character's parent, calls the OnHoldPawn hook, and lets Park pose it and freeze its
 * body; UnHoldPawn restores the parent, calls SetDown to find the ground, and ends with
 * OnUnHoldPawn. Seat and character know each other through _holdPawn and HoldPeopleItem, and a
 * release has to clear both. Derived classes use the hooks for animation and music, while
 * SII_Chair queues an activity instead of holding anyone.
 */
#include "homes/furniture/SII_HoldPeople.h"

#include "characters/Pawn.h"
#include "characters/PawnActivity.h"
#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/audio/BGMManager.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/draw/Drawable.h"
#include "engine/physics/Body.h"
#include "engine/scene/Fields.h"
#include "homes/Uses.h"
#include "items/bags/BegItem.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_HoldPeople);
REGISTER_COMPONENT(SII_LongChair);
REGISTER_COMPONENT(SII_MidAutumnCushion);
REGISTER_COMPONENT(SII_BookDesk);
REGISTER_COMPONENT(SII_Gangqin);
REGISTER_COMPONENT(SII_Chair);

constexpr float kGroundReach = 0.5f, kDropHeight = 0.15f;
// The sorting order of townspeople on a seat: a passing bus hides them as it hides the seat, a food cart
// doesn't.
constexpr int kBehindTheBus = 87;

// The piece of music has the id of the score.
bool IsPianoScore(const BegItem& item) {
  return item.CheckHasTag("shu_ji") && !item.CheckHasTag("guitar_score") &&
         Sounds::instance().Has(item.itemId);
}

void TellOptionsChanged() { Send(MESSAGE_TYPE::PLAYER_HANDED_ITEM_CHANGED); }

// Also turns an angler, and the body of a hidden character: once held, it no longer turns.
void Face(PawnController& pawn, bool isLeft) {
  const bool isLocked = pawn.LockIsLeft();
  pawn.SetLockIsLeft(false);
  pawn.SetIsLeft(isLeft);
  pawn.OwnerPawn()->SetIsLeft(isLeft);
  pawn.SetLockIsLeft(isLocked);
}

}  // namespace

SII_HoldPeople::SeatAttachment SII_HoldPeople::SeatAttachment::Of(const Object& rider) {
  return {rider.Parent(), rider.LocalRotation(), rider.LocalScale()};
}

void SII_HoldPeople::SeatAttachment::Restore(Object& rider) const {
  // The parent comes first, since the rotation and scale are relative to it. A character that had
  // no parent goes under the PawnManager.
  rider.SetParent(preParent ? preParent : Ref<Object>(PawnManager::instance->Host()));
  rider.SetLocalRotation(preRotation);
  rider.SetLocalScale(preLocalScale);
}

Vec3 SII_HoldPeople::HoldPos() const {
  // The offset is mirrored for a left-facing seat: at x 10 with an offset of 0.4 the sitter is at
  // 10.4, or at 9.6 facing left.
  return Host().Position() + Vec3(HoldIsLeft() ? -_holdDeltaPos.x : _holdDeltaPos.x, _holdDeltaPos.y);
}

void SII_HoldPeople::HoldPeopleComputeDeltaPos(const Object& point) {
  // HoldPos mirrors this offset, so `point` must lie where it does on the right-facing seat.
  _holdDeltaPos = point.Position() - Host().Position();
}

void SII_HoldPeople::ToHoldPawn(Ref<PawnController> pawn) {
  if (_holdPawn || !pawn) return;
  pawn->CheckAndUnHoldItem();  // else the seat before would put it down after this one has taken it
  _holdPawn = pawn;
  // Read before the SetParent below changes it; Park likewise notes the position before the
  // character is moved.
  _attachment = SeatAttachment::Of(pawn->Host());
  OnHoldPawn(pawn);
  _backup = Park(*pawn);
  pawn->Host().SetPosition(HoldPos());
  // The target becomes the seat itself, which SetDown later reads as having nowhere to go.
  pawn->SetTargetPos(HoldPos());
  if (_setParent) pawn->Host().SetParent(Host());
}

void SII_HoldPeople::UnHoldPawn(Ref<PawnController>) {
  // The member is cleared first: letting go below may lead back here, and that call then finds no
  // sitter and returns. The parameter is ignored, so callers may pass null.
  const Ref<PawnController> pawn = std::exchange(_holdPawn, nullptr);
  if (!pawn) return;
  if (pawn->HoldPeopleItem().Get() == this) pawn->CheckAndUnHoldItem();
  if (_setParent) _attachment.Restore(pawn->Host());
  SetDown(*pawn, _backup);
  OnUnHoldPawn(pawn);
}

void SII_HoldPeople::SeatAgain(Ref<PawnController> pawn, Vec3 seatPos) {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetPointScene(seatPos);
  // Gives up if the character is more than 2 away from seatPos. Otherwise the first seat within
  // 0.05 of it that keeps this sitter is used; if that one is taken, ToHoldPawn does nothing.
  if (!scene || Length(Vec2(pawn->Host().Position() - seatPos)) > 2) return;
  for (const Ref<SII_HoldPeople>& seat : scene->Host().AllBelow<SII_HoldPeople>())
    if (seat->KeepsSitter(*pawn) && Length(Vec2(seat->Host().Position() - seatPos)) < 0.05f)
      return seat->ToHoldPawn(pawn);
}

SII_HoldPeople::HoldBackup SII_HoldPeople::Park(PawnController& pawn) {
  SortingGroup& group = *pawn.Host().Get<SortingGroup>();
  Body& body = *pawn.Host().Get<Body>();
  // Noted before gravity is cut below, otherwise SetDown would restore 0 and the character would
  // float.
  const HoldBackup backup{pawn.Host().Position(), body.GravityScale()};
  // Three cases: a seat with _changeSOrder puts the sitter at its own order plus _sorderDelta,
  // else townspeople get kBehindTheBus and the player keeps the present order.
  if (_changeSOrder)
    group.SetSortingOrder(SOrder() + _sorderDelta);
  else if (!PawnManager::instance->CheckIsPlayer(&pawn))
    group.SetSortingOrder(kBehindTheBus);
  // Before SetHoldPeopleItem: a held character neither turns nor changes its pose.
  Face(pawn, HoldIsLeft());
  pawn.SetPState(_holdPState);
  pawn.SetHoldPeopleItem(this);
  body.SetGravityScale(0);
  body.SetVelocity({});
  body.Freeze(/*position=*/true, /*rotation=*/true);
  return backup;
}

void SII_HoldPeople::SetDown(PawnController& pawn, const HoldBackup& backup) {
  // Measured before the move: a target within 0.1 of the character's x counts as the one
  // ToHoldPawn set. Any other is a walk ordered meanwhile, which the last line of this method
  // leaves alone.
  const bool hadNowhereToGo = std::abs(pawn.TargetPos().x - pawn.Host().Position().x) <= 0.1f;
  pawn.SetStandingOrder(pawn.StandingOrder());
  pawn.Host().SetPosition(Vec3(Host().Position().x, backup.prePos.y, backup.prePos.z));
  Face(pawn, pawn.IsLeft());
  pawn.SetPState(PawnState::Idle);
  Body& body = *pawn.Host().Get<Body>();
  body.SetGravityScale(backup.gravityScale);
  body.Freeze(/*position=*/false, /*rotation=*/true);

  // Read after the move, so the search starts at the seat's x and the former height.
  Vec2 foot = pawn.FootPos()->Position();
  Ref<GroundActiveSpace> ground;
  if (const Ref<BaseScene> scene = Host().GetAbove<BaseScene>())
    // Whoever came from another height stands where the seat does.
    if (!scene->GetPosInGroundActiveSpace(foot, foot, ground, kGroundReach))
      scene->GetPosInGroundActiveSpace(Vec2(Host().Position()), foot, ground, kGroundReach);
  // The feet end 0.15 above the ground, at 2.15 for ground at 2, and the restored gravity does the
  // rest.
  pawn.SetWorldPosBySetFootPos(foot.x, foot.y + kDropHeight);
  if (hadNowhereToGo) pawn.SetTargetPos(pawn.Host().Position());
}

// ToHoldPawn calls this before Park, so the message waits until the character is really held. On
// release the character is already down, and the message goes out at once.
void SII_HoldPeople::OnHoldPawn(Ref<PawnController>) { Sequence().Wait(0.2f).Call(this, TellOptionsChanged); }
void SII_HoldPeople::OnUnHoldPawn(Ref<PawnController>) { TellOptionsChanged(); }

void SII_HoldPeople::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) {
  const auto use = [this, pawn] {
    if (_holdPState == PawnState::Sleep) CommonUIUtils::AddQuickMsg("躺着歇歇脚，想睡觉得回家上床");
    ToHoldPawn(pawn);
    PlaySound("sit_down");
  };
  _sceneInteractOptionList = {CommonOption(_optionName, While(this, use))};
}

bool SII_HoldPeople::CanInteracted(Ref<PawnController> pawn) {
  // A character held by another seat is refused, too.
  return SceneInteractItem::CanInteracted(pawn) && !_holdPawn && !pawn->HoldPeopleItem();
}

const char* SII_HoldPeople::MoveRefusal(Ref<PawnController> pawn) {
  return _holdPawn ? kInUse : SceneInteractItem::MoveRefusal(pawn);
}

void SII_HoldPeople::OnRemovePlaced() {
  // Done before the base class removes the seat, since SetDown still needs its position and scene.
  UnHoldPawn(nullptr);
  SceneInteractItem::OnRemovePlaced();
}

void SII_HoldPeople::OnMoveFinished(Vec3) { UnHoldPawn(nullptr); }

void SII_HoldPeople::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_holdPState, _isSeat, _changeSOrder, _sorderDelta, _holdDeltaPos, _optionName, _setParent);
  fields.Read("Sitter", [this] { return _holdPawn ? _holdPawn->_player->PlayerNameId() : ""; });
  fields.Read("IsTaken", [this] { return static_cast<bool>(_holdPawn); });
  fields.Call("Hold", [this](const Json& nameId) {
    ToHoldPawn(PawnManager::instance->GetPlayerByPeopleNameId(nameId.AsText())->Controller());
  });
}

// The simple ones

void SII_MidAutumnCushion::InitFunc() {
  SII_HoldPeople::InitFunc();
  // Speed 0 holds the animation still until someone sits down.
  Rewind(0);
}

void SII_MidAutumnCushion::OnHoldPawn(Ref<PawnController> pawn) {
  SII_HoldPeople::OnHoldPawn(pawn);
  Rewind(1);
}

void SII_MidAutumnCushion::OnUnHoldPawn(Ref<PawnController> pawn) {
  SII_HoldPeople::OnUnHoldPawn(pawn);
  Rewind(1);
}

void SII_MidAutumnCushion::Rewind(float speed) {
  const Ref<Animator> animator = Host().Get<Animator>();
  if (!animator || !animator->IsActive()) return;
  animator->SetSpeed(speed);
  animator->Play(animator->State());
  animator->Evaluate();
}

void SII_BookDesk::OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController> pawn) {
  _sceneInteractOptionList = {CommonOption("坐下", While(this, [this, pawn] { ToHoldPawn(pawn); })),
                              uses::Back()};
}

void SII_BookDesk::Describe(Fields& fields) {
  SII_HoldPeople::Describe(fields);
  FIELDS(_environment_add_ratio);
}

std::vector<CommonOption> SII_Gangqin::GetHoldPeopleItemOptions(Ref<PawnController>) {
  // The bag may call this after the piano is gone, hence the Ref that is tested first.
  const auto play = [piano = Ref(this)](const std::shared_ptr<BegItem>& sheet) {
    if (piano) piano->Play(sheet);
  };
  const auto isOther = [](const std::shared_ptr<BegItem>& item) { return !IsPianoScore(*item); };
  return {CommonOption(Word("play_1"), While(this, [=] {
                         uses::PickFromBag(play, isOther, "弹钢琴要有乐谱。东坡乐坊有卖");
                       }))};
}

void SII_Gangqin::Play(const std::shared_ptr<BegItem>& sheet) {
  if (!IsPianoScore(*sheet)) return CommonUIUtils::AddQuickMsg("只能演奏钢琴乐谱");
  // PlayPiano may refuse; asked before any sound is set, it leaves the strings as they were.
  if (!Player()->PlayPiano(sheet)) return;
  CommonUIUtils::AddQuickMsg("弹琴每小时消耗30点精力，起身走开就停下", 5);
  AudioSource& strings = *Host().Get<AudioSource>();
  strings.SetClip(Sounds::instance().Get(sheet->itemId));
  strings.SetLooping(true);
  BGMManager::instance->SetThisNearMusicSource(this);
}

bool SII_Gangqin::GetIsPlay() const {
  const Ref<AudioSource> sound = Host().Get<AudioSource>();
  return sound && sound->IsPlaying();
}

void SII_Gangqin::OnUnHoldPawn(Ref<PawnController> pawn) {
  SII_HoldPeople::OnUnHoldPawn(pawn);
  pawn->_player->StopPlayPiano();
  if (pawn->IsPlayer()) BGMManager::instance->SetThisNearMusicSource(nullptr);
}

void SII_Chair::InitFunc() {
  SceneInteractItem::InitFunc();
  // Worked out once and copied into the option, which therefore doesn't touch the chair when it
  // runs. The hero walks there, takes a direction and then sits, all as one activity group.
  const Vec2 point = Vec2(Host().Position()) + delta_pos;
  _sceneInteractOptionList = {
      {Word("sit_down"), [point] {
         const auto sitting = PawnActivity::Create({ActivityCell::ToPos(point.x, point.y, /*isRun=*/false),
                                                    ActivityCell::SetDirection(false),
                                                    ActivityCell::SetState(PawnState::SitDown, 1)});
         Hero().AddActGroup(std::make_shared<ActivityGroup>(sitting, Word("sit_down")));
       }}};
}

void SII_Chair::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(delta_pos);
}

}  // namespace seaside
