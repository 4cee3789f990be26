#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Json;

struct FishTankEntry {
  std::string item_id;
  int capacity = 0;  // the room that the tank offers
};
struct FishEntry {
  std::string item_id;
  int capacity = 0;  // the room that the fish needs
};
struct FishSystemConfig {
  std::vector<FishTankEntry> fish_tank_config;
  std::vector<FishEntry> fish_config;
};

// The room that fish need, and that fish tanks offer.
class FishConfigManager {
 public:
  void LoadConfig(const std::string& asset);  // the name of a file in content/texts
  void Read(const Json& config);

  const FishSystemConfig& Config() const { return _config; }
  // These return none for other items.
  const FishEntry* GetFishConfig(std::string_view item) const;
  const FishTankEntry* GetFishTankEntry(std::string_view item) const;

 private:
  FishSystemConfig _config;
};

}  // namespace seaside
