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
  Ref<Object> selectedBefore;  // gets the keys back when the panel closes
};

// Makes, opens, closes and orders all panels; they stand below its object. Panels go by the ids of
// UIPanelIndex. An id without a row in the panel table throws.
class UIManager : public SingletonManager<UIManager> {
 public:
  void ShowPanel(std::string_view id);
  void HidePanel(std::string_view id);
  void HidePanel(Ref<UIPanel> panel);
  UIPanelStatus GetPanelStatus(std::string_view id) const;
  Ref<UIPanel> GetPanel(std::string_view id);
  // As its own class, to fill it before it opens.
  template <class T>
  Ref<T> GetPanel(std::string_view id) {
    return dynamic_cast<T*>(GetPanel(id).Get());
  }

  bool HasPanels() const { return !_allLoadPanelHandleList.empty(); }
  // The foremost of the panels that keys work; none when the keys are the player's.
  Ref<UIPanel> PanelWithKeys() const;

  // Takes a panel out of sight while it stays open. A counter: each hide needs its show.
  void VisualHidePanel(std::string_view id);
  void VisualShowPanel(std::string_view id);
  void VisualHideAllMainScreenPanels();
  void VisualShowAllMainScreenPanels();

  // The root of the game calls these.
  void LoadAllPanels();
  void HideAllEditorPanel();  // those that were put into the scene by hand
  void ReleaseAllPanel();

  void loadPanel(std::string_view id);
  bool CheckAllPanelIsLoadingFinished() const;
  void CheckNullAndReloadPanel();
  void ResortAllPanels();
  void Tick(float frameTime);
  // The world place of an anchored position beside the given rectangle.
  Vec3 GetWorldPosFromRectPos(Ref<Rect> rect, Vec2 anchoredPosition);

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  UIPanelRuntimeInfo& Info(std::string_view id);  // loads it when it is not
  void ChangeVisualHide(std::string_view id, int change);

  OrderedMap<std::string, Ref<UIPanel>> _allPanelInstances;
  OrderedMap<std::string, UIPanelRuntimeInfo> _allPanelRuntimeInfo;
  OrderedMap<std::string, int> _visualHidePanelDict;  // hidden above 0
  std::vector<Ref<Object>> _allLoadPanelHandleList;
  Ref<Rect> posUseRect;
};

}  // namespace seaside
