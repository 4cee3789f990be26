#pragma once
#include "core/save/ArchiveInterface.h"

#include <functional>
#include <string>
#include <vector>

namespace seaside {

// An event of the story. It happens when all its marks are set, and can repeat a given number of times.
class FateTrigger : public ArchiveInterface {
 public:
  using Marks = std::vector<std::string>;

  FateTrigger(std::string fateId, Marks needMarks, int lastCount)
      : _fateId(std::move(fateId)), _lastUseCount(lastCount), _needMarkList(std::move(needMarks)) {}

  std::string _fateId;
  int _lastUseCount;
  Marks _needMarkList;
  bool _consumeMark = false;  // playing it clears its marks

  const std::string& GetUniqueId() const { return _fateId; }
  virtual void PlayFateTriggerEffect() {}
  virtual bool CheckFateTrigger() const;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

// Shows the player's thoughts, and sets a mark when the page is closed.
class DialogFateTrigger : public FateTrigger {
 public:
  DialogFateTrigger(std::string fateId, Marks needMarks, std::string dialogId, std::string title,
                    std::string gen_mark, int lastCount)
      : FateTrigger(std::move(fateId), std::move(needMarks), lastCount),
        _dialogId(std::move(dialogId)),
        _dialogTitle(std::move(title)),
        _gen_mark(std::move(gen_mark)) {}

  void PlayFateTriggerEffect() override;
  Json ArchiveSave() override;

 private:
  std::string _dialogId, _dialogTitle, _gen_mark;
};

class DelegateFateTrigger : public FateTrigger {
 public:
  using FateFunc = std::function<void()>;

  DelegateFateTrigger(std::string fateId, Marks needMarks, FateFunc fatefunc, int lastCount)
      : FateTrigger(std::move(fateId), std::move(needMarks), lastCount), _fatefunc(std::move(fatefunc)) {}

  void PlayFateTriggerEffect() override { _fatefunc(); }

 private:
  FateFunc _fatefunc;
};

// A switch for a panel: the story turns it on, and the panel turns it off after reacting. It counts one more
// use than it has, so that it still exists when the panel looks for it.
class OnOffFateTrigger : public FateTrigger {
 public:
  OnOffFateTrigger(std::string fateId, Marks needMarks, int lastCount)
      : FateTrigger(std::move(fateId), std::move(needMarks), lastCount + 1) {
    _consumeMark = true;
  }

  bool _isOn = false;

  void PlayFateTriggerEffect() override { _isOn = true; }
  bool CheckFateTrigger() const override { return !_isOn && FateTrigger::CheckFateTrigger(); }
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
};

}  // namespace seaside
