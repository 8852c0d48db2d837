// Opens every PDF file below a folder, reads all of it, edits and saves it, and lets qpdf check the result. Then does
// the same, without the check, with damaged variants of each. Build with the sanitizers to see what goes wrong unseen.
//
// pdf_files FOLDER [VARIANTS]
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "tests/platform/host/pdf/read_everything.h"
#include "tests/support/damage.h"
#include "tests/support/files.h"

namespace {

enum class Outcome { kSaved, kRefused, kNotSaved };

Outcome OpenEditSave(const std::string& source, const std::string& target, std::string* message) {
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(source, "", nullptr, message);
  if (!document) return Outcome::kRefused;
  test::ReadEverything(*document);
  if (document->Catalog()) document->Catalog()->Set("Lang", host::NewText(u"de"));
  document->MovePages(0, {document->PageCount() - 1});
  return document->Save(target, message) ? Outcome::kSaved : Outcome::kNotSaved;
}

/// False when an undamaged file got lost or came out unsound.
bool TryFile(const std::string& path, const std::string& target) {
  std::string message;
  const Outcome outcome = OpenEditSave(path, target, &message);
  if (outcome == Outcome::kRefused) std::printf("refused: %s\n", message.c_str());
  if (outcome == Outcome::kNotSaved) std::printf("not saved: %s\n", message.c_str());
  if (outcome != Outcome::kSaved) return outcome == Outcome::kRefused;
  int status = 0;
  const std::string report = test::Output("qpdf --check '" + target + "'", &status);
  if (status != 0) std::printf("unsound: %s\n%s\n", path.c_str(), report.c_str());
  return status == 0;
}

}  // namespace

int main(int count, char** arguments) {
  if (count < 2) {
    std::fprintf(stderr, "pdf_files FOLDER [VARIANTS]\n");
    return 2;
  }
  const unsigned variants = count > 2 ? std::atoi(arguments[2]) : 0;
  const test::TemporaryFolder folder;
  const std::string target = folder.Path("saved.pdf");
  int files = 0;
  int failures = 0;
  int outcomes[3] = {};
  for (const auto& entry : std::filesystem::recursive_directory_iterator(arguments[1])) {
    if (entry.path().extension() != ".pdf") continue;
    ++files;
    failures += !TryFile(entry.path(), target);
    const std::string content = test::Read(entry.path());
    for (unsigned variant = 0; variant < variants; ++variant) {
      const std::string damaged = folder.Write("damaged.pdf", test::Damaged(content, variant));
      ++outcomes[static_cast<int>(OpenEditSave(damaged, target, nullptr))];
    }
  }
  std::printf("%d files, %d failures; damaged variants: %d saved, %d refused, %d not saved\n", files, failures,
              outcomes[0], outcomes[1], outcomes[2]);
  return failures != 0;
}
