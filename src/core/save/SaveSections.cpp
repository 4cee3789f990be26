/*
 * Maps each top-level key of a save document to the code that checks, saves and loads its value,
 * all driven by one table. Saving follows the table from top to bottom, while checking and loading
 * follow `loadOrder`. A section is handled either by an object with ArchiveSave and ArchiveLoad or
 * by a pair of functions of its own. Check changes nothing in the game and Load doesn't test the
 * kinds of the values, so Check belongs before Load.
 */
#include "core/save/SaveSections.h"

#include "characters/PawnManager.h"
#include "core/ConfigManager.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/save/SaveDocument.h"
#include "core/time/ClockManager.h"
#include "dialog/DialogContentManager.h"
#include "dialog/FateManager.h"
#include "economy/InvestmentManager.h"
#include "front/AdManager.h"
#include "homes/festive/LanternRiddleArchiveManager.h"
#include "homes/festive/LanternRiddleConfigManager.h"
#include "items/ItemMakeConfigManager.h"
#include "items/RecipeManager.h"
#include "player/growth/InspirationTagManager.h"
#include "player/growth/PeopleSkillDataManager.h"
#include "social/SocialManager.h"
#include "social/mail/MailManager.h"
#include "tasks/PlayerGuideManager.h"
#include "tasks/TownTaskManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/notices/RedDotManager.h"
#include "world/BaseSceneManager.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <functional>
#include <vector>

