/*
 * Describes the columns of the files with personal talk lines, one list for the files of all
 * speakers. It is built on the first call and returned by reference afterwards.
 */
#include "tables/CharacterSpecDialog.h"

namespace seaside {

const TableColumns<CharacterSpecDialog>& CharacterSpecDialog::Columns() {
  using Row = CharacterSpecDialog;
  using Column = TableColumn<Row>;
  // The columns for choices are marked Optional, unlike the six before them. Their members start
  // as 0 and empty text, which is the state of a line without choices. A fifth choice would need
  // two more members and two more entries here.
  static const TableColumns<Row> columns{{"ID", &Row::ID},
                                         {"Scenes", &Row::Scenes},
                                         {"DialogContent", &Row::DialogContent},
                                         {"DialogCharacter", &Row::DialogCharacter},
                                         {"NeedTags", &Row::NeedTags},
                                         {"Triggers", &Row::Triggers},
                                         Column::Optional("ChoiceNum", &Row::ChoiceNum),
                                         Column::Optional("Choice0", &Row::Choice0),
                                         Column::Optional("Reply0", &Row::Reply0),
                                         Column::Optional("Choice1", &Row::Choice1),
                                         Column::Optional("Reply1", &Row::Reply1),
                                         Column::Optional("Choice2", &Row::Choice2),
                                         Column::Optional("Reply2", &Row::Reply2),
                                         Column::Optional("Choice3", &Row::Choice3),
                                         Column::Optional("Reply3", &Row::Reply3)};
  return columns;
}

}  // namespace seaside
