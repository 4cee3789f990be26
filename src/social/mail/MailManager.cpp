/*
 * Keeps the player's mailbox: it writes, delivers, sorts, expires and saves mails. The static
 * Create functions build a mail, and AddMailToPlayer drops repeats of it, puts it into _allMails,
 * sorts and notifies. Removals go through RemoveMail, which sends a message for each mail, while
 * loading a save replaces the list silently. Load the save before OnGameStart, which first clears
 * expired mails, then hooks up the clock and the shops, and asks the server last.
 */
#include "social/mail/MailManager.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/resources/ResourceManager.h"
#include "core/save/DataTranslateTool.h"
#include "core/save/LoadEach.h"
#include "core/time/G_Time.h"
#include "economy/shops/WeeklySales.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "items/bags/TBeg.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/notices/RedDotManager.h"
#include "ui/notices/RightDownPopPanel.h"
#include "ui/panels/sheet/MainPropertyPanel.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(MailManager);

constexpr int kSponsorHour = 12;
constexpr float kSponsorChance = 0.9f;

// The validity of a mail runs from this moment, not from its delivery. Without items _itemBeg
// stays null, which MailStruct reads as a mail without a gift.
MailManager::Mail Write(std::string content, const MailManager::Items& items) {
  const auto mail = std::make_shared<MailStruct>();
  mail->_content = std::move(content);
  mail->_month = Clock().Month();
  mail->_day = Clock().Day();
  mail->_secondStamp = GameSeconds();
  if (items.empty()) return mail;
  mail->_itemBeg = std::make_shared<TBeg>(nullptr, "mail_beg", static_cast<int>(items.size()));  // sic
  for (const auto& item : items) mail->_itemBeg->AddItem(item);
  return mail;
}

MailManager::Mail Sponsor(const char* sender, const char* gift, const char* content) {
  return MailManager::CreateGuanggaoMail(sender, content, std::make_shared<BegItem>(gift));
}

}  // namespace

MailManager::MailManager()
    : _mlrWeeklySupply(std::make_shared<MLRWeeklySupplyManager>()),
      _balingWeeklySale(std::make_shared<BalingWeeklySaleManager>()) {}

void MailManager::OnGameStart() {
  ClearAllOutOfTimeMails();
  // Both handlers are registered under `this`, so that OnGameEnd can take them off again.
  Clock().minuteUpdate.Set(this, [this] { ClearAllOutOfTimeMails(); });
  Clock().hourUpdate.Set(this, [this] { DayCreateGuanggaoMail(); });
  _mlrWeeklySupply->OnGameStart();
  _balingWeeklySale->OnGameStart();
  // What comes back is checked against the received ids from the save. If they weren't loaded yet,
  // old mails would be delivered again.
  GetMailsFromServer();
  GetBoonMailsFromServer();
  GetSpecialUserMailFromServer();
}

void MailManager::OnGameEnd() {
  _mlrWeeklySupply->OnGameEnd();
  _balingWeeklySale->OnGameEnd();
  Clock().minuteUpdate.RemoveAll(this);
  Clock().hourUpdate.RemoveAll(this);
}

// ---- Writing

MailManager::Mail MailManager::CreateMail(std::string fromPlayerNameId, std::string content,
                                          const Items& items) {
  const Mail mail = Write(std::move(content), items);
  mail->_from_playerNameId = std::move(fromPlayerNameId);
  return mail;
}

MailManager::Mail MailManager::CreateMailFromNoPeople(std::string fromName, std::string content,
                                                      const Items& items) {
  const Mail mail = Write(std::move(content), items);
  mail->_isFromPeople = false;
  // Stays untranslated here; GetFromName() translates it when it is shown, so comparisons of
  // fromName don't depend on the language.
  mail->fromName = std::move(fromName);
  return mail;
}

MailManager::Mail MailManager::CreateGuanggaoMail(std::string fromName, std::string content,
                                                  std::shared_ptr<BegItem> item) {
  const Mail mail = CreateMailFromNoPeople(std::move(fromName), std::move(content), {std::move(item)});
  mail->_isGuanggao = true;
  // Counted from the stamp that Write() has just set.
  mail->_limitedSeconds = MailStruct::kSponsorSeconds;
  return mail;
}

