/*
 * Plays the whole game headless and checks that saves come back complete, that bad files and
 * failed loads do no harm, which saves are kept, when saving has to wait, how cloud copies behave,
 * and that a save survives the death of the process. The fixture gives the game a fixed name and
 * id, so the file of the running game is the one of kId. Tests save through the manager, read or
 * forge files with SaveDocument, and load by choosing a slot in the title scene and opening the
 * main scene. Work goes on over frames, so checks come after Run().
 */
#include "characters/Pawn.h"
#include "characters/PawnManager.h"
#include "core/ConfigManager.h"
#include "core/Game.h"
#include "core/GameDataManager.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "core/save/ArchiveManager.h"
#include "core/save/SaveDocument.h"
#include "core/save/SaveSections.h"
#include "core/time/ClockManager.h"
#include "core/time/DurationEffectManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/Picture.h"
#include "engine/driver/Inspector.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"
#include "farm/animals/PetPawn.h"
#include "homes/furniture/SII_YaoYaoMa.h"
#include "items/Giving.h"
#include "items/ItemMakeConfigManager.h"
#include "items/RecipeManager.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "platform/LocalStoreAccount.h"
#include "platform/Platform.h"
#include "support/DataFolder.h"
#include "support/Townspeople.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/notices/MsgCell.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cmath>
#include <csignal>
#include <set>
#include <sys/resource.h>
#include <thread>

namespace seaside {
namespace {

// Returns where two documents differ, without the values of these keys, or an empty text if they are equal.
// Characters may stand a little higher or lower.
std::string Difference(const Json& a, const Json& b, const std::set<std::string, std::less<>>& but) {
  const auto both = [&] { return ": " + a.Write().substr(0, 200) + " and " + b.Write().substr(0, 200); };
  // Sizes count the ignored keys too, so a key that is missing on one side makes the objects
  // differ even if its value would not matter.
  if (a.IsObject() && b.IsObject() && a.Size() == b.Size()) {
    for (const auto& [key, value] : a.Members()) {
      if (but.contains(std::string_view(key))) continue;
      if (!b.Has(key)) return key + both();
      // The path grows from the inside out: second_stamp with 5 and 6 inside time_manager gives
      // "time_manager/second_stamp/: 5 and 6".
      if (const std::string inside = Difference(value, b[key], but); !inside.empty())
        return key + "/" + inside;
    }
    return "";
  }
  if (a.IsArray() && b.IsArray() && a.Size() == b.Size()) {
    for (size_t i = 0; i < a.Size(); ++i)
      if (const std::string inside = Difference(a[i], b[i], but); !inside.empty())
        return std::to_string(i) + "/" + inside;
    return "";
  }
  // The tolerance holds as soon as one of the two numbers is not an integer: 1.5 and 1.51 count as
  // equal, while the integers 1 and 2 do not.
  const bool areReal = a.IsNumber() && b.IsNumber() && !(a.IsInt() && b.IsInt());
  return a == b || (areReal && std::abs(a.AsDouble() - b.AsDouble()) < 0.02) ? "" : both();
}

// Each load changes the sorting order of plants at random.
Json WithoutDepthOfPlants(Json document) {
  for (Json& place : document["scene_manager"]["scene_list"].Items())
    for (Json& block : place["all_farmlandblocks"].Items())
      for (Json& plant : block["all_land_items"].Items()) plant.Members().Remove("sorting_order");
  return document;
}

// The whole game, with a data folder of its own.
class ArchiveManagerTest : public testing::Test {
 protected:
  ArchiveManagerTest() {
    Log::SetPrinted(LogLevel::Exception);
    Platform::instance() = Platform();
    engine.emplace(Engine::Options{.screen = {.headless = true}, .seed = 1});
    Tasks::instance().SetWaiting(true);
    Open("mainscene");
    // A new game gets its name and id here by hand. Without this id the tests would not find its
    // file under kId.
    Config()._player_set_name = "小明";
    Config()._archive_uuid = kId;
  }
  ~ArchiveManagerTest() override {
    // The engine ends on the platform it ran with. Only then is that replaced, so that store
    // failures and logins set by one test do not reach the next.
    engine.reset();
    Platform::instance() = Platform();
  }

