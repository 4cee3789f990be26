#pragma once
#include "characters/state/PlayerState.h"
#include "dialog/Talk.h"
#include "engine/scene/Object.h"

#include <string_view>

namespace seaside {
class Shop;
}

// The talk menus of single townspeople. Each gets the person and the common options, and puts its own options
// before them, so that leaving is always the last.
namespace seaside::talk {

// ---- Shared functions
Answers Before(Answers own, const Answers& common);
void OffDuty(Person person, Answers options);
// Adds "购买" if the person's shop sells in person; else the same as OffDuty.
void OnDuty(Person person, Answers options);
bool IsOnDuty(Person person);
void SayWorkLine(Person person);    // says this hour's line, unless it was said already
Ref<Shop> ShopOf(Person person);    // none if the shop doesn't sell in person
Answers BuyOptions(Person person);  // "购买", or nothing if the shop doesn't sell in person

// Returns none, and logs an error, if the person has no such role.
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
// Shows everything in the dialogue box.
void AnswerAtCounter(Person person, const Answers& own, const Answers& common);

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

// ---- One file each
void invoke_li_ni_func(Person person, Answers common);   // in CarDealer.cpp
void invoke_litang_func(Person person, Answers common);  // in TownHall.cpp
void invoke_como_func(Person person, Answers common);    // in Apartments.cpp
void invoke_haige_func(Person person, Answers common);   // in DivingClub.cpp

}  // namespace seaside::talk
