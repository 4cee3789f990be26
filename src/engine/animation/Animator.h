#pragma once
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>

namespace seaside {

// Plays the states of a state machine (content/figures/NAME.json) on its object and everything below: people,
// animals, doors and panels alike. Layers lie over each other; the state "none" lets the one below through.
// A state, parameter or layer that is not there is ignored. Switched off and on again, it begins anew.
class Animator : public Component {
 public:
  Animator();
  ~Animator() override;

  bool HasState(std::string_view state) const;
  // A layer of -1 is the one that has the state.
  void Play(std::string_view state, int layer = -1);                      // at once, from its start
  void CrossFade(std::string_view state, float seconds, int layer = -1);  // from the present pose
  std::string State(int layer = 0) const;
  float Share(int layer = 0) const;            // how much of the state has played; a loop goes on past 1
  float Length(std::string_view state) const;  // in seconds at speed 1; 0 when there is no such state

  void SetFloat(std::string_view parameter, float value);
  float GetFloat(std::string_view parameter) const;
  void SetBool(std::string_view parameter, bool value);
  bool GetBool(std::string_view parameter) const;
  void SetTrigger(std::string_view parameter);  // a flag that the first transition it allows puts down

  float Speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }
  // Poses everything for the present moment; the next frame does it anyway.
  void Evaluate();

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  struct Playing;
  Playing* Ready() const;  // none when its machine can't be read

  mutable std::unique_ptr<Playing> _playing;
  std::string _machine;
  float _speed = 1;
};

}  // namespace seaside
