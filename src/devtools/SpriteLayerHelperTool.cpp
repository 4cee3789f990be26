/*
 * Numbers the sprites below the tool's object one after another and sets the alpha of its sprites
 * and texts, each started by a named call that Describe offers.
 */
#include "devtools/SpriteLayerHelperTool.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SpriteLayerHelperTool);

void Fade(Drawable& drawable, float alpha) {
  Color tint = drawable.Tint();
  tint.a = alpha;
  drawable.SetTint(tint);
}

}  // namespace

void SpriteLayerHelperTool::GetAllRenders() {
  _allRenders = Host().AllBelow<SpriteRenderer>();
  _allTexMeshs = Host().AllBelow<TextRenderer>();
}

void SpriteLayerHelperTool::SetOrder() {
  GetAllRenders();
  MakeOrders(baseOrder, Host());
}

// Given order 5 and three sprites, it hands out 5, 6 and 7 and returns 8.
int SpriteLayerHelperTool::MakeOrders(int order, const Object& object) {
  for (const Ref<SpriteRenderer>& sprite : object.AllBelow<SpriteRenderer>())
    sprite->SetSortingOrder(order++);
  return order;
}

// Reaches only what the last GetAllRenders or SetOrder gathered, so run one of them first.
void SpriteLayerHelperTool::SetAlpha() {
  for (const Ref<SpriteRenderer>& sprite : _allRenders) Fade(*sprite, _setAlpha);
  for (const Ref<TextRenderer>& text : _allTexMeshs) Fade(*text, _setAlpha);
}

void SpriteLayerHelperTool::Describe(Fields& fields) {
  FIELDS(baseOrder, _setAlpha);
  fields.Call("GetAllRenders", [this] { GetAllRenders(); });
  fields.Call("SetOrder", [this] { SetOrder(); });
  fields.Call("SetAlpha", [this] { SetAlpha(); });
}

}  // namespace seaside
