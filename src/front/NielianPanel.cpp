/*
 * Lets the player put together a new character and starts the game with it. The selector cells
 * hold indices into lists of ids or colours, and updatePeopleAgent turns them into equipment and
 * tints on the preview figure. A change of gender goes through updateAll, which swaps the lists
 * for hair, clothes and shoes before the figure is rebuilt. Confirm writes the result into
 * ConfigManager, saves it and enters the scene.
 */
#include "front/NielianPanel.h"

#include "characters/equipment/PeopleEquipment.h"
#include "core/ConfigManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Figure.h"
#include "engine/base/Lists.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"
#include "front/CycleSelectCell.h"
#include "front/ShowPawn.h"
#include "front/StartSceneManager.h"
#include "tables/ItemConfig.h"
#include "ui/widgets/GButton.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(NielianPanel);

// The index fits because Offer gives the cell as many options as the list has ids. The list needs
// at least one entry: a cell never has fewer than 1 option, so index 0 of an empty list would make
// at() throw.
const std::string& Chosen(const std::vector<std::string>& ids, const Ref<CycleSelectCell>& cell) {
  return ids.at(static_cast<size_t>(cell->ThisIndex()));
}

}  // namespace

void NielianPanel::Init() {
  // This has to come first, since the calls below fill the options that Init collects. Inactive
  // cells are included because they need their handlers too.
  for (const auto& cell : Host().AllBelow<CycleSelectCell>(Inactive::Include)) cell->Init();
  const GameDataAssetConfigFile& data = TotalGameManager::instance->GamedataAssetConfigFile();
  OfferColors(*_cs_skin_col, data.people_skin_col_list);
  OfferColors(*_cs_hair_col, data.peole_hair_col_list);
  updateAll();
  input_name->SetPlaceholder(GText::GetLocalizeText("名字"));
  input_name->onEndEdit.Set(this, [this](const std::string&) {
    // Editing can also end without Return, for example by a click elsewhere. Then the selection
    // isn't moved.
    if (!input_name->IsReturnDown()) return;
    Ui::instance().Select(btn_confirm->Host());  // the keys go on from there
    Input::instance().Rest();                    // a double press only ends the name
  });

  const auto choose = [this](Ref<GButton> button, bool isMale) {
    // The same action serves the press and the submit. The latter is assigned without an owner,
    // hence the test of the panel.
    const auto act = [panel = Ref<NielianPanel>(this), isMale] {
      if (!panel) return;
      panel->SetIsMale(isMale);
      PlaySound("select");
    };
    button->onPointerDown.Set(this, act);
    button->onSubmit = act;
  };
  choose(btn_female, false);
  choose(btn_male, true);
  btn_confirm->onClick.Set(this, [this] { Confirm(); });
}

void NielianPanel::SetIsMale(bool isMale) {
  _isMale = isMale;
  btn_female->Host().Get<Image>()->SetTint(isMale ? col_unselect : col_select);
  btn_male->Host().Get<Image>()->SetTint(isMale ? col_select : col_unselect);
  updateAll();
}

// Gives the cell one option for each id. The label is the localized word and a number from 1, so
// the third entry ends in 3. With showsCustomNames, an item tagged "custom" shows its own name
// instead.
void NielianPanel::Offer(CycleSelectCell& cell, const Ids& ids, std::string_view word,
                         bool showsCustomNames) {
  cell.SetUseCount(static_cast<int>(ids.size()));
  for (size_t i = 0; i < ids.size(); ++i) {
    const ItemConfig* item = showsCustomNames ? ItemConfig::GetData(ids[i]) : nullptr;
    const bool hasName = item && Contains(item->init_tags, "custom");
    cell.Options()[i]
        ->GetBelow<Label>(Inactive::Include)
        ->SetText(hasName ? GText::GetLocalizeText(item->textName)
                          : GText::GetLocalizeText(word) + std::to_string(i + 1));
  }
}

// Only Init calls this, so a change of gender keeps the chosen skin and hair colours.
void NielianPanel::OfferColors(CycleSelectCell& cell, const std::vector<Color>& colors) {
  cell.SetUseCount(static_cast<int>(colors.size()));
  for (size_t i = 0; i < colors.size(); ++i)
    cell.Options()[i]->GetBelow<Image>(Inactive::Include)->SetTint(colors[i]);
  cell.SetThisIndex(0);
}

