/*
 * Tests the built town and logs what is wrong with it, going on after each fault. Run opens the
 * main scene, gathers its places in _scenes and checks them one by one, which also fills _places.
 * Checks across the town follow: entrances and the routes between them, things before doors, the
 * home made from a template, fixed positions and the names that code asks for. CheckNames reads
 * _places, so it must come after the loop over the places. A ContentCheck object at the end runs
 * it all and then clears the town away.
 */
#include "characters/PawnManager.h"
#include "economy/shops/WorkPlace.h"
#include "engine/assets/Scenes.h"
#include "engine/assets/Templates.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/PictureCatalogue.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/driver/ContentCheck.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"
#include "homes/HouseState.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "player/placing/PlaceItemCollider.h"
#include "ui/widgets/GSceneButton.h"
#include "world/AILandMark.h"
#include "world/BaseSceneManager.h"
#include "world/GroundActiveSpace.h"
#include "world/SceneEntrance.h"
#include "world/SceneLandMark.h"
#include "world/objects/SceneItemID.h"
#include "world/sky/SeasonLook.h"
#include "world/vehicles/VehicleBase.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

namespace seaside {

namespace {

using Names = std::set<std::string, std::less<>>;

// The lists below are adjacent literals that the compiler joins into one text. Each piece but the
// last must therefore end in a blank, or two names would fuse into one.
Names Words(const char* text) {
  Names names;
  for (const std::string_view word : Split(text, ' ')) names.emplace(word);
  return names;
}

// The code asks for these by name.
const Names kPlaces = Words(
    "scene_zhuzilin scene_main scene_pinshuijie scene_fengtanlu scene_lihuawan scene_lihuawan_cape "
    "small_bird_scene scene_haidi scene_haidi_2 scene_haidi_3 scene_mlr scene_qinhang scene_zoviz "
    "scene_chehang "
    "scene_akea scene_yico scene_shengxianshichang scene_como scene_huangmenji scene_quickmart scene_litang "
    "scene_yiyuan scene_atlas scene_lemit scene_lifadian scene_como_room scene_como_ground_2 "
    "scene_como_ground_3");
const Names kLandmarks = Words(
    "akea_center chehang_left chen_xi_huang_ye chen_xi_ji_shi_0 chen_xi_ji_shi_1 chen_xi_ji_shi_2 "
    "chen_xi_ji_shi_5 feng_tan_lu feng_tan_qiao fengtanqiao_head firework_lihuawan gong_gao_lan hai_tan_bar "
    "huangmenji_left li_hua_wan li_hua_wan_hai_tan li_hua_wan_right li_hua_wan_ru_kou lifadian_center "
    "lihuawan_campfire lihuawan_dock lihuawan_stop litang_center litang_door near_zhuzilin pai_fang "
    "pai_fang_2 "
    "pin_shui_jie pinshui_xiaoyuan scene_atlas scene_huangmenji scene_lemit scene_mlr scene_quickmart "
    "scene_shengxianshichang scene_yico scene_zhuzilin tao_lin_jia xiao_yan_dao_xi zao_shi "
    "scene_zhuzilin_chirstmas_egg pin_shui_jie_chirstmas_egg feng_tan_lu_chirstmas_egg "
    "li_hua_wan_chirstmas_egg "
    "quickmart_fu_range huangmenji_fu_range yico_fu_range shengxianshichang_fu_range como_fu_range "
    "atlas_fu_range chehang_fu_range como_ground_2_fu_range como_ground_3_fu_range mlr_fu_range "
    "lemit_fu_range "
    "zoviz_fu_range qinhang_fu_range litang_fu_range yiyuan_fu_range lifadian_fu_range");
const Names kNamedItems = Words(
    "lihuawan_bed_0 yiyuan_bed firework_lihuawan lihuawan_campfire lihuawan_bar beachbar_seat_0 "
    "beachbar_seat_1 "
    "beachbar_seat_2 zhuzilin_chair lifadian_chair_1 yi_yuan_madicine_beg da_lang_rou_pu");
const Names kMapPoints = Words(
    "scene_mlr scene_qinhang scene_zoviz scene_chehang scene_akea scene_yico scene_shengxianshichang "
    "scene_como "
    "scene_huangmenji scene_quickmart scene_litang scene_yiyuan scene_atlas scene_lemit nai_cha "
    "station_lihuawan "
    "station_fengtanqiao station_pinshuijie station_zhuzilin station_zoviz");

constexpr Vec2 kHome{6.12f, -2.677f};  // where a player without a home wakes up
constexpr Vec2 kGuests[] = {{779.163f, 138.8f}, {796.231f, 138.8f}};  // the ends of their row at a wedding
constexpr float kParked = 100000;  // unused things are kept at these coordinates

class TownCheck {
 public:
  void Run() {
    Scenes::instance().Switch("mainscene");
    Scenes::instance().RunFrame();
    World::instance().EndFrame();
    const Ref<BaseSceneManager> manager = BaseSceneManager::instance;
    if (!manager) return;
    // Inactive places are gathered, too. The later checks go through this list, so a place left
    // out here would escape them.
    _scenes = manager->Host().AllBelow<BaseScene>(Inactive::Include);
    for (const auto& scene : _scenes) {
      // Comes before the checks that ask a place for its ground, here and in CheckEntrances and
      // CheckFixedPoints.
      scene->RefreshGroundActiveSpaces();
      CheckPlace(*scene);
    }
    CheckEntrances();
    CheckDoorsAreFree();
    CheckMadeHouse();
    CheckFixedPoints();
    CheckNames(manager->Host());
  }

