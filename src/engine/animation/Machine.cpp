/*
 * Turns the JSON record of a state machine into a Machine and calculates the values of its curves.
 * The poses of a clip become a KeyPose for each key time, in which positions of limbs are solved
 * into angles; the numbers are then spread over curves, one for each slot. Clips of all layers
 * share one table of properties, so a slot means the same thing in each of them. Parameters and
 * limbs have to be read before the layers, and the states of a layer before its transitions.
 * Curve::At() later reads the finished curves without changing them.
 */
#include "engine/animation/Machine.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/base/Vector.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <stdexcept>
#include <unordered_map>

namespace seaside {

namespace {

using Kind = Machine::Property::Kind;

// The share stays 0, so Curve::At() gives the value of the earlier key until the next key is
// reached.
float Hold(float) { return 0; }
// Starts and ends without speed: a share of 0.25 becomes 0.0625 * 2.5 = 0.156, while 0.5 stays
// 0.5.
float InOut(float share) { return share * share * (3 - 2 * share); }

Easing EaseNamed(const std::string& name) {
  // "flow" has no function: a null ease makes Curve::At() use the cubic curve with the slopes from
  // SetSlopes(). Keys without an ease get the same.
  static const std::pair<const char*, Easing> eases[] = {
      {"flow", nullptr}, {"linear", Ease::Linear}, {"in", Ease::InQuad},        {"out", Ease::OutQuad},
      {"inOut", InOut},  {"back", Ease::OutBack},  {"bounce", Ease::OutBounce}, {"hold", Hold}};
  for (const auto& [known, ease] : eases)
    if (name == known) return ease;
  throw std::runtime_error("unknown ease \"" + name + "\"");
}

// Swaps the side at the end of a name: "arm_left" becomes "arm_right". Names without a side stay
// as they are, so the middle of the body keeps its target.
std::string Mirrored(const std::string& name) {
  if (name.ends_with("_left")) return name.substr(0, name.size() - 5) + "_right";
  if (name.ends_with("_right")) return name.substr(0, name.size() - 6) + "_left";
  return name;
}

Vec2 ReadPoint(const Json& value) {
  if (value.Items().size() < 2) throw std::runtime_error("expected [x, y]");
  return {value[0].AsFloat(), value[1].AsFloat()};
}

// Turns around the origin; callers subtract the centre first.
Vec2 Turned(Vec2 point, float degrees) { return Affine::Place({}, degrees, {1, 1}).Apply(point); }

// Two bones with an end (a hand or foot). A pose can give the position of the end instead of the bones'
// angles.
struct Limb {
  std::string bones[3];
  Vec2 at;  // the first bone, in the space of the bone that carries it
  float lengths[2];
  float bend;          // 1 bends forward like an elbow, -1 back like a knee
  float sole;          // the height of the end above the given point
  std::string ground;  // when set, points are in the space around this bone: feet stay while it moves
  Vec2 groundAt;
};

// The values of a key, before the positions of limbs become angles.
struct KeyPose {
  using Value = std::array<float, 4>;
  struct Part {
    std::string target;
    // An index into the machine's properties, not a slot. It stays right when that list grows,
    // which a pointer would not.
    int property;
    Value value;
  };
  struct Reach {
    std::string limb;
    Vec2 point;
    float angle;
    float bend;  // -1 bends the other way
  };
  std::vector<Part> parts;
  std::vector<Reach> reaches;
};

}  // namespace

// Makes a machine from its file. A state with an error is left out.
class MachineReader {
 public:
  MachineReader(const Json& record, Machine& machine, const std::string& where)
      : _record(record), _machine(machine), _where(where) {}

