/*
 * Shows the player's mails as a list and the selected one as a letter, with the buttons that its
 * kind and state allow. ShowPanel builds one cell per mail, and messages about added and removed
 * mails then keep the list in step. SetThisMailCell is the path for each selection: it hands the
 * mail to the details and marks it as read, at once or after a short wait. Collecting items
 * reports back through onCollected, which redraws the list. Clock ticks keep the states and the
 * countdown current until HidePanel detaches them.
 */
#include "ui/panels/sheet/MailPanel.h"

#include "core/GText.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/MESSAGE_TYPE.h"
#include "core/MessageDispatcher.h"
#include "core/TotalGameManager.h"
#include "core/resources/ResourceManager.h"
#include "core/time/G_Time.h"
#include "dialog/Talk.h"
#include "engine/scene/Fields.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "front/AdManager.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegItemCell.h"
#include "platform/Platform.h"
#include "player/PlayerController.h"
#include "social/mail/MailManager.h"
#include "tasks/events/IngameTownActivityManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/CellList.h"
#include "ui/cells/CellParts.h"
#include "ui/cells/MailCell.h"
#include "ui/notices/RedDotManager.h"
#include "ui/tooltips/FloatWindowPanel.h"
#include "world/BaseScene.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(MailInfoPanel);
REGISTER_COMPONENT(MailPanel);

using Mail = MailManager::Mail;
// Listeners are added and removed under this name, so both sides must use the same one.
constexpr const char* kMailPageListener = "MailPanel";
constexpr float kGroundReach = 6, kAboveGround = 0.05f;
constexpr float kReading = 1;  // in seconds: arrow keys that pass a mail don't read it

std::string TitleOf(const MailStruct& mail) { return GText::GFormat("来自{0}的邮件", {mail.GetFromName()}); }

std::string Countdown(int seconds) {
  const auto two = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
  const std::string pattern = GText::GetLocalizeText("游戏内剩余 {0:00}:{1:00}:{2:00}");
  // The numbers arrive as padded text, so the ":00" in the pattern's placeholders is removed
  // first. 3725 seconds become 01:02:05. Hours don't wrap at 24.
  return Format(ReplaceAll(pattern, ":00}", "}"),
                {two(seconds / 3600), two(seconds / 60 % 60), two(seconds % 60)});
}

// Puts the player down in front of a shop without a walk or a door. Vehicle, held item and running
// actions are ended first, since they belong to the place being left.
void Arrive(Ref<BaseScene> shop, float offset) {
  const Ref<PawnController> player = Hero();
  const Ref<BaseScene> before = BaseSceneManager::instance->GetMainPlayerScene();
  player->CheckAndDownVehicle();
  player->CheckAndUnHoldItem();
  player->DeleteAllActGroup();

  Vec2 spot{shop->WorldPos().x + offset, shop->WorldPos().y};
  Ref<GroundActiveSpace> ground;
  shop->GetPosInGroundActiveSpace(spot, spot, ground, kGroundReach);
  const Vec3 now = player->Host().Position();
  // The position isn't at the feet, so the height between the two is added. With ground at 2 and
  // the position 1 above the feet, the goal is 2 + 0.05 + 1 = 3.05. Depth stays the same.
  const Vec3 goal(spot.x, spot.y + kAboveGround + now.y - player->FootPos()->Position().y, now.z);
  BaseSceneManager::instance->DirectSetPawnSceneAndPos(player, goal, shop->SceneId());
  // Without this, the walking target could still be a point near the old place.
  player->SetTargetPos(goal);
  shop->UseSceneData();
  // The old scene was read before the move, as it can't be told afterwards. Within the same scene
  // no change is announced. The entrances are null because no door was used.
  if (shop != before) {
    Send(MESSAGE_TYPE::SCENE_CHANGED, {player, before, shop, Ref<SceneEntrance>(), Ref<SceneEntrance>()});
    Send(MESSAGE_TYPE::PLAYER_SCENE_CHANGED, {shop});
  }
  InGameManager::instance->IngameTownActivityMgr().OnMainPlayerChangeScene();
}

}  // namespace

