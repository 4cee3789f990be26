/*
 * Plays scenarios with cattle, hens, a pet, fish and game, together with the troughs, machines and
 * weapons that act on them. Some behaviour is driven by calling the hour, day or spawn methods
 * directly, which leaves no time for walking. Where an animal must reach something, or a blow must
 * land, the test runs frames in small steps until the result shows or a limit is reached. Several
 * tests also leave the scene or reload a record, to check that state does not depend on the player
 * being there.
 */
#include "core/InGameManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/driver/Inspector.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "farm/animals/AnimalFeeder.h"
#include "farm/animals/AnimalItemBody.h"
#include "farm/animals/AutoGetMilkMachine.h"
#include "farm/animals/BreedAnimalManager.h"
#include "farm/animals/FishContainer.h"
#include "farm/animals/LiveStockAnimalPawn.h"
#include "farm/animals/PetPawn.h"
#include "farm/animals/WildAnimalPawn.h"
#include "homes/Dust.h"
#include "player/tools/SII_Arrow.h"
#include "support/FarmGame.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/GroundActiveSpace.h"
#include "world/SceneEntrance.h"

#include <set>

namespace seaside {
namespace {

using enum AnimalCycle;

class AnimalsTest : public FarmGame {
 protected:
  static Ref<LiveStockAnimalPawn> Cow(bool isMale) {
    const Ref<BreedAnimalPawn> cow =
        BreedAnimalManager::CreateAnimalById("nai_niu", Scene().SceneId(), Hero().Host().Position());
    // Sex is set after creation, so a test does not depend on what the manager chose.
    cow->SetIsMale(isMale);
    return cow->Host().Get<LiveStockAnimalPawn>();
  }
  // An hour in good care.
  static void Pamper(BreedAnimalPawn& animal) {
    // Fed and caressed first, so that the minute and hour updates that follow see a contented
    // animal.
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
  // Both are still calves here, so there is no mate to be found.
  EXPECT_FALSE(bull->UpdateFindingMatingAnimal());
  // Only the bull's cycle is watched, so one more round for both follows the loop.
  for (int hour = 0; hour < 24 * 20 && bull->ThisCycle() == CHILD_; ++hour) Pamper(*cow), Pamper(*bull);
  Pamper(*cow), Pamper(*bull);
  // Exactly one of the two may have a home; both or neither fails.
  EXPECT_NE(cow->HasHome(), bull->HasHome());
  bull->Host().SetPosition(cow->Host().Position() + Vec3(3, 0));
  for (const Ref<Dust>& dung : Scene().Host().AllBelow<Dust>())
    dung->Host().DestroyNow();  // it spoils the mood
  // Hours and running time alternate: the ticks keep the pair content, and the five seconds let
  // the bull walk the three units to the cow. The loop ends as soon as she is no longer merely
  // mature.
  for (int hour = 0; hour < 24 && cow->ThisCycle() == MATURE_; ++hour) {
    Pamper(*cow), Pamper(*bull);
    Run(5);
  }
  EXPECT_EQ(cow->ThisCycle(), PRODUCE_);
  EXPECT_EQ(bull->ThisCycle(), MATURE_);
  EXPECT_FALSE(cow->CanGetMilk());

  // What is under way outlasts a save.
  const Json record = cow->ArchiveSave();
  // The record is taken first, and the short run lets the old cow go. Otherwise she could still be
  // counted in the herd beside the mother made from her record.
  BreedAnimalManager::RemoveAnimal(cow);
  Run(0.1f);
  const Ref<LiveStockAnimalPawn> mother =
      BreedAnimalManager::CreateAnimalByJsonData(record, Scene().SceneId(), Hero().Host().Position())
          ->Host()
          .Get<LiveStockAnimalPawn>();
  for (int hour = 0; hour < 24 * 20 && mother->ThisCycle() == PRODUCE_; ++hour) Pamper(*mother);
  EXPECT_EQ(mother->ThisCycle(), AFTER_PRODUCE_);
  // Bull, mother and calf.
  EXPECT_EQ(Herd(), 3u);
  // Seven milkings for five portions: the last two find her dry and must give nothing.
  for (int i = 0; i < 7; ++i) mother->MilkByHand();
  EXPECT_EQ(Count("xian_niu_nai"), 5);
}

TEST_F(AnimalsTest, AnimalsOfOnePlaceAreNamedForTheirSexAndApart) {
  const auto& words = TotalGameManager::instance->GamedataAssetConfigFile()._animalNameThirdWord_female;
  std::set<std::string> names;
  const auto item = std::make_shared<BegItem>("ji");
  for (int i = 0; i < 20; ++i) {
    // Even numbers are male, odd ones female, ten of each.
    item->_isMale = i % 2 == 0;
    const std::string name =
        BreedAnimalManager::CreateAnimalByBegItem(item, Scene().SceneId(), On(0))->AnimalName();
    // The insertion fails on a name already in the set. None of the twenty is removed, so all of
    // them have to differ.
    EXPECT_TRUE(names.insert(name).second) << name;
    const auto ends = [&name](const std::string& word) { return name.ends_with(word); };
    // Holds both ways: a female's name must end in one of the female words, and a male's must not.
    EXPECT_EQ(std::ranges::any_of(words, ends), !item->_isMale) << name;
  }
}

TEST_F(AnimalsTest, AnimalsStayOnTheDryGroundOfEveryPlace) {
  const auto isWet = [](Vec2 at) {
    return std::ranges::any_of(Physics::instance().At(at),
                               [](const Ref<Collider>& hit) { return hit->Host().Tag() == "water"; });
  };
  for (const Ref<BaseScene>& scene : BaseSceneManager::instance->AllSceneList())
    for (const Ref<GroundActiveSpace>& line : scene->Host().AllBelow<GroundActiveSpace>())
      for (const float share : {0.1f, 0.5f, 0.9f}) {
        SCOPED_TRACE(line->Host().Path());
        const Vec2 at = line->GetPosByRatio(share);
        // A refusal on one of these lines is accepted only if the scene is not archived or there
        // is water one unit below the point.
        EXPECT_TRUE(!BreedAnimalManager::Refusal(*scene, at) || !scene->IsArchive() ||
                    isWet(at - Vec2(0, 1)));
        if (!scene->Ground()->IsDry()) continue;
        const Ref<BreedAnimalPawn> hen =
            BreedAnimalManager::CreateAnimalById("ji", scene->SceneId(), Vec3(at));
        // Wherever on the scene's lines she was set down, the hen belongs to the scene's main
        // ground.
        EXPECT_EQ(hen->TActiveSpace(), Ref<AnimalActiveSpace>(scene->Ground()));
        Vec2 stroll = hen->Host().Position();
        EXPECT_FALSE(isWet(stroll));
        // Each step starts from where the last one ended, so a slow drift towards the water would
        // show up within thirty steps.
        for (int i = 0; i < 30; ++i)
          EXPECT_FALSE(isWet(stroll = scene->Ground()->GetNearlyRandomPosInSpace(stroll)));
        // Removed before the next point, so that hens do not pile up across the scenes.
        BreedAnimalManager::RemoveAnimal(hen);
      }
}

TEST_F(AnimalsTest, AHungryAnimalGoesToTheFeederOrStarves) {
  const Ref<LiveStockAnimalPawn> cow = Cow(false);
  EXPECT_FALSE(cow->OnEatFeed(*Stack("warrior_motor_black"))) << "of the same kind as food";
  for (const auto& [trough, food, isSeen] : {std::tuple{"da_xing_wei_shi_tong", "pu_tong_si_liao", true},
                                             {"da_xing_wei_shui_qi", "ke_le", false}}) {
    const Ref<AnimalFeeder> feeder = Put<AnimalFeeder>(trough);
    // The first trough stands close by and is used before the player's eyes. For the second he
    // leaves the scene, and the cow must still get her drink.
    feeder->Host().SetPosition(On(isSeen ? 3 : 12));
    feeder->FeedBeg()->AddItem(std::make_shared<BegItem>(food));
    ASSERT_TRUE(feeder->CanAddBaoshi());
    if (!isSeen) Enter("scene_zhuzilin_to_scene_main");
    // Her fullness drops only after the player has left, so the second meal cannot have been taken
    // while he was there.
    cow->_val_hungry.AddVal(-100);
    for (int second = 0; second < 60 && feeder->CanAddBaoshi(); ++second) Run(1);
    EXPECT_FALSE(feeder->CanAddBaoshi()) << trough;
    EXPECT_GT(cow->_val_hungry.ThisVal(), 0);
  }

  // The name is kept now, because the message about her death is compared with it later.
  const std::string name = cow->AnimalName();
  // Only hours pass and no frames run, and both troughs are empty, so she has no way to eat.
  for (int hour = 0; hour < 24 * 10 && !cow->IsDead(); ++hour) cow->OnNewHour();
  EXPECT_TRUE(cow->IsDead());
  EXPECT_TRUE(IsTold(GText::GFormat("{0}饿了太久，没能撑过去", {name})));
  EXPECT_EQ(Count("nai_niu"), 1);
}

TEST_F(AnimalsTest, ATroughTakesItsOwnKindOfFoodAndStaysUntilItIsEmpty) {
  for (const auto& [trough, food, other] : {std::tuple{"da_xing_wei_shi_tong", "pu_tong_si_liao", "ke_le"},
                                            {"da_xing_wei_shui_qi", "ke_le", "pu_tong_si_liao"}}) {
    const Ref<AnimalFeeder> feeder = Put<AnimalFeeder>(trough);
    feeder->SetOwnerBegItem(std::make_shared<BegItem>(trough, Player()));
    // An empty trough can be picked up; below, the same question is refused once there is food in
    // it.
    EXPECT_TRUE(feeder->CanGet(&Hero()));
    // With the bag emptied first, the wrong item lands in cell 0 and the right one in cell 1. Both
    // cells are clicked, and only the right item may cross over.
    Bag().RemoveAllItems();
    PutInBag(other);
    PutInBag(food);
    feeder->OnSceneInteractItemSelected(&Hero(), false);
    Run(0.2f);
    for (const char* cell : {"cell_0", "cell_1"})
      Inspector::Call(Format("@_originUIBeg/_root/{0}/BegItemCell.Click", {cell}));
    UIManager::instance->HidePanel(UIPanelIndex::BegExchangePanel);
    EXPECT_EQ(feeder->FeedBeg()->GetItemNumber(food), 1) << trough;
    EXPECT_EQ(Bag().GetItemNumber(other), 1) << trough;
    EXPECT_FALSE(feeder->CanGet(&Hero()));
    feeder->OnRemovePlaced();
    EXPECT_EQ(Count(food), 1) << "dropped beside it";
    feeder->Host().DestroyNow();
  }
}

TEST_F(AnimalsTest, ASleeperNeitherStirsNorDropsDung) {
  const Ref<AnimalFeeder> feeder = Put<AnimalFeeder>("da_xing_wei_shi_tong");
  feeder->Host().SetPosition(On(4));
  // There is food within reach, so staying put is due to sleep and not to a lack of anything to
  // walk to.
  feeder->FeedBeg()->AddItem(std::make_shared<BegItem>("pu_tong_si_liao"));
  const Ref<LiveStockAnimalPawn> cow = Cow(false);
  Clock().SetHour(23);
  cow->SetNeedSleep(true);
  Run(1);
  const float bed = cow->Host().Position().x;
  // Seven hours asleep, with frames in between in which she could move.
  for (int hour = 0; hour < 7; ++hour) {
    cow->OnNewHour();
    Run(0.5f);
  }
  EXPECT_TRUE(cow->IsInSleep());
  EXPECT_NEAR(cow->Host().Position().x, bed, 0.01);
  EXPECT_FALSE(Scene().Host().GetBelow<AnimalDischarge>());
  cow->SetNeedSleep(false);
  Run(0.1f);
  // The same seven hours awake do produce dung, which shows that the time was long enough for the
  // check above to mean something.
  for (int hour = 0; hour < 7; ++hour) cow->OnNewHour();
  EXPECT_FALSE(cow->IsInSleep());
  EXPECT_TRUE(Scene().Host().GetBelow<AnimalDischarge>());
  // Searched with its quotation marks, so that a longer id containing the same letters does not
  // match.
  EXPECT_NE(Scene().ArchiveSave()["all_items"].Write().find("\"niu_shi\""), std::string::npos);
}

TEST_F(AnimalsTest, APetIsGladOfAFishOrASausageAndOfAHandEachDay) {
  const Ref<PetPawn> dog = Scene().Host().GetBelow<PetPawn>();
  const auto fish = PutInBag("lu_yu", 3);
  // Emptied first, so that the dog has an appetite.
  dog->_val_hungry.AddVal(-100);
  const int before = dog->FriendWithPlayer();
  dog->Feed(fish, 3);
  // One fish is worth 20 points and one is eaten: three in the bag become two.
  EXPECT_EQ(dog->FriendWithPlayer(), before + 20);
  EXPECT_EQ(Count("lu_yu"), 2);
  Run(2.1f);                                // until it has swallowed that
  dog->Feed(PutInBag("huo_tui_chang"), 1);  // liked by name, without the tag "meat"
  EXPECT_EQ(Count("huo_tui_chang"), 0);
  for (int day = 1; day <= 2; ++day) {
    dog->OnNewDay();
    for (int hour = 0; hour < 5; ++hour) dog->OnNewHour();
    dog->OnInteract();
    // Fish and sausage give 20 each, and a hand gives 10 on each new day: 50 above the start after
    // the first day, 60 after the second.
    EXPECT_EQ(dog->FriendWithPlayer(), before + 40 + 10 * day);
  }
}

TEST_F(AnimalsTest, AHenLaysOnlyWhileSheIsAMother) {
  const Ref<BreedAnimalPawn> hen =
      BreedAnimalManager::CreateAnimalById("ji", Scene().SceneId(), Hero().Host().Position());
  hen->SetIsMale(false);
  for (int hour = 0; hour < 24; ++hour) Pamper(*hen);
  EXPECT_EQ(Count("ji_dan"), 0);
  // Only her cycle changes between the two days of equal care, so the eggs must come from that.
  hen->SetThisCycle(PRODUCE_);
  for (int hour = 0; hour < 24; ++hour) Pamper(*hen);
  EXPECT_GE(Count("ji_dan"), 3);
}

TEST_F(AnimalsTest, EggsWaitInTheShedAndOnThePlayersLand) {
  const Ref<DynamicBuildingItem> shed = Site("ji_she");
  shed->OnBuildFinished();
  // The way out is noted before going in, while the shed's entrance is at hand.
  const std::string outside = shed->MainEntrance()->ToEntranceId();
  Enter(shed->MainEntrance()->EntranceId());
  const Vec3 nest = Hero().Host().Position() + Vec3(3, 0);
  const Ref<CoinItem> egg = CoinItem::CreateCoinItem("ji_dan", nest, 0);
  Enter(outside);
  ASSERT_TRUE(egg);
  const Ref<CoinItem> onStreet = CoinItem::CreateCoinItem("ji_dan", On(2), 0);
  Enter("scene_zhuzilin_to_scene_main");
  // The object may be gone or merely stripped of its item; either way the egg is lost.
  EXPECT_FALSE(onStreet && onStreet->BegItem());
  // Once the player has this item, an egg lying outdoors outlasts his leaving, while a log dropped
  // at the same spot does not.
  Player()->OnAddBegItem(BegItem("dq_tao_lin_zhu_lin"));
  const Ref<CoinItem> onLand = CoinItem::CreateCoinItem("ji_dan", On(2), 0),
                      log = CoinItem::CreateCoinItem("wood", On(2), 0);
  Enter("scene_main_to_scene_zhuzilin");
  EXPECT_TRUE(onLand->BegItem());
  EXPECT_FALSE(log && log->BegItem());
  // Taken away so that the egg from the shed is the only one left to count.
  onLand->Host().DestroyNow();

  IngameTownActivityManager& town = InGameManager::instance->IngameTownActivityMgr();
  // The egg is destroyed after the record is made, so the one found at the nest can only come from
  // loading it.
  const Json record = town.ArchiveSave();
  egg->Host().DestroyNow();
  town.ArchiveLoad(record);
  EXPECT_EQ(town.LostItemBeg()->GetItemNumber("ji_dan"), 1);
  // Stops the test on a wrong count, because the next line takes the first item in the world.
  ASSERT_EQ(Count("ji_dan"), 1);
  EXPECT_NEAR(World::instance().All<CoinItem>()[0]->Host().Position().x, nest.x, 0.1);
}

TEST_F(AnimalsTest, AWildAnimalShiesAndLeavesItsItemOnce) {
  const Ref<WildAnimalPawn> bird =
      AnimalPawn::Create("pheasant", field->Host(), On(3))->Host().Get<WildAnimalPawn>();
  Run(1);
  EXPECT_FALSE(bird->IsInAlert());
  Hold("Horizontal", 1);
  bool wasAlarmed = false;
  // Three seconds of walking, looked at every tenth, since the alarm may be over by the end.
  for (int step = 0; step < 30; ++step) Run(0.1f), wasAlarmed |= bird->IsInAlert();
  Hold("Horizontal", 0);
  EXPECT_TRUE(wasAlarmed);
  bird->BeAttacked(1000, false);
  // Strikes a bird already dead: its meat must not drop twice.
  bird->BeAttacked(1000, false);
  Run(3);
  EXPECT_EQ(Count("sheng_ji_rou"), 1);
}

TEST_F(AnimalsTest, AKindThatIsCaughtEachDayStillComesBack) {
  const Ref<BaseScene> sea = BaseSceneManager::instance->GetScene("scene_haidi");
  const Ref<FishContainer> water = sea->Host().AllBelow<FishContainer>().front();
  // Builds a new list on each call and filters that, so destroying the fish while walking over it
  // leaves the water's own list out of the loop.
  const auto perch = [&] {
    std::vector<Ref<WildAnimalPawn>> found = water->Animals();
    std::erase_if(found, [](const auto& fish) { return fish->Host().Name() != "lu_yu"; });
    return found;
  };
  // Each day the whole kind is caught and 24 hours of spawning follow. It must still be back to
  // five after the last day, with no survivor to start from.
  for (int day = 0; day < 20; ++day) {
    for (const Ref<WildAnimalPawn>& fish : perch()) fish->Host().DestroyNow();
    water->onGenerateAnimal(24);
  }
  EXPECT_EQ(perch().size(), 5u);

  Json damaged = water->ArchiveSave();
  // A record with far too many fish, and a number where a name belongs. Loading must get past the
  // number and stop at twelve.
  for (int i = 0; i < 500; ++i) damaged["fish"].Push("lu_yu");
  damaged["fish"].Push(7);
  water->ArchiveLoad(damaged);
  EXPECT_EQ(perch().size(), 12u) << "as many as the whole water holds";
}

TEST_F(AnimalsTest, AWoundedBoarTurnsOnThePlayer) {
  const auto spear = Wield("ruby_bident");
  const int unused = spear->_lastDurability;
  const Ref<WildAnimalPawn> boar =
      AnimalPawn::Create("boar", field->Host(), On(0.6f))->Host().Get<WildAnimalPawn>();
  // Enough blood to outlive the stab, as a dead boar could not strike back.
  boar->SetIntBlood(1000);
  Press("Action");
  // Up to eight seconds, ending at the first loss of blood. One stab is to cost the spear one
  // point of durability.
  for (int step = 0; step < 80 && Player()->_val_blood.ThisVal() == 100; ++step) Run(0.1f);
  EXPECT_EQ(spear->_lastDurability, unused - 1);
  EXPECT_LT(Player()->_val_blood.ThisVal(), 100);
}

TEST_F(AnimalsTest, ARacketAndATigersHeadPushWhatTheyHit) {
  for (const auto& [id, pushes] :
       {std::pair{"yu_mao_qiu_pai", true}, {"lao_hu_tou_tao", true}, {"wu_long_tou_tao", false}})
    for (const float way : {-1.f, 1.f}) {
      SCOPED_TRACE(std::string(id) + (way < 0 ? " to the left" : " to the right"));
      Hero().Host().SetPosition(On(0));
      // A short step turns him to the side under test.
      Hold("Horizontal", way);
      Run(0.1f);
      Hold("Horizontal", 0);
      const auto tool = Wield(id);
      const int whole = tool->_lastDurability;
      const Vec3 place = Hero().Host().Position() + Vec3(0.6f * way, 0);
      const Ref<WildAnimalPawn> bird =
          AnimalPawn::Create("pheasant", field->Host(), place)->Host().Get<WildAnimalPawn>();
      // Strong enough to survive, so that its speed can be read after the blow.
      bird->SetIntBlood(100);
      Run(0.1f);
      Press("Action");
      // The drop in durability marks the moment of the hit. Steps of 0.02 seconds stop close to
      // it, before the push has time to fade.
      for (int step = 0; step < 60 && tool->_lastDurability == whole; ++step) Run(0.02f);
      EXPECT_EQ(tool->_lastDurability, whole - 1);
      // Multiplying by the side makes a push away from the player positive in both directions. For
      // the third tool the speed must stay at 3 or below.
      EXPECT_EQ(bird->Host().Get<Body>()->Velocity().x * way > 3, pushes);
      bird->Host().DestroyNow();
      // The next round starts with an empty bag, no bird and a second for the blow to finish.
      Bag().RemoveAllItems();
      Run(1);
    }
}

TEST_F(AnimalsTest, AMotherGoesToTheMilkingMachine) {
  const Ref<AutoGetMilkMachine> machine = Put<AutoGetMilkMachine>("auto_getmilk_machine");
  machine->Host().SetPosition(On(3));
  const Ref<LiveStockAnimalPawn> cow = Cow(false);
  cow->SetThisCycle(PRODUCE_);
  // Milk for one portion: it must arrive in the machine and leave the cow dry.
  cow->_val_milk.AddVal(1);
  for (int second = 0; second < 60 && machine->MilkBeg()->GetIsEmpty(); ++second) Run(1);
  EXPECT_EQ(machine->MilkBeg()->GetItemNumber("xian_niu_nai"), 1);
  EXPECT_FALSE(cow->CanGetMilk());
}

TEST_F(AnimalsTest, AnglingAtTheStreamLandsAFish) {
  Hero().Host().SetPosition(On(16.8f) + Vec3(0, 0.2f));
  Hold("Horizontal", 1);
  Run(0.1f);
  Hold("Horizontal", 0);
  Wield("yu_gan");
  const auto caught = [] {
    // Three kinds may bite here, so the catch is the sum of them.
    return Bag().GetItemNumber("lu_yu") + Bag().GetItemNumber("li_yu") + Bag().GetItemNumber("nian_yu");
  };
  // Not each cast has to succeed. The loop stops at the first catch, and exactly one fish may have
  // been landed by then.
  for (int cast = 0; cast < 30 && caught() == 0; ++cast) {
    Run(0.37f);
    Press("Action");
    Run(3);
  }
  EXPECT_EQ(caught(), 1);

  int swimming = 0;
  for (const Ref<FishPawn>& fish : World::instance().All<FishPawn>()) {
    // Fish without a body or not under way have no walking animation to compare, so they are
    // passed over.
    if (!fish->TBody() || !fish->IsInWalking()) continue;
    fish->SetIsInBite(false);
    EXPECT_EQ(fish->TBody()->TAnimator()->State(), "walk") << "let go";
    ++swimming;
  }
  // Without this the loop above could pass by having checked no fish at all.
  EXPECT_GT(swimming, 0);
}

TEST_F(AnimalsTest, KeysAimTheBowAndItsArrowsCanBePickedUpAgain) {
  // Two arrows: one is shot, one stays in the bag. Picking the shot one up restores the pair for
  // the second side.
  PutInBag("jian_yi_jian_shi", 2);
  Wield("jian_yi_gong");
  for (const float side : {-1.f, 1.f}) {
    Hold("Horizontal", side);
    Run(0.2f);
    Hold("Horizontal", 0);
    // The bow is drawn while the action key is down, and the vertical key raises the aim
    // meanwhile. Letting go of the action key last sends the arrow off.
    Hold("Action", 1);
    Hold("Vertical", 1);
    Run(0.5f);
    Hold("Vertical", 0);
    Hold("Action", 0);
    Run(0.1f);
    EXPECT_EQ(Bag().GetItemNumber("jian_yi_jian_shi"), 1);
    const std::vector<Ref<SII_Arrow>> arrows = World::instance().All<SII_Arrow>();
    // Just one arrow in the world, so the one shot in the first round must be gone from it once
    // picked up.
    ASSERT_EQ(arrows.size(), 1u);
    EXPECT_TRUE(arrows[0]->Host().Get<CoinItem>()->BegItem()) << "it would be lost beyond the place";
    const Vec2 way = arrows[0]->Host().Get<Body>()->Velocity();
    // Multiplied by the side, the speed is positive when the arrow flies the way he faces; the
    // next check shows that it was aimed upwards.
    EXPECT_GT(way.x * side, 3);
    EXPECT_GT(way.y, 1);
    Run(3);
    // Moves him to the arrow after its three seconds of flight, as picking up needs him near it.
    Hero().Host().SetPosition(arrows[0]->Host().Position());
    Run(0.5f);
    Press("PickUp");
    Run(0.1f);
    EXPECT_EQ(Bag().GetItemNumber("jian_yi_jian_shi"), 2);
  }
}

}  // namespace
}  // namespace seaside
