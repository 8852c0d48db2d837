// Edits the tags of a PDF file at random, with the plug-in, and sees to it that everything still fits together.
//
//   edit_structure IN.pdf OUT.pdf [SEED] [COUNT] [none|moves|deletions] [plain]
//
// In between, pages are left alone, moved, or deleted too, and unless it is "plain" the document is now and then tagged
// automatically or converted to PDF/UA. OUT.pdf gets the edited document; after a plain run that touched no pages it
// must look and read like IN.pdf. Exit code 1: something went wrong, as printed; 3: the file cannot be opened.
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "tests/random/random_tag_edits.h"
#include "tests/support/editor.h"
#include "tests/tools/open_in_editor.h"

int main(int count, char** arguments) {
  if (count < 3) {
    std::fputs("Usage: edit_structure IN.pdf OUT.pdf [SEED] [COUNT] [none|moves|deletions] [plain]\n", stderr);
    return 2;
  }
  const unsigned seed = count > 3 ? std::atoi(arguments[3]) : 1;
  const int edits = count > 4 ? std::atoi(arguments[4]) : 50;
  const std::string_view pages = count > 5 ? arguments[5] : "none";
  const test::PageEdits pageEdits = pages == "moves"       ? test::PageEdits::kMoves
                                    : pages == "deletions" ? test::PageEdits::kDeletions
                                                           : test::PageEdits::kNone;
  test::Editor editor;
  QN_Document* document = OpenOrExit(editor.Application(), arguments[1]);
  editor.Application().Activate(document);
  const auto conversions = count > 6 ? test::Conversions::kNone : test::Conversions::kMixedIn;
  const std::string problem = test::TryRandomTagEdits(*document, seed, edits, pageEdits, conversions);
  if (!problem.empty()) std::printf("%s\n", problem.c_str());
  std::string message;
  if (!document->SaveAs(arguments[2], &message)) std::printf("%s\n", message.c_str());
  return problem.empty() && message.empty() ? 0 : 1;
}
