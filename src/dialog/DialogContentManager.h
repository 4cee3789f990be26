#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class FeatureDialog;
class PlayerState;

// A short line that townspeople say outside the scripted talks.
struct DialogContent {
  struct DSelection {
    std::string _selection_str, _reply_str;
  };

  std::string id;
  std::string content;                    // "&" separates pages
  bool is_speical_player_dialog = false;  // only one townsperson says it
  std::string player_name_id;
  std::vector<std::string> dialog_scenes;  // the situations in which it can be said
  std::vector<std::string> need_tags;      // see NeedTags.h
  std::vector<std::string> triggers;
  std::vector<DSelection> _selectionList;

  std::string PageId() const { return "accost_" + id; }
};

// Counts how often a character has said each line.
class PawnDialogData : public ArchiveInterface {
 public:
  explicit PawnDialogData(std::string playerNameId = "") : _playerNameId(std::move(playerNameId)) {}

  void AddUseDialogCount(std::string_view dialog_id, int addVal);
  // Adds `deleteVal`, a negative number, to the recent counts; they stop at 0.
  void DeleteAllDialogCount(int deleteVal);
  int GetUseDialogCount(std::string_view dialog_id) const;
  int GetTotalUseDialogCount(std::string_view dialog_id) const;
  // Lines that fit only at times, such as in the evening, miss many turns, and would come first whenever they
  // fit. This lets those that were said before catch up with the others of the scene.
  void CatchUp(std::string_view scene, const std::vector<std::string>& dialog_ids);

  std::string GetUniqueId() const { return "pawn_dialog_data"; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  std::string _playerNameId;
  OrderedMap<std::string, int> _use_dialog_dict, _total_use_dialog_dict;
  OrderedMap<std::string, int> _leastUses;  // by scene: the lowest count when a line was last chosen
};

// Holds all these lines and chooses one for a situation ("scene") and a speaker. Each function returns none
// if no line fits. With `use_special`, the speaker's own lines come first.
class DialogContentManager : public Tracked, public ArchiveInterface {
 public:
  static DialogContentManager& Instance();

  void Init(const std::vector<std::string>& textAssets);
  void OnGameStart();
  void onNewDay();
  const std::vector<DialogContent>& AllDialogContents() const { return _allDialogContents; }

  // ---- Choosing a line
  const DialogContent* GetRandomDialogContentByScene(std::string_view scene, std::string_view player_name_id,
                                                     bool use_special = true) const;
  // These two count the line as said, so that other lines come next. The first prefers lines with many
  // conditions.
  const DialogContent* GetAndUseDialogContentByScene(std::string_view scene, std::string_view player_name_id,
                                                     bool use_special = true);
  const DialogContent* GetDialogContentByScene(std::string_view scene, std::string_view player_name_id,
                                               bool use_special = true);
  static std::string GetDialogContentStrByScene(std::string_view scene, Ref<PlayerState> player);

  // ---- Showing a line to the player. These return its first page, or none if there is no line.
  static std::shared_ptr<FeatureDialog> InvokeDialogContent(std::string_view scene, Ref<PlayerState> player,
                                                            bool use_special = true);
  // Shows a random line without its triggers.
  static std::shared_ptr<FeatureDialog> NewDirectInvokeDialog(std::string_view scene, Ref<PlayerState> player,
                                                              bool use_special = true);

  std::string GetUniqueId() const { return "dialog_content_manager"; }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  using Lines = std::vector<const DialogContent*>;

  void SolveAllDialogContent(const std::vector<std::string>& textAssets);
  void ReadTextAsset(const Json& asset, int& number);
  Lines Candidates(std::string_view scene, std::string_view player_name_id) const;
  const DialogContent* Rotate(std::string_view scene, std::string_view player_name_id, bool use_special,
                              bool prefersConditions);

  std::vector<DialogContent> _allDialogContents;
  OrderedMap<std::string, Lines> _linesByScene;
  OrderedMap<std::string, PawnDialogData> _pawnDialogDataDict;  // all visitors share one entry
};

}  // namespace seaside
