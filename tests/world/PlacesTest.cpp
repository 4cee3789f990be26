/*
 * Checks doors, routes, houses and saved things by adding small places to the running town.
 * AddPlace builds a place from a JSON record, starts its items and its scene, and then lets the
 * town work out doors and routes afresh; the fixture destroys what was made and has that worked
 * out once more. The tests ask the town for routes or send the player and a pawn through doors,
 * then look at where they end up and what was told. For saving, Reload writes the town out, builds
 * the yard anew and loads the text back into it.
 */
#include "ai/AIController.h"
#include "characters/PawnGenData.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/resources/ResourceTag.h"
#include "engine/assets/Templates.h"
#include "homes/HouseState.h"
#include "support/TownTest.h"
#include "support/Townspeople.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"
#include "world/buildings/SceneWindows.h"
#include "world/buildings/VritualHouse.h"
#include "world/objects/SceneItem.h"

#include <algorithm>
#include <set>

namespace seaside {
namespace {

using Route = std::vector<std::string>;

// Each test adds small places of its own to the running town, far from the others.
class PlacesTest : public TownTest {
 protected:
  // A test may have destroyed a place itself, as Reload does, and its Ref is then null.
  ~PlacesTest() override {
    for (const Ref<Object>& place : _made)
      if (place) place->DestroyNow();
    // Comes after the loop, so that the town forgets the doors of the places just destroyed and
    // later tests get no routes through them.
    Town().ReInitSceneEntranceRouteAndHouse();
  }
  static BaseSceneManager& Town() { return *BaseSceneManager::instance; }
  static Json Parse(const std::string& text) { return Json::Parse(text); }

  // Ten units of ground with the given things on it.
  BaseScene& AddPlace(const std::string& id, const std::string& children = "") {
    // The children are put in as they are, after the ground, so several records must be joined
    // with commas and none may follow the last.
    const Ref<Object> object = Templates::instance().Build(
        Parse(R"({"use": "place", "name": ")" + id + R"(", "BaseScene": {"_scene_id": ")" + id +
              R"(", "_sceneRect": [-5, -1, 10, 8]}, "children": [
              {"name": "ground", "EdgeCollider": {"points": [[-5, 0], [5, 0]]}})" +
              (children.empty() ? "" : ", " + children) + "]}"),
        Town().Host(), "test");
    if (std::find(_ids.begin(), _ids.end(), id) == _ids.end()) _ids.push_back(id);
    // The index in _ids gives the spot: the first id lies at x 0, the second at 20, the third at
    // 40. The rect is 10 wide around that, so 10 units stay free between neighbours. A known id is
    // not added twice and finds its old index.
    const auto number = std::find(_ids.begin(), _ids.end(), id) - _ids.begin();
    object->SetPosition(Vec2{static_cast<float>(number) * 20, 20000});
    _made.push_back(object);
    // The items start before the scene, and the routes are rebuilt last, once the doors of the new
    // place are there to be found.
    for (const auto& item : object->AllBelow<SceneItem>()) item->Init();
    BaseScene& scene = *object->Get<BaseScene>();
    scene.Init();
    Town().ReInitSceneEntranceRouteAndHouse();
    return scene;
  }
  // The cost becomes entrance_count, which GetRoute adds up along the way. An empty target makes a
  // door that leads nowhere.
  static std::string Door(const std::string& id, const std::string& to, int cost = 1) {
    return R"({"use": "entrance", "SceneEntrance": {"entrance_id": ")" + id + R"(", "to_entrance_id": ")" +
           to + R"(", "entrance_count": )" + std::to_string(cost) + "}}";
  }

  std::vector<Ref<Object>> _made;
  std::vector<std::string> _ids;  // a place that is made again lies where it was
};

