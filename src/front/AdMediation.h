#pragma once
#include "engine/base/Ref.h"

#include <string>

namespace seaside {

enum class AdvertStatus;

// Whoever shows the films. It tells the ad manager how each one ended.
class GuangggaoInterface {
 public:
  virtual ~GuangggaoInterface() = default;
  virtual void Init() = 0;  // may end later; again does no harm
  virtual bool IsReadyToPlay() const = 0;
  virtual bool IsInLoading() const = 0;  // or on the screen
  virtual bool IsInited() const = 0;     // well or not
  virtual void LoadReward() = 0;
  virtual void ShowReward() = 0;
};

// Starts the platform's advert service: once, and only with the player's consent. A start that failed is not
// tried again.
class AdMediationInitializer : public Tracked {
 public:
  void EnsureInitialized();
  bool IsInitFinished() const { return _initFinished; }
  bool IsInitialized() const { return _initSucceeded; }

 private:
  bool _initStarted = false, _initFinished = false, _initSucceeded = false;
};

// The platform's advert service, which loads each film when it is to be shown. The account at the advert
// network is a matter of the platform and its settings.
class Guanggao_AdMediation : public Tracked, public GuangggaoInterface {
 public:
  void Init() override { _initializer.EnsureInitialized(); }
  bool IsReadyToPlay() const override { return IsInited(); }
  bool IsInLoading() const override { return _isInLoading; }
  bool IsInited() const override { return _initializer.IsInitFinished(); }
  void LoadReward() override {}
  void ShowReward() override;

 private:
  void OnAdvertEvent(AdvertStatus status, const std::string& reason);

  AdMediationInitializer _initializer;
  bool _isInLoading = false;
};

}  // namespace seaside
