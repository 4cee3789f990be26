#pragma once
#include "engine/scene/Object.h"

namespace seaside {

// A thing in the world that plays music, such as the piano.
class MusicSource {
 public:
  virtual ~MusicSource() = default;
  virtual Ref<Object> GetObj() const = 0;
  virtual bool GetIsPlay() const = 0;
};

}  // namespace seaside
