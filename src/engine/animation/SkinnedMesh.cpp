/*
 * Draws a picture that bends with bones, by laying a grid of corners over it that several bones
 * can pull at once. BuildMesh works out from the bones at rest how much each bone moves each
 * corner, and Draw adds up the weighted bone places. An empty _uvs marks the grid as out of date:
 * a change of bones or picture empties it, and the next Draw builds it again. Two bones side by
 * side share their weight across the width and may trade places in Draw.
 */
#include "engine/animation/SkinnedMesh.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace seaside {

namespace {
REGISTER_COMPONENT(SkinnedMesh);

constexpr float kFlat = 75;  // degrees

// Returns the bone's position at rest, relative to the root. It doesn't depend on the pose, because clips
// turn the bones but move only the hip.
Vec2 RestOf(const Object& bone) {
  Vec2 rest;
  for (const Object* object = &bone; object && object->Name() != "root"; object = object->Parent().Get())
    rest = rest + Vec2(object->LocalPosition());
  return rest;
}
}  // namespace

void SkinnedMesh::SetBones(std::vector<Ref<Object>> bones) {
  _bones = std::move(bones);
  // The influences hold indices into _bones, so they don't fit a new list.
  _uvs.clear();
}

bool SkinnedMesh::Bind(Object& root) {
  std::vector<Ref<Object>> bones;
  for (const std::string& name : _boneNames) {
    Ref<Object> bone = root.Name() == name ? Ref<Object>(root) : root.FindBelow(name);
    if (!bone) return false;
    bones.push_back(bone);
  }
  SetBones(std::move(bones));
  return true;
}

void SkinnedMesh::SetSprite(std::string_view id) {
  _picture = &Pictures::instance().Get(id);
  _uvs.clear();
}

