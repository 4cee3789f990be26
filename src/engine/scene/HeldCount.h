#pragma once
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Fields;

// A switch that several holders can use at once: a pause, an input lock, a hidden panel. Each holder raises
// and lowers it once, with its name, so that the inspector can show who still holds it.
class HeldCount {
 public:
  explicit HeldCount(std::string name);
  ~HeldCount();
  HeldCount(const HeldCount&) = delete;
  HeldCount& operator=(const HeldCount&) = delete;

  void Raise(std::string_view holder) { Add(holder, 1); }
  void Lower(std::string_view holder) { Add(holder, -1); }
  void Clear();
  bool IsHeld() const { return _count > 0; }
  int Count() const { return _count; }  // below 0 if it was lowered too often

  const std::string& Name() const { return _name; }
  void Describe(Fields& fields);
  static const std::vector<HeldCount*>& All();

 private:
  void Add(std::string_view holder, int count);

  std::string _name;
  int _count = 0;
  OrderedMap<std::string, int> _holders;
};

}  // namespace seaside
