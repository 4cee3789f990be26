#include "engine/base/Ref.h"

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
  if (!IsAlive(_life)) return;
  ++generations[_life.slot];
  FreeSlots().push_back(_life.slot);
}

void ThrowDeadRef(const std::type_info& type) {
  throw std::logic_error(std::string("followed a reference to nothing (") + type.name() + ")");
}

}  // namespace seaside
