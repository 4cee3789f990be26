/*
 * Counts how many pieces of a suit the player wears and switches charm bonuses on and off to
 * match. OnUpdatePlayerSuit finds the suit, changes its count and lets UpdateSuitEffect compare
 * the place of each effect in the list with that count. SetIsInEffecting acts on real changes
 * alone, so repeated updates don't add a bonus twice.
 */
#include "player/growth/SuitDataManager.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "engine/base/Lists.h"
#include "player/PlayerController.h"

#include <algorithm>

namespace seaside {

class SuitDataManager::SuitEffect_Meili : public SuitEffect {
 public:
  explicit SuitEffect_Meili(int changeVal) : _changeVal(changeVal) {}
  std::string GetEffectTxt() const override {
    return GText::GFormat("魅力值{0}", {(_changeVal > 0 ? "+" : "") + std::to_string(_changeVal)});
  }

 private:
  static void Change(int charm) {
    PlayerState& player = *Player();
    player._thisMeili += charm;
    player.RefreshCharmBuff();
  }
  void DoEffect() override { Change(_changeVal); }
  // Undoing adds the negated amount, so _changeVal must stay the same while the effect is on.
  void UndoEffect() override { Change(-_changeVal); }

  int _changeVal;
};

void SuitDataManager::SuitEffect::SetIsInEffecting(bool isInEffect) {
  if (std::exchange(_isInEffecting, isInEffect) == isInEffect) return;
  if (isInEffect)
    DoEffect();
  else
    UndoEffect();
}

void SuitDataManager::Suit::UpdateSuitEffect() {
  // The entries below the count are all on, so bonuses add up: four pieces of the first suit give
  // 1 + 2 + 4 = 7, and taking one off undoes the 4.
  for (size_t i = 0; i < _effect_list.size(); ++i)
    if (_effect_list[i]) _effect_list[i]->SetIsInEffecting(static_cast<int>(i) < _this_suit_number);
}

void SuitDataManager::Init() {
  _all_suit_list.clear();
  AddCharmSuit(
      "猫猫套装",
      {"suit_blackcat_hair", "suit_blackcat_shangyi", "suit_blackcat_duanqun", "suit_blackcat_erhuan"},
      {1, 2, 4});
  AddCharmSuit("seventh套装", {"design_hair_2", "suit_seventh_qun", "suit_seventh_hat"}, {1, 3});
  AddCharmSuit("桂影青衿", {"gyqj_hair", "gyqj_cloth", "gyqj_shoes"}, {0, 2});
  AddCharmSuit("月兔桂裳", {"ytgs_hair", "ytgs_cloth", "ytgs_earring", "ytgs_shoes"}, {0, 0, 2});
  AddCharmSuit("蓝潮漫游",
               {"blue_tide_hair", "blue_tide_cloth", "blue_tide_pants", "blue_tide_shoes",
                "blue_tide_earring", "blue_tide_necklace"},
               {1, 0, 0, 0, 1});
  AddCharmSuit("绒兔甜梦",
               {"plush_rabbit_hair", "plush_rabbit_hat", "plush_rabbit_outfit", "plush_rabbit_shoes"},
               {1, 0, 1});
  AddCharmSuit("蜜糖小熊", {"honey_bear_hair", "honey_bear_hat", "honey_bear_outfit", "honey_bear_shoes"},
               {1, 0, 1});
  AddCharmSuit("暮夜公爵", {"dusk_duke_hair", "dusk_duke_outfit", "dusk_duke_shoes"}, {1, 1});
}

void SuitDataManager::AddCharmSuit(std::string suitName, std::vector<std::string> resIdList,
                                   const std::vector<int>& charmSteps) {
  // The leading null stands for one piece, which has no bonus. A step of 0 also becomes null, to
  // keep the later places right: {0, 0, 2} gives 2 charm at four pieces and none before.
  const auto suit = std::make_shared<Suit>(Suit{std::move(suitName), std::move(resIdList), {nullptr}});
  for (const int step : charmSteps)
    suit->_effect_list.push_back(step == 0 ? nullptr : std::make_shared<SuitEffect_Meili>(step));
  _all_suit_list.push_back(suit);
}

std::shared_ptr<SuitDataManager::Suit> SuitDataManager::GetSuit(std::string_view resId) const {
  // A piece listed in two suits would count for the first one only.
  for (const std::shared_ptr<Suit>& suit : _all_suit_list)
    if (Contains(suit->_res_id_list, resId)) return suit;
  return nullptr;
}

void SuitDataManager::OnUpdatePlayerSuit(std::string_view resId, bool isEquip) {
  const std::shared_ptr<Suit> suit = GetSuit(resId);
  if (!suit) return;
  // Just a number is kept, so a piece must be reported once when put on and once when taken off.
  suit->_this_suit_number += isEquip ? 1 : -1;
  suit->UpdateSuitEffect();
}

}  // namespace seaside
