/*
 * Moves the item behind a scene object into a pawn's bag and then gives the object back to the
 * pool.
 */
#include "world/objects/CanGetItem.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/resources/ResourceManager.h"
#include "items/bags/FullBag.h"
#include "items/bags/TBeg.h"
#include "player/PlayerController.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/notices/RightDownPopInfo.h"

namespace seaside {

REGISTER_COMPONENT(CanGetItem);

// The hero gets the item, whichever pawn is passed in.
void CanGetItem::OnSceneInteractItemSelected(Ref<PawnController>, bool) { BeGet(Hero()); }

void CanGetItem::BeGet(Ref<PawnController> pawn) {
  const std::shared_ptr<BegItem> item = OwnerBegItem();
  if (!item || !pawn) return;
  const ItemConfig& row = item->Config();
  // If the bag refuses the item, the object stays where it is and can be tried again. The notice
  // is for the player; other pawns fail silently.
  if (!pawn->_player->MainBeg()->AddItem(item))
    return pawn->IsPlayer() ? TellBagIsFull(Word("beg_full")) : void();
  if (PawnManager::instance->CheckIsPlayer(pawn))
    CommonUIUtils::AddRightDownPop(
        Word("new_item"),
        GText::GFormat("您拾取了<color=red>{0}</color>", {GText::GetLocalizeText(row.textName)}),
        row.Sprite(), nullptr, nullptr, /*showTime=*/false, 1.2f, RightDownPopInfo::OTHERS_);
  Resources().DestoryInstanceObj(Host());
}

}  // namespace seaside
