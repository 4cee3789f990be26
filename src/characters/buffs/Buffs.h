#pragma once
#include "characters/buffs/PawnBuff.h"
#include "engine/base/OrderedMap.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class PawnBuffManager;

// Creates every kind of buff. The kinds that saves and pills name can also be created by id.
class Buffs {
 public:
  using Buff = std::shared_ptr<PawnBuff>;
  using Character = Ref<PlayerState>;
  using CreateBuffFunc = std::function<Buff(Character)>;

  static OrderedMap<std::string, CreateBuffFunc> _creatBuffFuncDict;
  static void Init();
  static void RunOnStart();                                          // clears the list
  static Buff CreateBuffById(std::string_view id, Character owner);  // none if the id is unknown

  static bool CheckHasBuffHasTag(const PawnBuffManager& buffs, std::string_view tag);

  // Daily life: the permanent needs, and their consequences
  static Buff CreateBaseLifeBuff(Character owner, int seconds);    // for the player
  static Buff CreateAIBaseLifeBuff(Character owner, int seconds);  // for a townsperson
  static Buff CreateHungryBuff(Character owner);
  static Buff CreateBellyBuff(Character owner);
  static Buff CreateKaixinBuff(Character owner);
  static Buff CreateDepressBuff(Character owner);
  static Buff CreateInjuredBuff(Character owner);
  static Buff CreateMeiliBuff(Character owner, int seconds);
  static Buff CreateSleepyBuff(Character owner);
  static Buff CreateTiredBuff(Character owner);

  static Buff CreateQingduganmao(Character owner, int seconds);
  static Buff CreateZhongduganmao(Character owner, int seconds);
  static Buff CreateJingshenbaomanBuff(Character owner, int seconds);
  static Buff CreateShenqingqishuang(Character owner, int seconds);
  static Buff CreateJimo(Character owner);
  static Buff CreateHunshenfali(Character owner, int seconds);
  static Buff CreateJingshenhuanghu(Character owner, int seconds);

  // Food and pills. A food's effects come little by little: "baoshi", "jingli", "kaixin", "blood".
  static Buff CreateEatBuff(Character owner, int seconds, const OrderedMap<std::string, float>& gains);
  static Buff CreateBaofuWan(Character owner, int seconds);
  static Buff CreateBiShuiWan(Character owner, int seconds);

  // Activities. Only piano playing uses its buff.
  static Buff CreatePlayPianoBuff(Character owner, const std::string& sheet_id);
  static Buff CreatePlayGuitarBuff(Character owner, const std::string& sheet_id);
  static Buff CreateSleepBuff(Character owner, int seconds);
  static Buff CreatePaobujiBuff(Character owner);
  static Buff CreateReadBookBuff(Character owner, const std::string& book_id);
  static Buff CreateNewDialogBuff(Character owner, Character other, int seconds);
};

// The day's fortune, chosen after sleep. Other rules check whether the player has one of these buffs.
class DayBuffs {
 public:
  static std::shared_ptr<PawnBuff> CommonCreateDayBuff(Ref<PlayerState> owner,
                                                       const std::string& day_buff_id);
};

}  // namespace seaside
