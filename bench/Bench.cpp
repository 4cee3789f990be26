/*
 * Collects the figures that Bench constructors register before main starts, then measures the
 * wanted ones and prints each beside its budget. main sorts them by name, picks them by the words
 * of the command line and hands each function to Apart, which runs it in a forked child and gets
 * one double back through a pipe. The three clocks here are for the measuring functions
 * themselves.
 */
#include "Bench.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <optional>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace seaside {

namespace {
struct Figure {
  std::string name, unit;
  double budget;
  std::function<double()> measure;
};
// A static inside a function exists from its first use on, so Bench objects in other source files
// can register in whatever order their files are initialised.
std::vector<Figure>& Figures() {
  static std::vector<Figure> figures;
  return figures;
}
}  // namespace

// Each figure in a process of its own: none inherits the memory and the threads of those before it.
static std::optional<double> Apart(const std::function<double()>& measure) {
  int ends[2];
  if (::pipe(ends) != 0) return {};
  // The child inherits a copy of what stdout still buffers, and might print it a second time.
  std::fflush(stdout);
  const pid_t child = ::fork();
  if (child == 0) {
    try {
      const double value = measure();
      if (::write(ends[1], &value, sizeof value) == sizeof value) std::_Exit(0);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s\n", error.what());
    }
    std::_Exit(1);
  }
  ::close(ends[1]);
  double value = 0;
  // The parent has closed its own writing end, so a child that dies without a value makes this
  // read return 0 instead of waiting for ever.
  const bool isMeasured = child > 0 && ::read(ends[0], &value, sizeof value) == sizeof value;
  ::close(ends[0]);
  if (child > 0) ::waitpid(child, nullptr, 0);
  return isMeasured ? std::optional(value) : std::nullopt;
}

Bench::Bench(std::string name, std::string unit, double budget, std::function<double()> measure) {
  Figures().push_back({std::move(name), std::move(unit), budget, std::move(measure)});
}

double ProcessorTime() {
  timespec now{};
  ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

double SecondsOf(const std::function<void()>& call) {
  const auto start = std::chrono::steady_clock::now();
  call();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

double Milliseconds(const std::function<void()>& call, int times) {
  std::vector<double> taken;
  // For 200 times, i runs from -21 to 199: 21 calls warm up and 200 are kept.
  for (int i = -times / 10 - 1; i < times; ++i) {
    const double start = ProcessorTime();
    call();
    if (i >= 0) taken.push_back(ProcessorTime() - start);
  }
  // Only the middle element gets its sorted place, which is enough for the median. times must be
  // at least 1.
  std::nth_element(taken.begin(), taken.begin() + times / 2, taken.end());
  return taken[static_cast<size_t>(times / 2)];
}

}  // namespace seaside

int main(int argc, char** argv) {
  using namespace seaside;
  Log::SetPrinted(LogLevel::Warning);
  auto& figures = Figures();
  std::sort(figures.begin(), figures.end(), [](const Figure& a, const Figure& b) { return a.name < b.name; });
  for (const Figure& figure : figures) {
    const bool isWanted = argc < 2 || std::any_of(argv + 1, argv + argc, [&](const char* word) {
                            return figure.name.find(word) != std::string::npos;
                          });
    if (!isWanted) continue;
    const std::optional<double> measured = Apart(figure.measure);
    if (!measured) {
      std::printf("%-52s    failed\n", figure.name.c_str());
      continue;
    }
    const double value = *measured;
    std::printf("%-52s %9.3f %-10s budget %g%s\n", figure.name.c_str(), value, figure.unit.c_str(),
                figure.budget, value > figure.budget ? "  OVER" : "");
    std::fflush(stdout);
  }
}
