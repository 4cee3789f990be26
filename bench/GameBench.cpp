#include "Bench.h"
#include "core/InGameManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Files.h"
#include "ui/UIManager.h"
#include "ui/panels/ClockPanel.h"
#include "world/DayLightManager.h"

namespace seaside {
namespace {

Engine::Options Headless() {
  Engine::Options options;
  options.screen.headless = true;
  return options;
}

// Loading the scene, starting the game in it and the first frame.
const Bench intoTown{"game: from the title into the town", "ms", 1000, [] {
  Files::SetData(std::filesystem::temp_directory_path() / "seaside-bench");
  Engine engine(Headless());
  return Milliseconds([&] {
    Scenes::instance().Switch("start_scene");
    while (InGameManager::instance) engine.RunFrame(1 / 60.f);
    Scenes::instance().Switch("mainscene");
    while (!InGameManager::instance) engine.RunFrame(1 / 60.f);
  }, 20);
}};

// Darkness, sky and lights, out in the street.
const Bench dayLight{"town: light of the day", "us an update", 50, [] {
  Files::SetData(std::filesystem::temp_directory_path() / "seaside-bench");
  Engine engine(Headless());
  Scenes::instance().Switch("mainscene");
  while (!InGameManager::instance) engine.RunFrame(1 / 60.f);
  return Milliseconds([] {  // of a thousand
    for (int time = 0; time < 86000; time += 86) {
      DayLightManager::instance->UpdateDayLight(time);
      DayLightManager::instance->UpdateTimeSetter(time);
    }
  }, 20);
}};

// What the clock, money and needs cost in a frame in which nothing changes.
const Bench display{"town: the display at rest", "us a frame", 5, [] {
  Files::SetData(std::filesystem::temp_directory_path() / "seaside-bench");
  Engine engine(Headless());
  Scenes::instance().Switch("mainscene");
  while (!InGameManager::instance) engine.RunFrame(1 / 60.f);
  const auto panel = UIManager::instance->GetPanel<ClockPanel>("ClockPanel");
  for (int i = 0; i < 1000; ++i) panel->OnFrame();
  return Milliseconds([&] {  // of a thousand
    for (int i = 0; i < 1000; ++i) panel->OnFrame();
  }, 20);
}};

}  // namespace
}  // namespace seaside
