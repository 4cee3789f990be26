#include "Bench.h"
#include "core/InGameManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Files.h"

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

}  // namespace
}  // namespace seaside
