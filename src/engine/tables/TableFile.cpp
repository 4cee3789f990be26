/*
 * Splits tab-separated text into cells and turns cells into typed values. The constructor reads
 * the whole file and takes the first line that is neither empty nor a comment as the header, from
 * which `_places` maps the caller's columns to positions in a line. Each later `Next` replaces
 * `_cells` with those of the next line of the header's width; they are views into `_text`. Faulty
 * lines are logged and skipped, whereas `ReadRecord`, which checks a JSON object against column
 * names, gives up at the first fault.
 */
#include "engine/tables/TableFile.h"

#include "engine/base/Log.h"

#include <algorithm>

namespace seaside {

namespace {

template <class T>
CellFault ReadNumber(std::string_view cell, T& to, CellFault fault) {
  if constexpr (std::is_integral_v<T>)
    return ParseInt(cell, to) ? nullptr : fault;
  else
    return ParseFloat(cell, to) ? nullptr : fault;
}

}  // namespace

CellFault ReadCell(std::string_view cell, std::string& to) {
  // Without a backslash this is npos, so the whole cell is copied and the loop doesn't run.
  size_t slash = cell.find('\\');
  to.assign(cell.substr(0, slash));
  while (slash != cell.npos) {
    // Both texts run in parallel: `a\sb` finds s at index 3 and appends the space at index 3. `\#`
    // lets the first cell of a line begin with #, which `Next` would otherwise skip as a comment.
    static constexpr std::string_view kEscapes = "nt\\s#", kMeanings = "\n\t\\ #";
    const size_t escape = slash + 1 < cell.size() ? kEscapes.find(cell[slash + 1]) : cell.npos;
    if (escape == cell.npos) return "has a \\ that begins none of \\n \\t \\\\ \\s";
    to += kMeanings[escape];
    // The search goes on behind the escaped character, so the second backslash of `\\n` begins no
    // new escape and the n stays a letter.
    const size_t next = cell.find('\\', slash + 2);
    to += cell.substr(slash + 2, next == cell.npos ? next : next - slash - 2);
    slash = next;
  }
  return nullptr;
}
CellFault ReadCell(std::string_view cell, int& to) { return ReadNumber(cell, to, "is no whole number"); }
CellFault ReadCell(std::string_view cell, int64_t& to) { return ReadNumber(cell, to, "is no whole number"); }
CellFault ReadCell(std::string_view cell, float& to) { return ReadNumber(cell, to, "is no number"); }
CellFault ReadCell(std::string_view cell, double& to) { return ReadNumber(cell, to, "is no number"); }
CellFault ReadCell(std::string_view cell, bool& to) {
  to = cell == "1" || cell == "true";
  return to || cell == "0" || cell == "false" ? nullptr : "is neither 0 nor 1";
}

std::vector<Files::Path> TableFile::In(const Files::Path& place) {
  // With an error code a missing place doesn't throw; it is returned as a file, and the
  // constructor logs that it can't be read.
  std::error_code error;
  if (std::filesystem::is_directory(place, error)) return Files::List(place, ".tsv", /*below=*/true);
  return {place};
}

TableFile::TableFile(const Files::Path& path, std::vector<std::string> columns,
                     std::vector<std::string> optional)
    : _path(path.string()), _columns(std::move(columns)), _optional(std::move(optional)) {
  if (!Files::Read(path, _text)) Log::Error(_path + ": can't be read");
  if (_text.starts_with("\xEF\xBB\xBF")) _at = 3;  // some editors mark UTF-8 so
  // `_width` is still 0 here, so `Next` accepts a header with any number of cells.
  if (Next()) ReadHeader();
}

void TableFile::ReadHeader() {
  const std::vector<std::string_view> names = _cells;
  for (size_t i = 0; i < names.size(); ++i) {
    const bool isKnown = std::find(_columns.begin(), _columns.end(), names[i]) != _columns.end();
    // `find` stops at the first equal name, so only a repetition fails this test. Its column is
    // read from the first place.
    const bool isFirst =
        std::find(names.begin(), names.end(), names[i]) == names.begin() + static_cast<std::ptrdiff_t>(i);
    if (!isKnown || !isFirst)
      Refuse(std::string(names[i]) + (isKnown ? ": stands here twice" : ": is no known column"));
  }
  for (const std::string& column : _columns) {
    // An absent column gets names.size(), which `Has` takes as missing: with the header "id,
    // price", price gets 1 and places gets 2.
    _places.push_back(static_cast<size_t>(std::find(names.begin(), names.end(), column) - names.begin()));
    if (_places.back() == names.size() && std::ranges::count(_optional, column) == 0) {
      Refuse(column + ": the column is missing");
      _at = _text.size();  // no row can be whole
    }
  }
  _width = names.size();
}

bool TableFile::ReadLine(std::string_view& line) {
  if (_at >= _text.size()) return false;
  const size_t end = std::min(_text.find('\n', _at), _text.size());
  line = std::string_view(_text).substr(_at, end - _at);
  if (line.ends_with('\r')) line.remove_suffix(1);
  // Behind a last line without a line break this is one more than the text's size, hence the `>=`
  // above.
  _at = end + 1;
  // Counts empty lines and comments too, so that logged numbers match the file.
  ++_line;
  return true;
}

bool TableFile::Next() {
  std::string_view line;
  while (ReadLine(line)) {
    if (line.empty() || line[0] == '#') continue;
    _cells.clear();
    // A line with n tabs gives n + 1 cells; a tab at the end leaves an empty last cell.
    for (size_t start = 0;;) {
      const size_t end = std::min(line.find('\t', start), line.size());
      _cells.push_back(line.substr(start, end - start));
      if (end == line.size()) break;
      start = end + 1;
    }
    if (_width == 0 || _cells.size() == _width) return true;
    Refuse("has " + std::to_string(_cells.size()) + " columns instead of " + std::to_string(_width));
  }
  return false;
}

// Only for columns that `Has` confirms, as `Cell` doesn't check the index.
void TableFile::Refuse(size_t column, CellFault fault) const {
  Refuse(_columns[column] + ": \"" + std::string(Cell(column)) + "\" " + fault);
}
void TableFile::Refuse(std::string_view fault) const {
  Log::Error(_path + ":" + std::to_string(_line) + ": " + std::string(fault));
}

bool ReadRecord(const Json& record, const std::vector<std::string>& columns, std::string_view where,
                const std::function<CellFault(size_t column, const Json& value)>& read) {
  const auto refuse = [&](const std::string& fault) {
    Log::Error(std::string(where) + ": " + fault);
    return false;
  };
  if (!record.IsObject()) return refuse(std::string("expected an object, found ") + record.KindName());
  // Unknown keys are refused before `read` is called for any value.
  for (const auto& [key, value] : record.Members())
    if (std::find(columns.begin(), columns.end(), key) == columns.end())
      return refuse(key + ": is no known column");
  for (size_t i = 0; i < columns.size(); ++i) {
    const Json* value = record.Members().Find(columns[i]);
    if (!value) return refuse(columns[i] + ": the column is missing");
    if (const CellFault fault = read(i, *value))
      return refuse(columns[i] + ": " + value->Write() + " " + fault);
  }
  return true;
}

}  // namespace seaside
