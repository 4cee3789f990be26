/*
 * Declares a two-part mailbox page: a list of cells and a detail view for a single mail. MailPanel
 * keeps the cells, remembers the chosen one and holds a reference to the MailInfoPanel, which
 * keeps its own pointer to the mail it shows. Both sides pass mails as shared pointers, so a mail
 * stays alive as long as a panel or a waiting callback still holds it. News travels back from the
 * detail view through its onCollected event, which carries no arguments.
 */
#pragma once
#include "engine/base/Event.h"
#include "engine/time/Sequence.h"
#include "ui/MainSubPanel.h"

#include <memory>
#include <string>
#include <vector>

namespace seaside {

class BegItemCell;
class GButton;
class Label;
class MailCell;
class MailStruct;
class ScrollView;

// Shows a mail and its buttons.
class MailInfoPanel : public Component {
 public:
  Event<> onCollected;

  void Init();
  std::shared_ptr<MailStruct> PMail() const { return _pMail; }
  void SetPMail(std::shared_ptr<MailStruct> mail);
  void Refresh();
  void RefreshCountdown();
  void Describe(Fields& fields) override;

 private:
  void ShowItems();
  // The actions take the mail as an argument instead of reading _pMail, so a callback that ends
  // later can still name the mail it began with, even if another one is shown by then.
  void Collect(const std::shared_ptr<MailStruct>& mail);
  void WatchAdvert(const std::shared_ptr<MailStruct>& mail);
  void OnAdvertEnded(const std::shared_ptr<MailStruct>& mail, bool wasWatched);
  void FollowLink(const std::shared_ptr<MailStruct>& mail);
  void GoToShop(const std::string& sceneId, const char* shopName, float offset);

  std::shared_ptr<MailStruct> _pMail;
  Ref<Object> _root, _root_donthasMail, _obj_addItems, _root_addItems, _obj_hasGetItems,
      _txt_rewarddesc_linkmail;
  Ref<Label> txt_title, txt_content, txt_lastTime;
  Ref<ScrollView> letter;
  std::vector<Ref<BegItemCell>> _addItemList;
  Ref<GButton> btn_receive, btn_refuse, btn_getItems, btn_play, btn_link, btn_trash;
  std::string _defaultLinkButtonText;
  bool _isGoingToShop = false;
};

// The character sheet's page with the mailbox. Its cells exist only while the page is open.
class MailPanel : public MainSubPanel {
 public:
  Ref<MailCell> ThisMailCell() const { return _thisMailCell; }
  void SetThisMailCell(Ref<MailCell> cell);  // opens the mail
  void DirectSelectTaskCell(const std::shared_ptr<MailStruct>& mail);

  void Init() override;
  void ShowPanel() override;
  void HidePanel() override;
  void Describe(Fields& fields) override;

 private:
  void Rebuild();
  void ClearCells();
  void InsertCell(const std::shared_ptr<MailStruct>& mail, size_t index);
  void OnMailRemoved(const std::shared_ptr<MailStruct>& mail);
  void AskToRemoveAllRead();
  void RemoveAllRead();
  void updateUI();

  Ref<ScrollView> list;
  std::vector<Ref<MailCell>> _allMailCellList;
  Ref<MailCell> _thisMailCell;
  Sequence _reading;  // marks it as read
  Ref<MailInfoPanel> _mailInfoPanel;
  Ref<GButton> _btn_clearAllReadedMails;
};

}  // namespace seaside
