/*
 * Turns one townsperson's JSON file into a record of the right struct. The file's top-level key
 * selects the struct, whose virtual Describe lists the fields that can be filled from the values
 * under that key. Derived records list the base fields first and then their own, so the shared
 * ones are written down once. Load throws instead of returning null.
 */
#include "characters/PawnGenData.h"

#include "core/GameDataAssetConfigFile.h"
#include "core/PlayerStaticConfig.h"
#include "engine/scene/Fields.h"

namespace seaside {

std::vector<const char*> NamesOf(PawnSeason) { return {"ALWAYS_", "CHIRSTMAS_", "MID_AUTUMN_"}; }

std::shared_ptr<PawnGenData> PawnGenData::Load(const std::string& nameId) {
  const std::string file = "people/" + nameId;
  const Json json = GameDataAssetConfigFile::LoadTextAsset(file);
  std::shared_ptr<PawnGenData> data;
  for (const auto& [kind, values] : json.Members()) {
    // The struct is created before its values are read, because its dynamic type decides which
    // Describe applies: {"BusDriverData": {"_busId": "x"}} yields a BusDriverData, whose _busId a
    // plain PawnGenData doesn't list.
    if (kind == "PawnGenData") data = std::make_shared<PawnGenData>();
    if (kind == "StaticWorkerData") data = std::make_shared<StaticWorkerData>();
    if (kind == "SalersManData") data = std::make_shared<SalersManData>();
    if (kind == "BusDriverData") data = std::make_shared<BusDriverData>();
    if (!data) throw std::runtime_error(file + ": \"" + kind + "\" is no kind of record");
    FromJson(*data, values, nullptr, file, Unknown::Report);
  }
  if (!data) throw std::runtime_error(file + ": is empty");
  // FIELDS leaves the id out, so it is taken from the name of the file.
  data->_player_name_id = nameId;
  return data;
}

void PawnGenData::Describe(Fields& fields) {
  FIELDS(_player_name, _isMan, _useEmoji, _outgoing, _power, _age, popularty, _characterList, _politeIn,
         _politeToOthersIn, _season, _pawnInitPos, _isLeft, _archiveLoadPos, virtual_house_id,
         _has_really_house, _really_house_id, vehilce_id, _loveLandMarks, _hasSchedule, _pawnEquipIdList,
         _skin_index, _hairCol, _speed_ratio, _walk_type, _allCards, _senseVal, _totalActiveCount,
         _fightDialogList, _promotion_max_price, _loveItemList, _loveTagList, _dontfitItemList,
         _dontfitTagList, _hateItemList, _hateTagList, _giveBreakfastList, _giveDinnerList, _giveOnTheRoad,
         _canMarry, _canChangeCloth);
}

void StaticWorkerData::Describe(Fields& fields) {
  PawnGenData::Describe(fields);
  FIELDS(_work_place_Id, _isMainWorker, _isRandomRound);
}

void SalersManData::Describe(Fields& fields) {
  PawnGenData::Describe(fields);
  FIELDS(_featureDialogId, _timeLocationPairList, _talkList);
}

void BusDriverData::Describe(Fields& fields) {
  PawnGenData::Describe(fields);
  FIELDS(_busId, _endStationIsLeft);
}

}  // namespace seaside
