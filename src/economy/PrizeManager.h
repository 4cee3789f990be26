#pragma once
#include "economy/WheelPrize.h"

#include <memory>
#include <vector>

namespace seaside {

class Fields;

// Creates the prizes of the town hall's prize wheel.
class PrizeManager {
 public:
  using Prize = std::shared_ptr<WheelPrize>;
  struct WheelPrizeInitStruct {
    enum class WheelPrizeType { MONEY, NONE, ITEM, VEHICLE };
    WheelPrizeType _type = WheelPrizeType::NONE;
    std::string _val;  // the amount of money, or the item's id
    void Describe(Fields& fields);
  };

  static std::vector<Prize> GetWheelPrizeList();
  static Prize CreateWheelPrize(const WheelPrizeInitStruct& slot);
  static Prize CreateMoneyPrize(int money);
  static Prize CreateEmptyPrize();
  static Prize CreateItemPrize(const std::string& itemId);
  static Prize CreateVehiclePrize(const std::string& itemId);
};
std::vector<const char*> NamesOf(PrizeManager::WheelPrizeInitStruct::WheelPrizeType);

}  // namespace seaside
