#pragma once
#include "engine/time/Sequence.h"
#include "ui/UIPanel.h"

#include <string_view>

namespace seaside {

class Image;
class Label;

// The black screen that hides a change. What is asked of it in the wrong moment is left out, but for
// PlayBlackIn: whoever asks for that goes on to change things unseen. The player's input is locked from the
// first shade of grey until the picture is clear again.
class BlackPanel : public UIPanel {
 public:
  void PlayBlack(float seconds_first, float seconds_second, float seconds_third);  // in, hold, out
  void PlayBlackIn(float seconds);                                                 // stays until PlayBlackOut
  void PlayBlackOut(float seconds);

  // A caption on the black, with a dot beside it.
  void ShowWord(std::string_view word_str, bool show_dot);
  void HideWord();

  void Init() override;
  void Describe(Fields& fields) override;

 private:
  void Begin();
  void FadeTo(float alpha, float seconds);  // the next step of _fade
  void ClearAtEnd();

  bool _isPlay = false;
  bool _staysBlack = false;  // until PlayBlackOut
  Ref<Image> _black;
  Ref<Object> _body_word, _dot;
  Ref<Label> _set_txt;
  Sequence _fade;
};

}  // namespace seaside
