// Damaged files are opened as far as they go, or refused; nothing else may happen.
#include "tests/support/damage.h"

#include <gtest/gtest.h>

#include "platform/host/pdf/byte_budget.h"
#include "platform/host/pdf/stream_filters.h"
#include "tests/platform/host/pdf/read_everything.h"
#include "tests/support/files.h"

namespace {

// Tries 200 damaged variants of a plain file and of one that qpdf packed into object streams, so
// both ways of storing objects are covered. What opens is read, changed and saved.
TEST(Damage, EndsInADocumentOrARefusal) {
  const test::TemporaryFolder folder;
  const std::string plain =
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R /Lang (en) /Names << /Dests << /Names [(a) [3 0 R /Fit]] >> >> >>",
                 "<< /Type /Pages /Kids [3 0 R 5 0 R] /Count 2 /MediaBox [0 0 612 792] >>",
                 "<< /Type /Page /Parent 2 0 R /Contents [4 0 R 6 0 R] /Resources << /Font << /F1 7 0 R >> >> >>",
                 test::Stream("BT /F1 12 Tf (Text) Tj ET"), "<< /Type /Page /Parent 2 0 R /Rotate 90 >>",
                 test::Stream("789C0300000000 01>", "/Filter [/ASCIIHexDecode /FlateDecode]"),
                 "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Widths [1 2.5 -3] >>"});
  const std::string packed = folder.Path("packed.pdf");
  test::Output("qpdf --object-streams=generate " + folder.Write("plain.pdf", plain) + " " + packed);

  int opened = 0;
  for (const std::string& content : {plain, test::Read(packed)}) {
    for (unsigned variant = 0; variant < 200; ++variant) {
      const std::string path = folder.Write("damaged.pdf", test::Damaged(content, variant));
      const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
      if (!document) continue;
      ++opened;
      test::ReadEverything(*document);
      // A damaged document may open without a catalog.
      if (document->Catalog()) document->Catalog()->Set("Lang", host::NewText(u"de"));
      document->MovePages(0, {document->PageCount() - 1});
      // Saves over the file it was opened from. Saving may be refused, but a file said to be saved
      // has to open again.
      EXPECT_TRUE(!document->Save(path) || QPD_Document::Open(path, "")) << "variant " << variant;
    }
  }
  // Of 400 variants, enough must open for the steps after opening to be tested; refusing
  // everything would otherwise pass.
  EXPECT_GT(opened, 100);
}

// A gibibyte of spaces, deflated three times, leaves a small file. Decoding has to give up on the
// way and say so through `isWhole`.
TEST(Damage, OfAStreamThatUnfoldsWithoutEndIsNotWaitedFor) {
  std::string data(size_t{1} << 30, ' ');
  for (int i = 0; i < 3; ++i) data = host::Deflate(data);
  const test::TemporaryFolder folder;
  const std::string path =
      folder.Write("a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>",
                                       test::Stream(data, "/Filter [/FlateDecode /FlateDecode /FlateDecode]")}));
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  // Starts as true, so that false can only come from the call.
  bool isWhole = true;
  document->Object(3)->Stream()->Decoded(&isWhole);
  EXPECT_FALSE(isWhole);
}

TEST(Damage, OfAStreamThatIsReadTimeAndAgainEnds) {
  host::ByteBudget budget(25);
  // The addresses tell readers apart; the values are not used.
  const int readers[4] = {};
  int loads = 0;
  const auto takes = [&](int reader) {
    bool isWhole = true;
    // The comma counts the load and then hands over ten bytes, whatever limit is passed in.
    const std::string data = budget.Take(&readers[reader], &isWhole, [&](size_t) { return ++loads, "ten bytes."; });
    return isWhole && !data.empty();
  };
  // Readers 0 and 1 use 20 of the 25 bytes, and repeats by the same reader cost nothing. Reader 2
  // finds 5 left, too few for ten, and gets no whole stream.
  EXPECT_TRUE(takes(0) && takes(0) && takes(0)) << "the same reader again";
  EXPECT_TRUE(takes(1));
  EXPECT_FALSE(takes(2));
  loads = 0;
  EXPECT_FALSE(takes(3));
  // With the budget used up, reader 3 is turned away before its data is loaded, while readers
  // served earlier still get theirs.
  EXPECT_EQ(loads, 0) << "nothing is left";
  EXPECT_TRUE(takes(0) && takes(1));
}

// Makes 12 rows of 7 bytes. For predictors from 10 on, the first byte chooses the row's filter: 0
// to 4 are defined, 5 is not. Those parameters describe rows of 6 bytes plus that one, as 3
// columns of 16 bits do. Predictor 2 takes all bytes as data, and 84 bytes in rows of 5 leave a
// last row cut short.
TEST(Streams, AreUnfoldedAsAnotherProgramDoesIt) {
  std::string rows;
  for (int row = 0; row < 12; ++row) {
    rows += static_cast<char>(row % 6);
    for (int i = 0; i < 6; ++i) rows += static_cast<char>(37 * row * row + 91 * i);
  }
  const test::TemporaryFolder folder;
  for (const std::string parameters :
       {"", "/Predictor 15 /Columns 6", "/Predictor 12 /Columns 3 /Colors 2",
        "/Predictor 10 /Columns 3 /BitsPerComponent 16", "/Predictor 11 /Columns 12 /BitsPerComponent 4",
        "/Predictor 2 /Columns 5", "/Predictor 2 /Columns 4 /Colors 3",
        "/Predictor 2 /Columns 5 /Colors 3 /BitsPerComponent 4", "/Predictor 2 /Columns 21 /BitsPerComponent 1",
        "/Predictor 2 /Columns 3 /BitsPerComponent 16"}) {
    const std::string entries = "/Filter /FlateDecode /DecodeParms << " + parameters + " >>";
    const std::string path =
        folder.Write("a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>",
                                         test::Stream(host::Deflate(rows), entries)}));
    EXPECT_EQ(QPD_Document::Open(path, "")->Object(3)->Stream()->Decoded(),
              test::Output("qpdf --show-object=3 --filtered-stream-data " + path))
        << parameters;
  }
}

// The trailer loses its /Size or gets an /ID that is no array or holds no strings. The saved file
// must satisfy qpdf all the same.
TEST(Damage, OfTheTrailerIsNotSaved) {
  const test::TemporaryFolder folder;
  const std::string file = test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                                      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 9 9] /Resources << >> >>"});
  for (const char* damage : {"/Lost", "/ID 7 /Size", "/ID [7] /Size"}) {
    const std::string path = folder.Write("a.pdf", std::string(file).replace(file.find("/Size"), 5, damage));
    const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    document->Info(true);
    ASSERT_TRUE(document->Save(path)) << damage;
    // Starts at a value that does not pass, so success has to be reported by the call.
    int status = -1;
    const std::string complaints = test::Output("qpdf --check " + path, &status);
    EXPECT_EQ(status, 0) << complaints;
  }
}

}  // namespace