TEST_F(PlacesTest, RoutesTakeTheCheapestDoors) {
  // From a to c the direct door costs 3, while a_b and b_c cost 1 each and win with 2. Two doors
  // lead to b_a at the same cost; the route must name a_b, the one that b_a leads back to.
  AddPlace("a", Door("a_b_old", "b_a") + "," + Door("a_b", "b_a") + "," + Door("a_c", "c_a", 3));
  AddPlace("b", Door("b_a", "a_b") + "," + Door("b_c", "c_b"));
  AddPlace("c", Door("c_a", "") + "," + Door("c_b", ""));
  EXPECT_EQ(Town().GetRoute("a", "c"), (Route{"a_b", "b_c"}));
  // Being there already gives an empty route, which is not the same as the null for no way at all
  // below.
  EXPECT_EQ(Town().GetRoute("a", "a"), Route());
  Heard heard;
  // Both doors of c lead nowhere, so there is no way out of it. A place that the town does not
  // know is logged as null instead of by its id.
  EXPECT_FALSE(Town().GetRoute("c", "a"));
  EXPECT_FALSE(Town().GetRoute("a", "nowhere"));
  EXPECT_EQ(heard.lines, (Route{"c a route is null", "a null route is null"}));
  // Here a2_c costs 2, and a2_b with b_c costs 1 + 1.
  AddPlace("a2", Door("a2_c", "c_a", 2) + "," + Door("a2_b", "b_a"));  // a tie: the direct door stays
  EXPECT_EQ(Town().GetRoute("a2", "c"), Route{"a2_c"});
}

TEST_F(PlacesTest, ThePlayerGoesThroughADoorOnceWhileTheScreenIsBlack) {
  BaseScene& from = AddPlace("from", Door("out", "in"));
  BaseScene& to = AddPlace("to", Door("in", "out"));
  const Ref<PawnController> player = Hero();
  Town().DirectSetPawnSceneAndPos(player, from.WorldPos(), "from");
  const Ref<BaseScene> home = Town().MainScene();
  EXPECT_TRUE(from.IsShow());
  EXPECT_FALSE(home->IsShow() || to.IsShow());

  HoldTownspeople();  // or their doors would be heard as well
  std::vector<std::string> heard;
  const auto listen = [&](const char* message) {
    InGameManager::instance->MsgDispatcher().AddListener(
        message,
        [&heard](const AH_Message& told) {
          // One callback serves both messages: the scene is the sole parameter in one shape and
          // the third in the other, and the entrance is the fifth, where there is one.
          const auto entrance = told.Param<Ref<SceneEntrance>>(4);
          const auto scene = told.Param<Ref<BaseScene>>(told.addparams.size() == 1 ? 0 : 2);
          heard.push_back(scene->SceneId() + (entrance ? " by " + entrance->EntranceId() : ""));
        },
        "places_test", Owner());
  };
  listen(MESSAGE_TYPE::SCENE_CHANGED);
  listen(MESSAGE_TYPE::PLAYER_SCENE_CHANGED);
  const Ref<SceneEntrance> door = Town().GetSceneEntrance("out");
  // Three requests in a row, of which the first holds until its change is done: the other two must
  // neither start another change nor add to what is heard.
  door->OnSceneInteractItemSelected(player, true);
  door->OnSceneInteractItemSelected(player, true);
  Town().DirectPawnChangeScene(player, Town().GetSceneEntrance("in"));
  // The change is not made at once: after 41 frames the player still stands in the old place, and
  // after 101 in the new one.
  for (int i = 0; i < 41; ++i) RunFrame();
  EXPECT_TRUE(from.HasPawn(player));
  for (int i = 0; i < 60; ++i) RunFrame();
  EXPECT_TRUE(to.HasPawn(player) && !from.HasPawn(player));
  EXPECT_TRUE(to.IsShow() && !from.IsShow());
  // One pair of messages for three requests. The entrance told is the one where the player
  // arrives, not the one that was selected.
  EXPECT_EQ(heard, (std::vector<std::string>{"to by in", "to"}));
  EXPECT_FALSE(Town().IsInMainPlayerChangeScene());
  // The callbacks hold a reference to the local list, so they have to go before the test ends.
  InGameManager::instance->MsgDispatcher().removeListener(MESSAGE_TYPE::SCENE_CHANGED, "places_test");
  InGameManager::instance->MsgDispatcher().removeListener(MESSAGE_TYPE::PLAYER_SCENE_CHANGED, "places_test");

  // The direct placement comes while the door change just begun is still waiting. When its time
  // comes, it must not take the player out of home.
  Town().DirectPawnChangeScene(player, Town().GetSceneEntrance("out"));
  Town().DirectSetPawnSceneAndPos(player, Vec3(home->Area().Center()), home->SceneId());
  for (int i = 0; i < 60; ++i) RunFrame();
  EXPECT_TRUE(home->HasPawn(player)) << "who is taken elsewhere meanwhile stays there";
}

