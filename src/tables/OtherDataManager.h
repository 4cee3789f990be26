#pragma once
#include <string>
#include <vector>

namespace seaside {

// The amounts of money, earned and spent, that give experience.
class OtherDataManager {
 public:
  // Reads a file of content/texts: {"config": {"get_money_val_list": [100], "use_money_val_list": []}}
  void Init(const std::string& asset);

  std::vector<int> dirtExpUseMoneyArr, dirtExpGetMoneyArr;
};

}  // namespace seaside
