#pragma once
#include "characters/state/PlayerState.h"
#include "dialog/Talk.h"
#include "engine/scene/Object.h"

#include <string_view>

namespace seaside {
class Shop;
}

// The talk menus of single townspeople. Each gets the person and the options that everybody has, and puts its
// own before these, so that leaving stays the last.
namespace seaside::talk {

// ---- What they share
Answers Before(Answers own, const Answers& common);
void OffDuty(Person person, Answers options);
void OnDuty(Person person, Answers options);  // with "购买" where the shop sells in person; else OffDuty
bool IsOnDuty(Person person);
void SayWorkLine(Person person);    // the one of this hour, unless it was said already
Ref<Shop> ShopOf(Person person);    // only one that sells in person
Answers BuyOptions(Person person);  // "购买" there, else none

// None, and an error in the log, when the person has no such role.
void ReportMissingRole(Person person, std::string_view role);
template <class Role>
Ref<Role> RoleOf(Person person, std::string_view role = "simple worker") {
  const Ref<Role> found = person->Host().Get<Role>();
  if (!found) ReportMissingRole(person, role);
  return found;
}

// ---- Counters.cpp
void invoke_counter_func(Person person, Answers common);
void invoke_liu_fang_func(Person person, Answers common);
void invoke_tangyuxin_func(Person person, Answers common);
void invoke_fu_yue_func(Person person, Answers common);
void invoke_yiyuan_func(Person person, Answers common);
void invoke_lihaiqiang_func(Person person, Answers common);
void invoke_a_qiang_func(Person person, Answers common);
void AnswerAtCounter(Person person, const Answers& own, const Answers& common);  // all in the dialogue box

// ---- Traders.cpp
void invoke_stall_saler_func(Person person, Answers common);
void invoke_taofuyao(Person person, Answers common);
void invoke_yizhichen_func(Person person, Answers common);
void invoke_travel_saler_func(Person person, Answers common);
void invoke_chirstmas_man_func(Person person, Answers common);
void invoke_midautumn_tuantuan_func(Person person, Answers common);

// ---- Employers.cpp
void invoke_ding_wei_func(Person person, Answers common);
void invoke_fu_meng_func(Person person, Answers common);
void invoke_liu_gong_func(Person person, Answers common);

// ---- A file each
void invoke_li_ni_func(Person person, Answers common);   // CarDealer
void invoke_litang_func(Person person, Answers common);  // TownHall
void invoke_como_func(Person person, Answers common);    // Apartments
void invoke_haige_func(Person person, Answers common);   // DivingClub

}  // namespace seaside::talk
