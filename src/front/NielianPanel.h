#pragma once
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Animator;
class CycleSelectCell;
class Figure;
class GButton;
class InputField;
class PeopleEquipment;

// The character creator. A figure beside the panel shows each choice at once.
class NielianPanel : public Component {
 public:
  void Init();

  bool IsMale() const { return _isMale; }
  void SetIsMale(bool isMale);  // also resets clothes and hair

  void updateAll();          // updates the options for the gender
  void updatePeopleAgent();  // updates the figure
  // The ids of the figure's clothes: face decoration if any, face, hair, top, trousers, shoes.
  std::vector<std::string> GetNowEquipments() const;

  void OnEnable() override;
  void OnDisable() override;
  void Describe(Fields& fields) override;

 private:
  using Ids = std::vector<std::string>;
  static void Offer(CycleSelectCell& cell, const Ids& ids, std::string_view word,
                    bool showsCustomNames = false);
  static void OfferColors(CycleSelectCell& cell, const std::vector<Color>& colors);
  Ref<PeopleEquipment> PutOn(const std::string& id);
  void Confirm();

  Ref<GButton> btn_cancel, btn_confirm, btn_male, btn_female;
  Ref<InputField> input_name;  // the name; star sign and love choice have no effect in the game
  Color col_select, col_unselect;
  Ref<CycleSelectCell> _cs_xingzuo, _cs_love;
  Ref<CycleSelectCell> _cs_skin_col, _cs_hair_col, _cs_hair_style, _cs_skin_style, _cs_up_cloth,
      _cs_down_cloth, _cs_shoes, _cs_lianshi;
  bool _isMale = false;

  Ids _male_hair_id_list, _female_hair_id_list, _male_up_cloth_id_list, _female_up_cloth_id_list,
      _male_down_cloth_id_list, _female_down_cloth_id_list, _male_shoes_id_list, _female_shoes_id_list;
  Ids _face_id_list, _lianshi_id_list;  // an empty id means no decoration

  Ref<Figure> _people_agent;
  // Belongs to the object around the figure; plays "changed" after a change of clothes.
  Ref<Animator> _agentAnimator;
  Ref<Object> _root, _mesh_container;  // the figure's skeleton, and the parent of its clothes
  std::vector<Ref<PeopleEquipment>> _now_people_equip_list;
};

}  // namespace seaside
