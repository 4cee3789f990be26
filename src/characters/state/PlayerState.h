#pragma once
#include "characters/state/ManProperty.h"
#include "core/save/ArchiveInterface.h"
#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "items/use/RuntimeBookReadData.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class AH_Message;
class BegItem;
class Card;
class HouseState;
class PawnBuffManager;
class PawnController;
class EquipOxygenTank;
class PeopleEquipment;
class SceneInteractItem;
class TBeg;
class VehicleBase;
enum class EquipType;
enum class LanguageType;
struct ScenePosPair;

enum class NearestEmojiType { NORMAL, HAPPY, SHY, ANGRY, SO_ANGRY };

// The state of one character, the player or a townsperson: identity, needs, clothes, belongings and
// knowledge.
class PlayerState : public Component, public ArchiveInterface {
 public:
  // ---- Identity
  std::string _people_name;     // in Simplified Chinese; also the key of the translation
  std::string _player_name_id;  // for example "gao_yong"
  Ref<PawnController> _controller;
  bool _gender = false;    // true: male
  bool _useEmoji = false;  // the dialogue box shows the character's face
  float _outgoing = 0.5f, _power = 0.5f, _age = 0.5f;
  std::vector<std::string> _character_list;     // character traits
  std::vector<LanguageType> _politeIn;          // the languages in which the person speaks politely
  std::vector<LanguageType> _politeToOthersIn;  // the same, but not to a lover
  NearestEmojiType _nearestEmojiType = NearestEmojiType::NORMAL;

  // The number that identifies the character in saves. It is calculated from the name, so it is the same in
  // every run. Valid after `Init`.
  int UUID() const { return _uuid; }
  void SetUUID(int uuid) { _uuid = uuid; }
  static int HashOfName(std::string_view name);
  std::string GetUniqueId() const { return std::to_string(_uuid); }
  Ref<PawnController> Controller() const { return _controller; }
  std::string PeopleName() const;                       // the name in the player's language
  std::string InOwnWords(std::string_view line) const;  // a line in that language, as this person says it
  void SetPeopleName(std::string name) { _people_name = std::move(name); }
  const std::string& PlayerNameId() const { return _player_name_id; }
  void SetPlayerNameId(std::string id) { _player_name_id = std::move(id); }
  bool Gender() const { return _gender; }
  void SetGender(bool isMan) { _gender = isMan; }
  float Outgoing() const { return _outgoing; }
  void SetOutgoing(float value) { _outgoing = value; }
  float Power() const { return _power; }
  void SetPower(float value) { _power = value; }
  float Age() const { return _age; }
  void SetAge(float value) { _age = value; }
  bool IsPlayer() const;
  bool IsLover() const;  // whether this is the player's partner

  // Called once at the start of a game, before the save is loaded.
  void Init();

  // ---- Needs and condition
  Ref<PawnBuffManager> BuffMgr() const;  // none for figures in the background
  ManProperty _val_full{0, 100, 80, "full"}, _val_energy{0, 100, 100, "energy"},
      _val_mood{0, 100, 70, "mood"}, _val_blood{0, 100, 100, "blood"}, _val_lung{0, 100, 100, "lung"},
      _val_money{0, 9999999, 1000}, _val_negotiation{0, 99999, 0}, _val_popularty{-99999, 99999, 0};

  void ChangeMoney(float val, bool has_tax = false);
  void ChangePopularty(float val);
  void ChangeBlood(float changeVal);  // the player faints if no health is left
  void ChangeHappinessVal(float changeVal, bool playEffect = false, bool playStepEffect = false) {
    _val_mood.AddVal(changeVal, playEffect, playStepEffect);
  }
  bool BuyItem(const std::shared_ptr<BegItem>& item, int number, int setMoney);

  // The energy that tools use. Gloves reduce it.
  void AddToolPropertyCostRatio(float ratio) { _toolPropertyCostRatio *= ratio; }
  void RemoveToolPropertyCostRatio(float ratio);
  void ConsumeToolProperty(ManProperty& property, float costVal, bool playEffect = false,
                           bool playStepEffect = false);

