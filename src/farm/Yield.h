#pragma once
#include "engine/base/Vector.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class BegItem;
class Fields;

// Something that a plant or a rock may leave, and how likely it is each time.
struct RipeRewardConfig {
  std::string itemId;
  float probality = 0.5f;
  void Describe(Fields& fields);
};

// What land and animals give. On labour day the town adds to it, and hands out tickets for the work.
namespace Yield {

inline constexpr const char* kFarming = "farming_and_breeding";
inline constexpr const char* kGathering = "outdoor_gathering";

void Drop(const std::shared_ptr<BegItem>& item, Vec3 at,
          const char* work);  // with the bonus, if there is one
void DropBonus(const std::shared_ptr<BegItem>& item, Vec3 at, const char* work);
void DropToPlayer(const std::shared_ptr<BegItem>& item, Vec3 at);  // who takes it at once when near
void Gather(const std::vector<RipeRewardConfig>& rewards, Vec3 at, float luck = 1);  // each row once
void OfferFarmingTicket(Vec3 at);
void OfferGatheringTicket(Vec3 at, const char* kind);

// The value of the first of these buff tags that the player is under.
float ByBuff(std::initializer_list<std::pair<std::string_view, float>> values, float otherwise);

}  // namespace Yield

}  // namespace seaside
