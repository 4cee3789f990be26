#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Service.h"

namespace seaside {

// A clip, ready to play.
struct Sound {
  static constexpr int kRate = 44100;
  std::string id;
  std::vector<int16_t> samples;  // one channel
  float Seconds() const { return static_cast<float>(samples.size()) / kRate; }
};

// The clips of content/sounds, played from note and envelope descriptions when first asked for.
class Sounds : public Service<Sounds> {
 public:
  Sounds();
  ~Sounds();
  // None for an unknown id, which is silence.
  std::shared_ptr<const Sound> Get(std::string_view id);
  bool Has(std::string_view id) const;

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
