// Small PDF files and other helpers that tests of every folder need.
#pragma once

#include <string>
#include <vector>

namespace test {

/// A PDF file made of the text of its objects: `objects[0]` is object 1, the catalog. Offsets are computed.
std::string Pdf(const std::vector<std::string>& objects, const std::string& trailerEntries = "");

/// The text of a stream object: `<< entries /Length n >> stream ... endstream`.
std::string Stream(const std::string& data, const std::string& entries = "");

/// A folder that is deleted with everything in it when the test ends.
class TemporaryFolder {
 public:
  TemporaryFolder();
  ~TemporaryFolder();
  TemporaryFolder(const TemporaryFolder&) = delete;
  TemporaryFolder& operator=(const TemporaryFolder&) = delete;

  std::string Path(const std::string& name) const;
  /// Writes a file and answers its path.
  std::string Write(const std::string& name, const std::string& content) const;

 private:
  std::string path_;
};

std::string Read(const std::string& path);

/// What a command prints (both outputs); `status` takes its exit code.
std::string Output(const std::string& command, int* status = nullptr);

}  // namespace test
