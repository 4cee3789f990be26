#pragma once
#include "core/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"

#include <string>

namespace seaside {

// Counts the notices that nobody has looked at yet, by id.
class RedDotManager : public ArchiveInterface {
 public:
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  OrderedMap<std::string, int> _all_red_dot;
};

}  // namespace seaside
