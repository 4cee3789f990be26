#pragma once
#include "core/ArchiveInterface.h"

namespace seaside {

// What people think of each other.
class SocialManager : public ArchiveInterface {
 public:
  void OnGameStart() {}
  Json ArchiveSave() override { return Json::MakeObject({{"player_fetter_list", Json::MakeArray()}}); }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
