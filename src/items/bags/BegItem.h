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

// The values that a stack adds while it is equipped. For example, "equip_tank_add_oxgen" adds oxygen.
class EquipAdd : public ArchiveInterface {
 public:
  EquipAdd() = default;
  EquipAdd(std::string id, float val) : _id(std::move(id)), _val(val) {}
  std::string _id;
  float _val = 0;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

// A number of units of an item, as a condition or a reward.
struct ItemNumberPair {
  std::string item_id;
  int numeber = 0;
};

// A stack of one kind of item, with everything in which it differs from other stacks of that kind.
class BegItem {
 public:
  // Creates one unit. Throws if ItemConfig has no row with that id.
  explicit BegItem(std::string id, Ref<PlayerState> owner = nullptr);
  std::shared_ptr<BegItem> CreateOneCopy() const;  // a stack with one unit

  struct DynamicTag {
    int start_time_stamp = 0, custain_seconds = 0;  // in game seconds
    std::string tag_id;
  };
  using DynamicTags = OrderedMap<std::string, std::shared_ptr<DynamicTag>>;

  std::string itemId;
  int number = 1;
  bool isProhibit = false;  // the open panel doesn't allow choosing it
  bool _isInReading = false;
  std::string config_info;
  // In game seconds; the latter is the last check for spoiling.
  int create_time_stamp = 0, last_check_stamp = 0;
  float gobad_process = 0;           // food is spoiled if this is 1 or more
  float eat_time = 3;                // a factor for the duration of eating
  std::shared_ptr<TBeg> owner_beg;   // the bag inside the item, if it is a container
  Ref<SceneItem> _owner_scene_item;  // the thing in the world that shows the item
  std::vector<std::string> tags;
  DynamicTags _dynamicTagDict;    // the temporary ones among `tags`
  bool is_in_sale = false;        // it belongs to a shop
  std::string optional_down_tag;  // a text below the item
  int sale_money = 0;
  bool is_in_stall = false;  // it is offered at the player's stall
  int stall_sale_money = 0;
  OrderedMap<std::string, float> _add_property;
  int _lastLiveSeconds = 1000;

  // Tools
  static constexpr const char* UnlimitedDrillEnergyKey = "drill_unlimited_energy";
  bool _useDurability = false;
  int _durability = 200, _lastDurability = 200;  // the durability when new, and now
  bool IsWornOut() const { return _useDurability && _lastDurability < 1; }
  int _power = 0, _beatBack = 0, _handy = 0, _addBlast = 0;
  int _lastUpgrade = 2, _successUpgradeCount = 0;  // how many upgrades are left, and how many succeeded
  float _scroll_success_ratio = 1;

  int _starLevel = 1;
  bool _isMale = false;
  bool _isArchive = true;  // false: the bag's save leaves it out
  std::shared_ptr<DelevaryOrderTask> _releventDeleveryOrder;
  Json _jsdata_animal;  // the saved state of an animal that is an item now
  bool _animal_is_dead = false, _animal_is_mature = false;
  int _add_intval = 0;  // for money, the amount; for a dish, how often it was processed
  int _lastOxgenVal = 4800;
  int _thisEquipLevel = 0;
  std::vector<std::shared_ptr<EquipAdd>> _allEquipAddList;

  int UUID() const { return _uuid; }
  int ChangeBegSecondStamp() const { return _changeBegSecondStamp; }
  Ref<TBeg> owningBeg() const { return _owningBeg; }
  void SetOwningBeg(Ref<TBeg> beg);
  Ref<PlayerState> owningPlayer() const;          // the item's own owner, or that of its bag
  void SetOwningPlayer(Ref<PlayerState> player);  // informs the old and the new owner

  int TagCount() const { return static_cast<int>(tags.size()); }
  std::vector<std::string> Tags() const { return tags; }
  bool CheckHasTag(std::string_view itemTag) const;
  bool CheckHasAnyTag(std::initializer_list<std::string_view> anyOf) const;
  // It is eaten or drunk, perhaps once it is cooked. Boxes, cards, pearls and vehicles are of the same kind.
  bool IsFood() const;
  bool IsSpoiledOrBroken() const { return CheckHasAnyTag({"bian_zhi", "sun_huai"}); }  // nobody buys it
  // With `toChildren`, the change also applies to everything inside the item.
  void AddTag(const std::string& tag, bool toChildren = false);
  void RemoveTag(std::string_view tag, bool toChildren = false);
  void SetDynamicTag(const std::string& tag, int seconds, bool toChildren = false);
  void SetTags(std::vector<std::string> list) { tags = std::move(list); }
  void DirectSetDynamicTags(DynamicTags dynamicTags) { _dynamicTagDict = std::move(dynamicTags); }
  bool CheckOwnerBeg() const;

  const ItemConfig& Config() const { return *_config; }
  std::string Name() const;  // in the player's language, and whether it is spoiled
  bool HasUnlimitedDrillEnergy() const;
  int GetReferencePrice() const;
  static int GetReferencePrice(std::string_view itemId);

  Json ToJson() const;
  static std::shared_ptr<BegItem> CreateBegItemFromJson(const Json& json);  // throws if the record is broken

 private:
  void ReadToolProperties();
  void MakeOwnerBeg();

  inline static int _itemUUID = 0;  // the number of the newest stack
  int _uuid = 0;
  const ItemConfig* _config;
  int _changeBegSecondStamp = 0;
  Ref<TBeg> _owningBeg;
  Ref<PlayerState> _owningPlayer;
};

}  // namespace seaside
