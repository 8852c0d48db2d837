// Sound objects are read past qpdf, alone or packed in a stream. They must come out as qpdf reads them.
#include <gtest/gtest.h>

#include "platform/host/pdf/document.h"
#include "tests/support/files.h"

namespace {

/// A file whose objects, but for the first, stand together in an object stream.
std::string PackedPdf(const std::vector<std::string>& objects) {
  // With n objects the object stream gets the number n + 1 and the cross-reference stream n + 2.
  // /Size, one more than the highest number, is therefore stream + 2.
  const size_t stream = objects.size() + 1;
  std::string index;
  std::string content;
  // Starts at 1 because the first object stands outside the stream. The index holds pairs of
  // object number and offset within the content: if the second object is "-12" and the third "+7",
  // it reads "2 0 3 4 ", since "-12" and its line break take four bytes. /First is the length of
  // this index.
  for (size_t i = 1; i < objects.size(); ++i) {
    index += std::to_string(i + 1) + " " + std::to_string(content.size()) + " ";
    content += objects[i] + "\n";
  }
  std::string file = "%PDF-1.7\n1 0 obj\n" + objects[0] + "\nendobj\n";
  const size_t streamStart = file.size();
  file += std::to_string(stream) + " 0 obj\n" +
          test::Stream(index + content, "/Type /ObjStm /N " + std::to_string(objects.size() - 1) + " /First " +
                                            std::to_string(index.size())) +
          "\nendobj\n";
  // One line for each object: kind, offset or stream, generation or index.
  std::string table;
  // Each line has four bytes, as /W [1 2 1] says, with the high byte of the place first. add(2,
  // 29, 0) gives 02001D00. Places have to stay below 65536 and details below 256, which is enough
  // for small test files.
  const auto add = [&](size_t kind, size_t place, size_t detail) {
    for (size_t byte : {kind, place >> 8, place & 0xFF, detail}) {
      char text[3];
      std::snprintf(text, sizeof text, "%02zX", byte);
      table += text;
    }
  };
  // The order of these calls is the order of the object numbers, beginning with the free entry for
  // object 0. The catalog lies at 9 because "%PDF-1.7" and its line break take nine bytes.
  add(0, 0, 0);
  add(1, 9, 0);
  for (size_t i = 1; i < objects.size(); ++i) add(2, stream, i - 1);
  add(1, streamStart, 0);
  // The cross-reference stream lists itself. Its offset is the size of the file so far, so nothing
  // may be appended between this line and the return.
  add(1, file.size(), 0);
  return file + std::to_string(stream + 1) + " 0 obj\n" +
         test::Stream(table + ">", "/Type /XRef /Filter /ASCIIHexDecode /W [1 2 1] /Root 1 0 R /Size " +
                                       std::to_string(stream + 2)) +
         "\nendobj\nstartxref\n" + std::to_string(file.size()) + "\n%%EOF\n";
}

// Turns a value into text so that two can be compared whole. References are described by their
// number and not followed, which keeps the recursion from running in circles. The mark "i" tells 3
// from "3.", which have the same value.
std::string Describe(QPD_Object* object) {
  if (!object) return "nothing";
  std::string text = std::to_string(object->type) + ":" + std::string(object->Bytes());
  if (object->type == kPDFNumber) text += std::to_string(object->Number()) + (object->IsInteger() ? "i" : "");
  if (object->type == kPDFReference) text += std::to_string(object->Target());
  if (object->type == kPDFArray)
    for (QPD_Object* element : static_cast<QPD_Array*>(object)->Elements())
      text.append("[").append(Describe(element)).append("]");
  if (object->type == kPDFDictionary)
    for (const auto& [key, value] : static_cast<QPD_Dictionary*>(object)->Entries())
      text.append("/").append(key).append("=").append(Describe(value));
  return text;
}

TEST(ObjectText, IsReadAsQpdfReadsIt) {
  // The list goes through the corners of the syntax. In the string with escapes, \101 is the
  // letter A, \12 a line feed, and a backslash at the end of a line joins the lines. Two numbers
  // belong to a reference only if R follows, so "[1 0 2 0 R" holds the numbers 1 and 0 and a
  // reference to object 2.
  const std::vector<std::string> objects = {"<< /Type /Catalog /Pages << >> >>",
                                            "-12",
                                            "+7",
                                            "2.50",
                                            ".5",
                                            "-.5",
                                            "3.",
                                            "1234567890123456789",
                                            "1.23456789012345678901234567890",
                                            "(a(b)\\)\\101\\12\\\nc\\q)",
                                            "(line\r\nend)",
                                            "<48 656C6>",
                                            "<4z>",
                                            "/Name",
                                            "/A#20B",
                                            "/A#zz",
                                            "/A#0",
                                            "/",
                                            "true",
                                            "null",
                                            "[1 0 2 0 R 99 0 R 1 0 0 R]",
                                            "[ ]",
                                            "<< /B 1 /A [/C] >>",
                                            "<< /K 1 /K 2 >>",
                                            "<< /A null >>",
                                            "[1 % remark ]\n 2]",
                                            "[1 0 R/A(x)<</B[2 0 R]>>]",
                                            "word"};
  const test::TemporaryFolder folder;
  // A remark behind the value leaves the object to qpdf.
  std::vector<std::string> remarked = objects;
  for (std::string& object : remarked) object += " % remark";
  const auto byQpdf = QPD_Document::Open(folder.Write("remarked.pdf", test::Pdf(remarked)), "");
  const auto plain = QPD_Document::Open(folder.Write("plain.pdf", test::Pdf(objects)), "");
  const auto packed = QPD_Document::Open(folder.Write("packed.pdf", PackedPdf(objects)), "");
  ASSERT_TRUE(byQpdf && plain && packed);
  // Object 1 is the catalog, which stands outside the object stream in each file. The numbers
  // start at 1 but the vector at 0, hence number - 1 in the messages.
  for (uint32_t number = 2; number <= objects.size(); ++number) {
    const std::string expected = Describe(byQpdf->Object(number));
    EXPECT_EQ(Describe(plain->Object(number)), expected) << objects[number - 1];
    EXPECT_EQ(Describe(packed->Object(number)), expected) << objects[number - 1];
  }
}

// Object 3 has a bracket that closes nothing and shares its stream with sound objects. Object 4
// behind it has to be read all the same.
TEST(ObjectText, LosesOnlyWhatIsBroken) {
  const test::TemporaryFolder folder;
  const std::string path =
      folder.Write("a.pdf", PackedPdf({"<< /Type /Catalog /Pages 2 0 R /Broken 3 0 R /Whole 4 0 R >>",
                                       "<< /Type /Pages /Kids [] /Count 0 >>", "<< /A ] >>", "<< /B (kept) >>"}));
  // The second round opens the file that the first one saved, so the sound neighbour has to
  // survive both the reading and the writing.
  for (int round = 0; round < 2; ++round) {
    const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    ASSERT_TRUE(document);
    QPD_Dictionary* whole = document->Catalog()->GetDictionary("Whole");
    ASSERT_TRUE(whole) << "round " << round;
    EXPECT_EQ(whole->GetBytes("B"), "kept");
    EXPECT_TRUE(document->Save(path));
  }
}

}  // namespace
