#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"

#include <string>
#include <string_view>

namespace seaside {

// Counts the unread news of each page: "card_panel", "mail_panel", "skill_panel" and "task_panel". Each call
// sends a message.
class RedDotManager : public ArchiveInterface {
 public:
  void AddRedDot(std::string_view id, int count);  // plays a sound
  void RemoveRedDot(std::string_view id, int count);
  void RemoveAllRedDot(std::string_view id);  // call it when the page was opened
  int GetRedDotNumber(std::string_view id) const;

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  OrderedMap<std::string, int> _allRedDotDict;
};

}  // namespace seaside
