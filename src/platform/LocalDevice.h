#pragma once
#include "platform/Device.h"
#include "platform/LocalAnswers.h"
#include "platform/RewardedAdverts.h"
#include "platform/SecondLogin.h"

#include <optional>
#include <vector>

namespace seaside {

// Offline there is nothing to watch: the reward comes at once.
class LocalAdverts : public RewardedAdverts, public LocalAnswers {
 public:
  AdvertStatus outcome = AdvertStatus::Watched;

  void Start(Owner owner, Done<Nothing> done) override;
  void Show(const std::string& userId, Owner owner,
            std::function<void(AdvertStatus, const std::string&)> told) override;

 private:
  bool _isShowing = false;
};

// Not offered, unless a test gives it a user.
class LocalSecondLogin : public SecondLogin, public LocalAnswers {
 public:
  std::string user;

  bool IsSupported() const override { return !user.empty(); }
  void Login(bool isQuick, Owner owner, Done<std::string> done) override;
};

class LocalAnalytics : public Analytics {
 public:
  bool isStarted = false;

  void Start() override { isStarted = true; }
  std::string DeviceId() const override { return "local"; }
};

// Repeats what the player answered last, as the settings file keeps it.
class LocalConsent : public PrivacyConsent {
 public:
  std::optional<bool> answer;

  bool HasConsent() const override;
};

// Hands pages to the browser; where there is no window, it only notes them.
class LocalLinks : public Links {
 public:
  std::vector<std::string> shown;

 protected:
  bool Show(const std::string& address) override;
};

class LocalLocale : public Locale {
 public:
  std::string LanguageCode() const override;
};

}  // namespace seaside
