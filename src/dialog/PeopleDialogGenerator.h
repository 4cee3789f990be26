#pragma once
namespace seaside {

// What each of the townspeople offers to talk about.
class PeopleDialogGenerator {
 public:
  static void Init() {}
};

}  // namespace seaside
