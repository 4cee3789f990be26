/*
 * Keeps one bad entry from ending the load of a whole list. Just exceptions derived from
 * std::exception are caught; others end the loop and reach the caller.
 */
#include "core/save/LoadEach.h"

#include "engine/base/Log.h"

#include <stdexcept>
#include <string>

namespace seaside {

void LoadEach(const Json::Array& entries, std::string_view warning, const LoadEntry& load) {
  for (const Json& entry : entries) {
    try {
      load(entry);
    } catch (const std::exception& error) {
      Log::Warning(std::string(warning) + ": " + error.what());
    }
  }
}

void LoadEach(const Json& entries, std::string_view warning, const LoadEntry& load) {
  if (entries.IsArray()) LoadEach(entries.Items(), warning, load);
}

}  // namespace seaside
