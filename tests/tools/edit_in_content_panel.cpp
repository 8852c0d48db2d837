// Works in the Content panel of a PDF file at random, and looks whether rows, pages and structure still agree; then
// undoes and redoes everything, saves, and goes on for as many steps with the series of all tree panels.
//
//   edit_in_content_panel IN.pdf SEED [STEPS] [OUT.pdf]
//
// Prints how many edits of each kind there were, and what went wrong. Exit code 1: something did; 3: the file cannot be
// opened.
#include <cstdio>
#include <string>
#include <vector>

#include "platform/text/text.h"
#include "tests/random/random_content_panel_edits.h"
#include "tests/random/random_content_series.h"
#include "tests/tools/open_in_editor.h"

int main(int count, char** arguments) {
  if (count < 3) {
    std::fputs("Usage: edit_in_content_panel IN.pdf SEED [STEPS] [OUT.pdf]\n", stderr);
    return 2;
  }
  std::vector<std::string> problems;
  test::Editor editor;
  editor.Script().OnProblem([&](const std::u16string& problem) { problems.push_back(text::ToUtf8(problem)); });
  QN_Document* document = OpenOrExit(editor.Application(), arguments[1]);
  editor.Application().Activate(document);
  const auto seed = static_cast<unsigned>(std::stoi(arguments[2]));
  const int steps = count > 3 ? std::stoi(arguments[3]) : 50;
  test::RandomContentPanelEdits edits(editor, *document, seed);
  for (const std::string& problem : edits.Run(steps)) problems.push_back(problem);
  std::string message;
  if (count > 4 && !document->SaveAs(arguments[4], &message)) problems.push_back("not saved: " + message);
  const std::string faults = test::RandomContentSeries(editor, seed).Run({document}, steps);
  if (!faults.empty()) problems.push_back(faults);
  return edits.Report(problems);
}