// ---- Reading

void MailInfoPanel::Init() {
  const auto bind = [this](const Ref<GButton>& button, std::function<void(const Mail&)> act) {
    button->onClick.Add(this, [this, act] {
      // The action gets its own copy of the mail, so it keeps working on the clicked one even if
      // the selection changes while it runs.
      if (const Mail mail = _pMail) act(mail);
    });
  };
  bind(btn_receive, [](const Mail& mail) {
    if (mail->_selection_onReceive) mail->_selection_onReceive();
  });
  bind(btn_refuse, [](const Mail& mail) {
    if (mail->_selection_onRefuse) mail->_selection_onRefuse();
  });
  bind(btn_getItems, [this](const Mail& mail) { Collect(mail); });
  bind(btn_play, [this](const Mail& mail) { WatchAdvert(mail); });
  bind(btn_link, [this](const Mail& mail) { FollowLink(mail); });
  bind(btn_trash, [](const Mail& mail) {
    std::string question = TitleOf(*mail) + "\n" + GText::GetLocalizeText("确定删除该邮件吗？");
    if (mail->HasItemToGet())
      question += "\n" + GText::GetLocalizeText("<color=red>未领取的物品也会被删除</color>");
    // The mail is bound when the question is asked, so a later selection doesn't change which one
    // is deleted.
    CommonUIUtils::ShowConfirmPanel(question, [mail] { MailManager::instance->RemoveMail(mail); });
  });
}

void MailInfoPanel::SetPMail(Mail mail) {
  _pMail = std::move(mail);
  Refresh();
  // Scrolling happens here and not in Refresh, which also runs on clock ticks and would throw the
  // reader back to the top.
  if (_pMail) letter->ScrollTo({});
}

void MailInfoPanel::Refresh() {
  _root->SetActive(_pMail != nullptr);
  _root_donthasMail->SetActive(!_pMail);
  if (!_pMail) return;
  const MailStruct& mail = *_pMail;
  const std::string terms =
      mail._isGuanggao ? GText::GetLocalizeText(
                             "限时礼品：请在收到邮件后的游戏内1天（24小时）内观看广告领取，过期失效。") +
                             "\n\n"
                       : "";
  txt_title->SetText(TitleOf(mail));
  txt_content->SetText(terms + GText::GetLocalizeText(mail._content));
  ShowItems();

  const bool leadsToShop = mail._isMLRWeeklySupplyMail || mail._isBalingSaleMail;
  btn_receive->Host().SetActive(mail._selection_onReceive != nullptr);
  btn_refuse->Host().SetActive(mail._selection_onRefuse != nullptr);
  // A mail with waiting items offers one way to get them: advert mails through the play button,
  // server link mails through the link, and others directly.
  btn_getItems->Host().SetActive(mail.HasItemToGet() && !mail._isGuanggao && !mail._isServerLinkMail);
  btn_play->Host().SetActive(mail.HasItemToGet() && mail._isGuanggao);
  btn_link->Host().SetActive((leadsToShop || mail._isServerLinkMail) && !mail.IsExpired());
  btn_link->SetTxt(leadsToShop ? "前往" : _defaultLinkButtonText);
  _txt_rewarddesc_linkmail->SetActive(mail._isServerLinkMail && mail.HasGetItems());
  // Must come after the buttons are set, because it hides some of them again if the mail has
  // expired.
  RefreshCountdown();
}

// Also runs alone each second, so it copes with having no mail and takes the buttons away when a
// mail expires between two full refreshes. The time is hidden for mails without a limit and for
// advert gifts already taken.
void MailInfoPanel::RefreshCountdown() {
  if (!_pMail) return;
  const bool isClaimed = _pMail->_isGuanggao && _pMail->_hasAlreadyGotItems;
  txt_lastTime->Host().SetActive(_pMail->_limitedSeconds != MailStruct::kNoLimit && !isClaimed);
  if (!_pMail->IsExpired()) return txt_lastTime->SetText(Countdown(std::max(_pMail->RemainingSeconds(), 0)));
  txt_lastTime->SetText(GText::GetLocalizeText("已过期"));
  btn_play->Host().SetActive(false);
  btn_getItems->Host().SetActive(false);
  if (_pMail->_isBalingSaleMail) btn_link->Host().SetActive(false);
}

