/*
 * Turns JSON objects into rows of the item table. Faults are caught on two levels: around an
 * asset, for example if it can't be loaded, and around a row, so that the rows after a broken one
 * are still read. A row is complete and checked before it goes into the table.
 */
#include "tables/ItemConfigLoader.h"

#include "core/GameDataAssetConfigFile.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "tables/ItemConfig.h"

namespace seaside {

namespace {

// Changes numbers to texts and texts to numbers: the files may use either.
Json InOtherForm(const Json& value) {
  // Texts in a list stay as they are and other items become texts: ["a", 5] gives ["a", "5"].
  if (value.IsArray()) {
    Json::Array texts;
    for (const Json& item : value.Items()) texts.push_back(item.IsText() ? item : InOtherForm(item));
    return texts;
  }
  int number = 0;
  // "12" becomes 12, while a text that is no number comes back unchanged and so fails a second
  // time.
  if (value.IsText()) return ParseInt(Trim(value.AsText()), number) ? Json(number) : value;
  return value.IsNull() ? value : Json(value.Write());
}

ItemConfig ReadRow(const Json& record, const std::function<std::string()>& where) {
  ItemConfig row;
  const std::vector<std::string> names = ColumnNames(ItemConfig::Columns());
  for (const auto& [key, value] : record.Members())
    if (!Contains(names, key)) Log::Warning(where() + ": " + key + ": is no known column");
  for (const TableColumn<ItemConfig>& column : ItemConfig::Columns()) {
    const Json* value = record.Members().Find(column.Name());
    // A missing column keeps the member's default, and so does an init_tags that is no list.
    if (!value || (column.Name() == "init_tags" && !value->IsArray())) continue;
    const CellFault fault = column.Read(*value, row);
    // The other form is tried only after a fault, and the message gives the first fault.
    if (fault && column.Read(InOtherForm(*value), row))
      throw std::runtime_error(column.Name() + ": " + value->Write() + " " + fault);
  }
  row.Properties();  // throws when they are broken
  return row;
}

}  // namespace

void ItemConfigLoader::LoadAllItemConfigsSync(const std::vector<std::string>& assets) {
  for (const std::string& name : assets)
    Guarded([&] { LoadJsonToItemConfig(GameDataAssetConfigFile::LoadTextAsset(name), name); },
            [&] { return name; });
}

void ItemConfigLoader::LoadJsonToItemConfig(const Json& rows, const std::string& where) {
  for (size_t i = 0; i < rows.Items().size(); ++i) {
    const auto place = [&] { return where + ": row " + std::to_string(i + 1) + " " + rows[i]["ID"].Write(); };
    Guarded([&] { ItemConfig::Rows().Set(ReadRow(rows[i], place)); }, place);
  }
}

}  // namespace seaside
