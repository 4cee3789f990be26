#pragma once
#include "core/CommonOption.h"
#include "core/Singleton.h"

#include <memory>
#include <optional>
#include <vector>

namespace seaside {

class PawnController;

// An activity at a landmark, such as the morning market or music at the campfire.
struct TownActivity {
  std::string _activity_id, _landmark_id;
  std::optional<CommonOption> _option;  // what the player can do there
};

// The activities that are running now. They aren't saved: their owners add them again after loading.
class TownActivityManager : public SingletonManager<TownActivityManager> {
 public:
  // Each change sends ON_TOWN_ACTIVITY_UPDATE. Adding an id again has no effect.
  void AddTownActivity(const std::string& id, const std::string& landmarkId,
                       std::optional<CommonOption> option = {});
  void RemoveTownActivity(std::string_view id);

  std::shared_ptr<TownActivity> GetRunningTownActivity(std::string_view id) const;
  std::vector<std::shared_ptr<TownActivity>> GetInActivityRegion(Ref<PawnController> pawn) const;
  bool CheckIsInActRegion(std::string_view id, Ref<PawnController> pawn) const;

 private:
  std::vector<std::shared_ptr<TownActivity>> _allRunningTownActivities;
};

}  // namespace seaside
