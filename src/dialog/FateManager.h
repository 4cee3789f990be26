#pragma once
#include "core/ArchiveInterface.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class FateTrigger;

// The story: marks that were set, and triggers that wait for them.
class FateManager : public ArchiveInterface {
 public:
  void Init() {}
  void StartUse() {}
  void AddMark(const std::string& mark);
  void RemoveMark(const std::string& mark);
  void AddFateTrigger(std::shared_ptr<FateTrigger> trigger) { _fateTriggers.push_back(std::move(trigger)); }
  std::shared_ptr<FateTrigger> GetFateTrigger(std::string_view fateId) const;  // none when it was used up
  bool HasMark(std::string_view mark) const;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  std::vector<std::shared_ptr<FateTrigger>> _fateTriggers;
  std::vector<std::string> _mark_list;
};

}  // namespace seaside
