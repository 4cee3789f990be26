/*
 * Finds the content and data folders, and reads, writes and lists files. Both folders are kept in
 * function statics, so they are worked out on first use, and a folder set by the caller replaces
 * the result. Writing goes through a second file beside the target, which takes the target's name
 * only after its bytes are flushed.
 */
#include "engine/base/Files.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <fstream>
#include <stdexcept>
#include <unistd.h>

namespace seaside {

namespace {

// For a program /opt/sea/bin/game, this tries /opt/sea/bin, /opt/sea and /opt, each with both
// places. The root itself isn't tried. If the link can't be read, the path is empty, the loop
// doesn't run and the exception follows.
Files::Path FindContent() {
  std::error_code error;
  const Files::Path program = std::filesystem::read_symlink("/proc/self/exe", error);
  // Above the program in a checkout, below the same prefix once installed.
  for (Files::Path folder = program.parent_path(); folder.has_relative_path(); folder = folder.parent_path())
    for (const char* place : {"content", "share/seaside/content"})
      if (std::filesystem::is_directory(folder / place / "settings", error)) return folder / place;
  throw std::runtime_error("the game's folder \"content\" is missing; it was sought in " +
                           program.parent_path().string() + " and the folders above");
}

// A relative XDG_DATA_HOME is ignored. Without a usable variable, the folder is relative to the
// working directory.
Files::Path FindData() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && Files::Path(data).is_absolute())
    return Files::Path(data) / "seaside";
  if (const char* home = std::getenv("HOME"); home && *home)
    return Files::Path(home) / ".local/share/seaside";
  return "seaside-data";
}

Files::Path& GivenContent() {
  static Files::Path folder;
  return folder;
}
// The first access runs FindData, even if it comes from SetData, which then overwrites the result.
Files::Path& DataFolder() {
  static Files::Path folder = FindData();
  return folder;
}

bool WriteAndFlush(const Files::Path& file, std::string_view text) {
  const int handle = ::open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
  if (handle < 0) return false;
  // One write can take only a part of the text, so the rest is tried again, as is a call that a
  // signal interrupted.
  while (!text.empty()) {
    const ssize_t written = ::write(handle, text.data(), text.size());
    if (written < 0 && errno == EINTR) continue;
    if (written <= 0) break;
    text.remove_prefix(static_cast<size_t>(written));
  }
  const bool flushed = text.empty() && ::fsync(handle) == 0;
  const int fault = errno;
  const bool closed = ::close(handle) == 0;
  // Closing can change errno, but Write reports the first fault.
  if (!flushed) errno = fault;
  return flushed && closed;
}

}  // namespace

// A given folder wins even after a search. If the search throws, the static stays unset and the
// next call searches again.
const Files::Path& Files::Content() {
  if (!GivenContent().empty()) return GivenContent();
  static const Path folder = FindContent();
  return folder;
}
const Files::Path& Files::Data() { return DataFolder(); }
void Files::SetContent(Path folder) { GivenContent() = std::move(folder); }
void Files::SetData(Path folder) { DataFolder() = std::move(folder); }

bool Files::Read(const Path& file, std::string& text) {
  std::error_code error;
  const std::uintmax_t size = std::filesystem::file_size(file, error);  // only a regular file has one
  std::ifstream in(file, std::ios::binary);
  if (error || !in) return false;
  text.resize(size);
  in.read(text.data(), static_cast<std::streamsize>(size));
  // False if the file has become shorter since its size was taken; `text` has been changed by
  // then.
  return in.gcount() == static_cast<std::streamsize>(size);
}

bool Files::Write(const Path& file, std::string_view text) {
  std::error_code noFolder, error;
  if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), noFolder);
  // In the same folder, because a rename replaces a file in one step only within one file system.
  Path fresh = file;
  fresh += ".new";
  if (WriteAndFlush(fresh, text) && ::rename(fresh.c_str(), file.c_str()) == 0) {
    const Path folder = file.has_parent_path() ? file.parent_path() : Path(".");
    if (const int handle = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); handle >= 0) {
      ::fsync(handle);  // the rename itself must survive a power cut
      ::close(handle);
    }
    return true;
  }
  // A folder that couldn't be created is the likelier cause, so its message goes first.
  Log::Error("can't write " + file.string() + ": " + (noFolder ? noFolder.message() : std::strerror(errno)));
  std::filesystem::remove(fresh, error);
  return false;
}

std::vector<Files::Path> Files::List(const Path& folder, std::string_view ending, bool below) {
  std::vector<Path> files;
  const auto walk = [&](auto entries) {
    std::error_code error;  // a folder that can't be read is passed over
    // A default iterator marks the end. It also equals one whose folder couldn't be opened, which
    // gives the empty list.
    for (; entries != decltype(entries)(); entries.increment(error)) {
      if (!entries->path().filename().string().ends_with(ending)) continue;
      if (entries->is_regular_file(error)) files.push_back(entries->path());
    }
  };
  std::error_code error;
  constexpr auto kOptions = std::filesystem::directory_options::skip_permission_denied;
  if (below) {
    walk(std::filesystem::recursive_directory_iterator(folder, kOptions, error));
  } else {
    walk(std::filesystem::directory_iterator(folder, kOptions, error));
  }
  std::sort(files.begin(), files.end());
  return files;
}

}  // namespace seaside
