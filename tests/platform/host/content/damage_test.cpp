// Damaged and hostile content is read and written as far as it goes; nothing else may happen.
#include "tests/support/damage.h"

#include <gtest/gtest.h>

#include "platform/host/content/form_object.h"
#include "platform/host/content/image_object.h"
#include "platform/host/content/text_object.h"
#include "platform/host/pdf/stream_filters.h"
#include "tests/platform/host/content/page_file.h"

namespace test {
namespace {

// Calls what is worked out from an object's data and drops the answers, because the test is that
// these calls return.
void Look(QPD_PageObject* object) {
  object->Box();
  if (auto* image = dynamic_cast<host::ImageObject*>(object)) {
    image->Image()->Width();
    image->Image()->InlineData();
  }
  // Runs from -1 up to the number of entries, so that one index on either side is out of range.
  if (const auto* text = dynamic_cast<host::TextObject*>(object))
    for (int i = -1; i <= static_cast<int>(text->Entries().size()); ++i) text->CharBox(i);
  if (object->marks)
    for (const host::MarkItem& mark : *object->marks) mark->Properties();
}

/// Looks at every object, tags one, moves one and takes one out.
void Edit(QPD_PageObjectHolder* list) {
  for (QPD_PageObject* object : list->Objects()) Look(object);
  if (list->Count() == 0) return;
  // Tags the object in the middle, such as index 2 of five. Then the first object goes to the end
  // and the one that follows it is removed. In a list of one, all three steps meet the same
  // object.
  const auto mark = std::make_shared<QPD_ContentMarkItem>("P");
  list->SetMarks(list->At(list->Count() / 2), std::make_shared<const host::MarkItems>(host::MarkItems{mark}));
  list->Move(list->FirstPosition(), list->LastPosition());
  list->Remove(list->FirstPosition());
  list->Write();
}

void EditAll(QPD_Document* document) {
  for (int i = 0; i < document->PageCount(); ++i) {
    QPD_PageObjectHolder* page = host::PageContent(document, document->Page(i));
    if (!page) continue;
    // Goes through a copy, so that edits to the list cannot upset the loop. Forms come before the
    // page, because editing the page may take one of them out.
    for (QPD_PageObject* object : std::vector<QPD_PageObject*>(page->Objects()))
      if (const auto* form = dynamic_cast<host::FormObject*>(object); form && form->Form()) Edit(form->Form());
    Edit(page);
  }
}

// Mixes what is hard to write back: a marked sequence that opens before a text object and closes
// inside it, nested forms, a mark named in the resources, an inline image and text used as a clip.
constexpr char kContent[] =
    "q 1 0 0 1 5 5 cm /P <</MCID 1/A[(b)<</C 1>>]>> BDC BT /F1 12 Tf 9 99 Td (one) Tj [(two) -9 (x)] TJ EMC 3 1 (a) \" "
    "ET "
    "q 9 9 50 50 re W n /Gs gs .5 0 0 .5 0 0 cm /Outer Do /Im Do Q /Span /MC0 BDC /Loop Do /Spot cs .5 scn 0 0 9 9 re "
    "b* "
    "EMC BI /W 2 /H 2 /BPC 8 /CS /G /F /AHx ID 00112233> EI 0 0 m 1 2 3 4 5 6 c S /Sh sh BT 7 Tr (clip) Tj ET Q /Fm Do";

TEST(DamagedContent, IsReadAndWrittenAsFarAsItGoes) {
  const TemporaryFolder folder;
  const std::string file = Read(PageFile(kContent).Save());
  const std::string plain = folder.Path("plain.pdf");
  // Unpacks the streams first, so that the damage reaches operators and objects. In compressed
  // data it would mostly spoil whole streams.
  Output("qpdf --qdf --object-streams=disable " + folder.Write("packed.pdf", file) + " " + plain);
  int opened = 0;
  for (unsigned variant = 0; variant < 400; ++variant) {
    const std::string path = folder.Write("damaged.pdf", Damaged(Read(plain), variant));
    const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    // Some variants no longer open as a document at all. The count makes sure that more than half
    // of them still get as far as the edits.
    if (!document) continue;
    ++opened;
    EditAll(document.get());
    // Save() may fail, but a file that it claims to have written must open again.
    EXPECT_TRUE(!document->Save(path) || QPD_Document::Open(path, "")) << "variant " << variant;
  }
  EXPECT_GT(opened, 200);
}

TEST(DamagedContent, MayBeAnythingAtAll) {
  for (unsigned variant = 0; variant < 400; ++variant) {
    // Damages the content twice with neighbouring variants and puts it into a sound file, so that
    // the content reader gets all of it.
    PageFile file(Damaged(Damaged(kContent, variant), variant + 1));
    EditAll(file.Document());
  }
}

std::string Repeat(const std::string& piece, int times) {
  std::string all;
  for (int i = 0; i < times; ++i) all += piece;
  return all;
}

struct Flood {
  const char* name;
  std::string content;
};

// The test names are made from this. Without it they would be built from the whole structure,
// whose content can run to more than a million characters.
void PrintTo(const Flood& flood, std::ostream* out) { *out << flood.name; }

class FloodedContent : public testing::TestWithParam<Flood> {};

TEST_P(FloodedContent, ComesToAnEnd) {
  PageFile file(GetParam().content);
  EditAll(file.Document());
}

constexpr int kMany = 100'000;

// The content is 1.3 million bytes long, 13 for each of 100,000 rectangles, but packs into very
// little. The three pages share this one stream, and the first two can be written while the third
// cannot, so the limit counts what the document has used up so far and not the single page. The
// pages must be asked for in order.
TEST(EndlessContent, OfASmallFileIsKeptAsItIs) {
  const std::string page = "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 9 9] /Contents 6 0 R >>";
  const std::string content = host::Deflate(Repeat("0 0 9 9 re f ", kMany));
  const TemporaryFolder folder;
  const auto document = QPD_Document::Open(
      folder.Write("a.pdf",
                   Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Count 3 /Kids [3 0 R 4 0 R 5 0 R] >>",
                        page, page, page, Stream(content, "/Filter /FlateDecode")})),
      "");
  for (int i = 0; i < 3; ++i) EXPECT_EQ(host::PageContent(document.get(), document->Page(i))->CanWrite(), i < 2) << i;
}