namespace seaside {

namespace {

// A row that isn't obsolete needs an `owner` or a `save`, since Save calls one of them without
// testing for null. A row with neither `owner` nor `load` is checked, but Load passes over it.
struct SaveSection {
  const char* key;
  // The predicate that Check calls on the value. Rows with an owner keep this default, so their
  // managers are handed an object.
  bool (Json::*isOfKind)() const = &Json::IsObject;
  bool isRequired = false;
  // Separate from the position in the table: scene_manager (4) is loaded before pawn_manager (5),
  // though it is written after it.
  int loadOrder = 0;
  // A std::function, because the lambdas return pointers to different manager types, and it
  // converts each of them to ArchiveInterface*. A plain function pointer would not accept them. It
  // is called anew for each save and load, so the objects needn't exist when the table is built.
  std::function<ArchiveInterface*()> owner = nullptr;  // if there is none, `save` and `load` are called
  Json (*save)() = nullptr;
  void (*load)(const Json& value) = nullptr;
  void (*beforeLoad)() = nullptr;  // called even if the document lacks the section
  bool isObsolete = false;         // only in saves of older versions
};

// `&*` gives a plain pointer whether `instance` is a raw pointer or a smart one.
template <class Manager>
ArchiveInterface* The() {
  return &*Manager::instance;
}
GameDataManager& Data() { return TotalGameManager::instance->GameDataMgr(); }

// The id becomes part of file names. "12_7" is kept, while "a/b", an empty text or 65 digits are
// replaced by a new id.
void LoadArchiveId(const Json& value) {
  ConfigManager& config = *ConfigManager::instance;
  config._archive_uuid = value.AsText();
  // Replaces an id that can't be a file name. The game then saves to a new file.
  if (!SaveDocument::IsSaveId(config._archive_uuid)) config.CreateArchiveUUID();
}

// In the order in which they stand in the document.
const SaveSection kSections[] = {
    {.key = "game_version",  // loaded by ArchiveManager
     .isOfKind = &Json::IsText,
     .save = [] { return Json(TotalGameManager::instance->VersionId()); }},
    {.key = "time_manager", .isRequired = true, .loadOrder = 3, .owner = The<ClockManager>},
    {.key = "pawn_manager", .isRequired = true, .loadOrder = 5, .owner = The<PawnManager>},
    {.key = "scene_manager", .isRequired = true, .loadOrder = 4, .owner = The<BaseSceneManager>},
    {.key = "fate_manager", .isRequired = true, .loadOrder = 2, .owner = [] { return &Game().FateMgr(); }},
    {.key = "red_dot_manager",
     .isRequired = true,
     .loadOrder = 6,
     .owner = [] { return &Game().RedDotMgr(); }},
    {.key = "social_manager",
     .isRequired = true,
     .loadOrder = 7,
     .owner = [] { return &Game().SocialMgr(); }},
    {.key = "inspiration_tag_manager", .loadOrder = 10, .owner = [] { return &Game().InspirationTagMgr(); }},
    {.key = "people_skill_data_manager", .loadOrder = 11, .owner = The<PeopleSkillDataManager>},
    {.key = "mail_manager", .loadOrder = 12, .owner = The<MailManager>},
    {.key = "recipe_manager", .loadOrder = 13, .owner = [] { return &Data().RecipeMgr(); }},
    {.key = "player_vehicle_this_uuid",
     .isOfKind = &Json::IsNumber,
     .loadOrder = 8,
     .save = [] { return Json(VehicleBase::player_vehicle_this_uuid); },
     .load = [](const Json& value) { VehicleBase::player_vehicle_this_uuid = value.AsInt(); }},
    {.key = "investment_manager", .loadOrder = 15, .owner = [] { return &Game().InvestmentMgr(); }},
    {.key = "town_task_manager", .loadOrder = 16, .owner = [] { return &Game().TTownTaskManager(); }},
    {.key = "town_activity_manager",
     .loadOrder = 18,
     .owner = [] { return &Game().IngameTownActivityMgr(); }},
    {.key = "item_make_config_manager", .loadOrder = 17, .owner = [] { return &Data().ItemMakeConfigMgr(); }},
    {.key = "guide_manager", .loadOrder = 14, .owner = [] { return &Game().PlayerGuideMgr(); }},
    {.key = "ad_manager",
     .loadOrder = 19,
     .save =
         [] {
           // If the game has no advert manager, a temporary one is saved, so the section is
           // written in either case.
           const auto adverts = TotalGameManager::instance->TAdManager();
           return adverts ? adverts->ArchiveSave() : AdManager().ArchiveSave();
         },
     .load =
         [](const Json& value) {
           // Without an advert manager the saved section is ignored.
           if (const auto adverts = TotalGameManager::instance->TAdManager()) adverts->ArchiveLoad(value);
         }},
    {.key = "lantern_riddle_manager",
     .loadOrder = 20,
     .save = LanternRiddleArchiveManager::ArchiveSave,
     .load = LanternRiddleArchiveManager::ArchiveLoad,
     .beforeLoad = LanternRiddleConfigManager::AssignRandomRiddlesForAllLanterns},
    {.key = "sceneitem_uuid",
     .isOfKind = &Json::IsNumber,
     .isRequired = true,
     .loadOrder = 1,
     .save = [] { return Json(SceneItem::SCENEITEM_UUID); },
     .load = [](const Json& value) { SceneItem::SCENEITEM_UUID = value.AsInt(); }},
    {.key = "update_tag_list",  // loaded by ArchiveManager
     .isOfKind = &Json::IsArray,
     .save = [] { return Json(Json::Array{"property_max_val_bug_fix"}); }},
    {.key = "player_set_name",
     .isOfKind = &Json::IsText,
     .isRequired = true,
     .loadOrder = 22,
     .save = [] { return Json(ConfigManager::instance->_player_set_name); },
     .load = [](const Json& value) { ConfigManager::instance->_player_set_name = value.AsText(); }},
    {.key = "archive_uuid",
     .isOfKind = &Json::IsText,
     .isRequired = true,
     .loadOrder = 21,
     .save = [] { return Json(ConfigManager::instance->_archive_uuid); },
     .load = LoadArchiveId},
    {.key = "dialog_content_manager",
     .loadOrder = 9,
     .owner = [] { return &Data().DialogContentMgr(); },
     .isObsolete = true}};

// The pointers lead into the constant table, so they stay valid after the return.
std::vector<const SaveSection*> InLoadOrder() {
  std::vector<const SaveSection*> sections;
  for (const SaveSection& section : kSections) sections.push_back(&section);
  // Rows without a `loadOrder` have 0 and come first, and the stable sort leaves them in table
  // order: game_version, update_tag_list, then sceneitem_uuid (1) and fate_manager (2).
  // archive_uuid (21) and player_set_name (22) come last, so if an earlier section throws, neither
  // of them is taken from the document.
  std::ranges::stable_sort(sections, {}, &SaveSection::loadOrder);
  return sections;
}

}  // namespace

void SaveSections::Check(const Json& document) {
  for (const SaveSection* section : InLoadOrder()) {
    // A missing optional section is fine. A missing required one goes on to At, which throws.
    if (!section->isRequired && !document.Has(section->key)) continue;
    const Json& value = document.At(section->key);
    if (!(value.*section->isOfKind)())
      throw std::runtime_error(std::string("\"") + section->key + "\" is " + value.KindName());
  }
  // The loop above has checked only that this is a list. Each tag is read as text here just for
  // the exception; the result is dropped.
  for (const Json& tag : document["update_tag_list"].Items()) tag.AsText();
}

void SaveSections::Save(Json& document) {
  // An obsolete section can still be loaded, but isn't written.
  for (const SaveSection& section : kSections)
    if (!section.isObsolete)
      document[section.key] = section.owner ? section.owner()->ArchiveSave() : section.save();
}

// Nothing is undone if a section throws: those before it stay loaded and those after it are not
// reached.
void SaveSections::Load(const Json& document) {
  for (const SaveSection* section : InLoadOrder()) {
    // Comes before the test for the key, so the lanterns are assigned riddles even if the document
    // has no lantern_riddle_manager.
    if (section->beforeLoad) section->beforeLoad();
    if (!document.Has(section->key)) continue;
    const Json& value = document[section->key];
    if (section->owner) section->owner()->ArchiveLoad(value);
    if (section->load) section->load(value);
  }
}

}  // namespace seaside
