/*
 * Plays synthesized sounds through a fixed set of OpenAL sources. One thread opens the device and
 * then starts a second one, which calculates samples piece by piece and queues them as buffers.
 * The calling side takes a voice with Start, changes it by its index and gives it up with Stop or
 * Release; RunFrame later returns it to the pool. Both sides meet in the streams, whose queues are
 * guarded by `_lock`. Voices may be used once IsOpen is true.
 */
#include "engine/audio/AudioDevice.h"

#include "engine/audio/Score.h"
#include "engine/base/Log.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <dlfcn.h>
#include <system_error>

namespace seaside {

namespace {

constexpr float kLoudest = 2;
constexpr float kFade = 0.1f;  // seconds after which every device has played a change
// Samples of a piece, and the number of pieces that are prepared.
constexpr size_t kPiece = Sound::kRate / 10, kAhead = 10;

void SayNothing(const char*, int, const char*, int, const char*, ...) {}

// Keeps the libraries from writing ten lines of errors on a machine without sound.
void SilenceLibraries() {
  ::setenv("ALSOFT_LOGLEVEL", "0", 0);
  using Handler = void (*)(const char*, int, const char*, int, const char*, ...);
  // ALSA is looked up at run time, so the program starts without it; if a step fails, its messages
  // stay on.
  if (void* alsa = ::dlopen("libasound.so.2", RTLD_LAZY))  // stays open: the handler must live on
    if (auto set = reinterpret_cast<int (*)(Handler)>(::dlsym(alsa, "snd_lib_error_set_handler")))
      set(&SayNothing);
}

}  // namespace

// A sound that a voice plays. It is prepared a little ahead.
struct AudioDevice::Stream {
  std::shared_ptr<const Sound> sound;
  uint32_t source;
  // Atomic, because the caller changes it while Feed reads it without the lock.
  std::atomic<bool> loops;
  double begin;                                               // seconds of the piece
  std::unique_ptr<Score::Performance> performance = nullptr;  // for the feeding thread only

  struct Piece {
    ALuint buffer;
    size_t samples;
  };
  std::deque<Piece> waiting = {};    // on the source
  size_t heard = 0;                  // samples before these
  std::atomic<bool> hasAll = false;  // the piece has been played to its end
  // Feed may still hold this stream after Free; the flag keeps it from queuing pieces on a source
  // that has gone to another sound.
  bool isOver = false;               // the voice is free again

  // OpenAL returns buffers in the order they were queued, so the front of `waiting` is the one
  // removed. Its length goes to `heard`, because the source's offset counts from the start of the
  // remaining queue.
  void DropHeard() {
    ALint count = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &count);
    for (; count > 0 && !waiting.empty(); --count) {
      ALuint buffer = 0;
      alSourceUnqueueBuffers(source, 1, &buffer);
      alDeleteBuffers(1, &buffer);
      heard += waiting.front().samples;
      waiting.pop_front();
    }
  }

  void Add(const std::vector<int16_t>& samples) {
    hasAll = samples.empty();
    if (hasAll) return;
    ALuint buffer = 0;
    alGenBuffers(1, &buffer);
    const int channels = sound->score->Channels();
    alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(int16_t)), Sound::kRate);
    alSourceQueueBuffers(source, 1, &buffer);
    waiting.push_back({buffer, samples.size() / static_cast<size_t>(channels)});
    ALint state = AL_INITIAL;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    // At the beginning, or after the machine was too busy to feed it.
    if (state != AL_PLAYING) alSourcePlay(source);
  }
};

AudioDevice::AudioDevice() {
  SilenceLibraries();
  try {
    _opening = std::thread([this] { Open(); });
  } catch (const std::system_error&) {
    Open();
  }
}

// Open may still be creating the feeding thread, so its own thread is joined first. The sources go
// when nothing feeds them any more, then the context, then the device.
AudioDevice::~AudioDevice() {
  if (_opening.joinable()) _opening.join();
  {
    const std::lock_guard guard(_lock);
    _isEnding = true;
  }
  _hasNews.notify_all();
  if (_feeding.joinable()) _feeding.join();
  for (Voice& voice : _voices) {
    Free(voice);
    alDeleteSources(1, &voice.source);
  }
  if (_context) {
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(_context);
  }
  if (_device) alcCloseDevice(_device);
}

void AudioDevice::Open() {
  _device = alcOpenDevice(nullptr);
  if (_device && std::strcmp(alcGetString(_device, ALC_DEVICE_SPECIFIER), "No Output") != 0)
    _context = alcCreateContext(_device, nullptr);
  if (!_context || !alcMakeContextCurrent(_context)) return Log::Info("there is no sound device");
  _voices.resize(kVoices);
  for (Voice& voice : _voices) {
    alGenSources(1, &voice.source);
    // Sources are capped at gain 1 by default, which would cut off the louder half of the range.
    alSourcef(voice.source, AL_MAX_GAIN, kLoudest);
  }
  _feeding = std::thread([this] { Feed(); });
  _isOpen = true;
}

