// How a whole file is written, by the editor and by its plug-ins: never over the one that stands.
#pragma once

#include <sys/types.h>

#include <cstdio>
#include <string>
#include <string_view>

namespace files {

inline constexpr int kUsualRights = 0666;
inline constexpr int kPrivate = 0600;

/// A new file beside the target, which takes the target's name and rights once it is complete. Until then only its
/// owner can read it. On every failure the target is as it was.
class ReplacementFile {
 public:
  /// Makes the file beside `target`, a real path in a folder that exists. A link stays a link, and the file behind it
  /// is the target, unless somebody else may have laid the link to catch what is written (`real_target.h`). A new
  /// target gets the given rights, less what the folder and the process never give.
  explicit ReplacementFile(const std::string& target, int rights = kUsualRights);
  /// Removes the new file when it was not committed.
  ~ReplacementFile();
  ReplacementFile(const ReplacementFile&) = delete;
  ReplacementFile& operator=(const ReplacementFile&) = delete;

  /// The stream to write to. Null when the file cannot be made, and once it is closed.
  FILE* Stream() const { return stream_; }
  /// Waits until all that was written is on the disk.
  bool Sync();
  /// Closes the file, which can then wait for its place among many others. False when something could not be written.
  bool Close();
  /// Closes the file and gives it its place.
  bool Commit();

 private:
  class Folder;

  void GiveRights(const Folder& folder, const std::string& name) const;

  std::string target_;
  const int rights_;
  /// The name of the file until it gets its place; empty when there is no new file.
  std::string beside_;
  ino_t identity_ = 0;
  FILE* stream_ = nullptr;
  bool isComplete_ = false;
};

/// Makes the folders that are missing on the way to a target, unless a file there would be refused.
void MakeFoldersTo(const std::string& target);

/// Replaces the content of a file, in a folder that exists. Only its owner can read a new one.
bool ReplaceFile(const std::string& path, std::string_view content);

}  // namespace files
