#pragma once
#include "platform/Answer.h"

#include <string>

namespace seaside {

enum class AdvertStatus { Watched = 0, Failed = 2, Closed = 3 };

// Films that the player watches for a reward.
class RewardedAdverts {
 public:
  virtual ~RewardedAdverts() = default;
  virtual void Start(Owner owner, Done<Nothing> done) = 0;
  // Loads and shows one. `told` hears Failed, with the reason, also when another is still showing; otherwise
  // Watched if it was seen to its end, and then Closed.
  virtual void Show(const std::string& userId, Owner owner,
                    std::function<void(AdvertStatus, const std::string& reason)> told) = 0;
};

}  // namespace seaside