  // The order matters. Declared parameters must come first to keep their starting values, since
  // later mentions would add them with a default. Limbs must be known before the poses, because
  // ReadPose() takes an array for a position only if its name is a limb. Without "layers" the
  // record itself is read as the single layer.
  void Read() {
    for (const auto& [name, value] : _record["parameters"].Members())
      Try("parameters." + name,
          [&] { AddParameter(std::string(name), value.IsBool() ? value.AsBool() : value.AsFloat()); });
    for (const auto& [name, limb] : _record["limbs"].Members())
      Try("limbs." + name, [&] { ReadLimb(std::string(name), limb); });
    if (_record.Has("layers")) {
      for (const Json& layer : _record["layers"].Items()) ReadLayer(layer);
    } else {
      ReadLayer(_record);
    }
  }

 private:
  template <class Call>
  void Try(const std::string& place, Call&& call) {
    // An exception ends only the item at this place, and reading goes on with the next.
    // Parameters, properties and choices that the item had already added stay in the machine,
    // which leaves the indices of others valid.
    try {
      call();
    } catch (const std::exception& error) {
      Log::Error(_where + ": " + place + ": " + error.what());
    }
  }

  // The value counts only for a new parameter; a known one keeps the value it has.
  int AddParameter(const std::string& name, float value = 0) {
    const int known = _machine.FindParameter(name);
    if (known >= 0) return known;
    _machine.parameters.push_back({name, value});
    return static_cast<int>(_machine.parameters.size()) - 1;
  }

  void ReadLimb(const std::string& name, const Json& record) {
    Limb limb;
    for (int i = 0; i < 3; ++i) limb.bones[i] = record.At("bones")[i].AsText();
    for (int i = 0; i < 2; ++i) limb.lengths[i] = record.At("lengths")[i].AsFloat();
    limb.at = ReadPoint(record.At("at"));
    limb.bend = record.Get("bend", 1.f);
    limb.sole = record.Get("sole", 0.f);
    limb.ground = record.Get("ground", "");
    if (!limb.ground.empty()) limb.groundAt = ReadPoint(record.At("groundAt"));
    // Stored last, so that a limb with an error doesn't stay half read.
    _limbs[name] = limb;
  }

  void ReadLayer(const Json& record) {
    Machine::Layer& layer = _machine.layers.emplace_back();
    const std::string place = "layer " + std::to_string(_machine.layers.size() - 1) + " ";
    // MakeClip() falls back on this mask, so it must be set before the states are read.
    _mask = record["mask"];
    for (const auto& [name, state] : record["states"].Members())
      Try(place + name, [&] { layer.states.push_back(ReadState(std::string(name), state)); });
    // Every layer has the state "none", which shows the layer below.
    if (layer.Find("none") < 0) layer.states.push_back({"none", std::make_shared<Machine::Clip>(), {}, -1});
    int number = 0;
    for (const Json& transition : record["transitions"].Items())
      Try(place + "transition " + std::to_string(number++), [&] { ReadTransition(transition, layer); });
  }

  void ReadTransition(const Json& record, Machine::Layer& layer) {
    const auto find = [&](const std::string& name) {
      // Transitions keep indices of states, so the states must already be in place. If a state was
      // left out because of an error, the transitions that name it fail here and are left out too.
      const int state = layer.Find(name);
      if (state < 0) throw std::runtime_error("unknown state \"" + name + "\"");
      return state;
    };
    Machine::Transition transition{record.Has("from") ? find(record["from"].AsText()) : -1,
                                   find(record.At("to").AsText()),
                                   record.Get("fade", 0.f),
                                   record.Get("afterEnd", false),
                                   {}};
    const Json& when = record["when"];
    // "when" can be a single text or a list. A leading "!" asks for the opposite: "!open" becomes
    // the parameter "open" with wanted = false. Parameters that weren't declared are added with 0.
    for (const Json& item : when.IsText() ? Json::Array{when} : when.Items()) {
      const std::string& name = item.AsText();
      const bool wanted = !name.starts_with('!');
      transition.when.push_back({AddParameter(wanted ? name : name.substr(1)), wanted});
    }
    if (transition.when.empty() && !transition.afterEnd)
      throw std::runtime_error("needs \"when\" or \"afterEnd\"");
    layer.transitions.push_back(std::move(transition));
  }

