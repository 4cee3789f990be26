#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Adds items to the table from text assets. What such a row says of an item that the table files know lasts
// only until they are read again, with the next title screen: these rows are for new items.
class ItemConfigLoader {
 public:
  // The assets as the game's configuration names them: "items_extra" is content/texts/items_extra.json.
  static void LoadAllItemConfigsSync(const std::vector<std::string>& assets);
  // A list of objects with the table's columns as keys, each of which may be left out. A broken row is logged
  // and left out; `where` goes into the log.
  static void LoadJsonToItemConfig(std::string_view text, const std::string& where);
};

}  // namespace seaside
