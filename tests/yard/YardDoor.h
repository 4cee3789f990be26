#pragma once
#include "engine/draw/SpriteRenderer.h"

namespace seaside {

// Opens for whoever stands before it.
class YardDoor : public Component {
 public:
  bool IsOpen() const { return _visitors > 0; }

  void Describe(Fields& fields) override;
  void OnTriggerEnter(Collider& mine, Collider& other) override;
  void OnTriggerExit(Collider& mine, Collider& other) override;

 private:
  void Show();

  Ref<Object> _closed, _open;
  int _visitors = 0;
};

}  // namespace seaside
