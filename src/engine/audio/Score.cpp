/*
 * Turns written notes into 16-bit samples. Score::Read takes the settings, merges each track's
 * instrument and lets a Reader turn its text into notes, sorted by their beginning in seconds. A
 * Performance then walks through the score: its parts calculate notes as their time comes and drop
 * them when they are over, Mix pans the tracks and adds the reverb, and Next sets the level and
 * interleaves the channels. A Performance refers to its score and tracks, so the score has to
 * outlive it.
 */
#include "engine/audio/Score.h"

#include "engine/audio/Sound.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/scene/Fields.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

namespace seaside {

namespace {

constexpr int kScoreRate = Sound::kRate;
constexpr double kEcho = 1.6;  // seconds that the room rings on
constexpr float kLongest = 600, kLongestRelease = 20;

size_t Samples(double seconds) { return static_cast<size_t>(std::lround(seconds * kScoreRate)); }

}  // namespace

// Schroeder reverb: four combs and two allpasses a side, at half the rate, because a soft room has no highs.
class Score::Performance::Reverb {
 public:
  // The lengths are in samples at half the rate. The second side's lines are a little longer, so
  // its echoes fall at other times and the room sounds wide.
  Reverb(float share, int side) {
    constexpr int kCombs[] = {743, 797, 863, 919}, kAllpasses[] = {277, 113};
    for (int i = 0; i < 4; ++i) _combs[i].line.resize(kCombs[i] + side * 13);
    for (int i = 0; i < 2; ++i) _allpasses[i].line.resize(kAllpasses[i] + side * 7);
    // Each pass through a comb takes its line's length in time, so this factor brings the echo to
    // a thousandth after kEcho seconds, whatever the length.
    for (Line& comb : _combs)
      comb.keep = static_cast<float>(std::pow(0.001, comb.line.size() / (0.5 * kScoreRate * kEcho)));
    _level = 0.35f * share;
  }
  // Each value of `send` yields two samples: the mean of the last answer and the new one, then the
  // new one itself. `_last` outlives the call, so pieces join without a step. `out` must hold
  // twice as many samples as `send`.
  void Add(const std::vector<float>& send, std::vector<float>& out) {
    for (size_t i = 0; i < send.size(); ++i) {
      const float now = Answer(send[i]);
      out[2 * i] += 0.5f * (_last + now);
      out[2 * i + 1] += now;
      _last = now;
    }
  }

 private:
  float Answer(float in) {
    float out = 0;
    for (Line& comb : _combs) {
      float& place = comb.line[comb.at];
      out += place;
      // A low-pass within the feedback takes some of the highs on each round, as soft walls do.
      comb.dull += 0.6f * (place - comb.dull);
      place = in + comb.keep * comb.dull;
      if (++comb.at == comb.line.size()) comb.at = 0;
    }
    // The allpasses run one after the other and multiply the echoes, so that single ones can't be
    // told apart.
    for (Line& allpass : _allpasses) {
      float& place = allpass.line[allpass.at];
      const float late = place;
      place = out + 0.5f * late;
      out = late - 0.5f * place;
      if (++allpass.at == allpass.line.size()) allpass.at = 0;
    }
    return _level * out;
  }

  struct Line {
    std::vector<float> line;
    size_t at = 0;
    float keep = 0, dull = 0;
  };
  Line _combs[4], _allpasses[2];
  float _level, _last = 0;
};

namespace {

// Loudness as the ear has it: the strongest 0.4 seconds.
float Loudness(const std::vector<float>& samples) {
  // The sums of the last four tenths of a second stand in a ring. The result is divided by the
  // full window even if the sound is shorter: a tenth of a second at a steady 0.5 counts as 0.25.
  const size_t window = Samples(0.1);
  float recent[4] = {}, most = 0;
  for (size_t begin = 0, i = 0; begin < samples.size(); begin += window, ++i) {
    float& sum = recent[i % 4] = 0;
    for (size_t k = begin; k < std::min(begin + window, samples.size()); ++k) sum += samples[k] * samples[k];
    most = std::max(most, recent[0] + recent[1] + recent[2] + recent[3]);
  }
  return std::sqrt(most / (4 * static_cast<float>(window)));
}

// Soft clipping: the loudest peaks are bent, not cut.
int16_t ToSample(float value) {
  constexpr float kBends = 0.7f;
  // Up to 0.7 the value stays as it is; above, it nears 1 without passing it, so it fits into 16
  // bits. 1.0 becomes 0.85.
  if (const float size = std::abs(value); size > kBends) {
    const float over = (size - kBends) / (1 - kBends);
    value = std::copysign(kBends + (1 - kBends) * over / (1 + over), value);
  }
  return static_cast<int16_t>(static_cast<int>(value * 32767 + 32768.5f) - 32768);  // to the nearest
}

}  // namespace

void Score::Describe(Fields& fields) {
  fields("tempo", _tempo);
  fields("beats", _beats);
  fields("swing", _swing);
  fields("loose", _loose);
  fields("reverb", _reverb);
  fields("volume", _volume);
  fields("loops", _loops);
  fields("level", _level);
}

// Reads note text: "p C4/8 E4 [G4 C5]/4. | (r/8 A4)x2 {tune} cresc B4>C5/2 f".
class Score::Reader {
 public:
  Reader(const Score& score, const Json& phrases, float strum)
      : _score(score), _phrases(phrases), _strum(strum) {}

