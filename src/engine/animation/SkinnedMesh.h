#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Picture.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// A picture bent by bones: objects below the figure's "root". A piece of clothing binds to the same bones by
// name. The picture is drawn with all bones at rest, its pivot on the first one; the others are placed by the
// skeleton.
class SkinnedMesh : public Drawable {
 public:
  const std::vector<Ref<Object>>& Bones() const { return _bones; }
  void SetBones(std::vector<Ref<Object>> bones);
  // The names its picture was drawn for, in order, parents first.
  const std::vector<std::string>& BoneNames() const { return _boneNames; }
  // Finds each name at or below `root`. False, and unchanged, when not every one is found.
  bool Bind(Object& root);
  void SetSprite(std::string_view id);
  // Which of its figure's colours it takes, such as "skin"; with none it keeps its own.
  const std::string& ColorSlot() const { return _colorSlot; }
  // Parts of the bare body that need not be drawn below it, by name.
  const std::vector<std::string>& Covers() const { return _covers; }

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;
  void OnWake() override;  // binds below the nearest "root" when no bones are set

 private:
  // How one bone holds one corner: where it lies for that bone at rest, and how firmly.
  struct Hold {
    uint16_t vertex, bone;
    float weight;
    Vec2 rest;
  };

  void BuildMesh();

  const Picture* _picture = nullptr;
  std::string _colorSlot;
  std::vector<std::string> _boneNames, _covers;
  std::vector<Ref<Object>> _bones;
  float _softness = 0.09f;  // units on either side of a joint that bend with it
  bool _isUnlit = false;    // shines by itself

  Box _built;  // the share of the picture that the corners span
  std::vector<Vec2> _uvs;
  std::vector<Hold> _holds;
  std::vector<uint16_t> _indices;
  int _pair =
      0;  // when not 0, this bone and the next hang side by side: the picture spans whichever is in front
  int _lowerPair = 0;  // the same for the two that hang on them
  Vec2 _pairGap;       // between the two at rest
};

}  // namespace seaside
