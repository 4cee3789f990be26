/*
 * Runs the title menu and its windows. Init wires the buttons, hides the windows and then leads
 * the player through consent and login; the menu appears when the login ends. Windows are objects
 * that are switched on and off, and OnFrame looks for the front one among them to give it the keys
 * and "Cancel". Notices and questions share one panel, and what follows the answer is passed along
 * as a function. Changes between the menu and the character creator wait for the title's movement
 * in one shared sequence.
 */
#include "front/StartSceneUIManager.h"

#include "core/ConfigManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/TotalGameManager.h"
#include "core/save/ArchiveManager.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/base/FolderClaim.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Ui.h"
#include "platform/Platform.h"
#include "ui/UIPanel.h"
#include "ui/notices/QuickMsgPanel.h"
#include "ui/widgets/GButton.h"

#include <algorithm>

namespace seaside {

namespace {

REGISTER_COMPONENT(StartSceneUIManager);

constexpr float kMoveSeconds = 1;  // of the title, out and in
constexpr float kDoublePressSeconds = 0.25f;

void Click() { PlaySound("click"); }

std::string NameOf(const CacheDataFile& life) {
  return (life.player_name.empty() ? "" : life.player_name + "\n") + life.total_time.ToStr();
}

}  // namespace

void StartSceneUIManager::Init() {
  WireMenu();
  WireConsentAndLogin();
  WireWindows();

  _loadCahceDataPanel->Init();
  SetShown(_loadCahceDataPanel->Host(), false);
  SetShown(_nielian_panel, false);
  SetShown(_confirm_delete_archive_panel, false);
  const LanguageType language = ConfigManager::instance->TLanguage();
  const bool isTraditional = language == LanguageType::Traditional_Chinese_;
  const bool isChinese = isTraditional || language == LanguageType::Chinese_;
  _title_chinese->SetActive(isChinese);
  // Traditional Chinese uses the Chinese title with another picture; languages other than the two
  // Chinese ones get the English title.
  if (isTraditional) _title_chinese->Get<Image>()->SetSprite("title_lettering_traditional");
  _title_english->SetActive(!isChinese);
  btn_continue->Host().SetActive(!ArchiveManager::instance->GetAllCacheDataFileList().empty());
  SetShown(_btn_group, false);
  SetShown(_login_panel, false);
  txt_version->SetText(TotalGameManager::instance->VersionId());
  for (const Ref<Object>& window :
       {_permission_panel, _panel_infowindow, panel_update, _panel_about, _panel_notice})
    SetShown(window, false);
  // While consent is missing, this window stays and onInvokePermissionPanel at the end does
  // nothing.
  _panel_yinsi->SetActive(!ConfigManager::HasPrivacyConsent());
  // Without the claim on the data folder Init ends here, so no login starts, and closing the
  // notice quits the game.
  if (!FolderClaim::Take(Files::Data()))
    return ShowNotice("游戏已经在运行。两个同时运行会互相覆盖存档，所以这一个会关闭。", Engine::Quit);
  // The exchange empties the text, so this notice appears once.
  if (!_noticeNext.empty()) ShowNotice(std::exchange(_noticeNext, ""));
  onInvokePermissionPanel();
}

void StartSceneUIManager::OnFrame() {
  // The windows from front to back, and the button that "Cancel" presses in each.
  const std::pair<Ref<Object>, Ref<GButton>> windows[] = {
      {_panel_notice, btn_cancel_notice->IsActive() ? btn_cancel_notice : btn_notice},
      {panel_update, btn_cancel_update},
      {_panel_yinsi, nullptr},
      {_confirm_delete_archive_panel, _btn_cancel_delete_archive},
      {_loadCahceDataPanel->Host(), _btn_loadCacheDataPanel_exit},
      {_panel_about, btn_exit_aboutpanel},
      {_nielian_panel, _btn_nielian_exit},
      {_login_panel, nullptr},
      {_btn_group, btn_close_panel_infowindow}};
  // The first active entry wins, so the list must follow the order in which the windows cover each
  // other. With a notice over the creator, "Cancel" presses the notice's button and the creator
  // stays.
  const auto front =
      std::ranges::find_if(windows, [](const auto& window) { return window.first->IsActive(); });
  if (front == std::end(windows)) return;
  const auto& [window, cancel] = *front;
  // A double press isn't meant for the window that comes next.
  if (std::exchange(_front, window) != window) Input::instance().Rest(kDoublePressSeconds);
  UIPanel& panel = *window->Get<UIPanel>();
  panel.Keys().Keep(panel);
  const bool isCancelled = Input::instance().IsAxisDown("Cancel");
  // Consent and login have no such button, so the key does nothing there. A hidden button isn't
  // pressed either.
  if (isCancelled && cancel && cancel->IsActive()) cancel->onClick();
}

// The keys begin anew in a window that opens. The menu keeps their place while it is hidden.
void StartSceneUIManager::Open(Object& window) {
  window.SetActive(true);
  window.Get<UIPanel>()->Keys() = {};
}

// Main menu

void StartSceneUIManager::WireMenu() {
  btn_continue->onClick.Set(this, [this] {
    Open(_loadCahceDataPanel->Host());
    _loadCahceDataPanel->ShowPanel();
    Click();
  });
  // The question about room comes first; the creator opens only if there is nothing to lose or the
  // player agrees.
  btn_new_game->onClick.Set(this, [this] { MakeRoomFor(nullptr, [this] { OpenCreator(); }); });
  btn_about->onClick.Set(this, [this] { ShowAboutWindow(); });
  btn_exit->onClick.Set(this, [] { Engine::Quit(); });
  _btn_nielian_exit->onClick.Set(this, [this] { CloseCreator(); });
  _btn_loadCacheDataPanel_exit->onClick.Set(this, [this] {
    _loadCahceDataPanel->HidePanel();
    _loadCahceDataPanel->Host().SetActive(false);
    Click();
  });
  _btn_confirm_delete_archive->onClick.Set(this, [this] {
    ArchiveManager& saves = *ArchiveManager::instance;
    // This pointer keeps the save readable below, after it has been removed and the panel updated.
    const std::shared_ptr<CacheDataFile> slot = saves._thisSelectCacheDataFile;
    if (!saves.RemoveCacheDataFile(slot)) ShowNotice("存档没能删除，下次启动时还会出现。请检查文件夹权限。");
    _loadCahceDataPanel->OnDeleteSelectCacheDateFile();
    btn_continue->Host().SetActive(!saves.GetAllCacheDataFileList().empty());
    if (slot && !slot->is_cloud_save) saves.SyncCloudSave();  // its copy may take its place
    _confirm_delete_archive_panel->SetActive(false);
  });
  _btn_cancel_delete_archive->onClick.Set(this, [this] { _confirm_delete_archive_panel->SetActive(false); });
}

void StartSceneUIManager::OpenCreator() {
  // No selection means a new game when EnterScene picks the next scene.
  ArchiveManager::instance->_thisSelectCacheDataFile = nullptr;
  // This is set before the title moves, so a login that ends meanwhile doesn't bring the menu
  // back.
  _isCreating = true;
  _title_animator->Play("title_move_out");
  _btn_group->SetActive(false);
  // Dropping the pending change keeps an earlier callback from showing its window after this one
  // was asked for.
  _change.Kill();
  _change = Sequence().Wait(kMoveSeconds).Call(this, [this] { Open(*_nielian_panel); });
  _confirm_delete_archive_panel->SetActive(false);
  _panel_infowindow->SetActive(false);
  Click();
}

void StartSceneUIManager::CloseCreator() {
  _nielian_panel->SetActive(false);
  _title_animator->Play("title_move_in");
  _change.Kill();
  _change = Sequence().Wait(kMoveSeconds).Call(this, [this] {
    // The mark stays until the title is back. A login that ends within this second leaves the menu
    // hidden, and this callback shows it.
    _isCreating = false;
    _btn_group->SetActive(true);
  });
  Click();
}

// Consent and login

void StartSceneUIManager::WireConsentAndLogin() {
  TotalGameManager& top = *TotalGameManager::instance;
  btn_confirm_yinsi->onClick.Set(this, [this] {
    // The consent is set and saved first, because onInvokePermissionPanel goes on only with it.
    ConfigManager::instance->SetHasAccessYinsi(true);
    ConfigManager::instance->PlayerConfig().SavePlayerConfig();
    onInvokePermissionPanel();
  });
  btn_cancel_yinsi->onClick.Set(this, [] { Engine::Quit(); });
  LinkTo(btn_hylink_yinsi, "licence");
  const auto answer = [this](const Ref<GButton>& button, int status) {
    if (!button) return;
    button->onClick.Set(this, [this, status] {
      ConfigManager::instance->SetPermissionStatus(status);
      onEnterPermission();
    });
  };
  answer(btn_confirm_permission, 1);
  answer(btn_dis_permission, 2);
  btn_tapLogin->onClick.Set(this, [&top] { top.taptapLogin(); });
  btn_appleLogin->onClick.Set(this, [&top] { top.SignInWithApple(); });
  btn_confirm_update->onClick.Set(this, [this] { onUpdateGame(); });
  btn_cancel_update->onClick.Set(this, [this, &top] {
    panel_update->SetActive(false);
    if (top._must_update) Engine::Quit();
  });
}

void StartSceneUIManager::onInvokePermissionPanel() {
  if (!ConfigManager::HasPrivacyConsent()) return;
  _panel_yinsi->SetActive(false);
  // Status 1 is the same answer as the confirm button gives, so the permission window is passed
  // over.
  ConfigManager::instance->SetPermissionStatus(1);
  onEnterPermission();
}

void StartSceneUIManager::onEnterPermission() {
  // The permission buttons lead here directly, so consent is tested again before the SDK starts.
  if (!ConfigManager::HasPrivacyConsent()) return;
  PlayerStaticConfig& settings = ConfigManager::instance->PlayerConfig();
  settings.SavePlayerConfig();
  // A failed write is reported but doesn't stop the login.
  if (!settings.IsSaved())
    ShowNotice(GText::GFormat("无法写入文件夹 {0}，设置和存档都不会保留。请检查磁盘空间和文件夹权限。",
                              {Files::Data().string()}));
  SetShown(_permission_panel, false);
  TotalGameManager& top = *TotalGameManager::instance;
  top.InitSDK();
  top.GetVersionFromServer();
  // The login window opens before the automatic login is tried, since OnTapLoginFinished closes
  // it. In the other order a login that ends at once would leave it open.
  _login_panel->SetActive(true);
  top.CheckCanAutoTaptapLogin();
}

void StartSceneUIManager::OnTapLoginFinished() {
  const TotalGameManager& top = *TotalGameManager::instance;
  txt_version->SetText(top.VersionId() + " - " + top.UserId);
  _login_panel->SetActive(false);
  _btn_group->SetActive(!_isCreating);  // a login can end while the player creates a character
  ShowInfoWindow();
  ArchiveManager::instance->SyncCloudSave();
}

// The keys began on the new game. They begin anew, unless the player has moved them.
void StartSceneUIManager::OfferContinue() {
  // This asks for the button's own switch, which counts even while the menu around it is hidden.
  if (btn_continue->Host().IsActiveSelf()) return;
  btn_continue->Host().SetActive(true);
  if (Ui::instance().Selected() != btn_new_game->Host()) return;
  _btn_group->Get<UIPanel>()->Keys() = {};
  Ui::instance().Select(nullptr);
  Input::instance().Rest();
}

void StartSceneUIManager::OnShowUpdatePanel() { Open(*panel_update); }

void StartSceneUIManager::onUpdateGame() { Platform::instance().store->OpenUpdatePage(); }

void StartSceneUIManager::ShowQuickMsg(std::string_view text) {
  Host().GetBelow<QuickMsgPanel>()->AddMsg(text, 2);
}

void StartSceneUIManager::ShowNotice(std::string_view text, std::function<void()> then) {
  const Ref<GText> content = _panel_notice->GetBelow<GText>(Inactive::Include);
  // Read this before the text changes. If "A" is still open, "B" makes it "A", an empty line and
  // "B", so no message is lost. "A" is already translated, so just the new text is looked up.
  const std::string before = _panel_notice->IsActive() ? content->text() + "\n\n" : "";
  content->SetText(before + GText::GetLocalizeText(text));
  Open(*_panel_notice);
  btn_cancel_notice->Host().SetActive(false);
  // The button holds one function, so the last caller's `then` replaces an earlier one.
  btn_notice->onClick.Set(this, [this, then = std::move(then)] {
    // The panel closes first, so a notice that `then` shows starts afresh and stays open.
    _panel_notice->SetActive(false);
    if (then) then();
  });
}

void StartSceneUIManager::Ask(std::string_view question, std::function<void()> onYes) {
  ShowNotice(question, std::move(onYes));
  // ShowNotice hides this button, so it must be shown afterwards. Once it is visible, OnFrame
  // gives it the "Cancel" key, which would otherwise press the confirming button.
  btn_cancel_notice->Host().SetActive(true);
  btn_cancel_notice->onClick.Set(this, [this] { _panel_notice->SetActive(false); });
}

void StartSceneUIManager::MakeRoomFor(const std::shared_ptr<CacheDataFile>& life,
                                      std::function<void()> play) {
  const std::shared_ptr<CacheDataFile> last = ArchiveManager::instance->LifeToGo(life);
  // With nothing to remove, play starts at once. Nothing is deleted here; the player only agrees
  // to it.
  if (!last) return play();
  Ask(GText::GFormat("最多保留三个存档。这一个存下后，最久没玩的会被删除：\n\n{0}\n\n要开始吗？",
                     {NameOf(*last)}),
      std::move(play));
}

void StartSceneUIManager::AskToDelete(const CacheDataFile& life) {
  // The panel may still be hidden when its text is set, so the search must include inactive
  // objects.
  _confirm_delete_archive_panel->GetBelow<GText>(Inactive::Include)
      ->SetText(NameOf(life) + "\n\n" +
                GText::GetLocalizeText("确定要删除这个存档吗？没有副本的话，就找不回来了。"));
  Open(*_confirm_delete_archive_panel);
}

void StartSceneUIManager::Describe(Fields& fields) {
  FIELDS(_btn_group, btn_new_game, btn_continue, btn_about, btn_setting, btn_exit, _title_animator,
         _nielian_panel, _btn_nielian_exit, _window_demo, _btn_close_demowindow,
         _confirm_delete_archive_panel, _btn_confirm_delete_archive, _btn_cancel_delete_archive,
         _title_english, _title_chinese, _loadCahceDataPanel, _btn_loadCacheDataPanel_exit, _login_panel,
         btn_tapLogin, btn_appleLogin, txt_version, _panel_yinsi, btn_hylink_yinsi, btn_confirm_yinsi,
         btn_cancel_yinsi, _permission_panel, btn_confirm_permission, btn_dis_permission, _panel_notice,
         btn_notice, btn_cancel_notice, _panel_infowindow, btn_close_panel_infowindow, btn_qunliao1,
         btn_support, panel_update, btn_confirm_update, btn_cancel_update, _panel_about, _panel_about_body,
         _name_group, _name_txt_list, btn_about_afdian, btn_about_xiaohongshu, btn_about_douyin,
         btn_about_bilibili, btn_about_steam, btn_exit_aboutpanel);
}

}  // namespace seaside