// Collected items stay visible with a mark. HasGetItems must imply that the mail has an item bag,
// which is dereferenced below.
void MailInfoPanel::ShowItems() {
  _obj_addItems->SetActive(_pMail->HasGetItems());
  _obj_hasGetItems->SetActive(_pMail->HasGetItems() && _pMail->_hasAlreadyGotItems);
  if (!_pMail->HasGetItems()) return;
  const std::vector<TBeg::Place> places = _pMail->_itemBeg->GetAllBIBItems();
  ShowCells(_addItemList, places.size(), "BegItemCell", _root_addItems, [this](Ref<BegItemCell> cell) {
    cell->is_show_img_back = false;
    cell->Down = btn_trash->Host().Parent();  // the buttons of this mail, not those of the list
    FloatWindowPanel::InitItemCellOnEnterShowWindow(cell);
  });
  // Occupied slots may have gaps, so the cell gets the slot's own index: items in slots 0 and 2
  // fill cells 0 and 1.
  for (size_t i = 0; i < places.size(); ++i)
    _addItemList[i]->SetBIPair(BegIndexPair{_pMail->_itemBeg.get(), places[i]->index});
}

void MailInfoPanel::Collect(const Mail& mail) {
  // The manager goes first, so that both the details and the listeners of onCollected see the new
  // state.
  MailManager::instance->OnGetMailItems(mail);
  Refresh();
  onCollected();
}

void MailInfoPanel::WatchAdvert(const Mail& mail) {
  // The state may have changed since the button was drawn, so it is checked again, and a button
  // that no longer applies is just redrawn.
  if (!mail->_isGuanggao || !mail->HasItemToGet()) return Refresh();
  // None if the player hasn't agreed to adverts.
  const std::shared_ptr<AdManager> adverts = TotalGameManager::instance->TAdManager();
  if (!adverts) return OnAdvertEnded(mail, false);
  // The advert ends later, when the panel may be gone or show another mail. The callback checks
  // the first and carries the mail for the second.
  adverts->StartToPlayRewardVideoAd([self = Ref(this), mail](int status) {
    if (self) self->OnAdvertEnded(mail, status == AdManager::kWatched);
  });
}

void MailInfoPanel::OnAdvertEnded(const Mail& mail, bool wasWatched) {
  if (!wasWatched) return talk::Say("自己", talk::Text("广告加载失败，请检查网络"));
  if (mail->IsExpired()) CommonUIUtils::AddQuickMsg("邮件已过期，无法领取礼品");
  // Noted before Collect, so that thanks follow only if this call turned waiting items into
  // collected ones.
  const bool wasWaiting = mail->HasItemToGet();
  Collect(mail);
  if (wasWaiting && mail->_hasAlreadyGotItems)
    talk::Say("自己", talk::Text("感谢您看完赞助商广告，您已获得邮件附带的礼品"));
}

void MailInfoPanel::FollowLink(const Mail& mail) {
  if (mail->IsExpired()) return;
  if (mail->_isMLRWeeklySupplyMail) return GoToShop("scene_mlr", "M.L.R", 8);
  if (mail->_isBalingSaleMail) return GoToShop("scene_chehang", "八棱汽车", 12.68f);
  // Shop mails have left by now. For other links the items are collected before the page opens.
  Collect(mail);
  Platform::instance().links->Open(mail->_link);
}

