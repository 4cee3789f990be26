/*
 * Builds a stack from its item's table row, tracks its owner, tags and price, and converts it to
 * and from JSON. The constructor takes tags, properties and tool values from the row and gives a
 * container its inner bag. Loading runs that constructor first and then lays the saved values on
 * top, so a key that the save lacks usually leaves the row's value or the default. A stack's
 * player is either set directly or found through the bag that holds it, and a container can pass
 * tag changes on to its contents.
 */
#include "items/bags/BegItem.h"

#include "characters/PawnManager.h"
#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "items/bags/TBeg.h"
#include "items/use/ItemUseManager.h"
#include "tables/ItemConfig.h"
#include "tables/ItemTagConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace seaside {

namespace {

// Throwing keeps a stack without a row from being constructed, so the other methods use _config
// without a null test.
const ItemConfig* FindConfig(const std::string& id) {
  if (const ItemConfig* config = ItemConfig::GetData(id)) return config;
  Log::Error("item data is null,id: " + id);
  throw std::runtime_error("there is no item \"" + id + "\"");
}

// The plain values of a saved stack: the ones after the item's id, and below the ones at the end.
template <class Item, class Visit>
void VisitBeginning(Item& item, Visit visit) {
  // Item is const when saving and mutable when loading, so one list of keys serves both
  // directions.
  visit("config_info", item.config_info);
  visit("create_time_stamp", item.create_time_stamp);
  visit("last_check_stamp", item.last_check_stamp);
}
template <class Item, class Visit>
void VisitEnd(Item& item, Visit visit) {
  // A value added here is both saved and loaded, provided that its type has a Read overload. If a
  // key is renamed, loading skips the value in existing saves.
  visit("animal_is_dead", item._animal_is_dead);
  visit("animal_is_mature", item._animal_is_mature);
  visit("use_durability", item._useDurability);
  visit("durability", item._durability);
  visit("new_last_durability", item._lastDurability);
  visit("beat_back", item._beatBack);
  visit("handy", item._handy);
  visit("blast", item._addBlast);
  visit("last_upgrade_count", item._lastUpgrade);
  visit("power", item._power);
  visit("success_upgrade_count", item._successUpgradeCount);
  visit("scroll_success_ratio", item._scroll_success_ratio);
  visit("star_level", item._starLevel);
  visit("add_intval", item._add_intval);
  visit("is_male", item._isMale);
  visit("is_in_stall", item.is_in_stall);
  visit("stall_sale_money", item.stall_sale_money);
  visit("last_oxgen_val", item._lastOxgenVal);
  visit("this_equip_level", item._thisEquipLevel);
}

// The type of the field picks the overload when CreateBegItemFromJson visits the values.
void Read(const Json& json, int& value) { value = json.AsInt(); }
void Read(const Json& json, float& value) { value = json.AsFloat(); }
void Read(const Json& json, bool& value) { value = json.AsBool(); }
void Read(const Json& json, std::string& value) { value = json.AsText(); }

}  // namespace

Json EquipAdd::ArchiveSave() { return Json::MakeObject({{"id", _id}, {"val", _val}}); }

void EquipAdd::ArchiveLoad(const Json& json) {
  _id = json.At("id").AsText();
  _val = json.At("val").AsFloat();
}

// Members are initialized in the order of their declaration, so itemId must be declared before
// _config and create_time_stamp before last_check_stamp. FindConfig gets itemId because id has
// been moved from.
BegItem::BegItem(std::string id, Ref<PlayerState> owner)
    : itemId(std::move(id)),
      create_time_stamp(GameSeconds()),
      last_check_stamp(create_time_stamp),
      _config(FindConfig(itemId)) {
  tags = _config->Tags();
  _add_property = _config->Properties();
  // Must come before MakeOwnerBeg, which builds the bag's id from it: "box" with number 7 gets the
  // bag "box7".
  _uuid = ++_itemUUID;
  // With an owner, this already calls OnAddBegItem, which sees the tags and properties but not yet
  // the inner bag or the tool values. Without one it does nothing.
  SetOwningPlayer(owner);
  if (CheckHasTag("rong_qi")) MakeOwnerBeg();
  _useDurability = _config->ItemType == BegItemType::TOOL_;
  // Scrolls read the same properties as tools, but only tools get _useDurability.
  if (_useDurability || CheckHasTag("tool_scroll")) ReadToolProperties();
  _isMale = Random::Real() > 0.5f;
}

