#pragma once
#include "characters/PawnBuff.h"
#include "engine/base/OrderedMap.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace seaside {

class PawnBuffManager;

// Every kind of buff. Those that saves and pills know by name are also made by id.
class Buffs {
 public:
  using Buff = std::shared_ptr<PawnBuff>;
  using Owner = Ref<PlayerState>;
  using CreateBuffFunc = std::function<Buff(Owner)>;

  static OrderedMap<std::string, CreateBuffFunc> _creatBuffFuncDict;
  static void Init();
  static void RunOnStart();                                      // empties it
  static Buff CreateBuffById(std::string_view id, Owner owner);  // none for an unknown id

  static bool CheckHasBuffHasTag(const PawnBuffManager& buffs, std::string_view tag);

  // Living: what everybody needs, all the time, and what comes of it
  static Buff CreateBaseLifeBuff(Owner owner, int seconds);    // the player
  static Buff CreateAIBaseLifeBuff(Owner owner, int seconds);  // a townsperson
  static Buff CreateHungryBuff(Owner owner);
  static Buff CreateBellyBuff(Owner owner);
  static Buff CreateKaixinBuff(Owner owner);
  static Buff CreateDepressBuff(Owner owner);
  static Buff CreateInjuredBuff(Owner owner);
  static Buff CreateMeiliBuff(Owner owner, int seconds);
  static Buff CreateSleepyBuff(Owner owner);
  static Buff CreateTiredBuff(Owner owner);

  static Buff CreateQingduganmao(Owner owner, int seconds);
  static Buff CreateZhongduganmao(Owner owner, int seconds);
  static Buff CreateJingshenbaomanBuff(Owner owner, int seconds);
  static Buff CreateShenqingqishuang(Owner owner, int seconds);
  static Buff CreateJimo(Owner owner);
  static Buff CreateHunshenfali(Owner owner, int seconds);
  static Buff CreateJingshenhuanghu(Owner owner, int seconds);

  // Food and pills. What a food gives comes bit by bit: "baoshi", "jingli", "kaixin", "blood".
  static Buff CreateEatBuff(Owner owner, int seconds, const OrderedMap<std::string, float>& gains);
  static Buff CreateBaofuWan(Owner owner, int seconds);
  static Buff CreateBiShuiWan(Owner owner, int seconds);

  // What somebody is doing
  static Buff CreatePlayPianoBuff(Owner owner, const std::string& sheet_id);
  static Buff CreatePlayGuitarBuff(Owner owner, const std::string& sheet_id);
  static Buff CreateSleepBuff(Owner owner, int seconds);
  static Buff CreatePaobujiBuff(Owner owner);
  static Buff CreateReadBookBuff(Owner owner, const std::string& book_id);
  static Buff CreateNewDialogBuff(Owner owner, Owner other, int seconds);
};

// The fortunes of a day, chosen after sleep. Others ask whether the player is under one of them.
class DayBuffs {
 public:
  static std::shared_ptr<PawnBuff> CommonCreateDayBuff(Ref<PlayerState> owner,
                                                       const std::string& day_buff_id);
};

}  // namespace seaside
