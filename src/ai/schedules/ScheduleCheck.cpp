/*
 * Tests the goal lists against the loaded main scene, as the content check "schedules". Run first
 * collects which landmarks, seats and food carts exist and how many people they hold. It then
 * builds the goals of each person's rows, compares the names in the rows with what it collected,
 * and keeps the "schedule" rows by person. Once all lists are read, CheckCrowds goes through a
 * week in half hours and counts who is where.
 */
#include "ai/schedules/ScheduleAgent.h"
#include "ai/schedules/ScheduleEntry.h"
#include "characters/PawnGenerator.h"
#include "characters/PawnManager.h"
#include "core/GameDataAssetConfigFile.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/driver/ContentCheck.h"
#include "engine/driver/SourceCode.h"
#include "engine/scene/World.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItemID.h"
#include "world/vehicles/Vehicle_BarbecueStall.h"

#include <algorithm>
#include <map>
#include <set>

namespace seaside {

namespace {

using Names = std::set<std::string, std::less<>>;

// Checks that every townsperson has a goal list, that the town has everything that its rows name and room for
// all who meet there.
class ScheduleCheck {
 public:
  void Run() {
    Scenes::instance().Switch("mainscene");
    Scenes::instance().RunFrame();
    World::instance().EndFrame();
    if (!BaseSceneManager::instance || !PawnGenerator::instance) return;
    const Object& town = BaseSceneManager::instance->Host();
    for (const auto& landmark : town.AllBelow<AILandMark>()) {
      constexpr float kWidth = 0.6f;  // of a person
      _landmarks.insert(landmark->AILandMarkId());
      // One person fits at any width, and one more for each full 0.6. A landmark 2.0 wide has room
      // for 4: 2.0 / 0.6 is 3.3, cut to 3, plus 1.
      _room[landmark->AILandMarkId()] = 1 + static_cast<size_t>(landmark->GetRect().width / kWidth);
    }
    // Only items that can hold somebody count, so an "item" that names any other scene item is
    // reported as an unknown seat.
    for (const auto& item : town.AllBelow<SceneItemID>())
      if (item->Host().Get<SII_HoldPeople>()) _seats.insert(item->ID());
    for (const auto& cart : PawnManager::instance->Host().AllBelow<Vehicle_BarbecueStall>()) {
      _carts.insert(cart->_vehilce_uuid);
      // Inactive stools count too, so the room doesn't depend on whether they are out at the
      // moment of the check.
      _stools[cart->_vehilce_uuid] = cart->Host().AllBelow<SII_HoldPeople>(Inactive::Include).size();
    }

    for (const std::string& id : PawnGenerator::instance->AllNameIds()) {
      // Has to be set before CheckList, which files the rows under this name and puts it in front
      // of its messages.
      _person = id;
      Guarded([&] { CheckList(GameDataAssetConfigFile::LoadTextAsset("goals/" + id)); }, [&] { return id; });
    }
    CheckCrowds();
  }

 private:
  // A key may be absent, hold one name or hold an array of names; a single name is wrapped so that
  // one loop serves both.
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

  // Building the goal is itself a test, since a broken row throws. The goal is never begun, and
  // its owner is null, so the constructors of entries must not use the owner.
  std::shared_ptr<StateGoal> CheckEntry(const Json& row) const {
    const std::shared_ptr<StateGoal> entry = schedules::ScheduleEntry::Make(nullptr, row);
    CheckNames(row);
    return entry;
  }

  // The goal is thrown away; what matters is whether making it throws.
  void CheckInterrupt(const Json& row) const {
    ScheduleAgent::MakeInterrupt(nullptr, row);
    if (!row.Has("pos")) return;
    const Vec2 at{row["pos"][0].AsFloat(), row["pos"][1].AsFloat()};
    const Ref<Object> beach = BaseSceneManager::instance->Host().FindBelow("scene_lihuawan");
    if (!beach->Get<BaseScene>()->GetPointInScene(at))
      Log::Error(_person + ": " + row["pos"].Write() + " isn't on the beach");
  }

