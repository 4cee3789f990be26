/*
 * Runs the dialogue box as a queue with one open line. AddNewDownDialog queues a line, and
 * secondUpdate, run by the clock and after each addition, hands the front one to Show when
 * CanShowNext agrees. Show locks the player's input, OnFrame writes the text character by
 * character, and ShowWords brings up the answers once it is complete. Choose or OnBtnNext ends the
 * line through Hide, which releases the lock. _isShow and _isWhole carry the state between these
 * steps: no line, still writing, or complete and waiting.
 */
#include "ui/panels/hud/DownDialogPanel.h"

#include "characters/PawnManager.h"
#include "characters/state/PlayerState.h"
#include "core/GText.h"
#include "core/Game.h"
#include "core/time/ClockManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Picture.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "player/PlayerController.h"
#include "ui/CommonUIUtils.h"
#include "ui/MenuSide.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"
#include "ui/cells/CellList.h"
#include "ui/cells/PlainCells.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace seaside {

namespace {

REGISTER_COMPONENT(DownDialogPanel);

constexpr float kAnswersFadeSpeed = 10;
constexpr float kAboveBox = 208, kAboveName = 232;  // where the answers stand
constexpr float kSoundFade = 0.1f;                  // seconds
constexpr float kNextLine = 0.25f;                  // seconds in which a press still reads on
constexpr size_t kMostSeen = 8;                     // answers; more are scrolled to
constexpr const char* kFaces[] = {"", "_happy", "_shy", "_angry_0", "_angry_1"};  // by NearestEmojiType

// Hides the panels that the box would cover. Twice, because the box itself shows the whole display once more.
void HideBelowBox(bool isHidden) {
  for (const char* id : {UIPanelIndex::DownPropertyPanel, UIPanelIndex::MainScreenPeopleInteractPanel,
                         UIPanelIndex::CardComprehendPanel, UIPanelIndex::ItemPopPanel})
    for (int i = 0; i < 2; ++i) UIManager::instance->ChangeVisualHide(id, isHidden);
}

AnswerKind KindOfAnswer(const CommonOption& answer) { return KindOf(answer.optionName, answer.kind); }

// Writes the characters from `begin` to `end` with their tags, one pair of tags for each run that
// shares them. "<b>Hi</b>" with one character shown becomes "<b>H</b>" from the seen half and
// "<b><color=#00000000>i</color></b>" from the unseen half, so both halves are well formed on
// their own.
std::string Written(const std::vector<DownDialogPanel::DialogOneWord>& words, size_t begin, size_t end,
                    bool isSeen) {
  std::string text;
  while (begin < end) {
    const auto& tags = words[begin].tagList;
    for (const auto& tag : tags) text += tag->tag_begin;
    // Placed inside the text's own tags, so that it wins over a colour among them.
    if (!isSeen) text += "<color=#00000000>";
    // The lists hold pointers, so two separate tags with the same text still count as different
    // runs.
    for (; begin < end && words[begin].tagList == tags; ++begin) text += words[begin].txt;
    if (!isSeen) text += "</color>";
    // Closes in reverse order, innermost first.
    for (size_t i = tags.size(); i-- > 0;) text += tags[i]->tag_end;
  }
  return text;
}

}  // namespace

void DownDialogPanel::Init() {
  UIPanel::Init();
  btn_next->onClick.Add(this, [this] {
    // A click anywhere on a complete line with a single answer gives that answer.
    if (_isWhole && _thisDownlogSturct.options.size() == 1) return Choose(0);
    OnBtnNext();
  });
  btn_next_arrow->onClick.Add(this, [this] { OnBtnNext(); });
  // StopAudioSource fades the volume to 0, so the original is kept here for StartAudioSource to
  // restore.
  _audioVolumn = _audio->Volume();
  ClockManager::instance->R_Time().secondUpdate.Add(this, [this] { secondUpdate(); });
}