  // Notes stay in beats until the text is read to its end, because Mark reckons in beats. A reader
  // is good for one text, since its notes are moved out.
  std::vector<Note> Read(const std::string& text) {
    ReadText(text, 0);
    // Notes after the last mark have no loudness yet.
    Mark();
    for (size_t i = 0; i < _notes.size(); ++i) {
      Note& note = _notes[i];
      // Swing makes a length depend on where the note stands, so both ends are placed and then
      // subtracted. The end comes first, because the next line overwrites the beginning.
      const double end = Place(note.begin + note.seconds);
      note.begin = Place(note.begin);
      note.seconds = end - note.begin;
      Humanize(note, i);
    }
    return std::move(_notes);
  }
  double Beats() const { return _beat; }

 private:
  [[noreturn]] void Fail(const std::string& why) const {
    // The small addition keeps rounding from naming the bar before: beat 3.9999999 of 4 is in bar
    // 2.
    throw std::runtime_error("bar " + std::to_string(1 + static_cast<int>(_beat / _score._beats + 1e-6)) +
                             ": " + why);
  }

  void ReadText(std::string_view text, int depth) {
    // A phrase that names itself would otherwise go on without end. Round brackets count towards
    // the depth too.
    if (depth > 8) Fail("phrases within phrases never end");
    size_t at = 0;
    // Expects `at` on the opening bracket and leaves it behind the matching one. Inner pairs of
    // the same kind are counted, so (C4 (E4)x2)x3 ends at the last bracket.
    const auto until = [&](char close) {  // the inside of a pair of brackets
      const char open = text[at];
      const size_t begin = ++at;
      for (int level = 1; at < text.size(); ++at) {
        if (text[at] == open) ++level;
        if (text[at] == close && --level == 0) return text.substr(begin, at++ - begin);
      }
      Fail(std::string("there is no end to ") + open);
    };
    const auto word = [&] {
      const size_t begin = at;
      at = std::min(text.find_first_of(" \t\n|()", at), text.size());
      return text.substr(begin, at - begin);
    };
    while (at < text.size()) {
      switch (text[at]) {
        case ' ':
        case '\n':
        case '\t':
          ++at;
          break;
        case '|':
          // The bar line only checks the position. Lengths such as thirds of a beat add up with
          // rounding errors, hence the tolerance.
          if (std::abs(std::remainder(_beat, _score._beats)) > 1e-3) Fail("the bar line stands within a bar");
          ++at;
          break;
        case '(': {
          const std::string_view inside = until(')');
          const std::string_view times = word();
          int count = 0;
          if (!times.starts_with('x') || !ParseInt(times.substr(1), count) || count < 1 || count > 1000)
            Fail("after \")\" comes how often, as in x2");
          // The text is read anew each time, so the length and loudness at the end of one round
          // carry over into the next.
          for (int i = 0; i < count; ++i) ReadText(inside, depth + 1);
          break;
        }
        case '{': {
          const std::string name(until('}'));
          if (!_phrases[name].IsText()) Fail("there is no phrase " + name);
          ReadText(_phrases[name].AsText(), depth + 1);
          break;
        }
        case '[': {
          // The chord has to be taken before the word behind it, because both move `at`.
          const std::string_view chord = until(']');
          ReadNotes(chord, word());
          break;
        }
        default: {
          const std::string_view token = word();
          // A stray closing bracket gives an empty word and doesn't move `at`, so the loop would
          // stand still here.
          if (token.empty()) Fail(std::string("nothing belongs to ") + text[at]);
          // Marks are lower case and notes upper case, so "f" is a loudness and "F4" a note.
          if (ReadLoudness(token)) break;
          const size_t length = std::min(token.find_first_of("/!'"), token.size());
          ReadNotes(token.substr(0, length), token.substr(length));
        }
      }
    }
  }

