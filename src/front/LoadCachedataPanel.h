#pragma once
#include "engine/scene/Component.h"

namespace seaside {

// The saved games on the title screen.
class LoadCachedataPanel : public Component {
 public:
  void Init();
  void SelectFirstCacheData();
  void OnLoadCloudSaveFinished();  // a copy from the cloud has joined them
};

}  // namespace seaside
