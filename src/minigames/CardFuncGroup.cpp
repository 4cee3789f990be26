/*
 * Turns a card id into what the card does. Play looks the id up in _cardFuncDict and calls the
 * function found there with a Move, which holds both sides, the level and the card's two numbers.
 * The function acts on hands, buffs and shields directly or queues packs with CardFightSystem,
 * which plays them in the order they were added. A _preSolveEffectFunc attached to a pack puts
 * work off until that pack starts, for cards that depend on the money, energy or actions left at
 * that moment.
 */
#include "minigames/CardFuncGroup.h"

#include "characters/PawnManager.h"
#include "core/Game.h"
#include "engine/base/Random.h"
#include "minigames/CardFightSystem.h"
#include "tables/CardConfig.h"
#include "tables/WordConfig.h"
#include "ui/CommonUIUtils.h"

#include <map>

namespace seaside {

namespace {

using enum FightEffectType;

const std::vector<std::string> debuff_list = {"yu_mei", "zi_bei", "mi_hu"};
const std::vector<std::string> tbuff_list = {"yi_zhen_jian_xue", "xin_wu_suo_zhu", "da_zhi_ruo_yu",
                                             "gang_jing"};
// The comparisons are strict: at exactly 10 there is no bonus yet.
constexpr int kLowSense = 10;

// A card that is being played. The effects that it queues happen later, one after another; everything else
// happens at once.
struct Move {
  CardPlayer &me, &other;
  std::string id;
  int level;
  int x, y;  // the card's two numbers at that level

  FightEffect& Queue(FightEffect pack) const {
    // The id makes the panel play the card when the pack is shown. Packs that go to AddFightEffect
    // directly have none, so a card with a second effect is not shown twice.
    pack.card_id = id;
    return Fight().AddFightEffect(std::move(pack));
  }
  // The sign is turned here: a strike of 4 is a change of -4.
  FightEffect& Strike(int sense) const { return Queue({&me, other, CHANGE_VAL, -sense}); }
  FightEffect& Show() const { return Queue({&me, me, JUST_SHOW, 0}); }
  FightEffect& Shield(int shield) const { return Queue({&me, me, DEFENSE_VAL, shield}); }
  void Buff(CardPlayer& side, const char* buff, int rounds) const {
    Queue({&me, side, INITIVE_ADD_BUFF, rounds, buff});
  }
  static void SideBuff(CardPlayer& side, const std::vector<std::string>& oneOf, int rounds) {
    // The buff is picked now, when the card is played, not when the pack is. Without a giver, the
    // pack skips the changes that the playing side makes to its own packs.
    Fight().AddFightEffect({nullptr, side, PASSITIVE_ADD_BUFF, rounds, Random::OneOf(oneOf)});
  }

