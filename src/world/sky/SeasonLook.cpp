/*
 * Gives an object the picture of the current season. OnWake settles the basic picture and
 * subscribes to the clock only if a seasonal version exists; Change then runs each minute and
 * whenever the object is enabled, and goes on only if the season differs from the last one it saw.
 */
#include "world/sky/SeasonLook.h"

#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "core/time/G_Time.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"
#include "world/BaseScene.h"

#include <algorithm>
#include <array>
#include <ranges>
#include <utility>

namespace seaside {

REGISTER_COMPONENT(SeasonLook);

void SeasonLook::Describe(Fields& fields) {
  fields("look", _look);
  fields("isOutdoors", _isOutdoors);
}

namespace {
// Indexed by the number of the season, so the order must be that of the seasons.
constexpr std::array kEndings{"", "_summer", "_autumn", "_winter"};
}  // namespace

void SeasonLook::OnWake() {
  const Ref<SpriteRenderer> renderer = Host().Get<SpriteRenderer>();
  // Must happen before Change swaps the sprite, or an ending would be added to a name that already
  // has one.
  if (_look.empty() && renderer && renderer->Sprite()) _look = renderer->Sprite()->id;
  const auto isThere = [this](const char* ending) { return Pictures::instance().Has(_look + ending); };
  if (!ClockManager::instance || std::ranges::none_of(kEndings | std::views::drop(1), isThere)) return;
  // Not only when a season begins: a loaded game may be in another one.
  Clock().minuteUpdate.Add(this, [this] { Change(); });
}

void SeasonLook::Change() {
  if (!ClockManager::instance) return;
  const auto season = static_cast<int>(Clock().GetSeason());
  // The new season is stored before the room is checked, so a closed place is looked at once per
  // season and not every minute.
  if (std::exchange(_season, season) == season) return;
  const Ref<BaseScene> place = Host().GetAbove<BaseScene>();
  if (!_isOutdoors && place && place->IsClose()) return;
  const std::string version = _look + kEndings[season];
  // Falls back to the basic picture: if only "willow_autumn" exists, winter shows "willow" again.
  Host().Get<SpriteRenderer>()->SetSprite(Pictures::instance().Has(version) ? version : _look);
}

}  // namespace seaside
