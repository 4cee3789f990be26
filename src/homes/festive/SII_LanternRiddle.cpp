/*
 * A lantern that shows its riddle, or the answer once it is solved, and opens the panel for
 * solving it. Loading, solving and a change of language all end in RefreshLanternText, which
 * chooses the text, sets it in columns or lines and shrinks it to fit the paper. WriteRiddle and
 * ReadRiddle serve two saves: the lantern's own record and the list of
 * LanternRiddleArchiveManager.
 */
#include "homes/festive/SII_LanternRiddle.h"

#include "core/ConfigManager.h"
#include "core/GText.h"
#include "core/save/ArchiveManager.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Picture.h"
#include "engine/draw/TextRenderer.h"
#include "engine/scene/Fields.h"
#include "engine/text/TextLayout.h"
#include "homes/Uses.h"
#include "homes/festive/LanternRiddleConfigManager.h"
#include "homes/panels/FestivalPanels.h"
#include "tables/ItemConfig.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "world/BaseScene.h"

#include <algorithm>

namespace seaside {

namespace {
REGISTER_COMPONENT(SII_LanternRiddle);
// The width of the paper, in letters of the full size.
constexpr float kColumns = 5.6f;  // on the paper of a lantern
// Shrinking stops here, even if the text is still too large.
constexpr float kLeastSize = 6;
constexpr size_t kLongestColumn = 8;

// Each phrase begins a column of its own, without its comma, and the columns stand apart.
std::string InColumns(std::string_view text) {
  // Starts with one empty phrase so that back() is valid. Marks in a row add no further phrase,
  // and an empty one left by a mark at the end is padded to nothing. `longest` starts at 1, which
  // keeps `parts` and `rows` from being 0 as divisors.
  std::vector<std::u32string> phrases(1);
  size_t longest = 1;
  for (const char32_t letter : ToUtf32(text)) {
    if (std::u32string_view(U"，。、；：？！…").find(letter) == std::u32string_view::npos)
      longest = std::max(longest, (phrases.back() += letter).size());
    else if (!phrases.back().empty())
      phrases.emplace_back();
  }
  // Long phrases are split evenly: 10 letters give 2 parts and 5 rows, not a column of 8 and one
  // of 2.
  const size_t parts = (longest + kLongestColumn - 1) / kLongestColumn;
  const size_t rows = (longest + parts - 1) / parts;
  std::u32string padded, spaced;
  for (std::u32string& phrase : phrases) {
    // Fills the last column of the phrase with wide spaces, so that the next phrase starts at the
    // top of its own. With 5 rows, 7 letters become 10. ToTraditionalVertical must cut at the same
    // number of rows.
    phrase.resize((phrase.size() + rows - 1) / rows * rows, U'\u3000');
    padded += phrase;
  }
  const std::string columns =
      SII_LanternRiddle::ToTraditionalVertical(ToUtf8(padded), static_cast<int>(rows));
  for (const char32_t letter : ToUtf32(columns)) {
    if (letter != U'\n' && !spaced.empty() && spaced.back() != U'\n') spaced += U"  ";
    spaced += letter;
  }
  return ToUtf8(spaced);
}

// At the text's size, in pixels.
float WidestWord(const std::string& text, const TextStyle& style) {
  // With each space turned into a line break, the widest line is the widest word.
  TextLayout words;
  words.Set(ReplaceAll(text, " ", "\n"), style);
  return words.Size().x;
}
}  // namespace

bool LanternRiddleEntry::IsWhole() const {
  return !Trim(riddle).empty() && (!Trim(answer).empty() || !Trim(answerItemId).empty());
}

void SII_LanternRiddle::InitFunc() {
  SceneInteractItem::InitFunc();
  RefreshLanternText();
  GText::onLanguageChanged.Add(this, [this] { RefreshLanternText(); });
}

void SII_LanternRiddle::ApplyArchivedRiddleState(const LanternRiddleEntry& entry, bool isSolved) {
  // The answers are trimmed, while the id and the riddle stay as they came.
  _entry = {entry.id, entry.riddle, std::string(Trim(entry.answer)), std::string(Trim(entry.answerItemId))};
  _isSolved = isSolved;
  RefreshLanternText();
}

void SII_LanternRiddle::MarkSolved() {
  // Must be set before the refresh, which reads it to choose between riddle and answer.
  _isSolved = true;
  RefreshLanternText();
  ArchiveManager::instance->HourCache();
}

void SII_LanternRiddle::RefreshLanternText() {
  if (!_riddleText) return;
  const LanguageType language = ConfigManager::instance->TLanguage();
  const bool isChinese = language == LanguageType::Chinese_ || language == LanguageType::Traditional_Chinese_;
  // A solved lantern goes on showing its riddle if there is no item for its answer.
  const ItemConfig* answer = _isSolved ? ItemConfig::GetData(_entry.answerItemId) : nullptr;
  std::string text = answer ? GText::GFormat("谜底是{0}", {GText::GetLocalizeText(answer->textName)})
                            : GText::GetLocalizeText(_entry.riddle);
  TextStyle style = _riddleText->Style();
  // Remembers the size before the first shrinking. Each refresh starts from it again, else a short
  // text after a long one would stay small.
  if (_fullSize == 0) _fullSize = style.size;
  style.size = _fullSize;
  const bool inColumns = _useTraditionalVertical && isChinese;
  // Other languages are written in lines, as large as the space of the columns allows.
  const Vec2 room = Vec2(kColumns, static_cast<float>(_rowsPerColumn) * style.lineSpacing) *
                    (_fullSize / Picture::kPixelsPerUnit);
  const bool hasWords = language == LanguageType::English_ || language == LanguageType::Koeran_;
  if (answer && hasWords) std::ranges::replace(text, ' ', '\n');  // no word is cut in two
  // Shrinks the text until its widest word fits. At a full size of 20 the paper is 112 wide, so a
  // word of 224 halves the size to 10. An empty text has width 0 and keeps its size, as the factor
  // is at most 1.
  if (hasWords)
    style.size = std::floor(style.size * std::min(1.f, kColumns * _fullSize / WidestWord(text, style)));
  _riddleText->SetStyle(style);
  // Columns, and answers with one word per line, bring their own line breaks and get width 0
  // instead of the paper's.
  _riddleText->SetWidth(inColumns || (answer && hasWords) ? 0 : room.x);
  _riddleText->SetText(inColumns ? InColumns(text) : text);
  // The height counts for every text. The width is checked for answers and columns; other text was
  // given the width of the paper above.
  const auto isTooLarge = [&] {
    const Vec2 size = _riddleText->Size();
    return size.y > room.y || ((answer || inColumns) && size.x > room.x);
  };
  while (isTooLarge() && style.size > kLeastSize) {
    --style.size;
    _riddleText->SetStyle(style);
  }
}

// Columns run from right to left, so each output line takes one letter from every column, the last
// column first. "ABCDE" with 2 rows makes the columns AB, CD and E with a wide space, and the
// lines "ECA" and wide space, "DB". Line breaks in the input are dropped, and a row count below 1
// becomes 8.
std::string SII_LanternRiddle::ToTraditionalVertical(std::string_view text, int rowsPerColumn) {
  std::u32string letters = ToUtf32(text), lines;
  std::erase_if(letters, [](char32_t letter) { return letter == U'\r' || letter == U'\n'; });
  if (letters.empty()) return "";
  const size_t rows = rowsPerColumn >= 1 ? static_cast<size_t>(rowsPerColumn) : 8;
  const size_t columns = (letters.size() + rows - 1) / rows;
  letters.resize(columns * rows, U'\u3000');
  for (size_t row = 0; row < rows; ++row) {
    if (row > 0) lines += U'\n';
    // The index is unsigned, so it is tested before it is lowered; a test for 0 or more would
    // never end.
    for (size_t column = columns; column-- > 0;) lines += letters[column * rows + row];
  }
  return ToUtf8(lines);
}

void SII_LanternRiddle::OnSceneInteractItemSelected(Ref<PawnController>, bool) {
  // A lantern that is still empty gets its riddle on first use. This must come before the panel
  // reads the entry.
  if (!LanternRiddleConfigManager::TryAssignRiddleIfMissing(this))
    return CommonUIUtils::AddQuickMsg(_msgNoRiddle);
  if (_isSolved) return CommonUIUtils::AddQuickMsg(_msgAlreadySolved);
  const auto panel = UIManager::instance->GetPanel<LanternRiddlePanel>();
  if (!panel) return CommonUIUtils::AddQuickMsg("未找到灯谜面板");
  panel->SetRiddle(this, _entry.riddle, _entry.answerItemId);
  UIManager::instance->ShowPanel(UIPanelIndex::LanternRiddlePanel);
}

// Saving

std::string SII_LanternRiddle::GetArchiveKey() const {
  // Without an id, the key is made of scene, name and position in tenths: x = 3.14 gives 31.
  // Moving or renaming such a lantern cuts it off from its saved state, and two of the same name
  // at the same rounded place share a key.
  if (!Trim(OfflineUUID()).empty()) return OfflineUUID();
  const Ref<BaseScene> scene = Host().GetAbove<BaseScene>();
  const Vec3 at = Host().Position();
  return Format("{0}_{1}_{2}_{3}", {scene ? scene->SceneId() : "no_scene", Host().Name(),
                                    RoundHalfEven(at.x * 10), RoundHalfEven(at.y * 10)});
}

// The caller names the key for the solved flag, as the two saves differ: "solved" in the manager's
// list, "riddle_solved" in the lantern's own record.
void SII_LanternRiddle::WriteRiddle(Json& record, const char* solvedKey) const {
  record["riddle_id"] = _entry.id;
  record["riddle"] = _entry.riddle;
  record["answer"] = _entry.answer;
  record["answer_item_id"] = _entry.answerItemId;
  record[solvedKey] = _isSolved;
}

LanternRiddleEntry SII_LanternRiddle::ReadRiddle(const Json& record, const LanternRiddleEntry& otherwise) {
  return {record.Get("riddle_id", otherwise.id.c_str()), record.Get("riddle", otherwise.riddle.c_str()),
          record.Get("answer", otherwise.answer.c_str()),
          record.Get("answer_item_id", otherwise.answerItemId.c_str())};
}

Json SII_LanternRiddle::ArchiveSave() {
  Json record = SceneInteractItem::ArchiveSave();
  WriteRiddle(record, "riddle_solved");
  return record;
}

void SII_LanternRiddle::ArchiveLoad(const Json& json) {
  SceneInteractItem::ArchiveLoad(json);
  // The present entry and flag are the fallback, so a record without these keys leaves the riddle
  // in place.
  ApplyArchivedRiddleState(ReadRiddle(json, _entry), json.Get("riddle_solved", _isSolved));
}

void SII_LanternRiddle::Describe(Fields& fields) {
  SceneInteractItem::Describe(fields);
  // The parts of the entry are described one by one under these names, which are independent of
  // how the struct calls them.
  fields("_riddleId", _entry.id);
  fields("_riddle", _entry.riddle);
  fields("_answer", _entry.answer);
  fields("_answerItemId", _entry.answerItemId);
  FIELDS(_isSolved, _riddleText, _useTraditionalVertical, _rowsPerColumn, _msgAlreadySolved, _msgNoRiddle);
}

}  // namespace seaside
