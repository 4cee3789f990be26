#include "engine/Engine.h"
#include "engine/draw/Screen.h"
#include "engine/driver/Program.h"
#include "engine/text/Fonts.h"
#include "platform/Platform.h"

using namespace seaside;

int main(int argc, char** argv) {
  Program program(argc, argv);
  if (program.IsOver()) return program.ExitCode();
  try {
    Fonts::CheckInstalled();
    Engine engine(program.EngineOptions());
    if (!program.IsHeadless())
      Platform::instance().KeepFestivalsBy([] { return ToLocalDate(); });  // scripts play alike on any day
    engine.Run([&] { return program.BeginFrame(); }, program.IsHeadless() ? Program::kFrame : 0);
    return program.ExitCode();
  } catch (const std::exception& error) {  // something that the game can't do without is missing
    Screen::TellFailure(error.what(), /*inWindow=*/!program.IsHeadless());
    return 1;
  }
}