  static constexpr const char* kId = "2026_03_07_21_05_09";
  static ArchiveManager& Archive() { return *ArchiveManager::instance; }
  static ConfigManager& Config() { return *ConfigManager::instance; }
  // The cast holds only while the store is the local one that a fresh Platform brings.
  static LocalStoreAccount& Store() { return static_cast<LocalStoreAccount&>(*Platform::instance().store); }

  void Run(int frames) {
    for (int i = 0; i < frames; ++i) engine->RunFrame(1 / 60.f);
  }
  void Open(const char* scene) {
    Scenes::instance().Switch(scene);
    Run(2);  // nobody has walked on yet
  }
  Json SaveAndRead(bool toCloud = false) {
    EXPECT_TRUE(Archive().Save(false, toCloud));
    // The file is read after a few frames, so that a save can finish over them.
    Run(3);
    return ReadSave(kId);
  }
  static Json ReadSave(const std::string& id) {
    std::string bytes;
    // A missing file gives a null document, which the tests below take as the sign that nothing
    // was saved.
    return Files::Read(SaveDocument::FileOf(id), bytes) ? SaveDocument::FromBytes(bytes) : Json();
  }
  static void WriteSave(const std::string& id, const Json& document) {
    Files::Write(SaveDocument::FileOf(id), SaveDocument::ToBytes(document));
  }
  // Back to the title screen, and from there into the first slot.
  void LoadFirst() {
    Open("start_scene");
    // The tests write and remove files behind the manager's back, so the list is read again.
    Archive().ReGetCacheDataFiles();
    const auto slots = Archive().GetAllCacheDataFileList();
    // ASSERT leaves only this helper and not the test that called it. The test goes on and its own
    // checks fail.
    ASSERT_FALSE(slots.empty());
    Archive()._thisSelectCacheDataFile = slots.front();
    Open("mainscene");
  }

