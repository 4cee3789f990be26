/*
 * Lets the player fill a glass at a tap as a timed activity. Fill checks the bag first and then
 * queues three steps: open locks the input and shows the water, take adds the glass after the
 * wait, and close undoes what open did.
 */
#include "homes/furniture/SII_Shuilongtou.h"

#include "characters/PawnActivity.h"
#include "characters/state/PlayerState.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/scene/Fields.h"
#include "items/bags/FullBag.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

REGISTER_COMPONENT(SII_Shuilongtou);

void SII_Shuilongtou::InitFunc() {
  SceneInteractItem::InitFunc();
  _sceneInteractOptionList = {{Word("get_water"), [tap = Ref<SII_Shuilongtou>(this)] {
                                 if (tap) tap->Fill();
                               }}};
}

void SII_Shuilongtou::Fill() {
  const Ref<PlayerController> player = Hero();
  const auto glass = std::make_shared<BegItem>("zi_lai_shui", player->_player);
  if (!MainBag()->CanAddItem(glass)) return TellBagIsFull();
  // The steps hold the player and the water object by value and not the tap, so they don't depend
  // on the tap still being there when they run.
  const auto open = [player, flow = _water_flow, seconds = _set_get_time](auto) {
    player->AddLockPlayerInput();
    CommonUIUtils::ShowSimpleProcessPanel(player->Host(), seconds);
    SetShown(flow, true);
  };
  const auto take = [player, glass](auto) { player->AddNewItemToMainBeg(glass); };
  const auto close = [player, flow = _water_flow](auto) {
    player->RemoveLockPlayerInput();
    SetShown(flow, false);
  };
  // _set_get_time is in real seconds, as the progress panel takes it; the wait of the activity is
  // that number times SecondsPreTime.
  player->AddActGroup(PawnActivity::Create(
      {ActivityCell::Empty(_set_get_time * ClockManager::instance->SecondsPreTime()),
       ActivityCell::Delegate(take)},
      {ActivityCell::Delegate(open)}, {ActivityCell::Delegate(close)}, /*beKillByNormalInput=*/false));
}

void SII_Shuilongtou::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_water_flow, _set_get_time, _builtInFixture);
}

}  // namespace seaside
