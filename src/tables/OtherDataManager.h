#pragma once
#include <string>
#include <vector>

namespace seaside {

// The money values, gained and spent, that count as experience with the soil.
class OtherDataManager {
 public:
  // From a file of content/texts: {"config": {"get_money_val_list": [100], "use_money_val_list": []}}
  void Init(const std::string& asset);

  std::vector<int> dirtExpUseMoneyArr, dirtExpGetMoneyArr;
};

}  // namespace seaside
