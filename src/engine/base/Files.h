#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace seaside {

// Where things lie, and whole files in and out.
class Files {
 public:
  using Path = std::filesystem::path;

  // What ships with the game; read only.
  static const Path& Content();
  // What the player owns: saves and settings.
  static const Path& Data();
  static void SetContent(Path folder);
  static void SetData(Path folder);

  // False when it can't be read; nothing is thrown.
  static bool Read(const Path& file, std::string& text);
  // Writes beside the old file, flushes to the disk and renames over it: either the old or the new content is
  // there, whatever happens in between. False (with a line in the log) when it can't be written.
  static bool Write(const Path& file, std::string_view text);
  // The files below a folder with this ending, by name; none when the folder is not there.
  static std::vector<Path> List(const Path& folder, std::string_view ending, bool below = false);
};

}  // namespace seaside