// ---- The box

void MailManager::AddMailToPlayer(Mail mail) {
  // Whoever writes for years says some things again. The latest one stays, and a friend's tea is fresh then.
  RemoveMails([&](const MailStruct& old) {
    // An old mail goes if text and sender are the same. One from a person goes even with its gift
    // still inside, since the new mail replaces it; one from a shop or an office stays as long as
    // its gift can be taken.
    return old._content == mail->_content && old.fromName == mail->fromName &&
           old._from_playerNameId == mail->_from_playerNameId && (old._isFromPeople || !old.HasItemToGet());
  });
  _allMails.insert(_allMails.begin(), mail);  // first among the mails of the same second
  ResortAllMails();
  // Sent after the sort, so listeners find the mail in its final place.
  Send(MESSAGE_TYPE::ON_ADD_MAIL, {mail});

  std::string notice = GText::GFormat("收到来自{0}的邮件", {mail->GetFromName()});
  // The text promises one game day, which is kSponsorSeconds; change the two together.
  if (mail->_isGuanggao) notice += "\n" + GText::GetLocalizeText("限游戏内1天领取，过期失效");
  const Picture* face =
      mail->_isFromPeople ? Resources().GetGUIItemSprite(mail->_from_playerNameId) : nullptr;
  const auto open = [](const auto&) { CommonUIUtils::ShowMainPropertyBeg(MainPropertyPanel::kMail); };
  // The callback holds the mail itself, so it can still ask for _hasRead after the mail has left
  // the box.
  UIManager::instance->GetPanel<RightDownPopPanel>()
      ->AddPopInfo("新邮件", notice, face, open, nullptr, /*showTime=*/false, /*seconds=*/2)
      ->_isAnswered = [mail] { return mail->_hasRead; };
  InGameManager::instance->RedDotMgr().AddRedDot("mail_panel", 1);
}

void MailManager::AddRegularMailToPlayer(Mail mail) {
  // Compares fromName alone, whatever the text says. CreateMail leaves that name empty, so this
  // suits mails from CreateMailFromNoPeople. Earlier mails whose gift can still be taken are kept.
  RemoveMails([&](const MailStruct& old) { return old.fromName == mail->fromName && !old.HasItemToGet(); });
  AddMailToPlayer(std::move(mail));
}

MailManager::Mail MailManager::GetMail(int index) const {
  // A negative index gives none too; it has to be ruled out before the cast to an unsigned type.
  return index >= 0 && index < GetMailCount() ? _allMails[static_cast<size_t>(index)] : nullptr;
}

int MailManager::GetMailRedDotCount() const {
  return static_cast<int>(std::ranges::count_if(
      _allMails, [](const Mail& mail) { return !mail->_hasRead || mail->HasItemToGet(); }));
}

void MailManager::ResortAllMails() {
  // False sorts before true, and the negated stamp puts the newest first. An unread mail without a
  // gift, (false, true, -100), thus comes before a read one with a gift, (true, false, -200). The
  // sort must be stable, because AddMailToPlayer relies on it for mails of the same second.
  std::ranges::stable_sort(_allMails, {}, [](const Mail& mail) {
    return std::tuple(mail->_hasRead, !mail->HasItemToGet(), -mail->_secondStamp);
  });
}

// Moves the start, not the limit: a stamp of 1000 moved by 500 expires at 87900 instead of 87400.
// The stamp also counts in the sort order.
void MailManager::Postpone(int seconds) {
  for (const Mail& mail : _allMails)
    if (mail->_isGuanggao) mail->_secondStamp += seconds;
}

void MailManager::OnGetMailItems(Mail mail) {
  // Turns away a gift that was taken or has expired, and a mail that is no longer in the box.
  if (!mail || !mail->HasItemToGet() || !Contains(_allMails, mail)) return;
  Items copies;
  // Hands out copies, so the mail keeps its bag and HasGetItems() stays true afterwards. The
  // number is carried over by hand: a stack of 5 arrives as 5.
  for (const auto& item : mail->_itemBeg->GetAllBegItems()) {
    copies.push_back(item->CreateOneCopy());
    copies.back()->number = item->number;
  }
  // Set before the items are handed over, so whatever that triggers already finds the gift taken.
  mail->_hasAlreadyGotItems = true;
  CommonUIUtils::AddItemToPlayer(copies);
}

