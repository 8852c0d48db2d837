// Works the Tags panel at random with two PDF files open, and sees to it that its rows stay those of the structure and
// the pages look as before.
//
//   edit_tags_panel IN.pdf OTHER.pdf OUT.pdf [SEED] [COUNT]
//
// OUT.pdf gets what has become of IN.pdf. Exit code 1: something went wrong, as printed; 3: a file cannot be opened.
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

#include "tests/random/random_tag_series.h"
#include "tests/tools/open_in_editor.h"

int main(int count, char** arguments) {
  if (count < 4) {
    std::fputs("Usage: edit_tags_panel IN.pdf OTHER.pdf OUT.pdf [SEED] [COUNT]\n", stderr);
    return 2;
  }
  test::Editor editor;
  QN_Document* other = OpenOrExit(editor.Application(), arguments[2]);
  QN_Document* document = OpenOrExit(editor.Application(), arguments[1]);
  test::RandomTagSeries series(editor, count > 4 ? std::atoi(arguments[4]) : 1);
  series.stepsBetweenPictures = 50;
  std::string problem = series.Run({other, document}, count > 5 ? std::atoi(arguments[5]) : 200);
  if (problem.empty()) document->SaveAs(arguments[3], &problem);
  for (const auto& [step, edits] : series.edits) std::printf("%s: %d; ", step.c_str(), edits);
  std::printf("\n%s\n", problem.c_str());
  return problem.empty() && !testing::UnitTest::GetInstance()->ad_hoc_test_result().Failed() ? 0 : 1;
}
