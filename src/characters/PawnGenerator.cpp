/*
 * Builds the town's characters from a config list of ids. GenAllPawn loads each id's data, drops
 * people out of season, shifts their places to world coordinates and adds their looks.
 * GenPawnByGenData then instantiates a template below the PawnManager's object, and Fill copies
 * the data into its components. The controller and _allPawnGenDataList share one PawnGenData, so
 * the item preferences that SolveItemInteractData adds later reach the person too. That step finds
 * people through the list, so GenAllPawn has to run first.
 */
#include "characters/PawnGenerator.h"

#include "ai/AIController.h"
#include "ai/schedules/ScheduleAgent.h"
#include "characters/Pawn.h"
#include "characters/PawnGenData.h"
#include "characters/PawnManager.h"
#include "characters/equipment/PeopleEquipment.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "economy/shops/SalesMan.h"
#include "economy/shops/WorkPlace.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "minigames/Card.h"
#include "social/roles/BusDriverWorker.h"
#include "social/roles/SimpleWorker.h"
#include "tables/PeopleLookConfig.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/VehicleBase.h"

#include <charconv>

namespace seaside {

namespace {

REGISTER_COMPONENT(PawnGenerator);

// The two festive seasons count only while their flag is set. A season value not named here yields
// false, which keeps the person out of town.
bool IsInSeason(PawnSeason season) {
  const TotalGameManager& total = *TotalGameManager::instance;
  return season == PawnSeason::ALWAYS_ || (season == PawnSeason::CHIRSTMAS_ && total._is_chirstmas) ||
         (season == PawnSeason::MID_AUTUMN_ && total._is_mid_autumn);
}

// Changes the place itself: x 2 in a scene at x 100 becomes 102. Run it once for each loaded
// place, since a second run would add the offset again. An unknown scene throws, and GenAllPawn
// then leaves the person out.
void ToWorld(ScenePosPair& place) {
  const Ref<BaseScene> scene = BaseSceneManager::instance->GetScene(place.scene_id);
  if (!scene) throw std::runtime_error("there is no place called \"" + place.scene_id + "\"");
  place.pos = place.pos + scene->WorldPos();
}

std::shared_ptr<Card> MakeCard(const std::string& text) {
  // For "fish:3" the colon is at 4, so the card is "fish" and the number is read from index 5.
  // Without a colon the whole text is the name. The card keeps its own star level then, and also
  // when no number follows the colon.
  const size_t colon = text.find(':');
  const auto card = std::make_shared<Card>(text.substr(0, colon));
  if (colon != std::string::npos)
    std::from_chars(text.data() + colon + 1, text.data() + text.size(), card->_starLevel);
  card->_inUse = card->_hasBeenUnlocked = true;
  return card;
}

// Adds the first clothes and colours.
void Dress(PawnGenData& data) {
  // Has to run before Fill, which copies these fields into the PlayerState. A person without a
  // look entry keeps the values that were loaded.
  const PeopleLookConfig* look = PeopleLookConfig::GetData(data._player_name_id);
  if (!look) return;
  data._pawnEquipIdList = look->Clothes;
  data._skin_index = look->SkinIndex;
  data._hairCol = look->HairCol;
}

void GiveGoals(const PawnGenData& data, Object& person) {
  const Ref<GoalAgent> agent =
      data._hasSchedule ? Ref<GoalAgent>(person.Add<ScheduleAgent>()) : person.Add<PeopleGoalAgent>();
  agent->txt_json = "goals/" + data._player_name_id;
}

void GiveRole(const PawnGenData& data, Object& person) {
  // The concrete type of the data picks the role, and other data gets none. The components are
  // fetched, not added, so the template must already carry the matching one.
  if (const auto worker = dynamic_cast<const StaticWorkerData*>(&data)) {
    const Ref<SimpleWorker> role = person.Get<SimpleWorker>();
    role->work_place = BaseSceneManager::instance->GetWorkPlaceById(worker->_work_place_Id);
    role->_isMainWorker = worker->_isMainWorker;
    role->SetIsRandomRound(worker->_isRandomRound);
    if (role->work_place)
      role->work_place->_workerList.push_back(role);
    else
      Log::Error("can't find work place : " + worker->_work_place_Id);
  } else if (const auto seller = dynamic_cast<const SalersManData*>(&data)) {
    const Ref<SalesMan> role = person.Get<SalesMan>();
    role->SetTimeLocationPairList(seller->_timeLocationPairList);
    role->SetTalkList(seller->_talkList);
  } else if (const auto driver = dynamic_cast<const BusDriverData*>(&data)) {
    const Ref<BusDriverWorker> role = person.Get<BusDriverWorker>();
    role->_busId = driver->_busId;
    role->_endStationIsLeft = driver->_endStationIsLeft;
  }
}

}  // namespace

std::vector<std::string> PawnGenerator::AllNameIds() const {
  std::vector<std::string> ids;
  try {
    const Json config = GameDataAssetConfigFile::LoadTextAsset(_pawnGenConfig);
    for (const Json& id : config.At("_allPawnGenDataList").Items()) ids.push_back(id.AsText());
  } catch (const std::exception& error) {
    Log::Error(error.what());
  }
  return ids;
}

void PawnGenerator::GenAllPawn() {
  // Cleared before the test of _isGen, so that with generation off GetPawnGenData finds nobody
  // from an earlier run.
  _allPawnGenDataList.clear();
  if (!_isGen) return;
  for (const std::string& id : AllNameIds()) {
    try {
      const auto data = PawnGenData::Load(id);
      if (!IsInSeason(data->_season)) continue;
      ToWorld(data->_pawnInitPos);
      if (const auto seller = dynamic_cast<SalersManData*>(data.get()))
        for (TimeLocationPair& pair : seller->_timeLocationPairList) ToWorld(pair._scenePosPair);
      Dress(*data);
      GenPawnByGenData(data);
      // Comes last, so that the list holds only people who were really created.
      _allPawnGenDataList.push_back(data);
    } catch (const std::exception& error) {
      Log::Error(id + " is not in town: " + error.what());
    }
  }
}

void PawnGenerator::GenPawnByGenData(std::shared_ptr<PawnGenData> data) {
  const Ref<Object> person =
      Resources().InstanceObj("people_" + data->_player_name_id, PawnManager::instance->Host());
  if (!person) throw std::runtime_error("it has no template");
  // A half-filled person must not stay below the PawnManager's object, where PawnManager::Init
  // would list it. The exception goes on to the caller, so GenAllPawn can log the reason and
  // continue with the next id.
  try {
    Fill(data, *person);
  } catch (...) {
    person->DestroyNow();
    throw;
  }
}

void PawnGenerator::Fill(const std::shared_ptr<PawnGenData>& data, Object& person) {
  const Ref<AIController> controller = person.Get<AIController>();
  controller->_pawnGenData = data;
  GiveGoals(*data, person);

  const Ref<PlayerState> state = controller->Player();
  state->_people_name = data->_player_name;
  state->SetPlayerNameId(data->_player_name_id);
  state->SetGender(data->_isMan);
  state->_useEmoji = data->_useEmoji;
  state->SetOutgoing(data->_outgoing);
  state->SetPower(data->_power);
  state->SetAge(data->_age);
  state->_val_popularty.SetThisVal(static_cast<float>(data->popularty));
  state->_character_list = data->_characterList;
  state->_politeIn = data->_politeIn;
  state->_politeToOthersIn = data->_politeToOthersIn;
  state->SetHairCol(data->_hairCol);
  state->SetSkinIndex(data->_skin_index);

  const Ref<Pawn> pawn = controller->OwnerPawn();
  pawn->SetWalkTypeBlend(data->_walk_type);
  pawn->_val_speedRatio.SetMaxVal(data->_speed_ratio);
  pawn->_val_speedRatio.SetThisVal(data->_speed_ratio);
  // Height scales both axes, girth only the width. With height 1.2 and girth 0.5, a template scale
  // of (1, 1) becomes (0.6, 1.2).
  if (const PeopleLookConfig* look = PeopleLookConfig::GetData(data->_player_name_id)) {
    const Vec2 scale = pawn->TBody()->LocalScale();
    pawn->TBody()->SetLocalScale({scale.x * look->Height * look->Girth, scale.y * look->Height});
  }
  for (const Ref<PeopleEquipment>& equip : person.AllBelow<PeopleEquipment>(Inactive::Include))
    Resources().DestoryInstanceObj(equip);
  state->start_equip_id_list = data->_pawnEquipIdList;

  controller->_set_house_entrance = data->virtual_house_id;
  controller->_has_really_house = data->_has_really_house;
  controller->_really_house_id = data->_really_house_id;
  // An empty id means no vehicle. The vehicle must exist before its owner is created; otherwise
  // the person comes to town without it.
  if (!data->vehilce_id.empty()) {
    if (const Ref<VehicleBase> vehicle = PawnManager::instance->GetVehilce(data->vehilce_id))
      state->AddVehilce(vehicle);
    else
      Log::Error("vehicle id can't find: " + data->vehilce_id);
  }
  const BaseSceneManager& scenes = *BaseSceneManager::instance;
  // An empty list means no preference, so the person gets all landmarks. A list of unknown ids
  // doesn't fall back to that: each is logged and adds nothing.
  if (data->_loveLandMarks.empty()) controller->_loveLandMarks = scenes.AllAILandMarks();
  for (const std::string& landmark : data->_loveLandMarks) {
    if (const Ref<AILandMark> found = scenes.GetAILandMarkById(landmark))
      controller->_loveLandMarks.push_back(found);
    else
      Log::Error("can't find landmark : " + landmark);
  }

  std::vector<std::shared_ptr<Card>> cards;
  for (const std::string& card : data->_allCards) cards.push_back(MakeCard(card));
  state->SetAllPlayeCard(std::move(cards));
  state->SetSenseVal(data->_senseVal);
  state->SetTotalActiveCount(data->_totalActiveCount);
  state->_fightDialogList = data->_fightDialogList;
  state->_promotationMaxPrice = data->_promotion_max_price;

  GiveRole(*data, person);
  // Position and target are the same point, so the new person has no other place to walk to yet.
  person.SetPosition(data->_pawnInitPos.pos);
  controller->SetTargetPos(data->_pawnInitPos.pos);
  controller->SetIsLeft(data->_isLeft);
}

void PawnGenerator::SolveItemInteractData() {
  using Items = std::vector<std::string>;
  static constexpr std::pair<const char*, Items PawnGenData::*> kLists[] = {
      {"like", &PawnGenData::_loveItemList},
      {"dislike", &PawnGenData::_hateItemList},
      {"give_as_breakfast", &PawnGenData::_giveBreakfastList},
      {"give_as_dinner", &PawnGenData::_giveDinnerList},
      {"give_as_gift_on_road", &PawnGenData::_giveOnTheRoad}};
  const std::string& asset = TotalGameManager::instance->GamedataAssetConfigFile()._item_interaction_config;
  // The try block surrounds the whole loop: a broken item ends the reading, but what earlier items
  // added stays.
  try {
    const Json config = GameDataAssetConfigFile::LoadTextAsset(asset);
    for (const Json& item : config.At("item_list").Items()) {
      const std::string& id = item.At("id").AsText();
      Log::Info("Item ID: " + id + ", Name: " + item.Get("name", ""));
      // People without data, such as those out of season, are passed over silently. Ids are
      // appended without a check for duplicates, so a second run on the same data would double
      // them.
      for (const auto& [key, list] : kLists)
        for (const Json& person : item["interactions"][key].Items())
          if (const auto data = GetPawnGenData(person.AsText())) ((*data).*list).push_back(id);
    }
  } catch (const std::exception& error) {
    Log::Error(asset + ": " + error.what());
  }
}

std::shared_ptr<PawnGenData> PawnGenerator::GetPawnGenData(std::string_view nameId) const {
  for (const auto& data : _allPawnGenDataList)
    if (data->_player_name_id == nameId) return data;
  return nullptr;
}

void PawnGenerator::Describe(Fields& fields) { FIELDS(_pawnGenConfig, _isGen); }

}  // namespace seaside
