// The part of IngameTownActivityManager that lets the mayor tell of his houses.
#include "core/Game.h"
#include "dialog/FateManager.h"
#include "dialog/ShowSystem.h"
#include "tasks/events/IngameTownActivityManager.h"

namespace seaside {

// He waits by the house on the beach once his letter has been sent.
void IngameTownActivityManager::PlayMayorsStory() {
  if (Story().HasMark("has_send_houseplot_mail") && !Story().HasMark("plot_house_0_finished"))
    ShowSystem::instance->BeginShow("plot_house_0");
  else if (Story().HasMark("has_send_houseplot_mail_2") && !Story().HasMark("plot_house_1_finished"))
    ShowSystem::instance->BeginShow("plot_house_1");
}

}  // namespace seaside
