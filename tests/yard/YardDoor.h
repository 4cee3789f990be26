#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// Opens for whoever stands before it.
class YardDoor : public Component {
 public:
  bool IsOpen() const { return _visitors > 0; }

  void Describe(Fields& fields) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnTriggerExit(Collider& mine, Collider& other) override;

 private:
  void Swing();

  int _visitors = 0;
};

}  // namespace seaside
