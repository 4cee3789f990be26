#pragma once
#include <string>
#include <string_view>

namespace seaside {

// Collects usage statistics, and identifies the device by an id.
class Analytics {
 public:
  virtual ~Analytics() = default;
  virtual void Start() = 0;
  virtual std::string DeviceId() const = 0;
};

// The player's answer to the privacy terms, as the device has stored it.
class PrivacyConsent {
 public:
  virtual ~PrivacyConsent() = default;
  virtual bool HasConsent() const = 0;
};

// Opens web pages outside the game.
class Links {
 public:
  virtual ~Links() = default;
  // Accepts only http and https. Returns false for other addresses, and if no program can open it.
  bool Open(const std::string& address);

 protected:
  virtual bool Show(const std::string& address) = 0;
};

// The country and the language in the device's settings.
class Locale {
 public:
  virtual ~Locale() = default;
  virtual std::string LanguageCode() const = 0;  // for example "zh", "en" or "ja"
};

}  // namespace seaside