void MailManager::RemoveMail(Mail mail) {
  // Finds the mail by pointer, not by content. The parameter is a copy of the pointer, so the mail
  // outlives its removal until the message was sent.
  if (std::erase(_allMails, mail) > 0) Send(MESSAGE_TYPE::ON_REMOVE_MAIL, {mail});
}

void MailManager::RemoveMails(const std::function<bool(const MailStruct&)>& goes) {
  // Chosen first, because the mail page marks another mail as read whenever one is removed.
  std::vector<Mail> gone;
  std::copy_if(_allMails.rbegin(), _allMails.rend(), std::back_inserter(gone),
               [&goes](const Mail& mail) { return goes(*mail); });
  // Walks its own list, so a listener may change _allMails in the meantime.
  for (const Mail& mail : gone) RemoveMail(mail);
}

void MailManager::RemoveAllReadedMails() {
  // Being read is enough: a gift that is still inside goes with the mail.
  RemoveMails([](const MailStruct& mail) { return mail._hasRead; });
}

void MailManager::ClearAllOutOfTimeMails() {
  RemoveMails([](const MailStruct& mail) { return mail.IsExpired(); });
}

void MailManager::TestAddMail() {
  const auto cash = std::make_shared<BegItem>("xian_jin");
  cash->_add_intval = 300;
  AddMailToPlayer(CreateMail("xiao_wan", "测试邮件", {std::make_shared<BegItem>("ke_le"), cash}));
}

// ---- The first days

MailManager::Mail MailManager::CreateMothersMail() {
  const auto money = std::make_shared<BegItem>("xian_jin");
  // Money keeps its amount here, not in the item's number: this is one item worth 600.
  money->_add_intval = 600;
  return CreateMailFromNoPeople(
      "妈妈",
      "你这个孩子说也不说一声就直接辞职了,我还是听你爸说才知道的。算了算了,"
      "既然你已经这么大了妈也就不管什么了,"
      "希望你在那边能好好生活,按时吃饭按时睡觉知道吗？平时别老吃肉,"
      "多吃点水果。我看你这孩子平时也没什么存钱的习惯，手头应该也没什么钱吧,我这先给你一点钱,"
      "在那边别舍不得花钱,别委屈自己知道吗?\n好了暂时就先这样吧,常联系!"
      "最后妈妈祝你能早日过上自己想要的生活。",
      {money});
}

MailManager::Mail MailManager::CreateAkeaWelcomeMail() {
  return CreateMailFromNoPeople(
      "AKEA",
      "祝贺您乔迁新居,AKEA家居诚挚地邀请您来挑选心仪的家具。家具桌椅、家用电器、烹饪厨具应有尽有,"
      "价格实惠。AKEA地址位于平水街与风潭路的路口，可乘坐公交车到平水街站下车\n"
      "AKEA,为后海带来更有品质的生活。");
}

// ---- Sponsors

void MailManager::DayCreateGuanggaoMail() {
  // Called on each hour update, but the dice are rolled at noon alone. The last pair of brackets
  // calls the chosen function, so the mail is written and dated at this moment.
  if (Clock().Hour() == kSponsorHour && Random::Chance(kSponsorChance))
    AddMailToPlayer(Random::OneOf(_guangGaoMailFuncList)());
}

MailManager::Mail MailManager::CreateAkeaBoxMail() {
  return Sponsor("AKEA家居", "akea_box",
                 "亲爱的居民:"
                 "\n为了给您的生活增添更多乐趣，AKEA家居特别准备了一份礼物。我们邀请您观看一段有趣的视频，作"
                 "为回报，您将获得一份特别的家居装饰。");
}

