#pragma once
#include "core/Singleton.h"
#include "engine/time/Sequence.h"

namespace seaside {

class AudioSource;
class GButton;
class GText;
class ShowPawn;

// The second part of the opening story, in three acts: the player's work in the city, the friend's shop by
// the sea, and an evening with messages on the phone.
class BeginSceneManager : public SingletonManager<BeginSceneManager> {
 public:
  void BeginLoadMainScene();

  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void ShowAct(const Ref<Object>& act);

  Ref<Object> _act_0, _act_1, _act_2;
  float _time_act_0 = 7, _time_act_1 = 7;  // in seconds; the last act ends with its animation
  Ref<ShowPawn> _player;
  Ref<GButton> btn_skip;
  Sequence seq_0;
  bool _isInEnterScene = false;
};

// The functions that the events of the phone animation call.
class ActHelperFunction : public Component {
 public:
  void Describe(Fields& fields) override;

 private:
  Ref<GText> txt_zhuguan_time, txt_zhuguan_chat_content, txt_nana_time, txt_nana_chat_content;
  Ref<GText> txt_chat_target, txt_my_chat;
  Ref<AudioSource> _audio_message, _audio_keyboard, _audio_click, _audio_phone;
};

}  // namespace seaside
