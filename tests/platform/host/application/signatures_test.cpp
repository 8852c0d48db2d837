// What becomes of signatures when a document is saved.
#include <gtest/gtest.h>

#include "platform/interface/document.h"
#include "platform/interface/message_box.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

/// A file with a signature, object 5, that covers all of it. `field` and `permissions` say what it is.
std::string SignedFile(const std::string& field, const std::string& permissions, const std::string& reference = "") {
  // The objects are numbered in the order given, so the fourth is the field that /Fields names and
  // the fifth the signature that "5 0 R" names. The three marks in /ByteRange are five characters
  // wide, as room for numbers that are known once the file is laid out.
  std::string file = test::Pdf({
      "<< /Type /Catalog /Pages 2 0 R /AcroForm << /Fields [4 0 R] >> /Perms << " + permissions + " >> >>",
      "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 200 300] >>",
      "<< /T (name) /FT " + field + " >>",
      "<< /Type /Sig /Reference [ " + reference + " ] /ByteRange [0 ....1 ....2 ....3] /Contents <0123> >>",
  });
  // /ByteRange holds two pairs of offset and length that leave out the /Contents string. The first
  // range runs from 0 to `begin`, the second starts at `end` and takes the rest of the file.
  const size_t begin = file.find("<0123>");
  const size_t end = begin + 6;
  const size_t numbers[] = {begin, end, file.size() - end};
  for (int i = 0; i < 3; ++i) {
    const std::string number = std::to_string(numbers[i]);
    // Padding to five characters keeps the file's length, so the offsets measured above stay true.
    // A number of six digits would make the unsigned difference wrap, so the file must stay below
    // 100000 bytes.
    file.replace(file.find("...." + std::to_string(i + 1)), 5, std::string(5 - number.size(), ' ') + number);
  }
  return file;
}

const std::string kSigned = SignedFile("/Sig /V 5 0 R", "");

class Signatures : public testing::Test {
 protected:
  // Keeps the path for later reads. A second call in the same test writes over the same "a.pdf".
  QN_Document* Open(const std::string& file) { return editor_.Open(path_ = folder_.Write("a.pdf", file)); }
  // Edits the catalogue directly, so neither the page nor the signature's own objects are touched.
  static void Change(QN_Document* document) {
    document->Pdf()->Catalog()->Set("Count", host::NewInteger(document->Pdf()->Edits()));
  }

  test::TemporaryFolder folder_;
  std::string path_;
  // Declared last and therefore destroyed first, while the folder with its files still exists.
  test::Editor editor_{nullptr};
};

TEST_F(Signatures, HoldUntilSomebodyGivesThemUp) {
  QN_Document* document = Open(kSigned);
  const std::string copy = folder_.Path("copy.pdf");
  // An unchanged document is copied byte for byte, which keeps the signature. From here on the
  // document belongs to the copy: the later calls of Save() write there, and the file at `path_`
  // keeps its first content to the end.
  EXPECT_TRUE(document->SaveAs(copy));
  EXPECT_EQ(test::Read(copy), kSigned);

  Change(document);
  // The answer has to be queued before Save() asks. With "no" the save fails, gives its reason in
  // `message` and leaves the file alone; with "yes" it goes through.
  editor_.Expect(u"is signed", kAnswerNo);
  std::string message;
  EXPECT_FALSE(document->Save(&message));
  EXPECT_NE(message.find("keeps its signature"), message.npos) << message;
  EXPECT_EQ(test::Read(copy), kSigned);
  editor_.Expect(u"is signed", kAnswerYes);
  EXPECT_TRUE(document->Save());
  EXPECT_NE(test::Read(copy), kSigned);

  // There is nothing left to lose.
  Change(document);
  // No answer is queued for this save nor for the one after reopening, as the signature went with
  // the save before.
  EXPECT_TRUE(document->Save());
  EXPECT_FALSE(editor_.Open(copy)->modifyLocked);
  Change(editor_.Application().ActiveDocument());
  EXPECT_TRUE(editor_.Application().ActiveDocument()->Save());
  EXPECT_EQ(test::Read(path_), kSigned);
}

TEST_F(Signatures, DoNotHoldForAChangedCopy) {
  QN_Document* document = Open(kSigned);
  Change(document);
  // Saving under another name leaves the signed original in place, so one message is enough and
  // the call succeeds.
  EXPECT_TRUE(document->SaveAs(folder_.Path("copy.pdf")));
  ASSERT_EQ(editor_.messages.size(), 1u);
  EXPECT_NE(editor_.messages[0].find(u"signature"), std::u16string::npos);
  EXPECT_EQ(test::Read(path_), kSigned);
}

TEST_F(Signatures, LockWhatTheAuthorCallsFinal) {
  // `rights` becomes /P of the certifying signature, where 1 permits no changes at all and 2 still
  // permits filling in forms. So "1" locks the document and "2" does not.
  const auto certified = [](const std::string& rights) {
    return SignedFile("/Sig /V 5 0 R", "/DocMDP 5 0 R",
                      "<< /TransformMethod /DocMDP /TransformParams << /P " + rights + " >> >>");
  };
  EXPECT_TRUE(Open(certified("1"))->modifyLocked);
  EXPECT_EQ(DocumentGetRestrictionState(Open(certified("1"))), 2) << "buttons that edit are disabled";
  EXPECT_FALSE(Open(certified("2"))->modifyLocked);
  // The leading space moves all content by one byte while /ByteRange keeps its numbers. The ranges
  // then miss the edges of /Contents and end one byte before the end of the file, so the
  // certificate no longer locks.
  EXPECT_FALSE(Open(" " + certified("1"))->modifyLocked) << "another program has written it anew";
}

TEST_F(Signatures, OfAPublisherGoWithTheFirstChange) {
  // The signature hangs on /Perms alone here, since the text field has no value. An unchanged copy
  // keeps it, and a changed one is saved without a question and loses the /UR3 entry.
  const std::string file = SignedFile("/Tx", "/UR3 5 0 R");
  QN_Document* document = Open(file);
  ASSERT_TRUE(document->SaveAs(path_ = folder_.Path("copy.pdf")));
  EXPECT_EQ(test::Read(path_), file);
  Change(document);
  ASSERT_TRUE(document->Save());
  EXPECT_EQ(test::Read(path_).find("/UR3"), std::string::npos);
}

}  // namespace
