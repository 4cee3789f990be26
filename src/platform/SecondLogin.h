#pragma once
#include "platform/Answer.h"

#include <string>

namespace seaside {

// Another way to log in, where the device offers one.
class SecondLogin {
 public:
  virtual ~SecondLogin() = default;
  virtual bool IsSupported() const = 0;
  // Answers the user's id. A quick one asks the player nothing. Errors begin with the name of their kind:
  // "Canceled ...".
  virtual void Login(bool isQuick, Owner owner, Done<std::string> done) = 0;
};

}  // namespace seaside
