// Changed pages, seen by other programs after saving.
#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "tests/platform/host/content/page_file.h"

namespace test {
namespace {

/// Objects side by side in all kinds of states, so that their order cannot be seen.
constexpr char kPatchwork[] =
    "1 0 0 1 5 5 cm .7 w 0 .4 .8 rg\n"
    "BT /F1 12 Tf 0 280 Td (first) Tj 0 -14 Td (second) Tj 14 TL T* (third) Tj ( and on) Tj (next) ' 3 1 (spaced out) "
    "\" "
    "0 Tc 0 Tw ET\n"
    "q 100 200 40 40 re 110 210 20 20 re W* n 1 0 0 rg 100 200 30 60 re f\n"
    "q .7071 .7071 -.7071 .7071 180 210 cm 0 0 20 20 re B BT /F2 9 Tf 5 Ts 80 Tz 0 25 Td [(tur) -300 (ned)] TJ ET Q\n"
    "105 230 10 5 re f Q\n"
    "q /Gs gs 200 200 30 30 re f q 20 0 0 20 240 200 cm /Im Do Q Q\n"
    "BT /F2 20 Tf 1 Tr 1 0 .3 1 10 150 Tm (outline) Tj 0 Tr .5 g /F1 8 Tf ( small) Tj ET\n"
    "q 1 0 0 1 100 130 cm /Fm Do Q q 1 0 0 1 170 130 cm /Outer Do Q\n"
    "q 20 60 50 30 re W n 1 0 0 1 20 60 cm /Sh sh Q\n"
    "BT 7 Tr /F1 40 Tf 100 70 Td (CLIP) Tj ET 1 0 1 RG 6 w 90 80 m 200 85 l S\n";

TEST(Writing, KeepsThePictureWhateverMovesInTheList) {
  const std::string before = PageFile(kPatchwork).Picture();
  std::mt19937 random(1);
  for (int run = 0; run < 12; ++run) {
    PageFile file(kPatchwork);
    QPD_PageObjectHolder* list = file.List();
    for (int move = 0; move <= run; ++move) {
      const int from = random() % list->Count();
      const int to = random() % list->Count();
      list->Move(list->At(from)->position, list->At(to)->position);
      if (move % 3 == 0) list->Write();
    }
    EXPECT_TRUE(file.Picture() == before) << "run " << run << ": " << file.Outline() << "\n" << file.Content();
  }
}

}  // namespace
}  // namespace test
