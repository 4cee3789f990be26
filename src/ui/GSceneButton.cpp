/*
 * Scene buttons that start with empty handler lists; the landmark variant adds an info window,
 * except in Chinese.
 */
#include "ui/GSceneButton.h"

#include "core/ConfigManager.h"
#include "engine/scene/Fields.h"
#include "tables/LandmarkConfig.h"
#include "ui/FloatWindowPanel.h"

namespace seaside {

REGISTER_COMPONENT(GSceneButton);
REGISTER_COMPONENT(GSceneLocalInfoButton);

void GSceneButton::Init() {
  onClick.Clear();
  onEnter.Clear();
  onExit.Clear();
}

void GSceneLocalInfoButton::Init() {
  // Clearing comes first, so handlers added to this button afterwards survive.
  GSceneButton::Init();
  if (ConfigManager::instance->TLanguage() == LanguageType::Chinese_) return;
  FloatWindowPanel::InitSceneButtonOnEnterShowInfo(this, [this] {
    // The row is looked up at each call; an unknown id gives an empty FloatInfo.
    const LandmarkConfig* row = LandmarkConfig::GetData(_mapTagId);
    return row ? FloatInfo{row->Name, row->Desc, row->Type} : FloatInfo();
  });
}

void GSceneLocalInfoButton::Describe(Fields& fields) { fields("_mapTagId", _mapTagId); }

}  // namespace seaside