  Machine::State ReadState(const std::string& name, const Json& record) {
    Machine::State state{name, MakeClip(record), {}, -1};
    // MakeClip() resolves "use" for itself; the state needs the full record as well, so that it
    // also takes over "staggered", "speed" and "blend" from the used clip.
    const Json full = Resolved(record);
    state.isStaggered = full.Get("staggered", false);
    // "speed" names a parameter. If it isn't declared it starts at 1 instead of the usual 0.
    if (full.Has("speed")) state.speedParameter = AddParameter(full["speed"].AsText(), 1);
    for (const auto& [parameter, stops] : full["blend"].Members()) {
      Machine::Blend blend{AddParameter(std::string(parameter)), {}};
      bool startsAtZero = false;
      for (const auto& [at, clip] : stops.Members()) {
        float value;
        if (!ParseFloat(at, value)) throw std::runtime_error("\"" + at + "\" is no value of " + parameter);
        startsAtZero = startsAtZero || value == 0;
        blend.stops.push_back({value, clip.IsNull() ? nullptr : MakeClip(NamedClip(clip.AsText()))});
      }
      // Makes sure that there is a stop at 0, with no clip of its own. Stops at 1 and 2 thus
      // become 0, 1 and 2; the sorting below puts it in its place.
      if (!startsAtZero) blend.stops.push_back({0, nullptr});
      std::sort(blend.stops.begin(), blend.stops.end(), [](auto& a, auto& b) { return a.first < b.first; });
      state.blends.push_back(std::move(blend));
    }
    return state;
  }

  // The first match counts: the shared clips, then the states of the layers in their order, then
  // the states of a file without layers. A state can therefore serve as a clip for another.
  const Json& NamedClip(const std::string& name) const {
    if (const Json* clip = _record["clips"].IsObject() ? _record["clips"].Members().Find(name) : nullptr)
      return *clip;
    for (const Json& layer : _record["layers"].Items())
      if (layer["states"].Has(name)) return layer["states"][name];
    if (_record["states"].Has(name)) return _record["states"][name];
    throw std::runtime_error("unknown clip \"" + name + "\"");
  }

  // Returns the record with everything that it takes from the clip in "use".
  Json Resolved(const Json& record, int depth = 0) const {
    if (!record.Has("use")) return record;
    if (depth > 8) throw std::runtime_error("clips use each other in a circle");
    // The used clip is the base and the record's own members replace its members whole. A record
    // with its own "keys" keeps none of the used keys, but still takes over "length" or "loop" if
    // it doesn't set them.
    Json full = Resolved(NamedClip(record["use"].AsText()), depth + 1);
    for (const auto& [key, value] : record.Members())
      if (key != "use") full[key] = value;
    return full;
  }

