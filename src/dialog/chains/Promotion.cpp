// Selling to a townsperson: winning the buyer over, and haggling about the price.
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/KeptText.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "dialog/FeatureDialogGroup.h"
#include "dialog/PawnDialogManager.h"
#include "dialog/Talk.h"
#include "economy/DealManager.h"
#include "engine/base/Random.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "minigames/CardFightSystem.h"
#include "social/SocialManager.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>
#include <limits>

namespace seaside {

namespace {

using namespace talk;

// A range for a price, as shares of the goods' worth. The price is at most `cap` above the worth.
struct Willingness {
  // Shares of the worth, so 1.2 means a fifth above it.
  float least, most;
  int cap;

  int Draw(int unitPrice, int count) const { return At(Random::Real(least, most), unitPrice, count); }
  // The cap applies before the final five percent come off. With a share of 1.3, a unit price of
  // 1000, two pieces and a cap of 400, raw is 2600, the cap cuts it to 2400, and the result is
  // 2280.
  int At(float share, int unitPrice, int count) const {
    const int raw = Truncate(share * static_cast<float>(unitPrice) * static_cast<float>(count));
    // The sum is made in 64 bits because the cap of a reluctant buyer's offer is the greatest int,
    // and adding the worth to it would overflow.
    return Truncate(static_cast<float>(std::min<int64_t>(raw, int64_t{unitPrice} * count + cap)) * 0.95f);
  }
};
struct Buyer {
  Willingness offer, limit;
};
constexpr Buyer kEager{{1.2f, 1.4f, 400}, {1.4f, 1.5f, 600}}, kNeutral{{1.1f, 1.2f, 200}, {1.2f, 1.3f, 400}},
    kReluctant{{0.8f, 0.9f, std::numeric_limits<int>::max()}, {1.1f, 1.2f, 200}};
// Any attitude other than 1 and 0 counts as reluctant.
const Buyer& BuyerWith(int attitude) {
  return attitude == 1 ? kEager : attitude == 0 ? kNeutral : kReluctant;
}
constexpr int kMostPrices = 3;  // the number of prices that the player may name

// Owned by the buttons of its pages.
struct Promotion {
  std::shared_ptr<BegItem> bitem;
  int count;
  int thisPrice;  // the price that is offered now
  int buyer_max_price;
  int thisCount = 0;  // the number of prices that the player has named
};
using Haggling = std::shared_ptr<Promotion>;

// Closes the deal at thisPrice, which is for the whole lot and not for one piece.
void Sell(const Promotion& sale, Person buyer) {
  const Person player = Player();
  const float price = static_cast<float>(sale.thisPrice);
  Say(buyer, Stored("promotion_success"));
  CommonUIUtils::AddQuickMsg(
      GText::GFormat("你卖出了{0}，赚了{1}元", {ItemName(sale.bitem->itemId), sale.thisPrice}), 9);
  if (sale.bitem->number <= sale.count) {
    player->MainBeg()->RemoveItem(sale.bitem);
  } else {
    // The number is changed directly here, so the bag has to be told of it.
    sale.bitem->number -= sale.count;
    player->MainBeg()->OnBegItemChanged();
  }
  buyer->MainBeg()->AddItem(sale.bitem->CreateOneCopy());
  player->ChangeMoney(price, /*has_tax=*/true);
  InGameManager& game = *InGameManager::instance;
  Send(MESSAGE_TYPE::ON_PROMOTION_SUCCESS, {sale.bitem, sale.thisPrice});
  // A price of 100 gives 1, raised to 2; 300 gives 4; 1000 gives 15, lowered to 6.
  player->ChangePopularty(static_cast<float>(std::clamp(Truncate(price * 0.015f), 2, 6)));
  game.SocialMgr().AddFriendly(buyer->PlayerNameId(), player->PlayerNameId(), Truncate(price * 0.01f),
                               /*showMsg=*/true);
}

Answers HaggleOrGiveUp(const Haggling& sale);
Page Offer(const Haggling& sale);

// Answers a price from the price box: a sale, another round of haggling, or the end of the talk.
// The count was already raised when the box opened.
void OnPriceNamed(const Haggling& sale, Person buyer, int price) {
  if (price == 0) {  // none after all
    // Takes back that count, so a withdrawn price costs no try. At 0 no price has been refused yet
    // and thisPrice still is the buyer's own offer, so the page that lets the player accept it can
    // come back. After a refusal the count can't return to 0.
    if (--sale->thisCount == 0) return Say(buyer, Offer(sale));
    return Say(buyer, Stored("promotion_disagree"), HaggleOrGiveUp(sale));
  }
  sale->thisPrice = price;
  // The limit itself is already too much: with a limit of 251 the buyer pays 250 but not 251.
  if (price < sale->buyer_max_price) return Sell(*sale, buyer);
  // The last refusal comes without answers to haggle on.
  if (sale->thisCount >= kMostPrices) return Say(buyer, Stored("promotion_failed"));
  // With a limit of 200, a price of 210 gets the mild refusal and 250 the strong one.
  const bool isOutrageous = static_cast<float>(sale->buyer_max_price) * 1.2f <= static_cast<float>(price);
  Say(buyer, Stored(isOutrageous ? "promotion_big_disagree" : "promotion_disagree"), HaggleOrGiveUp(sale));
}

Answers HaggleOrGiveUp(const Haggling& sale) {
  const auto haggle = [sale](Person buyer, Person) {
    ++sale->thisCount;
    // The box starts from the price named last, or from the buyer's offer in the first round.
    CommonUIUtils::ShowPriceSet([sale, buyer](int price) { OnPriceNamed(sale, buyer, price); },
                                sale->thisPrice, "要卖多少钱?");
  };
  return {FeatureSelection::CreateDelegateSelection(Word("bag_0"), haggle), Option(Word("dont_sale_0"))};
}

Page Offer(const Haggling& sale) {
  const Page page = Stored("promotion_begin_finish");
  page->content = KeptText(page->content, {sale->thisPrice});  // for the buyer to put in own words
  page->selection_list = HaggleOrGiveUp(sale);
  page->selection_list.insert(page->selection_list.begin(),
                              Costly(FeatureSelection::CreateDelegateSelection(
                                  "直接同意(直接同意可增加与对方的好感度，同时获得人气)",
                                  [sale](Person person, Person) { Sell(*sale, person); })));
  return page;
}

}  // namespace

// Takes the middle of the range instead of drawing, so the same goods and attitude give the same
// guess each time. The real offer may lie on either side of it.
int FeatureDialogGroup::GuessPromotionOffer(const BegItem& item, int count, int attitude, int most) {
  const Willingness& offer = BuyerWith(attitude).offer;
  return std::min(offer.At((offer.least + offer.most) / 2, item.GetReferencePrice(), count), most);
}

Page FeatureDialogGroup::CreatePromotionDialog(std::shared_ptr<BegItem> bitem, int count, int attitude,
                                               int most) {
  const Buyer& buyer = BuyerWith(attitude);
  const int offer = std::min(buyer.offer.Draw(bitem->GetReferencePrice(), count), most);
  // Prices must stay below the limit, so the highest one accepted is limit - 1, and that is what
  // `most` has to bound. With a draw of 300 and `most` at 250, the limit becomes 251. Subtracting
  // first also keeps the final addition from overflowing.
  const int limit = std::min(buyer.limit.Draw(bitem->GetReferencePrice(), count) - 1, most) + 1;
  return Offer(std::make_shared<Promotion>(Promotion{std::move(bitem), count, offer, limit}));
}

Answer FeatureDialogGroup::CreateBarginFightSelection(int initialDefenseVal, int need_energy,
                                                      NormalDelegateFunc onWin, NormalDelegateFunc onFailed,
                                                      std::string choice_name_txt) {
  const std::string name = GText::GetLocalizeText(choice_name_txt);
  const auto negotiate = [=](Person opponent, Person player) {
    ManProperty& energy = player->_val_energy;
    // Checked when the button is pressed, since the energy may have changed after the menu was
    // built.
    if (energy.ThisValInt() < need_energy)
      return CommonUIUtils::AddQuickMsg(GText::GFormat("你的精力不足以进行{0}", {name}), 6);
    const auto finish = [=](bool isWon) {
      // An advert may have ended the talk, and the other walks off.
      PawnDialogManager& talks = InGameManager::instance->PawnDialogMgr();
      // Reopened before the callbacks run, because they get the opponent to go on talking with.
      if (!talks.IsInMainPlayerInvokeDialog()) talks.OnMainPlayerInvokeDialog(opponent);
      (isWon ? onWin : onFailed)(opponent, player);
    };
    CardFightSystem::instance->CreateNewFight(
        opponent, choice_name_txt, initialDefenseVal,
        [=](bool isPlayerWin) { DealManager::SettleNegotiation(isPlayerWin, finish); });
    // Paid once the fight is set up, whether it is won or lost.
    energy.SetThisVal(energy.ThisVal() - static_cast<float>(need_energy));
  };
  return Costly(FeatureSelection::CreateDelegateSelection(
      GText::GFormat("<color=red>{0}(-{1}精力)</color>", {name, need_energy}), negotiate));
}

}  // namespace seaside