  bool ReadLoudness(std::string_view word) {
    static constexpr std::pair<std::string_view, float> kMarks[] = {
        {"pp", 0.35f}, {"p", 0.5f}, {"mp", 0.65f}, {"mf", 0.8f}, {"f", 1.f}, {"ff", 1.25f}};
    // Both words only begin a glide; whether it rises or falls is decided by the next mark.
    if (word == "cresc" || word == "dim") {
      Mark();
      _glides = true;
      return true;
    }
    for (const auto& [name, loudness] : kMarks)
      if (word == name) {
        // Has to be set before Mark, which uses it as the goal of an open glide.
        _next = loudness;
        Mark();
        return true;
      }
    return false;
  }

  // Closes the notes since the last mark: they keep its loudness, or glide to the new one.
  void Mark() {
    // With "p cresc" at beat 0 and "f" at beat 4, a note at beat 2 gets the share 0.5 and the
    // loudness 0.75. Without a glide the share is 0 and the old loudness holds. If no mark follows
    // a "cresc", both loudnesses are equal and nothing changes.
    for (; _marked < _notes.size(); ++_marked) {
      Note& note = _notes[_marked];
      const double span = _beat - _markedAt;
      const float share = _glides && span > 0 ? static_cast<float>((note.begin - _markedAt) / span) : 0;
      note.loudness *= Lerp(_loudness, _next, share);
    }
    _loudness = _next;
    _markedAt = _beat;
    _glides = false;
  }

  // "C4" or "C4 E4 G4", and what follows: "/8.", "/2+8", "!" louder, "'" short.
  void ReadNotes(std::string_view names, std::string_view manner) {
    float accent = 1, held = 1;
    // Signs add up, so "!!" makes a note 1.69 times as loud. Shortening affects the sound alone:
    // the next note still comes after the full length.
    while (manner.ends_with('!') || manner.ends_with('\'')) {
      (manner.back() == '!' ? accent : held) *= manner.back() == '!' ? 1.3f : 0.45f;
      manner.remove_suffix(1);
    }
    // A note without a length takes that of the note before, which `_length` keeps.
    if (!manner.empty()) {
      if (!manner.starts_with('/')) Fail("\"" + std::string(manner) + "\" is no length");
      _length = 0;
      for (std::string_view part : Split(manner.substr(1), '+')) {
        float share = 1;
        // Each dot adds half of what the last one added. In beats, "/8." is 0.75, "/8.." is 0.875
        // and "/2+8" is 2.5.
        for (float dot = 0.5f; part.ends_with('.'); dot /= 2) {
          share += dot;
          part.remove_suffix(1);
        }
        float value = 0;
        if (!ParseFloat(part, value) || value <= 0) Fail("\"" + std::string(manner) + "\" is no length");
        _length += 4 * share / value;
      }
    }
    double late = 0;
    for (const std::string_view name : Split(names, ' ')) {
      if (name.empty() || name == "r") continue;
      const size_t slide = name.find('>');
      const float pitch = Pitch(name.substr(0, slide));
      const float goal = slide == name.npos ? pitch : Pitch(name.substr(slide + 1));
      // The strum is in seconds and becomes beats here. With 0.02 at tempo 120 the third note
      // begins 0.08 beats late and is that much shorter, so the chord ends together.
      const double shift = late * _score._tempo / 60;
      _notes.push_back({pitch, goal, _beat + shift, std::max(0.01, _length * held - shift), accent});
      late += _strum;
    }
    // A chord moves on once for all its notes, and a rest moves on without adding one.
    _beat += _length;
    // Checked after each note or chord, so repeats within repeats stop before they fill the
    // memory.
    if (_beat * 60 / _score._tempo > kLongest) Fail("it never ends");
  }

  float Pitch(std::string_view name) const {
    static constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7};  // from A
    int octave = 0;
    const std::string_view all = name;
    if (name.empty() || name[0] < 'A' || name[0] > 'G') Fail("\"" + std::string(all) + "\" is no note");
    int pitch = kSteps[name[0] - 'A'];
    name.remove_prefix(1);
    while (!name.empty() && (name[0] == '#' || name[0] == 'b')) {
      pitch += name[0] == '#' ? 1 : -1;
      name.remove_prefix(1);
    }
    if (!ParseInt(name, octave) || octave < 0 || octave > 9) Fail("\"" + std::string(all) + "\" is no note");
    // Octaves begin at C: C4 is 60 and A4 is 69, the pitch that the instruments tune to 440 Hz.
    return static_cast<float>(pitch + 12 * (octave + 1));
  }

