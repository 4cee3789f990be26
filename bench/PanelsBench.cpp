#include "Bench.h"
#include "core/InGameManager.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "tables/PanelInfoConfig.h"
#include "ui/UIManager.h"

#include <chrono>

namespace seaside {
namespace {

Engine::Options Headless() {
  Engine::Options options;
  options.screen.headless = true;
  return options;
}

// From their files, as at the start of the first game.
const Bench loading{
    "panels: all loaded", "ms", 300, [] {
      Log::SetPrinted(LogLevel::Warning);
      Engine engine(Headless());
      PanelInfoConfig::Init();
      const Ref<Object> root = World::instance().Create("panels");
      root->Add<Canvas>();
      const Ref<UIManager> panels = root->Add<UIManager>();
      const auto begin = std::chrono::steady_clock::now();
      panels->LoadAllPanels();
      return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
    }};

// What a frame takes longer with twenty idle panels open.
const Bench idle{"panels: a frame of twenty open ones", "us", 20, [] {
                   Log::SetPrinted(LogLevel::Warning);
                   Files::SetData(std::filesystem::temp_directory_path() / "seaside-bench");
                   Engine engine(Headless());
                   Scenes::instance().Switch("mainscene");
                   while (!InGameManager::instance) engine.RunFrame(1 / 60.f);
                   const auto frames = [&] {
                     return Milliseconds([&] { engine.RunFrame(1 / 60.f); }, 2000) * 1000;
                   };
                   for (int i = 0; i < 60; ++i) engine.RunFrame(1 / 60.f);
                   const double before = frames();
                   int open = 0;
                   for (const std::string& id : PanelInfoConfig::GetKeys())
                     if (PanelInfoConfig::GetData(id)->SortingOrder >= 30 && open++ < 20)
                       UIManager::instance->ShowPanel(id);
                   for (int i = 0; i < 60; ++i) engine.RunFrame(1 / 60.f);
                   return frames() - before;
                 }};

}  // namespace
}  // namespace seaside
