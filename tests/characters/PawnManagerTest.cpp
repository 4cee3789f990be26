/*
 * Checks how the manager of the townspeople keeps the town in order: what it sends back at five in
 * the morning, whom it pairs for a talk, whom it holds still, and what a save brings back. The
 * tests take people by name id from the running town or hang new vehicles under the manager, move
 * them by hand, then make a call or advance the clock and read positions and flags. Time matters
 * as much as the calls, because the morning round hangs on the hour that is reached.
 */
#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "social/SocialManager.h"
#include "support/TownTest.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/Boat.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {
namespace {

class PawnManagerTest : public TownTest {
 protected:
  inline static const Vec3 kNowhere{300, 300, 0}, kUnderWater{1000, 138.85f, 0};

  static PawnManager& People() { return *PawnManager::instance; }
  static AIController& Person(std::string_view id) {
    return *People().GetPlayerByPeopleNameId(id)->Host().Get<AIController>();
  }
  static std::string PlaceOf(AIController& person) {
    const Ref<BaseScene> scene = BaseSceneManager::instance->GetPointScene(person.Host().Position());
    return scene ? scene->SceneId() : "";
  }
  // Starts one minute before the full hour and adds the rest in one go, so that the clock runs
  // into the hour instead of being set to it. AdvanceTo(5, 0) goes from 4:59 by 60 seconds to
  // 5:00; AdvanceTo(6, 5) goes from 5:59 by 360 seconds to 6:05.
  static void AdvanceTo(int hour, int minute) {
    Clock().DirectSetTime(hour - 1, 59);
    ClockManager::instance->addTimes(60.f * static_cast<float>(minute + 1));
  }
  static void Run(float seconds) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) RunFrame(1 / 50.f);
  }
  static Ref<VehicleBase> MakeVehicle(const std::string& uuid) {
    const Ref<VehicleBase> vehicle = TotalGameManager::instance->RscMgr()
                                         .InstanceObj("bike", People().Host().Child("vehicles"))
                                         ->Get<VehicleBase>();
    vehicle->_vehilce_uuid = uuid;
    return vehicle;
  }
};

TEST_F(PawnManagerTest, EachMorningWhoeverIsLostIsSentHome) {
  AIController &lost = Person("fu_meng"), &diver = Person("hai_ge"), &walker = Person("ding_wei");
  const Vec3 street = walker.Host().Position() + Vec3(1, 0);
  // The receive count of 3 is a marker: the morning round sets it to 0, so a 3 that is still there
  // shows that the round has not run.
  const auto lose = [&] {
    lost.Host().SetPosition(kNowhere);
    diver.Host().SetPosition(kUnderWater);
    walker.Host().SetPosition(street);
    Player()->day_receive_lishi_count = 3;
  };

  lose();
  Hero()._isInSleep = true;
  AdvanceTo(5, 0);  // waking up will see to it
  EXPECT_EQ(lost.Host().Position(), kNowhere);
  Hero()._isInSleep = false;
  AdvanceTo(6, 5);  // the clock never showed 5 o'clock
  EXPECT_EQ(Player()->day_receive_lishi_count, 3);

  // The test has moved nobody since lose(), so this one pass must do all the work: one goes to her
  // house, the diver to his initial spot, and the walker, a single step off his place, stays.
  AdvanceTo(5, 0);
  EXPECT_EQ(lost.Host().Position(), lost.Player()->FirstHousePos().pos);
  EXPECT_EQ(diver.Host().Position(), diver._pawnGenData->_pawnInitPos.pos) << "he has no house";
  EXPECT_EQ(walker.Host().Position().x, street.x);
  EXPECT_EQ(Player()->day_receive_lishi_count, 0);
  EXPECT_EQ(PlaceOf(lost), BaseSceneManager::instance->GetPawnScene(&lost)->SceneId());
  const Vec3 home = lost.Host().Position();
  lost.SetInterruptAI(true);
  Run(1);
  EXPECT_NEAR(lost.Host().Position().x, home.x, 0.1) << "she walks off to where she was going before";
}

TEST_F(PawnManagerTest, StrayVehiclesGoBackInTheMorning) {
  const Ref<VehicleBase> car = MakeVehicle("car"), boat = MakeVehicle("boat"), late = MakeVehicle("late");
  boat->Host().Add<Boat>();
  const Vec3 street(70, -2.7f, 0), island(920, 138.8f, 0);
  late->Host().Destroy();
  for (const auto& vehicle : {car, boat}) vehicle->Host().SetPosition(street);
  // InitAllPawn() runs while both stand in the street, and that is where the mornings bring them
  // back to. From the island only the vehicle without a Boat returns; from kNowhere the boat does
  // too.
  People().InitAllPawn();
  for (const auto& vehicle : {car, boat}) vehicle->Host().SetPosition(island);
  People().OnNewMorning();
  EXPECT_EQ(car->Host().Position(), street);
  EXPECT_EQ(boat->Host().Position(), island);
  boat->Host().SetPosition(kNowhere);
  People().OnNewMorning();
  EXPECT_EQ(boat->Host().Position(), street);
  car->Host().Destroy();
  boat->Host().Destroy();
}

