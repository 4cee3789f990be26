/*
 * Lets the player carry stacks from the main bag into a temporary rescue bag, and on confirmation
 * replaces the contents of the main bag with what was rescued. The confirm button leads through a
 * warning about free slots and an offer of the video before OnConfirm ends the choice. Watching
 * the video returns to the choice with a larger bag instead of confirming. The rescue bag and the
 * record of the video start afresh whenever the panel is shown.
 */
#include "ui/panels/DeadPanel.h"

#include "characters/DeadManager.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/TotalGameManager.h"
#include "dialog/FeatureDialog.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/Talk.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "front/AdManager.h"
#include "items/bags/TBeg.h"
#include "items/panels/BegUIPanel.h"
#include "ui/CommonUIUtils.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(DeadPanel);

constexpr int kSlots = 5, kMoreSlots = 10;
constexpr const char* kRescueSpeaker = "Zoviz救援队";

// The AdManager exists only after the player has agreed to adverts.
bool HasVideos() { return TotalGameManager::instance->TAdManager() != nullptr; }

}  // namespace

void DeadPanel::Init() {
  PhoneAppPanel::Init();
  Bind(*_zovizUIBeg);
  Bind(*_playerUIBeg);
  btn_playvideo->onClick.Add(this, [this] {
    PlaySound("click");
    OfferVideo(talk::Option("不使用"));
  });
  // An empty main bag confirms at once and a full rescue bag goes straight to Leave. Otherwise the
  // player is warned first, and the second answer leads to Leave.
  btn_confirm->onClick.Add(this, [this] {
    PlaySound("click");
    if (MainBag()->GetIsEmpty()) return OnConfirm();  // more room would save nothing
    if (_beg_zoviz->GetIsFull()) return Leave();
    CommonUIUtils::AddDownDialog("", "救援背包还有空位，没放进去的物品都会丢失。", "",
                                 {{"继续挑选", nullptr}, {"就这样", While(this, [this] { Leave(); })}}, {},
                                 /*forceshow=*/true);
  });
}

void DeadPanel::Leave() {
  // The offer is skipped when the video has been watched or there is no AdManager. When it is
  // made, refusing it confirms, while accepting it plays the video and leaves the panel open.
  if (_hasPlayVideo || !HasVideos()) return OnConfirm();
  OfferVideo(talk::Option(Costly(WayOut({"不使用，继续确认", While(this, [this] { OnConfirm(); })}))));
}

void DeadPanel::Bind(BegUIPanel& view) {
  view.UseDirectClickFunc = true;
  view._directClickFunc = [this, &view](const std::shared_ptr<BegItemInBeg>& place, int, int) {
    PlaySound("click_2", 1);
    if (place) OnTransportItem(view.Beg(), place->item, place->item->number);
  };
}

void DeadPanel::ShowPanel() {
  PhoneAppPanel::ShowPanel();
  // A new bag for this opening, so nothing from an earlier choice can turn up in it.
  _beg_zoviz = std::make_shared<TBeg>(nullptr, "zoviz_dead_beg", kSlots, kMoreSlots);
  _zovizUIBeg->SetBeg(_beg_zoviz);
  _playerUIBeg->SetBeg(MainBag());
  _zovizUIBeg->OnShow();
  _playerUIBeg->OnShow();
  _hasPlayVideo = false;
  btn_playvideo->Host().SetActive(HasVideos() && !MainBag()->GetIsEmpty());
}

void DeadPanel::HidePanel() {
  PhoneAppPanel::HidePanel();
  _zovizUIBeg->OnHide();
  _playerUIBeg->OnHide();
}

void DeadPanel::OnTransportItem(const std::shared_ptr<TBeg>& from, const std::shared_ptr<BegItem>& item,
                                int count) {
  const std::shared_ptr<TBeg> main = MainBag();
  // The direction follows from the source: the main bag gives to the rescue bag, and another
  // source gives to the main bag.
  TBeg& to = from == main ? *_beg_zoviz : *main;
  // Asking for 8 from a stack of 5 moves 5, as does -1.
  TBeg::TranslateItem(*from, to, item, count == -1 || count > item->number ? item->number : count);
  _zovizUIBeg->UpdateCellItems();
  _playerUIBeg->UpdateCellItems();
}

void DeadPanel::OnConfirm() {
  const std::shared_ptr<TBeg> main = MainBag();
  // The main bag must be emptied before the rescued stacks go in, or they would be wiped out with
  // the rest. Each stack leaves the rescue bag before it joins the main bag, so it doesn't belong
  // to both.
  main->RemoveAllItems();
  for (const std::shared_ptr<BegItem>& item : _beg_zoviz->GetAllBegItems()) {
    _beg_zoviz->RemoveItem(item);
    main->AddItem(item);
  }
  Close();
  InGameManager::instance->DeadMgr().deadCallback();
}

// The film

void DeadPanel::OfferVideo(const std::shared_ptr<FeatureSelection>& refusal) {
  const auto page = std::make_shared<FeatureDialog>(
      "为了帮助您在紧急情况下保护更多珍贵物品，Zoviz公司提供了一次特别机会。您可以选择观看Zoviz公司赞助商的广"
      "告，"
      "作为感谢，我们将扩展您的救援背包空间。");
  page->selection_list = {
      talk::Option("选择服务并获得更多救援背包空间。", While(this, [this] { PlayVideo(); })), refusal};
  Dialogs().InvokeDownDialog(page, kRescueSpeaker, Player());
}

void DeadPanel::PlayVideo() {
  // The video ends later, so the callback holds a reference and tests it before it uses the panel.
  TotalGameManager::instance->TAdManager()->StartToPlayRewardVideoAd(
      [panel = Ref<DeadPanel>(this)](int status) {
        if (panel) panel->OnVideoEnded(status);
      });
}

void DeadPanel::OnVideoEnded(int status) {
  Log::Info("StartToPlayRewardVideoAd Status : " + std::to_string(status));
  // Another status, or a panel that has been hidden meanwhile, gives no extra room, and the offer
  // can still be made again.
  if (status != AdManager::kWatched || !Host().IsActive()) return;
  _hasPlayVideo = true;
  _beg_zoviz->AddCapacity(kMoreSlots);
  _zovizUIBeg->UpdateCellItems();
  btn_playvideo->Host().SetActive(false);
  talk::Say(
      kRescueSpeaker,
      "感谢您观看Zoviz公司赞助商的广告。作为我们的感谢，您的救援背包空间已成功扩展。现在您可以携带更多物品一"
      "同安全返回。"
      "请继续选择您希望保留的物品。");
}

void DeadPanel::Describe(Fields& fields) {
  PhoneAppPanel::Describe(fields);
  FIELDS(_zovizUIBeg, _playerUIBeg, btn_confirm, btn_playvideo);
}

}  // namespace seaside
