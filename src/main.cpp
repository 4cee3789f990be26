#include "engine/Engine.h"
#include "engine/driver/Program.h"
#include "engine/text/Fonts.h"
#include "platform/Platform.h"

#include <cstdio>

using namespace seaside;

int main(int argc, char** argv) try {
  Program program(argc, argv);
  if (program.IsOver()) return program.ExitCode();
  Fonts::CheckInstalled();
  Engine engine(program.EngineOptions());
  if (!program.IsHeadless())
    Platform::instance().KeepFestivalsBy(ToLocalDate());  // scripts play alike on any day
  engine.Run([&] { return program.BeginFrame(); }, program.IsHeadless() ? Program::kFrame : 0);
  return program.ExitCode();
} catch (const std::exception& error) {  // something that the game can't do without is missing
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
