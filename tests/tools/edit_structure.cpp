// Edits the tags of a PDF file at random, with the plug-in, and sees to it that everything still fits together.
//
//   edit_structure IN.pdf SEED [COUNT] [none|moves|deletions] [OUT.pdf]
//
// In between, pages are left alone, moved, or deleted too. OUT.pdf gets the edited document: its pages must look and
// read like those of IN.pdf, when none were touched. Exit code 1: something went wrong, as printed.
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "tests/engine/tagtree/random_edits.h"
#include "tests/support/editor.h"

int main(int count, char** arguments) {
  if (count < 3) {
    std::fputs("Usage: edit_structure IN.pdf SEED [COUNT] [none|moves|deletions] [OUT.pdf]\n", stderr);
    return 2;
  }
  const std::string_view pages = count > 4 ? arguments[4] : "none";
  const test::PageEdits pageEdits = pages == "moves"       ? test::PageEdits::kMoves
                                    : pages == "deletions" ? test::PageEdits::kDeletions
                                                           : test::PageEdits::kNone;
  test::Editor editor;
  QN_Document* document = editor.Open(arguments[1]);
  if (!document) return 3;
  const std::string problem = test::TryRandomEdits(*document, std::strtoul(arguments[2], nullptr, 10),
                                                   count > 3 ? std::atoi(arguments[3]) : 100, pageEdits);
  if (!problem.empty()) std::printf("%s\n", problem.c_str());
  std::string message;
  if (count > 5 && !document->SaveAs(arguments[5], &message)) std::printf("%s\n", message.c_str());
  return problem.empty() && message.empty() ? 0 : 1;
}
