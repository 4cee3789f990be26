#pragma once
#include "core/Singleton.h"
#include "social/mail/MailStruct.h"

#include <vector>

namespace seaside {

class BalingWeeklySaleManager;
class BegItem;
class MLRWeeklySupplyManager;

// The player's mailbox. To send a mail, create it and add it:
//   MailManager::instance->AddMailToPlayer(MailManager::CreateMail("xiao_wan", "早！"));
class MailManager : public SingletonManager<MailManager>, public ArchiveInterface {
 public:
  using Mail = std::shared_ptr<MailStruct>;
  using Items = std::vector<std::shared_ptr<BegItem>>;
  using CreateMailFunc = std::function<Mail()>;

  MailManager();
  void OnGameStart();  // call it after the save was loaded
  void OnGameEnd();

  // ---- Creating mails. They are dated now, but not delivered yet.
  static Mail CreateMail(std::string fromPlayerNameId, std::string content, const Items& items = {});
  static Mail CreateMailFromNoPeople(std::string fromName, std::string content, const Items& items = {});
  static Mail CreateGuanggaoMail(std::string fromName, std::string content, std::shared_ptr<BegItem> item);
  static Mail CreateServerLinkMail(std::string content, std::string link, const Items& items);

  // ---- The mailbox
  void AddMailToPlayer(Mail mail);
  void AddRegularMailToPlayer(Mail mail);  // replaces the sender's earlier ones that hold no gift
  int GetMailCount() const { return static_cast<int>(_allMails.size()); }
  Mail GetMail(int index) const;   // none if the index is too large
  int GetMailRedDotCount() const;  // counts mails that are unread or still hold a gift
  void ResortAllMails();           // unread mails first, then those that still hold a gift, then the newest
  void OnGetMailItems(Mail mail);
  void RemoveMail(Mail mail);
  void RemoveAllReadedMails();
  void ClearAllOutOfTimeMails();
  void Postpone(int seconds);  // when the clock was set by a cut-scene: presents wait longer
  void TestAddMail();

  // ---- The first days of a game
  static Mail CreateMothersMail();  // with some pocket money
  static Mail CreateAkeaWelcomeMail();

  // ---- Sponsors and shops. On most days one sponsor writes at noon; the shops write once a week.
  static Mail CreateAkeaBoxMail();
  static Mail CreateMachineBoxMail();
  static Mail CreateMLRBoxMail();
  static Mail CreateBreedBoxMail();
  static Mail CreateSeedBoxMail();
  static Mail CreateJingxiBoxMail();
  const std::vector<CreateMailFunc> _guangGaoMailFuncList{CreateAkeaBoxMail, CreateMachineBoxMail,
                                                          CreateMLRBoxMail,  CreateBreedBoxMail,
                                                          CreateSeedBoxMail, CreateJingxiBoxMail};
  void DayCreateGuanggaoMail();
  MLRWeeklySupplyManager& MLRWeeklySupply() const { return *_mlrWeeklySupply; }
  BalingWeeklySaleManager& BalingWeeklySale() const { return *_balingWeeklySale; }

  // ---- Mails from the game's server. A game gets each of them once.
  void GetMailsFromServer();
  void GetBoonMailsFromServer();
  void GetSpecialUserMailFromServer();
  void AddServerMailToPlayer(const std::string& id, Mail mail);

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;  // skips broken mails with a warning
  void Describe(Fields& fields) override;

 private:
  void RemoveMails(const std::function<bool(const MailStruct&)>& goes);
  void Fetch(const char* className, const char* warning, std::function<void(const Json& fields)> read);
  bool HasReceived(std::string_view id) const;

  std::vector<Mail> _allMails;
  std::vector<std::string> _has_get_servermail_id_list;
  std::shared_ptr<MLRWeeklySupplyManager> _mlrWeeklySupply;
  std::shared_ptr<BalingWeeklySaleManager> _balingWeeklySale;
};

}  // namespace seaside
