#pragma once
#include "core/Singleton.h"
#include "player/growth/InspirationTagManager.h"

#include <functional>
#include <memory>

namespace seaside {

class FeatureDialog;

// The rolls at the end of reading, bathing or running: one, and up to two more while each fills the bar.
class PlayInspirationManager : public SingletonManager<PlayInspirationManager> {
 public:
  // The first roll's share of the bar; it may be above 1.
  using PlayInspirationFunc = std::function<void(float result)>;

  // Ignored, with a warning, while a series runs. The page, if any, comes before each further roll.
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
