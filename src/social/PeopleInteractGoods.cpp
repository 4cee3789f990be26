// Giving and selling to a townsperson.
#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FeatureDialogGroup.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/PeopleDialogGenerator.h"
#include "dialog/Talk.h"
#include "economy/Seller.h"
#include "homes/HouseState.h"
#include "items/bags/TBeg.h"
#include "social/PeopleInteract.h"
#include "social/SocialManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "social/roles/Worker.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseScene.h"

#include <algorithm>

namespace seaside {

namespace {

using Item = std::shared_ptr<BegItem>;
using Taste = Worker::GiftPreference;

constexpr int kGenerousPrice = 300;  // gifts above this price count more

// Friendliness for one bouquet: a full one is worth a whole heart (PlayerFetter::kHeart), a half
// one 150. GiveGift also uses the 0 to tell that an item is no bouquet.
int BouquetValue(const BegItem& item) {
  if (item.itemId == "bouquet_heart_full") return 300;
  return item.itemId == "bouquet_heart_half" ? 150 : 0;
}

// Bouquets skip taste and charm: two half ones add 2 * 150 = 300 for anybody. If no line fits the
// person, an empty page is shown.
void TakeBouquets(PlayerState& person, const BegItem& item, int number) {
  Social().AddFriendly(person, BouquetValue(item) * number);
  const DialogContent* line = DialogContentManager::Instance().GetRandomDialogContentByScene(
      "receive_gift_" + item.itemId, person.PlayerNameId(), /*use_special=*/false);
  talk::Say(person, talk::Text(line ? line->content : ""));
}

bool IsForWardrobe(const PlayerState& person, const BegItem& item) {
  const Ref<AIController> mind = person.Host().Get<AIController>();
  return person.IsLover() && mind && mind->_pawnGenData && mind->_pawnGenData->_canChangeCloth &&
         FeatureDialogManager::IsGiftableLoverClothing(Clothes().GetClothingTag(item.itemId));
}

// Any house counts, not just the person's own. The AIController is dereferenced unchecked, so call
// this after IsForWardrobe, which has tested it.
bool IsAtHome(const PlayerState& person) {
  const Ref<BaseScene> place = person.Host().Get<AIController>()->Scene();
  return place && place->Host().GetAbove<HouseState>();
}

// Friendliness for one piece; TakeGift multiplies it by the number. With a charm of 12, a loved
// gift gives 42, an unfitting one min(7, -1) = -1 and a hated one min(2, -2) = -2. The limits keep
// the sign right for any charm: at -25 a loved gift still gives 10. Otherwise the price of the
// whole gift decides: three pieces at 100 make 300 and give 12 + 5, four make 400 and give 12 + 20
// each.
int FriendlyForEach(Taste taste, const BegItem& item, int number) {
  const int charm = Player()->_thisMeili;
  if (taste == Taste::Love) return std::max(charm + 30, 10);
  if (taste == Taste::Dontfit) return std::min(charm - 5, -1);
  if (taste == Taste::Hate) return std::min(charm - 10, -2);
  return charm + (int64_t{item.GetReferencePrice()} * number > kGenerousPrice ? 20 : 5);
}

void TakeGift(PlayerState& person, const Item& item, int number) {
  const Ref<Worker> role = person.Host().Get<Worker>();
  // The taste is settled before OnReceiveGift runs, so the role's own reaction cannot change it. A
  // person without a role is neutral.
  const Taste taste = role ? role->EvaluateGiftPreference(item) : Taste::Neutral;
  const bool hasAnswered = role && role->OnReceiveGift(item, number);
  // A role that answers a neutral gift itself gets no friendliness from here. Love and dislike
  // count even then.
  if (taste != Taste::Neutral || !hasAnswered)
    Social().AddFriendly(person, number * FriendlyForEach(taste, *item, number));
  if (hasAnswered) return;
  // Unfitting and hated gifts share reply 0.
  const int reply = taste == Taste::Love ? 2 : taste == Taste::Neutral ? 1 : 0;
  PeopleDialogGenerator::GetPeopleReceiveGiftInvokeFunc(person, reply)(person, {});
}

const char* SceneOf(int attitude) {
  switch (attitude) {
    case Worker::kWants:
      return "reply_promotion_like";
    case Worker::kDoesNotFit:
      return "reply_promotion_dontfit";
    case Worker::kHates:
      return "reply_promotion_hate";
    case Worker::kHasIt:
      return "reply_promotion_has";
    case Worker::kSellsIt:
      return "reply_promotion_special";
    default:
      return "reply_promotion_normal";
  }
}

// Starts from the stored page, whose own text remains if there is no line for this attitude.
// Triggers of the line are added to those of the page. The hint comes after InOwnWords, so the
// person's manner of speech does not alter it.
talk::Page FirstAnswer(const PlayerState& buyer, int attitude) {
  const talk::Page page = talk::Stored("promotion_choice");
  if (const DialogContent* line = DialogContentManager::Instance().GetAndUseDialogContentByScene(
          SceneOf(attitude), buyer.PlayerNameId())) {
    page->content = line->content;
    page->_invokeTriggers.insert(page->_invokeTriggers.end(), line->triggers.begin(), line->triggers.end());
  }
  page->content = buyer.InOwnWords(page->content);
  if (attitude == Worker::kDoesNotFit)
    page->content += GText::GetLocalizeText(
        "\n<color=red>提示：由于对方的购买意愿较差，需要更多的精力说服，且更难说服</color>");
  return page;
}

// Quest items, and a meal that a customer waits for.
bool IsForATask(const BegItem& item) { return item.CheckHasTag("task_item") || item._releventDeleveryOrder; }

// Offers the sale as a contest of words whose defence grows in steps of 200: a value of 1000 gives
// 5 * 10 + 5 = 55, and from 1200 on it stays at 60. Reluctance multiplies it by 1.2, so 55 becomes
// 66 and the highest is 72. The limit applies in 64 bits, before the conversion to float.
talk::Answer Negotiation(Ref<PlayerState> buyer, talk::Page sale, int64_t value, bool isReluctant) {
  const float defence =
      (isReluctant ? 1.2f : 1.f) * static_cast<float>(std::min<int64_t>(value / 200 * 10 + 5, 60));
  return FeatureDialogGroup::CreateBarginFightSelection(
      Truncate(defence), isReluctant ? 15 : 10, [=](auto, auto) { talk::Say(buyer, sale); },
      [=](auto, auto) { talk::Say(buyer, talk::Stored("promotion_begin_failed")); }, Word("tan_pan"));
}

// Sells without a contest, for friendliness. The buyer's friendliness must cover the full cost,
// though the change is charm minus cost: charm 12 and cost 30 give -18. Nothing is spent until the
// player confirms.
talk::Answer Favour(Ref<PlayerState> buyer, talk::Page sale, int cost) {
  const auto insist = [=] {
    talk::Say(buyer, sale);
    Social().AddFriendly(*buyer, Player()->_thisMeili - cost);
  };
  return talk::Costly(talk::Option(GText::GFormat("直接推销(消耗{0}友好度)", {cost}), [=] {
    if (Social().GetPlayerFriendly(buyer->PlayerNameId(), Player()->PlayerNameId()) < cost)
      return CommonUIUtils::AddQuickMsg(
          GText::GFormat("你和<color=yellow>{0}</color>的友好度不足以推销", {buyer->PeopleName()}));
    CommonUIUtils::ShowNewConfirmPanel("直接推销会消耗与对方的友好度，确定要这么做吗？", insist);
  }));
}

}  // namespace

void PeopleInteract::ConfirmGift(const Item& item, int number) {
  talk::ConfirmGift(_person, *item, number, [=, self = Ref(this)] { self->GiveGift(item, number); });
}

void PeopleInteract::GiveGift(const Item& item, int number) {
  Init();
  if (IsForATask(*item)) return CommonUIUtils::AddQuickMsg("任务物品不能赠送给他人");
  TBeg& bag = *MainBag();
  if (!bag.GetBIBItem(item) || item->number < number) return;  // the item has left the bag since the question
  // Decided before anything is given, since both ways below depend on it.
  const bool isForWardrobe = IsForWardrobe(*_person, *item);
  // A single garment given at home leaves the bag here and goes on to the clothing dialog, which
  // receives the item itself. Several pieces, or a gift elsewhere, take the general way.
  if (number == 1 && isForWardrobe && IsAtHome(*_person)) {
    Dialogs().HandleLoverClothGift(_person, bag.TakeOut(item, 1));
  } else {
    // Kept to see afterwards whether the gift pleased: if friendliness has dropped, the garment
    // does not enter the wardrobe.
    const int before = Record()->_friendly;
    if (BouquetValue(*item) > 0)
      TakeBouquets(*_person, *item, number);
    else
      TakeGift(*_person, item, number);
    // A partner wears only what pleased them, and what they would also try on at home.
    if (isForWardrobe && Record()->_friendly >= before &&
        FeatureDialogManager::WouldWear(*_person, item->itemId))
      _person->inventory.insert(_person->inventory.end(), static_cast<size_t>(number), item->itemId);
    // The pieces go last, because the code above still reads the item. DeleteItem is called once
    // for each piece, and the check at the top ensures that there are enough.
    for (int given = 0; given < number; ++given) bag.DeleteItem(item);
  }
  // Counts gifts, not pieces. The early returns above do not use up the gift of the day.
  ++Record()->_dayGiftCount;
}

void PeopleInteract::OfferSale(const Item& item, int number) {
  Init();
  if (IsForATask(*item)) return CommonUIUtils::AddQuickMsg("任务物品不能推销给他人");
  const Ref<Worker> role = _person->Host().Get<Worker>();
  const int attitude = role ? role->CheckLoveItem(item) : Worker::kIndifferent;
  const int price = item->GetReferencePrice();
  const int most = Seller::MostPaidBy(*_person, item->itemId, price, number);
  const int guess = FeatureDialogGroup::GuessPromotionOffer(*item, number, attitude, most);
  // Relies on the order of the attitude constants: from kDoesNotFit upwards a person may buy.
  // Those below it go on and get a spoken refusal even if the guess is 0.
  if (guess == 0 && attitude >= Worker::kDoesNotFit)
    return CommonUIUtils::AddQuickMsg("这点东西卖不了钱，只能白送");
  talk::Page page = FirstAnswer(*_person, attitude);
  const int64_t worth = int64_t{price} * number;
  // Replaces the whole answer, so neither the attitude's line nor any way to sell remains. The
  // comparison uses the full worth in 64 bits: 40 pieces at 30 make 1200, too much for a limit of
  // 1000.
  if (worth > _person->_promotationMaxPrice) {
    page = talk::Stored("tanpan_price_exceed");
    page->content = _person->InOwnWords(page->content) +
                    GText::GFormat("\n<color=red>提示：这值{0}元，对方最多买{1}元的东西</color>",
                                   {worth, _person->_promotationMaxPrice});
  } else if (attitude >= Worker::kDoesNotFit) {
    if (most != Seller::kNotSold)
      page->content += GText::GFormat("\n<color=red>提示：对方自己就卖这个，最多出{0}元</color>", {most});
    page->content += "\n" + GText::GFormat("（谈成大约能卖{0}元）", {guess});
    const talk::Page sale = FeatureDialogGroup::CreatePromotionDialog(item, number, attitude, most);
    // Both ways to sell end on this page, so the sale is counted here once, when the page appears.
    // A lost negotiation does not show it and costs neither a sale of the day nor the wait for the
    // next. The page's earlier callback is kept and runs afterwards.
    sale->_on_show = [record = Record(), before = sale->_on_show](bool isOptionHide) {
      ++record->_daySellCount;
      record->_lastSellTimeStamp = GameSeconds();
      if (before) before(isOptionHide);
    };
    const bool isReluctant = attitude == Worker::kDoesNotFit;
    page->selection_list.insert(page->selection_list.end(),
                                {Negotiation(_person, sale, int64_t{item->sale_money} * number, isReluctant),
                                 Favour(_person, sale, isReluctant ? 40 : 30), talk::Option("算了")});
  }
  // The selection closes before the person speaks. Offers that were turned down above with a short
  // message do not get here.
  UIManager::instance->HidePanel(UIPanelIndex::SelectItemPanel);
  talk::Say(_person, page);
}

}  // namespace seaside
