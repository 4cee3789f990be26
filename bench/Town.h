#pragma once
#include "core/InGameManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Files.h"

namespace seaside {

// A headless engine in which a new game has just begun, with a data folder that goes afterwards.
class Town : public Engine {
 public:
  Town() : Engine({.screen = {.headless = true}, .seed = 1}) {
    Files::SetData(std::filesystem::temp_directory_path() / "seaside-bench");
    Scenes::instance().Switch("mainscene");
    while (!InGameManager::instance) RunFrame(1 / 60.f);
  }
  ~Town() { std::filesystem::remove_all(Files::Data()); }
};

}  // namespace seaside
