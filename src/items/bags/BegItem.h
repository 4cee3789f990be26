#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class DelevaryOrderTask;
class PlayerState;
class SceneItem;
class TBeg;
struct ItemConfig;

// What equipping a stack adds: "equip_tank_add_oxgen" gives its wearer that much more oxygen.
class EquipAdd : public ArchiveInterface {
 public:
  EquipAdd() = default;
  EquipAdd(std::string id, float val) : _id(std::move(id)), _val(val) {}
  std::string _id;
  float _val = 0;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

// A required or promised amount of an item.
struct ItemNumberPair {
  std::string item_id;
  int numeber = 0;
};

// A stack of one kind of item, with all that tells it from another stack of that kind.
class BegItem {
 public:
  // One unit. Throws for an id that no row of ItemConfig has.
  explicit BegItem(std::string id, Ref<PlayerState> owner = nullptr);
  std::shared_ptr<BegItem> CreateOneCopy() const;  // one unit of the same kind

  struct DynamicTag {
    int start_time_stamp = 0, custain_seconds = 0;  // game seconds
    std::string tag_id;
  };
  using DynamicTags = OrderedMap<std::string, std::shared_ptr<DynamicTag>>;

  std::string itemId;
  int number = 1;
  bool isProhibit = false;  // a panel doesn't let it be chosen
  bool _isInReading = false;
  std::string config_info;
  int create_time_stamp = 0, last_check_stamp = 0;  // game seconds; the latter of the last spoiling
  float gobad_process = 0;                          // food is spoiled from 1 on
  float eat_time = 3;                               // eating it takes that many times as long
  std::shared_ptr<TBeg> owner_beg;                  // the bag inside, if it is a container
  Ref<SceneItem> _owner_scene_item;                 // the thing that shows it in the world
  std::vector<std::string> tags;
  DynamicTags _dynamicTagDict;    // those of `tags` that pass
  bool is_in_sale = false;        // a shop's
  std::string optional_down_tag;  // shown below it
  int sale_money = 0;
  bool is_in_stall = false;  // on the player's stall
  int stall_sale_money = 0;
  OrderedMap<std::string, float> _add_property;
  int _lastLiveSeconds = 1000;

  // Tools
  static constexpr const char* UnlimitedDrillEnergyKey = "drill_unlimited_energy";
  bool _useDurability = false;
  int _durability = 200, _lastDurability = 200;  // when new, and now
  int _power = 0, _beatBack = 0, _handy = 0, _addBlast = 0;
  int _lastUpgrade = 2, _successUpgradeCount = 0;  // temperings that are left, and that succeeded
  float _scroll_success_ratio = 1;

  int _starLevel = 1;
  bool _isMale = false;
  bool _isArchive = true;  // saved with its bag
  std::shared_ptr<DelevaryOrderTask> _releventDeleveryOrder;
  Json _jsdata_animal;  // the animal it is, as that wrote itself
  bool _animal_is_dead = false, _animal_is_mature = false;
  int _add_intval = 0;  // money: how much; a dish: how often it was processed
  int _lastOxgenVal = 4800;
  int _thisEquipLevel = 0;
  std::vector<std::shared_ptr<EquipAdd>> _allEquipAddList;

  int UUID() const { return _uuid; }
  int ChangeBegSecondStamp() const { return _changeBegSecondStamp; }
  Ref<TBeg> owningBeg() const { return _owningBeg; }
  void SetOwningBeg(Ref<TBeg> beg);
  Ref<PlayerState> owningPlayer() const;          // its own owner, or that of its bag
  void SetOwningPlayer(Ref<PlayerState> player);  // tells both

  int TagCount() const { return static_cast<int>(tags.size()); }
  std::vector<std::string> Tags() const { return tags; }
  bool CheckHasTag(std::string_view tag) const;
  bool CheckHasAnyTag(std::initializer_list<std::string_view> anyOf) const;
  // With `toChildren` also for everything inside it.
  void AddTag(const std::string& tag, bool toChildren = false);
  void RemoveTag(std::string_view tag, bool toChildren = false);
  void SetDynamicTag(const std::string& tag, int seconds, bool toChildren = false);
  void SetTags(std::vector<std::string> list) { tags = std::move(list); }
  void DirectSetDynamicTags(DynamicTags dynamicTags) { _dynamicTagDict = std::move(dynamicTags); }
  bool CheckOwnerBeg() const;

  const ItemConfig& Config() const { return *_config; }
  bool HasUnlimitedDrillEnergy() const;
  int GetReferencePrice() const;
  static int GetReferencePrice(std::string_view itemId);

  Json ToJson() const;
  static std::shared_ptr<BegItem> CreateBegItemFromJson(const Json& json);  // throws for a broken record

 private:
  void ReadToolProperties();
  void MakeOwnerBeg();

  inline static int _itemUUID = 0;  // the newest number given to one
  int _uuid = 0;
  const ItemConfig* _config;
  int _changeBegSecondStamp = 0;
  Ref<TBeg> _owningBeg;
  Ref<PlayerState> _owningPlayer;
};

}  // namespace seaside
