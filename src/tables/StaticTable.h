#pragma once
#include "engine/tables/Table.h"

#include <ranges>

namespace seaside {

// The game's static tables share one pattern: a row class whose members are the columns, the first of them
// the key, and one table for the whole run, filled from content/tables by `Init`.
//   struct PanelInfoConfig : StaticTable<PanelInfoConfig> {
//     std::string ID, ResID;
//     int SortingOrder = 0;
//     static constexpr const char* kPlace = "panels.tsv";  // a file, or a folder of files
//     static const TableColumns<PanelInfoConfig>& Columns();
//   };
// A key that isn't called ID is named: `static constexpr auto kKey = &LevelExpConfig::Level;`
template <class Row>
struct StaticTable {
  // Filling again replaces rows in place: a pointer to a row holds for the whole run.
  static void Init() { Rows().Load(Files::Content() / "tables" / Row::kPlace, Row::Columns()); }
  // None for a key that the table does not hold.
  template <class Key>
  static const Row* GetData(const Key& key) {
    return Rows().Find(key);
  }
  // The keys in the order of their first insertion.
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
