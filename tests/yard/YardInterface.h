#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class Button;

// Opens and closes the panel that has every widget.
class YardInterface : public Component {
 public:
  void Describe(Fields& fields) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  Ref<Button> _open, _close;
  Ref<Object> _panel;
};

}  // namespace seaside
