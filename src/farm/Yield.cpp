/*
 * Turns finished work into items lying in the world, with an event bonus from the town manager
 * where there is one. Gather asks Draw how many pieces a reward row yields, then sends them one at
 * a time through Drop, which adds the bonus by way of DropBonus. The luck it multiplies by comes
 * from the caller; CropLuck derives such a factor from the player's buffs through ByBuff.
 */
#include "farm/Yield.h"

#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "items/bags/BegItem.h"
#include "player/PlayerController.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "world/objects/CoinItem.h"

namespace seaside {

namespace {

constexpr float kScatter = 0.5f, kReach = 5;

IngameTownActivityManager& Town() { return InGameManager::instance->IngameTownActivityMgr(); }

}  // namespace

void RipeRewardConfig::Describe(Fields& fields) { FIELDS(itemId, probality); }

void Yield::Drop(const std::shared_ptr<BegItem>& item, Vec3 at, const char* work) {
  CoinItem::CreateCoinItem(item, at, kScatter);
  DropBonus(item, at, work);
}

void Yield::DropBonus(const std::shared_ptr<BegItem>& item, Vec3 at, const char* work) {
  if (const auto bonus = Town().CreateLaborDayBonusItem(work, item))
    CoinItem::CreateCoinItem(bonus, at, kScatter);
}

void Yield::DropToPlayer(const std::shared_ptr<BegItem>& item, Vec3 at) {
  const Ref<CoinItem> coin = CoinItem::CreateCoinItem(item, at, kScatter);
  // The distance is taken from where the coin lies after the scatter, not from the given point. A
  // coin out of reach stays on the ground to be picked up later.
  if (!coin || Length(coin->Host().Position() - Hero().Host().Position()) > kReach) return;
  coin->BeGet();
  PlaySound("get_item", 0.5f);
}

void Yield::Gather(const std::vector<RipeRewardConfig>& rewards, Vec3 at, float luck) {
  for (const RipeRewardConfig& row : rewards)
    for (int left = Draw(row, luck); left > 0; --left)
      Drop(std::make_shared<BegItem>(row.itemId), at, kGathering);
}

int Yield::Draw(const RipeRewardConfig& row, float luck) {
  // The whole part is certain and the fraction is the chance of one more. A probality of 0.9 with
  // luck 1.3 gives 1.17: one sure piece and a 17% chance of a second.
  const float expected = row.probality * luck;
  const int sure = static_cast<int>(expected);
  return sure + (Random::Chance(expected - static_cast<float>(sure)) ? 1 : 0);
}

void Yield::OfferFarmingTicket(Vec3 at) { Town().TryGrantLaborDayTicket(kFarming, at, -1); }

void Yield::OfferGatheringTicket(Vec3 at, const char* kind) {
  Town().TryGrantLaborDayTicket(kGathering, at, Town().GetOutdoorGatheringTicketDropChance(kind));
}

float Yield::ByBuff(std::initializer_list<std::pair<std::string_view, float>> values, float otherwise) {
  const Ref<PawnBuffManager> buffs = Player()->BuffMgr();
  // The order of the list decides: the first tag found wins, and several buffs at once don't
  // multiply.
  for (const auto& [tag, value] : values)
    if (buffs->GetHasBuffHasTags(tag)) return value;
  return otherwise;
}

float Yield::CropLuck() {
  return ByBuff({{"wu_gu_feng_deng_I", 1.1f},
                 {"wu_gu_feng_deng_II", 1.2f},
                 {"wu_gu_feng_deng_III", 1.3f},
                 {"wu_gu_qian_shou_I", 0.9f},
                 {"wu_gu_qian_shou_II", 0.8f}},
                1);
}

}  // namespace seaside
