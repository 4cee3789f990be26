#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class SpriteRenderer;
class TextRenderer;

// A tool for content authors: numbers and fades the pictures below its object.
class SpriteLayerHelperTool : public Component {
 public:
  void GetAllRenders();
  void SetOrder();
  void SetAlpha();
  static int MakeOrders(int order, const Object& object);  // returns the next free number
  void Describe(Fields& fields) override;

 private:
  int baseOrder = 0;
  std::vector<Ref<SpriteRenderer>> _allRenders;
  std::vector<Ref<TextRenderer>> _allTexMeshs;
  float _setAlpha = 1;
};

}  // namespace seaside