void SkinnedMesh::BuildMesh() {
  _influences.clear();
  _indices.clear();
  _uvs.clear();
  _pair = 0;
  const size_t count = _bones.size();
  std::vector<Vec2> joints;
  std::vector<size_t> parents(count, 0);
  // The pivot lies on the first bone, so joints are measured from there. This also cancels a hip
  // that a clip has moved, if all bones are at or below it.
  const Vec2 origin = RestOf(*_bones[0]);
  for (size_t i = 0; i < count; ++i) {
    joints.push_back(RestOf(*_bones[i]) - origin);
    // Parents come first in the list, so the last match is the nearest bone above. A bone without
    // one keeps parent 0.
    for (size_t above = 0; above < i; ++above)
      if (_bones[i]->IsBelow(*_bones[above])) parents[i] = above;
    // Neighbours with the same parent are a pair. For a hip, two thighs and two shins the parents
    // are 0, 0, 0, 1, 2, so _pair becomes 1 and _lowerPair 3. Bone 1 is left out, as the parent of
    // bone 0 is only a filler.
    if (i > 1 && parents[i] == parents[i - 1]) _pair = static_cast<int>(i) - 1;
  }

  if (_pair) _pairGap = joints[_pair + 1] - joints[_pair];
  _lowerPair = _pair && count > static_cast<size_t>(_pair) + 3 ? _pair + 2 : 0;

  const Vec2 size = _picture->size * (1 / Picture::kPixelsPerUnit);
  const Vec2 corner = Vec2{} - size * _picture->pivot;
  _built = _picture->painted;
  const float low = 1 - _built.max.y, high = 1 - _built.min.y;
  // More rows where the mesh bends.
  const int columns = count == 1 ? 1 : 4;
  std::vector<float> heights{low, high};
  // Nine rows for each joint, from one _softness below it to one above. With 0.09 they are 0.0225
  // apart. Clamping can make equal heights, which are removed below.
  for (size_t i = 1; i < count; ++i)
    for (int step = -4; step <= 4; ++step)
      heights.push_back(std::clamp(
          (joints[i].y + _softness * 0.25f * static_cast<float>(step) - corner.y) / size.y, low, high));
  if (_pair)
    for (const float part : {0.2f, 0.4f, 0.6f}) heights.push_back(Lerp(low, high, part));
  std::sort(heights.begin(), heights.end());
  heights.erase(std::unique(heights.begin(), heights.end()), heights.end());
  const int rows = static_cast<int>(heights.size()) - 1;
  constexpr float kLeastWeight = 0.001f;
  std::vector<float> weights(count);
  for (int row = 0; row <= rows; ++row) {
    for (int column = 0; column <= columns; ++column) {
      const Vec2 share{Lerp(_built.min.x, _built.max.x, static_cast<float>(column) / columns), heights[row]};
      const Vec2 place = corner + size * share;
      std::fill(weights.begin(), weights.end(), 0.f);
      weights[0] = 1;
      // The first bone starts with the weight 1, and each further bone takes a part of what its
      // parent holds, so the sum stays 1. The first bone of a pair carries the weight of both
      // until the split below.
      for (size_t i = 1; i < count; ++i) {
        const auto isSecondOf = [i](int pair) { return pair && static_cast<int>(i) == pair + 1; };
        if (isSecondOf(_pair) || isSecondOf(_lowerPair)) continue;
        const Vec2 way = joints[i] - joints[parents[i]];
        const float length = Length(way);
        const bool isHanging = static_cast<int>(i) == _pair || length < 0.001f;  // weighted only by height
        const Vec2 along = isHanging ? Vec2{0, -1} : way * (1 / length);
        const Vec2 beyond = place - joints[i];
        // The part rises from 0 at one _softness before the joint to 1 at one beyond it. On the
        // joint half is passed; 0.045 beyond it, with a _softness of 0.09, t is 0.75 and 0.84 is
        // passed.
        const float t = Clamp01((beyond.x * along.x + beyond.y * along.y) / _softness / 2 + 0.5f);
        const float passed = weights[parents[i]] * t * t * (3 - 2 * t);
        weights[parents[i]] -= passed;
        weights[i] = passed;
      }
      // At a quarter of the picture's width a weight of 0.8 becomes 0.6 and 0.2. The second bone
      // is set first, while the weight is still whole.
      for (const int pair : {_pair, _lowerPair}) {
        if (!pair) continue;
        weights[pair + 1] = weights[pair] * share.x;
        weights[pair] *= 1 - share.x;
      }
      const auto vertex = static_cast<uint16_t>(_uvs.size());
      _uvs.push_back({share.x, 1 - share.y});
      // The remaining weights must add up to 1. Else the vertex would be misplaced far from the world's
      // origin.
      float sum = 0;
      for (const float weight : weights) sum += weight > kLeastWeight ? weight : 0;
      for (size_t i = 0; i < count; ++i)
        if (weights[i] > kLeastWeight)
          _influences.push_back({vertex, static_cast<uint16_t>(i), weights[i] / sum, place - joints[i]});
      // The last row and column start no cell. With four columns the first cell has the triangles
      // 0, 1, 6 and 0, 6, 5.
      if (row == rows || column == columns) continue;
      const int above = vertex + columns + 1;
      for (const int index : {vertex + 0, vertex + 1, above + 1, vertex + 0, above + 1, above})
        _indices.push_back(static_cast<uint16_t>(index));
    }
  }
}

Box SkinnedMesh::Bounds() const {
  if (!_picture || _bones.empty() || !_bones[0]) return {};
  const Affine& place = _bones[0]->ToWorld();
  // No part can get further from the first bone than this, however the mesh bends.
  const Vec2 size = _picture->size * (1 / Picture::kPixelsPerUnit);
  const float reach = Length(size) * std::max(std::hypot(place.a, place.b), std::hypot(place.c, place.d));
  return {{place.e - reach, place.f - reach}, {place.e + reach, place.f + reach}};
}

