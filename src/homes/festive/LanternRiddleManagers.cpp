/*
 * Hands out riddles to the lanterns of the scene and saves which lantern has which. The list of
 * riddles is read once and then stays as it is. What is taken is recorded only in the lanterns, so
 * the free riddles are worked out from them before each assignment. A save pairs states with
 * lanterns by archive key and holds the texts as well as the ids.
 */
#include "core/TotalGameManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "homes/festive/LanternRiddleArchiveManager.h"
#include "homes/festive/LanternRiddleConfigManager.h"
#include "homes/festive/SII_LanternRiddle.h"
#include "world/BaseSceneManager.h"

#include <algorithm>

namespace seaside {

namespace {

using Entries = std::vector<LanternRiddleEntry>;

Entries ReadEntries() {
  const std::string& asset = TotalGameManager::instance->GamedataAssetConfigFile()._lantern_riddle_config;
  if (asset.empty()) {
    Log::Warning("[LanternRiddleConfigManager] _lantern_riddle_config is null.");
    return {};
  }
  const Json config = GameDataAssetConfigFile::LoadTextAsset(asset);
  if (!config.Has("lantern_riddle_list"))
    Log::Warning("[LanternRiddleConfigManager] lantern_riddle_list not found.");
  Entries entries;
  // ReadRiddle looks for "riddle_id" and "answer_item_id" first; the item's "id" and
  // "answerItemId" stand in where those are missing. Entries without a riddle or without any
  // answer are dropped.
  for (const Json& item : config["lantern_riddle_list"].Items())
    if (const auto entry =
            SII_LanternRiddle::ReadRiddle(item, {item.Get("id", ""), "", "", item.Get("answerItemId", "")});
        entry.IsWhole())
      entries.push_back(entry);
  return entries;
}

// If the lantern has an id, the id alone decides, even where the texts differ. Only a lantern with
// a blank id is compared by riddle and answer.
bool Carries(const SII_LanternRiddle& lantern, const LanternRiddleEntry& entry) {
  if (!lantern.HasAssignedRiddle() || Trim(entry.id).empty()) return false;
  if (!Trim(lantern.RiddleId()).empty()) return lantern.RiddleId() == entry.id;
  return lantern.GetRiddleText() == entry.riddle && lantern.GetAnswerText() == entry.answer;
}

Entries FreeEntries(const std::vector<Ref<SII_LanternRiddle>>& lanterns) {
  Entries entries = LanternRiddleConfigManager::EnsureLoaded();
  std::erase_if(entries, [&](const LanternRiddleEntry& entry) {
    return std::ranges::any_of(lanterns, [&](const auto& lantern) { return Carries(*lantern, entry); });
  });
  return entries;
}

}  // namespace

const Entries& LanternRiddleConfigManager::EnsureLoaded() {
  // The first call reads the list, so TotalGameManager must exist by then. An empty result is kept
  // as well and not read again.
  static const Entries entries = ReadEntries();
  return entries;
}

// Inactive lanterns count too: their riddles stay taken, and they are saved and loaded like the
// others. Without a scene manager the list is empty and the callers' loops do nothing.
std::vector<Ref<SII_LanternRiddle>> LanternRiddleConfigManager::GetAllLanterns() {
  if (!BaseSceneManager::instance) return {};
  return BaseSceneManager::instance->Host().AllBelow<SII_LanternRiddle>(Inactive::Include);
}

bool LanternRiddleConfigManager::TryAssignRiddleIfMissing(Ref<SII_LanternRiddle> lantern) {
  if (!lantern) return false;
  if (lantern->HasAssignedRiddle()) return true;
  const Entries free = FreeEntries(GetAllLanterns());
  if (!free.empty()) lantern->SetRiddleData(Random::OneOf(free));
  return lantern->HasAssignedRiddle();
}

// One shuffle and one pass keep the handed-out entries distinct. `next` moves on only when a
// lantern takes one: with 3 free riddles and 5 empty lanterns, two lanterns stay empty.
void LanternRiddleConfigManager::AssignRandomRiddlesForAllLanterns() {
  const std::vector<Ref<SII_LanternRiddle>> lanterns = GetAllLanterns();
  Entries free = FreeEntries(lanterns);
  Random::Shuffle(free);
  auto next = free.begin();
  for (const Ref<SII_LanternRiddle>& lantern : lanterns)
    if (!lantern->HasAssignedRiddle() && next != free.end()) lantern->SetRiddleData(*next++);
}

int LanternRiddleConfigManager::ForceRefreshAllLanternRiddles() {
  Entries entries = EnsureLoaded();
  // Also keeps the remainders below from dividing by zero.
  if (entries.empty()) return 0;
  size_t count = 0;
  for (const Ref<SII_LanternRiddle>& lantern : GetAllLanterns()) {
    // Each round uses every riddle once before any comes again. With 3 riddles and 7 lanterns, the
    // list is shuffled at counts 0, 3 and 6.
    if (count % entries.size() == 0) Random::Shuffle(entries);
    lantern->SetRiddleData(entries[count++ % entries.size()]);
  }
  return static_cast<int>(count);
}

Json LanternRiddleArchiveManager::ArchiveSave() {
  Json states = Json::MakeArray();
  for (const Ref<SII_LanternRiddle>& lantern : LanternRiddleConfigManager::GetAllLanterns()) {
    Json state = Json::MakeObject({{"key", lantern->GetArchiveKey()}});
    lantern->WriteRiddle(state, "solved");
    states.Push(std::move(state));
  }
  return Json::MakeObject({{"lantern_state_list", std::move(states)}});
}

void LanternRiddleArchiveManager::ArchiveLoad(const Json& json) {
  if (!json["lantern_state_list"].IsArray()) return;
  const Json::Array& states = json["lantern_state_list"].Items();
  for (const Ref<SII_LanternRiddle>& lantern : LanternRiddleConfigManager::GetAllLanterns()) {
    // The first state with the lantern's key wins. A lantern without a state keeps what it has,
    // but a key missing in a found state becomes empty, as the fallback entry is empty.
    const auto state = std::ranges::find(states, lantern->GetArchiveKey(),
                                         [](const Json& one) { return one.Get("key", ""); });
    if (state != states.end())
      lantern->ApplyArchivedRiddleState(SII_LanternRiddle::ReadRiddle(*state, {}),
                                        state->Get("solved", false));
  }
}

}  // namespace seaside
