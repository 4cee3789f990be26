// The menus of townspeople who have work for the player.
#include "ai/schedules/ScheduleAgent.h"
#include "core/GText.h"
#include "core/Game.h"
#include "dialog/FateManager.h"
#include "dialog/menus/Menus.h"
#include "economy/shops/SalesMan.h"
#include "economy/stalls/Traders.h"
#include "front/LinkConfigManager.h"
#include "ui/CommonUIUtils.h"

#include <utility>

namespace seaside::talk {

namespace {

void ShowRidersExchange(Person captain) {
  CommonUIUtils::ShowCommonItemBuyPanel(
      captain->Host().Get<DingWei>()->_allSaleItemList, "骑士兑换", LinkConfigManager::HasLink("knight_coin"),
      "获取专属骑士币",
      [] { LinkConfigManager::AskToOpen("现在参与众筹即可获得专属骑士币，请问是否要前往?", "knight_coin"); });
}

// Shows the first page of a chain. Only the page's own replies lead to the next page, not the common answers.
void Recruit(Person captain, const Page& chain, const Answers& common) {
  const Page first = std::make_shared<FeatureDialog>(*chain);
  if (const Page next = std::exchange(first->_next_dialog, nullptr))
    for (Answer& reply : first->selection_list) reply = Option(reply->content, [=] { Say(captain, next); });
  Say(captain, first, common);
}

// Tells whoever has read her notice, but isn't settled yet, what comes before the job.
void TellWhenSheHires(Person employer) {
  if (Story().HasMark("has_click_blackborad") && !HasTask("gold_00") && !Story().HasMark("gold_00_finished"))
    CommonUIUtils::AddQuickMsg(
        GText::GFormat(Player()->GetHouseNum() > 0 ? "{0}只招熟人介绍来的：先去问问小婉"
                                                   : "{0}只招镇上的住户：先找个住处，再问问小婉",
                       {employer->PeopleName()}),
        5);
}

// Tells whoever comes for the job, sent by that task or by the notice, that it is only offered during work.
void AfterWork(Person employer, std::string_view jobSearch, std::string_view wasAsked,
               const Answers& common) {
  const Ref<ScheduleAgent> day = employer->Host().Get<ScheduleAgent>();
  const bool hasRead = Story().HasMark("has_click_blackborad") && !Story().HasMark(wasAsked);
  if (day && (HasTask(jobSearch) || hasRead))
    CommonUIUtils::AddQuickMsg(
        GText::GFormat("{0}上班时才谈招人的事：{1}", {employer->PeopleName(), day->WorkingHoursText()}), 5);
  OffDuty(employer, common);
}

}  // namespace

void invoke_ding_wei_func(Person person, Answers common) {
  if (!IsOnDuty(person)) return AfterWork(person, "knight_00", "has_knight_isjoin", common);
  const bool wasAsked = Story().HasMark("has_knight_isjoin");
  if (wasAsked && HasTask("delivery_work"))
    Say(person, Stored("ding_wei_work"),
        Before({Option("骑士兑换", [person] { ShowRidersExchange(person); })}, common));
  else
    Recruit(person, Chain(wasAsked ? "knight_0_1" : "knight_0_0"), common);
}

void invoke_fu_meng_func(Person person, Answers common) {
  if (!IsOnDuty(person)) return AfterWork(person, "gold_00", "has_mlr_isjoin", common);
  const auto apply = [person] {
    Say(person, Chain(Story().HasMark("has_mlr_isjoin") ? "gold_0_1" : "gold_0_0"));
  };
  TellWhenSheHires(person);
  if (HasTask("gold_00") && !HasTask("mlr_promotion"))
    common = Before({Wanted(Option("关于销售工作", apply))}, common);
  OnDuty(person, common);
}

void invoke_liu_gong_func(Person person, Answers common) {
  const Ref<Liugong> foreman = person->Host().Get<Liugong>();
  if (!foreman) return OffDuty(person, common);
  Say(person, Text(foreman->GetRandomDialogContent()),
      Before({Option(foreman->GetTodayLaborSelectionText(),
                     [=] { Say(person, Text(foreman->GetTodayLaborTaskContent())); }),
              Option(foreman->GetExchangeSelectionText(), [=] { foreman->ShowExchangePanel(); })},
             common));
}

}  // namespace seaside::talk
