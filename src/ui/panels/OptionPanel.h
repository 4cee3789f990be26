#pragma once
#include "ui/MainSubPanel.h"

#include <functional>

namespace seaside {

class GButton;
class Label;
class Slider;
class Toggle;

// The settings page of the character sheet. The language changes at once, all other settings when the player
// confirms.
class OptionPanel : public MainSubPanel {
 public:
  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void UpdateOption();

  void Describe(Fields& fields) override;

 private:
  void TellUnconfirmed() const;
  // Asks first, because the game isn't saved.
  void Leave(std::function<void()> leave);
  bool MayCloseWindow();  // asks; whoever closes it again, having seen the question, doesn't want to answer
  void ChangeLanguage(int step);
  void OnCloudSaveSwitched(bool isOn);
  void LogOut();

  Ref<GButton> btn_return_to_title, btn_exit, btn_confirm, btn_logOut, _btn_getUserIdToClipboard;
  Ref<GButton> btn_last_language, btn_next_language;
  Ref<Slider> _slider_music, _slider_sound;
  Ref<Toggle> _toggle_is_vsync, _toggle_cloudsave;
  Ref<Label> txt_language;
  double _askedAt = 0;  // or refused to close, in real seconds
};

}  // namespace seaside
