/*
 * Festive things that work once: a television that gives a present for an advert, a hidden
 * blessing to collect, and firecrackers. The television relies on a counter in AdManager, the
 * other two on a flag that is set before anything else happens. A firecracker is lit by hand or by
 * an ExplosionObj that enters its trigger, so one blast can set off the next.
 */
#include "homes/festive/NewYearObjects.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/save/ArchiveManager.h"
#include "dialog/Talk.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"
#include "front/AdManager.h"
#include "homes/Uses.h"
#include "items/Giving.h"
#include "player/NCamera.h"
#include "player/placing/UsePlaceItem.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_NewYearTV);
REGISTER_COMPONENT(SII_Wufu);
REGISTER_COMPONENT(Firecrackers);
REGISTER_COMPONENT(ExplosionObj);

std::shared_ptr<AdManager> Adverts() { return TotalGameManager::instance->TAdManager(); }

void GiveEnvelope() {
  // Counted here and not when the advert starts, so a failed one does not use up the day's
  // envelope.
  ++Adverts()->_day_watch_newyearTv_count;
  talk::Say("新年小电视", "恭喜您获得<color=red>新年利是</color>,欢迎明天再来！");
  GivePresent("li_shi");
}

}  // namespace

void SII_NewYearTV::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  if (Adverts() && Adverts()->_day_watch_newyearTv_count > 0)
    return CommonUIUtils::AddQuickMsg("今天已经看过啦，请明天再来吧。");
  // The Ref goes along as the owner, so no envelope is given if the television is gone when the
  // advert ends.
  const auto watch = [tv = Ref(this)] { uses::WatchAdvert(tv, GiveEnvelope); };
  talk::Say(GetTxtName(),
            "新年大吉！万事如意！恭喜发财！红包送你！\n现在播放一段广告视频即可获得新年利是！(每日限一次)",
            {{"来一段！", watch}, {"算了", nullptr}});
}

void SII_Wufu::OnWake() { SetThisIdx(Random::Int(0, static_cast<int>(_item_id_list.size()))); }

// The index serves both lists, so ids and objects must be in the same order. An index without an
// object hides them all, and SetItemId throws if there is no id for it. A later call replaces the
// random choice of OnWake.
void SII_Wufu::SetThisIdx(int index) {
  _thisIdx = index;
  for (size_t i = 0; i < _item_obj_list.size(); ++i)
    _item_obj_list[i]->SetActive(static_cast<int>(i) == index);
}

void SII_Wufu::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  // Tests and sets the flag in one step, so a second selection cannot give the present twice.
  if (std::exchange(_hasOpend, true)) return;
  CommonUIUtils::AddQuickMsg("恭喜您发现了五福！");
  GivePresent(SetItemId());
  uses::PlaySmallBell();
  InGameManager::instance->IngameTownActivityMgr().OnUseWufu(this);
  Resources().DestoryInstanceObj(Ref<Object>(Host()));
  // Comes last, when the present has been given and the activity has been told.
  ArchiveManager::instance->HourCache();
}

void SII_Wufu::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_item_obj_list);
}

bool Firecrackers::CanInteracted(Ref<PawnController> pawn) {
  return !_hasPlayed && SceneInteractItem::CanInteracted(pawn);
}

void Firecrackers::OnTriggerEnter(Collider&, Collider& other) {
  // A firecracker whose object has a UsePlaceItem ignores explosions; lighting it by hand does not
  // look at that.
  if (other.Host().Get<ExplosionObj>() && !Host().Get<UsePlaceItem>()) InvokePlay(/*isFuseShort=*/true);
}

void Firecrackers::InvokePlay(bool isFuseShort) {
  if (std::exchange(_hasPlayed, true)) return;
  SetEnableArchive(false);  // else a save made meanwhile would bring it back whole
  _animator->SetTrigger("is_play");
  // Lit by hand, it bangs after 2 seconds, the explosion is switched off at 2.1 and the object is
  // removed at 8.1. With the short fuse these times are 0.8, 0.9 and 6.9.
  Sequence()
      .Wait(isFuseShort ? 0.8f : 2)
      .Call(this, [this] { Bang(); })
      .Wait(0.1f)
      .Call(this, [this] { _explosion_invoker->SetActive(false); })
      .Wait(6)
      .Call(this, [this] { Resources().DestoryInstanceObj(Ref<Object>(Host())); });
}

// Switches the explosion on but not off: that is the next step of the sequence in InvokePlay,
// which therefore has to follow.
void Firecrackers::Bang() {
  _look->SetActive(false);
  _animator->SetEnabled(false);  // it would light the fuse again
  _spark_yinxian->SetActive(false);
  _explosion_invoker->SetActive(true);
  Resources().InstanceObj(_spark_res_id, _spark_point);
  if (NCamera::instance) NCamera::instance->PlayShake(0.2f, 0.2f);
  PlaySound(Random::OneOf(_clip_list), 1);
}

void Firecrackers::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_animator, _look, _explosion_invoker, _spark_res_id, _spark_point, _spark_yinxian, _clip_list);
  fields.Read("_hasPlayed", [this] { return _hasPlayed; });
}

void ExplosionObj::Describe(Fields& fields) { FIELDS(_attackVal); }

}  // namespace seaside
