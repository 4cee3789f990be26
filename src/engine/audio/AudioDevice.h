#pragma once
#include "engine/audio/Sound.h"

#include <atomic>
#include <thread>
#include <unordered_map>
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

  // Plays the notes and takes the samples; any thread.
  static uint32_t MakeBuffer(const Sound& sound);
  static void DropBuffer(uint32_t buffer);

  // A free voice, or -1.
  int Start(uint32_t buffer, double seconds, float volume, bool loops);
  void Set(int voice, float volume, bool loops);
  void Stop(int voice);     // without a click
  void Release(int voice);  // it plays to its end
  double Seconds(int voice) const;
  bool Plays(uint32_t buffer) const;
  void RunFrame(float seconds);

 private:
  struct Voice {
    uint32_t source = 0, buffer = 0;
    float volume = 0, fade = 0;
    bool loops = false;
    enum { Free, Busy, Ending, Stopping } status = Free;
  };

  void Open();

  std::thread _opening;
  std::atomic<bool> _isOpen = false;
  ALCdevice_struct* _device = nullptr;
  ALCcontext_struct* _context = nullptr;
  std::vector<Voice> _voices;
};

}  // namespace seaside
