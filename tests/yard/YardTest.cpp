#include "engine/Engine.h"
#include "engine/assets/Templates.h"
#include "engine/base/Json.h"
#include "engine/driver/PlayScript.h"
#include "engine/driver/Program.h"
#include "engine/time/Tasks.h"
#include "support/DataFolder.h"

namespace seaside {
namespace {

// The engine without a game: somebody walks, jumps and swims through a yard, and uses each widget of a panel.
struct YardTest : testing::TestWithParam<const char*> {};

TEST_P(YardTest, PlaysToTheEnd) {
  const DataFolder data;
  const Files::Path folder = Files::Content().parent_path() / "tests/yard";
  Engine engine({.screen = {.headless = true}, .seed = 1});
  Tasks::instance().SetWaiting(true);
  std::string yard;
  ASSERT_TRUE(Files::Read(folder / "yard.json", yard));
  const Json scene = Json::Parse(yard);
  for (const Json& record : scene.At("objects").Items())
    Templates::instance().Build(record, nullptr, "yard.json");
  PlayScript script(folder / GetParam());
  while (script.RunFrame()) engine.RunFrame(Program::kFrame);
  EXPECT_EQ(script.Fault(), "");
}

INSTANTIATE_TEST_SUITE_P(Scripts, YardTest, testing::Values("yard.play", "panel.play"));

}  // namespace
}  // namespace seaside