// The pause lasts as long as the box is open and is taken back in HidePanel. The input lock
// belongs to a single line instead, from Show to Hide.
void DownDialogPanel::ShowPanel() {
  UIPanel::ShowPanel();
  ClockManager::instance->AddPauseGame();
  UIManager::instance->VisualShowAllMainScreenPanels();
}

void DownDialogPanel::HidePanel() {
  UIPanel::HidePanel();
  ClockManager::instance->RemovePauseGame();
  UIManager::instance->VisualHideAllMainScreenPanels();
  // Cleared at once, so that a fade cut short by closing isn't seen at the next opening.
  _selectionGroup->SetAlpha(0);
}

// The queue

void DownDialogPanel::AddNewDownDialog(std::string_view name, std::string_view desc,
                                       const std::vector<CommonOption>& options, std::string_view id,
                                       bool forceshow, std::string_view player_name_id, DownLogFunc onShow,
                                       DownLogFunc onHide) {
  // Only waiting lines are compared. The line on screen has left the queue, so its id can be
  // queued again. A duplicate is dropped together with its callbacks.
  for (const DownDialogStruct& line : _allDownDialogList)
    if (line.id == id) return;
  _allDownDialogList.push_back({std::string(name), std::string(desc), std::string(id),
                                std::string(player_name_id), options, forceshow, std::move(onShow),
                                std::move(onHide)});
  // Tries at once, so a line can open within this call instead of at the next tick.
  secondUpdate();
}

// Only the front line is looked at, so a forced line still waits behind an unforced one.
bool DownDialogPanel::CanShowNext() const {
  if (_allDownDialogList.empty()) return false;
  const PlayerController& player = Hero();
  return _allDownDialogList.front().forceshow || (!player.LockPlayerInput() && !player.IsInEating() &&
                                                  !player.IsInReading() && !player.IsInPlayGuitar());
}

void DownDialogPanel::secondUpdate() {
  if (_isShow) return;
  if (CanShowNext()) {
    // Taken out of the queue before Show, whose onShow callback may add lines to the same queue.
    DownDialogStruct line = std::move(_allDownDialogList.front());
    _allDownDialogList.pop_front();
    Show(std::move(line));
  } else if (Host().IsActive()) {
    Close();  // the next line may wait for something that stops while the box is open
  }
}

// A line

void DownDialogPanel::Show(DownDialogStruct line) {
  // Set before anything else is called, so that a line added meanwhile finds the box taken and
  // waits.
  _isShow = true;
  _isWhole = false;
  _thisDownlogSturct = std::move(line);
  UIManager::instance->ShowPanel(UIPanelIndex::DownDialogPanel);
  Hero().AddLockPlayerInput();
  HideBelowBox(true);

  btn_next->Host().SetActive(true);
  btn_next_arrow->Host().SetActive(false);
  BeginKeys();
  _selectionGroup->SetTakesInput(false);
  ShowAnswerCells(0);
  // Must come before ShowWords, because it picks the label that the text is written to.
  ShowSpeaker();

  _thisDialogContentWordList = convertToWordList(GText::GetLocalizeText(_thisDownlogSturct.desc));
  _wordAccTime = 0;
  // Started before ShowWords, which stops the sound again if the text is complete at once, as an
  // empty one is.
  StartAudioSource();
  ShowWords(_immediatelyShowAllWords ? _thisDialogContentWordList.size() : 0);
  // The callback is copied out, so it stays alive even if the line it came from is replaced.
  if (const DownLogFunc call = _thisDownlogSturct.onShow)
    Guarded([&] { call(false); }, [&] { return Path(); });
}

