#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/scene/Object.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// A body that can wear clothes. Its child "root" is the skeleton, and its pieces lie below "base_sprites". A
// piece is an object with skinned meshes below it. Meshes with a colour slot ("skin", "hair") take the
// figure's colour of that name.
class Figure : public Component {
 public:
  // Adds a piece from the template `id`. Returns none if there is no such template.
  Ref<Object> Dress(std::string_view piece);
  void Undress(Ref<Object> piece);
  void Undress(std::string_view name);

  Color GetColor(std::string_view slot) const;  // white if the figure has no colour of that name
  void SetColor(std::string_view slot, Color color);
  // Hides all meshes on these bones, including those of pieces that are added later. An empty list shows
  // everything again.
  void HideBones(std::vector<std::string> names);
  // Binds, colours and hides the meshes of pieces that were put below "base_sprites" in another way. An
  // inactive figure does this when it becomes active.
  void Refresh();
  void RefreshSoon() { _isStale = true; }  // does the same before the next drawing
  // Creates the pictures of all pieces on other threads. For a figure that is still hidden.
  void Prepare() const;

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnEnable() override { Refresh(); }
  void OnLateFrame() override {
    if (_isStale) Refresh();
  }
  void OnReset() override;

 private:
  Ref<Object> Pieces() const;

  OrderedMap<std::string, Color> _colors;
  std::vector<std::string> _wears;  // the templates of the pieces that it wears at first
  std::vector<std::string> _hiddenBones;
  bool _isStale = false;
};

}  // namespace seaside