  bool IsInHungry() const { return _isInHungry; }
  bool IsInTired() const { return _isInTired; }
  bool IsInSleepy() const { return _isInSleepy; }
  bool IsInAsphyxia() const { return _isinAsphyxia; }  // out of breath
  void SetIsInHungry(bool value) { SetAbnormal(_isInHungry, value); }
  void SetIsInTired(bool value) { SetAbnormal(_isInTired, value); }
  void SetIsInSleepy(bool value) { SetAbnormal(_isInSleepy, value); }
  void SetIsInAsphyxia(bool value) { SetAbnormal(_isinAsphyxia, value); }
  bool IsInAbnormalState() const { return _isInHungry || _isInTired || _isInSleepy || _isinAsphyxia; }
  void UpdateAbnormalState();  // a weak character walks bent
  bool IsInRun() const { return _isInRun; }
  void SetIsInRun(bool value) { _isInRun = value; }
  bool IsInPlusRun() const { return _isInPlusRun; }  // whether the character sprints
  void SetIsInPlusRun(bool value) { _isInPlusRun = value; }
  bool IsInDialog() const { return _isInDialog; }
  void SetIsInDialog(bool value) { _isInDialog = value; }

  // Changes by clothes and vehicles
  float _deleteAttackRatio = 0;  // reduces the damage of attacks by this share
  float _toolPropertyCostRatio = 1;
  float _tempAddSpeedRatio = 0;     // for swimming
  float _ratio_jiche_maxspeed = 1;  // for vehicles

  // Numbers that float up from the player. Changes of the same property within a moment are added up.
  void AddPawnWordEffect(std::string_view propertyId, int changeval);

  // ---- Belongings
  std::shared_ptr<TBeg> MainBeg() const { return _mainBeg; }
  void SetMainBeg(std::shared_ptr<TBeg> beg) { _mainBeg = std::move(beg); }
  std::shared_ptr<TBeg> EquipBeg() const { return _equipBeg; }
  void SetEquipBeg(std::shared_ptr<TBeg> beg) { _equipBeg = std::move(beg); }
  // Called by the items.
  void OnAddBegItem(const BegItem& item);
  void OnRemoveBegItem(const BegItem&) {}
  float AccUseMoney() const { return _accUseMoney; }
  void SetAccUseMoney(float value) { _accUseMoney = value; }
  float AccGetMoney() const { return _accGetMoney; }
  void SetAccGetMoney(float value) { _accGetMoney = value; }
  float MonthAccAddMoney() const { return _month_acc_add_money; }

  int GetInteractItemCount() const { return static_cast<int>(_interactSceneItems.size()); }
  Ref<SceneInteractItem> GetInteractItem(int index) const {
    return _interactSceneItems.at(static_cast<size_t>(index));
  }
  void AddInteractItem(Ref<SceneInteractItem> item);
  void RemoveInteractItem(Ref<SceneInteractItem> item);

  // ---- Clothes, hair and skin
  std::vector<std::string> start_equip_id_list;
  std::vector<std::string> inventory;  // the clothes that the character owns, or once had
  int _today_inventory_count = 0, _today_change_cloth_count = 0;

  void InitEquipments();
  void EquipThing(int indexInMainBeg);
  // Puts a piece on. The piece that it replaces goes to the slot from which the new one came.
  bool EquipThing(const std::shared_ptr<BegItem>& bitem, std::shared_ptr<TBeg> frombeg = nullptr,
                  int from_beg_idx = -1);
  void UnEquipThing(Ref<PeopleEquipment> equip, std::shared_ptr<TBeg> to_beg = nullptr,
                    int from_beg_idx = -1);
  void UnEquipThing(const std::shared_ptr<BegItem>& begitem);
  std::vector<Ref<PeopleEquipment>> EquipmentList() const { return _current_equipment_list; }
  Ref<PeopleEquipment> GetEquipment(EquipType type) const;
  Ref<PeopleEquipment> GetEquipment(std::string_view itemid) const;  // the piece whose id contains `itemid`
  std::vector<Ref<PeopleEquipment>> GetEquipments(const std::vector<EquipType>& types) const;
  bool GetHasEquip(std::string_view id) const;
  Ref<EquipOxygenTank> GetOxgenEquip() const;
  bool HasOxygen() const;

  // For baths and ceremonies
  void TempHideCloth() { ShowCloth(false); }
  void TempShowCloth() { ShowCloth(true); }
  void TempHideClothAndEquip(std::string_view equipId);
  void TempShowClothAndRemoveTempEquip();
  bool IsInTempEquip() const;

  int HairCol() const { return _hairCol; }
  void SetHairCol(int index) { _hairCol = index; }
  Color ThisHairColor() const;  // the character's own colour, or that of the palette
  void SetThisHairColor(Color color) { _thisHairColor = color; }
  Color ThisSkinColor() const;
  int SkinIndex() const { return _skinIndex; }
  void SetSkinIndex(int index) { _skinIndex = index; }
  void UpdateBodyColors();