void BegItem::ReadToolProperties() {
  const auto read = [this](const char* key, int& value) {
    // A property that the row lacks leaves the field's default.
    if (const float* property = _add_property.Find(key)) value = Truncate(*property);
  };
  read("power", _power);
  read("beat_back", _beatBack);
  read("handy", _handy);
  read("blast", _addBlast);
  read("last_upgrade", _lastUpgrade);
  // One property fills both fields, so they start equal; a save stores them separately.
  read("durability", _durability);
  read("durability", _lastDurability);
  if (const float* ratio = _add_property.Find("scroll_success_ratio")) _scroll_success_ratio = *ratio;
}

void BegItem::MakeOwnerBeg() {
  owner_beg = std::make_shared<TBeg>(nullptr, itemId + std::to_string(_uuid), 0);
  owner_beg->SetTxtName(_config->textName);
  owner_beg->canBeAddItemFromEmptyItem = true;
  // The callback works on the bag that it is handed and captures nothing of this stack.
  owner_beg->GetBegOptions = [](TBeg& beg, int index) {
    const Ref<TBeg> inside = &beg;
    return std::vector<CommonOption>{{"取回",
                                      [inside, index] {
                                        // The item is removed only after the main bag has accepted
                                        // it, so one that doesn't fit stays in the container.
                                        const Ref<PlayerState> player = Player();
                                        if (player->MainBeg()->AddItem(inside->GetItem(index)))
                                          inside->RemoveItem(index);
                                        else
                                          CommonUIUtils::AddQuickMsg("背包已满", 3);
                                      }},
                                     {"丢弃", [inside, index] { inside->RemoveItem(index); }}};
  };
}

// The copy has its own _uuid and time stamps and, if it is a container, a new inner bag. The
// number, the contents, the owner, the durability and the equipment additions are not carried
// over.
std::shared_ptr<BegItem> BegItem::CreateOneCopy() const {
  const auto copy = std::make_shared<BegItem>(itemId);
  // Replaces the row's tags, so a tag that this stack has lost is missing from the copy too.
  copy->tags = tags;
  DynamicTags dynamicTags;  // copies, because each stack is frozen by itself
  for (const auto& [key, tag] : _dynamicTagDict) dynamicTags.Set(key, std::make_shared<DynamicTag>(*tag));
  copy->DirectSetDynamicTags(std::move(dynamicTags));
  copy->sale_money = sale_money;
  copy->_add_intval = _add_intval;
  copy->_add_property = _add_property;
  copy->_starLevel = _starLevel;
  return copy;
}

void BegItem::SetOwningBeg(Ref<TBeg> beg) {
  // Setting the same bag again must not renew the time stamp. Players are not notified here.
  if (beg == _owningBeg) return;
  _owningBeg = beg;
  _changeBegSecondStamp = GameSeconds();
}

Ref<PlayerState> BegItem::owningPlayer() const {
  // A player set directly takes precedence over the bag's.
  if (_owningPlayer) return _owningPlayer;
  return _owningBeg ? _owningBeg->OwningPlayer() : nullptr;
}

void BegItem::SetOwningPlayer(Ref<PlayerState> player) {
  // Has to be read before the field changes. With player A set directly and the stack in B's bag,
  // setting null tells A of the removal and B of the addition. If the bag already leads to the
  // given player, nothing is stored.
  const Ref<PlayerState> old = owningPlayer();
  if (player == old) return;
  _owningPlayer = player;
  if (old) old->OnRemoveBegItem(*this);
  if (const Ref<PlayerState> now = owningPlayer()) now->OnAddBegItem(*this);
}

std::string BegItem::Name() const {
  const std::string name = ItemName(itemId);
  return CheckHasTag("bian_zhi") ? name + " [" + GText::GetLocalizeText("变质") + "]" : name;
}

bool BegItem::CheckHasTag(std::string_view itemTag) const { return Contains(tags, itemTag); }

bool BegItem::CheckHasAnyTag(std::initializer_list<std::string_view> anyOf) const {
  return std::any_of(anyOf.begin(), anyOf.end(), [this](std::string_view tag) { return CheckHasTag(tag); });
}

bool BegItem::IsFood() const {
  // The type alone isn't enough; the use manager must also count the id as food.
  return _config->ItemType == BegItemType::FOOD_ && InGameManager::instance->ItemUseMgr().IsFood(itemId);
}

