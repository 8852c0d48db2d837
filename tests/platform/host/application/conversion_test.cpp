// Tagging a document by its layout, through the operations that plug-ins call.
#include <gtest/gtest.h>

#include <algorithm>

#include "platform/host/pdf/document.h"
#include "platform/interface/progress_records.h"
#include "platform/interface/tagged_conversion.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

const std::string kText =
    "BT /F1 18 Tf 40 250 Td (Rivers) Tj ET "
    "BT /F1 10 Tf 40 220 Td (The water rises in spring.) Tj 0 -12 Td (All farms are warned.) Tj ET "
    "BT /F1 10 Tf 50 190 Td (\\225 sheep) Tj 0 -12 Td (\\225 goats) Tj ET "
    "q 50 0 0 50 40 100 cm /Im Do Q 0 0 300 1 re f /Fm Do";

/// Two pages with the same content, the end of which stands in a form, and a link on the first.
const std::string kFile = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R /MarkInfo << /Marked false /Suspects true >> >>",
    "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 300 300] /Resources << /Font << /F1 5 0 R >> "
    "/XObject << /Im 6 0 R /Fm 10 0 R >> >> >>",
    "<< /Type /Page /Parent 2 0 R /Contents 7 0 R /Annots [9 0 R] >>",
    "<< /Type /Page /Parent 2 0 R /Contents 8 0 R >>",
    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
    test::Stream("\xC0\x40\x80\x20",
                 "/Type /XObject /Subtype /Image /Width 2 /Height 2 /BitsPerComponent 8 /ColorSpace /DeviceGray"),
    test::Stream(kText),
    test::Stream(kText),
    "<< /Type /Annot /Subtype /Link /Rect [40 205 120 216] /A << /S /URI /URI (https://example.com) >> >>",
    test::Stream("BT /F1 14 Tf 40 60 Td (Harvest) Tj ET BT /F1 10 Tf 40 40 Td (The fields lie dry.) Tj ET",
                 "/Type /XObject /Subtype /Form /BBox [0 0 300 300] /Resources << /Font << /F1 5 0 R >> >>"),
});

class Conversion : public testing::Test {
 protected:
  Conversion() { document_ = editor_.Open(folder_.Write("a.pdf", kFile)); }

  /// Answers how it ended.
  int Convert(int pages = 100) {
    struct Watch {
      Conversion* test;
      int left;
    } watch{this, pages};
    ConverterReportCallbacks reports{
        .clientData = this, .report = [](void* data, int category, uint32_t, uint32_t page, const FloatRect*) {
          static_cast<Conversion*>(data)->reports_.push_back(std::to_string(page) + ":" + std::to_string(category));
        }};
    _qpd_converter_callbacks_ progress{
        .clientData = &watch,
        .isCancelled = [](void* data) { return static_cast<Watch*>(data)->left-- == 0; },
        .canContinue = [](void*) { return true; },
        .setPosition = [](void* data, int page) { static_cast<Watch*>(data)->test->position_ = page; }};
    QPD_ConverterCallbacksHandler* handler = ConverterCallbacksHandlerCreate(&reports);
    QPD_TaggedPDFConverter* converter = TaggedPDFConverterCreate(ConverterCallbacksGetSource(handler));
    QPD_ConvertProgress* bar = ConvertProgressCreate(&progress);
    QPD_ConvertOptions* options = ConvertOptionsCreate();
    ConvertOptionsSetInt(options, 20601);
    EXPECT_TRUE(TaggedPDFConverterStart(converter, document_->Pdf(), options));
    int answer = kTaggingGoesOn;
    while (answer == kTaggingGoesOn) answer = TaggedPDFConverterContinue(converter, bar);
    ConvertOptionsRelease(options);
    ConvertProgressRelease(bar);
    TaggedPDFConverterRelease(converter);
    ConverterCallbacksHandlerRelease(handler);
    return answer;
  }

  /// All objects of the saved file, with the data of streams.
  std::string Saved() {
    std::string message;
    EXPECT_TRUE(document_->Pdf()->SaveCopy(folder_.Path("saved.pdf"), &message)) << message;
    int status = 0;
    EXPECT_EQ(test::Output("qpdf --check " + folder_.Path("saved.pdf"), &status).find("WARNING"), std::string::npos);
    EXPECT_EQ(status, 0);
    // The file's "ID" is made from the time.
    return test::Output("qpdf --json --json-stream-data=inline --json-key=qpdf " + folder_.Path("saved.pdf") +
                        " | grep -vE '\"b:[0-9a-f]{32}\"'");
  }
  std::string Structure() { return test::Output("pdfinfo -struct-text " + folder_.Path("saved.pdf") + " 2>&1"); }

  test::TemporaryFolder folder_;
  test::Editor editor_{nullptr};
  QN_Document* document_ = nullptr;
  std::vector<std::string> reports_;
  int position_ = 0;
};

TEST_F(Conversion, TagsWhatItRecognises) {
  EXPECT_EQ(Convert(), kTaggingDone);
  EXPECT_NE(Saved().find("\"/ListNumbering\": \"/Disc\""), std::string::npos);
  const std::string structure = Structure();
  const std::string linked =
      "  H1 (block)\n    \"Rivers\"\n  P (block)\n    \"The water rises in spring.\"\n    Link (inline)\n";
  const std::string plain =
      "  H1 (block)\n    \"Rivers\"\n  P (block)\n    \"The water rises in spring.All farms are warned.\"\n";
  EXPECT_NE(structure.find(linked), std::string::npos) << structure;
  EXPECT_NE(structure.find(plain), std::string::npos) << structure;
  EXPECT_TRUE(document_->Pdf()->Catalog()->GetDictionary("MarkInfo")->GetBoolean("Marked"));
  EXPECT_EQ(position_, 2);
  EXPECT_NE(std::ranges::find(reports_, "1:4"), reports_.end());
}

TEST_F(Conversion, LeavesTheDocumentAsItWasWhenItIsTakenBack) {
  const std::string before = Saved();
  EXPECT_EQ(Convert(1), kTaggingCancelled);
  EXPECT_EQ(position_, 1);
  EXPECT_EQ(Saved(), before);
  EXPECT_EQ(document_->Undo().CountUndo(), 0);

  EXPECT_EQ(Convert(), kTaggingDone);
  const std::string tagged = Saved();
  EXPECT_TRUE(document_->Undo().Undo());
  EXPECT_EQ(Saved(), before);
  EXPECT_TRUE(document_->Undo().Redo());
  EXPECT_EQ(Saved(), tagged);
}

}  // namespace
