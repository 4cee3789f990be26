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

// A clip. Its length is known at once. Its samples are calculated on another thread when a device needs them.
struct Sound {
  static constexpr int kRate = 44100;
  std::string id;
  std::shared_ptr<const Score> score;
  float Seconds() const;
};

// A clip that is loading. Dropping this object before the end cancels the callback.
struct SoundLoad {
  bool isDone = false;
  std::shared_ptr<const Sound> sound;  // null while loading, and if there is no such clip
};

// The clips of content/sounds, played by instruments from written notes. Format: docs/content/sounds.md.
class Sounds : public Service<Sounds> {
 public:
  Sounds();
  ~Sounds();
  // Returns null, which is silence, if the id is unknown.
  std::shared_ptr<const Sound> Get(std::string_view id) const;
  bool Has(std::string_view id) const;
  std::vector<std::string> Ids() const;
  // Calls `done` in a later frame, when the clip can be played without delay. The clip is null if there is
  // none.
  std::shared_ptr<SoundLoad> Load(std::string_view id,
                                  std::function<void(const std::shared_ptr<const Sound>&)> done);

 private:
  struct State;
  std::unique_ptr<State> _state;
};

}  // namespace seaside