void BegItem::AddTag(const std::string& tag, bool toChildren) {
  // Excluded tags are dropped only when the tag is new. The contents are visited even if this
  // stack already had it, and each of them applies the exclusions to itself.
  if (!CheckHasTag(tag)) {
    tags.push_back(tag);
    if (const ItemTagConfig* config = ItemTagConfig::GetData(tag))
      for (const std::string& excluded : config->exclude_tags) RemoveTag(excluded);
  }
  if (toChildren && CheckOwnerBeg())
    for (const TBeg::Item& item : owner_beg->GetAllBegItems()) item->AddTag(tag, /*toChildren=*/true);
}

// A tag that isn't there is no error, and the contents are still visited. An entry in
// _dynamicTagDict stays.
void BegItem::RemoveTag(std::string_view tag, bool toChildren) {
  const auto found = std::find(tags.begin(), tags.end(), tag);
  if (found != tags.end()) tags.erase(found);
  if (toChildren && CheckOwnerBeg())
    for (const TBeg::Item& item : owner_beg->GetAllBegItems()) item->RemoveTag(tag, /*toChildren=*/true);
}

void BegItem::SetDynamicTag(const std::string& tag, int seconds, bool toChildren) {
  // Setting a tag again restarts the time of the existing entry. The contents get only the plain
  // tag, without a time of their own.
  std::shared_ptr<DynamicTag>& dynamic = _dynamicTagDict[tag];
  if (!dynamic) dynamic = std::make_shared<DynamicTag>(DynamicTag{.tag_id = tag});
  dynamic->start_time_stamp = GameSeconds();
  dynamic->custain_seconds = seconds;
  AddTag(dynamic->tag_id, toChildren);
}

// ToJson asks only for the bag's id, so a bag without capacity is still saved although it counts
// as absent here.
bool BegItem::CheckOwnerBeg() const {
  return owner_beg && !owner_beg->BegId().empty() && owner_beg->Capacity() > 0;
}

bool BegItem::HasUnlimitedDrillEnergy() const {
  const float* energy = itemId == "dian_zuan" ? _add_property.Find(UnlimitedDrillEnergyKey) : nullptr;
  return energy && *energy > 0;
}

int BegItem::GetReferencePrice() const {
  if (CheckHasTag("como_item") || CheckHasTag("own_supply")) return 0;
  double price = _config->Reference_Price;
  // The star factors multiply: a price of 100 becomes 150 with two stars and 225 with three. An
  // animal that is both dead and mature gets 0.6 times 1.5, about 0.9. The price stays a double
  // until the end, so it is converted only once.
  if (_starLevel >= 2) price *= 1.5;
  if (_starLevel >= 3) price *= 1.5;
  if (_config->ItemType == BegItemType::ANIMAL_) {
    if (_animal_is_dead) price *= 0.6;
    if (_animal_is_mature) price *= 1.5;
  }
  return Truncate(price);
}

// Uses the row's price alone, without stars, tags or the animal's state. An unknown id gives 0,
// where constructing a stack would throw.
int BegItem::GetReferencePrice(std::string_view itemId) {
  const ItemConfig* config = ItemConfig::GetData(itemId);
  return config ? config->Reference_Price : 0;
}

Json BegItem::ToJson() const {
  Json::Object json;
  json.Reserve(36);  // thousands are written for a save
  json.Add("uuid", _uuid);
  json.Add("item_id", itemId);
  json.Add("number", number);
  json.Add("second_stamp", _changeBegSecondStamp);
  const auto write = [&json](const char* key, const auto& value) { json.Add(key, value); };
  VisitBeginning(*this, write);
  // Only a player set directly is written; one found through the bag follows from the bag.
  if (_owningPlayer) json.Add("owning_player", _owningPlayer->PlayerNameId());
  Json properties = Json::MakeArray();
  // JSON has no NaN, and zeros are left out to be restored on loading.
  for (const auto& [key, value] : _add_property)
    if (value != 0 && !std::isnan(value)) properties.Push(Json::MakeObject({{"key", key}, {"value", value}}));
  json.Add("cook_add_property", std::move(properties));
  json.Add("gobad_process", gobad_process);
  json.Add("eat_time", eat_time);
  if (owner_beg && !owner_beg->BegId().empty()) json.Add("owner_beg", owner_beg->ToJson());
  json.Add("tags", Json::Array(tags.begin(), tags.end()));
  Json dynamics = Json::MakeArray();
  for (const auto& [key, tag] : _dynamicTagDict)
    dynamics.Push(
        Json::MakeObject({{"key", key},
                          {"value", Json::MakeObject({{"tag_id", tag->tag_id},
                                                      {"start_time_stamp", tag->start_time_stamp},
                                                      {"custain_seconds", tag->custain_seconds}})}}));
  json.Add("dynamic_tags", std::move(dynamics));
  json.Add("is_in_sale", is_in_sale);
  if (!optional_down_tag.empty()) json.Add("optional_down_tag", optional_down_tag);
  json.Add("sale_money", sale_money);
  json.Add("last_live_seconds", _lastLiveSeconds);
  if (!_jsdata_animal.IsNull()) json.Add("jsdata_animal", _jsdata_animal);
  VisitEnd(*this, write);
  Json adds = Json::MakeArray();
  for (const auto& add : _allEquipAddList) adds.Push(add->ArchiveSave());
  json.Add("all_equip_add_list", std::move(adds));
  return json;
}

