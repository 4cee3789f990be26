#pragma once
#include <string>
#include <vector>

namespace seaside {

class Json;

// Adds translations to the table from text assets, or replaces those that the table files have.
class LanguageConfigLoader {
 public:
  // The assets by the names that the game's configuration lists.
  static void LoadAllLanguageConfigsSync(const std::vector<std::string>& assets);
  // A list of objects: {"ID": "你好", "English": "Hello", "Japanese": "こんにちは", "TraditionChinese":
  // "你好"}. Any may be left out, and Korean always is. A broken row is logged and left out; `where` goes
  // into the log.
  static void LoadJsonToLanguageConfig(const Json& rows, const std::string& where);
};

}  // namespace seaside
