#pragma once
namespace seaside {

// The kinds of tasks, by id.
class PawnTaskGroup {
 public:
  static void Init() {}
};

}  // namespace seaside