std::shared_ptr<BegItem> BegItem::CreateBegItemFromJson(const Json& json) {
  // An id without a row throws here, before anything else is read.
  const auto item = std::make_shared<BegItem>(json.At("item_id").AsText());
  const auto read = [&json](const char* key, auto& value) {
    if (json.Has(key)) Read(json[key], value);
  };
  read("number", item->number);
  read("second_stamp", item->_changeBegSecondStamp);
  read("uuid", item->_uuid);
  VisitBeginning(*item, read);
  const Json::Array& properties = json["cook_add_property"].Items();
  // If a food's row gives a property 5 and the stack had 0, the save lacks it, and without this
  // step it would come back as 5. With an empty list the row's values stay.
  if (!properties.empty() && item->_config->ItemType == BegItemType::FOOD_)
    for (auto& [key, value] : item->_add_property) value = 0;  // what is 0 isn't saved
  for (const Json& property : properties)
    item->_add_property.Set(property.At("key").AsText(), property.At("value").AsFloat());
  // Sets the field directly, because SetOwningPlayer would call OnAddBegItem while the stack is
  // only half loaded.
  if (json.Has("owning_player") && PawnManager::instance)
    item->_owningPlayer = PawnManager::instance->GetPlayerByPeopleNameId(json["owning_player"].AsText());
  read("gobad_process", item->gobad_process);
  if (json.Has("eat_time")) item->eat_time = static_cast<float>(json["eat_time"].AsInt());
  // The inner bag exists only if the constructor found the container tag in the row; otherwise
  // saved contents are ignored.
  if (json.Has("owner_beg") && item->owner_beg) item->owner_beg->FromJsonData(json["owner_beg"]);

  // The saved tags replace the row's, but a save without a list keeps them. They are pushed
  // directly, so the exclusions of AddTag don't run.
  if (json.Has("tags")) item->tags.clear();
  for (const Json& tag : json["tags"].Items())
    if (!Trim(tag.AsText()).empty()) item->tags.push_back(tag.AsText());
  // Adds the tags that the row didn't have when the game was saved.
  for (const std::string& tag : item->_config->Tags())
    if (!item->CheckHasTag(tag)) item->tags.push_back(tag);
  // Filled directly, because SetDynamicTag would restart the time instead of keeping the saved
  // start.
  for (const Json& entry : json["dynamic_tags"].Items()) {
    const Json& value = entry.At("value");
    const DynamicTag tag{value.At("start_time_stamp").AsInt(), value.At("custain_seconds").AsInt(),
                         value.At("tag_id").AsText()};
    item->_dynamicTagDict.Set(entry.At("key").AsText(), std::make_shared<DynamicTag>(tag));
  }

  read("is_in_sale", item->is_in_sale);
  read("optional_down_tag", item->optional_down_tag);
  read("sale_money", item->sale_money);
  read("last_live_seconds", item->_lastLiveSeconds);
  item->_jsdata_animal = json["jsdata_animal"];
  // VisitEnd would overwrite the ratio with the saved one. Putting it back lets a change in the
  // table reach scrolls that are already in a save.
  const float ratioOfRow = item->_scroll_success_ratio;
  VisitEnd(*item, read);
  item->_scroll_success_ratio = ratioOfRow;
  for (const Json& entry : json["all_equip_add_list"].Items()) {
    item->_allEquipAddList.push_back(std::make_shared<EquipAdd>());
    item->_allEquipAddList.back()->ArchiveLoad(entry);
  }
  return item;
}

}  // namespace seaside
