#pragma once
#include "engine/base/Ref.h"

#include <string>

namespace seaside {

enum class AdvertStatus;

// A provider of videos. It reports to the AdManager how each video ended.
class GuangggaoInterface {
 public:
  virtual ~GuangggaoInterface() = default;
  virtual void Init() = 0;  // may take a while; further calls have no effect
  virtual bool IsReadyToPlay() const = 0;
  virtual bool IsInLoading() const = 0;  // a video is loading or on the screen
  virtual bool IsInited() const = 0;     // finished, successfully or not
  virtual void LoadReward() = 0;
  virtual void ShowReward() = 0;
};

// Starts the platform's advert service: once, and only with the player's consent. A failed start isn't
// repeated.
class AdMediationInitializer : public Tracked {
 public:
  void EnsureInitialized();
  bool IsInitFinished() const { return _initFinished; }
  bool IsInitialized() const { return _initSucceeded; }

 private:
  bool _initStarted = false, _initFinished = false, _initSucceeded = false;
};

// The platform's advert service. It loads each video when it is needed. The account at the advert network
// belongs to the platform's settings.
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
