// Documents from file to file: opening, pages, saving. What was saved is read with qpdf's own program.
#include "platform/host/pdf/document.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <functional>

#include "platform/host/pdf/page_tree_repair.h"
#include "platform/interface/document_writer.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/permissions.h"
#include "platform/interface/value_records.h"
#include "platform/interface/xml.h"
#include "platform/text/paths.h"
#include "tests/support/files.h"
#include "tests/support/host_strings.h"

namespace {

using namespace std::string_literals;
using test::Wide;

// test::Pdf numbers the objects from 1 in the order given, so this string has to come first and
// the page tree second, which makes them objects 1 and 2.
const std::string kCatalog = "<< /Type /Catalog /Pages 2 0 R >>";

// The helpers share path_: Open sets it, while Qpdf and ExpectSound look at whatever file it names
// at that moment. A test that saves to another place has to point path_ there before it calls
// them.
class Documents : public testing::Test {
 protected:
  // Each call writes a.pdf anew, so a second Open in one test replaces the file beneath the first
  // document. The result is null when the file is refused, hence the ASSERT_TRUE that follows in
  // most tests.
  std::unique_ptr<QPD_Document> Open(const std::string& content, const std::string& password = "") {
    path_ = folder_.Write("a.pdf", content);
    return QPD_Document::Open(path_, password);
  }
  std::string Qpdf(const std::string& arguments) { return test::Output("qpdf " + arguments + " " + path_); }
  // qpdf --check ends with 0 only if it has neither errors nor warnings, so a file that qpdf
  // merely had to repair fails here too. No password is passed, so a file that needs one has to be
  // checked by another command.
  void ExpectSound() {
    int status = -1;
    const std::string report = test::Output("qpdf --check " + path_, &status);
    EXPECT_EQ(status, 0) << report;
  }

