/*
 * Decides whether a scene item may be placed on a stretch of land, and tells the player when it
 * may not. The land's type picks both the PlaceWhere that the item is asked about and the message
 * for a refusal. Only OWNER_ land asks HasPlayerUseRight first.
 */
#include "world/LandOwnerShip.h"

#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "dialog/FateManager.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"
#include "ui/CommonUIUtils.h"
#include "world/objects/SceneItem.h"

namespace seaside {

REGISTER_COMPONENT(LandOwnerShip);

// Has to keep the order of the enum's values.
std::vector<const char*> NamesOf(LandOwnerType) { return {"STREET_", "WILD_", "OWNER_", "HOME_"}; }

bool LandOwnerShip::HasPlayerUseRight(Ref<PlayerState> player) const {
  // Once a mark is required, the deed and even a null player no longer matter.
  if (_requiredFateMark.empty()) return player && player->CheckHasLand(_landOwnerShipId);
  return InGameManager::instance && Story().HasMark(_requiredFateMark);
}

bool LandOwnerShip::CheckCanPlaceSceneItem(Ref<SceneItem> item) const {
  PlaceWhere where;
  const char* refusal;
  switch (_landOwnerType) {
    case LandOwnerType::STREET_:
      where = PlaceWhere::STREET_;
      refusal = "不能将此设施放置在街道上";
      break;
    case LandOwnerType::WILD_:
      where = PlaceWhere::WILD_;
      refusal = "不能将此设施放置在这里";
      break;
    case LandOwnerType::OWNER_:
      // Comes before any look at the item, and gives its own message for a missing deed or story
      // mark.
      if (!HasPlayerUseRight(Player())) {
        CommonUIUtils::AddQuickMsg(_requiredFateMark.empty() ? "没有这块土地的使用权（当前尚未拥有地契）"
                                                             : "修复别墅后，才能在别墅周边修建和摆放设施",
                                   3);
        return false;
      }
      where = PlaceWhere::OWN_LAND_;
      refusal = "不能将此设施放置在这里";
      break;
    case LandOwnerType::HOME_:
      where = PlaceWhere::HOME_;
      refusal = "不能将此设施放置在家里";
      break;
    default:
      return false;
  }
  // A missing item is refused like an unsuitable one, message included.
  if (item && item->CheckCanPlace(where)) return true;
  CommonUIUtils::AddQuickMsg(refusal, 3);
  return false;
}

void LandOwnerShip::Describe(Fields& fields) {
  FIELDS(_landOwnerShipId, _landName, _requiredFateMark, _landOwnerType);
}

}  // namespace seaside
