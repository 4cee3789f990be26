#pragma once
#include "core/save/ArchiveInterface.h"

#include <functional>
#include <memory>
#include <string>

namespace seaside {

class TBeg;

// A letter to the player, maybe with things in it.
class MailStruct : public ArchiveInterface {
 public:
  static constexpr int kNoLimit = -1;
  static constexpr int kSponsorSeconds = 86400;  // how long a sponsor's gift waits

  bool _isFromPeople = true;  // else from a shop or an office, named by `fromName`
  std::string fromName, _from_playerNameId;
  int _month = 0, _day = 0;  // both from 0
  std::string _content;
  bool _hasRead = false;
  std::shared_ptr<TBeg> _itemBeg;
  bool _hasAlreadyGotItems = false;
  int _limitedSeconds = kNoLimit, _secondStamp = 0;  // game seconds: how long it lasts, and from when
  bool _isGuanggao = false;                          // its gift costs watching an advert
  bool _isServerLinkMail = false;
  bool _isMLRWeeklySupplyMail = false, _isBalingSaleMail = false;  // these lead to their shops
  std::string _link;
  std::function<void()> _selection_onReceive, _selection_onRefuse;  // not saved

  std::string GetFromName() const;  // in the player's language, like the date
  std::string GetMonthDay() const;
  int RemainingSeconds() const;  // or kNoLimit
  bool IsExpired() const { return RemainingSeconds() == 0; }
  bool HasGetItems() const;  // something is in it, or was
  bool HasItemToGet() const { return HasGetItems() && !_hasAlreadyGotItems && !IsExpired(); }

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

}  // namespace seaside
