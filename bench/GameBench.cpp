#include "Bench.h"
#include "Town.h"
#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/time/ClockManager.h"
#include "engine/assets/Scenes.h"
#include "ui/UIManager.h"
#include "ui/panels/hud/ClockPanel.h"
#include "world/sky/DayLightManager.h"

namespace seaside {
namespace {

// Loading the scene, starting the game in it and the first frame.
const Bench intoTown{"game: from the title into the town", "ms", 700, [] {
                       Town engine;
                       return Milliseconds(
                           [&] {
                             Scenes::instance().Switch("start_scene");
                             while (InGameManager::instance) engine.RunFrame(1 / 60.f);
                             Scenes::instance().Switch("mainscene");
                             while (!InGameManager::instance) engine.RunFrame(1 / 60.f);
                           },
                           20);
                     }};

// From eight in the morning to eight in the morning, frame by frame, while the player stands in the main
// street.
const Bench day{"game: a whole day, headless", "s", 4, [] {
                  Town engine;
                  const int end = GameSeconds() + 86400;
                  const double start = ProcessorTime();
                  while (GameSeconds() < end) {
                    if (ClockManager::instance->PauseGameCount() > 0)
                      throw std::runtime_error("the day has been stopped");
                    engine.RunFrame(1 / 60.f);
                  }
                  return (ProcessorTime() - start) / 1000;
                }};

// Darkness, sky and lights, out in the street.
const Bench dayLight{"town: light of the day", "us an update", 5, [] {
                       Town engine;
                       return Milliseconds(
                           [] {  // of a thousand
                             for (int time = 0; time < 86000; time += 86) {
                               DayLightManager::instance->UpdateDayLight(time);
                               DayLightManager::instance->UpdateTimeSetter(time);
                             }
                           },
                           20);
                     }};

// What the clock, money and needs cost in a frame in which nothing changes.
const Bench display{"town: the display at rest", "us a frame", 0.5, [] {
                      Town engine;
                      const auto panel = UIManager::instance->GetPanel<ClockPanel>();
                      for (int i = 0; i < 1000; ++i) panel->OnFrame();
                      return Milliseconds(
                          [&] {  // of a thousand
                            for (int i = 0; i < 1000; ++i) panel->OnFrame();
                          },
                          20);
                    }};

}  // namespace
}  // namespace seaside
