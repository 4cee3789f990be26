/*
 * Times the needs and buffs of forty characters added to a new town, each with five buffs. Each of
 * the 6,000 rounds moves the game's clock on and then calls the updates by hand. No engine frame
 * runs in the loop, so the rest of the town is not counted.
 */
#include "Bench.h"
#include "Town.h"
#include "characters/buffs/Buffs.h"
#include "characters/buffs/PawnBuffManager.h"
#include "characters/state/PlayerState.h"
#include "core/time/ClockManager.h"
#include "engine/assets/Templates.h"

namespace seaside {
namespace {

// What the needs, moods and states of forty people cost a frame while time runs ten times as fast.
const Bench needs{
    "people: needs and moods of 40, a frame", "ms", 0.02, [] {
      Town engine;
      std::vector<Ref<PlayerState>> people;
      for (int i = 0; i < 40; ++i) {
        people.push_back(Templates::instance().Create("character")->Get<PlayerState>());
        PlayerState& person = *people.back();
        person._people_name = std::to_string(i);
        person.Init();
        for (const char* id : {"ji_mo", "ya_yi", "bao_fu_wan", "qing_du_gan_mao", "xin_yun_kuang_gong_I"})
          person.BuffMgr()->AddBuff(Buffs::CreateBuffById(id, person));
      }

      constexpr int kFrames = 6000;
      G_Time& time = ClockManager::instance->G_Time();
      double spent = 0;
      for (int i = 0; i < kFrames; ++i) {
        // Set before the timing starts, so the cost of moving the clock stays out.
        time.SetSecondTimeStamp(time.SecondTimeStamp() + 8);
        const double start = ProcessorTime();
        for (const auto& person : people) {
          person->OnFrame();
          person->BuffMgr()->OnFrame();
          // Seven rounds of 8 seconds are 56 seconds of the game.
          if (i % 7 == 0) person->BuffMgr()->TickBuffRunning();  // a game minute
        }
        spent += ProcessorTime() - start;
      }
      return spent / kFrames;
    }};

}  // namespace
}  // namespace seaside
