/*
 * Stands in for device services on a local machine: adverts, login, consent, links and the
 * language. Adverts and login answer later through LocalAnswers, while the others return at once.
 * Links::Open is shared by the implementations of Links and filters addresses before it passes
 * them to Show.
 */
#include "platform/LocalDevice.h"

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <cstdlib>

namespace seaside {

// Adverts

void LocalAdverts::Start(Owner owner, Done<Nothing> done) {
  Give<Nothing>("Start", std::move(owner), std::move(done), [] { return Nothing(); });
}

void LocalAdverts::Show(const std::string&, Owner owner,
                        std::function<void(AdvertStatus, const std::string&)> told) {
  const auto tell = [=](AdvertStatus status, const std::string& reason = {}) {
    if (told && !owner.IsGone()) told(status, reason);
  };
  if (_isShowing) return Later([=] { tell(AdvertStatus::Failed, "another one is still showing"); });
  _isShowing = true;
  // The Ref lets the delayed call notice that this object is gone. The flag is cleared before the
  // callback, so the callback can show the next advert. A watched advert reports twice, first
  // Watched and then Closed.
  Later([=, adverts = Ref<LocalAdverts>(this), outcome = outcome] {
    if (adverts) adverts->_isShowing = false;
    tell(outcome, outcome == AdvertStatus::Failed ? "there is none" : "");
    if (outcome == AdvertStatus::Watched) tell(AdvertStatus::Closed);
  });
}

// Login and consent

void LocalSecondLogin::Login(bool, Owner owner, Done<std::string> done) {
  Give<std::string>("Login", std::move(owner), std::move(done), [user = user] {
    // Give catches this and puts the text into the answer's error.
    if (user.empty()) throw std::runtime_error("NotSupported there is no such login here");
    return user;
  });
}

// A set answer takes precedence over the file. A missing or unreadable file counts as no consent.
bool LocalConsent::HasConsent() const {
  if (answer) return *answer;
  std::string text;
  if (!Files::Read(Files::Data() / "player_config.pconfig", text)) return false;
  try {
    return Json::Parse(text).Get("has_access_yinsi", false);
  } catch (const std::exception&) {
    return false;
  }
}

// Links

bool Links::Open(const std::string& address) {
  const bool isPage = address.starts_with("https://") || address.starts_with("http://");
  // Spaces, control characters and bytes outside ASCII are refused, so an address must have them
  // percent-encoded. The test of the scheme is case-sensitive.
  const bool isPlain =
      std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c < '\x7f'; });
  if (isPage && isPlain && address.find_first_of("\"'`\\<>") == std::string::npos) return Show(address);
  Log::Warning("not a page to open: " + address);
  return false;
}

bool LocalLinks::Show(const std::string& address) {
  shown.push_back(address);
  // Without a video system, as in a run with no window, the address is just recorded and counts as
  // opened.
  if (SDL_WasInit(SDL_INIT_VIDEO) == 0) return true;
  if (SDL_OpenURL(address.c_str()) == 0) return true;  // starts the browser itself, without a shell
  Log::Warning(std::string("no page can be opened: ") + SDL_GetError());
  return false;
}

// Locale

std::string LocalLocale::LanguageCode() const {
  // The first variable that isn't empty decides, in the usual POSIX order. "de_DE.UTF-8" is cut at
  // "_" and gives "de", and a value without a separator is returned whole.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    if (value && *value) return std::string(value).substr(0, std::string(value).find_first_of("_.@"));
  }
  return "";
}

}  // namespace seaside
