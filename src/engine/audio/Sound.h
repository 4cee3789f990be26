#pragma once
#include "engine/base/Service.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

class Score;

// A clip. How long it lasts is known at once; its samples are made when a device needs them, on another
// thread.
struct Sound {
  static constexpr int kRate = 44100;
  std::string id;
  std::shared_ptr<const Score> score;
  float Seconds() const;
};

// A clip on its way. Letting go of it before the end drops the callback.
struct SoundLoad {
  bool isDone = false;
  std::shared_ptr<const Sound> sound;  // still none when done: there is no such clip
};

// The clips of content/sounds, played by instruments from written notes. Format: docs/content/sounds.md.
class Sounds : public Service<Sounds> {
 public:
  Sounds();
  ~Sounds();
  // None for an unknown id, which is silence.
  std::shared_ptr<const Sound> Get(std::string_view id) const;
  bool Has(std::string_view id) const;
  std::vector<std::string> Ids() const;
  // Calls `done` in a later frame, when the clip (or none) can be heard without delay.
  std::shared_ptr<SoundLoad> Load(std::string_view id,
                                  std::function<void(const std::shared_ptr<const Sound>&)> done);

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
