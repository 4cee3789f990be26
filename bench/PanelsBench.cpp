#include "Bench.h"
#include "Town.h"
#include "tables/PanelInfoConfig.h"
#include "ui/UIManager.h"

namespace seaside {
namespace {

// As at the start of a game.
const Bench loading{"panels: all loaded", "ms", 300, [] {
                      const Town town;
                      return Milliseconds(
                          [] {
                            UIManager::instance->ReleaseAllPanel();
                            UIManager::instance->LoadAllPanels();
                          },
                          5);
                    }};

// What a frame takes longer with twenty idle panels open.
const Bench idle{"panels: a frame of twenty open ones", "us", 20, [] {
                   Town engine;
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
