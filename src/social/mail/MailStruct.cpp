/*
 * Works out what a mail shows and how long it is valid, and turns it into save data and back.
 * Nothing counts down: the time left is computed from stamp, limit and game clock on each call,
 * and expiry and the gift's state follow from it. DescribeSave names the plain fields, while the
 * bag of items is saved and loaded separately.
 */
#include "social/mail/MailStruct.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "items/bags/TBeg.h"

#include <algorithm>

namespace seaside {

std::string MailStruct::GetFromName() const {
  if (!_isFromPeople) return GText::GetLocalizeText(fromName);
  const Ref<PlayerState> sender = PawnManager::instance->GetPlayerByPeopleNameId(_from_playerNameId);
  // The name is empty if no such character is found.
  return sender ? sender->PeopleName() : std::string();
}

std::string MailStruct::GetMonthDay() const { return GText::GFormat("{0}月{1}日", {_month + 1, _day + 1}); }

int MailStruct::RemainingSeconds() const {
  // Returned as it is, -1, so IsExpired(), which looks for 0, is false for a mail without a limit.
  if (_limitedSeconds == kNoLimit) return kNoLimit;
  // Added as doubles, because a late stamp plus the limit could overflow an int.
  const double end = static_cast<double>(_secondStamp) + _limitedSeconds;
  return std::max(Truncate(end - GameSeconds()), 0);
}

bool MailStruct::HasGetItems() const { return _itemBeg && !_itemBeg->GetIsEmpty(); }

void MailStruct::DescribeSave(SaveFields fields) {
  fields.Need("is_from_people", _isFromPeople);
  fields("from_name", fromName);
  fields("from_player_name_id", _from_playerNameId);
  fields("month", _month, 0, 11);
  fields("day", _day, 0, 30);
  fields("content", _content);
  fields("has_read", _hasRead);
  fields("has_already_got_items", _hasAlreadyGotItems);
  fields("second_stamp", _secondStamp);
  fields("limited_seconds", _limitedSeconds);
  fields("is_guanggao", _isGuanggao);
  fields("is_server_link_mail", _isServerLinkMail);
  fields("is_mlr_weekly_supply_mail", _isMLRWeeklySupplyMail);
  fields("is_baling_sale_mail", _isBalingSaleMail);
  fields("link", _link);
}

Json MailStruct::ArchiveSave() {
  Json json = ArchiveInterface::ArchiveSave();
  // A bag whose items were taken is saved too; has_already_got_items keeps them from being taken
  // twice.
  if (HasGetItems()) json["item_beg"] = _itemBeg->ToJson();
  return json;
}

void MailStruct::ArchiveLoad(const Json& json) {
  ArchiveInterface::ArchiveLoad(json);
  // Sponsors' mails get the current limit, whatever the save says. This has to follow the base
  // call, which reads _isGuanggao.
  if (_isGuanggao) _limitedSeconds = kSponsorSeconds;
  if (json.Has("item_beg")) {
    _itemBeg = std::make_shared<TBeg>(nullptr, "null", 0);
    _itemBeg->FromJsonData(json["item_beg"]);
  }
}

}  // namespace seaside