  test::TemporaryFolder folder_;
  std::string path_;
};

/// The widths of the pages in their order, which tell them apart.
std::string Widths(QPD_Document& document) {
  std::string widths;
  for (int i = 0; i < document.PageCount(); ++i) {
    // PageEntry also finds a box that the page inherits. In a box [0 0 612 9] the element at index
    // 2 is the width, 612; a page without a box counts as 0 instead of ending the test in a crash.
    QPD_Object* box = document.PageEntry(document.Page(i), "MediaBox");
    widths += std::to_string(box && box->Array() ? box->Array()->Value(2)->Integer() : 0) + " ";
    // Going from index to page and back has to end at the same index, so every use of Widths also
    // checks the lookup by object number.
    EXPECT_EQ(document.PageIndex(document.Page(i)->number), i);
  }
  return widths;
}

// The parent is always object 2, whichever node lists the page. Page(4) gives the box [0 0 4 9];
// only the width matters to the tests.
std::string Page(int width) {
  return "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 " + std::to_string(width) + " 9] >>";
}

// Compares what qpdf reports about the file before and after a save, with the one entry that was
// added cut out. Whatever else differs was rewritten without need.
TEST_F(Documents, WriteOnlyWhatWasChanged) {
  // The values would show a detour through parsed numbers or C strings: 0.50 would lose its last
  // zero, 595.303937007874 has more digits than a float keeps, 1234567890123456789 does not fit 32
  // bits, and the string has a zero byte in its middle.
  const std::string content = test::Pdf({kCatalog, "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
                                         "<< /Type /Page /Parent 2 0 R /MediaBox [0 0.50 612.0 595.303937007874] /Big "
                                         "1234567890123456789 /Contents 4 0 R /Old (a\\000b) >>",
                                         test::Stream("0 0 m")});
  const std::unique_ptr<QPD_Document> document = Open(content);
  ASSERT_TRUE(document);
  EXPECT_FALSE(document->IsChanged());
  // With inline stream data the report includes the contents of the streams, so a change there
  // would show as well.
  const std::string before = Qpdf("--json --json-key=qpdf --json-stream-data=inline");

  document->Page(0)->Set("New", host::NewNumber(0.1f));
  EXPECT_TRUE(document->IsChanged());
  ASSERT_TRUE(document->Save(path_));
  EXPECT_FALSE(document->IsChanged());
  ExpectSound();
  std::string after = Qpdf("--json --json-key=qpdf --json-stream-data=inline");
  // qpdf puts each entry on a line of its own in the order of the keys. /New comes before /Old,
  // hence the comma in the text searched for.
  const size_t added = after.find("\"/New\": 0.1,");
  ASSERT_NE(added, after.npos) << after;
  // Removes exactly one line: from the line break before the entry up to, but without, the one
  // behind it.
  after.erase(after.rfind('\n', added), after.find('\n', added) - after.rfind('\n', added));
  // The writer adds an identifier to a file without one.
  EXPECT_EQ(after.substr(0, after.find("\"trailer\"")), before.substr(0, before.find("\"trailer\"")));
  EXPECT_EQ(Qpdf("--show-object=4 --raw-stream-data"), "0 0 m");
  EXPECT_NE(test::Read(path_).find("0 0 m\nendstream"), std::string::npos) << "archives ask for a line of its own";

  // The document goes on after it was saved.
  document->Page(0)->Remove("New");
  // A stream that was not touched kept its plain bytes in the save above. This one is replaced,
  // and 1000 equal bytes make compression worth its while, so /FlateDecode is expected below.
  document->Page(0)->GetStream("Contents")->SetData(std::string(1000, ' ') + "1 1 m");
  ASSERT_TRUE(document->Save(path_));
  ExpectSound();
  EXPECT_EQ(Qpdf("--show-object=4 --filtered-stream-data"), std::string(1000, ' ') + "1 1 m");
  EXPECT_NE(Qpdf("--show-object=4").find("/FlateDecode"), std::string::npos);
  // 1000 spaces and the five characters of "1 1 m". The document in memory has to give the plain
  // data although the file now holds them compressed.
  EXPECT_EQ(document->Page(0)->GetStream("Contents")->Decoded().size(), 1005u);
}

// PDF has no notation with exponents, so 1e-7 has to be written out as 0.0000001. 1e300 is beyond
// the range of a float and comes out as the largest float, with all its digits. A whole number
// such as -3.0 loses its point.
TEST_F(Documents, SpellNumbersAsEveryReaderKnowsThem) {
  const std::unique_ptr<QPD_Document> document = Open(test::Pdf({kCatalog, "<< /Kids [] /Count 0 >>"}));
  QPD_Array* numbers = host::NewArray();
  for (double number : {-3.0, 0.25, 1e-7, 1e300}) numbers->Add(host::NewNumber(number));
  document->Catalog()->Set("Numbers", numbers);
  ASSERT_TRUE(document->Save(path_));
  const std::string written = Qpdf("--show-object=1");
  EXPECT_NE(written.find("[ -3 0.25 0.0000001 340282346638528859811704183484516925440.0 ]"), written.npos) << written;
}

// One of two equal values is stored directly in the catalog, the other becomes an object of its
// own. The direct one has to be written in place, not as a reference to its equal.
TEST_F(Documents, KeepEqualValuesApart) {
  const auto document = Open(test::Pdf({kCatalog, "<< /Kids [] /Count 0 >>"}));
  const auto add = [&](const std::string& key, auto make) {
    // make runs twice, so the two values are separate objects that are merely equal. Using one
    // object for both would test something else.
    document->Catalog()->Set(key + "Here", make());
    QPD_Object* own = make();
    document->Add(own);
    document->Catalog()->Set(key + "Own", own);
  };
  add("Name", [] { return host::NewName("Same"); });
  add("Array", [] {
    QPD_Array* array = host::NewArray();
    array->Add(host::NewInteger(7));
    return array;
  });
  ASSERT_TRUE(document->Save(path_));
  const std::string written = Qpdf("--show-object=1");
  for (const char* entry : {"/NameHere /Same", "/ArrayHere [ 7 ]"})
    EXPECT_NE(written.find(entry), written.npos) << written;
}

// A proper identifier is an array of two strings. The entries try a lone string, an empty array
// and an array of numbers; each has to give way to an array that starts with a hexadecimal string.
TEST_F(Documents, ReplaceAnIdentifierThatIsNone) {
  for (const char* entry : {"/ID (one)", "/ID []", "/ID [1 2]"}) {
    const auto document = Open(test::Pdf({kCatalog, "<< /Type /Pages /Kids [3 0 R] /Count 1 >>", Page(9)}, entry));
    ASSERT_TRUE(document->Save(path_)) << entry;
    ExpectSound();
    EXPECT_NE(test::Read(path_).find("/ID [<"), std::string::npos) << entry;
  }
}

// In a PDF name #23 stands for the number sign, so /A#2341 is the name A#41. Written without the
// escape it would become /A#41, which reads as AA, because 41 is the code of the letter A. The
// names stand as keys, as values, in arrays, as an object alone and in the dictionary of a stream,
// since each place could go wrong by itself.
TEST_F(Documents, KeepNumberSignsInNames) {
  const auto document =
      Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /Edited#2341 /A#2341 /Other 4 0 R >>",
                      "<< /Type /Pages /Kids [3 0 R] /Count 1 >>", Page(9), "<< /Fm#2341 [/#23Accepted 5 0 R 6 0 R] >>",
                      "/Alone#2341", test::Stream("", "/In /Stream#2341")}));
  // This name comes from memory as plain text, so both its number sign and its space have to be
  // escaped on writing: /C#23#20code.
  PDFDictionarySetName(document->Catalog(), "Typed", "C# code");
  // The same document is saved twice, which shows that writing the escapes does not alter the
  // names held in memory. A second round of escaping would give #2323.
  for (int round = 0; round < 2; ++round) {
    // path_ moves to the copy within the call, so that ExpectSound checks the copy and not the
    // source.
    ASSERT_TRUE(document->SaveCopy(path_ = folder_.Path("copy.pdf")));
    ExpectSound();
    const std::string saved = test::Read(path_);
    for (const char* name :
         {"/Edited#2341 /A#2341", "/Fm#2341 [ /#23Accepted", "/Alone#2341", "/Stream#2341", "/C#23#20code"})
      EXPECT_NE(saved.find(name), saved.npos) << name;
  }
}

