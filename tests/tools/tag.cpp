// Tags a PDF file by its layout, as the editor's conversion does, and saves it.
//
//   tag IN.pdf OUT.pdf
//
// Exit code 3: the file cannot be opened.
#include <cstdio>
#include <string>

#include "platform/host/tagging/document_tagger.h"
#include "tests/tools/open.h"

int main(int count, char** arguments) {
  if (count != 3) {
    std::fputs("Usage: tag IN.pdf OUT.pdf\n", stderr);
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  host::DocumentTagger tagger(document.get());
  for (int page = 0; page < document->PageCount(); ++page) tagger.TagPage(page);
  std::string message;
  if (document->Save(arguments[2], &message)) return 0;
  std::fprintf(stderr, "not saved: %s\n", message.c_str());
  return 1;
}
