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
  return sender ? sender->PeopleName() : std::string();
}

std::string MailStruct::GetMonthDay() const { return GText::GFormat("{0}月{1}日", {_month + 1, _day + 1}); }

int MailStruct::RemainingSeconds() const {
  if (_limitedSeconds == kNoLimit) return kNoLimit;
  const double end = static_cast<double>(_secondStamp) + _limitedSeconds;
  return std::max(Truncate(end - GameSeconds()), 0);
}

bool MailStruct::HasGetItems() const { return _itemBeg && !_itemBeg->GetIsEmpty(); }

Json MailStruct::ArchiveSave() {
  Json json = Json::MakeObject({{"is_from_people", _isFromPeople},
                                {"from_name", fromName},
                                {"from_player_name_id", _from_playerNameId},
                                {"month", _month},
                                {"day", _day},
                                {"content", _content},
                                {"has_read", _hasRead}});
  if (HasGetItems()) json["item_beg"] = _itemBeg->ToJson();
  json["has_already_got_items"] = _hasAlreadyGotItems;
  json["second_stamp"] = _secondStamp;
  json["limited_seconds"] = _limitedSeconds;
  json["is_guanggao"] = _isGuanggao;
  json["is_server_link_mail"] = _isServerLinkMail;
  json["is_mlr_weekly_supply_mail"] = _isMLRWeeklySupplyMail;
  json["is_baling_sale_mail"] = _isBalingSaleMail;
  json["link"] = _link;
  return json;
}

void MailStruct::ArchiveLoad(const Json& json) {
  _isFromPeople = json.At("is_from_people").AsBool();
  fromName = json.At("from_name").AsText();
  _from_playerNameId = json.At("from_player_name_id").AsText();
  _month = std::clamp(json.At("month").AsInt(), 0, 11);
  _day = std::clamp(json.At("day").AsInt(), 0, 30);
  _content = json.At("content").AsText();
  _hasRead = json.At("has_read").AsBool();
  if (json.Has("item_beg")) {
    _itemBeg = std::make_shared<TBeg>(nullptr, "null", 0);
    _itemBeg->FromJsonData(json["item_beg"]);
  }
  _hasAlreadyGotItems = json.At("has_already_got_items").AsBool();
  _secondStamp = json.At("second_stamp").AsInt();
  _isGuanggao = json.Get("is_guanggao", false);
  _limitedSeconds = _isGuanggao ? kSponsorSeconds : json.Get("limited_seconds", kNoLimit);
  _isServerLinkMail = json.Get("is_server_link_mail", false);
  _isMLRWeeklySupplyMail = json.Get("is_mlr_weekly_supply_mail", false);
  _isBalingSaleMail = json.Get("is_baling_sale_mail", false);
  _link = json.Get("link", "");
}

}  // namespace seaside
