#pragma once
#include "engine/audio/Instrument.h"
#include "engine/base/Json.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

// A sound as it is written down: notes for instruments, and the room they are played in. See ARCHITECTURE.md
// for the format. It never changes, so that any thread may play it.
class Score {
 public:
  // `instruments` are those that "use" may name; faults are logged with `where`. None when nothing can be
  // played.
  static std::shared_ptr<const Score> Read(const Json& sound, const Json& instruments,
                                           const std::string& where);

  double Seconds() const { return _seconds; }
  int Channels() const { return _channels; }
  // All samples; with two channels left and right take turns.
  std::vector<int16_t> Play() const;

  void Describe(Fields& fields);

 private:
  struct Note {
    float pitch, glidesTo;
    double begin, seconds;
    float loudness;
  };
  struct Track {
    Instrument instrument;
    std::vector<Note> notes;
  };
  class Reader;

  static void Play(const Track& track, std::vector<float>& line);

  float _tempo = 120;  // quarter notes a minute
  float _beats = 4;    // quarter notes between two bar lines
  float _swing = 0;    // 0 even to 1 as a triplet
  float _loose = 0;    // milliseconds by which notes miss the beat
  float _reverb = 0;   // 0 to 1
  float _volume = 1;
  bool _loops = false;
  double _seconds = 0;
  int _channels = 1;
  std::vector<Track> _tracks;
};

}  // namespace seaside
