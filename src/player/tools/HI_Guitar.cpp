#include "player/tools/HI_Guitar.h"

#include "characters/PawnController.h"
#include "characters/state/PlayerState.h"
#include "core/CommonOption.h"
#include "core/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Object.h"
#include "homes/Uses.h"
#include "homes/furniture/SII_HoldPeople.h"
#include "items/bags/BegItem.h"
#include "minigames/GuitarPlayManager.h"
#include "ui/CommonUIUtils.h"

namespace seaside {

REGISTER_COMPONENT(HI_Guitar);

void HI_Guitar::OnHand(Ref<Object> root, Ref<PawnController> ownerPawn) {
  HandedItem::OnHand(root, ownerPawn);
  Hush();
}

void HI_Guitar::OnUnHanded(Ref<Object>, Ref<PawnController> ownerPawn) {
  Hush();
  if (ownerPawn && ownerPawn->IsPlayer()) StopPlaying();  // only the player plays a piece
}

void HI_Guitar::Hush() {
  if (const Ref<AudioSource> strings = Host().Get<AudioSource>()) strings->Stop();
}

void HI_Guitar::StopPlaying() { GuitarPlayManager::instance->EndPlay(); }

std::vector<CommonOption> HI_Guitar::GetHandItemOptions() {
  const Ref<PlayerState> player = Player();
  if (dynamic_cast<const SII_Gangqin*>(player->Controller()->HoldPeopleItem().Get())) return {};
  const auto isOther = [](const std::shared_ptr<BegItem>& item) {
    return !item->CheckHasTag("guitar_score");
  };
  const auto play = [player, isOther](const std::shared_ptr<BegItem>& score) {
    if (isOther(score)) return CommonUIUtils::AddQuickMsg("只能演奏吉他乐谱", 3);
    if (player->GetBookProcess(score->itemId) < 1) return CommonUIUtils::AddQuickMsg("该乐谱还未学习完毕", 3);
    Sequence().Wait(0.1f).Call(player, [score] { GuitarPlayManager::instance->BeginPlay(score); });
  };
  return {{Word("playing_0"),
           [=] { uses::PickFromBag(play, isOther, "弹吉他要先有乐谱，读会了再弹。东坡乐坊有卖"); }}};
}

}  // namespace seaside
