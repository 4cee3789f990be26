/*
 * Clears the listeners of a world button and, for a landmark, then gives the tooltip panel a
 * callback that looks up the landmark's row. The base Init has to run first, as it would drop any
 * listener added before it.
 */
#include "ui/widgets/GSceneButton.h"

#include "core/ConfigManager.h"
#include "engine/scene/Fields.h"
#include "tables/LandmarkConfig.h"
#include "ui/tooltips/FloatWindowPanel.h"

namespace seaside {

REGISTER_COMPONENT(GSceneButton);
REGISTER_COMPONENT(GSceneLocalInfoButton);

void GSceneButton::Init() {
  onClick.Clear();
  onEnter.Clear();
  onExit.Clear();
}

void GSceneLocalInfoButton::Init() {
  GSceneButton::Init();
  FloatWindowPanel::InitSceneButtonOnEnterShowInfo(this, [this]() -> std::optional<FloatInfo> {
    // Read anew at each call, so a change of language needs no new Init. Chinese gives nullopt,
    // while an id without a row gives an empty FloatInfo.
    if (ConfigManager::instance->TLanguage() == LanguageType::Chinese_) return std::nullopt;
    const LandmarkConfig* row = Landmark();
    return row ? FloatInfo{row->Name, row->Desc, row->Type} : FloatInfo();
  });
}

const LandmarkConfig* GSceneLocalInfoButton::Landmark() const { return LandmarkConfig::GetData(_mapTagId); }

void GSceneLocalInfoButton::Describe(Fields& fields) { FIELDS(_mapTagId); }

}  // namespace seaside
