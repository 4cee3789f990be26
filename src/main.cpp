#include "engine/Engine.h"
#include "engine/driver/Program.h"
#include "platform/Platform.h"

using namespace seaside;

int main(int argc, char** argv) {
  Program program(argc, argv);
  if (program.IsOver()) return program.ExitCode();
  Engine engine(program.EngineOptions());
  if (!program.IsHeadless())
    Platform::instance().KeepFestivalsBy(ToLocalDate());  // scripts play alike on any day
  engine.Run([&] { return program.BeginFrame(); }, program.IsHeadless() ? Program::kFrame : 0);
  return program.ExitCode();
}
