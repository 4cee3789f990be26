/*
 * Holds the lock through a descriptor that stays open between calls, since closing it gives the
 * lock up; a failed attempt at another folder therefore loses the earlier one, too.
 */
#include "engine/base/FolderClaim.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <utility>

namespace seaside {

bool FolderClaim::Take(const Files::Path& folder) {
  static Files::Path taken;
  static int lock = -1;
  if (lock >= 0 && taken == folder) return true;
  if (lock >= 0) ::close(lock);
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  lock = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  taken = folder;
  // Only EWOULDBLOCK shows that the lock is held elsewhere.
  if (lock < 0 || ::flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return true;
  ::close(std::exchange(lock, -1));
  return false;
}

}  // namespace seaside
