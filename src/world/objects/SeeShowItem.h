#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace seaside {

// A component that gets a call when the player starts or stops seeing it. Its object stays active all the
// time.
class SeeShowItemInterface {
 public:
  virtual ~SeeShowItemInterface() = default;
  virtual void OnSeen() = 0;
  virtual void OnUnSeen() = 0;
};

// Shows another object only while the player can see this one.
class SeeShowItem : public Component {
 public:
  Event<> event_updateSeenStatus;  // called after the object was shown or hidden

  Ref<Object> SeeShowObj() const { return _see_show_obj; }
  bool IsSeen() const { return _isSeen; }
  void SetIsSeen(bool isSeen);  // acts even if the value stays the same

  void Describe(Fields& fields) override;
  void OnStart() override;

 protected:
  virtual void onSeen() { Show(true); }
  virtual void onUnSeen() { Show(false); }

 private:
  void Show(bool isShown);

  Ref<Object> _see_show_obj;
  bool _isSeen = false;
  bool _startCallSeenCallback = false;
  float _waitSecondsToStartCallSeenCallBack = 0;  // any value above 0 waits a tenth of a second
};

}  // namespace seaside
