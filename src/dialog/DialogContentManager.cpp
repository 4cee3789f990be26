/*
 * Gathers the townspeople's lines from two tables and some text assets, sorts them by scene and
 * picks one that fits the speaker. Init has to come first, as the choice works on its index;
 * OnGameStart then makes empty use records, over which a save is loaded. Candidates finds the
 * lines whose conditions hold, and from these either a plain random draw or Rotate takes one.
 * Rotate weighs lines by recent use and counts its pick, and the counts fade day by day, so that
 * lines take turns.
 */
#include "dialog/DialogContentManager.h"

#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/TotalGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/NeedTags.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "tables/CharacterSpecDialog.h"
#include "tables/DialogConfig.h"

#include <algorithm>
#include <climits>

namespace seaside {

namespace {

using Counts = OrderedMap<std::string, int>;
using Words = std::vector<std::string>;

constexpr std::string_view kVisitor = "visitor";
// A line said once today counts 2, tomorrow 1 and the day after 0. Two sayings on one day take
// four days to fade.
constexpr int kUseCount = 2;  // goes down by one a day

// Names such as "visitor_3" become "visitor", so that all visitors share the same lines and the
// same use record.
std::string_view SpeakerKey(std::string_view nameId) {
  return nameId.starts_with(kVisitor) ? kVisitor : nameId;
}

// The key of the lines that only this speaker has for the scene.
std::string OwnScene(std::string_view speaker, std::string_view scene) {
  // For example "visitor/thoughts", next to the shared key "thoughts". Init files lines under this
  // key and Candidates looks them up by it, so both must build it here.
  return std::string(speaker).append("/").append(scene);
}

// Copies the pieces into strings, since Split gives views into `text`, which may be gone before
// the line is.
Words Parts(std::string_view text) {
  const std::vector<std::string_view> parts = Split(text, '&');
  return {parts.begin(), parts.end()};
}

// A list whose first tag is blank counts as no conditions at all, so a line with {""} fits at any
// time.
Words Conditions(const Words& tags) { return tags.empty() || Trim(tags[0]).empty() ? Words() : tags; }

DialogContent LineOf(const CharacterSpecDialog& row) {
  std::vector<DialogContent::DSelection> choices{{row.Choice0, row.Reply0},
                                                 {row.Choice1, row.Reply1},
                                                 {row.Choice2, row.Reply2},
                                                 {row.Choice3, row.Reply3}};
  // Drops the unused slots: 2 keeps the first two choices, 7 keeps four and -1 none. Without the
  // clamp a negative number would turn into a huge size.
  choices.resize(static_cast<size_t>(std::clamp(row.ChoiceNum, 0, 4)));
  // The speaker's name in front keeps the id apart from the shared rows, whose id is the bare
  // number. Use counts are saved under these ids, so changing their form would lose the counts.
  return {row.DialogCharacter + "_" + std::to_string(row.ID),
          row.DialogContent,
          true,
          row.DialogCharacter,
          Parts(row.Scenes),
          Conditions(row.NeedTags),
          row.Triggers,
          {choices.begin(), choices.end()}};
}

// Half of the time people remark on the player's looks first, if they have something to say about them.
bool ShouldPrioritizeCharmDialogs() { return Random::Real() < 0.5f; }

bool IsPriorityDialog(const DialogContent* line) {
  return std::ranges::any_of(line->need_tags, NeedTags::IsAboutLooks);
}

int CountOf(const Counts& counts, std::string_view id) {
  const int* count = counts.Find(id);
  return count ? *count : 0;
}

Json ToJson(const Counts& counts) {
  Json list = Json::MakeArray();
  for (const auto& [id, count] : counts) list.Push(Json::MakeObject({{"id", id}, {"count", count}}));
  return list;
}

// Replaces the counts and keeps them between 0 and kMost. A negative count would put its line
// ahead of unsaid ones, and one near the limit of int could overflow when the next use is added.
void Load(Counts& counts, const Json& list) {
  constexpr int kMost = 1'000'000;
  counts.Clear();
  for (const Json& entry : list.Items())
    counts.Set(entry.Get("id", ""), std::clamp(entry.Get("count", 0), 0, kMost));
}

}  // namespace

// Counts

void PawnDialogData::AddUseDialogCount(std::string_view dialog_id, int addVal) {
  _use_dialog_dict[dialog_id] += addVal;
  // The total grows by the same amount but does not fade, so with kUseCount a single saying adds 2
  // here as well.
  _total_use_dialog_dict[dialog_id] += addVal;
}

void PawnDialogData::DeleteAllDialogCount(int deleteVal) {
  // The floors used by CatchUp must sink along with the counts. Otherwise CatchUp would lift faded
  // lines straight back to the old level.
  for (auto* counts : {&_use_dialog_dict, &_leastUses})
    for (auto& [key, count] : *counts) count = std::max(0, count + deleteVal);
}

void PawnDialogData::CatchUp(std::string_view scene, const std::vector<std::string>& dialog_ids) {
  // The floor from the last choice in this scene. Lines below it are raised to it, and the lowest
  // count found becomes the new floor.
  int& least = _leastUses[scene];
  int lowest = INT_MAX;
  // With a floor of 6 and counts of 6, 8 and 1, the last line is raised to 6 and so gets one fair
  // turn instead of several in a row. Lines without a count are passed over: they stay at 0 and do
  // not pull the floor down.
  for (const std::string& id : dialog_ids)
    if (int* count = _use_dialog_dict.Find(id)) lowest = std::min(lowest, *count = std::max(*count, least));
  // If none of the lines has a count yet, the floor stays as it was.
  if (lowest < INT_MAX) least = lowest;
}

int PawnDialogData::GetUseDialogCount(std::string_view dialog_id) const {
  return CountOf(_use_dialog_dict, dialog_id);
}

int PawnDialogData::GetTotalUseDialogCount(std::string_view dialog_id) const {
  return CountOf(_total_use_dialog_dict, dialog_id);
}

Json PawnDialogData::ArchiveSave() {
  // The floors are not saved, as CatchUp finds them again from the counts.
  return Json::MakeObject({{"player_name_id", _playerNameId},
                           {"use_dialog_dict", ToJson(_use_dialog_dict)},
                           {"total_use_dialog_dict", ToJson(_total_use_dialog_dict)}});
}

void PawnDialogData::ArchiveLoad(const Json& json) {
  _playerNameId = json.Get("player_name_id", _playerNameId.c_str());
  Load(_use_dialog_dict, json["use_dialog_dict"]);
  // A save without totals leaves the present ones alone.
  if (json.Has("total_use_dialog_dict")) Load(_total_use_dialog_dict, json["total_use_dialog_dict"]);
}

// Loading

DialogContentManager& DialogContentManager::Instance() {
  return TotalGameManager::instance->GameDataMgr().DialogContentMgr();
}

void DialogContentManager::Init(const std::vector<std::string>& textAssets) {
  SolveAllDialogContent(textAssets);
  // The index holds pointers into _allDialogContents, so it is built after that list is complete.
  // Adding a line later could move the list and leave the pointers dangling.
  _linesByScene.Clear();
  for (const DialogContent& line : _allDialogContents)
    for (const std::string& scene : line.dialog_scenes)
      _linesByScene[line.is_speical_player_dialog ? OwnScene(line.player_name_id, scene) : scene].push_back(
          &line);
}

void DialogContentManager::SolveAllDialogContent(const std::vector<std::string>& textAssets) {
  DialogConfig::Init();
  CharacterSpecDialog::Init();
  _allDialogContents.clear();
  for (const DialogConfig& row : DialogConfig::Rows())
    _allDialogContents.push_back({std::to_string(row.ID),
                                  row.DialogContent,
                                  false,
                                  "",
                                  Parts(row.Scenes),
                                  Conditions(row.NeedTags),
                                  Parts(row.Trigger),
                                  {}});
  for (const CharacterSpecDialog& row : CharacterSpecDialog::Rows())
    _allDialogContents.push_back(LineOf(row));
  // Runs on through all the assets, so ids differ even for the same speaker and scenes. Saved
  // counts use these ids, so entries added after the last one leave the earlier ids unchanged.
  int number = 0;
  for (const std::string& name : textAssets)
    Guarded([&] { ReadTextAsset(GameDataAssetConfigFile::LoadTextAsset(name), number); },
            [&] { return name; });
}

void DialogContentManager::ReadTextAsset(const Json& asset, int& number) {
  for (const Json& entry : asset.At("dialog_list").Items()) {
    Words tags;
    for (const Json& tag : entry["need_tags"].Items()) tags.push_back(tag.AsText());
    const std::string& scenes = entry.At("scenes").AsText();
    // Makes one line for each pair of text and speaker: two texts for "a&b" give four lines, each
    // with its own number and thus its own use count.
    for (const Json& text : entry.At("dialog_content").Items())
      for (const std::string& speaker : Parts(Trim(entry.At("character").AsText())))
        _allDialogContents.push_back({Format("{0}_{1}_{2}", {speaker, scenes, number++}),
                                      text.AsText(),
                                      true,
                                      speaker,
                                      Parts(scenes),
                                      tags,
                                      Parts(entry.Get("triggers", "")),
                                      {}});
  }
}

// Starts with empty records, so it has to run before a save is loaded; afterwards it would wipe
// the loaded counts.
void DialogContentManager::OnGameStart() {
  _pawnDialogDataDict.Clear();
  for (const Ref<PlayerState>& pawn : PawnManager::instance->DirectAllPawns())
    _pawnDialogDataDict.Set(pawn->PlayerNameId(), PawnDialogData(pawn->PlayerNameId()));
  _pawnDialogDataDict.Set(kVisitor, PawnDialogData(std::string(kVisitor)));
  Clock().dayUpdate.Set(this, [this] { onNewDay(); });
}

void DialogContentManager::onNewDay() {
  for (auto& [speaker, record] : _pawnDialogDataDict) record.DeleteAllDialogCount(-1);
}

// Choosing

DialogContentManager::Lines DialogContentManager::Candidates(std::string_view scene,
                                                             std::string_view player_name_id) const {
  // Conditions are checked against the speaker's state, so an unknown speaker gets no lines, not
  // even shared ones.
  const Ref<PlayerState> speaker = PawnManager::instance->GetPlayerByPeopleNameId(player_name_id);
  if (!speaker) return {};
  const auto holds = [&](const std::string& tag) {
    return NeedTags::CheckTagComplexCondition(tag, *speaker);
  };
  Lines candidates;
  // First the lines for everyone, then the speaker's own. Either list may be missing.
  for (const Lines* lines :
       {_linesByScene.Find(scene), _linesByScene.Find(OwnScene(SpeakerKey(player_name_id), scene))})
    if (lines)
      std::ranges::copy_if(*lines, std::back_inserter(candidates), [&](const DialogContent* line) {
        // A line without conditions passes, as there is nothing to fail.
        return std::ranges::all_of(line->need_tags, holds);
      });
  return candidates;
}

const DialogContent* DialogContentManager::GetRandomDialogContentByScene(std::string_view scene,
                                                                         std::string_view player_name_id,
                                                                         bool) const {
  Lines lines = Candidates(scene, player_name_id);
  if (lines.empty()) return nullptr;
  // Other lines go only if at least one remark on looks is there, so the list cannot become empty
  // here.
  if (ShouldPrioritizeCharmDialogs() && std::ranges::any_of(lines, IsPriorityDialog))
    std::erase_if(lines, std::not_fn(IsPriorityDialog));
  return lines[static_cast<size_t>(Random::Int(0, static_cast<int>(lines.size())))];
}

const DialogContent* DialogContentManager::GetAndUseDialogContentByScene(std::string_view scene,
                                                                         std::string_view player_name_id,
                                                                         bool use_special) {
  return Rotate(scene, player_name_id, use_special, /*prefersConditions=*/true);
}

const DialogContent* DialogContentManager::GetDialogContentByScene(std::string_view scene,
                                                                   std::string_view player_name_id,
                                                                   bool use_special) {
  return Rotate(scene, player_name_id, use_special, /*prefersConditions=*/false);
}

// Gives each fitting line a weight, sorts them and takes one from near the top. Its use is
// recorded at once, which moves it back in the next ranking.
const DialogContent* DialogContentManager::Rotate(std::string_view scene, std::string_view player_name_id,
                                                  bool use_special, bool prefersConditions) {
  const Lines lines = Candidates(scene, player_name_id);
  if (lines.empty()) return nullptr;
  // Drawn once per call, so that all lines are weighed by the same rule.
  const bool prefersLooks = ShouldPrioritizeCharmDialogs();
  const std::string_view key = SpeakerKey(player_name_id);
  // May be null for someone without a record. Lines then weigh as if unsaid, and the choice is not
  // counted.
  PawnDialogData* record = _pawnDialogDataDict.Find(key);

  // A stall's keeper calls the same lines all day that answer the player, so calls are counted apart.
  const std::string countedApart = scene == "stall_shout" ? "/call" : "";
  // Runs parallel to `lines`, so one index serves for both. A call with the id "12" is counted as
  // "12/call".
  std::vector<std::string> ids;
  for (const DialogContent* line : lines) ids.push_back(line->id + countedApart);
  // Has to come before the weights are read, since it may raise the counts.
  if (record) record->CatchUp(scene, ids);

  struct Ranked {
    int weight;    // the smallest comes first
    float lot;     // random, for equal weights, so that games begin with different lines
    size_t index;  // in `lines` and `ids`
  };
  std::vector<Ranked> ranked;
  for (size_t i = 0; i < lines.size(); ++i) {
    const DialogContent& line = *lines[i];
    int weight = record ? record->GetUseDialogCount(ids[i]) : 0;
    // Large enough to put a remark on looks ahead of other lines unless it has been said hundreds
    // of times.
    if (prefersLooks && IsPriorityDialog(&line)) weight -= 1000;
    // At 2 per saying, 6 is a lead of three sayings: an own line with a count of 4 weighs -2 and
    // still precedes an unsaid shared one, and at 6 they are level. With use_special the lead is
    // fifty sayings.
    if (line.is_speical_player_dialog) weight -= use_special ? 100 : 6;
    // Each condition is worth half a saying, so the more specific of two equally used lines comes
    // first.
    if (prefersConditions) weight -= static_cast<int>(line.need_tags.size());
    ranked.push_back({weight, Random::Real(), i});
  }
  std::ranges::sort(ranked, {}, [](const Ranked& entry) { return std::pair(entry.weight, entry.lot); });

  const float chance = key == kVisitor ? 0.6f : 0.8f;
  auto taken = ranked.begin();
  // Goes down the ranking and stops at each line with the given chance. At 0.8 the first is taken
  // in 80% of cases, the second in 16% and the third in 3.2%. With use_special the first is taken
  // outright.
  if (!use_special)
    taken = std::ranges::find_if(ranked, [&](const Ranked&) { return Random::Real() < chance; });
  // If the draw passed over every line, the first one is used, so a fitting line is always
  // returned.
  const size_t index = (taken == ranked.end() ? ranked.front() : *taken).index;
  if (record) record->AddUseDialogCount(ids[index], kUseCount);
  return lines[index];
}

std::string DialogContentManager::GetDialogContentStrByScene(std::string_view scene,
                                                             Ref<PlayerState> player) {
  const DialogContent* line =
      Instance().GetAndUseDialogContentByScene(scene, player->PlayerNameId(), /*use_special=*/true);
  return line ? line->content : "";
}

// Saying

talk::Page DialogContentManager::InvokeDialogContent(std::string_view scene, Ref<PlayerState> player,
                                                     bool use_special) {
  const talk::Page page = talk::Line(scene, player, use_special);
  talk::Say(player, page);
  return page;
}

talk::Page DialogContentManager::NewDirectInvokeDialog(std::string_view scene, Ref<PlayerState> player,
                                                       bool use_special) {
  const DialogContent* line =
      Instance().GetRandomDialogContentByScene(scene, player->PlayerNameId(), use_special);
  if (!line) return nullptr;
  // Passes on just the text, so the line's choices stay behind along with its triggers. The random
  // draw above does not count the line as said.
  const talk::Page page = talk::Pages(line->content);
  talk::Say(player, page);
  return page;
}

// Saves

Json DialogContentManager::ArchiveSave() {
  Json records = Json::MakeArray();
  for (auto& [speaker, record] : _pawnDialogDataDict)
    records.Push(Json::MakeObject({{"key", speaker}, {"value", record.ArchiveSave()}}));
  return Json::MakeObject({{"pawn_dialog_data_dict", records}});
}

void DialogContentManager::ArchiveLoad(const Json& json) {
  // Makes a record for a speaker who has none yet. Speakers that the save does not mention keep
  // theirs.
  for (const Json& entry : json["pawn_dialog_data_dict"].Items())
    _pawnDialogDataDict[entry.Get("key", "")].ArchiveLoad(entry["value"]);
}

}  // namespace seaside
