#pragma once
#include "engine/base/Files.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <string>
#include <unistd.h>

namespace seaside {

// An empty data folder for one test, on a device set to Chinese. Other runs of the tests have their own, but
// processes that the test starts use the same one.
class DataFolder {
 public:
  DataFolder() {
    ::setenv("SEASIDE_TEST_RUN", std::to_string(::getpid()).c_str(), 0);
    ::setenv("LC_ALL", "zh_CN.UTF-8", 1);
    Files::SetData(testing::TempDir() + "seaside_" + std::getenv("SEASIDE_TEST_RUN"));
    std::filesystem::remove_all(Files::Data());
  }
  ~DataFolder() {
    std::filesystem::remove_all(Files::Data());
    Files::SetData(_before);
  }
  DataFolder(const DataFolder&) = delete;
  DataFolder& operator=(const DataFolder&) = delete;

 private:
  const Files::Path _before = Files::Data();
};

}  // namespace seaside