  // Beats to seconds. Swing makes the first half of each beat longer.
  double Place(double beat) const {
    // Swing 0 leaves the beat even. Swing 1 puts its middle at two thirds, so two eighths last 2
    // to 1; whole beats stay in place.
    const double whole = std::floor(beat), part = beat - whole, half = 0.5 + _score._swing / 6;
    const double swung = part < 0.5 ? part * 2 * half : half + (part - 0.5) * 2 * (1 - half);
    return (whole + swung) * 60 / _score._tempo;
  }

  // Nobody plays like a clock; every time the same, though.
  void Humanize(Note& note, size_t index) const {
    if (_score._loose <= 0) return;
    // Mixes the note's index and pitch into a number from -1 to 1 that is the same in every run.
    // The salt gives the beginning and the loudness different numbers.
    const auto chance = [&](uint32_t salt) {
      uint32_t x =
          static_cast<uint32_t>(index) * 2654435761u + salt + static_cast<uint32_t>(note.pitch) * 97u;
      x = (x ^ (x >> 15)) * 2246822519u;
      return static_cast<float>((x ^ (x >> 13)) & 0xffff) / 32768.f - 1;
    };
    // `_loose` is in milliseconds. The first notes can't move to before the start.
    note.begin = std::max(0.0, note.begin + chance(1) * _score._loose / 1000);
    note.loudness *= 1 + 0.1f * chance(2);
  }

  const Score& _score;
  const Json& _phrases;
  const float _strum;
  std::vector<Note> _notes;
  double _beat = 0, _length = 1;
  float _loudness = 0.8f, _next = 0.8f;
  double _markedAt = 0;
  size_t _marked = 0;
  bool _glides = false;
};

// A track with an error is logged and left out, and the others still play. The result is null when
// no track is left; bad tempo or beats throw instead.
std::shared_ptr<const Score> Score::Read(const Json& sound, const Json& instruments,
                                         const std::string& where) {
  auto score = std::make_shared<Score>();
  // The defaults written as JSON serve as the list of the score's own names. Other fields describe
  // the single track of a sound that has no "tracks".
  const Json own = ToJson(*score);
  Json settings = Json::MakeObject(), single = Json::MakeObject();
  for (const auto& [name, value] : sound.Members()) {
    if (own.Has(name))
      settings[name] = value;
    else if (name != "tracks" && name != "phrases")
      single[name] = value;
  }
  FromJson(*score, settings, nullptr, where);
  if (score->_tempo <= 0 || score->_beats <= 0) throw std::runtime_error("tempo and beats must be above 0");
  Json tracks = sound["tracks"];
  if (tracks.IsNull()) {
    tracks.Push(std::move(single));
  } else {
    for (const auto& [name, value] : single.Members())
      Log::Error(where + ": there is no field \"" + name + "\"");
  }

  double beats = 0;
  for (size_t i = 0; i < tracks.Size(); ++i) {
    const std::string place = where + (tracks.Size() > 1 ? ", track " + std::to_string(i + 1) : "");
    try {
      Json description = Json::MakeObject();
      // Goes into the used instrument first, so that the fields of the track or of the nearer
      // instrument replace it. The depth ends instruments that use each other in a circle.
      const auto merge = [&](const Json& from, auto& self, int depth) -> void {
        if (const Json& use = from["use"]; !use.IsNull()) {
          if (!instruments[use.AsText()].IsObject() || depth > 8)
            throw std::runtime_error("there is no instrument " + use.AsText());
          self(instruments[use.AsText()], self, depth + 1);
        }
        for (const auto& [name, value] : from.Members())
          if (name != "use" && name != "notes") description[name] = value;
      };
      merge(tracks[i], merge, 0);
      Track track;
      FromJson(track.instrument, description, nullptr, place, Unknown::Report);
      // The release is calculated with each note, so its length costs memory and time.
      track.instrument.release = std::clamp(track.instrument.release, 0.f, kLongestRelease);
      Reader reader(*score, sound["phrases"], track.instrument.strum);
      std::string notes;  // in one text, or in lines
      const Json& written = tracks[i].At("notes");
      if (written.IsArray())
        for (const Json& line : written.Items()) notes += line.AsText() + "\n";
      else
        notes = written.AsText();
      track.notes = reader.Read(notes);
      // Strumming and loose timing can put notes out of order, while the parts stop looking at the
      // first note that comes later.
      std::ranges::stable_sort(track.notes, {}, &Note::begin);
      beats = std::max(beats, reader.Beats());
      score->_tracks.push_back(std::move(track));
    } catch (const std::exception& error) {
      Log::Error(place + ": " + error.what());
    }
  }
  if (score->_tracks.empty()) return nullptr;

  // A loop lasts exactly as long as its beats, or the next round would come in late. Other pieces
  // grow until the last release and part of the echo are over.
  score->_seconds = beats * 60 / score->_tempo;
  for (const Track& track : score->_tracks) {
    if (track.instrument.pan != 0 || score->_reverb > 0) score->_channels = 2;
    if (score->_loops) continue;
    for (const Note& note : track.notes)
      score->_seconds = std::max(score->_seconds, note.begin + note.seconds + track.instrument.release);
  }
  if (!score->_loops && score->_reverb > 0) score->_seconds += kEcho * 0.6;
  double ringing = score->_reverb > 0 ? kEcho : 0, release = 0;
  for (const Track& track : score->_tracks) release = std::max<double>(release, track.instrument.release);
  // Even numbers, because the reverb takes samples in pairs.
  score->_length = Samples(score->_seconds) / 2 * 2;
  score->_ringing = Samples(ringing + release) / 2 * 2;
  return score;
}

