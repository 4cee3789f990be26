/*
 * Turns a character's state into one JSON record and puts it back, for the player as well as for
 * other characters. Saving gathers values from the state itself and from its bags, pawn, tasks and
 * worker. Loading goes through a small reader that deals with each part separately, so a damaged
 * part costs only itself. The order of loading matters: bags are filled before the character is
 * dressed or a book is looked up, and the saved place is tried before the fallback move and the
 * seat. Two last steps run after a delay, through a Sequence.
 */
#include "ai/AIController.h"
#include "characters/Pawn.h"
#include "characters/PawnGenData.h"
#include "characters/PawnManager.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/equipment/EquipOxygenTank.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/save/DataTranslateTool.h"
#include "dialog/FateManager.h"
#include "engine/base/Log.h"
#include "engine/time/Sequence.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/ItemMakeConfigManager.h"
#include "items/bags/BegManager.h"
#include "items/bags/TBeg.h"
#include "items/use/BookReadFinishFuncGroup.h"
#include "minigames/Card.h"
#include "player/PlayerController.h"
#include "social/roles/Worker.h"
#include "tables/CardConfig.h"
#include "tasks/PlayerTaskManager.h"
#include "ui/CommonUIUtils.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>

namespace seaside {

namespace {

using Ids = std::vector<std::string>;

// Owning one of these clothes also makes the hair that goes with them available.
struct HairOfOutfit {
  Ids clothes, hair;
};
// One owned id from the first list is enough to grant the whole second list. The first lists may
// name hair items too: owning just "wave_rock_man_hair" grants both wave_rock styles.
const HairOfOutfit kHairOfOutfits[] = {
    {{"wave_rock_man_jacket", "wave_rock_man_hair", "wave_rock_man_necklace", "wave_rock_man_shoes",
      "wave_rock_man_pants", "wave_rock_man_hat", "wave_rock_woman_jacket", "wave_rock_woman_hair",
      "haircard_wave_rock_man_hair", "haircard_wave_rock_woman_hair", "wave_rock_woman_necklace",
      "wave_rock_woman_shoes", "wave_rock_woman_pants", "wave_rock_woman_hat"},
     {"wave_rock_woman_hair", "wave_rock_man_hair"}},
    {{"sea_breeze_rim_man_jacket", "sea_breeze_rim_man_hair", "sea_breeze_rim_man_necklace",
      "sea_breeze_rim_man_shoes", "sea_breeze_rim_man_pants", "sea_breeze_rim_man_hat",
      "sea_breeze_rim_woman_jacket", "sea_breeze_rim_woman_hair", "sea_breeze_rim_woman_necklace",
      "sea_breeze_rim_woman_shoes", "sea_breeze_rim_woman_pants", "sea_breeze_rim_woman_hat",
      "sea_breeze_rim_woman_ear", "haircard_sea_breeze_rim_man_hair", "haircard_sea_breeze_rim_woman_hair"},
     {"sea_breeze_rim_woman_hair", "sea_breeze_rim_man_hair"}},
    {{"qrmb_outfit", "qrmb_shoes", "qrmb_necklace", "qrmb_glasses"}, {"qrmb_hair"}},
    {{"yymg_cloth", "yymg_hat", "yymg_earring", "yymg_skirt", "yymg_shoes"}, {"yymg_hair"}},
    {{"yylm_cloth", "yylm_glasses"}, {"yylm_hair"}},
    {{"xygtw_hat", "xygtw_dress", "xygtw_shoes"}, {"xygtw_hair"}},
    {{"xygt_cloth", "xygt_hat", "xygt_ear", "xygt_face", "xygt_pants", "xygt_shoes"}, {"xygt_hair"}},
    {{"hyqm_shoes", "hyqm_pants", "hyqm_ear"}, {"hyqm_hair"}},
    {{"suit_blackcat_erhuan", "suit_blackcat_duanqun"}, {"suit_blackcat_hair"}},
    {{"suit_seventh_qun", "suit_seventh_hat"}, {"design_hair_2"}}};

// A loaded game learns again what these books teach, because newer versions have added tools to them.
constexpr const char* kToolBlueprints[] = {"bp_seikou_tool", "bp_sapphire_tool", "bp_ruby_tool"};

// Reads the parts of a record. Broken parts are logged and leave the present value unchanged.
class Reader {
 public:
  // Only references are kept, so the record and the name must outlive the reader. The delayed
  // steps in ArchiveLoad must therefore not capture one.
  Reader(const Json& json, const std::string& name) : _json(json), _name(name) {}

