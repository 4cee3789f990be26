/*
 * Draws the camera toward its target after the frame's other work, holding x between two edges and
 * y above a lowest height, then places the backdrop layers by the camera's new x.
 */
#include "yard/YardCamera.h"

#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(YardCamera);
REGISTER_COMPONENT(YardDepth);

void YardCamera::Describe(Fields& fields) {
  fields("target", _target);
  fields("backdrop", _backdrop);
  fields("left", _left);
  fields("right", _right);
  fields("height", _height);
}

void YardCamera::OnStart() {
  // The starting x is kept because each layer is placed from it anew, so no error adds up.
  for (const Ref<YardDepth>& depth : _backdrop->AllBelow<YardDepth>())
    _layers.push_back({depth->Host(), depth->Host().Position().x, depth->Follows()});
}

void YardCamera::OnLateFrame() {
  const Vec3 goal = _target->Position();
  const float part = Time::instance().Frame() * 5;
  Vec3 at = Host().Position();
  at.x = Approach(at.x, std::clamp(goal.x, _left, _right), part);
  at.y = Approach(at.y, std::max(_height, goal.y + 1), part);
  Host().SetPosition(at);
  for (const Layer& layer : _layers) {
    const Vec3 place = layer.object->Position();
    // A layer that starts at 1 and follows by 0.5 stands at 3 when the camera is at 4.
    layer.object->SetPosition(Vec3(layer.x + at.x * layer.follows, place.y, place.z));
  }
}

void YardDepth::Describe(Fields& fields) { fields("follows", _follows); }

}  // namespace seaside
