#pragma once
#include "characters/state/ManProperty.h"
#include "core/save/ArchiveInterface.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// The activity that brings the player ideas.
enum class InspirationScene { SLEEP_, LEARN_, IDEA_, BATH_, RUN_, DAY_DREAM_ };

struct InspirationTag {
  std::string id;  // the id of a row in IdeaConfig
  int count = 0;
  std::string GetUniqueId() const { return "InspirationTag"; }
};

// The tags that the player has found, their points in a roll, and the inspiration level, which rolls raise.
class InspirationTagManager : public ArchiveInterface {
 public:
  // Four columns of four cells, each from bottom to top. An empty id is an empty cell.
  using Board = std::vector<std::string>;
  static constexpr int kSide = 4;

  ManProperty _val_addRatio{0, 1, 1};  // its maximum is a factor for all progress

  void Init();

  std::vector<InspirationTag> GetInspirationList() const { return allInspirationList; }
  // Contains an id several times if the player has several.
  std::vector<std::string> GetAllInspirationList() const;
  const InspirationTag* GetInspirationTag(std::string_view id) const;
  void AddInspirationTag(std::string_view id, bool showMsg);
  void RemoveInspirationTag(std::string_view id, bool showMsg);
  void ShowGetRandomTag();  // lets the player choose one of three random tags
  void ShowLoseRandomTag();

  int ThisLevel() const { return thisLevel; }
  int ThisProcess() const { return thisProcess; }
  int ThisLevelNeedProcess() const;
  int ThisLevelVal() const;     // the number of points that a roll needs
  void AddProcess(int addval);  // can raise or lower the level

  // The first pass counts a tag's own points and changes the player's mood. The second pass adds the points
  // for neighbours.
  int GetAddVal(const Board& allTags, int index, InspirationScene scene, bool isFirst) const;
  // "all" accepts any tag.
  static int getNearTagAdd(std::string_view need_tag_id, int index, const Board& allTags);

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  std::vector<InspirationTag> allInspirationList;  // in the order in which the player found them
  int thisLevel = 0, thisProcess = 0;
};

}  // namespace seaside
