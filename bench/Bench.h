#pragma once
#include <functional>
#include <string>

namespace seaside {

// A figure of the bench: `static const Bench bench{"physics: 2,000 triggers", "ms a step", 0.15, [] { ...
// }};` The function sets its own scene up, and returns the figure.
struct Bench {
  Bench(std::string name, std::string unit, double budget, std::function<double()> measure);
};

// The processor time of this thread, in milliseconds: other programs on the machine change it little.
double ProcessorTime();
double SecondsOf(const std::function<void()>& call);  // once, by the clock
// The processor time that one call takes: the median of many, after a few to warm up.
double Milliseconds(const std::function<void()>& call, int times = 200);

}  // namespace seaside
