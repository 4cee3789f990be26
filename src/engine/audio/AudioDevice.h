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

// The OpenAL device. It is opened on another thread, because that takes a while. Until then, and if there is
// no device, sounds can't be started.
class AudioDevice {
 public:
  static constexpr int kVoices = 24;

  AudioDevice();
  ~AudioDevice();
  bool IsOpen() const { return _isOpen; }
  void SetPaused(bool isPaused);  // all sounds

  // Returns a free voice, or -1. The notes are calculated during the playing, so a sound starts at once and
  // needs little memory.
  int Start(std::shared_ptr<const Sound> sound, double seconds, float volume, bool loops);
  void Set(int voice, float volume, bool loops);
  void Stop(int voice);     // fades out briefly to avoid a click
  void Release(int voice);  // lets it play to its end
  double Seconds(int voice) const;
  bool IsHeard(int voice) const;  // the device has played the first notes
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
  void Feed();  // calculates the notes, on its own thread

  std::thread _opening, _feeding;
  std::atomic<bool> _isOpen = false;
  ALCdevice_struct* _device = nullptr;
  ALCcontext_struct* _context = nullptr;
  std::vector<Voice> _voices;

  mutable std::mutex _lock;  // guards the streams
  std::condition_variable _hasNews;
  std::vector<std::shared_ptr<Stream>> _streams;
  bool _isEnding = false;
};

}  // namespace seaside
