#pragma once
#include "platform/Answer.h"

#include <string>

namespace seaside {

enum class AdvertStatus { Watched = 0, Failed = 2, Closed = 3 };

// Videos that the player watches for a reward.
class RewardedAdverts {
 public:
  virtual ~RewardedAdverts() = default;
  virtual bool HasVideos() const { return true; }  // else the game shows a few words of its own
  virtual void Start(Owner owner, Done<Nothing> done) = 0;
  // Loads a video and shows it. `told` gets Failed, with the reason, if that is impossible or another one is
  // running. Otherwise it gets Watched if the player saw the whole video, and then Closed.
  virtual void Show(const std::string& userId, Owner owner,
                    std::function<void(AdvertStatus, const std::string& reason)> told) = 0;
};

}  // namespace seaside
