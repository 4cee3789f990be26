#pragma once
#include "engine/base/Ref.h"

namespace seaside {

class Object;

// Anything that can take part in a talk: a character's controller, or an animal.
class DialogableTarget {
 public:
  virtual ~DialogableTarget() = default;
  virtual Ref<Object> GetObj() = 0;
  virtual void SetIsInDialog(bool val) = 0;
};

}  // namespace seaside
