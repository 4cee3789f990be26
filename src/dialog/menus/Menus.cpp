/*
 * Builds and shows the talk menus that townspeople share, on and off duty. OffDuty takes a waiting
 * wish that isn't a work line, says it, and opens the interaction panel unless that wish brings
 * its own selections; for a lover it adds kissing and clothes. OnDuty says the work line instead
 * and puts the shop's buying option in front. A wish is removed from the social manager when it is
 * taken, so whoever takes one has to say it. Callers pass leaving as the last option, and the
 * insertions here keep it last.
 */
#include "dialog/menus/Menus.h"

#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FeatureDialogManager.h"
#include "economy/shops/Shop.h"
#include "engine/base/Log.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "social/SocialManager.h"
#include "social/clothing/ClothingTagManager.h"
#include "social/roles/SimpleWorker.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"

namespace seaside::talk {

namespace {

using Item = std::shared_ptr<BegItem>;

// Splits the waiting wishes in two: OffDuty excludes this tag and SayWorkLine requires it, so a
// work line isn't used up by off-duty talk.
constexpr const char* kWorkLine = "hour_work_dialog";

// ---- What waits to be said

SocialManager::Wish TakeWish(Person person, std::string_view excludeTag, std::string_view needTag) {
  return Social().GetAndRemoveWishDialog(person->PlayerNameId(), Clock().ToSimpleTime(), excludeTag, needTag);
}

void SayWish(Person person, const SocialManager::Wish& wish, std::vector<std::string> triggers) {
  const Page first = Pages(wish->_dialog_content);
  // Last is asked again after the rest is linked, so the selections land at the end of the whole
  // talk and not halfway through.
  if (const SocialManager::Wish rest = Social().TakeRest(*wish))
    Last(first)->_next_dialog = Pages(rest->_dialog_content);
  first->_invokeTriggers = std::move(triggers);
  // OnInvoke waits until the page is shown; the capture holds on to the wish until then.
  first->_on_show = [wish](bool) { wish->OnInvoke(); };
  Last(first)->selection_list = wish->_selections;
  Say(person, first);
}

// Her line depends on where she is, and she may have moved since the line was chosen.
void RenewForXiaoQian(SocialManager::PlayerWishDialog& wish) {
  if (wish._playerNameId != "xiao_qian" || !wish.HasTag("hour_dialog")) return;
  const DialogContent* line =
      DialogContentManager::Instance().GetAndUseDialogContentByScene("self_expression", "xiao_qian");
  if (!line) return;
  // Takes the old line's continuation away and drops it; otherwise SayWish would append it to the
  // new line.
  Social().TakeRest(wish);
  wish._dialog_content = line->content;
  wish._invoke_triggers = line->triggers;
}

// ---- For a lover

void ConfirmClothes(Person lover, const Item& clothes, int number) {
  if (!clothes || number < 1) return;
  ConfirmGift(lover, *clothes, number, [=] {
    if (MainBag()->GetBIBItem(clothes))  // else it has left the bag since the question
      Dialogs().HandleLoverClothGift(lover, MainBag()->TakeOut(clothes, number));
  });
}

void ChooseClothes(Person lover) {
  // True bars an item from the picker, hence the negation.
  const auto isBarred = [](const Item& item) {
    return !FeatureDialogManager::IsGiftableLoverClothing(Clothes().GetClothingTag(item->itemId));
  };
  CommonUIUtils::ShowSelectItem(
      MainBag(), nullptr,
      [](int number, Ref<GText> caption) { caption->SetText(GText::GFormat("赠送{0}个", {number})); },
      [lover](Item clothes, int number) { ConfirmClothes(lover, clothes, number); }, /*canSetNumber=*/true,
      /*isSale=*/false, isBarred);
}

void Dress(Person lover) {
  if (lover->_today_change_cloth_count > 0) return CommonUIUtils::AddQuickMsg("一天只能给伴侣换装一次哦~");
  CommonUIUtils::ShowLoverChangeClothPanel(lover);
}

Answers LoverOptions(Person lover) {
  const Ref<AIController> pawn = lover->Host().Get<AIController>();
  Answers options{Option("*KISS", [pawn] { Hero().Kiss(pawn); })};
  const Ref<BaseScene> place = BaseSceneManager::instance->GetPawnScene(pawn);
  // Clothes need a pawn that allows the change and a scene tied to a house. The null test on place
  // has to come before its use.
  if (pawn->_pawnGenData->_canChangeCloth && place && place->ReleventHouseState()) {
    options.push_back(Option("<color=#E296BD>*赠送伴侣服饰</color>", [lover] { ChooseClothes(lover); }));
    options.push_back(Option("<color=#E296BD>*给伴侣换装</color>", [lover] { Dress(lover); }));
  }
  return options;
}

}  // namespace

Answers Before(Answers own, const Answers& common) {
  own.insert(own.end(), common.begin(), common.end());
  return own;
}

void OffDuty(Person person, Answers options) {
  if (const SocialManager::Wish wish = TakeWish(person, kWorkLine, "")) {
    RenewForXiaoQian(*wish);
    SayWish(person, wish, wish->_invoke_triggers);
    // SayWish has put the wish's selections on its last page, so the common panel stays closed and
    // the player answers those instead.
    if (!wish->_selections.empty()) return;
  }
  if (person->IsLover() && !options.empty()) {
    const Answers more = LoverOptions(person);
    // Goes in just before the last option: chat, leave becomes chat, *KISS, leave. The test for an
    // empty list is needed because end() - 1 is undefined there.
    options.insert(options.end() - 1, more.begin(), more.end());
  }
  CommonUIUtils::ShowMainScreenPeopleInteractPanel(person, options);
}

void OnDuty(Person person, Answers options) {
  const Ref<Worker> role = RoleOf<Worker>(person);
  if (!role) return;
  if (!role->Running()) return OffDuty(person, std::move(options));
  SayWorkLine(person);
  CommonUIUtils::ShowMainScreenPeopleInteractPanel(person, Before(BuyOptions(person), options));
}

bool IsOnDuty(Person person) {
  // Get is used instead of RoleOf, so asking about someone who isn't a Worker gives false without
  // logging an error.
  const Ref<Worker> role = person->Host().Get<Worker>();
  return role && role->Running();
}

void SayWorkLine(Person person) {
  if (const SocialManager::Wish wish = TakeWish(person, "", kWorkLine)) SayWish(person, wish, {});
}

Ref<Shop> ShopOf(Person person) {
  const Ref<SimpleWorker> role = person->Host().Get<SimpleWorker>();
  const Ref<Shop> shop = role && role->work_place ? role->work_place->Host().Get<Shop>() : nullptr;
  return shop && shop->IsWorkerSaleItem() ? shop : nullptr;
}

Answers BuyOptions(Person person) {
  const Ref<Shop> shop = ShopOf(person);
  if (!shop) return {};
  return {Option("购买", [=] {
    CommonUIUtils::ShowCommonBuyPanel(shop->SupplyBeg(), person, /*canBargin=*/false, {});
  })};
}

void ReportMissingRole(Person person, std::string_view role) {
  Log::Error(std::string(role) + " is null : " + person->PeopleName());
}

}  // namespace seaside::talk
