#include "engine/audio/AudioDevice.h"

#include "engine/audio/Score.h"
#include "engine/base/Log.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <dlfcn.h>
#include <system_error>

namespace seaside {

namespace {

constexpr float kLoudest = 2;
constexpr float kFade = 0.1f;  // seconds by which a device has surely played a change

void SayNothing(const char*, int, const char*, int, const char*, ...) {}

// A machine without sound is no fault: the libraries below need not say so in ten lines.
void Hush() {
  ::setenv("ALSOFT_LOGLEVEL", "0", 0);
  using Handler = void (*)(const char*, int, const char*, int, const char*, ...);
  if (void* alsa = ::dlopen("libasound.so.2", RTLD_LAZY))  // stays open: the handler must live on
    if (auto set = reinterpret_cast<int (*)(Handler)>(::dlsym(alsa, "snd_lib_error_set_handler")))
      set(&SayNothing);
}

}  // namespace

AudioDevice::AudioDevice() {
  Hush();
  try {
    _opening = std::thread([this] { Open(); });
  } catch (const std::system_error&) {
    Open();
  }
}

AudioDevice::~AudioDevice() {
  if (_opening.joinable()) _opening.join();
  for (const Voice& voice : _voices) alDeleteSources(1, &voice.source);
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
    alSourcef(voice.source, AL_MAX_GAIN, kLoudest);
  }
  _isOpen = true;
}

uint32_t AudioDevice::MakeBuffer(const Sound& sound) {
  const std::vector<int16_t> samples = sound.score->Play();
  ALuint buffer = 0;
  alGenBuffers(1, &buffer);
  alBufferData(buffer, sound.score->Channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
               static_cast<ALsizei>(samples.size() * sizeof(int16_t)), Sound::kRate);
  return buffer;
}

void AudioDevice::DropBuffer(uint32_t buffer) { alDeleteBuffers(1, &buffer); }

int AudioDevice::Start(uint32_t buffer, double seconds, float volume, bool loops) {
  const auto free =
      std::find_if(_voices.begin(), _voices.end(), [](const Voice& v) { return v.status == Voice::Free; });
  if (free == _voices.end()) return -1;
  const int voice = static_cast<int>(free - _voices.begin());
  free->status = Voice::Busy;
  free->buffer = buffer;
  free->volume = -1;
  alSourcei(free->source, AL_BUFFER, static_cast<ALint>(buffer));
  Set(voice, volume, loops);
  if (seconds > 0) alSourcef(free->source, AL_SEC_OFFSET, static_cast<float>(seconds));
  alSourcePlay(free->source);
  return voice;
}

void AudioDevice::Set(int voice, float volume, bool loops) {
  Voice& changed = _voices[voice];
  volume = std::clamp(volume, 0.f, kLoudest);
  if (volume == changed.volume && loops == changed.loops) return;
  changed.volume = volume;
  changed.loops = loops;
  alSourcef(changed.source, AL_GAIN, volume);
  alSourcei(changed.source, AL_LOOPING, loops ? AL_TRUE : AL_FALSE);
}

void AudioDevice::Stop(int voice) {
  alSourcef(_voices[voice].source, AL_GAIN, 0);  // fades within a moment; cut off at once it would click
  _voices[voice].status = Voice::Stopping;
  _voices[voice].fade = kFade;
}

void AudioDevice::Release(int voice) {
  alSourcei(_voices[voice].source, AL_LOOPING, AL_FALSE);
  _voices[voice].status = Voice::Ending;
}

double AudioDevice::Seconds(int voice) const {
  ALfloat seconds = 0;
  alGetSourcef(_voices[voice].source, AL_SEC_OFFSET, &seconds);
  return seconds;
}

bool AudioDevice::Plays(uint32_t buffer) const {
  return std::any_of(_voices.begin(), _voices.end(),
                     [buffer](const Voice& v) { return v.status != Voice::Free && v.buffer == buffer; });
}

void AudioDevice::RunFrame(float seconds) {
  for (Voice& voice : _voices) {
    if (voice.status == Voice::Stopping) {
      voice.fade -= seconds;
      if (voice.fade > 0) continue;
    } else if (voice.status == Voice::Ending) {
      ALint state = AL_STOPPED;
      alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
      if (state != AL_STOPPED) continue;
    } else {
      continue;
    }
    alSourceStop(voice.source);
    alSourcei(voice.source, AL_BUFFER, 0);
    voice.status = Voice::Free;
  }
}

}  // namespace seaside
