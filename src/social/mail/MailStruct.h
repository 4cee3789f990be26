#pragma once
#include "core/save/ArchiveInterface.h"

#include <functional>
#include <memory>
#include <string>

namespace seaside {

class TBeg;

// A mail to the player. It can hold items.
class MailStruct : public ArchiveInterface {
 public:
  static constexpr int kNoLimit = -1;
  static constexpr int kSponsorSeconds = 86400;  // how long the player can take a sponsor's gift

  bool _isFromPeople = true;  // false: from a shop or an office, named by `fromName`
  std::string fromName, _from_playerNameId;
  int _month = 0, _day = 0;  // both start at 0
  std::string _content;
  bool _hasRead = false;
  std::shared_ptr<TBeg> _itemBeg;
  bool _hasAlreadyGotItems = false;
  // In game seconds: how long the mail is valid, and since when.
  int _limitedSeconds = kNoLimit, _secondStamp = 0;
  bool _isGuanggao = false;  // the player must watch an advert to get the gift
  bool _isServerLinkMail = false;
  bool _isMLRWeeklySupplyMail = false, _isBalingSaleMail = false;  // opens the shop that sent it
  std::string _link;
  std::function<void()> _selection_onReceive, _selection_onRefuse;  // not saved

  std::string GetFromName() const;  // in the player's language, like the date
  std::string GetMonthDay() const;
  int RemainingSeconds() const;  // kNoLimit if it doesn't expire
  bool IsExpired() const { return RemainingSeconds() == 0; }
  bool HasGetItems() const;  // whether the mail holds or held items
  bool HasItemToGet() const { return HasGetItems() && !_hasAlreadyGotItems && !IsExpired(); }

  void DescribeSave(SaveFields fields) override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

}  // namespace seaside
