#include "engine/Engine.h"
#include "engine/driver/Program.h"

using namespace seaside;

int main(int argc, char** argv) {
  Program program(argc, argv);
  if (program.IsOver()) return program.ExitCode();
  Engine engine(program.EngineOptions());
  engine.Run([&] { return program.BeginFrame(); }, program.IsHeadless() ? Program::kFrame : 0);
  return program.ExitCode();
}
