/*
 * Measures what dressed people cost to draw: the time of a frame in which a new look appears, and
 * the draw calls of a frame with all looks side by side. Both figures build a Town, which is a
 * headless engine with a camera and a tiny target, add a person for each row of PeopleLookConfig,
 * and draw.
 */
#include "Bench.h"
#include "engine/Engine.h"
#include "engine/animation/Figure.h"
#include "engine/assets/Templates.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Device.h"
#include "engine/draw/Screen.h"
#include "engine/scene/World.h"
#include "tables/PeopleLookConfig.h"

namespace seaside {
namespace {

struct Town {
  Town() {
    PeopleLookConfig::Init();
    engine.RunFrame(1 / 60.f);
  }
  double Draw() {  // in milliseconds, but for the pixels; others help to compose pictures
    // By the clock, because ProcessorTime counts this thread alone and would miss the helpers.
    return 1000 * SecondsOf([&] {
             engine.RunFrame(1 / 60.f);
             Screen::instance().DrawCamera(*camera, target);
           });
  }
  static Ref<Object> Add(const PeopleLookConfig& look, float x) {
    const Ref<Object> person = Templates::instance().Create("person");
    person->SetLocalPosition({x, 0});
    for (const std::string& id : look.Clothes) person->Get<Figure>()->Dress(id);
    return person;
  }

  // Members are built in the order of their declaration, so the engine stands before the camera is
  // created in the World.
  Engine engine{[] {
    Engine::Options options;
    options.screen.headless = true;
    return options;
  }()};
  const Ref<Camera> camera = World::instance().Create("camera")->Add<Camera>();
  const Target target{16, 9};
};

// Pictures that nobody has seen yet are composed for the frame that shows them.
const Bench firstTime{"clothes: somebody new comes into view", "ms", 10, [] {
                        Town town;
                        double total = 0;
                        for (const PeopleLookConfig& look : PeopleLookConfig::Rows()) {
                          const Ref<Object> person = Town::Add(look, 0);
                          total += town.Draw();
                          // Gone before the next look is added, so that each timed frame has one
                          // person.
                          person->DestroyNow();
                        }
                        return total / static_cast<double>(PeopleLookConfig::Rows().Size());
                      }};

const Bench calls{
    "clothes: forty townspeople in view", "draw calls", 100, [] {
      Town town;
      float x = -8;
      // The first stands at x = -7.6, the fortieth at 8.
      for (const PeopleLookConfig& look : PeopleLookConfig::Rows()) Town::Add(look, x += 0.4f);
      town.Draw();
      Screen::instance().SavePicture(std::filesystem::temp_directory_path() / "seaside-bench.png");
      return static_cast<double>(Screen::instance().DrawCalls());
    }};

}  // namespace
}  // namespace seaside
