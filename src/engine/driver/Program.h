#pragma once
#include "engine/Engine.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>

namespace seaside {

class PlayScript;

// What the program was asked to do on its command line:
//   Program program(argc, argv);
//   if (program.IsOver()) return program.ExitCode();
//   Engine engine(program.EngineOptions());
//   while (program.BeginFrame() && engine.RunFrame(seconds)) {}
//   return program.ExitCode();
class Program {
 public:
  static constexpr float kFrame =
      1.f / 60;  // every frame of a headless run takes so long, whatever the clock says

  Program(int argc, const char* const* argv);
  ~Program();

  // Nothing is left to do: after --help, --prepare-scenes, a wrong option or the end of the script.
  bool IsOver() const { return _exitCode.has_value(); }
  // 0 only if everything that was expected held.
  int ExitCode() const { return _exitCode.value_or(0); }
  const Engine::Options& EngineOptions() const { return _engine; }
  bool IsHeadless() const { return _engine.screen.headless; }

  // Call it before each frame of the engine. The first one opens the scene. False when the run is over.
  bool BeginFrame();

 private:
  void Read(int argc, const char* const* argv);
  static int PrepareScenes();

  Engine::Options _engine;
  std::string _scene = "logoscene";
  std::filesystem::path _scriptFile;
  bool _checksContent = false, _hasBegun = false;
  std::unique_ptr<PlayScript> _script;
  std::optional<int> _exitCode;
};

}  // namespace seaside