TEST_F(PlacesTest, WhoIsLostStartsAnew) {
  BaseScene& home = AddPlace("home");
  const Ref<Object> object =
      Templates::instance().Build(Parse(R"({"use": "character", "name": "lost", "PawnController": null,
                "AIController": {"_player": ".", "_pawn": "."}})"),
                                  PawnManager::instance->Host(), "test");
  _made.push_back(object);
  const Ref<AIController> pawn = object->Get<AIController>();
  pawn->_pawnGenData = std::make_shared<PawnGenData>();
  // This is where GetPawnScene sends a pawn that no place holds. The first call moves it there and
  // logs a line; the second finds it at home and logs nothing, hence the single line.
  pawn->_pawnGenData->_pawnInitPos = {"home", home.WorldPos()};
  Heard heard;
  EXPECT_EQ(Town().GetPawnScene(pawn), Ref(home));
  EXPECT_EQ(Town().GetPawnScene(pawn), Ref(home));
  EXPECT_EQ(heard.lines.size(), 1u);
  EXPECT_EQ(object->Position(), home.WorldPos());

  // A door that it does not stand at takes it along all the same, and at once.
  AddPlace("street", Door("street_to_yard", "yard_to_street"));
  BaseScene& yard = AddPlace("yard", Door("yard_to_street", "street_to_yard"));
  Town().PawnChangeScene(pawn, Town().GetSceneEntrance("street_to_yard"));
  EXPECT_TRUE(yard.HasPawn(pawn) && !home.HasPawn(pawn));
  // The places lie at y 20000, so the pawn arrives 0.05 above the ground line.
  EXPECT_NEAR(object->Position().y, 20000.05f, 0.001f);

  // Who comes by while the player looks out of a window is seen there.
  const Ref<SceneWindows> window = object->Add<SceneWindows>();
  window->SetSceneId("street");
  Town().AddSceneWindow(window);
  // Stands for the player looking out onto the street. The pawn's flag has to follow its moves:
  // set on coming into the street, cleared on leaving for the yard.
  window->SetIsInTriggered(true);
  Town().PawnChangeScene(pawn, Town().GetSceneEntrance("yard_to_street"));
  EXPECT_TRUE(pawn->IsInSceneWindowShow());
  Town().PawnChangeScene(pawn, Town().GetSceneEntrance("street_to_yard"));
  EXPECT_FALSE(pawn->IsInSceneWindowShow());
  // The town would otherwise keep a window whose object the fixture destroys.
  Town().RemoveSceneWindow(window);
}

