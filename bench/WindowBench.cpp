/*
 * Measures the game as it runs in a real window: memory, waits for pictures, silence at a door and
 * processor time per frame. Each measurement makes a Window for one scene, plays scripts until the
 * game is in the wanted state, and only then takes its readings. The scripts are pieces of text
 * that are strung together, so each has to begin where the one before it ended. A script that
 * reports a fault ends the measurement with an exception. Where a single core is asked for, the
 * process is tied to it before the window and its engine exist.
 */
#include "Bench.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/base/Files.h"
#include "engine/draw/Picture.h"
#include "engine/driver/PlayScript.h"

#include <cstdlib>
#include <ctime>
#include <fstream>
#include <sched.h>

namespace seaside {
namespace {

// The game as a player has it: in a window, drawn by the processor, with sound that nobody hears.
class Window {
 public:
  // When this body begins, _engine has been built and Prepare has run, because members are
  // initialised first. One frame follows the switch, before a script is played.
  explicit Window(const char* scene) {
    Scenes::instance().Switch(scene);
    _engine.RunFrame(1 / 60.f);
  }
  ~Window() { std::filesystem::remove_all(folder); }

  // Frames by the clock, until the script is over.
  void Play(const std::string& text) {
    // The lambda holds the script by reference, which is fine because Run returns before the
    // script goes out of scope. The fault is read only then, and it throws, so no measurement goes
    // on from a state that the script didn't reach.
    PlayScript script("bench", text);
    _engine.Run([&] { return script.RunFrame(); });
    if (!script.Fault().empty()) throw std::runtime_error(script.Fault());
  }
  // Uses a fixed step, unlike Play. So 100 calls are the same 100 / 60 = 1.67 seconds of the game
  // on a fast and on a slow machine.
  void RunFrame() { _engine.RunFrame(1 / 60.f); }

 private:
  // Static, because it runs while _engine is still being initialised. The variables have to be set
  // before the engine starts, since OpenAL Soft and SDL look at them when they open the sound and
  // the renderer. The wave driver writes the sound to a file, which here is /dev/null.
  static Engine::Options Prepare() {
    std::filesystem::create_directories(folder);
    // The stream is a temporary, so the file is written and closed at the end of this statement,
    // before its path is passed on.
    std::ofstream(folder / "sound.conf") << "drivers=wave\n[wave]\nfile=/dev/null\n";
    Files::SetData(folder);
    ::setenv("ALSOFT_CONF", (folder / "sound.conf").c_str(), 1);
    ::setenv("SDL_RENDER_DRIVER", "software", 1);
    ::setenv("SDL_FRAMEBUFFER_ACCELERATION", "0", 1);
    return {.screen = {}, .seed = 1};
  }

  static inline const Files::Path folder = std::filesystem::temp_directory_path() / "seaside-bench";
  Engine _engine{Prepare()};
};

// Counts the processor time of all threads of the process. Time spent waiting for the clock isn't
// in it. For example, 2 s and 500000000 ns give 2000 + 500 = 2500 ms.
double ProcessorMilliseconds() {
  timespec now{};
  ::clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1000 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Of a frame, while nobody presses anything and all pictures near by have been composed.
double FrameMilliseconds(Window& window) {
  window.Play("wait 6s\n");
  constexpr int kFrames = 100;
  // Read after the script, so the six seconds of settling don't count. If the 100 frames then take
  // 800 ms, the result is 8.
  const double begin = ProcessorMilliseconds();
  for (int i = 0; i < kFrames; ++i) window.RunFrame();
  return (ProcessorMilliseconds() - begin) / kFrames;
}

// For everything that is started from here on.
void KeepToOneCore() {
  // The 0 below means the calling thread, and threads started later inherit its mask. Those that
  // already run keep their own, so this has to be called before a Window is made. The present core
  // is surely one that the process may use.
  cpu_set_t core;
  CPU_ZERO(&core);
  CPU_SET(::sched_getcpu(), &core);
  ::sched_setaffinity(0, sizeof core, &core);
}

// Reads the file word by word until the label, and takes the number behind it only then. The
// number is in kilobytes: 250000 gives 250.
double ResidentMegabytes() {
  std::ifstream status("/proc/self/status");
  for (std::string word; status >> word;)
    if (double kilobytes = 0; word == "VmRSS:" && status >> kilobytes) return kilobytes / 1000;
  throw std::runtime_error("the system doesn't say how much memory there is");
}

constexpr const char* kArrival = R"(
wait 20s until TotalGameManager._sceneType == MAIN_SCENE
wait 2s
)";

// On foot along the streets from the arrival to the beach, running.
constexpr const char* kToTheBeach = R"(
keydown LeftShift
hold Horizontal 1
wait 60s until BaseSceneManager.MainPlayerScene == scene_pinshuijie
wait 60s until BaseSceneManager.MainPlayerScene == scene_fengtanlu
wait 60s until BaseSceneManager.MainPlayerScene == scene_lihuawan
wait 8s
hold Horizontal 0
keyup LeftShift
)";

constexpr const char* kRound = R"(
run enter scene_main_to_scene_quickmart
wait 3s
run enter scene_quickmart_to_scene_main
wait 3s
run enter scene_main_to_scene_zhuzilin
wait 3s
run enter scene_zhuzilin_to_scene_main
wait 3s
)";

