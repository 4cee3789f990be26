#pragma once
#include <string>
#include <vector>

namespace seaside {

class Json;

// Adds translations to the table from text assets, or replaces existing ones.
class LanguageConfigLoader {
 public:
  // Loads the assets that the game's configuration lists.
  static void LoadAllLanguageConfigsSync(const std::vector<std::string>& assets);
  // Reads a list of objects: {"ID": "你好", "English": "Hello", "Japanese": "こんにちは", "TraditionChinese":
  // "你好"}. Each translation is optional, and there is never a Korean one. A broken row is logged and
  // skipped; `where` is a text for the log.
  static void LoadJsonToLanguageConfig(const Json& rows, const std::string& where);
};

}  // namespace seaside