// Most cases pile up one kind of state, often without closing it, and then paint with "/Sh sh" so
// that an object has to carry the pile. Work that grows with the depth for each object would show
// here as a test that does not come to an end.
INSTANTIATE_TEST_SUITE_P(
    , FloodedContent,
    testing::Values(Flood{"States", Repeat("q ", kMany) + "/Sh sh " + Repeat("Q /Sh sh ", 1000)},
                    Flood{"Matrices", Repeat("1 0 0 1 1 1 cm ", kMany) + "/Sh sh"},
                    Flood{"Clips", Repeat("0 0 9 9 re W n ", kMany) + "/Sh sh /Sh sh"},
                    Flood{"TextClips", Repeat("BT /F1 9 Tf 7 Tr (a) Tj ET ", 2000) + "/Sh sh"},
                    Flood{"Brackets", "/P " + Repeat("<</A[", kMany) + " BDC /Sh sh EMC " + Repeat("[", kMany)},
                    Flood{"Marks", Repeat("/P BMC /Sh sh ", kMany / 10) + Repeat("EMC ", kMany / 10)},
                    Flood{"Strings", "BT /F1 9 Tf " + Repeat("(", kMany) + " Tj"},
                    Flood{"InlineImages", Repeat("BI ID EI ", kMany / 10)},
                    Flood{"InlineImagesBeforeDamage", Repeat("BI ID EI x ", kMany)},
                    Flood{"Objects", Repeat("0 0 9 9 re f ", kMany)},
                    Flood{"TextStates", Repeat("BT /F1 9 Tf (a) Tj ET q ", kMany / 10)}),
    testing::PrintToStringParamName());

}  // namespace
}  // namespace test
