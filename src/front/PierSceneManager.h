#pragma once
#include "engine/scene/Component.h"
#include "engine/time/Sequence.h"

#include <string>
#include <vector>

namespace seaside {

class AudioSource;
class GButton;
class ShowPawn;
class SpriteRenderer;

// The first part of the opening story: the player says goodbye to a friend at the pier.
class PierSceneManager : public Component {
 public:
  void OnStart() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  // One moment of the farewell.
  struct Step {
    Ref<ShowPawn> who;
    std::string line;
    float seconds = 2.5f;     // how long the line is shown
    std::string pose, after;  // the second pose follows after `poseSeconds`
    float poseSeconds = 0;
    std::string call;  // a function of the scene
    float wait = 0;    // the pause before the next step
    void Describe(Fields& fields);
  };

  void startSequence();
  void Play(const Step& step);
  void FadeCover(float alpha, float seconds);
  void Depart();
  void FadeOut();
  void enterNextScene();
  Sequence& Begin() { return _running.emplace_back(); }

  Ref<ShowPawn> _player, _xiaowan;
  Ref<SpriteRenderer> _black;
  Ref<GButton> btn_skip;
  Ref<AudioSource> _audio_boat, _audio_wave_0, _audio_wave_1, _audio_bgm;
  std::vector<Step> _steps;

  std::vector<Sequence> _running;
  bool _isInEnterScene = false;
};

}  // namespace seaside
