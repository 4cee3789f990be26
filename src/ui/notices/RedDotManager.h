#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>

namespace seaside {

// Counts the news that nobody has looked at yet, by page: "card_panel", "mail_panel", "skill_panel",
// "task_panel". Every call is announced on the bus.
class RedDotManager : public ArchiveInterface {
 public:
  void AddRedDot(std::string_view id, int count);  // with a sound
  void RemoveRedDot(std::string_view id, int count);
  void RemoveAllRedDot(std::string_view id);  // the page was opened
  int GetRedDotNumber(std::string_view id) const;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  OrderedMap<std::string, int> _allRedDotDict;
};

}  // namespace seaside
