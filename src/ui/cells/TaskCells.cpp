/*
 * Fills the cells for tasks and notices. Both task cells take their title from TitleOf, so a task
 * ready to hand in is marked alike in each. The texts are made when the task is set, and progress
 * made later appears once SetPTask is called again.
 */
#include "ui/cells/TaskCells.h"

#include "characters/PawnManager.h"
#include "core/ConfigManager.h"
#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "tasks/PawnTask.h"
#include "ui/cells/CellParts.h"

namespace seaside {

namespace {

REGISTER_COMPONENT(ScreenTaskCell);
REGISTER_COMPONENT(UITaskChoiceCell);
REGISTER_COMPONENT(PosterCell);
constexpr float kDescriptionRoom = 15;  // Chinese characters

std::string TitleOf(PawnTask& task) {
  const std::string title = GText::GetLocalizeText(task.GetPawnTaskInfo()->_title);
  return task.CanBeFinshed() ? GText::GFormat("{0}<color=red>[完成待交付]</color>", {title}) : title;
}

// Names the person to visit once the task can be finished. If it has no such person, or
// PawnManager doesn't find them, the shortened description is used as for an unfinished task.
std::string NextStep(PawnTask& task) {
  if (task.CanBeFinshed() && !task.TargetPlayerNameId().empty())
    if (const Ref<PlayerState> target =
            PawnManager::instance->GetPlayerByPeopleNameId(task.TargetPlayerNameId()))
      return GText::GFormat("现在去找<color=yellow>{0}</color>吧", {target->PeopleName()});
  return Shorten(GText::GetLocalizeText(task.GetPawnTaskInfo()->_desc), kDescriptionRoom);
}

}  // namespace

void ScreenTaskCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(txt_title, txt_desc);
}

void ScreenTaskCell::SetPTask(std::shared_ptr<PawnTask> task) {
  _task = std::move(task);
  // A null task is stored, but the labels keep their texts.
  if (!_task) return;
  SetText(txt_title, TitleOf(*_task));
  SetText(txt_desc, NextStep(*_task));
}

void UITaskChoiceCell::SetPTask(std::shared_ptr<PawnTask> task) {
  _ptask = std::move(task);
  if (_ptask) SetText(txt_name, TitleOf(*_ptask));
}

void PosterCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  FIELDS(txt_title, txt_content, txt_sign, _hasLocalEdition, _localEditionList);
}

void PosterCell::Init() {
  if (!_hasLocalEdition) return;
  const auto language = static_cast<size_t>(ConfigManager::instance->TLanguage());
  // Shows one edition and hides the rest: language 1 of three shows the second object. A language
  // beyond the end of the list hides them all.
  for (size_t i = 0; i < _localEditionList.size(); ++i) SetShown(_localEditionList[i], i == language);
}

}  // namespace seaside
