/*
 * Runs the title screen's smaller windows: an optional notice, the news window with its community
 * link, and the about window with its rolling names. Link targets come from the platform's
 * settings. ReadFromServer fetches the community link and the names, and its answer arrives in a
 * callback. For the about window that callback starts a Sequence: ShowNames fills the labels, the
 * group takes its preferred height, then RollNames moves the body, with short waits between the
 * steps. WireWindows collects the labels, so it has to run before ShowNames.
 */
#include "core/TotalGameManager.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"
#include "front/StartSceneUIManager.h"
#include "platform/Platform.h"
#include "ui/widgets/GButton.h"

namespace seaside {

namespace {

constexpr size_t kLongestText = 20000;  // bytes of a text from the server
constexpr size_t kLongestName = 40;     // characters of a name that are shown

std::string PageOf(const std::string& name) {
  const Platform& platform = Platform::instance();
  return platform.settings["pages"].Get(name, "");
}

// Reads one text of a record on the server, unless the settings name none.
void ReadFromServer(const std::string& className, const std::string& field, Owner owner,
                    std::function<void(const std::string&)> done) {
  const Platform& platform = Platform::instance();
  // Without a record id nothing is requested and `done` isn't called, so a caller needs content
  // that also works without an answer.
  const std::string id = platform.settings["objects"].Get(className, "");
  if (id.empty()) return;
  const auto read = [className, field, done](const Answer<CloudObject>& answer) {
    // Covers `done` as well: a failed request, a missing field, an overlong text or an exception
    // in the callback ends as a warning, and the caller isn't told.
    try {
      if (!answer.Succeeded()) throw std::runtime_error(answer.error);
      const std::string text(Trim(answer.value.fields.At(field).AsText()));
      if (text.size() > kLongestText) throw std::runtime_error(field + " is too long");
      done(text);
    } catch (const std::exception& error) {
      Log::Warning(className + ": " + error.what());
    }
  };
  platform.cloudObjects->Fetch(className, id, owner, read);
}

}  // namespace

// The address is read once and copied into the click handler, so a later change of the settings
// needs another call.
void StartSceneUIManager::LinkTo(const Ref<GButton>& button, const std::string& page) {
  const std::string address = PageOf(page);
  button->Host().SetActive(!address.empty());
  button->onClick.Set(button, [address] { Platform::instance().links->Open(address); });
}

void StartSceneUIManager::WireWindows() {
  if (_window_demo && _btn_close_demowindow)
    _btn_close_demowindow->onClick.Set(this, [this] { _window_demo->SetActive(false); });

  // Inactive labels are included because ShowNames hides the ones it doesn't need. Their order
  // here is the order of the names.
  if (_name_txt_list.empty()) _name_txt_list = _name_group->Host().AllBelow<Label>(Inactive::Include);
  qq_link = PageOf("community");
  btn_qunliao1->Host().SetActive(!qq_link.empty());
  // Reads the member at the moment of the click, so a link that ShowInfoWindow has fetched since
  // then replaces the one from the settings.
  btn_qunliao1->onClick.Set(this, [this] { Platform::instance().links->Open(qq_link); });
  btn_close_panel_infowindow->onClick.Set(this, [this] { _panel_infowindow->SetActive(false); });

  LinkTo(btn_about_bilibili, "videos");
  LinkTo(btn_about_xiaohongshu, "pictures");
  LinkTo(btn_about_douyin, "short_videos");
  LinkTo(btn_about_steam, "store");
  btn_exit_aboutpanel->onClick.Set(this, [this] { HideAboutWindow(); });
}

void StartSceneUIManager::ShowInfoWindow() {
  if (_has_infoWindowShowed) return;
  // Set before the request, so the window opens once per object even if the server doesn't answer.
  _has_infoWindowShowed = true;
  _panel_infowindow->SetActive(true);
  ReadFromServer("game_info", "qq_link", this, [this](const std::string& link) {
    // Reached only with a valid answer; after a failure the link from the settings stays. An empty
    // text from the server hides the button.
    qq_link = link;
    btn_qunliao1->Host().SetActive(!link.empty());
    Log::Info("server qqlink : " + link);
  });
}

// About the game

void StartSceneUIManager::ShowAboutWindow() {
  Open(*_panel_about);
  const Ref<Object> lettering = _title_chinese->IsActiveSelf() ? _title_chinese : _title_english;
  _panel_about_body->Host().Child("picture")->Get<Image>()->SetSprite(lettering->Get<Image>()->Sprite());
  // Undoes the scrolling of an earlier visit. On the first visit RollNames hasn't stored a
  // position yet, and the body stays where it is.
  if (_init_panel_about_body_pos != Vec2())
    Rect::Of(_panel_about_body->Host())->SetAnchoredPosition(_init_panel_about_body_pos);
  ReadFromServer("game_string_info", "string_info", this, [this](const std::string& names) {
    Log::Info("赞助名单 : " + names);
    Sequence()
        .Call(this, [this, names] { ShowNames(names); })
        .Wait(0.1f)
        .Call(this,
              [this] {
                Rect& group = *Rect::Of(_name_group->Host());
                group.SetSize({group.Size().x, _name_group->PreferredSize().y});
              })
        .Wait(0.1f)
        .Call(this, [this] { RollNames(); });
  });
}

// Line i goes to label i. With 10 labels and 3 lines, labels 0 to 2 are shown and 3 to 9 hidden;
// lines beyond the last label are dropped.
void StartSceneUIManager::ShowNames(const std::string& lines) {
  const std::vector<std::string_view> names = Split(lines, '\n');
  for (size_t i = 0; i < _name_txt_list.size(); ++i) {
    Label& label = *_name_txt_list[i];
    label.Host().SetActive(i < names.size());
    if (i < names.size()) label.SetText(FirstCharacters(names[i], kLongestName));
  }
}

void StartSceneUIManager::RollNames() {
  constexpr float kBeyondTheNames = 1252, kPerSecond = 100, kLeastSeconds = 25;
  Rect& body = *Rect::Of(_panel_about_body->Host());
  body.SetSize({body.Size().x, _panel_about_body->PreferredSize().y});
  // Must be stored before the first tween moves the body, since ShowAboutWindow and
  // HideAboutWindow return to it.
  if (_init_panel_about_body_pos == Vec2()) _init_panel_about_body_pos = body.AnchoredPosition();
  // Otherwise an earlier tween would go on moving the same body.
  _tween_about.Kill();
  const float height = Rect::Of(_name_group->Host())->Size().y;
  // The names' height sets both distance and duration: a height of 400 rolls to y = 1652 in 4 + 25
  // = 29 seconds.
  _tween_about = Sequence().Tween(
      this, Vec2{0, height + kBeyondTheNames}, height / kPerSecond + kLeastSeconds,
      [&body] { return body.AnchoredPosition(); }, [&body](Vec2 place) { body.SetAnchoredPosition(place); });
}

void StartSceneUIManager::HideAboutWindow() {
  // Stopped first, or the tween would move the body away from the position set next.
  _tween_about.Kill();
  Rect::Of(_panel_about_body->Host())->SetAnchoredPosition(_init_panel_about_body_pos);
  _panel_about->SetActive(false);
}

}  // namespace seaside
