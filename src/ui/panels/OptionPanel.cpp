/*
 * Lets the player change sound, vsync, cloud save and language, and leave the game. The widgets
 * hold a draft: ShowPanel fills them from the stored settings, UpdateOption writes them back, and
 * HidePanel compares the two to report changes that were dropped. The language skips the draft and
 * is stored at once. Quitting and returning to the title go through Leave, which asks first;
 * closing the window goes through MayCloseWindow, which shares that question and the time in
 * _askedAt.
 */
#include "ui/panels/OptionPanel.h"

#include "core/ConfigManager.h"
#include "core/GText.h"
#include "core/TotalGameManager.h"
#include "core/save/ArchiveManager.h"
#include "core/time/ClockManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "platform/Platform.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(OptionPanel);
constexpr double kReads = 1;  // seconds until a question has been seen

PlayerStaticConfig& Settings() { return ConfigManager::instance->PlayerConfig(); }
bool IsInStore() { return TotalGameManager::instance->TLoginType() == LoginType::TAPTAP_; }
std::string AccountPage() { return Platform::instance().settings.Get("account_page", ""); }
ConfirmPanel& Question() { return *UIManager::instance->GetPanel<ConfirmPanel>(); }
void ReturnToTitle() { Scenes::instance().Switch("logoscene"); }

}  // namespace

void OptionPanel::Init() {
  btn_confirm->onClick.Set(this, [this] { UpdateOption(); });
  btn_exit->onClick.Set(this, [this] { Leave(Engine::Quit); });
  btn_return_to_title->onClick.Set(this, [this] { Leave(ReturnToTitle); });
  // The screen can hold this callback longer than the panel lives, hence the captured Ref and its
  // test. Once the panel is gone, the window closes without a question.
  Screen::instance().mayClose = [panel = Ref(this)] { return !panel || panel->MayCloseWindow(); };
  btn_logOut->onClick.Set(this, [this] { LogOut(); });
  btn_logOut->Host().SetActive(!AccountPage().empty());
  btn_last_language->onClick.Set(this, [this] { ChangeLanguage(-1); });
  btn_next_language->onClick.Set(this, [this] { ChangeLanguage(1); });
  _toggle_cloudsave->onChange.Set(this, [this](bool isOn) { OnCloudSaveSwitched(isOn); });
  _btn_getUserIdToClipboard->onClick.Set(this, [] {
    const std::string& id = TotalGameManager::instance->UserId;
    InputField::SetClipboard(id);
    Log::Info(id);
    CommonUIUtils::AddQuickMsg("您的手机ID已经复制到剪贴板", 3);
  });
}

void OptionPanel::ShowPanel() {
  ClockManager::instance->AddPauseGame();
  const PlayerStaticConfig& settings = Settings();
  _slider_music->SetValueQuietly(settings._bgm_ratio);
  _slider_sound->SetValueQuietly(settings._sound_ratio);
  _toggle_is_vsync->SetOnQuietly(settings._is_vsync);
  // A stored "on" is shown as off without a store login. TellUnconfirmed uses the same expression,
  // so that difference isn't reported as a dropped change.
  _toggle_cloudsave->SetOnQuietly(settings._use_cloudsave && IsInStore());
  // A step of 0 stores nothing and just fills in the label.
  ChangeLanguage(0);
}

void OptionPanel::HidePanel() {
  TellUnconfirmed();
  ClockManager::instance->RemovePauseGame();
}

void OptionPanel::TellUnconfirmed() const {
  const PlayerStaticConfig& settings = Settings();
  if (_slider_music->Value() != settings._bgm_ratio || _slider_sound->Value() != settings._sound_ratio ||
      _toggle_is_vsync->IsOn() != settings._is_vsync ||
      _toggle_cloudsave->IsOn() != (settings._use_cloudsave && IsInStore()))
    CommonUIUtils::AddQuickMsg("没有按“确定”，所以音量和开关没有改变", 5);
}

