// Which line is the title, and what else stands at the top of a first page.
#include <vector>

#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition, test::Text;

// Size alone doesn't make a title here: a larger name of a journal stays a paragraph, and a title
// may be painted last or share its look with other lines.
TEST(LayoutRecognition, TellsTheTitleFromWhatStandsAroundIt) {
  // Text with a count of lines comes back as that many copies of this, joined by blanks, when they
  // are one paragraph.
  const std::string& text = test::kRunningText;
  // Levels depend on the other headings of the page. "Summary" in bold 10 is H2 where "Places"
  // looks the same, but H3 where "Places" is bold 12. Names in that same bold 12 between the title
  // and the first heading stay paragraphs. "Birds Today" at 24 loses to the bold title at 16 below
  // it, while "Journal" at 24 is marked as an artifact and isn't in the outline at all. Raised
  // marks of 9 points belong to the title, at their place between its words. The grey ground under
  // a title leaves no figure, but the drawing that touches it does.
  const test::OutlineCase cases[] = {
      {"a title and a name over a text with headings",
       Line(72, 740, "Herons", 20) + Line(72, 720, "Ann Hill", 12) + Text(72, 700, 2) +
           Line(72, 650, "Places", 14, "F2") + Text(72, 630, 1),
       "H1(Herons) P(Ann Hill) P(" + text + ' ' + text + ") H2(Places) P(" + text + ")"},
      {"a title that begins small over a text with headings",
       Line(72, 740, "herons and gulls", 20) + Text(72, 700, 2) + Line(72, 650, "Places", 14, "F2") + Text(72, 630, 1),
       "H1(herons and gulls) P(" + text + ' ' + text + ") H2(Places) P(" + text + ")"},
      {"authors with marks",
       Line(72, 740, "Herons", 20) + Line(72, 710, "Ann Hill", 12, "F2") + Line(124, 715, "1", 7, "F2") +
           Line(132, 710, "Tom Mill", 12, "F2") + Line(182, 715, "2", 7, "F2") + Text(72, 680, 3),
       "H1(Herons) P(Ann Hill 1 Tom Mill 2) P(" + text + ' ' + text + ' ' + text + ")"},
      {"a title that is a sentence", Line(72, 740, "Herons come back.", 20) + Text(72, 700, 3),
       "H1(Herons come back.) P(" + text + ' ' + text + ' ' + text + ")"},
      {"a title with marks of its own",
       Line(72, 740, "Herons", 20) + Line(138, 749, "1", 9) + Line(148, 740, "and boats", 20) + Line(236, 749, "2", 9) +
           Text(72, 680, 3),
       "H1(Herons 1 and boats 2) P(" + text + ' ' + text + ' ' + text + ")"},
      {"a title with names and a date",
       Line(72, 740, "Herons", 20) + Line(72, 720, "Ann Hill", 14) + Line(72, 700, "May 2024", 12) +
           Line(72, 680, "Summary", 10, "F2") + Text(72, 668, 2) + Line(72, 632, "Places", 10, "F2") + Text(72, 620, 1),
       "H1(Herons) P(Ann Hill) P(May 2024) H2(Summary) P(" + text + ' ' + text + ") H2(Places) P(" + text + ")"},
      {"an author in the look of the headings",
       Line(72, 760, "Herons", 20) + Line(72, 736, "Ann Hill", 12, "F2") + Line(72, 722, "Hill College") +
           Line(72, 700, "Summary", 10, "F2") + Text(72, 688, 2) + Line(72, 640, "Places", 12, "F2") + Text(72, 624, 2),
       "H1(Herons) P(Ann Hill) P(Hill College) H3(Summary) P(" + text + ' ' + text + ") H2(Places) P(" + text + ' ' +
           text + ")"},
      {"authors over their addresses",
       Line(72, 770, "Herons", 20) + Line(72, 740, "Ann Hill", 12, "F2") +
           Line(72, 728, "Hill College, 12 Long Road, Valmont, hill@valmont.example, 555-0100") +
           Line(72, 704, "Tom Mill", 12, "F2") + Line(72, 692, "Lake House") + Line(72, 660, "Abstract", 11, "F2") +
           Text(72, 648, 3),
       "H1(Herons) P(Ann Hill) P(Hill College, 12 Long Road, Valmont, hill@valmont.example, 555-0100) "
       "P(Tom Mill) P(Lake House) H2(Abstract) P(" +
           text + ' ' + text + ' ' + text + ")"},
      {"authors joined with their college, above an abstract that begins a paragraph",
       Line(72, 770, "Herons", 20) + Line(72, 740, "A. Mary Hill and Tom Mill Lake College", 12) +
           Line(72, 700, "Abstract. Herons are counted in this text by all") + Text(72, 688, 2) +
           Line(72, 640, "Places", 14) + Text(72, 628, 2),
       "H1(Herons) P(A. Mary Hill and Tom Mill Lake College) P(Abstract. Herons are counted in this text by "
       "all " +
           text + ' ' + text + ") H2(Places) P(" + text + ' ' + text + ")"},
      {"the name of a journal above the title",
       Line(72, 770, "Birds Today", 24) + Line(72, 750, "May 2024, Volume 3") +
           Line(72, 700, "Counting herons", 16, "F2") + Line(72, 670, "Ann Hill", 12, "F2") +
           Line(72, 640, "Abstract", 11, "F2") + Text(72, 628, 3),
       "P(Birds Today) P(May 2024, Volume 3) H1(Counting herons) P(Ann Hill) H2(Abstract) P(" + text + ' ' + text +
           ' ' + text + ")"},
      {"the name of a conference above the number of the paper",
       Line(300, 770, "Meeting on birds", 11, "F2") + Line(300, 740, "MOB2024-0012", 14, "F2") +
           Line(72, 700, "Herons: a count", 11, "F2") + Line(72, 670, "Ann Hill", 10, "F2") +
           Line(72, 640, "Abstract", 10, "F2") + Text(72, 628, 3),
       "P(Meeting on birds) P(MOB2024-0012) H1(Herons: a count) P(Ann Hill) H2(Abstract) P(" + text + ' ' + text + ' ' +
           text + ")"},
      {"a title of two lines, one below the middle of the other",
       Line(120, 760, "Herons:", 20) + Line(72, 736, "a year in the reeds", 20) + Text(72, 700, 2),
       "H1(Herons: a year in the reeds) P(" + text + ' ' + text + ")"},
      {"an artifact in large print",
       "/Artifact << /Type /Pagination >> BDC " + Line(72, 760, "Journal", 24) + "EMC " + Line(72, 700, "Herons", 16) +
           Text(72, 670, 2),
       "H1(Herons) P(" + text + ' ' + text + ")"},
      {"a title on a ground that a drawing touches",
       ".5 g 0 740 600 60 re f 0 g 500 750 m 580 790 l 590 750 l 500 750 l f\n" + Line(72, 760, "Title", 16) +
           Text(72, 700, 2),
       "Figure(Figure(picture)) H1(Title) P(" + text + ' ' + text + ")"},
      {"a title in letters of one width",
       Line(72, 700, "Title", 16, "F3") + Text(72, 670, 2) + Line(72, 630, "code", 10, "F3"),
       "H1(Title) P(" + text + ' ' + text + ") P(code)"},
      {"a title that is painted last", Text(72, 670, 1) + Line(340, 670, "right") + Line(72, 700, "Title", 16),
       "H1(Title) P(" + text + " right)"},
  };
  // The outlines are whole, so a case also fails on a line that is lost, doubled or out of order.
  test::ExpectOutlines(cases);
}