  std::shared_ptr<const Machine::Clip> MakeClip(const Json& part) {
    const Json record = Resolved(part);
    auto clip = std::make_shared<Machine::Clip>();
    clip->isLoop = record.Get("loop", false);
    struct Moment {
      float time;
      Easing ease;
      KeyPose pose;
    };
    std::vector<Moment> moments;
    const auto readKeys = [&](const Json& keys) {
      for (const auto& [at, pose] : keys.Members()) {
        Moment moment{0, nullptr, {}};
        if (!ParseFloat(at, moment.time) || moment.time < 0)
          throw std::runtime_error("\"" + at + "\" is no time");
        // The ease belongs to the stretch that begins at this key, not to the one that leads to
        // it.
        if (pose.IsObject() && pose.Has("ease")) moment.ease = EaseNamed(pose["ease"].AsText());
        ReadPose(pose, moment.pose, 0);
        // Solved for each key alone, so a limb sees only the turn and move that this key itself
        // gives to its ground bone. After this the pose holds nothing but parts.
        Solve(moment.pose);
        moments.push_back(std::move(moment));
      }
    };
    readKeys(record["keys"]);
    readKeys(record["over"]);  // a second row of keys, with times of its own
    // The curves take their keys in this order, and Curve::At() needs them sorted by time. For
    // equal times the stable sort leaves "over" behind "keys", so from that moment the value of
    // "over" counts.
    std::stable_sort(moments.begin(), moments.end(), [](auto& a, auto& b) { return a.time < b.time; });
    const float last = moments.empty() ? 0 : moments.back().time;
    // Without "length" the clip ends at its last key, or after 1 second if there is none later
    // than 0. The lower limit keeps the division of event times valid.
    clip->length = std::max(record.Get("length", last > 0 ? last : 1.f), 0.001f);

    // A mask of the clip replaces the one of the layer; the two aren't combined.
    const Json& mask = record.Has("mask") ? record["mask"] : _mask;
    std::unordered_map<int, size_t> curveOf;
    for (const Moment& moment : moments) {
      for (const KeyPose::Part& part : moment.pose.parts) {
        const Machine::Property& property = _machine.properties[part.property];
        if (!IsIn(mask, part.target)) continue;
        for (int i = 0; i < property.width; ++i) {
          // Each number of a property gets its own curve: a colour with slot 5 fills the curves of
          // slots 5 to 8. A curve is made together with its first key, so none is ever empty.
          const auto [found, isNew] = curveOf.try_emplace(property.slot + i, clip->curves.size());
          if (isNew) clip->curves.push_back({property.slot + i, {}});
          // Choices are indices, and a value between two indices would mean nothing, so they hold
          // whatever ease the key asks for. The slope stays 0 until SetSlopes().
          clip->curves[found->second].keys.push_back(
              {moment.time, part.value[i], 0, property.isChoice ? Hold : moment.ease});
        }
      }
    }
    for (const Json& event : record["events"].Items()) {
      // Events are kept as a share of the length: in a clip of 2 seconds an event at 0.5 gets
      // 0.25. Times outside the clip move to its start or end.
      const float time = event.At("at").AsFloat();
      clip->events.push_back({Clamp01(time / clip->length), event.At("call").AsText(), event["with"]});
    }
    // Must come before the events are sorted and the slopes are set, since both depend on the
    // final order.
    if (record.Get("isReversed", false)) Reverse(*clip);
    std::stable_sort(clip->events.begin(), clip->events.end(),
                     [](auto& a, auto& b) { return a.share < b.share; });
    for (Machine::Curve& curve : clip->curves) SetSlopes(curve, *clip);
    return clip;
  }

  static void Reverse(Machine::Clip& clip) {
    for (Machine::Curve& curve : clip.curves) {
      std::reverse(curve.keys.begin(), curve.keys.end());
      for (Machine::Key& key : curve.keys) key.time = clip.length - key.time;
      // In a loop the end is also the start, so a key that lands on the end moves to 0 and to the
      // front. With a length of 1, keys at 0, 0.25 and 0.5 turn into 0.5, 0.75 and 1, and then
      // into 0, 0.5 and 0.75.
      if (clip.isLoop && curve.keys.back().time >= clip.length) {
        curve.keys.back().time = 0;
        std::rotate(curve.keys.begin(), curve.keys.end() - 1, curve.keys.end());
      }
    }
    for (Machine::Event& event : clip.events) event.share = 1 - event.share;
  }

  // Monotone cubic curves: they don't go beyond their keys, because they are flat where the value changes
  // direction.
  static void SetSlopes(Machine::Curve& curve, const Machine::Clip& clip) {
    auto& keys = curve.keys;
    const size_t count = keys.size();
    // The change per second between two keys. The extra time is the clip's length where a loop
    // passes its end, as the later key then has the smaller time. Keys at the same time give 0
    // instead of a division by zero.
    const auto rise = [&](size_t from, size_t to, float extra) {
      const float time = keys[to].time - keys[from].time + extra;
      return time <= 0 ? 0 : (keys[to].value - keys[from].value) / time;
    };
    for (size_t i = 0; i < count; ++i) {
      const bool isFirst = i == 0, isLast = i + 1 == count;
      // These keys keep the slope 0: with fewer than three keys each is an extreme, and a clip
      // that doesn't loop starts and ends at rest.
      if (count < 3 || (!clip.isLoop && (isFirst || isLast))) continue;
      const float before = rise(isFirst ? count - 1 : i - 1, i, isFirst ? clip.length : 0);
      const float after = rise(i, isLast ? 0 : i + 1, isLast ? clip.length : 0);
      // The harmonic mean stays near the gentler side: rises of 1 and 3 give 1.5. If one is 0 or
      // the signs differ the slope is 0, which also keeps the divisor from being 0.
      keys[i].slope = before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }
  }

