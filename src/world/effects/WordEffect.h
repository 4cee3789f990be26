#pragma once
#include "engine/base/Vector.h"
#include "world/effects/TimingEffect.h"

#include <string>

namespace seaside {

class TextRenderer;

enum class WordEffectType { FLOW_LEFT, FLOW_RIGHT, UP };

// A word that is seen for a moment: the first text below it.
class WordEffect : public TimingEffect {
 public:
  void PlayEffect(const std::string& text, Color color);
};

// One that flies off to a side, or rises. Its template is "NewWordEffect".
class NewWordEffect : public WordEffect {
 public:
  void PlayEffect(WordEffectType wordEffectType, const std::string& text, Color color);
};

}  // namespace seaside
