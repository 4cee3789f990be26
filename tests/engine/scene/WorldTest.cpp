#include "engine/scene/World.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"

namespace seaside {
namespace {

std::string heard;  // what the hooks below said, in order

struct Speaker : Component {
  std::string name;
  Ref<Object> _hand;
  void Describe(Fields& fields) override {
    fields("name", name);
    fields("_hand", _hand);
    fields.Call("Say", [this](const Json& text) { heard += text.AsText() + name; });
  }
  void OnWake() override { heard += "w" + name + " "; }
  void OnEnable() override { heard += "e" + name + " "; }
  void OnStart() override { heard += "s" + name + " "; }
  void OnFrame() override { heard += "f" + name + " "; }
  void OnDisable() override { heard += "d" + name + " "; }
  void OnDestroy() override { heard += "x" + name + " "; }
};
struct First : Speaker {
  static constexpr int kOrder = -1;
};
struct Thrower : Component {
  void OnFrame() override { throw std::runtime_error("boom"); }
};

std::string Take() {
  std::string said = heard;
  heard.clear();
  return said;
}

struct WorldTest : testing::Test {
  WorldTest() { heard.clear(); }
  Ref<Speaker> Speak(Ref<Object> object, std::string name) {
    return object->Add<Speaker>([&](Speaker& speaker) { speaker.name = name; });
  }
  World world;
};

TEST_F(WorldTest, HooksComeInOrder) {
  const Ref<Object> parent = world.CreateInactive("parent");
  const Ref<Object> child = world.Create("child", parent);
  Speak(child, "1");
  parent->Add<First>([](First& first) { first.name = "0"; });
  EXPECT_EQ(Take(), "");
  parent->SetActive(true);
  EXPECT_EQ(Take(), "w0 w1 e0 e1 ");
  world.RunFrame();
  EXPECT_EQ(Take(), "s0 s1 f0 f1 ");
  child->SetActive(false);
  child->SetActive(true);
  world.RunFrame();
  EXPECT_EQ(Take(), "d1 e1 f0 f1 ");  // not started again
  parent->Destroy();
  EXPECT_TRUE(child);
  world.EndFrame();
  EXPECT_FALSE(child);
  EXPECT_EQ(Take(), "d0 d1 x0 x1 ");
  EXPECT_THROW(child->Name(), std::logic_error);
}

TEST_F(WorldTest, AnErrorInOneHookStopsNoOther) {
  world.Create("bad")->Add<Thrower>();
  Speak(world.Create("good"), "g");
  std::string logged;
  const int id = Log::OnEntry().Add([&](const LogEntry& entry) { logged = entry.message + " " + entry.trace; });
  Take();
  world.RunFrame();
  Log::OnEntry().Remove(id);
  EXPECT_EQ(Take(), "sg fg ");
  EXPECT_TRUE(logged.starts_with("boom world/bad:")) << logged;
}

TEST_F(WorldTest, PlacementFollowsTheParentAndSurvivesANewOne) {
  const Ref<Object> house = world.Create("house"), lamp = world.Create("lamp", house);
  house->SetLocalPosition({10, 2, 1});
  house->SetLocalScale({-2, 2});
  lamp->SetLocalPosition({1, 1, 1});
  lamp->SetLocalRotation(30);
  EXPECT_EQ(lamp->Position(), Vec3(8, 4, 2));
  EXPECT_NEAR(lamp->Rotation(), -30, 1e-4);
  lamp->SetParent(nullptr);
  EXPECT_NEAR(lamp->Position().x, 8, 1e-5);
  EXPECT_NEAR(lamp->Rotation(), -30, 1e-4);
  EXPECT_NEAR(lamp->Scale().x, -2, 1e-5);
  lamp->SetParent(house, Keep::Local);
  house->SetParent(lamp);  // refused
  EXPECT_EQ(lamp->Parent(), house);
}

TEST_F(WorldTest, FieldsAreSetAndFoundByName) {
  const Ref<Object> person = world.Create("person");
  const Ref<Object> hand = world.Create("_hand", world.Create("body", person));
  const Ref<Speaker> speaker = person->Add<Speaker>();
  FromJson(*speaker, Json::Parse(R"({"name": "ann"})"), person.Get(), "person");
  EXPECT_EQ(speaker->name, "ann");
  EXPECT_EQ(speaker->_hand, hand);
  EXPECT_EQ(ToJson(*speaker)["_hand"].AsText(), "/world/person/body/_hand");
  Take();
  EXPECT_TRUE(CallOperation(*speaker, "Say", "hi "));
  EXPECT_FALSE(CallOperation(*speaker, "Sing"));
  EXPECT_EQ(Take(), "hi ann");
  EXPECT_EQ(world.Find("person/body/_hand"), hand);
}

TEST_F(WorldTest, OneSceneReplacesAnotherButNotWhatIsKept) {
  const Ref<Object> manager = world.Create("manager"), house = world.Create("house");
  world.KeepAcrossScenes(*manager);
  world.OpenScene(world.AddScene("town"));
  EXPECT_TRUE(manager);
  EXPECT_FALSE(house);
  EXPECT_EQ(world.Create("tree")->Path(), "town/tree");
}

}  // namespace
}  // namespace seaside
