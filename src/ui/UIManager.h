#pragma once
#include "core/Singleton.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "ui/UIPanel.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Rect;

enum class UIPanelStatus { NONE, AFTER_LOAD, HIDE, OPEN };
std::vector<const char*> NamesOf(UIPanelStatus);

struct UIPanelRuntimeInfo {
  UIPanelStatus status = UIPanelStatus::NONE;
};

// Creates, opens, closes and sorts all panels. They are children of its object. UIPanelIndex has their ids;
// an id without a row in the panel table throws.
class UIManager : public SingletonManager<UIManager> {
 public:
  void ShowPanel(std::string_view id);
  void HidePanel(std::string_view id);
  void HidePanel(Ref<UIPanel> panel);
  UIPanelStatus GetPanelStatus(std::string_view id) const;
  Ref<UIPanel> GetPanel(std::string_view id);
  // The panel as its own class, so that the caller can fill it before opening it. Most bear its name.
  template <class T>
  Ref<T> GetPanel(std::string_view id = ComponentType::NameOf<T>()) {
    return dynamic_cast<T*>(GetPanel(id).Get());
  }

  bool HasPanels() const { return !_allLoadPanelHandleList.empty(); }
  // The frontmost panel that takes key input. None while the keys control the player's character.
  Ref<UIPanel> PanelWithKeys() const;

  // Hides a panel without closing it. This is a counter: each hide needs its own show.
  void VisualHidePanel(std::string_view id);
  void VisualShowPanel(std::string_view id);
  void ChangeVisualHide(std::string_view id, bool isHidden);  // one of the two
  void VisualHideAllMainScreenPanels();
  void VisualShowAllMainScreenPanels();

  // Called by the game's root object.
  void LoadAllPanels();
  void HideAllEditorPanel();  // closes the panels that are part of the scene file
  void ReleaseAllPanel();

  void loadPanel(std::string_view id);
  bool CheckAllPanelIsLoadingFinished() const;
  void CheckNullAndReloadPanel();
  void ResortAllPanels();
  void Tick(float frameTime);
  // Converts a position relative to the rectangle into world coordinates.
  Vec3 GetWorldPosFromRectPos(Ref<Rect> rect, Vec2 anchoredPosition);

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  UIPanelRuntimeInfo& Info(std::string_view id);  // loads the panel if necessary

  OrderedMap<std::string, Ref<UIPanel>> _allPanelInstances;
  OrderedMap<std::string, UIPanelRuntimeInfo> _allPanelRuntimeInfo;
  std::vector<Ref<UIPanel>> _openPanels;              // from back to front
  OrderedMap<std::string, int> _visualHidePanelDict;  // how many callers hide each panel
  std::vector<Ref<Object>> _allLoadPanelHandleList;
  Ref<Rect> posUseRect;
};

}  // namespace seaside
