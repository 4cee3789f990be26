/*
 * Binds widgets to tooltips and keeps an item window and an info window in step with them. The
 * static Init functions attach handlers, which record their widget in shared statics before the
 * panel shows a window. The hiding functions compare against those statics, so a late exit from
 * one widget leaves the next one's tooltip open. OnFrame repeats the checks: it drops tooltips
 * that the keys have left, asks the cell for its item again, finds a new place for the item window
 * when needed and moves the info window after the pointer. Handlers get the panel from UIManager,
 * so it must be available there when they fire.
 */
#include "ui/tooltips/FloatWindowPanel.h"

#include "core/Game.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/Ui.h"
#include "items/bags/BegItem.h"
#include "items/panels/BegItemCell.h"
#include "player/PlayerController.h"
#include "player/input/MouseInputManager.h"
#include "tasks/panels/DivingBuyCell.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/SimpleBegItemCell.h"
#include "ui/tooltips/InfoFloatWindow.h"
#include "ui/tooltips/ItemFloatWindow.h"
#include "ui/tooltips/UIFloatWindow.h"
#include "ui/widgets/GSceneButton.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(FloatWindowPanel);
constexpr float kFollow = 10;
constexpr float kMargin = 12;      // to the edge of the screen
constexpr float kFromButton = 42;  // from its middle

Ref<FloatWindowPanel> Panel() { return UIManager::instance->GetPanel<FloatWindowPanel>(); }

// Calls `end` when the long press ends or the button disappears.
void OnEnd(GButton& button, const std::function<void()>& end) {
  button.onLongPressUpEvent.Add(&button, end);
  button.onBeginDrag_data.Add(&button, [end](const PointerEvent&) { end(); });
  button.onDisable.Add(&button, end);
}

// Calls `show` when keys move the frame to the button. A panel that opens selects its first one, too, but
// nobody has asked about that one yet. What arrows choose in passing is described by the panel itself.
void OnKeys(GButton& button, std::function<void()> show) {
  // The handler may keep a plain reference to the button, because it is stored in that button's
  // own event.
  button.onSelect.Add(&button, [&button, show = std::move(show)] {
    if (Ui::instance().Direction() != Vec2() && !button.ArrowsChoose() &&
        Ui::instance().SelectedByKeys() == Ref<Object>(button.Host()))
      show();
  });
}

}  // namespace

void FloatWindowPanel::InitItemCellOnEnterShowWindow(Ref<BegItemCell> cell) {
  BindItem(cell, [cell] { return cell->OwnBegItem(); });
}

void FloatWindowPanel::InitItemCellOnEnterShowWindow(Ref<SimpleBegItemCell> cell) {
  BindItem(cell, [cell] { return cell->TBegItem(); });
}

void FloatWindowPanel::BindItem(Ref<GButton> cell, GetItemFunc getItem) {
  cell->onLongPressEvent.Add(cell, [cell, getItem] { ShowFor(cell, getItem); });
  OnEnd(*cell, [cell] { HideFor(cell); });
  cell->onEnter.Add(cell, [cell, getItem] {
    const Input& input = Input::instance();
    // A pointer that enters with a button or finger down is dragging or pressing, so passing over
    // cells shows nothing. The long press above covers fingers.
    if (input.Touches() == 0 && !input.IsButtonHeld(0)) ShowFor(cell, getItem);
  });
  cell->onExit.Add(cell, [cell] { HideFor(cell); });
  // The earlier handlers copied getItem; this one moves it, so it must remain the last use.
  OnKeys(*cell, [cell, getItem = std::move(getItem)] { ShowFor(cell, getItem); });
  cell->onDeSelect.Add(cell, [cell] { HideFor(cell); });
}

void FloatWindowPanel::InitDivingBuyCellOnEnterShowWindow(Ref<DivingBuyCell> cell) {
  cell->onEnter.Add(cell, [cell] {
    if (cell->DivingItem())
      ShowFor(cell, [item = std::make_shared<BegItem>(cell->DivingItem()->itemid)] { return item; });
  });
  cell->onExit.Add(cell, [cell] { HideFor(cell); });
  cell->onDisable.Add(cell, [cell] { HideFor(cell); });
}

void FloatWindowPanel::ShowFor(Ref<GButton> cell, GetItemFunc getItem) {
  // Both statics must be set before ShowWhatIsThere reads them. Overwriting the cell also takes
  // the tooltip from the previous one, whose HideFor then does nothing.
  _thisBegItemCell = cell;
  _getItem = std::move(getItem);
  Panel()->ShowWhatIsThere();
}

