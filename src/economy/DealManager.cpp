/*
 * Leads the player through a deal as a chain of dialog pages. Offer shows the first page,
 * OfferNegotiation the one before the card fight, and Negotiate starts the fight. Its result
 * passes through OnNegotiated, which may offer a lost player the megaphone, and ends in the deal's
 * finish function. The two Create methods differ in the pages they show and in what finish does.
 * Deals are copied by value from one callback to the next, so a deal has to be complete before a
 * callback captures it.
 */
#include "economy/DealManager.h"

#include "characters/PawnController.h"
#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "front/AdManager.h"
#include "minigames/CardFightSystem.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

namespace {

using PagePtr = std::shared_ptr<FeatureDialog>;

constexpr int kEnergyCost = 10, kMegaphonesADay = 5;
constexpr float kDauntingLevelGap = 1.2f;

// The callbacks of its pages own it. If it kept a page, neither would ever be freed.
struct Deal {
  Ref<PawnController> saler;
  std::string salerName;
  int shield = 0;
  bool isAboutMoney = false;
  std::function<void(bool isWon)> finish;

  void Show(PagePtr page) const {
    // Without a character the page is spoken under the plain name, which is why both are kept.
    if (!saler) return talk::Say(salerName, page);
    talk::Say(saler->_player, page);
  }
};

// Works on a copy, so the page passed in keeps its own answers and can be shown again with others.
PagePtr WithOnly(const FeatureDialog& page, const std::vector<CommonOption>& answers) {
  const auto copy = std::make_shared<FeatureDialog>(page);
  copy->selection_list = talk::Text("", answers)->selection_list;
  return copy;
}

// Changes the page itself, so call it once for each page. The sign is dropped, as the page's words
// tell who pays. Widening to 64 bits first keeps std::abs defined even for the lowest int.
PagePtr WithSum(PagePtr page, int money) {
  page->content = GText::GFormat(page->content, {std::abs(int64_t{money})});
  return page;
}

void OnNegotiated(const Deal& deal, bool isWon);

void UseMegaphone(const Deal& deal) {
  const auto ended = [deal](int status) {
    Log::Info("StartToPlayRewardVideoAd Status : " + std::to_string(status));
    // An advert that wasn't watched to the end counts as a lost negotiation and uses up no
    // megaphone.
    if (status != AdManager::kWatched) return deal.finish(false);
    ++TotalGameManager::instance->TAdManager()->_day_use_force_bargin_count;
    if (deal.isAboutMoney) CommonUIUtils::AddQuickMsg("获取激励奖励");
    talk::Say("Zoviz", "感谢您使用本公司的大喇叭服务，通过使用大喇叭，您已轻松地将对方说服，欢迎您再次光临~");
    deal.finish(true);
  };
  // If the advert makes the player wait, the question about the megaphone is asked again with the
  // same deal.
  TotalGameManager::instance->TAdManager()->StartToPlayRewardVideoAd(
      ended, /*onWait=*/[deal] { OnNegotiated(deal, /*isWon=*/false); });
}

// Passes the result straight on if the player won, gave up the fight, or has no megaphone left.
// With 3 of the 5 used today, 2 are left and the page offers them; without an advert manager the
// number is 0.
void OnNegotiated(const Deal& deal, bool isWon) {
  const std::shared_ptr<AdManager> adverts = TotalGameManager::instance->TAdManager();
  const int megaphones = adverts ? kMegaphonesADay - adverts->_day_use_force_bargin_count : 0;
  if (isWon || megaphones <= 0 || CardFightSystem::instance->HasGivenUp()) return deal.finish(isWon);
  talk::Say(
      "自己",
      GText::GFormat(
          "你谈判失败了，但可以采用Zoviz公司研制的[大喇叭]改变对方的想法,需要使用吗？今日还剩余{0}次",
          {megaphones}),
      {Costly({"采用(观看30秒Zoviz公司赞助商的广告)", [deal] { UseMegaphone(deal); }}), {"不采用", nullptr}});
}

// Needs a deal with a saler, because the fight is held against that character. A player with less
// than 10 energy gets a message and no fight, and nothing is charged.
void Negotiate(const Deal& deal) {
  ManProperty& energy = Player()->_val_energy;
  if (energy.ThisValInt() < kEnergyCost)
    return CommonUIUtils::AddQuickMsg(Word("energy_dont_enough_tanpan"), 6);
  CardFightSystem::instance->CreateNewFight(deal.saler->_player, Word("bag_0"), deal.shield,
                                            [deal](bool isWon) { OnNegotiated(deal, isWon); });
  energy.SetThisVal(energy.ThisVal() - kEnergyCost);
}

void OfferNegotiation(const Deal& deal, PagePtr page, CommonVoidCallBack goBack) {
  const auto begin = [deal] {
    // A gap of 1.2 or more brings a warning page first. Level 3 against the player's 2 starts the
    // fight at once, while 4 against 2 asks for confirmation.
    if (deal.saler->_player->GetNegotationLevel() - Player()->GetNegotationLevel() < kDauntingLevelGap)
      return Negotiate(deal);
    deal.Show(WithOnly(*talk::Prompt("tanpan_level_low"),
                       {Costly({"确定", [deal] { Negotiate(deal); }}), {"算了", nullptr}}));
  };
  deal.Show(WithOnly(*page, {Costly({"<color=red>谈判(-10精力)</color>", begin}),
                             WayOut({Word("return"), std::move(goBack)})}));
}

// Shows the first page of a deal. `bargain` gets a function that returns to this page. Without it, the player
// can't bargain.
void Offer(const Deal& deal, PagePtr page, CommonVoidCallBack agree,
           std::function<void(CommonVoidCallBack)> bargain) {
  std::vector<CommonOption> answers{Costly({Word("confirm"), agree})};
  // The function handed to bargain calls Offer again with the same arguments, so going back
  // rebuilds this page with all its answers. The sum is already in the page by then and isn't
  // filled in twice.
  if (bargain)
    answers.push_back(Costly({Word("bag_1"), [=] { bargain([=] { Offer(deal, page, agree, bargain); }); }}));
  answers.emplace_back(Word("return"), nullptr);
  deal.Show(WithOnly(*page, answers));
}

}  // namespace

