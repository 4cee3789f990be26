/*
 * Binds the columns of the card table to the members of a row, in a list that is built once and
 * shared by later calls.
 */
#include "tables/CardConfig.h"

namespace seaside {

const TableColumns<CardConfig>& CardConfig::Columns() {
  // ValList is one column of numbers for both kinds of value: with 5, 8, 12, 1, 1, 2 a card at
  // star level 2 has 8 and, as its second value, 1.
  static const TableColumns<CardConfig> columns{{"ID", &CardConfig::ID},
                                                {"CardName", &CardConfig::CardName},
                                                {"CardDesc1", &CardConfig::CardDesc1},
                                                {"CardDesc2", &CardConfig::CardDesc2},
                                                {"CardDesc3", &CardConfig::CardDesc3},
                                                {"ValList", &CardConfig::ValList},
                                                {"CardConsume", &CardConfig::CardConsume},
                                                {"CardColType", &CardConfig::CardColType},
                                                {"NeedUnlockVal", &CardConfig::NeedUnlockVal},
                                                {"ReleventBuff", &CardConfig::ReleventBuff},
                                                {"MaxLevel", &CardConfig::MaxLevel}};
  return columns;
}

}  // namespace seaside
