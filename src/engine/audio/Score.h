#pragma once
#include "engine/audio/Instrument.h"
#include "engine/base/Json.h"

#include <array>
#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace seaside {

// A sound as it is written down: notes for instruments, and the room they are played in. Format:
// docs/content/sounds.md. It never changes, so that any thread may play it.
class Score {
 public:
  // `instruments` are those that "use" may name; faults are logged with `where`. None when nothing can be
  // played.
  static std::shared_ptr<const Score> Read(const Json& sound, const Json& instruments,
                                           const std::string& where);

  double Seconds() const { return _seconds; }
  int Channels() const { return _channels; }
  // What makes it as loud as all other sounds. Measuring that takes as long as playing all of it, so longer
  // ones have it written down.
  static constexpr float kLong = 3;  // seconds
  float Level() const;
  bool HasLevel() const { return _level > 0; }
  class Performance;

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
  using Sides = std::array<std::vector<float>, 2>;

  float MeasureLevel() const;

  float _tempo = 120;  // quarter notes a minute
  float _beats = 4;    // quarter notes between two bar lines
  float _swing = 0;    // 0 even to 1 as a triplet
  float _loose = 0;    // milliseconds by which notes miss the beat
  float _reverb = 0;   // 0 to 1
  float _volume = 1;
  float _level = 0;
  mutable std::atomic<float> _measured = 0;
  bool _loops = false;
  double _seconds = 0;
  size_t _length = 0, _ringing = 0;  // samples, and those in which its end dies away
  int _channels = 1;
  std::vector<Track> _tracks;
};

// A score under way, which hands out its samples in turn: music begins at once and takes no room.
class Score::Performance {
 public:
  Performance(const Score& score, double from);  // seconds; the score must outlive it
  ~Performance();
  // As many samples for each channel, with two of them left and right in turns; fewer before the end, and
  // then none. In a loop there is no end.
  std::vector<int16_t> Next(size_t count, bool loops);

 private:
  friend class Score;
  class Room;
  struct Sounding;
  struct Part;

  void Mix(size_t count, Sides& sides);

  const Score& _score;
  size_t _at;  // sample of the piece
  std::vector<Part> _parts;
  std::vector<Room> _rooms;
  std::vector<float> _line, _send;
};

}  // namespace seaside
