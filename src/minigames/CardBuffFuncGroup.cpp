/*
 * Gives each negotiation buff its behaviour through a table of hooks keyed by buff ID. One hook
 * may alter a fight effect while it is being solved, the other acts on the holder as a round
 * begins. Hooks change the pack or the holder directly, or add new effects to CardFightSystem.
 */
#include "minigames/CardBuffFuncGroup.h"

#include "engine/base/Numbers.h"
#include "minigames/CardFightSystem.h"

#include <map>

namespace seaside {

namespace {

struct Hooks {
  // A null hook means that the buff does nothing at that moment.
  void (*onPack)(CardPlayer& holder, FightEffect& pack) = nullptr;
  void (*onRound)(CardPlayer& holder) = nullptr;
  // What the other side gives for a round would else be over before it acts on the holder's turn or round.
  FightState countsDownIn = FightState::ROLE_BEGINING;
};

void ScaleStrike(FightEffect& pack, bool isConcerned, float factor) {
  // The fraction is cut off: a value of 5 at factor 0.5 becomes 2, not 2.5.
  if (isConcerned && pack.IsStrike())
    pack._change_val_toPlayer = Truncate(static_cast<float>(pack._change_val_toPlayer) * factor);
}

void StrikeBack(CardPlayer& holder, FightEffect& pack) {
  // An effect without a sender has nobody to answer. The value returned is the one the pack holds
  // now, including any scaling by hooks that ran earlier.
  if (pack._toPlayer != &holder || !pack.IsStrike() || !pack._fromPlayer) return;
  CardFightSystem::instance->AddFightEffect(
      {nullptr, *pack._fromPlayer, FightEffectType::BUFF_CHANGE_VAL, pack._change_val_toPlayer});
}

void KeepBuffsOff(CardPlayer& holder, FightEffect& pack) {
  // Only the buff is dropped, whether good or bad; a change of value in the same pack still
  // counts.
  if (pack._toPlayer == &holder) pack._buff_id.clear();
}

void Stumble(CardPlayer& holder) {
  CardFightSystem::instance->AddFightEffect({nullptr, holder, FightEffectType::CHANGE_VAL, -2});
}

// clang-format off
const std::map<std::string_view, Hooks> kHooks = {
    {"yi_zhen_jian_xue", {.onRound = [](CardPlayer& holder) { holder._critRate += 0.2f; }}},
    {"mi_hu",            {.onRound = Stumble, .countsDownIn = FightState::ROUND_BEGINING}},
    {"yu_mei",           {[](CardPlayer& holder, FightEffect& pack) { ScaleStrike(pack, pack._toPlayer == &holder, 1.5f); }}},
    {"kuan_xin",         {[](CardPlayer& holder, FightEffect& pack) { ScaleStrike(pack, pack._toPlayer == &holder, 0.5f); }}},
    {"zi_bei",           {.onPack = [](CardPlayer& holder, FightEffect& pack) { ScaleStrike(pack, pack._fromPlayer == &holder, 0.5f); },
                          .countsDownIn = FightState::ROLE_END}},
    {"bian_cai_wu_ai",   {[](CardPlayer& holder, FightEffect& pack) { ScaleStrike(pack, pack._fromPlayer == &holder, 1.36f); }}},
    {"da_zhi_ruo_yu",    {[](CardPlayer&, FightEffect& pack) { ScaleStrike(pack, true, 0); }}},
    {"xin_wu_suo_zhu",   {KeepBuffsOff}},
    {"gang_jing",        {StrikeBack}},
};
// clang-format on

Hooks HooksOf(std::string_view buffId) {
  // An unknown ID gets empty hooks, so callers needn't ask Has first.
  const auto found = kHooks.find(buffId);
  return found != kHooks.end() ? found->second : Hooks{};
}

}  // namespace

bool CardBuffFuncGroup::Has(std::string_view buffId) { return kHooks.contains(buffId); }

FightState CardBuffFuncGroup::CountsDownIn(std::string_view buffId) { return HooksOf(buffId).countsDownIn; }

void CardBuffFuncGroup::OnSolveFightPack(std::string_view buffId, CardPlayer& holder, FightEffect& pack) {
  if (const auto hook = HooksOf(buffId).onPack) hook(holder, pack);
}

void CardBuffFuncGroup::OnNewState(std::string_view buffId, CardPlayer& holder, FightState state) {
  const auto hook = HooksOf(buffId).onRound;
  // The hook runs as a round begins, even for a buff that counts down in another state.
  if (hook && state == FightState::ROUND_BEGINING) hook(holder);
}

}  // namespace seaside
