/*
 * Checks that a game pause stops only the sounds listed for it and that its end resumes just
 * those, at the position they had. The test builds tasks, time, audio and world by hand instead of
 * a whole engine. As locals they are destroyed in reverse order, so the world with its sources
 * goes before the audio.
 */
#include "core/audio/CommonSoundPlayer.h"
#include "engine/audio/Audio.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

TEST(CommonSoundPlayerTest, SomeSoundsRestWithTheGame) {
  Tasks tasks;
  Time time;
  Sounds sounds;
  Audio audio(true);
  World world;
  const Ref<Object> object = world.Create("sounds");
  const auto add = [&](const char* id) {
    const Ref<Object> child = world.Create(id);
    child->SetParent(object);
    const Ref<AudioSource> source = child->Add<AudioSource>();
    source->SetClip(sounds.Get(id));
    return source;
  };
  const Ref<AudioSource> eat = add("eat"), levelUp = add("level_up");
  const Ref<CommonSoundPlayer> player = object->Add<CommonSoundPlayer>([&](CommonSoundPlayer& made) {
    // Both sounds can be played by name, but only eat is in the list, so level_up plays on through
    // a pause.
    FromJson(made, Json::Parse(R"({"_audioPairDict": {"eat": "eat", "level_up": "level_up"},
                                   "_beAffectedByGamePauseAudioList": ["eat"]})"),
             object.Get(), "test");
  });

  player->PlayAudio("eat");
  player->PlayAudio("level_up");
  player->PlayAudio("unheard_of");
  time.BeginFrame(0.05f);
  time.BeginFrame(0.05f);
  audio.RunFrame();
  const float reached = eat->Seconds();
  EXPECT_GT(reached, 0);

  player->OnPauseGame();
  EXPECT_FALSE(eat->IsPlaying());
  EXPECT_TRUE(levelUp->IsPlaying());
  player->OnUnPauseGame();
  EXPECT_TRUE(eat->IsPlaying());
  EXPECT_EQ(eat->Seconds(), reached) << "it goes on where it was";

  player->OnPauseGame();
  player->OnPauseGame();  // finds nothing that still plays
  // The second pause has replaced what the first one remembered, so nothing is resumed.
  player->OnUnPauseGame();
  EXPECT_FALSE(eat->IsPlaying());
  player->PlayAudio("eat");
  player->StopAudio("eat");
  player->OnPauseGame();
  player->OnUnPauseGame();
  EXPECT_FALSE(eat->IsPlaying()) << "what was stopped stays so";
}

}  // namespace
}  // namespace seaside
