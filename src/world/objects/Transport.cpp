/*
 * Lets the player travel by way of dialogs. The handlers offer options, each a label with an
 * action, through talk::Say; an option with nullptr has no action of its own. Ways made by WayTo
 * end in GoTo, which changes the scene. The elevator sends the barber's entry through GoToBarber
 * instead, which checks the hour first, and the taxi only opens a panel.
 */
#include "world/objects/Transport.h"

#include "core/CommonOption.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/G_Time.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/Talk.h"
#include "engine/base/Text.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"
#include "player/PlayerController.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseSceneManager.h"
#include "world/SceneEntrance.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(SII_Elevator);
REGISTER_COMPONENT(SII_SeaBuilding);
REGISTER_COMPONENT(SII_Taxi);

constexpr int kBarberOpens = 12, kBarberLastHour = 21;

// With the constants above this gives "12:00 ~ 21:00", for both the sign and the closed message.
std::string BarberHours() { return Format("{0}:00 ~ {1}:00", {kBarberOpens, kBarberLastHour}); }

void GoTo(Ref<SceneEntrance> entrance) {
  Hero().CheckAndDownVehicle();
  BaseSceneManager::instance->DirectPawnChangeScene(Hero(), entrance);
}

CommonOption WayTo(const std::string& name, const std::string& entranceId) {
  // The id is captured by value because the action runs after this call has ended. The entrance is
  // looked up only when the option is chosen.
  return {name, [entranceId] { GoTo(BaseSceneManager::instance->GetSceneEntrance(entranceId)); }};
}

}  // namespace

void SII_Elevator::InitFunc() {
  SceneInteractItem::InitFunc();
  if (_hoursSign) _hoursSign->SetText(BarberHours());
}

void SII_Elevator::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  std::vector<CommonOption> floors;
  for (const ElevatorChoice& choice : _choiceList)
    floors.push_back(choice.entrance_id == _lifadianEntranceId
                         ? CommonOption(_lifadianName, While(this, [this] { GoToBarber(); }))
                         : WayTo(choice.chice_txt, choice.entrance_id));
  // Added after the floors, so the dialog has a way out even when _choiceList is empty.
  floors.emplace_back(_backText, nullptr);
  talk::Say(_dialogTitle, _choiceList.empty() ? _emptyDialogContent : _dialogContent, floors);
}

void SII_Elevator::GoToBarber() {
  const int hour = Clock().Hour();
  // Both ends are inside: 12 and 21 pass, 11 and 22 get the closed message.
  if (hour < kBarberOpens || hour > kBarberLastHour)
    return talk::Say("", GText::GFormat(_lifadianClosedTip, {BarberHours()}));
  // Here the id names a scene, not an entrance, so the entrance is searched for below that scene's
  // object.
  GoTo(BaseSceneManager::instance->GetScene(_lifadianEntranceId)->Host().GetBelow<SceneEntrance>());
}

void SII_Elevator::ElevatorChoice::Describe(Fields& fields) { FIELDS(entrance_id, chice_txt); }

void SII_Elevator::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  FIELDS(_dialogContent, _dialogTitle, _choiceList, _hoursSign);
}

void SII_SeaBuilding::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  const auto page = Dialogs().GetRandomFeatureDialog("hu_bin_xiao_zhu_0", true);
  if (!page) return;
  if (Story().HasMark("house_owner_sea_valley")) {
    page->content = "欢迎回家！";
    const auto ways = talk::Text("", {WayTo("客厅", "seaValley_0_to_outer"),
                                      WayTo("后花园", "seaValley_backyard_to_seaValley_0"),
                                      {"返回", nullptr}});
    // The text page was built only for its options, which go behind those that the page already
    // has.
    std::ranges::copy(ways->selection_list, std::back_inserter(page->selection_list));
  }
  talk::Say("海滨小筑", page);
}

void SII_Taxi::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  talk::Say("Zoviz Taxi", "欢迎光临！请问要使用Zoviz出租车服务吗？",
            {{"确定", [] { UIManager::instance->ShowPanel(UIPanelIndex::TaxiPanel); }}, {"算了", nullptr}});
}

}  // namespace seaside
