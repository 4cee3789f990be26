#pragma once
#include "ui/widgets/TitleToggleCell.h"

#include <memory>
#include <vector>

namespace seaside {

class PawnTask;
class TownTask;

// A task at the edge of the screen: its name and the next step in a few words.
class ScreenTaskCell : public GButton {
 public:
  std::shared_ptr<PawnTask> PTask() const { return _task; }
  void SetPTask(std::shared_ptr<PawnTask> task);
  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<PawnTask> _task;
  Ref<Label> txt_title, txt_desc;
};

// A task in the list of tasks
class UITaskChoiceCell : public TitleToggleCell {
 public:
  std::shared_ptr<PawnTask> PTask() const { return _ptask; }
  void SetPTask(std::shared_ptr<PawnTask> task);

 private:
  std::shared_ptr<PawnTask> _ptask;
};

// A notice on the town's board. Some notices have a separate object for each language.
class PosterCell : public GButton {
 public:
  Ref<Label> txt_title, txt_content, txt_sign;

  void Init();
  std::shared_ptr<seaside::TownTask> TownTask() const { return _task; }
  void SetTownTask(std::shared_ptr<seaside::TownTask> task) { _task = std::move(task); }
  void Describe(Fields& fields) override;

 private:
  std::shared_ptr<seaside::TownTask> _task;
  bool _hasLocalEdition = false;
  std::vector<Ref<Object>> _localEditionList;  // the index is the language
};

}  // namespace seaside