// The file has a user password with a letter beyond ASCII, an owner password, and modifying
// forbidden to the user. A save under the user password has to keep both passwords, the rights,
// and the mode of the file.
TEST_F(Documents, KeepRightsEncryptionAndVersion) {
  const std::string plain = folder_.Write("plain.pdf", test::Pdf({kCatalog, "<< /Type /Pages /Kids [] /Count 0 >>"}));
  path_ = folder_.Path("a.pdf");
  // The mode 640 is set by hand so that a save which creates a new file with the usual mode would
  // be noticed.
  test::Output("qpdf --min-version=1.6 --encrypt \"b\xC3\xBCrger\" owner 256 --modify=none -- " + plain + " " + path_ +
               " && chmod 640 " + path_);
  host::OpenFailure failure;
  std::string message;
  EXPECT_FALSE(QPD_Document::Open(path_, "wrong", &failure, &message));
  EXPECT_EQ(failure, host::OpenFailure::kPassword);
  EXPECT_EQ(message, path_ + " needs another password");

  std::unique_ptr<QPD_Document> document = QPD_Document::Open(path_, "owner");
  ASSERT_TRUE(document);
  // The owner may do everything, whatever the file forbids. The same bit has to be missing when
  // the user's password opens the file, as the next lines check.
  EXPECT_TRUE(document->Permissions() & kPermissionModify);
  document = QPD_Document::Open(path_, "b\xC3\xBCrger");
  ASSERT_TRUE(document);
  EXPECT_FALSE(document->Permissions() & kPermissionModify);
  EXPECT_TRUE(document->Trailer()->Has("Encrypt"));
  // A new string in an encrypted file has to be encrypted with the file's own key. The last line
  // of the test opens the file again and reads the text back to prove it.
  document->Catalog()->Set("Lang", host::NewText(u"\u65E5"));
  ASSERT_TRUE(document->Save(path_));

  EXPECT_EQ(test::Output("stat -c %a " + path_), "640\n");
  // ExpectSound would fail here because it gives no password. The report also lists the rights
  // stored in the file, so it shows that --modify=none outlived the save.
  const std::string report = test::Output("qpdf --check --password=owner " + path_);
  EXPECT_NE(report.find("User password"), std::string::npos) << report;
  EXPECT_NE(report.find("modify annotations: not allowed"), std::string::npos) << report;
  EXPECT_NE(report.find("No syntax or stream encoding errors"), std::string::npos) << report;
  EXPECT_EQ(QPD_Document::Open(path_, "b\xC3\xBCrger")->Catalog()->GetText("Lang"), u"\u65E5");
}

