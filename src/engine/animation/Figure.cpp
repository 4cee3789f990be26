#include "engine/animation/Figure.h"

#include "engine/animation/SkinnedMesh.h"
#include "engine/assets/Templates.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

namespace {
const ComponentType type = ComponentType::Of<Figure>("Figure");
}

Ref<Object> Figure::Pieces() const { return Host().Child("base_sprites"); }

Ref<Object> Figure::Dress(std::string_view piece) {
  const Ref<Object> object = Templates::instance().Create(piece, Pieces());
  if (object) Refresh();
  return object;
}

void Figure::Undress(Ref<Object> piece) {
  if (piece && Pieces() && piece->Parent() == Pieces()) piece->Destroy();
}

void Figure::Undress(std::string_view name) {
  if (const Ref<Object> pieces = Pieces()) Undress(pieces->Child(name));
}

Color Figure::GetColor(std::string_view slot) const {
  const Color* color = _colors.Find(slot);
  return color ? *color : Color();
}

void Figure::SetColor(std::string_view slot, Color color) {
  _colors.Set(slot, color);
  Refresh();
}

void Figure::HideBones(std::vector<std::string> names) {
  _hiddenBones = std::move(names);
  Refresh();
}

void Figure::Refresh() {
  const Ref<Object> root = Host().Child("root");
  for (const Ref<SkinnedMesh>& mesh : Host().AllBelow<SkinnedMesh>(Inactive::Include)) {
    if (root && mesh->Bones().empty()) mesh->Bind(*root);
    if (const Color* color = _colors.Find(mesh->ColorSlot())) mesh->SetTint(*color);
    const auto& bones = mesh->BoneNames();
    mesh->SetEnabled(std::none_of(bones.begin(), bones.end(), [this](const std::string& bone) {
      return std::find(_hiddenBones.begin(), _hiddenBones.end(), bone) != _hiddenBones.end();
    }));
  }
}

void Figure::Describe(Fields& fields) {
  fields("colors", _colors);
  fields("wears", _wears);
  fields.Call("Dress", [this](const Json& piece) { Dress(piece.AsText()); });
  fields.Call("Undress", [this](const Json& piece) { Undress(piece.AsText()); });
}

void Figure::OnWake() {
  for (const std::string& piece : _wears) Templates::instance().Create(piece, Pieces());
  Refresh();
}

}  // namespace seaside