  void CheckList(const Json& list) {
    for (const Json& entry : list["blackboard"].Items())
      if (!SourceCode::Names(entry.At("key").AsText()))
        Log::Error(_person + ": no goal asks the blackboard for " + entry.Write());
    // Only these rows are kept for CheckCrowds. Those of "lover_schedule" are tested for their
    // form and names alone.
    for (const Json& row : list["schedule"].Items()) _days[_person].emplace_back(CheckEntry(row), row);
    for (const Json& row : list["lover_schedule"].Items()) CheckEntry(row);
    for (const Json& row : list["interrupts"].Items()) CheckInterrupt(row);
    for (const Json& entry : list["goal_list"].Items()) {
      if (!GoalKind::Find(entry.At("goal_id").AsText(), /*isSustained=*/false))
        Log::Error(_person + ": no goal is " + entry.Write());
      CheckNames(entry);
    }
  }

  // Nobody can keep apart at a landmark that is too short for all who are there at one time. And whoever has
  // nothing to do for long has hours that are mistyped.
  void CheckCrowds() {
    // 28 half hours, or 14 hours a week, are still accepted. 29 are reported, and the message says
    // 14 hours because the half is cut off.
    constexpr int kMostIdle = 7 * 4;  // half hours in a week
    std::map<std::string, int> idle;
    // Each landmark is reported once, for the first moment found at which it is too full, which
    // needn't be its fullest.
    Names reported;
    for (int weekDay = 0; weekDay < 7; ++weekDay)
      for (int hour = 0; hour < 24; ++hour)
        for (const int minute : {0, 30}) {
          std::map<std::string, Names> crowds;
          std::map<std::string, std::string> carts;
          for (const auto& [person, day] : _days) {
            // If several rows cover the moment, the first one in the list decides where the person
            // is.
            const auto now = std::ranges::find_if(day, [&](const auto& planned) {
              const auto& [entry, row] = planned;
              // The entry knows its hours and "weekdays", but "built_on" is applied only when a
              // day is planned, so it is read from the row here.
              return entry->CheckIsInTimeSection(SimpleTime(0, hour, minute, 0), weekDay) &&
                     (!row.Has("built_on") || Contains(row["built_on"].Items(), Json(weekDay)));
            });
            if (now == day.end()) ++idle[person];
            // A row without "landmark" keeps its person from counting as idle but adds nobody to a
            // crowd.
            if (now == day.end() || !now->second.Has("landmark")) continue;
            const std::string& place = now->second["landmark"].AsText();
            crowds[place].insert(person);
            if (now->second.Has("cart")) carts[place] = now->second["cart"].AsText();
          }
          for (const auto& [place, people] : crowds) {
            // Stools of a cart that stands there add to the landmark: room for 4 and 6 stools take
            // 10 people, and the eleventh is reported. An unknown landmark starts with 0.
            const size_t room = _room[place] + _stools[carts[place]];
            // The size is compared first, so that an hour with enough room doesn't use up the
            // landmark's only report.
            if (people.size() > room && reported.insert(place).second)
              Log::Error(place + ": " + std::to_string(people.size()) + " people are there at " +
                         std::to_string(hour) + " o'clock, but there is room for " + std::to_string(room));
          }
        }
    for (const auto& [person, halfHours] : idle)
      if (halfHours > kMostIdle)
        Log::Error(person + ": no row says what to do in " + std::to_string(halfHours / 2) +
                   " hours of a week");
  }

  Names _landmarks, _seats, _carts;
  std::map<std::string, size_t, std::less<>> _room, _stools;  // by landmark, by food cart
  // The goal answers for the hours, its row for "built_on", "landmark" and "cart".
  std::map<std::string, std::vector<std::pair<std::shared_ptr<StateGoal>, Json>>> _days;  // by person
  std::string _person;
};

const ContentCheck scheduleCheck("schedules", [] {
  // The temporary object ends with this statement, so the goals it built are gone before the town
  // is destroyed.
  ScheduleCheck().Run();
  World::instance().OpenScene(World::instance().AddScene("nothing"));  // destroys the town with its managers
});

}  // namespace

}  // namespace seaside
