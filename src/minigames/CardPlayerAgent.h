#pragma once
#include "engine/scene/Component.h"

#include <string_view>
#include <vector>

namespace seaside {

class Animator;
class PlayerState;

// A figure that represents a character on the stage of a negotiation, in the same clothes.
class CardPlayerAgent : public Component {
 public:
  void InitFromPlayer(Ref<PlayerState> state);
  void PlayAnimation(std::string_view trigger);
  void ShowEffect(std::string_view templateId);
  void ShowNumber(int change);  // shows a change of sense

  void Describe(Fields& fields) override;

 private:
  void EquipItem(std::string_view itemId);

  std::vector<Ref<Object>> _equipments;
  Ref<Object> _root_base_sprites, _root_bone;
  Ref<Animator> _animator;
};

}  // namespace seaside