  static bool IsIn(const Json& mask, const std::string& target) {
    return mask.Size() == 0 ||
           std::find(mask.Items().begin(), mask.Items().end(), Json(target)) != mask.Items().end();
  }

  // Poses

  void ReadPose(const Json& record, KeyPose& pose, int depth) {
    // The depth also counts lists, "use" and "mirror", so deep nesting without a circle reaches
    // this limit too.
    if (depth > 16) throw std::runtime_error("poses use each other in a circle");
    if (record.IsText()) {
      const Json* named =
          _record["poses"].IsObject() ? _record["poses"].Members().Find(record.AsText()) : nullptr;
      if (!named) throw std::runtime_error("unknown pose \"" + record.AsText() + "\"");
      return ReadPose(*named, pose, depth + 1);
    }
    if (record.IsArray()) {
      // All items write into the same pose, so a later one replaces what an earlier one set.
      for (const Json& item : record.Items()) ReadPose(item, pose, depth + 1);
      return;
    }
    // Members take effect in turn: a "use" replaces settings read before it and gives way to those
    // read after it.
    for (const auto& [key, value] : record.Members()) {
      const std::string name(key);
      if (name == "use") {
        ReadPose(value, pose, depth + 1);
      } else if (name == "mirror") {
        // Read into a pose of its own, so that settings already made in the outer pose aren't
        // mirrored with it. Only the names change sides: a turn of 30 for "arm_left" becomes a
        // turn of 30 for "arm_right".
        KeyPose other;
        ReadPose(value, other, depth + 1);
        for (const KeyPose::Part& part : other.parts) {
          // A copy, because AddProperty() can move the list. It also gives the mirrored property
          // its own slot if it is new.
          Machine::Property property = _machine.properties[part.property];
          property.target = Mirrored(property.target);
          Set(pose, AddProperty(property), part.value);
        }
        for (const KeyPose::Reach& reach : other.reaches)
          Set(pose, {Mirrored(reach.limb), reach.point, reach.angle, reach.bend});
      } else if (value.IsArray() && _limbs.contains(name)) {
        // The array is x, y, the angle of the end and the bend, where the last two default to 0
        // and 1. Arrays for names that aren't limbs end in the error below.
        Set(pose, {name, ReadPoint(value), value.Size() > 2 ? value[2].AsFloat() : 0,
                   value.Size() > 3 ? value[3].AsFloat() : 1});
      } else if (value.IsNumber()) {
        ReadProperty(name, "turn", value, pose);
      } else if (value.IsObject()) {
        for (const auto& [property, setting] : value.Members())
          ReadProperty(name, std::string(property), setting, pose);
      } else if (name != "ease") {
        throw std::runtime_error("\"" + name + "\" should be degrees or an object");
      }
    }
  }

