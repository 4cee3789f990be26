// The agent of the apartment house lets and sells the flat on the third floor.
#include "ai/schedules/ScheduleAgent.h"
#include "characters/PawnController.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/menus/Menus.h"
#include "economy/DealManager.h"
#include "homes/HouseState.h"
#include "tasks/PlayerTaskManager.h"
#include "tasks/quests/HouseTasks.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseSceneManager.h"

namespace seaside::talk {

namespace {

constexpr const char* kFlat = "como_room_0";

Ref<HouseState> Flat() { return BaseSceneManager::instance->GetHouse(kFlat); }

void Hire(Person agent, int rent) {
  const int today = Clock().Day();
  PlayerTaskManager::OfPlayer()->AddTask(std::make_shared<HouseHireTask>("house_hire", kFlat, today, rent));
  Say(agent, Stored("como_worker_success_hire"));
}

// Ends the contract of a tenant who buys the flat, but only once it is theirs: else all who are at home there
// would have to leave.
void Buy(Person agent, int) {
  Say(agent, Then(Stored("como_worker_success_buy"), [] {
        PlayerTaskManager& tasks = *PlayerTaskManager::OfPlayer();
        tasks.AddTask(std::make_shared<HouseOwnerTask>("house_own", kFlat));
        for (const std::shared_ptr<PawnTask>& task : tasks.GetTasksByID("house_hire"))
          if (const auto contract = std::dynamic_pointer_cast<HouseHireTask>(task);
              contract && contract->THouse() == Flat())
            contract->InterruptHire();
      }));
}

struct Deal {
  const char *offer, *discount;  // pages
  int defense;                   // the agent's defence in a negotiation
  void (*sign)(Person agent, int price);
};
constexpr Deal kHiring{"como_worker_hire", "como_worker_tanpan_hire_success", 5, Hire};
constexpr Deal kBuying{"como_worker_buy", "como_worker_tanpan_buy_success", 80, Buy};

void Offer(Person agent, const Deal& deal, int price) {
  const auto closeAt = [=](int sum) {
    return [=] {
      if (Money() < sum) return CommonUIUtils::AddQuickMsg(Word("money_dont_enough_0"));
      deal.sign(agent, sum);
      Player()->ChangeMoney(static_cast<float>(-sum));
    };
  };
  const int bargain = Truncate(static_cast<float>(price) * 0.9f);
  InGameManager::instance->DealMgr().CreateCustomDealDialog(
      agent->Controller(), Stored(deal.offer, {price}), deal.defense, closeAt(price),
      [=] {
        // Not costly: whoever has won this price would lose it by reading on.
        Say(agent, Stored(deal.discount, {bargain}),
            {Option(Word("confirm"), closeAt(bargain)), Option(Word("cancel"))});
      },
      [=] { Say(agent, Stored("como_worker_tanpan_failed")); }, /*canBargin=*/true);
}

}  // namespace

void invoke_como_func(Person person, Answers common) {
  if (!IsOnDuty(person)) {
    const auto openMenu = [=] { OffDuty(person, common); };
    if (!HasTask("main_plot_0") || Player()->GetHouseNum() > 0) return openMenu();
    return Say(person, Then(Text(GText::GFormat("看房的事，来COMO公寓的前台找我吧，我{0}上班。",
                                                {person->Host().Get<ScheduleAgent>()->WorkingHoursText()})),
                            openMenu));
  }
  Answers offers;
  if (!HasTask("house_hire") && !HasTask("house_own"))
    offers.push_back(
        Option(Word("hire_house"), [person] { Offer(person, kHiring, Flat()->HouseHirePrice()); }));
  if (!Player()->HasOwnHouse(kFlat))
    offers.push_back(
        Option(Word("buy_house"), [person] { Offer(person, kBuying, Flat()->HouseTotalPrice()); }));
  OnDuty(person, Before(offers, common));
}

}  // namespace seaside::talk
