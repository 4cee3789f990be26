/*
 * Polls the guides of the UI's guide panel at each second event of the clock, from OnGameStart
 * until OnGameEnd. An idle guide starts as soon as its own condition allows; a playing one is
 * asked for its outcome. Completed ids are counted in a dictionary that goes into the save and
 * keeps those guides from starting again.
 */
#include "tasks/PlayerGuideManager.h"

#include "core/Game.h"
#include "core/save/DataTranslateTool.h"
#include "core/time/G_Time.h"
#include "tasks/PlayerGuide.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

namespace seaside {

namespace {

const std::vector<Ref<PlayerGuide>>& Guides() {
  return UIManager::instance->GetPanel<PlayerGuidePanel>()->AllGuides();
}

}  // namespace

void PlayerGuideManager::OnGameStart() {
  Clock().secondUpdate.Add(this, [this] { TickGuide(); });
}

void PlayerGuideManager::OnGameEnd() { Clock().secondUpdate.RemoveAll(this); }

void PlayerGuideManager::BeginGuide(std::string_view guideId) {
  const auto guide = std::ranges::find(Guides(), guideId, [](const auto& each) { return each->GuideId(); });
  // Starts the guide without asking CheckCanInvoke, unlike TickGuide. An unknown id does nothing.
  if (guide != Guides().end() && !_guideHasInvokedDict.Has(guideId)) (*guide)->OnInvoke();
}

void PlayerGuideManager::TickGuide() {
  for (const Ref<PlayerGuide>& guide : Guides()) {
    if (_guideHasInvokedDict.Has(guide->GuideId())) continue;
    if (!guide->IsInPlaying()) {
      if (guide->CheckCanInvoke()) guide->OnInvoke();
      continue;
    }
    PlayerGuide::Outcome outcome = guide->CheckFinished();
    // Having been read counts as completion. An outcome other than GoOn and Done ends the guide
    // without an entry, so a later tick can start it again.
    if (outcome == PlayerGuide::GoOn && guide->HasBeenRead()) outcome = PlayerGuide::Done;
    if (outcome != PlayerGuide::GoOn) guide->OnEnd();
    if (outcome == PlayerGuide::Done) ++_guideHasInvokedDict[guide->GuideId()];
  }
}

Json PlayerGuideManager::ArchiveSave() {
  return Json::MakeObject(
      {{"invoked_guide_list", DataTranslateTool::StrIntDictToJson(_guideHasInvokedDict)}});
}

void PlayerGuideManager::ArchiveLoad(const Json& json) {
  if (json.Has("invoked_guide_list"))
    DataTranslateTool::JsonToStrInt(_guideHasInvokedDict, json["invoked_guide_list"]);
}

}  // namespace seaside
