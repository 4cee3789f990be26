#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class Animator;

// Changes the title screen's sea and sky with the time: the Animator on the same object mixes the looks of
// the day by its parameter "Hour". Before noon the title shows the morning, after that the dusk.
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
