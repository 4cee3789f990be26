#pragma once
namespace seaside {

// What each buff of a negotiation does.
class CardBuffFuncGroup {
 public:
  static void Init() {}
};

}  // namespace seaside
