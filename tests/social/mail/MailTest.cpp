/*
 * Follows letters through the mail manager: into the box, through a save, out with their parcels,
 * onto the mail page and down from the cloud. Box() joins the texts in the order of the box, so a
 * string such as "abcde" checks order and content at once. What a letter does next depends on its
 * read flag, its stamp and whether its items were taken.
 */
#include "core/TotalGameManager.h"
#include "platform/Platform.h"
#include "support/SocialTest.h"
#include "ui/CommonUIUtils.h"
#include "ui/cells/MailCell.h"
#include "ui/panels/sheet/MailPanel.h"

namespace seaside {
namespace {

class MailTest : public SocialTest {
 protected:
  static MailManager::Mail Add(const char* text, int day, bool isRead, const MailManager::Items& items = {}) {
    const auto mail = MailManager::CreateMail("xiao_wan", text, items);
    // Stamp and read flag are set before the mail goes in, because its place in the box follows
    // from them. A day is 86400 seconds.
    mail->_secondStamp = day * 86400;
    mail->_hasRead = isRead;
    Mails().AddMailToPlayer(mail);
    return mail;
  }
  static std::string Box() {
    std::string texts;
    for (int i = 0; i < Mails().GetMailCount(); ++i) texts += Mails().GetMail(i)->_content;
    return texts;
  }
};

TEST_F(MailTest, UnreadOnesComeFirstThenParcelsThenTheNewest) {
  Add("d", 9, true);
  Add("b", 1, false);
  Add("c", 0, true, {Stack("ke_le")});
  Add("e", 8, true);
  Add("a", 2, false);
  EXPECT_EQ(Box(), "abcde");
  // The two unread letters count, and so does c, which was read but still holds its parcel. That
  // parcel doesn't save it from the removal of read mails.
  EXPECT_EQ(Mails().GetMailRedDotCount(), 3);
  Mails().RemoveAllReadedMails();
  EXPECT_EQ(Box(), "ab");
  // The new b carries day 3 and so passes a, which has day 2.
  Add("b", 3, false);
  EXPECT_EQ(Box(), "ba") << "the same letter again replaces the first";
  for (const int day : {4, 6}) Add("t", day, false, {Stack("nai_cha")});
  EXPECT_EQ(Box(), "tba") << "and its tea";
}

TEST_F(MailTest, AParcelIsSavedAndHandedOverOnce) {
  const auto cash = Stack("xian_jin");
  // For cash the amount is in _add_intval: a single item here is worth 300.
  cash->_add_intval = 300;
  Add("a", 0, false, {Stack("tu_dou", 3), cash});
  Json saved = Mails().ArchiveSave();
  saved["all_mails"].Push(Json::MakeObject({{"content", "broken"}}));
  Mails().ArchiveLoad(saved);
  ASSERT_EQ(Box(), "a");

  const int money = Player()->_val_money.ThisValInt();
  // The second call must hand out nothing, or there would be 6 tu_dou and 600 more money.
  for (int i = 0; i < 2; ++i) Mails().OnGetMailItems(Mails().GetMail(0));
  EXPECT_EQ(Player()->MainBeg()->GetItemNumber("tu_dou"), 3);
  EXPECT_EQ(Player()->_val_money.ThisValInt(), money + 300);
  EXPECT_TRUE(Mails().GetMail(0)->HasGetItems()) << "one still sees what it was";
}

TEST_F(MailTest, ASponsorsGiftComesAtNoonAndLastsADay) {
  for (const int hour : {11, 12, 13}) {
    Clock().SetHour(hour);
    Random::Expect({0.5f});
    Mails().DayCreateGuanggaoMail();
  }
  ASSERT_EQ(Mails().GetMailCount(), 1);
  const int sent = Clock().SecondTimeStamp();
  // One second short of a day the mail is still there; at 86400 it goes.
  for (const auto& [seconds, left] : {std::pair(86399, 1), {86400, 0}}) {
    Clock().SetSecondTimeStamp(sent + seconds);
    Mails().ClearAllOutOfTimeMails();
    EXPECT_EQ(Mails().GetMailCount(), left);
  }
}

TEST_F(MailTest, ThePageReadsWhatItShowsAndMovesOnWhenThatGoes) {
  const auto a = Add("a", 3, false), b = Add("b", 2, false), c = Add("c", 1, false);
  CommonUIUtils::ShowMainPropertyBeg(6);
  MailPanel& page = *UIManager::instance->Host().GetBelow<MailPanel>();
  const auto shown = [&] { return page.ThisMailCell() ? page.ThisMailCell()->TMailStruct()->_content : ""; };
  // Opening the page shows the first letter and marks it read, but none of those below.
  EXPECT_TRUE(a->_hasRead && !b->_hasRead);
  const auto news = Add("n", 4, false);
  EXPECT_EQ(shown(), "a");
  page.DirectSelectTaskCell(b);
  // When the shown letter goes, a neighbour takes its place: c after b, then a, as nothing follows
  // c. Removing n, which isn't shown, leaves a where it is, and after the last one the page is
  // empty.
  for (const auto& [mail, next] : {std::pair(b, "c"), {c, "a"}, {news, "a"}, {a, ""}}) {
    Mails().RemoveMail(mail);
    EXPECT_EQ(shown(), next);
  }
  UIManager::instance->HidePanel(UIPanelIndex::MainPropertyPanel);
}

TEST_F(MailTest, TheServersMailsComeOnceToWhomTheyAreFor) {
  const auto publish = [](const char* className, const char* id, const char* key, const std::string& value,
                          const char* items) {
    // The items are stored under both field names, so that one helper serves all three classes.
    const Json fields = Json::MakeObject({{"mail_id", id},
                                          {"mail_content", id},
                                          {"mail_name", "x"},
                                          {"item_list", items},
                                          {"give_item_list", items},
                                          {key, value}});
    Platform::instance().cloudObjects->Store(className, {id, fields}, {}, [](const auto&) {});
    for (int i = 0; i < 5; ++i) RunFrame();
  };
  publish("game_mail", "a", "mail_link", "https://example.org", "");
  publish("game_mail", "fadian_b", "mail_link", "https://example.org", "");
  publish("game_mail_boon", "c", "platform", " all ", "ke_le:2&xian_jin:50");
  publish("game_mail_boon", "d", "platform", "toaster", "");
  publish("game_mail_boon", "e", "platform", "all", "no_such_item:1");
  // The list has one device per line, and this device comes second.
  publish("game_mail_special_user", "f", "user_list",
          "someone\n" + Platform::instance().analytics->DeviceId(), "");
  publish("game_mail_special_user", "g", "user_list", "someone", "");
  while (const auto welcome = Mails().GetMail(0)) Mails().RemoveMail(welcome);

  TotalGameManager::instance->_net_usedian = false;
  const Heard heard;
  // Two starts with a save between them must not bring a letter twice.
  for (int start = 0; start < 2; ++start) {
    Mails().ArchiveLoad(Mails().ArchiveSave());
    Mails().OnGameStart();
    for (int i = 0; i < 5; ++i) RunFrame();
  }
  std::string box = Box();
  std::ranges::sort(box);
  // fadian_b differs from a only in its id and stays away while _net_usedian is false. d names
  // another platform, g another user, and e holds an unknown item. The blanks around all don't
  // keep c out.
  EXPECT_EQ(box, "acf");
  EXPECT_TRUE(Mails().GetMail(0)->HasItemToGet());
  // The item of e is reported once per start, hence 2.
  EXPECT_EQ(std::ranges::count_if(
                heard.lines,
                [](const std::string& line) { return line.starts_with("GetBoonMailsFromServer ERROR"); }),
            2);
}

}  // namespace
}  // namespace seaside
