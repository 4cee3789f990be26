#pragma once
#include "characters/state/ManProperty.h"
#include "core/save/ArchiveInterface.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// What the player is doing while ideas come.
enum class InspirationScene { SLEEP_, LEARN_, IDEA_, BATH_, RUN_, DAY_DREAM_ };

struct InspirationTag {
  std::string id;  // a row of IdeaConfig
  int count = 0;
  std::string GetUniqueId() const { return "InspirationTag"; }
};

// The tags that the player has found, what they are worth on the board of a roll, and the level that rolls
// raise.
class InspirationTagManager : public ArchiveInterface {
 public:
  // Four columns of four, each from the bottom up; an empty id is an empty place.
  using Board = std::vector<std::string>;
  static constexpr int kSide = 4;

  ManProperty _val_addRatio{0, 1, 1};  // its maximum multiplies progress

  void Init();

  std::vector<InspirationTag> GetInspirationList() const { return allInspirationList; }
  std::vector<std::string> GetAllInspirationList() const;  // each id as often as it is owned
  const InspirationTag* GetInspirationTag(std::string_view id) const;
  void AddInspirationTag(std::string_view id, bool showMsg);
  void RemoveInspirationTag(std::string_view id, bool showMsg);
  void ShowGetRandomTag();  // one of three
  void ShowLoseRandomTag();

  int ThisLevel() const { return thisLevel; }
  int ThisProcess() const { return thisProcess; }
  int ThisLevelNeedProcess() const;
  int ThisLevelVal() const;     // the points that a roll needs
  void AddProcess(int addval);  // a level may come, or go

  // The first pass gives a tag's own points and changes how the player feels; the second is for neighbours.
  int GetAddVal(const Board& allTags, int index, InspirationScene scene, bool isFirst) const;
  static int getNearTagAdd(std::string_view need_tag_id, int index, const Board& allTags);  // "all": any

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  std::vector<InspirationTag> allInspirationList;  // in the order in which they were found
  int thisLevel = 0, thisProcess = 0;
};

}  // namespace seaside
