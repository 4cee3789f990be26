/*
 * Gives each tracked object a slot and that slot's current generation. Ending the life raises the
 * generation, so copies of the old pair stop matching even after the slot went to another object.
 */
#include "engine/base/Ref.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <string>

namespace seaside {

// Both are kept for the whole run: statics that hold tracked things may end after this file's own.
std::vector<uint32_t>& Tracked::generations = *new std::vector<uint32_t>(1);

namespace {
std::vector<uint32_t>& FreeSlots() {
  static auto* slots = new std::vector<uint32_t>;
  return *slots;
}
}  // namespace

Tracked::Tracked() {
  auto& freeSlots = FreeSlots();
  // `generations` starts with one item, so the first new slot is 1.
  if (freeSlots.empty()) {
    _life.slot = static_cast<uint32_t>(generations.size());
    generations.push_back(0);
  } else {
    _life.slot = freeSlots.back();
    freeSlots.pop_back();
  }
  _life.generation = generations[_life.slot];
}

Tracked::~Tracked() { EndLife(); }

void Tracked::EndLife() {
  // The destructor may follow an earlier EndLife. Without this test the slot would be freed twice
  // and two objects would share it.
  if (!IsAlive(_life)) return;
  ++generations[_life.slot];
  FreeSlots().push_back(_life.slot);
}

void ThrowDeadRef(const std::type_info& type) {
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
  // If demangling fails, the raw name serves. Without a colon, rfind gives npos, and npos + 1 is
  // 0, which keeps the whole name.
  const std::string full = name ? name.get() : type.name();
  throw std::logic_error("followed a reference to nothing (" + full.substr(full.rfind(':') + 1) + ")");
}

}  // namespace seaside
