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
  // Each frame of a headless run advances the game by this time.
  static constexpr float kFrame = 1.f / 60;

  Program(int argc, const char* const* argv);
  ~Program();

  // True after --help, --prepare-scenes or a wrong option, and when the script is over.
  bool IsOver() const { return _exitCode.has_value(); }
  // 0 only if all expectations were met.
  int ExitCode() const { return _exitCode.value_or(0); }
  const Engine::Options& EngineOptions() const { return _engine; }
  bool IsHeadless() const { return _engine.screen.headless; }

  // Call it before each frame. The first call opens the scene. Returns false when the run is over.
  bool BeginFrame();

 private:
  void Read(int argc, const char* const* argv);
  static int PrepareScenes();

  Engine::Options _engine;
  std::string _scene = "logoscene";
  std::filesystem::path _scriptFile;
  bool _checksContent = false;
  int _frames = 0;
  std::unique_ptr<PlayScript> _script;
  std::optional<int> _exitCode;
};

}  // namespace seaside
