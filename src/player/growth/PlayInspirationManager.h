#pragma once
#include "core/Singleton.h"
#include "player/growth/InspirationTagManager.h"

#include <functional>
#include <memory>

namespace seaside {

class FeatureDialog;

// Plays the rolls after reading, bathing or running: one roll, and up to two more if each of them fills the
// bar.
class PlayInspirationManager : public SingletonManager<PlayInspirationManager> {
 public:
  // The share of the bar that the first roll filled. It can be above 1.
  using PlayInspirationFunc = std::function<void(float result)>;

  // Ignored, with a warning, during another series. If there is a dialogue page, it is shown before each
  // further roll.
  void BeginPlayInspiration(InspirationScene scene, int needCount, int maxCount, bool canAgain,
                            PlayInspirationFunc onFinish, std::shared_ptr<FeatureDialog> onAgain);
  void WaitAndPlayAgain(float waitTime);
  void EndPlayInspiration();
  void Describe(Fields& fields) override;

 private:
  void Roll();
  void OnRolled(int finishTag, int finishCount);

  InspirationScene thisScene = InspirationScene::LEARN_;
  int need_count = 0, max_count = 0;
  bool can_again = false;
  PlayInspirationFunc onFinished;
  std::shared_ptr<FeatureDialog> onAgainDialog;
  int thisAccCount = 0, accTime = 0;
};

}  // namespace seaside