// A note that sounds now, made when it begins and dropped when it is over.
struct Score::Performance::Sounding {
  std::vector<float> samples;
  size_t at, held;  // how far it is, and where its release begins
  float gain;
};

struct Score::Performance::Part {
  explicit Part(const Track& track) : track(track) {}
  const Track& track;
  size_t next = 0;  // note to begin
  std::vector<Sounding> sounding;

  void Begin(const Note& note, size_t late) {
    const Instrument& instrument = track.instrument;
    // Notes that are alike sound alike, and each noise is one of its own.
    const bool isUnique = instrument.noise > 0 || note.pitch != note.glidesTo;
    // The seed comes from the pitch, or from the note's place in the track when it has noise or
    // glides.
    const float number = isUnique ? static_cast<float>(&note - track.notes.data() + 1) : note.pitch;
    std::vector<float> samples = instrument.Play(note.pitch, note.glidesTo, note.seconds + instrument.release,
                                                 1 + static_cast<uint32_t>(7919 * number));
    // A performance can begin in the middle of a note, which then starts `late` samples in.
    late = std::min(late, samples.size());
    sounding.push_back({std::move(samples), late, Samples(note.seconds), instrument.gain * note.loudness});
  }

  // Adds what sounds from the piece's sample `from` on. Notes stand in the order of their beginnings.
  void Play(size_t from, std::vector<float>& line) {
    const std::vector<Note>& notes = track.notes;
    // Older notes go first: a new one is added on its own below and would be heard twice if this
    // loop came after.
    for (Sounding& note : sounding) Add(note, line, 0);
    for (; next < notes.size(); ++next) {
      const size_t begin = std::max(Samples(notes[next].begin), from);
      if (begin >= from + line.size()) break;
      Begin(notes[next], 0);
      Add(sounding.back(), line, begin - from);
    }
    std::erase_if(sounding, [](const Sounding& note) { return note.at >= note.samples.size(); });
  }

  // Writes from `begin` in the line until the line or the note ends, and remembers the place in
  // `at`, so that the next piece goes on there.
  void Add(Sounding& note, std::vector<float>& line, size_t begin) const {
    const float fade = 1 / std::max(1.f, track.instrument.release * kScoreRate);
    const size_t end = std::min(note.at + line.size() - begin, note.samples.size());
    const size_t held = std::clamp(note.held, note.at, end);
    const float* from = note.samples.data();
    float* to = line.data() + begin;
    for (size_t i = note.at; i < held; ++i) *to++ += note.gain * from[i];
    for (size_t i = held; i < end; ++i) {
      // The release falls as a square: halfway through, a quarter of the loudness is left.
      const float rest = std::max(0.f, 1 - static_cast<float>(static_cast<int>(i - note.held)) * fade);
      *to++ += note.gain * rest * rest * from[i];
    }
    note.at = end;
  }
};

