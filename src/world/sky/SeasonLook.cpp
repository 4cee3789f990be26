#include "world/sky/SeasonLook.h"

#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "core/time/G_Time.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"
#include "world/BaseScene.h"

#include <utility>

namespace seaside {

REGISTER_COMPONENT(SeasonLook);

void SeasonLook::Describe(Fields& fields) { fields("look", _look); }

void SeasonLook::OnWake() {
  // Not only when a season begins: a loaded game may be in another one.
  if (ClockManager::instance) Clock().minuteUpdate.Add(this, [this] { Change(); });
}

void SeasonLook::Change() {
  if (!ClockManager::instance) return;
  static constexpr const char* kEndings[] = {"", "_summer", "_autumn", "_winter"};
  const auto season = static_cast<int>(Clock().GetSeason());
  if (std::exchange(_season, season) == season) return;
  const Ref<BaseScene> place = Host().GetAbove<BaseScene>();
  if (place && place->IsClose()) return;  // a plant in a room
  const std::string version = _look + kEndings[season];
  Host().Get<SpriteRenderer>()->SetSprite(Pictures::instance().Has(version) ? version : _look);
}

}  // namespace seaside
