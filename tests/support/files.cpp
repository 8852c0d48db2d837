/*
 * Builds small PDF files from the text of their objects, and wraps temporary folders, whole-file
 * reading and writing, and shell commands for tests. A stream made here can be passed on as one of
 * the objects. Failing to create a folder or start a command aborts the program, as no test could
 * go on from there.
 */
#include "tests/support/files.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace test {

std::string Pdf(const std::vector<std::string>& objects, const std::string& trailerEntries) {
  std::string file = "%PDF-1.7\n";
  // Entry 0 is the head of the free list, so the table has one entry more than there are objects.
  std::string table = "xref\n0 " + std::to_string(objects.size() + 1) + "\n0000000000 65535 f \n";
  for (size_t i = 0; i < objects.size(); ++i) {
    char line[32];
    // The size before the object is appended is its offset: 9 for the first, right after the
    // header line. Each entry must be exactly 20 bytes long, which the space before the newline
    // makes up.
    std::snprintf(line, sizeof line, "%010zu 00000 n \n", file.size());
    table += line;
    file += std::to_string(i + 1) + " 0 obj\n" + objects[i] + "\nendobj\n";
  }
  // The table follows the last object directly, so the length so far is where it starts.
  const std::string start = std::to_string(file.size());
  return file + table + "trailer\n<< /Size " + std::to_string(objects.size() + 1) + " /Root 1 0 R " + trailerEntries +
         " >>\nstartxref\n" + start + "\n%%EOF\n";
}

std::string Stream(const std::string& data, const std::string& entries) {
  // The length covers the data alone, not the newline before endstream.
  return "<< " + entries + " /Length " + std::to_string(data.size()) + " >>\nstream\n" + data + "\nendstream";
}

TemporaryFolder::TemporaryFolder() {
  std::string pattern = (std::filesystem::temp_directory_path() / "test-XXXXXX").string();
  // mkdtemp writes the final name over the X's, so it needs a string of its own to change.
  if (!mkdtemp(pattern.data())) std::abort();
  path_ = pattern;
}

TemporaryFolder::~TemporaryFolder() {
  std::error_code ignored;
  std::filesystem::remove_all(path_, ignored);
}

std::string TemporaryFolder::Path(const std::string& name) const { return path_ + "/" + name; }

std::string TemporaryFolder::Write(const std::string& name, const std::string& content) const {
  const std::string path = Path(name);
  // The unnamed stream closes at the end of this statement, so the content is written out before
  // the path is returned.
  std::ofstream(path, std::ios::binary) << content;
  return path;
}

std::string Read(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

std::string Output(const std::string& command, int* status) {
  std::string output;
  FILE* pipe = popen((command + " 2>&1").c_str(), "r");
  if (!pipe) std::abort();
  char buffer[4096];
  for (size_t count; (count = std::fread(buffer, 1, sizeof buffer, pipe)) > 0;) output.append(buffer, count);
  const int ended = pclose(pipe);
  // A command ended by a signal has no exit code and gives -1.
  if (status) *status = WIFEXITED(ended) ? WEXITSTATUS(ended) : -1;
  return output;
}

}  // namespace test
