// The menus of townspeople behind a counter.
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/ClockManager.h"
#include "dialog/FateManager.h"
#include "dialog/menus/Menus.h"
#include "economy/shops/Shop.h"
#include "economy/shops/VendingMachines.h"
#include "engine/base/Random.h"
#include "items/Giving.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "items/use/ItemUseFuncGroup.h"
#include "social/SocialManager.h"
#include "social/roles/AQiang.h"
#include "social/roles/NoticeBoardRoles.h"
#include "tasks/TownTask.h"
#include "tasks/TownTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"
#include "world/objects/SceneItemID.h"

namespace seaside::talk {

namespace {

// Joins the names of the wanted items with the localized comma, none before the first, and puts
// the list into the question. The trade action comes from the caller, so her request opens the
// same goods panel as the plain buying option.
void AskForIngredients(Person cook, const HuangmenjiTask& request, const Action& trade) {
  std::string names;
  for (const auto& wanted : request._allTaskNeedItemList)
    names += (names.empty() ? "" : GText::GetLocalizeText(",")) + ItemName(wanted->itemId);
  Say(cook, Stored("huangmenji_acq", {names}), {Option("交易", trade), Option("取消")});
}

// The defaults stand for a meal that earns neither friendliness nor a coupon, so Judge can return
// such a verdict with a reply alone.
struct Lunch {
  const char* reply;
  int friendly = 0;
  float couponChance = 0;
};

// The order of the tests decides. A ming_cai earns 50 friendliness whatever its price; otherwise a
// price of 21 earns 20, while 20 earns nothing and leaves just a choice between two replies by the
// shi_wu tag.
Lunch Judge(const BegItem& meal) {
  constexpr int kDecentPrice = 21;
  if (meal.CheckHasTag("ming_cai")) return {"reply_give_meal_good", 50, 0.6f};
  if (meal.GetReferencePrice() >= kDecentPrice) return {"reply_give_meal_normal", 20, 0.3f};
  return {meal.CheckHasTag("shi_wu") ? "reply_give_meal_bad" : "reply_give_meal_not"};
}

// Given to the item picker as the test for what is barred, so true means the item can't be chosen.
// A task_item is barred even if it nourishes.
bool IsNoLunch(const std::shared_ptr<BegItem>& item) {
  return !ItemUseFuncGroup::Nourishes(*item) || item->CheckHasTag("task_item");
}

// Runs after the player has confirmed. The meal and her task are used up whatever the verdict, so
// a poor meal ends the request as well.
void GiveLunch(Ref<TangYuXin> role, const std::shared_ptr<BegItem>& meal) {
  if (!role->ThisDinnerTask() || !MainBag()->GetBIBItem(meal)) return;  // things changed since the question
  InGameManager& game = *InGameManager::instance;
  const Person person = role->Person();
  MainBag()->DeleteItem(meal);
  game.TTownTaskManager().RemoveTask(role->ThisDinnerTask());
  // The shared pointer keeps the meal readable here although the bag has already dropped it.
  const Lunch lunch = Judge(*meal);
  if (lunch.friendly > 0) {
    game.SocialMgr().AddFriendly(person->PlayerNameId(), Player()->PlayerNameId(), lunch.friendly,
                                 /*showMsg=*/false);
    if (Random::Chance(lunch.couponChance)) Give("houhai_coupon", 1, /*isRightDownPop=*/true);
  }
  Say(person, Line(lunch.reply, person));
}

// Opens the goods of a counter that stands in the world.
Action TradeAt(const char* counterId, Person person) {
  // The counter is looked up when the option is chosen, not when the menu is built. The action
  // keeps the bare counterId pointer, so callers must pass text that outlives the menu, as the
  // string literals here do.
  return [=] {
    const Ref<SII_VendingMachine> counter =
        BaseSceneManager::instance->GetSceneItemID(counterId)->Host().Get<SII_VendingMachine>();
    CommonUIUtils::ShowCommonBuyPanel(counter->SupplyBeg(), person, /*canBargin=*/false,
                                      counter->_allAcquireItemList);
  };
}

// Builds its pages anew on each call, because the two options of invoke_a_qiang_func attach
// different endings to the last page.
Page BarbersServices() {
  return Linked({Text("老板，让我给你介绍一下我店里的服务啦。大部分的发型嘞，我三下五除二就能搞定的啦，只需要"
                      "支付我一点现金就可以了喔。"),
                 Text("但对于一些更高阶的发型啦，那就需要注入一丝灵魂了喔。我可能会需要一些独特的材料，大多数"
                      "是中草药啦。这就是我把多年的草药研究跟发型设计结合起来的成果啦。")});
}

}  // namespace

// ---- In the dialogue box

void AnswerAtCounter(Person person, const Answers& own, const Answers& common) {
  if (!IsOnDuty(person)) return OffDuty(person, common);
  Page greeting = Line("reply_work", person);
  if (!greeting) greeting = Stored("common_dialog");  // the menu must open even if there is no line
  Last(greeting)->selection_list = Before(own, common);
  Say(person, greeting);
}

// Without a SimpleWorker role, no menu opens. A shop that doesn't sell in person leaves just the
// common options.
void invoke_counter_func(Person person, Answers common) {
  if (RoleOf<SimpleWorker>(person)) AnswerAtCounter(person, BuyOptions(person), common);
}

void invoke_liu_fang_func(Person person, Answers common) {
  const Ref<LiuFang> role = RoleOf<LiuFang>(person);
  if (!role) return;
  Answers own;
  if (const Ref<Shop> shop = ShopOf(person)) {
    const Action trade = [=] {
      CommonUIUtils::ShowCommonBuyPanel(shop->SupplyBeg(), person, /*canBargin=*/false, role->_taskAcqItem);
    };
    own.push_back(Option("购买", trade));
    // The request is put among the common answers, which AnswerAtCounter also shows off duty, so
    // duty has to be checked here.
    if (const std::shared_ptr<HuangmenjiTask> request = role->ThisTask(); request && IsOnDuty(person)) {
      // A rider's order stays in front of her request: the menu opens on the first answer with a star.
      const auto next = std::ranges::find_if(
          common, [](const Answer& answer) { return !answer->content.starts_with('*'); });
      // With the common answers *order, chat, leave the result is *order, request, chat, leave,
      // and AnswerAtCounter then puts the buying option in front. The lambda holds its own shared
      // pointer to the request, so the task outlives this call.
      common.insert(
          next, Option("<color=red>*食材收购</color>", [=] { AskForIngredients(person, *request, trade); }));
    }
  }
  AnswerAtCounter(person, own, common);
}

void invoke_tangyuxin_func(Person person, Answers common) {
  const Ref<TangYuXin> role = RoleOf<TangYuXin>(person);
  if (!role) return;
  // The path is picker, gift confirmation, GiveLunch. The player can take time between these
  // steps, which is why GiveLunch checks the task and the bag once more.
  const auto chooseLunch = [role] {
    const auto ask = [role](std::shared_ptr<BegItem> meal, int) {
      ConfirmGift(role->Person(), *meal, 1, [role, meal] { GiveLunch(role, meal); });
    };
    CommonUIUtils::ShowSelectItem(MainBag(), nullptr, nullptr, ask, /*canSetNumber=*/false, /*isSale=*/false,
                                  IsNoLunch);
  };
  const bool isHungry = role->ThisDinnerTask() && ClockManager::instance->IsLunchTime();
  AnswerAtCounter(person, isHungry ? Answers{Option("*午餐", chooseLunch)} : Answers(), common);
}

void invoke_fu_yue_func(Person person, Answers common) {
  const Ref<SimpleWorker> role = RoleOf<SimpleWorker>(person);
  if (!role) return;
  const auto buy = [role] {
    CommonUIUtils::ShowCommonBuyPanel(role->work_place->Host().Get<Qinhang>()->SaleBeg(), "东坡乐坊",
                                      /*canBargin=*/false, {});
  };
  AnswerAtCounter(person, {Option("购买乐器", buy)}, common);
}

// ---- Beside the person

void invoke_yiyuan_func(Person person, Answers common) {
  if (!IsOnDuty(person)) return OffDuty(person, common);
  OnDuty(person, Before({Option("购买药品", TradeAt("yi_yuan_madicine_beg", person))}, common));
}

void invoke_lihaiqiang_func(Person person, Answers common) {
  if (!IsOnDuty(person)) return OffDuty(person, common);
  // Buying and selling share this action, so both options open the same panel.
  const Action trade = TradeAt("da_lang_rou_pu", person);
  const auto explain = [person] { Say(person, Line("reply_acquisition", person, /*use_special=*/false)); };
  OnDuty(person,
         Before({Option("购买生鲜", trade), Option("出售生鲜", trade), Option("关于收购", explain)}, common));
}

void invoke_a_qiang_func(Person person, Answers common) {
  if (!IsOnDuty(person)) return OffDuty(person, common);
  const Action open = [person] { person->Host().Get<AQiang>()->ShowHairStylePanel(); };
  const auto explain = [=] {
    const Page services = BarbersServices();
    Last(services)->_next_dialog =
        Text("好了，想来试试我的手艺吗？", {{"换个造型", open}, {"下次吧", nullptr}});
    Say(person, services);
  };
  const auto restyle = [=] {
    // With the mark the panel opens at once; without it the introduction comes first and the panel
    // is hooked to its last page.
    if (Story().HasMark("has_haircut")) return open();
    const Page services = BarbersServices();
    Then(Last(services), open);
    Say(person, services);
  };
  OnDuty(person, Before({Option("了解一下", explain), Option("换个造型", restyle)}, common));
}

}  // namespace seaside::talk
