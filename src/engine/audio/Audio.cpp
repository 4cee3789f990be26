/*
 * Keeps a clock for each playing sound and lets the voices of the device follow it. Start adds an
 * entry, and RunFrame moves its clock on, wraps loops and drops what has ended. Only then, and
 * only if there is an open device, does Hear decide which entries get a voice. Without a device
 * sounds therefore still end on time, but nothing is heard.
 */
#include "engine/audio/Audio.h"

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Playing.h"
#include "engine/audio/Score.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>

namespace seaside {

namespace {

constexpr double kRounding = 1e-4;  // seconds; a sum of frame times can be this much too small
constexpr double kLate = 1;         // seconds; a sound that begins later than this skips its beginning
constexpr double kAstray = 1.5;     // seconds of difference between game and device before a piece is moved
constexpr size_t kHeard = AudioDevice::kVoices - 6;  // the other voices are for sounds that fade out
constexpr float kSilent = 0.001f;

// Just clips loop here; for other sounds the setting of the source isn't asked.
bool Loops(const Playing& playing) { return playing.isClip && playing.source->IsLooping(); }

}  // namespace

struct Audio::State {
  std::vector<std::shared_ptr<Playing>> playing;  // oldest first
  std::unique_ptr<AudioDevice> device;
  float music = 1, sounds = 1;
  bool isReady = false;  // the device is open

  // Takes the voice but keeps the entry, whose clock can go on, so that Hear can give it a new
  // voice later.
  void Silence(Playing& playing) {
    if (playing.voice >= 0) device->Stop(playing.voice);
    playing.voice = -1;
  }
};

Audio::Audio(bool silent) : _state(std::make_shared<State>()) {
  if (!silent) _state->device = std::make_unique<AudioDevice>();
}

Audio::~Audio() = default;

void Audio::SetVolumes(float music, float sounds) {
  _state->music = music;
  _state->sounds = sounds;
}

float Audio::VolumeOf(const AudioSource& source) const {
  return source.Volume() * (source.IsMusic() ? _state->music : _state->sounds);
}

float Audio::VolumeOf(const Playing& playing) const { return playing.volume * VolumeOf(*playing.source); }

void Audio::SetPaused(bool isPaused) {
  if (_state->isReady) _state->device->SetPaused(isPaused);
}

void Audio::Prepare(const std::shared_ptr<const Sound>& sound, Owner owner, std::function<void()> done) {
  // Until the device is ready there is nothing to measure, but the task and `done` are still
  // handed over.
  const auto measure = [heard = _state->isReady ? sound : nullptr] {
    if (heard) heard->score->Level();
  };
  Tasks::instance().Run(std::move(owner), measure, std::move(done));
}

std::shared_ptr<Playing> Audio::Start(const AudioSource& source, std::shared_ptr<const Sound> sound,
                                      float volume) {
  auto playing = std::make_shared<Playing>(Playing{&source, std::move(sound), volume});
  playing->bornInFrame = Time::instance().FrameCount();
  _state->playing.push_back(playing);
  return playing;
}

// Entries hold a plain pointer to their source and RunFrame reads through it, so a source has to
// stop them before it goes away.
void Audio::Stop(const AudioSource& source, const Playing* only) {
  std::erase_if(_state->playing, [&](const std::shared_ptr<Playing>& playing) {
    if (playing->source != &source || (only && playing.get() != only)) return false;
    playing->hasEnded = true;
    _state->Silence(*playing);
    return true;
  });
}

void Audio::RunFrame() {
  const Time& time = Time::instance();
  for (const std::shared_ptr<Playing>& playing : _state->playing) {
    if (playing->isPaused || playing->bornInFrame == time.FrameCount())
      continue;  // it began after this frame's time
    playing->seconds += time.RealFrame();
    const double length = playing->sound->Seconds();
    // A sound of 1 s whose frames add up to 0.99995 ends now and not a frame later.
    if (playing->seconds + kRounding < length) continue;
    if (Loops(*playing)) {
      // Keeps the overshoot: 2.05 s in a loop of 2 s goes on at 0.05. A length of 0 would make
      // fmod return NaN.
      playing->seconds = length > 0 ? std::fmod(playing->seconds, length) : 0;
    } else {
      playing->hasEnded = true;
      if (playing->voice >= 0) _state->device->Release(playing->voice);
    }
  }
  std::erase_if(_state->playing, [](const auto& playing) { return playing->hasEnded; });
  if (_state->device && _state->device->IsOpen()) Hear();
}

bool Audio::IsHeard(const Playing& playing) const {
  return playing.voice >= 0 && _state->device->IsHeard(playing.voice);
}

void Audio::Hear() {
  State& state = *_state;
  if (!state.isReady) {
    // Set before the loop, because Prepare measures nothing while it is false.
    state.isReady = true;
    // Measures the loudness of short sounds before they are needed.
    for (const std::string& id : Sounds::instance().Ids())
      if (const auto sound = Sounds::instance().Get(id); sound->Seconds() < Score::kLong)
        Prepare(sound, Owner(), nullptr);
  }

  std::vector<Playing*> heard;
  // Paused and inaudible sounds give up their voice. The clock of a quiet one runs on, so it comes
  // back at the right place.
  for (const std::shared_ptr<Playing>& playing : state.playing) {
    if (!playing->isPaused && VolumeOf(*playing) > kSilent)
      heard.push_back(playing.get());
    else
      state.Silence(*playing);
  }
  if (heard.size() > kHeard) {  // keeps the loudest, and of equal ones the newest
    // The list is oldest first; reversed, it has the newest in front, and the stable sort keeps
    // that order among equals.
    std::reverse(heard.begin(), heard.end());
    std::stable_sort(heard.begin(), heard.end(),
                     [this](const Playing* a, const Playing* b) { return VolumeOf(*a) > VolumeOf(*b); });
    // Frees these voices before the loop below asks for new ones.
    for (size_t i = kHeard; i < heard.size(); ++i) state.Silence(*heard[i]);
    heard.resize(kHeard);
  }

  for (Playing* playing : heard) {
    const bool loops = Loops(*playing);
    if (playing->voice >= 0) {
      state.device->Set(playing->voice, VolumeOf(*playing), loops);
      // A clip that strayed too far loses its voice here and gets one at the right place in the
      // next frame.
      if (!loops && playing->isClip &&
          std::abs(state.device->Seconds(playing->voice) - playing->seconds) > kAstray)
        state.Silence(*playing);
    } else {
      // A first start 0.4 s late still plays from 0, and one 1.3 s late from 1.3. The lag this
      // allows is below kAstray, so it alone doesn't get the clip moved.
      const double from = playing->wasHeard || playing->seconds > kLate ? playing->seconds : 0;
      playing->voice = state.device->Start(playing->sound, from, VolumeOf(*playing), loops);
      // If no voice was free, this stays false and the next frame tries again.
      playing->wasHeard |= playing->voice >= 0;
    }
  }
  state.device->RunFrame(Time::instance().RealFrame());
}

}  // namespace seaside
