#pragma once
#include "engine/scene/Component.h"

namespace seaside {

class Label;

// Loads the town, and says how far it has come.
class LoadSceneManager : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Label> txt_progress;
};

}  // namespace seaside
