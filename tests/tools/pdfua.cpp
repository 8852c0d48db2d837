// Prints which conditions of PDF/UA a file breaks: the number of each, how many places, and the first one. With a
// second file the document is converted, saved there, opened again and examined anew; its lines follow an empty one.
//
//   pdfua IN.pdf [OUT.pdf]
//
// Exit code 0: the file, or what came out, keeps them all; 1: it does not; 3: a file cannot be opened or saved.
#include <cstdio>
#include <map>

#include "platform/host/pdfua/fixer.h"
#include "platform/host/pdfua/profile.h"
#include "tests/tools/open.h"

namespace {

const std::set<host::Condition> kAll = host::ConditionProfile(true).conditions;

bool Report(QPD_Document* document) {
  std::map<host::Condition, int> failed;
  for (const host::Failure& failure : host::Examine(document, kAll)) ++failed[failure.condition];
  for (const auto& [condition, count] : failed) std::printf("%u failed %d\n", static_cast<uint32_t>(condition), count);
  return failed.empty();
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2 && count != 3) {
    std::fputs("Usage: pdfua IN.pdf [OUT.pdf]\n", stderr);
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  if (document->PageCount() == 0) return kRefused;
  const bool keeps = Report(document.get());
  if (count == 2) return keeps ? 0 : 1;

  QPD_PDFUAFixer fixer(document.get(), kAll);
  while (fixer.Continue() == QPD_PDFUAFixer::kGoesOn) {
  }
  std::string message;
  if (!document->Save(arguments[2], &message)) {
    std::fprintf(stderr, "%s\n", message.c_str());
    return kRefused;
  }
  std::puts("");
  return Report(OpenOrExit(arguments[2]).get()) ? 0 : 1;
}
