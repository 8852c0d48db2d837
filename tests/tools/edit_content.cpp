// Edits the content of a PDF file at random, as a person in the Content panel might, and looks whether page, structure
// and content tree still agree; then undoes and redoes everything.
//
//   edit_content [--marks] IN.pdf SEED [STEPS] [OUT.pdf]
//
// Now and then the document is tagged automatically or converted to PDF/UA.
// With --marks only marked-content sequences are edited: then OUT.pdf must look exactly as IN.pdf does. Prints how many
// edits of each kind there were, and what went wrong. Exit code 1: something did; 3: the file cannot be opened.
#include <cstdio>
#include <cstring>
#include <string>
#include <vector>

#include "tests/random/random_content_edits.h"
#include "tests/support/editor.h"
#include "tests/tools/open_in_editor.h"

int main(int count, char** arguments) {
  const bool onlyMarks = count > 1 && std::strcmp(arguments[1], "--marks") == 0;
  const std::vector<std::string> given(arguments + (onlyMarks ? 2 : 1), arguments + count);
  if (given.size() < 2) {
    std::fputs("Usage: edit_content [--marks] IN.pdf SEED [STEPS] [OUT.pdf]\n", stderr);
    return 2;
  }
  test::Editor editor;
  QN_Document* document = OpenOrExit(editor.Application(), given[0]);
  editor.Application().Activate(document);

  std::string message;
  test::RandomContentEdits edits(*document, static_cast<unsigned>(std::stoi(given[1])), onlyMarks);
  std::vector<std::string> problems = edits.Run(given.size() > 2 ? std::stoi(given[2]) : 50);
  if (given.size() > 3 && !document->SaveAs(given[3], &message)) problems.push_back("not saved: " + message);
  return edits.Report(problems);
}