  const DataFolder folder;
  std::optional<Engine> engine;
};

TEST_F(ArchiveManagerTest, ASavedGameComesBackWhole) {
  // Clock, characters and pets are stopped, so that saves made one after another can be compared
  // field by field.
  const auto holdStill = [this] {
    ClockManager::instance->AddPauseGame();
    PawnManager::instance->SetIsPauseAllPawns(true);
    HoldTownspeople();
    for (const Ref<PetPawn>& pet : World::instance().All<PetPawn>()) pet->SetEnabled(false);
    Run(60);  // until nobody falls any more
  };
  HoldTownspeople();
  ClockManager::instance->addTimes(40 * 86400);
  Run(60);  // the story catches up with the date
  holdStill();
  // Two saves of a game that stands still may differ only in their time stamps and in
  // dynamic_uuid.
  const Json first = SaveAndRead(), second = SaveAndRead();
  std::string keys;
  for (const auto& [key, value] : first.Members()) keys += key + " ";
  // The order of the sections is part of the comparison. A new section has to be entered here at
  // its place.
  EXPECT_EQ(
      keys,
      "second_time_stamp data_time_str total_time is_manual game_version time_manager pawn_manager "
      "scene_manager fate_manager red_dot_manager social_manager inspiration_tag_manager "
      "people_skill_data_manager mail_manager recipe_manager player_vehicle_this_uuid investment_manager "
      "town_task_manager town_activity_manager item_make_config_manager guide_manager ad_manager "
      "lantern_riddle_manager sceneitem_uuid update_tag_list player_set_name archive_uuid saved_at "
      "img_path ");
  EXPECT_EQ(Difference(first, second, {"data_time_str", "saved_at", "dynamic_uuid"}), "");

  // Name and id are emptied, so that their values after the load can only come from the file.
  Config()._player_set_name = Config()._archive_uuid = "";
  LoadFirst();
  holdStill();
  EXPECT_EQ(Config()._player_set_name, "小明");
  EXPECT_TRUE(Archive().CheckHasUpdateTag("property_max_val_bug_fix"));
  const Json third = SaveAndRead();
  EXPECT_EQ(third["total_time"]["month"].AsInt(), first["total_time"]["month"].AsInt());
  EXPECT_GE(third["sceneitem_uuid"].AsInt(), first["sceneitem_uuid"].AsInt()) << "no number is given twice";
  // A load puts all items into their bags again, and the player learns the own hair style. Shops open when
  // their keepers arrive.
  EXPECT_EQ(Difference(WithoutDepthOfPlants(first), WithoutDepthOfPlants(third),
                       {"data_time_str", "saved_at", "dynamic_uuid", "second_time_stamp", "total_time",
                        "time_manager", "second_stamp", "last_check_stamp", "had_made_hair_style", "is_open",
                        "sceneitem_uuid"}),
            "");
  Templates::instance().Create("workbench");
  Inspector::Call("TestTool.ConvertArchive", std::string(kId) + ".gsave");
  std::string plain;
  ASSERT_TRUE(Files::Read(SaveDocument::FileOf(kId).string() + ".nc", plain));
  // The converted file lies beside the save with the ending .nc and is plain JSON with the same
  // content.
  EXPECT_EQ(Json::Parse(plain), third);

  Open("start_scene");
  ASSERT_EQ(Archive().GetAllCacheDataFileList().size(), 1u);
  EXPECT_EQ(Archive().GetAllCacheDataFileList()[0]->img_tex->size, Vec2(800, 600));
}

TEST_F(ArchiveManagerTest, ANewGameKnowsNothingOfTheLast) {
  // The reference stays the same through all scene changes below, so a new game has to empty this
  // object and a load has to fill it.
  RecipeManager& recipes = TotalGameManager::instance->GameDataMgr().RecipeMgr();
  recipes.CheckAndAddNewLearnedRecipe("mi_fan");
  SaveAndRead();
  // No slot is chosen here, so the main scene begins a new game.
  Open("start_scene");
  Open("mainscene");
  EXPECT_FALSE(recipes.HasLearnedRecipe("mi_fan"));
  LoadFirst();
  EXPECT_TRUE(recipes.HasLearnedRecipe("mi_fan"));
}

TEST_F(ArchiveManagerTest, WhatIsNoSaveHarmsNothing) {
  const Json good = SaveAndRead();
  const std::string bytes = SaveDocument::ToBytes(good);
  // The contents are nothing at all, half a save, JSON that was not packed by ToBytes(), and a
  // packed array instead of an object. None may appear in the list, which keeps its one good slot.
  const struct {
    std::string bytes;
  } unreadable[] = {
      {""}, {bytes.substr(0, bytes.size() / 2)}, {good.Write()}, {SaveDocument::ToBytes(Json::Array{1})}};
  for (const auto& [content] : unreadable) {
    Files::Write(SaveDocument::FileOf("1"), content);
    Archive().ReGetCacheDataFiles();
    EXPECT_EQ(Archive().GetAllCacheDataFileList().size(), 1u) << content.substr(0, 20);
  }
  std::filesystem::remove(SaveDocument::FileOf("1"));

  enum { Refused, Loads };
  const struct {
    // A null value means that the key is removed. Missing or mistyped sections are refused, while
    // an unknown section, a later game version or an odd picture path does not stop a load.
    const char* key;
    Json value;
    int outcome;
  } cases[] = {{"archive_uuid", {}, Refused},
               {"social_manager", {}, Refused},
               {"pawn_manager", "text", Refused},
               {"town_task_manager", 5, Refused},
               {"time_manager", Json::MakeObject({{"second_stamp", -2147483647}}), Refused},
               {"update_tag_list", Json::Array{1}, Refused},
               {"game_version", "999.0", Loads},
               {"manager_of_tomorrow", Json::Array{1}, Loads},
               {"img_path", "/etc/hostname", Loads},
               {"sceneitem_uuid", 2147483647, Loads},
               {"archive_uuid", "../../evil", Loads}};
  for (const auto& [key, value, outcome] : cases) {
    Json document = good;
    document["player_set_name"] = "other";
    // The late date puts this save at the head of the list, where LoadFirst() takes it.
    document["data_time_str"] = "2999/01/01 00:00";
    if (value.IsNull())
      document.Members().Remove(key);
    else
      document[key] = value;
    WriteSave("1", document);
    LoadFirst();
    EXPECT_EQ(Scenes::instance().ActiveName(), outcome == Loads ? "mainscene" : "start_scene") << key;
    if (outcome == Loads) {
      EXPECT_EQ(Config()._player_set_name, "other") << key;
      // An id like ../../evil must not become the id of the running game, since file names are
      // made from it.
      EXPECT_TRUE(SaveDocument::IsSaveId(Config()._archive_uuid)) << key;
    }
  }
  // None of the loads, refused or not, may have touched the other save.
  EXPECT_EQ(ReadSave(kId), good);
}

TEST_F(ArchiveManagerTest, AHalfLoadedGameIsNotSaved) {
  Json document = SaveAndRead();
  const auto slot = std::make_shared<CacheDataFile>();
  slot->jsondata = document;
  // The wrong type is found before the load changes anything, so the running game is still whole
  // and may be saved.
  slot->jsondata["archive_uuid"] = 5;
  EXPECT_THROW(Archive().Load(slot), std::runtime_error);  // before anything changed
  EXPECT_TRUE(Archive().Save(false, false));
  slot->jsondata = document;
  slot->jsondata["time_manager"] = Json::MakeObject();  // its owner can't read it
  EXPECT_THROW(Archive().Load(slot), std::runtime_error);
  // This time the load broke off halfway. Saving is refused from here on, also in the title scene,
  // until a new game has been opened. Otherwise the half-loaded state would replace a good file.
  EXPECT_FALSE(Archive().Save(false, false));
  Open("start_scene");
  EXPECT_FALSE(Archive().Save(false, false));
  Open("mainscene");
  EXPECT_TRUE(Archive().Save(false, false));
}

TEST_F(ArchiveManagerTest, ThreePlaythroughsStay) {
  // The save made here is a sixth file, under kId. Its date is far earlier than those of 2999.
  const Json good = SaveAndRead();
  const struct {
    const char *id, *date;
    bool isManual;
  } cases[] = {{"1", "2999/01/03 10:00", false},
               {"2", "2999/01/02 10:00", true},
               {"3", "2999/01/03 09:59", false},
               {"4", "", false},
               {"5", "2999/10/01 10:00", false}};
  for (const auto& [id, date, isManual] : cases) {
    Json document = good;
    document["archive_uuid"] = id;
    document["data_time_str"] = date;
    document["is_manual"] = isManual;
    WriteSave(id, document);
  }
  Files::Write(SaveDocument::ThumbnailOf("4"), "");
  Archive().ReGetCacheDataFiles();
  std::string ids;
  for (const auto& slot : Archive().GetAllCacheDataFileList()) ids += slot->archive_uuid;
  // The three newest automatic saves stay, 5, 1 and 3, and the manual 2 stays beside them although
  // it is the oldest of the four. The one without a date and the one under kId have left the
  // folder.
  EXPECT_EQ(ids, "5132");
  EXPECT_EQ(Files::List(SaveDocument::Folder(), ".gsave").size(), 4u);
  EXPECT_TRUE(std::filesystem::exists(SaveDocument::ThumbnailOf("4")));
}

TEST_F(ArchiveManagerTest, TheLifeJustPlayedStaysAlthoughTheClockWasSetBack) {
  Json document = SaveAndRead();
  std::filesystem::remove(SaveDocument::FileOf(kId));
  for (int i = 1; i <= 3; ++i) {
    document["archive_uuid"] = std::to_string(i);
    // These stamps lie far in the future, so a save made now looks older than all three. The
    // number needs 64 bits.
    document["saved_at"] = int64_t{9000000000} + i;
    WriteSave(std::to_string(i), document);
  }
  Open("start_scene");
  // Three lives are kept, so a new game would push out 1, which has the lowest stamp. Going on
  // with a listed life pushes out none.
  EXPECT_EQ(Archive().LifeToGo(nullptr)->archive_uuid, "1");
  EXPECT_FALSE(Archive().LifeToGo(Archive().GetAllCacheDataFileList()[2]));
  Open("mainscene");
  Config()._archive_uuid = kId;
  SaveAndRead();
  Open("start_scene");
  std::string ids;
  for (const auto& slot : Archive().GetAllCacheDataFileList()) ids += slot->archive_uuid + " ";
  // The life just saved leads the list in spite of its lower stamp, and 1 had to go.
  EXPECT_EQ(ids, std::string(kId) + " 3 2 ");
}

TEST_F(ArchiveManagerTest, AFullDiskKeepsTheOldSave) {
  const Json good = SaveAndRead();
  std::string log;
  const int listener =
      Log::OnEntry().Add(Owner(), [&](const LogEntry& entry) { log += entry.message + "\n"; });
  rlimit limit{};
  ::getrlimit(RLIMIT_FSIZE, &limit);
  // Only the soft limit is lowered to 100 bytes, so the process may raise it again afterwards.
  const rlimit small{100, limit.rlim_max};
  // Writing beyond the limit raises SIGXFSZ, which would end the process. With the signal ignored,
  // the write fails with an error instead, much like on a full disk.
  const auto before = std::signal(SIGXFSZ, SIG_IGN);
  ::setrlimit(RLIMIT_FSIZE, &small);
  // A day passes, so a save that came through in spite of the limit would differ from the old one.
  ClockManager::instance->addTimes(86400);
  Archive().HourCache();
  Run(10);
  ::setrlimit(RLIMIT_FSIZE, &limit);
  std::signal(SIGXFSZ, before);
  EXPECT_NE(log.find("save file failed"), log.npos);
  EXPECT_EQ(ReadSave(kId), good);

  const auto messages = [] { return World::instance().All<MsgCell>().size(); };
  EXPECT_EQ(messages(), 1u) << "who relies on automatic saves hears of it";
  log.clear();
  const Files::Path data = Files::Data();
  Files::SetData("/proc/nowhere");  // as good as read only, for every user
  Archive().HourCache();
  Run(10);
  Files::SetData(data);
  EXPECT_NE(log.find("save file failed"), log.npos);
  EXPECT_EQ(messages(), 1u) << "once is enough";
  Log::OnEntry().Remove(listener);
  // Once the data folder is back, saving works again and the file holds the day that has passed.
  EXPECT_NE(SaveAndRead(), good);
}

TEST_F(ArchiveManagerTest, ASaveWaitsForWhatHasNotArrived) {
  HoldTownspeople();
  Run(60);
  PlayerState& player = *Player();
  TBeg& bag = *player.MainBeg();
  const auto give = [&bag](const char* id, int number) { bag.AddItem(NewStack(id, number)); };
  // at() throws if the scene has no such ride, so the test can't pass without one.
  const Ref<SII_StreetYaoYaoMa> ride = World::instance().All<SII_StreetYaoYaoMa>().at(0);
  // In each case begin() puts something where a save would not find it, and end() brings it home.
  // The text in arrives must then stand in the section of the characters. An empty text is found
  // in any string, so the bow and the ride are not checked for an item.
  const struct {
    const char *what, *arrives;
    std::function<void()> begin, end;
  } cases[] = {
      {"work at a desk", "shi_liao",
       [&] {
         give("shi_tou", 3);
         EXPECT_TRUE(TotalGameManager::instance->GameDataMgr().ItemMakeConfigMgr().MakeItem("shi_liao", 1));
       },
       [&] { Run(100); }},
      {"a trade", "tu_dou",
       [&] {
         give("tu_dou", 5);
         CommonUIUtils::ShowCommonBuyPanel(std::make_shared<TBeg>(nullptr, "shop", 5), "shop", false, {});
         const Ref<Object> table = World::instance().Find("_myTradeBegUI");
         // The potatoes move from the bag to the trading table, so for the moment the player's bag
         // has none.
         table->Get<BegUIPanel>()->Beg()->AddItem(bag.GetBIBItem("tu_dou")->item);
         EXPECT_EQ(bag.GetItemNumber("tu_dou"), 0);
       },
       [] { UIManager::instance->HidePanel(UIPanelIndex::CommonBuyPanel); }},
      {"a drawn bow", "",
       [&] {
         give("jian_yi_gong", 1);
         give("jian_yi_jian_shi", 1);
         Hero().HandItem(bag.GetBIBItem("jian_yi_gong")->item);
         Hero().OwnerPawn()->ShotArrow();
       },
       [] { Hero().OwnerPawn()->ShotArrowFinished(); }},
      {"a paid ride", "", [&] { ride->ToHoldPawn(player.Controller()); },
       [&] { ride->UnHoldPawn(nullptr); }}};
  for (const auto& [what, arrives, begin, end] : cases) {
    begin();
    // The save is asked for only here, in the middle of the action. It is not repeated after
    // end(), so the request has to be remembered and carried out later.
    Archive().HourCache();
    Run(3);
    EXPECT_TRUE(ReadSave(kId).IsNull()) << what;
    end();
    Run(3);
    EXPECT_NE(ReadSave(kId)["pawn_manager"].Write().find(arrives), std::string::npos) << what;
    // The next case must again begin without a file, or its first check would find this one.
    std::filesystem::remove(SaveDocument::FileOf(kId));
  }
}

TEST_F(ArchiveManagerTest, NothingIsSavedDuringATimeSkipButAfterIt) {
  InGameManager::instance->DurationEffectMgr().BeginNewWork(3600, nullptr);
  Archive().AutoCache(false, true, false);
  Archive().HourCache();
  Run(3);
  EXPECT_TRUE(ReadSave(kId).IsNull());
  // Two seconds of frames are enough for the time skip to end and for the waiting save to be
  // written.
  Run(120);
  EXPECT_FALSE(ReadSave(kId).IsNull());
}

using CloudArchiveTest = ArchiveManagerTest;

TEST_F(CloudArchiveTest, TheCloudKeepsTheNewest) {
  // Counts the save files in the cloud folder, those in subfolders included.
  const auto copies = [&] { return Files::List(Files::Data() / "cloud" / "saves", ".gsave", true).size(); };
  SaveAndRead(true);
  EXPECT_EQ(copies(), 0u);  // not logged in
  TotalGameManager::instance->taptapLogin();
  Run(3);
  for (int i = 0; i < 2; ++i) {
    ClockManager::instance->addTimes(86400 * 40);
    SaveAndRead(true);
    Run(10);
    // The second upload takes the place of the first, so the count stays at one.
    EXPECT_EQ(copies(), 1u);
  }
  const Json newest = ReadSave(kId);

  // An earlier local save, or none: the copy is offered.
  for (const int month : {static_cast<int>(newest["total_time"]["month"].AsInt()), 0, -1}) {
    // The passes have a local save of the same month, one of month 0, and none at all, which -1
    // stands for.
    std::filesystem::remove_all(SaveDocument::Folder());
    if (month >= 0) {
      Json local = newest;
      local["total_time"]["month"] = month;
      WriteSave(kId, local);
    }
    Open("start_scene");
    Archive().SyncCloudSave();
    Run(10);
    const auto slots = Archive().GetAllCacheDataFileList();
    const bool isOffered = month != newest["total_time"]["month"].AsInt();
    // The same month gives 1 + 0 slots, as the copy is not newer. Month 0 gives 1 + 1, and no
    // local save gives 0 + 1.
    ASSERT_EQ(slots.size(), (month >= 0) + isOffered) << month;
    EXPECT_EQ(slots.back()->is_cloud_save, isOffered);
    EXPECT_EQ(slots.back()->img_tex->size.x, isOffered ? 800 : 8);
    Archive()._thisSelectCacheDataFile = slots.back();
    Open("mainscene");
  }
  EXPECT_EQ(SaveAndRead()["total_time"]["month"], newest["total_time"]["month"]);  // it is a local game again

  std::filesystem::remove_all(SaveDocument::Folder());
  Open("start_scene");
  Archive().SyncCloudSave();
  Run(10);
  ASSERT_EQ(Archive().GetAllCacheDataFileList().size(), 1u);
  // Removing an offered copy deletes it from the cloud, not just from the list.
  Archive().RemoveCacheDataFile(Archive().GetAllCacheDataFileList().front());
  Run(5);
  EXPECT_EQ(copies(), 0u);
}

TEST_F(CloudArchiveTest, ACopyWithoutASaveStaysWhileOthersPlay) {
  TotalGameManager::instance->taptapLogin();
  Run(3);
  for (const char* id : {kId, "2", "3"}) {  // the first is deleted by mistake
    Config()._archive_uuid = id;
    ClockManager::instance->addTimes(86400);
    EXPECT_TRUE(Archive().Save(false, true));
    Run(10);
    // Only the local file of the first life goes. From the second pass on there is nothing to
    // remove, which is no error.
    std::filesystem::remove(SaveDocument::FileOf(kId));
  }
  // Lives 2 and 3 exist both here and in the cloud but are listed once. The first is known only
  // from its copy, so it is gone from the second list after its removal.
  for (const char* ids : {"3 2 2026_03_07_21_05_09 ", "3 2 "}) {
    Open("start_scene");
    Archive().SyncCloudSave();
    Run(10);
    const auto lives = Archive().GetAllCacheDataFileList();
    std::string found;
    for (const auto& life : lives) found += life->archive_uuid + " ";
    EXPECT_EQ(found, ids);
    // In the second pass the last life is a local save that should stay, so nullptr is passed.
    Archive().RemoveCacheDataFile(lives.back()->is_cloud_save ? lives.back() : nullptr);
    Run(5);
    Open("mainscene");
  }
}

TEST_F(CloudArchiveTest, ASilentCloudDoesNotStopSaving) {
  TotalGameManager::instance->taptapLogin();
  Run(3);
  // An upload that fails with an error must not prevent the next save.
  Store().failures["UploadSave"] = {"no network"};
  SaveAndRead(true);
  Run(5);
  Store().frames = 0;  // never answers
  SaveAndRead(true);
  Run(5);
  // The upload is still open, and no other save begins as long as it is.
  EXPECT_FALSE(Archive().Save(false, false));
  // These frames make 60.1 s. After that time the open upload no longer holds up saving.
  for (int i = 0; i < 601; ++i) engine->RunFrame(0.1f);
  EXPECT_TRUE(Archive().Save(false, false));

  Open("start_scene");
  Archive().SyncCloudSave();  // no answer, either
  // The store answers again, while the request before it never got its answer.
  Store().frames = 1;
  Files::Write(Files::Data() / "cloud/saves/1/record.json", "{}");  // a copy without its file
  for (int i = 0; i < 2; ++i) {
    int faults = 0;
    const int listener = Log::OnEntry().Add(Owner(), [&](const LogEntry& entry) {
      faults += entry.message.starts_with("Download Cloud Save File error");
    });
    Archive().SyncCloudSave();
    Run(10);
    // The broken copy is reported once for each sync. A second report shows that the first failure
    // has not blocked later syncs.
    EXPECT_EQ(faults, 1);  // the second time, too
    Log::OnEntry().Remove(listener);
  }
}

using ArchiveDeathTest = ArchiveManagerTest;

// The process is killed at any moment of saving again and again.
TEST_F(ArchiveDeathTest, ASaveIsWholeWheneverTheEndComes) {
  // In this style the child process starts the test anew instead of going on from a fork, so it
  // has an engine and threads of its own.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  constexpr size_t kLength = 1000000;
  const auto saveUntil = [&](std::chrono::microseconds end) {
    // A name of a million characters makes writing take longer, so the end is more likely to come
    // in the middle of it.
    Config()._player_set_name = std::string(kLength, 'x');
    // One save is complete before the timer starts, so a whole file must exist whenever the
    // process dies.
    SaveAndRead();
    std::thread([end] {
      std::this_thread::sleep_for(end);
      // SIGKILL can't be caught and ends the whole process at once. Nothing is flushed or cleaned
      // up.
      std::raise(SIGKILL);
    }).detach();
    while (true) {
      Config()._player_set_name += "x";
      Archive().Save(false, false);
    }
  };
  const auto leavesAWholeSave = [&](int status) {
    // This check runs in the parent and reads the file the child left. The name only grows, so the
    // old save and the new one both have at least kLength characters, and a torn file would have
    // no readable name.
    const Json document = ReadSave(kId);
    SaveSections::Check(document);
    return testing::KilledBySignal(SIGKILL)(status) && document["player_set_name"].AsText().size() >= kLength;
  };
  // The end comes between 3 ms and 14.9 ms after the first save, in steps of 1.7 ms, to hit
  // different moments of writing.
  for (int i = 0; i < 8; ++i)
    EXPECT_EXIT(saveUntil(std::chrono::microseconds(3000 + 1700 * i)), leavesAWholeSave, "");
}

}  // namespace
}  // namespace seaside
