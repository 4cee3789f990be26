/*
 * Times two costs of the interface in a new town: releasing and loading all panels, and an engine
 * frame with up to twenty panels shown on top.
 */
#include "Bench.h"
#include "Town.h"
#include "tables/PanelInfoConfig.h"
#include "ui/UIManager.h"

namespace seaside {
namespace {

// As at the start of a game.
const Bench loading{"panels: all loaded", "ms", 100, [] {
                      const Town town;
                      return Milliseconds(
                          [] {
                            UIManager::instance->ReleaseAllPanel();
                            UIManager::instance->LoadAllPanels();
                          },
                          5);
                    }};

const Bench idle{"panels: a frame with twenty open ones", "us", 100, [] {
                   Town engine;
                   int open = 0;
                   // The sorting order is tested first, so open counts only panels of order 30 or
                   // higher.
                   for (const std::string& id : PanelInfoConfig::GetKeys())
                     if (PanelInfoConfig::GetData(id)->SortingOrder >= 30 && open++ < 20)
                       UIManager::instance->ShowPanel(id);
                   // Times 1000 for microseconds: 0.1 ms becomes 100.
                   return Milliseconds([&] { engine.RunFrame(1 / 60.f); }, 2000) * 1000;
                 }};

}  // namespace
}  // namespace seaside