TEST_F(PlacesTest, HomesAppearBehindFrontDoors) {
  AddPlace("street", Door("green_door", "") + "," + Door("blue_door", "") + "," + Door("far", ""));
  // Counting goes on from here, so the two houses become virtual_house_101 and virtual_house_102
  // whatever was made before.
  VritualHouse::UUID = 100;  // the townspeople have the first
  const Ref<VritualHouse> green = Town().CreateNewVirtualHouse("green_door");
  const Ref<VritualHouse> blue = Town().CreateNewVirtualHouse("blue_door");
  // These houses do not come from AddPlace, so they must be noted by hand to be destroyed with the
  // rest.
  _made.insert(_made.end(), {green->Host(), blue->Host()});
  // A door has one house: asking again gives back the same one.
  EXPECT_EQ(Town().CreateNewVirtualHouse("green_door"), green);
  EXPECT_EQ(Town().GetRoute("street", "virtual_house_102"), Route{"blue_door"});
  // The test does not rebuild the routes, so making a house has to link it to its door. The way
  // leads out by the first house's own entrance to the street, then through the other's front
  // door.
  EXPECT_EQ(Town().GetRoute("virtual_house_101", "virtual_house_102"),
            (Route{"entrance_virtual_house_101", "blue_door"}));
  EXPECT_EQ(Town().GetHouse("virtual_house_101"), green->Host().Get<HouseState>());
  EXPECT_EQ(blue->Host().LocalPosition().x - green->Host().LocalPosition().x, 10);
}

TEST_F(PlacesTest, MadePlacesFillTheGaps) {
  std::vector<Ref<BaseScene>> places;
  const auto make = [&](const char* id) {
    places.push_back(Town().CreateDynamicScene("scene_quickmart", id));
    _made.push_back(places.back()->Host());
    // Made places stand in a row 200 apart, so this is the slot: 0, 1 and 2 for the first three.
    return places.back()->Host().LocalPosition().x / 200;
  };
  const int number = Town().DynamicUUID();
  for (int i = 0; i < 3; ++i) EXPECT_EQ(make(""), i);
  // A place made with an empty id is called after its template and the next number; the third
  // since the number was read gets number + 3.
  EXPECT_EQ(places[2]->SceneId(), "scene_quickmart_" + std::to_string(number + 3));
  // Slot 1 is free after this and the next line, and the hut has to take it instead of slot 3.
  Town().RemoveDynamicScene(places[1]->SceneId());
  places[1]->Host().DestroyNow();
  EXPECT_EQ(make("hut"), 1);
  EXPECT_EQ(Town().GetScene("hut"), places.back());
}

// Saving

class SavedPlaceTest : public PlacesTest {
 protected:
  // Chair and apple have fixed ids, which saved entries name as offline_uuid. The two tables share
  // a name and have no id here, so the tests tell them apart by position or order: the right one
  // comes last.
  static constexpr const char* kThings = R"(
    {"name": "KeepShow", "children": [
      {"use": "scene_item", "name": "chair", "id": "yard_1"},
      {"use": "scene_item", "name": "apple", "id": "yard_2", "SceneItem": {"_canBeRemoved": true}},
      {"use": "scene_item", "name": "table", "position": [-4, 0], "SceneItem": {"_placeColliders": ["top"]},
       "children": [{"name": "top", "PlaceItemCollider": {}}]},
      {"use": "scene_item", "name": "table", "position": [4, 0], "SceneItem": {"_placeColliders": ["top"]},
       "children": [{"name": "top", "PlaceItemCollider": {}}]}]})";
  // The place as it is when a game starts, with what was saved of the old one.
  BaseScene& Reload(BaseScene& scene, const std::function<void(Json&)>& change = nullptr) {
    // The order matters: the old yard is saved while it still stands, and the new one is built
    // before the load, which works on the things in it. Afterwards the reference passed in is dead
    // and the returned one replaces it.
    Json saved = Town().ArchiveSave();
    if (change)
      for (Json& place : saved["scene_list"].Items())
        if (place.Get("scene_id", "") == "yard") change(place["all_items"]);
    scene.Host().DestroyNow();
    BaseScene& fresh = AddPlace("yard", kThings);
    // Writing and parsing puts the save through its text form, so that a value lost in writing
    // would show.
    Town().ArchiveLoad(Json::Parse(saved.Write()));
    RunFrame();
    return fresh;
  }
  static Ref<Object> Find(BaseScene& scene, const char* name) { return scene.Host().FindBelow(name); }
};

