#pragma once
#include <string>
#include <vector>

namespace seaside {

class Json;

// Adds items to the table from text assets. What such a row says of an item that the table files know lasts
// only until they are read again, with the next title screen: these rows are for new items.
class ItemConfigLoader {
 public:
  // The assets by the names that the game's configuration lists.
  static void LoadAllItemConfigsSync(const std::vector<std::string>& assets);
  // A list of objects with the table's columns as keys, each of which may be left out. A broken row is logged
  // and left out; `where` goes into the log.
  static void LoadJsonToItemConfig(const Json& rows, const std::string& where);
};

}  // namespace seaside
