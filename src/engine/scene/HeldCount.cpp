/*
 * Keeps a total and a sum per holder for each switch, and lists every living HeldCount from its
 * constructor to its destructor.
 */
#include "engine/scene/HeldCount.h"

#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

namespace {
std::vector<HeldCount*>& AllCounts() {
  static auto* all = new std::vector<HeldCount*>;  // some are statics that end late
  return *all;
}
}  // namespace

HeldCount::HeldCount(std::string name) : _name(std::move(name)) { AllCounts().push_back(this); }
HeldCount::~HeldCount() { std::erase(AllCounts(), this); }

const std::vector<HeldCount*>& HeldCount::All() { return AllCounts(); }

void HeldCount::Add(std::string_view holder, int count) {
  _count += count;
  int& held = _holders[holder];
  held += count;
  // A holder that raised and lowered equally often drops out of the map; one that only lowered
  // stays in it with -1.
  if (held == 0) _holders.Remove(holder);
}

void HeldCount::Clear() {
  _count = 0;
  _holders.Clear();
}

void HeldCount::Describe(Fields& fields) {
  fields.Read("count", [this] { return _count; });
  fields.Read("holders", [this] { return _holders; });
}

}  // namespace seaside
