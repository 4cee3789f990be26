#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class CachedataCell;
class GButton;
class VerticalLayout;

// The saved games on the title screen: to go on with, or to delete.
class LoadCachedataPanel : public Component {
 public:
  static constexpr int kCellCount = 5;
  static constexpr int kMostSlots = 3;  // with more of them no game can be loaded

  void Init();
  void ShowPanel();
  void HidePanel() {}
  void OnUpdateUI();

  void SelectFirstCacheData();
  void OnDeleteSelectCacheDateFile();
  void OnLoadCloudSaveFinished();  // a copy from the cloud has joined them

  Ref<GButton> FirstForKeys() const { return btn_load; }

  void Describe(Fields& fields) override;

 private:
  void Load();

  Ref<VerticalLayout> _root_cacheCellList;
  std::vector<Ref<CachedataCell>> _allCacheCellList;
  Ref<GButton> btn_load, btn_delete;
};

}  // namespace seaside
