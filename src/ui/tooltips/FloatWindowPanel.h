#pragma once
#include "engine/base/Vector.h"
#include "ui/UIPanel.h"
#include "ui/tooltips/FloatInfo.h"

#include <functional>
#include <memory>
#include <optional>

namespace seaside {

class BegItem;
class BegItemCell;
class DivingBuyCell;
class GButton;
class GSceneButton;
class SimpleBegItemCell;
class UIFloatWindow;

// Shows the tooltips. Cells and buttons are bound once, when they are created. Only the widget that showed a
// tooltip last can hide it.
class FloatWindowPanel : public UIPanel {
 public:
  // Returns no value if there is nothing to show.
  using GetFloatInfoFunc = std::function<std::optional<FloatInfo>()>;

  // Tooltips for widgets that are held for a moment
  static void InitItemCellOnEnterShowWindow(Ref<BegItemCell> cell);
  static void InitItemCellOnEnterShowWindow(Ref<SimpleBegItemCell> cell);
  static void InitButtonOnEnterShowInfo(Ref<GButton> button, GetFloatInfoFunc func);
  // Tooltips for widgets under the pointer
  static void InitDivingBuyCellOnEnterShowWindow(Ref<DivingBuyCell> cell);
  static void InitSceneButtonOnEnterShowInfo(Ref<GSceneButton> button, GetFloatInfoFunc func);
  // Under the pointer, or under a finger that is held
  static void ShowInfoUnderPointer(Ref<GButton> button, GetFloatInfoFunc func);

  // Shows the tooltip on the half of the screen that doesn't contain `pos`, a position on the canvas.
  void ShowItemWindow(Vec3 pos, std::shared_ptr<BegItem> item);
  void ShowInfoWindow(Vec3 pos, const std::optional<FloatInfo>& info);
  void HideItemWindow();
  void HideInfoWindow();
  void HideMapWindow();

  void Init() override;
  void HidePanel() override;
  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  using GetItemFunc = std::function<std::shared_ptr<BegItem>()>;
  static void BindItem(Ref<GButton> cell, GetItemFunc getItem);
  static void ShowFor(Ref<GButton> cell, GetItemFunc getItem);
  void ShowWhatIsThere();
  static void HideFor(const Ref<GButton>& cell);
  void KeepPlacesFree(const GButton& cell);
  void MoveInfoTo(const GButton& button);
  static void ShowInfoFor(Ref<GButton> button, const std::optional<FloatInfo>& info);
  static void HideInfoFor(const Ref<GButton>& button);
  Vec2 PointerPlace() const;

  inline static Ref<GButton> _thisBegItemCell, _thisInfoWindowsBtn;
  inline static GetItemFunc _getItem;  // of that cell
  inline static Ref<GSceneButton> _thisInfoWindowsSceneBtn;
  // The info tooltip belongs to a button that shows it at the pointer.
  inline static bool _followsPointer = false;

  Ref<UIFloatWindow> _window_item, _window_info, _window_map;
  Vec2 _window_item_left_pos, _window_item_right_pos, _window_info_left_pos, _window_info_right_pos;
  Vec3 delta_scene_btn_pos{0.5f, 0, 0};
  // When the item's window got its place: its size, and the middle of the cell in the world
  Vec2 _placedSize, _placedFor;
};

}  // namespace seaside
