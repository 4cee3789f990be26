/*
 * Makes the event cards. The three factories end in CreateDelegateEvent, which leaves the list of
 * choices empty; they differ in the function that the card carries.
 */
#include "dialog/GameEventManager.h"

#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuff.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"

namespace seaside {

// The card's function is empty here, so it must be tested before it is called.
std::shared_ptr<GameEvent> GameEventManager::CreateSimpleEvent(std::string title, std::string desc) {
  return CreateDelegateEvent(std::move(title), std::move(desc), nullptr);
}

std::shared_ptr<GameEvent> GameEventManager::CreateDelegateEvent(std::string title, std::string desc,
                                                                 GameEvent::EventFunc eventfunc) {
  return std::make_shared<GameEvent>(GameEvent{std::move(title), std::move(desc), std::move(eventfunc), {}});
}

std::shared_ptr<GameEvent> GameEventManager::CreateGetBuffEvent(std::string title, std::string desc,
                                                                std::string buff_id, int buff_seconds,
                                                                Ref<PlayerState> player) {
  // The buff is made when this function runs, not when the card is queued. The arguments are
  // captured by value because the factory has returned by then.
  return CreateDelegateEvent(std::move(title), std::move(desc), [=] {
    const std::shared_ptr<PawnBuff> buff = Buffs::CreateBuffById(buff_id, player);
    // An id that gives no buff leaves a card without effect.
    if (!buff) return;
    buff->SetDuringSeconds(buff_seconds);
    player->BuffMgr()->AddBuff(buff);
  });
}

}  // namespace seaside
