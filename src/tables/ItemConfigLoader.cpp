#include "tables/ItemConfigLoader.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace {

// Numbers may stand as texts, and texts as numbers.
Json InOtherForm(const Json& value) {
  if (value.IsArray()) {
    Json::Array texts;
    for (const Json& item : value.Items()) texts.push_back(item.IsText() ? item : InOtherForm(item));
    return texts;
  }
  int number = 0;
  if (value.IsText()) return ParseInt(Trim(value.AsText()), number) ? Json(number) : value;
  return value.IsNull() ? value : Json(value.Write());
}

ItemConfig ReadRow(const Json& record, const std::function<std::string()>& where) {
  ItemConfig row;
  const std::vector<std::string> names = ColumnNames(ItemConfig::Columns());
  for (const auto& [key, value] : record.Members())
    if (std::find(names.begin(), names.end(), key) == names.end())
      Log::Warning(where() + ": " + key + ": is no known column");
  for (const TableColumn<ItemConfig>& column : ItemConfig::Columns()) {
    const Json* value = record.Members().Find(column.Name());
    if (!value || (column.Name() == "init_tags" && !value->IsArray())) continue;
    const CellFault fault = column.Read(*value, row);
    if (fault && column.Read(InOtherForm(*value), row))
      throw std::runtime_error(column.Name() + ": " + value->Write() + " " + fault);
  }
  row.Properties();  // throws when they are broken
  return row;
}

}  // namespace

void ItemConfigLoader::LoadAllItemConfigsSync(const std::vector<std::string>& assets) {
  for (const std::string& name : assets) {
    const Files::Path file = Files::Content() / "texts" / (name + ".json");
    std::string text;
    if (Files::Read(file, text))
      LoadJsonToItemConfig(text, file.string());
    else
      Log::Error(file.string() + ": can't be read");
  }
}

void ItemConfigLoader::LoadJsonToItemConfig(std::string_view text, const std::string& where) {
  Json rows;
  Guarded([&] { rows = Json::Array(Json::Parse(text).Items()); }, [&] { return where; });
  for (size_t i = 0; i < rows.Size(); ++i) {
    const auto place = [&] { return where + ": row " + std::to_string(i + 1) + " " + rows[i]["ID"].Write(); };
    Guarded([&] { ItemConfig::Rows().Set(ReadRow(rows[i], place)); }, place);
  }
}

}  // namespace seaside
