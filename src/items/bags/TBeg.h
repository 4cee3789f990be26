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

// A used slot of a bag.
struct BegItemInBeg {
  std::shared_ptr<BegItem> item;
  int index = 0;
};

// A bag: numbered slots, each empty or with one stack. Everything that holds items uses this class, from a
// pocket to a shop's shelves. Slots are listed in the order in which they were filled, and "first" always
// refers to that order.
class TBeg : public Tracked {
 public:
  using Item = std::shared_ptr<BegItem>;
  using Place = std::shared_ptr<BegItemInBeg>;
  using BegItemEvent = Event<const Item&>;
  using CheckBegItem = std::function<bool(const Item&)>;
  using BegItemRuleDelegate = CheckBegItem;
  using GetBegOptionsFunc = std::function<std::vector<CommonOption>(TBeg&, int index)>;

  TBeg(Ref<PlayerState> owner, std::string begId, int capacity, int lockNumber = 0);

  Event<> OnBegItemChanged;  // slots were filled or emptied
  BegItemEvent OnBegItemRemoved;
  float _begGoBadSpeedRatio = 1;  // a factor for the spoiling of food
  BegItemRuleDelegate _ruleFunc;  // decides which items may be put in
  GetBegOptionsFunc GetBegOptions;
  bool canBeAddItemFromEmptyItem = false;

  const std::string& BegId() const { return _begId; }
  int Capacity() const { return _capacity; }
  void SetCapacity(int capacity) { _capacity = capacity; }
  void AddCapacity(int number);  // opens locked slots, if there are any
  // The number of locked slots that panels show after the others. Pearls unlock slots as long as there are
  // any.
  int LockNumber() const;
  const std::string& TxtName() const { return _txt_name; }
  void SetTxtName(std::string name) { _txt_name = std::move(name); }
  Ref<PlayerState> OwningPlayer() const { return _owningPlayer; }
  void SetOwningPlayer(Ref<PlayerState> player) { _owningPlayer = player; }
  bool ShowNumber() const { return _showNumber; }

  // ---- The content
  Item GetItem(int index) const;
  Place GetBIBItem(int index) const;
  Place GetBIBItem(const Item& item) const;
  Place GetBIBItem(std::string_view itemId) const;
  Place GetFirstBIBItemByItemId(std::string_view itemId) const { return GetBIBItem(itemId); }
  Place GetFirstBIBItemByItemTag(std::string_view tag) const;
  Place GetFirstHasAnyTagItem(const std::vector<std::string>& tags) const;
  Place GetFirstSomeTypeItem(int itemType) const;
  std::vector<Place> GetBIBItems(const Item& item) const;  // the slots with that kind of item
  Place GetBIBItemByBIBIndex(int i) const { return _allItems.at(static_cast<size_t>(i)); }
  std::vector<Place> GetAllBIBItems() const { return _allItems; }
  std::vector<Place> GetAllBIBItemsByRule(const CheckBegItem& rule) const;
  std::vector<Item> GetAllBegItems(const CheckBegItem& check = nullptr) const;
  std::vector<Place> GetAllEqualBItems(const Item& item) const;  // the slots whose stacks the item could join
  Item GetFirstItem() const { return _allItems.empty() ? nullptr : _allItems.front()->item; }
  int GetItemNum() const { return static_cast<int>(_allItems.size()); }
  int GetBibItemCount() const { return GetItemNum(); }
  bool GetIsEmpty() const { return _allItems.empty(); }
  bool GetIsFull() const { return GetFirstEmptyIndex() < 0; }
  int GetEmptyNum() const;
  int GetFirstEmptyIndex() const;  // -1 if there is none
  static bool CheckItemIsValid(const Place& place) { return place && place->item->number > 0; }
  bool CheckItemIsValid(int index) const { return CheckItemIsValid(GetBIBItem(index)); }
  int GetItemNumber(std::string_view itemId) const;
  int GetAllItemTotalNumber() const;
  // An id that is listed twice requires two units.
  bool HasItems(const std::vector<std::string>& itemIds) const;

  // ---- Adding and removing items
  // Adds the stack to others of its kind, or puts it into the slot `index` or the next free one. The stack
  // leaves its old bag. Nothing happens if there is no room.
  bool AddItem(Item item, int index = -1, bool canFold = true);
  bool CanAddItem(const Item& item, bool canFold = true) const;
  int64_t RoomFor(const Item& item) const;  // how many of its kind it could still take
  bool AddBIBItem(Item item, int index);    // uses that slot or the next free one
  void InternalAddItem(Item item);          // like AddItem, but raises no event
  void EditorAddItem(Ref<PlayerState> owner, const std::string& itemId);
  void RemoveItem(Place place);
  void RemoveItem(const Item& item) { RemoveItem(GetBIBItem(item)); }
  void RemoveItem(int index) { RemoveItem(GetBIBItem(index)); }
  Item TakeOut(const Item& item, int number);  // that many units, as a stack of their own
  // Uses up one or more units.
  void DeleteItem(Place place);
  void DeleteItem(int index) { DeleteItem(GetBIBItem(index)); }
  void DeleteItem(const Item& item) { DeleteItem(GetBIBItem(item)); }
  void DeleteItem(std::string_view itemId, int number = 1);
  void RemoveUnValidItems();
  void RemoveAllItems();
  bool ChangeBItemIndex(const Place& place, int index);  // moves the stack to a free slot
  static bool TranslateItem(TBeg& from, TBeg& to, Item item, int number, bool changeSale = false,
                            bool isInSale = false, bool canFold = true);
  void SortAll();
  // Marks the items that the open panel doesn't allow choosing. Without a rule, no item is marked.
  void MarkProhibited(const CheckBegItem& isProhibited);

  // ---- The selected slot. Selecting a tool puts it into the player's hand; selecting furniture starts
  // placing it.
  int ThisUseItemIndex() const { return _thisUseItemIndex; }
  void SetThisUseItemIndex(int index);  // also activates the item in that slot
  void UseBegItem(int index);           // deactivates the previous item first; only for the player's bags
  // Another item may lie in that slot now. It goes to the hand, but what has to be placed waits until the
  // player selects it.
  void RenewUsedItem();
  static void OnBegItemUse(const Item& item);
  static void OnBegItemUnUse(const Item& item);
  // The owner eats, drinks or opens one unit. Returns false, and keeps the unit, if that is impossible now.
  bool UseItem(int index);
  bool UseItem(const Item& item);

  // ---- The actions of buttons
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
  int FirstFreeIndex() const;  // ignores the capacity
  bool IsPlayers() const;

  std::string _begId;
  int _capacity;
  std::string _txt_name;
  std::vector<Place> _allItems;
  Ref<PlayerState> _owningPlayer;
  bool _showNumber = false;
  int _lockNumber;
  int _thisUseItemIndex = 0;
  Item _preBegItem;  // the item that was activated last
};

}  // namespace seaside
