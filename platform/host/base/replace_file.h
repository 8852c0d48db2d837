// How the host writes a whole file: never over the one that stands.
#pragma once

#include <cstdio>
#include <string>
#include <string_view>

namespace host {

/// A new file beside the target, which takes the target's name once it is complete. Until then, and on every failure,
/// the target is as it was.
class ReplacementFile {
 public:
  /// `target` is a real path; missing folders are made. The rights count when there is no target yet, less what the
  /// process never gives; else the target keeps its own.
  ReplacementFile(const std::string& target, int rights);
  /// Removes the new file when it was not committed.
  ~ReplacementFile();
  ReplacementFile(const ReplacementFile&) = delete;
  ReplacementFile& operator=(const ReplacementFile&) = delete;

  /// For writing; null when the file cannot be made.
  FILE* Stream() const { return stream_; }
  /// False when something could not be written.
  bool Commit();

 private:
  std::string target_;
  std::string beside_;
  FILE* stream_ = nullptr;
};

/// Replaces the content of a file. A new one is private to its owner.
bool ReplaceFile(const std::string& path, std::string_view content);

}  // namespace host
