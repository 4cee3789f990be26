/*
 * Plays short scenarios with farm animals and checks the state they end in. Game hours are
 * advanced by calling an animal's own tick methods, while walking, feeding and alarm need the
 * scene to run. The loops have an upper limit, so an animal that gets stuck ends in a failed check
 * instead of a hang.
 */
#include "FarmGame.h"
#include "farm/AnimalFeeder.h"
#include "farm/BreedAnimalManager.h"
#include "farm/LiveStockAnimalPawn.h"
#include "farm/WildAnimalPawn.h"
#include "world/SceneEntrance.h"

namespace seaside {
namespace {

using enum AnimalCycle;

class AnimalsTest : public FarmGame {
 protected:
  static Ref<LiveStockAnimalPawn> Cow(bool isMale) {
    const Ref<BreedAnimalPawn> cow =
        BreedAnimalManager::CreateAnimalById("nai_niu", Scene().SceneId(), Hero().Host().Position());
    cow->SetIsMale(isMale);
    return cow->Host().Get<LiveStockAnimalPawn>();
  }
  // An hour in good care.
  static void Pamper(BreedAnimalPawn& animal) {
    // Food and caress come before the ticks, so that the minute and hour updates already find a
    // contented animal.
    animal._val_hungry.AddVal(100);
    animal.SetHasBeenCaress(true);
    animal.OnNewMinute();
    animal.OnNewHour();
  }
  static size_t Herd() { return Scene().Host().AllBelow<LiveStockAnimalPawn>().size(); }
};

TEST_F(AnimalsTest, CowsGrowUpMateGiveMilkAndCalve) {
  const Ref<DynamicBuildingItem> shed = Site("chu_peng");
  shed->OnBuildFinished();
  Enter(shed->MainEntrance()->EntranceId());
  Put<SceneItem>("jian_yi_niu_peng");
  const Ref<LiveStockAnimalPawn> cow = Cow(false), bull = Cow(true);
  // The same question is put again once both have grown, and must then succeed.
  EXPECT_FALSE(bull->UpdateFindingMatingAnimal());
  for (int hour = 0; hour < 24 * 20 && bull->ThisCycle() == CHILD_; ++hour) Pamper(*cow), Pamper(*bull);
  Pamper(*cow), Pamper(*bull);
  // Unequal flags mean that exactly one of the pair has a home.
  EXPECT_NE(cow->HasHome(), bull->HasHome());
  ASSERT_TRUE(bull->UpdateFindingMatingAnimal());
  bull->MakeLoveWithMatingAnimal();
  EXPECT_EQ(cow->ThisCycle(), PRODUCE_);
  EXPECT_EQ(bull->ThisCycle(), MATURE_);
  EXPECT_FALSE(cow->CanGetMilk());

  // What is under way outlasts a save.
  const Json record = cow->ArchiveSave();
  BreedAnimalManager::RemoveAnimal(cow);
  Run(0.1f);
  const Ref<LiveStockAnimalPawn> mother =
      BreedAnimalManager::CreateAnimalByJsonData(record, Scene().SceneId(), Hero().Host().Position())
          ->Host()
          .Get<LiveStockAnimalPawn>();
  for (int hour = 0; hour < 24 * 20 && mother->ThisCycle() == PRODUCE_; ++hour) Pamper(*mother);
  EXPECT_EQ(mother->ThisCycle(), AFTER_PRODUCE_);
  // The bull, the mother made from the record, and her calf.
  EXPECT_EQ(Herd(), 3u);
  // Two more milkings than she has milk for: the last two must add nothing.
  for (int i = 0; i < 7; ++i) mother->MilkByHand();
  EXPECT_EQ(Count("xian_niu_nai"), 5);
}

TEST_F(AnimalsTest, AHungryAnimalGoesToTheFeederOrStarves) {
  const Ref<AnimalFeeder> feeder = Put<AnimalFeeder>("da_xing_wei_shi_tong");
  feeder->Host().SetPosition(On(3));
  feeder->FeedBeg()->AddItem(std::make_shared<BegItem>("pu_tong_si_liao"));
  ASSERT_TRUE(feeder->CanAddBaoshi());
  const Ref<LiveStockAnimalPawn> cow = Cow(false);
  // The value counts fullness, so lowering it makes her hungry.
  cow->_val_hungry.AddVal(-100);
  for (int second = 0; second < 60 && feeder->CanAddBaoshi(); ++second) Run(1);
  EXPECT_FALSE(feeder->CanAddBaoshi());
  EXPECT_GT(cow->_val_hungry.ThisVal(), 0);

  for (int hour = 0; hour < 24 * 10 && !cow->IsDead(); ++hour) cow->OnNewHour();
  EXPECT_TRUE(cow->IsDead());
  EXPECT_EQ(Count("nai_niu"), 1);
}

TEST_F(AnimalsTest, AWildAnimalShiesAndLeavesItsItemOnce) {
  const Ref<WildAnimalPawn> bird =
      AnimalPawn::Create("pheasant", field->Host(), On(3))->Host().Get<WildAnimalPawn>();
  Run(1);
  EXPECT_FALSE(bird->IsInAlert());
  Hold("Horizontal", 1);
  bool wasAlarmed = false;
  // The alarm may pass between two looks, so it is gathered over three seconds.
  for (int step = 0; step < 30; ++step) Run(0.1f), wasAlarmed |= bird->IsInAlert();
  Hold("Horizontal", 0);
  EXPECT_TRUE(wasAlarmed);
  bird->BeAttacked(1000, false);
  // The second blow hits a bird already dead and must not yield a second piece.
  bird->BeAttacked(1000, false);
  Run(3);
  EXPECT_EQ(Count("sheng_ji_rou"), 1);
}

}  // namespace
}  // namespace seaside
