/*
 * Passes a seen or unseen state on to another object. SetIsSeen stores the state and calls a
 * virtual hook, which by default runs Show on the target. OnStart can send the stored state once,
 * at once or after a short wait.
 */
#include "world/objects/SeeShowItem.h"

#include "engine/scene/Fields.h"
#include "engine/time/Sequence.h"

namespace seaside {

REGISTER_COMPONENT(SeeShowItem);

void SeeShowItem::SetIsSeen(bool isSeen) {
  _isSeen = isSeen;
  if (isSeen)
    onSeen();
  else
    onUnSeen();
}

void SeeShowItem::Show(bool isShown) {
  if (_see_show_obj) {
    // A target with the interface reacts by itself: the return skips SetActive, so it is never
    // switched off here.
    if (const Ref<SeeShowItemInterface> told = _see_show_obj->Get<SeeShowItemInterface>())
      return isShown ? told->OnSeen() : told->OnUnSeen();
    _see_show_obj->SetActive(isShown);
  }
  event_updateSeenStatus();
}

void SeeShowItem::OnStart() {
  if (!_startCallSeenCallback) return;
  if (_waitSecondsToStartCallSeenCallBack <= 0) return SetIsSeen(_isSeen);
  Sequence().Wait(0.1f).Call(this, [this] { SetIsSeen(_isSeen); });
}

void SeeShowItem::Describe(Fields& fields) {
  FIELDS(_see_show_obj, _isSeen, _startCallSeenCallback, _waitSecondsToStartCallSeenCallBack);
}

}  // namespace seaside
