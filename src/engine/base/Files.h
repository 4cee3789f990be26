#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Knows the game's folders, and reads and writes whole files.
class Files {
 public:
  using Path = std::filesystem::path;

  // The files that belong to the game. They are never changed.
  static const Path& Content();
  // The player's data: saves and settings.
  static const Path& Data();
  static void SetContent(Path folder);
  static void SetData(Path folder);

  // Returns false if the file can't be read. Throws nothing.
  static bool Read(const Path& file, std::string& text);
  // Writes a new file, flushes it to the disk and renames it over the old one. So the file always has either
  // the old or the new content. Returns false, and logs a message, if writing fails.
  static bool Write(const Path& file, std::string_view text);
  // The files in a folder that end with `ending`, sorted by name. Empty if there is no such folder. `below`
  // includes subfolders.
  static std::vector<Path> List(const Path& folder, std::string_view ending, bool below = false);
};

}  // namespace seaside
