/*
 * Shows a property's icon with the signed, coloured amount of its change, as an effect placed at a
 * given position.
 */
#include "core/EffectTool.h"

#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "tables/PropertyConfig.h"
#include "world/effects/ImgValEffect.h"

namespace seaside {

void EffectTool::CreateWordEffect(std::string_view propertyId, int change, Vec3 position, float seconds) {
  ResourceManager& resources = TotalGameManager::instance->RscMgr();
  const PropertyConfig* property = PropertyConfig::GetData(propertyId);
  // Null if the property is unknown or the effect can't be created; either way nothing is shown.
  const Ref<Object> object = property ? resources.InstanceObj("ImageValEffect") : nullptr;
  if (!object) return;
  const GameDataAssetConfigFile& config = TotalGameManager::instance->GamedataAssetConfigFile();
  const Color color = change >= 0 ? config.col_add : config.col_delete;
  // Widened first, because the absolute value of the lowest int, -2147483648, doesn't fit an int.
  object->Get<ImgValEffect>()->PlayEffect(resources.GetGUISprite(property->texturePath),
                                          change > 0 ? "+" : "-", color,
                                          std::to_string(std::abs(int64_t{change})), color);
  object->SetPosition(position);
}

}  // namespace seaside