 private:
  static void Report(const std::string& place, const std::string& fault) { Log::Error(place + ": " + fault); }
  // Adds the name, and reports it if it was already there.
  static void Add(Names& names, const std::string& name, const std::string& place, const char* what) {
    if (!names.insert(name).second) Report(place, std::string(what) + " \"" + name + "\" is there twice");
  }

  void CheckPlace(const BaseScene& scene) {
    const std::string& id = scene.SceneId();
    Add(_places, id, id, "the place");
    const WorldRect area = scene.Area();
    if (area.width <= 0 || area.height <= 0) Report(id, "has no area");
    // Comparing ids reports each overlapping pair once, from the place with the greater id, and
    // keeps a place from being compared with itself. Places that merely touch are fine: one from x
    // = 0 with width 10 and one from x = 10 share no point.
    for (const auto& other : _scenes)
      if (other->SceneId() < id && other->Area().Overlaps(area)) Report(id, "overlaps " + other->SceneId());
    if (scene.CamData().size <= 0) Report(id, "has no size for its camera");
    CheckGround(scene);
    CheckCameraCells(scene);
    CheckStaticItems(scene);
    CheckItems(scene);
    CheckWorkSeats(scene);
    if (!scene.IsClose()) CheckSeasons(scene);
  }

  static void CheckGround(const BaseScene& scene) {
    const auto grounds = scene.Host().AllBelow<GroundActiveSpace>();
    if (!scene.Ground()) Report(scene.SceneId(), "has no ground");
    for (const auto& ground : grounds) {
      // A missing collider gives an empty list of points, so the test for fewer than two points
      // reports it as well.
      const Ref<EdgeCollider> line = ground->Host().Get<EdgeCollider>();
      const std::vector<Vec2> points = line ? line->WorldPoints() : std::vector<Vec2>();
      // Neighbouring points must strictly grow in x. Points at x = 0, 3, 3 are reported, because a
      // vertical step counts as going back.
      const auto goesBack = [](Vec2 a, Vec2 b) { return b.x <= a.x; };
      if (points.size() < 2 || std::adjacent_find(points.begin(), points.end(), goesBack) != points.end())
        Report(scene.SceneId(), ground->Host().Name() + " doesn't run from left to right");
    }
    static const int layer = Layers::Index("Ground");
    // On the ground layer, exactly one of the two marks must be set. The comparison is true when
    // an edge has both or neither, and that is the fault.
    for (const auto& edge : scene.Host().AllBelow<EdgeCollider>())
      if (edge->Host().Layer() == layer && edge->IsPlatform() == (edge->Host().Tag() == "ground"))
        Report(scene.SceneId(), edge->Host().Name() + " needs either the tag \"ground\" or \"isPlatform\"");
  }

