#pragma once
#include "engine/tables/Table.h"

#include <ranges>

namespace seaside {

// The base of the game's static tables. A table is a class whose members are the columns; the first one is
// the key. `Init` fills the table from content/tables. For example:
//   struct PanelInfoConfig : StaticTable<PanelInfoConfig> {
//     std::string ID, ResID;
//     int SortingOrder = 0;
//     static constexpr const char* kPlace = "panels.tsv";  // a file, or a folder of files
//     static const TableColumns<PanelInfoConfig>& Columns();
//   };
// If the key isn't called ID, name it: `static constexpr auto kKey = &LevelExpConfig::Level;`
template <class Row>
struct StaticTable {
  // Filling the table again replaces the rows in place, so pointers to rows stay valid.
  static void Init() { Rows().Load(Files::Content() / "tables" / Row::kPlace, Row::Columns()); }
  // Returns none if the table doesn't have the key.
  template <class Key>
  static const Row* GetData(const Key& key) {
    return Rows().Find(key);
  }
  // The keys in the order in which they were first inserted.
  static auto GetKeys() {
    return std::views::all(Rows()) |
           std::views::transform([](const Row& row) -> const auto& { return row.*KeyMember(); });
  }
  static auto& Rows() {
    static Table<Row, KeyMember()> table;
    return table;
  }

 private:
  static constexpr auto KeyMember() {
    if constexpr (requires { Row::kKey; })
      return Row::kKey;
    else
      return &Row::ID;
  }
};

}  // namespace seaside
