/*
 * Finds the menu of a townsperson by name id and starts the talk in which it is shown. A talk is
 * first announced to the dialogue manager of the pawns; then a stranger who is off duty introduces
 * himself, while the others get their menu at once. The common options travel along as a parameter
 * until a builder takes them. Gifts go another way: their handler says one line, chosen by the
 * value of the gift, and passes no options on.
 */
#include "dialog/PeopleDialogGenerator.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/PawnDialogManager.h"
#include "dialog/UnknownDialog.h"
#include "dialog/menus/Menus.h"
#include "engine/base/Log.h"
#include "social/SocialManager.h"
#include "social/roles/Worker.h"
#include "tasks/PawnTask.h"
#include "tasks/PlayerTaskManager.h"

#include <algorithm>

namespace seaside {

namespace {

using namespace talk;

// The builder is a plain function pointer, so that the table can be constexpr. It turns into a
// std::function when the lookup returns it.
struct Menu {
  std::string_view nameId;
  void (*builder)(Person, Answers);
};
// Searched from the top by exact match, so the spelling of an id must be the one in the character
// data, and the first row would win if an id stood here twice. Several people can share a builder,
// as tang_hai and sun_yan_fan do.
constexpr Menu kMenus[] = {{"wang_yin", invoke_como_func},
                           {"ding_wei", invoke_ding_wei_func},
                           {"xiao_wan", OnDuty},
                           {"gu_xin_ran", invoke_litang_func},
                           {"li_yi", OnDuty},
                           {"liu_fang", invoke_liu_fang_func},
                           {"liu_gong", invoke_liu_gong_func},
                           {"huang_xiao_tao", OnDuty},
                           {"tang_hai", invoke_counter_func},
                           {"sun_yan_fan", invoke_counter_func},
                           {"tang_yu_xin", invoke_tangyuxin_func},
                           {"fu_xing", OnDuty},
                           {"li_ni", invoke_li_ni_func},
                           {"yang_yu_juan", OnDuty},
                           {"li_hai_qiang", invoke_lihaiqiang_func},
                           {"fu_yue", invoke_fu_yue_func},
                           {"gao_yong", invoke_yiyuan_func},
                           {"fu_meng", invoke_fu_meng_func},
                           {"a_qiang", invoke_a_qiang_func},
                           {"gao_zhen_zhang", OffDuty},
                           {"fu_da_jiang", OffDuty},
                           {"ding_wu", OnDuty},
                           {"ding_bu_er", OffDuty},
                           {"tao_fu_yao", invoke_taofuyao},
                           {"hai_ge", invoke_haige_func},
                           {"tao_lin", OffDuty},
                           {"yi_zhi_chen", invoke_yizhichen_func},
                           {"liu_bao_shan", invoke_stall_saler_func},
                           {"liu_bao_hai", invoke_stall_saler_func},
                           {"liu_lao_nong", invoke_stall_saler_func},
                           {"wu_lan_pin", invoke_stall_saler_func},
                           {"huang_huo_zhu", invoke_stall_saler_func},
                           {"sun_zhao_yun", OffDuty},
                           {"sun_zhao_hai", OffDuty},
                           {"hu_jiao_wang_guan", OffDuty},
                           {"lin_ke", OffDuty},
                           {"xiao_qian", OffDuty},
                           {"travel_saler", invoke_travel_saler_func},
                           {"chirstmas_man", invoke_chirstmas_man_func},
                           {"midautumn_tuantuan", invoke_midautumn_tuantuan_func}};

// Whether a task sends the player to that person, to whom there is more to say than a name.
bool IsSentTo(Person person) {
  // This task counts as long as the player has it in the list. Neither its target nor IsOver is
  // asked, unlike for the tasks below.
  if (person->PlayerNameId() == "wang_yin" && HasTask("main_plot_0")) return true;  // who lets the flats
  const auto& tasks = PlayerTaskManager::OfPlayer()->AllTasks();
  return std::ranges::any_of(tasks, [&](const PlayerTaskManager::Task& task) {
    // A task that is over can still be in the list, and must not bring up the menu again.
    return !task->IsOver() && task->TargetPlayerNameId() == person->PlayerNameId();
  });
}

}  // namespace

// Without a relation record the answer is false, so such a person goes straight to the menu and
// gets no introduction.
bool PeopleDialogGenerator::IsStranger(Person person) {
  const auto relation = Social().GetPlayerFetter(person->PlayerNameId(), Player()->PlayerNameId());
  return relation && !relation->_is_know;
}

// Has no guard of its own: a second call would ask for the 20 friendliness and 5 popularity again,
// so ask IsStranger first. The role hears of it before the relation is marked as known.
void PeopleDialogGenerator::GetToKnow(Person person) {
  constexpr int kFriendly = 20, kPopularity = 5;
  if (const Ref<Worker> role = person->Host().Get<Worker>()) role->OnFirstKnown();
  Social().SetKnow(Player()->PlayerNameId(), person->PlayerNameId());
  Social().AddFriendly(*person, kFriendly);
  Player()->ChangePopularty(kPopularity);
}

PeopleDialogGenerator::OnInvokePeopleDialogFunc PeopleDialogGenerator::GetPeopleDialogInvokeFunc(
    std::string_view nameId) {
  for (const Menu& menu : kMenus)
    if (menu.nameId == nameId) return menu.builder;
  // A miss gives an empty function, which InvokeNormalInteractDialog accepts: its openMenu then
  // does nothing.
  Log::Warning("dialog generator can't found : " + std::string(nameId));
  return nullptr;
}

void PeopleDialogGenerator::InvokeNormalInteractDialog(const OnInvokePeopleDialogFunc& builder, Person person,
                                                       Answers common) {
  // Comes before the choice between menu and introduction, so that the camera, the facing and the
  // input lock of the talk hold for both.
  InGameManager::instance->PawnDialogMgr().OnMainPlayerInvokeDialog(person);
  // Keeps copies of the builder, the person and the options, because it may run long after this
  // function has returned, when the last page of an introduction closes.
  const auto openMenu = [=, common = std::move(common)] {
    if (builder) builder(person, common);
  };
  // A stranger on duty serves the player like anybody else and remains a stranger here, because
  // GetToKnow is skipped.
  if (!IsStranger(person) || IsOnDuty(person)) return openMenu();
  GetToKnow(person);
  // A person's own introduction comes first, then the general line for strangers. Both can be
  // missing, and Last reads its page without a test, hence the check before it. The menu hangs on
  // the last page, so a long introduction is read to its end before the menu opens.
  Page introduction = UnknownDialog::IntroductionOf(person->PlayerNameId());
  if (!introduction) introduction = Line("reply_unknown", person);
  if (introduction && IsSentTo(person)) Then(Last(introduction), openMenu);
  Say(person, introduction);
}

// The person given here isn't used. The answer comes from whoever is passed to the returned
// function, which keeps just the value of the gift.
PeopleDialogGenerator::OnInvokePeopleDialogFunc PeopleDialogGenerator::GetPeopleReceiveGiftInvokeFunc(
    Person, int loveGift) {
  return [loveGift](Person person, Answers) { invoke_receive_gift_func(person, loveGift); };
}

// Values outside the scale count as bad: 0, 3 and -1 all lead to reply_gift_bad.
void PeopleDialogGenerator::invoke_receive_gift_func(Person person, int loveGift) {
  Say(person, Line(loveGift == 2   ? "reply_gift_good"
                   : loveGift == 1 ? "reply_gift_normal"
                                   : "reply_gift_bad",
                   person));
}

void PeopleDialogGenerator::invoke_not_working_func(Person person, Answers common) {
  OffDuty(person, std::move(common));
}

void PeopleDialogGenerator::invoke_simple_worker_func(Person person, Answers common) {
  OnDuty(person, std::move(common));
}

}  // namespace seaside
