/*
 * Works out what a letter shows: its sender, its date and whether it holds things.
 */
#include "social/MailStruct.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "items/TBeg.h"

namespace seaside {

std::string MailStruct::GetFromName() const {
  if (!_isFromPeople) return GText::GetLocalizeText(fromName);
  const Ref<PlayerState> sender = PawnManager::instance->GetPlayerByPeopleNameId(_from_playerNameId);
  // A sender who can't be found gives an empty name.
  return sender ? sender->PeopleName() : std::string();
}

// Month 0 and day 4 show as 1月5日.
std::string MailStruct::GetMonthDay() const { return GText::GFormat("{0}月{1}日", {_month + 1, _day + 1}); }

bool MailStruct::HasGetItems() const { return _itemBeg && !_itemBeg->GetIsEmpty(); }

}  // namespace seaside