  // The number may be negative, which draws nothing: tou_nao_feng_bao with x 5 draws 2 cards on a
  // hand of 3 and none on a hand of 6.
  void Draw(int cards) const { Fight().playerDrawCard(me, cards); }
  void Heal(int sense) const { me.SetBlood(me.Blood() + sense); }
  void Gain(std::string_view buff, int rounds) const { Fight().AddBuffToPlayer(me, buff, rounds); }
  void Tell(const char* word) const {
    CommonUIUtils::PlayerAddQuickMsg(me.PlayerUUID(), WordConfig::GetData(word)->content);
  }
  void Discard(bool red) const {
    // Loops over a copy, because removing cards changes the hand itself.
    for (const std::shared_ptr<Card>& card : CardPlayer::Cards(me.Hand()))
      if ((card->Config().CardColType == Card::kRed) == red)
        Fight().RemoveCardFromPlayer(me, card, /*toAbandon=*/true);
  }
  // Returns the removed buffs.
  std::vector<CardBuff> Cleanse() const {
    std::vector<CardBuff> bad = me.CardBuffList();
    std::erase_if(bad, [](const CardBuff& buff) { return !CardBuff::IsBad(buff._buffId); });
    for (const CardBuff& buff : bad) Fight().RemoveBuffFromPlayer(me, buff._buffId);
    return bad;
  }
};
using M = const Move&;

// ---- Cards that the player pays for with money or strength; the opponent plays them for nothing.

void PayMoney(M m) {
  // Capturing m copies the whole Move, which is needed because the one made in Play is gone by the
  // time the pack starts. The price x is checked at that point, since packs played earlier may
  // have spent money. If it is short, the strike of y drops to 0.
  m.Strike(m.y)._preSolveEffectFunc = [m](FightEffect& pack) {
    if (!m.me.IsPlayer()) return;
    if (Player()->_val_money.ThisVal() >= m.x) return Player()->ChangeMoney(-m.x, /*has_tax=*/true);
    m.Tell("money_dont_enough_card");
    pack._change_val_toPlayer = 0;
  };
}

void PayEnergy(M m) {
  m.Strike(m.y)._preSolveEffectFunc = [m](FightEffect& pack) {
    if (!m.me.IsPlayer()) return;
    if (Player()->_val_energy.ThisVal() >= m.x) return Player()->_val_energy.AddVal(-m.x);
    CommonUIUtils::AddQuickMsg("精力不足");
    pack._change_val_toPlayer = 0;
  };
}

void HealWithEnergy(M m) {
  constexpr float kLeastEnergy = 30;
  // The threshold of 30 is separate from the price: with 29 left nothing is paid or healed, with
  // 30 the player pays x and gains x.
  m.Show()._preSolveEffectFunc = [m](FightEffect&) {
    if (m.me.IsPlayer()) {
      if (Player()->_val_energy.ThisVal() < kLeastEnergy) return m.Tell("energy_dont_enough_card");
      Player()->_val_energy.AddVal(-m.x);
    }
    m.Heal(m.x);
  };
}

// ---- Strikes with a twist

void Lure(M m) {
  m.Strike(m.x);
  // Has no giver, so unlike the strike it cannot become critical.
  Fight().AddFightEffect({nullptr, m.me, CHANGE_VAL, m.y});
}

void Awe(M m) {
  constexpr int kLeast[] = {1, 3, 4}, kMost[] = {5, 8, 11};  // by level
  // The tables hold three levels. At level 2 the strike lies between 3 and 8; x is not its
  // strength here but the rounds of the debuff.
  m.Strike(Random::Int(kLeast[m.level - 1], kMost[m.level - 1] + 1));
  m.SideBuff(m.other, debuff_list, m.x);
}

void Reason(M m) {
  m.Strike(m.x);
  // The second number is in tenths: 3 means a chance of 0.3. The action is given back at once,
  // before the strike plays.
  if (Random::Chance(m.y / 10.f)) ++m.me._thisActionCount;
}

void SpendShield(M m) {
  // The shield must be read before it is cleared: a shield of 7 gives a strike of 7.
  m.Strike(m.me.DefenseVal());
  m.me.SetDefenseVal(0);
}

void Retreat(M m) {
  // Queued before the strike, so the cards that are not red leave the hand first.
  FightEffect& discard = Fight().AddFightEffect({&m.me, m.me, JUST_SHOW, 0});
  discard._preSolveEffectFunc = [m](FightEffect&) { m.Discard(/*red=*/false); };
  m.Strike(m.x);
}

void Babble(M m) {
  // Hits the player of the card directly, past the queue, so it is neither solved nor doubled. The
  // lower strike is halved in whole numbers, 7 to 3.
  m.me.OnFightPack({&m.me, m.me, CHANGE_VAL, -m.x});
  m.Strike(Random::Real() > 0.5f ? m.y : m.y / 2);
}

void GoAllOut(M m) {
  m.Strike(m.x)._preSolveEffectFunc = [m](FightEffect& pack) {
    // Compares the actions left when the pack starts with the turn's total. If some are gone, the
    // strike is halved toward zero, -7 to -3; the remaining actions are used up in both cases.
    if (m.me._thisActionCount < m.me._thisTotalActionCount) pack._change_val_toPlayer /= 2;
    m.me._thisActionCount = 0;
  };
}

void Feint(M m) {
  const float luck = Random::Real();
  // Adds 2, 4 or nothing, with a chance of about a third for each: x 5 strikes for 7, 9 or 5.
  m.Strike(m.x + (luck < 0.33f ? 2 : luck < 0.66f ? 4 : 0));
}

// ---- Hands. A card that finds no room in one is gone for this fight.

void ReadMind(M m) {
  m.Show();
  if (m.other.Hand().empty()) m.Tell("enemy_has_not_card");
  // Stops early when the other hand runs out. The cards move at once, without waiting for the
  // pack.
  for (int i = 0; i < m.x && !m.other.Hand().empty(); ++i) {
    const std::shared_ptr<Card> card = Random::OneOf(m.other.Hand());
    Fight().RemoveCardFromPlayer(m.other, card, /*toAbandon=*/false);
    Fight().AddCardToPlayer(m.me, card);
  }
}

void SwapHands(M m) {
  m.Show();
  // Both hands are copied and emptied before either is filled; otherwise hands of 6 and 5 would
  // run into the limit of nine.
  const CardPlayer::Cards mine = m.me.Hand(), theirs = m.other.Hand();
  for (const std::shared_ptr<Card>& card : theirs)
    Fight().RemoveCardFromPlayer(m.other, card, /*toAbandon=*/false);
  for (const std::shared_ptr<Card>& card : mine)
    Fight().RemoveCardFromPlayer(m.me, card, /*toAbandon=*/false);
  for (const std::shared_ptr<Card>& card : theirs) Fight().AddCardToPlayer(m.me, card);
  for (const std::shared_ptr<Card>& card : mine) Fight().AddCardToPlayer(m.other, card);
}

void Ponder(M m) {
  m.Show()._preSolveEffectFunc = [m](FightEffect&) {
    // An empty hand loses nothing and still draws one card.
    if (!m.me.Hand().empty())
      Fight().RemoveCardFromPlayer(m.me, Random::OneOf(m.me.Hand()), /*toAbandon=*/true);
    m.Draw(1);
  };
}

void FallSilent(M m) {
  m.Show()._preSolveEffectFunc = [m](FightEffect&) {
    m.Discard(/*red=*/true);
    ++m.me._thisActionCount;
  };
}

void Rest(M m) {
  m.Show();
  m.me._nextActionCount += m.x;
  // This is a request, so the turn ends after the pack queued above has played. The opponent's
  // turn is not ended here.
  if (m.me.IsPlayer()) Fight().OnPlayerFinishChooseCard(m.me);
}

// ---- Buffs

void Meditate(M m) {
  m.Show();
  std::vector<std::string> held = debuff_list;
  // Keeps the debuffs that the side really has; one of them is removed, or nothing if there are
  // none.
  std::erase_if(held, [&](const std::string& buff) { return m.me.BuffRounds(buff) == 0; });
  if (!held.empty()) Fight().RemoveBuffFromPlayer(m.me, Random::OneOf(held));
}

void ThinkPositive(M m) {
  m.Show();
  std::vector<std::string> good = tbuff_list;
  // Shuffling and then walking the list gives a different good buff for each bad one, with the
  // same rounds. The list must be at least as long as the number of bad buffs held, or at()
  // throws.
  Random::Shuffle(good);
  size_t next = 0;
  for (const CardBuff& buff : m.Cleanse()) m.Gain(good.at(next++), buff._lastRound);
}

// A buff that both have goes to the opponent, with the rounds of both.
void SwapBuffs(M m) {
  const auto handOver = [](const std::vector<CardBuff>& buffs, CardPlayer& from, CardPlayer& to) {
    for (const CardBuff& buff : buffs) {
      // Read anew, because in the second pass the side may already have received the same buff: 2
      // rounds of its own and 3 received go over as 5.
      const int rounds = from.BuffRounds(buff._buffId);
      Fight().RemoveBuffFromPlayer(from, buff._buffId);
      Fight().AddBuffToPlayer(to, buff._buffId, rounds);
    }
  };
  // Copied before the first pass, so that buffs just received are not handed back unless the side
  // had them too.
  const std::vector<CardBuff> mine = m.me.CardBuffList();
  handOver(m.other.CardBuffList(), m.other, m.me);
  handOver(mine, m.me, m.other);
}

void BecomeOne(M m) {
  // The gain is fixed when the card is played: at 45 of 60 it is 15, even if the sense changes
  // before the pack plays.
  m.Queue({nullptr, m.me, CHANGE_VAL, m.me.MaxBlood() - m.me.Blood()});
  m.Cleanse();
  m.Gain("da_zhi_ruo_yu", 2);
}

void Strike(M m) { m.Strike(m.x); }

// clang-format off
const std::map<std::string_view, void (*)(M)> _cardFuncDict = {
    // Red
    {"shui_fu", Strike}, {"blah", Strike}, {"zui_pao", Strike}, {"hu_you", Strike}, {"kou_ruo_xuan_he", Strike},
    {"hun_shen_xie_shu", Strike}, {"kou_tu_fen_fang", Strike},
    {"gang",                [](M m) { m.Show(); m.Gain("gang_jing", m.x); }},
    {"yi_zhen_jian_xue",    [](M m) { m.Show(); m.Gain("yi_zhen_jian_xue", m.x); }},
    {"die_die_bu_xiu",      [](M m) { m.Strike(m.x + (m.other.Blood() < kLowSense ? m.y : 0)); }},
    {"bei_shui_yi_bian",    [](M m) { m.Strike(m.x + (m.me.Blood() < kLowSense ? m.y : 0)); }},
    {"yu_chu_jing_ren",     [](M m) { m.Strike(m.x + (m.me._use_cardType_num_arr[Card::kRed] == 1 ? m.y : 0)); }},
    {"xiong_you_cheng_zhu", [](M m) { m.Strike(m.x + m.me.GetCardCount()); }},
    {"yu_bian_yu_yong",     [](M m) { m.Strike(2); m.Draw(1); }},
    {"zhi_ji_xin_ling",     [](M m) { m.Strike(m.x)._isIgnoreDefense = true; }},
    {"chao_neng_li", PayMoney}, {"gan_neng_li", PayEnergy}, {"you_pian", Lure}, {"bu_nu_zi_wei", Awe},
    {"you_li_you_ju", Reason}, {"hou_ji_bo_fa", SpendShield}, {"yi_tui_wei_jin", Retreat},
    {"hu_yan_luan_yu", Babble}, {"jie_li_yi_bian", GoAllOut}, {"sheng_dong_ji_xi", Feint},
    // Blue
    {"huai_yi",           [](M m) { m.Shield(m.x); }},
    {"ling_gan",          [](M m) { m.Show(); m.Draw(m.x); }},
    {"tou_nao_feng_bao",  [](M m) { m.Show(); m.Draw(m.x - m.me.GetCardCount()); }},
    {"da_zhi_ruo_yu",     [](M m) { m.Buff(m.me, "da_zhi_ruo_yu", m.x); }},
    {"ning_jing",         [](M m) { m.Show(); m.Heal(m.x); }},
    {"shen_si_shu_lv",    [](M m) { m.Show(); m.Heal(m.x); m.Draw(m.y); }},
    {"xin_kuan_ti_pang",  [](M m) { m.me.SetDefenseVal(m.me.DefenseVal() + m.x); m.Buff(m.me, "kuan_xin", m.y); }},
    {"dan_ding_zi_ruo",   [](M m) { m.Shield(m.x)._preSolveEffectFunc = [m](FightEffect&) { m.Draw(1); }; }},
    {"fu_pan",            [](M m) { m.Shield(0)._preSolveEffectFunc = [m](FightEffect&) { m.me.SetDefenseVal(2 * m.me.DefenseVal()); }; }},
    {"du_xin_shu", ReadMind}, {"huan_wei_si_kao", SwapHands}, {"xiu_xi", Rest}, {"dan_jing_jie_lv", HealWithEnergy},
    {"si_suo", Ponder},
    // Purple
    {"hua_yan_qiao_yu", [](M m) { m.Buff(m.other, "yu_mei", m.x); }},
    {"se_you",          [](M m) { m.Buff(m.other, "mi_hu", m.x); }},
    {"wu_ru",           [](M m) { m.Buff(m.other, "zi_bei", m.x); }},
    {"cai_hong_pi",     [](M m) { m.Strike(m.x); m.SideBuff(m.other, tbuff_list, 2); }},
    {"pua",             [](M m) { m.Strike(m.x); m.SideBuff(m.other, debuff_list, m.y); }},
    {"tian",            [](M m) { m.Strike(m.x); m.SideBuff(m.me, debuff_list, m.y); }},
    // Green
    {"se_ji_shi_kong", [](M m) { m.Show(); m.Cleanse(); m.Gain("xin_wu_suo_zhu", m.x); }},
    {"tan_cheng",      [](M m) { m.Show(); m.me.SetDefenseVal(0); m.other.SetDefenseVal(0); }},
    {"zhi_yu", FallSilent}, {"ming_xiang", Meditate}, {"zheng_xiang_si_kao", ThinkPositive},
    {"xin_ling_gou_tong", SwapBuffs}, {"tian_ren_he_yi", BecomeOne},
};
// clang-format on

}  // namespace

// Play throws for an unknown id, so an id that may lack a function should be asked about here
// first.
bool CardFuncGroup::Has(std::string_view cardId) { return _cardFuncDict.contains(cardId); }

void CardFuncGroup::Play(CardPlayer& side, const Card& card) {
  const CardConfig& config = card.Config();
  const int level = std::clamp(card._starLevel, 1, config.MaxLevel);
  // The list holds x for levels 1 to 3, then y for the same levels: level 2 reads entries 1 and 4.
  // A missing entry counts as 0.
  const auto number = [&](size_t index) { return index < config.ValList.size() ? config.ValList[index] : 0; };
  _cardFuncDict.at(card._cardId)(
      {side, Fight().GetOtherPlayer(side), card._cardId, level, number(level - 1), number(level + 2)});
}

}  // namespace seaside
