/*
 * Builds buffs by hanging begin, tick and end functions on a PawnBuff. Init fills a table from id
 * to factory, CreateBuffById looks ids up in it, and RunOnStart empties it, so lookups find
 * nothing until Init has run again. Most factories start from Shown, for saved states, or Doing,
 * for activities, and then add their behaviour. Tick functions get the seconds that have passed
 * and mostly scale hourly rates by them. What a buff must remember between calls lives in the
 * captures of its functions.
 */
#include "characters/buffs/Buffs.h"

#include "characters/PawnController.h"
#include "characters/buffs/LivingNeeds.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/audio/BGMManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/DurationEffectManager.h"
#include "core/time/G_Time.h"
#include "core/time/SimpleTimeSection.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "player/tools/HandedItem.h"
#include "tables/ItemConfig.h"
#include "tables/WordConfig.h"
#include "ui/CommonUIUtils.h"

#include <stdexcept>

namespace seaside {

namespace {

using Buff = Buffs::Buff;
using Character = Buffs::Character;

constexpr int kForever = PawnBuff::kForever;
constexpr int kGameDay = 86400;

const std::vector<std::string> kHungryLines = {"肚子好饿啊...", "该吃饭了...", "好饿..."};

const char* const kDayBuffs[] = {
    "bi_zhi_bu_ji_I",          "bi_zhi_bu_ji_II",          "ren_jian_ren_ai_I",      "ren_jian_ren_ai_II",
    "ren_jian_ren_ai_III",     "wu_ren_wen_jin_I",         "wu_ren_wen_jin_II",      "ren_sheng_ding_sheng_I",
    "ren_sheng_ding_sheng_II", "ren_sheng_ding_sheng_III", "ru_bu_fu_chu_I",         "ru_bu_fu_chu_II",
    "cai_yuan_guang_jin_I",    "cai_yuan_guang_jin_II",    "cai_yuan_guang_jin_III", "wu_gu_qian_shou_I",
    "wu_gu_qian_shou_II",      "wu_gu_feng_deng_I",        "wu_gu_feng_deng_II",     "wu_gu_feng_deng_III",
    "dao_mei_kuang_gong_I",    "dao_mei_kuang_gong_II",    "xin_yun_kuang_gong_I",   "xin_yun_kuang_gong_II",
    "xin_yun_kuang_gong_III",  "kong_jun_yi_hao_I",        "kong_jun_yi_hao_II",     "yu_ge_chang_wan_I",
    "yu_ge_chang_wan_II",      "yu_ge_chang_wan_III",      "e_yun_lian_lian_I",      "e_yun_lian_lian_II",
    "tian_jiang_jing_xi_I",    "tian_jiang_jing_xi_II",    "tian_jiang_jing_xi_III"};

// A state that the player sees and that is saved.
Buff Shown(Character owner, int seconds, const std::string& id) {
  // The same id serves as tag and as shown id. Code that removes a buff by its shown id, as the
  // day buffs do, relies on this.
  const Buff buff = PawnBuff::CreateBuff(owner, seconds);
  buff->SetBuffTagList({id});
  buff->SetBuffShow({true, id});
  buff->SetIsArchive(true);
  return buff;
}

// An activity. It ends when the buff is removed.
Buff Doing(Character owner, int seconds, const std::string& tag) {
  const Buff buff = PawnBuff::CreateBuff(owner, seconds);
  buff->SetBuffTagList({tag});
  return buff;
}

// While a time skip is at work, some ticks below do nothing, so no lines, warnings or experience
// pile up.
bool IsInTimeSkip() { return InGameManager::instance->DurationEffectMgr().IsInWork(); }

using Property = ManProperty PlayerState::*;
// Turns an hourly rate into the share for this tick: -30 per hour over 120 seconds takes off 1.
// The property is a pointer to a member, so one function serves energy, fullness, mood and blood.
void Change(PawnBuff& buff, Property property, float perHour, int seconds) {
  (buff.OwningPawn().Get()->*property)
      .AddVal(static_cast<float>(seconds) * perHour / 3600, /*playEffect=*/false, /*playStepEffect=*/true);
}

// Multiplies whole numbers first, so the result is exact.
float Hours(int seconds, int rate) { return static_cast<float>(seconds * rate) / 3600; }

void RemoveBuffs(PawnBuff& buff, const std::string& tag) {
  buff.OwningPawn()->BuffMgr()->RemoveBuffHasTags({tag});
}

Ref<AudioSource> SoundOf(Ref<Component> thing) { return thing ? thing->Host().Get<AudioSource>() : nullptr; }

// Applies what playing an instrument costs and gives. Returns false if the player is too tired or hungry to
// go on.
bool Play(PawnBuff& buff, int seconds) {
  // Costs and experience are booked before the check, so the tick that ends the playing still
  // counts in full.
  Change(buff, &PlayerState::_val_energy, -30, seconds);
  Change(buff, &PlayerState::_val_full, -10, seconds);
  PeopleSkillDataManager::instance->AddGreenExp(Hours(seconds, 50), /*exclude_ratio=*/false);
  return !buff.OwningPawn()->IsInTired() && !buff.OwningPawn()->IsInHungry();
}
void TellWhyItStopped() {
  // Without an entry in the word table the dialog opens with an empty text.
  const WordConfig* word = WordConfig::GetData("hungry_stop_show");
  CommonUIUtils::AddDownDialog("", word ? word->content : "", "", {}, "piano_kill");
}

}  // namespace

OrderedMap<std::string, Buffs::CreateBuffFunc> Buffs::_creatBuffFuncDict;

// Running this twice without RunOnStart in between throws, because the first id is then already
// taken.
void Buffs::Init() {
  const auto add = [](const std::string& id, CreateBuffFunc create) {
    // A repeated id would silently replace another kind of buff, so it stops the start-up instead.
    if (_creatBuffFuncDict.Has(id)) throw std::runtime_error("two kinds of buff are called " + id);
    _creatBuffFuncDict.Set(id, std::move(create));
  };
  // Fits factories that need a duration into the table, whose functions take only the owner.
  // "bao_fu_wan", for one, is bound to 3 * 86400 = 259200 seconds.
  const auto addFor = [&add](const char* id, Buff (*create)(Character, int), int seconds) {
    add(id, [create, seconds](Character owner) { return create(owner, seconds); });
  };
  add("ji_chang_lu_lu", CreateHungryBuff);
  add("du_zi_chen", CreateBellyBuff);
  add("kai_xin", CreateKaixinBuff);
  add("ya_yi", CreateDepressBuff);
  add("shang_hen_lei_lei", CreateInjuredBuff);
  addFor("qing_du_gan_mao", CreateQingduganmao, kForever);
  addFor("zhong_du_gan_mao", CreateZhongduganmao, kForever);
  addFor("jing_shen_bao_man", CreateJingshenbaomanBuff, kForever);
  addFor("shen_qing_qi_shuang", CreateShenqingqishuang, kForever);
  add("ji_mo", CreateJimo);
  addFor("hun_shen_fa_li", CreateHunshenfali, kForever);
  addFor("jing_shen_huang_hu", CreateJingshenhuanghu, kForever);
  add("kun", CreateSleepyBuff);
  addFor("bao_fu_wan", CreateBaofuWan, 3 * kGameDay);
  addFor("bi_shui_wan", CreateBiShuiWan, 2 * kGameDay);
  addFor("mei_li", CreateMeiliBuff, kForever);
  // The id is a string of its own and is captured by value, because the function outlives this
  // loop.
  for (const std::string id : kDayBuffs)
    add(id, [id](Character owner) { return DayBuffs::CommonCreateDayBuff(owner, id); });
}

void Buffs::RunOnStart() { _creatBuffFuncDict.Clear(); }

Buff Buffs::CreateBuffById(std::string_view id, Character owner) {
  // The pointer leads into the table, so it is used at once and not kept.
  const CreateBuffFunc* create = _creatBuffFuncDict.Find(id);
  return create ? (*create)(owner) : nullptr;
}

bool Buffs::CheckHasBuffHasTag(const PawnBuffManager& buffs, std::string_view tag) {
  return buffs.GetHasBuffHasTags(tag);
}

Buff Buffs::CreateBaseLifeBuff(Character owner, int seconds) {
  // Built with Doing, so it has a tag but is neither shown nor marked for saving.
  const Buff buff = Doing(owner, seconds, "base_life");
  buff->func_tick = LivingNeeds::base_life_tick;
  return buff;
}
Buff Buffs::CreateAIBaseLifeBuff(Character owner, int seconds) {
  // Has no tag, unlike the player's version, so it can't be found or removed by one.
  const Buff buff = PawnBuff::CreateBuff(owner, seconds);
  buff->func_tick = LivingNeeds::ai_base_life_tick;
  return buff;
}

Buff Buffs::CreateHungryBuff(Character owner) {
  const Buff buff = Shown(owner, kForever, "ji_chang_lu_lu");
  // The time of the last line is kept inside the function, so each buff counts for itself.
  // Starting from 0, the first line can come as soon as the game time is past 600 seconds.
  buff->func_tick = [lastSaid = 0](PawnBuff& self, int) mutable {
    const int now = GameSeconds();
    if (IsInTimeSkip() || now - lastSaid <= 600) return;
    // Noted before the check for a show, so a line that a show suppresses also uses up its turn,
    // and the next is due more than 600 seconds later.
    lastSaid = now;
    const Ref<PawnController> controller = self.OwningPawn()->Controller();
    if (controller->IsInShow()) return;
    controller->ShowDialogCloud(
        kHungryLines[static_cast<size_t>(Random::Int(0, static_cast<int>(kHungryLines.size())))], 5);
  };
  return buff;
}
Buff Buffs::CreateBellyBuff(Character owner) { return Shown(owner, kForever, "du_zi_chen"); }
Buff Buffs::CreateKaixinBuff(Character owner) {
  const Buff buff = Shown(owner, kForever, "kai_xin");
  // Earns 20 experience per hour, so 180 seconds give 1.
  buff->func_tick = [](PawnBuff&, int seconds) {
    if (!IsInTimeSkip())
      PeopleSkillDataManager::instance->AddGreenExp(Hours(seconds, 20), /*exclude_ratio=*/false);
  };
  return buff;
}
Buff Buffs::CreateDepressBuff(Character owner) { return Shown(owner, kForever, "ya_yi"); }
Buff Buffs::CreateInjuredBuff(Character owner) { return Shown(owner, kForever, "shang_hen_lei_lei"); }
Buff Buffs::CreateTiredBuff(Character owner) { return Shown(owner, kForever, "shen_xin_pi_bei"); }

Buff Buffs::CreateMeiliBuff(Character owner, int seconds) {
  const Buff buff = Shown(owner, seconds, "mei_li");
  // Reads the value when the text is asked for, so the description follows later changes without a
  // new buff.
  buff->func_convertDesc = [owner](const std::string& text) {
    return GText::GFormat(text, {owner->_thisMeili});
  };
  return buff;
}

Buff Buffs::CreateSleepyBuff(Character owner) {
  const Buff buff = Shown(owner, kForever, "kun");
  buff->func_begin = [](PawnBuff& self, int) { self.OwningPawn()->SetIsInSleepy(true); };
  buff->func_end = [](PawnBuff& self, int) { self.OwningPawn()->SetIsInSleepy(false); };
  // Counts seconds since the buff was created, leaving out time skips. The count isn't saved with
  // the buff, so a newly created one starts at 0.
  buff->func_tick = [awake = 0](PawnBuff& self, int seconds) mutable {
    if (IsInTimeSkip()) return;
    awake += seconds;
    // Warns when the sum lands exactly on a multiple of 120. Ticks of 60 seconds warn at 120, 240,
    // 360, 480 and 600.
    if (awake % 120 == 0) {
      CommonUIUtils::AddQuickMsg("<color=red>非常非常困，即将昏睡过去</color>", 3);
      CommonUIUtils::ShowDamageEffect();
    }
    if (awake < 600) return;
    self.OwningPawn()->SetIsInSleepy(false);
    self.OwningPawn()->ChangeBlood(-1000);  // the player faints
    // Comes last, because it removes the very buff whose function is running.
    RemoveBuffs(self, "kun");
  };
  return buff;
}

Buff Buffs::CreateQingduganmao(Character owner, int seconds) {
  const Buff buff = Shown(owner, seconds, "qing_du_gan_mao");
  // A tenth of what running costs is not meant here: 10 energy per hour go, against 30 for
  // "zhong_du_gan_mao" below.
  buff->func_tick = [](PawnBuff& self, int s) { Change(self, &PlayerState::_val_energy, -10, s); };
  return buff;
}
Buff Buffs::CreateZhongduganmao(Character owner, int seconds) {
  const Buff buff = Shown(owner, seconds, "zhong_du_gan_mao");
  buff->func_tick = [](PawnBuff& self, int s) { Change(self, &PlayerState::_val_energy, -30, s); };
  return buff;
}
Buff Buffs::CreateJingshenbaomanBuff(Character owner, int seconds) {
  return Shown(owner, seconds, "jing_shen_bao_man");
}
Buff Buffs::CreateShenqingqishuang(Character owner, int seconds) {
  return Shown(owner, seconds, "shen_qing_qi_shuang");
}
Buff Buffs::CreateJimo(Character owner) { return Shown(owner, kForever, "ji_mo"); }
Buff Buffs::CreateHunshenfali(Character owner, int seconds) {
  return Shown(owner, seconds, "hun_shen_fa_li");
}
Buff Buffs::CreateJingshenhuanghu(Character owner, int seconds) {
  return Shown(owner, seconds, "jing_shen_huang_hu");
}

Buff Buffs::CreateEatBuff(Character owner, int seconds, const OrderedMap<std::string, float>& gains) {
  const Buff buff = PawnBuff::CreateBuff(owner, seconds, gains);
  // Keeps its own copy of the full gains. Shares are taken from these and not from the shrinking
  // rest, so the gain per second stays the same throughout.
  buff->func_tick = [seconds, gains](PawnBuff& self, int passed) {
    // The parameters must hold exactly this map type, or the cast gives null. The map tracks what
    // is still to come.
    auto& rest = *std::any_cast<OrderedMap<std::string, float>>(&self._init_params);
    PlayerState& eater = *self.OwningPawn();
    if (eater.IsPlayer())
      Log::Info(Format("GG TICK EAT : deltaseconds : {0} seconds : {1}", {passed, seconds}));
    for (const auto& [key, value] : gains) {
      // The duration must not be 0. A gain of 30 over 600 seconds gives 3 for a tick of 60, and 27
      // remain.
      const float amount = value * static_cast<float>(passed) / static_cast<float>(seconds);
      // Booked for any key, though only the four names below change the eater.
      rest[key] -= amount;
      if (key == "baoshi") eater._val_full.AddVal(amount, /*playEffect=*/true, /*playStepEffect=*/true);
      if (key == "jingli") eater._val_energy.AddVal(amount, /*playEffect=*/true, /*playStepEffect=*/true);
      if (key == "kaixin") eater.ChangeHappinessVal(amount, /*playEffect=*/true, /*playStepEffect=*/true);
      if (key == "blood") eater._val_blood.AddVal(amount, /*playEffect=*/true, /*playStepEffect=*/true);
    }
  };
  return buff;
}
Buff Buffs::CreateBaofuWan(Character owner, int seconds) {
  const Buff buff = Shown(owner, seconds, "bao_fu_wan");
  // Adds 1000 on each tick, however long the tick was.
  buff->func_tick = [](PawnBuff& self, int) { self.OwningPawn()->_val_full.AddVal(1000); };
  return buff;
}
Buff Buffs::CreateBiShuiWan(Character owner, int seconds) {
  const Buff buff = Shown(owner, seconds, "bi_shui_wan");
  // Refills breath on each tick. LivingNeeds::Breathe also looks for this tag and then uses up
  // neither oxygen nor breath.
  buff->func_tick = [](PawnBuff& self, int) { self.OwningPawn()->_val_lung.AddVal(1000); };
  return buff;
}

Buff Buffs::CreatePlayPianoBuff(Character owner, const std::string& sheet_id) {
  const Buff buff = Doing(owner, kForever, "piano");
  buff->_init_params = sheet_id;
  // Shared by begin and end, so that the sound started is also the one stopped, even if the player
  // no longer holds the same thing by then.
  const auto sound = std::make_shared<Ref<AudioSource>>();
  buff->func_begin = [sound](PawnBuff& self, int) {
    const Ref<PawnController> player = self.OwningPawn()->Controller();
    player->SetSecondPState(SecondPawnState::Piano);
    *sound = SoundOf(player->HoldPeopleItem());
    if (*sound) (*sound)->Play();
  };
  buff->func_tick = [](PawnBuff& self, int seconds) {
    if (Play(self, seconds)) return;
    // Goes through the player's own stop method instead of removing the tag here, as the guitar
    // does.
    self.OwningPawn()->StopPlayPiano();
    TellWhyItStopped();
  };
  buff->func_end = [sound](PawnBuff& self, int) {
    self.OwningPawn()->Controller()->SetSecondPState(SecondPawnState::None);
    if (*sound) (*sound)->Stop();
  };
  return buff;
}

Buff Buffs::CreatePlayGuitarBuff(Character owner, const std::string& sheet_id) {
  const Buff buff = Doing(owner, kForever, "guitar");
  buff->_init_params = sheet_id;
  const auto sound = std::make_shared<Ref<AudioSource>>();
  // One function switches the pose, the guitar flag and the background music both ways, so the end
  // undoes what the beginning set.
  const auto setPlaying = [](PawnBuff& self, bool plays) {
    const Ref<PawnController> player = self.OwningPawn()->Controller();
    player->SetSecondPState(plays ? SecondPawnState::Guitar : SecondPawnState::None);
    player->SetIsInPlayGuitar(plays);
    BGMManager::instance->SetIsInOtherMusicPlaying(plays);
  };
  buff->func_begin = [sound, setPlaying](PawnBuff& self, int) {
    setPlaying(self, true);
    *sound = SoundOf(self.OwningPawn()->Controller()->THandedItem());
    // A guitar without a sound source is still played, only silently.
    if (*sound) (*sound)->Play();
  };
  buff->func_tick = [](PawnBuff& self, int seconds) {
    if (Play(self, seconds)) return;
    RemoveBuffs(self, "guitar");
    TellWhyItStopped();
  };
  buff->func_end = [sound, setPlaying](PawnBuff& self, int) {
    setPlaying(self, false);
    if (*sound) (*sound)->Stop();
  };
  return buff;
}

Buff Buffs::CreateSleepBuff(Character owner, int seconds) {
  const Buff buff = Doing(owner, seconds, "sleep");
  // Sleep is worked off in steps of 1800 seconds. At night such a step gives 10 energy and 2.5
  // each of mood and blood, by day 5 energy only.
  buff->SetPreTickSeconds(1800);
  // The section runs from 21 to 8 across midnight. The clock is read once per tick, and the whole
  // tick counts as night or day accordingly.
  buff->func_tick = [night = SimpleTimeSection(21, 8, /*isSpanDay=*/true)](PawnBuff& self, int s) {
    if (night.CheckIsInSection(Clock().ToSimpleTime())) {
      Change(self, &PlayerState::_val_mood, 5, s);
      Change(self, &PlayerState::_val_blood, 5, s);
      Change(self, &PlayerState::_val_energy, 20, s);
    } else {
      Change(self, &PlayerState::_val_energy, 10, s);
    }
  };
  return buff;
}

Buff Buffs::CreatePaobujiBuff(Character owner) {
  const Buff buff = Doing(owner, kForever, "paobuji");
  // An hour costs 90 energy and 20 fullness and earns 100 experience, so 36 seconds give 1.
  buff->func_tick = [](PawnBuff& self, int s) {
    Change(self, &PlayerState::_val_energy, -90, s);
    Change(self, &PlayerState::_val_full, -20, s);
    PeopleSkillDataManager::instance->AddRedExp(Hours(s, 100), /*exclude_ratio=*/false);
  };
  return buff;
}

Buff Buffs::CreateReadBookBuff(Character owner, const std::string& book_id) {
  const Buff buff = Doing(owner, kForever, "read");
  // Shown under another id than its tag, so it must be removed by "read" and not by the shown id.
  buff->SetBuffShow({true, "ling_wu_shu_ji"});
  buff->_init_params = book_id;
  buff->func_begin = [book_id](PawnBuff& self, int) {
    const Ref<PawnController> reader = self.OwningPawn()->Controller();
    const ItemConfig* book = ItemConfig::GetData(book_id);
    // An unknown book or a missing object leaves the hand as it is, but the reading pose is taken
    // all the same.
    const Ref<Object> object = book ? Resources().InstanceObj(book->HasHandItem) : nullptr;
    if (object) reader->SetRightHandItem(object->Get<HandedItem>());
    reader->SetSecondPState(SecondPawnState::Reading);
  };
  buff->func_end = [](PawnBuff& self, int) {
    const Ref<PawnController> reader = self.OwningPawn()->Controller();
    // Fetched before the hand is emptied, as the reference would be lost otherwise. The hand lets
    // go before the object is destroyed.
    const Ref<HandedItem> book = reader->RightHandItem();
    reader->SetRightHandItem(nullptr);
    Resources().DestoryInstanceObj(book);
    reader->SetSecondPState(SecondPawnState::None);
  };
  return buff;
}

Buff Buffs::CreateNewDialogBuff(Character owner, Character other, int seconds) {
  const Buff buff = Doing(owner, seconds, "dialog");
  // The owner comes first in the pair. Readers must cast to a pair of two characters.
  buff->_init_params = std::pair(owner, other);
  return buff;
}

Buff DayBuffs::CommonCreateDayBuff(Character owner, const std::string& day_buff_id) {
  const Buff buff = Shown(owner, kForever, day_buff_id);
  // The day is fixed when the buff is created, and the first tick on a different day removes it.
  // Created on day 5, it lasts until the first tick of day 6.
  buff->func_tick = [day = Clock().Day()](PawnBuff& self, int) {
    if (Clock().Day() != day) RemoveBuffs(self, self.BuffShow()._showBuffId);
  };
  return buff;
}

}  // namespace seaside
