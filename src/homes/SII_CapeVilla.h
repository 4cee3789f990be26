#pragma once
namespace seaside {

// The villa on the cape.
class SII_CapeVilla {
 public:
  static void RestoreOwnershipState() {}
};

}  // namespace seaside
