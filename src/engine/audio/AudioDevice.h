#pragma once
#include "engine/audio/Sound.h"

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

struct ALCdevice_struct;
struct ALCcontext_struct;

namespace seaside {

// OpenAL. Opening takes a while and happens on a thread of its own; until then, and without any device,
// nothing can be started.
class AudioDevice {
 public:
  static constexpr int kVoices = 24;

  AudioDevice();
  ~AudioDevice();
  bool IsOpen() const { return _isOpen; }
  void SetPaused(bool isPaused);  // all of it

  // A free voice, or -1. The notes are played while the sound is heard, so that it begins at once and takes
  // no room.
  int Start(std::shared_ptr<const Sound> sound, double seconds, float volume, bool loops);
  void Set(int voice, float volume, bool loops);
  void Stop(int voice);     // without a click
  void Release(int voice);  // it plays to its end
  double Seconds(int voice) const;
  bool IsHeard(int voice) const;  // its first notes have been played
  void RunFrame(float seconds);

 private:
  struct Stream;
  struct Voice {
    uint32_t source = 0;
    std::shared_ptr<Stream> stream;
    float volume = 0, fade = 0;
    enum { Free, Busy, Ending, Stopping } status = Free;
  };

  void Open();
  void Free(Voice& voice);
  void Feed();  // plays the notes, on a thread of its own

  std::thread _opening, _feeding;
  std::atomic<bool> _isOpen = false;
  ALCdevice_struct* _device = nullptr;
  ALCcontext_struct* _context = nullptr;
  std::vector<Voice> _voices;

  mutable std::mutex _lock;  // for the streams
  std::condition_variable _hasNews;
  std::vector<std::shared_ptr<Stream>> _streams;
  bool _isEnding = false;
};

}  // namespace seaside
