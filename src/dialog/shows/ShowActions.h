#pragma once
#include "dialog/shows/Show.h"

#include <string_view>
#include <vector>

namespace seaside {

// One frame of a running action.
struct ShowStep {
  Show& show;
  Show::Action& action;
  Show::Actor* actor;  // none when it names nobody of the cast
  float seconds;

  const Json& operator[](const char* key) const { return action.values[key]; }
};

// What a script can ask for with an action's "type". The list of them all is in ShowActions.cpp.
struct ShowActionKind {
  enum class Value { Text, Number, Flag, Vector, List, Record };
  struct Key {
    const char* name;
    Value value;
  };

  static const ShowActionKind* Find(std::string_view type);

  void CheckValues(const Json& record) const;  // throws when a key is missing or of another kind
  bool Tick(const ShowStep& step) const;       // true when it has completed

  const char* type;
  std::vector<Key> keys;
  bool (*handler)(const ShowStep&);
  const char* onlyCharacters = nullptr;  // the complaint about any other actor
};

}  // namespace seaside