// Begins in scene_lihuawan, where the walk to the beach ends, and finishes in the main scene. So
// the whole round is closed and can be played twice.
constexpr const char* kWayBack = R"(
run enter scene_lihuawan_to_scene_haidi
wait 5s
run enter scene_haidi_to_scene_lihuawan
wait 3s
run enter scene_lihuawan_to_scene_lihuawan_cape
wait 4s
run enter scene_lihuawan_cape_to_scene_lihuawan
wait 3s
run enter scene_lihuawan_to_scene_fengtanlu
wait 3s
run enter scene_fengtanlu_to_scene_yico
wait 3s
run enter scene_yico_to_scene_fengtanlu
wait 3s
run enter scene_fengtanlu_to_scene_pinshuijie
wait 3s
run enter scene_pinshuijie_to_scene_akea
wait 3s
run enter scene_akea_to_scene_pinshuijie
wait 3s
run enter scene_pinshuijie_to_scene_main
wait 3s
)";

// After a second round it must not have grown.
const Bench memory{"window: memory after every street, shops and the sea", "MB", 250, [] {
                     Window window("mainscene");
                     const std::string round = std::string(kRound) + kToTheBeach + kWayBack;
                     window.Play(kArrival + round);
                     // The first reading comes after a full round, when each place has been
                     // visited once. What is loaded once and kept is therefore in both readings.
                     // From 200 MB, 210 still pass and 211 throw.
                     const double first = ResidentMegabytes();
                     window.Play(round);
                     const double second = ResidentMegabytes();
                     if (second > first * 1.05)
                       throw std::runtime_error("it grows: " + std::to_string(first) + " MB, then " +
                                                std::to_string(second));
                     return std::max(first, second);
                   }};

const Bench waits{"window: longest wait for a picture, to the beach", "ms", 4, [] {
                    Window window("mainscene");
                    window.Play(kArrival);
                    // Set back after the arrival, so that the waits of the start don't count.
                    // Opening the map at the end does. The value is in seconds and is returned in
                    // milliseconds.
                    Pictures::instance().longestWait = 0;
                    window.Play(std::string(kToTheBeach) + "run show_panel MapPanel\nwait 1s\n");
                    return Pictures::instance().longestWait * 1000;
                  }};

// Through a door, from the street's music to the shop's.
const Bench silence{
    "window: silence at a door, before the music", "s", 0.2, [] {
      Window window("mainscene");
      // Three steps: the street's music is heard, then the door is passed and the music stops,
      // then it is heard again. Only the last step is timed.
      window.Play(std::string(kArrival) + "wait 10s until @bgm_manager/AudioSource.isHeard == true\n");
      window.Play(
          "run enter scene_main_to_scene_quickmart\nwait 3s until @bgm_manager/AudioSource.isHeard == "
          "false\n");
      return SecondsOf([&] { window.Play("wait 5s until @bgm_manager/AudioSource.isHeard == true\n"); });
    }};

const Bench title{"window: processor time of the title's frame", "ms", 14, [] {
                    Window window("start_scene");
                    window.Play("wait 3s\n");
                    return FrameMilliseconds(window);
                  }};

// At 60 frames a second there are 16.7 ms for each; a room leaves some of them for slower machines.
const Bench town{"window: the town's frame on a single core", "ms", 8, [] {
                   KeepToOneCore();
                   Window window("mainscene");
                   window.Play(kArrival);
                   return FrameMilliseconds(window);
                 }};

const Bench night{"window: the town's night frame on a single core", "ms", 12, [] {
                    KeepToOneCore();
                    Window window("mainscene");
                    window.Play(std::string(kArrival) + "run clock 21 0\nwait 2s\n");
                    return FrameMilliseconds(window);
                  }};

// The town goes on behind them. The dearest counts.
const Bench games{
    "window: the town's frame behind songs and debates", "ms", 8, [] {
      KeepToOneCore();
      Window window("mainscene");
      window.Play(kArrival);
      double most = 0;
      for (const char* game : {"run play_score romanza\nwait 1s\n",
                               "key Escape\nwait 1s\nrun show_panel DancePlayPanel\nwait 1s\n",
                               "run hide_panel DancePlayPanel\nwait 1s\nrun negotiate fu_meng\n"
                               "wait 9s until CardFightSystem.IsPlayersTurn == true\nwait 1s\n"}) {
        window.Play(game);
        // The order of the scripts matters, as each one first closes what the one before it
        // opened. The maximum is kept, so a cheap game can't hide a dear one: 5, 7 and 6 ms give
        // 7.
        most = std::max(most, FrameMilliseconds(window));
      }
      return most;
    }};

const Bench room{
    "window: a room's frame on a single core", "ms", 4, [] {
      KeepToOneCore();
      Window window("mainscene");
      window.Play(std::string(kArrival) + "run enter scene_como_ground_3_to_scene_como_room\nwait 3s\n");
      return FrameMilliseconds(window);
    }};

}  // namespace
}  // namespace seaside