// A click can empty the cell, or put another item there. Whoever carries an item needs to see the places.
void FloatWindowPanel::ShowWhatIsThere() {
  const std::shared_ptr<BegItem> item =
      MouseInputManager::instance->HasMouseSideSprite() ? nullptr : _getItem();
  // Stops if the window already shows this item, and also if there is neither an item nor one
  // shown.
  if (item == _window_item->Host().Get<ItemFloatWindow>()->BItem()) return;
  // Hides the window but keeps _thisBegItemCell, so OnFrame can show it again once the cell has an
  // item or the carried one is put down.
  if (!item) return HideItemWindow();
  // Gives a rough place on the other half of the screen, which remains if the cell has no UIPanel
  // above it.
  ShowItemWindow(_thisBegItemCell->Host().Position(), item);
  KeepPlacesFree(*_thisBegItemCell);
}

// Moves the item's window close to its cell, to where it hides as few items, buttons and words of that panel
// as possible, and few empty slots.
void FloatWindowPanel::KeepPlacesFree(const GButton& cell) {
  // Weighed against the distance to the cell
  constexpr float kButton = 1e4f, kWords = 1e3f, kEmptySlot = 20;
  constexpr float kStep = 8;
  const Ref<UIPanel> panel = cell.Host().GetAbove<UIPanel>();
  if (!panel) return;
  // Converts to this panel's local coordinates, so that boxes from different parents can be
  // compared with positions of the window.
  const auto boxOf = [this](const Object& thing) {
    const Box box = Rect::Of(thing)->World();
    return Box{Host().ToLocal(box.min), Host().ToLocal(box.max)};
  };
  const Box own = boxOf(cell.Host()), list = boxOf(*cell.Host().Parent());
  std::vector<std::pair<Box, float>> places;
  for (const Ref<GButton>& button : panel->Host().AllBelow<GButton>()) {
    const Ref<BegItemCell> slot = button->Host().Get<BegItemCell>();
    // A locked slot may be covered at no cost, as it never enters the list.
    if (slot && slot->_isLock) continue;
    places.emplace_back(boxOf(button->Host()), slot && !slot->OwnBegItem() ? kEmptySlot : kButton);
  }
  for (const Ref<Label>& label : panel->Host().AllBelow<Label>())
    if (!label->Text().empty()) places.emplace_back(boxOf(label->Host()), kWords);
  // Remembers what the place was computed for. OnFrame compares both values and searches again
  // only when one differs.
  _placedSize = Rect::Of(_window_item->Host())->Size();
  _placedFor = Rect::Of(cell.Host())->World().Center();
  const Vec2 half = _placedSize * 0.5f;
  // The farthest the window's middle may go. On a 1920 x 1080 panel, a 400 x 300 window gets 960 -
  // 200 - 12 = 748 and 540 - 150 - 12 = 378. The window must fit between the margins, because
  // std::clamp needs -edge.x <= edge.x.
  const Vec2 edge = Rect::Of(Host())->Size() * 0.5f - half - Vec2{kMargin, kMargin};
  const auto cost = [&](Vec2 at) {
    const Box box{at - half, at + half};
    // Covering the cell itself costs infinity, which is never less than `least`, so such a place
    // is never taken. Otherwise distance and weights add up: a free place at 900 beats one at 100
    // that hides a label, which costs 1100.
    float sum = box.Overlaps(own) ? INFINITY : Length(at - own.Center());
    for (const auto& [place, weight] : places)
      if (box.Overlaps(place)) sum += weight;
    return sum;
  };
  // Stays the answer if every tried place covers the cell.
  Vec2 best = _window_item_left_pos;
  float least = INFINITY;
  // Tries nine columns: centred on the cell, flush with its right or left side, next to it with a
  // gap of 1, beside the list, and at both screen edges. Each is scanned upwards in steps of 8;
  // for an edge.y of 378 that makes 95 heights. On a tie the earlier place wins.
  for (const float wish : {own.Center().x, own.max.x - half.x, own.min.x + half.x, own.min.x - half.x - 1,
                           own.max.x + half.x + 1, list.min.x - half.x - kMargin,
                           list.max.x + half.x + kMargin, edge.x, -edge.x})
    for (float x = std::clamp(wish, -edge.x, edge.x), y = -edge.y; y <= edge.y; y += kStep)
      if (const float here = cost({x, y}); here < least) {
        least = here;
        best = {x, y};
      }
  _window_item->updatePos(best);
}

