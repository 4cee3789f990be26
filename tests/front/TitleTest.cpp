/*
 * Runs the title scene in a headless engine, presses its buttons by name and reads which panels
 * are shown. A test first changes the platform objects, the cloud files or the saves, then calls
 * Begin, because the start scene is entered there. Frames advance through Wait alone, so what a
 * press sets going shows up after a wait. The platform objects belong to the fixture and outlive
 * the engine, which lets a test run the program several times and compare.
 */
#include "core/ConfigManager.h"
#include "core/TotalGameManager.h"
#include "core/save/ArchiveManager.h"
#include "core/save/SaveDocument.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"
#include "front/CachedataCell.h"
#include "front/CycleSelectCell.h"
#include "front/NielianPanel.h"
#include "front/StartSceneUIManager.h"
#include "platform/LocalCloudObjects.h"
#include "platform/LocalDevice.h"
#include "platform/LocalStoreAccount.h"
#include "platform/Platform.h"
#include "support/DataFolder.h"

#include <gtest/gtest.h>

#include <optional>

namespace seaside {
namespace {

// The title screen as on a fresh machine, with a platform that a test can upset before it begins.
class TitleTest : public testing::Test {
 protected:
  // The platform is replaced as a whole first, so that no setting of an earlier test survives.
  // Consent is given by default to let tests reach the menu. The listener gathers errors in
  // faults, except for saves that can't be loaded, since those made by AddSave have just four
  // fields.
  TitleTest() {
    Log::SetPrinted(LogLevel::Exception);
    Platform::instance() = Platform();
    Platform::instance().store = store;
    Platform::instance().consent = consent;
    Platform::instance().links = links;
    Platform::instance().cloudObjects = cloud;
    consent->answer = true;
    logId = Log::OnEntry().Add(Owner(), [this](const LogEntry& entry) {
      // They hold next to nothing.
      const bool isKnown = entry.message.starts_with("the save can't be loaded");
      if (entry.level >= LogLevel::Error && !isKnown) faults.push_back(entry.message);
    });
  }
  // The engine goes first, while the platform objects and the listener it may still use are there.
  // The listener must be removed before the members die, because it captures this.
  ~TitleTest() override {
    engine.reset();
    Platform::instance() = Platform();
    Log::OnEntry().Remove(logId);
    Log::SetPrinted(LogLevel::Info);
  }

  void Begin() {
    // The fixed seed makes the random presses of the last test repeatable. A fresh engine is built
    // with each Begin, so tests that begin twice reset the old one first.
    engine.emplace(Engine::Options{.screen = {.headless = true}, .seed = 1});
    Scenes::instance().Switch("start_scene");
    Wait(0.5f);
  }
  // Returns what the last frame said, so false means that the program has ended. The loop doesn't
  // stop early at a false. Wait(1 / 60.f) runs exactly one frame.
  bool Wait(float seconds) {
    Tasks::instance().SetWaiting(true);
    bool goesOn = true;
    for (float passed = 0; passed < seconds; passed += 1 / 60.f) goesOn = engine->RunFrame(1 / 60.f);
    return goesOn;
  }

  // Gives null while there is no title manager, for example after the scene has changed. Callers
  // that don't test for this, such as IsShown, need the title to be there and the name to exist.
  static Ref<Object> Find(const std::string& name) {
    return StartSceneUIManager::instance ? StartSceneUIManager::instance->Host().FindBelow(name) : nullptr;
  }
  static bool IsShown(const std::string& name) { return Find(name)->IsActive(); }
  // The first thing hit at the button's screen point must belong to the button. A button that is
  // covered by a panel is therefore out of reach even if it is active.
  static bool IsInReach(const Object& button) {
    const auto hit = Ui::instance().At(Ui::instance().ScreenPoint(button));
    return !hit.empty() && hit.front()->IsBelow(button);
  }
  // Sends down and up without asking whether the button is in reach. The Ref is taken before the
  // first event because a handler may destroy the button, and then no up may be sent to it.
  static void Press(GButton& button) {
    PointerEvent event;
    event.position = event.pressedAt = Ui::instance().ScreenPoint(button.Host());
    const Ref<GButton> pressed = button;
    button.OnPointerDown(event);
    if (pressed) pressed->OnPointerUp(event);
  }
  // A failed assertion leaves this helper alone, not the test that called it, so the name is
  // printed to tell which press was missed.
  static void Press(const std::string& name) {
    ASSERT_TRUE(IsInReach(*Find(name))) << name;
    Press(*Find(name)->Get<GButton>());
  }
  // The hour must have one digit, as a zero is put before it: 4 gives 2026_01_01_04_00_00. The
  // same id names the file and stands in the record, and a higher hour means a later save.
  static void AddSave(int hour, bool isManual = true) {
    const std::string id = "2026_01_01_0" + std::to_string(hour) + "_00_00";
    const Json save = Json::MakeObject({{"player_set_name", "小明"},
                                        {"archive_uuid", id},
                                        {"is_manual", isManual},
                                        {"data_time_str", "2026/01/01 0" + std::to_string(hour) + ":00"}});
    Files::Write(SaveDocument::FileOf(id), SaveDocument::ToBytes(save, true));
  }

