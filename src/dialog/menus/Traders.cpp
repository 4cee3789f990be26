// The menus of traders: those with a stall, and those who visit the town.
#include "economy/stalls/Traders.h"

#include "characters/PawnController.h"
#include "core/GText.h"
#include "dialog/menus/Menus.h"
#include "economy/stalls/StallSaler.h"
#include "front/LinkConfigManager.h"
#include "social/roles/Idler.h"
#include "tasks/events/MidAutumnEvent.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"

namespace seaside::talk {

namespace {

// The keeper is captured by value, so the answer keeps its own reference; Player() is looked up
// when the answer is chosen, not when the menu is built.
Action TradeWith(Ref<StallSaler> keeper) {
  return [keeper] { keeper->OnStallDialogInvoke(keeper->Person(), Player()); };
}

// The trade answer comes first, then the keeper's own answers, then the common ones. While the
// stall is closed, the person gets the off-duty menu without `own`, so those answers are offered
// only during stall hours.
void AnswerAtStall(Person person, const Answers& own, const Answers& common) {
  const Ref<StallSaler> keeper = RoleOf<StallSaler>(person, "stall saler");
  if (!keeper) return;
  if (!keeper->IsInStalling()) return OffDuty(person, common);
  SayWorkLine(person);
  // A keeper who buys, too, has a key of its own: other languages then say "trade".
  const std::string trade = keeper->BuysGoods() ? GText::GFormat("购买{0}", {""}) : "购买";
  CommonUIUtils::ShowMainScreenPeopleInteractPanel(
      person, Before({Option(trade, TradeWith(keeper))}, Before(own, common)));
}

// ---- Boat trips

constexpr int kFare = 100;
// The limit itself counts: with 499 the ride costs the fare, with 500 it is free.
constexpr int kRidesFree = 500;  // the friendliness from which rides are free

void BookTrip(Ref<Yizhichen> boatman, bool isToIsland) {
  const Person person = boatman->Person();
  // Copies its captures, because it runs after this function has returned.
  const Action sail = [=] { boatman->BeginTransporting(isToIsland ? "xiao_yan_dao_xi" : "lihuawan_dock"); };
  if (boatman->Friendly() >= kRidesFree) return Say(person, Then(Stored("yizhichen_chuhai_nomoney_0"), sail));
  const auto pay = [=] {
    // The money is counted when the player accepts, not when the offer is shown. With 99 the trip
    // ends here with nothing paid; with exactly 100 it goes ahead and leaves 0.
    if (Money() < kFare) return CommonUIUtils::AddQuickMsg("您的钱不够哦！");
    Player()->ChangeMoney(-kFare);
    Say(person, Then(Stored("yizhichen_chuhai_money_1"), sail));
  };
  // The page gets the same constant that `pay` checks and deducts, so the offer and the charge
  // stay in step.
  const Page offer = Stored("yizhichen_chuhai_money_0", {kFare});
  if (isToIsland) offer->content += "\n" + GText::GetLocalizeText("晚上我还会去岛上，到时候能拉你回来。");
  Say(person, offer, {Costly(Option("走起!", pay)), Option("算了")});
}

void AskWhereTo(Ref<Yizhichen> boatman) {
  if (!boatman->CanTransport()) return Say(boatman->Person(), Stored("yizhichen_cant_chuhai_0"));
  const Ref<BaseScene> place = BaseSceneManager::instance->GetPawnScene(boatman->OwnerPawn());
  // If no scene is found for the boatman, he counts as being on the mainland and offers the trip
  // to the island.
  const bool isOnIsland = place && place->SceneId() == "small_bird_scene";
  // The direction is fixed here together with the answer's label, so the boat goes where the label
  // said even if the boatman has moved since.
  const auto book = [=] { BookTrip(boatman, /*isToIsland=*/!isOnIsland); };
  Say(boatman->Person(), Stored("yizhichen_chuhai_0"),
      {Costly(Option(isOnIsland ? "梨花湾" : "愚人岛", book)), Option("算了")});
}

}  // namespace

void invoke_stall_saler_func(Person person, Answers common) { AnswerAtStall(person, {}, common); }

void invoke_taofuyao(Person person, Answers common) {
  AnswerAtStall(person, {Option("关于花语", [person] { Say(person, Line("reply_flowerword", person)); })},
                common);
}

void invoke_yizhichen_func(Person person, Answers common) {
  // Doesn't go through AnswerAtStall: an open stall offers only trade and a refusal, without the
  // common answers, and trips are offered only while the stall is closed.
  const Ref<Yizhichen> boatman = RoleOf<Yizhichen>(person, "stall saler");
  if (!boatman) return;
  if (boatman->IsInStalling())
    return Say(person, Stored("yizhenchen_stall_0"),
               {Option("来一点", TradeWith(boatman)), Option("不用了")});
  OffDuty(person, Before({Option("关于出海", [boatman] { AskWhereTo(boatman); })}, common));
}

// ---- Visitors

void invoke_travel_saler_func(Person person, Answers common) {
  const Ref<TravelSaler> trader = RoleOf<TravelSaler>(person);
  if (!trader) return;
  // Runs before OffDuty, so that whatever it changes is in place when the menu opens.
  trader->updateDialog();
  OffDuty(person, Before({Option("<color=yellow>购买神秘物品</color>", [trader] { trader->ShowBuyPanel(); })},
                         common));
}

void invoke_chirstmas_man_func(Person person, Answers common) {
  const Ref<ChirstmasMan> visitor = RoleOf<ChirstmasMan>(person);
  if (!visitor) return;
  visitor->updateDialog();
  // The item list and the link are looked up when the player asks for the exchange, so the panel
  // shows their state at that moment.
  const auto exchange = [visitor] {
    CommonUIUtils::ShowCommonItemBuyPanel(
        visitor->_allSaleItemList, "圣诞行者的背包", LinkConfigManager::HasLink("jiang_bin_ren"),
        "获取专属姜饼人", [] {
          LinkConfigManager::AskToOpen("现在参与众筹即可获得专属姜饼人，请问是否要前往?", "jiang_bin_ren");
        });
  };
  OffDuty(person, Before({Option("<color=yellow>兑换圣诞物品</color>", exchange)}, common));
}

void invoke_midautumn_tuantuan_func(Person person, Answers common) {
  // The season alone decides about the three extra answers. Someone without the visitor's role
  // still gets them and only skips the greeting; outside the season just the common answers are
  // left.
  if (MidAutumnEvent::IsSeasonActive()) {
    if (const Ref<MidAutumnVisitor> visitor = RoleOf<MidAutumnVisitor>(person))
      Say(person, Text(visitor->GetGreeting()));
    // `common` is this function's own copy, so the caller's answers stay as they were.
    common =
        Before({Option("<color=yellow>兑换中秋物品</color>", MidAutumnEvent::ShowExchange),
                Option("猜今日灯谜", [] { MidAutumnEvent::ShowRiddle(MidAutumnEvent::RiddleChannelNpc); }),
                Option("中秋活动怎么玩？", MidAutumnEvent::ShowIntroduction)},
               common);
  }
  OffDuty(person, common);
}

}  // namespace seaside::talk
