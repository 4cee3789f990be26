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

// A state machine as content/figures describes it, made ready to play: poses become curves over time, limbs
// become angles. All animators that play it share it.
class Machine {
 public:
  // What a clip moves: a placement, an active flag or a described field of one object. Placements count from
  // where the template put the object.
  struct Property {
    enum class Kind : uint8_t { Turn, Move, Scale, Active, Field };
    std::string target;
    Kind kind;
    std::string component, field;
    bool isColor = false;
    bool isChoice = false;    // can't be mixed: `choices` holds its values, and each lasts until the next
    int slot = 0, width = 1;  // its numbers among all numbers of a pose
  };
  struct Key {
    float time = 0, value = 0;
    float slope = 0;        // for keys that flow into each other
    Easing ease = nullptr;  // to the next key; none flows
  };
  struct Curve {
    int slot = 0;
    std::vector<Key> keys;
    float At(float time, float length, bool isLoop) const;
  };
  struct Event {
    float share;  // of the clip, 0 to 1
    std::string operation;
    Json argument;
  };
  struct Clip {
    float length = 1;
    bool isLoop = false;
    std::vector<Curve> curves;
    std::vector<Event> events;  // by time
  };
  // Looks that a parameter mixes into a state. A stop without a clip is what was there before.
  struct Blend {
    int parameter;
    std::vector<std::pair<float, std::shared_ptr<const Clip>>> stops;
  };
  struct State {
    std::string name;
    std::shared_ptr<const Clip> clip;
    std::vector<Blend> blends;
    int speedParameter = -1;
    bool isStaggered = false;  // starts somewhere in its loop, so that a crowd does not breathe as one
  };
  struct Condition {
    int parameter;
    bool wanted;
  };
  struct Transition {
    int from;  // -1: any other
    int to;
    float fade;
    bool afterEnd;
    std::vector<Condition> when;
  };
  struct Layer {
    std::vector<State> states;  // the first one plays at the start
    std::vector<Transition> transitions;
    int Find(std::string_view state) const;  // -1 when there is none
  };
  struct Parameter {
    std::string name;
    float value;
  };

  // content/figures/NAME.json, read once. What is broken in it is logged and left out; none when it can't be
  // read.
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
