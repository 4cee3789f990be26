#pragma once
#include "engine/base/Vector.h"
#include "world/effects/TimingEffect.h"

#include <string>

namespace seaside {

class TextRenderer;

enum class WordEffectType { FLOW_LEFT, FLOW_RIGHT, UP };

// Shows a word for a moment, in the first text below its object.
class WordEffect : public TimingEffect {
 public:
  void PlayEffect(const std::string& text, Color color);
};

// A word that flies off to a side, or rises. Its template is "NewWordEffect".
class NewWordEffect : public WordEffect {
 public:
  void PlayEffect(WordEffectType wordEffectType, const std::string& text, Color color);
};

}  // namespace seaside