TEST_F(Documents, AreNotSavedWhenTheirAttachmentsAloneAreEncrypted) {
  const std::string plain = folder_.Write("plain.pdf", test::Pdf({kCatalog, "<< /Type /Pages /Kids [] /Count 0 >>"}));
  path_ = folder_.Path("a.pdf");
  test::Output("qpdf --encrypt '' owner 128 --use-aes=y -- " + plain + " " + path_);
  std::string file = test::Read(path_);
  // Every object but an attachment is as it would be without encryption, and there is none.
  const std::string both = "/StmF /StdCF /StrF /StdCF";
  ASSERT_NE(file.find(both), file.npos);
  // Both texts are 25 bytes long, the second one thanks to its trailing spaces. The offsets in the
  // cross-reference table therefore stay right and the file can still be opened.
  file.replace(file.find(both), both.size(), "/EFF /StdCF /Lock true   ");
  const std::unique_ptr<QPD_Document> document = Open(file);
  ASSERT_TRUE(document);
  document->Catalog()->Set("Lang", host::NewText(u"en"));
  std::string message;
  EXPECT_FALSE(document->Save(path_, &message));
  EXPECT_NE(message.find("attachments are encrypted"), message.npos) << message;
  // A refused save must leave the file as it was, byte for byte.
  EXPECT_EQ(test::Read(path_), file);
}

TEST_F(Documents, KeepTheirMetadataInTheClear) {
  const std::string plain = folder_.Write(
      "plain.pdf",
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R /Metadata 3 0 R >>", "<< /Type /Pages /Kids [4 0 R] /Count 1 >>",
                 test::Stream("<x>before</x>", "/Type /Metadata /Subtype /XML"), Page(2)}));
  path_ = folder_.Path("a.pdf");
  test::Output("qpdf --encrypt '' owner 128 --use-aes=y --cleartext-metadata -- " + plain + " " + path_);
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path_, "");
  ASSERT_TRUE(document);
  // The first round writes back the data that the file has already; the second writes new data
  // over the file that the first one saved. Both have to end up in a form that pdfinfo can read.
  for (const std::string text : {"<x>before</x>", "<x>after</x>"}) {
    document->Catalog()->GetStream("Metadata")->SetData(text);
    ASSERT_TRUE(document->Save(path_));
    EXPECT_NE(test::Output("pdfinfo -meta " + path_).find(text), std::string::npos);
    // Reading after the save shows that the document still finds the right, unencrypted data once
    // its file has been replaced.
    EXPECT_EQ(document->Catalog()->GetStream("Metadata")->Decoded(), text);
  }
}

// Each refusal has to give the right reason and a message that starts with the path and fits on
// one line.
TEST_F(Documents, AreRefusedWithOneLine) {
  const std::pair<std::string, host::OpenFailure> cases[] = {
      {folder_.Write("text.pdf", "A letter, not a document."), host::OpenFailure::kNotPdf},
      {folder_.Write("empty.pdf", ""), host::OpenFailure::kNotPdf},
      {folder_.Path("missing.pdf"), host::OpenFailure::kNotFound},
      {folder_.Path(""), host::OpenFailure::kNotFound},
      {folder_.Path("pipe.pdf"), host::OpenFailure::kNotFound},
  };
  // The pipe is made only here because the table above needs no more than its path. Opening a pipe
  // that nobody writes to would block, so a host that simply opened it would hang in this test.
  ASSERT_EQ(test::Output("mkfifo " + folder_.Path("pipe.pdf")), "");
  for (const auto& [path, reason] : cases) {
    // Starting from kNone shows whether Open really sets a reason.
    host::OpenFailure failure = host::OpenFailure::kNone;
    std::string message;
    EXPECT_FALSE(QPD_Document::Open(path, "", &failure, &message));
    EXPECT_EQ(failure, reason);
    EXPECT_TRUE(message.starts_with(path) && message.find('\n') == message.npos) << message;
  }
}

TEST_F(Documents, LeaveTheTargetAloneWhenSavingFails) {
  const std::unique_ptr<QPD_Document> document =
      Open(test::Pdf({kCatalog, "<< /Type /Pages /Kids [3 0 R] /Count 1 >>", Page(9)}));
  // Without a root in the trailer there is no catalog, and a document without one cannot be saved.
  // This makes the save fail on purpose.
  document->Trailer()->Remove("Root");
  EXPECT_FALSE(document->Catalog());
  const std::string target = folder_.Write("target.pdf", "something dear");
  std::string message;
  EXPECT_FALSE(document->Save(target, &message));
  EXPECT_NE(message, "");
  EXPECT_EQ(test::Read(target), "something dear");
  EXPECT_FALSE(document->Save(folder_.Path("new/"), &message));
  // The list proves that neither attempt left a temporary file or a new folder behind; a.pdf comes
  // from Open.
  EXPECT_EQ(test::Output("ls " + folder_.Path("")), "a.pdf\ntarget.pdf\n");
}

