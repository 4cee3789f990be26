/*
 * Follows scenes through loading, opening, switching and release, and checks how empty ids in
 * scene files are filled. Small players write a letter and their name for each hook they get, so
 * one text shows the order of events across scenes. The fixture writes two scenes into a temporary
 * content folder, and Frame runs world, tasks and scenes in turn.
 */
#include "engine/assets/Scenes.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

// All players write here, whatever scene they are in; the fixture empties it before each test.
std::string heard;

struct Player : Component {
  std::string next;  // the scene that it goes to as soon as it starts
  Ref<Object> friendly;
  void Describe(Fields& fields) override { FIELDS(next, friendly); }
  // The plus sign shows that the reference was already set when the object woke.
  void OnWake() override { heard += "w" + Host().Name() + (friendly ? "+ " : " "); }
  void OnStart() override {
    heard += "s" + Host().Name() + " ";
    if (!next.empty()) Scenes::instance().Switch(next);
  }
  void OnFrame() override { heard += "f" + Host().Name() + " "; }
  void OnDestroy() override { heard += "x" + Host().Name() + " "; }
};
const ComponentType playerType = ComponentType::Of<Player>("ScenesTestPlayer");

struct ScenesTest : testing::Test {
  ScenesTest() {
    heard.clear();
    std::filesystem::create_directories(folder / "scenes");
    Write("pier", R"({"objects": [{"name": "a", "ScenesTestPlayer": {"friendly": "/b"}},
                                  {"name": "b", "ScenesTestPlayer": {"next": "town"}}]})");
    // Both scenes have an object "b"; the path that begins with the scene's name picks the one in
    // the town.
    Write("town",
          R"({"objects": [{"name": "c", "ScenesTestPlayer": {"friendly": "/town/b"}}, {"name": "b"}]})");
    Files::SetContent(folder);
  }
  ~ScenesTest() override {
    Files::SetContent(oldContent);
    std::filesystem::remove_all(folder);
  }
  void Write(const std::string& name, const std::string& text) {
    Files::Write(folder / "scenes" / (name + ".json"), text);
  }
  // The order matters: hooks may ask for a scene, finished tasks are delivered, scenes then act on
  // both, and the world ends the frame last.
  void Frame() {
    world.RunFrame();
    tasks.Deliver();
    scenes.RunFrame();
    world.EndFrame();
  }

  // Members are set up before the constructor's body runs, so this still is the folder from before
  // the switch.
  const Files::Path oldContent = Files::Content();
  const Files::Path folder = std::filesystem::temp_directory_path() / "seaside-scenes-test";
  World world;
  Tasks tasks{0};
  Templates templates;
  Scenes scenes;
};

TEST_F(ScenesTest, AHookMaySwitchTheScene) {
  scenes.Switch("pier");
  // Switch has only noted the wish so far; the scene opens in the next Frame.
  EXPECT_EQ(scenes.ActiveName(), "world");
  Frame();
  EXPECT_EQ(heard, "wa+ wb ");
  heard.clear();
  Frame();  // the old scene lives on to the end of the frame in which it asked for another
  EXPECT_EQ(heard, "sa sb fa fb xa xb wc+ ");
  EXPECT_EQ(scenes.ActiveName(), "town");
}

TEST_F(ScenesTest, ASceneLoadsBesideTheOldOneAndWaits) {
  using Status = SceneLoad::Status;
  const auto load = scenes.Load("town", false), dropped = scenes.Load("pier", true),
             missing = scenes.Load("sea", true);
  dropped->Release();
  EXPECT_EQ(load->GetStatus(), Status::Running);
  // However many frames pass, a scene loaded with false stays ready without waking anything. The
  // released load of the pier stays silent too, although it was to open by itself.
  for (int i = 0; i < 9; ++i) Frame();
  EXPECT_EQ(missing->GetStatus(), Status::Failed);
  EXPECT_EQ(load->GetStatus(), Status::Ready);
  EXPECT_EQ(load->Progress(), 1);
  EXPECT_EQ(heard, "");
  EXPECT_FALSE(world.Find("c"));
  // Asking twice is like asking once: "c" wakes a single time.
  load->Activate();
  load->Activate();
  Frame();
  EXPECT_EQ(load->GetStatus(), Status::Open);
  EXPECT_EQ(heard, "wc+ ");
  scenes.Switch("pier");
  Frame();
  EXPECT_EQ(load->GetStatus(), Status::Released);
}

TEST_F(ScenesTest, SavedIdsAreGivenOnce) {
  const Files::Path file = folder / "scenes/yard.json";
  Write("yard", R"({
  "objects": [{"name": "a", "id": "", "Chest": {"id": ""}, "children": [{"id" : ""}]},  // 小
              {"id": "yard_9"}]})");
  // With false the empty ids are counted but the file stays as it is, so the second call finds the
  // same two. The id inside "Chest" belongs to a component and is not counted.
  EXPECT_EQ(Scenes::FillInIds(file, false), 2);
  EXPECT_EQ(Scenes::FillInIds(file, true), 2);
  std::string text;
  Files::Read(file, text);
  EXPECT_EQ(text, R"({"lastId": 2, 
  "objects": [{"name": "a", "id": "yard_1", "Chest": {"id": ""}, "children": [{"id" : "yard_2"}]},  // 小
              {"id": "yard_9"}]})");
  Write("yard", R"({"lastId": 2, "objects": [{"id": ""}]})");  // those of removed objects don't come back
  // Counting goes on from lastId, so the new id is yard_3 although the file holds neither yard_1
  // nor yard_2.
  Scenes::FillInIds(file, true);
  Files::Read(file, text);
  EXPECT_EQ(text, R"({"lastId": 3, "objects": [{"id": "yard_3"}]})");
}

}  // namespace
}  // namespace seaside
