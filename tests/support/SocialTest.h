/*
 * Resets the social side of a game that the suite shares, then gives access to mails, roles and
 * relations. SetUp does the whole reset before each test, so a test may change relations freely.
 * From and To return the two separate records between the player and one person.
 */
#pragma once
#include "ai/AIController.h"
#include "characters/PawnManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MessageDispatcher.h"
#include "core/time/ClockManager.h"
#include "dialog/FateManager.h"
#include "engine/base/Random.h"
#include "items/bags/TBeg.h"
#include "social/SocialManager.h"
#include "social/mail/MailManager.h"
#include "social/roles/Worker.h"
#include "support/TownTest.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

// Each test begins at 9 o'clock, with an empty bag and mailbox. The townspeople stand still and don't know
// the player.
class SocialTest : public TownTest {
 protected:
  void SetUp() override {
    RunFrame();
    Clock().SetHour(9);
    Random::Expect({});
    Social().OnGameStart();
    for (const Ref<PlayerState>& person : PawnManager::instance->AllPawns()) {
      Social().ClearWishDialog(person->PlayerNameId());
      // A person without an AIController is passed over.
      if (const auto mind = person->Host().Get<AIController>()) mind->SetInterruptAI(true);
    }
    Bag().RemoveAllItems();
    Player()->_thisMeili = 0;
    while (const auto mail = Mails().GetMail(0)) Mails().RemoveMail(mail);
  }

  static MailManager& Mails() { return *MailManager::instance; }
  template <class T = Worker>
  static T& Role(std::string_view id) {
    return *Person(id).Host().Get<T>();
  }
  static PlayerFetter& From(std::string_view id) { return *Role(id).Relation(); }
  static PlayerFetter& To(std::string_view id) {
    return *Social().GetPlayerFetter(Player()->PlayerNameId(), id);
  }
  // Writes both records, so the two sides agree whichever one the game reads.
  static void SetRelation(std::string_view id, int friendly, bool isLover = false) {
    From(id)._friendly = To(id)._friendly = friendly;
    From(id)._is_lover = To(id)._is_lover = isLover;
  }
};

}  // namespace seaside