  void ReadProperty(const std::string& target, const std::string& name, const Json& value, KeyPose& pose) {
    Machine::Property property;
    property.target = target;
    KeyPose::Value numbers{};
    if (name == "turn") {
      property.kind = Kind::Turn;
      numbers[0] = value.AsFloat();
    } else if (name == "move" || name == "scale") {
      property.kind = name == "move" ? Kind::Move : Kind::Scale;
      property.width = 2;
      // A single number counts for both axes.
      const Vec2 pair = value.IsNumber() ? Vec2{value.AsFloat(), value.AsFloat()} : ReadPoint(value);
      numbers = {pair.x, pair.y};
    } else {
      // Split at the first dot, so a field's name may contain further dots.
      const size_t dot = name.find('.');
      if (name == "isActive") {
        property.kind = Kind::Active;
      } else if (dot != name.npos) {
        property.kind = Kind::Field;
        property.component = name.substr(0, dot);
        property.field = name.substr(dot + 1);
      } else {
        throw std::runtime_error("\"" + name + "\" is neither a placement nor a \"Component.field\"");
      }
      // A text is a colour only if it starts with "#". Other texts, and true or false, are
      // choices, which also holds for "isActive".
      property.isColor = value.IsText() && value.AsText().starts_with('#');
      property.isChoice = value.IsBool() || (value.IsText() && !property.isColor);
      if (property.isColor) {
        property.width = 4;
        numbers = ReadColor(value.AsText());
      } else if (property.isChoice) {
        numbers[0] = static_cast<float>(ChoiceIndex(value));
      } else if (value.IsNumber()) {
        numbers[0] = value.AsFloat();
      } else {
        property.width = static_cast<int>(value.Items().size());
        if (property.width < 1 || property.width > 4)
          throw std::runtime_error(name + ": expected 1 to 4 numbers");
        for (int i = 0; i < property.width; ++i) numbers[i] = value[i].AsFloat();
      }
    }
    Set(pose, AddProperty(property), numbers);
  }

  // One list serves all properties of the machine. Equal values share an index, and entries are
  // never removed, so indices stored in keys stay right.
  size_t ChoiceIndex(const Json& value) {
    auto& choices = _machine.choices;
    const size_t index = std::find(choices.begin(), choices.end(), value) - choices.begin();
    if (index == choices.size()) choices.push_back(value);
    return index;
  }

  static KeyPose::Value ReadColor(const std::string& text) {
    // Checked before the conversion, because std::stoi would accept signs and stop quietly at a
    // wrong character. The search starts behind the "#".
    if ((text.size() != 7 && text.size() != 9) ||
        text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos)
      throw std::runtime_error("expected a colour like \"#RRGGBB\"");
    // Without a fourth pair the colour is opaque: "#FF8000" gives 1, 0.502, 0 and 1.
    KeyPose::Value parts{1, 1, 1, 1};
    for (size_t i = 0; i * 2 + 1 < text.size(); ++i)
      parts[i] = static_cast<float>(std::stoi(text.substr(i * 2 + 1, 2), nullptr, 16)) / 255;
    return parts;
  }

  // Finds the property or adds it with the next free slots: after a move in slots 0 and 1, a turn
  // gets slot 2. Values of equal target, kind, component and field share their slots, so their
  // widths must agree throughout the machine.
  int AddProperty(Machine::Property property) {
    for (size_t i = 0; i < _machine.properties.size(); ++i) {
      const Machine::Property& known = _machine.properties[i];
      if (known.target != property.target || known.kind != property.kind ||
          known.component != property.component || known.field != property.field)
        continue;
      if (known.width != property.width || known.isChoice != property.isChoice)
        throw std::runtime_error(property.target + ": " + property.field + " is of another kind elsewhere");
      return static_cast<int>(i);
    }
    property.slot = _machine.slotCount;
    _machine.slotCount += property.width;
    _machine.properties.push_back(property);
    return static_cast<int>(_machine.properties.size()) - 1;
  }

  // The last setting counts: the angle of a bone removes the position of its limb, and the other way round.
  void Set(KeyPose& pose, int property, const KeyPose::Value& value) {
    const std::string& target = _machine.properties[property].target;
    // The angle of any one of the three bones removes the whole position. It must happen here,
    // since Solve() would otherwise overwrite the angle later.
    if (_machine.properties[property].kind == Kind::Turn)
      std::erase_if(pose.reaches, [&](const KeyPose::Reach& reach) { return IsBoneOf(reach.limb, target); });
    for (KeyPose::Part& part : pose.parts)
      if (part.property == property) return void(part.value = value);
    pose.parts.push_back({target, property, value});
  }
  void Set(KeyPose& pose, const KeyPose::Reach& reach) {
    // Removes the angles of all three bones, but leaves their moves and scales.
    std::erase_if(pose.parts, [&](const KeyPose::Part& part) {
      return _machine.properties[part.property].kind == Kind::Turn && IsBoneOf(reach.limb, part.target);
    });
    for (KeyPose::Reach& known : pose.reaches)
      if (known.limb == reach.limb) return void(known = reach);
    pose.reaches.push_back(reach);
  }

