/*
 * Builds translation rows from JSON records and puts them into the table that LanguageConfig
 * shares. A guard around each record keeps a broken one from ending the list.
 */
#include "tables/LanguageConfigLoader.h"

#include "core/GameDataAssetConfigFile.h"
#include "engine/base/Log.h"
#include "tables/LanguageConfig.h"

namespace seaside {

namespace {

std::string ReadText(const Json& record, const char* key) {
  if (!record.Has(key)) return "";
  const Json& value = record[key];
  // An ID or a translation may be a bare number: 5 is read as "5".
  return value.IsNumber() ? value.Write() : value.AsText();
}

}  // namespace

void LanguageConfigLoader::LoadAllLanguageConfigsSync(const std::vector<std::string>& assets) {
  for (const std::string& name : assets)
    Guarded([&] { LoadJsonToLanguageConfig(GameDataAssetConfigFile::LoadTextAsset(name), name); },
            [&] { return name; });
}

void LanguageConfigLoader::LoadJsonToLanguageConfig(const Json& rows, const std::string& where) {
  for (const Json& record : rows.Items())
    Guarded(
        [&] {
          // Korean and the polite texts aren't read, so they stay empty, which counts as missing.
          LanguageConfig row;
          row.ID = ReadText(record, "ID");
          row.English = ReadText(record, "English");
          row.Japanese = ReadText(record, "Japanese");
          // The assets' key lacks the "al" that the table's column has.
          row.TraditionalChinese = ReadText(record, "TraditionChinese");
          LanguageConfig::Rows().Set(std::move(row));
        },
        [&] { return where + ": " + record.Write(); });
}

}  // namespace seaside
