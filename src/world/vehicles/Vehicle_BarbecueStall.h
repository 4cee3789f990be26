#pragma once
#include "world/vehicles/VehicleBase.h"

namespace seaside {

class SII_HoldPeople;

// A food cart. Tables and stools appear around it while its keeper sells.
class Vehicle_BarbecueStall : public VehicleBase {
 public:
  bool IsOnStall() const { return _isOnStall; }
  void SetIsOnStall(bool isOpen);
  std::vector<Ref<SII_HoldPeople>> SeatList() const { return _seat_list; }
  void Describe(Fields& fields) override;

 protected:
  void InitFunc() override;

 private:
  void OnChangeStallState();

  Ref<Object> _obj_stall;
  bool _isOnStall = false;
  std::vector<Ref<SII_HoldPeople>> _seat_list;
};

}  // namespace seaside
