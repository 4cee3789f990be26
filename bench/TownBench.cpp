/*
 * Measures the work of BaseSceneManager in a crowded town: its tick with one place or all of them
 * in sight, the search for ways, and a save. InCrowdedTown sets up the town, its extra places and
 * the player, then calls the given function with the manager. The town ends when InCrowdedTown
 * returns, so that function must finish its measuring inside the call and hand back only the
 * number.
 */
#include "Bench.h"
#include "Town.h"
#include "characters/PawnManager.h"
#include "engine/assets/Templates.h"
#include "engine/scene/World.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItem.h"

namespace seaside {
namespace {

// The running town with forty more places and 3,000 things in them, of which the player sees one place.
double InCrowdedTown(const std::function<double(BaseSceneManager&)>& measure) {
  Town engine;
  BaseSceneManager& town = *BaseSceneManager::instance;
  for (int i = 0; i < 40; ++i) {
    const std::string id = "bench_" + std::to_string(i), next = "bench_" + std::to_string(i + 1);
    const Ref<Object> place = Templates::instance().Create("place", town.Host());
    // The places stand 100 apart. Their 75 things reach from 0 to 37 within each, so the things of
    // two places don't mix.
    place->SetPosition(Vec2(static_cast<float>(i) * 100, 20000));
    const Ref<BaseScene> scene = place->Get<BaseScene>();
    scene->SetSceneId(id);
    for (int n = 0; n < 75; ++n) {
      const Ref<Object> item = Templates::instance().Create("placed_item", place->Child("KeepShow"));
      item->SetLocalPosition(Vec3(static_cast<float>(n) * 0.5f, 0));
      item->Get<SceneItem>()->Init();
    }
    scene->Init();
  }
  // Only after the loop, when all forty places have their ids and have been set up.
  town.ReInitSceneEntranceRouteAndHouse();
  const Ref<PawnController> player = PawnManager::instance->MainController();
  // Number 5 stands at x = 5 * 100, so this point and the id name the same place.
  town.DirectSetPawnSceneAndPos(player, Vec3(500, 20000), "bench_5");
  return measure(town);
}

const Bench frame{
    "town: a frame of 40 places with 3,000 things", "ms", 0.01, [] {
      return InCrowdedTown([](BaseSceneManager& town) { return Milliseconds([&] { town.Tick(); }, 2000); });
    }};
const Bench seen{"town: the same with all places in sight", "ms", 0.1, [] {
                   return InCrowdedTown([](BaseSceneManager& town) {
                     // Done once, ahead of the timing: only the ticks count.
                     for (const auto& scene : town.AllSceneList()) scene->SetIsShow(true);
                     return Milliseconds([&] { town.Tick(); }, 2000);
                   });
                 }};
const Bench routes{"town: finding all ways anew", "ms", 0.5, [] {
                     return InCrowdedTown([](BaseSceneManager& town) {
                       return Milliseconds([&] {
                         town.UpdateEntranceRoute();
                         town.GetRoute("scene_main", "scene_quickmart");
                       });
                     });
                   }};
const Bench saving{"town: saving 3,000 things", "ms", 15, [] {
                     return InCrowdedTown([](BaseSceneManager& town) {
                       return Milliseconds([&] { town.ArchiveSave(); }, 30);
                     });
                   }};

}  // namespace
}  // namespace seaside
