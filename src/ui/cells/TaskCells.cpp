#include "ui/cells/TaskCells.h"

#include "characters/PawnManager.h"
#include "core/ConfigManager.h"
#include "core/GText.h"
#include "engine/scene/Fields.h"
#include "tasks/PawnTask.h"
#include "ui/cells/CellParts.h"

namespace seaside {

namespace {

const ComponentType types[] = {ComponentType::Of<ScreenTaskCell>("ScreenTaskCell"),
                               ComponentType::Of<UITaskChoiceCell>("UITaskChoiceCell"),
                               ComponentType::Of<PosterCell>("PosterCell")};
constexpr float kRoom = 15;  // Chinese characters; other letters are half as wide

// Tags are kept whole: one that is cut would be read.
std::string Shorten(const std::string& text) {
  const std::u32string letters = ToUtf32(text);
  float room = kRoom;
  for (size_t i = 0; i < letters.size(); ++i) {
    if (const size_t end = letters[i] == U'<' ? letters.find(U'>', i) : letters.npos; end != letters.npos) {
      i = end;
      continue;
    }
    room -= letters[i] < 0x1100 ? 0.5f : 1;
    if (room < 0) return ToUtf8(letters.substr(0, i)) + "...";
  }
  return text;
}

std::string TitleOf(PawnTask& task) {
  const std::string title = GText::GetLocalizeText(task.GetPawnTaskInfo()->_title);
  return task.CanBeFinshed() ? GText::GFormat("{0}<color=red>[完成待交付]</color>", {title}) : title;
}

std::string NextStep(PawnTask& task) {
  if (task.CanBeFinshed() && !task.TargetPlayerNameId().empty())
    if (const Ref<PlayerState> target =
            PawnManager::instance->GetPlayerByPeopleNameId(task.TargetPlayerNameId()))
      return GText::GFormat("现在去找<color=yellow>{0}</color>吧", {target->PeopleName()});
  return Shorten(GText::GetLocalizeText(task.GetPawnTaskInfo()->_desc));
}

}  // namespace

void ScreenTaskCell::Describe(Fields& fields) {
  GButton::Describe(fields);
  fields("txt_title", txt_title);
  fields("txt_desc", txt_desc);
}

void ScreenTaskCell::SetPTask(std::shared_ptr<PawnTask> task) {
  _task = std::move(task);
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
  fields("txt_title", txt_title);
  fields("txt_content", txt_content);
  fields("txt_sign", txt_sign);
  fields("_hasLocalEdition", _hasLocalEdition);
  fields("_localEditionList", _localEditionList);
}

void PosterCell::Init() {
  if (!_hasLocalEdition) return;
  const auto language = static_cast<size_t>(ConfigManager::instance->TLanguage());
  for (size_t i = 0; i < _localEditionList.size(); ++i) SetShown(_localEditionList[i], i == language);
}

}  // namespace seaside
