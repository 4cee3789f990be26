/*
 * Checks furniture that holds people, from chairs and beds to a ride, a bath and a treadmill. The
 * fixture sets the guest in the room, pauses the clock and puts four of the player's values at 50.
 * A test then places its furniture, calls the holding and releasing methods directly or selects an
 * option as the hero, and lets time run. Outcomes are read from who is held, from the pawn's
 * state, from the change in those four values and from the messages the player is told.
 */
#include "ai/AIController.h"
#include "characters/equipment/PeopleEquipment.h"
#include "core/audio/BGMManager.h"
#include "engine/physics/Body.h"
#include "homes/furniture/ExerciseSeats.h"
#include "homes/furniture/SII_Bath.h"
#include "homes/furniture/SII_Bed.h"
#include "homes/furniture/SII_YaoYaoMa.h"
#include "social/roles/Worker.h"
#include "support/HomeTest.h"

namespace seaside {

namespace {

class SeatsTest : public HomeTest {
 protected:
  SeatsTest() {
    Guest().Host().Get<AIController>()->SetInterruptAI(true);
    BaseSceneManager::instance->DirectSetPawnSceneAndPos(&Guest(), At(6), "scene_como_room");
    ClockManager::instance->AddPauseGame();  // so that nothing else changes how anybody feels
    for (ManProperty* value : Values()) value->SetThisVal(50);
  }
  ~SeatsTest() override {
    // A check that stops a test midway can leave the guest on a seat, so the guest is taken off
    // before the fixture's base class cleans up.
    Guest().CheckAndUnHoldItem();
    ClockManager::instance->RemovePauseGame();
  }