void DownDialogPanel::ShowSpeaker() {
  const std::string& name = _thisDownlogSturct.name;
  txt_name->SetText(GText::GetLocalizeText(name));
  _name_container->SetActive(!name.empty());

  std::string face = _thisDownlogSturct.player_name_id;
  const Ref<PlayerState> speaker = PawnManager::instance->GetPlayerByPeopleNameId(face);
  // The suffix is the entry at the emoji's number: 2 appends "_shy". If there is no picture under
  // the full name, the line has no portrait at all, not the plain face.
  if (speaker && speaker->_useEmoji) face += kFaces[static_cast<int>(speaker->_nearestEmojiType)];
  // Portraits show everyday clothes.
  const bool hasHead =
      !face.empty() && Pictures::instance().Has(face) && !(speaker && speaker->IsInTempEquip());
  if (hasHead) img_head->SetSprite(face);
  img_head->Host().SetActive(hasHead);
  txt_desc_head->Host().SetActive(hasHead);
  txt_desc_no_head->Host().SetActive(!hasHead);
  this_txt_desc = hasHead ? txt_desc_head : txt_desc_no_head;
}

void DownDialogPanel::OnFrame() {
  // Real time, because the game is paused while the box is open.
  const float seconds = Time::instance().RealFrame();
  const float missing = (_selectionGroup->TakesInput() ? 1.f : 0.f) - _selectionGroup->Alpha();
  // Each frame closes a share of the gap: at 60 frames a second, 10 / 60 or a sixth of it. The
  // limit of 1 keeps a long frame from overshooting.
  if (std::abs(missing) > 0.01f)
    _selectionGroup->SetAlpha(_selectionGroup->Alpha() +
                              missing * std::min(1.f, kAnswersFadeSpeed * seconds));
  if (_isShow && _readsByItself) {
    if (_isWhole && !_thisDownlogSturct.options.empty())
      Choose(0);
    else
      OnBtnNext();
  }
  if (_isShow) CheckKeys();
  // Checked again, because the keys may just have ended the line or completed it.
  if (!_isShow || _isWhole) return;
  // Writes at most one character a frame. The remainder is kept: 0.03 seconds against 0.02 leave
  // 0.01 toward the next character.
  if (_wordAccTime > _timePreWord) {
    _wordAccTime -= _timePreWord;
    ShowWords(_dialogWordIndex + 1);
  }
  _wordAccTime += seconds;
}

// The unwritten words are there, but invisible, so that no word moves to another line later.
void DownDialogPanel::ShowWords(size_t count) {
  const std::vector<DialogOneWord>& words = _thisDialogContentWordList;
  _dialogWordIndex = std::min(count, words.size());
  this_txt_desc->SetText(Written(words, 0, _dialogWordIndex, /*isSeen=*/true) +
                         Written(words, _dialogWordIndex, words.size(), /*isSeen=*/false));
  if (_dialogWordIndex < words.size()) return;
  // Set before ShowOptions, since FirstSelected and Choose consider the answers only when this is
  // true.
  _isWhole = true;
  StopAudioSource();
  ShowOptions();
}

bool DownDialogPanel::IsWayOut(const CommonOption& option) {
  return !option.optionCallback || option.isWayOut;
}

// A single answer that costs nothing makes this false, and so does a line with fewer than two
// answers.
bool DownDialogPanel::IsCostly() const {
  const std::vector<CommonOption>& options = _thisDownlogSturct.options;
  return _isWhole && options.size() > 1 && std::ranges::all_of(options, [](const CommonOption& answer) {
           return KindOfAnswer(answer) == AnswerKind::Costly;
         });
}

