/*
 * Looks for a place to stand by collecting what already occupies the ground near a wished spot and
 * then trying positions outward from it. Doors, seats and parked vehicles are kept apart from
 * things that are merely used, because the search gives up its demands step by step. The vehicle's
 * present position matters too, since the way from there to the new place must be free.
 */
#include "world/vehicles/Parking.h"

#include "characters/PawnManager.h"
#include "engine/physics/Collider.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "world/BaseSceneManager.h"
#include "world/GroundActiveSpace.h"
#include "world/SceneEntrance.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

constexpr float kGap = 0.1f;

float WidthOf(const VehicleBase& vehicle) {
  return vehicle.Host().Get<BoxCollider>()->Bounds().Size().x + kGap;
}

// Food carts have stools on both sides, which are there while they are open.
float WidthWithStools(const VehicleBase& vehicle, Inactive closed) {
  // The width is symmetric around the vehicle, so the farthest stool decides: one that is 1.5 away
  // gives 2 * 1.5 + 0.5 = 3.5.
  constexpr float kStool = 0.5f;
  float width = WidthOf(vehicle);
  for (const Ref<SII_HoldPeople>& stool : vehicle.Host().AllBelow<SII_HoldPeople>(closed))
    width = std::max(width, 2 * std::abs(stool->Host().Position().x - vehicle.Host().Position().x) + kStool);
  return width;
}

}  // namespace

// Returns the wish unchanged if its scene is unknown or no position passes. The vehicle must
// already stand near the wish, as the free way is measured from where it is.
ScenePosPair FreeParkingPlace(const VehicleBase& vehicle, const ScenePosPair& wish) {
  constexpr float kStep = 0.25f, kFarthest = 10, kSeat = 1.2f, kLevel = 3, kFromTheEnd = 3;
  const Ref<BaseScene> place = BaseSceneManager::instance->GetScene(wish.scene_id);
  if (!place) return wish;
  using Stretches = std::vector<std::pair<float, float>>;  // middle and width
  Stretches taken, used;  // stools may stand before what is only used, such as a campfire
  const auto add = [&](Stretches& to, const Object& thing, float width) {
    if (std::abs(thing.Position().y - wish.pos.y) < kLevel) to.emplace_back(thing.Position().x, width);
  };
  // Two stretches may touch: widths of 1.2 and 2.1 need middles at least 1.65 apart.
  const auto isFree = [](const Stretches& stretches, float x, float width) {
    return std::ranges::none_of(
        stretches, [&](const auto& thing) { return std::abs(thing.first - x) < (thing.second + width) / 2; });
  };
  for (const Ref<SceneInteractItem>& thing : place->Host().AllBelow<SceneInteractItem>())
    add(used, thing->Host(), 0);
  for (const Ref<SII_HoldPeople>& seat : place->Host().AllBelow<SII_HoldPeople>())
    add(taken, seat->Host(), kSeat);
  for (const Ref<SceneEntrance>& door : place->AllSceneEntrances())
    add(taken, door->Host(), door->GetRect().width);
  for (const Ref<VehicleBase>& other : PawnManager::instance->Host().AllBelow<VehicleBase>())
    if (other.Get() != &vehicle && !other->Driver())
      add(taken, other->Host(), WidthWithStools(*other, Inactive::Skip));

  const auto heightAt = [&](float x) {
    Vec2 point(x, wish.pos.y);
    Ref<GroundActiveSpace> ground;
    place->GetPosInGroundActiveSpace(point, point, ground, kLevel);
    return point.y;
  };
  const auto canStand = [&](float x) {  // on dry, level ground
    constexpr float kAround = 0.8f, kSlope = 0.1f;
    const float way = x - vehicle.Host().Position().x;
    return vehicle.FreeWay(way) == way && std::abs(heightAt(x + kAround) - heightAt(x - kAround)) < kSlope;
  };
  const float least = place->Area().x + kFromTheEnd, most = place->Area().xMax() - kFromTheEnd;
  // Each pass covers the full 10 units to both sides before the next one asks for less, so a roomy
  // place far away wins over a tight one nearby. In the last pass both widths for used things are
  // 0, and no distance is below 0, so they no longer count.
  const float stools = WidthWithStools(vehicle, Inactive::Include), bare = WidthOf(vehicle);
  // Where it is crowded, first the stools stand in the way, then the vehicle before what is used.
  for (const auto& [width, fromUsed] : {std::pair{stools, bare}, {bare, bare}, {bare, 0.f}})
    for (float far = 0; far <= kFarthest; far += kStep)
      for (const float x : {wish.pos.x + far, wish.pos.x - far})
        if (x >= least && x <= most && canStand(x) && isFree(taken, x, width) && isFree(used, x, fromUsed))
          return {wish.scene_id, Vec3(x, wish.pos.y, wish.pos.z)};
  return wish;
}

}  // namespace seaside
