/*
 * Plays conversations with the townspeople and checks what the answers do to money, bag, tasks,
 * vehicles and relations. A conversation is opened for a person on or off duty, options are chosen
 * by their text, and the rest is read to its end. Panels that a talk opens are operated through
 * their callbacks, as if the player had used them. SetUp resets just the main bag and the money,
 * so tests prepare other state themselves or compare it with its value before.
 */
#include "characters/equipment/EquipOxygenTank.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/TotalGameManager.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialogGroup.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/PeopleDialogGenerator.h"
#include "economy/Offers.h"
#include "economy/panels/BuyPanel.h"
#include "economy/panels/PriceSetPanel.h"
#include "economy/shops/WeeklySales.h"
#include "engine/base/Random.h"
#include "items/bags/BegItem.h"
#include "items/panels/BegUIPanel.h"
#include "social/SocialManager.h"
#include "social/mail/MailManager.h"
#include "social/roles/NoticeBoardRoles.h"
#include "social/roles/Worker.h"
#include "support/TalkTest.h"
#include "tables/ItemConfig.h"
#include "ui/cells/TaskCells.h"
#include "ui/dialogs/SelectItemPanel.h"
#include "world/vehicles/SII_ChargingPile.h"
#include "world/vehicles/VehicleBase.h"

