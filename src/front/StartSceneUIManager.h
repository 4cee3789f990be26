#pragma once
#include "core/Singleton.h"
#include "engine/base/Vector.h"
#include "front/LoadCachedataPanel.h"
#include "ui/widgets/GButton.h"

#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Animator;
struct CacheDataFile;
class GridLayout;
class Label;
class Rect;
class VerticalLayout;

// The interface of the title screen: consent, login, the main menu and its windows. TotalGameManager
// communicates with the platform and reports the results to this class.
class StartSceneUIManager : public SingletonManager<StartSceneUIManager> {
 public:
  void Init() override;

  // Called by TotalGameManager
  void OnShowUpdatePanel();
  void OnTapLoginFinished();  // can be called several times
  void OfferContinue();       // when the store has a save, which can take a while
  void ShowQuickMsg(std::string_view text);
  // Shows a window and waits for the player's answer.
  void ShowNotice(std::string_view text, std::function<void()> then = nullptr);
  void Ask(std::string_view question, std::function<void()> onYes);
  // Calls `play`. If another life must go for this one, the player is asked first. None is a new life.
  void MakeRoomFor(const std::shared_ptr<CacheDataFile>& life, std::function<void()> play);
  void AskToDelete(const CacheDataFile& life);
  inline static std::string _noticeNext;  // shown when the title screen appears the next time

  // The steps from the consent to the login
  void onInvokePermissionPanel();
  void onEnterPermission();
  void onUpdateGame();

  void ShowInfoWindow();
  void ShowAboutWindow();
  void HideAboutWindow();

  Ref<LoadCachedataPanel> _loadCahceDataPanel;

  void OnFrame() override;
  void Describe(Fields& fields) override;

 private:
  void WireMenu();
  void WireConsentAndLogin();
  void WireWindows();
  static void Open(Object& window);
  void OpenCreator();
  void CloseCreator();
  // The button opens this page of the platform's settings. Without an address it is hidden.
  static void LinkTo(const Ref<GButton>& button, const std::string& page);
  void ShowNames(const std::string& lines);
  void RollNames();

  Ref<Object> _front;  // the window that has the keys

  // Main menu
  Ref<Object> _btn_group;  // and the news
  Ref<GButton> btn_continue, btn_new_game, btn_about, btn_setting, btn_exit;
  Ref<Animator> _title_animator;
  Ref<Object> _title_english, _title_chinese;
  Ref<Label> txt_version;

  // Character creator
  Ref<Object> _nielian_panel;
  Ref<GButton> _btn_nielian_exit;
  bool _isCreating = false;  // from "new game" until the player returns to the menu
  Sequence _change;          // runs after the title has moved

  // Saved games, and an optional notice
  Ref<Object> _confirm_delete_archive_panel;
  Ref<GButton> _btn_loadCacheDataPanel_exit, _btn_confirm_delete_archive, _btn_cancel_delete_archive;
  Ref<Object> _window_demo;
  Ref<GButton> _btn_close_demowindow;

  Ref<Object> _panel_notice;
  Ref<GButton> btn_notice, btn_cancel_notice;

  // Consent, login, and the notice of a newer version
  Ref<Object> _panel_yinsi, _permission_panel, _login_panel, panel_update;
  Ref<GButton> btn_hylink_yinsi, btn_confirm_yinsi, btn_cancel_yinsi;
  Ref<GButton> btn_confirm_permission, btn_dis_permission;
  Ref<GButton> btn_tapLogin, btn_appleLogin;
  Ref<GButton> btn_confirm_update, btn_cancel_update;

  // What is new
  Ref<Object> _panel_infowindow;
  Ref<GButton> btn_close_panel_infowindow, btn_qunliao1, btn_support;
  bool _has_infoWindowShowed = false;
  std::string qq_link;

  // About the game
  Ref<Object> _panel_about;
  Ref<VerticalLayout> _panel_about_body;
  Vec2 _init_panel_about_body_pos;  // (0, 0) means that it isn't known yet
  Ref<GridLayout> _name_group;
  std::vector<Ref<Label>> _name_txt_list;
  Sequence _tween_about;
  Ref<GButton> btn_about_afdian, btn_about_xiaohongshu, btn_about_douyin, btn_about_bilibili, btn_about_steam,
      btn_exit_aboutpanel;
};

}  // namespace seaside
