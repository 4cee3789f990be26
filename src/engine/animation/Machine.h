#pragma once
#include "engine/base/Json.h"
#include "engine/time/Sequence.h"

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace seaside {

// A state machine from content/figures, prepared for playing: poses are curves over time, and limbs are
// angles. All Animators with the same machine share this object.
class Machine {
 public:
  // What a clip changes: the placement, the active flag or a described field of an object. Placements are
  // relative to those in the template.
  struct Property {
    enum class Kind : uint8_t { Turn, Move, Scale, Active, Field };
    std::string target;
    Kind kind;
    std::string component, field;
    bool isColor = false;
    // The values can't be mixed: `choices` has them, and each is used until the next key.
    bool isChoice = false;
    int slot = 0, width = 1;  // the position and the number of its values in a pose
  };
  struct Key {
    float time = 0, value = 0;
    float slope = 0;        // for smooth keys
    Easing ease = nullptr;  // to the next key; null for smooth keys
  };
  struct Curve {
    int slot = 0;
    std::vector<Key> keys;
    float At(float time, float length, bool isLoop) const;
  };
  struct Event {
    float share;  // the share of the clip, from 0 to 1
    std::string operation;
    Json argument;
  };
  struct Clip {
    float length = 1;
    bool isLoop = false;
    std::vector<Curve> curves;
    std::vector<Event> events;  // sorted by time
  };
  // Clips that a parameter mixes into a state. A stop without a clip keeps the pose of the state.
  struct Blend {
    int parameter;
    std::vector<std::pair<float, std::shared_ptr<const Clip>>> stops;
  };
  struct State {
    std::string name;
    std::shared_ptr<const Clip> clip;
    std::vector<Blend> blends;
    int speedParameter = -1;
    // Starts at a random point of its loop, so that several figures don't move in step.
    bool isStaggered = false;
  };
  struct Condition {
    int parameter;
    bool wanted;
  };
  struct Transition {
    int from;  // -1 means any other state
    int to;
    float fade;
    bool afterEnd;
    std::vector<Condition> when;
  };
  struct Layer {
    std::vector<State> states;  // the first one plays at the start
    std::vector<Transition> transitions;
    int Find(std::string_view state) const;  // -1 if there is none
  };
  struct Parameter {
    std::string name;
    float value;
  };

  // Reads content/figures/NAME.json once. Broken parts are logged and skipped. Returns null if the file can't
  // be read.
  static std::shared_ptr<const Machine> Get(const std::string& name);
  static std::shared_ptr<const Machine> Read(const Json& record, const std::string& where);

  int FindParameter(std::string_view name) const;

  std::vector<Property> properties;
  std::vector<Json> choices;
  int slotCount = 0;
  std::vector<Layer> layers;
  std::vector<Parameter> parameters;
};

}  // namespace seaside
