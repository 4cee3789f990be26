/*
 * Limits what a person pays for an item by the prices asked at the person's own stall and work
 * place.
 */
#include "economy/Seller.h"

#include "characters/state/PlayerState.h"
#include "economy/shops/WorkPlace.h"
#include "engine/scene/Object.h"
#include "social/roles/SimpleWorker.h"

namespace seaside {

int Seller::MostPaidBy(const PlayerState& person, std::string_view itemId, int referencePrice, int number) {
  int lowest = kNotSold;
  const auto ask = [&](const Object& place) {
    for (const Ref<Seller>& seller : place.AllBelow<Seller>(Inactive::Include))
      lowest = std::min(lowest, seller->LowestPrice(itemId, referencePrice));
  };
  ask(person.Host());
  const Ref<SimpleWorker> worker = person.Host().Get<SimpleWorker>();
  if (worker && worker->work_place) ask(worker->work_place->Host());
  if (lowest == kNotSold) return kNotSold;
  // Divides last, so that the units share one rounding: 15 x 3 x 9 / 10 gives 40, while 13 for
  // each unit would give 39. The cap keeps a huge sum apart from kNotSold.
  return static_cast<int>(std::min<int64_t>(int64_t{lowest} * number * 9 / 10, kNotSold - 1));
}

}  // namespace seaside
