/*
 * Keeps the meshes of a figure in step with its pieces, colours and hidden bones. Pieces are
 * created from templates below "base_sprites", and changes to them or to the settings end in
 * Refresh(), which works out the look of the meshes anew from the present state. Nothing about
 * covered pieces is therefore stored between calls.
 */
#include "engine/animation/Figure.h"

#include "engine/animation/SkinnedMesh.h"
#include "engine/assets/Templates.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(Figure);

Ref<Object> Figure::Pieces() const { return Host().Child("base_sprites"); }

Ref<Object> Figure::Dress(std::string_view piece) {
  const Ref<Object> object = Templates::instance().Create(piece, Pieces());
  if (object) Refresh();
  return object;
}

void Figure::Undress(Ref<Object> piece) {
  if (!piece || !Pieces() || piece->Parent() != Pieces()) return;
  piece->SetActive(false);
  piece->SetParent(nullptr);  // at once, so that covered pieces appear in this frame
  piece->Destroy();
  Refresh();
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
  const Ref<Object> root = Host().Child("root"), pieces = Pieces();
  if (!pieces || !pieces->IsActive()) return;
  // Cleared only past the check above, so a request by RefreshSoon() outlasts a call made while
  // the pieces are inactive.
  _isStale = false;
  const auto meshes = pieces->AllBelow<SkinnedMesh>(Inactive::Include);
  std::vector<std::string> covered;
  // The test is on the object, not on whether its mesh is enabled, so a piece that is itself
  // covered still covers others.
  for (const Ref<SkinnedMesh>& mesh : meshes)
    if (mesh->Host().IsActive()) covered.insert(covered.end(), mesh->Covers().begin(), mesh->Covers().end());
  // Climbs to the direct child of "base_sprites", because covering works on whole pieces by name.
  // The part must lie strictly below it.
  const auto pieceOf = [&pieces](const Object& part) {
    const Object* piece = &part;
    while (piece->Parent() != pieces) piece = piece->Parent().Get();
    return piece->Name();
  };
  const auto isIn = [](const std::vector<std::string>& names, const std::string& name) {
    return std::find(names.begin(), names.end(), name) != names.end();
  };
  for (const Ref<SkinnedMesh>& mesh : meshes) {
    if (root && mesh->Bones().empty()) mesh->Bind(*root);
    if (const Color* color = _colors.Find(mesh->ColorSlot())) mesh->SetTint(*color);
    const auto& bones = mesh->BoneNames();
    const bool isCovered = isIn(covered, pieceOf(mesh->Host()));
    // One hidden bone is enough to hide a mesh, even if it has other bones.
    mesh->SetEnabled(!isCovered && std::none_of(bones.begin(), bones.end(), [&](const std::string& bone) {
      return isIn(_hiddenBones, bone);
    }));
  }
}

void Figure::Prepare() const {
  const Ref<Object> pieces = Pieces();
  if (!pieces || !Screen::IsRunning() || !Screen::instance().HasWindow()) return;
  for (const Ref<SkinnedMesh>& mesh : pieces->AllBelow<SkinnedMesh>(Inactive::Include))
    if (mesh->Sprite()) Pictures::instance().Prepare(*mesh->Sprite(), 1);
}

void Figure::Describe(Fields& fields) {
  fields("colors", _colors);
  fields("wears", _wears);
  fields.Call("Dress", [this](const Json& piece) { Dress(piece.AsText()); });
  fields.Call("Undress", [this](const Json& piece) { Undress(piece.AsText()); });
}

void Figure::OnWake() {
  // Doesn't go through Dress(), so that Refresh() runs once after the last piece.
  for (const std::string& piece : _wears) Templates::instance().Create(piece, Pieces());
  Refresh();
}

void Figure::OnReset() {
  if (!Pieces()) return;
  // A copy of the list, because destroying a piece changes the children.
  const std::vector<Object*> children = Pieces()->Children();
  for (Object* piece : children)
    // Worn pieces come from templates, the body's own don't.
    if (!piece->TemplateId().empty()) piece->DestroyNow();
  OnWake();
}

}  // namespace seaside
