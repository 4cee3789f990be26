#include "ai/schedules/ScheduleAgent.h"
#include "ai/schedules/ScheduleEntry.h"
#include "characters/PawnGenerator.h"
#include "characters/PawnManager.h"
#include "core/GameDataAssetConfigFile.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "engine/scene/World.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItemID.h"
#include "world/vehicles/Vehicle_BarbecueStall.h"

#include <set>

namespace seaside {

namespace {

using Names = std::set<std::string, std::less<>>;

// Checks that every townsperson has a goal list, and that the town has everything that its rows name.
class ScheduleCheck {
 public:
  void Run() {
    Scenes::instance().Switch("mainscene");
    Scenes::instance().RunFrame();
    World::instance().EndFrame();
    if (!BaseSceneManager::instance || !PawnGenerator::instance) return;
    const Object& town = BaseSceneManager::instance->Host();
    for (const auto& landmark : town.AllBelow<AILandMark>()) _landmarks.insert(landmark->AILandMarkId());
    for (const auto& item : town.AllBelow<SceneItemID>())
      if (item->Host().Get<SII_HoldPeople>()) _seats.insert(item->ID());
    for (const auto& cart : PawnManager::instance->Host().AllBelow<Vehicle_BarbecueStall>())
      _carts.insert(cart->_vehilce_uuid);

    for (const std::string& id : PawnGenerator::instance->AllNameIds()) {
      _person = id;
      Guarded([&] { CheckList(GameDataAssetConfigFile::LoadTextAsset("goals/" + id)); }, [&] { return id; });
    }
  }

 private:
  void CheckKnows(const Names& known, const Json& names, const char* what) const {
    if (names.IsNull()) return;
    for (const Json& name : names.IsArray() ? names.Items() : Json::Array{names})
      if (!known.contains(name.AsText())) Log::Error(_person + ": there is no " + what + " " + name.Write());
  }

  void CheckNames(const Json& row) const {
    for (const char* key : {"landmark", "landmarks", "via", "end", "land_mark_id", "land_mark_list"})
      CheckKnows(_landmarks, row[key], "landmark");
    CheckKnows(_seats, row["item"], "seat");
    CheckKnows(_carts, row["cart"], "food cart");
  }

  void CheckEntry(const Json& row) const {
    schedules::ScheduleEntry::Make(nullptr, row);
    CheckNames(row);
    ContentCheck::CheckKeys(
        row, {"goal", "id",   "time",      "landmark", "landmarks",  "free",      "built_on", "weekdays",
              "cart", "item", "seats",     "on_foot",  "outing",     "end",       "pause",    "late_night",
              "via",  "show", "calls_out", "straight", "status_tag", "faces_left"},
        _person);
  }

  void CheckInterrupt(const Json& row) const {
    ScheduleAgent::MakeInterrupt(nullptr, row);
    if (!row.Has("pos")) return;
    const Vec2 at{row["pos"][0].AsFloat(), row["pos"][1].AsFloat()};
    const Ref<Object> beach = BaseSceneManager::instance->Host().FindBelow("scene_lihuawan");
    if (!beach->Get<BaseScene>()->GetPointInScene(at))
      Log::Error(_person + ": " + row["pos"].Write() + " isn't on the beach");
  }

  void CheckList(const Json& list) const {
    for (const char* key : {"schedule", "lover_schedule"})
      for (const Json& row : list[key].Items()) CheckEntry(row);
    for (const Json& row : list["interrupts"].Items()) CheckInterrupt(row);
    for (const Json& entry : list["goal_list"].Items()) {
      if (!GoalKind::Find(entry.At("goal_id").AsText(), /*isSustained=*/false))
        Log::Error(_person + ": no goal is " + entry.Write());
      CheckNames(entry);
    }
  }

  Names _landmarks, _seats, _carts;
  std::string _person;
};

const ContentCheck scheduleCheck("schedules", [] {
  ScheduleCheck().Run();
  World::instance().OpenScene(World::instance().AddScene("nothing"));  // destroys the town with its managers
});

}  // namespace

}  // namespace seaside
