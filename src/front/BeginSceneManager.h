#pragma once
#include "core/Singleton.h"
#include "engine/time/Sequence.h"

namespace seaside {

class AudioSource;
class GButton;
class GText;
class ShowPawn;

// The second opening, in three acts: the player at work in the city, the friend's shop by the sea, and an
// evening's messages on the phone.
class BeginSceneManager : public SingletonManager<BeginSceneManager> {
 public:
  void BeginLoadMainScene();

  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void ShowAct(const Ref<Object>& act);

  Ref<Object> _act_0, _act_1, _act_2;
  float _time_act_0 = 7, _time_act_1 = 7;  // seconds; the last act ends with its own clip
  Ref<ShowPawn> _player;
  Ref<GButton> btn_skip;
  Sequence seq_0;
  bool _isInEnterScene = false;
};

// What the events of the phone's clip can do.
class ActHelperFunction : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  Ref<GText> txt_zhuguan_time, txt_zhuguan_chat_content, txt_nana_time, txt_nana_chat_content;
  Ref<GText> txt_chat_target, txt_my_chat;
  Ref<AudioSource> _audio_message, _audio_keyboard, _audio_click, _audio_phone;
};

}  // namespace seaside
