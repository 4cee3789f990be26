#pragma once
#include <memory>
#include <string>

namespace seaside {

class TBeg;

// A letter to the player, maybe with things in it.
class MailStruct {
 public:
  bool _isFromPeople = true;  // else from a shop or an office, named by `fromName`
  std::string fromName, _from_playerNameId;
  int _month = 0, _day = 0;  // both from 0
  std::string _content;
  bool _hasRead = false;
  std::shared_ptr<TBeg> _itemBeg;
  bool _hasAlreadyGotItems = false;

  std::string GetFromName() const;  // in the player's language, like the date
  std::string GetMonthDay() const;
  bool HasGetItems() const;  // something is in it
};

}  // namespace seaside