  bool IsBoneOf(const std::string& limb, const std::string& target) const {
    // Throws if there is no such limb, which can happen with a mirrored name. The state being read
    // is then left out.
    const auto& bones = _limbs.at(limb).bones;
    return std::find(std::begin(bones), std::end(bones), target) != std::end(bones);
  }

  // A bone that the pose doesn't turn counts as 0, the same as Move() gives no offset.
  float Turn(const KeyPose& pose, const std::string& target) const {
    for (const KeyPose::Part& part : pose.parts)
      if (part.target == target && _machine.properties[part.property].kind == Kind::Turn)
        return part.value[0];
    return 0;
  }
  Vec2 Move(const KeyPose& pose, const std::string& target) const {
    for (const KeyPose::Part& part : pose.parts)
      if (part.target == target && _machine.properties[part.property].kind == Kind::Move)
        return {part.value[0], part.value[1]};
    return {};
  }

  // Two-bone inverse kinematics (IK): calculates the angles of the three bones from the positions of limbs.
  void Solve(KeyPose& pose) {
    // The list is emptied first, because setting a turn erases from pose.reaches, which must not
    // be the list that this loop walks through.
    for (const KeyPose::Reach& reach : std::exchange(pose.reaches, {})) {
      const Limb& limb = _limbs.at(reach.limb);
      Vec2 way = reach.point + Vec2{0, limb.sole};
      float ground = 0;
      if (!limb.ground.empty()) {
        ground = Turn(pose, limb.ground);
        // Brings the point into the space of the ground bone by undoing its place, move and turn.
        // If the hips sink by 5, a foot 80 below them gets a target only 75 below, so the knee
        // bends and the foot stays.
        way = Turned(way - limb.groundAt - Move(pose, limb.ground), -ground);
      }
      way = way - limb.at;
      const auto [upper, lower] = limb.lengths;
      // Keeps the triangle possible: lengths of 40 and 30 allow 10.001 to 69.965. A limb whose
      // point is out of reach points towards it and stays a little bent. The distance also never
      // becomes 0, by which the angle below is divided.
      const float distance =
          std::clamp(Length(way), std::abs(upper - lower) + 0.001f, (upper + lower) * 0.9995f);
      // Rounding can push a cosine slightly past 1, for which std::acos gives no number.
      const auto degrees = [](float cosine) {
        return std::acos(std::clamp(cosine, -1.f, 1.f)) * 180 / std::numbers::pi_v<float>;
      };
      // By the law of cosines, 0 for a straight limb. Lengths of 30 and 40 with a distance of 50
      // have a right angle at the joint, so the bend is 90.
      const float bend =
          180 - degrees((upper * upper + lower * lower - distance * distance) / (2 * upper * lower));
      // The angle between the upper bone and the line to the point, 53.13 in the same example. For
      // a point straight below and a bend of 1, the first bone turns to -53.13 and the second by
      // 90, which puts the end exactly below.
      const float aside =
          degrees((upper * upper + distance * distance - lower * lower) / (2 * upper * distance));
      // Hanging straight down is 0, forward is 90.
      float first =
          std::atan2(way.x, -way.y) * 180 / std::numbers::pi_v<float> - reach.bend * limb.bend * aside;
      // A raised arm moves over the head, not past the knees.
      if (first < (reach.bend < 0 ? 0 : -130)) first += 360;
      const float second = reach.bend * limb.bend * bend;
      // Turns add up along the bones, so with a ground the turns above the end are taken off
      // again. With a ground of 10, a first of -53 and a second of 90, an angle of 0 needs -47.
      // Without a ground the angle is relative to the lower bone.
      const float end = reach.angle - (limb.ground.empty() ? 0 : ground + first + second);
      const float turns[] = {first, second, end};
      // From here on the limb is three ordinary turns, so between keys the angles change smoothly,
      // not the position of the end.
      for (int i = 0; i < 3; ++i) {
        Machine::Property property;
        property.target = limb.bones[i];
        property.kind = Kind::Turn;
        Set(pose, AddProperty(property), {turns[i]});
      }
    }
  }