  template <class Call>
  void Try(const char* key, Call call) const {
    // The lookup stands inside the try, so an exception from At is logged like one from the
    // callback. What a callback did before it threw is not undone; callbacks should check first
    // and store last, as LoadCards does.
    try {
      call(_json.At(key));
    } catch (const std::exception& error) {
      Log::Warning("\"" + std::string(key) + "\" in the save of " + _name + " is left out: " + error.what());
    }
  }
  template <class Call>
  void TryIfThere(const char* key, Call call) const {
    // For keys that a record may rightly lack, such as "seat_pos", which is written only for some
    // sitters. Their absence causes no warning.
    if (_json.Has(key)) Try(key, call);
  }
  template <class Call>
  void TryEach(const char* key, Call call) const {
    // The outer Try covers the list as a whole, the inner one a single entry. If the second of
    // three cards is unknown, one warning is logged and the first and third are still loaded. The
    // inner Try looks the key up again only to get its error handling.
    Try(key, [&](const Json& list) {
      for (const Json& entry : list.Items()) Try(key, [&](const Json&) { call(entry); });
    });
  }
  template <class T>
  void operator()(const char* key, T& value) const {
    // Need takes the record and the key itself, so the part that Try found is ignored.
    Try(key, [&](const Json&) { SaveFields::From(_json).Need(key, value); });
  }
  template <class T>
  void IfThere(const char* key, T& value) const {
    if (_json.Has(key)) (*this)(key, value);
  }