Score::Performance::Performance(const Score& score, double from)
    : _score(score), _at(_score._length > 0 ? Samples(from) / 2 * 2 % _score._length : 0) {
  for (const Track& track : _score._tracks) {
    Part& part = _parts.emplace_back(track);
    for (; part.next < track.notes.size(); ++part.next) {
      const Note& note = track.notes[part.next];
      const size_t begin = Samples(note.begin);
      if (begin >= _at) break;
      // Notes that began earlier and still sound are taken up midway: from second 5, a note that
      // began at 4 is entered one second in. Those already over are passed by.
      if (_at < begin + Samples(note.seconds + track.instrument.release)) part.Begin(note, _at - begin);
    }
  }
  for (int side = 0; side < _score._channels && _score._reverb > 0; ++side)
    _reverbs.emplace_back(_score._reverb, side);
}

Score::Performance::~Performance() = default;

void Score::Performance::Mix(size_t count, Sides& sides) {
  const bool hasReverb = !_reverbs.empty();
  _line.resize(count);
  _send.assign(hasReverb ? count / 2 : 0, 0);
  for (int side = 0; side < _score._channels; ++side) sides[side].assign(count, 0);
  for (Part& part : _parts) {
    std::fill(_line.begin(), _line.end(), 0.f);
    part.Play(_at, _line);
    const Instrument& instrument = part.track.instrument;
    // Keeps the power equal across the pan: in the middle both sides get 1, at the far left they
    // get 1.41 and 0.
    const float angle = Clamp01(0.5f + 0.5f * instrument.pan) * std::numbers::pi_v<float> / 2;
    for (int side = 0; side < _score._channels; ++side) {
      const float gain = _score._channels == 1
                             ? 1
                             : std::numbers::sqrt2_v<float> * (side == 0 ? std::cos(angle) : std::sin(angle));
      float* to = sides[side].data();
      for (size_t i = 0; i < count; ++i) to[i] += gain * _line[i];
    }
    // Takes every second sample, as the reverb runs at half the rate; `count` therefore has to be
    // even.
    for (size_t i = 0; i < _send.size(); ++i) _send[i] += instrument.far * _line[2 * i];
  }
  for (size_t side = 0; side < _reverbs.size(); ++side) _reverbs[side].Add(_send, sides[side]);
  _at += count;
}

std::vector<int16_t> Score::Performance::Next(size_t count, bool loops) {
  // A piece that doesn't loop, or no longer does, runs on past its length until echo and releases
  // have rung out. After that the result is empty, which tells the device that it is over.
  const size_t length = _score._length, end = loops ? length : length + _score._ringing;
  const auto channels = static_cast<size_t>(_score._channels);
  const float gain = _score._volume * _score.Level();
  std::vector<int16_t> samples;
  Sides sides;
  for (count = count / 2 * 2; count > 0 && length > 0;) {
    if (loops && _at >= length) {  // what rings on is heard over the new beginning
      _at = 0;
      // Only the next notes are reset; those that still sound stay in the parts.
      for (Part& part : _parts) part.next = 0;
    }
    // Stops at the end of a round: with length 1000, position 900 and count 300, it mixes 100
    // samples and then 200 from the beginning.
    const size_t part = std::min(count, end - std::min(_at, end)), begin = samples.size();
    if (part == 0) break;
    Mix(part, sides);
    samples.resize(begin + part * channels);
    for (size_t side = 0; side < channels; ++side)
      for (size_t i = 0; i < part; ++i)
        samples[begin + i * channels + side] = ToSample(gain * sides[side][i]);
    count -= part;
  }
  return samples;
}

float Score::Level() const {
  if (_level > 0) return _level;
  // Measuring calculates the whole piece, so the result is kept.
  if (_measured == 0) _measured = MeasureLevel();
  return _measured;
}

// Short sounds would need peaks out of reach to be as loud as the others.
float Score::MeasureLevel() const {
  constexpr float kLoudness = 0.2f, kHighest = 1.1f;
  Sides sides;
  Performance(*this, 0).Mix(_length, sides);
  float loudness = 0, peak = 0;
  for (const std::vector<float>& side : sides) {
    loudness = std::max(loudness, Loudness(side));
    for (const float value : side) peak = std::max(peak, std::abs(value));
  }
  // The smaller factor wins: loudness 0.1 and peak 0.8 would allow 2 and 1.375, so the level is
  // 1.375. Peaks may pass 1 a little, since ToSample bends them. Silence gets 1, which avoids a
  // division by zero.
  return peak > 0 ? std::min(kLoudness / loudness, kHighest / peak) : 1;
}

}  // namespace seaside
