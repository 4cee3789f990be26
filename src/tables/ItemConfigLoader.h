#pragma once
#include <string>
#include <vector>

namespace seaside {

class Json;

// Adds items to the table from text assets. These rows are for new items: changes to items of the table files
// are lost when those files are read again, with the next title screen.
class ItemConfigLoader {
 public:
  // Loads the assets that the game's configuration lists.
  static void LoadAllItemConfigsSync(const std::vector<std::string>& assets);
  // Reads a list of objects whose keys are the table's columns. All keys are optional. A broken row is logged
  // and skipped; `where` is a text for the log.
  static void LoadJsonToItemConfig(const Json& rows, const std::string& where);
};

}  // namespace seaside