 private:
  const Json& _json;
  const std::string& _name;
};

}  // namespace

// The keys must stay the same as those in ArchiveLoad, LoadCards, LoadPlace and LoadMirrors. Some
// parts, such as the cards and vehicles, are written for everyone but read back only for the
// player.
Json PlayerState::ArchiveSave() {
  Json json = Json::MakeObject({{"hair_col", _hairCol},
                                {"skin_index", _skinIndex},
                                {"gender", _gender},
                                {"this_hair_color", DataTranslateTool::ColorToJson(ThisHairColor())}});
  const bool isPlayer = IsPlayer();
  if (isPlayer) {
    // The tank in use holds the current oxygen, so its bag item gets a whole-number copy. This has
    // to happen before the bags are turned into JSON below, or the item would still carry an older
    // value.
    if (const Ref<EquipOxygenTank> tank = GetOxgenEquip(); tank && tank->OwnerBegItem())
      tank->OwnerBegItem()->_lastOxgenVal = tank->_val_oxgen.ThisValInt();
    json["property"] = Json::MakeObject({{"full", _val_full.ToJson()},
                                         {"energy", _val_energy.ToJson()},
                                         {"happy", _val_mood.ToJson()},
                                         {"money", _val_money.ToJson()},
                                         {"blood", _val_blood.ToJson()},
                                         {"lung", _val_lung.ToJson()}});
    json["main_beg"] = _mainBeg->ToJson();
  }
  // The player dresses a partner, too. Whoever was given clothes chooses among them each morning.
  if (isPlayer || IsLover() || inventory.size() > start_equip_id_list.size())
    json["equip_beg"] = _equipBeg->ToJson();
  Json cards = Json::MakeArray(), vehicles = Json::MakeArray(), books = Json::MakeArray();
  for (const auto& card : _playerCardList)
    cards.Push(Json::MakeObject({{"id", card->_cardId},
                                 {"level", card->_starLevel},
                                 {"in_use", card->_inUse},
                                 {"consume", card->_cardConsume},
                                 {"player_uuid", card->_owningPlayerUUID},
                                 {"has_been_unlocked", card->_hasBeenUnlocked}}));
  // Just the id of a vehicle is kept; ArchiveLoad asks PawnManager for the vehicle with that id.
  for (const Ref<VehicleBase>& vehicle : _allVehicles)
    if (vehicle) vehicles.Push(vehicle->_vehilce_uuid);
  for (const auto& [id, book] : _bookRuntimeDataDict)
    books.Push(Json::MakeObject(
        {{"id", id}, {"has_read_finished", book._has_read_finished}, {"this_process", book._this_process}}));
  json["card_list"] = std::move(cards);
  json["vehicle_list"] = std::move(vehicles);
  json["open_card_slot_num"] = _openRandomCardSlotNum;
  json["negotiation"] = _val_negotiation.ToJson();
  json["popularty"] = _val_popularty.ToJson();
  json["total_active_count"] = _totalActiveCount;
  json["sense_val"] = _senseVal;
  json["book_runtime_dict"] = std::move(books);
  if (const Ref<PlayerTaskManager> tasks = Host().Get<PlayerTaskManager>())
    json["task_manager"] = tasks->ArchiveSave();
  // A player in a vehicle is saved at the place the vehicle gives for the position, not at the
  // position itself. For other characters the vehicle is null here, so their own position is
  // saved.
  const Ref<VehicleBase> vehicle = isPlayer ? _controller->TVehicle() : nullptr;
  const Vec3 pos = Host().Position();
  json["world_pos"] = DataTranslateTool::VecToJson(vehicle ? vehicle->PlaceAfterLoad(pos) : pos);
  // The seat's position is saved, not the sitter's, because SeatAgain is given that point on
  // loading. Without this key nobody is seated again.
  if (const Ref<SII_HoldPeople> seat = _controller->HoldPeopleItem(); seat && seat->KeepsSitter(*_controller))
    json["seat_pos"] = DataTranslateTool::VecToJson(seat->Host().Position());
  if (isPlayer && BuffMgr()) json["pawn_buff_manager"] = BuffMgr()->ArchiveSave();
  json["has_land_list"] = DataTranslateTool::StrListToJson(_hasLandIdList);
  json["get_subsidy_month"] = get_subsidy_month;
  // These values live on the pawn, not in this state, so a record made without a pawn lacks them.
  // ArchiveLoad therefore treats them as optional.
  if (const Ref<Pawn> pawn = _controller->OwnerPawn()) {
    json["val_speed_ratio"] = pawn->_val_speedRatio.ToJson();
    json["val_jump_ratio"] = pawn->_val_jumpRatio.ToJson();
    json["tool_speed"] = pawn->ToolSpeed();
    json["attack_ratio"] = pawn->AttackRatio();
  }
  // DescribeSave writes into the same object, so its keys must differ from the ones used here.
  DescribeSave(SaveFields::To(json));
  if (const Ref<Worker> worker = Host().Get<Worker>()) json["worker"] = worker->ArchiveSave();
  json["style_mirror"] = Json::MakeObject({{"day_key", _styleMirrorChallengeDayKey},
                                           {"challenge_id", _styleMirrorChallengeId},
                                           {"used", _styleMirrorChallengeUsed},
                                           {"bonus", _styleMirrorChallengeBonus},
                                           {"match", _styleMirrorLastMatch}});
  json["frost_ice_mirror"] = Json::MakeObject(
      {{"day_key", _frostIceMirrorDayKey}, {"used", _frostIceMirrorUsed}, {"bonus", _frostIceMirrorBonus}});
  json["star_feather_tree_day"] = _starFeatherTreeRealDayKey;
  json["had_made_hair_style"] = DataTranslateTool::StrListToJson(_had_made_hairstyle_list);
  return json;
}

// What nothing else in a load depends on.
void PlayerState::DescribeSave(SaveFields fields) {
  fields("read_skill_val", _readSkillVal);
  fields("last_use_magizine_timestamp", last_use_magizine_timestamp);
  fields("use_madicine_timeStamp", use_madicine_timeStamp);
  fields("use_scroll_timestamp", use_scroll_timestamp);
  // The key and the member are spelled differently. Records hold the key, so renaming it would
  // lose the value in existing saves.
  fields("use_wanhuotong_timestamp", use_wanhuatong_timestamp);
  fields("day_receive_lishi_count", day_receive_lishi_count);
  fields("first_living_house_idx", _firstLivingHouseIdx);
  fields("inventory", inventory);
  fields("cloth_unread", _unreadClothIds);
  fields("today_inventory_count", _today_inventory_count);
  fields("today_change_cloth_count", _today_change_cloth_count);
}

// A key read with a plain read or Try is logged when it is missing; the IfThere forms pass over it
// silently. In both cases the value from before the load stays.
void PlayerState::ArchiveLoad(const Json& json) {
  const Reader read(json, _people_name);
  const bool isPlayer = IsPlayer();
  read("hair_col", _hairCol);
  read("skin_index", _skinIndex);
  read.TryIfThere("this_hair_color",
                  [this](const Json& color) { _thisHairColor = DataTranslateTool::JsonToColor(color); });
  if (isPlayer) {
    read("gender", _gender);
    // The nested reader handles each value separately, so a broken "money" does not cost the
    // player "blood" or "lung".
    read.TryIfThere("property", [this](const Json& properties) {
      const Reader property(properties, _people_name);
      property("full", _val_full);
      property("energy", _val_energy);
      property("happy", _val_mood);
      property("money", _val_money);
      property("blood", _val_blood);
      property("lung", _val_lung);
    });
  }
  read("popularty", _val_popularty);
  // ArchiveSave leaves the equipment bag out for characters who were given nothing. They are not
  // dressed from it here.
  const bool isDressed = isPlayer || json.Has("equip_beg");
  if (isDressed) read.Try("equip_beg", [this](const Json& beg) { _equipBeg->FromJsonData(beg); });
  if (isPlayer) {
    read.Try("main_beg", [this](const Json& beg) { _mainBeg->FromJsonData(beg); });
    LoadCards(json);
    read("negotiation", _val_negotiation);
    read("total_active_count", _totalActiveCount);
    read("sense_val", _senseVal);
  }
  // The result is kept for ReturnFromNowhere, which runs only after the worker has been loaded.
  const bool isInScene = LoadPlace(json);
  read.IfThere("had_made_hair_style", _had_made_hairstyle_list);
  if (isDressed) DressFromEquipBeg();
  if (isPlayer) {
    // Emptied first so that the load replaces the list. An unknown id throws, which TryEach turns
    // into a warning for that entry alone, and an id listed twice adds its vehicle once.
    _allVehicles.clear();
    read.TryEach("vehicle_list", [this](const Json& id) {
      const Ref<VehicleBase> vehicle = PawnManager::instance->GetVehilce(id.AsText());
      if (!vehicle) throw std::runtime_error("there is no vehicle \"" + id.AsText() + "\"");
      if (!HasVehicle(vehicle)) _allVehicles.push_back(vehicle);
    });
    ReGetHouse();
  }
  read("open_card_slot_num", _openRandomCardSlotNum);
  _bookRuntimeDataDict.Clear();
  // All three values are read before Set is called, so an incomplete entry adds no book.
  read.TryEach("book_runtime_dict", [this](const Json& book) {
    const std::string& id = book.At("id").AsText();
    _bookRuntimeDataDict.Set(id,
                             {id, book.At("this_process").AsFloat(), book.At("has_read_finished").AsBool()});
  });
  if (const Ref<PlayerTaskManager> tasks = Host().Get<PlayerTaskManager>())
    read.Try("task_manager", [&](const Json& part) { tasks->ArchiveLoad(part); });
  if (isPlayer && BuffMgr())
    read.Try("pawn_buff_manager", [this](const Json& part) { BuffMgr()->ArchiveLoad(part); });
  read("has_land_list", _hasLandIdList);

  read.IfThere("get_subsidy_month", get_subsidy_month);
  if (const Ref<Pawn> pawn = _controller->OwnerPawn()) {
    read.IfThere("val_speed_ratio", pawn->_val_speedRatio);
    read.IfThere("val_jump_ratio", pawn->_val_jumpRatio);
    read.TryIfThere("tool_speed", [&](const Json& speed) { pawn->SetToolSpeed(speed.AsFloat()); });
    read.TryIfThere("attack_ratio", [&](const Json& ratio) { pawn->SetAttackRatio(ratio.AsFloat()); });
  }
  ArchiveInterface::ArchiveLoad(json);
  if (const Ref<Worker> worker = Host().Get<Worker>())
    read.TryIfThere("worker", [&](const Json& part) { worker->ArchiveLoad(part); });
  // Comes after the worker's load because it may stop the worker and reset its position, which a
  // later load could overwrite.
  ReturnFromNowhere(isInScene);
  if (const Ref<AIController> townsperson = Host().Get<AIController>()) townsperson->SetJustLoaded();
  // Seating follows LoadPlace and ReturnFromNowhere, since either may move the character and so
  // take it off the seat.
  read.TryIfThere("seat_pos", [&](const Json& at) {
    SII_HoldPeople::SeatAgain(_controller, DataTranslateTool::JsonToVec(at));
  });

  // Older saves were made while reading.
  read.TryIfThere("this_book_item_id", [&](const Json& id) {  // sic
    // The book is looked up in the main bag, which must already be filled. Other characters, and a
    // player without the item, start no reading.
    if (const auto place = isPlayer ? _mainBeg->GetBIBItem(id.AsText()) : nullptr) ReadBook(place->item);
  });
  // Which tools are learned depends on reading progress, and the book records have been read by
  // the time this runs.
  Sequence().Wait(0.2f).Call(this, [this] { LearnFromBlueprints(); });
  // Must follow the reading of "has_land_list", which would otherwise replace the list and drop
  // the added land. The CheckHasLand test avoids a second entry.
  if (isPlayer && Story().HasMark("nature_4_finished") && !CheckHasLand("tao_lin_zhu_lin"))
    _hasLandIdList.push_back("tao_lin_zhu_lin");
  LoadMirrors(json);

  // Whichever character is being loaded, the clothes checked and the styles granted are the
  // player's. The callback holds only this Ref and needs neither the record nor the reader.
  const Ref<PlayerState> player = Player();
  Sequence().Wait(0.5f).Call(player, [player] {
    for (const auto& [clothes, styles] : kHairOfOutfits)
      if (InGameManager::instance->BegMgr().PlayerHasAnyItem(clothes, /*includeMain=*/true))
        for (const std::string& style : styles) player->AddHairStyleMade(style);
  });
}

// Replaces the present cards. An entry joins the list only after all its fields were read, so a
// card with a missing field is dropped whole. OwnCard is bypassed: the owner comes from the
// record.
void PlayerState::LoadCards(const Json& json) {
  _playerCardList.clear();
  Reader(json, _people_name).TryEach("card_list", [this](const Json& entry) {
    const auto card = std::make_shared<Card>(entry.At("id").AsText());
    const CardConfig* config = CardConfig::GetData(card->_cardId);
    if (!config) throw std::runtime_error("there is no card \"" + card->_cardId + "\"");
    // Caps the level at what the table allows now: a saved 5 becomes 4 if MaxLevel is 4.
    card->_starLevel = std::min(entry.At("level").AsInt(), config->MaxLevel);
    card->_inUse = entry.At("in_use").AsBool();
    card->_cardConsume = entry.At("consume").AsInt();
    card->_owningPlayerUUID = entry.At("player_uuid").AsInt();
    card->_hasBeenUnlocked = entry.At("has_been_unlocked").AsBool();
    _playerCardList.push_back(card);
  });
}

// Returns false if the saved position lies in no place.
bool PlayerState::LoadPlace(const Json& json) {
  // Stays null if the position cannot be read or no scene contains it; both make the method return
  // false.
  Ref<BaseScene> scene;
  Reader(json, _people_name).Try("world_pos", [&](const Json& saved) {
    const Vec3 pos = DataTranslateTool::JsonToVec(saved);
    scene = BaseSceneManager::instance->GetPointScene(pos);
    if (!scene) return;
    // Starts as the saved position, so there is a usable point even if the search below leaves it
    // as it is.
    Vec2 ground = pos;
    Ref<GroundActiveSpace> space;
    scene->GetPosInGroundActiveSpace(pos, ground, space, 6);
    _controller->SetWorldPosBySetFootPos(ground.x, ground.y + 0.05f);
    // Without this the controller would keep a target from before the move.
    _controller->SetTargetPos(Host().Position());
  });
  // This only informs the player; moving is left to ReturnFromNowhere.
  if (!scene && IsPlayer()) CommonUIUtils::AddQuickMsg("由于地图更改，您被传送至镇中心");
  return bool(scene);
}

void PlayerState::ReturnFromNowhere(bool isInScene) {
  BaseSceneManager& scenes = *BaseSceneManager::instance;
  if (const Ref<AIController> townsperson = Host().Get<AIController>()) {
    const auto& data = townsperson->_pawnGenData;
    // A townsperson stays put only if the saved place was found and its data has _archiveLoadPos
    // set. With a valid place but no such flag it still goes to its initial position; with no data
    // at all nothing is done.
    if (!data || (isInScene && data->_archiveLoadPos)) return;
    // Vehicle and held item are given up before the move, and the worker is stopped before it but
    // told of the new position after it.
    townsperson->CheckAndDownVehicle();
    townsperson->CheckAndUnHoldItem();
    const Ref<Worker> worker = Host().Get<Worker>();
    if (worker) worker->SetRunning(false);
    scenes.DirectSetPawnSceneAndPos(townsperson, data->_pawnInitPos.pos, data->_pawnInitPos.scene_id);
    if (worker) worker->OnResetPos();
  } else if (!isInScene) {
    const Ref<BaseScene> recorded = scenes.GetPawnScene(_controller);
    if (!recorded) return;
    // Looks for an entrance whose other end belongs to the recorded scene and puts the character
    // at that end. If A leads to B and the scene owns B, the arrival is at B. The first match
    // wins; without one the character stays.
    for (const Ref<SceneEntrance>& entrance : scenes.GetAllEntrance()) {
      const Ref<SceneEntrance> target = scenes.GetSceneEntrance(entrance->ToEntranceId());
      if (target && recorded->GetSceneEntrance(target->EntranceId()) == target)
        return scenes.DirectPawnChangeScene(_controller, target);
    }
  }
}

// Only a book with a progress of at least 1 teaches its tools; 0.9 teaches nothing.
void PlayerState::LearnFromBlueprints() {
  for (const char* book : kToolBlueprints)
    if (GetBookProcess(book) >= 1)
      for (const std::string& tool : BookReadFinishFuncGroup::PlansOf(book))
        TotalGameManager::instance->GameDataMgr().ItemMakeConfigMgr().AddPlayerLearnItem(tool);
}

// Unlike the Reader, Get supplies a default for a missing value, so a record without these keys
// resets the fields to day -1, unused and no bonus.
void PlayerState::LoadMirrors(const Json& json) {
  const Json &style = json["style_mirror"], &frost = json["frost_ice_mirror"];
  // Keeps a saved bonus within 0 to 3: 7 becomes 3 and -2 becomes 0.
  const auto bonusOf = [](const Json& mirror) { return std::clamp(mirror.Get("bonus", 0), 0, 3); };
  _styleMirrorChallengeDayKey = style.Get("day_key", -1);
  _styleMirrorChallengeId = style.Get("challenge_id", "");
  _styleMirrorChallengeUsed = style.Get("used", false);
  _styleMirrorChallengeBonus = bonusOf(style);
  _styleMirrorLastMatch = std::clamp(style.Get("match", 0), 0, 3);
  _frostIceMirrorDayKey = frost.Get("day_key", -1);
  _frostIceMirrorUsed = frost.Get("used", false);
  _frostIceMirrorBonus = bonusOf(frost);
  _starFeatherTreeRealDayKey = json.Get("star_feather_tree_day", -1);
  // A bonus counts only if its mirror was used: style used with 2 and frost unused with 3 lend 2.
  // The sum is added to _thisMeili, which must not contain it yet, and 40 becomes 42.
  const int lent = (_styleMirrorChallengeUsed ? _styleMirrorChallengeBonus : 0) +
                   (_frostIceMirrorUsed ? _frostIceMirrorBonus : 0);
  if (lent == 0) return;
  _thisMeili = std::max(_thisMeili + lent, 0);
  RefreshCharmBuff();
}

}  // namespace seaside
