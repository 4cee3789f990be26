// The part of MailManager that loads mails from the server.
#include "core/TotalGameManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "front/LinkConfigManager.h"
#include "items/bags/BegItem.h"
#include "platform/Platform.h"
#include "social/mail/MailManager.h"

#include <algorithm>

namespace seaside {

namespace {

constexpr const char* kOfficialSender = "海湾日子官方";
constexpr int kMostOfAnItem = 9999;
constexpr size_t kLongest = 5000;  // characters of a mail, because mails are saved

#if defined(__ANDROID__)
constexpr std::string_view kThisPlatform = "android";
#elif defined(__APPLE__)
constexpr std::string_view kThisPlatform = "ios";
#else
// On other platforms the boon mails are limited to those marked "all".
constexpr std::string_view kThisPlatform = "all";
#endif

std::string MailField(const Json& fields, std::string_view key) {
  return std::string(Trim(fields.At(key).AsText()));
}

// Returns the text of a mail, shortened.
std::string MailText(const Json& fields, std::string_view key) {
  return FirstCharacters(Trim(fields.At(key).AsText()), kLongest);
}

// "ke_le:2&mu_cai:10". Money comes as one stack that is worth its count.
MailManager::Items ReadItems(const std::string& list) {
  MailManager::Items items;
  if (list.empty()) return items;
  for (const std::string_view entry : Split(list, '&')) {
    const std::vector<std::string_view> parts = Split(entry, ':');
    // Throws for an entry without a colon. Fetch catches it, so the mail with this list isn't
    // delivered.
    if (parts.size() < 2) throw std::runtime_error("no count in \"" + std::string(entry) + "\"");
    int count = 0;
    // A count that can't be read becomes 0, and the entry is dropped below like one with a
    // negative count.
    if (!ParseInt(Trim(parts[1]), count)) count = 0;
    const auto item = std::make_shared<BegItem>(std::string(parts[0]));
    // "xian_jin:12000" becomes one item worth 12000, while "mu_cai:12000" is cut to 9999 pieces;
    // the cap doesn't apply to money.
    if (item->itemId == "xian_jin")
      item->_add_intval = count;
    else
      item->number = std::min(count, kMostOfAnItem);
    if (count > 0) items.push_back(item);
  }
  return items;
}

// The list has one id per line, and a line must equal the user or device id as a whole. Empty
// lines are skipped, or they would match a player whose id is empty.
bool NamesThisPlayer(const std::string& userList) {
  const std::string& user = TotalGameManager::instance->UserId;
  const std::string device = Platform::instance().analytics->DeviceId();
  return std::ranges::any_of(Split(userList, '\n'), [&](std::string_view line) {
    return !line.empty() && (line == user || line == device);
  });
}

}  // namespace

MailManager::Mail MailManager::CreateServerLinkMail(std::string content, std::string link,
                                                    const Items& items) {
  const Mail mail = CreateMailFromNoPeople(kOfficialSender, std::move(content), items);
  mail->_isServerLinkMail = true;
  mail->_link = std::move(link);
  return mail;
}

void MailManager::Fetch(const char* className, const char* warning, std::function<void(const Json&)> read) {
  // The lambda copies the two char pointers, not their text, so pass string literals, as the
  // callers here do.
  Platform::instance().cloudObjects->Query(
      className, this, [=](const Answer<std::vector<CloudObject>>& answer) {
        if (!answer.Succeeded()) return Log::Error(std::string(className) + ": " + answer.error);
        // The try encloses the whole loop: an entry that throws ends the reading of this answer.
        // Mails delivered before it stay, and the ids of the others aren't recorded, so they are
        // still open at the next request.
        try {
          for (const CloudObject& object : answer.value) read(object.fields);
        } catch (const std::exception& error) {
          Log::Warning(std::string(warning) + error.what());
        }
      });
}

void MailManager::GetMailsFromServer() {
  Fetch("game_mail", "GetMailsFromServer ERROR", [this](const Json& fields) {
    const std::string id = MailText(fields, "mail_id");
    // Asked before the gift list is read, so a bad list in a mail that was already received can't
    // end the loop.
    if (HasReceived(id)) return;
    AddServerMailToPlayer(
        id, CreateServerLinkMail(MailText(fields, "mail_content"), MailText(fields, "mail_link"),
                                 ReadItems(MailField(fields, "give_item_list"))));
  });
}

void MailManager::GetBoonMailsFromServer() {
  Fetch("game_mail_boon", "GetBoonMailsFromServer ERROR", [this](const Json& fields) {
    const std::string platform = MailField(fields, "platform");
    if (platform != "all" && platform != kThisPlatform) return;
    const std::string id = MailText(fields, "mail_id");
    const Mail mail = CreateMailFromNoPeople(kOfficialSender, MailText(fields, "mail_content"),
                                             ReadItems(MailField(fields, "item_list")));
    // The mail was built by now, but is dropped unseen if its id is known.
    if (!HasReceived(id)) AddServerMailToPlayer(id, mail);
  });
}

void MailManager::GetSpecialUserMailFromServer() {
  Fetch("game_mail_special_user", "GetSpecialUserMailFromServer ERROR", [this](const Json& fields) {
    if (!NamesThisPlayer(MailField(fields, "user_list"))) return;
    const std::string id = MailText(fields, "mail_id");
    // The sender's name comes from the server here, instead of kOfficialSender.
    const Mail mail = CreateMailFromNoPeople(MailText(fields, "mail_name"), MailText(fields, "mail_content"),
                                             ReadItems(MailField(fields, "item_list")));
    if (!HasReceived(id)) AddServerMailToPlayer(id, mail);
  });
}

// All three kinds of server mail share this list, so an id used in two of them is delivered once.
bool MailManager::HasReceived(std::string_view id) const { return Contains(_has_get_servermail_id_list, id); }

void MailManager::AddServerMailToPlayer(const std::string& id, Mail mail) {
  // Returns before the id is recorded, so the mail can still arrive at a later start when
  // Usefdian() is true.
  if (id.starts_with("fadian_") && !LinkConfigManager::Usefdian()) return;
  // The id outlives the mail and is saved with the box, so a mail the player deleted doesn't come
  // back.
  _has_get_servermail_id_list.push_back(id);
  AddMailToPlayer(std::move(mail));
}

}  // namespace seaside
