// The services of the town hall's clerk.
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/menus/Menus.h"
#include "economy/InvestmentManager.h"
#include "economy/Litang.h"
#include "economy/PrizeManager.h"
#include "economy/panels/WheelPanel.h"
#include "engine/base/Log.h"
#include "front/AdManager.h"
#include "front/LinkConfigManager.h"
#include "items/Giving.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"

namespace seaside::talk {

namespace {

using Item = std::shared_ptr<BegItem>;

constexpr int kSubsidy = 600;
// The two popularity limits differ: with 500 the player can open the list of deeds but can't buy
// one.
constexpr int kPopularityToSeeDeeds = 200, kDeedPopularity = 1000, kDeedPrice = 30000;
constexpr int kCouponsForASpin = 6;
constexpr const char* kShare = "houhai_fund";

// Looks the hall up on each call and dereferences the result directly, so the litang workplace and
// its Litang must exist whenever an option runs.
Litang& Hall() { return *BaseSceneManager::instance->GetWorkPlaceById("litang")->Host().Get<Litang>(); }

// ---- Coupons

void ExchangeCoupons(Person) {
  CommonUIUtils::ShowCommonItemBuyPanel(
      Hall()._allCouponBuyItemList, "礼券兑换", LinkConfigManager::HasLink("houhai_coupon"), "获取专属礼券",
      [] {
        LinkConfigManager::AskToOpen("现在参与众筹即可获得专属后海礼券，请问是否要前往?", "houhai_coupon");
      });
}

// Runs when the advert has ended. A status other than kWatched gives no coupon and isn't counted,
// so the option stays in the menu for another try.
void OnAdvertEnded(int status) {
  Log::Info(Format("StartToPlayRewardVideoAd Status : {0}", {status}));
  if (status != AdManager::kWatched) return Say("", Text("广告加载失败，请检查网络"));
  // Once this reaches 1, invoke_litang_func leaves the advert out of the menu; that is where the
  // daily limit is applied.
  ++TotalGameManager::instance->TAdManager()->_day_watch_litang_count;
  Say("Zoviz", Text("您已领取<color=red>后海服务礼券</color>一张,欢迎明天再次光临~"));
  Give("houhai_coupon");
}

void OfferAdvert(Person clerk) {
  const auto watch = [] {
    TotalGameManager::instance->TAdManager()->StartToPlayRewardVideoAd(OnAdvertEnded);
  };
  Say(clerk,
      Text("由于Zoviz公司的赞助,目前观看Zoviz公司赞助商的广告可以获取<color=red>后海服务礼券</"
           "color>一张,一天仅限一次，需要观看吗？"),
      {Option("观看", watch), Option("算了")});
}

// The unused parameter keeps the signature that the menu's offer helper takes. The prizes are set
// before the panel is shown.
void ShowWheel(Person) {
  UIManager::instance->GetPanel<WheelPanel>()->SetWheelPrize(PrizeManager::GetWheelPrizeList(),
                                                             kCouponsForASpin);
  UIManager::instance->ShowPanel(UIPanelIndex::WheelPanel);
}

// ---- The subsidy

void PaySubsidy(Person clerk) {
  // Numbers the months without a break, so the same month of another year differs: year 2, month 3
  // gives 27 and year 3, month 3 gives 39.
  const int month = Clock().Year() * 12 + Clock().Month();
  if (Player()->get_subsidy_month == month) return Say(clerk, Stored("litang_get_subsidy_2"));
  Say(clerk, Stored("litang_get_subsidy_1"));
  NotifyOfBonus("您成功领取了补贴");
  Player()->ChangeMoney(kSubsidy);
  Player()->get_subsidy_month = month;
}

// Asks without looking at the month; PaySubsidy refuses a second payment after the confirmation.
void OfferSubsidy(Person clerk) {
  Say(clerk, Stored("litang_get_subsidy_0", {kSubsidy}),
      {Option("确定", [clerk] { PaySubsidy(clerk); }), Option("不了")});
}

// ---- Land

void BuyDeed(const Item& deed) {
  ManProperty& popularity = Player()->_val_popularty;
  // Both are tested before anything moves. With 1200 popularity and 45000 in cash, 200 and 15000
  // remain after the purchase.
  if (popularity.ThisValInt() < kDeedPopularity || Money() < kDeedPrice)
    return CommonUIUtils::AddQuickMsg("人气或现金不足");
  Hall().DiqiBeg()->RemoveItem(deed);
  CommonUIUtils::AddItemToPlayer(deed, /*isRightDownPop=*/true);
  Player()->ChangeMoney(-kDeedPrice);
  popularity.SetThisVal(popularity.ThisVal() - kDeedPopularity);
}

// The north of the island is only for sale to the owner of its south.
void OfferNorthOfTheIsland() {
  // The deed's item id is the land's id with dq_ in front. The count test keeps another copy from
  // being added each time the list is opened.
  constexpr const char* kDeed = "dq_xiao_yan_dao_bei";
  const Ref<PlayerState> player = Player();
  if (player->CheckHasLand("xiao_yan_dao_nan") && !player->CheckHasLand("xiao_yan_dao_bei") &&
      Hall().DiqiBeg()->GetItemNumber(kDeed) == 0)
    Hall().DiqiBeg()->AddItem(std::make_shared<BegItem>(kDeed));
}

void ChooseDeed(Person clerk) {
  if (Player()->_val_popularty.ThisValInt() < kPopularityToSeeDeeds)
    return Say(clerk, Stored("litang_popularty_not_enough", {kPopularityToSeeDeeds}));
  OfferNorthOfTheIsland();
  CommonUIUtils::ShowSelectItem(Hall().DiqiBeg(), nullptr, nullptr, [clerk](Item deed, int) {
    if (!deed) return;
    Say(clerk, Stored("litang_buy_diqi_confirm_0", {ItemName(deed->itemId), kDeedPopularity, kDeedPrice}),
        {Costly(Option("确定购置", [deed] { BuyDeed(deed); })), Option("返回")});
  });
}

// ---- Rubbish

void ConfirmRecycling(Person clerk, const std::string& itemId, int wanted) {
  // The picker lists the hall's kinds, not the contents of the bag, so the number is cut to what
  // the player holds: asking for 50 with 12 in the bag gives 12. At 3 money apiece that would pay
  // 36.
  const int count = std::min(wanted, MainBag()->GetItemNumber(itemId));
  const Litang::RecycleItem* reward = Hall().GetRecyleItem(itemId);
  if (count < 1 || !reward) return;
  const int money = count * reward->money, popularity = count * reward->popularty;
  // Copies the amounts, so the player is paid what the question named.
  const auto recycle = [=] {
    MainBag()->DeleteItem(itemId, count);
    Player()->ChangeMoney(static_cast<float>(money));
    Player()->ChangePopularty(static_cast<float>(popularity));
    Say(clerk, Stored("houhai_trash_1"));
  };
  Say(clerk, Stored("houhai_trash_2", {count, ItemName(itemId), money, popularity}),
      {Costly(Option("确定", recycle)), Option("返回")});
}

void ChooseRubbish(Person clerk) {
  // Serves twice: to refuse when the player holds none of the kinds, which also covers an empty
  // list because all_of is then true, and to bar single kinds in the picker.
  const auto isMissing = [](const Item& kind) { return MainBag()->GetItemNumber(kind->itemId) == 0; };
  if (std::ranges::all_of(Hall().TrashBeg()->GetAllBegItems(), isMissing))
    return Say(clerk, Stored("houhai_trash_0"));
  CommonUIUtils::ShowSelectItem(
      Hall().TrashBeg(), nullptr, [](int, Ref<GText> caption) { caption->SetText("需要回收多少个?"); },
      [clerk](Item kind, int count) {
        if (kind) ConfirmRecycling(clerk, kind->itemId, count);
      },
      /*canSetNumber=*/true, /*isSale=*/true, isMissing);
}

// ---- The fund

void SellShares(int count) {
  if (count < 1) return;
  InvestmentManager& fund = InGameManager::instance->InvestmentMgr();
  // The worth is read at the sale, so it can differ from the one quoted by OfferToTakeShares.
  // Three shares at 12.5 bring 37.5.
  const float sum = fund.FundWorth() * static_cast<float>(count);
  Player()->ChangeMoney(sum);
  // The fund's record and the shares in the bag must fall by the same count.
  fund.RemoveFund(InvestmentManager::kPlayer, count);
  MainBag()->DeleteItem(kShare, count);
  CommonUIUtils::AddQuickMsg(GText::GFormat("您卖出了{0}份基金，获得了{1}", {count, sum}));
}

void OfferToTakeShares(Person clerk) {
  const int held = MainBag()->GetItemNumber(kShare);
  if (held < 1) return Say(clerk, Stored("houhai_sale_fund_2"));
  const auto askHowMany = [held] {
    CommonUIUtils::ShowNumberSet(
        SellShares, [](int, Ref<GText> caption) { caption->SetText("需要出售多少份?"); }, held, 1);
  };
  Say(clerk, Stored("houhai_sale_fund_0", {InGameManager::instance->InvestmentMgr().FundWorth(), held}),
      {Costly(Option("确定出售", askHowMany)), Option("取消")});
}

// Buying ends in a notice and changes nothing; selling leads on to OfferToTakeShares, a number
// picker and then SellShares.
void ExplainFund(Person clerk) {
  Say(clerk, Stored("houhai_fund_0"),
      {Option("我要买入", [] { Say("", Text("基金系统正在调整中，敬请期待")); }),
       Option("我要卖出", [clerk] { OfferToTakeShares(clerk); }), Option("取消")});
}

}  // namespace

void invoke_litang_func(Person person, Answers common) {
  if (!IsOnDuty(person)) return OffDuty(person, common);
  Answers services;
  // The order of the calls is the order of the menu. This lambda fills the local list by
  // reference, but each option copies the person and the service, because it runs after this
  // function has returned.
  const auto offer = [&](const char* name, void (*service)(Person)) {
    services.push_back(Option(name, [=] { service(person); }));
  };
  const std::shared_ptr<AdManager> adverts = TotalGameManager::instance->TAdManager();
  offer("<color=yellow>礼券兑换</color>", ExchangeCoupons);
  offer("申请补贴", OfferSubsidy);
  // Without an advert manager the option is left out and the rest of the menu still opens.
  if (adverts && adverts->_day_watch_litang_count < 1)
    offer("<color=yellow>观看Zoviz赞助商广告获取服务礼券(每天限一次)</color>", OfferAdvert);
  offer("购置地契", ChooseDeed);
  offer("垃圾回收", ChooseRubbish);
  offer("后海福利大转盘", ShowWheel);
  offer("后海发展基金", ExplainFund);
  OnDuty(person, Before(services, common));
}

}  // namespace seaside::talk
