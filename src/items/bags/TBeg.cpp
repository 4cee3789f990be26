/*
 * Stores a bag as a list of used slots, each with its own index, so the position in the list says
 * nothing about the slot number. AddItem first fills stacks that CanJoin accepts and then takes a
 * free slot; RemoveItem erases the slot and tells listeners. Both keep the item's owningBeg in
 * step with the list, and AddItem relies on it to find the bag that a stack has to leave.
 * InternalAddItem, SortAll and FromJsonData fill the list without the NEW_ITEM message. For the
 * bag "main", AddItem, RemoveItem and SortAll also renew the item in use.
 */
#include "items/bags/TBeg.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/save/LoadEach.h"
#include "dialog/FateManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "items/bags/BegManager.h"
#include "items/bags/FullBag.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>
#include <tuple>

namespace seaside {

namespace {

constexpr int kMostPlaces = 1000;  // a limit for broken saves
constexpr int kMostUnlocked = 24;  // from here on, pearls enlarge the player's bag no more

int FoldNum(const TBeg::Item& item) { return item->Config().FoldNum; }

// Equal counts plus containment compare the tags without regard to their order. Only `other` must
// have room, so swapping the arguments can change the answer.
bool CanJoin(const TBeg::Item& item, const TBeg::Item& other) {
  return item != other && item->itemId == other->itemId && item->TagCount() == other->TagCount() &&
         std::all_of(item->tags.begin(), item->tags.end(),
                     [&other](const std::string& tag) { return other->CheckHasTag(tag); }) &&
         item->_starLevel == other->_starLevel && other->number < FoldNum(other);
}

// Joined food is as old and as good as its units are on average.
void Join(BegItem& stack, const BegItem& added, int number) {
  stack.number += number;
  // The number is already raised here, so this is the added part of the new total. If 1 unit at
  // 0.6 joins 3 at 0.2, the share is 0.25 and the result 0.3. The caller has to lower the number
  // of `added`.
  const float share = static_cast<float>(number) / static_cast<float>(stack.number);
  stack.gobad_process += (added.gobad_process - stack.gobad_process) * share;
  for (const auto& [key, value] : added._add_property) {
    float& average = stack._add_property[key];
    average += (value - average) * share;
  }
}

// Chooses what the player is told. With FoldNum 10, no empty slot and one stack of 7, a move of 5
// is refused with the number 3. Without folding, only an empty slot would help, so no number is
// given.
bool HasRoom(const TBeg& to, const TBeg::Item& item, bool canFold) {
  if (to.CanAddItem(item, canFold)) return true;
  if (const int64_t room = to.RoomFor(item); canFold && room > 0)
    return CommonUIUtils::Refuse(GText::GFormat("这里只放得下{0}个", {room}));
  if (to.BegId() != "main") return CommonUIUtils::Refuse("这里放不下了");
  TellBagIsFull();
  return false;
}

// Sorts '_' before digits, and digits before letters. Case only decides between ids that are equal otherwise.
std::tuple<std::string, std::string> SortKey(const std::string& id) {
  std::string letters = id, cases = id;
  // A space comes before the digits in ASCII, while '_' itself would come after them. "ab" and
  // "aB" share the first key, and the second, "00" against "01", puts "ab" first.
  for (char& c : letters) c = c == '_' ? ' ' : c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
  for (char& c : cases) c = c >= 'A' && c <= 'Z' ? '1' : '0';
  return {letters, cases};
}

}  // namespace

TBeg::TBeg(Ref<PlayerState> owner, std::string begId, int capacity, int lockNumber)
    : _begId(std::move(begId)), _capacity(capacity), _owningPlayer(owner), _lockNumber(lockNumber) {
  if (InGameManager::instance) InGameManager::instance->BegMgr().NotifyAddBeg(this);
}

bool TBeg::IsPlayers() const { return _owningPlayer && _owningPlayer->IsPlayer(); }

int TBeg::LockNumber() const {
  // With 20 places and 10 locked ones, the main bag shows 4, and from 24 places on none. The clamp
  // needs a _lockNumber of at least 0, which AddCapacity and FromJsonData keep up.
  return _begId == "main" ? std::clamp(kMostUnlocked - _capacity, 0, _lockNumber) : _lockNumber;
}

void TBeg::AddCapacity(int number) {
  const int added = std::max(number, 0);
  // The capacity grows by the full number even if fewer slots are locked: 3 more with 2 locked
  // gives 3 places and leaves 0 locked.
  _capacity += added;
  _lockNumber = std::max(_lockNumber - added, 0);
}

template <class Test>
TBeg::Place TBeg::FindFirst(Test test) const {
  // Searches in the order of filling, not by index, and gives null if nothing fits.
  const auto found = std::find_if(_allItems.begin(), _allItems.end(), test);
  return found == _allItems.end() ? nullptr : *found;
}

TBeg::Item TBeg::GetItem(int index) const {
  const Place place = GetBIBItem(index);
  return place ? place->item : nullptr;
}
TBeg::Place TBeg::GetBIBItem(int index) const {
  return FindFirst([index](const Place& place) { return place->index == index; });
}
TBeg::Place TBeg::GetBIBItem(const Item& item) const {
  return FindFirst([&item](const Place& place) { return place->item == item; });
}
TBeg::Place TBeg::GetBIBItem(std::string_view itemId) const {
  return FindFirst([itemId](const Place& place) { return place->item->itemId == itemId; });
}
TBeg::Place TBeg::GetFirstBIBItemByItemTag(std::string_view tag) const {
  return FindFirst([tag](const Place& place) { return place->item->CheckHasTag(tag); });
}
TBeg::Place TBeg::GetFirstHasAnyTagItem(const std::vector<std::string>& tags) const {
  return FindFirst([&tags](const Place& place) {
    return std::any_of(tags.begin(), tags.end(),
                       [&place](const std::string& tag) { return place->item->CheckHasTag(tag); });
  });
}
TBeg::Place TBeg::GetFirstSomeTypeItem(int itemType) const {
  return FindFirst([itemType](const Place& place) { return place->item->Config().ItemType == itemType; });
}

std::vector<TBeg::Place> TBeg::GetBIBItems(const Item& item) const {
  // This includes the item itself if it lies in this bag; GetAllEqualBItems leaves it out, as
  // CanJoin refuses to join a stack with itself.
  return GetAllBIBItemsByRule([&item](const Item& other) { return other->itemId == item->itemId; });
}
std::vector<TBeg::Place> TBeg::GetAllEqualBItems(const Item& item) const {
  return GetAllBIBItemsByRule([&item](const Item& other) { return CanJoin(item, other); });
}
std::vector<TBeg::Place> TBeg::GetAllBIBItemsByRule(const CheckBegItem& rule) const {
  // The result is a copy of the list, so callers can remove slots while they loop over it, as
  // RemoveUnValidItems does.
  std::vector<Place> places;
  for (const Place& place : _allItems)
    if (rule(place->item)) places.push_back(place);
  return places;
}
std::vector<TBeg::Item> TBeg::GetAllBegItems(const CheckBegItem& check) const {
  std::vector<Item> items;
  items.reserve(check ? 0 : _allItems.size());
  for (const Place& place : _allItems)
    if (!check || check(place->item)) items.push_back(place->item);
  return items;
}

int TBeg::GetEmptyNum() const {
  // Stacks beyond the capacity take no regular slot. With 5 places and stacks at 0, 1 and 7, 3 are
  // empty.
  const auto used = std::count_if(_allItems.begin(), _allItems.end(),
                                  [this](const Place& place) { return place->index < _capacity; });
  return std::max(_capacity - static_cast<int>(used), 0);
}

int TBeg::FirstFreeIndex() const {
  // One flag more than there are stacks, so at least one stays false and the search always finds a
  // slot. Stacks at 0, 1 and 3 give 2. Indices beyond the flags can't be the lowest free one and
  // are skipped.
  std::vector<bool> isUsed(_allItems.size() + 1);
  for (const Place& place : _allItems)
    if (static_cast<size_t>(place->index) < isUsed.size()) isUsed[static_cast<size_t>(place->index)] = true;
  return static_cast<int>(std::find(isUsed.begin(), isUsed.end(), false) - isUsed.begin());
}

int TBeg::GetFirstEmptyIndex() const {
  const int index = FirstFreeIndex();
  return index < _capacity ? index : -1;
}

int TBeg::GetItemNumber(std::string_view itemId) const {
  int number = 0;
  for (const Place& place : _allItems)
    if (place->item->itemId == itemId) number += place->item->number;
  return number;
}
int TBeg::GetAllItemTotalNumber() const {
  int number = 0;
  for (const Place& place : _allItems) number += place->item->number;
  return number;
}
bool TBeg::HasItems(const std::vector<std::string>& itemIds) const {
  return std::all_of(itemIds.begin(), itemIds.end(), [&](const std::string& id) {
    // Compares how often the list names the id with the units in all stacks together. An empty
    // list is fulfilled.
    return std::count(itemIds.begin(), itemIds.end(), id) <= GetItemNumber(id);
  });
}

TBeg::Place TBeg::FindEqual(const Item& item) const {
  return FindFirst([&item](const Place& place) {
    // Join keeps only the text of the stack that is already here, so stacks with different texts
    // stay apart.
    return CanJoin(item, place->item) && item->optional_down_tag == place->item->optional_down_tag;
  });
}

bool TBeg::AddItem(Item item, int index, bool canFold) {
  if (!item || item->number <= 0) return false;
  BegManager::Spoil(*item);  // else an old egg makes all that join it as old
  const Place equal = canFold ? FindEqual(item) : nullptr;
  const int room = equal ? FoldNum(item) - equal->item->number : 0;
  // Decides before anything moves, so that a refused stack isn't split. With FoldNum 10, a full
  // bag and stacks of 7 and 6, the whole room is 7: adding 8 fails, adding 5 puts 3 into the first
  // and 2 into the second. If a slot is free, the rest can go there.
  if (GetIsFull() && item->number > room) {
    int wholeRoom = 0;
    if (equal)
      for (const Place& place : GetAllEqualBItems(item))
        if (place->item->optional_down_tag == item->optional_down_tag)
          wholeRoom += FoldNum(item) - place->item->number;
    if (item->number > wholeRoom) {
      Log::Warning("beg is full");
      return false;
    }
  }
  if (equal && item->number > room) {
    Join(*equal->item, *item, room);
    item->number -= room;
    // The stack just filled no longer passes CanJoin, so each call finds another one or a free
    // slot, and the recursion ends. The rest ignores the `index` that was asked for.
    AddItem(item);
  } else {
    if (equal)
      Join(*equal->item, *item, item->number);
    else if (!AddBIBItem(item, index < 0 ? GetFirstEmptyIndex() : index))
      return false;
    // Removes it from the first slot that holds it.
    if (const Ref<TBeg> old = item->owningBeg()) old->RemoveItem(item);
    // Must follow RemoveItem, which clears owningBeg, also when the stack only changes its slot
    // within this bag. A stack that was merged gets no new bag, since its units now belong to the
    // other stack.
    if (!equal) {
      item->SetOwningPlayer(_owningPlayer);
      item->SetOwningBeg(this);
    }
  }
  if (_begId == "main") RenewUsedItem();
  if (IsPlayers()) {
    if (item->CheckHasTag("mlr_promotion")) Story().AddMark("has_pick_up_from_mlr");
    // After a merge, the message carries the added stack, not the one in the bag that grew.
    Send(MESSAGE_TYPE::NEW_ITEM, {item});
  }
  return true;
}

bool TBeg::CanAddItem(const Item& item, bool canFold) const {
  // Without folding, a single empty slot is enough for a stack of any size.
  return canFold ? RoomFor(item) >= item->number : !GetIsFull();
}

int64_t TBeg::RoomFor(const Item& item) const {
  // Computed in 64 bits, because a large FoldNum times the empty slots could overflow an int. With
  // FoldNum 10, 2 empty slots and a stack of 7, the result is 23.
  int64_t room = int64_t{FoldNum(item)} * GetEmptyNum();
  for (const Place& place : GetAllEqualBItems(item)) room += FoldNum(item) - place->item->number;
  return room;
}

bool TBeg::AddBIBItem(Item item, int index) {
  // Tries only slots from `index` upwards, never lower ones, and a negative index fails at once.
  // The owner and the bag of the item are left to the caller.
  for (; index >= 0 && index < _capacity; ++index) {
    if (!GetBIBItem(index)) {
      _allItems.push_back(std::make_shared<BegItemInBeg>(std::move(item), index));
      OnBegItemChanged();
      return true;
    }
    Log::Warning("index has already has item");
  }
  return false;
}

void TBeg::InternalAddItem(Item item) {
  // Each round moves at least one unit, since CanJoin accepts only stacks with room, so the loop
  // ends. The item isn't taken out of an old bag; the caller has to do that.
  while (item->number > 0) {
    const Place equal = FindEqual(item);
    if (!equal) {
      // The slot can lie beyond the capacity, so that a bag that has become smaller loses nothing.
      _allItems.push_back(std::make_shared<BegItemInBeg>(item, FirstFreeIndex()));
      // Listeners of the bag hear of the new slot, but nobody gets a NEW_ITEM message.
      OnBegItemChanged();
      item->SetOwningPlayer(_owningPlayer);
      item->SetOwningBeg(this);
      return;
    }
    const int moved = std::min(FoldNum(item) - equal->item->number, item->number);
    Join(*equal->item, *item, moved);
    item->number -= moved;
  }
  // Everything was merged, so the emptied stack belongs to no bag.
  item->SetOwningBeg(nullptr);
}

void TBeg::EditorAddItem(Ref<PlayerState> owner, const std::string& itemId) {
  // Throws for an id that has no row in ItemConfig, as the constructor of BegItem does.
  AddItem(std::make_shared<BegItem>(itemId, owner));
}

void TBeg::RemoveItem(Place place) {
  // A null place is in no list, so removing something that isn't here does nothing.
  const auto found = std::find(_allItems.begin(), _allItems.end(), place);
  if (found == _allItems.end()) return;
  // The item may already belong to another bag, whose claim must stay.
  if (place->item->owningBeg() == this) place->item->SetOwningBeg(nullptr);
  // Erased before the events, so that listeners see the bag without it. `place` is a copy of the
  // pointer and keeps the slot alive until the end.
  _allItems.erase(found);
  OnBegItemChanged();
  OnBegItemRemoved(place->item);
  Send(MESSAGE_TYPE::REMOVE_ITEM, {place->item});
  if (_begId == "main" && place->index == _thisUseItemIndex) RenewUsedItem();
}

TBeg::Item TBeg::TakeOut(const Item& item, int number) {
  // Asking for more than there is gives the whole stack, so the result can have fewer units than
  // requested.
  if (number >= item->number) {
    RemoveItem(item);
    return item;
  }
  const Item part = item->CreateOneCopy();
  part->number = number;
  // Goes unit by unit, so DELETE_ITEM is sent for each. At least one unit remains here, so the
  // stack keeps its slot.
  for (int taken = 0; taken < number; ++taken) DeleteItem(item);
  return part;
}

void TBeg::DeleteItem(Place place) {
  if (!CheckItemIsValid(place)) return Log::Warning("the to_delete item is unvalid");
  --place->item->number;
  // Sent while the stack is still in its slot, even with 0 units left. REMOVE_ITEM follows for the
  // last unit, when the empty stack is cleared away.
  Send(MESSAGE_TYPE::DELETE_ITEM, {place->item});
  RemoveUnValidItems();
}

// Takes the units with the fewest stars first.
void TBeg::DeleteItem(std::string_view itemId, int number) {
  for (; number > 0; --number) {
    // Listed anew for each unit, because the last deletion may have removed a stack. With equal
    // stars, the stack that was filled first is used. If none is left, the null place only causes
    // a warning.
    const std::vector<Place> stacks =
        GetAllBIBItemsByRule([itemId](const Item& item) { return item->itemId == itemId; });
    const auto plainest =
        std::ranges::min_element(stacks, {}, [](const Place& place) { return place->item->_starLevel; });
    DeleteItem(plainest == stacks.end() ? nullptr : *plainest);
  }
}

void TBeg::RemoveUnValidItems() {
  for (const Place& place : GetAllBIBItemsByRule([](const Item& item) { return item->number <= 0; }))
    RemoveItem(place);
}

void TBeg::RemoveAllItems() {
  // Empties the list first, so that handlers already see an empty bag. No REMOVE_ITEM is sent, and
  // OnBegItemChanged comes once at the end.
  for (const Place& place : std::exchange(_allItems, {})) {
    if (place->item->owningBeg() == this) place->item->SetOwningBeg(nullptr);
    OnBegItemRemoved(place->item);
  }
  OnBegItemChanged();
}

bool TBeg::ChangeBItemIndex(const Place& place, int index) {
  if (!Contains(_allItems, place)) {
    Log::Warning("this beg not contains this bitem");
    return false;
  }
  if (GetBIBItem(index)) {
    Log::Warning("can't change bib item index");
    return false;
  }
  // Only the number changes: the stack keeps its position in the list, and so its rank for the
  // "first" searches. OnBegItemChanged isn't raised.
  place->index = index;
  return true;
}

// Tells the player if there is no room. A new stack isn't in sale, so `changeSale` sets its flag. A stack
// that moves as a whole keeps its own.
bool TBeg::TranslateItem(TBeg& from, TBeg& to, Item item, int number, bool changeSale, bool isInSale,
                         bool canFold) {
  if (!item || number <= 0 || number > item->number) return false;
  if (number == item->number) {
    // Asked before the removal, so a refusal leaves the stack where it was.
    if (!HasRoom(to, item, canFold)) return false;
    from.RemoveItem(item);
    to.AddItem(item, -1, canFold);
    return true;
  }
  const Item part = item->CreateOneCopy();
  part->number = number;
  if (changeSale) part->is_in_sale = isInSale;
  if (!HasRoom(to, part, canFold)) return false;
  // Lowered only once the copy has passed the check; a refused copy is simply dropped. No
  // DELETE_ITEM is sent, as nothing is used up.
  item->number -= number;
  to.AddItem(part, -1, canFold);
  return true;
}

void TBeg::SortAll() {
  std::vector<Item> items = GetAllBegItems();
  // `items` keeps the stacks alive. Adding them again numbers the slots from 0 and merges what can
  // join: with FoldNum 10, stacks of 7 and 6 become 10 and 3.
  _allItems.clear();
  std::stable_sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
    const ItemConfig &x = a->Config(), &y = b->Config();
    if (x.ItemType != y.ItemType) return x.ItemType < y.ItemType;
    if (x.SubItemType != y.SubItemType) return x.SubItemType < y.SubItemType;
    return SortKey(x.ID) < SortKey(y.ID);
  });
  for (const Item& item : items) InternalAddItem(item);
  if (_begId == "main") RenewUsedItem();  // another item may be in the used slot now
}

