#pragma once
#include <string>

namespace seaside {

// Something in the story that waits for its moment.
class FateTrigger {
 public:
  explicit FateTrigger(std::string fateId) : _fateId(std::move(fateId)) {}
  virtual ~FateTrigger() = default;
  const std::string& GetUniqueId() const { return _fateId; }

 private:
  std::string _fateId;
};

// A switch that the story turns on, and the panel that has reacted to it off again.
class OnOffFateTrigger : public FateTrigger {
 public:
  using FateTrigger::FateTrigger;
  bool _isOn = false;
};

}  // namespace seaside