// This deal has no saler. That is enough here, because the path through OnNegotiated and
// UseMegaphone reads only finish and isAboutMoney.
void DealManager::SettleNegotiation(bool isWon, std::function<void(bool isWon)> finish) {
  Deal deal;
  deal.finish = std::move(finish);
  OnNegotiated(deal, isWon);
}

// Uses full hundreds and ignores the sign: 250 and -250 both give 2 * 10 + 5 = 25, anything below
// 100 gives 5, and 600 or more gives 60.
int DealManager::ShieldFor(int money) {
  const int hundreds = std::abs(money / 100);
  return hundreds < 6 ? hundreds * 10 + 5 : 60;
}

// The player pays a fifth less, but saves at most 300, or gets a fifth more, but at most 600 more.
int DealManager::Bargained(int money) {
  const auto sum = static_cast<float>(money);
  // The smaller result is the worse one for the player, which makes the caps work for both signs.
  // Paying 1000 becomes min(-700, -800) = -800, and paying 2000 becomes min(-1700, -1600) = -1700.
  // Getting 5000 becomes min(5600, 6000) = 5600. The 600.0 makes the addition a double, so it
  // can't overflow an int.
  return money < 0 ? std::min(money + 300, Truncate(sum * 0.8f))
                   : std::min(Truncate(money + 600.0), Truncate(sum * 1.2f));
}

void DealManager::CreateDealConfirmDialog(Ref<PawnController> saler, const std::string& saler_txtname,
                                          DealMoneyFunc onDealFinished, int initalMoney, bool has_bargin) {
  Deal deal{saler, saler_txtname, ShieldFor(initalMoney), /*isAboutMoney=*/true, nullptr};
  // The lambda copies the deal while its finish is still empty, so finish doesn't contain itself.
  // It needs the copy only to show pages.
  deal.finish = [deal, onDealFinished, money = Bargained(initalMoney)](bool isWon) {
    if (!isWon) return deal.Show(talk::Prompt("bargin_failed"));
    // Not costly: whoever has won this price would lose it by reading on.
    deal.Show(WithSum(
        talk::Prompt("bargin_win", {{"确定", [=] { onDealFinished(money); }}, {"取消", nullptr}}), money));
  };
  std::function<void(CommonVoidCallBack)> bargain;
  // Tiny sums may not change by bargaining: 4 would become 4.8, cut back to 4. Then the answer is
  // left out.
  if (has_bargin && saler && Bargained(initalMoney) != initalMoney)
    bargain = [deal](CommonVoidCallBack goBack) { OfferNegotiation(deal, talk::Prompt("bargin_0"), goBack); };
  Offer(
      deal, WithSum(talk::Prompt(initalMoney > 0 ? "shop_get_money" : "shop_cost_money"), initalMoney),
      [=] { onDealFinished(initalMoney); }, bargain);
}

void DealManager::CreateCustomDealDialog(Ref<PawnController> saler,
                                         std::shared_ptr<FeatureDialog> start_dialog, int initalDefense,
                                         DealFunc OnDirectConfirm, DealFunc OnSuccess, DealFunc OnFailed,
                                         bool canBargin) {
  const Deal deal{saler, "", initalDefense, /*isAboutMoney=*/false, [=](bool isWon) {
                    if (const DealFunc& call = isWon ? OnSuccess : OnFailed) call();
                  }};
  // The answer to bargain is always on the page here, and canBargin decides only what follows it.
  // If it is true, a saler is required.
  Offer(deal, start_dialog, OnDirectConfirm, [deal, canBargin](CommonVoidCallBack goBack) {
    if (!canBargin) return deal.Show(talk::Prompt("cant_bargin"));
    OfferNegotiation(deal, talk::Prompt("bargin"), goBack);
  });
}

}  // namespace seaside
