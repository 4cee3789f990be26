#pragma once
namespace seaside {

// Who talks with whom.
class PawnDialogManager {
 public:
  void OnGameStart() {}
};

}  // namespace seaside
