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
  // `instruments` are those that "use" can name. Faults are logged with `where`. Returns null if nothing can
  // be played.
  static std::shared_ptr<const Score> Read(const Json& sound, const Json& instruments,
                                           const std::string& where);

  double Seconds() const { return _seconds; }
  int Channels() const { return _channels; }
  // The factor that makes it as loud as the other sounds. Measuring it means playing the whole score, so long
  // scores have it in their file.
  static constexpr float kLong = 3;  // in seconds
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
  float _loose = 0;    // the random delay of notes, in milliseconds
  float _reverb = 0;   // 0 to 1
  float _volume = 1;
  float _level = 0;
  mutable std::atomic<float> _measured = 0;
  bool _loops = false;
  double _seconds = 0;
  size_t _length = 0, _ringing = 0;  // in samples: the whole piece, and its fading end
  int _channels = 1;
  std::vector<Track> _tracks;
};

// Plays a score and returns the samples bit by bit, so that music starts at once and needs little memory.
class Score::Performance {
 public:
  // `from` is in seconds; the score must exist longer than this object.
  Performance(const Score& score, double from);
  ~Performance();
  // Calculates `frames` samples for both channels, alternating left and right. Returns fewer at the end of
  // the piece, and then none. A loop has no end.
  std::vector<int16_t> Next(size_t count, bool loops);

 private:
  friend class Score;
  class Reverb;
  struct Sounding;
  struct Part;

  void Mix(size_t count, Sides& sides);

  const Score& _score;
  size_t _at;  // the position in samples
  std::vector<Part> _parts;
  std::vector<Reverb> _reverbs;
  std::vector<float> _line, _send;
};

}  // namespace seaside