TEST_F(Documents, AreNotSavedOnceTheirFileWasOverwritten) {
  const std::string content = test::Pdf({kCatalog, "<< /Type /Pages /Kids [] /Count 0 >>"});
  // Renaming puts another file under the name without touching the bytes of the old one, which
  // last as long as somebody holds that file open. Writing into a.pdf, the first case below,
  // destroys them.
  const auto replace = [&](QPD_Document&) {
    std::filesystem::rename(folder_.Write("b.pdf", "another program's work"), path_);
  };
  // After a save the file under path_ is the document's own work, so the change that follows has
  // to be noticed against the saved file and not against the one first opened.
  const auto saveAndReplace = [&](QPD_Document& document) {
    EXPECT_TRUE(document.Save(path_));
    replace(document);
  };
  // Here the document was last saved to d.pdf. A save to a.pdf must still be refused, since that
  // file is now another program's.
  const auto saveElsewhereAndReplace = [&](QPD_Document& document) {
    EXPECT_TRUE(document.Save(folder_.Path("d.pdf")));
    replace(document);
  };
  const struct {
    std::function<void(QPD_Document&)> before;
    // Tells whether the document can still be saved under another name. It cannot when its source
    // was overwritten in place, because objects not read so far would be lost; it can in the cases
    // where the file was only replaced.
    bool hasAnotherWay;
  } cases[] = {
      {[&](QPD_Document&) { folder_.Write("a.pdf", "another program's work"); }, false},
      {replace, true},
      {saveAndReplace, true},
      {saveElsewhereAndReplace, true},
  };
  for (const auto& [before, hasAnotherWay] : cases) {
    // Open restores a.pdf with the original content, so no round depends on what the one before
    // left there.
    const std::unique_ptr<QPD_Document> document = Open(content);
    before(*document);
    std::string message;
    EXPECT_FALSE(document->Save(path_, &message));
    EXPECT_EQ(test::Read(path_), "another program's work");
    EXPECT_NE(message.find("another program has changed"), message.npos) << message;
    EXPECT_EQ(document->Save(folder_.Path("c.pdf")), hasAnotherWay);
  }
}

// The file has objects 1 to 3, and its two Stray entries name 4 and 5, which do not exist and so
// count as null. Add gives out just these numbers. In the saved file the Stray entries must still
// lead to nothing, while First and Second lead to the new objects.
TEST_F(Documents, GiveNewObjectsNumbersThatNothingNames) {
  // Two references lead to objects that a file with so many objects could get next.
  const std::unique_ptr<QPD_Document> document =
      Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /Stray 4 0 R /Next 3 0 R >>",
                      "<< /Type /Pages /Kids [] /Count 0 >>", "<< /Stray 5 0 R >>"}));
  QPD_Dictionary* first = host::NewDictionary();
  QPD_Stream* second = host::NewStream("data");
  EXPECT_EQ(document->Add(first), 4u);
  EXPECT_EQ(document->Add(second), 5u);
  document->Catalog()->Set("First", first);
  document->Catalog()->Set("Second", second);
  ASSERT_TRUE(document->Save(path_));
  ExpectSound();
  const std::unique_ptr<QPD_Document> saved = QPD_Document::Open(path_, "");
  EXPECT_FALSE(saved->Catalog()->Value("Stray"));
  EXPECT_FALSE(saved->Catalog()->GetDictionary("Next")->Value("Stray"));
  EXPECT_TRUE(saved->Catalog()->GetDictionary("First"));
  EXPECT_EQ(saved->Catalog()->GetStream("Second")->Decoded(), "data");
}

// A copy made through the plug-in interface is not the document's own file: the document keeps its
// path, and its changes still count as unsaved.
TEST_F(Documents, SaveCopiesWithoutChangingSides) {
  const std::unique_ptr<QPD_Document> document = Open(test::Pdf({kCatalog, "<< /Type /Pages /Kids [] /Count 0 >>"}));
  document->Catalog()->Set("Lang", host::NewText(u"en"));
  QPD_DocWriter* writer = DocWriterNew(document.get());
  DocWriterPrepare(writer);
  // The interface takes Windows paths in UTF-16, so the path of the test folder has to be
  // converted first.
  EXPECT_TRUE(DocWriterSave(writer, text::WindowsPath(folder_.Path("copy.pdf")).c_str(), 0));
  EXPECT_FALSE(DocWriterSave(writer, u"C:\\copy.pdf", 0));
  DocWriterDestroy(writer);
  EXPECT_TRUE(document->IsChanged());
  EXPECT_EQ(document->Path(), path_);
  EXPECT_EQ(QPD_Document::Open(folder_.Path("copy.pdf"), "")->Catalog()->GetText("Lang"), u"en");
}

