#pragma once
#include "minigames/Card.h"
#include "ui/UIPanel.h"

#include <array>
#include <functional>
#include <vector>

namespace seaside {

class BeginerGuideUI;
class GButton;
class RandomCardCell;

// A game of luck. Cards are drawn from the player's deck, and their stars must reach a number in each colour.
// The caller sets these numbers and gets the result after the panel has closed.
class RandomExtractCardPanel : public UIPanel {
 public:
  std::vector<int> need_star_val_list, reward_star_val_list;  // the index is the colour
  std::function<void()> onBigSuccess, onSuccess, onFailed;

  void BeginExtract();

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void Deal(RandomCardCell& slot);
  void Judge();
  bool Reaches(const std::vector<int>& stars) const;
  void Leave(std::function<void()> outcome);

  std::vector<Ref<Object>> _need_star_list, _reward_star_list;
  std::vector<Ref<RandomCardCell>> _randomCardCellList;
  Ref<Object> txt_bigSuccess, txt_success, txt_failed;
  Ref<GButton> btn_extract, btn_exit;
  Ref<BeginerGuideUI> _guideUI;
  std::string _clip_card, _clip_success, _clip_failed;

  std::vector<std::shared_ptr<Card>> _pool;
  std::array<int, Card::kColours> _stars{};
};

}  // namespace seaside
