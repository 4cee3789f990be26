#pragma once
#include "economy/shops/SalesMan.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class Fields;
enum class LanguageType;

enum class PawnSeason { ALWAYS_, CHIRSTMAS_, MID_AUTUMN_ };
std::vector<const char*> NamesOf(PawnSeason);

// The data from which a townsperson is created at the start of each game, and what the townsperson likes.
// PeopleLookConfig has the looks.
struct PawnGenData {
  virtual ~PawnGenData() = default;
  // Reads a new record from content/texts/people/ID.json. Throws if that is impossible.
  static std::shared_ptr<PawnGenData> Load(const std::string& nameId);

  std::string _player_name, _player_name_id;
  bool _isMan = true, _useEmoji = false;
  float _outgoing = 0.5f, _power = 0.5f, _age = 0.5f;
  int popularty = 0;
  std::vector<std::string> _characterList;      // character traits
  std::vector<LanguageType> _politeIn;          // the languages in which the person speaks politely
  std::vector<LanguageType> _politeToOthersIn;  // the same, but not to a lover
  PawnSeason _season = PawnSeason::ALWAYS_;     // visitors come only for a festival

  // Where the townsperson starts and returns to; in the file, relative to the place's root.
  ScenePosPair _pawnInitPos;
  bool _isLeft = false;          // the facing there
  bool _archiveLoadPos = true;   // loading a game restores the saved position
  std::string virtual_house_id;  // the front door of the home
  bool _has_really_house = false;
  std::string _really_house_id;
  std::string vehilce_id;
  std::vector<std::string> _loveLandMarks;
  bool _hasSchedule = true;  // if false, the townsperson has goals with priorities instead

  std::vector<std::string> _pawnEquipIdList;
  int _skin_index = 0, _hairCol = 0;
  float _speed_ratio = 1, _walk_type = 0.667f;

  std::vector<std::string> _allCards;  // for example "shui_fu", or "shui_fu:2" for two stars
  int _senseVal = 16, _totalActiveCount = 3;
  std::vector<std::string> _fightDialogList;
  int _promotion_max_price = 200;  // the most spent at once on the player's goods

  // Items and kinds of items. Those in content/texts/presents.json are added.
  std::vector<std::string> _loveItemList, _loveTagList, _dontfitItemList, _dontfitTagList, _hateItemList,
      _hateTagList, _giveBreakfastList, _giveDinnerList, _giveOnTheRoad;
  bool _canMarry = false, _canChangeCloth = false;

  virtual void Describe(Fields& fields);
};

// For townspeople with a place to work.
struct StaticWorkerData : PawnGenData {
  std::string _work_place_Id;
  bool _isMainWorker = false, _isRandomRound = true;
  void Describe(Fields& fields) override;
};

// For townspeople who sell at changing places.
struct SalersManData : PawnGenData {
  std::string _featureDialogId;
  std::vector<TimeLocationPair> _timeLocationPairList;
  std::vector<std::string> _talkList;
  void Describe(Fields& fields) override;
};

struct BusDriverData : PawnGenData {
  std::string _busId;
  bool _endStationIsLeft = true;
  void Describe(Fields& fields) override;
};

}  // namespace seaside
