#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// The list of saved games on the title screen.
class LoadCachedataPanel : public Component {
 public:
  void Init();
  void SelectFirstCacheData();
  void OnLoadCloudSaveFinished();
};

}  // namespace seaside
