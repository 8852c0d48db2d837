// Contents, and other lines that end in the number of a page.
#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

// A number at the end of a line isn't enough to make contents. Prices behind dots, pages that run
// on to a second line, a chapter's list of headings and an index in two columns must stay
// paragraphs and headings, while the last page must give a TOC. A change that makes recognition
// more eager or more strict fails on one side or the other.
TEST(LayoutRecognition, TellsLinesApartThatEndInNumbers) {
  // The expected outlines join copies of this text with spaces, because the lines that a call such
  // as Text(72, 660, 2) sets must come out as one paragraph.
  const std::string& text = test::kRunningText;
  // In the last case the titles start at 72, the dots at 180 and the pages at 250, only 18 units
  // in front of the running text at 268. The numbers must join the titles on their left and not
  // the paragraph on their right. Three entries have no dots, and the gap between lines grows from
  // 12 to 24 where the page changes, yet all six belong to one TOC.
  const test::OutlineCase cases[] = {
      {"prices that dots lead to",
       Line(72, 700, "mint tea . . . . . . 5.80") + Line(72, 688, "tea mint . . . . . . 5.80"),
       "P(mint tea . . . . . . 5.80) P(tea mint . . . . . . 5.80)"},
      {"dots that lead to two lines of pages", Line(72, 700, "tea . . . . 12, 34, 56,") + Line(72, 688, "78, 90"),
       "P(tea . . . . 12, 34, 56, 78, 90)"},
      {"contents of a chapter with numbered headings",
       Line(72, 730, "1.1 Herons") + Line(72, 718, "1.2 Gulls") + Line(72, 680, "1.1 Herons", 14, "F2") +
           Text(72, 660, 2) + Line(72, 620, "1.2 Gulls", 14, "F2") + Text(72, 600, 2),
       "P(1.1 Herons) P(1.2 Gulls) H1(1.1 Herons) P(" + text + ' ' + text + ") H1(1.2 Gulls) P(" + text + ' ' + text +
           ")"},
      {"an index in two columns",
       Line(72, 700, "Herons . . . 12, 14") + Line(72, 688, "Kites . . . . . . . 3") +
           Line(300, 700, "Larks . . . . . . . 5") + Line(300, 688, "Owls . . . 22, 40"),
       "P(Herons . . . 12, 14) P(Kites . . . . . . . 3) P(Larks . . . . . . . 5) P(Owls . . . 22, 40)"},
      {"contents whose pages stand in front of the next column",
       Line(72, 700, "Harbour") + Line(250, 700, "1") + Line(72, 688, "Valley") + Line(180, 688, "......") +
           Line(250, 688, "1") + Line(72, 676, "River") + Line(180, 676, "......") + Line(250, 676, "1") +
           Line(72, 652, "Mountain") + Line(250, 652, "2") + Line(72, 640, "Lake") + Line(180, 640, "......") +
           Line(250, 640, "2") + Line(72, 616, "Island") + Line(250, 616, "3") + Text(268, 700, 3),
       "TOC(TOCI(P(Harbour 1)) TOCI(P(Valley 1)) TOCI(P(River 1)) TOCI(P(Mountain 2)) TOCI(P(Lake 2)) "
       "TOCI(P(Island 3))) P(" +
           text + ' ' + text + ' ' + text + ")"},
  };
  test::ExpectOutlines(cases);
}

