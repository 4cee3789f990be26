#pragma once
#include "engine/base/Dates.h"
#include "platform/CloudObjects.h"
#include "platform/Device.h"
#include "platform/RewardedAdverts.h"
#include "platform/SecondLogin.h"
#include "platform/StoreAccount.h"

#include <memory>
#include <string>

namespace seaside {

// The services around the game: `Platform::instance().store->Login(...)`. None is ever missing: where the
// device has none, one stands in that lets the player reach everything offline. `Platform::instance() =
// Platform()` begins anew.
struct Platform {
  static Platform& instance();
  Platform();
  // Without a server, the town's festivals go by this date. Until it is given there are none.
  void KeepFestivalsBy(const LocalDate& today);

  std::shared_ptr<StoreAccount> store;
  std::shared_ptr<CloudObjects> cloudObjects;
  std::shared_ptr<RewardedAdverts> adverts;
  std::shared_ptr<SecondLogin> secondLogin;
  std::shared_ptr<Analytics> analytics;
  std::shared_ptr<PrivacyConsent> consent;
  std::shared_ptr<Links> links;
  std::shared_ptr<Locale> locale;

  Json settings;             // content/settings/platform.json, for whoever needs more of it
  std::string gameStaticId;  // the record on the server with the settings of all players; empty: none
};

}  // namespace seaside