void MailInfoPanel::GoToShop(const std::string& sceneId, const char* shopName, float offset) {
  if (_isGoingToShop) return;
  const Ref<BaseScene> shop = BaseSceneManager::instance->GetScene(sceneId);
  // Arrive deletes all running actions, so the trip is refused while one of them can't be
  // cancelled.
  if (!shop || !Hero().IsAllActGroupCanBeCanceled())
    return CommonUIUtils::AddQuickMsg(
        GText::GFormat("现在无法前往{0}，请稍后再试。", {GText::GetLocalizeText(shopName)}));
  _isGoingToShop = true;
  UIManager::instance->HidePanel(UIPanelIndex::MainPropertyPanel);
  CommonUIUtils::PlayBlack(0.3f, 0.8f, 0.2f);
  // The move runs after 0.7 seconds, within the blackout. The flag falls after 0.7 + 0.6 = 1.3
  // seconds, the sum of the three times given to PlayBlack, so a second trip can't start before
  // then. Change these times together.
  Sequence().Wait(0.7f).Call(this, [=] { Arrive(shop, offset); }).Wait(0.6f).Call(this, [this] {
    _isGoingToShop = false;
  });
}

void MailInfoPanel::Describe(Fields& fields) {
  FIELDS(_root, _root_donthasMail, _obj_addItems, _root_addItems, _obj_hasGetItems, _txt_rewarddesc_linkmail,
         txt_title, txt_content, txt_lastTime, letter, btn_receive, btn_refuse, btn_getItems, btn_play,
         btn_link, btn_trash, _defaultLinkButtonText);
}

// ---- The list

void MailPanel::Init() {
  MainSubPanel::Init();
  _mailInfoPanel->Init();
  _mailInfoPanel->onCollected.Add(this, [this] { updateUI(); });
  _btn_clearAllReadedMails->onClick.Add(this, [this] { AskToRemoveAllRead(); });
}

void MailPanel::ShowPanel() {
  MainSubPanel::ShowPanel();
  // Rebuild takes the manager's order as it is, so sorting has to come first.
  MailManager::instance->ResortAllMails();
  InGameManager::instance->RedDotMgr().RemoveAllRedDot("mail_panel");
  Rebuild();
  Messages().AddListener(
      MESSAGE_TYPE::ON_ADD_MAIL,
      [this](const AH_Message& message) {
        // New mails go on top and leave the selection alone.
        InsertCell(message.Param<Mail>(0), 0);
        updateUI();
      },
      kMailPageListener, this);
  Messages().AddListener(
      MESSAGE_TYPE::ON_REMOVE_MAIL,
      [this](const AH_Message& message) { OnMailRemoved(message.Param<Mail>(0)); }, kMailPageListener, this);
  Clock().minuteUpdate.Set(this, [this] { updateUI(); });
  Clock().secondUpdate.Set(this, [this] { _mailInfoPanel->RefreshCountdown(); });
}

void MailPanel::HidePanel() {
  MainSubPanel::HidePanel();
  // This also ends the selection and with it a pending read, so a mail left too soon stays unread.
  ClearCells();
  Messages().removeListener(MESSAGE_TYPE::ON_ADD_MAIL, kMailPageListener);
  Messages().removeListener(MESSAGE_TYPE::ON_REMOVE_MAIL, kMailPageListener);
  Clock().minuteUpdate.RemoveAll(this);
  Clock().secondUpdate.RemoveAll(this);
}

void MailPanel::ClearCells() {
  SetThisMailCell(nullptr);
  // The list is emptied before the cells are destroyed, so code that runs meanwhile finds no dying
  // cells in it.
  for (const Ref<MailCell>& cell : std::exchange(_allMailCellList, {})) Resources().DestoryInstanceObj(cell);
}

void MailPanel::Rebuild() {
  ClearCells();
  for (int i = 0; i < MailManager::instance->GetMailCount(); ++i)
    InsertCell(MailManager::instance->GetMail(i), _allMailCellList.size());
  updateUI();
  list->ScrollTo({});
}

void MailPanel::InsertCell(const Mail& mail, size_t index) {
  const Ref<MailCell> cell = Resources().InstanceObj("MailCell", list->Content())->Get<MailCell>();
  cell->Host().SetSiblingIndex(static_cast<int>(index));
  cell->Init();
  cell->SetTMailStruct(mail);
  cell->event_onSelect.Set(this, [this, cell] { SetThisMailCell(cell); });
  // The position in the vector must match the sibling index set above, since OnMailRemoved picks
  // neighbours by it. The index may be at most the current size, which appends.
  _allMailCellList.insert(_allMailCellList.begin() + static_cast<std::ptrdiff_t>(index), cell);
}

