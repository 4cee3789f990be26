#pragma once
#include "platform/Answer.h"

#include <string>

namespace seaside {

// Another way to log in, if the device has one.
class SecondLogin {
 public:
  virtual ~SecondLogin() = default;
  virtual bool IsSupported() const = 0;
  // Returns the user's id. A quick login doesn't ask the player. Errors begin with the name of their kind,
  // for example "Canceled ...".
  virtual void Login(bool isQuick, Owner owner, Done<std::string> done) = 0;
};

}  // namespace seaside
