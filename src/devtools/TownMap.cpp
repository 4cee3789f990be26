/*
 * Draws a map of the town into a PNG file, made of pictures taken of the scenes themselves.
 * Arrange gives each place it reaches a corner on the map, DrawPlace then takes the pictures, and
 * DrawWay joins the doors. All of this is built from world objects under _root, and a last camera
 * takes the picture of the whole. Arrange fills _places and _size, which the later steps read, so
 * it must run before them.
 */
#include "engine/base/Files.h"
#include "engine/draw/Camera.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/TextRenderer.h"
#include "engine/driver/Command.h"
#include "engine/scene/World.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"

#include <algorithm>
#include <map>

namespace seaside {

namespace {

constexpr Vec2 kFar{0, -40000};       // where the map is put together, away from the town
constexpr float kPixelsPerUnit = 14;  // of the map
constexpr float kAbove = 8, kBelow = 2, kGap = 3, kTitle = 1.2f;

constexpr Color kWayColors[] = {{0.86f, 0.33f, 0.27f, 1}, {0.2f, 0.47f, 0.75f, 1}, {0.23f, 0.6f, 0.37f, 1},
                                {0.75f, 0.5f, 0.12f, 1},  {0.55f, 0.35f, 0.7f, 1}, {0.3f, 0.6f, 0.65f, 1}};

// Draws the whole town: the streets in a row, below each street the places that one enters from it, and a
// line from each door to the one that it leads to.
class TownMap {
 public:
  void Draw(const std::string& file) {
    BaseSceneManager& manager = *BaseSceneManager::instance;
    _root = World::instance().Create("town_map");
    _root->SetPosition(kFar);
    // DrawPlace pictures the scenes where they stand, so all of them have to be visible until the
    // pictures are taken.
    for (const auto& scene : manager.AllSceneList()) scene->SetIsShow(true);
    Arrange(manager);
    for (const auto& [scene, place] : _places) DrawPlace(*scene);
    for (const auto& entrance : manager.GetAllEntrance()) DrawWay(manager, *entrance);
    manager.UpdateSceenShowStatus();

    // Leaves a margin of kGap on each side: a map of 100 by 50 units becomes 106 by 56, so 1484 by
    // 784 pixels.
    const Vec2 size = _size + Vec2{2 * kGap, 2 * kGap};
    const Ref<Object> eye = World::instance().Create("eye", _root);
    eye->SetLocalPosition({_size.x / 2, -_size.y / 2});
    Target target(static_cast<int>(size.x * kPixelsPerUnit), static_cast<int>(size.y * kPixelsPerUnit));
    const Ref<Camera> camera = eye->Add<Camera>();
    camera->SetSize(size.y / 2);
    camera->SetBackground({0.97f, 0.95f, 0.9f, 1});
    Screen::instance().DrawCamera(*camera, target);
    const std::string png = target.Png();
    // The bytes of the PNG are already taken, so the objects can go first and don't stay behind if
    // writing fails.
    _root->DestroyNow();
    if (!Files::Write(file, png)) throw std::runtime_error("can't write " + file);
  }

 private:
  struct Place {
    Vec2 corner;  // upper left, on the map
    WorldRect view;
  };

  // The part of a place to show: its whole width, around the height of its doors.
  static WorldRect ViewOf(const BaseScene& scene) {
    const WorldRect area = scene.Area();
    // Starts as an inverted range, which the first door closes. With an area from 0 to 40 and
    // doors at 5 and 9 the view runs from 3 to 17; without doors low stays above high, and the
    // view runs from 0 to 10.
    float low = area.yMax(), high = area.y;
    for (const auto& entrance : scene.AllSceneEntrances()) {
      low = std::min(low, entrance->Host().Position().y);
      high = std::max(high, entrance->Host().Position().y);
    }
    if (low > high) low = high = area.y + kBelow;
    const float bottom = std::max(area.y, low - kBelow), top = std::min(area.yMax(), high + kAbove);
    return {area.x, bottom, area.width, top - bottom};
  }

  void Put(const BaseScene& scene, Vec2 corner) {
    const WorldRect view = ViewOf(scene);
    _places[&scene] = {corner, view};
    // Corners have y at or below zero, hence the subtraction: a place 12 high at y -18 needs a
    // height of 30.
    _size = {std::max(_size.x, corner.x + view.width), std::max(_size.y, view.height - corner.y)};
  }

