// In which order texts are heard that a layout program painted whenever they were made.
#include "tests/platform/host/recognition/layout_page.h"

namespace test {

namespace {

std::string Field(int x, int y, int height = 18) {
  return "<< /Subtype /Widget /Rect [" + std::to_string(x) + ' ' + std::to_string(y) + ' ' + std::to_string(x + 200) +
         ' ' + std::to_string(y + height) + "] >>";
}

TEST(Order, ReadsFormsRowByRowWhicheverLabelWasPaintedLast) {
  const std::vector<std::string> labels = {Line(60, 700, "First name"), Line(320, 700, "Surname"),
                                           Line(60, 660, "Street"),     Line(320, 660, "Postcode"),
                                           Line(60, 620, "Telephone"),  Line(320, 620, "Occupation")};
  const std::string fields = "/Annots [" + Field(60, 678) + Field(320, 678) + Field(60, 638) + Field(320, 638) +
                             Field(60, 598) + Field(320, 598) + "]";
  for (size_t late = 0; late < labels.size(); ++late) {
    std::string content;
    for (size_t i = 0; i < labels.size(); ++i)
      if (i != late) content += labels[i];
    Document document({content + labels[late]}, fields);
    ExpectInOrder(Recognition(document.Page(0)).Outline(),
                  {"First name", "Surname", "Street", "Postcode", "Telephone", "Occupation"});
  }
}

TEST(Order, ReadsAHeadingWhereItTouchesTheLabelsOfItsFieldsThoughItWasPaintedLast) {
  Document document(
      {Line(60, 688, "Name") + Line(60, 664, "Address") + Line(200, 640, "The household", 10, "F2") +
       Line(60, 628, "Employer") + Line(60, 604, "Telephone") + Line(200, 700, "The person", 10, "F2")},
      "/Annots [" + Field(60, 674, 10) + Field(60, 650, 10) + Field(60, 614, 10) + Field(60, 590, 10) + "]");
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"The person", "Name", "Address", "The household", "Employer", "Telephone"});
}

TEST(Order, ReadsATableRightBehindItsNameThoughAPictureBesideBothWasPaintedBetween) {
  std::string table;
  for (int row = 0; row < 4; ++row) {
    const std::string y = std::to_string(600 - 20 * row);
    table += "60 " + y + " 140 20 re S 200 " + y + " 140 20 re S\n" + Line(64, 606 - 20 * row, "Day") +
             Line(204, 606 - 20 * row, "Ann");
  }
  Document document({Text(60, 700, 3) + Line(60, 630, "Table 1: Who writes when") +
                     "q 100 0 0 80 400 570 cm /I Do Q\n" + Line(400, 556, "Figure 3: The bridge") + table +
                     Text(60, 500, 2)});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Table 1", "Ann", "picture", "Figure 3"});
}

TEST(Order, ReadsStoriesWithTheirHeadingsWhicheverWasPaintedFirst) {
  const auto story = [](int x, int y, const std::string& name) {
    return Line(x, y, name, 16, "F2") + Line(x, y - 20, "The " + name + " of the valley came back late in") +
           Line(x, y - 32, "the year, when nobody expected them, and") +
           Line(x, y - 44, "stayed until the river was frozen, which") +
           Line(x, y - 56, "is why they were counted only once.");
  };
  const std::string title = Line(60, 760, "The birds of this year", 24, "F2");
  const std::string herons = story(60, 700, "Herons");
  const std::string gulls = story(60, 600, "Gulls");
  const std::string terns = story(330, 700, "Terns");
  const std::string rooks = story(330, 600, "Rooks");
  for (const std::string& content : {rooks + title + gulls + herons + terns, terns + rooks + herons + gulls + title,
                                     title + gulls + rooks + terns + herons}) {
    Document document({content});
    ExpectInOrder(Recognition(document.Page(0)).Outline(), {"The birds", "Herons", "Gulls", "Terns", "Rooks"});
  }
}

