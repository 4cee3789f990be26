#pragma once
#include "core/ArchiveInterface.h"
#include "core/Singleton.h"

namespace seaside {

// The player's mailbox.
class MailManager : public SingletonManager<MailManager>, public ArchiveInterface {
 public:
  void OnGameStart() {}
  void OnGameEnd() {}
  int GetMailRedDotCount() const { return 0; }  // unread, or with something to take
  Json ArchiveSave() override {
    return Json::MakeObject(
        {{"all_mails", Json::MakeArray()}, {"has_get_server_mail_list", Json::MakeArray()}});
  }
  void ArchiveLoad(const Json&) override {}
};

}  // namespace seaside
