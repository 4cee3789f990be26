#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// The picture of a key beside what the key does. Players who use fingers don't see any, but what is
// `_isForFingers`.
class KeyCap : public Component {
 public:
  static bool AreShown();
  static void SetAreShown(bool areShown);

  void OnEnable() override;
  void Describe(Fields& fields) override;

 private:
  bool _isForFingers = false;
};

}  // namespace seaside
