/*
 * Takes a piece of music from its sheet to the result. BeginPlay copies the track and requests the
 * sound, OnLoaded starts it and opens the panel, and OnFrame advances the song's clock until the
 * music runs out. Meanwhile the panel fetches beats with GetCreatePoint and reports hits and
 * mistakes, which change the combo and pause or resume the music. EndPlay undoes the changes to
 * the screen and the hero at any stage, even while the sound is loading.
 */
#include "minigames/GuitarPlayManager.h"

#include "characters/PawnManager.h"
#include "core/GText.h"
#include "core/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Log.h"
#include "engine/scene/Fields.h"
#include "engine/time/Time.h"
#include "engine/ui/Rect.h"
#include "items/bags/BegItem.h"
#include "player/input/PhoneTouchManager.h"
#include "ui/CommonUIUtils.h"
#include "ui/UIManager.h"
#include "ui/UIPanelIndex.h"

#include <algorithm>

namespace seaside {

REGISTER_COMPONENT(GuitarPlayManager);

void ClearScreenForMusic(bool clears) {
  for (const char* id :
       {"DownPropertyPanel", "MainScreenInteractPanel", "RightDownPopPanel", "MainScreenTaskPanel",
        "MainScreenPeopleInteractPanel", "HandItemOptionPanel", "ClockPanel"})
    UIManager::instance->ChangeVisualHide(id, clears);
  PhoneTouchManager::instance->SetIsShow(!clears);
  // What the music teaches is shown below its panel.
  constexpr float kDepth = 150;
  Rect& bars =
      *Rect::Of(*UIManager::instance->GetPanel(UIPanelIndex::SkillAddExpPanel)->Host().FindBelow("bars"));
  // The shift is relative: true lowers the bars by 150 and false raises them by 150. Calls must
  // alternate, because two with true would leave the bars 300 lower.
  bars.SetAnchoredPosition(bars.AnchoredPosition() - Vec2(0, clears ? kDepth : -kDepth));
}

void GuitarTrackConfig::Describe(Fields& fields) {
  FIELDS(_music_id, _total_seconds, _point_time_list, _point_idx_list);
}

void GuitarPlayManager::BeginPlay(const std::shared_ptr<BegItem>& score) {
  if (_isInPlay) return;
  const GuitarTrackConfig* track = _guitarTrackConfigDict.Find(score->itemId);
  // This comes before any state changes, so an item without a track leaves the screen and the last
  // results untouched.
  if (!track) return Log::Warning("nothing can be played from \"" + score->itemId + "\"");
  _setGuitarTrackConfig = *track;
  _isInPlay = true;
  _isInErrorPause = _hasBeginPlay = false;
  _thisTargetVolumn = 1;
  _nextPoint = 0;
  _comboNum = _hits = _bestCombo = 0;
  _accPlaySeconds = 0;
  // Until OnLoaded has run, _hasBeginPlay stays false. OnFrame then does not take the silence for
  // the end of the music.
  _music_handle = Sounds::instance().Load(score->itemId, [this](const auto& clip) { OnLoaded(clip); });
  ClearScreenForMusic(true);
}

void GuitarPlayManager::OnLoaded(const std::shared_ptr<const Sound>& clip) {
  _audio->SetClip(clip);
  _audio->Play();
  UIManager::instance->ShowPanel(UIPanelIndex::GuitarPlayPanel);
  Hero().SetIsInPlayGuitar(true);
  Hero().SetSecondPState(SecondPawnState::Guitar);
  _hasBeginPlay = true;
}

void GuitarPlayManager::EndPlay() {
  if (!_isInPlay) return;
  // Cleared first, so that a further call during the cleanup returns at once.
  _isInPlay = false;
  _music_handle = nullptr;
  // A pause still waiting after a mistake must not reach the source later.
  _pauseWait.Kill();
  _audio->Stop();
  // The panel was opened only if the sound had arrived.
  if (_hasBeginPlay) UIManager::instance->HidePanel(UIPanelIndex::GuitarPlayPanel);
  Hero().SetIsInPlayGuitar(false);
  Hero().SetSecondPState(SecondPawnState::None);
  ClearScreenForMusic(false);
  CommonUIUtils::PlayBlack(0.3f, 0.05f, 0.2f);
}

void GuitarPlayManager::OnFrame() {
  if (!_isInPlay) return;
  const float seconds = Time::instance().Frame();
  _audio->SetVolume(Approach(_audio->Volume(), _thisTargetVolumn, seconds * 10));
  if (!_hasBeginPlay) return;
  // The clock runs only while there is music, so a pause after a mistake holds back the coming
  // beats too. Silence without such a pause means that the piece is over.
  if (_audio->IsPlaying()) {
    _accPlaySeconds += seconds;
  } else if (!_isInErrorPause) {
    EndPlay();
    // Only a piece played to its end gets a result; leaving early goes through EndPlay alone.
    ShowResult();
  }
}

void GuitarPlayManager::ShowResult() const {
  const auto row = [](const char* name, int number) {
    return "\n" + GText::GetLocalizeText(name) + "  <b>" + std::to_string(number) + "</b>";
  };
  CommonUIUtils::ShowInfoConfirmPanel("<b>" + GText::GetLocalizeText("一曲终了") + "</b>" +
                                      row("完成次数", _hits) + row("最高连击", _bestCombo));
  PlaySound("new_item", 0.8f);
}

int GuitarPlayManager::GetCreatePoint(float offset) {
  const std::vector<float>& times = _setGuitarTrackConfig._point_time_list;
  // With a beat at 10 seconds and an offset of 2, the lane is returned once the clock has passed
  // 8. After the last beat the answer stays -1.
  if (_nextPoint >= times.size() || _accPlaySeconds <= times[_nextPoint] - offset) return -1;
  // Moving on here gives out each beat once, and one call returns at most one. The index list
  // needs an entry for each time, or at() throws.
  return _setGuitarTrackConfig._point_idx_list.at(_nextPoint++);
}

void GuitarPlayManager::OnInvokeSuccessRemovePoint() {
  ++_hits;
  // The combo is raised before the comparison, so this hit counts: with both at 4, both become 5.
  _bestCombo = std::max(_bestCombo, ++_comboNum);
}

void GuitarPlayManager::OnInvokeErrorPause() {
  _comboNum = 0;
  _isInErrorPause = true;
  _thisTargetVolumn = 0;
  // The source plays on for half a second so that OnFrame can fade the volume towards 0 before the
  // pause.
  _pauseWait = Sequence().Wait(0.5f).Call(this, [this] { _audio->Pause(); });
  Hero().SetSecondPState(SecondPawnState::None);
}

void GuitarPlayManager::OnInvokeErrorResume() {
  _isInErrorPause = false;
  _audio->Resume();
  _thisTargetVolumn = 1;
  Hero().SetSecondPState(SecondPawnState::Guitar);
}

void GuitarPlayManager::Describe(Fields& fields) {
  FIELDS(_guitarTrackConfigDict, _audio);
  fields.Read("IsInPlay", [this] { return _isInPlay; });
  fields.Read("ComboNum", [this] { return _comboNum; });
}

}  // namespace seaside
