// Links and fields beside the words that they belong to.
#include <vector>

#include "tests/platform/host/recognition/layout_page.h"

namespace {

using test::Document, test::Line, test::Recognition;

// Builds small PDF pages from text, drawn rules and annotations at chosen coordinates, runs the
// layout recognition on the first page and compares the outline of the result with an expected
// string. The cases of the table settle where a field or link stands among the words, and with
// that also where paragraphs, headings and tables begin and end. The second test settles which
// text or pictures a link takes in, and when several annotations share one link. A widget appears
// in the outline as Form(annotation), a link annotation within Link(...), and the parentheses
// follow the nesting.
TEST(LayoutRecognition, PutsAnnotationsWhereTheyAreRead) {
  // Writes the /Annots entry of a page, with one annotation for each box and nothing in it but a
  // subtype and a rectangle. The subtype comes without its slash, and a box is four numbers with
  // spaces between them: left, bottom, right and top. So Widget with the box 150 598 300 608 is a
  // field 150 units wide and 10 high. Cases whose annotations need more keys, such as /A with a
  // /URI or /FT with /Ff, write the entry out instead.
  const auto annotations = [](const char* subtype, const std::vector<std::string>& boxes) {
    // The array keeps the order of the boxes, which need not be the order of reading. The first
    // case lists the lower field first: 150 586 300 596 beside Town comes before 150 598 300 608
    // beside Name, and the outline still expects Name with its field before Town with its own.
    std::string entry = "/Annots [";
    // The first literal is wrapped in std::string because C++ cannot add two character pointers,
    // and subtype is one; from there on each + appends to a string. No space is needed between two
    // annotations, since the double angle brackets around a PDF dictionary delimit themselves. A
    // box is copied in unchecked, so a missing number would end up in the /Rect as it is.
    for (const std::string& box : boxes) entry += std::string("<< /Subtype /") + subtype + " /Rect [" + box + "] >>";
    // Closes the array, which must happen once and after the last box. An empty list would give
    // /Annots [], an array without annotations, though each call in the table passes at least one
    // box. The result is a complete key with its value, ready to stand in a page dictionary.
    return entry + "]";
  };
  // Many cases hold each other in balance, so a rule changed for one of them needs the whole table
  // run again. Questions about Sender and Receiver are read one column after the other, but the
  // rows below Player and Telephone are read across, as First, Mobile, Second, Mobile. Twelve
  // fields below labels in four columns stay paragraphs, but fields in the rows below Article,
  // Number, Price and Total make a table. Words of size 12 with check boxes between them are no
  // heading, while Comments in size 16 above a field is one.
  const struct {
    // Describes the layout in words and is printed when the case fails, which makes the row easy
    // to find. Often it also names the wrong reading that the case rules out, as in a larger line
    // which is no heading, or four columns which are no table. All descriptions are literals, so a
    // plain pointer is enough.
    const char* what;
    // Holds the operators that paint the page, with y growing upwards, so Name at 600 stands above
    // Town at 588. Where rules come first, the space or line break behind their last S keeps it
    // apart from the text that follows. In the framed fields with a unit, 70 620 300 -60 re draws
    // a box from 560 up to 620, and lines at x 190 and y 590 cut it into four cells. The unit cm
    // at y 563 starts below its field, whose bottom is 566, but above 560, so it belongs to the
    // same cell.
    std::string content;
    std::string entries;
    // Is the whole structure expected for the first page, written with the names of PDF structure
    // types. Empty cells are written too, as TD() or TH(), because a row has to keep its columns.
    // In the table where no line parts an empty cell from the one below it, the rule at y 590 ends
    // at x 280, so nothing divides the last column there. Its field spans 560 to 590, which puts
    // it in the row of Rents, and the row of Wages ends in TD().
    std::string outline;
  } cases[] = {
      {"fields behind their labels", Line(72, 600, "Name") + Line(72, 588, "Town"),
       annotations("Widget", {"150 586 300 596", "150 598 300 608"}), "P(Name Form(annotation) Town Form(annotation))"},
      {"fields of two columns, far behind their labels",
       Line(72, 620, "Height") + Line(300, 620, "Weight") + Line(72, 600, "Bank") + Line(300, 600, "Code") +
           Line(72, 580, "From") + Line(300, 580, "To"),
       annotations("Widget", {"160 616 240 630", "400 616 480 630", "160 596 240 610", "400 596 480 610",
                              "160 576 240 590", "400 576 480 590"}),
       "P(Height Form(annotation)) P(Weight Form(annotation)) P(Bank Form(annotation)) P(Code Form(annotation)) "
       "P(From Form(annotation)) P(To Form(annotation))"},
      {"fields below their labels, which follow each other closely and leave no room behind",
       Line(72, 640, "Street and number of the house") + Line(240, 640, "Town"),
       annotations("Widget", {"72 618 236 634", "240 618 404 634"}),
       "P(Street and number of the house Form(annotation) Town Form(annotation))"},
      {"a sentence around its fields, with a label right below",
       Line(72, 640, "I, the undersigned") + Line(424, 640, ", born in") + Line(72, 626, "and living in") +
           Line(72, 612, "Telephone"),
       annotations("Widget", {"160 636 420 650", "468 636 540 650", "140 622 300 636", "130 608 300 622"}),
       "P(I, the undersigned Form(annotation) , born in Form(annotation) and living in Form(annotation)) "
       "P(Telephone Form(annotation))"},
      {"check boxes between the words of a larger line, which is no heading",
       Line(72, 640, "The car is", 12) + Line(160, 640, "mine", 12) + Line(220, 640, "leased", 12) +
           Line(72, 610, "Please tell us the number of the car") + Line(72, 598, "if it is not your own one."),
       annotations("Widget", {"146 638 156 648", "206 638 216 648"}),
       "P(The car is Form(annotation) mine Form(annotation) leased) "
       "P(Please tell us the number of the car if it is not your own one.)"},
      {"a title with its number, and bold labels, which are no headings",
       Line(72, 680, "Claim No.", 18, "F2") + Line(72, 640, "Employee:", 10, "F2") +
           Line(72, 620, "Purpose:", 10, "F2") + Line(72, 590, "Please tell us what you have paid on the way") +
           Line(72, 578, "and add the bills."),
       annotations("Widget", {"170 676 300 696", "130 636 300 650", "130 616 300 630"}),
       "H1(Claim No.) Form(annotation) P(Employee: Form(annotation)) P(Purpose: Form(annotation)) "
       "P(Please tell us what you have paid on the way and add the bills.)"},
      {"a title that is hardly larger than the text, with its week",
       Line(72, 680, "Hours of the week", 13, "F2") + Line(72, 650, "Please tell us when you have worked, and who") +
           Line(72, 638, "was there with you."),
       annotations("Widget", {"196 676 240 692"}),
       "H1(Hours of the week) Form(annotation) P(Please tell us when you have worked, and who was there with you.)"},
      {"a heading with a single check box",
       Line(72, 640, "Income", 14, "F2") + Line(160, 640, "none", 14, "F2") +
           Line(72, 610, "Please tell us what you earn each month") + Line(72, 598, "before you have paid your taxes."),
       annotations("Widget", {"144 638 156 650"}),
       "H1(Income none) Form(annotation) P(Please tell us what you earn each month before you have paid your taxes.)"},
      {"a question right below the choices of another one",
       Line(84, 640, "at home") + Line(144, 640, "at work") + Line(204, 640, "on the road to work") +
           Line(72, 628, "Who has seen what happened there?"),
       annotations("Widget", {"72 638 82 648", "132 638 142 648", "192 638 202 648"}),
       "P(Form(annotation) at home Form(annotation) at work Form(annotation) on the road to work) "
       "P(Who has seen what happened there?)"},
      {"an answer that had no room beside its check box",
       Line(72, 640, "You come") + Line(142, 640, "by bus") + Line(202, 640, "by car") + Line(72, 628, "On foot"),
       annotations("Widget", {"130 638 140 648", "190 638 200 648", "240 638 250 648"}),
       "P(You come Form(annotation) by bus Form(annotation) by car Form(annotation) On foot)"},
      {"two questions with check boxes right behind their answers",
       Line(72, 640, "I come by") + Line(120, 640, "bus") + Line(160, 640, "car") + Line(200, 640, "train") +
           Line(72, 628, "I like to eat") + Line(130, 628, "fish") + Line(170, 628, "meat") + Line(212, 628, "rice"),
       annotations("Widget", {"140 638 150 648", "177 638 187 648", "223 638 233 648", "150 626 160 636",
                              "194 626 204 636", "231 626 241 636"}),
       "P(I come by bus Form(annotation) car Form(annotation) train Form(annotation)) "
       "P(I like to eat fish Form(annotation) meat Form(annotation) rice Form(annotation))"},
      {"labels in small letters in two columns",
       Line(72, 640, "name") + Line(300, 640, "street") + Line(72, 620, "town") + Line(300, 620, "telephone"),
       annotations("Widget", {"100 636 296 650", "350 636 480 650", "100 616 296 630", "350 616 480 630"}),
       "P(name Form(annotation)) P(street Form(annotation)) P(town Form(annotation)) P(telephone Form(annotation))"},
      {"questions about two people, each below its heading, and one about neither",
       Line(72, 640, "Sender", 10, "F2") + Line(190, 640, "Receiver", 10, "F2") + Line(72, 620, "Street") +
           Line(190, 620, "Street") + Line(72, 600, "Town") + Line(190, 600, "Floor") + Line(72, 560, "Weight"),
       annotations("Widget",
                   {"110 616 180 630", "230 616 300 630", "110 596 180 610", "230 596 300 610", "110 556 180 570"}),
       "H1(Sender) P(Street Form(annotation)) P(Town Form(annotation)) H1(Receiver) P(Street Form(annotation)) "
       "P(Floor Form(annotation)) P(Weight Form(annotation))"},
      {"a list below two headings, which asks the same in each row",
       Line(72, 640, "Player", 10, "F2") + Line(300, 640, "Telephone", 10, "F2") + Line(72, 620, "First") +
           Line(300, 620, "Mobile") + Line(72, 600, "Second") + Line(300, 600, "Mobile"),
       annotations("Widget", {"120 616 280 630", "350 616 480 630", "120 596 280 610", "350 596 480 610"}),
       "H1(Player) H1(Telephone) P(First Form(annotation)) P(Mobile Form(annotation)) P(Second Form(annotation)) "
       "P(Mobile Form(annotation))"},
      {"a list below two headings, with a field in front of each article",
       Line(72, 640, "Number", 10, "F2") + Line(150, 640, "Show", 10, "F2") + Line(150, 620, "Friday, 8 pm") +
           Line(150, 600, "Sunday, 3 pm"),
       annotations("Widget", {"72 616 130 630", "72 596 130 610"}),
       "H1(Number Show) Form(annotation) P(Friday, 8 pm) Form(annotation) P(Sunday, 3 pm)"},
      {"the same questions about two people, below plain words, and one about neither",
       Line(72, 640, "Sender:") + Line(300, 640, "Receiver:") + Line(72, 620, "Street") + Line(300, 620, "Street") +
           Line(72, 600, "Town") + Line(300, 600, "Town") + Line(72, 580, "Weight"),
       annotations("Widget",
                   {"120 616 280 630", "350 616 480 630", "120 596 280 610", "350 596 480 610", "120 576 280 590"}),
       "P(Sender:) P(Street Form(annotation)) P(Town Form(annotation)) P(Receiver:) P(Street Form(annotation)) "
       "P(Town Form(annotation)) P(Weight Form(annotation))"},
      {"questions about two people above their fields, right below the headings, and words about neither",
       Line(72, 700, "Parcel", 18, "F2") + Line(72, 660, "Sender", 10, "F2") + Line(300, 660, "Receiver", 10, "F2") +
           Line(72, 638, "Street") + Line(300, 638, "Street") + Line(72, 600, "Town") + Line(300, 600, "Floor") +
           Line(72, 562, "Thank you."),
       annotations("Widget", {"72 617 280 633", "300 617 480 633", "72 579 280 595", "300 579 480 595"}),
       "H1(Parcel) H2(Sender) P(Street Form(annotation)) P(Town Form(annotation)) H2(Receiver) "
       "P(Street Form(annotation)) P(Floor Form(annotation)) P(Thank you.)"},
      {"questions about two drivers, some of them side by side, below headings in the middle of the columns",
       Line(60, 740, "Accident", 18, "F2") + Line(155, 700, "Driver A", 10, "F2") + Line(60, 670, "Street") +
           Line(60, 640, "Town") + Line(215, 640, "Phone") + Line(60, 610, "Car") + Line(215, 610, "Colour") +
           Line(405, 700, "Driver B", 10, "F2") + Line(310, 670, "Street") + Line(310, 640, "Town") +
           Line(465, 640, "Phone") + Line(310, 610, "Car") + Line(465, 610, "Colour"),
       annotations("Widget",
                   {"60 652 290 666", "60 622 205 636", "215 622 290 636", "60 592 205 606", "215 592 290 606",
                    "310 652 540 666", "310 622 455 636", "465 622 540 636", "310 592 455 606", "465 592 540 606"}),
       "H1(Accident) H2(Driver A) P(Street Form(annotation)) P(Town Form(annotation)) P(Phone Form(annotation)) "
       "P(Car Form(annotation)) P(Colour Form(annotation)) H2(Driver B) P(Street Form(annotation)) "
       "P(Town Form(annotation)) P(Phone Form(annotation)) P(Car Form(annotation)) P(Colour Form(annotation))"},
      {"questions about a driver, and a list of boxes below a heading that stands further right than the first ones",
       Line(72, 700, "Accident", 18, "F2") + Line(72, 660, "Driver", 10, "F2") + Line(72, 640, "Name") +
           Line(72, 620, "Town") + Line(72, 600, "Phone") + Line(260, 660, "What happened", 10, "F2") +
           Line(240, 640, "A") + Line(260, 620, "Parked") + Line(260, 600, "Turned"),
       annotations("Widget",
                   {"120 636 220 650", "120 616 220 630", "120 596 220 610", "238 618 248 628", "238 598 248 608"}),
       "H1(Accident) H2(Driver) P(Name Form(annotation)) P(Town Form(annotation)) P(Phone Form(annotation)) "
       "H2(What happened) P(A) P(Form(annotation) Parked) P(Form(annotation) Turned)"},
      {"questions with units, below check boxes with heads and a large field",
       Line(72, 720, "Health", 18, "F2") + Line(300, 696, "Yes", 9, "F2") + Line(340, 696, "No", 9, "F2") +
           Line(72, 680, "Asthma") + Line(72, 660, "Diabetes") + Line(72, 630, "Please tell us more:") +
           Line(72, 560, "Height") + Line(164, 560, "cm") + Line(240, 560, "Weight") + Line(72, 540, "Waist") +
           Line(164, 540, "cm") + Line(240, 540, "Pulse") + Line(72, 520, "Chest") + Line(164, 520, "cm") +
           Line(240, 520, "Shoes"),
       annotations("Widget", {"302 678 312 688", "342 678 352 688", "302 658 312 668", "342 658 352 668",
                              "72 580 400 626", "110 556 160 570", "330 556 380 570", "110 536 160 550",
                              "330 536 380 550", "110 516 160 530", "330 516 380 530"}),
       "H1(Health) P(Yes No) P(Asthma Form(annotation) Form(annotation)) P(Diabetes Form(annotation) Form(annotation)) "
       "P(Please tell us more: Form(annotation)) P(Height Form(annotation) cm Weight Form(annotation)) "
       "P(Waist Form(annotation) cm Pulse Form(annotation)) P(Chest Form(annotation) cm Shoes Form(annotation))"},
      {"fields of two columns with their units, above the heading of a table",
       "72 560 m 400 560 l 72 640 m 400 640 l S\n" + Line(72, 620, "Height") + Line(184, 620, "cm") +
           Line(240, 620, "Weight") + Line(344, 620, "kg") + Line(72, 600, "Waist") + Line(184, 600, "cm") +
           Line(240, 600, "Shoes") + Line(344, 600, "EU") + Line(72, 570, "Medicines", 10, "F2"),
       annotations("Widget", {"120 616 180 630", "280 616 340 630", "120 596 180 610", "280 596 340 610"}),
       "P(Height Form(annotation) cm Weight Form(annotation) kg) P(Waist Form(annotation) cm Shoes Form(annotation) "
       "EU) H1(Medicines)"},
      {"fields in all rows below the heads of a table without lines",
       Line(72, 620, "Article", 10, "F2") + Line(180, 620, "Number", 10, "F2") + Line(260, 620, "Price", 10, "F2") +
           Line(330, 620, "Total", 10, "F2") + Line(72, 600, "Pens") + Line(260, 600, "1.50") + Line(72, 580, "Books") +
           Line(260, 580, "7.50"),
       annotations("Widget", {"180 596 220 610", "330 596 360 610", "180 576 220 590", "330 576 360 590"}),
       "Table(TR(TH(Article) TH(Number) TH(Price) TH(Total)) "
       "TR(TH(Pens) TD(Form(annotation)) TD(1.50) TD(Form(annotation))) "
       "TR(TH(Books) TD(Form(annotation)) TD(7.50) TD(Form(annotation))))"},
      {"buttons and their words", Line(72, 600, "Send") + Line(130, 600, "Clear all"),
       annotations("Widget", {"68 594 122 612", "126 594 190 612"}),
       "P(Send Form(annotation) Clear all Form(annotation))"},
      {"a field on the last letter of its label", "BT /F1 10 Tf 72 600 Td (N) Tj (a) Tj (m) Tj (e) Tj ET",
       annotations("Widget", {"92 598 300 608"}), "P(N a m e Form(annotation))"},
      {"a field beside a label of two lines",
       Line(72, 600, "Number of days on which you will come") + Line(72, 588, "to work in the garden"),
       annotations("Widget", {"300 586 400 608"}),
       "P(Number of days on which you will come to work in the garden Form(annotation))"},
      {"fields below their labels", Line(72, 600, "First name") + Line(200, 600, "Last name"),
       annotations("Widget", {"200 580 300 596", "72 580 180 596"}),
       "P(First name Form(annotation) Last name Form(annotation))"},
      {"fields of four columns below their labels, which are no table",
       Line(60, 640, "Name") + Line(185, 640, "Sex") + Line(310, 640, "Born on") + Line(435, 640, "Born in") +
           Line(60, 604, "Street") + Line(185, 604, "Number") + Line(310, 604, "Postcode") + Line(435, 604, "Town") +
           Line(60, 568, "Phone") + Line(185, 568, "Fax") + Line(310, 568, "E-mail") + Line(435, 568, "Language"),
       annotations("Widget", {"60 619 175 633", "185 619 300 633", "310 619 425 633", "435 619 550 633",
                              "60 583 175 597", "185 583 300 597", "310 583 425 597", "435 583 550 597",
                              "60 547 175 561", "185 547 300 561", "310 547 425 561", "435 547 550 561"}),
       "P(Name Form(annotation) Sex Form(annotation) Born on Form(annotation) Born in Form(annotation)) "
       "P(Street Form(annotation) Number Form(annotation) Postcode Form(annotation) Town Form(annotation)) "
       "P(Phone Form(annotation) Fax Form(annotation) E-mail Form(annotation) Language Form(annotation))"},
      {"fields below their labels, and check boxes below the last one",
       Line(72, 600, "Name") + Line(72, 568, "Town") + Line(90, 536, "I agree.") + Line(72, 520, "Thank you."),
       annotations("Widget", {"72 582 180 596", "72 550 180 564", "76 534 86 544"}),
       "P(Name Form(annotation)) P(Town Form(annotation)) P(Form(annotation) I agree.) P(Thank you.)"},
      {"fields below their labels, and others behind theirs",
       Line(72, 606, "Name") + Line(72, 584, "Reason for it") + Line(72, 552, "Remarks") + Line(72, 520, "Thank you."),
       annotations("Widget", {"110 602 300 616", "72 566 300 580", "72 534 300 548"}),
       "P(Name Form(annotation)) P(Reason for it Form(annotation)) P(Remarks Form(annotation)) P(Thank you.)"},
      {"fields below their labels, one of which has check boxes beside it",
       Line(72, 600, "Name") + Line(120, 600, "Mr") + Line(160, 600, "Mrs") + Line(72, 568, "Town") +
           Line(72, 536, "Thank you."),
       annotations("Widget", {"106 598 116 608", "146 598 156 608", "72 582 300 596", "72 550 300 564"}),
       "P(Name Form(annotation) Mr Form(annotation) Mrs Form(annotation)) P(Town Form(annotation)) "
       "P(Thank you.)"},
      {"fields above their labels, between check boxes",
       Line(90, 600, "I agree.") + Line(72, 568, "Name") + Line(72, 536, "Town") + Line(90, 524, "I come."),
       annotations("Widget", {"76 598 86 608", "72 578 180 592", "72 546 180 560", "76 522 86 532"}),
       "P(Form(annotation) I agree.) P(Name Form(annotation)) P(Town Form(annotation)) "
       "P(Form(annotation) I come.)"},
      {"a field that had no room behind the last check box",
       Line(72, 600, "Boat:") + Line(114, 600, "canoe") + Line(160, 600, "other, namely") + Line(72, 566, "Length"),
       annotations("Widget", {"100 598 110 608", "146 598 156 608", "72 584 142 596", "110 564 226 576"}),
       "P(Boat: Form(annotation) canoe Form(annotation) other, namely Form(annotation)) P(Length "
       "Form(annotation))"},
      {"a button below a row of fields", Line(72, 600, "Name") + Line(200, 600, "Town"),
       "/Annots [<< /Subtype /Widget /Rect [110 598 180 610] >> << /Subtype /Widget /Rect [240 598 320 610] >> "
       "<< /Subtype /Widget /FT /Btn /Ff 65536 /Rect [72 578 130 594] >>]",
       "P(Name Form(annotation) Town Form(annotation)) Form(annotation)"},
      {"a field below a heading", Line(72, 600, "Comments", 16) + Line(72, 500, "Thank you for them all."),
       annotations("Widget", {"72 550 300 590"}), "H1(Comments) Form(annotation) P(Thank you for them all.)"},
      {"check boxes", Line(90, 600, "Yes") + Line(160, 600, "No"),
       annotations("Widget", {"76 598 86 608", "146 598 156 608"}), "P(Form(annotation) Yes Form(annotation) No)"},
      {"check boxes closer to the word before", Line(72, 600, "Smoker?") + Line(142, 600, "Yes") + Line(174, 600, "No"),
       annotations("Widget", {"124 598 134 608", "160 598 170 608"}),
       "P(Smoker? Form(annotation) Yes Form(annotation) No)"},
      {"check boxes behind their labels", Line(72, 600, "Yes") + Line(112, 600, "No"),
       annotations("Widget", {"94 598 104 608", "130 598 140 608"}), "P(Yes Form(annotation) No Form(annotation))"},
      {"a check box whose label was painted last, below a date on the right",
       Line(72, 624, "Please read this first.") + Line(300, 612, "Kendal, in May") + Line(72, 576, "Thank you.") +
           Line(90, 600, "I agree."),
       annotations("Widget", {"76 598 86 608"}),
       "P(Please read this first.) P(Kendal, in May) P(Form(annotation) I agree.) P(Thank you.)"},
      {"check boxes of sentences", Line(90, 600, "I agree.") + Line(90, 588, "I want letters.") + Line(72, 576, "Date"),
       annotations("Widget", {"76 598 86 608", "76 586 86 596"}),
       "P(Form(annotation) I agree.) P(Form(annotation) I want letters.) P(Date)"},
      {"check boxes between lines",
       "72 620 m 300 620 l 72 590 m 300 590 l 72 560 m 300 560 l S\n" + Line(72, 608, "Town") + Line(90, 596, "A") +
           Line(140, 596, "B") + Line(72, 578, "Wish") + Line(90, 566, "yes") + Line(140, 566, "no"),
       annotations("Widget", {"76 594 86 604", "126 594 136 604", "76 564 86 574", "126 564 136 574"}),
       "P(Town) P(Form(annotation) A Form(annotation) B) P(Wish) P(Form(annotation) yes Form(annotation) no)"},
      {"framed fields in the cells of a table, one with its unit a little lower behind it",
       "70 620 300 -60 re 190 620 m 190 560 l 70 590 m 370 590 l S 192 594 90 20 re 192 564 170 20 re S\n" +
           Line(72, 608, "Born") + Line(72, 578, "Height") + Line(284, 563, "cm"),
       annotations("Widget", {"194 596 280 612", "194 566 280 582"}),
       "Table(TR(TH(Born) TD(Form(annotation))) TR(TH(Height) TD(Form(annotation) cm)))"},
      {"a framed field right below a table",
       "72 580 m 272 580 l S 72 600 m 272 600 l S 72 620 m 272 620 l S 72 580 m 72 620 l S 172 580 m 172 620 l S 272 "
       "580 m "
       "272 620 l S 132 564 100 16 re S " +
           Line(80, 606, "Boat") + Line(180, 606, "Seats") + Line(80, 586, "Heron") + Line(180, 586, "4") +
           Line(76, 568, "My name"),
       annotations("Widget", {"133 565 231 579"}),
       "Table(TR(TH(Boat) TH(Seats)) TR(TD(Heron) TD(4))) P(My name Form(annotation))"},
      {"check boxes on printed ones, on either side of their words in a table",
       "72 620 200 60 re 102 620 m 102 680 l 242 620 m 242 680 l 72 660 m 272 660 l 72 640 m 272 640 l S " +
           Line(80, 666, "A") + Line(110, 666, "Vehicle") + Line(250, 666, "B") + Line(83, 646, "\\267") +
           Line(110, 646, "was parked") + Line(253, 646, "\\267") + Line(83, 626, "\\267") +
           Line(110, 626, "turned left") + Line(253, 626, "\\267"),
       annotations("Widget", {"80 645 90 655", "250 645 260 655", "80 625 90 635", "250 625 260 635"}),
       "Table(TR(TH(A) TH(Vehicle) TH(B)) "
       "TR(TD(\xB7 Form(annotation)) TD(was parked) TD(\xB7 Form(annotation))) "
       "TR(TD(\xB7 Form(annotation)) TD(turned left) TD(\xB7 Form(annotation))))"},
      {"a framed field between two tables that touch its frame",
       "72 640 200 20 re 72 620 200 20 re 172 620 m 172 660 l 132 602.5 100 17 re "
       "72 582 200 20 re 72 562 200 20 re 172 562 m 172 602 l S " +
           Line(80, 646, "Boat") + Line(180, 646, "Seats") + Line(80, 626, "Heron") + Line(180, 626, "4") +
           Line(76, 607, "My name") + Line(80, 588, "Day") + Line(180, 588, "Lake") + Line(80, 568, "Monday") +
           Line(180, 568, "Coniston"),
       annotations("Widget", {"133 604 231 618"}),
       "Table(TR(TH(Boat) TH(Seats)) TR(TD(Heron) TD(4))) P(My name Form(annotation)) "
       "Table(TR(TH(Day) TH(Lake)) TR(TD(Monday) TD(Coniston)))"},
      {"fields that fill cells drawn one by one, and those at the open side of the table",
       "72 600 60 20 re 132 600 60 20 re 192 600 60 20 re 72 580 60 20 re 132 580 60 20 re 192 580 60 20 re "
       "252 620 m 312 620 l 252 600 m 312 600 l 252 600 m 312 600 l 252 580 m 312 580 l S " +
           Line(80, 606, "Wages") + Line(200, 606, "Rents") + Line(80, 586, "Gifts") + Line(200, 586, "Sales"),
       annotations("Widget", {"132 600 192 620", "252 600 312 620", "132 580 192 600", "252 580 312 600"}),
       "Table(TR(TH(Wages) TD(Form(annotation)) TD(Rents) TD(Form(annotation))) "
       "TR(TH(Gifts) TD(Form(annotation)) TD(Sales) TD(Form(annotation))))"},
      {"framed fields below their names in the cells of a form, between its heading and a table of its own",
       "70 640 300 -140 re 70 620 m 370 620 l 70 590 m 370 590 l 70 560 m 370 560 l 70 540 m 370 540 l 70 520 m "
       "370 520 l 220 620 m 220 590 l 170 590 m 170 560 l 270 560 m 270 500 l S 73 593 144 14 re 223 593 144 14 re "
       "S\n" +
           Line(72, 626, "Person", 10, "F2") + Line(72, 610, "Surname", 7) + Line(222, 610, "First name", 7) +
           Line(72, 580, "Street", 7) + Line(172, 580, "Town", 7) + Line(72, 546, "Article", 7) +
           Line(272, 546, "Size", 7),
       annotations("Widget", {"73 593 217 607", "223 593 367 607", "73 563 167 577", "173 563 367 577",
                              "72 522 268 538", "272 522 368 538", "72 502 268 518", "272 502 368 518"}),
       "H1(Person) P(Surname Form(annotation)) P(First name Form(annotation)) P(Street Form(annotation)) "
       "P(Town Form(annotation)) Table(TR(TH(Article) TH(Size)) TR(TD(Form(annotation)) TD(Form(annotation))) "
       "TR(TD(Form(annotation)) TD(Form(annotation))))"},
      {"a table between the questions of a form, below larger heads with rules in pieces, and as wide as the last ones",
       "70 640 300 -112 re 170 640 m 170 568 l 170 552 m 170 528 l 270 640 m 270 568 l 270 552 m 270 528 l "
       "70 616 m 370 616 l 70 584 m 370 584 l 70 568 m 370 568 l 70 552 m 370 552 l S "
       "70 600 m 170 600 l S 170 600 m 238 600 l S 238 600 m 270 600 l S 270 600 m 340 600 l S 340 600 m 370 600 l "
       "S\n" +
           Line(72, 631, "Street and number", 7) + Line(172, 631, "Town and postcode", 7) +
           Line(272, 631, "Telephone", 7) + Line(200, 604, "Number", 10, "F2") + Line(300, 604, "Reading", 10, "F2") +
           Line(72, 589, "Gas") + Line(72, 573, "Water") + Line(72, 556, "Keys", 10, "F2") +
           Line(72, 543, "Front door", 7) + Line(172, 543, "Letter box", 7) + Line(272, 543, "Cellar", 7),
       annotations("Widget",
                   {"72 618 168 629", "172 618 268 629", "272 618 368 629", "172 586 268 598", "272 586 368 598",
                    "172 570 268 582", "272 570 368 582", "72 530 168 541", "172 530 268 541", "272 530 368 541"}),
       "P(Street and number Form(annotation)) P(Town and postcode Form(annotation)) P(Telephone Form(annotation)) "
       "Table(TR(TH() TH(Number) TH(Reading)) TR(TH(Gas) TD(Form(annotation)) TD(Form(annotation))) TR(TH(Water) "
       "TD(Form(annotation)) TD(Form(annotation)))) H1(Keys) P(Front door Form(annotation)) "
       "P(Letter box Form(annotation)) P(Cellar Form(annotation))"},
      {"amounts in drawn rows, with all their names in one cell",
       "70 640 300 -60 re 250 640 m 250 580 l 270 640 m 270 580 l 250 620 m 370 620 l 250 600 m 370 600 l S\n" +
           Line(72, 626, "Hotel") + Line(254, 626, "10") + Line(72, 606, "Meals") + Line(254, 606, "11") +
           Line(72, 586, "Train and bus") + Line(254, 586, "12"),
       annotations("Widget", {"272 622 368 638", "272 602 368 618", "272 582 368 598"}),
       "Table(TR(TH(Hotel) TD(10) TD(Form(annotation))) TR(TH(Meals) TD(11) TD(Form(annotation))) "
       "TR(TH(Train and bus) TD(12) TD(Form(annotation))))"},
      {"a unit beside the next cell, and answers that are larger than the questions",
       "70 640 300 -60 re 220 640 m 220 610 l 70 610 m 370 610 l S\n" + Line(72, 622, "Loan", 7) +
           Line(204, 622, "EUR", 7) + Line(222, 622, "Interest", 7) + Line(72, 600, "Is it your first one?", 7) +
           Line(86, 588, "Yes") + Line(126, 588, "No") + Line(72, 560, "We answer within two weeks.", 7),
       annotations("Widget", {"100 618 200 632", "260 618 360 632", "72 586 82 596", "112 586 122 596"}),
       "P(Loan Form(annotation)) P(EUR) P(Interest Form(annotation)) P(Is it your first one?) "
       "P(Form(annotation) Yes Form(annotation) No) P(We answer within two weeks.)"},
      {"numbered cells with fields that fill them or stand behind the labels, one of which was painted in two pieces",
       "70 640 300 -48 re 130 640 m 130 616 l 160 616 m 160 592 l 70 616 m 370 616 l S\n" + Line(72, 631, "1. Sex", 7) +
           Line(132, 631, "2", 7) + Line(136, 631, ". Town", 7) + Line(72, 601, "3. Age", 7) +
           Line(162, 601, "4. Street", 7),
       annotations("Widget", {"71 617 129 639", "131 617 369 639", "96 594 158 614", "194 594 368 614"}),
       "P(1. Sex Form(annotation)) P(2 . Town Form(annotation)) P(3. Age Form(annotation)) "
       "P(4. Street Form(annotation))"},
      {"a drawn table that holds nothing but fields below its head",
       "70 620 300 -90 re 190 620 m 190 530 l 70 590 m 370 590 l 70 560 m 370 560 l S\n" + Line(72, 600, "Article") +
           Line(192, 600, "Size"),
       annotations("Widget", {"74 564 180 584", "194 564 280 584", "74 534 180 554", "194 534 280 554"}),
       "Table(TR(TH(Article) TH(Size)) TR(TD(Form(annotation)) TD(Form(annotation))) "
       "TR(TD(Form(annotation)) TD(Form(annotation))))"},
      {"a row for one more entry, which the name above is no head of",
       "70 620 300 -80 re 170 620 m 170 540 l 270 620 m 270 540 l 70 600 m 370 600 l 70 580 m 370 580 l "
       "70 560 m 370 560 l S\n" +
           Line(72, 606, "Book") + Line(172, 606, "Price") + Line(272, 606, "Number") + Line(72, 586, "Atlas") +
           Line(172, 586, "29.90") + Line(72, 566, "Grammar") + Line(172, 566, "21.00"),
       annotations("Widget",
                   {"272 582 368 598", "272 562 368 578", "72 542 168 558", "172 542 268 558", "272 542 368 558"}),
       "Table(TR(TH(Book) TH(Price) TH(Number)) TR(TH(Atlas) TD(29.90) TD(Form(annotation))) "
       "TR(TH(Grammar) TD(21.00) TD(Form(annotation))) "
       "TR(TD(Form(annotation)) TD(Form(annotation)) TD(Form(annotation))))"},
      {"rows of fields below heads of two lines, and the heading of the next section",
       Line(72, 650, "Members", 18) + Line(72, 612, "Date") + Line(192, 612, "Family") + Line(72, 600, "of birth") +
           Line(192, 600, "name") + Line(72, 520, "Payment", 18),
       annotations("Widget", {"74 574 180 594", "194 574 280 594", "74 544 180 564", "194 544 280 564"}),
       "H1(Members) Table(TR(TH(Date of birth) TH(Family name)) TR(TD(Form(annotation)) TD(Form(annotation))) "
       "TR(TD(Form(annotation)) TD(Form(annotation)))) H1(Payment)"},
      {"a field in an empty cell of a table without lines",
       Line(72, 620, "Income") + Line(200, 620, "2023") + Line(330, 620, "2024") + Line(72, 605, "Wages") +
           Line(200, 605, "4500") + Line(330, 605, "4700") + Line(72, 590, "Rents") + Line(330, 590, "1200") +
           Line(72, 575, "Gifts") + Line(200, 575, "300") + Line(330, 575, "250"),
       annotations("Widget", {"196 588 320 598"}),
       "Table(TR(TH(Income) TH(2023) TH(2024)) TR(TH(Wages) TD(4500) TD(4700)) "
       "TR(TH(Rents) TD(Form(annotation)) TD(1200)) TR(TH(Gifts) TD(300) TD(250)))"},
      {"fields of rows where no line parts an empty cell from the one below it",
       "70 620 300 -90 re 150 620 m 150 530 l 190 620 m 190 530 l 280 620 m 280 530 l 70 590 m 280 590 l "
       "70 560 m 370 560 l S\n" +
           Line(72, 600, "Wages") + Line(160, 600, "7") + Line(72, 570, "Rents") + Line(160, 570, "8") +
           Line(72, 540, "Total") + Line(160, 540, "9"),
       annotations("Widget", {"190 590 280 620", "190 560 280 590", "280 560 370 590", "280 530 370 560"}),
       "Table(TR(TH(Wages) TD(7) TD(Form(annotation)) TD()) "
       "TR(TH(Rents) TD(8) TD(Form(annotation)) TD(Form(annotation))) "
       "TR(TH(Total) TD(9) TD() TD(Form(annotation))))"},
      {"lines of a form beside a note in the margin",
       "30 620 m 400 620 l 30 540 m 400 540 l 300 620 m 300 540 l 320 620 m 320 540 l 400 620 m 400 540 l "
       "300 600 m 400 600 l 300 580 m 400 580 l 300 560 m 400 560 l S\n" +
           Line(140, 605, "6 Wages") + Line(306, 605, "6") + Line(140, 585, "7 Rents") + Line(306, 585, "7") +
           Line(140, 565, "8 Farms") + Line(306, 565, "8") + Line(140, 545, "9 Total") + Line(306, 545, "9") +
           Line(32, 608, "Attach all the", 8) + Line(32, 588, "papers of your", 8) + Line(32, 568, "bank to them.", 8),
       annotations("Widget", {"320 600 400 620", "320 580 400 600", "320 560 400 580", "320 540 400 560"}),
       "P(6 Wages) P(6 Form(annotation)) P(7 Rents) P(7 Form(annotation)) P(8 Farms) "
       "P(8 Form(annotation)) P(9 Total) P(9 Form(annotation)) P(Attach all the papers of your bank to them.)"},
      {"the two fields of an amount, below dots that lead to another one",
       Line(72, 600, "Wages . . . . . . . . . . . . . . . . 7") + Line(72, 584, "Rents") + Line(150, 584, "8"),
       annotations("Widget", {"220 598 300 610", "160 582 180 594", "180 582 190 594"}),
       "P(Wages . . . . . . . . . . . . . . . . 7 Form(annotation)) P(Rents 8 Form(annotation) Form(annotation))"},
      {"a link between the items of a list", Line(72, 600, "- one") + Line(72, 570, "- two"),
       annotations("Link", {"80 590 90 594"}),
       "L(LI(Lbl(- ) LBody(P(one) Link(annotation))) LI(Lbl(- ) LBody(P(two))))"},
      {"a menu of underlined links to other places",
       Line(72, 600, "Our team") + Line(72, 588, "History") + "72 598 m 112 598 l 72 586 m 105 586 l S\n",
       "/Annots [<< /Subtype /Link /Rect [72 597 112 609] /A << /S /URI /URI (a) >> >> "
       "<< /Subtype /Link /Rect [72 585 105 597] /A << /S /URI /URI (b) >> >>]",
       "P(Link(annotation Our team)) P(Link(annotation History))"},
      {"a menu in the look of a heading, whose entries head nothing",
       Line(72, 660, "Our team", 14) + Line(72, 644, "History", 14) + Line(72, 600, "Birds", 14) +
           test::Text(72, 580, 2),
       "/Annots [<< /Subtype /Link /Rect [72 657 142 671] /A << /S /URI /URI (a) >> >> "
       "<< /Subtype /Link /Rect [72 641 142 655] /A << /S /URI /URI (b) >> >>]",
       "P(Link(annotation Our team)) P(Link(annotation History)) H1(Birds) P(" + test::kRunningText + ' ' +
           test::kRunningText + ")"},
      {"a source whose links fill their lines",
       Line(72, 600, "Ada Miller. On the moss that grows on stones in") +
           Line(72, 588, "The Journal of the Northern Botanical Society") + Line(72, 576, "Old Series, Volume 12"),
       "/Annots [<< /Subtype /Link /Rect [72 585 302 597] /A << /S /URI /URI (a) >> >> "
       "<< /Subtype /Link /Rect [72 573 190 585] /A << /S /URI /URI (b) >> >>]",
       "P(Ada Miller. On the moss that grows on stones in Link(annotation The Journal of the Northern Botanical "
       "Society) "
       "Link(annotation Old Series, Volume 12))"},
      {"buttons in a row", Line(72, 600, "text"), annotations("Link", {"300 20 310 30", "320 20 330 30"}),
       "P(text) P(Link(annotation) Link(annotation))"},
      {"a link on a running title", Line(72, 760, "Home") + Line(72, 600, "text"),
       annotations("Link", {"70 755 110 770"}), "P(text) P(Link(annotation Home))"},
      {"a link on the number of pages", Line(72, 600, "text") + Line(72, 30, "Birds 1 of") + Line(130, 30, "2"),
       annotations("Link", {"128 25 140 40"}), "P(text) P(Birds 1 of Link(annotation 2))"},
  };
  // The names bind to the members by position, so a new or moved member of the struct must be
  // matched here; three of the four are strings, and a swap of two of those would still compile.
  // EXPECT_EQ does not stop the loop, so one run shows all the cases that differ. Each pass builds
  // its own document, so a case takes nothing over from the one before.
  for (const auto& [what, content, entries, outline] : cases) {
    // Both pages get the same content, and the outline is taken from the first. That makes Home at
    // y 760 a running title, and Birds 1 of 2 at y 30 a line that repeats as well. With a link on
    // them both must stay in the outline, as P(Link(annotation Home)) and P(Birds 1 of
    // Link(annotation 2)). Both come behind P(text), although Home stands above the text on the
    // page. With a single page nothing would repeat, and these two cases would lose their point.
    Document document({content, content}, entries);
    // The strings must agree in every character, so an annotation that is lost, doubled or moved
    // across a parenthesis fails the case. Fields all look alike as Form(annotation), which shows
    // their number and places but not their rectangles. No heading in the table holds a field:
    // Income none has its check box from 144 to 156, right before none at 160, yet the outline is
    // H1(Income none) Form(annotation). A link without words keeps its place too: the one between
    // the list items at 600 and 570 stands in the body of the first.
    EXPECT_EQ(Recognition(document.Page(0)).Outline(), outline) << what;
  }
}

// Checks the contents of links, with one document of a single page for each question: where a link
// cuts a text, how it does so within a word, how it takes in pictures, and when it goes on in the
// next line. In the expected strings a link starts with the word annotation, and what it covers
// comes behind. Two annotations share one Link where they lead to the same /Dest and cover the
// same thing or follow each other in the text.
TEST(LayoutRecognition, GivesLinksWithTheirText) {
  // The text is given as one string from x 72, and the link covers 91 to 116 of it, which is the
  // word in the middle. The string therefore has to be cut at both edges of the rectangle. The
  // field from 200 to 300 stands far behind the last word on the same line. Unlike the helper of
  // the table, this entry writes /Type, which PDF leaves optional, and gives the field a type and
  // a name with /FT and /T.
  Document document({Line(72, 700, "see there now")},
                    "/Annots [<< /Type /Annot /Subtype /Link /Rect [91 695 116 712] >> "
                    "<< /Type /Annot /Subtype /Widget /FT /Tx /T (a) /Rect [200 695 300 712] >>]");
  // The outline puts one space between its parts, and the parts keep their own. So the two spaces
  // before Link are the one behind see and the separator, and the one before the closing
  // parenthesis is the space behind there, which went into the link. Trimming the text in either
  // place would fail the comparison. The field counts as part of the sentence and closes the
  // paragraph.
  EXPECT_EQ(Recognition(document.Page(0)).Outline(), "P(see  Link(annotation there ) now Form(annotation))");
  // Two links stand within one run of characters that has no space, so the cut cannot rest on word
  // spaces. The first covers 94 to 105 and the second 109 to 119, which leaves 4 units for the
  // hyphen between them, and the brackets fall outside at both ends. Neither link has a
  // destination or an action, so nothing but the rectangles says what belongs to them.
  Document pages({Line(72, 700, "see [33-55]")},
                 "/Annots [<< /Subtype /Link /Rect [94 695 105 712] >> << /Subtype /Link /Rect [109 695 119 712] >>]");
  // The paragraph falls into five parts, of which the second and the fourth are links. The opening
  // bracket stays in one part with the word before it, because no annotation begins between them.
  // The spaces around the hyphen in the expected string are separators of the outline and not part
  // of the text, which has none there.
  EXPECT_EQ(Recognition(pages.Page(0)).Outline(), "P(see [ Link(annotation 33) - Link(annotation 55) ])");
  // The two cm matrices scale the picture /I to 50 by 50 at 72, 690 and to 8 by 8 at 72, 650. Of
  // the two links to /B one covers the large picture exactly, from 690 to 740, and the other, from
  // 685 to 705, just its lower part and a strip below. The link of the small picture is one unit
  // larger on each side, 71 to 81 around 72 to 80, and has no /Dest. The two links to /A both
  // surround the word, one closely and one with wide margins.
  Document pictures({"q 50 0 0 50 72 690 cm /I Do Q q 8 0 0 8 72 650 cm /I Do Q\n" + Line(72, 600, "there")},
                    "/Annots [<< /Subtype /Link /Dest /B /Rect [72 685 122 705] >> "
                    "<< /Subtype /Link /Dest /B /Rect [72 690 122 740] >> << /Subtype /Link /Rect [71 649 81 659] >> "
                    "<< /Subtype /Link /Dest /A /Rect [72 598 98 611] >> "
                    "<< /Subtype /Link /Dest /A /Rect [60 590 110 620] >>]");
  // The two links to /B become one Link with both annotations in front of the picture, although
  // one of them covers no more than its lowest 15 units. The large picture is a figure within the
  // link, while the small one, 8 units wide, stands in its link without a Figure. Neither of these
  // links gets a paragraph around it, but the one on the word does. That one joins the two links
  // to /A, and as the second annotation adds no text of its own, it comes behind the word.
  EXPECT_EQ(Recognition(pictures.Page(0)).Outline(),
            "Link(annotation annotation Figure(Figure(picture))) Link(annotation picture) "
            "P(Link(annotation there annotation))");
  // Three lines follow each other 12 units apart, each with a link. The first two lead to /A and
  // the third to /B, so the destination is what tells a link that goes on in the next line from a
  // new one. The places hardly differ: the first two boxes overlap between 695 and 696, and the
  // second starts at 685, one unit above the end of the third at 684. The second and the third
  // even share their left and right edges, 72 and 90.
  Document lines(
      {Line(72, 700, "see there") + Line(72, 688, "and") + Line(72, 676, "here")},
      "/Annots [<< /Subtype /Link /Dest /A /Rect [91 695 116 712] >> "
      "<< /Subtype /Link /Dest /A /Rect [72 685 90 696] >> << /Subtype /Link /Dest /B /Rect [72 673 90 684] >>]");
  // The three lines are one paragraph, and the link to /A runs on from the first line into the
  // second, with each annotation in front of its own words. The link to /B is a Link of its own,
  // although it follows at once. Here the word there has no space behind it, unlike in the first
  // document, because it ends its line. The two spaces before the first Link are again the one
  // behind see and the separator.
  EXPECT_EQ(Recognition(lines.Page(0)).Outline(),
            "P(see  Link(annotation there annotation and) Link(annotation here))");
}

}  // namespace
