#pragma once
#include "engine/base/Vector.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class BegItem;
class Fields;

// An item that a plant or a rock can drop, and the probability.
struct RipeRewardConfig {
  std::string itemId;
  float probality = 0.5f;
  void Describe(Fields& fields);
};

// The harvest of land and animals. Around Labour Day the town adds a bonus, and gives tickets for the work.
namespace Yield {

inline constexpr const char* kFarming = "farming_and_breeding";
inline constexpr const char* kGathering = "outdoor_gathering";

// Includes the bonus, if there is one.
void Drop(const std::shared_ptr<BegItem>& item, Vec3 at, const char* work);
void DropBonus(const std::shared_ptr<BegItem>& item, Vec3 at, const char* work);
void DropToPlayer(const std::shared_ptr<BegItem>& item, Vec3 at);  // a player nearby gets it directly
void Gather(const std::vector<RipeRewardConfig>& rewards, Vec3 at, float luck = 1);  // each row is drawn once
// How many pieces a row gives. Luck above 1 can add one to a sure piece.
int Draw(const RipeRewardConfig& row, float luck);
void OfferFarmingTicket(Vec3 at);
void OfferGatheringTicket(Vec3 at, const char* kind);

// The value of the first of these buff tags that the player has.
float ByBuff(std::initializer_list<std::pair<std::string_view, float>> values, float otherwise);
float CropLuck();  // what the player's mood makes of the chances of crops and trees

}  // namespace Yield

}  // namespace seaside
