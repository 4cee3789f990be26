/*
 * Checks the scene tree: the order of hooks, changes made while it is walked, placement, fields,
 * search and the change of scenes. Speakers add a letter and their name to one shared string as
 * each hook runs, so "wb eb " means that b was woken and then enabled. Take hands that string out
 * and empties it. Starts and frame hooks wait for RunFrame and Destroy takes effect at EndFrame,
 * while DestroyNow acts at once.
 */
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

#include <gtest/gtest.h>

namespace seaside {
namespace {

std::string heard;  // what the hooks below said, in order

struct Speaker : Component {
  std::string name;
  Ref<Object> _hand;
  void Describe(Fields& fields) override {
    FIELDS(name, _hand);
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
struct Last : Speaker {
  static constexpr int kOrder = 1;
};
// Does something once, in the hook of that letter.
struct Doer : Component {
  char hook = 0;
  std::function<void()> act;
  void Do(char now) {
    // The function is moved out before it is called, so it runs only once and outlives its Doer if
    // the call destroys that one.
    if (now == hook) std::exchange(act, [] {})();
  }
  void OnWake() override { Do('w'); }
  void OnEnable() override { Do('e'); }
  void OnStart() override { Do('s'); }
  void OnFrame() override { Do('f'); }
  void OnDisable() override { Do('d'); }
  void OnDestroy() override { Do('x'); }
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
  // The child's speaker was added first, yet "0" comes before "1" in each of the hooks below.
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

TEST_F(WorldTest, HooksMayChangeTheTreeThatIsWalked) {
  // Below "home" stand "a" with the doer, then "b" and "c" with a speaker each; "home" is switched on, one
  // frame runs, and "home" ends.
  Ref<Object> home, a, b, c;
  // The rows show the rules: what was never woken gets no "x", what was never enabled gets no "d",
  // and b switched off and on goes to the back of the frame, hence "fc fb". A speaker added during
  // a start hook still starts and runs in this frame; one added during a frame hook has to wait
  // for the next, which never comes.
  const struct {
    char hook;
    std::function<void()> act;
    const char* heard;
  } cases[] = {
      {'w', [&] { a->DestroyNow(); }, "wb wc eb ec sb sc fb fc db dc xb xc "},
      {'w', [&] { b->DestroyNow(); }, "wc ec sc fc dc xc "},
      {'w', [&] { b->SetParent(nullptr); }, "wb wc eb ec sb sc fb fc dc xc "},
      {'w', [&] { a->SetParent(nullptr), c->SetActive(false); }, "wb eb sb fb db xb "},
      {'e', [&] { home->SetActive(false); }, "wb wc xb xc "},
      {'s', [&] { b->SetActive(false), b->SetActive(true); }, "wb wc eb ec db eb sb sc fc fb db dc xb xc "},
      {'s', [&] { Speak(home, "n"); }, "wb wc eb ec wn en sb sc sn fb fc fn dn db dc xn xb xc "},
      {'f', [&] { home->Add<Last>([](Last& last) { last.name = "n"; }); },
       "wb wc eb ec sb sc wn en fb fc dn db dc xn xb xc "},
      {'f', [&] { home->DestroyNow(); }, "wb wc eb ec sb sc db dc xb xc "},
      {'d', [&] { home->DestroyNow(); }, "wb wc eb ec sb sc fb fc db dc xb xc "},
      {'x', [&] { Speak(home, "n"), c->SetParent(nullptr); }, "wb wc eb ec sb sc fb fc db dc xb xc "},
  };
  for (const auto& [hook, act, expected] : cases) {
    home = world.CreateInactive("home");
    a = world.Create("a", home), b = world.Create("b", home), c = world.Create("c", home);
    a->Add<Doer>([&](Doer& doer) { doer.hook = hook, doer.act = act; });
    Speak(b, "b"), Speak(c, "c");
    home->SetActive(true);
    world.RunFrame();
    // Here the end of the doer itself sets off the act, which destroys home as well, so home can
    // be gone by the next line.
    if (hook == 'd' && a) a->DestroyNow();
    if (home) home->Destroy();
    world.EndFrame();
    EXPECT_EQ(Take(), expected) << hook << (&act - &cases[0].act);
    // Clears away what a row moved out of home, such as b without a parent, so that it cannot
    // speak in the next row.
    world.OpenScene(world.AddScene("next"));
    Take();
  }
}

TEST_F(WorldTest, AnErrorInOneHookStopsNoOther) {
  world.Create("bad")->Add<Thrower>();
  Speak(world.Create("good"), "g");
  std::string logged;
  const int id =
      Log::OnEntry().Add(Owner(), [&](const LogEntry& entry) { logged = entry.message + " " + entry.trace; });
  Take();
  world.RunFrame();
  // The listener writes into a local string and so must be gone before the test returns.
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
  // x is 10 - 2 * 1 = 8, y is 2 + 2 * 1 = 4 and z is 1 + 1 = 2. A parent mirrored in x turns 30
  // degrees into -30.
  EXPECT_EQ(lamp->Position(), Vec3(8, 4, 2));
  EXPECT_NEAR(lamp->Rotation(), -30, 1e-4);
  lamp->SetParent(nullptr);
  EXPECT_NEAR(lamp->Position().x, 8, 1e-5);
  EXPECT_NEAR(lamp->Rotation(), -30, 1e-4);
  EXPECT_NEAR(lamp->Scale().x, -2, 1e-5);
  lamp->SetParent(house, Keep::Local);
  // lamp is below house again by now, so this would close a ring.
  house->SetParent(lamp);  // refused
  EXPECT_EQ(lamp->Parent(), house);
}

TEST_F(WorldTest, FieldsAreSetAndFoundByName) {
  const Ref<Object> person = world.Create("person");
  const Ref<Object> hand = world.Create("_hand", world.Create("body", person));
  const Ref<Speaker> speaker = person->Add<Speaker>();
  // The text says nothing of _hand; it is found by the field's name below person, here two levels
  // down.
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

TEST_F(WorldTest, FindsTheFirstActiveOneOfTheOpenScenes) {
  const Ref<Object> waiting = world.Create("tree", world.AddScene("other"));
  EXPECT_FALSE(world.Find("tree"));
  EXPECT_EQ(ResolvePath("/tree", waiting.Get()), waiting.Get());  // its own scene comes first
  const Ref<Object> off = world.CreateInactive("tree"), hill = world.Create("hill");
  EXPECT_EQ(world.Find("tree"), off);
  EXPECT_FALSE(world.Find("tree", Inactive::Skip));
  // The search goes down the tree in order and takes an active object before an inactive one. hill
  // is older than later, so the tree below it comes first, and off, though the oldest, is found
  // only when no active one is left.
  const Ref<Object> later = world.Create("tree"), first = world.Create("tree", hill);
  EXPECT_EQ(world.Find("tree"), first);
  EXPECT_EQ(world.Find("hill/tree"), first);
  first->SetName("bush");
  EXPECT_EQ(world.Find("tree"), later);
  later->DestroyNow();
  EXPECT_EQ(world.Find("tree"), off);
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