TEST_F(Documents, TellTheirPartsBeforeSaving) {
  struct Part : host::DocumentPart {
    explicit Part(QPD_Document* document) : document(document) {}
    // Runs before anything is written, so the entry it sets is part of the same save. The count in
    // the file tells how often it ran.
    void BeforeSave() override { document->Catalog()->Set("Saves", host::NewInteger(++saves)); }
    QPD_Document* document;
    int saves = 0;
  };
  const std::unique_ptr<QPD_Document> document = Open(test::Pdf({kCatalog, "<< /Type /Pages /Kids [] /Count 0 >>"}));
  // The first call creates the part from the document's pointer, later ones return the same
  // object. Without this line the document would have no part to tell about the save.
  EXPECT_EQ(&document->Part<Part>(), &document->Part<Part>());
  ASSERT_TRUE(document->Save(path_));
  EXPECT_EQ(QPD_Document::Open(path_, "")->Catalog()->GetInteger("Saves"), 1);
}

// Damaged page trees have to yield their pages without endless recursion and without being changed
// by the reading. After mending, another program has to find the same pages.
TEST_F(Documents, ListPagesOfAnyTree) {
  const struct {
    // The first string becomes object 2, the root of the tree. In the first case its kids are page
    // 3, a node written in place and page 5. Object 4 takes the width 7 from that node, which
    // gives "1 7 3 ". In the second case object 3 is reached from the root and again from node 4,
    // so it is listed twice.
    std::vector<std::string> objects;  // behind the catalog
    std::string widths;
  } cases[] = {
      {{"<< /Kids [3 0 R << /Kids [4 0 R] /MediaBox [0 0 7 9] >> 5 0 R] >>", Page(1), "<< /Type /Page >>", Page(3)},
       "1 7 3 "},
      // Nodes that hold themselves or the catalog, and what is no page.
      {{"<< /Kids [3 0 R 2 0 R 1 0 R 4 0 R null 9 0 R (page)] /Count -5 >>", Page(1),
        "<< /Kids [2 0 R 4 0 R 3 0 R] >>"},
       "1 1 "},
      {{"<< /Kids 7 /Type /Pages /Count 3 >>"}, ""},
      {{"[3 0 R]", Page(1)}, ""},
      {{"<< /Kids [3 0 R 4 0 R] >>", "<< /Length 0 /MediaBox [0 0 5 9] >>\nstream\n\nendstream", Page(1)}, "1 "},
      // A page written into its node.
      {{"<< /Kids [<< /Type /Page /MediaBox [0 0 4 4] >>] >>"}, "4 "},
  };
  for (const auto& [objects, widths] : cases) {
    std::vector<std::string> all = objects;
    all.insert(all.begin(), kCatalog);
    // Some versions of qpdf refuse a file whose page tree is none.
    const std::unique_ptr<QPD_Document> document = Open(test::Pdf(all));
    std::string found;
    // A page that occurs twice has one number but two indexes, so this loop cannot use Widths,
    // which demands the same index back. Any index that is not negative will do.
    for (int i = 0; document && i < document->PageCount(); ++i) {
      QPD_Object* box = document->PageEntry(document->Page(i), "MediaBox");
      found += std::to_string(box->Array()->Value(2)->Integer()) + " ";
      EXPECT_GE(document->PageIndex(document->Page(i)->number), 0);
    }
    EXPECT_EQ(found, widths);
    EXPECT_FALSE(document && document->IsChanged());

    // Without pages there is nothing to compare, and the document may be null here.
    if (widths.empty()) continue;
    host::MendPageTree(*document);
    ASSERT_TRUE(document->Save(path_));
    // pdfinfo prints a line such as "Page 1 size: 1 x 9 pts" for each page up to the ninth. sed
    // keeps the width and tr joins the lines with spaces, which is the form of the expected text.
    EXPECT_EQ(test::Output("pdfinfo -l 9 " + path_ +
                           R"( 2>&1 | sed -n 's/^Page.* size: *\([0-9]*\) x.*/\1/p' | tr '\n' ' ')"),
              widths);
  }
}