  // A camera cell must lie near each end: beyond the last one, the view slowly changes to the place's own.
  static void CheckCameraCells(const BaseScene& scene) {
    const auto cells = scene.Host().AllBelow<SceneCamDataCell>();
    // A place without camera cells is fine; the rule holds once there is at least one.
    if (cells.empty()) return;
    const WorldRect area = scene.Area();
    // Both start at the opposite edge, so that the first cell inside the area sets them. With an
    // area from 0 to 50 and cells at 8 and 38, the left end is 8 away and passes, but the right
    // end is 12 away and is reported. One cell can serve both ends if the place is at most 20
    // wide.
    float left = area.xMax(), right = area.x;
    for (const auto& cell : cells) {
      left = std::min(left, cell->Host().Position().x);
      right = std::max(right, cell->Host().Position().x);
    }
    const float most = 10;
    if (left - area.x > most || area.xMax() - right > most)
      Report(scene.SceneId(), "needs a camera cell near each end");
  }

  // Searches once for each type in Forbidden and reports every find, inactive parts included. The
  // null pointers just carry the type into the generic lambda and are never dereferenced.
  template <class... Forbidden>
  static void CheckNoneBelow(const BaseScene& scene, const Object& root) {
    const auto check = [&]<class T>(T*) {
      for (const auto& part : root.AllBelow<T>(Inactive::Include))
        Report(scene.SceneId(), part->Path() + " can't lie below " + root.Name());
    };
    (check(static_cast<Forbidden*>(nullptr)), ...);
  }
  static void CheckStaticItems(const BaseScene& scene) {
    if (const Ref<Object> root = scene.Scenery())
      CheckNoneBelow<SceneEntrance, HouseState, AILandMark, GroundActiveSpace, SceneBuilding, BaseScene>(
          scene, *root);
  }

  // Things on a counter must not hide the person behind it.
  static void CheckWorkSeats(const BaseScene& scene) {
    constexpr float kBeside = 0.5f, kCounterTop = 0.6f, kAboveHeads = 2;
    const Ref<Object> looks = scene.Scenery();
    if (!looks) return;
    for (const auto& seat : scene.Host().AllBelow<SII_HoldPeople>(Inactive::Include)) {
      const Ref<SortingGroup> depth = seat->Host().Get<SortingGroup>();  // those of workers have one
      if (!depth) continue;
      for (const auto& goods : looks->AllBelow<SpriteRenderer>(Inactive::Include)) {
        const Vec3 away = goods->Host().Position() - seat->Host().Position();
        // Goods hide the worker if they are drawn later and lie close above the seat. With a
        // higher sorting order, 0.3 to the side and 1.1 up is reported, while 0.5 up passes as not
        // above the counter's top. The distance is taken between the objects' positions, not from
        // the edges of the picture.
        if (goods->SortingOrder() > depth->SortingOrder() && std::abs(away.x) < kBeside &&
            away.y > kCounterTop && away.y < kAboveHeads)
          Report(scene.SceneId(), goods->Host().Path() + " hides who works at " + seat->Host().Name());
      }
    }
  }

  static void CheckSeasons(const BaseScene& street) {
    // Loaded on the first call and kept for all later places, so the catalogue is read once.
    static const Names pictures = [] {
      PictureCatalogue catalogue;
      catalogue.Load();
      const std::vector<std::string> ids = catalogue.Ids();
      return Names(ids.begin(), ids.end());
    }();
    // A sprite with the id "house" needs a SeasonLook on the same object as soon as the catalogue
    // holds "house_winter". Without such a picture nothing is asked of it.
    for (const auto& look : street.Host().AllBelow<SpriteRenderer>(Inactive::Include))
      if (look->Sprite() && pictures.contains(look->Sprite()->id + "_winter") &&
          !look->Host().Get<SeasonLook>())
        Report(street.SceneId(), look->Host().Path() + " needs a SeasonLook to show its picture for winter");
  }

