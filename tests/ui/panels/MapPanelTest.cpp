/*
 * Opens the map, taxi and death panels in a running town and checks where they put things, what
 * they charge and what they give back. The fixture remembers the name of the panel it opened, so
 * that a test can show it again and the destructor can close it. Map cells lead to their item data
 * and from there to the tag on the map, whose anchored position serves as the place to compare.
 * The taxi test also runs frames until each ride, its fade and its dialog are over.
 */
#include "engine/ui/Groups.h"
#include "engine/ui/Rect.h"
#include "items/bags/BegItem.h"
#include "items/bags/TBeg.h"
#include "support/TownTest.h"
#include "ui/UIManager.h"
#include "ui/cells/MapItemCell.h"
#include "ui/cells/MapTag.h"
#include "ui/panels/DeadPanel.h"
#include "ui/panels/TaxiPanel.h"
#include "ui/panels/hud/DownDialogPanel.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"

namespace seaside {
namespace {

struct MapPanelTest : TownTest {
  // Some tests end with the panel already closed by its own action, so it is hidden only if it is
  // still open.
  ~MapPanelTest() override {
    if (UIManager::instance->GetPanelStatus(id) == UIPanelStatus::OPEN) UIManager::instance->HidePanel(id);
  }

  template <class T = MapPanel>
  T& Open(const char* panel) {
    id = panel;
    UIManager::instance->ShowPanel(id);
    return *UIManager::instance->GetPanel<T>(id);
  }
  static Vec2 At(const Ref<MapTag>& tag) { return Rect::Of(tag->Host())->AnchoredPosition(); }
  // Gives null for a place that has no cell; the tests use the result at once, so they must name
  // places that exist.
  static Ref<MapItemCell> CellOf(UIPanel& panel, std::string_view place) {
    for (const Ref<MapItemCell>& cell : panel.Host().AllBelow<MapItemCell>())
      if (cell->TMapItemData()->_mapItemId == place) return cell;
    return nullptr;
  }
  // A world point x units along from the scene's origin and half a unit up, so the cases keep
  // working if a scene is moved.
  static Vec3 In(const char* scene, float x) {
    return BaseSceneManager::instance->GetScene(scene)->WorldPos() + Vec3{x, 0.5f, 0};
  }

