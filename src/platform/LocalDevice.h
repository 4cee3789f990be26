#pragma once
#include "platform/Device.h"
#include "platform/LocalAnswers.h"
#include "platform/RewardedAdverts.h"
#include "platform/SecondLogin.h"

#include <optional>
#include <vector>

namespace seaside {

// There are no videos offline, so the player gets the reward at once.
class LocalAdverts : public RewardedAdverts, public LocalAnswers {
 public:
  AdvertStatus outcome = AdvertStatus::Watched;

  bool HasVideos() const override { return false; }
  void Start(Owner owner, Done<Nothing> done) override;
  void Show(const std::string& userId, Owner owner,
            std::function<void(AdvertStatus, const std::string&)> told) override;

 private:
  bool _isShowing = false;
};

// Not available, unless a test sets a user.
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

// Returns the player's last answer, from the settings file.
class LocalConsent : public PrivacyConsent {
 public:
  std::optional<bool> answer;

  bool HasConsent() const override;
};

// Opens pages in the browser. Without a window, it only records them.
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
