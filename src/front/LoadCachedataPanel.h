#pragma once
#include "engine/scene/Component.h"

#include <vector>

namespace seaside {

class CachedataCell;
class GButton;
class VerticalLayout;

// The list of saved games on the title screen. The player can load or delete them.
class LoadCachedataPanel : public Component {
 public:
  static constexpr int kMostSlots = 3;  // with more saves than that, no game can be loaded

  void Init();
  void ShowPanel();
  void HidePanel() {}
  void OnUpdateUI();

  void SelectFirstCacheData();
  void OnDeleteSelectCacheDateFile();
  void OnLoadCloudSaveFinished();  // adds the copy from the cloud

  void Describe(Fields& fields) override;

 private:
  void SetUpCell(Ref<CachedataCell> cell);
  void Load();

  Ref<VerticalLayout> _root_cacheCellList;
  std::vector<Ref<CachedataCell>> _allCacheCellList;
  Ref<GButton> btn_load, btn_delete;
  Ref<Object> txt_noSaves;
};

}  // namespace seaside