void NielianPanel::updateAll() {
  Offer(*_cs_hair_style, _isMale ? _male_hair_id_list : _female_hair_id_list, "头发", !_isMale);
  Offer(*_cs_up_cloth, _isMale ? _male_up_cloth_id_list : _female_up_cloth_id_list, "上衣");
  Offer(*_cs_down_cloth, _isMale ? _male_down_cloth_id_list : _female_down_cloth_id_list, "裤子");
  Offer(*_cs_shoes, _isMale ? _male_shoes_id_list : _female_shoes_id_list, "鞋子");
  // These four lists have just changed with the gender, so an old index would point to an
  // unrelated piece. The face and its decoration have one list for both genders and keep their
  // choice.
  for (const auto& cell : {_cs_hair_style, _cs_up_cloth, _cs_down_cloth, _cs_shoes}) cell->SetThisIndex(0);
  Offer(*_cs_skin_style, _face_id_list, "脸型");
  Offer(*_cs_lianshi, _lianshi_id_list, "脸饰");
  updatePeopleAgent();
}

// Returns null if the object can't be created or has no PeopleEquipment. Such a piece isn't added
// to the list, so it won't be part of the saved outfit either.
Ref<PeopleEquipment> NielianPanel::PutOn(const std::string& id) {
  const Ref<Object> piece = Resources().InstanceObj(id, _mesh_container);
  const Ref<PeopleEquipment> equipment = piece ? piece->Get<PeopleEquipment>() : nullptr;
  if (!equipment) return nullptr;
  equipment->OnEquip(_root, nullptr, /*rareEquip=*/true);
  _now_people_equip_list.push_back(equipment);
  return equipment;
}

// Rebuilds the whole outfit instead of changing single pieces, so it can be called after any
// change, provided that the cells already have their options.
void NielianPanel::updatePeopleAgent() {
  for (const auto& piece : _now_people_equip_list) {
    if (!piece) continue;
    piece->Host().SetActive(false);  // hidden at once, but destroyed only at the end of the frame
    Resources().DestoryInstanceObj(piece);
  }
  _now_people_equip_list.clear();
  // An empty id in this list stands for no decoration. The other lists have no such entry, so
  // their choice is always passed on.
  if (const std::string& decoration = Chosen(_lianshi_id_list, _cs_lianshi); !decoration.empty())
    PutOn(decoration);
  PutOn(Chosen(_face_id_list, _cs_skin_style));
  PutOn(Chosen(_isMale ? _male_hair_id_list : _female_hair_id_list, _cs_hair_style));
  PutOn(Chosen(_isMale ? _male_up_cloth_id_list : _female_up_cloth_id_list, _cs_up_cloth));
  PutOn(Chosen(_isMale ? _male_down_cloth_id_list : _female_down_cloth_id_list, _cs_down_cloth));
  PutOn(Chosen(_isMale ? _male_shoes_id_list : _female_shoes_id_list, _cs_shoes));

  // The tint takes the two indices, not colours; Confirm stores the same ones.
  ShowPawn::Tint(*_people_agent, _cs_skin_col->ThisIndex(), _cs_hair_col->ThisIndex());
  if (_agentAnimator) _agentAnimator->Play("changed");
}

std::vector<std::string> NielianPanel::GetNowEquipments() const {
  std::vector<std::string> ids;
  // The ids are read from the pieces on the figure, not from the cells, so the game starts with
  // what the preview shows. They are in the order in which the pieces were put on, with the
  // decoration first if there is one.
  for (const auto& piece : _now_people_equip_list) ids.push_back(piece->Host().Get<ResourceTag>()->RES_ID);
  return ids;
}

void NielianPanel::Confirm() {
  ConfigManager& config = *ConfigManager::instance;
  config._start_equipments = GetNowEquipments();
  config.skin_col_index = _cs_skin_col->ThisIndex();
  config.hair_col_index = _cs_hair_col->ThisIndex();
  // True stands for male.
  config.gender = _isMale;
  config._player_set_name = Trim(input_name->Text());
  config.CreateArchiveUUID();
  // The choices above have to be in the config by now, and the scene is entered only after they
  // are saved.
  config.SaveGameConfig();
  StartSceneManager::instance->EnterScene();
}

void NielianPanel::OnEnable() {
  // The figure is shown and hidden together with the panel.
  if (_people_agent) _people_agent->Host().SetActive(true);
}

void NielianPanel::OnDisable() {
  if (_people_agent) _people_agent->Host().SetActive(false);
}

void NielianPanel::Describe(Fields& fields) {
  FIELDS(btn_cancel, btn_confirm, input_name, btn_male, btn_female, col_select, col_unselect, _cs_xingzuo,
         _cs_love, _cs_skin_col, _cs_hair_col, _cs_hair_style, _cs_skin_style, _cs_up_cloth, _cs_down_cloth,
         _cs_shoes, _cs_lianshi, _isMale, _male_hair_id_list, _female_hair_id_list, _male_up_cloth_id_list,
         _female_up_cloth_id_list, _male_down_cloth_id_list, _female_down_cloth_id_list, _face_id_list,
         _male_shoes_id_list, _female_shoes_id_list, _lianshi_id_list, _people_agent, _agentAnimator, _root,
         _mesh_container);
}

}  // namespace seaside
