/*
 * Adds milk and eggs to the life of farm animals, and fits their bodies to their age. Entering the
 * produce stage adds a milk or egg task through OnCycleUpdate. Milk is held in _val_milk; milking
 * by hand and DirectGetMilk both draw on it through TakeMilk, which leaves the checks to its
 * callers.
 */
#include "farm/animals/LiveStockAnimalPawn.h"

#include "core/InGameManager.h"
#include "engine/scene/Fields.h"
#include "farm/Yield.h"
#include "farm/animals/AnimalItemBody.h"
#include "items/bags/BegItem.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

REGISTER_COMPONENT(LiveStockAnimalPawn);
REGISTER_COMPONENT(ChickPawn);

void LiveStockAnimalPawn::OnNewDay() {
  BreedAnimalPawn::OnNewDay();
  updateBodyList();
}

void LiveStockAnimalPawn::updateBodyList() {
  if (!TBody()) return;
  // Grows evenly with age and stops at maturity: from 0.6 to 1 with 10 days to mature, day 5 gives
  // 0.8.
  const float size = Lerp(_scale_min, _scale_max,
                          Clamp01(static_cast<float>(LifeDayCount()) / static_cast<float>(_matureDayCount)));
  TBody()->Host().SetLocalScale({size, size});
  UpdateBodyPos();
}

void LiveStockAnimalPawn::OnCycleUpdate() {
  if (ThisCycle() == AnimalCycle::PRODUCE_)
    AddProduceTask(std::make_shared<MilkTask>(static_cast<float>(_milkHour)));
}

bool LiveStockAnimalPawn::IsMother() const {
  return ThisCycle() == AnimalCycle::PRODUCE_ || ThisCycle() == AnimalCycle::AFTER_PRODUCE_;
}
// IsMother looks only at the stage, so the sex is tested as well. Anything above 0.1 is enough for
// one take.
bool LiveStockAnimalPawn::CanGetMilk() const { return !IsMale() && IsMother() && _val_milk.ThisVal() > 0.1f; }

std::vector<CommonOption> LiveStockAnimalPawn::GetInteractSelections() {
  // Grown females get the option in every stage; MilkByHand then tells the player why it may not
  // work.
  if (IsMale() || !IsMature()) return {};
  return {{"挤奶", [this] { MilkByHand(); }}};
}

std::vector<std::shared_ptr<BegItem>> LiveStockAnimalPawn::TakeMilk() {
  // Takes one unit without a check, so CanGetMilk should be asked first. The list holds the milk
  // and, if there is one, a bonus item after it.
  _val_milk.AddVal(-1);
  std::vector milk{std::make_shared<BegItem>(_milkId)};
  IngameTownActivityManager& town = InGameManager::instance->IngameTownActivityMgr();
  if (const auto bonus = town.CreateLaborDayBonusItem(Yield::kFarming, milk.front())) milk.push_back(bonus);
  town.TryGrantLaborDayTicket(Yield::kFarming, std::nullopt, -1);
  return milk;
}

void LiveStockAnimalPawn::MilkByHand() {
  // After sex and stage are ruled out, a refusal by CanGetMilk can only mean too little milk.
  if (IsMale()) return CommonUIUtils::AddQuickMsg("雌性才可以挤奶", 3);
  if (!IsMother()) return CommonUIUtils::AddQuickMsg("当前阶段不能挤奶", 3);
  if (!CanGetMilk()) return CommonUIUtils::AddQuickMsg("没有奶可以挤了", 3);
  CommonUIUtils::AddItemToPlayer(TakeMilk());
}

std::shared_ptr<BegItem> LiveStockAnimalPawn::DirectGetMilk() {
  const auto milk = TakeMilk();
  // The caller gets a single item, so the bonus is added to its number: 1 and a bonus of 2 make 3.
  if (milk.size() > 1) milk.front()->number += milk.back()->number;
  return milk.front();
}

void LiveStockAnimalPawn::DescribeSave(SaveFields fields) {
  BreedAnimalPawn::DescribeSave(fields);
  fields("val_milk", _val_milk);
}

void LiveStockAnimalPawn::Describe(Fields& fields) {
  BreedAnimalPawn::Describe(fields);
  FIELDS(_scale_min, _scale_max, _milkId, _milkHour, _val_milk);
}

void ChickPawn::updateBodyList() {
  if (!TBody()) return;
  // Sex shows only in grown birds. The body must have a ChickAnimalBody, as the result is used
  // unchecked.
  TBody()->Host().Get<ChickAnimalBody>()->ShowLook(!IsMature() ? ChickAnimalBody::Chick
                                                   : IsMale()  ? ChickAnimalBody::Cock
                                                               : ChickAnimalBody::Hen);
  OnUpdateAnimation();
}

void ChickPawn::OnCycleUpdate() {
  // Only the change into this stage adds the task; SetThisCycle doesn't call this when the stage
  // stays the same.
  if (ThisCycle() == AnimalCycle::PRODUCE_) AddProduceTask(std::make_shared<EggTask>(_eggHour));
}

void ChickPawn::Describe(Fields& fields) {
  BreedAnimalPawn::Describe(fields);
  FIELDS(_eggHour, _eggId);
}

}  // namespace seaside
