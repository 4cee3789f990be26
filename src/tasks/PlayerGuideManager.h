#pragma once
#include "core/save/ArchiveInterface.h"
#include "engine/base/Ref.h"

namespace seaside {

// Shows each hint of the guide panel when its moment has come, until the player has done what it says.
class PlayerGuideManager : public Tracked, public ArchiveInterface {
 public:
  void Init() {}
  void OnGameStart();
  void OnGameEnd();

  void BeginGuide(std::string_view guideId);  // unless it was done before
  void TickGuide();

  Json ArchiveSave() override;
  void ArchiveLoad(const Json& json) override;

 private:
  OrderedMap<std::string, int> _guideHasInvokedDict;  // how often each was done
};

}  // namespace seaside
