/*
 * Builds the set of services once, on the first call of instance(). The settings are read first,
 * because the store, the cloud objects and gameStaticId take their values from them. A server
 * address in the settings selects HttpCloudObjects; the other services are the local ones.
 */
#include "platform/Platform.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "platform/HttpCloudObjects.h"
#include "platform/LocalCloudObjects.h"
#include "platform/LocalDevice.h"
#include "platform/LocalStoreAccount.h"

namespace seaside {

namespace {

// A file that is missing or can't be parsed gives an empty object, so the lookups that follow fall
// back on their defaults. Only the second case is logged.
Json ReadSettings() {
  std::string text;
  if (!Files::Read(Files::Content() / "settings" / "platform.json", text)) return Json::MakeObject();
  try {
    return Json::Parse(text);
  } catch (const std::exception& error) {
    Log::Warning(std::string("settings/platform.json: ") + error.what());
    return Json::MakeObject();
  }
}

std::shared_ptr<CloudObjects> MakeCloudObjects(const Json& settings) {
  const std::string address = settings["cloud_objects"].Get("address", "");
  if (address.empty()) return std::make_shared<LocalCloudObjects>();
  return std::make_shared<HttpCloudObjects>(address, settings["cloud_objects"].Get("key", ""));
}

}  // namespace

Platform& Platform::instance() {
  static Platform platform;
  return platform;
}

Platform::Platform() {
  settings = ReadSettings();
  // A value from the settings file wins over this default.
  if (settings["cloud_objects"].Get("address", "").empty() && !settings["objects"].Has("game_string_info"))
    settings["objects"]["game_string_info"] = "thanks";
  store = std::make_shared<LocalStoreAccount>(settings.Get("update_page", ""));
  cloudObjects = MakeCloudObjects(settings);
  adverts = std::make_shared<LocalAdverts>();
  secondLogin = std::make_shared<LocalSecondLogin>();
  analytics = std::make_shared<LocalAnalytics>();
  consent = std::make_shared<LocalConsent>();
  links = std::make_shared<LocalLinks>();
  locale = std::make_shared<LocalLocale>();
  gameStaticId = settings.Get("game_static", "");
}

void Platform::KeepFestivalsBy(std::function<LocalDate()> today) {
  // The cast gives null for any other kind of cloud objects, and the call then changes nothing.
  const auto local = std::dynamic_pointer_cast<LocalCloudObjects>(cloudObjects);
  if (!local) return;
  local->today = std::move(today);
  if (gameStaticId.empty()) gameStaticId = "offline";
}

}  // namespace seaside
