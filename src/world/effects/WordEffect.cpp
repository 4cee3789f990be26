/*
 * Sets the text and colour of a word, then starts the timer of TimingEffect. NewWordEffect first
 * triggers an animation for the direction.
 */
#include "world/effects/WordEffect.h"

#include "engine/animation/Animator.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Object.h"

namespace seaside {

REGISTER_COMPONENT(WordEffect);
REGISTER_COMPONENT(NewWordEffect);

void WordEffect::PlayEffect(const std::string& text, Color color) {
  // Inactive texts are searched too, so the word is found even while it is hidden. The result
  // isn't tested: the template must have a text.
  TextRenderer& word = *Host().GetBelow<TextRenderer>(Inactive::Include);
  TextStyle style = word.Style();
  style.color = color;
  word.SetStyle(style);
  word.SetText(text);
  TimingEffect::PlayEffect();
}

void NewWordEffect::PlayEffect(WordEffectType wordEffectType, const std::string& text, Color color) {
  // Any type other than the two sideways ones rises.
  Host().Get<Animator>()->SetTrigger(wordEffectType == WordEffectType::FLOW_LEFT    ? "Flow_Left"
                                     : wordEffectType == WordEffectType::FLOW_RIGHT ? "Flow_Right"
                                                                                    : "Up");
  WordEffect::PlayEffect(text, color);
}

}  // namespace seaside
