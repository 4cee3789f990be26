#pragma once
#include "engine/time/Sequence.h"
#include "ui/UIPanel.h"

#include <string_view>

namespace seaside {

class Image;
class Label;

// The black screen that hides a change of place or time. The player's input is locked from the start of the
// fade until the picture is clear again. A request that comes during another fade is ignored, except for
// PlayBlackIn: its callers then change things that must not be seen.
class BlackPanel : public UIPanel {
 public:
  // The seconds to fade in, to stay black, and to fade out.
  void PlayBlack(float seconds_first, float seconds_second, float seconds_third);
  void PlayBlackIn(float seconds);  // stays black until PlayBlackOut
  void PlayBlackOut(float seconds);
  bool IsPlaying() const { return _isPlay; }  // until the picture is clear again

  // Shows a caption on the black screen, with a dot beside it.
  void ShowWord(std::string_view word_str, bool show_dot);
  void HideWord();

  void Init() override;
  void Describe(Fields& fields) override;

 private:
  void Begin();
  void FadeTo(float alpha, float seconds);  // adds a step to _fade
  void ClearAtEnd();

  bool _isPlay = false;
  bool _staysBlack = false;  // stays black until PlayBlackOut
  Ref<Image> _black;
  Ref<Object> _body_word, _dot;
  Ref<Label> _set_txt;
  Sequence _fade;
};

}  // namespace seaside
