/*
 * Keeps the plans for making items and the list of those the player has learned, and runs the jobs
 * of making and breaking down. `ReparseItemMakeInfo` fills the plans, `OnGameStart` drops those
 * with unknown items and starts the learned list afresh, and `ArchiveLoad` adds to that list, so
 * it has to come last. Both jobs check first, then go through `Work`, which takes the energy at
 * once and delivers after a delay; a result of true thus says that the work began, not that it is
 * done.
 */
#include "items/ItemMakeConfigManager.h"

#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/GameDataAssetConfigFile.h"
#include "core/save/DataTranslateTool.h"
#include "core/save/LoadEach.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "items/Giving.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"

#include <algorithm>

namespace seaside {

namespace {

constexpr float kMakeTime = 1.5f;  // seconds
constexpr float kMakeGreenExp = 15, kMakeRedExp = 30, kBreakDownGreenExp = 5, kBreakDownRedExp = 10;

ItemMakeInfo ReadMakeInfo(const Json& entry) {
  ItemMakeInfo info;
  info._id = entry.At("id").AsText();
  info._need_skill = entry.Get("need_skill", "null");
  info._oriented = entry.Get("oriented", false);
  const std::string& type = entry.At("type").AsText();
  // Another type leaves the default of `ItemMakeInfo` in place.
  if (type == "furniture") info._makeItemType = ItemMakeInfo::Furniture;
  if (type == "material") info._makeItemType = ItemMakeInfo::Material;
  for (const Json& need : entry.At("need_item_list").Items())
    info._allNeedItems.push_back({need.At("id").AsText(), need.At("number").AsInt()});
  return info;
}

bool NamesOnlyItems(const ItemMakeInfo& info) {
  return ItemConfig::GetData(info._id) && std::ranges::all_of(info._allNeedItems, [](const auto& need) {
           return ItemConfig::GetData(need.needItemId);
         });
}

// Shows nothing if the item table lacks the id; `{0}` in the pattern becomes the item's name.
void Announce(std::string_view title, std::string_view pattern, std::string_view itemId) {
  const ItemConfig* row = ItemConfig::GetData(itemId);
  if (!row) return;
  CommonUIUtils::AddRightDownPop(title, GText::GFormat(pattern, {ItemName(itemId)}), row->Sprite());
}

// Takes the energy, shows a progress bar above the player, and calls `deliver` at the end.
void Work(int energy, std::function<void()> deliver) {
  const Ref<PlayerController> player = Hero();
  // The callback below takes this lock off again; each one needs its release.
  player->AddLockPlayerInput();
  player->_player->_val_energy.AddVal(static_cast<float>(-energy), /*playEffect=*/true,
                                      /*playStepEffect=*/true);
  CommonUIUtils::ShowSimpleProcessPanel(player->Host(), kMakeTime);
  Sequence().Wait(kMakeTime).Call(player, [player, deliver = std::move(deliver)] {
    player->RemoveLockPlayerInput();
    deliver();
  });
}

}  // namespace

void ItemMakeConfigManager::ReparseItemMakeInfo(const std::vector<std::string>& assets) {
  _allItemMakeDict.Clear();
  for (const std::string& asset : assets) {
    const Json text = GameDataAssetConfigFile::LoadTextAsset(asset);
    LoadEach(text["make_item_config"].Items(), "a recipe of \"" + asset + "\" is left out",
             [this](const Json& entry) {
               const ItemMakeInfo info = ReadMakeInfo(entry);
               // The plans of all assets share one dictionary. The throw comes before `Set`, so
               // the first plan of an id stays.
               if (_allItemMakeDict.Has(info._id)) throw std::runtime_error(info._id + " stands there twice");
               _allItemMakeDict.Set(info._id, info);
             });
  }
}

void ItemMakeConfigManager::OnGameStart() {
  std::vector<std::string> broken;  // plans are loaded before the item table
  // Collected first and removed afterwards, since removing would disturb a loop over the
  // dictionary.
  for (const auto& [id, info] : _allItemMakeDict)
    if (!NamesOnlyItems(info)) broken.push_back(id);
  for (const std::string& id : broken) {
    Log::Warning("the plan of " + id + " names an unknown item and is left out");
    _allItemMakeDict.Remove(id);
  }
  _playerLearnedItems.clear();
  for (const auto& [id, info] : _allItemMakeDict)
    if (info._oriented) _playerLearnedItems.push_back(id);
}

bool ItemMakeConfigManager::HasLearned(std::string_view id) const {
  return Contains(_playerLearnedItems, id);
}

void ItemMakeConfigManager::AddPlayerLearnItem(std::string_view id) {
  if (HasLearned(id)) return;
  if (!GetItemMakeInfo(id)) return Log::Error("can't find make item info : " + std::string(id));
  Announce("学会制作新的物品", "您学会了制作<color=red>{0}</color>,赶紧动手试试吧!", id);
  _playerLearnedItems.emplace_back(id);
}

std::vector<const ItemMakeInfo*> ItemMakeConfigManager::GetMakeInfoList() const {
  std::vector<const ItemMakeInfo*> infos;
  // A save may hold ids that have no plan; they stay in the learned list but are skipped here.
  for (const std::string& id : _playerLearnedItems)
    if (const ItemMakeInfo* info = GetItemMakeInfo(id)) infos.push_back(info);
  return infos;
}

// The scarcest need sets the limit: 7 units of a material at 2 each allow 3. The id must have a
// plan, and the numbers in it must not be 0, as they divide.
int ItemMakeConfigManager::MostToMake(std::string_view id) const {
  int most = Player()->_val_energy.ThisValInt() / kMakeEnergy;
  for (const auto& [material, number] : GetItemMakeInfo(id)->_allNeedItems)
    most = std::min(most, MainBag()->GetItemNumber(material) / number);
  return most;
}

bool ItemMakeConfigManager::CanMake(std::string_view id, int count) const {
  const ItemMakeInfo* info = GetItemMakeInfo(id);
  if (!info || count < 1) return false;
  if (info->NeedsSkill() && !PeopleSkillDataManager::instance->CheckHasSkill(info->_need_skill))
    return CommonUIUtils::Refuse("制造技能等级不足");
  if (Player()->_val_energy.ThisValInt() / kMakeEnergy < count) return CommonUIUtils::Refuse("精力不足");
  // Dividing by the count gives the same answer as multiplying by it, without overflow: 3 pieces
  // at 2 each need 6, and 5 / 3 = 1 is too few while 6 / 3 = 2 is enough.
  for (const auto& [material, number] : info->_allNeedItems)
    if (MainBag()->GetItemNumber(material) / count < number) return CommonUIUtils::Refuse("所需材料不足");
  return true;
}

bool ItemMakeConfigManager::MakeItem(std::string_view id, int count) {
  if (!CanMake(id, count)) return false;
  const ItemMakeInfo* info = GetItemMakeInfo(id);
  // Taken before the wait, so that the same materials can't be spent twice. After `CanMake` the
  // product is no more than what the bag holds.
  for (const auto& [material, number] : info->_allNeedItems) MainBag()->DeleteItem(material, number * count);
  // The callback runs after the wait, when the caller's `id` may be gone, hence the copies.
  Work(kMakeEnergy * count, [id = info->_id, count] {
    // Gives one stack, with its own message, for each piece.
    for (int i = 0; i < count; ++i) Give(id, 1, /*isRightDownPop=*/true);
    PeopleSkillDataManager::instance->AddGreenExp(kMakeGreenExp * static_cast<float>(count),
                                                  /*exclude_ratio=*/false);
    PeopleSkillDataManager::instance->AddRedExp(kMakeRedExp * static_cast<float>(count),
                                                /*exclude_ratio=*/false);
    Announce("制作成功", "你成功地制作出了<color=yellow>{0}</color>", id);
  });
  return true;
}

// Checks and takes just the energy; nothing here removes the item itself from a bag.
bool ItemMakeConfigManager::BreakDownItem(std::string_view id) {
  const ItemMakeInfo* info = GetItemMakeInfo(id);
  if (!info) return false;
  if (Player()->_val_energy.ThisValInt() < kBreakDownEnergy) return CommonUIUtils::Refuse("精力不足");
  Work(kBreakDownEnergy, [info = *info] {
    // The number is drawn with 1 as its lower bound, so no material is lost entirely.
    for (const auto& [material, number] : info._allNeedItems)
      Give(material, Random::Int(1, number), /*isRightDownPop=*/true);
    PeopleSkillDataManager::instance->AddGreenExp(kBreakDownGreenExp, /*exclude_ratio=*/false);
    PeopleSkillDataManager::instance->AddRedExp(kBreakDownRedExp, /*exclude_ratio=*/false);
    Announce("分解成功", "你成功地分解了<color=yellow>{0}</color>", info._id);
  });
  return true;
}

Json ItemMakeConfigManager::ArchiveSave() {
  return Json::MakeObject({{"learned_items", DataTranslateTool::StrListToJson(_playerLearnedItems)}});
}

// Without a list in the save, the starting plans remain. With one, ids that are there already,
// such as those plans, are skipped and don't appear twice.
void ItemMakeConfigManager::ArchiveLoad(const Json& json) {
  if (!json["learned_items"].IsArray()) return;
  for (const Json& id : json["learned_items"].Items())
    if (id.IsText() && !HasLearned(id.AsText())) _playerLearnedItems.push_back(id.AsText());
}

}  // namespace seaside