void OptionPanel::Leave(std::function<void()> leave) {
  // The window can be closed while this panel is hidden. The widgets then hold values from an
  // earlier visit, so they are compared only while the panel is active.
  if (Host().IsActive()) TellUnconfirmed();
  std::string question = GText::GetLocalizeText("上次存档之后的进度会丢失，确定要离开吗？");
  if (const char* wait = ArchiveManager::instance->KeepPromise())
    question = GText::GetLocalizeText(wait) + "\n" + question;
  CommonUIUtils::ShowConfirmPanel(question, std::move(leave));
  // MayCloseWindow reads this to tell the question about leaving from others shown in the same
  // dialog.
  Question().asksToLeave = true;
  _askedAt = Time::instance().RealNow();
}

bool OptionPanel::MayCloseWindow() {
  const bool isAsked = Question().Host().IsActive() && Question().asksToLeave;
  if (!isAsked) Leave(Engine::Quit);
  const double now = Time::instance().RealNow();
  // The first request finds no question, so Leave opens it and sets _askedAt, and the answer is
  // no. A request 0.5 s later is refused too and restarts the time; one that comes 1.5 s after
  // that closes the window.
  return isAsked && now - std::exchange(_askedAt, now) > kReads;  // a key that is held goes on closing
}

void OptionPanel::UpdateOption() {
  PlayerStaticConfig& settings = Settings();
  settings._bgm_ratio = _slider_music->Value();
  settings._sound_ratio = _slider_sound->Value();
  settings._is_vsync = _toggle_is_vsync->IsOn();
  settings._use_cloudsave = _toggle_cloudsave->IsOn() && IsInStore();
  TotalGameManager::instance->OnUpdateOptionsInGame();
  // Read after OnUpdateOptionsInGame, so that the message reflects the values written above.
  const bool isKept = Settings().IsSaved();
  CommonUIUtils::AddQuickMsg(
      isKept ? "<color=yellow>设置成功</color>"
             : "<color=red>设置没有保存，只在这次游戏中有效。请检查磁盘空间和文件夹权限</color>",
      isKept ? 3 : 6);
}

void OptionPanel::OnCloudSaveSwitched(bool isOn) {
  if (!isOn) return;
  if (IsInStore() && Platform::instance().store->KeepsSavesOnDevice())
    return CommonUIUtils::ShowInfoConfirmPanel(
        "最近的一次存档会在这台设备上多留一份副本。误删它时可以找回，但设备损坏时会一起丢失。");
  if (IsInStore())
    return CommonUIUtils::ShowInfoConfirmPanel(
        "每一次存档都会同步云存档，由于网络延迟，同步需要一点时间，出现[云存档已更新]才算同步完成。"
        "云存档开启后，请勿频繁存档，否则会消耗流量，同时可能导致回档");
  CommonUIUtils::AddQuickMsg("使用云存档需要先登录商店账号", 3);
  // If this raises onChange, the handler runs again with false and returns at its first line.
  _toggle_cloudsave->SetOn(false);
}

void OptionPanel::ChangeLanguage(int step) {
  PlayerStaticConfig& settings = Settings();
  const int count = static_cast<int>(settings._allLangConfig.size());
  if (count == 0) return;
  if (step != 0) {
    // Adding count keeps the sum from going negative, since % keeps the sign in C++. With 3
    // languages, a step of -1 from index 0 gives (0 - 1 + 3) % 3 = 2.
    settings._lang_index = (settings._lang_index + step + count) % count;
    TotalGameManager::instance->OnUpdateOptionsInGame();
    GText::UpdateLanguage();
  }
  txt_language->SetText(settings._allLangConfig[settings._lang_index].languageStr);
}

void OptionPanel::LogOut() {
  // Has its own question instead of Leave's, because accepting also opens the account page. The
  // callback captures nothing, so it doesn't depend on the panel.
  CommonUIUtils::ShowConfirmPanel("<color=red>确认后将打开商店的账号注销页面，并离开游戏，不会存档。</color>",
                                  [] {
                                    Platform::instance().links->Open(AccountPage());
                                    ReturnToTitle();
                                  });
}

void OptionPanel::Describe(Fields& fields) {
  FIELDS(btn_return_to_title, btn_exit, btn_confirm, btn_logOut, _btn_getUserIdToClipboard, btn_last_language,
         btn_next_language, _slider_music, _slider_sound, _toggle_is_vsync, _toggle_cloudsave, txt_language);
}

}  // namespace seaside
