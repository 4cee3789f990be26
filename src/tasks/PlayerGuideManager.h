#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"

namespace seaside {

// Shows each hint at the right moment, until the player has done what it says or had the time to read it.
class PlayerGuideManager : public Tracked, public ArchiveInterface {
 public:
  void Init() {}
  void OnGameStart();
  void OnGameEnd();

  void BeginGuide(std::string_view guideId);  // ignored if the player has done it before
  void TickGuide();

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  OrderedMap<std::string, int> _guideHasInvokedDict;  // how often each was completed
};

}  // namespace seaside
