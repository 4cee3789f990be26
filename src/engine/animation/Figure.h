#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/scene/Object.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// A body that can be dressed. Its child "root" is the skeleton, and pieces lie below "base_sprites". A piece
// is any object with skinned meshes below it; a mesh that names a colour slot ("skin", "hair") takes the
// figure's colour.
class Figure : public Component {
 public:
  // Puts on a piece made from that template; none when there is no such template.
  Ref<Object> Dress(std::string_view piece);
  void Undress(Ref<Object> piece);
  void Undress(std::string_view name);

  Color GetColor(std::string_view slot) const;  // white when the figure has none of that name
  void SetColor(std::string_view slot, Color color);
  // Hides every mesh that hangs on one of these bones, also of pieces put on later; an empty list shows all
  // again.
  void HideBones(std::vector<std::string> names);
  // Binds, colours and hides as above; for pieces that came below "base_sprites" by another way. A figure
  // that is not active does so when it is again.
  void Refresh();
  void RefreshSoon() { _isStale = true; }  // before it is drawn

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
  std::vector<std::string> _wears;  // templates it is dressed in from the start
  std::vector<std::string> _hiddenBones;
  bool _isStale = false;
};

}  // namespace seaside