  // Blood, mood, full and energy, in this order, are the four numbers in each vector that Gains is
  // compared with.
  static std::array<ManProperty*, 4> Values() {
    return {&Player()->_val_blood, &Player()->_val_mood, &Player()->_val_full, &Player()->_val_energy};
  }
  // Rounds to the nearest whole number before taking off the starting 50, so 59.6 counts as a gain
  // of 10 and small float errors do not matter. A loss comes out negative.
  static std::vector<int> Gains() {
    std::vector<int> gains;
    for (const ManProperty* value : Values())
      gains.push_back(static_cast<int>(std::lround(value->ThisVal())) - 50);
    return gains;
  }
  static void Choose(SceneInteractItem& thing, int option) {
    thing.OnSceneInteractItemSelected(&Hero(), false);
    thing.OnOptionSelect(option);
  }
  // Getting off has to undo all that being held changes: the link to the furniture, the sitting or
  // lying state, the frozen body without gravity, and the place in the tree, which must again be
  // below the pawn manager's host.
  static void ExpectStanding(PawnController& pawn) {
    EXPECT_FALSE(pawn.HoldPeopleItem());
    EXPECT_EQ(pawn.PState(), PawnState::Idle);
    EXPECT_FALSE(pawn.Host().Get<Body>()->IsPositionFrozen());
    EXPECT_GT(pawn.Host().Get<Body>()->GravityScale(), 0);
    EXPECT_FALSE(pawn.IgnoreHoldUnholdByMove());
    EXPECT_TRUE(pawn.Host().IsBelow(PawnManager::instance->Host()));
  }
};

TEST_F(SeatsTest, ASeatHoldsOneAndEitherSideMayEndIt) {
  const Ref<SII_HoldPeople> desk = Put<SII_HoldPeople>("xue_xi_zhuo", 8),
                            chair = Put<SII_HoldPeople>("mu_yi_zi", 4);
  // Mirrors the desk before anybody sits, so the hero ends up right of 8.5 and facing left.
  desk->Conversion();
  desk->ToHoldPawn(&Hero());
  // The seat is taken, so this second call must leave the hero in it.
  desk->ToHoldPawn(&Guest());
  EXPECT_EQ(desk->HoldPawn().Get(), &Hero());
  EXPECT_EQ(Hero().PState(), PawnState::SitDown);
  EXPECT_GT(Hero().Host().Position().x, At(8.5f).x) << "the stool of a mirrored desk is on its right";
  EXPECT_TRUE(Hero().IsLeft());
  EXPECT_FALSE(desk->CanGet(&Hero()) || desk->CanMove(&Hero()) || desk->CanInteracted(&Guest()));
  // Somebody seated elsewhere cannot select the chair. ToHoldPawn below is called directly and
  // does move the hero, which must free the desk first.
  EXPECT_FALSE(chair->CanInteracted(&Hero()));

  chair->ToHoldPawn(&Hero());
  EXPECT_FALSE(desk->HoldPawn());
  EXPECT_TRUE(desk->CanGet(&Hero()));
  EXPECT_FLOAT_EQ(Hero().Host().Position().x, At(4).x);
  // With nullptr whoever sits there is released.
  chair->UnHoldPawn(nullptr);
  ExpectStanding(Hero());
  // The hero is set down 0.15 above the floor line, not left at the height of the seat.
  EXPECT_NEAR(Hero().Host().Position().y, At(0).y + 0.15f, 0.01);

  chair->ToHoldPawn(&Guest());
  // A nudge of 0.05 from the chair at 4 keeps the guest seated, while 0.2 counts as walking off
  // and ends the hold.
  Guest().MoveTo(At(4.05f));
  EXPECT_TRUE(chair->HoldPawn());
  Guest().MoveTo(At(4.2f));
  EXPECT_FALSE(chair->HoldPawn());
}

TEST_F(SeatsTest, SleepLastsUntilSevenAndRestsByItsLength) {
  // Times are seconds of the day, and seven o'clock is 25200. From 23:00, which is 82800, it is
  // 3600 to midnight and 25200 more, so 28800. Seven sharp gives 0, and one second later nearly a
  // whole day is left.
  for (const auto& [now, seconds] : {std::pair{82800, 28800}, {25140, 60}, {25200, 0}, {25201, 86399}})
    EXPECT_EQ(SII_Bed::SecondsUntilMorning(now), seconds);
  // The lock is set by hand because no sleep was begun here; onSleepFinish has to release it.
  Hero().AddLockPlayerInput();
  SII_Bed::onSleepFinish(14400);
  // Four hours of sleep take the values from 50 to 75, 60, 30 and 100: rest costs some fullness.
  EXPECT_EQ(Gains(), (std::vector{25, 10, -20, 50}));
  EXPECT_FALSE(Hero().LockPlayerInput());
}

TEST_F(SeatsTest, WhoeverIsDressedInBedPutsTheHatOnWhenGettingUp) {
  PlayerState& sleeper = Person("li_ni");
  // Kept so that the last line can give the townsperson back the inventory from before the hats.
  const auto owned = sleeper.inventory;
  for (const char* hat : {"hei_ya_she_mao", "lan_gong_di_mao", "cao_mao", "hei_bei_lei_mao"})
    sleeper.inventory.emplace_back(hat);
  const Ref<SII_Bed> bed = Put<SII_SofaBed>("sha_fa_chuang");
  // A hat can be equipped and yet hidden, so both are asked. In bed it must be equipped but
  // inactive, and getting up must show it.
  const auto wearsHat = [&sleeper] {
    const Ref<PeopleEquipment> hat = sleeper.GetEquipment(EquipType::MAO_ZI_);
    return hat && hat->Host().IsActiveSelf();
  };
  bed->ToHoldPawn(sleeper.Controller());
  ASSERT_FALSE(sleeper.GetEquipment(EquipType::MAO_ZI_));
  // A new day need not bring a hat, so days are repeated until one is equipped, at most 50 of
  // them.
  for (int day = 0; !sleeper.GetEquipment(EquipType::MAO_ZI_); ++day) {
    ASSERT_LT(day, 50) << "never a hat";
    sleeper.Host().Get<Worker>()->OnNewDay();
    EXPECT_FALSE(wearsHat());
  }
  sleeper.Controller()->CheckAndUnHoldItem();
  EXPECT_TRUE(wearsHat());
  sleeper.inventory = owned;
}

TEST_F(SeatsTest, AnAnglerPutsTheRodAsideToLieDown) {
  const Ref<SII_Bed> bed = Put<SII_SofaBed>("sha_fa_chuang");
  // Turned against the bed's direction, so that the later check proves the bed turned the hero.
  Hero().SetIsLeft(!bed->HoldIsLeft());
  Hero().HandItem(std::make_shared<BegItem>("yu_gan"));
  EXPECT_EQ(Hero().SecondPState(), SecondPawnState::Fishing);
  bed->ToHoldPawn(&Hero());
  EXPECT_EQ(Hero().SecondPState(), SecondPawnState::None);
  EXPECT_EQ(Hero().IsLeft(), bed->HoldIsLeft());
  // Getting up restores the fishing state that lying down had put aside.
  bed->UnHoldPawn(nullptr);
  EXPECT_EQ(Hero().SecondPState(), SecondPawnState::Fishing);
  Hero().WithDrawHandItem(/*addToBeg=*/true);
}

TEST_F(SeatsTest, ASofaBedKeepsWhatIsInItsCabinet) {
  const Ref<SII_SofaBed> sofa = Put<SII_SofaBed>("sha_fa_chuang"), loaded = Put<SII_SofaBed>("sha_fa_chuang");
  sofa->OwnBeg()->AddItem(PutInBag("wood", 3));
  // The save now carries a capacity of 2, yet the loaded sofa must keep its own 12 places.
  sofa->OwnBeg()->SetCapacity(2);
  loaded->ArchiveLoad(sofa->ArchiveSave());
  EXPECT_EQ(loaded->OwnBeg()->GetItemNumber("wood"), 3);
  EXPECT_EQ(loaded->OwnBeg()->Capacity(), 12);
  // A sofa bed with something in its cabinet cannot be picked up.
  EXPECT_FALSE(loaded->CanGet(&Hero()));
}

TEST_F(SeatsTest, ARideDoesGoodAndCostsElectricity) {
  const Ref<SII_YaoYaoMa> ride = Put<SII_YaoYaoMa>("yao_yao_ma");
  ride->ToHoldPawn(&Hero());
  EXPECT_TRUE(BGMManager::instance->IsInOtherMusicPlaying());
  // The extra 0.2 seconds make sure that the tenth second has been counted.
  Run(10.2f);
  EXPECT_EQ(Gains(), (std::vector{10, 10, 6, 6}));
  // The clock is paused, so the minutes are sent by hand. Ten of them cost 1, entered under the
  // ride's id.
  for (int minute = 0; minute < 10; ++minute) Clock().minuteUpdate();
  EXPECT_NEAR(House()._electricFeeDict.At("yao_yao_ma"), 1, 0.001);

  ride->UnHoldPawn(&Hero());
  ExpectStanding(Hero());
  EXPECT_FALSE(BGMManager::instance->IsInOtherMusicPlaying());
  // The guest's ride must leave these numbers alone, as they belong to the player.
  const std::vector<int> before = Gains();
  ride->ToHoldPawn(&Guest());
  Run(20.2f);
  EXPECT_FALSE(ride->HoldPawn()) << "a townsperson gets off by itself";
  EXPECT_EQ(Gains(), before);
}

TEST_F(SeatsTest, ACoupleRidesTogetherAndEitherMayGetOffAlone) {
  const Ref<SII_YaoYaoMa> ride = Put<SII_YaoYaoMa>("yao_yao_ma");
  ride->BeginCoupleRide(&Hero(), &Guest());
  Run(1);
  EXPECT_EQ(Guest().HoldPeopleItem().Get(), ride.Get());
  EXPECT_FALSE(ride->CanStartCoupleRide(&Hero(), &Guest()));
  // Only the second rider leaves. The hero stays on with input locked until the ride ends, and
  // that end must release the lock.
  ride->UnHoldSecondaryPawn(&Guest());
  ExpectStanding(Guest());
  EXPECT_EQ(ride->HoldPawn().Get(), &Hero());
  EXPECT_TRUE(Hero().LockPlayerInput());
  Run(30);
  ExpectStanding(Hero());
  EXPECT_FALSE(Hero().LockPlayerInput());
}

TEST_F(SeatsTest, TheStarShellChairDoesGoodOnlyWhileOneSits) {
  // This chair belongs to the room and is looked up rather than placed.
  const Ref<SII_StarShellChair> chair = BaseSceneManager::instance->Host().GetBelow<SII_StarShellChair>();
  chair->OnSceneInteractItemSelected(&Hero(), true);
  Run(5.2f);
  chair->UnHoldPawn(nullptr);
  // The same time again after getting up adds nothing, so the gains stay at the 5 of blood and
  // energy from the five seconds of sitting.
  Run(5.2f);
  EXPECT_EQ(Gains(), (std::vector{5, 0, 0, 5}));
}

TEST_F(SeatsTest, ABathIsRefusedWhileItIsInUseOrTheHouseHasNoEnergy) {
  SII_Bath& bath = *House().Bath();
  bath.OnAIUseBath(&Guest());
  // The hero is not the one bathing, so this call must not free the bath for the choice that
  // follows.
  bath.OnAIFinishUseBath(&Hero());
  Choose(bath, 0);
  EXPECT_TRUE(IsTold("当前浴室正在被使用"));
  bath.OnAIFinishUseBath(&Guest());
  // 29 is too little for a bath, and a refusal must not use any of it up.
  House()._val_energy.SetThisVal(29);
  Choose(bath, 0);
  EXPECT_TRUE(IsTold("房屋能源不足"));
  EXPECT_FALSE(bath.HoldPawn());
  EXPECT_EQ(House()._val_energy.ThisVal(), 29);
}

TEST_F(SeatsTest, ARunIsRefusedToTheTiredAndTheHungryAtNoCost) {
  const Ref<SII_Paobuji> treadmill = Put<SII_Paobuji>("pao_bu_ji");
  const float money = Player()->_val_money.ThisVal();
  Player()->_val_full.SetThisVal(19);
  Choose(*treadmill, 0);
  EXPECT_TRUE(IsTold("饱食度不足"));
  // Fullness is still 19 here, so being told of tiredness shows that energy is checked before
  // hunger.
  Player()->_val_energy.SetThisVal(39);
  Choose(*treadmill, 0);
  EXPECT_TRUE(IsTold("精力不足"));
  EXPECT_EQ(Player()->_val_money.ThisVal(), money);
}

}  // namespace

}  // namespace seaside
