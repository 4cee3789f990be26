/*
 * Checks playback, loading, the reports about faulty files and the sound of the notes themselves.
 * The fixture points the content folder to an empty one; a test writes its sounds there first and
 * then constructs Sounds, which reads them. Playback is driven by frames of fixed length, so no
 * real time has to pass. The last test leaves out sources and frames: it renders samples from a
 * score and measures pitch, loudness and jumps.
 */
#include "engine/audio/Audio.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Score.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "engine/time/Tasks.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>

namespace seaside {
namespace {

// Sounds of its own in a folder of its own.
class AudioTest : public testing::Test {
 protected:
  AudioTest() {
    Files::SetContent(folder);
    std::filesystem::create_directories(folder / "sounds");
  }
  ~AudioTest() override {
    Files::SetContent(content);
    std::filesystem::remove_all(folder);
  }
  void Write(const char* file, const char* text) { std::ofstream(folder / "sounds" / file) << text; }

  const Files::Path content = Files::Content();
  // The process id keeps test programs that run side by side out of each other's folder.
  const Files::Path folder =
      std::filesystem::temp_directory_path() / ("seaside-audio-" + std::to_string(::getpid()));
};

TEST_F(AudioTest, APieceEndsWithTheFramesWhoeverListens) {
  // At tempo 60 a quarter lasts one second, and with a release of 0 nothing rings on, so the piece
  // is exactly one second long.
  Write("a.json", R"({"sounds": {"second": {"tempo": 60, "sine": 1, "release": 0, "notes": "A4/4"}}})");
  for (const float frame : {0.1f, 0.02f, 1 / 60.f, 1 / 144.f}) {
    Tasks tasks;
    Time time;
    Sounds sounds;
    Audio audio(true);
    World world;
    time.SetScale(5);  // music knows nothing of it
    const Ref<AudioSource> source = world.Create("radio")->Add<AudioSource>();
    const auto run = [&](float seconds) {
      // Rounding is needed because the division is rarely exact: 0.5 seconds are 5 frames of 0.1
      // and 72 frames of 1/144.
      for (int i = static_cast<int>(std::lround(seconds / frame)); i > 0; --i) {
        time.BeginFrame(frame);
        audio.RunFrame();
      }
    };
    source->SetClip(sounds.Get("second"));
    source->Play();
    run(0.5f);
    source->Pause();
    EXPECT_FALSE(source->IsPlaying());
    // Three seconds are longer than the piece, so it would be over by now if the pause counted.
    run(3);
    source->Resume();
    // The two halves add up to one second less a frame, so it still plays, and the next frame ends
    // it.
    run(0.5f - frame);
    EXPECT_TRUE(source->IsPlaying()) << frame;
    run(frame);
    EXPECT_FALSE(source->IsPlaying()) << frame;

    source->SetLooping(true);
    source->Play();
    run(2.5f);
    EXPECT_TRUE(source->IsPlaying());
    // After 2.5 seconds the loop is in its third round, at 0.5; the position may be off by a
    // frame.
    EXPECT_NEAR(source->Seconds(), 0.5f, frame);
    source->Host().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    EXPECT_FALSE(source->IsPlaying()) << "a hidden object is silent";
  }
}

TEST_F(AudioTest, AClipArrivesLaterOrNotAtAll) {
  Write("a.json", R"({"sounds": {"a": {"sine": 1, "notes": "A4"}}})");
  Tasks tasks;
  tasks.SetWaiting(true);
  Sounds sounds;
  Audio audio(true);
  std::string heard;
  // A clip that does not exist arrives as an empty pointer, which is written as "none".
  const auto note = [&](const std::shared_ptr<const Sound>& sound) { heard += sound ? sound->id : "none"; };
  const auto known = sounds.Load("a", note), unknown = sounds.Load("b", note);
  auto dropped = sounds.Load("a", [&](const auto&) { heard += "never"; });
  tasks.Deliver();
  EXPECT_EQ(heard, "");
  // Letting go of the load before it is delivered takes its callback back, so "never" must not be
  // heard.
  dropped = nullptr;
  tasks.Deliver();
  EXPECT_EQ(heard, "anone");
  // The unknown load counts as done too, so isDone alone does not tell that there is a sound.
  EXPECT_TRUE(known->sound && unknown->isDone && !unknown->sound);
}

TEST_F(AudioTest, AFaultIsNamedWithItsPlaceAndTheRestIsHeard) {
  Write("broken.json", "{\"sounds\": {,}}");
  Write("faults.json", R"({
    "instruments": {"flute": {"sine": 1, "atack": 2}},
    "sounds": {
      "typo": {"use": "flute", "notes": "A4"},
      "who": {"use": "tuba", "notes": "A4"},
      "note": {"sine": 1, "notes": "A4/1 | H4"},
      "bar": {"sine": 1, "notes": "A4/2. | B4/4 |"},
      "open": {"sine": 1, "notes": "A4/1 | (B4"},
      "one": {"tracks": [{"sine": 1, "notes": "A4/x"}, {"sine": 1, "notes": "A4"}]},
      "kind": {"sine": 1, "tempo": "fast", "notes": "A4"},
      "good": {"sine": 1, "notes": "A4"}
    }})");
  std::vector<std::string> faults;
  const int id = Log::OnEntry().Add(Owner(), [&](const LogEntry& entry) { faults.push_back(entry.message); });
  // The files are read and the faults reported in this constructor, so the listener is needed just
  // around it.
  Sounds sounds;
  Log::OnEntry().Remove(id);
  // Faults are compared by position, so these pairs stand in the order in which they are reported.
  // The first text is the place, the second the cause. In "bar", a dotted half fills three of four
  // quarters, so the bar line comes too early.
  const std::pair<const char*, const char*> expected[] = {
      {"broken.json", "line 1"},         {"typo", "\"atack\""},      {"who", "no instrument tuba"},
      {"note: bar 2", "\"H4\""},         {"bar: bar 1", "bar line"}, {"open: bar 2", "no end to ("},
      {"one, track 1: bar 1", "\"/x\""}, {"kind.tempo", "text"},
  };
  // This has to stop the test if it fails, as the loop uses the same index for both lists.
  ASSERT_EQ(faults.size(), std::size(expected));
  for (size_t i = 0; i < faults.size(); ++i) {
    EXPECT_NE(faults[i].find(expected[i].first), std::string::npos) << faults[i];
    EXPECT_NE(faults[i].find(expected[i].second), std::string::npos) << faults[i];
  }
  // An unknown key costs nothing but the message, and a faulty track leaves the other one to be
  // heard, but a sound whose only notes are faulty is dropped.
  EXPECT_TRUE(sounds.Has("one") && sounds.Has("good") && sounds.Has("typo") && !sounds.Has("note"));
}

// How often the samples cross zero upwards in a second: the pitch of a plain wave.
int Pitch(const std::vector<int16_t>& samples, double from, double to) {
  // A plain wave crosses upwards once in each period: 44 crossings in 0.1 seconds are 440. One
  // crossing more or less shifts that by 10, hence the tolerance of 11 for short spans.
  int count = 0;
  // The sample after the current one is read too, so the span has to end before the last sample.
  for (auto i = static_cast<size_t>(from * Sound::kRate); i < static_cast<size_t>(to * Sound::kRate); ++i)
    count += samples[i] < 0 && samples[i + 1] >= 0;
  return static_cast<int>(std::lround(count / (to - from)));
}

TEST_F(AudioTest, NotesSoundAsWritten) {
  // An eighth lasts half a second, so "rise" takes one second and its four rounds fill the first
  // bar. The second bar rests for three seconds and ends with an A5 of one second, which makes 8
  // in all.
  Write("a.json", R"({"sounds": {
    "tune": {"tempo": 60, "loops": true, "phrases": {"rise": "A4/8 E5"}, "sine": 1, "attack": 0.01, "release": 0.3,
             "notes": "f ({rise})x4 | r/2. [A5]/8+8 |"}}})");
  Sounds sounds;
  const std::shared_ptr<const Sound> sound = sounds.Get("tune");
  ASSERT_EQ(sound->Seconds(), 8) << "a loop is as long as its bars";
  Score::Performance performance(*sound->score, 0);
  std::vector<int16_t> tune;
  for (int i = 0; i < 170; ++i) {  // a good two rounds, piece by piece
    const std::vector<int16_t> piece = performance.Next(4410, true);
    tune.insert(tune.end(), piece.begin(), piece.end());
  }
  ASSERT_EQ(tune.size(), 17u * Sound::kRate);
  EXPECT_NEAR(Pitch(tune, 0.4, 0.5), 440, 11);
  EXPECT_NEAR(Pitch(tune, 0.85, 0.95), 659, 11);
  EXPECT_NEAR(Pitch(tune, 7.2, 7.9), 880, 3);
  EXPECT_NEAR(Pitch(tune, 8.4, 8.5), 440, 11);
  // The second round begins here with a soft attack, so the first 200 samples are loud only if the
  // last A5, with its release of 0.3 seconds, is still ringing.
  const auto again = tune.begin() + 8 * Sound::kRate;
  EXPECT_GT(*std::max_element(again, again + 200), 200) << "the end rings on over the new beginning";
  int leap = 0;
  // A click is a sudden jump between neighboring samples, so the largest one in both rounds is
  // looked for.
  for (size_t i = 1; i < tune.size(); ++i) leap = std::max(leap, std::abs(tune[i] - tune[i - 1]));
  EXPECT_LT(leap, 4000) << "no click, also where it begins again";

  // From the middle it goes on as it would have.
  Score::Performance late(*sound->score, 7.5);
  const std::vector<int16_t> rest = late.Next(4410, true);
  // A difference of 1 is allowed for rounding. The index is offset by 7.5 seconds, where the
  // second performance starts.
  for (size_t i = 0; i < rest.size(); ++i) ASSERT_NEAR(rest[i], tune[i + 7.5 * Sound::kRate], 1) << i;
  // The loudest sample has to keep a tenth of the range free, so it stays below about 29490.
  EXPECT_LE(*std::max_element(tune.begin(), tune.end()), 32767 * 0.9);
}

}  // namespace
}  // namespace seaside
