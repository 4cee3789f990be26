#pragma once
#include <string>
#include <vector>

#include "engine/draw/Drawable.h"
#include "engine/draw/Picture.h"

namespace seaside {

// A picture bent by bones: objects below the figure's "root". A piece of clothing binds to the same bones by name.
class SkinnedMesh : public Drawable {
 public:
  const std::vector<Ref<Object>>& Bones() const { return _bones; }
  void SetBones(std::vector<Ref<Object>> bones);
  // The names its picture was drawn for, in order.
  const std::vector<std::string>& BoneNames() const { return _boneNames; }
  // Finds each name at or below `root`. False, and unchanged, when not every one is found.
  bool Bind(Object& root);
  void SetSprite(std::string_view id);

  Box Bounds() const override;
  void Draw(Painter& painter, Color light) override;
  void Describe(Fields& fields) override;
  void OnWake() override;  // binds below the nearest "root" when no bones are set

 private:
  const Picture* _picture = nullptr;
  std::vector<std::string> _boneNames;
  std::vector<Ref<Object>> _bones;
};

}  // namespace seaside
