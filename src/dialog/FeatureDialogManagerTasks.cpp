// Hands in finished tasks when the player talks to the person that they are for.
#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/G_Time.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/PawnDialogManager.h"
#include "dialog/PeopleDialogGenerator.h"
#include "dialog/Talk.h"
#include "economy/JobTasks.h"
#include "tasks/PawnTask.h"
#include "tasks/PlayerTaskManager.h"

namespace seaside {

namespace {

using namespace talk;

struct Step {
  std::string_view person, task, chain;
};
// HandInStep takes the first row in which both person and task fit. The chain has to be written
// out since it doesn't follow from the task: gold_0 opens gold_1, but breed_1 opens breed_1. A
// finished task without a row opens nothing.
constexpr Step kSteps[] = {{"xiao_wan", "main_plot_0", "main_plot_1"},
                           {"ding_wei", "knight_0", "knight_1"},
                           {"ding_wei", "knight_2", "knight_3"},
                           {"ding_wei", "knight_4", "knight_5"},
                           {"ding_wei", "knight_5", "knight_6"},
                           {"fu_meng", "gold_0", "gold_1"},
                           {"fu_meng", "gold_1", "gold_2"},
                           {"fu_meng", "gold_2", "gold_3"},
                           {"fu_meng", "gold_3", "gold_4"},
                           {"fu_meng", "gold_4", "gold_5"},
                           {"fu_meng", "gold_5", "gold_6"},
                           {"fu_da_jiang", "gold_6", "gold_7"},
                           {"tao_lin", "nature_0", "nature_1"},
                           {"tao_lin", "nature_1", "nature_2"},
                           {"tao_lin", "nature_2", "nature_3"},
                           {"tao_lin", "nature_3", "nature_4"},
                           {"tao_lin", "nature_4", "nature_5"},
                           {"hai_ge", "wave_0", "wave_1"},
                           {"hai_ge", "wave_1", "wave_2"},
                           {"hai_ge", "wave_2", "wave_3"},
                           {"liu_fang", "breed_1", "breed_1"},
                           {"liu_fang", "breed_2", "breed_2"}};

// Finishes all the orders for this person that are ready and answers them with one page, so three
// orders need one talk. Returns null if none was ready, and the caller then looks for a story
// step.
Page HandInDeliveries(std::string_view nameId) {
  bool isAny = false, isQuick = false;
  for (const std::shared_ptr<PawnTask>& task :
       PlayerTaskManager::OfPlayer()->GetTasksByID("delivery_order")) {
    const auto order = std::dynamic_pointer_cast<DelevaryOrderTask>(task);
    if (!order || order->IsOver() || !order->CanBeFinshed() || order->TargetPlayerNameId() != nameId)
      continue;
    isAny = true;
    // With TaskSeconds() at 600, a LastSeconds() of 301 is quick and 300 is not. One quick order
    // is enough to choose the quick page for them all.
    isQuick = isQuick || order->TaskSeconds() * 0.5 < order->LastSeconds();
    order->OnFinishDelevery();
  }
  return isAny ? Stored(isQuick ? "finish_delevery_order_quick" : "finish_delevery_order_slow") : nullptr;
}

Page HandInStep(std::string_view nameId) {
  const std::shared_ptr<PawnTask> task = PlayerTaskManager::OfPlayer()->GetFinishedTaskByTargetNameId(nameId);
  // This chain needs no finished task, just the first mark. A finished task goes first, and the
  // chain then waits for a later talk.
  if (!task && nameId == "xiao_wan" && Story().HasMark("mainplot_tobeach_finished") &&
      !Story().HasMark("has_got_job_task")) {
    // Without this mark the same chain would open again at the next talk.
    Story().AddMark("has_got_job_task");
    return Chain("main_plot_2");
  }
  for (const Step& step : kSteps)
    if (task && step.person == nameId && step.task == task->TaskID()) return Chain(step.chain);
  return nullptr;
}

// After the talk Xiaowan takes the player to the sunset.
bool IsTooLateForTalk(std::string_view nameId) {
  // At 17:59 the talk can still begin; from 18:00 until midnight it is put off.
  constexpr int kSunIsDown = 18;
  const auto task = PlayerTaskManager::OfPlayer()->GetFinishedTaskByTargetNameId(nameId);
  return task && task->TaskID() == "main_plot_0" && Clock().Hour() >= kSunIsDown;
}

void HandInDivingOffers(Person haige) {
  constexpr int kKinds = 10;
  const Ref<PlayerTaskManager> tasks = PlayerTaskManager::OfPlayer();
  bool isAny = false;
  for (int kind = 0; kind < kKinds; ++kind)
    for (const std::shared_ptr<PawnTask>& task : tasks->GetTasksByID(Format("diving_{0}", {kind})))
      if (task->CanBeFinshed() && !task->IsOver()) {
        // Each order is settled before the next is checked. With 4 fish in the bag and two orders
        // for 3 each, both would pass if all were checked first.
        task->SetTStatus(TaskStatus::SUCCESS);
        tasks->TickTask();  // takes its goods, which the next order may have counted, too
        isAny = true;
      }
  if (isAny) Say(haige, Line("on_finished_diving_task", haige));
}

}  // namespace

// Returns true only if a page was opened. False can also follow a spoken line: the request to come
// back tomorrow, or the line about diving orders.
bool FeatureDialogManager::CheckAndInvokeFinishTask(std::string_view playerNameId) {
  const Person person = PawnManager::instance->GetPlayerByPeopleNameId(playerNameId);
  if (!person) return false;
  // Deliveries go first. If they give a page, the story step isn't looked at and waits for another
  // talk.
  Page page = HandInDeliveries(playerNameId);
  // This has to come before HandInStep, which would open the chain of main_plot_0 at any hour.
  if (!page && IsTooLateForTalk(playerNameId)) {
    Say(person, Text("哎呀，太阳已经下班啦！明天傍晚六点前来找我，带你去个好地方。"));
    return false;
  }
  // The page is set inside the condition, so a stranger becomes known through a story step, not
  // through a delivery.
  if (!page && (page = HandInStep(playerNameId)) && PeopleDialogGenerator::IsStranger(person))
    PeopleDialogGenerator::GetToKnow(person);
  if (!page) {
    if (playerNameId == "hai_ge") HandInDivingOffers(person);
    return false;
  }
  InGameManager::instance->PawnDialogMgr().OnMainPlayerInvokeDialog(person);
  Say(person, page);
  return true;
}

}  // namespace seaside
