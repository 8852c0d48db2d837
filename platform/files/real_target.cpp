#include "platform/files/real_target.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <climits>
#include <filesystem>
#include <iterator>

namespace files {
namespace {

namespace fs = std::filesystem;

enum class Kind { kFolder, kFile };

struct Link {
  uid_t owner;
  fs::path goal;
};

/// Reads the link at the path. Nothing when it is no link, with `errno` when that cannot be told. Owner and goal are
/// those of the same link, even when somebody replaces it meanwhile.
std::optional<Link> ReadLink(const fs::path& path) {
  const int file = open(path.c_str(), O_PATH | O_NOFOLLOW | O_CLOEXEC);
  if (file < 0) {
    if (errno == ENOENT) errno = 0;
    return std::nullopt;
  }
  struct stat found;
  char goal[PATH_MAX];
  const bool isLink = fstat(file, &found) == 0 && S_ISLNK(found.st_mode);
  const ssize_t length = isLink ? readlinkat(file, "", goal, sizeof goal) : 0;
  close(file);
  if (!isLink) errno = 0;
  return length > 0 ? std::optional(Link{found.st_uid, fs::path(goal, goal + length)}) : std::nullopt;
}

bool IsStranger(uid_t owner) {
  constexpr uid_t kSystem = 0;
  return owner != geteuid() && owner != kSystem;
}

/// True when a stranger has made the folder, or one around it, in a place where everybody may make folders. True also
/// when that cannot be found out.
bool IsMadeByStranger(fs::path folder) {
  struct stat place, around;
  if (stat(folder.c_str(), &place) != 0) return true;
  while (stat((folder /= "..").c_str(), &around) == 0) {
    if (around.st_ino == place.st_ino && around.st_dev == place.st_dev) return false;
    if (IsStranger(place.st_uid) && place.st_uid != around.st_uid && around.st_mode & S_IWOTH) return true;
    place = around;
  }
  return true;
}

bool IsTrusted(uid_t owner, const fs::path& place, Kind kind) {
  if (!IsStranger(owner)) return true;
  const fs::path folder = place.empty() ? "." : place;
  struct stat found;
  if (stat(folder.c_str(), &found) != 0 || IsMadeByStranger(folder)) return false;
  return owner == found.st_uid || (kind == Kind::kFolder && !(found.st_mode & S_IWOTH));
}

/// Follows a path step by step. It always stands at a path without links, at first in the current folder.
class Walk {
 public:
  /// Goes on along the path. False when it cannot.
  bool Follow(const fs::path& path, Kind kind) {
    if (path.is_absolute()) place_ = path.root_path();
    const fs::path steps = path.relative_path();
    for (auto step = steps.begin(); step != steps.end(); ++step)
      if (!Take(*step, std::next(step) == steps.end() ? kind : Kind::kFolder)) return false;
    return true;
  }

  const fs::path& Place() const { return place_; }

 private:
  bool Take(const fs::path& step, Kind kind) {
    if (step.empty() || step == ".") return true;
    if (step == "..") {
      const bool isOutside = place_.empty() || place_.filename() == "..";
      place_ = isOutside ? place_ / step : place_.parent_path();
      return true;
    }
    if (const std::optional<Link> link = ReadLink(place_ / step)) return FollowLink(*link, kind);
    if (errno != 0) return false;
    place_ /= step;
    return true;
  }

  bool FollowLink(const Link& link, Kind kind) {
    if (!IsTrusted(link.owner, place_, kind)) {
      errno = EACCES;
    } else if (linksLeft_-- == 0) {
      errno = ELOOP;
    } else {
      return Follow(link.goal, kind);
    }
    return false;
  }

  fs::path place_;
  /// The number of links that are still followed. The system itself follows as many.
  int linksLeft_ = 40;
};

}  // namespace

std::optional<std::string> FindRealTarget(const std::string& path) {
  Walk walk;
  if (!walk.Follow(path, Kind::kFile)) return std::nullopt;
  // The links to the open files of a process, such as /dev/stdout, may name a file that has been deleted.
  std::error_code ignored;
  if (fs::exists(path, ignored) && !fs::exists(walk.Place(), ignored)) {
    errno = ENOENT;
    return std::nullopt;
  }
  return walk.Place().string();
}

}  // namespace files
