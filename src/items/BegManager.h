#pragma once
namespace seaside {

// The registry of all bags.
class BegManager {
 public:
  void Init() {}
  void OnGameStart() {}
  void OnArchiveTimeStamp() {}
  void OnGameEnd() {}
};

}  // namespace seaside
