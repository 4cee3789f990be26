#pragma once
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace seaside {

// The fault of a value as the end of a message: "is no whole number". Null if there is none.
using CellFault = const char*;

// How the value of one column is read. A type of your own may stand in a column once it has its own
// `CellFault ReadCell(std::string_view, Price&)` beside it.
CellFault ReadCell(std::string_view cell, std::string& to);  // with the escapes \n \t \\ and \s
CellFault ReadCell(std::string_view cell, int& to);
CellFault ReadCell(std::string_view cell, int64_t& to);
CellFault ReadCell(std::string_view cell, float& to);
CellFault ReadCell(std::string_view cell, double& to);
CellFault ReadCell(std::string_view cell, bool& to);  // 0, 1, false, true

// Enums by the names that NamesOf gives.
template <class T>
requires std::is_enum_v<T> CellFault ReadCell(std::string_view cell, T& to) {
  static const auto names = NamesOf(T());
  for (size_t i = 0; i < names.size(); ++i)
    if (cell == names[i]) return to = static_cast<T>(i), nullptr;
  return "is no known name";
}

// Lists with ";" between their items; an empty cell is an empty list.
template <class T>
CellFault ReadCell(std::string_view cell, std::vector<T>& to) {
  to.clear();
  if (cell.empty()) return nullptr;
  for (const std::string_view part : Split(cell, ';')) {
    T item{};
    if (const CellFault fault = ReadCell(part, item)) return fault;
    to.push_back(std::move(item));
  }
  return nullptr;
}

// The same for JSON, with the same checks.
inline CellFault ReadCell(const Json& value, std::string& to) {
  if (!value.IsText()) return "is no text";
  to = value.AsText();
  return nullptr;
}
template <class T>
CellFault ReadCell(const Json& value, std::vector<T>& to) {
  if (!value.IsArray()) return "is no list";
  to.clear();
  for (const Json& part : value.Items()) {
    T item{};
    if (const CellFault fault = ReadCell(part, item)) return fault;
    to.push_back(std::move(item));
  }
  return nullptr;
}
template <class T>
CellFault ReadCell(const Json& value, T& to) {
  if (std::is_arithmetic_v<T> == value.IsText()) return value.IsText() ? "is a text" : "is no text";
  return ReadCell(std::string_view(value.IsText() ? value.AsText() : value.Write()), to);
}

// A table file as lines of cells; Table reads it.
class TableFile {
 public:
  static std::vector<Files::Path> In(const Files::Path& place);  // the file, or all below the folder

  // Columns in `optional` can be missing.
  TableFile(const Files::Path& path, std::vector<std::string> columns,
            std::vector<std::string> optional = {});
  bool Has(size_t column) const { return _places[column] < _width; }
  // Goes to the next line that has a cell for every column.
  bool Next();
  std::string_view Cell(size_t column) const { return _cells[_places[column]]; }
  // Log the fault with file and line.
  void Refuse(size_t column, CellFault fault) const;
  void Refuse(std::string_view fault) const;

 private:
  bool ReadLine(std::string_view& line);
  void ReadHeader();

  std::string _path, _text;
  std::vector<std::string> _columns, _optional;
  std::vector<size_t> _places;  // the index of each column in a line
  std::vector<std::string_view> _cells;
  size_t _at = 0, _width = 0;
  int _line = 0;
};

// Checks a row from JSON for keys too many or too few, and reads it column by column.
bool ReadRecord(const Json& record, const std::vector<std::string>& columns, std::string_view where,
                const std::function<CellFault(size_t column, const Json& value)>& read);

}  // namespace seaside
