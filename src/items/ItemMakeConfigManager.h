#pragma once
#include "core/ArchiveInterface.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// What can be crafted, and what the player has learned to craft.
class ItemMakeConfigManager : public ArchiveInterface {
 public:
  void ReparseItemMakeInfo(const std::vector<std::string>&) {}
  void AddPlayerLearnItem(std::string_view) {}
  Json ArchiveSave() override { return Json::MakeObject({{"learned_items", Json::MakeArray()}}); }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
