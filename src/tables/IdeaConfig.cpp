/*
 * Maps the columns of the inspiration tag table to members, in a list made on the first call. The
 * titles must keep the file's spelling, including the small "add".
 */
#include "tables/IdeaConfig.h"

namespace seaside {

const TableColumns<IdeaConfig>& IdeaConfig::Columns() {
  static const TableColumns<IdeaConfig> columns{{"ID", &IdeaConfig::ID},
                                                {"Name", &IdeaConfig::Name},
                                                {"Desc", &IdeaConfig::Desc},
                                                {"TexturePath", &IdeaConfig::TexturePath},
                                                {"CanBeExtract", &IdeaConfig::CanBeExtract},
                                                {"add", &IdeaConfig::add}};
  return columns;
}

}  // namespace seaside