void FloatWindowPanel::HideFor(const Ref<GButton>& cell) {
  // If the pointer went from cell A to B and A's exit arrives last, A is no longer the recorded
  // cell and B's window stays.
  if (!cell || _thisBegItemCell != cell) return;
  _thisBegItemCell = nullptr;
  Panel()->HideItemWindow();
}

void FloatWindowPanel::InitButtonOnEnterShowInfo(Ref<GButton> button, GetFloatInfoFunc func) {
  // Asks for the text at each press, so it can change between two showings.
  button->onLongPressEvent.Add(button, [button, func = std::move(func)] { ShowInfoFor(button, func()); });
  OnEnd(*button, [button] { HideInfoFor(button); });
}

void FloatWindowPanel::ShowInfoUnderPointer(Ref<GButton> button, GetFloatInfoFunc func) {
  const auto show = [button, func = std::move(func)] {
    ShowInfoFor(button, func());
    // Replaces the place at the side of the screen that ShowInfoFor has just chosen.
    Panel()->MoveInfoTo(*button);
  };
  button->onEnter.Add(button, show);
  button->onLongPressEvent.Add(button, show);  // with a finger
  OnKeys(*button, show);
  for (Event<>* end : {&button->onExit, &button->onDeSelect, &button->onClick})
    end->Add(button, [button] { HideInfoFor(button); });
  OnEnd(*button, [button] { HideInfoFor(button); });
}

// Below a button in the upper half of the screen, above one in the lower half.
void FloatWindowPanel::MoveInfoTo(const GButton& button) {
  const Vec2 place = Host().ToLocal(Rect::Of(button.Host())->World().Center());
  const Vec2 half = Rect::Of(_window_info->Host())->Size() * 0.5f;
  const float most = Rect::Of(Host())->Size().x / 2 - half.x - kMargin;
  const float away = half.y + kFromButton;
  // With a window 100 high, `away` is 50 + 42 = 92: a button at y = 200 gets the window at 108,
  // one at -200 at -108. A button at exactly 0 gets it above.
  _window_info->updatePos({std::clamp(place.x, -most, most), place.y + (place.y > 0 ? -away : away)});
}

void FloatWindowPanel::ShowInfoFor(Ref<GButton> button, const std::optional<FloatInfo>& info) {
  // Without a text, the tooltip that is open and its owner stay as they are.
  if (!info) return;
  _thisInfoWindowsBtn = button;
  // Both kinds of button share one info window; if this stayed true, OnFrame would pull the window
  // towards the pointer.
  _followsPointer = false;
  Panel()->ShowInfoWindow(button->Host().Position(), info);
}

void FloatWindowPanel::HideInfoFor(const Ref<GButton>& button) {
  if (!button || _thisInfoWindowsBtn != button) return;
  _thisInfoWindowsBtn = nullptr;
  Panel()->HideInfoWindow();
}

void FloatWindowPanel::InitSceneButtonOnEnterShowInfo(Ref<GSceneButton> button, GetFloatInfoFunc func) {
  button->onEnter.Add(button, [button, func = std::move(func)] {
    const std::optional<FloatInfo> info = func();
    if (!info) return;
    _thisInfoWindowsSceneBtn = button;
    // Takes the window from an ordinary button, so that button's late HideInfoFor can't close it.
    _thisInfoWindowsBtn = nullptr;
    _followsPointer = true;
    Panel()->ShowInfoWindow(Vec3(Panel()->PointerPlace()), info);
  });
  button->onExit.Add(button, [button] {
    // The scene button stays recorded when an ordinary button takes over the window, so the flag
    // is what tells whether this tooltip is still the one shown.
    if (_followsPointer && _thisInfoWindowsSceneBtn == button) Panel()->HideInfoWindow();
  });
}

// Returns a point beside the pointer.
Vec2 FloatWindowPanel::PointerPlace() const {
  // The offset is added in the world, before the projection, so its size on the screen depends on
  // the camera.
  const Vec3 world = MouseInputManager::instance->MouseWorldPos() + delta_scene_btn_pos;
  return Ui::instance().FromScreen(Camera::Main()->ToScreen(world));
}

void FloatWindowPanel::Init() {
  UIPanel::Init();
  HideItemWindow();
  HideInfoWindow();
}