  // Each street is the head of a column of all that one reaches from it first.
  void Arrange(BaseSceneManager& manager) {
    struct Column {
      float left, width;
      Vec2 next;         // where the next place goes
      float height = 0;  // of its row
    };
    std::vector<Ref<BaseScene>> open;
    for (const auto& scene : manager.AllSceneList())
      if (manager.IsMainStreetScene(scene->SceneId())) open.push_back(scene);
    std::stable_sort(open.begin(), open.end(),
                     [](const auto& a, const auto& b) { return a->Area().x < b->Area().x; });
    std::vector<Column> columns;
    std::map<const BaseScene*, size_t> columnOf;
    float left = 0, deepest = 0;
    for (const auto& street : open) {
      Put(*street, {left, 0});
      const WorldRect view = ViewOf(*street);
      columnOf[street.Get()] = columns.size();
      columns.push_back({left, view.width, {left, 0}});
      left += view.width + kGap;
      deepest = std::max(deepest, view.height);
    }
    // All columns start below the tallest street: if that is 12 high, at -12 - 6 = -18.
    for (Column& column : columns) column.next.y = -deepest - 2 * kGap;
    // Walks breadth first: places found are appended to open and get their turn later. The loop
    // goes by index because push_back may move the elements.
    for (size_t i = 0; i < open.size(); ++i)
      for (const auto& entrance : open[i]->AllSceneEntrances()) {
        const Ref<SceneEntrance> other = manager.GetSceneEntrance(entrance->ToEntranceId());
        // Leaves out doors without a target and scenes that have a column already, which also ends
        // the walk where doors lead back.
        if (!other || columnOf.contains(other->_scene.Get())) continue;
        const size_t number = columnOf[other->_scene.Get()] = columnOf[open[i].Get()];
        Column& column = columns[number];
        const WorldRect view = ViewOf(*other->_scene);
        // Starts a new row if the place would pass the column's right edge. An empty row takes a
        // place of any width, or a wide one would just leave an empty row behind.
        if (column.next.x > column.left && column.next.x + view.width > column.left + column.width) {
          column.next = {column.left, column.next.y - column.height - kGap};
          column.height = 0;
        }
        Put(*other->_scene, column.next);
        column.next.x += view.width + kGap;
        column.height = std::max(column.height, view.height + kTitle);
        open.push_back(other->_scene);
      }
  }

  // With the view's left at 100, its top at 20 and the corner at (30, -18), the point (104, 14)
  // lands at (34, -24).
  static Vec2 OnMap(const Place& place, Vec2 point) {
    return place.corner + Vec2{point.x - place.view.x, point.y - place.view.yMax()};
  }

  Ref<Object> Add(const std::string& name, Vec2 position) {
    const Ref<Object> object = World::instance().Create(name, _root);
    object->SetLocalPosition(Vec3(position));
    return object;
  }

  void DrawPlace(const BaseScene& scene) {
    const auto& [corner, view] = _places.at(&scene);
    const Ref<Object> eye = World::instance().Create("eye", _root);
    // A world position, since the eye's parent stands at kFar while the scene is in the town.
    eye->SetPosition(view.Center());
    const Ref<Camera> camera = eye->Add<Camera>();
    camera->SetSize(view.height / 2);
    // At least one pixel each way, as a very flat view would round down to none.
    const auto target = std::make_shared<Target>(std::max(1, static_cast<int>(view.width * kPixelsPerUnit)),
                                                 std::max(1, static_cast<int>(view.height * kPixelsPerUnit)));
    Screen::instance().DrawCamera(*camera, *target);
    eye->DestroyNow();

    const Ref<SpriteRenderer> picture =
        Add(scene.SceneId(), corner + Vec2{view.width / 2, -view.height / 2})->Add<SpriteRenderer>();
    picture->SetSprite(&Pictures::instance().Set("town_map_" + scene.SceneId(), target));
    picture->SetSize({view.width, view.height});
    const Ref<TextRenderer> title = Add("title", corner + Vec2{0, 0.15f})->Add<TextRenderer>();
    TextStyle style;
    style.size = 80;
    style.alignY = AlignY::Bottom;
    style.color = {0.25f, 0.2f, 0.2f, 1};
    title->SetStyle(style);
    title->SetText(scene.SceneId() + " " + scene.SceneName());
    title->SetSortingOrder(2);
  }

  void DrawWay(BaseSceneManager& manager, const SceneEntrance& entrance) {
    const Ref<SceneEntrance> other = manager.GetSceneEntrance(entrance.ToEntranceId());
    const auto from = _places.find(entrance._scene.Get());
    if (from == _places.end()) return;
    const Vec2 start = OnMap(from->second, entrance.GetRect().Center());
    // The end of _places stands for a door without a target and for a target whose scene isn't on
    // the map. For doors a and b that lead to each other, the line is drawn from a, and the call
    // for b returns.
    const auto to = other ? _places.find(other->_scene.Get()) : _places.end();
    // Draws one line for both directions, and a short line for a door that leads nowhere.
    if (to != _places.end() && entrance.ToEntranceId() < entrance.EntranceId()) return;
    const Vec2 end =
        to == _places.end() ? start + Vec2{0, 1.5f} : OnMap(to->second, other->GetRect().Center());
    const Ref<LineRenderer> line = Add("way", {})->Add<LineRenderer>();
    line->SetPoints({start, end});
    line->SetWidth(0.25f, 0.25f);
    const Color color = kWayColors[_ways++ % std::size(kWayColors)];
    line->SetColors(color, color);
    line->SetSortingOrder(1);
  }

  Ref<Object> _root;
  std::map<const BaseScene*, Place> _places;
  Vec2 _size;
  size_t _ways = 0;
};

// A new TownMap for each run, so places, size and colours start afresh.
const Command draw("draw_town", "Draws all places and the ways between them", {"file"},
                   [](const std::string& file) { TownMap().Draw(file); });

}  // namespace

}  // namespace seaside
