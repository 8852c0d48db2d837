// Changes the reading order of a PDF file at random, as a person with the reading-order tool might, and looks whether
// content and structure still lead to each other and the pages look as before; then undoes everything.
//
//   edit_order IN.pdf SEED [STEPS] [OUT.pdf]
//
// Prints how many edits of each kind there were, and what went wrong. Exit code 1: something did; 3: the file cannot be
// opened.
#include <cstdio>
#include <cstdlib>

#include "tests/random/random_order_edits.h"
#include "tests/support/editor.h"

int main(int count, char** arguments) {
  if (count < 3) {
    std::fputs("Usage: edit_order IN.pdf SEED [STEPS] [OUT.pdf]\n", stderr);
    return 2;
  }
  test::Editor editor;
  QN_Document* document = editor.Open(arguments[1]);
  if (!document) return 3;
  test::RandomOrderEdits edits(*document, static_cast<unsigned>(std::atoi(arguments[2])));
  std::string problem = edits.Run(count > 3 ? std::atoi(arguments[3]) : 50);
  for (const auto& [name, times] : edits.GetCounts()) std::printf("%s %d, ", name.c_str(), times);
  std::string message;
  if (count > 4 && !document->SaveAs(arguments[4], &message)) problem += " Not saved: " + message;
  std::printf("%s\n", problem.empty() ? "no problem" : problem.c_str());
  return problem.empty() ? 0 : 1;
}
