#pragma once
#include "engine/base/Json.h"
#include "engine/scene/Object.h"

#include <functional>
#include <string>
#include <string_view>

namespace seaside {

class Fields;

// Looks into the running game by paths, for play scripts and the debug console:
//   ClockManager.G_Time.hour                 the one component of that class, or a name given with Inspected
//   @player/PlayerState._val_full.ThisVal    an object, its component and described fields
//   @yard/door.active, @person.position.x    what every object has
//   @player.friends.0.name                   items of lists, through references
// A path that leads nowhere throws std::runtime_error that says what there is instead.
class Inspector {
 public:
  static Json Get(std::string_view path);
  static void Set(std::string_view path, const Json& value);
  static void Call(std::string_view path, const Json& argument = {});  // "ClockManager.Pause"
  // Shows a value for people. An object is shown as a tree with its components and fields.
  static std::string Show(std::string_view path);
  static std::string Tree(Object& object);  // includes only fields that differ from a new component's
  static std::string Readable(const Json& value);
  // What a word of a script stands for: 3, 2.5, true, none, [1, 2], a text, or the value of a path like
  // @door.position.
  static Json ValueOf(const std::string& word);
};

// Gives a service or plain object a name for paths:
//   static const Inspected time("Time", [](Fields& fields) { fields.Read("now", ...); });
class Inspected {
 public:
  Inspected(std::string name, std::function<void(Fields&)> describe);
  ~Inspected();
  Inspected(const Inspected&) = delete;
  Inspected& operator=(const Inspected&) = delete;

 private:
  std::string _name;
};

}  // namespace seaside