// The title is neither the first line of its page nor the only one of its look in the document,
// and there is no running text beside it to compare with.
TEST(LayoutRecognition, FindsTheTitleOnAPageOfItsOwn) {
  // "Herons" at 22 in bold stands between lines of 14, which all have to stay paragraphs, also the
  // one above it.
  const std::string title = Line(72, 700, "Hill College", 14) + Line(72, 600, "Herons", 22, "F2") +
                            Line(72, 500, "Ann Hill", 14) + Line(72, 450, "May 2024", 14);
  // Two names on the second page have the very size and font of the title, so a look that comes
  // again later must not cost the title its level.
  const std::string names = Line(72, 700, "Tom Mill", 22, "F2") + Line(72, 600, "Eve Lake", 22, "F2");
  // The third page gives the document a heading of 16 over running text, smaller than the title.
  Document document({title, names, Line(72, 700, "Places", 16) + Text(72, 670, 4)});
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "P(Hill College) H1(Herons) P(Ann Hill) P(May 2024)");
}

// Looks at the second of three slides that are alike, so that the other pages are there to compare
// with.
TEST(LayoutRecognition, FindsTheTitlesOfSlides) {
  std::vector<std::string> slides;
  // The title differs from the text below by its colour and by a gap of 40 points; no size or font
  // is given for either. It also ends with a full stop, as a sentence would. Black is set again
  // before the text, which would be red otherwise.
  for (const char* title : {"One.", "Two.", "Three."})
    slides.push_back("1 0 0 rg " + Line(72, 660, title) + "0 g " + Line(72, 620, "what there is to say about it."));
  // The crop box leaves a page of 600 by 400, wider than high, with the title near its top at 660.
  // The document is a temporary that lives until the end of this statement, so the outline is
  // taken within it.
  EXPECT_EQ(Recognition(Document(slides, "/CropBox [0 300 600 700]").Page(1)).Outline(),
            "H1(Two.) P(what there is to say about it.)");
  // The same content without the crop box: now the short red line is a paragraph like the other.
  EXPECT_EQ(Recognition(Document(slides).Page(1)).Outline(), "P(Two.) P(what there is to say about it.)");

  // Their letters are large, also those of the page number.
  slides.clear();
  // The number is worked out before the slide is added, so the first slide has 1 and the second 2.
  // It is set in 18 points, larger than running text usually is, at the foot of the page.
  for (const std::string title : {"One", "Two", "Six"})
    slides.push_back(Line(200, 700, title + " long name for it", 30, "F2") + Line(236, 666, "Which goes on", 30, "F2") +
                     Line(72, 500, "what there is to say about it,", 24) +
                     Line(72, 470, "and a little more of it.", 24) +
                     Line(550, 30, std::to_string(slides.size() + 1), 18));
  // No crop box is needed this time. The two title lines, 34 points apart, become one heading, the
  // two lines of text one paragraph, and the 2 at the foot is left out.
  EXPECT_EQ(Recognition(Document(slides).Page(1)).Outline(),
            "H1(Two long name for it Which goes on) P(what there is to say about it, and a little more of it.)");
}

}  // namespace
