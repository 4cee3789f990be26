#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class FateTrigger;
class MarkInvoker;

// The story: marks for what has happened or is true now, counters, and triggers that wait for marks.
class FateManager : public Tracked, public ArchiveInterface {
 public:
  void Init();         // creates the invokers and triggers of every game
  void SkipOpening();  // leaves out the player's first thoughts and the welcome
  void StartUse();

  // ---- Marks. FATE_CHANGED is sent for each new mark and for each removal.
  bool HasMark(std::string_view mark) const;
  void AddMark(const std::string& newMark);
  void RemoveMark(const std::string& mark);
  bool IsFirstTime(const std::string& newMark);  // true once in a playthrough: it adds the mark

  // ---- Counters, 0 at first
  int GetCountMark(std::string_view mark) const;
  void SetCountMark(std::string_view newMark, int val) { _allCountMarks.Set(newMark, val); }
  void AddCountMark(std::string_view newMark);  // adds 1
  int GetAchievementCount(std::string_view achievement_id) const;
  void AddAchievementCount(std::string_view achievement_id, int count);  // sends ON_ACHIEVEMENT_UPDATE

  // ---- Triggers
  std::shared_ptr<FateTrigger> GetFateTrigger(std::string_view fateId) const;  // none if it has been used up
  void secondUpdate();
  void CheckAndPlayFateTriggers();

  std::string GetUniqueId() const { return "fate_manager"; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  void CheckMarkInvokers();

  std::vector<std::shared_ptr<FateTrigger>> _fateTriggers;
  std::vector<std::shared_ptr<MarkInvoker>> _allMarkInvokers;
  std::vector<std::string> _allMarks;
  OrderedMap<std::string, int> _allCountMarks, _achievementDict;
};

}  // namespace seaside