MailManager::Mail MailManager::CreateMachineBoxMail() {
  return Sponsor(
      "富江重工", "machine_box",
      "富江重工带来了一份特别的资源包，以支持您的探险和创造旅程。观看一段简短的赞助商视频，即可获得我们精心准"
      "备的资源，包括矿石、机械零部件和优质木材等。这些资源将有助于您的各种建设和制作项目。\n资源包可能内含："
      " \n- 精选矿石\n- 机械零部件\n- 优质木材\n抓住这个机会，让您的创造和探险之路更加顺畅！");
}

MailManager::Mail MailManager::CreateMLRBoxMail() {
  return Sponsor("M.L.R服饰店", "mlr_box",
                 "亲爱的居民:\nM.L."
                 "R服饰店现在推出了一项特别优惠，只为我们最时尚的顾客！观看一段简短视频，即可获得我们服饰礼盒"
                 "，带来全新的时尚体验。 不要错过这个机会，为您的衣橱添上新的风采吧！");
}

MailManager::Mail MailManager::CreateBreedBoxMail() {
  return Sponsor("富江农场", "breed_box",
                 "亲爱的居民:"
                 "\n为了增添您养殖生活的乐趣，富江农场特别准备了一批养殖盲盒。现在，只需观看一段简短视频，您"
                 "就有机会获得这个充满惊喜的盲盒，里面可能藏有珍稀动物幼崽、高效饲料或其他养殖必需品。");
}

MailManager::Mail MailManager::CreateSeedBoxMail() {
  // Has the same sender as CreateBreedBoxMail. The check for repeats also compares the text, so
  // neither replaces the other.
  return Sponsor("富江农场", "seed_box",
                 "亲爱的居民:"
                 "\n为了丰富您的园艺生活，富江农场特别推出种子盲盒。只需观看一段短视频，您就有机会获得这个充"
                 "满神秘的盲盒，里面包含多种珍稀和常见的植物种子。让您的田园生活更加多姿多彩！");
}

MailManager::Mail MailManager::CreateJingxiBoxMail() {
  return Sponsor(
      "Zoviz惊喜币", "surprise_coin",
      "亲爱的居民:"
      "\n想要探索更多惊喜吗？Zoviz公司现在为您提供一个特别机会，通过观看一段短视频，即可免费获取一枚用于开启“"
      "惊喜礼物盒”的“惊喜币”。 “惊喜礼物盒”在各地区均有投放，赶紧去发现“惊喜礼物盒”中的神秘礼物吧！");
}

// ---- Saving

Json MailManager::ArchiveSave() {
  // Saved in the order of the box; ArchiveLoad appends in the same order and doesn't sort.
  Json mails = Json::MakeArray();
  for (const Mail& mail : _allMails) mails.Push(mail->ArchiveSave());
  return Json::MakeObject(
      {{"all_mails", std::move(mails)},
       {"has_get_server_mail_list", DataTranslateTool::StrListToJson(_has_get_servermail_id_list)},
       {"mlr_weekly_supply", _mlrWeeklySupply->ArchiveSave()},
       {"baling_weekly_sale", _balingWeeklySale->ArchiveSave()}});
}

void MailManager::ArchiveLoad(const Json& json) {
  _mlrWeeklySupply->ArchiveLoad(json["mlr_weekly_supply"]);
  _balingWeeklySale->ArchiveLoad(json["baling_weekly_sale"]);
  _allMails.clear();
  LoadEach(json.At("all_mails").Items(), "a saved mail is left out", [this](const Json& saved) {
    const Mail mail = std::make_shared<MailStruct>();
    mail->ArchiveLoad(saved);
    // Added after its fields were read, so a mail that throws while loading doesn't get into the
    // box.
    _allMails.push_back(mail);
  });
  // If the save has no such list, the ids stay as they are.
  if (json["has_get_server_mail_list"].IsArray())
    DataTranslateTool::JsonToStrList(_has_get_servermail_id_list, json["has_get_server_mail_list"]);
}

void MailManager::Describe(Fields& fields) {
  fields.Read("MailCount", [this] { return GetMailCount(); });
  fields.Read("MailRedDotCount", [this] { return GetMailRedDotCount(); });
  fields.Call("TestAddMail", [this] { TestAddMail(); });
  fields.Call("SendNewStockMail", [this] { _mlrWeeklySupply->SendNewStockMail(); });
}

}  // namespace seaside