// Space does what Return does; "Cancel" reads on, too, and takes the way out of a question. One that costs
// something is only framed by it first.
void DownDialogPanel::CheckKeys() {
  if (UIManager::instance->PanelWithKeys().Get() != this) return;
  const std::vector<CommonOption>& options = _thisDownlogSturct.options;
  // Searched from the back, so the last of several ways out is taken.
  const auto wayOut = std::find_if(options.rbegin(), options.rend(), IsWayOut);
  if (options.size() < 2 && wayOut == options.rend() && IsCancelled()) return btn_next->onClick();
  if (wayOut != options.rend() && IsCancelled()) {
    // Turns the reverse position into an index: the last of three answers gives 3 - 1 = 2.
    const size_t answer = static_cast<size_t>(options.rend() - wayOut) - 1;
    const bool isCostly = KindOfAnswer(*wayOut) == AnswerKind::Costly;
    // A costly way out takes up to three presses: one completes the text, one frames the answer
    // and one takes it.
    if (isCostly && !_isWhole) return OnBtnNext();
    const Ref<Object> cell = _isWhole ? _optionList[answer]->Host() : Ref<Object>();
    if (isCostly && Ui::instance().Selected() != cell) return Ui::instance().Select(cell);
    // Choose refuses an unfinished line, so the text is completed first. A way out that costs
    // nothing therefore works while the line is still being written.
    ShowWords(_thisDialogContentWordList.size());
    return Choose(answer);
  }
  const Ref<Object> framed = Input::instance().IsAxisDown("ReadOn") ? Ui::instance().Selected() : nullptr;
  if (framed && framed->IsActive()) framed->Get<GButton>()->OnSubmit();
}

void DownDialogPanel::OnBtnNext() {
  if (!_isShow) return;
  if (!_isWhole) return ShowWords(_thisDialogContentWordList.size());
  PlaySound("select", 0.4f);
  // A line with answers stays open here; only Choose ends it.
  if (_thisDownlogSturct.options.empty()) Hide(false);
}

void DownDialogPanel::ShowOptions() {
  const std::vector<CommonOption>& options = _thisDownlogSturct.options;
  btn_next_arrow->Host().SetActive(options.empty());
  if (options.empty()) return;
  btn_next->Host().SetActive(options.size() == 1);  // any click gives the only answer
  ShowAnswerCells(options.size());
  for (size_t i = 0; i < options.size(); ++i)
    _optionList[i]->txt_content->SetText(GText::GetLocalizeText(options[i].optionName));
  // Three answers give the base height plus two cells. Twelve give the base plus seven, and the
  // rest are scrolled to.
  const size_t seen = std::min(options.size(), kMostSeen);
  Rect& column = *Rect::Of(_selectionGroup->Host());
  column.SetSize({column.Size().x,
                  _selectionGroupBaseHeight + _selectionGroupPreCellHeight * static_cast<float>(seen - 1)});
  _answers->ScrollTo({});
  // Starts from the normal place each time, because the steps below may have moved the column for
  // an earlier line.
  column.SetAnchoredPosition({0, kAboveBox});
  KeepMenuOffTalkers(column,
                     PawnManager::instance->GetPlayerByPeopleNameId(_thisDownlogSturct.player_name_id));
  // Raises the column only if it would cover the name, and keeps the sideways position it has just
  // been given.
  if (_name_container->IsActive() && Rect::Of(*_name_container)->World().Overlaps(column.World()))
    column.SetAnchoredPosition({column.AnchoredPosition().x, kAboveName});
  _selectionGroup->SetTakesInput(true);
  BeginKeys();
  if (options.size() > 1) Input::instance().Rest(kNextLine);  // a single one only reads on
}

Ref<Object> DownDialogPanel::FirstSelected() const {
  const std::vector<CommonOption>& options = _thisDownlogSturct.options;
  if (!_isWhole || options.empty()) return btn_next->Host();
  // The lowest AnswerKind wins, and the first answer among equals, so the order of that enum
  // decides where a question opens.
  const auto first = std::ranges::min_element(options, {}, KindOfAnswer);
  return _optionList[static_cast<size_t>(first - options.begin())]->Host();
}

void DownDialogPanel::ShowAnswerCells(size_t count) {
  ShowCells(_optionList, count, "answer", _answers->Content(), [this](Ref<ScreenSelectionCell> cell) {
    // Relies on the new cell being in the list already. Its index then stays the same while it is
    // reused for other lines.
    const size_t option = _optionList.size() - 1;
    cell->Host().SetName("option_" + std::to_string(option));
    cell->onClick.Add(this, [this, option] { Choose(option); });
  });
}

