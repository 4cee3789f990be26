#pragma once
#include "core/CommonOption.h"
#include "engine/base/Event.h"
#include "engine/base/Json.h"
#include "items/bags/BegItem.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// A place of a bag that holds something.
struct BegItemInBeg {
  std::shared_ptr<BegItem> item;
  int index = 0;
};

// A bag: numbered places, each empty or with one stack. Whatever holds items is one, from a pocket to a
// shop's shelves. Places are listed in the order in which they were filled, which every "first" goes by.
class TBeg : public Tracked {
 public:
  using Item = std::shared_ptr<BegItem>;
  using Place = std::shared_ptr<BegItemInBeg>;
  using BegItemEvent = Event<const Item&>;
  using CheckBegItem = std::function<bool(const Item&)>;
  using BegItemRuleDelegate = CheckBegItem;
  using GetBegOptionsFunc = std::function<std::vector<CommonOption>(TBeg&, int index)>;

  TBeg(Ref<PlayerState> owner, std::string begId, int capacity, int lockNumber = 0);

  Event<> OnBegItemChanged;  // places were filled or emptied
  BegItemEvent OnBegItemRemoved;
  float _begGoBadSpeedRatio = 1;  // how fast food spoils here
  BegItemRuleDelegate _ruleFunc;  // what its holder lets in
  GetBegOptionsFunc GetBegOptions;
  bool canBeAddItemFromEmptyItem = false;

  const std::string& BegId() const { return _begId; }
  int Capacity() const { return _capacity; }
  void SetCapacity(int capacity) { _capacity = capacity; }
  void AddCapacity(int number);
  int LockNumber() const { return _lockNumber; }  // places that panels show as locked, behind the others
  const std::string& TxtName() const { return _txt_name; }
  void SetTxtName(std::string name) { _txt_name = std::move(name); }
  Ref<PlayerState> OwningPlayer() const { return _owningPlayer; }
  void SetOwningPlayer(Ref<PlayerState> player) { _owningPlayer = player; }
  bool ShowNumber() const { return _showNumber; }

  // ---- What is in it
  Item GetItem(int index) const;
  Place GetBIBItem(int index) const;
  Place GetBIBItem(const Item& item) const;
  Place GetBIBItem(std::string_view itemId) const;
  Place GetFirstBIBItemByItemId(std::string_view itemId) const { return GetBIBItem(itemId); }
  Place GetFirstBIBItemByItemTag(std::string_view tag) const;
  Place GetFirstHasAnyTagItem(const std::vector<std::string>& tags) const;
  Place GetFirstSomeTypeItem(int itemType) const;
  std::vector<Place> GetBIBItems(const Item& item) const;  // of the same kind
  Place GetBIBItemByBIBIndex(int i) const { return _allItems.at(static_cast<size_t>(i)); }
  std::vector<Place> GetAllBIBItems() const { return _allItems; }
  std::vector<Place> GetAllBIBItemsByRule(const CheckBegItem& rule) const;
  std::vector<Item> GetAllBegItems(const CheckBegItem& check = nullptr) const;
  std::vector<Place> GetAllEqualBItems(const Item& item) const;  // that it could join
  Item GetFirstItem() const { return _allItems.empty() ? nullptr : _allItems.front()->item; }
  int GetItemNum() const { return static_cast<int>(_allItems.size()); }
  int GetBibItemCount() const { return GetItemNum(); }
  bool GetIsEmpty() const { return _allItems.empty(); }
  bool GetIsFull() const { return GetFirstEmptyIndex() < 0; }
  int GetEmptyNum() const;
  int GetFirstEmptyIndex() const;  // -1: none
  static bool CheckItemIsValid(const Place& place) { return place && place->item->number > 0; }
  bool CheckItemIsValid(int index) const { return CheckItemIsValid(GetBIBItem(index)); }
  int GetItemNumber(std::string_view itemId) const;
  int GetAllItemTotalNumber() const;
  bool HasItems(const std::vector<std::string>& itemIds) const;  // an id that stands there twice: two of it

  // ---- Putting in and taking out
  // Joins others of its kind, or takes the place `index` or the next free one. Wherever the stack lay before,
  // it leaves. Nothing happens when there is no room.
  bool AddItem(Item item, int index = -1, bool canFold = true);
  bool CanAddItem(const Item& item, bool canFold = true) const;
  bool AddBIBItem(Item item, int index);  // just the place
  void InternalAddItem(Item item);        // as in AddItem, but nobody hears of it
  void EditorAddItem(Ref<PlayerState> owner, const std::string& itemId);
  void RemoveItem(Place place);
  void RemoveItem(const Item& item) { RemoveItem(GetBIBItem(item)); }
  void RemoveItem(int index) { RemoveItem(GetBIBItem(index)); }
  // Uses up one unit, or some.
  void DeleteItem(Place place);
  void DeleteItem(int index) { DeleteItem(GetBIBItem(index)); }
  void DeleteItem(const Item& item) { DeleteItem(GetBIBItem(item)); }
  void DeleteItem(std::string_view itemId, int number = 1);
  void RemoveUnValidItems();
  void RemoveAllItems();
  bool ChangeBItemIndex(const Place& place, int index);  // to a free one
  static bool TranslateItem(TBeg& from, TBeg& to, Item item, int number, bool changeSale = false,
                            bool isInSale = false, bool canFold = true);
  void SortAll();
  // Marks what the open panel does not let be chosen; without a rule, nothing is marked.
  void MarkProhibited(const CheckBegItem& isProhibited);

  // ---- The place that is in use. A tool that lies there is in the player's hand, furniture is being placed.
  int ThisUseItemIndex() const { return _thisUseItemIndex; }
  void SetThisUseItemIndex(int index);  // turns on what lies there
  void UseBegItem(int index);           // first turns off the one before; only the player's bags
  static void OnBegItemUse(const Item& item);
  static void OnBegItemUnUse(const Item& item);
  // The owner eats, drinks or opens one unit. False: it can't now, and keeps it.
  bool UseItem(int index);
  bool UseItem(const Item& item);

  // ---- What buttons do with a place
  static void UseItemFunc(TBeg& beg, int index);
  static void DropItemFunc(TBeg& beg, int index) { beg.RemoveItem(index); }
  static void EquipItemFunc(TBeg& beg, int index);
  static void HandItemFunc(TBeg& beg, int index);
  static void ReadItemFunc(TBeg& beg, int index);
  static void PlaceItemFunc(TBeg& beg, int index);
  static void UnEquipFunc(Ref<PlayerState> wearer, const Item& item);

  Json ToJson() const;
  void FromJsonData(const Json& json);

 private:
  template <class Test>
  Place FindFirst(Test test) const;
  Place FindEqual(const Item& item) const;
  int FirstFreeIndex() const;  // whatever the capacity
  bool IsPlayers() const;

  std::string _begId;
  int _capacity;
  std::string _txt_name;
  std::vector<Place> _allItems;
  Ref<PlayerState> _owningPlayer;
  bool _showNumber = false;
  int _lockNumber;
  int _thisUseItemIndex = 0;
  Item _preBegItem;  // what was turned on last
};

}  // namespace seaside