// Dots, links or both can mark the entries here. The pages that expect "none" come close to
// contents but lack something: links that cover a column of a table, numbers that only repeat the
// number in front, or pages that don't rise.
TEST(LayoutRecognition, FindsContents) {
  const std::string dots = ". . . . . . ";
  // Sets three separate pieces on one baseline. Only the title moves with x; the dots stay at 200
  // and the page at 300, so an indented second line such as entry(80, 676, "needs two lines", "3")
  // still has its number in the common column. The expected outlines leave the dots out.
  const auto entry = [&](int x, int y, const std::string& title, const std::string& page) {
    return Line(x, y, title) + Line(200, y, dots) + Line(300, y, page);
  };
  // Gives all three links the same target, so the outlines can't depend on where a link leads.
  const auto links = [](const char* target) {
    std::string entries = "/Annots [";
    // The boxes meet edge to edge and hold the baselines 700, 688 and 676. They end at 130, so a
    // page at 300 stays outside the link, as in P(Link(annotation One) 3), while a number set
    // right behind its title falls inside it.
    for (const char* box : {"70 698 130 710", "70 686 130 698", "70 674 130 686"})
      entries += std::string("<< /Subtype /Link /Rect [") + box + "] " + target + " >>";
    return entries + "]";
  };
  // The titles come first and the numbers after them, so the order of the content is by column.
  // Each number has to find its title by its height: 3 at 700 belongs to One.
  const std::string plain = Line(72, 700, "One") + Line(72, 688, "Two") + Line(72, 676, "Three") + Line(300, 700, "3") +
                            Line(300, 688, "4") + Line(300, 676, "9");
  // An outline of "none" is a marker and not a text to compare. The entries may be left out for a
  // page without links. Two cases are worth reading together: "1 One" with page 1 is contents
  // because it has links, while "7 Wages" with dots and 7 but no links is a form.
  const struct {
    const char* what;
    std::string content;
    std::string outline;
    std::string entries = {};
  } cases[] = {
      {"titles with dots",
       Line(72, 720, "Contents") + entry(72, 700, "Foreword", "iv") +
           Line(72, 688, "1 A title that is so long that it") + entry(80, 676, "needs two lines", "3") +
           entry(72, 664, "2 End", "17"),
       "P(Contents) TOC(TOCI(P(Foreword iv)) TOCI(Lbl(1 ) P(A title that is so long that it needs two lines 3)) "
       "TOCI(Lbl(2 ) P(End 17)))"},
      {"titles with links", plain,
       "TOC(TOCI(P(Link(annotation One) 3)) TOCI(P(Link(annotation Two) 4)) TOCI(P(Link(annotation Three) 9)))",
       links("/Dest [3 0 R /Fit]")},
      {"dots and numbers with links of their own",
       entry(72, 700, "One", "3") + entry(72, 688, "Two", "4") + entry(72, 676, "Three", "9"),
       "TOC(TOCI(P(Link(annotation One) Link(annotation 3 annotation))) TOCI(P(Two 4)) TOCI(P(Three 9)))",
       "/Annots [<< /Subtype /Link /Rect [70 698 130 710] /Dest [3 0 R /Fit] >> << /Subtype /Link /Rect "
       "[198 698 290 710] /Dest [3 0 R /Fit] >> << /Subtype /Link /Rect [298 698 320 710] /Dest [3 0 R /Fit] >>]"},
      {"the title and the number of the page above titles with links",
       Line(72, 730, "Birds") + Line(300, 730, "ii") + plain,
       "P(Birds) P(ii) TOC(TOCI(P(Link(annotation One) 3)) TOCI(P(Link(annotation Two) 4)) "
       "TOCI(P(Link(annotation Three) 9)))",
       links("/Dest [3 0 R /Fit]")},
      {"pages right behind titles with links",
       Line(72, 700, "A long title 3") + Line(72, 688, "1.1 2003 4") + Line(72, 676, "Three 9"),
       "TOC(TOCI(P(Link(annotation A long title 3))) TOCI(Lbl(Link(annotation 1.1 )) P(Link(2003 4))) "
       "TOCI(P(Link(annotation Three 9))))",
       links("/Dest [3 0 R /Fit]")},
      {"chapters on pages of their own number",
       Line(72, 700, "1 One") + Line(72, 688, "2 Two") + Line(72, 676, "3 End") + Line(300, 700, "1") +
           Line(300, 688, "2") + Line(300, 676, "3"),
       "TOC(TOCI(Lbl(Link(annotation 1 )) P(Link(One) 1)) TOCI(Lbl(Link(annotation 2 )) P(Link(Two) 2)) "
       "TOCI(Lbl(Link(annotation 3 )) P(Link(End) 3)))",
       links("/Dest [3 0 R /Fit]")},
      {"two columns, the second one too narrow for dots",
       entry(72, 700, "Herons", "1") + entry(72, 688, "Gulls", "2") + entry(72, 676, "Terns", "4") +
           Line(400, 700, "Coots") + Line(400, 688, "Ducks") + Line(400, 676, "Geese") + Line(450, 700, "5") +
           Line(450, 688, "7") + Line(450, 676, "9"),
       "TOC(TOCI(P(Herons 1)) TOCI(P(Gulls 2)) TOCI(P(Terns 4)) TOCI(P(Coots 5)) TOCI(P(Ducks 7)) "
       "TOCI(P(Geese 9)))"},
      {"a column of a ruled table, with links to the parts of the work",
       Line(72, 700, "Part 1") + Line(72, 688, "Part 2") + Line(72, 676, "Part 3") + Line(150, 700, "Who leads") +
           Line(150, 688, "What is known") + Line(150, 676, "All else") +
           "70 672 m 70 710 l 140 672 m 140 710 l 240 672 m 240 710 l 70 710 m 240 710 l 70 697.5 m 240 697.5 l "
           "70 685.5 m 240 685.5 l 70 672 m 240 672 l S\n",
       "none", links("/Dest [3 0 R /Fit]")},
      {"the last column of a table, with links to chapters",
       Line(20, 700, "Who leads") + Line(80, 700, "Part 1") + Line(20, 688, "Who lends") + Line(80, 688, "Part 2") +
           Line(20, 676, "Who reads") + Line(80, 676, "Part 3"),
       "none", links("/Dest [3 0 R /Fit]")},
      {"boxes of a form",
       entry(72, 700, "7 Wages", "7") + entry(72, 688, "8 Rents", "8") + entry(72, 676, "9 Total", "9"), "none"},
      {"an index", entry(72, 700, "oak", "7") + entry(72, 688, "elm", "2") + entry(72, 676, "ash", "5"), "none"},
  };
  // The checks don't stop the loop, so one run reports each case that fails, by its name.
  for (const auto& [what, content, outline, entries] : cases) {
    Document document({content}, entries);
    const std::string found = Recognition(document.Page(0)).Outline();
    // Here only the absence of entries is checked. Whether the page becomes a table or paragraphs
    // is left open, so changes to those don't fail these cases.
    if (outline == "none")
      EXPECT_EQ(found.find("TOCI("), found.npos) << what;
    else
      EXPECT_EQ(found, outline) << what;
  }
}

}  // namespace
