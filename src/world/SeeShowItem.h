#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Does something when the player gets to see it, and when it is out of sight again.
class SeeShowItem : public Component {
 public:
  bool IsSeen() const { return _isSeen; }
  void SetIsSeen(bool isSeen) {
    _isSeen = isSeen;
    isSeen ? OnSeen() : OnUnSeen();
  }

 protected:
  virtual void OnSeen() {}
  virtual void OnUnSeen() {}

 private:
  bool _isSeen = false;
};

}  // namespace seaside