TEST_F(PawnManagerTest, WhoeverEndsATalkTurnsToTheOther) {
  AIController &left = Person("wang_yin"), &right = Person("xiao_qian"), &third = Person("tang_hai");
  // They start back to back, one at 83 looking left and one at 87 looking right, so both flags
  // have to flip when the talk ends.
  left.Host().SetPosition(Vec3(83, -2.65f, 0));
  right.Host().SetPosition(Vec3(87, -2.65f, 0));
  left.SetIsLeft(true);
  right.SetIsLeft(false);
  People().AddAIPlayerInDialogPair("wang_yin", "player");
  EXPECT_FALSE(left.IsInDialogWithOtherAI());
  People().AddAIPlayerInDialogPair("wang_yin", "xiao_qian");
  EXPECT_TRUE(left.IsInDialogWithOtherAI() && right.IsInDialogWithOtherAI());
  People().AddAIPlayerInDialogPair("tang_hai", "wang_yin");  // who breaks it off for that
  EXPECT_FALSE(right.IsInDialogWithOtherAI());
  EXPECT_FALSE(left.IsLeft());
  EXPECT_TRUE(right.IsLeft());
  People().CheckAndRemoveAIPlayerInDialogPair("wang_yin");
  EXPECT_FALSE(left.IsInDialogWithOtherAI() || third.IsInDialogWithOtherAI());
}

TEST_F(PawnManagerTest, HeldTownspeopleGoOnWhereTheyWereGoing) {
  AIController& person = Person("gao_yong");
  person.SetInterruptAI(true);  // it has no goal but this one
  const Vec3 goal = person.Host().Position() + Vec3(3, 0);
  person.SetTargetPos(goal);
  // No frame runs between these two calls, so the release must not bring back a goal that was not
  // yet put aside.
  People().SetIsPauseAllPawns(true);
  People().SetIsPauseAllPawns(false);  // before it came to anything
  Run(0.3f);
  EXPECT_EQ(person.TargetPos(), goal);
  People().SetIsPauseAllPawns(true);
  Run(0.3f);
  EXPECT_NEAR(person.TargetPos().x, person.Host().Position().x, 0.1);
  People().SetIsPauseAllPawns(false);
  Run(0.3f);
  EXPECT_EQ(person.TargetPos(), goal);
}

TEST_F(PawnManagerTest, ASaveFindsPeopleAndVehiclesAsTheyWere) {
  AIController &walker = Person("li_ni"), &visitor = Person("travel_saler");
  const Vec3 street = walker.Host().Position() + Vec3(2, 0);
  walker.Host().SetPosition(street);
  walker.Player()->_val_popularty.SetThisVal(77);
  visitor.Host().SetPosition(street);
  const Ref<VehicleBase> car = MakeVehicle("car");
  car->Host().SetPosition(street);
  Player()->AddVehilce(car);
  Json saved = People().ArchiveSave();

  walker.Host().SetPosition(kNowhere);
  walker.Player()->_val_popularty.SetThisVal(0);
  Player()->RemoveVehilce(0);
  RunFrame();
  ASSERT_FALSE(People().GetVehilce("car"));
  // The bad entries go in front of the good ones: a load that gave up at a numeric uuid or an
  // empty object would not get as far as the walker.
  Json stranger = Json::MakeObject({{"uuid", 1}}), broken = Json::MakeObject();
  saved["player_list"].Items().insert(saved["player_list"].Items().begin(), {stranger, broken});
  saved["vehicle_list"].Push(Json::MakeObject({{"vehicle_id", "x"}, {"res_id", "ke_le"}}));
  People().ArchiveLoad(saved);

  EXPECT_NEAR(walker.Host().Position().x, street.x, 0.01);
  EXPECT_EQ(walker.Player()->_val_popularty.ThisValInt(), 77);
  EXPECT_EQ(visitor.Host().Position(), visitor._pawnGenData->_pawnInitPos.pos) << "who never leaves his spot";
  ASSERT_EQ(Player()->VechileCount(), 1);
  EXPECT_NEAR(Player()->GetVehicle(0)->Host().Position().x, street.x, 0.01);
  EXPECT_FALSE(People().GetVehilce("x"));
  Player()->RemoveVehilce(0);
}

}  // namespace
}  // namespace seaside
