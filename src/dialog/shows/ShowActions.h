#pragma once
#include "dialog/shows/Show.h"

#include <string_view>
#include <vector>

namespace seaside {

// One frame of a running action.
struct ShowStep {
  Show& show;
  Show::Action& action;
  Show::Actor* actor;  // none if the action names no actor of the show
  float seconds;

  const Json& operator[](const char* key) const { return action.values[key]; }
};

// A kind of action, named by "type" in the script. ShowActions.cpp has the list.
struct ShowActionKind {
  enum class Value { Text, Number, Flag, Vector, List, Record };
  struct Key {
    const char* name;
    Value value;
  };

  static const ShowActionKind* Find(std::string_view type);

  void CheckValues(const Json& record) const;  // throws if a key is missing or has the wrong kind
  bool Tick(const ShowStep& step) const;       // returns true when the action has finished

  const char* type;
  std::vector<Key> keys;
  bool (*handler)(const ShowStep&);
  const char* onlyCharacters = nullptr;  // the error message for actors that aren't characters
};

}  // namespace seaside
