#pragma once
#include "world/objects/SceneInteractItem.h"

namespace seaside {

class TextRenderer;

struct LanternRiddleEntry {
  std::string id, riddle, answer, answerItemId;

  bool IsWhole() const;  // whether it has a question and at least one kind of answer
};

// A lantern with a riddle. The answer is an item.
class SII_LanternRiddle : public SceneInteractItem {
 public:
  const std::string& RiddleId() const { return _entry.id; }
  const std::string& GetRiddleText() const { return _entry.riddle; }
  const std::string& GetAnswerText() const { return _entry.answer; }
  const std::string& GetAnswerItemId() const { return _entry.answerItemId; }
  bool HasAssignedRiddle() const { return _entry.IsWhole(); }
  bool IsSolved() const { return _isSolved; }

  void SetRiddleData(const LanternRiddleEntry& entry) { ApplyArchivedRiddleState(entry, /*isSolved=*/false); }
  void SetRiddle(const std::string& riddle, const std::string& answer) {
    SetRiddleData({"", riddle, answer, ""});
  }
  void ApplyArchivedRiddleState(const LanternRiddleEntry& entry, bool isSolved);
  void MarkSolved();  // also saves the game

  // Arranges the text in columns, from right to left.
  static std::string ToTraditionalVertical(std::string_view text, int rowsPerColumn);
  std::string GetArchiveKey() const;
  void WriteRiddle(Json& record, const char* solvedKey) const;
  static LanternRiddleEntry ReadRiddle(const Json& record, const LanternRiddleEntry& otherwise);

  void OnSceneInteractItemSelected(Ref<PawnController> pawn, bool enableDirectInvokeOption) override;
  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void RefreshLanternText();

  LanternRiddleEntry _entry;
  bool _isSolved = false;
  Ref<TextRenderer> _riddleText;
  float _fullSize = 0;  // the size of the letters in the template
  bool _useTraditionalVertical = false;
  int _rowsPerColumn = 8;
  std::string _msgAlreadySolved = "该谜题已经答完了", _msgNoRiddle = "该灯笼尚未设置谜题";
};

}  // namespace seaside
