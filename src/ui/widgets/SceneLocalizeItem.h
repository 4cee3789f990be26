#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// A thing in the world with writing on it. It has one object for each language; languages without one use the
// Chinese one.
class SceneLocalizeItem : public Component {
 public:
  void OnStart() override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> _item_chinese, _item_english, _item_japanese, _item_korean;
};

}  // namespace seaside