void TBeg::MarkProhibited(const CheckBegItem& isProhibited) {
  // Testing the rule first matters, as calling an empty std::function throws.
  for (const Place& place : _allItems) place->item->isProhibit = isProhibited && isProhibited(place->item);
}

Json TBeg::ToJson() const {
  Json items = Json::MakeArray();
  for (const Place& place : _allItems)
    if (place->item->_isArchive && place->item->number > 0)  // a stall keeps what is sold out
      items.Push(Json::MakeObject({{"index", place->index}, {"item", place->item->ToJson()}}));
  // Saves the stored number of locks, not the clamped one that LockNumber shows.
  return Json::MakeObject(
      {{"capacity", _capacity}, {"lock_number", _lockNumber}, {"all_items", std::move(items)}});
}

void TBeg::FromJsonData(const Json& json) {
  const auto readSize = [&json](const char* key, int size) {
    const int saved = json.Get(key, size);
    // A size outside 0 to 1000 is ignored, and the bag keeps the one it has.
    return saved >= 0 && saved <= kMostPlaces ? saved : size;
  };
  _capacity = std::max(_capacity, readSize("capacity", _capacity));  // older saves can have fewer places
  _lockNumber = readSize("lock_number", _lockNumber);
  // Without a list in the save, the present content stays.
  if (!json.Has("all_items")) return;
  const Json::Array& entries = json["all_items"].Items();
  _allItems.clear();
  LoadEach(entries, "an item of the bag \"" + _begId + "\" is left out", [this](const Json& entry) {
    if (GetItemNum() >= kMostPlaces) return;
    const Item item = BegItem::CreateBegItemFromJson(entry.At("item"));
    int index = entry.At("index").AsInt();
    if (item->number <= 0) throw std::runtime_error("it is a stack of nothing");
    // Two entries for one slot both survive: the later one moves to the lowest free slot. An index
    // beyond the capacity is kept.
    if (index < 0 || GetBIBItem(index)) index = FirstFreeIndex();
    item->SetOwningBeg(this);
    item->SetOwningPlayer(_owningPlayer);
    _allItems.push_back(std::make_shared<BegItemInBeg>(item, index));
  });
}

}  // namespace seaside
