#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Json;

struct FishTankEntry {
  std::string item_id;
  int capacity = 0;  // the room it offers
};
struct FishEntry {
  std::string item_id;
  int capacity = 0;  // the room it takes
};
struct FishSystemConfig {
  std::vector<FishTankEntry> fish_tank_config;
  std::vector<FishEntry> fish_config;
};

// How much room fish need, and fish tanks have.
class FishConfigManager {
 public:
  void LoadConfig(const std::string& asset);  // a file of content/texts
  void Read(const Json& config);

  const FishSystemConfig& Config() const { return _config; }
  // None for another item.
  const FishEntry* GetFishConfig(std::string_view item) const;
  const FishTankEntry* GetFishTankEntry(std::string_view item) const;

 private:
  FishSystemConfig _config;
};

}  // namespace seaside
