/*
 * Fades a black image in and out and locks the player's input meanwhile. Begin takes the lock and
 * ClearAtEnd queues its release, so each run from clear to clear holds exactly one. All steps go
 * into the one sequence _fade, which is killed and replaced when a fade changes direction.
 */
#include "ui/panels/hud/BlackPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "player/PlayerController.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(BlackPanel);
constexpr float kTakeOver = 0.3f;  // seconds from clear to black, when another fade is under way
}  // namespace

void BlackPanel::Init() {
  UIPanel::Init();
  _black->SetEnabled(false);
  HideWord();
}

void BlackPanel::Begin() {
  _isPlay = true;
  _black->SetEnabled(true);
  _black->SetTint({0, 0, 0, 0});
  Hero().AddLockPlayerInput();
  _fade = Sequence();
}

void BlackPanel::FadeTo(float alpha, float seconds) {
  _fade.Tween(
      _black, alpha, seconds, [this] { return _black->Tint().a; },
      [this](float now) {
        _black->SetTint({0, 0, 0, now});
      });
}

void BlackPanel::ClearAtEnd() {
  // Reset at once, not when the fade ends, so that PlayBlackIn can still turn a running fade back
  // to black.
  _staysBlack = false;
  _fade.Call(this, [this] {
    _black->SetEnabled(false);
    _isPlay = false;
    Hero().RemoveLockPlayerInput();
  });
}

void BlackPanel::PlayBlackIn(float seconds) {
  if (_staysBlack) return;
  // Killing the old sequence also drops its queued release, so the lock is kept and not taken
  // twice. The time shrinks with what is left to darken: 1 second asked at an alpha of 0.6 gives
  // 0.3 * 0.4 = 0.12.
  if (_isPlay) {
    _fade.Kill();
    _fade = Sequence();
    seconds = std::min(seconds, kTakeOver) * (1 - _black->Tint().a);
  } else {
    Begin();
  }
  _staysBlack = true;
  if (seconds < 0.001f)
    _black->SetTint({0, 0, 0, 1});
  else
    FadeTo(1, seconds);
}

void BlackPanel::PlayBlackOut(float seconds) {
  if (!_isPlay) return;
  _fade.Kill();  // ends the fade to black, or an earlier fade back
  _fade = Sequence();
  FadeTo(0, seconds);
  ClearAtEnd();
}

void BlackPanel::PlayBlack(float seconds_first, float seconds_second, float seconds_third) {
  if (_isPlay) return;
  Begin();
  FadeTo(1, seconds_first);
  _fade.Wait(seconds_second);
  FadeTo(0, seconds_third);
  ClearAtEnd();
}

void BlackPanel::ShowWord(std::string_view word_str, bool show_dot) {
  _body_word->SetActive(true);
  _dot->SetActive(show_dot);
  _set_txt->SetText(GText::GetLocalizeText(word_str));
  Rect& rect = _set_txt->GetRect();
  // Measured after the text is set, so the width fits the translated caption.
  rect.SetSize({_set_txt->PreferredSize().x + 12, rect.Size().y});
}

void BlackPanel::HideWord() { _body_word->SetActive(false); }

void BlackPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_black, _body_word, _dot, _set_txt);
  fields.Read("_isPlay", [this] { return _isPlay; });
}

}  // namespace seaside
