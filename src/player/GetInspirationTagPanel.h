#pragma once
#include "ui/PhoneAppPanel.h"

#include <string>
#include <vector>

namespace seaside {

// Lets the player choose an idea to gain, or one to give up.
class GetInspirationTagPanel : public PhoneAppPanel {
 public:
  bool _isGet = true;

  void SetInspirationTag(const std::vector<std::string>& tags) { _tags = tags; }

 private:
  std::vector<std::string> _tags;
};

}  // namespace seaside