  static void CheckItems(const BaseScene& scene) {
    const std::string& id = scene.SceneId();
    // Both sets are local, so ids and furniture names must be unique within one place, but may
    // occur again in another. The order of the cases matters: an item with an id is checked by
    // that id alone, and its object name is free.
    Names ids, holders;
    for (const auto& item : scene.Host().AllBelow<SceneItem>(Inactive::Include)) {
      if (!item->OfflineUUID().empty())
        Add(ids, item->OfflineUUID(), id, "the id");
      else if (item->CanBeRemoved())
        Report(id, item->Host().Name() + " can be removed and needs an id");
      else if (!item->GetPlaceColliders().empty())  // what stands on it finds it by name
        Add(holders, item->Host().Name(), id, "the furniture");
    }
  }

  void CheckEntrances() {
    // This first pass must finish before the second starts: the second reads _scene of the
    // entrance at the other end, which may belong to a place that comes later in the list. If an
    // id occurs twice, the map keeps the first entrance and Add reports the other.
    std::map<std::string, Ref<SceneEntrance>, std::less<>> entrances;
    Names ids;
    for (const auto& scene : _scenes)
      for (const auto& entrance : scene->Host().AllBelow<SceneEntrance>()) {
        Add(ids, entrance->EntranceId(), scene->SceneId(), "the entrance");
        entrances.emplace(entrance->EntranceId(), entrance);
        entrance->_scene = scene;
      }
    std::map<std::string, Names> ways;
    for (const auto& [id, entrance] : entrances) {
      const BaseScene& scene = *entrance->_scene;
      // Where somebody stands after coming in through this entrance. It must lie in the entrance's
      // own place.
      const Vec2 arrival = entrance->Host().Position() + entrance->InOffset();
      Vec2 point;
      Ref<GroundActiveSpace> ground;
      if (!scene.CheckPointIsInScene(arrival)) Report(id, "one arrives outside the place");
      if (entrance->UseSceneYOffset() && !scene.GetPosInGroundActiveSpace(arrival, point, ground, 6))
        Report(id, "the ground must reach beyond it");
      if (entrance->ToEntranceId().empty()) continue;  // a front door: the home behind it is made by the game
      // A route is noted in ways only if both entrances name each other. If a leads to b but b
      // leads to c, a is reported and adds no route, so a one-way link can't make a place count as
      // reachable.
      const auto other = entrances.find(entrance->ToEntranceId());
      if (other == entrances.end())
        Report(id, "leads to \"" + entrance->ToEntranceId() + "\", which is not there");
      else if (other->second->ToEntranceId() != id)
        Report(id, "the way back leads elsewhere");
      else
        ways[scene.SceneId()].insert(other->second->_scene->SceneId());
    }
    // All routes work in both directions, so a place that can be reached can also be left.
    Names reached{"scene_main"};
    // Spreads out from scene_main along the noted routes. The insertion succeeds just the first
    // time a place is met, so each is opened once and the loop ends even where routes form a
    // circle. As scene_main is in the set from the start, its absence is left to CheckNames to
    // report.
    for (std::vector<std::string> open{"scene_main"}; !open.empty();) {
      const std::string from = open.back();
      open.pop_back();
      for (const std::string& to : ways[from])
        if (reached.insert(to).second) open.push_back(to);
    }
    for (const auto& scene : _scenes)
      if (!reached.contains(scene->SceneId())) Report(scene->SceneId(), "no way leads to scene_main");
  }

  void CheckDoorsAreFree() const {
    // Vehicles are taken from below the pawn manager, not from a place, so each is compared with
    // the doors of all places. Seats are compared with the doors of their own place.
    const auto vehicles = PawnManager::instance->Host().AllBelow<VehicleBase>();
    for (const auto& scene : _scenes)
      for (const auto& door : scene->Host().AllBelow<SceneEntrance>()) {
        // This one point stands for the whole door. A thing may overlap the door's edge as long as
        // its box leaves the point free, and a thing without a box collider passes.
        const Vec2 middle = door->GetRatioPos(0.5f, 0.25f);
        const auto check = [&](const Object& thing) {
          const Ref<BoxCollider> box = thing.Get<BoxCollider>();
          if (box && box->Bounds().Contains(middle))
            Report(thing.Path(), "stands before " + door->EntranceId());
        };
        for (const auto& seat : scene->Host().AllBelow<SII_HoldPeople>()) check(seat->Host());
        for (const auto& vehicle : vehicles) check(vehicle->Host());
      }
  }

