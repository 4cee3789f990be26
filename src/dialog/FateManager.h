#pragma once
#include "core/ArchiveInterface.h"

#include <string>
#include <vector>

namespace seaside {

// The story: marks that were set, and triggers that wait for them.
class FateManager : public ArchiveInterface {
 public:
  void Init() {}
  void StartUse() {}
  void AddMark(const std::string& mark);
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  std::vector<std::string> _mark_list;
};

}  // namespace seaside
