/*
 * Measures the engine piece by piece: the start of the program, drawn frames full of sprites or
 * walking people, and physics steps with bodies or triggers. The start is timed by running the
 * program as a separate process. The other figures build a headless Engine first, fill the World
 * with their own scene, and give one frame or one step to Milliseconds, which repeats it, so the
 * scene goes on changing from call to call.
 */
#include "Bench.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Figure.h"
#include "engine/assets/Templates.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

#include <chrono>
#include <cstdlib>

namespace seaside {
namespace {

Engine::Options Headless() {
  Engine::Options options;
  options.screen.headless = true;
  options.seed = 1;
  return options;
}

// The whole program, from its call to the end of its first frames.
const Bench startUp{
    "engine: start to the first frames of the title", "s", 0.5, [] {
      // The program is looked for in the folder of the running bench itself, whatever the working
      // directory is.
      const Files::Path program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("seaside");
      const Files::Path script = std::filesystem::temp_directory_path() / "seaside-bench.play";
      Files::Write(script, "frames 2\nexpect TotalGameManager._sceneType == START_SCENE_\n");
      const std::string call =
          "'" + program.string() + "' --headless --scene start_scene --script '" + script.string() + "'";
      // By the clock, because the work is done in another process, which ProcessorTime would not
      // count. A status other than 0 throws, and that fails this figure alone, as Apart runs it in
      // its own child.
      return SecondsOf([&] {
        if (std::system(call.c_str()) != 0) throw std::runtime_error("the program did not start");
      });
    }};

// A frame with all that drawing costs but the pixels themselves.
double DrawnFrame(Engine& engine, Camera& camera) {
  const Target target(16, 9);
  return Milliseconds([&] {
    engine.RunFrame(1 / 60.f);
    Screen::instance().DrawCamera(camera, target);
  });
}

// Shifts its object by 0.01 a frame, to the right above y = 0 and to the left elsewhere, so each
// sprite has a new position in each frame. Over the 221 frames that Milliseconds runs, that makes
// about 2.2 units.
struct Drifter : Component {
  void OnFrame() override {
    const Vec3 at = Host().LocalPosition();
    Host().SetLocalPosition({at.x + (at.y > 0 ? 0.01f : -0.01f), at.y, at.z});
  }
};

const Bench sprites{"engine: frame with 5,000 moving sprites", "ms", 1.5, [] {
                      Engine engine(Headless());
                      World& world = World::instance();
                      const Ref<Camera> camera = world.Create("camera")->Add<Camera>();
                      for (int i = 0; i < 5000; ++i) {
                        const Ref<Object> leaf = world.Create("leaf");
                        leaf->SetLocalPosition({Random::Real(-8, 8), Random::Real(-4, 4)});
                        leaf->Add<SpriteRenderer>()->SetSprite("white");
                        leaf->Add<Drifter>();
                      }
                      return DrawnFrame(engine, *camera);
                    }};

void AddBox(Vec2 at, Vec2 size, bool trigger, bool moves) {
  const Ref<Object> box = World::instance().Create("box");
  box->SetLocalPosition({at.x, at.y});
  if (moves) box->Add<Body>();
  box->Add<BoxCollider>([&](BoxCollider& collider) {
    collider.SetSize(size);
    collider.SetTrigger(trigger);
  });
}

const Bench bodies{
    "engine: step with 500 bodies, 200 moving", "ms", 0.4, [] {
      Engine engine(Headless());
      AddBox({0, -1}, {2000, 1}, false, false);
      // These 300 start at x = 0 to 598, two apart and one wide, so that they don't touch each
      // other. The 200 after them are the moving ones: they start at x = -2 to -400, at heights
      // from 100 to 106.
      for (int i = 0; i < 300; ++i) AddBox({static_cast<float>(i) * 2, 0}, {1, 1}, false, true);
      for (int i = 0; i < 200; ++i)
        AddBox({-static_cast<float>(i) * 2 - 2, 100 + static_cast<float>(i % 7)}, {1, 1}, false, true);
      return Milliseconds([] { Physics::instance().RunStep(); });
    }};

const Bench triggers{
    "engine: step with 2,000 triggers, 40 moving", "ms", 0.05, [] {
      Engine engine(Headless());
      std::vector<Ref<Object>> walkers;
      // A grid of 200 columns, 2 apart, and 10 rows, 3 apart: number 457 comes to x = 114, y = 6.
      for (int i = 0; i < 2000; ++i)
        AddBox({static_cast<float>(i % 200) * 2, static_cast<float>(i / 200) * 3}, {1.5f, 1.5f}, true, false);
      for (int i = 0; i < 40; ++i) {
        const Ref<Object> walker = World::instance().Create("walker");
        walker->SetLocalPosition({static_cast<float>(i) * 9, 0});
        walker->Add<BoxCollider>()->SetTrigger(true);
        walkers.push_back(walker);
      }
      // The walkers start on the lowest row of the grid, 9 apart. At 0.02 a step, the 221 steps
      // take each of them 4.42 units along it, past two columns of triggers, so overlaps begin and
      // end while the time is taken.
      return Milliseconds([&] {
        for (const Ref<Object>& walker : walkers)
          walker->SetLocalPosition(walker->LocalPosition() + Vec3(0.02f, 0));
        Physics::instance().RunStep();
      });
    }};

const Bench figures{
    "engine: frame with 40 people walking", "ms", 1, [] {
      Engine engine(Headless());
      const Ref<Camera> camera = World::instance().Create("camera")->Add<Camera>();
      for (int i = 0; i < 40; ++i) {
        const Ref<Object> person = Templates::instance().Create("person");
        person->SetLocalPosition({static_cast<float>(i) * 0.3f - 6, 0});
        for (const char* piece : {"hair_1", "bai_han_shan", "lan_da_duan_ku", "liang_tuo_xie"})
          person->Get<Figure>()->Dress(piece);
        person->GetBelow<Animator>()->Play("walk");
      }
      return DrawnFrame(engine, *camera);
    }};

}  // namespace
}  // namespace seaside
