/*
 * Implements the shared helpers for formatting, colours, lighting, layers and delayed calls; they
 * keep no state between calls.
 */
#include "core/GlobalDefinition.h"

#include "core/GText.h"
#include "engine/draw/Drawable.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/time/Sequence.h"

namespace seaside {

// "7" with length 2 gives "07", while "123" stays as it is. A negative length counts as 0.
std::string GlobalDefinition::formatTime(std::string text, int length) {
  const auto wanted = static_cast<size_t>(std::max(length, 0));
  if (text.size() < wanted) text.insert(0, wanted - text.size(), '0');
  return text;
}

std::string GlobalDefinition::GetGUIImgPath(std::string_view name) {
  return GText::GFormat("texture/GUI/{0}", {name});
}

Color GlobalDefinition::HexToColor(std::string_view text) {
  Color color;
  // Takes six digits without "#", which is added here; anything after them is cut off.
  detail::Read(color, "#" + std::string(text.substr(0, 6)), nullptr);
  return color;
}

void GlobalDefinition::ChangeAllMats(Object& item, Ref<SceneLight> light) {
  // Changes a light that is there instead of adding a second one.
  if (const Ref<SceneLight> own = item.Get<SceneLight>()) {
    own->ShineLike(light);
  } else {
    item.Add<SceneLight>([&light](SceneLight& added) { added.ShineLike(light); });
  }
}

void GlobalDefinition::ChangeItemLayer(Object& item, std::string_view layer, bool isRecursive) {
  const int index = Layers::Index(layer);
  if (isRecursive) {
    item.SetLayerBelow(index);
  } else {
    item.SetLayer(index);
  }
}

void GlobalDefinition::WaitTimeAndDoSomething(float seconds, std::function<void()> callback) {
  // A Sequence ends with the game, so the callback isn't run if the game ends first.
  Sequence().Wait(seconds).Call(Owner(), std::move(callback));
}

}  // namespace seaside
