/*
 * Checks how things in a place notice the player, offer or run their options, yield to a tool and
 * go into the bag. Add makes a thing under a common root, fills it from JSON and then starts it;
 * the fixture destroys the root and with it the things. The pickup is made by CoinItem instead and
 * has to be given back by its test.
 */
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "support/TownTest.h"
#include "world/objects/CoinItem.h"
#include "world/objects/SceneInteractItem.h"

namespace seaside {
namespace {

class SceneItemTest : public TownTest {
 protected:
  ~SceneItemTest() override {
    // The root is made by the first Add, so a test without one leaves it null.
    if (_root) _root->DestroyNow();
  }
  template <class T>
  T& Add(const std::string& fields = "{}") {
    if (!_root) _root = World::instance().Create("test");
    const Ref<Object> object = World::instance().Create("thing", _root);
    T& item = *object->Add<T>([&](T& part) { FromJson(part, Json::Parse(fields), object.Get(), "test"); });
    item.Init();
    return item;
  }
  Ref<Object> _root;
};

TEST_F(SceneItemTest, IsSeenWithinTenUnitsOfThePlayer) {
  struct Passed : SceneItem {
    int passes = 0;
    void OnPlayerPass() override { ++passes; }
  };
  Passed& item = Add<Passed>();
  // Returns whether the item is shown and whether it is near. The reach is measured along x and y
  // apart: (10, 10) still shows it, though that is some 14 units away.
  const auto at = [&](float x, float y) {
    SceneItem::UpdateShownItems({x, y});
    return std::pair(item.SelfIsShow(), item.IsNearPlayer());
  };
  EXPECT_EQ(at(0, 0), std::pair(false, false));  // while its place is hidden
  item.SetOwningSceneIsShow(true);
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(at(10, 10), std::pair(true, false));
    EXPECT_EQ(at(0.1f, 1.9f), std::pair(true, true));
    // Going from x 0.1 to -0.1 while near is a pass, one in either round. The way back leads out
    // of reach and does not count.
    EXPECT_EQ(at(-0.1f, 0), std::pair(true, true));
    EXPECT_EQ(at(0, 10.001f), std::pair(false, false));
  }
  EXPECT_EQ(item.passes, 2);
  at(0, 0);
  // Hiding the place clears both flags without another update.
  item.SetOwningSceneIsShow(false);
  EXPECT_FALSE(item.SelfIsShow() || item.IsNearPlayer());
}

TEST_F(SceneItemTest, AnOnlyOptionRunsAtOnceOrIsOffered) {
  struct Machine : SceneInteractItem {
    int runs = 0;
    void OnSceneInteractItemSeletetedUpdateOptions(Ref<PawnController>) override {
      // The list is replaced, not added to, so asking again still leaves one option.
      _sceneInteractOptionList = {CommonOption("使用", [this] { ++runs; })};
    }
  };
  struct Case {
    const char* fields;
    bool isKey, runs;
  };
  // By default the option is offered, key or not. The first field lets the key alone run it;
  // either of the other two runs it without a key.
  for (const Case& tried : {Case{"{}", true, false},
                            {"{}", false, false},
                            {R"({"_showOptionsIfOnlyOneOption": false})", true, true},
                            {R"({"_showOptionsIfOnlyOneOption": false})", false, false},
                            {R"({"_directMainScreenOptions": true})", false, true},
                            {R"({"_useDownDialog": false})", false, true}}) {
    Machine& machine = Add<Machine>(tried.fields);
    machine.OnSceneInteractItemSelected(Hero(), tried.isKey);
    EXPECT_EQ(machine.runs, tried.runs) << tried.fields << tried.isKey;
    EXPECT_EQ(machine.GetMainScreenOptions(nullptr).size(), 1u);
  }
}

TEST_F(SceneItemTest, OnlyTheRightLicenceDemolishesIt) {
  // The number is the highest level that the tool can take down; level 0 withstands them, and the
  // axe-like rest of the cases is 0 throughout.
  for (const auto& [tool, most] :
       {std::pair("chai_chu_xu_ke", 1), {"gao_ji_chai_chu_xu_ke", 2}, {"fu_tou", 0}})
    for (int level = 0; level <= 2; ++level) {
      SceneItem& item = Add<SceneItem>(R"({"_sceneItemPlaceLevel": )" + std::to_string(level) + "}");
      EXPECT_EQ(item.CanBeRemovingByItem(std::make_shared<BegItem>(tool)), level > 0 && level <= most);
    }
}

TEST_F(SceneItemTest, WhatLiesOnTheGroundGoesIntoTheBagOnce) {
  TBeg& bag = *Player()->MainBeg();
  bag.RemoveAllItems();
  const auto apples = std::make_shared<BegItem>("pin_guo");
  apples->number = 3;
  const Vec3 at = Player()->Host().Position();
  // The last argument is how far the pickup may land to either side.
  const Ref<CoinItem> pickup = CoinItem::CreateCoinItem(apples, at, 0.5f);
  EXPECT_NEAR(pickup->Host().Position().x, at.x, 0.5f);
  for (int i = 0; i < 60; ++i) RunFrame();
  EXPECT_NEAR(pickup->Host().Position().y, at.y, 0.05f);  // on the ground

  const int places = bag.Capacity();
  // A bag without room refuses the apples, and the pickup must stay to be taken later.
  bag.SetCapacity(0);
  EXPECT_FALSE(pickup->BeGet());
  bag.SetCapacity(places);
  EXPECT_TRUE(pickup->BeGet());
  EXPECT_FALSE(pickup->BeGet());
  EXPECT_EQ(bag.GetItemNumber("pin_guo"), 3);
  // Once taken it is switched off after a while, not destroyed, so the next pickup gets the same
  // object. Its state of being taken must be cleared by then.
  for (int i = 0; i < 62; ++i) RunFrame();
  EXPECT_FALSE(pickup->Host().IsActive());
  const Ref<CoinItem> next = CoinItem::CreateCoinItem("pin_guo", at, 0);
  EXPECT_EQ(next, pickup);
  EXPECT_FALSE(next->IsInDestory());
  TotalGameManager::instance->RscMgr().DestoryInstanceObj(next);
  bag.RemoveAllItems();
}

}  // namespace
}  // namespace seaside
