#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace seaside {

// What would rather be told of the player's sight than be switched on and off by it.
class SeeShowItemInterface {
 public:
  virtual ~SeeShowItemInterface() = default;
  virtual void OnSeen() = 0;
  virtual void OnUnSeen() = 0;
};

// Shows an object only while the player can see this one.
class SeeShowItem : public Component {
 public:
  Event<> event_updateSeenStatus;  // the object was shown or hidden

  Ref<Object> SeeShowObj() const { return _see_show_obj; }
  bool IsSeen() const { return _isSeen; }
  void SetIsSeen(bool isSeen);  // acts also when nothing changes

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
  float _waitSecondsToStartCallSeenCallBack = 0;  // any wait is a tenth of a second
};

}  // namespace seaside
