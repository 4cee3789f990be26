#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class Animator;

// Turns the title's sea and sky with the clock: an animator beside it mixes the looks of the day by its
// parameter "Hour". Whoever opens the game before noon finds the morning there, others the dusk.
class TitleLight : public Component {
 public:
  void BeginAt(int hour);

  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Animator> _animator;
};

}  // namespace seaside
