#include "characters/PawnGenData.h"

#include "core/GameDataAssetConfigFile.h"
#include "engine/scene/Fields.h"

namespace seaside {

std::vector<const char*> NamesOf(PawnSeason) { return {"ALWAYS_", "CHIRSTMAS_", "MID_AUTUMN_"}; }

std::shared_ptr<PawnGenData> PawnGenData::Load(const std::string& nameId) {
  const std::string file = "people/" + nameId;
  const Json json = GameDataAssetConfigFile::LoadTextAsset(file);
  std::shared_ptr<PawnGenData> data;
  for (const auto& [kind, values] : json.Members()) {
    if (kind == "PawnGenData") data = std::make_shared<PawnGenData>();
    if (kind == "StaticWorkerData") data = std::make_shared<StaticWorkerData>();
    if (kind == "SalersManData") data = std::make_shared<SalersManData>();
    if (kind == "BusDriverData") data = std::make_shared<BusDriverData>();
    if (!data) throw std::runtime_error(file + ": \"" + kind + "\" is no kind of record");
    FromJson(*data, values, nullptr, file, Unknown::Report);
  }
  if (!data) throw std::runtime_error(file + ": is empty");
  data->_player_name_id = nameId;
  return data;
}

void PawnGenData::Describe(Fields& fields) {
  fields("_player_name", _player_name);
  fields("_isMan", _isMan);
  fields("_useEmoji", _useEmoji);
  fields("_outgoing", _outgoing);
  fields("_power", _power);
  fields("_age", _age);
  fields("popularty", popularty);
  fields("_characterList", _characterList);
  fields("_season", _season);
  fields("_pawnInitPos", _pawnInitPos);
  fields("_isLeft", _isLeft);
  fields("_archiveLoadPos", _archiveLoadPos);
  fields("virtual_house_id", virtual_house_id);
  fields("_has_really_house", _has_really_house);
  fields("_really_house_id", _really_house_id);
  fields("vehilce_id", vehilce_id);
  fields("_loveLandMarks", _loveLandMarks);
  fields("_hasSchedule", _hasSchedule);
  fields("_pawnEquipIdList", _pawnEquipIdList);
  fields("_skin_index", _skin_index);
  fields("_hairCol", _hairCol);
  fields("_speed_ratio", _speed_ratio);
  fields("_walk_type", _walk_type);
  fields("_allCards", _allCards);
  fields("_senseVal", _senseVal);
  fields("_totalActiveCount", _totalActiveCount);
  fields("_fightDialogList", _fightDialogList);
  fields("_promotion_max_price", _promotion_max_price);
  fields("_loveItemList", _loveItemList);
  fields("_loveTagList", _loveTagList);
  fields("_dontfitItemList", _dontfitItemList);
  fields("_dontfitTagList", _dontfitTagList);
  fields("_hateItemList", _hateItemList);
  fields("_hateTagList", _hateTagList);
  fields("_giveBreakfastList", _giveBreakfastList);
  fields("_giveDinnerList", _giveDinnerList);
  fields("_giveOnTheRoad", _giveOnTheRoad);
  fields("_canMarry", _canMarry);
  fields("_canChangeCloth", _canChangeCloth);
}

void StaticWorkerData::Describe(Fields& fields) {
  PawnGenData::Describe(fields);
  fields("_work_place_Id", _work_place_Id);
  fields("_isMainWorker", _isMainWorker);
  fields("_isRandomRound", _isRandomRound);
}

void SalersManData::Describe(Fields& fields) {
  PawnGenData::Describe(fields);
  fields("_featureDialogId", _featureDialogId);
  fields("_timeLocationPairList", _timeLocationPairList);
  fields("_talkList", _talkList);
}

void BusDriverData::Describe(Fields& fields) {
  PawnGenData::Describe(fields);
  fields("_busId", _busId);
  fields("_endStationIsLeft", _endStationIsLeft);
}

}  // namespace seaside
