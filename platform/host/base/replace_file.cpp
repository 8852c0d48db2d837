#include "platform/host/base/replace_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <random>

namespace host {
namespace {

constexpr int kPrivate = 0600;

/// Creates a file with a name that nothing has yet. The target's own name may be as long as names can be.
int CreateBeside(const std::string& target, int rights, std::string* path) {
  const std::string folder = target.substr(0, target.rfind('/') + 1);
  std::random_device random;
  for (int attempt = 0; attempt < 100; ++attempt) {
    *path = folder + "unfinished-" + std::to_string(random());
    const int file = open(path->c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, rights);
    if (file >= 0 || errno != EEXIST) return file;
  }
  return -1;
}

}  // namespace

ReplacementFile::ReplacementFile(const std::string& target, int rights) : target_(target) {
  std::error_code failed;
  // A link stays a link: the file behind it is replaced.
  const std::filesystem::path real = std::filesystem::canonical(target, failed);
  if (!failed) target_ = real;
  const std::filesystem::path folder = std::filesystem::path(target_).parent_path();
  if (!folder.empty()) std::filesystem::create_directories(folder, failed);

  struct stat old;
  const bool exists = stat(target_.c_str(), &old) == 0;
  if (exists && !S_ISREG(old.st_mode)) {
    errno = S_ISDIR(old.st_mode) ? EISDIR : EPERM;
    return;
  }
  const int file = CreateBeside(target_, exists ? kPrivate : rights, &beside_);
  if (file < 0) return;
  if (exists) {
    // The group first: it would take special rights away.
    if (fchown(file, old.st_uid, old.st_gid) != 0) errno = 0;
    fchmod(file, old.st_mode & 07777);
  }
  stream_ = fdopen(file, "wb");
}

ReplacementFile::~ReplacementFile() {
  if (!stream_) return;
  fclose(stream_);
  unlink(beside_.c_str());
}

bool ReplacementFile::Commit() {
  if (!stream_) return false;
  const bool flushed = fflush(stream_) == 0 && !ferror(stream_) && fsync(fileno(stream_)) == 0;
  const bool closed = fclose(stream_) == 0;
  stream_ = nullptr;
  if (flushed && closed && rename(beside_.c_str(), target_.c_str()) == 0) return true;
  unlink(beside_.c_str());
  return false;
}

bool ReplaceFile(const std::string& path, std::string_view content) {
  ReplacementFile file(path, kPrivate);
  return file.Stream() && fwrite(content.data(), 1, content.size(), file.Stream()) == content.size() && file.Commit();
}

}  // namespace host