TEST(Order, ReadsTheTitleFirstThatWasPaintedBehindAStoryInAFrame) {
  const auto story = [](int x, const std::string& name) {
    std::string content = std::to_string(x - 8) + " 380 166 340 re S " + Line(x, 700, name, 14, "F2");
    for (int y = 680; y > 500; y -= 48)
      content += Line(x, y, "The " + name + " came back late in") + Line(x, y - 12, "the year, when nobody") +
                 Line(x, y - 24, "expected them, and stayed") + Line(x, y - 36, "until the river was frozen.");
    return content;
  };
  const std::string title = Line(191, 760, "The birds of this year", 24, "F2");
  Document document(
      {Line(264, 43, "Boat Club 1") + story(50, "Herons") + title + story(230, "Gulls") + story(410, "Terns")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"The birds", "Herons", "Gulls", "Terns", "Boat Club"});
}

TEST(Order, ReadsABoxBesideTheOnlyColumnWhereItStandsThoughItWasPaintedFirst) {
  std::string content = "386 640 170 60 re S " + Line(396, 680, "Plant sale", 12, "F2") +
                        Line(396, 660, "Bring a bag.") + Line(60, 760, "The birds of this year", 24, "F2");
  int y = 700;
  for (const std::string name : {"Herons", "Gulls", "Terns"}) {
    content += Line(60, y, name, 14, "F2") + Line(60, y - 20, "The " + name + " of the valley came back late in") +
               Line(60, y - 32, "the year, when nobody expected them, and") +
               Line(60, y - 44, "stayed until the river was frozen, which") +
               Line(60, y - 56, "is why they were counted only once.");
    y -= 100;
  }
  Document document({content});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"The birds", "Herons", "Plant sale", "Gulls", "Terns"});
}

TEST(Order, ReadsABoxThatWasPaintedLastBeforeTheFootOfThePage) {
  const auto column = [](int x, const std::string& name) {
    std::string content = Line(x, 700, name, 14, "F2");
    for (int y = 680; y > 400; y -= 48)
      content += Line(x, y, "The " + name + " came back late in") + Line(x, y - 12, "the year, when nobody") +
                 Line(x, y - 24, "expected them, and stayed") + Line(x, y - 36, "until the river was frozen.");
    return content;
  };
  const std::string box = "46 330 320 50 re S " + Line(56, 360, "Plant sale", 12, "F2") + Line(56, 342, "Bring a bag.");
  const std::string below = Line(50, 310, "Some of them stay for") + Line(50, 298, "the whole of the winter.");
  Document document({Line(191, 760, "The birds of this year", 24, "F2") + column(50, "Herons") + below +
                     column(230, "Gulls") + column(410, "Terns") + Line(264, 43, "Boat Club 1") + box});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Herons", "Gulls", "Terns", "Plant sale", "Boat Club"});
}

TEST(Order, ReadsTheLabelsOfADrawingAsTheyWerePainted) {
  Document document({Line(188, 595, "plus") + Line(220, 554, "silver nitrate") + Line(220, 539, "in water") +
                     Line(129, 555, "salt") + Line(346, 597, "gives") + Line(374, 621, "silver chloride") +
                     Line(374, 606, "as a powder")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"plus", "silver nitrate", "salt", "gives", "chloride"});
}

TEST(Order, ReadsNamesInTheMarginBeforeTheTextThatWasPaintedFirst) {
  std::string content;
  int y = 700;
  for (const std::string name : {"herons", "gulls", "terns"}) {
    content += Line(170, y, "The " + name + " of the valley came back late in the year, when") +
               Line(170, y - 12, "nobody expected them, and stayed until the river was") +
               Line(170, y - 24, "frozen, which is why they were counted only once.") + Line(60, y, "find_" + name);
    y -= 60;
  }
  Document document({content});
  ExpectInOrder(Recognition(document.Page(0)).Outline(),
                {"find_herons", "The herons", "find_gulls", "The gulls", "find_terns", "The terns"});
}

TEST(Order, ReadsALetterheadFromTheTopWhateverWasPaintedFirst) {
  Document document({Line(450, 560, "12 May 2026") + Line(60, 620, "Ann Hill") + Line(60, 500, "Your order") +
                     Line(250, 740, "Mill and Son")});
  ExpectInOrder(Recognition(document.Page(0)).Outline(), {"Mill and Son", "Ann Hill", "12 May", "Your order"});
}

}  // namespace

}  // namespace test
