#pragma once
#include "engine/tables/TableFile.h"

#include <deque>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace seaside {

// A column: its name in the header line, and the member of the row that stores it.
template <class Row>
class TableColumn {
 public:
  template <class T>
  TableColumn(std::string_view name, T Row::*member)
      : _name(name),
        _readCell([member](std::string_view cell, Row& row) { return ReadCell(cell, row.*member); }),
        _readJson([member](const Json& value, Row& row) { return ReadCell(value, row.*member); }) {}

  // A column that files may omit. The member then keeps its default.
  template <class T>
  static TableColumn Optional(std::string_view name, T Row::*member) {
    TableColumn column(name, member);
    column._isOptional = true;
    return column;
  }

  const std::string& Name() const { return _name; }
  bool IsOptional() const { return _isOptional; }
  CellFault Read(std::string_view cell, Row& row) const { return _readCell(cell, row); }
  CellFault Read(const Json& value, Row& row) const { return _readJson(value, row); }

 private:
  std::string _name;
  bool _isOptional = false;
  std::function<CellFault(std::string_view, Row&)> _readCell;
  std::function<CellFault(const Json&, Row&)> _readJson;
};

// What a table has to hold, in any order:
//   const TableColumns<Fish> kFishColumns{{"id", &Fish::id}, {"price", &Fish::price}, {"places",
//   &Fish::places}};
template <class Row>
using TableColumns = std::vector<TableColumn<Row>>;

// Rows in the order of first insertion, found by one of their members: Table<Fish, &Fish::id>. Setting a key
// again replaces its row in place, so a row's address holds as long as the table. Broken rows are logged and
// left out.
template <class Row, auto kKey>
class Table {
 public:
  Table() = default;
  Table(const Table&) = delete;

  using Key = std::remove_cvref_t<decltype(std::declval<Row>().*kKey)>;
  using Look = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

  bool IsEmpty() const { return _rows.empty(); }
  size_t Size() const { return _rows.size(); }
  const Row* Find(Look key) const {  // null if there is no such row
    const auto found = _index.find(key);
    return found == _index.end() ? nullptr : found->second;
  }
  auto begin() const { return _rows.begin(); }
  auto end() const { return _rows.end(); }

  const Row& Set(Row row) {
    if (const auto found = _index.find(row.*kKey); found != _index.end())
      return *found->second = std::move(row);
    _rows.push_back(std::move(row));
    _index.emplace(_rows.back().*kKey, &_rows.back());
    return _rows.back();
  }

  // A file, or every .tsv below a folder by name. Keys must be unique. Returns the number of rows.
  size_t Load(const Files::Path& place, const TableColumns<Row>& columns);
  // Reads a row from an object whose keys are the columns. `where` is for the log. Returns false if it is
  // broken.
  bool Add(const Json& record, const TableColumns<Row>& columns, std::string_view where);

 private:
  using Hash = std::conditional_t<std::is_same_v<Key, std::string>, detail::TextHash, std::hash<Key>>;

  std::deque<Row> _rows;
  std::unordered_map<Key, Row*, Hash, std::equal_to<>> _index;
};

template <class Row>
std::vector<std::string> ColumnNames(const TableColumns<Row>& columns) {
  std::vector<std::string> names;
  for (const auto& column : columns) names.push_back(column.Name());
  return names;
}

template <class Row, auto kKey>
size_t Table<Row, kKey>::Load(const Files::Path& place, const TableColumns<Row>& columns) {
  std::vector<std::string> optional;
  for (const auto& column : columns)
    if (column.IsOptional()) optional.push_back(column.Name());
  std::unordered_set<const Row*> seen;
  for (const Files::Path& path : TableFile::In(place)) {
    TableFile file(path, ColumnNames(columns), optional);
    while (file.Next()) {
      Row row;
      const auto isBroken = [&](size_t i) {
        const CellFault fault = file.Has(i) ? columns[i].Read(file.Cell(i), row) : nullptr;
        if (fault) file.Refuse(i, fault);
        return fault != nullptr;
      };
      size_t i = 0;
      while (i < columns.size() && !isBroken(i)) ++i;
      if (i < columns.size()) continue;
      if (const Row* known = Find(row.*kKey); known && seen.contains(known)) {
        file.Refuse("its key stands in the table already");
      } else {
        seen.insert(&Set(std::move(row)));
      }
    }
  }
  return seen.size();
}

template <class Row, auto kKey>
bool Table<Row, kKey>::Add(const Json& record, const TableColumns<Row>& columns, std::string_view where) {
  Row row;
  const auto read = [&](size_t i, const Json& value) { return columns[i].Read(value, row); };
  if (!ReadRecord(record, ColumnNames(columns), where, read)) return false;
  Set(std::move(row));
  return true;
}

}  // namespace seaside