void MailPanel::OnMailRemoved(const Mail& mail) {
  const auto found = std::ranges::find(_allMailCellList, mail, &MailCell::TMailStruct);
  if (found == _allMailCellList.end()) return;
  const Ref<MailCell> cell = *found;
  const auto next = _allMailCellList.erase(found);
  // The selection moves to the following mail, or to the last one if the end was removed: of A, B
  // and C, removing B selects C, and removing C selects B. The cell has left the list but still
  // exists here, because it has to be unmarked before it is destroyed.
  if (cell == _thisMailCell)
    SetThisMailCell(next != _allMailCellList.end() ? *next
                    : _allMailCellList.empty()     ? nullptr
                                                   : _allMailCellList.back());
  Resources().DestoryInstanceObj(cell);
}

void MailPanel::AskToRemoveAllRead() {
  _reading.Kill();  // what is counted now is what goes
  int count = 0, gifts = 0;
  for (const Ref<MailCell>& cell : _allMailCellList)
    if (const MailStruct& mail = *cell->TMailStruct(); mail._hasRead) {
      ++count;
      if (mail.HasItemToGet()) ++gifts;
    }
  if (count == 0) return CommonUIUtils::AddQuickMsg("还没有已读的邮件");
  CommonUIUtils::ShowNewConfirmPanel(
      GText::GetLocalizeText(
          "确定要删除所有已读的邮件吗？<color=yellow>(注意未领取的物品也会被删除)</color>") +
          "\n" + GText::GFormat("已读的有{0}封，其中{1}封的礼物还没领。", {count, gifts}),
      [self = Ref(this)] { self->RemoveAllRead(); });
}

void MailPanel::RemoveAllRead() {
  SetThisMailCell(nullptr);  // else the panel would select the next mails one by one, and mark them as read
  MailManager::instance->RemoveAllReadedMails();
  // The question may be answered after the page was hidden. Then there is nothing to rebuild, as
  // ShowPanel does it.
  if (Host().IsActive()) Rebuild();
}

void MailPanel::SetThisMailCell(Ref<MailCell> cell) {
  if (cell == _thisMailCell) return;
  if (const Ref<MailCell> before = std::exchange(_thisMailCell, cell)) before->SetIsSelect(false);
  // Stops the wait for the previous mail, which was passed too quickly to count as read.
  _reading.Kill();
  if (!cell) return _mailInfoPanel->SetPMail(nullptr);
  cell->SetIsSelect(true);
  _mailInfoPanel->SetPMail(cell->TMailStruct());
  const auto read = [this, mail = cell->TMailStruct()] {
    mail->_hasRead = true;
    updateUI();
  };
  // A cell chosen by pointer or by code is read at once. One reached by keys has to stay selected
  // for kReading seconds of real time.
  if (Ui::instance().SelectedByKeys() != Ref<Object>(cell->Host())) return read();
  _reading = Sequence();
  _reading.InRealTime().Wait(kReading).Call(this, read);
}

void MailPanel::DirectSelectTaskCell(const Mail& mail) {
  // Cells exist just between ShowPanel and HidePanel, so the page must be shown before this call;
  // a mail without a cell is ignored.
  const auto found = std::ranges::find(_allMailCellList, mail, &MailCell::TMailStruct);
  if (found != _allMailCellList.end()) SetThisMailCell(*found);
}

void MailPanel::updateUI() {
  // Giving a cell its own mail again makes it redraw.
  for (const Ref<MailCell>& cell : _allMailCellList) cell->SetTMailStruct(cell->TMailStruct());
  _mailInfoPanel->Refresh();
  // Selecting can mark the mail as read and so call this method again. That inner call finds a
  // selection and stops there.
  if (!_thisMailCell && !_allMailCellList.empty()) SetThisMailCell(_allMailCellList.front());
}

void MailPanel::Describe(Fields& fields) {
  MainSubPanel::Describe(fields);
  FIELDS(list, _mailInfoPanel, _btn_clearAllReadedMails);
}

}  // namespace seaside
