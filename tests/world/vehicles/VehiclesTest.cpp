/*
 * Plays vehicles, parking, stalls, carts, the elevator and a chest inside the running game, then
 * reads back positions, energy, money and saves. Each test takes a vehicle of the player's own or
 * a thing already standing in the world, acts through the calls that play itself uses, and answers
 * dialogs by the text of the option. The numbers rest on a shared start: the player stands on the
 * street with 1000 in the purse and owns no vehicle. Where frames matter the tests run them, and
 * elsewhere they call MoveTo or the minute update directly.
 */
#include "core/save/DataTranslateTool.h"
#include "dialog/FateManager.h"
#include "economy/shops/SaleObjects.h"
#include "economy/shops/WeeklySales.h"
#include "economy/stalls/StallSaler.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "social/mail/MailManager.h"
#include "support/CustomerTest.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/objects/SceneItemID.h"
#include "world/objects/Transport.h"
#include "world/objects/Treasures.h"
#include "world/vehicles/Boat.h"
#include "world/vehicles/Bus.h"
#include "world/vehicles/Mabiao.h"
#include "world/vehicles/Parking.h"
#include "world/vehicles/SII_ChargingPile.h"
#include "world/vehicles/SII_Station.h"
#include "world/vehicles/Vehicle_BarbecueStall.h"

#include <cmath>

namespace seaside {

namespace {

class VehiclesTest : public CustomerTest {
 protected:
  static constexpr float kStreetX = 0, kStreetY = -2.65f;

  VehiclesTest() {
    BaseSceneManager::instance->DirectSetPawnSceneAndPos(Hero(), {kStreetX, kStreetY}, "scene_main");
  }
  // The driver gets off before the vehicles go, and the speed-up flag is cleared because it
  // belongs to the player and not to the vehicle. Removing index 0 until the count is zero needs
  // no regard for how the rest move up.
  ~VehiclesTest() override {
    Hero().CheckAndDownVehicle();
    Hero().SetIsInputSpeedUp(false);
    while (Player()->VechileCount() > 0) Player()->RemoveVehilce(0);
    RunFrame();
  }

