/*
 * Checks files, the claim on a folder and random numbers against real system limits and locks. The
 * file test makes a write fail halfway and looks at what is left on disk; the claim test holds a
 * competing lock itself; the random test feeds in known shares of a range and then draws freely.
 */
#include "engine/base/FolderClaim.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/resource.h>

namespace seaside {
namespace {

TEST(Files, AFailedWriteLeavesTheOldFile) {
  const Files::Path folder = Files::Path(testing::TempDir()) / "seaside-files",
                    file = folder / "deep" / "a.save";
  std::filesystem::remove_all(folder);
  ASSERT_TRUE(Files::Write(file, "old"));
  std::string text, log;
  const int listener = Log::OnEntry().Add(Owner(), [&](const LogEntry& entry) { log = entry.message; });

  // A limit on the size of files stands for a full disk.
  rlimit limit{};
  ::getrlimit(RLIMIT_FSIZE, &limit);
  // The hard limit stays as it was, since a process without privileges couldn't raise it again
  // afterwards.
  const rlimit small{1000, limit.rlim_max};
  // Writing past the limit raises SIGXFSZ, which by default ends the process. Ignored, it lets the
  // write return an error instead.
  const auto before = std::signal(SIGXFSZ, SIG_IGN);
  ::setrlimit(RLIMIT_FSIZE, &small);
  // 5000 bytes against a limit of 1000, so the write fails after it has begun and not at the
  // opening of the file.
  const bool isWritten = Files::Write(file, std::string(5000, 'x'));
  ::setrlimit(RLIMIT_FSIZE, &limit);
  std::signal(SIGXFSZ, before);

  EXPECT_FALSE(isWritten);
  EXPECT_NE(log.find("a.save"), log.npos);
  EXPECT_TRUE(Files::Read(file, text));
  EXPECT_EQ(text, "old");
  EXPECT_FALSE(Files::Write(folder / "deep", "a folder is there"));
  EXPECT_FALSE(Files::Write(file / "below", "a file is there"));
  EXPECT_FALSE(Files::Read(folder, text));
  Files::Write(folder / "b.save", "");
  // And nothing half written.
  EXPECT_EQ(Files::List(folder, ".save", true), (std::vector{folder / "b.save", file}));
  // Without the filter for ".save" there are still two files, so no leftover hides under another
  // ending, and the folder "deep" isn't counted.
  EXPECT_EQ(Files::List(folder, "", true).size(), 2u);
  EXPECT_TRUE(Files::List(folder / "nowhere", "").empty());
  Log::OnEntry().Remove(listener);
}

TEST(Files, TheDataFolderServesOneProcess) {
  const Files::Path folder = Files::Path(testing::TempDir()) / "seaside-claimed";
  std::filesystem::create_directories(folder);
  // A flock lock belongs to the opened file and not to the process, so a second opening here
  // competes just as another process would.
  const int other = ::open(folder.c_str(), O_RDONLY);
  ASSERT_EQ(::flock(other, LOCK_EX), 0);
  EXPECT_FALSE(FolderClaim::Take(folder));
  ::close(other);
  EXPECT_TRUE(FolderClaim::Take(folder));
  // Whoever holds the claim may ask again and still gets it.
  EXPECT_TRUE(FolderClaim::Take(folder));
}

TEST(Random, BothEndsOfRealsAndTheLowerEndOfWholeNumbersCount) {
  const struct {
    float share, real;
    int whole;
  } cases[] = {{0, 0.1f, -2}, {0.5f, 0.4f, 0}, {1, 0.7f, 2}};
  for (const auto& [share, real, whole] : cases) {
    // One share for each of the four draws below, so that all of them see the same one.
    Random::Expect({share, share, share, share});
    EXPECT_FLOAT_EQ(Random::Real(0.1f, 0.7f), real);
    // The upper end is left out: -2 to 2 are five numbers, and a share of 0.5 gives -2 + 2 = 0. A
    // share of 1 would land on 3 and must be held at 2.
    EXPECT_EQ(Random::Int(-2, 3), whole);
    EXPECT_FALSE(Random::Chance(0));
    EXPECT_TRUE(Random::Chance(1));
  }
  // Equal ends leave no number in between, and the lower end is returned.
  EXPECT_EQ(Random::Int(5, 5), 5);
  int seen[3] = {};
  for (int i = 0; i < 3000; ++i) ++seen[Random::Int(0, 3)];
  for (const int count : seen) EXPECT_NEAR(count, 1000, 200);
  // The width of this range is 2^32 - 1, more than an int can hold.
  EXPECT_GE(Random::Int(INT32_MIN, INT32_MAX), INT32_MIN);
}

}  // namespace
}  // namespace seaside