  const char* id = "MapPanel";
};

TEST_F(MapPanelTest, EverySpotOfTheTownHasItsPlaceOnTheMap) {
  MapPanel& map = Open("MapPanel");
  const Vec2 atlas = At(map.GetRecordTag("scene_atlas")), stop = At(map.GetRecordTag("station_pinshuijie"));
  const Vec2 mlr = At(map.GetRecordTag("scene_mlr"));
  // Along the street a spot lies between the two nearest marks in proportion. The atlas mark is
  // met at 31.4 and the half way point at 28.3, which puts the bus stop near 25.2. A spot outside
  // the town gives the zero vector, which is why the check on all scenes below takes anything else
  // as found.
  const struct {
    Vec3 spot;
    Vec2 place;
  } cases[] = {
      {In("scene_pinshuijie", 31.4f), atlas},
      {In("scene_pinshuijie", 28.3f), Lerp(stop, atlas, 0.5f)},  // half way from the bus stop
      {In("scene_pinshuijie", 1), mlr},                          // before the first mark
      {In("scene_atlas", 2), At(map.GetStaticSceneTag("scene_atlas"))},
      {Vec3{100000, 100000, 0}, {}},
  };
  for (const auto& [spot, place] : cases) {
    const Vec2 found = map.GetTagRectPos(spot);
    EXPECT_NEAR(found.x, place.x, 1) << spot.x;
    EXPECT_NEAR(found.y, place.y, 1) << spot.x;
  }
  // Rooms that stand in the town are never lost.
  for (const Ref<BaseScene>& scene : BaseSceneManager::instance->AllSceneList())
    EXPECT_NE(map.GetTagRectPos(Vec3(scene->Area().Center())), Vec2{}) << scene->SceneId();
}

TEST_F(MapPanelTest, WhatIsChosenStandsOutInTheMiddleAsFarAsTheMapGoes) {
  MapPanel& map = Open("MapPanel");
  const Ref<Object> bubble = map.Host().FindBelow("_panel_info"), body = map.Host().FindBelow("_rectMapBody");
  // A freshly opened map has the player's own entry chosen, enlarged but without the info bubble.
  const Ref<MapTag> me = map.TSelectMapItemCell()->TMapItemData()->TMapTag();
  EXPECT_FLOAT_EQ(me->Host().LocalScale().x, 1.35f);
  EXPECT_FALSE(bubble->IsActive());

  const Ref<MapTag> atlas = map.GetStaticSceneTag("scene_atlas");
  CellOf(map, "scene_atlas")->onClick();
  EXPECT_EQ(map.TSelectMapItemCell(), CellOf(map, "scene_atlas"));
  EXPECT_TRUE(bubble->IsActive());
  EXPECT_EQ(Rect::Of(*bubble)->AnchoredPosition(), At(atlas));
  EXPECT_FLOAT_EQ(atlas->Host().Get<AlphaGroup>()->Alpha(), 1);
  EXPECT_FLOAT_EQ(me->Host().LocalScale().x, 1);
  EXPECT_FLOAT_EQ(me->Host().Get<AlphaGroup>()->Alpha(), 1);  // the player never pales
  CellOf(map, "scene_mlr")->onClick();
  EXPECT_FLOAT_EQ(atlas->Host().Get<AlphaGroup>()->Alpha(), 0.7f);
  const Ref<Object> middle = map.Host().FindBelow("_mapCenter");
  EXPECT_NEAR(map.GetStaticSceneTag("scene_mlr")->Host().Position().x, middle->Position().x, 0.01f);

  // The first move pushes the map to its limit in x. The second asks for more of the same plus a
  // little y: x must stay while y still moves, so each axis is limited by itself.
  map.MoveMap({1000, 0});
  const Vec2 edge = Rect::Of(*body)->AnchoredPosition();
  map.MoveMap({1000, 0.1f});
  EXPECT_EQ(Rect::Of(*body)->AnchoredPosition().x, edge.x);
  EXPECT_GT(Rect::Of(*body)->AnchoredPosition().y, edge.y);
}

TEST_F(MapPanelTest, ATaxiCostsByTheDistanceOnTheMap) {
  TaxiPanel& taxi = Open<TaxiPanel>("TaxiPanel");
  const Ref<MapTag> me = taxi.TSelectMapItemCell()->TMapItemData()->TMapTag();
  const std::shared_ptr<MapItemData> shop = CellOf(taxi, "scene_atlas")->TMapItemData();
  // The player's own entry is free. A shop at distance zero still costs the minimum of 10, as the
  // first pair below shows.
  EXPECT_EQ(taxi.getPrice(*taxi.TSelectMapItemCell()->TMapItemData()), 0);
  // The prices fit a straight line from 10 at distance 100 to 60 at distance 800, with the
  // fraction dropped and both ends held. For 450 that is 10 + 50 * 350 / 700 = 35, and for 799 it
  // is 59.93, so 59.
  for (const auto& [way, price] : {std::pair{0, 10}, {99, 10}, {450, 35}, {799, 59}, {800, 60}, {2000, 60}}) {
    // The player's tag is moved instead of the player, since the price is measured between tags on
    // the map.
    Rect::Of(me->Host())->SetAnchoredPosition(At(shop->TMapTag()) + Vec2(static_cast<float>(way), 0));
    EXPECT_EQ(taxi.getPrice(*shop), price) << way;
  }
}

TEST_F(MapPanelTest, ATaxiTakesWhoeverCanPayToEveryPlaceOfTheMap) {
  TaxiPanel& taxi = Open<TaxiPanel>("TaxiPanel");
  std::vector<std::string> places;
  for (const Ref<MapItemCell>& cell : taxi.Host().AllBelow<MapItemCell>())
    places.push_back(cell->TMapItemData()->_mapItemId);
  EXPECT_EQ(places.size(), 21u);
  taxi.Go();  // to where one is already
  for (const std::string& place : places) {
    if (place == "me") continue;
    UIManager::instance->ShowPanel(id);
    // The cell is looked up anew after each opening, so the test does not rely on cells surviving
    // from one ride to the next.
    taxi.SetTSelectMapItemCell(CellOf(taxi, place));
    const int price = taxi.getPrice(*taxi.TSelectMapItemCell()->TMapItemData());
    // Half a coin short, the ride must be refused and the money left as it was.
    Player()->_val_money.SetThisVal(static_cast<float>(price) - 0.5f);
    taxi.Go();
    EXPECT_FLOAT_EQ(Player()->_val_money.ThisVal(), static_cast<float>(price) - 0.5f);
    Player()->_val_money.SetThisVal(static_cast<float>(price));
    taxi.Go();
    taxi.Go();  // once is enough
    EXPECT_FLOAT_EQ(Player()->_val_money.ThisVal(), 0);
    // At most 30 seconds of game time; the loop ends as soon as the ride has closed the panel.
    for (int i = 0; i < 600 && taxi.Host().IsActive(); ++i) RunFrame(0.05f);
    EXPECT_FALSE(taxi.Host().IsActive()) << place;
    for (int i = 0; i < 50; ++i) RunFrame(0.05f);  // until the fade is over
    const auto thanks = UIManager::instance->GetPanel<DownDialogPanel>();
    while (thanks->_isShow) thanks->OnBtnNext();
    const Ref<BaseScene> scene = BaseSceneManager::instance->GetMainPlayerScene();
    // The scene is dereferenced below, so a missing one has to end the test here.
    ASSERT_TRUE(scene) << place;
    EXPECT_FALSE(scene->IsClose()) << place;
    // The lock is a count, so anything but zero means that some step of the ride did not give the
    // input back.
    EXPECT_EQ(Hero()._lockPlayerInputNum, 0) << place;
  }
}

TEST_F(MapPanelTest, OnlyTheRescueBagComesBack) {
  const auto main = std::make_shared<TBeg>(Player(), "main", 16);
  Player()->SetMainBeg(main);
  for (const char* item : {"pin_guo", "ye_zi", "xi_gua", "tao_pian", "fu_tou", "xiang_jiao"})
    main->AddItem(std::make_shared<BegItem>(item));
  // Three apples in one stack, so that a part of a stack can be rescued first.
  main->GetFirstItem()->number = 3;

  DeadPanel& panel = Open<DeadPanel>("DeadPanel");
  panel.OnTransportItem(main, main->GetFirstItem(), 2);  // two apples
  EXPECT_EQ(main->GetItemNumber("pin_guo"), 1);
  // Here -1 moves a whole stack. The last apple joins the two already rescued and four other kinds
  // follow, which makes five stacks and leaves the sixth behind. On confirming, that one is lost
  // and the five return.
  for (const auto& item : main->GetAllBegItems()) panel.OnTransportItem(main, item, -1);
  EXPECT_EQ(main->GetItemNum(), 1);  // there was no room for more
  panel.OnConfirm();
  EXPECT_EQ(main->GetItemNum(), 5);
  EXPECT_EQ(main->GetItemNumber("pin_guo"), 3);
  // Nothing is put into the rescue bag this time, so confirming costs the player the whole bag.
  UIManager::instance->ShowPanel(id);
  panel.OnConfirm();
  EXPECT_TRUE(main->GetIsEmpty());
}

}  // namespace
}  // namespace seaside