  static VehicleBase& Own(const std::string& id) {
    return *VehicleBase::CreateForPlayer(id, {kStreetX, kStreetY});
  }
  static VehicleBase& Drive(const std::string& id) {
    VehicleBase& vehicle = Own(id);
    vehicle.PawnDriveCar(Hero());
    return vehicle;
  }
  // Gives the signed way of a single MoveTo, so a move to the left is negative. No frame runs in
  // between, which leaves the driving code alone responsible for the change.
  static float Step(VehicleBase& vehicle, float input) {
    const float before = vehicle.Host().Position().x;
    vehicle.MoveTo(input);
    return vehicle.Host().Position().x - before;
  }
};

TEST_F(VehiclesTest, AnEngineStartsFirstSpendsEnergyAndCrawlsWithoutIt) {
  VehicleBase& scooter = Drive("dian_dong_che");
  EXPECT_TRUE(MabiaoManager::instance->TSceneMabiao());
  scooter.SetSpeed(5);
  // The first push only starts the engine: the lights come on but the scooter stays where it is.
  // The second push moves it by 0.1, which is 0.02 for each unit of the speed set above.
  EXPECT_EQ(Step(scooter, 1), 0);
  EXPECT_TRUE(scooter.IsLightOn());
  EXPECT_NEAR(Step(scooter, 1), 0.1f, 1e-4);
  // Energy starts at 100, so this is the price of one ordinary step and the measure for the fast
  // one.
  const float cost = 100 - scooter.ThisEnergy();
  Hero().SetIsInputSpeedUp(true);
  EXPECT_NEAR(Step(scooter, -1), -0.15f, 1e-4);
  // Both steps together cost four times the first, so the fast one costs three times as much for
  // only one and a half times the way.
  EXPECT_NEAR(100 - scooter.ThisEnergy(), 4 * cost, 1e-4);
  // Mileage adds up the way without its sign: 0.1 right and 0.15 left make 0.25, counted at a
  // tenth.
  EXPECT_NEAR(scooter.ThisMileage(), 0.025f, 1e-5);

  Hero().SetIsInputSpeedUp(false);
  scooter.SetThisEnergy(0);
  // Without energy the scooter still crawls at three tenths of its usual step, 0.03 instead of
  // 0.1. An input as weak as 0.1 no longer moves it and puts it back to READY.
  EXPECT_NEAR(Step(scooter, 1), 0.03f, 1e-4);
  EXPECT_EQ(Step(scooter, 0.1f), 0);
  EXPECT_EQ(scooter.TVehicleState(), VehicleState::READY);
  scooter.PawnDownCar(Hero());
  EXPECT_EQ(scooter.TVehicleState(), VehicleState::SHUT_DOWN);
  EXPECT_FALSE(MabiaoManager::instance->TSceneMabiao());
  EXPECT_EQ(Hero().Host().Parent(), Ref(PawnManager::instance->Host()));
}

TEST_F(VehiclesTest, WallsAndTheSeaEndARide) {
  // Starts and ends are written relative to these points. The first ride starts at -84 + 4 = -80,
  // goes left, and its front must stop at -84 + 0.6 = -83.4.
  constexpr Vec2 kGrove{-84, -2.7f}, kBeach{762, 138.8f}, kIsland{910, 138.8f};
  const struct {
    const char* place;
    Vec2 from;
    float way, end;  // where its front stops
  } rides[] = {{"scene_zhuzilin", kGrove + Vec2(4, 0.05f), -1, kGrove.x + 0.6f},
               {"scene_lihuawan", kBeach + Vec2(32, 0.05f), 1, kBeach.x + 35.6f},
               {"small_bird_scene", kIsland + Vec2(12, 0.05f), -1, kIsland.x + 7.8f}};
  for (const char* id :
       {"dian_dong_che", "warrior_motor_black", "yaoyaoche_lan", "san_lun_che", "bao_leng_100"})
    for (const auto& ride : rides) {
      SCOPED_TRACE(std::string(id) + " " + ride.place);
      // Every pairing of vehicle and place gets a new vehicle, which is removed at the end of the
      // round, so index 0 is always the one just driven.
      VehicleBase& vehicle = *VehicleBase::CreateForPlayer(id, Vec3(ride.from));
      BaseSceneManager::instance->DirectSetPawnSceneAndPos(Hero(), Vec3(ride.from), ride.place);
      vehicle.PawnDriveCar(Hero());
      Input::instance().HoldAxis("SpeedUp", 1);
      Input::instance().HoldAxis("Horizontal", ride.way);
      Run(3);
      // This is a copy, so it still holds the place of the stop when the way back is measured from
      // its centre below.
      const auto outline = vehicle.Host().Get<BoxCollider>()->Bounds();
      // The leading edge is compared and not the centre, so one end fits vehicles of different
      // lengths.
      EXPECT_NEAR(ride.way < 0 ? outline.min.x : outline.max.x, ride.end, 0.05f);
      EXPECT_NEAR(vehicle.Host().Rotation(), 0, 1);
      // The axis is still held against the obstacle here; a vehicle that cannot move must not use
      // up energy.
      const float energy = vehicle.ThisEnergy();
      Run(0.5f);
      EXPECT_EQ(vehicle.ThisEnergy(), energy) << "it stands still";
      Input::instance().HoldAxis("Horizontal", -ride.way);
      Run(0.5f);
      // Multiplying by the opposite direction makes the way back positive on either side. More
      // than 1 shows that the vehicle did not get stuck where it stopped.
      EXPECT_GT((vehicle.Host().Position().x - outline.Center().x) * -ride.way, 1);
      // Held axes keep their value until they are set again, so both are released before the next
      // vehicle is boarded.
      Input::instance().HoldAxis("Horizontal", 0);
      Input::instance().HoldAxis("SpeedUp", 0);
      vehicle.PawnDownCar(Hero());
      Player()->RemoveVehilce(0);
      RunFrame();
    }
}

TEST_F(VehiclesTest, ALoadPutsItWhereItCanBeDrivenFrom) {
  // Good places are kept and bad ones corrected. A scooter saved at -2.8 inside the bridge is
  // lifted to -2.08 and takes the slope of -28 degrees, one in the wall moves 1.06 to the right,
  // and one that fell to -5000 keeps its x and returns to the ground at 138.85.
  const struct {
    const char* name;
    Vec2 saved, loaded;
    float tilt = 0;
  } cases[] = {{"parked", {-50, -2.65f}, {-50, -2.65f}},
               {"parked on a bridge", {177.3f, -2.08f}, {177.3f, -2.08f}, -28},
               {"inside a bridge", {177.3f, -2.8f}, {177.3f, -2.08f}, -28},
               {"in a wall", {-83.8f, -2.65f}, {-82.74f, -2.65f}},
               {"on the sea floor", {806, 135}, {796.94f, 138.85f}},
               {"fallen out of the world", {780, -5000}, {780, 138.85f}}};
  for (const auto& tried : cases) {
    SCOPED_TRACE(tried.name);
    VehicleBase& scooter = Own("dian_dong_che");
    // A real save is changed only in place and driver, so everything else in it stays as the
    // vehicle wrote it.
    Json saved = scooter.ArchiveSave();
    saved["pos"] = DataTranslateTool::VecToJson(Vec3(tried.saved));
    saved["driver"] = Player()->PlayerNameId();
    scooter.ArchiveLoad(saved);
    EXPECT_NEAR(scooter.Host().Position().x, tried.loaded.x, 0.02f);
    EXPECT_NEAR(scooter.Host().Position().y, tried.loaded.y, 0.02f);
    EXPECT_NEAR(scooter.Host().LocalRotation(), tried.tilt, 1);
    // The save names the player as driver, and loading must put the player 0.75 to the right of
    // wherever the scooter ended up, not of the saved place.
    EXPECT_NEAR(Hero().Host().Position().x - scooter.Host().Position().x, 0.75f, 0.02f) << "in reach";
    Player()->RemoveVehilce(0);
    RunFrame();
  }
}

TEST_F(VehiclesTest, NobodyParksOverACampfire) {
  VehicleBase& scooter = Own("dian_dong_che");
  const Vec3 fire = BaseSceneManager::instance->GetSceneItemID("lihuawan_campfire")->Host().Position();
  scooter.Host().SetPosition(fire);
  // The fire's own position is offered as the wish, so the answer has to move aside by more than
  // 0.6 to either side.
  EXPECT_GT(std::abs(FreeParkingPlace(scooter, {"scene_lihuawan", fire}).pos.x - fire.x), 0.6f);
}

TEST_F(VehiclesTest, TheStoolsOfFoodCartsStandBeforeNoDoor) {
  const BaseSceneManager& scenes = *BaseSceneManager::instance;
  for (const auto& [id, landmark] :
       {std::pair{"tanwei_zaocan", "pai_fang"}, std::pair{"tanwei_shaokao", "pai_fang_2"}}) {
    Vehicle_BarbecueStall& cart = Thing<Vehicle_BarbecueStall>(id);
    const Vec3 before = cart.Host().Position();
    const WorldRect keepersPlace = scenes.GetAILandMarkById(landmark)->GetRect();
    // The whole width of the keeper's place is tried in steps of 0.2, since a stool may come
    // before a door from some starting points and not from others.
    for (float x = keepersPlace.x; x <= keepersPlace.xMax(); x += 0.2f) {
      cart.Host().SetPosition(Vec2(x, kStreetY));
      // The cart is first put at the wished place because the search starts from its current
      // position. Only after the second move do the stools stand where guests would find them.
      cart.Host().SetPosition(FreeParkingPlace(cart, cart.GetScenePosPair()).pos);
      for (const Ref<SII_HoldPeople>& stool : cart.SeatList())
        for (const Ref<SceneEntrance>& door : scenes.GetScene("scene_fengtanlu")->AllSceneEntrances())
          EXPECT_GT(std::abs(stool->Host().Position().x - door->Host().Position().x),
                    door->GetRect().width / 2)
              << id << " for " << x << " before " << door->EntranceId();
    }
    // The cart goes back so that the other one is tried with this one in its usual place.
    cart.Host().SetPosition(before);
  }
}

TEST_F(VehiclesTest, ADriverReachesATargetThatLiesWithinTheBus) {
  Bus& bus = Thing<Bus>("bus_1");
  PawnController& driver = *Person("lin_ke").Controller();
  bus.PawnDriveCar(driver);
  // Targets are measured from the driver and not from the middle of the bus, each from where the
  // last one ended: 2 to the right, 1 back, then half a unit. These are short ways for a bus, and
  // 40 steps leave time to swing around the target, yet it must come to rest.
  for (const float way : {2.f, -1.f, 0.5f}) {
    const Vec3 target = driver.Host().Position() + Vec3(way, 0);
    for (int step = 0; step < 40; ++step) bus.MoveTo(target);
    EXPECT_NEAR(driver.Host().Position().x, target.x, 0.1f);
    EXPECT_EQ(bus.TVehicleState(), VehicleState::READY);
  }
  bus.PawnDownCar(driver);
}

TEST_F(VehiclesTest, OneBoardsTheBusAtAStopAndLeavesWhenItsDayEnds) {
  Bus& bus = Thing<Bus>("bus_2");
  bus.SetIsInRun(true);
  bus.SetIsInStop(false);
  bus.addPassagerToBus(Hero());
  // Between stops, boarding is refused even when it is asked for directly, and the bus offers no
  // interaction.
  EXPECT_FALSE(bus.CanInteracted(Hero()) || Hero().TVehicle());
  bus.SetIsInStop(true);
  // A second passenger rides along, so emptying the bus at the end has to cover more than the
  // player.
  bus.PawnByCar(Person("lin_ke").Controller());
  bus.OnSceneInteractItemSelected(Hero(), true);
  Answer("乘车");
  EXPECT_EQ(Hero().TDriveState(), DriveState::PASSENGER);

  const auto stops = BaseSceneManager::instance->AllBusStation();
  const Vec3 start = bus.Host().Position();
  const float second = stops[1]->Host().Position().x;
  // After a load the bus stands at the next stop in its direction. At 5 past the second stop that
  // is index 2 going right and index 1 going left; at only 1 past it, the second stop still
  // counts. Far out on the left with no stop ahead, the first is taken.
  for (const auto& [x, goesRight, next] :
       {std::tuple{second + 5, true, 2}, {second + 5, false, 1}, {second + 1, true, 1}, {-9999, false, 0}}) {
    bus.Host().SetPosition(Vec2(x, 0));
    bus.SetIsFromLeftToRight(goesRight);
    EXPECT_EQ(bus.PlaceAfterLoad({}), stops[static_cast<size_t>(next)]->Host().Position()) << x;
  }
  // The last row left the bus at -9999, so it returns before anybody gets off.
  bus.Host().SetPosition(start);
  bus.ForceAllPassengerDownBus();
  EXPECT_TRUE(bus.Passengers().empty());
  EXPECT_FALSE(Hero().TVehicle());
}

TEST_F(VehiclesTest, ASaveBringsBackWhatWasBoughtWithItsLoad) {
  VehicleBase& car = Own("bao_leng_100");
  PutInBag("wood", 3, *car.VehicleBeg());
  car.SetThisEnergy(42);
  car.PawnByCar(Person("lin_ke").Controller());
  // The id is copied because the vehicle behind the reference is removed before the comparison.
  const std::string id = car.VehilceUUID();
  const Json saved = PawnManager::instance->ArchiveSave();
  Player()->RemoveVehilce(0);
  RunFrame();
  PawnManager::instance->ArchiveLoad(saved);

  ASSERT_EQ(Player()->VechileCount(), 1);
  // The loaded vehicle is looked up again through the player, since loading creates it anew.
  const VehicleBase& loaded = *Player()->GetVehicle(0);
  EXPECT_EQ(loaded.VehilceUUID(), id);
  EXPECT_EQ(loaded.ThisEnergy(), 42);
  EXPECT_EQ(loaded.VehicleBeg()->GetItemNumber("wood"), 3);
  EXPECT_EQ(loaded.AllPawns(), std::vector{Person("lin_ke").Controller()});
  // Loading must leave the vehicles of others with their owners, and the player still cannot use
  // them.
  EXPECT_EQ(Person("wu_lan_pin").GetVehicle(0)->VehilceUUID(), "tanwei_zaocan");
  EXPECT_FALSE(Person("wu_lan_pin").GetVehicle(0)->CanInteracted(Hero()));
}

TEST_F(VehiclesTest, TheShowroomSellsOnlyAtThePriceItShowed) {
  SII_SaleVehicle& scooter = Thing<SII_SaleVehicle>("showroom_dian_dong_che_2");
  BalingWeeklySaleManager& sale = MailManager::instance->BalingWeeklySale();
  // Opens the offer and answers it, and can let the sale run out in between, while the old price
  // is still on the screen.
  const auto buy = [&](bool saleEnds) {
    sale.ArchiveLoad(
        Json::MakeObject({{"sale_start_stamp", Clock().SecondTimeStamp()}, {"vehicle_kind", 3}}));
    scooter.OnSceneInteractItemSelected(Hero(), true);
    if (saleEnds) sale.ArchiveLoad({});
    Answer("八折价：799");
    return std::pair(Money(), Player()->VechileCount());
  };
  // The sale ended before the answer, so neither money nor vehicle changes hands. In the next
  // round it holds and 1000 - 799 leaves 201, which is too little for another one in the last
  // round.
  EXPECT_EQ(buy(true), std::pair(1000, 0));
  EXPECT_EQ(buy(false), std::pair(201, 1));
  EXPECT_EQ(Player()->GetVehicle(0)->GetScenePosPair().scene_id, "scene_fengtanlu");
  ReadOn();
  EXPECT_EQ(buy(false), std::pair(201, 1));
}

TEST_F(VehiclesTest, APileChargesByTheMinuteAndHoldsTheVehicle) {
  VehicleBase& scooter = Drive("dian_dong_che");
  // The engine is started beforehand, so that the step of zero further down comes from the pile
  // and not from the start.
  scooter.ManualStartUp();
  scooter.SetThisEnergy(37.5f);
  SII_ChargingPile& pile = Thing<SII_ChargingPile>("charging_pile");
  pile.OnSceneInteractItemSelected(Hero(), true);
  Answer("载具充电");
  // From 37.5 to 100 there are 62.5 to pay for. The dialog shows 63, but exactly 62.5 is taken,
  // which leaves 937.5.
  EXPECT_TRUE(Says("63元"));
  Answer("确定");
  EXPECT_EQ(Player()->_val_money.ThisVal(), 937.5f);
  ReadOn();
  EXPECT_EQ(Step(scooter, 1), 0);
  Answer("返回");
  // While charging still goes on, a save already holds the full 100, so leaving the game loses
  // nothing.
  EXPECT_EQ(scooter.ArchiveSave()["this_energy"], 100) << "it was paid for";
  for (int minute = 0; minute < 13; ++minute) Clock().minuteUpdate();
  EXPECT_EQ(scooter.ThisEnergy(), 100);
  EXPECT_GT(Step(scooter, 1), 0);
}

TEST_F(VehiclesTest, AStallSellsFromTheTrunk) {
  VehicleBase& tricycle = Own("san_lun_che");
  const auto apples = PutInBag("pin_guo", 3, *tricycle.VehicleBeg());
  apples->stall_sale_money = 20;
  tricycle.OnBeginStall();
  // One guest buys all three apples at 20, the other only looks. The purse therefore grows by 60,
  // from 1000 to 1060, though both are listed.
  StallBuyInfo bought(apples, "lin_ke"), looked(apples, "fu_meng");
  bought._number = 3;
  looked._buyType = StallBuyInfo::WANDERING_;
  tricycle.OnStallIncome({looked, bought});
  EXPECT_EQ(Money(), 1060);
  EXPECT_EQ(tricycle.StallBuyInfoList().size(), 2);
  // A later price must not change a finished purchase: three at 30 would be 90, but the entry
  // stays at 60.
  apples->stall_sale_money = 30;
  EXPECT_EQ(tricycle.StallBuyInfoList().back().Income(), 60) << "for what is in the purse";
  tricycle.OnStallIncome({looked});
  EXPECT_EQ(tricycle.StallBuyInfoList().size(), 2) << "nobody is listed again for the same hesitation";
  // Sixty different names get past the check for repeated guests and push the list over its limit
  // of 50.
  for (int i = 0; i < 60; ++i) {
    looked._playerNameId = std::to_string(i);
    tricycle.OnStallIncome({looked});
  }
  // Saved while the stall is open, so loading it after the close has to open the stall again, with
  // the income of 60 intact.
  const Json saved = tricycle.ArchiveSave();
  tricycle.onEndStall();
  EXPECT_TRUE(tricycle.VehicleBeg()->GetIsEmpty());
  EXPECT_TRUE(PawnManager::instance->StalledVehicleList().empty());
  tricycle.ArchiveLoad(saved);
  EXPECT_EQ(PawnManager::instance->StalledVehicleList().size(), 1);
  EXPECT_EQ(tricycle.StallBuyInfoList().size(), 50) << "a stall can stay open for years";
  EXPECT_EQ(tricycle.StallIncome(), 60);
}

TEST_F(VehiclesTest, GuestsStandUpWhenACartCloses) {
  Vehicle_BarbecueStall& cart = Thing<Vehicle_BarbecueStall>("tanwei_shaokao");
  PawnController& guest = *Person("lin_ke").Controller();
  cart.SetIsOnStall(true);
  cart.SeatList().at(0)->ToHoldPawn(guest);
  // The guest has to sit first, or the check after closing would pass without anybody standing up.
  ASSERT_TRUE(guest.HoldPeopleItem());
  cart.SetIsOnStall(false);
  EXPECT_FALSE(guest.HoldPeopleItem());
}

TEST_F(VehiclesTest, TheWreckBecomesABoatThatFreezesItsCatch) {
  SII_AbandonBoat& wreck = Thing<SII_AbandonBoat>("abandon_boat");
  // Taken before the repair and loaded after it: even this older state must leave the wreck out of
  // sight beyond 99999.
  const Json saved = wreck.ArchiveSave();
  for (const auto& [id, number] :
       {std::pair{"wood", 60}, {"hard_wood", 15}, {"tie", 10}, {"machine_part", 5}}) {
    // Each round brings one kind of material, and there must be no boat until all four are
    // delivered. The empty bag afterwards shows that these are the exact amounts.
    EXPECT_EQ(Player()->VechileCount(), 0);
    PutInBag(id, number);
    wreck.OnSceneInteractItemSelected(Hero(), true);
    Answer("修理");
    Answer("确定");
    Run(0.5f);
  }
  EXPECT_TRUE(Bag().GetIsEmpty());
  wreck.ArchiveLoad(saved);
  EXPECT_GT(wreck.Host().Position().x, 99999);

  ASSERT_EQ(Player()->VechileCount(), 1);
  const auto fish = PutInBag("lu_yu", 1, *Player()->GetVehicle(0)->VehicleBeg());
  // Fish in the boat is not yet frozen after exactly 3600 seconds, but it is one second later.
  for (const auto& [seconds, isFrozen] : {std::pair{3600, false}, {1, true}}) {
    Clock().SetSecondTimeStamp(Clock().SecondTimeStamp() + seconds);
    Clock().minuteUpdate();
    EXPECT_EQ(fish->CheckHasTag("leng_dong"), isFrozen);
  }
  Run(1);
}

TEST_F(VehiclesTest, TheBoatmanTakesThePlayerAboardAndAshoreAgain) {
  Yizhichen& boatman = Thing<Yizhichen>("people_yi_zhi_chen");
  Boat& ferry = Thing<Boat>("ferry");
  boatman.OwnerPawn()->CheckAndDownVehicle();
  boatman.SetCanTransport(true);
  // Permission alone is not enough; the boatman must also be aboard, so the same question gets
  // another answer after the next line.
  EXPECT_FALSE(boatman.CanTransport());
  ferry.PawnByCar(boatman.OwnerPawn());
  EXPECT_TRUE(boatman.CanTransport());
  boatman.BeginTransporting("xiao_yan_dao_xi");
  Run(0.7f);
  // The player comes first in the list although the boatman was aboard earlier, and the comparison
  // depends on that order.
  EXPECT_EQ(ferry.AllPawns(), (std::vector<Ref<PawnController>>{Hero(), boatman.OwnerPawn()}));
  EXPECT_FALSE(boatman.CanTransport());
  // The arrival is reported directly, so the test does not depend on how long the crossing takes.
  boatman.NotifyOnTargetIsArrive();
  Run(2.8f);
  EXPECT_FALSE(Hero().TVehicle() || boatman.IsInTransporting());
  EXPECT_NE(Said(), "");
}

TEST_F(VehiclesTest, TheElevatorKeepsTheBarbersHours) {
  // At 11 and at 22 the barber is closed, while 21 still counts as open. The open hour comes last
  // because it takes the player to another scene.
  for (const auto& [hour, goes] : {std::pair{11, false}, {22, false}, {21, true}}) {
    Clock().SetHour(hour);
    Thing<SII_Elevator>("barber_elevator").OnSceneInteractItemSelected(Hero(), true);
    Answer("阿强造型");
    EXPECT_EQ(Says("营业时间"), !goes);
    if (!goes) ReadOn();
  }
  Run(1.5f);
  EXPECT_EQ(BaseSceneManager::instance->GetMainPlayerScene()->SceneId(), "scene_lifadian");
}

TEST_F(VehiclesTest, AChestGivesWhatItWasSavedWithOnce) {
  SII_Treasure& chest = Thing<SII_Treasure>("treasure_chest");
  Json saved = chest.ArchiveSave();
  // The content is written into the save, so the expected amount does not depend on what the chest
  // would hold otherwise. It is opened twice, yet 2 pieces arrive and not 4.
  saved["this_treasure_config"] = Json::MakeObject({{"id", "tie"}, {"number", 2}});
  chest.ArchiveLoad(saved);
  for (int i = 0; i < 2; ++i) chest.OnSceneInteractItemSelected(Hero(), true);
  EXPECT_EQ(Bag().GetItemNumber("tie"), 2);
  EXPECT_FALSE(chest.CanInteracted(Hero()) || chest.EnableArchive());
}

}  // namespace

}  // namespace seaside