void FloatWindowPanel::HidePanel() {
  UIPanel::HidePanel();
  HideItemWindow();
  HideInfoWindow();
}

void FloatWindowPanel::ShowItemWindow(Vec3 pos, std::shared_ptr<BegItem> item) {
  _window_item->Host().SetActive(true);
  _window_item->updatePos(pos.x > 0 ? _window_item_left_pos : _window_item_right_pos);
  _window_item->Host().Get<ItemFloatWindow>()->SetBItem(std::move(item));
}

void FloatWindowPanel::ShowInfoWindow(Vec3 pos, const std::optional<FloatInfo>& info) {
  if (!info) return;
  _window_info->Host().SetActive(true);
  _window_info->updatePos(pos.x > 0 ? _window_info_left_pos : _window_info_right_pos);
  _window_info->Host().Get<InfoFloatWindow>()->UpdateUI(*info);
}

void FloatWindowPanel::HideItemWindow() {
  // Forgetting the item is essential: ShowWhatIsThere would otherwise take the same item as
  // already shown and leave the window hidden.
  _window_item->Host().Get<ItemFloatWindow>()->SetBItem(nullptr);
  _window_item->Host().SetActive(false);
  HideMapWindow();
}

void FloatWindowPanel::HideInfoWindow() {
  _followsPointer = false;
  _window_info->Host().SetActive(false);
}

void FloatWindowPanel::HideMapWindow() { _window_map->Host().SetActive(false); }

void FloatWindowPanel::OnFrame() {
  // Whoever goes on by keys doesn't ask about what lies under the resting pointer.
  if (const Ref<Object> framed = Ui::instance().SelectedByKeys()) {
    const auto isElsewhere = [&](const Ref<GButton>& one) {
      return one && framed != Ref<Object>(one->Host());
    };
    // Passes a copy, since HideFor takes a reference and clears this very static.
    if (isElsewhere(_thisBegItemCell)) HideFor(Ref(_thisBegItemCell));
    if (isElsewhere(_thisInfoWindowsBtn)) HideInfoFor(Ref(_thisInfoWindowsBtn));
  }
  // The text changes the size, and an opening window or a list moves the cell.
  if (_thisBegItemCell && (Rect::Of(_window_item->Host())->Size() != _placedSize ||
                           Rect::Of(_thisBegItemCell->Host())->World().Center() != _placedFor))
    KeepPlacesFree(*_thisBegItemCell);
  // Looks again in each frame, because an item can be moved, used up or picked up without any
  // event from the cell.
  if (_thisBegItemCell) ShowWhatIsThere();
  // Whoever walks on by keys needs what it covers.
  if (_thisInfoWindowsBtn && Hero().InputVal_Horizontal() != 0) HideInfoFor(Ref(_thisInfoWindowsBtn));
  if (!_followsPointer) return;
  // A scene button that is gone or inactive may never report an exit. HideInfoWindow also clears
  // the flag, which ends the following.
  if (!_thisInfoWindowsSceneBtn || !_thisInfoWindowsSceneBtn->IsActive()) return HideInfoWindow();
  // Puts the window beside the pointer, on the side with more room, and below what the display lists above
  // it.
  const Vec2 place = Host().ToLocal(PointerPlace());
  Rect& window = *Rect::Of(_window_info->Host());
  // Shifts the window by its pivot so that one side touches the point: at width 300 and pivot 0.5
  // this is -150 in the right half and +150 in the left.
  const float aside = window.Size().x * (place.x > 0 ? window.Pivot().x - 1 : window.Pivot().x);
  // For a window 200 high on a screen of 1080 this is 100 + 12 - 540 = -428. A pointer at -400
  // asks for -500 and gets -428, so the window stays above the bottom margin.
  const float lowest = window.Size().y / 2 + kMargin - Rect::Of(Host())->Size().y / 2;
  const Vec2 goal{place.x + aside, std::max(place.y - window.Size().y / 2, lowest)};
  // Covers a share of the remaining way that grows with the frame time: 0.02 gives a fifth, and
  // from 0.1 on the clamp makes the window jump straight to the goal without overshooting.
  _window_info->updatePos(Lerp(window.AnchoredPosition(), goal, Clamp01(Time::instance().Frame() * kFollow)));
}

void FloatWindowPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(_window_item, _window_info, _window_map, _window_item_left_pos, _window_item_right_pos,
         _window_info_left_pos, _window_info_right_pos, delta_scene_btn_pos);
}

}  // namespace seaside
