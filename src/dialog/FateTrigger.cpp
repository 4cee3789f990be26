/*
 * Decides when an event of the story may happen, plays its effect and turns its state into JSON
 * and back. A trigger is ready when its marks are all set, and a dialogue trigger sets a further
 * mark afterwards, which can make the next trigger ready. The subclasses extend the base class's
 * JSON with their own fields.
 */
#include "dialog/FateTrigger.h"

#include "core/Game.h"
#include "core/InGameManager.h"
#include "core/save/DataTranslateTool.h"
#include "dialog/FateManager.h"
#include "dialog/FeatureDialogManager.h"
#include "dialog/PawnDialogManager.h"

#include <algorithm>

namespace seaside {

// An empty list counts as fulfilled, so a trigger without marks is ready at once.
bool FateTrigger::CheckFateTrigger() const {
  const FateManager& story = Story();
  return std::ranges::all_of(_needMarkList, [&](const std::string& mark) { return story.HasMark(mark); });
}

Json FateTrigger::ArchiveSave() {
  return Json::MakeObject({{"fate_id", _fateId},
                           {"last_use_count", _lastUseCount},
                           {"need_mark_list", DataTranslateTool::StrListToJson(_needMarkList)},
                           {"consume_mark", _consumeMark},
                           {"fate_trigger_type", "fate_trigger"}});
}

// A missing key keeps the value from the constructor, and a negative count becomes 0.
void FateTrigger::ArchiveLoad(const Json& json) {
  _fateId = json.Get("fate_id", _fateId.c_str());
  _lastUseCount = std::max(0, json.Get("last_use_count", _lastUseCount));
  if (json["need_mark_list"].IsArray())
    DataTranslateTool::JsonToStrList(_needMarkList, json["need_mark_list"]);
  _consumeMark = json.Get("consume_mark", _consumeMark);
}

// The callback holds a copy of the mark and not the trigger, because the trigger may be used up
// and gone before the page is closed.
void DialogFateTrigger::PlayFateTriggerEffect() {
  InGameManager& game = *InGameManager::instance;
  game.PawnDialogMgr().OnMainPlayerSelfInvokeDialog(game.FeatureDialogMgr().GetFeatureDialog(_dialogId),
                                                    _dialogTitle,
                                                    [mark = _gen_mark](bool) { Story().AddMark(mark); });
}

Json DialogFateTrigger::ArchiveSave() {
  Json json = FateTrigger::ArchiveSave();
  // Replaces the type name that the base class has just written, so the base call has to come
  // first.
  json["fate_trigger_type"] = "dialog_fate_trigger";
  json["dialog_id"] = _dialogId;
  json["dialog_title"] = _dialogTitle;
  return json;
}

Json OnOffFateTrigger::ArchiveSave() {
  Json json = FateTrigger::ArchiveSave();
  json["fate_trigger_type"] = "onoff_fate_trigger";
  json["is_on"] = _isOn;
  return json;
}

void OnOffFateTrigger::ArchiveLoad(const Json& json) {
  FateTrigger::ArchiveLoad(json);
  _isOn = json.Get("is_on", _isOn);
}

}  // namespace seaside
