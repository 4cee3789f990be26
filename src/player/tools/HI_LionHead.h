#pragma once
#include "player/tools/HI_Tool.h"

namespace seaside {

// The animal's head in a lion dance. Its holder dances, and trees that it touches shake.
class HI_DanceHead : public HI_Tool {
 protected:
  void OnMiss() override {}  // dances
};

// The head of the lion. It also pushes what it hits.
class HI_LionHead : public HI_DanceHead {
 public:
  void OnHitItem(Ref<Object> beHitObj) override;
  void Describe(Fields& fields) override;

 private:
  Ref<Object> record_pos_left, record_pos_right;
};

}  // namespace seaside