// The pages start as 1 2 3 4 by width. Objects 6 and 7 lie in the inner node 4 and take its
// rotation, object 6 its box as well, so a move out of that node has to carry these entries along.
TEST_F(Documents, MovePagesWithWhatTheyInherit) {
  const std::unique_ptr<QPD_Document> document = Open(
      test::Pdf({kCatalog, "<< /Type /Pages /Kids [3 0 R 4 0 R 5 0 R] /Count 4 >>", Page(1),
                 "<< /Type /Pages /Parent 2 0 R /Rotate 90 /MediaBox [0 0 2 9] /Kids [6 0 R 7 0 R] /Count 2 >>",
                 Page(4), "<< /Type /Page /Parent 4 0 R >>", "<< /Type /Page /Parent 4 0 R /MediaBox [0 0 3 9] >>"}));
  // Each move starts from the order that the one before left. The destination counts in the list
  // before anything is taken out: with 4 1 3 2, moving pages 0 and 1 to 2 changes nothing. An
  // index without a page, such as 9, is skipped.
  const struct {
    int destination;
    std::vector<int> pages;
    std::string widths;
  } moves[] = {{0, {1, 3}, "2 4 1 3 "},
               {4, {0}, "4 1 3 2 "},
               {2, {0, 1}, "4 1 3 2 "},
               {1, {2, 9}, "4 3 1 2 "},
               {3, {0, 1}, "1 4 3 2 "}};
  for (const auto& [destination, pages, widths] : moves) {
    document->MovePages(destination, pages);
    EXPECT_EQ(Widths(*document), widths);
  }
  // The page of width 2 is now last and still has the rotation of its former node. The page of
  // width 1, now first, must not have picked it up; a missing entry and 0 mean the same.
  EXPECT_EQ(document->PageEntry(document->Page(3), "Rotate")->Integer(), 90);
  EXPECT_EQ(document->PageEntry(document->Page(0), "Rotate")
                ? document->PageEntry(document->Page(0), "Rotate")->Integer()
                : 0,
            0);

  // The pointer stays good after the page is removed, so the same page can be put back after a
  // save that went without it.
  QPD_Dictionary* removed = document->Page(0);
  document->RemovePage(0);
  EXPECT_EQ(document->PageIndex(removed->number), -1);
  ASSERT_TRUE(document->Save(path_));
  EXPECT_EQ(Qpdf("--show-npages"), "3\n");
  // An index beyond the end appends the page.
  document->InsertPage(99, removed);
  EXPECT_EQ(Widths(*document), "4 3 2 1 ");
  ASSERT_TRUE(document->Save(path_));
  ExpectSound();
  EXPECT_EQ(Widths(*QPD_Document::Open(path_, "")), "4 3 2 1 ");

  // A document made from nothing has to take its first page too. It is saved over the same path,
  // so the earlier document is not used any more.
  const std::unique_ptr<QPD_Document> blank = QPD_Document::Create();
  QPD_Dictionary* page = host::NewDictionary();
  page->Set("Type", host::NewName("Page"));
  blank->InsertPage(0, page);
  ASSERT_TRUE(blank->Save(path_));
  EXPECT_EQ(Qpdf("--show-npages"), "1\n");
}

// The list of kids is object 3 and not part of the node. Moving and removing have to follow the
// reference and change the array that it leads to.
TEST_F(Documents, MovePagesWhoseListStandsAlone) {
  const std::unique_ptr<QPD_Document> document =
      Open(test::Pdf({kCatalog, "<< /Type /Pages /Kids 3 0 R /Count 2 >>", "[4 0 R 5 0 R]", Page(1), Page(2)}));
  document->MovePages(0, {1});
  EXPECT_EQ(Widths(*document), "2 1 ");
  document->RemovePage(0);
  EXPECT_EQ(Widths(*document), "1 ");
  ASSERT_TRUE(document->Save(path_));
  EXPECT_EQ(Qpdf("--show-npages"), "1\n");
}

