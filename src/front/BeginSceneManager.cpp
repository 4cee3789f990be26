/*
 * Plays three story acts on a timed sequence and then switches to load_scene. OnStart dresses the
 * player's figure, hides the acts and queues the changes; ShowAct turns one act on and the others
 * off. The skip button, the Cancel axis and an event of the animation all end in
 * BeginLoadMainScene. ActHelperFunction registers texts and sounds under the names by which the
 * animation calls them.
 */
#include "front/BeginSceneManager.h"

#include "core/GText.h"
#include "engine/assets/Scenes.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "front/ShowPawn.h"
#include "ui/widgets/GButton.h"

#include <utility>

namespace seaside {

REGISTER_COMPONENT(BeginSceneManager);
REGISTER_COMPONENT(ActHelperFunction);

void BeginSceneManager::OnStart() {
  btn_skip->onClick.Add(this, [this] { BeginLoadMainScene(); });
  _player->DressAsNewPlayer();
  ShowAct(nullptr);
  seq_0 = Sequence();
  // The waits add up: with the default times of 7 seconds, the acts begin after 0.5, 7.5 and 14.5
  // seconds.
  seq_0.Wait(0.5f).Call(this, [this] { ShowAct(_act_0); });
  seq_0.Wait(_time_act_0).Call(this, [this] { ShowAct(_act_1); });
  seq_0.Wait(_time_act_1).Call(this, [this] { ShowAct(_act_2); });
}

void BeginSceneManager::ShowAct(const Ref<Object>& act) {
  // A null act equals none of the three, so all of them are hidden.
  for (const Ref<Object>& one : {_act_0, _act_1, _act_2}) one->SetActive(one == act);
  if (!act) return;
  for (const Ref<ShowPawn>& figure : act->AllBelow<ShowPawn>()) figure->OnPlay();
}

void BeginSceneManager::OnFrame() {
  if (Input::instance().IsAxisDown("Cancel")) BeginLoadMainScene();
}

void BeginSceneManager::BeginLoadMainScene() {
  // Several ways lead here, so only the first call switches the scene. Killing the sequence keeps
  // a queued act from starting after that.
  if (std::exchange(_isInEnterScene, true)) return;
  seq_0.Kill();
  Scenes::instance().Switch("load_scene");
}

void BeginSceneManager::Describe(Fields& fields) {
  FIELDS(_act_0, _act_1, _act_2, _time_act_0, _time_act_1, _player, btn_skip);
}

void ActHelperFunction::Describe(Fields& fields) {
  // The call refers to the member itself, not to a copy, so it uses the label that the field holds
  // when the event comes.
  const auto text = [&](const char* field, Ref<GText>& label, const char* call) {
    fields(field, label);
    fields.Call(call, [&label](const Json& content) { label->SetText(content.AsText()); });
  };
  text("txt_zhuguan_time", txt_zhuguan_time, "SetContent_zhuguanTime");
  text("txt_zhuguan_chat_content", txt_zhuguan_chat_content, "SetContent_zhuguanChatContent");
  text("txt_nana_time", txt_nana_time, "SetContent_NanaTime");
  text("txt_nana_chat_content", txt_nana_chat_content, "SetContent_NanaChatContent");
  text("txt_chat_target", txt_chat_target, "SetContent_ChatTarget");
  text("txt_my_chat", txt_my_chat, "SetContent_MyChatContent");

  const auto shot = [&](const char* field, Ref<AudioSource>& source, const char* call) {
    fields(field, source);
    fields.Call(call, [&source] { source->PlayOnce(source->Clip()); });
  };
  shot("_audio_message", _audio_message, "PlayMessageAudio");
  shot("_audio_click", _audio_click, "PlayClickAudio");

  const auto lasting = [&](const char* field, Ref<AudioSource>& source, const char* call) {
    fields(field, source);
    // A number of 1 or more turns the sound on, a lower one turns it off.
    fields.Call(call, [&source](const Json& on) { source->SetPlaying(on.AsInt() >= 1); });
  };
  lasting("_audio_keyboard", _audio_keyboard, "ToggleKeyboardAudio");
  lasting("_audio_phone", _audio_phone, "TogglePhoneAudio");

  // This component has to sit below the BeginSceneManager, which is looked up when the event
  // comes.
  fields.Call("BeginLoadMainScene", [this] { Host().GetAbove<BeginSceneManager>()->BeginLoadMainScene(); });
}

}  // namespace seaside