namespace seaside {

using namespace talk;

class MenusTest : public TalkTest {
 protected:
  void SetUp() override {
    Player()->MainBeg()->RemoveAllItems();
    SetMoney(1000);
  }
  static void SetMoney(float money) { Player()->_val_money.SetThisVal(money); }
  // Gives the live record, so a test can also assign to it to prepare a relation.
  static PlayerFetter& Relation(std::string_view nameId) {
    return *InGameManager::instance->SocialMgr().GetPlayerFetter(nameId, "player");
  }
  // Duty is set before the menu is built because the services offered depend on it. The
  // conversation stays open; the caller has to answer it or read it to the end before the next
  // one.
  static void TalkTo(std::string_view nameId, bool isOnDuty = true) {
    Somebody(nameId)->Host().Get<Worker>()->SetRunning(isOnDuty);
    PeopleDialogGenerator::InvokeNormalInteractDialog(
        PeopleDialogGenerator::GetPeopleDialogInvokeFunc(nameId), Somebody(nameId), {Option("再见")});
  }
  static void Ask(std::string_view nameId, const Texts& answers) {
    TalkTo(nameId);
    for (const std::string& answer : answers) Choose(answer);
    ReadToTheEnd();
    // Lets a few frames pass, so that what the last answer set off can take effect before the test
    // looks.
    Play(0.1f);
  }
};

TEST_F(MenusTest, WhoWorksOffersItsServicesBeforeLeaving) {
  const std::pair<const char*, Texts> menus[] = {
      {"wang_yin", {"我要租房", "我要买房"}},
      {"xiao_wan", {"购买"}},
      {"liu_lao_nong", {"购买"}},
      {"tao_fu_yao", {"购买", "关于花语"}},
      {"fu_yue", {"购买乐器"}},
      {"gao_yong", {"购买药品"}},
      {"a_qiang", {"了解一下", "换个造型"}},
      {"li_hai_qiang", {"购买", "购买生鲜", "出售生鲜", "关于收购"}},
      {"li_ni", {"车辆找回", "出售旧车", "购买"}},
      {"hai_ge", {"关于潜水俱乐部", "购买", "氧气罐充气", "氧气罐升级"}},
      {"tao_lin", {}}};
  // Each row is taken as a copy, because the goodbye is added to its texts and the table is const.
  for (auto [nameId, offers] : menus) {
    offers.push_back("再见");
    TalkTo(nameId);
    EXPECT_EQ(Offered(), offers) << nameId;
    ReadToTheEnd();
  }
}

// Whatever it opens is closed again.
TEST_F(MenusTest, EveryOptionOfEverybodyLeadsSomewhere) {
  // Gathers the errors logged from here on; an option that leads nowhere shows up as a line in it.
  Heard heard(LogLevel::Error);
  for (const Ref<PlayerState>& person : PawnManager::instance->AllPawns()) {
    const std::string& id = person->PlayerNameId();
    if (person->IsPlayer() || id.starts_with("visitor")) continue;
    // The 2 just lets the first round begin; the menu then gives the real count. With three cells,
    // options 0 and 1 are tried and the last, the goodbye, is left out. If the goodbye is the sole
    // cell, it is clicked once.
    for (size_t option = 0, count = 2; option + 1 < count; ++option) {
      SCOPED_TRACE(id + " " + std::to_string(option));
      TalkTo(id);
      const auto cells = Cells();
      count = cells.size();
      ASSERT_GT(count, option);
      // These answers can start tasks and have tests of their own, so here the talk is merely
      // opened and read.
      if (id != "ding_wei" && cells[option]->txt_content->Text() != "关于潜水俱乐部")
        cells[option]->onClick();
      ReadToTheEnd();
      while (const Ref<UIPanel> opened = UIManager::instance->PanelWithKeys()) opened->Close();
      EXPECT_EQ(heard.lines, Texts());
      // Emptied so that one bad option is not reported again for those after it.
      heard.lines.clear();
    }
  }
}

TEST_F(MenusTest, AStrangerOffDutyOnlyIntroducesHimself) {
  // SetUp does not reset popularity and friendliness, so the gains are measured against the values
  // from before.
  const int popularity = Player()->_val_popularty.ThisValInt(), friendly = Relation("travel_saler")._friendly;
  Relation("travel_saler")._is_know = false;
  TalkTo("travel_saler", false);
  EXPECT_EQ(Offered(), Texts());
  EXPECT_EQ(Holds("travel_scroll"), 1);
  EXPECT_EQ(Relation("travel_saler")._friendly, friendly + 20);
  EXPECT_EQ(Player()->_val_popularty.ThisValInt(), popularity + 5);
  // The first talk has made him known, so the same call now brings a menu instead of the
  // introduction and its gift.
  TalkTo("travel_saler", false);
  EXPECT_EQ(Offered().size(), 2u);
  ReadToTheEnd();
}

TEST_F(MenusTest, TheSubsidyIsPaidOnceAMonth) {
  for (int claim = 0; claim < 2; ++claim) Ask("gu_xin_ran", {"申请补贴", "确定"});
  // The 1000 from SetUp and one payment of 600; the second claim adds nothing.
  EXPECT_EQ(Money(), 1600);
}

TEST_F(MenusTest, TheDivingClubTestsWhoAsksAboutIt) {
  Ask("hai_ge", {"关于潜水俱乐部"});
  EXPECT_TRUE(HasTask("wave_0"));
}

TEST_F(MenusTest, TheFlatIsLetOnlyForMoneyAndBuyingEndsTheLease) {
  SetMoney(0);
  Ask("wang_yin", {"我要租房", "确定"});
  EXPECT_FALSE(HasTask("house_hire"));
  // Enough for the rent and the flat together, and still a whole number that a float holds
  // exactly.
  SetMoney(9'000'000);
  Ask("wang_yin", {"我要租房", "确定"});
  EXPECT_TRUE(HasTask("house_hire"));
  EXPECT_LT(Money(), 9'000'000);
  Ask("wang_yin", {"我要买房", "确定"});
  EXPECT_FALSE(HasTask("house_hire"));
  EXPECT_TRUE(Player()->HasOwnHouse("como_room_0"));
}

TEST_F(MenusTest, RidersNeedAVehicleAndTheDealerTakesItBackWhenItsTrunkIsEmpty) {
  // Saying goodbye must not count as joining.
  Ask("ding_wei", {"再见"});
  EXPECT_FALSE(Story().HasMark("has_knight_isjoin"));
  // The offer to join comes after some explanation, so the first cell is clicked until it is the
  // first option.
  TalkTo("ding_wei");
  while (Offered().at(0) != "确定加入") Cells()[0]->onClick();
  Choose("确定加入");
  ReadToTheEnd();
  // Without a vehicle the answer is accepted but no job begins.
  EXPECT_FALSE(HasTask("delivery_work"));

  const Ref<VehicleBase> car = VehicleBase::CreateForPlayer("bao_leng_100", {20, 0, 0});
  Ask("ding_wei", {"确定加入"});
  EXPECT_TRUE(HasTask("delivery_work") && HasTask("knight_0"));
  // Joining pays 100 on top of the initial 1000.
  EXPECT_EQ(Money(), 1100);
  Ask("ding_wei", {"骑士兑换"});
  EXPECT_EQ(UIManager::instance->GetPanelStatus(UIPanelIndex::CommonItemBuyPanel), UIPanelStatus::OPEN);
  UIManager::instance->HidePanel(UIPanelIndex::CommonItemBuyPanel);

  // One piece of wood in the trunk is enough to stop the sale.
  car->VehicleBeg()->AddItem(std::make_shared<BegItem>("wood"));
  Ask("li_ni", {"出售旧车", ItemName("bao_leng_100")});
  EXPECT_EQ(Player()->VechileCount(), 1);
  car->VehicleBeg()->RemoveAllItems();
  Ask("li_ni", {"出售旧车", ItemName("bao_leng_100"), "确定出售"});
  EXPECT_EQ(Player()->VechileCount(), 0);
  const int price = ItemConfig::GetData("bao_leng_100")->Reference_Price;
  // The usual offer is 70 % of the reference price; the tolerance of 1 covers rounding.
  EXPECT_NEAR(Money(), 1100 + price * 0.7, 1);

  // In the weekly sale he pays more, but never what would make buying and selling a trade.
  BalingWeeklySaleManager& sale = MailManager::instance->BalingWeeklySale();
  // Sets the next random draw so that the sale falls on cars, which the assertion below confirms
  // before prices depend on it.
  Random::Expect({0.5f});
  sale.StartTestSale();
  ASSERT_EQ(sale.VehicleKindName(), "汽车");
  // For the first model the expected price is 80 % and then 90 % of the reference price, with the
  // fraction dropped at each step. That is about 72 %, a little above the usual 70 %.
  for (const auto& [model, most] : {std::pair{"bao_leng_100", price * 8 / 10 * 9 / 10},
                                    {"dian_dong_che_3", 1079},
                                    {"warrior_motor_black", 5940}}) {
    // Starting from 0 makes the money afterwards equal to the price paid.
    SetMoney(0);
    VehicleBase::CreateForPlayer(model, {20, 0, 0});
    Ask("li_ni", {"出售旧车", ItemName(model), "确定出售"});
    EXPECT_EQ(Money(), most) << model;
  }
}

TEST_F(MenusTest, TheDealerFetchesEveryVehicleForAHundred) {
  const Ref<VehicleBase> car = VehicleBase::CreateForPlayer("bao_leng_100", {20, 0, 0});
  car->SetThisEnergy(15);
  // The car is nearly empty and tied to a charging pile, so fetching it must also end the
  // charging.
  World::instance().All<SII_ChargingPile>().at(0)->OnBeginCharging(car);
  const float before = car->Host().Position().x;
  // One short of the fee: neither the money nor the car may move.
  SetMoney(99);
  Ask("li_ni", {"车辆找回", "帮我找回吧"});
  Play(2);
  EXPECT_EQ(std::pair(Money(), car->Host().Position().x), std::pair(99, before));
  SetMoney(100);
  // Answered step by step instead of through Ask, so that two seconds pass while the conversation
  // is still open.
  TalkTo("li_ni");
  Choose("车辆找回");
  Choose("帮我找回吧");
  Play(2);
  ReadToTheEnd();
  EXPECT_EQ(Money(), 0);
  const float door = TotalGameManager::instance->GamedataAssetConfigFile().vehicle_init_pos.x;
  EXPECT_NEAR(car->Host().Position().x, door, 5.1f);
  EXPECT_EQ(std::pair(car->IsInCharging(), car->ThisEnergy()), std::pair(false, car->MaxEnergy()));
  // Takes the car away again, as SetUp would leave it to the tests that follow. It was added last,
  // so it has the last index.
  Player()->RemoveVehilce(Player()->VechileCount() - 1);
}

TEST_F(MenusTest, ALunchIsJudgedByWhatItIsAndCalledForOnce) {
  const Ref<TangYuXin> role = Somebody("tang_yu_xin")->Host().Get<TangYuXin>();
  for (const auto& [meal, friendly] :
       {std::pair{"xi_hong_shi_dan_tang", 50}, {"duo_jiao_yu_tou", 20}, {"ke_le", 0}}) {
    Clock().SetHour(12);
    // The request for lunch arises on going to work at noon. Leaving work first makes the second
    // call a real change, and the draw of 0 makes the request come.
    role->SetTWorkingState(SimpleWorker::WorkingState::OUT_OF_WORK);
    Random::Expect({0});
    role->SetTWorkingState(SimpleWorker::WorkingState::IN_WORK);
    ASSERT_TRUE(role->ThisDinnerTask());
    const int before = Relation("tang_yu_xin")._friendly;
    // Two are put in, so that the check below can tell one given meal from a whole stack.
    PutInBag(meal, 2);
    TalkTo("tang_yu_xin");
    Choose("*午餐");
    const Ref<SelectItemPanel> picker = UIManager::instance->GetPanel<SelectItemPanel>();
    EXPECT_TRUE(picker->checkItemProhibitFunc(std::make_shared<BegItem>("jiang_bin_ren")));  // a quest's
    // Stands for the player's pick of one piece; the first item is the meal, since the bag is
    // emptied after each round.
    picker->onFinishSelectItemFunc(Player()->MainBeg()->GetFirstItem(), 1);
    picker->Close();
    Choose("确定赠送");
    ReadToTheEnd();
    EXPECT_EQ(Holds(meal), 1);
    EXPECT_EQ(Relation("tang_yu_xin")._friendly - before, friendly) << meal;
    // The request is over even after a meal that earns no friendliness.
    EXPECT_FALSE(role->ThisDinnerTask());
    Player()->MainBeg()->RemoveAllItems();
  }
}

TEST_F(MenusTest, TheRestaurantBuysWhatItsPosterAsksForAndNothingElse) {
  const Ref<LiuFang> role = Somebody("liu_fang")->Host().Get<LiuFang>();
  Random::Expect({1});
  // A request may already be there; the new day, with the draw fixed above, is needed just when
  // there is none.
  if (!role->ThisTask()) role->onNewDay();
  const ShopAcquireItem& wanted = *role->_taskAcqItem.at(0);
  UIManager::instance->ShowPanel(UIPanelIndex::BulletinBoardPanel);
  const auto posters = World::instance().All<PosterCell>();
  EXPECT_TRUE(std::ranges::any_of(posters, [&](const Ref<PosterCell>& poster) {
    return poster->txt_content &&
           poster->txt_content->Text().find(ItemName(wanted.itemId)) != std::string::npos;
  }));
  UIManager::instance->HidePanel(UIPanelIndex::BulletinBoardPanel);

  PutInBag("wood");
  // Kept so that its price can still be asked for after the trade has taken it out of the bag.
  const std::shared_ptr<BegItem> good = PutInBag(wanted.itemId);
  TalkTo("liu_fang");
  Choose("食材收购");
  EXPECT_EQ(Offered(), (Texts{"交易", "取消"}));
  EXPECT_NE(Said().find(ItemName(wanted.itemId)), std::string::npos) << Said();
  Choose("交易");
  BuyPanel& panel = *UIManager::instance->GetPanel<BuyPanel>(UIPanelIndex::CommonBuyPanel);
  BegUIPanel& bag = *panel.Host().FindBelow("_myBegUI")->Get<BegUIPanel>();
  // Both things are clicked, wood included. What he does not want has to stay in the bag, and the
  // money must match the wanted item alone.
  for (const int place : {0, 1}) bag._directClickFunc(bag.Beg()->GetBIBItemByBIBIndex(place), place, 1);
  UIManager::instance->GetPanel(UIPanelIndex::ItemFloatWindowWithButtonPanel)
      ->Host()
      .FindBelow("btn_1")
      ->Get<GButton>()
      ->onClick();
  panel.onTrade();
  Choose("确定");
  panel.Close();
  EXPECT_EQ(Money(), 1000 + wanted.PriceOf(*good));
  EXPECT_EQ(std::pair(Holds(wanted.itemId), Holds("wood")), std::pair(0, 1));

  // Already known, he skips the introduction, so the menu shows what being off duty leaves: the
  // goodbye.
  Relation("liu_fang")._is_know = true;
  TalkTo("liu_fang", /*isOnDuty=*/false);
  EXPECT_EQ(Offered(), Texts{"再见"});
  ReadToTheEnd();
}

TEST_F(MenusTest, WhoHasSomethingForThePlayerGivesItWithTheLineThatOffersIt) {
  Relation("huang_xiao_tao")._friendly = 1500;
  for (const char* person : {"huang_xiao_tao", "lin_ke"}) {
    Player()->MainBeg()->RemoveAllItems();
    // Which line a person has is left to chance, so fresh ones are drawn until something is given.
    // The limit of 400 ends the loop if nothing ever comes.
    for (int tries = 0; tries < 400 && Player()->MainBeg()->GetIsEmpty(); ++tries) {
      InGameManager::instance->SocialMgr().ClearWishDialog(person);
      Somebody(person)->Host().Get<Worker>()->updateDialog();
      TalkTo(person, false);
      ReadToTheEnd();
    }
    EXPECT_EQ(Player()->MainBeg()->GetAllItemTotalNumber(), 1) << person;
  }
  // The bag is emptied for each person, so this is the gift of the second one, lin_ke.
  EXPECT_EQ(Holds("lao_hu_tou_tao"), 1);
}

TEST_F(MenusTest, WhoAsksAlsoHearsTheAnswer) {
  InGameManager::instance->SocialMgr().SetKnow("tang_yu_xin", "player");
  // Draws new lines until the one that asks a question appears, recognised by its four options.
  for (int tries = 0; tries < 400 && Offered().size() != 4; ++tries) {
    ReadToTheEnd();
    InGameManager::instance->SocialMgr().ClearWishDialog("tang_yu_xin");
    Somebody("tang_yu_xin")->Host().Get<Worker>()->updateDialog();
    TalkTo("tang_yu_xin", false);
  }
  Choose("诗集");
  Play(0.1f);
  EXPECT_EQ(Said(), "诗可以读很多遍，很划算。");
  ReadToTheEnd();
}

TEST_F(MenusTest, ARequestIsHeardToItsEndBeforeItIsAnswered) {
  SocialManager& people = InGameManager::instance->SocialMgr();
  people.ClearWishDialog("li_ni");
  people.SetKnow("li_ni", "player");
  const auto wish = SocialManager::CreateWishDialogById("kiss", "li_ni");
  // The '&' splits the request into two lines. The options must come with the second, not while
  // the first is being said.
  wish->_dialog_content = "现在没有人哦。&我是说……";
  people.AddPlayerWishDialog("li_ni", wish);
  TalkTo("li_ni", false);
  EXPECT_EQ(Offered().size(), 2u);
  EXPECT_EQ(Said(), "我是说……");
  ReadToTheEnd();
}

TEST_F(MenusTest, WhoTurnedTheSalesJobDownIsAskedAgainAtOnce) {
  AddTask("gold_00");
  Play(0.1f);
  // The last answer turns the job down, which must leave the offer open for the next talk.
  Ask("fu_meng", {"关于销售工作", "我想来试试销售", "再想想"});
  EXPECT_FALSE(HasTask("mlr_promotion"));
  Ask("fu_meng", {"关于销售工作", "确定加入"});
  // Joining replaces the task gold_00 by gold_0.
  EXPECT_TRUE(HasTask("mlr_promotion") && HasTask("gold_0") && !HasTask("gold_00"));
  EXPECT_EQ(Money(), 1150);
}

TEST_F(MenusTest, ADeedCostsMoneyAndPopularityAndRubbishBringsBoth) {
  // Plays the part of the player in the open picker: reports the first item with a count of 2,
  // closes the panel and tells which item it was.
  const auto pickFirst = [] {
    const Ref<SelectItemPanel> picker = UIManager::instance->GetPanel<SelectItemPanel>();
    const std::shared_ptr<BegItem> item = picker->_frombeg->GetFirstItem();
    picker->onFinishSelectItemFunc(item, 2);
    picker->Close();
    return item->itemId;
  };
  // The deed costs 30000 and 1000 popularity. With 29999 the purchase is refused, and neither of
  // the two may be taken.
  for (const auto& [money, left] : {std::pair{29999.f, 29999}, {30000.f, 0}}) {
    SetMoney(money);
    Player()->_val_popularty.SetThisVal(1000);
    Ask("gu_xin_ran", {"购置地契"});
    pickFirst();
    Choose("确定购置");
    EXPECT_EQ(Money(), left);
    EXPECT_EQ(Player()->_val_popularty.ThisValInt(), left > 0 ? 1000 : 0);
  }
  // One deed after two attempts, so the refused one gave nothing.
  EXPECT_EQ(Holds("dq_xiao_yan_dao_nan"), 1);
  for (const char* rubbish : {"trash_suliao", "trash_jinshu"}) PutInBag(rubbish, 2);
  Ask("gu_xin_ran", {"垃圾回收"});
  const std::string rubbish = pickFirst();
  Choose("确定");
  ReadToTheEnd();
  EXPECT_EQ(Holds(rubbish), 0);
  // The deed used up the money, so whatever is there now was paid for the rubbish.
  EXPECT_GT(Money(), 0);
}

TEST_F(MenusTest, AnOxygenTankIsFilledForMoneyAndKeepsItsUpgrade) {
  const auto item = std::make_shared<BegItem>("pu_tong_yang_qi_guan");
  Player()->EquipThing(item);
  // Looks the tank up anew on each call, since the test takes it off and puts it on again.
  const auto oxygen = []() -> ManProperty& { return Player()->GetOxgenEquip()->_val_oxgen; };
  const float most = oxygen().MaxVal();
  // 1500 are missing, and filling them costs 150, which leaves 850 of 1000.
  oxygen().SetThisVal(most - 1500);
  Ask("hai_ge", {"氧气罐充气", "加满"});
  EXPECT_EQ(Money(), 850);
  EXPECT_EQ(oxygen().ThisVal(), most);

  // Nine pieces of iron are one short of the ten needed, so neither iron nor money may go. With
  // the tenth the upgrade takes 600 and all the iron.
  PutInBag("tie", 9);
  Ask("hai_ge", {"氧气罐升级", "确定"});
  EXPECT_EQ(std::pair(Money(), Holds("tie")), std::pair(850, 9));
  PutInBag("tie");
  Ask("hai_ge", {"氧气罐升级", "确定"});
  EXPECT_EQ(std::pair(Money(), Holds("tie")), std::pair(250, 0));
  // Putting the tank on again shows that the upgrade belongs to the item. It has to hold 1000 to
  // 1500 more than before.
  Player()->UnEquipThing(item);
  Player()->EquipThing(item);
  EXPECT_NEAR(oxygen().ThisVal(), most + 1250, 250);
}

TEST_F(MenusTest, ABuyerTakesAPriceBelowItsLimitAndHearsThreeAtMost) {
  const int worth = 2 * BegItem::GetReferencePrice("tie");
  // The buyer's limit for two pieces, with fractions dropped after each factor. If they were worth
  // 100, that would be 120 and then 114; 114 itself is refused and 113 is taken.
  const int limit = Truncate(static_cast<float>(Truncate(1.2f * static_cast<float>(worth))) * 0.95f);
  // In the first case the third price is just below the limit and sells two of three pieces. In
  // the second, three refusals end the talk with nothing sold.
  const std::pair<std::vector<int>, int> cases[] = {{{limit, limit * 2, limit - 1}, limit - 1},
                                                    {{limit, limit, limit}, 0}};
  for (const auto& [prices, earned] : cases) {
    // Each case starts again with an empty bag and 1000.
    SetUp();
    PutInBag("tie", 3);
    Random::Expect({0, 0});
    Say(Somebody("liu_gong"),
        FeatureDialogGroup::CreatePromotionDialog(Player()->MainBeg()->GetFirstItem(), 2, 0));
    for (const int price : prices) {
      Choose("讨价还价");
      const Ref<PriceSetPanel> panel = UIManager::instance->GetPanel<PriceSetPanel>();
      // The callback is taken out and replaced by an empty one before the panel closes, so closing
      // cannot name a price. The chosen price is then passed on with the panel already gone.
      const auto name = std::exchange(panel->onFinishSetPrice, [](int) {});
      panel->Close();
      name(price);
    }
    EXPECT_EQ(Offered(), Texts());
    EXPECT_EQ(Money(), 1000 + earned);
    EXPECT_EQ(Holds("tie"), earned > 0 ? 1 : 3);
  }
}

TEST_F(MenusTest, ALoverTriesOnWhatFitsAndGivesBackTheRest) {
  FeatureDialogManager& dialogs = InGameManager::instance->FeatureDialogMgr();
  const Ref<PlayerState> lover = Somebody("ding_wu");
  for (const char* refused : {"wood", "denim_pleated_skirt"}) {
    dialogs.HandleLoverClothGift(lover, std::make_shared<BegItem>(refused));
    ReadToTheEnd();
    // The item was never put into the bag, so finding one there means that it was handed back.
    EXPECT_EQ(Holds(refused), 1);
  }
  const int before = Clock().SecondTimeStamp();
  dialogs.BeginLoverTryonCloth(lover, std::make_shared<BegItem>("cao_mao"), nullptr);
  ReadToTheEnd();
  // The trying-on takes a while before anyone speaks again. At most 1000 frames, or 100 s, are
  // waited for the dialog box.
  for (int frame = 0; frame < 1000 && !Box()._isShow; ++frame) RunFrame(0.1f);
  ReadToTheEnd();
  Play(1);
  EXPECT_TRUE(lover->GetHasEquip("cao_mao"));
  // 10800 s are three hours of game time, which the trying-on has to use up at least.
  EXPECT_GE(Clock().SecondTimeStamp() - before, 10800);
}

}  // namespace seaside