void DownDialogPanel::Choose(size_t option) {
  if (!_isShow || !_isWhole || option >= _thisDownlogSturct.options.size()) return;
  _isWhole = false;  // ignores further answers
  if (const CommonVoidCallBack call = _thisDownlogSturct.options[option].optionCallback)
    Guarded(call, [&] { return Path(); });
  // Runs after the callback, so lines added by the answer wait in the queue, and Hide can keep the
  // box open for them.
  Hide(true);
}

void DownDialogPanel::Hide(bool isOptionHide) {
  _isShow = false;
  CommonUIUtils::UnSelectAllBtns();
  // Released before CanShowNext is asked, because the lock would hold back any unforced line.
  Hero().RemoveLockPlayerInput();
  HideBelowBox(false);
  _selectionGroup->SetTakesInput(false);
  StopAudioSource();
  // If another line is ready, the box stays open, and the next secondUpdate fills it.
  if (!CanShowNext()) Close();
  // Emptied before the call, so it runs once. It comes last because it may add a line that opens
  // at once and replaces this one.
  if (const DownLogFunc call = std::exchange(_thisDownlogSturct.onHide, nullptr))
    Guarded([&] { call(isOptionHide); }, [&] { return Path(); });
}

// Its text

std::vector<DownDialogPanel::DialogOneWord> DownDialogPanel::convertToWordList(std::string_view text) {
  std::vector<DialogOneWord> words;
  std::vector<std::shared_ptr<DialogWorldTag>> open;
  while (!text.empty()) {
    const size_t end = text.find('>');
    // Only these tags count as markup. Any other "<", or a tag without its ">", is written as
    // plain text.
    const bool isTag = text.starts_with("</") || text.starts_with("<b>") || text.starts_with("<color=");
    if (!isTag || end == std::string_view::npos) {
      words.push_back({FirstCharacters(text, 1), open});
      // A character can take several bytes, so exactly the length just stored is removed.
      text.remove_prefix(words.back().txt.size());
      continue;
    }
    const std::string tag(text.substr(0, end + 1));
    text.remove_prefix(end + 1);
    if (tag[1] != '/') {
      open.push_back(std::make_shared<DialogWorldTag>(DialogWorldTag{tag, ""}));
    } else if (!open.empty()) {
      // Closes the innermost open tag, whatever its name. The tag is shared, so the characters
      // already stored receive its end, too. A closing tag with nothing open is dropped.
      open.back()->tag_end = tag;
      open.pop_back();
    }
  }
  return words;
}

// The sound of writing

void DownDialogPanel::StartAudioSource() {
  // A fade still running from the last line would otherwise silence this one.
  _audio_sequence.Kill();
  _audio->SetVolume(_audioVolumn);
  _audio->Play();
}

void DownDialogPanel::StopAudioSource() {
  _audio_sequence.Kill();
  _audio_sequence = Sequence();
  // In real time, because the game is paused while the box is open.
  _audio_sequence.InRealTime()
      .Tween(
          _audio, 0.f, kSoundFade, [audio = _audio] { return audio->Volume(); },
          [audio = _audio](float volume) { audio->SetVolume(volume); })
      .Call(_audio, [audio = _audio] { audio->Stop(); });
}

void DownDialogPanel::Describe(Fields& fields) {
  UIPanel::Describe(fields);
  FIELDS(btn_next, btn_next_arrow, txt_desc_no_head, txt_desc_head, _name_container, txt_name, img_head,
         _selectionGroup);
  fields("answers", _answers);
  FIELDS(_selectionGroupBaseHeight, _selectionGroupPreCellHeight, _timePreWord, _immediatelyShowAllWords,
         _readsByItself, _audio);
  fields.Read("IsShow", [this] { return _isShow; });
  fields.Read("IsWhole", [this] { return _isWhole; });
  // This is the line before translation, with its markup, and it is empty between lines.
  fields.Read("Text", [this] { return _isShow ? _thisDownlogSturct.desc : std::string(); });
}

}  // namespace seaside