  const DataFolder folder;
  const std::shared_ptr<LocalStoreAccount> store = std::make_shared<LocalStoreAccount>();
  const std::shared_ptr<LocalConsent> consent = std::make_shared<LocalConsent>();
  const std::shared_ptr<LocalLinks> links = std::make_shared<LocalLinks>();
  const std::shared_ptr<LocalCloudObjects> cloud = std::make_shared<LocalCloudObjects>();
  std::optional<Engine> engine;
  std::vector<std::string> faults;
  int logId = 0;
};

TEST_F(TitleTest, NothingBeginsWithoutConsent) {
  consent->answer = false;
  Begin();
  Press("btn_cancel_yinsi");
  EXPECT_FALSE(Wait(0.1f));  // the program ends
  // Consent is still refused in the second run, so the question has to come again.
  engine.reset();

  Begin();
  EXPECT_TRUE(IsShown("_panel_yinsi"));
  EXPECT_FALSE(IsShown("_login_panel") || IsShown("_btn_group"));
  // This has to be asked before the confirmation: no advertising may be set up until consent is
  // given.
  EXPECT_FALSE(TotalGameManager::instance->TAdManager());
  Press("btn_confirm_yinsi");
  Wait(0.5f);
  EXPECT_TRUE(IsShown("_btn_group"));
  EXPECT_FALSE(IsShown("_panel_yinsi") || IsShown("btn_continue"));
}

TEST_F(TitleTest, ALoginCanBeTriedAgainAndMayEndWhileACharacterIsMade) {
  store->user.reset();
  // The failure stays in force for further logins until it is cleared below.
  store->failures["Login"] = {"cancelled", StoreAccount::kLoginCancelled};
  Begin();
  Press("btn_tapLogin");
  Wait(0.2f);
  EXPECT_TRUE(IsShown("_login_panel"));
  store->failures.clear();
  Press("btn_tapLogin");
  Wait(0.5f);
  EXPECT_TRUE(IsShown("_panel_infowindow"));

  Press("btn_close_panel_infowindow");
  Press("btn_new_game");
  // The answer about play time comes while the creator is still on its way. It must not bring back
  // the menu or the window over it.
  store->onPlayTimeResult(StoreAccount::kMayPlay, "");
  Wait(1.2f);
  EXPECT_TRUE(IsShown("_nielian_panel"));
  EXPECT_FALSE(IsShown("_btn_group") || IsShown("_panel_infowindow"));
}

TEST_F(TitleTest, WhoRefusesAForcedUpdateCannotPlay) {
  Platform::instance().gameStaticId = "1";
  Files::Write(Files::Data() / "cloud" / "game_static.json",
               R"({"1": {"game_version_ios": "9.0", "must_update_ios": true}})");
  Begin();
  Press("btn_confirm_update");
  // Confirming doesn't close the panel, since the update is forced. Refusing it ends the program.
  EXPECT_TRUE(IsShown("panel_update"));
  Press("btn_cancel_update");
  EXPECT_FALSE(Wait(0.1f));
}

TEST_F(TitleTest, WhoHasOnlyACopyBeginsWithIt) {
  // There is no local save here, just a record in the cloud folder, and this is enough for the
  // continue button to be offered and selected.
  Files::Write(Files::Data() / "cloud" / "saves" / "1" / "record.json", "{}");
  Begin();
  EXPECT_EQ(Ui::instance().Selected()->Name(), "btn_continue");
}

TEST_F(TitleTest, SavesAreChosenAndDeletedUntilFewEnoughAreLeft) {
  for (const int hour : {1, 2, 3, 4}) AddSave(hour);
  // The broken save has the latest hour. It must be neither selected nor listed, so 04 is the
  // choice and four cells are left.
  Files::Write(SaveDocument::FileOf("2026_01_01_09_00_00"), "broken");
  Begin();
  Press("btn_notice");
  Press("btn_close_panel_infowindow");
  Press("btn_continue");
  Wait(0.6f);
  ArchiveManager& archive = *ArchiveManager::instance;
  EXPECT_EQ(archive._thisSelectCacheDataFile->archive_uuid, "2026_01_01_04_00_00");
  Press("btn_load");
  Wait(0.2f);
  // With four saves loading is held back, and the title stays until one has been deleted.
  EXPECT_EQ(Scenes::instance().ActiveName(), "start_scene");

  const auto cells = Find("_root_cacheCellList")->AllBelow<CachedataCell>();
  ASSERT_EQ(cells.size(), 4);
  for (const Key key : {Key::Down, Key::Left, Key::Up, Key::Left}) {
    for (const auto kind : {InputEvent::Kind::KeyDown, InputEvent::Kind::KeyUp})
      Input::instance().Feed({kind, key});
    Wait(0.1f);
  }
  EXPECT_EQ(Ui::instance().Selected()->Name(), "btn_delete");
  EXPECT_TRUE(cells[1]->IsSelect()) << "the way to the buttons and back doesn't change the choice";
  Press(*cells[1]);
  Press("btn_delete");
  Press("_btn_cancel_delete_archive");
  // The second cell is the save of 03. Its file is gone before the deletion is confirmed, yet the
  // entry must still leave the list: four become three.
  std::filesystem::remove(SaveDocument::FileOf("2026_01_01_03_00_00"));  // by somebody else
  Press("btn_delete");
  Press("_btn_confirm_delete_archive");
  EXPECT_TRUE(cells[0]->IsSelect());
  EXPECT_EQ(archive.GetAllCacheDataFileList().size(), 3);
  Press("btn_load");
  // The second press comes before a frame has run, so the button can still be reached. It must not
  // disturb the load that the first one began.
  Press("btn_load");
  Wait(1 / 60.f);
  EXPECT_EQ(Scenes::instance().ActiveName(), "load_scene");
}

TEST_F(TitleTest, WhoseLifeMustGoForAFourthIsAsked) {
  // Three lives are the limit for a new game without a question. These saves are automatic ones,
  // so they count as lives without having been saved by hand.
  for (const int hour : {1, 2, 3}) AddSave(hour, /*isManual=*/false);
  Begin();
  Press("btn_new_game");
  EXPECT_NE(Find("_panel_notice")->GetBelow<Label>()->Text().find("小明"), std::string::npos);
  Press("btn_cancel_notice");
  // As long as the creator takes to appear after a confirmation, so its absence shows that
  // cancelling really stopped the new game.
  Wait(1.2f);
  EXPECT_FALSE(IsShown("_nielian_panel"));
  Press("btn_new_game");
  Press("btn_notice");
  Wait(1.2f);
  EXPECT_TRUE(IsShown("_nielian_panel"));
}

TEST_F(TitleTest, ANewGameBeginsWithWhatWasChosen) {
  Begin();
  Press("btn_new_game");
  Wait(1.2f);
  const Ref<NielianPanel> creator = Find("_nielian_panel")->Get<NielianPanel>();
  const auto step = [&](const std::string& cell, const std::string& arrow) {
    Press(*Find(cell)->FindBelow(arrow)->Get<GButton>());
  };
  const std::vector<std::string> first = creator->GetNowEquipments();
  EXPECT_EQ(first.size(), 5);
  step("_cs_hair_style", "btn_left");  // round to the last one
  EXPECT_EQ(creator->GetNowEquipments()[1], "custom_hair_0");
  EXPECT_EQ(Find("_cs_hair_style")->Get<CycleSelectCell>()->Options()[15]->Get<Label>()->Text(), "定制发型");

  // The step of _cs_lianshi puts one more entry at the front of the equipment, so five become six.
  // The skin colour goes from 0 to 1 and isn't part of this list.
  step("_cs_lianshi", "btn_right");
  step("_cs_skin_col", "btn_right");
  Press("btn_female");  // again: clothes and hair begin anew, the rest stays
  std::vector<std::string> expected = first;
  expected.insert(expected.begin(), "hei_se_yuan_kuang_yan_jing");
  EXPECT_EQ(creator->GetNowEquipments(), expected);

  // The spaces around the name must be cut off before it is stored.
  Find("input_name")->Get<InputField>()->SetText(" 苏禾 ");
  Press("btn_confirm");
  const ConfigManager& config = *ConfigManager::instance;
  EXPECT_EQ(config._player_set_name, "苏禾");
  EXPECT_EQ(config._start_equipments, expected);
  EXPECT_EQ(config.skin_col_index, 1);
  EXPECT_TRUE(SaveDocument::IsSaveId(config._archive_uuid));
}

TEST_F(TitleTest, LinksOfTheServerArePlainPagesOrNothing) {
  Platform::instance().settings = Json::Parse(R"({"objects": {"game_info": "1"}})");
  // The first link isn't a web page and must open nothing. The second must open without its
  // spaces. The file is written before Begin, so each run reads its own link.
  for (const char* link : {"file:///etc/passwd", " https://example.org/group "}) {
    Files::Write(Files::Data() / "cloud" / "game_info.json",
                 Json::MakeObject({{"1", Json::MakeObject({{"qq_link", link}})}}).Write());
    Begin();
    Press("btn_qunliao1");
    engine.reset();
  }
  EXPECT_EQ(links->shown, std::vector<std::string>{"https://example.org/group"});
}

// Somebody who presses whatever can be reached, mostly twice, on devices where things go wrong.
TEST_F(TitleTest, NoOrderOfPressingLeadsNowhere) {
  for (const int hour : {1, 2, 3, 4, 5, 6}) AddSave(hour);
  // The troubles aren't undone between rounds, so a later round may also carry the effects of
  // earlier ones.
  const std::function<void()> troubles[] = {
      [] {},
      [this] { store->user.reset(); },
      [this] {
        store->playTimeResults = {StoreAccount::kMayNotPlayNow, StoreAccount::kCheckAgain};
      },
      [this] { cloud->frames = 0; },  // never answers
      [this] { consent->answer = false; },
  };
  for (const auto& trouble : troubles) {
    trouble();
    Begin();
    for (int press = 0; press < 60; ++press) {
      // Gathered anew for each press, as the last one may have destroyed, hidden or covered
      // buttons.
      std::vector<Ref<GButton>> buttons;
      for (const Ref<GButton>& button : World::instance().All<GButton>())
        if (IsInReach(button->Host())) buttons.push_back(button);
      if (Scenes::instance().ActiveName() != "start_scene") {
        Scenes::instance().Switch("start_scene");
        Wait(0.1f);
        continue;
      }
      if (buttons.empty()) {
        Wait(1.1f);  // the title moves, or a login is under way
        continue;
      }
      const Ref<GButton> button =
          buttons[static_cast<size_t>(Random::Int(0, static_cast<int>(buttons.size())))];
      Press(*button);
      // The second press skips the check for reach on purpose: a double click also lands on a
      // button that the first click has just covered. It must still exist and be active.
      if (Random::Chance(0.7f) && button && button->Host().IsActive()) Press(*button);
      Wait(Random::Real(0, 0.5f));
      EXPECT_FALSE(Find("_btn_group") && IsShown("_btn_group") && IsShown("_nielian_panel"));
    }
    engine.reset();
  }
  // The listener outlives the engines, so this covers the errors of all rounds, including those
  // while an engine was shut down.
  EXPECT_EQ(faults, std::vector<std::string>());
}

}  // namespace
}  // namespace seaside
