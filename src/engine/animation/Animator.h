#pragma once
#include "engine/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>

namespace seaside {

// Plays the states of a state machine (content/figures/NAME.json) on its object and everything below, for
// people, animals, doors and panels alike. Higher layers cover lower ones; the state "none" shows the layer
// below. Unknown states, parameters and layers are ignored. Disabling and enabling the Animator restarts it.
class Animator : public Component {
 public:
  Animator();
  ~Animator() override;

  bool HasState(std::string_view state) const;
  // With a layer of -1, these use the layer that contains the state.
  void Play(std::string_view state, int layer = -1);  // at once, from the beginning of the state
  // Changes gradually from the present pose.
  void CrossFade(std::string_view state, float seconds, int layer = -1);
  std::string State(int layer = 0) const;
  float Share(int layer = 0) const;            // the share of the state that has played; above 1 in a loop
  float Length(std::string_view state) const;  // in seconds at speed 1; 0 if there is no such state

  void SetFloat(std::string_view parameter, float value);
  float GetFloat(std::string_view parameter) const;
  void SetBool(std::string_view parameter, bool value);
  bool GetBool(std::string_view parameter) const;
  // A flag that is cleared by the first transition that it allows, and by the next trigger.
  void SetTrigger(std::string_view parameter);

  float Speed() const { return _speed; }
  void SetSpeed(float speed) { _speed = speed; }
  // Applies the present pose now instead of in the next frame.
  void Evaluate();

  void Describe(Fields& fields) override;
  void OnWake() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  struct Playing;
  Playing* Ready() const;  // null if the state machine can't be read

  mutable std::unique_ptr<Playing> _playing;
  std::string _machine;
  float _speed = 1;
};

}  // namespace seaside
