/*
 * Plays a state machine on the properties of an object and its relatives. For each frame, every
 * layer moves on in its state and takes at most one transition; then the layers are mixed into one
 * pose, which is written to the bound properties. Events of the clips are only collected on the
 * way and called at the very end, because they can change states or destroy the figure. The value
 * a property had before it was animated is kept, serves as the base for the clips and is put back
 * afterwards. The playing data is made on first use, and without a machine the public methods do
 * nothing or return empty values.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/Machine.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Rect.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

REGISTER_COMPONENT(Animator);

using Property = Machine::Property;

// The numbers of a pose and their weights. With the weight 0, the layer below decides.
struct Pose {
  // Both are indexed by slot. A value counts only where its weight is above 0; otherwise it can be
  // left over from an earlier pose.
  std::vector<float> value, weight;

  explicit Pose(size_t size = 0) : value(size), weight(size) {}
  void Clear() { std::fill(weight.begin(), weight.end(), 0.f); }
};

// How to mix two values of a number.
enum class Mixing : uint8_t { Number, Angle, Choice };

// A choice can't be mixed, so it switches once the share passes a half. For angles, `to` first
// moves by whole turns: from 350 to 10 becomes 350 to 370, and halfway is 360, not 180.
float Mixed(Mixing mixing, float from, float to, float share) {
  if (mixing == Mixing::Choice) return share > 0.5f ? to : from;
  if (mixing == Mixing::Angle) to -= 360 * std::round((to - from) / 360);  // turns the shorter way
  return Lerp(from, to, share);
}

// Mixes by weight as well as by share. If both weights are 1 and the share is 0.25, the value
// moves a quarter of the way and the weight stays 1. If only the other pose has the number, its
// value is taken whole, but with the weight 0.25.
void Mix(Pose& pose, const Pose& other, float share, const std::vector<Mixing>& mixing) {
  for (size_t i = 0; i < pose.value.size(); ++i) {
    const float mine = pose.weight[i] * (1 - share), theirs = other.weight[i] * share;
    pose.weight[i] = mine + theirs;
    // The test also keeps the divisor above 0.
    if (theirs > 0) pose.value[i] = Mixed(mixing[i], pose.value[i], other.value[i], theirs / (mine + theirs));
  }
}

// Turns a share of the clip into seconds. For a clip of 4 seconds, the share 2.25 means second 1
// in a loop, and the end at second 4 otherwise. Slots without a curve in this clip keep the weight
// 0.
void Fill(Pose& pose, const Machine::Clip& clip, double share) {
  pose.Clear();
  const float time =
      static_cast<float>(clip.isLoop ? share - std::floor(share) : std::min(share, 1.0)) * clip.length;
  for (const Machine::Curve& curve : clip.curves) {
    pose.value[curve.slot] = curve.At(time, clip.length, clip.isLoop);
    pose.weight[curve.slot] = 1;
  }
}

}  // namespace

// Everything that changes while one figure plays. The machine itself is constant, so several
// figures can share it.
struct Animator::Playing {
  struct Layer {
    int state = 0;
    // Counted in clip lengths, not seconds, and not wrapped: 2.25 in a loop is a quarter into the
    // third round.
    double share = 0;           // double, so that a loop still moves smoothly after hours
    bool isFresh = true;        // events at the very start haven't been called yet
    float fade = 0, faded = 0;  // seconds
    Pose start;                 // the pose from which it fades
    Pose pose;
  };
  struct Binding {  // a property of the machine, bound to this figure
    Ref<Object> object;
    Ref<Component> component;     // of a field
    std::array<float, 4> rest{};  // the value before the first clip changed it
    Json restChoice;
    // While this is true, `rest` must not be read again, or it would take in the animated value.
    bool isDriven = false;
  };
  // A copy of an event, kept until the whole figure has been updated.
  struct Call {
    std::string operation;
    Json argument;
  };

  Playing(std::shared_ptr<const Machine> played, Object& host) : machine(std::move(played)) {
    mixing.resize(machine->slotCount);
    for (const Property& property : machine->properties) {
      if (property.isChoice) mixing[property.slot] = Mixing::Choice;
      if (property.kind == Property::Kind::Turn) mixing[property.slot] = Mixing::Angle;
      // A binding is added even if its object isn't found, because PoseAll pairs bindings and
      // properties by index.
      Binding& binding = bindings.emplace_back();
      binding.object = ResolvePath(property.target, &host);
      if (!binding.object || property.kind != Property::Kind::Field) continue;
      for (Component* component : binding.object->Components())
        if (ComponentType::NameOf(*component) == property.component) binding.component = component;
      if (!binding.component)
        Log::Warning(binding.object->Path() + " has no " + property.component + " to animate");
    }
    for (const Machine::Parameter& parameter : machine->parameters) parameters.push_back(parameter.value);
    for (size_t i = 0; i < machine->layers.size(); ++i) {
      layers.emplace_back();
      layers.back().start = layers.back().pose = Pose(machine->slotCount);
    }
    pose = Pose(machine->slotCount);
    // The fraction of the product spreads neighbouring slots over the clip: slot 1 gives 0.618,
    // slot 2 gives 0.236, slot 3 gives 0.854.
    const double golden = host.GetLife().slot * 0.618034;  // so that neighbours start at different times
    stagger = golden - std::floor(golden);
    // Comes last, because Start reads the stagger and the layers. Each layer begins in its state
    // 0, so it must have at least one.
    for (size_t i = 0; i < layers.size(); ++i) Start(static_cast<int>(i), 0, 0);
  }

  // Stores the present value as the rest value. PoseAll calls this only when a property goes from
  // not driven to driven.
  static void TakeHold(const Property& property, Binding& binding) {
    const Object& object = *binding.object;
    switch (property.kind) {
      case Property::Kind::Turn:
        binding.rest[0] = object.LocalRotation();
        return;
      case Property::Kind::Move:
        if (const Rect* rect = Rect::Of(object))
          binding.rest = {rect->AnchoredPosition().x, rect->AnchoredPosition().y};
        else
          binding.rest = {object.LocalPosition().x, object.LocalPosition().y};
        return;
      case Property::Kind::Scale:
        binding.rest = {object.LocalScale().x, object.LocalScale().y};
        return;
      case Property::Kind::Active:
        binding.restChoice = object.IsActiveSelf();
        return;
      case Property::Kind::Field:
        if (binding.component) ReadField(property, binding);
    }
  }

  // Reads a field by its name: Describe shows all fields of the component to the Reader, which
  // keeps the one that matches.
  static void ReadField(const Property& property, Binding& binding) {
    struct Reader : Fields {
      std::string_view name;
      Json value;
      void OnField(std::string_view field, Field& found) override {
        if (field == name) value = found.Get();
      }
    } reader;
    reader.name = property.field;
    binding.component->Describe(reader);
    const Json& value = reader.value;
    if (property.isChoice) {
      binding.restChoice = value;
    } else if (property.isColor) {
      Color color;
      detail::Read(color, value, nullptr);
      binding.rest = {color.r, color.g, color.b, color.a};
    } else if (value.IsNumber()) {
      binding.rest[0] = value.AsFloat();
    } else if (value.IsArray()) {
      for (size_t i = 0; i < std::min<size_t>(value.Size(), 4); ++i) binding.rest[i] = value[i].AsFloat();
    } else {
      Log::Warning(binding.component->Path() + " has no " + property.field + " to animate");
      // Without the component, the field is skipped from now on and the warning isn't repeated.
      binding.component = nullptr;
    }
  }

  void Start(int layer, int state, float fade) {
    Layer& played = layers[layer];
    // The pose already contains a fade that is still under way, so a new fade goes on from what is
    // seen and doesn't jump.
    played.start = played.pose;
    played.state = state;
    // StateOf looks at the layer's state, so that must be set before.
    played.share = StateOf(layer).isStaggered ? stagger : 0;
    played.isFresh = true;
    played.fade = fade;
    played.faded = 0;
    // Wakes a figure whose OnFrame had stopped because everything had ended.
    isOver = false;
  }

  // Finds the layer with the state. If `layer` is given, that one must have it.
  bool Find(std::string_view name, int& layer, int& state) const {
    const int count = static_cast<int>(machine->layers.size());
    // A negative layer searches all of them from the bottom and then receives the layer found. A
    // layer beyond the last gives an empty range, so nothing is found.
    for (int i = layer < 0 ? 0 : layer; i < (layer < 0 ? count : std::min(layer + 1, count)); ++i) {
      state = machine->layers[i].Find(name);
      if (state < 0) continue;
      layer = i;
      return true;
    }
    return false;
  }

  const Machine::State& StateOf(size_t layer) const {
    return machine->layers[layer].states[layers[layer].state];
  }

  // The position of a parameter between two clips of a blend.
  struct Between {
    const Machine::Clip *from, *to;
    float share;
  };
  // Finds the stops on both sides of the parameter. With stops at 0, 1 and 3, the value 2 gives
  // the second and third stop and the share 0.5. Before the first or after the last stop, both
  // ends are the same one and the share is 0. A blend needs at least one stop.
  Between Find(const Machine::Blend& blend) const {
    const float value = parameters[blend.parameter];
    const auto& stops = blend.stops;
    size_t next = 0;
    while (next < stops.size() && stops[next].first <= value) ++next;
    const size_t from = next == 0 ? 0 : next - 1, to = std::min(next, stops.size() - 1);
    const float gap = stops[to].first - stops[from].first;
    return {stops[from].second.get(), stops[to].second.get(),
            gap > 0 ? (value - stops[from].first) / gap : 0};
  }

  // The length of a round, mixed like the poses: a clip of 1 second blended halfway with one of 2
  // seconds takes 1.5. Thus the blended clips stay in step at the same share. A stop without a
  // clip keeps the length reached so far.
  float Seconds(const Machine::State& state) const {
    float seconds = state.clip->length;
    for (const Machine::Blend& blend : state.blends) {
      const Between between = Find(blend);
      seconds = Lerp(between.from ? between.from->length : seconds, between.to ? between.to->length : seconds,
                     between.share);
    }
    return seconds;
  }

  void Advance(size_t index, float seconds) {
    Layer& layer = layers[index];
    const Machine::State& state = StateOf(index);
    // Counted before the speed parameter is applied, so a state that stands still can still fade
    // in.
    layer.faded += seconds;
    if (state.speedParameter >= 0) seconds *= parameters[state.speedParameter];
    const double before = layer.share;
    // Running backwards stops at the start.
    layer.share = std::max(layer.share + seconds / Seconds(state), 0.0);
    if (!state.clip->events.empty()) CollectEvents(*state.clip, before, layer);
    layer.isFresh = false;
  }

  // Collects the events after `before`, up to now. Events at 0 belong to the start.
  void CollectEvents(const Machine::Clip& clip, double before, const Layer& layer) {
    // A loop can pass its end within a frame, so the events of each round touched are tested. From
    // 0.9 to 1.1, an event at 0.05 is called in round 1, at 1.05. A clip without a loop has only
    // round 0, so its events aren't repeated while the share grows beyond 1.
    const double last = clip.isLoop ? std::floor(layer.share) : 0;
    for (double round = clip.isLoop ? std::floor(before) : 0; round <= last; ++round) {
      for (const Machine::Event& event : clip.events) {
        const double moment = round + event.share;
        const bool isAfter = moment > before || (layer.isFresh && moment == before);
        if (isAfter && moment <= layer.share) calls.push_back({event.operation, event.argument});
      }
    }
  }

  void ChangeStates(size_t index) {
    // The order of the list matters, as the first transition that fits is taken and ends the
    // search.
    for (const Machine::Transition& transition : machine->layers[index].transitions) {
      const Layer& layer = layers[index];
      // A negative `from` fits every state except the target itself, which would otherwise start
      // again in each frame.
      if (transition.from >= 0 ? transition.from != layer.state : transition.to == layer.state) continue;
      if (transition.afterEnd && layer.share < 1) continue;
      // No conditions at all also count as fulfilled.
      const bool isAllowed =
          std::all_of(transition.when.begin(), transition.when.end(), [this](const auto& condition) {
            return (parameters[condition.parameter] != 0) == condition.wanted;
          });
      if (!isAllowed) continue;
      // A trigger is used up only by a transition that asks for it. Layers are handled from the
      // bottom, so a higher layer no longer sees a trigger that a lower one has used.
      for (const Machine::Condition& condition : transition.when) {
        if (condition.parameter != trigger) continue;
        parameters[trigger] = 0;
        trigger = -1;
      }
      return Start(static_cast<int>(index), transition.to, transition.fade);
    }
  }

  void PoseLayer(size_t index) {
    static Pose from, to;  // scratch, main thread only
    Layer& layer = layers[index];
    const Machine::State& state = StateOf(index);
    Fill(layer.pose, *state.clip, layer.share);
    for (const Machine::Blend& blend : state.blends) {
      const Between between = Find(blend);
      const auto look = [&](const Machine::Clip* clip, Pose& pose) {
        // A stop without a clip stands for the pose reached so far.
        if (!clip) return void(pose = layer.pose);
        pose.value.resize(layer.pose.value.size());
        pose.weight.resize(layer.pose.value.size());
        Fill(pose, *clip, layer.share);
      };
      // The layer's pose is already the result here.
      if (between.share <= 0 && !between.from) continue;
      // Must come before the swap below: if `to` has no clip, it copies the layer's pose, which
      // the swap replaces.
      if (between.share > 0) look(between.to, to);
      if (between.from) {
        look(between.from, from);
        std::swap(layer.pose, from);
      }
      if (between.share > 0) Mix(layer.pose, to, between.share, mixing);
    }
    // Also covers a fade of 0 seconds, so the division below has a divisor above 0.
    if (layer.faded >= layer.fade) return;
    const float share = layer.faded / layer.fade;
    // The start pose is needed until the fade ends, so the mixing works on a copy.
    from = layer.start;
    // Eases in and out: a quarter of the time gives a share of about 0.16, and half the time gives
    // 0.5.
    Mix(from, layer.pose, share * share * (3 - 2 * share), mixing);
    std::swap(layer.pose, from);
  }

  // Nothing is posed now, and nothing was in the last frame.
  bool IsAtRest() const {
    // After the last frame with weights, PoseAll has to run once more to put the rest values back.
    if (isPosing) return false;
    for (size_t i = 0; i < layers.size(); ++i) {
      const Machine::State& state = StateOf(i);
      if (layers[i].faded < layers[i].fade || !state.clip->curves.empty() || !state.blends.empty())
        return false;
    }
    return true;
  }

  // Each layer holds the end of its clip, or has nothing to show. Nothing changes until somebody plays
  // another state or sets a parameter.
  bool HasEnded() const {
    for (size_t i = 0; i < layers.size(); ++i) {
      const Machine::State& state = StateOf(i);
      // A loop that neither moves nor calls anything may count as ended.
      const bool isEndless =
          state.clip->isLoop && !(state.clip->curves.empty() && state.clip->events.empty());
      if (isEndless || !state.blends.empty() || state.speedParameter >= 0 || layers[i].share < 1 ||
          layers[i].faded < layers[i].fade)
        return false;
    }
    return true;
  }

  void PoseAll() {
    pose.Clear();
    for (size_t i = 0; i < layers.size(); ++i) {
      PoseLayer(i);
      if (i == 0) {
        pose = layers[0].pose;
        continue;
      }
      const Pose& over = layers[i].pose;
      for (size_t slot = 0; slot < over.value.size(); ++slot) {
        const float weight = over.weight[slot];
        if (weight <= 0) continue;
        // Mixes with the layer below if that has a value: 10 below and 30 above with the weight
        // 0.25 make 15. With nothing below, 30 is taken whole and keeps the weight 0.25, so that
        // Apply goes only a quarter of the way from the rest value.
        const float share = pose.weight[slot] > 0 ? weight : 1;
        pose.value[slot] = Mixed(mixing[slot], pose.value[slot], over.value[slot], share);
        pose.weight[slot] = std::max(pose.weight[slot], weight);
      }
    }
    isPosing = false;
    for (size_t i = 0; i < bindings.size(); ++i) {
      const Property& property = machine->properties[i];
      Binding& binding = bindings[i];
      const float weight = pose.weight[property.slot];
      isPosing |= weight > 0;
      if ((weight <= 0 && !binding.isDriven) || !binding.object) continue;
      // The rest value must be read before Apply overwrites it.
      if (!binding.isDriven) TakeHold(property, binding);
      binding.isDriven = weight > 0;  // applied once more after its last clip, to restore the value
      Apply(property, binding, weight);
    }
  }

  // Clips turn and move relative to the rest value and multiply its scale: a rest of 10 degrees, a
  // clip value of 40 and the weight 0.5 make 30 degrees. Fields go from the rest value towards the
  // clip's own value instead. With the weight 0, each kind gives the rest value again.
  void Apply(const Property& property, Binding& binding, float weight) {
    const float* value = &pose.value[property.slot];
    const auto& rest = binding.rest;
    Object& object = *binding.object;
    switch (property.kind) {
      case Property::Kind::Turn:
        return object.SetLocalRotation(rest[0] + Mixed(Mixing::Angle, 0, value[0], weight));
      case Property::Kind::Move: {
        const Vec2 moved{rest[0] + value[0] * weight, rest[1] + value[1] * weight};
        if (Rect* rect = Rect::Of(object)) return rect->SetAnchoredPosition(moved);  // follows the window
        return object.SetLocalPosition({moved.x, moved.y, object.LocalPosition().z});
      }
      case Property::Kind::Scale:
        return object.SetLocalScale(
            {rest[0] * Lerp(1.f, value[0], weight), rest[1] * Lerp(1.f, value[1], weight)});
      case Property::Kind::Active: {
        const bool isActive = Chosen(binding, value[0], weight).AsBool();
        // Calls SetActive only on a real change, not in each frame.
        if (isActive != object.IsActiveSelf()) object.SetActive(isActive);
        return;
      }
      case Property::Kind::Field:
        if (binding.component) SetField(property, binding, value, weight);
    }
  }

  const Json& Chosen(const Binding& binding, float choice, float weight) const {
    // The number of a choice is an index into the machine's choices. It stays whole, since Mixed
    // never averages choices.
    return weight > 0.5f ? machine->choices[static_cast<size_t>(choice)] : binding.restChoice;
  }

  // The counterpart of ReadField: the Writer sets the field with the right name while Describe
  // runs through them. The width can't go beyond the four numbers of `rest`.
  void SetField(const Property& property, const Binding& binding, const float* value, float weight) const {
    struct Writer : Fields {
      std::string_view name;
      Json value;
      Object* host;
      void OnField(std::string_view field, Field& found) override {
        if (field == name) found.Set(value, host);
      }
    } writer;
    writer.name = property.field;
    writer.host = &binding.component->Host();
    if (property.isChoice) {
      writer.value = Chosen(binding, value[0], weight);
    } else if (property.width == 1) {
      writer.value = Lerp(binding.rest[0], value[0], weight);
    } else {
      for (int i = 0; i < property.width; ++i) writer.value.Push(Lerp(binding.rest[i], value[i], weight));
    }
    binding.component->Describe(writer);
  }

  std::shared_ptr<const Machine> machine;
  std::vector<Binding> bindings;  // one for each property
  std::vector<Mixing> mixing;     // by slot
  std::vector<float> parameters;
  double stagger;    // where staggered loops start
  // Is -1 if none is up. The whole figure has one at a time.
  int trigger = -1;  // the parameter that is up until used
  std::vector<Layer> layers;
  Pose pose;
  // Whether the last PoseAll gave weight to any property. It starts as true, so that the first
  // frame poses.
  bool isPosing = true;
  bool isOver = false;      // see HasEnded
  std::vector<Call> calls;  // the calls of this frame
};

Animator::Animator() = default;
Animator::~Animator() = default;

// Makes the playing data when it is first needed, so other components can use the figure before
// its OnWake. The result is null while there is no machine, and the next call tries again.
Animator::Playing* Animator::Ready() const {
  if (!_playing && !_machine.empty())
    if (auto machine = Machine::Get(_machine))
      _playing = std::make_unique<Playing>(std::move(machine), Host());
  return _playing.get();
}

bool Animator::HasState(std::string_view state) const {
  int layer = -1, index;
  return Ready() && _playing->Find(state, layer, index);
}

void Animator::Play(std::string_view state, int layer) { CrossFade(state, 0, layer); }

// An unknown state is ignored. The state that is already playing starts again.
void Animator::CrossFade(std::string_view state, float seconds, int layer) {
  int index;
  if (Ready() && _playing->Find(state, layer, index)) _playing->Start(layer, index, seconds);
}

std::string Animator::State(int layer) const {
  if (!Ready() || layer < 0 || layer >= static_cast<int>(_playing->layers.size())) return {};
  return _playing->StateOf(layer).name;
}

float Animator::Share(int layer) const {
  if (!Ready() || layer < 0 || layer >= static_cast<int>(_playing->layers.size())) return 0;
  const double share = _playing->layers[layer].share;
  // A loop goes on counting rounds, while other clips stop at 1 although the inner share runs on.
  return static_cast<float>(_playing->StateOf(layer).clip->isLoop ? share : std::min(share, 1.0));
}

float Animator::Length(std::string_view state) const {
  int layer = -1, index;
  if (!Ready() || !_playing->Find(state, layer, index)) return 0;
  // Depends on the present parameters of the blends, but not on the speed.
  return _playing->Seconds(_playing->machine->layers[layer].states[index]);
}

void Animator::SetFloat(std::string_view parameter, float value) {
  const int index = Ready() ? _playing->machine->FindParameter(parameter) : -1;
  if (index < 0) return;
  // Setting the same value again, as callers may do in each frame, doesn't wake a figure that has
  // ended.
  _playing->isOver &= _playing->parameters[index] == value;
  _playing->parameters[index] = value;
}

float Animator::GetFloat(std::string_view parameter) const {
  const int index = Ready() ? _playing->machine->FindParameter(parameter) : -1;
  return index < 0 ? 0 : _playing->parameters[index];
}

void Animator::SetBool(std::string_view parameter, bool value) { SetFloat(parameter, value ? 1 : 0); }
bool Animator::GetBool(std::string_view parameter) const { return GetFloat(parameter) != 0; }

void Animator::SetTrigger(std::string_view parameter) {
  const int index = Ready() ? _playing->machine->FindParameter(parameter) : -1;
  if (index < 0) return;
  // A new trigger replaces one that no transition has used yet. Lowering the old one first also
  // works if both are the same.
  if (_playing->trigger >= 0) _playing->parameters[_playing->trigger] = 0;
  _playing->parameters[index] = 1;
  _playing->trigger = index;
  _playing->isOver = false;
}

// Poses the figure as it stands now, without moving time on or calling events.
void Animator::Evaluate() {
  if (Ready()) _playing->PoseAll();
}

void Animator::Describe(Fields& fields) {
  fields("machine", _machine);
  fields("speed", _speed);
  fields.Read("state", [this] { return State(); });
  fields.Read("upperState", [this] { return State(1); });
  fields.Call("Play", [this](const Json& state) { Play(state.AsText()); });
  fields.Call("SetTrigger", [this](const Json& parameter) { SetTrigger(parameter.AsText()); });
}

void Animator::OnWake() { Ready(); }

void Animator::OnEnable() { Evaluate(); }

void Animator::OnDisable() {
  if (!_playing) return;
  for (size_t i = 0; i < _playing->layers.size(); ++i) {
    _playing->Start(static_cast<int>(i), 0, 0);
    // Start keeps the old pose, so it is cleared here; a fade begun while disabled then doesn't
    // start from it. Parameters stay as they are.
    _playing->layers[i].pose.Clear();
  }
}

void Animator::OnFrame() {
  if (!_playing || _playing->isOver) return;
  const float seconds = Time::instance().Frame() * _speed;
  for (size_t i = 0; i < _playing->layers.size(); ++i) {
    _playing->Advance(i, seconds);
    _playing->ChangeStates(i);
  }
  // Transitions come before this, so a new state is posed in the same frame.
  if (!_playing->IsAtRest()) _playing->PoseAll();
  // With negative time the share can still run back from the end, so the figure isn't over.
  _playing->isOver = seconds >= 0 && _playing->HasEnded();
  if (_playing->calls.empty()) return;
  // A called operation can play another state or destroy this figure.
  for (const Playing::Call& call : std::exchange(_playing->calls, {})) {
    // Becomes null if an operation destroys this animator. The rest of the calls are then dropped,
    // and no member is touched any more.
    const Ref<Animator> self = this;
    bool isHeard = false;
    // Offers the call to the components of the figure, then to those of each parent, until one of
    // them takes it.
    for (Ref<Object> object = Host(); object && !isHeard; object = object->Parent()) {
      const auto components = object->Components();
      for (Component* component : components) {
        Guarded(
            [&] {
              isHeard = true;  // stays true if the operation throws
              isHeard = CallOperation(*component, call.operation, call.argument);
            },
            [&] { return Path() + " " + call.operation; });
        if (isHeard || !self) break;
      }
      if (!self) return;
    }
  }
}

}  // namespace seaside