  bool IsClothMarkedNew(std::string_view clothId) const;
  void MarkClothAsNew(std::string_view clothId);
  void MarkClothAsViewed(std::string_view clothId);
  // For the catalogue, which also counts what was sold or given away.
  void RememberCloth(const BegItem& item);
  void AddHairStyleMade(std::string_view hair_id);
  bool HasHairStyleMade(std::string_view hair_id) const;

  // ---- Houses, vehicles and lands
  void ReGetHouse();  // updates the list of the character's houses
  Ref<HouseState> GetHouse(int index) const { return _allHouse.at(static_cast<size_t>(index)); }
  int GetHouseNum() const { return static_cast<int>(_allHouse.size()); }
  const std::vector<Ref<HouseState>>& AllHouse() const { return _allHouse; }
  bool GetHasHouse(Ref<HouseState> house) const;
  bool HasOwnHouse(std::string_view house_id) const;  // bought, not rented
  ScenePosPair FirstHousePos() const;
  Ref<HouseState> FirstLivingHouse();
  void SetFirstLivingHouse(Ref<HouseState> house);
  ScenePosPair ThisHomePos();
  Ref<HouseState> THouse() const { return _thisHouse; }  // the character's own house, while inside it
  void SetTHouse(Ref<HouseState> house) { _thisHouse = house; }

  void AddVehilce(Ref<VehicleBase> vehicle);
  void RemoveVehilce(int index);
  Ref<VehicleBase> GetVehicle(int index) const { return _allVehicles.at(static_cast<size_t>(index)); }
  int VechileCount() const { return static_cast<int>(_allVehicles.size()); }
  bool HasVehicle(Ref<VehicleBase> vehicle) const;

  bool CheckHasLand(std::string_view id) const;

  // ---- Negotiation
  std::vector<std::shared_ptr<Card>> AllPlayeCard() const { return _playerCardList; }
  void SetAllPlayeCard(std::vector<std::shared_ptr<Card>> cards) { _playerCardList = std::move(cards); }
  bool AddPlayerCard(std::shared_ptr<Card> card);  // false if the player has four of that kind
  void AddNewLockedsCard(const std::string& cardId);
  void RemoveCard(const std::shared_ptr<Card>& card) { std::erase(_playerCardList, card); }
  std::vector<std::shared_ptr<Card>> GetUsePlayerCardListCopy() const;  // the cards of the deck
  float GetNegotationLevel() const;
  int GetNegotiationVal() const { return _val_negotiation.ThisValInt(); }  // the points for playing cards
  void ChangeNegotiationVal(int changeVal);
  int OpenRandomCardSlotNum() const { return _openRandomCardSlotNum; }
  void SetOpenRandomCardSlotNum(int number) { _openRandomCardSlotNum = number; }
  int TotalActiveCount() const { return _totalActiveCount; }
  void SetTotalActiveCount(int count) { _totalActiveCount = count; }
  int SenseVal() const { return _senseVal; }
  void SetSenseVal(int value) { _senseVal = value; }
  std::vector<std::string> _fightDialogList;

  // ---- Reading
  float ReadSkillVal() const { return _readSkillVal; }
  void SetReadSkillVal(float value) { _readSkillVal = value; }
  // Asks for how long; returns false if reading isn't possible now.
  bool ReadBook(const std::shared_ptr<BegItem>& item);
  void onFinishReadBook(const std::string& id, float baseVal, float finishVal);
  void AddBookWorkLoad(const std::string& id, float addWorkLoad);
  float GetBookProcess(std::string_view id) const;  // from 0 to 1
  bool PlayPiano(const std::shared_ptr<BegItem>& item);
  void StopPlayPiano();

  // ---- Charm, and the mirrors that add to it for a day
  static constexpr const char* CharmBuffTag = "mei_li";
  static constexpr int kMostMirrorCharm = 3;  // from each mirror
  int _thisMeili = 0;
  int _starFeatherTreeRealDayKey = -1;
  void RefreshCharmBuff();
  static int GetCurrentGameDayKey();
  void OnStyleMirrorNewDay();
  void SyncStyleMirrorChallengeState(int currentDayKey);
  bool HasCompletedStyleMirrorChallenge(int dayKey);
  bool IsStyleMirrorChallengeAvailable(int dayKey) { return !HasCompletedStyleMirrorChallenge(dayKey); }
  void RecordStyleMirrorChallengeResult(int dayKey, std::string challengeId, int bonus, int matchLevel);
  void ReleaseStyleMirrorBonus();
  int GetStyleMirrorChallengeBonus() const { return _styleMirrorChallengeBonus; }
  int GetStyleMirrorLastMatchLevel() const { return _styleMirrorLastMatch; }
  const std::string& GetStyleMirrorChallengeId() const { return _styleMirrorChallengeId; }
  void SyncFrostIceMirrorState(int currentDayKey);
  bool HasUsedFrostIceMirrorToday(int dayKey);
  void RecordFrostIceMirrorResult(int dayKey, int bonus);
  void ReleaseFrostIceMirrorBonus();
  bool HasClaimedStarFeatherTreeToday(int realDayKey) const {
    return realDayKey == _starFeatherTreeRealDayKey;
  }
  void RecordStarFeatherTreeClaim(int realDayKey) { _starFeatherTreeRealDayKey = realDayKey; }

