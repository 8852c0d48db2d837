#include "platform/files/replacement_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <random>
#include <utility>

#include "platform/files/real_target.h"

namespace files {

/// The folder of a real target. It is entered step by step, so that no link is followed which somebody has laid since
/// the target was found.
class ReplacementFile::Folder {
 public:
  explicit Folder(const std::string& target) {
    constexpr int kEnter = O_PATH | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC;
    const std::filesystem::path path = std::filesystem::path(target).parent_path();
    folder_ = open(path.is_absolute() ? "/" : ".", kEnter);
    for (const std::filesystem::path& step : path.relative_path()) {
      if (folder_ < 0) return;
      close(std::exchange(folder_, openat(folder_, step.c_str(), kEnter)));
    }
  }
  ~Folder() {
    if (folder_ >= 0) close(folder_);
  }
  Folder(const Folder&) = delete;
  Folder& operator=(const Folder&) = delete;

  /// The folder's number for system calls; negative when it cannot be entered.
  operator int() const { return folder_; }

 private:
  int folder_;
};

namespace {

/// Creates a file with a name that nothing has yet. The target's own name may be as long as names can be.
int CreateIn(int folder, int rights, std::string* name) {
  if (folder < 0) return -1;
  std::random_device random;
  for (int attempt = 0; attempt < 100; ++attempt) {
    *name = "unfinished-" + std::to_string(random());
    const int file = openat(folder, name->c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, rights);
    if (file >= 0 || errno != EEXIST) return file;
  }
  return -1;
}

/// The rights that a new file really gets. The process and the folder both have a say, so an empty file is made to find
/// out.
mode_t AskForRights(int folder, int rights) {
  std::string name;
  const int file = CreateIn(folder, rights, &name);
  if (file < 0) return kPrivate;
  struct stat made {};
  fstat(file, &made);
  close(file);
  unlinkat(folder, name.c_str(), 0);
  return made.st_mode & ACCESSPERMS;
}

/// False for a folder, a device and the like, with the reason in `errno`.
bool MayReplace(const std::string& target) {
  struct stat old;
  if (target.empty() || target.ends_with('/')) {
    errno = target.empty() ? ENOENT : EISDIR;
  } else if (stat(target.c_str(), &old) != 0) {
    return errno == ENOENT;
  } else if (S_ISREG(old.st_mode)) {
    return true;
  } else {
    errno = S_ISDIR(old.st_mode) ? EISDIR : EPERM;
  }
  return false;
}

/// The real target of the path. Nothing, with the reason in `errno`, when it must not be written.
std::optional<std::string> FindPlace(const std::string& target) {
  return MayReplace(target) ? FindRealTarget(target) : std::nullopt;
}

}  // namespace

ReplacementFile::ReplacementFile(const std::string& target, int rights) : rights_(rights) {
  const std::optional<std::string> real = FindPlace(target);
  if (!real) return;
  target_ = *real;
  const int file = CreateIn(Folder(target_), kPrivate, &beside_);
  struct stat made;
  if (file < 0 || fstat(file, &made) != 0) {
    beside_.clear();
    return;
  }
  identity_ = made.st_ino;
  stream_ = fdopen(file, "wb");
}

ReplacementFile::~ReplacementFile() {
  Close();
  if (!beside_.empty()) unlinkat(Folder(target_), beside_.c_str(), 0);
}

bool ReplacementFile::Sync() { return stream_ && fflush(stream_) == 0 && fsync(fileno(stream_)) == 0; }

bool ReplacementFile::Close() {
  if (!stream_) return isComplete_;
  const bool isWritten = !ferror(stream_);
  isComplete_ = fclose(std::exchange(stream_, nullptr)) == 0 && isWritten;
  return isComplete_;
}

bool ReplacementFile::Commit() {
  if (!Close()) return false;
  const Folder folder(target_);
  if (folder < 0) return false;
  const std::string name = std::filesystem::path(target_).filename();
  GiveRights(folder, name);
  if (renameat(folder, beside_.c_str(), folder, name.c_str()) != 0) return false;
  beside_.clear();
  isComplete_ = false;
  return true;
}

void ReplacementFile::GiveRights(const Folder& folder, const std::string& name) const {
  const int file = openat(folder, beside_.c_str(), O_RDONLY | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC);
  if (file < 0) return;
  struct stat found, old;
  // Only the file that was made here gets rights, since whoever may write the folder can have put something else under
  // its name.
  if (fstat(file, &found) == 0 && found.st_ino == identity_) {
    if (fstatat(folder, name.c_str(), &old, AT_SYMLINK_NOFOLLOW) != 0 || !S_ISREG(old.st_mode)) {
      if (rights_ != kPrivate) fchmod(file, AskForRights(folder, rights_));
    } else {
      // A user who may not give the file away can still give it to the group.
      if (fchown(file, old.st_uid, old.st_gid) != 0 && fchown(file, -1, old.st_gid) != 0) errno = 0;
      fchmod(file, old.st_mode & ACCESSPERMS);
    }
  }
  close(file);
}

void MakeFoldersTo(const std::string& target) {
  std::error_code ignored;
  if (const std::optional<std::string> real = FindPlace(target))
    std::filesystem::create_directories(std::filesystem::path(*real).parent_path(), ignored);
}

bool ReplaceFile(const std::string& path, std::string_view content) {
  ReplacementFile file(path, kPrivate);
  return file.Stream() && fwrite(content.data(), 1, content.size(), file.Stream()) == content.size() && file.Sync() &&
         file.Commit();
}

}  // namespace files
