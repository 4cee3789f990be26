#pragma once
#include "engine/base/Dates.h"
#include "platform/CloudObjects.h"
#include "platform/Device.h"
#include "platform/RewardedAdverts.h"
#include "platform/SecondLogin.h"
#include "platform/StoreAccount.h"

#include <functional>
#include <memory>
#include <string>

namespace seaside {

// The services around the game: `Platform::instance().store->Login(...)`. Each of them always exists: if the
// device has none, a local stand-in makes everything available offline. `Platform::instance() = Platform()`
// resets them all.
struct Platform {
  static Platform& instance();
  Platform();
  // The date for the town's festivals if there is no server, asked anew whenever the title opens or a game
  // begins. Without a date there are no festivals.
  void KeepFestivalsBy(std::function<LocalDate()> today);

  std::shared_ptr<StoreAccount> store;
  std::shared_ptr<CloudObjects> cloudObjects;
  std::shared_ptr<RewardedAdverts> adverts;
  std::shared_ptr<SecondLogin> secondLogin;
  std::shared_ptr<Analytics> analytics;
  std::shared_ptr<PrivacyConsent> consent;
  std::shared_ptr<Links> links;
  std::shared_ptr<Locale> locale;

  Json settings;             // the content of content/settings/platform.json
  std::string gameStaticId;  // the server record with the settings for all players; can be empty
};

}  // namespace seaside
