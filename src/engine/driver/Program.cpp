/*
 * Turns the command line into settings and guides the run frame by frame. The options are read in
 * the constructor, and one that can't be used, or that finishes its work right there, sets the
 * exit code. A set exit code is what marks the run as over, so the caller asks IsOver before it
 * makes an engine. After that each BeginFrame opens the scene, checks the content or plays the
 * script, whichever is due.
 */
#include "engine/driver/Program.h"

#include "engine/assets/Scenes.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/driver/ContentCheck.h"
#include "engine/driver/PlayScript.h"
#include "engine/time/Tasks.h"

#include <cstdio>

namespace seaside {

namespace {
constexpr const char* kHelp =
    "  --headless         without a window, at full speed, with exact frame times\n"
    "  --script FILE      plays a script; the exit code is 0 only if all that it expects held\n"
    "  --script -         plays the commands that come on the standard input\n"
    "  --scene NAME       opens this scene first\n"
    "  --data DIR         keeps saves and settings there\n"
    "  --seed N           fixes chance\n"
    "  --size 1280x720    size of the picture\n"
    "  --log              prints all that the game logs, not only what went wrong; scripts always do\n"
    "  --check-content    loads everything and names what leads nowhere\n"
    "  --prepare-scenes   gives an id to every object of a scene that asks for one\n";
constexpr int kWrongUse = 2;
}  // namespace

Program::Program(int argc, const char* const* argv) {
  try {
    Read(argc, argv);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n%s", error.what(), kHelp);
    _exitCode = kWrongUse;
  }
}

// Stands here because the script's unique_ptr needs the whole PlayScript type, which the header
// only declares.
Program::~Program() = default;

void Program::Read(int argc, const char* const* argv) {
  for (int i = 1; i < argc; ++i) {
    const std::string option = argv[i];
    const auto value = [&]() -> std::string {
      if (i + 1 == argc) throw std::runtime_error(option + " needs a value");
      return argv[++i];
    };
    // Names the word that value() has just moved to, so it may only be used after value().
    const auto wrong = [&] { return std::runtime_error(option + " can't be " + argv[i]); };
    if (option == "--headless") {
      _engine.screen.headless = true;
    } else if (option == "--script") {
      _scriptFile = value();
      Log::SetPrinted(LogLevel::Info);
    } else if (option == "--scene") {
      _scene = value();
    } else if (option == "--data") {
      Files::SetData(value());
    } else if (option == "--seed") {
      int64_t seed = 0;
      if (!ParseInt(value(), seed)) throw wrong();
      _engine.seed = static_cast<uint64_t>(seed);
    } else if (option == "--size") {
      const std::string size = value();
      const auto parts = Split(size, 'x');
      if (parts.size() != 2 || !ParseInt(parts[0], _engine.screen.width) ||
          !ParseInt(parts[1], _engine.screen.height) || _engine.screen.width < 1 || _engine.screen.height < 1)
        throw wrong();
    } else if (option == "--log") {
      Log::SetPrinted(LogLevel::Info);
    } else if (option == "--check-content") {
      _checksContent = _engine.screen.headless = true;
      ContentCheck::Begin();
    } else if (option == "--prepare-scenes") {
      _exitCode = PrepareScenes();
    } else if (option == "--help") {
      std::printf("%s", kHelp);
      _exitCode = 0;
    } else {
      throw std::runtime_error("there is no option " + option);
    }
  }
}

int Program::PrepareScenes() {
  int faults = 0;
  for (const Files::Path& file : Scenes::FilesWithIds()) {
    try {
      if (const int given = Scenes::FillInIds(file, true)) std::printf("%s: %d new\n", file.c_str(), given);
    } catch (const std::exception& error) {
      // A faulty file is reported and the others still get their ids; the result is 1 for any
      // number of faults.
      std::fprintf(stderr, "%s: %s\n", file.c_str(), error.what());
      ++faults;
    }
  }
  return faults > 0;
}

bool Program::BeginFrame() {
  if (IsOver()) return false;
  if (_frames++ == 0) {
    if (IsHeadless()) Tasks::instance().SetWaiting(true);
    // The script is made before the scene switches, so its log listener is already there for
    // errors from that. Its commands begin with the next call.
    if (!_scriptFile.empty()) _script = std::make_unique<PlayScript>(_scriptFile);
    Scenes::instance().Switch(_scene);
    return true;
  }
  if (_checksContent) {
    // _frames is 2 in the second call, so the check runs in the third.
    if (_frames == 2) return true;  // the scene starts, and the game loads its tables
    const int faults = ContentCheck::RunAll();
    std::printf("%d faults in the content\n", faults);
    _exitCode = faults > 0;
    return false;
  }
  // Without a script the run is not ended here. With one, false means that it is over, and an
  // empty fault that all of it held.
  if (!_script || _script->RunFrame()) return true;
  if (!_script->Fault().empty()) std::printf("%s\n", _script->Fault().c_str());
  _exitCode = _script->Fault().empty() ? 0 : 1;
  return false;
}

}  // namespace seaside
