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

// The tooltips. Cells and buttons are bound once, when they are made; whoever showed a tooltip last is the
// only one that hides it.
class FloatWindowPanel : public UIPanel {
 public:
  using GetFloatInfoFunc = std::function<std::optional<FloatInfo>()>;  // none: nothing to tell now

  // Held for a moment
  static void InitItemCellOnEnterShowWindow(Ref<BegItemCell> cell);
  static void InitItemCellOnEnterShowWindow(Ref<SimpleBegItemCell> cell);
  static void InitButtonOnEnterShowInfo(Ref<GButton> button, GetFloatInfoFunc func);
  // Under the pointer
  static void InitDivingBuyCellOnEnterShowWindow(Ref<DivingBuyCell> cell);
  static void InitSceneButtonOnEnterShowInfo(Ref<GSceneButton> button, GetFloatInfoFunc func);

  // At the side of the screen where `pos`, a place on the interface, is not.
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
  static void ShowFor(Ref<GButton> cell, std::shared_ptr<BegItem> item);
  static void HideFor(const Ref<GButton>& cell);
  Vec2 PointerPlace() const;

  inline static Ref<GButton> _thisBegItemCell, _thisInfoWindowsBtn;
  inline static Ref<GSceneButton> _thisInfoWindowsSceneBtn;
  inline static bool _followsPointer = false;  // such a button owns the info window

  Ref<UIFloatWindow> _window_item, _window_info, _window_map;
  Vec2 _window_item_left_pos, _window_item_right_pos, _window_info_left_pos, _window_info_right_pos;
  Vec3 delta_scene_btn_pos{0.5f, 0, 0};
};

}  // namespace seaside