TEST_F(Documents, KeepInformationAndMetadataInStep) {
  // The packet holds the same facts in different forms: the title as alternatives by language, the
  // producer as an attribute. The creator with nothing but a space is there to see that white
  // space in entries survives.
  const std::string packet =
      "<x:xmpmeta xmlns:x='adobe:ns:meta/'><r:RDF xmlns:r='http://www.w3.org/1999/02/22-rdf-syntax-ns#'>"
      "<r:Description r:about='' xmlns:d='http://purl.org/dc/elements/1.1/' xmlns:pdf='http://ns.adobe.com/pdf/1.3/'"
      " pdf:Producer='old' pdf:Trapped='False'>"
      "<d:title><r:Alt><r:li xml:lang='x-default'>old</r:li><r:li xml:lang='de'>alt</r:li></r:Alt></d:title>"
      "<d:creator><r:Seq> <r:li> </r:li> </r:Seq></d:creator></r:Description></r:RDF></x:xmpmeta>";
  const std::unique_ptr<QPD_Document> document =
      Open(test::Pdf({"<< /Type /Catalog /Pages 2 0 R /Metadata 3 0 R >>", "<< /Type /Pages /Kids [] /Count 0 >>",
                      test::Stream(packet, "/Type /Metadata /Subtype /XML")}));
  QPD_Document* pdf = document.get();
  // The ampersand has to be escaped in XML but not in the information dictionary. The character
  // behind it takes two units in UTF-16 and four bytes in UTF-8, so halves converted one by one
  // would show.
  EXPECT_TRUE(PDFDocumentSetInfoText(pdf, Wide(u"Title"), Wide(u"T & \U0001F600"), 0));
  EXPECT_TRUE(PDFDocumentSetInfoText(pdf, Wide(u"Producer"), Wide(u"new"), 0));
  // The minutes of the offset go in the direction of the hours: -3 and 30 give -03:30. 2024 has a
  // 29th of February and 2023 has none, so the second date is refused.
  const LocalTimeRecord time{.year = 2024, .month = 2, .day = 29, .hour = 1, .offsetHours = -3, .offsetMinutes = 30};
  EXPECT_TRUE(PDFDocumentSetInfoDate(pdf, Wide(u"ModDate"), &time));
  const LocalTimeRecord never{.year = 2023, .month = 2, .day = 29};
  EXPECT_FALSE(PDFDocumentSetInfoDate(pdf, Wide(u"CreationDate"), &never));

  ASSERT_TRUE(document->Save(path_));
  const std::unique_ptr<QPD_Document> saved = QPD_Document::Open(path_, "");
  EXPECT_EQ(saved->Info()->GetText("Title"), u"T & \U0001F600");
  EXPECT_EQ(saved->Info()->GetBytes("ModDate"), "D:20240229010000-03'30'");
  const std::string written = saved->Catalog()->GetStream("Metadata")->Raw();
  for (const char* part : {"<r:li xml:lang=\"de\">alt</r:li>", "x-default\">T &amp; \xF0\x9F\x98\x80<", ">new<",
                           "<r:li> </r:li>", "pdf:Trapped=\"False\"", ">2024-02-29T01:00:00-03:30<"})
    EXPECT_NE(written.find(part), written.npos) << part << " in " << written;
  // Neither the old title nor the producer's attribute may remain beside the new values, or
  // readers would find two answers.
  EXPECT_EQ(written.find("old"), written.npos) << written;

  // The caller gets an element of its own and has to release it.
  QS_XMLElement* root = XMLElementFromMetadata(PDFDocumentGetMetadata(pdf));
  EXPECT_EQ(XMLElementCountChildren(root), 1);
  XMLElementRelease(root);
}

// Setting information does not by itself create a packet. Once PDFDocumentNewMetadata has made
// one, the author goes into it as a list, and the packet stands uncompressed in the file, where a
// plain search finds it.
TEST_F(Documents, GetMetadataWhenTheyHaveNone) {
  const std::unique_ptr<QPD_Document> document = Open(test::Pdf({kCatalog, "<< /Type /Pages /Kids [] /Count 0 >>"}));
  EXPECT_FALSE(PDFDocumentGetMetadata(document.get()));
  EXPECT_TRUE(PDFDocumentSetInfoText(document.get(), Wide(u"Label"), Wide(u"x"), 0));
  EXPECT_FALSE(PDFDocumentGetMetadata(document.get()));
  EXPECT_TRUE(PDFDocumentNewMetadata(document.get()));
  EXPECT_TRUE(PDFDocumentSetInfoText(document.get(), Wide(u"Author"), Wide(u"A"), 0));
  ASSERT_TRUE(document->Save(path_));
  EXPECT_NE(test::Read(path_).find("<rdf:Seq><rdf:li>A</rdf:li></rdf:Seq>"), std::string::npos);
}

}  // namespace
