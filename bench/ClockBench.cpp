/*
 * Takes the median of 100 calls that each add 100,000 seconds to the same G_Time.
 */
#include "Bench.h"
#include "core/time/G_Time.h"

namespace seaside {
namespace {

const Bench clock{"clock: 100,000 seconds of the game", "ms", 0.05, [] {
                    G_Time time;
                    return Milliseconds([&] { time.addSeconds(100000); }, 100);
                  }};

}  // namespace
}  // namespace seaside
