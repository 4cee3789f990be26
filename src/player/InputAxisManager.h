#pragma once
#include "core/Singleton.h"
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>

namespace seaside {

// The virtual axes that play reads.
class InputAxisManager : public SingletonManager<InputAxisManager> {
 public:
  // Whether the axis was just pressed. With `onlyOneUsed` the first to ask has the press for itself.
  bool GetAxis(std::string_view id, bool onlyOneUsed);

 private:
  OrderedMap<std::string, int64_t> _usedIn;  // frames
};

}  // namespace seaside
