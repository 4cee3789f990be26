#pragma once
#include <string>
#include <string_view>

namespace seaside {

// Counts who plays, and knows the device by an id.
class Analytics {
 public:
  virtual ~Analytics() = default;
  virtual void Start() = 0;
  virtual std::string DeviceId() const = 0;
};

// What the player answered to the privacy terms, as the device remembers it.
class PrivacyConsent {
 public:
  virtual ~PrivacyConsent() = default;
  virtual bool HasConsent() const = 0;
};

// Opens pages outside the game.
class Links {
 public:
  virtual ~Links() = default;
  // Only http and https; false for everything else, and when nothing can open it.
  bool Open(const std::string& address);

 protected:
  virtual bool Show(const std::string& address) = 0;
};

// The country and language that the device is set to.
class Locale {
 public:
  virtual ~Locale() = default;
  virtual std::string LanguageCode() const = 0;  // "zh", "en", "ja" ...
};

}  // namespace seaside
