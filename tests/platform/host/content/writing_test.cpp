// Changed pages, seen by other programs after saving.
#include <gtest/gtest.h>

#include <random>

#include "platform/host/content/content_lexer.h"
#include "platform/host/content/text_object.h"
#include "platform/host/fonts/font.h"
#include "platform/interface/page_object.h"
#include "platform/interface/text_object.h"
#include "tests/platform/host/content/page_file.h"
#include "tests/support/host_strings.h"

namespace test {
namespace {

/// Objects side by side in all kinds of states, so that their order cannot be seen.
constexpr char kPatchwork[] =
    "1 0 0 1 5 5 cm .7 w 0 .4 .8 rg\n"
    "BT /F1 12 Tf 0 280 Td (first) Tj 0 -14 Td (second) Tj 14 TL T* (third) Tj ( and on) Tj (next) ' 3 1 (spaced out) "
    "\" "
    "0 Tc 0 Tw ET\n"
    "q 100 200 90 40 re 110 210 20 20 re W* n 1 0 0 rg 100 200 30 60 re f\n"
    "q .7071 .7071 -.7071 .7071 160 205 cm 0 0 12 12 re B BT /F2 9 Tf 5 Ts 80 Tz 0 15 Td [(tur) -300 (ned)] TJ ET Q\n"
    "105 230 10 5 re f Q\n"
    "q /Gs gs 200 200 30 30 re f q 20 0 0 20 240 200 cm /Im Do Q Q\n"
    "BT /F2 20 Tf 1 Tr 1 0 .3 1 10 150 Tm (outline) Tj 0 Tr .5 g /F1 8 Tf ( small) Tj ET\n"
    "q 1 0 0 1 100 130 cm /Fm Do Q q 1 0 0 1 170 130 cm /Outer Do Q /Spot cs .6 scn 10 100 20 9 re f\n"
    "q 20 60 50 30 re W n 1 0 0 1 20 60 cm /Sh sh Q BI /W 2 /H 1 /BPC 8 /CS /G ID ab EI\n"
    "200 20 50 20 re BT /F1 9 Tf 210 25 Td (inside) Tj ET 0 1 0 RG S\n"
    "BT 7 Tr /F1 40 Tf 100 70 Td (CLIP) Tj ET 1 0 1 RG 6 w 90 80 m 200 85 l S\n";

// Each call makes a new item, and items are told apart by identity, so two calls with the same
// MCID still make two sequences. The mark keeps the properties alive after Release gives up the
// reference held here.
host::MarkItem NewMark(int mcid) {
  auto mark = std::make_shared<QPD_ContentMarkItem>("P");
  QPD_Dictionary* properties = host::NewDictionary();
  properties->Set("MCID", host::NewInteger(mcid));
  mark->SetProperties(properties);
  host::Release(properties);
  return mark;
}

/// Puts neighbours into a sequence of their own, in place of those around them.
void Tag(const PageFile& file, int first, int last, int mcid) {
  // The objects share one mark item, which makes them one sequence and not several with equal
  // tags. Marks that they had before are replaced, not nested.
  const auto marks = std::make_shared<const host::MarkItems>(host::MarkItems{NewMark(mcid)});
  for (int i = first; i <= last; ++i) file.List()->SetMarks(file.At(i), marks);
}

/// All operators but those of marks, as they are spelled.
std::string WithoutMarks(const std::string& content) {
  // Begin to End spans the operands and the operator, so white space inside is kept while that
  // between operators becomes a line break: "9 9 50 50 re f" gives "9 9 50 50 re" and "f" on two
  // lines.
  std::string rest;
  host::ContentLexer lexer(content);
  while (lexer.NextOperator())
    if (!host::IsMark(lexer.Code())) rest += content.substr(lexer.Begin(), lexer.End() - lexer.Begin()) + "\n";
  return rest;
}

/// True when each mark ends in the text object in which it begins.
bool NestsWithText(const std::string& content) {
  // Keeps a stack of what is open, T for a text object and M for a mark. In "BMC BT EMC ET" the
  // stack is "MT" when EMC comes, so the T on top makes it false. Something left open at the end
  // is false as well.
  std::string open;
  host::ContentLexer lexer(content);
  while (lexer.NextOperator()) {
    const host::Operator code = lexer.Code();
    if (code == host::Operator::kBeginText) open += 'T';
    if (code == host::Operator::kBeginMark || code == host::Operator::kBeginMarkWithProperties) open += 'M';
    if (code != host::Operator::kEndText && code != host::Operator::kEndMark) continue;
    if (open.empty() || open.back() != (code == host::Operator::kEndText ? 'T' : 'M')) return false;
    open.pop_back();
  }
  return open.empty();
}

TEST(Writing, ChangesOnlyMarksForTagging) {
  // The sequence with MCID 0 begins before BT and ends inside it, so this content does not nest as
  // NestsWithText asks, and tagging has to set that right. The tab and the comment show whether
  // operators are copied as they were spelled.
  const std::string content =
      ".5 w /Artifact BMC q 0 0 300 300 re W n EMC /P <</MCID 0>> BDC BT /F1 9 Tf 9 99 Td (a) Tj EMC (b)\tTj % why\n"
      "/Span <</ActualText (x)/MCID 1>> BDC (c) Tj EMC ET 0 0 9 9 re f Q";
  PageFile file(content);
  const std::string picture = file.Picture();
  const std::string text = file.Text();
  // Picture and Text have saved the file twice by now; saving an unchanged list must leave the
  // content as it is, byte for byte.
  EXPECT_EQ(file.Content(), content);
  // Object 0 is the empty artifact, so 2 is "(b)" and 4 is the path.
  Tag(file, 2, 2, 5);
  Tag(file, 4, 4, 6);
  // Compared inside EXPECT_TRUE, so that a failure does not print the bytes of two pictures.
  EXPECT_TRUE(file.Picture() == picture);
  EXPECT_EQ(file.Text(), text);
  EXPECT_EQ(WithoutMarks(file.Content()), WithoutMarks(content));
  EXPECT_TRUE(NestsWithText(file.Content())) << file.Content();
  file.Reopen();
  EXPECT_EQ(file.Outline(), "Artifact[empty] P:0[text(a)] P:5[text(b)] Span:1[text(c)] P:6[path]");
}

TEST(Writing, EndsAnImageThatTheContentCutsOff) {
  // The content ends in the image's data, with no EI. Whatever is written behind it would be read
  // as more data unless the image is ended first.
  constexpr char kContent[] = "/Sh sh /Im Do BI /W 1 /H 1 /BPC 8 /CS /G ID x";
  PageFile behind(kContent);
  // Move puts an object behind the given position, and 0 stands for the front of the list.
  behind.List()->Move(behind.At(0)->position, behind.List()->LastPosition());
  behind.Reopen();
  EXPECT_EQ(behind.Outline(), "image inline shading");
  PageFile front(kContent);
  front.List()->Move(front.List()->LastPosition(), 0);
  front.Reopen();
  EXPECT_EQ(front.Outline(), "inline shading image");
}

TEST(Writing, TagsAnImageBehindAStrayOperand) {
  // The operand has no operator of its own in front of BI. The mark must still open where a reader
  // takes it up, with the image inside.
  PageFile file("/Stray BI /W 1 /H 1 /BPC 8 /CS /G ID x EI");
  Tag(file, 0, 0, 5);
  file.Reopen();
  EXPECT_EQ(file.Outline(), "P:5[inline]");
}

TEST(Writing, PaintsNoPathWhereThereIsNone) {
  PageFile file("q S Q 9 9 50 50 re f");
  Tag(file, 0, 0, 5);
  file.Reopen();
  // The S without a path comes out as n, while the rectangle keeps its f.
  EXPECT_EQ(WithoutMarks(file.Content()), "q\nn\nQ\n9 9 50 50 re\nf\n");
}

TEST(Writing, ShowsNoTextWhereThereIsNone) {
  // The empty strings make no objects, so 0, 1 and 2 are "a", "b" and "c". Their moves still
  // count: -500 at size 9 shifts "b" by 4.5, and the empty ' takes "c" down by 12. The rewritten
  // content must drop the strings and keep both.
  PageFile file("BT /F1 9 Tf 9 99 Td 12 TL () Tj (a) Tj [()-500] TJ (b) Tj () ' (c) Tj ET");
  const std::string picture = file.Picture();
  Tag(file, 0, 0, 5);
  Tag(file, 1, 2, 6);
  EXPECT_TRUE(file.Picture() == picture) << file.Content();
  file.Reopen();
  EXPECT_EQ(file.Outline(), "P:5[text(a)] P:6[text(b) text(c)]");
  EXPECT_EQ(file.Content().find("()"), std::string::npos) << file.Content();
}

TEST(Writing, TagsAcrossTextObjectsAndStates) {
  const std::string picture = PageFile(kPatchwork).Picture();
  const int count = PageFile(kPatchwork).List()->Count();
  // The seed is fixed and the standard defines the output of mt19937, so each run tags the same
  // objects everywhere.
  std::mt19937 random(7);
  for (int run = 0; run < 8; ++run) {
    PageFile file(kPatchwork);
    for (int mcid = 0; mcid < 5; ++mcid) {
      const int first = static_cast<int>(random() % count);
      // Tags one to five neighbours, cut off at the end of the list. A later sequence may
      // overwrite part of an earlier one and split it in two.
      Tag(file, first, std::min<int>(count - 1, first + random() % 5), mcid);
    }
    // Taken from the list in memory, then compared with what a fresh reading of the saved file
    // finds.
    const std::string outline = file.Outline();
    EXPECT_TRUE(file.Picture() == picture) << outline << "\n" << file.Content();
    EXPECT_TRUE(NestsWithText(file.Content())) << file.Content();
    file.Reopen();
    EXPECT_EQ(file.Outline(), outline);
  }
}

TEST(Writing, KeepsThePictureWhateverMovesInTheList) {
  const std::string picture = PageFile(kPatchwork).Picture();
  std::mt19937 random(1);
  for (int run = 0; run < 8; ++run) {
    PageFile file(kPatchwork);
    QPD_PageObjectHolder* list = file.List();
    // Run 0 makes one move and run 7 makes eight.
    for (int move = 0; move <= run; ++move) {
      const int from = static_cast<int>(random() % list->Count());
      const int to = static_cast<int>(random() % list->Count());
      list->Move(list->At(from)->position, list->At(to)->position);
      // Writing after moves 0, 3 and 6 makes the later ones start from content that was already
      // rewritten.
      if (move % 3 == 0) list->Write();
    }
    EXPECT_TRUE(file.Picture() == picture) << file.Outline() << "\n" << file.Content();
  }
}

TEST(Writing, ReturnsToTheStateBehindManyMatrices) {
  std::string there = "1 0 0 1 0 90 cm q";
  // The pairs of matrices cancel out, so the squares all stand at y = 99, at x = 9, 99 and 200.
  // They do not touch, and the picture does not depend on their order.
  for (int i = 0; i < 9; ++i) there += " 1 0 0 1 0 -90 cm 1 0 0 1 0 90 cm";
  PageFile file(there + " 9 9 50 50 re f 99 9 50 50 re f Q 1 0 0 1 50 0 cm 150 9 50 50 re f");
  const std::string picture = file.Picture();
  // The third square goes between the first two, behind eighteen matrices and inside the q. Its
  // own matrix has to hold there, and that of the second square must be back afterwards.
  file.List()->Move(file.At(2)->position, file.At(0)->position);
  EXPECT_TRUE(file.Picture() == picture) << file.Content();
}

TEST(Writing, PutsNothingIntoAPathThatATextStandsIn) {
  // The text is shown before S paints the first square, so the text is object 0 although the
  // square's "re" stands in front of it.
  PageFile file("9 9 50 50 re BT /F1 9 Tf 99 99 Td (text) Tj ET 1 0 0 RG S 0 0 1 RG 99 9 50 50 re S");
  const std::string picture = file.Picture();
  // The blue square now belongs between the text and the red one, where the red path is still
  // open. Put there, its "re" would join that path and be painted with it.
  file.List()->Move(file.At(2)->position, file.At(0)->position);
  EXPECT_TRUE(file.Picture() == picture) << file.Content();
}

TEST(Writing, GivesBackTheOldContentWhenAllIsUndone) {
  PageFile file(kPatchwork);
  QPD_PageObjectHolder* list = file.List();
  QPD_PageObject* second = list->At(1);
  // The copy is taken before Remove, after which second must not be used.
  const std::unique_ptr<QPD_PageObject> copy = second->Clone();
  list->Move(second->position, list->LastPosition());
  list->Remove(second->position);
  list->Write();
  EXPECT_NE(file.Content(), kPatchwork);
  // The list takes over the pointer that it is given, hence the release of a fresh clone.
  // FirstPosition puts it behind the first object, which is index 1 again, and the writer must
  // then find nothing changed.
  list->Insert(list->FirstPosition(), copy->Clone().release());
  list->Write();
  EXPECT_EQ(file.Content(), kPatchwork);
}

TEST(Writing, LeavesTheRestInPlaceWhenTextGoes) {
  // Each text depends on what stands before it: on the width of the last one, the trailing 90, the
  // line moves of " and ', and the spacing that " sets for the texts after it. "Vertical" moves
  // down instead of right.
  constexpr char kLine[] =
      "BT /F1 9 Tf 11 TL 20 100 Td (one) Tj [(two) 90] TJ (three) Tj 2 1 (four) \" (five) Tj (six) ' "
      "/Vertical 9 Tf 60 0 Td (down) Tj (more) Tj ET";
  const PageFile original(kLine);
  for (const int gone : {0, 1, 3, 5, 6}) {
    PageFile file(kLine);
    file.List()->Remove(file.At(gone)->position);
    file.Reopen();
    ASSERT_EQ(file.List()->Count(), 7);
    for (int i = 0; i < 7; ++i) {
      // From the removed index on, object i was i + 1 in the original: with 3 gone, object 3 is
      // "(five)".
      const auto& before = *static_cast<host::TextObject*>(original.At(i < gone ? i : i + 1));
      const auto& after = *static_cast<host::TextObject*>(file.At(i));
      // The matrices show whether the moves of the removed text survived, and the width whether
      // its spacing did.
      EXPECT_NEAR(after.Matrix().e, before.Matrix().e, 1e-3) << gone << " " << i;
      EXPECT_NEAR(after.Matrix().f, before.Matrix().f, 1e-3) << gone << " " << i;
      EXPECT_NEAR(after.Width(), before.Width(), 1e-3) << gone << " " << i;
    }
  }
}

// Archives accept no fractions there.
TEST(Writing, ClosesAWideGapWithAWholeNumber) {
  // At size 1 the number -40000.25 moves "two" by 40.00025. Once "one" is gone, its width and this
  // gap must be closed by a whole number; rounding costs at most .0005, which is within the
  // tolerance below.
  PageFile file("BT /F1 1 Tf 20 100 Td [(one) -40000.25] TJ (two) Tj ET");
  const double place = static_cast<host::TextObject*>(file.At(1))->Matrix().e;
  file.List()->Remove(file.At(0)->position);
  file.Reopen();
  EXPECT_NEAR(static_cast<host::TextObject*>(file.At(0))->Matrix().e, place, 1e-3);
  EXPECT_EQ(file.Content().find('.'), std::string::npos) << file.Content();
}

TEST(Writing, LeavesTheClipWhenItsPathGoes) {
  PageFile file("20 20 50 50 re W f 0 0 99 99 re f");
  // The path both clips and paints. Removing the object may take away the f, but "re W" must stay
  // and end in n, or the second square would be painted in full.
  file.List()->Remove(file.At(0)->position);
  EXPECT_TRUE(file.Picture() == PageFile("20 20 50 50 re W n 0 0 99 99 re f").Picture()) << file.Content();
}

// As the plug-in cuts a text object: a copy keeps "two", the object loses it.
TEST(Writing, CutsTextWithoutMovingIt) {
  PageFile file("q 2 0 0 2 0 0 cm BT /F1 9 Tf 1 0 .2 1 20 50.2 Tm (one two three) Tj ( and on) Tj ET Q");
  const std::string picture = file.Picture();
  QPD_PageObject* text = file.At(0);
  QPD_PageObject* copy = PageObjectClone(text);
  int count = 0;
  uint32_t* codes = nullptr;
  float* positions = nullptr;
  TextObjectGetCharsAndPositions(text, &count, &codes, &positions);
  ASSERT_EQ(count, 13);
  // Characters 4 to 7 of "one two three" are "two ".
  constexpr int kFirst = 4;
  constexpr int kBehind = 8;
  // The first character has no position, so positions[i - 1] belongs to character i. The gap is
  // the width of "two ": 1834 thousandths at size 9, or 16.506.
  const float gap = positions[kBehind - 1] - positions[kFirst - 1];
  const FloatMatrix matrix = TextObjectGetTextMatrix(text);
  // A distance along the line becomes a shift of the origin through a and b; the slant in c acts
  // across the line and plays no part.
  const FloatPoint shift{matrix.a * positions[kFirst - 1], matrix.b * positions[kFirst - 1]};
  TextObjectSetCharsAndPositions(copy, kBehind - kFirst, codes + kFirst, positions + kFirst,
                                 TextObjectGetPosX(copy) + shift.x, TextObjectGetPosY(copy) + shift.y);
  std::vector<uint32_t> rest(codes, codes + kFirst);
  // One place fewer than codes again: three for "one ", one for the kerning and five for "three",
  // against ten codes.
  std::vector<float> places(positions, positions + kFirst - 1);
  rest.push_back(host::TextEntry::kKerning);
  // Kerning counts in thousandths of the font size, and a negative value moves to the right:
  // -16.506 * 1000 / 9 = -1834, which leaves "three" where it was.
  places.push_back(-gap * 1000 / TextObjectGetFontSize(text));
  rest.insert(rest.end(), codes + kBehind, codes + count);
  places.insert(places.end(), positions + kBehind - 1, positions + count - 1);
  TextObjectSetCharsAndPositions(text, static_cast<int>(rest.size()), rest.data(), places.data(),
                                 TextObjectGetPosX(text), TextObjectGetPosY(text));
  // The list takes over the copy and puts it behind the text.
  file.List()->Insert(text->position, copy);
  EXPECT_TRUE(file.Picture() == picture) << file.Content();
  EXPECT_EQ(file.Content().find("50.20"), std::string::npos) << "no other line than before: " << file.Content();
  EXPECT_EQ(file.Outline(), "text(one three) text(two ) text( and on)");
}

TEST(Writing, LeavesOtherPagesWithTheSameStreamAlone) {
  PageFile file("/Sh sh 0 0 9 9 re f");
  // The cloned dictionary still refers to the same content stream, so writing marks into that
  // stream would also tag the second page.
  QPD_Dictionary* other = file.Document()->Page(0)->Clone()->Dictionary();
  file.Document()->InsertPage(1, other);
  Tag(file, 0, 0, 3);
  file.Reopen();
  EXPECT_EQ(file.Outline(), "P:3[shading] path");
  EXPECT_EQ(PageFile::Outline(*host::PageContent(file.Document(), file.Document()->Page(1))), "shading path");
}

// "F1" is another font there, and "Spot" a colour space that the page lacks.
TEST(Writing, BringsResourcesAlongUnderFreeNames) {
  PageFile file("BT /F1 9 Tf 9 9 Td (page) Tj ET q 1 0 0 1 50 50 cm /Fm Do Q");
  QPD_Dictionary* resources = host::NewDictionary();
  QPD_Dictionary* fonts = host::NewDictionary();
  // Inside the form "F1" now means the page's "F2", which is Times-Roman. The file is reopened
  // below so that the form is read with these resources.
  fonts->Set("F1", file.List()->Resources()->GetDictionary("Font")->Value("F2"));
  resources->Set("Font", fonts);
  file.Form("Fm")->Dict()->Set("Resources", resources);
  file.Reopen();
  QPD_Form* form = FormObjectGetForm(file.At(1));
  // The first object in the form goes to the front of the page, which makes the page's own text
  // object 1. That one then goes into the form, so each side receives a font whose name is already
  // taken.
  file.List()->Insert(0, PageObjectClone(form->At(0)));
  form->Insert(0, PageObjectClone(file.At(1)));
  file.Reopen();
  const auto font = [](QPD_PageObject* text) {
    return std::string(static_cast<host::TextObject*>(text)->State().font->Dict()->GetBytes("BaseFont"));
  };
  EXPECT_EQ(font(file.At(0)), "Times-Roman");
  EXPECT_EQ(font(file.At(1)), "Helvetica");
  // Reopen has made the earlier form pointer void, so it is fetched again.
  form = FormObjectGetForm(file.At(2));
  EXPECT_EQ(font(form->At(0)), "Helvetica");
  EXPECT_EQ(font(form->At(1)), "Times-Roman");
}

TEST(Writing, NeverReplacesContentThatItCouldNotRead) {
  PageFile file("/Sh sh");
  QPD_Dictionary* filter = host::NewDictionary();
  filter->Set("Filter", host::NewName("FlateDecode"));
  // The data does not fit its filter, so this part of the content cannot be decoded.
  QPD_Stream* broken = host::NewStream("no such data", filter);
  file.Document()->Add(broken);
  QPD_Array* contents = host::NewArray();
  contents->Add(file.Document()->Page(0)->Value("Contents"));
  contents->Add(broken);
  file.Document()->Page(0)->Set("Contents", contents);
  // The list is first asked for here, after "Contents" has become an array, so that reading it
  // meets both streams.
  Tag(file, 0, 0, 3);
  file.List()->Write();
  // The mark stays in the list as a change not yet written, and both streams are still in place.
  EXPECT_TRUE(file.List()->IsChanged());
  EXPECT_EQ(file.Document()->Page(0)->GetArray("Contents")->Count(), 2);
}

// Marks that begin inside a text cut its operator, and nothing moves.
TEST(Writing, CutsTextsWhereTheyStand) {
  // At size 10 the -300 moves the first text by 3, and the -900 puts 9 between "one" and "two".
  // The gap falls on the cut and has to survive it.
  PageFile file("BT /F1 10 Tf 2 Tc 20 TL 30 100 Td [-300 (one) -900 (two)] TJ 3 1 (three) \" (four) Tj ET");
  const std::string picture = file.Picture();
  const std::string text = file.Text();
  std::vector<host::ListedObject> objects;
  for (const host::ListedObject& entry : file.List()->Listed()) {
    // Cuts behind the third character, which gives two parts for each of the three texts.
    auto parts = static_cast<host::TextObject*>(entry.object)->Cut({3});
    for (size_t i = 0; i < parts.size(); ++i) {
      const auto mark = std::make_shared<QPD_ContentMarkItem>(i == 0 ? "A" : "B");
      // The entry takes over the part, and each part has a mark item of its own, so the six
      // sequences stay separate.
      objects.push_back({parts[i].release(), std::make_shared<host::MarkItems>(host::MarkItems{mark}), 0});
    }
  }
  file.List()->Arrange(objects);
  EXPECT_EQ(file.Picture(), picture);
  EXPECT_EQ(file.Text(), text);
  // The parts must follow from the moves that the content already has, without a new text matrix.
  EXPECT_EQ(file.Content().find("Tm"), std::string::npos) << file.Content();
  file.Reopen();
  EXPECT_EQ(file.Outline(), "A[text(one)] B[text(two)] A[text(thr)] B[text(ee)] A[text(fou)] B[text(r)]");
}

}  // namespace
}  // namespace test
