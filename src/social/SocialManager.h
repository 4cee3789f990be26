#pragma once
#include "core/ArchiveInterface.h"

#include <memory>
#include <string_view>

namespace seaside {

// What somebody thinks of somebody.
struct PlayerFetter {
  bool _is_lover = false;
};

// What people think of each other.
class SocialManager : public ArchiveInterface {
 public:
  std::shared_ptr<PlayerFetter> GetPlayerFetter(std::string_view, std::string_view) const { return nullptr; }
  void OnGameStart() {}
  Json ArchiveSave() override { return Json::MakeObject({{"player_fetter_list", Json::MakeArray()}}); }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