TEST_F(SavedPlaceTest, ThingsStayWhereTheyWerePut) {
  BaseScene* yard = &AddPlace("yard", kThings);
  Find(*yard, "chair")->SetLocalPosition({2, 0});
  Find(*yard, "apple")->DestroyNow();
  // With the apple gone the children are chair, left table and right table, so index 2 is the one
  // at x 4.
  const Ref<Object> right = Find(*yard, "KeepShow")->Children()[2];
  ASSERT_EQ(right->LocalPosition().x, 4);
  // The cup is not in kThings, so a load has to create it anew, from the template that RES_ID
  // names.
  const Ref<Object> cup =
      Templates::instance().Create("placed_item", Find(*yard, "KeepShow"),
                                   [](Object& object) { object.Get<ResourceTag>()->RES_ID = "placed_item"; });
  cup->Get<SceneItem>()->Init();
  cup->SetPosition(right->Position());
  // Being at the same spot is not enough: this makes the cup belong to the table, by way of its
  // first place collider.
  right->Get<SceneItem>()->AddSceneItem(cup->Get<SceneItem>(),
                                        right->Get<SceneItem>()->GetPlaceColliders()[0]);
  const int number = cup->Get<SceneItem>()->UUID();

  for (int i = 0; i < 2; ++i) {  // a loaded game saves as well as the first
    // The second round saves what the first one loaded. The pointer has to move along, as the old
    // yard is destroyed.
    yard = &Reload(*yard);
    EXPECT_EQ(Find(*yard, "chair")->LocalPosition().x, 2);
    EXPECT_FALSE(Find(*yard, "apple"));
    const Ref<Object> table = Find(*yard, "KeepShow")->Children().back();
    const auto on = table->Get<SceneItem>()->ChildSceneItemList();
    ASSERT_EQ(on.size(), 1u);
    EXPECT_EQ(on[0]->UUID(), number);
    EXPECT_EQ(on[0]->Host().Position(), table->Position());
    // Chair, two tables and cup. A fifth would be an apple that came back or a second cup.
    EXPECT_EQ(yard->Host().AllBelow<SceneItem>().size(), 4u);
    EXPECT_FALSE(yard->IsShow());
  }
}

TEST_F(SavedPlaceTest, ABrokenEntryIsSkipped) {
  BaseScene& yard = AddPlace("yard", kThings);
  Find(yard, "chair")->SetLocalPosition({2, 0});
  Heard heard;
  BaseScene& fresh = Reload(yard, [](Json& items) {
    Json::Array& list = items.Items();
    // Copies, since the list they come from is emptied next.
    const Json chair = list[0], apple = list[1];
    list.clear();
    // In turn: a number, an empty list, an id that is no text, an id that no thing has, an unknown
    // template, an entry with neither number nor position, and the apple without a position. The
    // good chair entry follows twice, so loading must get past the bad ones and report the repeat.
    for (const char* text : {"7", "[]", R"({"offline_uuid": 5})", R"({"offline_uuid": "yard_99", "pos": {}})",
                             R"({"res_id": "no_such_thing", "uuid": 1, "pos": {"x": 1, "y": 1, "z": 0}})",
                             R"({"res_id": "placed_item"})", R"({"offline_uuid": "yard_2"})"})
      list.push_back(Json::Parse(text));
    list.push_back(chair);
    list.push_back(chair);
  });
  EXPECT_EQ(Find(fresh, "chair")->LocalPosition().x, 2);
  EXPECT_TRUE(Find(fresh, "apple"));  // it was there, whatever it was like
  // Chair, apple and two tables: neither entry with a res_id has left a thing behind.
  EXPECT_EQ(fresh.Host().AllBelow<SceneItem>().size(), 4u);
  const std::set<std::string> lines(heard.lines.begin(), heard.lines.end());
  EXPECT_TRUE(lines.contains("can't find obj , offlineuuid: yard_99"));
  EXPECT_TRUE(lines.contains("重复offline_uuid : yard_1"));
  Town().ArchiveLoad(Json::MakeObject());  // nothing at all is no fault either
}

}  // namespace
}  // namespace seaside