void SkinnedMesh::Draw(Painter& painter, Color light) {
  if (_bones.empty() ||
      !std::all_of(_bones.begin(), _bones.end(), [](const auto& bone) { return bool(bone); }))
    return;
  if (_uvs.empty() || _built.min != _picture->painted.min || _built.max != _picture->painted.max) BuildMesh();
  static std::vector<Affine> places;  // scratch, main thread only
  static std::vector<Vertex> vertices;
  places.clear();
  for (const Ref<Object>& bone : _bones) places.push_back(bone->ToWorld());
  if (std::abs(places[0].Determinant()) < 1e-6f) return;  // for example a closed eye, with the height 0
  if (_pair) {
    // Swings are measured relative to the first bone, so turning the whole figure doesn't change
    // them.
    const Affine upright = places[0].Inverse();
    const auto swing = [&](int bone) {  // forward from hanging down, in degrees
      const Vec2 way = (upright * places[bone]).ApplyDirection({0, -1});
      return std::atan2(way.x, -way.y) * 180 / std::numbers::pi_v<float>;
    };
    float rear = swing(_pair);
    if (const float other = swing(_pair + 1); rear > other) {
      rear = other;
      // The first bone of a pair moves the left part of the picture, which has to follow the leg
      // further back. The shift by the gap makes up for the different joints of the two legs.
      for (const int pair : {_pair, _lowerPair}) {
        if (!pair) continue;
        std::swap(places[pair], places[pair + 1]);
        places[pair] = places[pair] * Affine::Place(-_pairGap, 0, {1, 1});
        places[pair + 1] = places[pair + 1] * Affine::Place(_pairGap, 0, {1, 1});
      }
    }
    // If both legs are raised, for example on a chair, a skirt lies flat below them.
    if (rear > 0) {
      // At 90 degrees narrow is 0.3 and below is 0.65, and the first bone is turned by 75 - 90 =
      // -15. Up to 75 it isn't turned.
      const float narrow = 1 - 0.7f * Clamp01(rear / 90);
      const float below = (1 + narrow) / 2;  // it still covers the seat
      places[_pair] = places[_pair] * Affine::Place({}, std::min(kFlat - rear, 0.f), {below, 1});
      if (!_lowerPair)  // else the hem of a short skirt would stand up
        places[_pair + 1] = places[_pair + 1] * Affine::Place({}, 0, {narrow, 1});
    }
  }
  const Color color = _isUnlit || _isAdditive ? Tint() : Tint() * light;
  vertices.clear();
  for (const Vec2 uv : _uvs) vertices.push_back({{}, uv, color});
  for (const Influence& influence : _influences) {
    Vec2& position = vertices[influence.vertex].position;
    position = position + places[influence.bone].Apply(influence.rest) * influence.weight;
  }
  painter.Triangles(*_picture, vertices, _indices, _isAdditive ? Blend::Add : Blend::Normal);
}

void SkinnedMesh::Describe(Fields& fields) {
  Drawable::Describe(fields);
  // Describe also runs when fields are only read, which shouldn't cost a new mesh.
  const Picture* before = _picture;
  fields("sprite", _picture);
  if (_picture != before) _uvs.clear();
  fields("bones", _boneNames);
  fields("colorSlot", _colorSlot);
  fields("covers", _covers);
  fields("softness", _softness);
  fields("unlit", _isUnlit);
  fields("additive", _isAdditive);
}

// Bones that were set earlier win. The search goes up from the host and stops at the first root it
// meets, even if binding fails, so the mesh doesn't take bones from a figure further out.
void SkinnedMesh::OnWake() {
  if (!_bones.empty()) return;
  for (Ref<Object> above = Host(); above; above = above->Parent()) {
    const Ref<Object> root = above->Name() == "root" ? above : above->Child("root");
    if (!root) continue;
    if (!Bind(*root)) Log::Error(Path() + ": not all of its bones are there");
    return;
  }
}

}  // namespace seaside