void AudioDevice::SetPaused(bool isPaused) {
  const char* name = isPaused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
  if (const auto call = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(_device, name)))
    call(_device);
}

// Prepares the next piece of each sound in turn, until all are far enough ahead.
void AudioDevice::Feed() {
  // The lock is released while notes are calculated, so the list can change: the loop runs over a
  // copy, whose shared pointers keep the streams alive. Each stream gets at most one piece a
  // round, so a new sound needn't wait until the others are ten pieces ahead.
  std::unique_lock guard(_lock);
  while (!_isEnding) {
    bool hasFed = false;
    for (const std::shared_ptr<Stream>& stream : std::vector(_streams)) {
      if (stream->isOver) continue;
      stream->DropHeard();
      if (stream->hasAll || stream->waiting.size() >= kAhead) continue;
      guard.unlock();
      if (!stream->performance)
        stream->performance = std::make_unique<Score::Performance>(*stream->sound->score, stream->begin);
      const std::vector<int16_t> samples = stream->performance->Next(kPiece, stream->loops);
      guard.lock();
      if (!stream->isOver) stream->Add(samples);
      hasFed = true;
    }
    // The feeder isn't told when a buffer has been played, so with streams it looks again after 50
    // ms, half a piece.
    if (!hasFed && !_isEnding)
      _hasNews.wait_for(guard, std::chrono::milliseconds(_streams.empty() ? 10000 : 50));
  }
}

int AudioDevice::Start(std::shared_ptr<const Sound> sound, double seconds, float volume, bool loops) {
  const auto free =
      std::find_if(_voices.begin(), _voices.end(), [](const Voice& v) { return v.status == Voice::Free; });
  if (free == _voices.end()) return -1;
  free->status = Voice::Busy;
  // Lies outside the range of Set, so the gain is sent even if the source still has 0 from a fade.
  free->volume = -1;
  free->stream.reset(new Stream{std::move(sound), free->source, loops, seconds});
  const int voice = static_cast<int>(free - _voices.begin());
  Set(voice, volume, loops);
  const std::lock_guard guard(_lock);
  _streams.push_back(free->stream);
  _hasNews.notify_all();
  return voice;
}

void AudioDevice::Set(int voice, float volume, bool loops) {
  Voice& changed = _voices[voice];
  changed.stream->loops = loops;
  volume = std::clamp(volume, 0.f, kLoudest);
  if (volume != changed.volume) alSourcef(changed.source, AL_GAIN, volume);
  changed.volume = volume;
}

void AudioDevice::Stop(int voice) {
  alSourcef(_voices[voice].source, AL_GAIN, 0);  // fades quickly, because a sudden end would click
  _voices[voice].status = Voice::Stopping;
  _voices[voice].fade = kFade;
}

void AudioDevice::Release(int voice) {
  _voices[voice].stream->loops = false;
  _voices[voice].status = Voice::Ending;
}

// The lock keeps `heard` and the offset in step with DropHeard. A sound begun at 3 s, with 8
// pieces dropped and half a piece played since, is at 3.85 s; in a loop the value grows on past
// the length of the piece.
double AudioDevice::Seconds(int voice) const {
  const Stream& stream = *_voices[voice].stream;
  const std::lock_guard guard(_lock);
  ALint samples = 0;
  alGetSourcei(stream.source, AL_SAMPLE_OFFSET, &samples);
  return stream.begin + static_cast<double>(stream.heard + static_cast<size_t>(samples)) / Sound::kRate;
}

bool AudioDevice::IsHeard(int voice) const {
  ALint state = AL_INITIAL;
  alGetSourcei(_voices[voice].source, AL_SOURCE_STATE, &state);
  return state == AL_PLAYING;
}

// OpenAL refuses to delete buffers that are still queued, so the source is stopped and emptied
// first.
void AudioDevice::Free(Voice& voice) {
  const std::lock_guard guard(_lock);
  alSourceStop(voice.source);
  alSourcei(voice.source, AL_BUFFER, 0);
  if (voice.stream) {
    voice.stream->isOver = true;
    for (const Stream::Piece& piece : voice.stream->waiting) alDeleteBuffers(1, &piece.buffer);
    std::erase(_streams, voice.stream);
  }
  voice.stream = nullptr;
  voice.status = Voice::Free;
}

// A stopped voice is freed once its fade has run out, a released one when its samples are complete
// and the source no longer plays. Busy voices stay.
void AudioDevice::RunFrame(float seconds) {
  for (Voice& voice : _voices) {
    if (voice.status == Voice::Stopping) {
      voice.fade -= seconds;
      if (voice.fade > 0) continue;
    } else if (voice.status != Voice::Ending || !voice.stream->hasAll ||
               IsHeard(static_cast<int>(&voice - _voices.data()))) {
      continue;
    }
    Free(voice);
  }
}

}  // namespace seaside
