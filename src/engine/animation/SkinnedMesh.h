#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Picture.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// A picture that bones bend (linear blend skinning). The bones are objects below the figure's "root"; a piece
// of clothing binds to the same bones by name. The picture shows the bones at rest, with its pivot on the
// first one. The skeleton gives the positions of the others.
class SkinnedMesh : public Drawable {
 public:
  const std::vector<Ref<Object>>& Bones() const { return _bones; }
  void SetBones(std::vector<Ref<Object>> bones);
  // The names of the picture's bones, parents first.
  const std::vector<std::string>& BoneNames() const { return _boneNames; }
  // Finds each bone at or below `root`. Returns false, and changes nothing, if one is missing.
  bool Bind(Object& root);
  void SetSprite(std::string_view id);
  const Picture* Sprite() const { return _picture; }
  // The name of the figure's colour that the mesh takes, such as "skin". An empty name keeps the mesh's own
  // colour.
  const std::string& ColorSlot() const { return _colorSlot; }
  // The names of body parts that the mesh covers completely, so that they aren't drawn.
  const std::vector<std::string>& Covers() const { return _covers; }

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;
  void OnWake() override;  // binds to the nearest "root" above if no bones are set

 private:
  // The influence of a bone on a corner: the corner's position relative to the bone at rest, and the weight.
  struct Influence {
    uint16_t vertex, bone;
    float weight;
    Vec2 rest;
  };

  void BuildMesh();

  const Picture* _picture = nullptr;
  std::string _colorSlot;
  std::vector<std::string> _boneNames, _covers;
  std::vector<Ref<Object>> _bones;
  float _softness = 0.09f;   // the size of the area around a joint that bends, in units
  bool _isUnlit = false;     // ignores the light of the place
  bool _isAdditive = false;  // adds light instead of covering

  Box _built;  // the part of the picture that the corners cover
  std::vector<Vec2> _uvs;
  std::vector<Influence> _influences;
  std::vector<uint16_t> _indices;
  // If not 0, this bone and the next are a pair side by side, and the picture covers the one in front.
  int _pair = 0;
  int _lowerPair = 0;  // the same for the bones below that pair
  Vec2 _pairGap;       // the distance of the two at rest
};

}  // namespace seaside
