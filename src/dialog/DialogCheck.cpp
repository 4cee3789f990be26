// Checks that everything that talk lines and cut-scenes name exists.
#include "core/GameDataAssetConfigFile.h"
#include "dialog/NeedTags.h"
#include "dialog/shows/Show.h"
#include "engine/animation/Machine.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/driver/ContentCheck.h"
#include "engine/driver/SourceCode.h"
#include "tables/CharacterSpecDialog.h"
#include "tables/DialogConfig.h"
#include "tables/PeopleLookConfig.h"

#include <algorithm>
#include <set>

namespace seaside {

namespace {

// In which people say lines of their own. A line for any other would never be said.
constexpr std::string_view kSituations[] = {"give_breakfast",
                                            "give_breakfast_coffee",
                                            "give_breakfast_milktea",
                                            "give_flowers",
                                            "give_massage",
                                            "give_surprise_cloth",
                                            "house_dirty",
                                            "morning_buy_materials",
                                            "morning_clean",
                                            "need_kiss",
                                            "need_massage",
                                            "on_finished_diving_task",
                                            "pratice_tanpan",
                                            "pratice_tanpan_failed",
                                            "pratice_tanpan_success",
                                            "receive_cloth_good",
                                            "receive_furniture_good",
                                            "receive_seafood_bad",
                                            "receive_tulips",
                                            "reply_acquisition",
                                            "reply_confess_failed",
                                            "reply_confess_success",
                                            "reply_flowerword",
                                            "reply_gift_bad",
                                            "reply_gift_good",
                                            "reply_gift_normal",
                                            "reply_promotion_special",
                                            "reply_unknown",
                                            "reply_work",
                                            "reply_work_lovers",
                                            "self_expression",
                                            "self_expression_lovers",
                                            "sleep_together",
                                            "special_lunch_preview",
                                            "stall_shout",
                                            "surprise_preview",
                                            "thoughts"};

// A trigger that never comes would end the show in the middle, as if it were over.
void CheckShow(Show& show) {
  // The names that a trigger may wait for. An action "ask" with an answer "yes" gives
  // "ask_finished" and "yes_finished". The set is filled before any trigger is looked at, so a
  // trigger may wait for an action that stands later in the list.
  std::set<std::string> events;
  for (const Show::Action& action : show.action_list) {
    events.insert(action.action_id + "_finished");
    // Answers count like actions, so a trigger can wait for one particular choice.
    for (const Json& answer : action.values["selection_list"].Items())
      events.insert(answer.At("id").AsText() + "_finished");
    // An empty actor_id is accepted, as an action without an actor.
    if (!action.actor_id.empty() && !show.GetActorById(action.actor_id))
      Log::Error(Format("{0}: {1}: no actor is {2}", {show.show_id, action.action_id, action.actor_id}));
    // A missing scene_id counts as "home", which needs no template. Any other place must be the
    // name of one.
    const std::string place = action.values.Get("scene_id", "home");
    if (place != "home" && !Templates::instance().Has(place))
      Log::Error(Format("{0}: {1}: there is no place {2}", {show.show_id, action.action_id, place}));
  }
  // Names are checked one by one, so a trigger with two unknown names logs two errors.
  for (const Show::ActionTrigger& trigger : show.action_trigger_list)
    for (const std::string& event : trigger.need_triggers)
      if (!events.contains(event))
        Log::Error(Format("{0}: {1}: nothing raises {2}", {show.show_id, trigger.action_id, event}));
}

const ContentCheck showCheck("shows", [] {
  // The listing gives paths with an extension, while the loader takes a name below the text
  // folder: intro.json is loaded as "shows/intro".
  for (const Files::Path& file : Files::List(Files::Content() / "texts/shows", ".json")) {
    const Json asset = GameDataAssetConfigFile::LoadTextAsset("shows/" + file.stem().string());
    for (const Json& script : asset.At("show_list").Items()) {
      // Builds a real Show, so that the check sees the parsed actions, actors and triggers and not
      // the raw JSON.
      Show show(script);
      CheckShow(show);
    }
  }
});

// Serves the rows of both tables. It logs one error for each unknown condition, with the row's ID.
void CheckConditions(int line, const std::vector<std::string>& tags) {
  for (const std::string& tag : tags)
    if (!NeedTags::IsKnown(tag)) Log::Error(Format("talk: {0}: no condition {1}", {line, tag}));
}

// Goes through the two line tables, then the extra lines in "more_lines", and last the animation
// names in the source code. A wrong name is logged and the check goes on, so one run shows as many
// errors as it can.
const ContentCheck talkCheck("talk", [] {
  for (const CharacterSpecDialog& line : CharacterSpecDialog::Rows()) {
    // These two speak without having a row in PeopleLookConfig.
    const bool isFromElsewhere = line.DialogCharacter == "visitor" || line.DialogCharacter == "a_dou";
    if (!PeopleLookConfig::GetData(line.DialogCharacter) && !isFromElsewhere)
      Log::Error(Format("talk: {0}: there is no {1}", {line.ID, line.DialogCharacter}));
    // One cell can hold several situations: "need_kiss&thoughts" is checked as two names, and each
    // has to match an entry of kSituations in full.
    for (const std::string_view situation : Split(line.Scenes, '&'))
      if (std::ranges::find(kSituations, situation) == std::end(kSituations))
        Log::Error(Format("talk: {0}: no situation {1}", {line.ID, situation}));
    CheckConditions(line.ID, line.NeedTags);
  }
  // These rows have no speaker column to check, as their lines are shared by everyone.
  for (const DialogConfig& line : DialogConfig::Rows()) {
    CheckConditions(line.ID, line.NeedTags);
    if (!SourceCode::Names(line.Trigger))
      Log::Error(Format("lines: {0}: no face {1}", {line.ID, line.Trigger}));
  }
  // Entries here have no ID, so the message can give just the condition.
  const Json more = GameDataAssetConfigFile::LoadTextAsset("more_lines");
  for (const Json& entry : more["dialog_list"].Items())
    for (const Json& tag : entry["need_tags"].Items())
      if (!NeedTags::IsKnown(tag.AsText())) Log::Error("more_lines: no condition " + tag.AsText());
  // Looks at the states that the code passes to PlayAnimation. A state is accepted if at least one
  // layer of the "person" machine has it.
  SourceCode::CheckCalls("PlayAnimation", [](std::string_view state) {
    // Find gives an index, so 0 is a hit and a negative number means that the layer lacks the
    // state.
    return std::ranges::any_of(Machine::Get("person")->layers,
                               [&](const Machine::Layer& layer) { return layer.Find(state) >= 0; });
  });
});

}  // namespace

}  // namespace seaside