  // Returns null if there is no such place, so callers must test the result.
  Ref<BaseScene> Find(std::string_view id) const {
    for (const auto& scene : _scenes)
      if (scene->SceneId() == id) return scene;
    return nullptr;
  }

  // The homes that a game makes stand ten units apart, each behind one front door.
  static void CheckMadeHouse() {
    // This home is created from its template and isn't in _scenes. It therefore goes through just
    // those checks that look at a single place by itself.
    const Ref<Object> house = Templates::instance().Create("virtual_house");
    const Ref<BaseScene> scene = house ? house->Get<BaseScene>() : nullptr;
    // The order protects the later parts: without a house there is no scene either, so the test
    // ends before it touches them. The width must stay below the distance between two homes: 9.9
    // passes, 10 would reach the next one.
    if (!scene || scene->Area().width >= 10 || house->AllBelow<SceneEntrance>().size() != 1)
      Report("virtual_house", "needs a place less than 10 units wide with one entrance");
    if (scene) CheckGround(*scene), CheckStaticItems(*scene), CheckItems(*scene);
  }

  void CheckFixedPoints() const {
    // A missing place is skipped here, since both ids are in kPlaces and CheckNames reports it.
    const Ref<BaseScene> main = Find("scene_main"), beach = Find("scene_lihuawan");
    if (main && !main->CheckPointIsInScene(kHome)) Report("scene_main", "(6.12, -2.677) lies outside");
    // Tests the two ends of the row, not the ground between them. The numbers in these messages
    // are written out by hand and must change along with kHome and kGuests.
    for (const Vec2 guest : kGuests) {
      Vec2 point;
      Ref<GroundActiveSpace> ground;
      if (beach && !beach->GetPosInGroundActiveSpace(guest, point, ground, 0.5f))
        Report("scene_lihuawan", "has no ground from (779.16, 138.8) to (796.23, 138.8)");
    }
    // Tries all four combinations of signs, such as (-100000, 100000). A place that contained one
    // of them would have unused things standing in it.
    for (const auto& scene : _scenes)
      for (const float x : {-kParked, kParked})
        for (const float y : {-kParked, kParked})
          if (scene->CheckPointIsInScene({x, y})) Report(scene->SceneId(), "lies where things are parked");
  }

  void CheckNames(const Object& town) const {
    // Unlike the ids in CheckItems, these names must be unique in the whole town, because each set
    // gathers them across all places.
    Names landmarks, items, points;
    for (const auto& landmark : town.AllBelow<AILandMark>())
      Add(landmarks, landmark->AILandMarkId(), landmark->Host().Path(), "the landmark");
    for (const auto& item : town.AllBelow<SceneItemID>(Inactive::Include))
      Add(items, item->ID(), item->Host().Path(), "the named thing");
    for (const auto& point : town.AllBelow<MapSceneRecordCell>())
      Add(points, point->RecordId(), point->Host().Path(), "the map point");
    for (const auto& front : town.AllBelow<GSceneLocalInfoButton>())
      if (!front->Landmark()) Report(front->Host().Path(), "the map has no such place");
    CheckHasAll(_places, kPlaces, "place");
    CheckHasAll(landmarks, kLandmarks, "landmark");
    CheckHasAll(items, kNamedItems, "named thing");
    CheckHasAll(points, kMapPoints, "map point");
  }
  // Works in one direction: a needed name that is missing is reported, while additional names in
  // the town are fine. A name newly asked for by code belongs in the lists at the top.
  static void CheckHasAll(const Names& names, const Names& needed, const char* what) {
    for (const std::string& name : needed)
      if (!names.contains(name)) Report(name, std::string("there is no such ") + what);
  }

  std::vector<Ref<BaseScene>> _scenes;
  // The ids met so far, filled by CheckPlace. A second Run on the same object would report all of
  // them as duplicates.
  Names _places;
};

const ContentCheck townCheck("town", [] {
  // The temporary object ends with this statement, so its references to the places are gone before
  // the town is destroyed.
  TownCheck().Run();
  World::instance().OpenScene(World::instance().AddScene("nothing"));  // destroys the town with its managers
});

}  // namespace

}  // namespace seaside
