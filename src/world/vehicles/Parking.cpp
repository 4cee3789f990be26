#include "world/vehicles/Parking.h"

#include "characters/PawnManager.h"
#include "engine/physics/Collider.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <cmath>

namespace seaside {

ScenePosPair FreeParkingPlace(const VehicleBase& vehicle, const ScenePosPair& wish) {
  constexpr float kStep = 0.5f, kFarthest = 10, kSeat = 1.2f, kGap = 0.2f, kLevel = 3, kFromTheEnd = 3;
  const Ref<BaseScene> place = BaseSceneManager::instance->GetScene(wish.scene_id);
  if (!place) return wish;
  std::vector<std::pair<float, float>> taken;  // middle and width
  const auto take = [&](const Object& thing, float width) {
    if (std::abs(thing.Position().y - wish.pos.y) < kLevel) taken.emplace_back(thing.Position().x, width);
  };
  const auto widthOf = [](const VehicleBase& each) {
    return each.Host().Get<BoxCollider>()->Bounds().Size().x + kGap;
  };
  for (const Ref<SII_HoldPeople>& seat : place->Host().AllBelow<SII_HoldPeople>()) take(seat->Host(), kSeat);
  for (const Ref<VehicleBase>& other : PawnManager::instance->Host().AllBelow<VehicleBase>())
    if (other.Get() != &vehicle && !other->Driver()) take(other->Host(), widthOf(*other));

  const float width = widthOf(vehicle), least = place->Area().x + kFromTheEnd,
              most = place->Area().xMax() - kFromTheEnd;
  for (float far = 0; far <= kFarthest; far += kStep)
    for (const float x : {wish.pos.x + far, wish.pos.x - far})
      if (x >= least && x <= most && std::ranges::none_of(taken, [&](const auto& thing) {
            return std::abs(thing.first - x) < (thing.second + width) / 2;
          }))
        return {wish.scene_id, Vec3(x, wish.pos.y, wish.pos.z)};
  return wish;
}

}  // namespace seaside