  const Json& _record;
  Machine& _machine;
  const std::string& _where;
  std::unordered_map<std::string, Limb> _limbs;
  Json _mask;  // of the layer being read
};

// Needs at least one key, sorted by time. The time is in seconds within the clip; a loop's time
// must already be brought back into its length.
float Machine::Curve::At(float time, float length, bool isLoop) const {
  const size_t count = keys.size();
  if (count == 1) return keys[0].value;
  // Becomes the first key after the time: 0 before the first key, count after the last one. Of
  // several keys at exactly this time the last counts.
  size_t next = 0;
  while (next < count && keys[next].time <= time) ++next;
  if (!isLoop && next == 0) return keys.front().value;
  if (!isLoop && next == count) return keys.back().value;
  const Key& from = keys[next == 0 ? count - 1 : next - 1];
  const Key& to = keys[next == count ? 0 : next];
  float seconds = to.time - from.time, passed = time - from.time;
  // Between the last and the first key a loop runs over its end. With a length of 2 and keys at
  // 0.5 and 1.5, the time 0.25 gives seconds = -1 + 2 = 1 and passed = -1.25 + 2 = 0.75.
  if (next == 0 || next == count) seconds += length;
  if (next == 0) passed += length;
  // Happens in a loop with keys at both 0 and its length, where no time lies between the last and
  // the first.
  if (seconds <= 0) return to.value;
  const float t = passed / seconds;
  if (from.ease) return from.value + (to.value - from.value) * from.ease(t);
  const float t2 = t * t, t3 = t2 * t;
  // A cubic Hermite curve. The slopes are per second while t runs from 0 to 1, hence the factor of
  // seconds.
  return from.value * (2 * t3 - 3 * t2 + 1) + to.value * (3 * t2 - 2 * t3) +
         seconds * (from.slope * (t3 - 2 * t2 + t) + to.slope * (t3 - t2));
}

int Machine::Layer::Find(std::string_view state) const {
  for (size_t i = 0; i < states.size(); ++i)
    if (states[i].name == state) return static_cast<int>(i);
  return -1;
}

int Machine::FindParameter(std::string_view name) const {
  for (size_t i = 0; i < parameters.size(); ++i)
    if (parameters[i].name == name) return static_cast<int>(i);
  return -1;
}

// Returns a machine even if items had errors, since the reader logs those and goes on.
std::shared_ptr<const Machine> Machine::Read(const Json& record, const std::string& where) {
  auto machine = std::make_shared<Machine>();
  MachineReader(record, *machine, where).Read();
  return machine;
}

std::shared_ptr<const Machine> Machine::Get(const std::string& name) {
  static std::unordered_map<std::string, std::weak_ptr<const Machine>> known;  // by file
  const Files::Path file = Files::Content() / "figures" / (name + ".json");
  // Weak, so a machine is shared while something uses it and is read from its file again
  // afterwards. After an error the entry stays empty, and the next call tries again.
  std::weak_ptr<const Machine>& kept = known[file.string()];
  if (auto machine = kept.lock()) return machine;
  const std::string where = "figures/" + name + ".json";
  std::string text;
  if (!Files::Read(file, text)) {
    Log::Error(where + ": can't be read");
    return nullptr;
  }
  std::shared_ptr<const Machine> machine;
  try {
    machine = Read(Json::Parse(text), where);
  } catch (const std::exception& error) {
    Log::Error(where + ": " + error.what());
  }
  kept = machine;
  return machine;
}

}  // namespace seaside
