#pragma once
#include "engine/base/Json.h"

#include <functional>
#include <string_view>

namespace seaside {

using LoadEntry = std::function<void(const Json& entry)>;

// Calls `load` with each entry. If that throws, logs `warning` with the error and goes on with the next
// entry.
void LoadEach(const Json::Array& entries, std::string_view warning, const LoadEntry& load);
// The same, but does nothing if `entries` is not a list.
void LoadEach(const Json& entries, std::string_view warning, const LoadEntry& load);

}  // namespace seaside