  // ---- Values that other classes store here
  int _promotationMaxPrice = 200;  // the most spent at once on the player's goods
  std::string _attitude_to_gift = "none";
  std::shared_ptr<BegItem> _this_receive_gift;
  int get_subsidy_month = -1;  // the last one, counted from the first January
  int last_use_magizine_timestamp = -100000, use_madicine_timeStamp = -100000, use_scroll_timestamp = -100000,
      use_wanhuatong_timestamp = -100000;
  int day_receive_lishi_count = 0;

  Json ArchiveSave() override;
  void DescribeSave(SaveFields fields) override;
  // Skips broken and unknown entries with a warning.
  void ArchiveLoad(const Json& json) override;

  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  struct pawnWordEffect {
    std::string propertyId;
    int changeVal = 0;
  };
  void SetAbnormal(bool& flag, bool value);
  void processWordEffect();
  void onChangeScene(const AH_Message& message);
  // Sets the bonus of a mirror; returns false if it was the same already.
  bool SetCharmBonus(int& bonus, int value);

  Ref<Object> Body() const;  // the body, with "root" and "base_sprites"
  Ref<PeopleEquipment> MakeEquipment(const std::string& id);
  void PutOnBody(Ref<PeopleEquipment> equip, const std::shared_ptr<BegItem>& item);
  void Wear(Ref<PeopleEquipment> equip, const std::shared_ptr<BegItem>& item);
  void TakeOff(Ref<PeopleEquipment> equip);
  void GiveBack(const std::shared_ptr<BegItem>& item, TBeg& beg, int index);
  void DressFromEquipBeg();
  void ShowCloth(bool isShown);

  void InitAllCards();
  bool OwnCard(std::shared_ptr<Card> card);
  bool checkCardHasCardCanLevelUp() const;

  // The parts of a loaded record
  void LoadCards(const Json& json);
  bool LoadPlace(const Json& json);
  void ReturnFromNowhere(bool isInScene);
  void LearnFromBlueprints();
  void LoadMirrors(const Json& json);

  int _uuid = 0;
  bool _isInHungry = false, _isInTired = false, _isInSleepy = false, _isinAsphyxia = false;
  bool _isInRun = false, _isInPlusRun = false, _isInDialog = false;

  int _begCapacity = 9;  // how many locked slots the main bag shows
  std::shared_ptr<TBeg> _mainBeg, _equipBeg;
  float _accUseMoney = 0, _accGetMoney = 0, _month_acc_add_money = 0;
  std::vector<Ref<SceneInteractItem>> _interactSceneItems;
  std::vector<pawnWordEffect> _pawnWordEffectList;
  double _lastPawnEffectTime = 0;

  std::vector<Ref<PeopleEquipment>> _current_equipment_list;
  int _hairCol = 0, _skinIndex = 0;
  static constexpr Color kNoColor{0, 0, 0, 1};
  Color _thisHairColor = kNoColor;  // the character's own colour; if not set, the palette's colour is used
  std::vector<std::string> _unreadClothIds, _had_made_hairstyle_list;

  std::vector<Ref<HouseState>> _allHouse;
  int _firstLivingHouseIdx = -1;
  Ref<HouseState> _thisHouse;
  std::vector<Ref<VehicleBase>> _allVehicles;
  std::vector<std::string> _hasLandIdList;

  std::vector<std::shared_ptr<Card>> _playerCardList;
  int _openRandomCardSlotNum = 3, _totalActiveCount = 3, _senseVal = 30;
  OrderedMap<std::string, RuntimeBookReadData> _bookRuntimeDataDict;
  float _readSkillVal = 1;

  int _styleMirrorChallengeDayKey = -1;
  std::string _styleMirrorChallengeId;
  bool _styleMirrorChallengeUsed = false;
  int _styleMirrorChallengeBonus = 0, _styleMirrorLastMatch = 0;
  int _frostIceMirrorDayKey = -1;
  bool _frostIceMirrorUsed = false;
  int _frostIceMirrorBonus = 0;
};

}  // namespace seaside
