/*
 * Lays a bar between two objects and follows them each frame. Their local positions are used as
 * they are, so the line and both objects need the same coordinate space.
 */
#include "ui/widgets/LineBetweenObjects.h"

#include "engine/scene/Fields.h"
#include "engine/ui/Label.h"

#include <numbers>

namespace seaside {

REGISTER_COMPONENT(LineBetweenObjects);

void LineBetweenObjects::Describe(Fields& fields) { FIELDS(object1, object2, _thickness, txt_num); }

void LineBetweenObjects::SetVals(Ref<Object> one, Ref<Object> two, int number) {
  object1 = one;
  object2 = two;
  // Going from left to right keeps the angle between -90 and 90 degrees, so the line isn't turned
  // upside down.
  if (one && two && one->LocalPosition().x > two->LocalPosition().x) std::swap(object1, object2);
  if (txt_num) txt_num->SetText(std::to_string(number));
}

void LineBetweenObjects::OnFrame() {
  if (!object1 || !object2 || !object1->IsActive() || !object2->IsActive()) return;
  const Vec2 from = object1->LocalPosition(), way = Vec2(object2->LocalPosition()) - from;
  // From (0, 0) to (30, 40), the middle is (15, 20), the length 50 and the angle about 53 degrees.
  // The line keeps its own z.
  Host().SetLocalPosition(Vec3(from + way * 0.5f, Host().LocalPosition().z));
  Host().SetLocalRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
  if (Rect* rect = Rect::Of(Host())) rect->SetSize({Length(way), _thickness});
}

}  // namespace seaside
