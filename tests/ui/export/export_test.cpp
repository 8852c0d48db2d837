// Export of documents from the ribbon and through Save As, to the files as others read them.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "platform/host/drawing/bitmap.h"
#include "platform/host/drawing/jpeg.h"
#include "platform/interface/application_extension.h"
#include "platform/interface/message_box.h"
#include "platform/text/paths.h"
#include "platform/text/text.h"
#include "platform/windows/desktop.h"
#include "platform/windows/file_dialog.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"
#include "tests/support/host_calls.h"
#include "tests/support/outlined_pdf.h"

namespace accessibility_plugin {
namespace {

// These two strings choose the format: SaveAs passes them on to Export, and the file name has no
// say. One test writes both formats to a file named "out", without an extension.
constexpr char kText[] = "Accessible Text (*.txt)|*.txt";
constexpr char kXml[] = "XML 1.0 (*.xml)|*.xml";

/// Two pages with the same picture. The first one has a link within a paragraph, text in a form that is painted there,
/// three buttons of a group and a password.
std::string Tagged() {
  // Builds a structure element. The type goes in unescaped, so a name with special characters has
  // to come in PDF notation, as "Normal#20#28Web#29" does for "Normal (Web)".
  const auto element = [](const std::string& type, const std::string& entries) {
    return "<< /S /" + type + " " + entries + " >>";
  };
  // Builds one button of the group in object 20. The /AS entry carries its state. The appearances
  // list On alone, so "Off" names a state without a drawing of its own.
  const auto button = [](int y, const std::string& state) {
    return "<< /Type /Annot /Subtype /Widget /Parent 20 0 R /P 3 0 R /Rect [150 " + std::to_string(y) + " 160 " +
           std::to_string(y + 10) + "] /AS /" + state + " /AP << /N << /On 9 0 R >> >> >>";
  };
  // The position in this list is the object number, starting at 1, and references are written by
  // hand. The three "null" entries keep 17 to 19 occupied so that the button group is object 20,
  // its widgets 21 to 23 and the password 24. A new object belongs in such a gap or at the end.
  // Object 26, a stream whose data does not match its filter, is used once SaysWhatCouldNotBeRead
  // points the second page to it.
  return test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 10 0 R /MarkInfo << /Marked true >>"
       " /AcroForm << /Fields [20 0 R 24 0 R] >> >>",
       "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 200 200] /Resources 5 0 R >>",
       "<< /Type /Page /Parent 2 0 R /Contents 6 0 R /Annots [21 0 R 22 0 R 23 0 R 24 0 R] >>",
       "<< /Type /Page /Parent 2 0 R /Contents 7 0 R >>",
       "<< /Font << /F << /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >> >>"
       " /XObject << /Picture 8 0 R /Group 9 0 R >> >>",
       test::Stream(
           "/Figure << /MCID 0 >> BDC q 40 0 0 20 10 150 cm /Picture Do Q EMC "
           "BT /F 10 Tf 10 120 Td /P << /MCID 1 >> BDC (See ) Tj EMC /Link << /MCID 2 >> BDC (the note) Tj EMC "
           "/P << /MCID 3 >> BDC ( below.) Tj ET q 1 0 0 1 10 100 cm /Group Do Q EMC"),
       test::Stream("/Figure << /MCID 0 >> BDC q 40 0 0 20 50 50 cm /Picture Do Q EMC "
                    "BT /F 10 Tf 10 120 Td /P << /MCID 1 >> BDC (Second page) Tj EMC ET"),
       test::Stream("\xFF\x40", "/Subtype /Image /Width 2 /Height 1 /ColorSpace /DeviceGray /BitsPerComponent 8"),
       test::Stream("BT /F 10 Tf (Inside) Tj ET",
                    "/Subtype /Form /BBox [0 0 100 20] /Resources 5 0 R /Group << /S /Transparency >>"),
       "<< /Type /StructTreeRoot /K [11 0 R 12 0 R 14 0 R 15 0 R 16 0 R] /RoleMap << /Photo /Figure >> >>",
       element("Photo", "/P 10 0 R /Alt (A \\007house\\000) /K << /Type /MCR /Pg 3 0 R /MCID 0 >>"),
       element("Normal#20#28Web#29", "/P 10 0 R /Pg 3 0 R /K [1 13 0 R 3]"),
       element("Link", "/P 12 0 R /Pg 3 0 R /K 2 /ID (Gr\\366\\337e)"),
       element("Form",
               "/P 10 0 R /Pg 3 0 R /K [<< /Type /OBJR /Obj 21 0 R >> << /Type /OBJR /Obj 22 0 R >>"
               " << /Type /OBJR /Obj 23 0 R >> << /Type /OBJR /Obj 24 0 R >>]"),
       element("Figure", "/P 10 0 R /Pg 4 0 R /K 0"),
       element("P", "/P 10 0 R /Pg 4 0 R /K 1"),
       "null",
       "null",
       "null",
       "<< /FT /Btn /Ff 32768 /T (size) /TU (Size) /V /On /Kids [21 0 R 22 0 R 23 0 R] >>",
       button(100, "Off"),
       button(80, "On"),
       button(60, "Off"),
       "<< /Type /Annot /Subtype /Widget /FT /Tx /Ff 8192 /T (code) /V (secret) /P 3 0 R /Rect [150 20 190 40] >>",
       "<< /Author (Ann) /CreationDate (D:20240229120000+02'00') >>",
       test::Stream("no deflated data", "/Filter /FlateDecode")},
      "/Info 25 0 R");
}

// A page without contents and a catalog without a structure tree. Exporting it as XML brings up
// the question about missing tags.
const std::string kUntagged = test::Pdf({
    "<< /Type /Catalog /Pages 2 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
    "<< /Type /Page /Parent 2 0 R >>",
});

// Has no tags either, but holds a line of text, so there is something to tag. Tests use it where
// the export has to make the tags itself.
const std::string kLine =
    test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
               "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F << /Type /Font"
               " /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
               test::Stream("BT /F 10 Tf 20 100 Td (A line of text.) Tj ET")});

// GoogleTest builds a new fixture for each test, so settings such as exportMode, and the files in
// the folder, do not carry over from one test to the next.
class Export : public ::testing::Test {
 protected:
  // The host takes Windows paths in UTF-16, while the tests read the results back through
  // folder_.Path. Both have to be derived from the same name to mean the same file.
  std::u16string Path(const std::string& name) const { return text::WindowsPath(folder_.Path(name)); }
  // With quiet left at true a test awaits no message. Tests that pass false announce the expected
  // messages with editor_.Expect beforehand, because the boxes come up while Export is still
  // running.
  bool SaveAs(const char* type, const std::string& name, bool quiet = true) {
    return editor_.Application().saveAsTypes.Export(type, Path(name), quiet);
  }
  /// What an XPath query finds in an exported file; fails the test when that is no well-formed XML.
  std::string Query(const std::string& name, const std::string& query) {
    // Starts at a failure value, so that a status that is not set does not count as success.
    int status = -1;
    // The query stands between double quotes in the command, so text literals inside a query have
    // to use single quotes, as in local-name()='creator'.
    std::string result = test::Output("xmllint --xpath \"" + query + "\" " + folder_.Path(name), &status);
    EXPECT_EQ(status, 0) << result;
    // Cuts the line breaks that xmllint puts at the end. If nothing else is there,
    // find_last_not_of returns npos, and npos + 1 wraps to 0, which gives an empty string.
    return result.substr(0, result.find_last_not_of('\n') + 1);
  }
  std::vector<std::string> Files() const {
    std::vector<std::string> names;
    // Looks at the top level alone and lists folders too, so an "images" folder left behind would
    // show up in a comparison.
    for (const auto& entry : std::filesystem::directory_iterator(folder_.Path("")))
      names.push_back(entry.path().filename());
    // The order in which a directory is iterated is unspecified; sorting makes the list comparable
    // with a fixed one.
    std::ranges::sort(names);
    return names;
  }

  // Declared before the editor and therefore destroyed after it, so the folder still exists while
  // the editor shuts down.
  test::TemporaryFolder folder_;
  test::Editor editor_;
};

TEST_F(Export, WritesTheStructureAsXml) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", Tagged()));
  ASSERT_TRUE(SaveAs(kXml, "a.xml"));
  // The values trace how raw entries are turned into XML. In "Normal (Web)" the blank and both
  // parentheses become underscores. Blanks at the edge of an element become no-break spaces, here
  // on both sides of the link. Control characters vanish from /Alt, and the Latin bytes of /ID
  // arrive as UTF-8. The buttons give their states, while the password adds nothing to the form.
  // The Photo element is found as Figure through the role map.
  const struct {
    const char* query;
    const char* result;
  } cases[] = {
      {"string(//Normal__Web_)", "See\u00A0the note\u00A0below. Inside"},
      {"string(//Normal__Web_/Link)", "the note"},
      {"string(//Link/@ID)", "Größe"},
      {"string(//Form)", "Off On Off"},
      {"string(//Figure[1]/@Alt)", "A house"},
      {"string(//Figure[2]/ImageData/@src)", "images\\a_img_0.jpg"},
      {"string(//*[local-name()='creator'])", "Ann"},
      {"string(//*[local-name()='CreateDate'])", "2024-02-29T12:00:00+02:00"},
      {"string(//*[local-name()='Producer'])", "PDF Editor 1.0"},
  };
  for (const auto& [query, result] : cases) EXPECT_EQ(Query("a.xml", query), result) << query;
  // A JPEG file begins with the marker FF D8, followed by the FF of the next marker.
  EXPECT_EQ(test::Read(folder_.Path("images/a_img_0.jpg")).substr(0, 3), "\xFF\xD8\xFF");
  // Both pages paint the same picture object, so the second Figure refers to the first file
  // instead of getting one of its own.
  EXPECT_FALSE(std::filesystem::exists(folder_.Path("images/a_img_1.jpg")));

  // The export has read the author from the document information by now; saving afterwards shows
  // that the entry is still intact.
  EXPECT_TRUE(document->SaveAs(folder_.Path("b.pdf")));
  const std::string properties = test::Output("pdfinfo -isodates " + folder_.Path("b.pdf"));
  EXPECT_NE(properties.find("Ann\n"), std::string::npos) << properties;
}

TEST_F(Export, PartsTheWordsOfATextInXmlAndAddsNothingToCells) {
  // The outline nests elements as Type(content). "the" and "harbour" sit in separate elements with
  // no blank between them, which is where words would run together.
  editor_.Open(folder_.Write("a.pdf", test::OutlinedPdf("P(NonStruct(the) Link(NonStruct(harbour))) "
                                                        "P(low- income) "
                                                        "Table(# TR(TD(Tea) TD(4)))")));
  ASSERT_TRUE(SaveAs(kXml, "a.xml"));
  // A no-break space parts the two words.
  EXPECT_EQ(Query("a.xml", "string(//P)"), "the\u00A0harbour");
  // The blank behind the hyphen goes, since "low-" and "income" are one word.
  EXPECT_EQ(Query("a.xml", "string(//P[2])"), "low-income");
  // Cells are told apart by their own elements, so nothing is put between "Tea" and "4".
  EXPECT_EQ(Query("a.xml", "string(//TR)"), "Tea4");
}

TEST_F(Export, WritesXmlThatCanBeReadWhateverTheDocumentHolds) {
  // Each type is a PDF name that cannot be an XML name as it stands. #DC alone is a Latin-1 byte
  // and has to be converted. #E2#80#93 is the UTF-8 form of a dash, which XML names do not permit,
  // and the three bytes become one underscore. A colon would announce a namespace prefix that
  // nobody declares. A name may not begin with a digit, so "1st" gets an underscore in front.
  const std::pair<std::string, std::string> kTypes[] = {
      {"#DCberschrift", "Überschrift"}, {"Stil#E2#80#93A", "Stil_A"}, {"aid:cell", "aid_cell"}, {"1st", "_1st"}};
  // Refers to a widget that is listed on the page but in no /AcroForm, and whose value is an
  // array. Its two strings are expected with a blank between them.
  std::string kids = "<< /S /Form /K << /Type /OBJR /Pg 3 0 R /Obj 6 0 R >> >>";
  for (const auto& [type, name] : kTypes) kids += "<< /S /" + type + " >>";
  // The metadata breaks XML in several ways at once: an attribute given twice, a reference to a
  // control character, a byte that is not UTF-8, prefixes used without a declaration, and one
  // prefix declared on a sibling only. Copied as it is, it would make the whole export unreadable
  // to xmllint.
  editor_.Open(folder_.Write(
      "a.pdf",
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R /Metadata 5 0 R >>",
                 "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                 "<< /Type /Page /Parent 2 0 R /Annots [6 0 R] >>", "<< /Type /StructTreeRoot /K [" + kids + "] >>",
                 test::Stream("<RDF xmlns='http://www.w3.org/1999/02/22-rdf-syntax-ns#' a='1' a='2'>a&#1;\xFC"
                              "<dc:title x:y=''/><p:q xmlns:p='p:'/><p:q/><own:q/></RDF>"),
                 "<< /Type /Annot /Subtype /Widget /FT /Ch /V [(in) (no form)] /Rect [0 0 9 9] >>"})));
  ASSERT_TRUE(SaveAs(kXml, "a.xml"));
  // A count of one proves two things: the name was rewritten as expected, and no two types were
  // merged under it.
  for (const auto& [type, name] : kTypes) EXPECT_EQ(Query("a.xml", "count(//" + name + ")"), "1") << type;
  EXPECT_EQ(Query("a.xml", "string(//Form)"), "in no form");
  // The metadata uses dc without declaring it, so the export has to supply the well-known
  // namespace.
  EXPECT_EQ(Query("a.xml", "namespace-uri(//*[local-name()='title'])"), "http://purl.org/dc/elements/1.1/");
  // The first p:q declares the prefix for itself alone, yet its sibling is expected in the same
  // namespace.
  EXPECT_EQ(Query("a.xml", "count(//*[namespace-uri()='p:'])"), "2");
  // Nothing tells what "own" stands for, so the prefix is made part of the name: own:q becomes
  // own_q.
  EXPECT_EQ(Query("a.xml", "count(//*[local-name()='own_q'])"), "1");
}

TEST_F(Export, ShowsOfAFigureWhatLiesOnThePage) {
  // The first figure starts at x = 50 and is almost ten billion units wide on a page of 200, so
  // its picture has to be limited to the page. The second has no marked content, and its area
  // comes from the /BBox of its layout attributes. The third shares the content stream of the
  // first, but belongs to object 6, the second page.
  editor_.Open(
      folder_.Write("a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
                                        "<< /Type /Pages /Kids [3 0 R 6 0 R] /Count 2 /MediaBox [0 0 200 200] >>",
                                        "<< /Type /Page /Parent 2 0 R /Contents 4 0 R >>",
                                        test::Stream("/Figure << /MCID 0 >> BDC 50 50 9999999999 100 re f EMC"),
                                        "<< /Type /StructTreeRoot /K [<< /S /Figure /Pg 3 0 R /K 0 >>"
                                        " << /S /Figure /Pg 3 0 R /A << /O /Layout /BBox [0 0 60 60] >> >>"
                                        " << /S /Figure /Pg 6 0 R /K 0 >>] >>",
                                        "<< /Type /Page /Parent 2 0 R /Contents 4 0 R >>"})));
  ASSERT_TRUE(SaveAs(kXml, "a.xml"));
  // The last one lies where the first one does, on another page.
  for (const char* name : {"images/a_img_0.jpg", "images/a_img_1.jpg", "images/a_img_2.jpg"})
    EXPECT_TRUE(std::filesystem::exists(folder_.Path(name))) << name;
}

TEST_F(Export, ReadsNoMoreRowsOfAPictureThanItHas) {
  // The JPEG data really holds 16 by 8 pixels. The image dictionary further down gives the same
  // width but a height far beyond the range of an integer.
  QS_Bitmap drawn;
  drawn.Create(16, 8, host::kRgb24);
  editor_.Open(folder_.Write(
      "a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
                          "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                          "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /XObject << /I 6 0 R >> >> >>",
                          test::Stream("/Figure << /MCID 0 >> BDC q 99 0 0 99 0 0 cm /I Do Q EMC"),
                          "<< /Type /StructTreeRoot /K << /S /Figure /Pg 3 0 R /K 0 >> >>",
                          test::Stream(host::WriteJpeg(drawn, true),
                                       "/Subtype /Image /ColorSpace /DeviceRGB /BitsPerComponent 8 /Width 16 "
                                       "/Height 99999999999999999999.5 /Filter /DCTDecode")})));
  ASSERT_TRUE(SaveAs(kXml, "a.xml"));
  // The picture still arrives, which needs the number of rows to be taken from the data and not
  // from /Height.
  EXPECT_TRUE(std::filesystem::exists(folder_.Path("images/a_img_0.jpg")));
}

TEST_F(Export, SaysThatPicturesCouldNotBeWritten) {
  editor_.Open(folder_.Write("a.pdf", Tagged()));
  // A plain file with this name prevents the folder for pictures from being created.
  folder_.Write("images", "a file in the way of the folder");
  // The message names the place as a Windows path, hence the drive letter.
  editor_.Expect(u"could not be written to Z:");
  // The result is false although the XML file itself is written, as the query below needs it.
  EXPECT_FALSE(SaveAs(kXml, "a.xml", false));
  // No element may refer to a picture file that does not exist.
  EXPECT_EQ(Query("a.xml", "count(//ImageData)"), "0");
}

TEST_F(Export, SaysWhatCouldNotBeRead) {
  // Replaces the first occurrence in a fresh copy. The searched text has to match Tagged exactly:
  // with npos as position, replace throws std::out_of_range, so a change to Tagged that breaks the
  // match shows up at once.
  const auto damage = [](const std::string& sound, const std::string& damaged) {
    std::string pdf = Tagged();
    return pdf.replace(pdf.find(sound), sound.size(), damaged);
  };
  // PDF knows 1, 2, 4, 8 and 16 bits per component, so 7 makes the picture unreadable while the
  // rest of the document stays sound.
  const std::string picture = damage("BitsPerComponent 8", "BitsPerComponent 7");
  // Object 26 claims to be deflated and is not. The second page loses its contents, and the first
  // page is untouched.
  const std::string text = damage("/Page /Parent 2 0 R /Contents 7 0 R", "/Page /Parent 2 0 R /Contents 26 0 R");
  const struct {
    std::string pdf;
    const char* type;
    const char16_t* message;
  } cases[] = {{picture, kXml, u"page 1 cannot be read"}, {text, kXml, u"page 2"}, {text, kText, u"page 2"}};
  // The damaged picture is tried with XML alone, the format that writes pictures. Damaged page
  // contents concern both formats.
  for (const auto& [pdf, type, message] : cases) {
    editor_.Open(folder_.Write("a.pdf", pdf));
    editor_.Expect(message);
    EXPECT_FALSE(SaveAs(type, "out", false));
    // The call reports failure, yet what could be read is in the file: "the note" comes from the
    // first page, which is sound in all three cases.
    EXPECT_NE(test::Read(folder_.Path("out")).find("the note"), std::string::npos);
  }
}

TEST_F(Export, SaysWhichPicturesAreTooBigAlsoWhenTheDocumentClosesThen) {
  // Completes a marked-content operator whose beginning, with the number, is put in front of it
  // below. Each use paints the picture over 100 by 100 units.
  const std::string paint = " >> BDC q 100 0 0 100 0 0 cm /I Do Q EMC ";
  // /UserUnit 9000 makes one unit 9000/72 = 125 inches, so 100 units are 12500 inches on each
  // side. The single Figure element owns both marked contents, 0 and 1.
  const std::string path = folder_.Write(
      "a.pdf",
      test::Pdf(
          {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
           "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
           "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /UserUnit 9000 /Resources << /XObject << /I 6 0 R >> >> >>",
           test::Stream("/Figure << /MCID 0" + paint + "/Figure << /MCID 1" + paint),
           "<< /Type /StructTreeRoot /K << /S /Figure /Pg 3 0 R /K [0 1] >> >>",
           test::Stream("x", "/Subtype /Image /Width 1 /Height 1 /ColorSpace /DeviceGray /BitsPerComponent 8")}));
  // Runs anew for every step at which the document closes, so it announces its two messages each
  // time. The result of SaveAs is not checked, since it depends on whether the document was closed
  // in between.
  const auto work = [&] {
    editor_.Expect(u"MB");
    editor_.Expect(u"MB");
    SaveAs(kXml, "a.xml", false);
  };
  editor_.CloseAtEveryStep(path, work);
  // Exports that are not quiet may have opened the finished file. Taking the calls empties the
  // record.
  windows::TakeShellCalls();
  // The element itself stays in the structure, without a reference to a picture.
  EXPECT_EQ(Query("a.xml", "count(//Figure[not(ImageData)])"), "1");
}

TEST_F(Export, WritesTheStructureAsText) {
  editor_.Open(folder_.Write("a.pdf", Tagged()));
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  // The link flows into its sentence, while "Inside" gets its own line because the form is painted
  // 20 units lower. The buttons are named by /TU, "Size", rather than by /T, "size". The password
  // field shows its kind but not its value. The figure on the second page has no /Alt and leaves
  // no line.
  EXPECT_EQ(test::Read(folder_.Path("a.txt")),
            "\xEF\xBB\xBF"
            "A house\r\nSee the note below.\r\nInside\r\n(Size) Unchecked\r\n(Size) Checked\r\n(Size) Unchecked\r\n"
            "(Text)\r\nSecond page\r\n");

  // Of the structure only the texts of pictures count then.
  editor_.Application().exportIgnoresStructure = true;
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  const std::string text = test::Read(folder_.Path("a.txt"));
  // The picture lies at y = 150 and the sentence at y = 120, so the description comes first when
  // the page is read from top to bottom.
  EXPECT_LT(text.find("A house\r\n"), text.find("See the note")) << text;
}

TEST_F(Export, SaysWhatAFieldWithATextOfItsOwnHolds) {
  // /Alt on the Form element is the text under test: it has to take the place of the field's own
  // name.
  const auto element = [](const std::string& text, int field) {
    return "<< /S /Form /P 4 0 R /Pg 3 0 R /Alt (" + text + ") /K << /Type /OBJR /Obj " + std::to_string(field) +
           " 0 R >> >>";
  };
  const auto button = [](const std::string& state) {
    return "<< /Type /Annot /Subtype /Widget /Parent 7 0 R /Rect [50 80 60 90] /AS /" + state +
           " /AP << /N << /On 10 0 R >> >> >>";
  };
  // Objects 8 and 9 are buttons of the group in object 7 and 12 is a text field; the elements 5, 6
  // and 11 point to them in this order. Object 10 is the appearance that the buttons share.
  editor_.Open(folder_.Write(
      "a.pdf",
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R /AcroForm << /Fields [7 0 R 12 0 R] >> >>",
                 "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                 "<< /Type /Page /Parent 2 0 R /Annots [8 0 R 9 0 R 12 0 R] >>",
                 "<< /Type /StructTreeRoot /K [5 0 R 6 0 R 11 0 R] >>", element("Yes", 8), element("No", 9),
                 "<< /FT /Btn /Ff 32768 /T (smokes) /V /On /Kids [8 0 R 9 0 R] >>", button("Off"), button("On"),
                 test::Stream("", "/Subtype /Form /BBox [0 0 10 10]"), element("Photo", 12),
                 "<< /Type /Annot /Subtype /Widget /FT /Tx /Ff 1048576 /T (photo) /Rect [50 50 90 60] >>"})));
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  // Without /Alt the two buttons would both be called "smokes". The last field has no value, so
  // its line ends behind the parenthesis, without a blank.
  EXPECT_EQ(test::Read(folder_.Path("a.txt")), "\xEF\xBB\xBF(Yes) Unchecked\r\n(No) Checked\r\n(Photo)\r\n");
}

TEST_F(Export, ReadsTextsThatStandBesideEachOtherApartButCellsInTheirRow) {
  // Td moves from the start of the previous piece, not from its end. The letters therefore start
  // at x = 20, 60, 100 and 107. A "C" in Helvetica at 10 points is 7.22 wide and reaches 107.22,
  // just past the start of "D".
  std::string content = "BT /F 10 Tf 20 100 Td ";
  // The last two touch.
  for (int i = 0; i < 4; ++i)
    content +=
        "/P << /MCID " + std::to_string(i) + " >> BDC (" + "ABCD"[i] + ") Tj EMC " + (i < 2 ? "40" : "7") + " 0 Td ";
  editor_.Open(folder_.Write(
      "a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
                          "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                          "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F << /Type /Font"
                          " /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                          test::Stream(content + "ET"), "<< /Type /StructTreeRoot /K [6 0 R 7 0 R 8 0 R] >>",
                          "<< /S /H1 /P 5 0 R /Pg 3 0 R /K 0 >>", "<< /S /P /P 5 0 R /Pg 3 0 R /K 1 >>",
                          "<< /S /TR /P 5 0 R /Pg 3 0 R /K [9 0 R 10 0 R] >>", "<< /S /TD /P 8 0 R /Pg 3 0 R /K 2 >>",
                          "<< /S /TD /P 8 0 R /Pg 3 0 R /K 3 >>"})));
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  // All four letters share one baseline, so position alone would make one line of them. The
  // heading and the paragraph part A from B, and the row keeps C and D together, with a blank
  // although they touch.
  EXPECT_EQ(test::Read(folder_.Path("a.txt")),
            "\xEF\xBB\xBF"
            "A\r\nB\r\nC D\r\n");
}

TEST_F(Export, ReadsPagesWithoutTags) {
  // The page is turned by 90 degrees and its media box does not start at 0. The text matrix runs
  // upwards, which reads from left to right after the turn, and a larger x means further down: the
  // lines at 60, 72 and 110 come in that order, then the field at 150.
  const std::string path = folder_.Write(
      "a.pdf",
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R /AcroForm << /Fields [7 0 R] >> >>",
                 "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [10 10 310 310] >>",
                 "<< /Type /Page /Parent 2 0 R /Rotate 90 /Contents 4 0 R /Resources << /Font << /F 5 0 R >> >>"
                 " /Annots [7 0 R] >>",
                 test::Stream("BT /F 10 Tf 0 1 -1 0 60 30 Tm [(A ker) 20 (ned line with ~) -400 (words)] TJ ET "
                              "BT /F 10 Tf 0 1 -1 0 72 30 Tm (that goes on.) Tj ET "
                              "BT /F 10 Tf 0 1 -1 0 110 30 Tm (O L D   B I R D S) Tj ET"),
                 "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding /ToUnicode 6 0 R >>",
                 test::Stream("1 begincodespacerange <00> <FF> endcodespacerange"
                              " 1 beginbfrange <20> <7D> <0020> endbfrange 1 beginbfchar <7E> <D83DDE00> endbfchar"),
                 "<< /Type /Annot /Subtype /Widget /FT /Tx /T (town) /V (Oslo) /P 3 0 R /Rect [150 30 165 130] >>"}));
  editor_.Open(path);
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  // In the TJ array 20 moves back by 0.2 points, which is mere kerning, while -400 moves on by 4
  // points, which counts as a blank. "~" is mapped to a surrogate pair and has to arrive as one
  // character. In the spaced-out title single blanks fall away and the three in a row become one.
  EXPECT_EQ(test::Read(folder_.Path("a.txt")),
            "\xEF\xBB\xBF"
            "A kerned line with \U0001F600 words\r\nthat goes on.\r\nOLD BIRDS\r\n(Text) Oslo\r\n");

  // In this mode the field gives its value without the kind in front.
  editor_.Application().exportMode = 1;
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  EXPECT_TRUE(test::Read(folder_.Path("a.txt")).ends_with("OLD BIRDS\r\nOslo\r\n"));
}

TEST_F(Export, ReadsTheMarkOfANoteApartFromANumber) {
  // The pieces differ in size and rise. "20" and "18" share both and form one number; the small
  // raised "1" and "2" are marks of notes, and the small lowered "1" is an index. The last line
  // slants, so its "7" stands higher than its "4" without being raised.
  editor_.Open(folder_.Write(
      "a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                          "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 300 300] >>",
                          "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F 5 0 R >> >> >>",
                          test::Stream("BT /F 10 Tf 30 200 Td (\\(since 20) Tj (18) Tj /F 6 Tf 4 Ts (1) Tj /F 10 Tf "
                                       "0 Ts ( or 2019.) Tj /F 6 Tf 4 Ts (2) Tj /F 10 Tf 0 Ts ( at x) Tj "
                                       "/F 6 Tf -2 Ts (1) Tj 4 Ts (2) Tj ET "
                                       "BT /F 10 Tf 0.9 0.4 -0.4 0.9 30 100 Tm (4) Tj (7) Tj ET"),
                          "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>"})));
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  // A raised digit gets a blank in front, or "2018" and the mark "1" would read as 20181. The
  // lowered one stays with its letter as "x1", and the slanted digits stay together as "47".
  EXPECT_EQ(test::Read(folder_.Path("a.txt")), "\xEF\xBB\xBF(since 2018 1 or 2019. 2 at x1 2\r\n47\r\n");
}

TEST_F(Export, ReadsAnAnswerBehindItsQuestion) {
  // The widgets are written straight into the /Annots array and belong to no /AcroForm, so they
  // have to be found through the page.
  const auto field = [](const std::string& value, const std::string& box) {
    return "<< /Type /Annot /Subtype /Widget /FT /Tx /V (" + value + ") /Rect [" + box + "] >> ";
  };
  editor_.Open(folder_.Write(
      "a.pdf",
      test::Pdf({"<< /Type /Catalog /Pages 2 0 R >>",
                 "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 300 300] >>",
                 "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F << /Type /Font /Subtype /Type1"
                 " /BaseFont /Helvetica >> >> >> /Annots [" +
                     field("Ann", "80 198 150 210") + field("Oslo", "80 168 150 180") + "] >>",
                 test::Stream("BT /F 10 Tf 20 200 Td (Name) Tj 0 -30 Td (Town) Tj ET")})));
  EXPECT_TRUE(SaveAs(kText, "a.txt"));
  // Words and fields alternate by their height on the page: "Name" at 200 beside the box from 198
  // to 210, then "Town" at 170 beside the box from 168 to 180. Appending the fields behind the
  // page's text would part the answers from their questions.
  EXPECT_EQ(test::Read(folder_.Path("a.txt")), "\xEF\xBB\xBFName\r\nAnn\r\nTown\r\nOslo\r\n");
}

TEST_F(Export, ReadsTheBulletsOfAListWithItsItems) {
  // Each bullet is a piece of its own, 15 units left of its item. In the second item the umlaut is
  // painted in parts: "Z" starts at 35 and is 6.11 wide, the dieresis sits at 42.11 and slightly
  // higher, and "urich" starts at 41.11, right behind the "Z".
  editor_.Open(folder_.Write(
      "a.pdf",
      test::Pdf(
          {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 300 300] >>",
           "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F << /Type /Font"
           " /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >> >> >> >>",
           test::Stream(
               "BT /F 10 Tf 20 200 Td (\x95) Tj 15 0 Td (Oslo lies by the sea.) Tj"
               " -15 -14 Td (\x95) Tj 15 0 Td (Z) Tj 7.11 0.2 Td (\xA8) Tj -1 -0.2 Td (urich does not.) Tj ET")})));
  EXPECT_TRUE(SaveAs(kText, "a.txt"));
  // Byte 95 is the bullet in WinAnsiEncoding. The dieresis and the "u" beneath it become one
  // letter, with no blank around it.
  EXPECT_EQ(test::Read(folder_.Path("a.txt")),
            "\xEF\xBB\xBF\u2022 Oslo lies by the sea.\r\n\u2022 Z\u00FCrich does not.\r\n");
}

TEST_F(Export, ReadsOtherScriptsAsTheyAreWritten) {
  // The font maps a to d to four successive characters from the given letter on: with 05D0, "a" is
  // alef and "d" is dalet. Courier at 10 points advances 6 units per letter, so a step of 6
  // continues a word and the step of 9 in the Hebrew case leaves a gap of 3, a blank.
  const struct {
    const char* what;
    /// The one that "a" stands for.
    const char* letter;
    // In the last case "a" starts at 20 and ends at 26, and -600 skips 6 units, so "c" stands at
    // 32. "b" is painted afterwards at 26, into the gap. Order on the page has to win over order
    // of painting.
    const char* content;
    const char* text;
    // Differs from the text where lines are joined: Hebrew gets a blank between them, Chinese
    // none.
    const char* xml;
  } cases[] = {
      {"Hebrew that a browser paints from the left", "05D0",
       "(d) Tj 6 0 Td (c) Tj 9 0 Td (b) Tj 6 0 Td (a) Tj -21 -14 Td (c) Tj 6 0 Td (b) Tj", "אב גד\r\nבג\r\n",
       "אב גד בג"},
      {"Chinese, without blanks at the ends of lines", "4E00", "(ab) Tj 0 -14 Td (ab) Tj", "一丁\r\n一丁\r\n",
       "一丁一丁"},
      {"letters that one font lacks, painted last", "0061", "[(a) -600 (c)] TJ 6 0 Td (b) Tj", "abc\r\n", "abc"},
  };
  for (const auto& [what, letter, content, text, xml] : cases) {
    editor_.Open(folder_.Write(
        "a.pdf",
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R >>",
                   "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F 6 0 R >> >> >>",
                   test::Stream("/P << /MCID 0 >> BDC BT /F 10 Tf 20 100 Td " + std::string(content) + " ET EMC"),
                   "<< /Type /StructTreeRoot /K << /S /P /Pg 3 0 R /K 0 >> >>",
                   "<< /Type /Font /Subtype /Type1 /BaseFont /Courier /ToUnicode 7 0 R >>",
                   test::Stream("1 begincodespacerange <00> <FF> endcodespacerange 1 beginbfrange <61> <64> <" +
                                std::string(letter) + "> endbfrange")})));
    EXPECT_TRUE(SaveAs(kText, "a.txt"));
    // The text file keeps the lines of the page, even within one paragraph.
    EXPECT_EQ(test::Read(folder_.Path("a.txt")), std::string("\xEF\xBB\xBF") + text) << what;
    EXPECT_TRUE(SaveAs(kXml, "a.xml"));
    EXPECT_EQ(Query("a.xml", "string(//P)"), xml) << what;
  }
}

TEST_F(Export, LeavesOutWhatLayersHide) {
  // Layer 5 is on, and layer 6 is off.
  const std::pair<const char*, bool> cases[] = {
      {"/OCGs 5 0 R", true},
      {"/OCGs 6 0 R", false},
      {"/OCGs 6 0 R /P /AllOff", true},
      {"/OCGs [5 0 R 6 0 R]", true},
      {"/OCGs [5 0 R 6 0 R] /P /AllOn", false},
      {"/OCGs [5 0 R 6 0 R] /P /AnyOff", true},
      {"/VE [/And 5 0 R [/Not 6 0 R]]", true},
      {"/VE [/Or 6 0 R [/Not 5 0 R]]", false},
  };
  // Each entry becomes the property list /L that encloses the form. Without /P one visible layer
  // suffices, so [5 6] shows the form. /AllOff is met by layer 6 alone, and /AnyOff by the pair.
  // In /VE the condition "6 or not 5" fails on both sides, so the form stays hidden.
  for (const auto& [layer, isShown] : cases) {
    editor_.Open(folder_.Write(
        "a.pdf",
        test::Pdf({"<< /Type /Catalog /Pages 2 0 R /OCProperties << /D << /OFF [6 0 R] >> >> >>",
                   "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                   "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /XObject << /X 7 0 R >> /Font << /F <<"
                   " /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> >> /Properties << /L << " +
                       std::string(layer) + " >> >> >> >>",
                   test::Stream("BT /F 10 Tf 20 150 Td (One) Tj ET /OC /L BDC /X Do EMC"), "<< /Type /OCG >>",
                   "<< /Type /OCG >>",
                   test::Stream("BT /F 10 Tf 20 100 Td (Two) Tj ET", "/Subtype /Form /BBox [0 0 200 200]")})));
    ASSERT_TRUE(SaveAs(kText, "a.txt"));
    // "One" is painted outside the marked content and has to appear in each case, which tells a
    // hidden form from a page that was not read.
    EXPECT_EQ(test::Read(folder_.Path("a.txt")), isShown ? "\xEF\xBB\xBFOne\r\nTwo\r\n" : "\xEF\xBB\xBFOne\r\n")
        << layer;
  }
}

TEST_F(Export, FindsTextInForms) {
  // A form numbers its marked contents on its own, so /MCID 0 of the form is not /MCID 0 of the
  // page. The /Stm entry in the kids says that the number belongs to object 5, the form. The third
  // case lacks that hint, and the fourth uses the same number on both levels.
  const struct {
    const char* name;
    std::string page;
    std::string form;
    std::string formEntries;
    std::string kids;
  } cases[] = {
      {"painted within marked content", "/P << /MCID 0 >> BDC /Form Do EMC", "(Inside) Tj", "", "0"},
      {"marked inside", "/Form Do", "/P << /MCID 0 >> BDC (Inside) Tj EMC", "/StructParents 1",
       "<< /Type /MCR /Stm 5 0 R /MCID 0 >>"},
      {"marked inside, and the structure does not say so", "/Form Do", "/P << /MCID 7 >> BDC (Inside) Tj EMC", "", "7"},
      {"marked on both levels", "/P << /MCID 0 >> BDC /Form Do EMC", "/P << /MCID 0 >> BDC (Inside) Tj EMC",
       "/StructParents 1", "[0 << /Type /MCR /Stm 5 0 R /MCID 0 >>]"},
  };
  for (const auto& [name, page, form, formEntries, kids] : cases) {
    const std::string path = folder_.Write(
        "a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R >>",
                            "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                            "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /XObject << /Form 5 0 R >>"
                            " /Font << /F << /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                            test::Stream(page),
                            test::Stream("BT /F 10 Tf " + form + " ET",
                                         "/Type /XObject /Subtype /Form /BBox [0 0 100 20] " + formEntries),
                            "<< /Type /StructTreeRoot /K << /S /P /Pg 3 0 R /K " + kids + " >> >>"}));
    editor_.Open(path);
    EXPECT_TRUE(SaveAs(kText, "a.txt"));
    // The comparison covers the whole file, so text that is reached both through the page and
    // through the form may appear only once.
    EXPECT_EQ(test::Read(folder_.Path("a.txt")), "\xEF\xBB\xBFInside\r\n") << name;
  }
}

TEST_F(Export, SaysWhatAnnotationsAre) {
  // Each entry is a single annotation with the line expected for it. An empty expectation means
  // that the annotation leaves no trace, not even a blank line.
  const struct {
    std::string annotation;
    std::string text;
    /// Where the host asks for bare texts.
    std::string plainText;
    // When false, the annotation is on the page but no structure element refers to it. Those
    // entries stand last in the table because their texts follow the tagged ones, and the expected
    // file is put together in table order.
    bool isTagged = true;
  } cases[] = {
      {"/Subtype /Highlight /Subj (Highlight) /T (Ann) /M (D:20240229120000Z)",
       "(Highlight comment Ann\r\n2024-02-29 12:00:00\r\nblank)\r\n", ""},
      {"/Subtype /FreeText /Subj (Textbox) /T (Ann) /Contents (Why?)", "(Textbox comment Ann\r\nWhy?)\r\n", "Why?\r\n"},
      {"/Subtype /Stamp /Subj (Approved) /T (Ann) /Contents (Yes) /CreationDate (D:20240229120000)",
       "(Approved comment Ann\r\n2024-02-29 12:00:00\r\nYes)\r\n", "Ann, 12:00:00 29/02/2024\r\n"},
      {"/Subtype /Link /Contents (Next)", "", ""},
      {"/Subtype /Screen /Contents (Film)", "(Multimedia: Film)\r\n", ""},
      {"/Subtype /Widget /FT /Btn /Ff 65536 /T (a) /MK << /CA (Send) >>", "(PushButton) Send\r\n", "Send\r\n"},
      {"/Subtype /Widget /FT /Ch /T (b) /TI 1 /Opt [(One) (Two)] /V (One)", "(ListBox) One\r\n", "One\r\n"},
      {"/Subtype /Widget /FT /Ch /Ff 2097152 /T (k) /Opt [(One) (Two) (Six)] /V [(One) (Six)]", "(ListBox) One Six\r\n",
       "One Six\r\n"},
      {"/Subtype /Widget /FT /Ch /Ff 393216 /T (c) /TU (Town) /Opt [(Oslo)] /V (Rome)", "(Town) Rome\r\n", "Rome\r\n"},
      {"/Subtype /Widget /FT /Tx /Ff 33554432 /T (d) /V (plain)", "(RichText) plain\r\n", "plain\r\n"},
      {"/Subtype /Widget /FT /Tx /Ff 33562624 /T (e) /V (secret) /RV (secret)", "(RichText)\r\n", ""},
      {"/Subtype /Widget /FT /Sig /T (f)", "(Unsigned signature field (Click to sign)) Signature field is unsigned\r\n",
       ""},
      {"/Subtype /Widget /FT /Sig /T (g) /AP << /N << /Resources << /XObject << /QXX1 5 0 R >> >> >> >>"
       " /V << /Contents <01> /ByteRange [] /Name (Ann) /Reason (Seen) /Location (Oslo) /M (D:20240229120000) >>",
       "(Signer's identity unknown) Signed by Ann <a@b.c> Time: 2024-02-29 12:00:00 Reason: Seen Location: Oslo\r\n",
       "E=a@b.c\r\nAnn\r\n"},
      {"/Subtype /Widget /FT /Sig /T (h) /V << /Contents <01> /ByteRange [] /Name (Bo) /M (D:20240229120000) >>",
       "(Signer's identity unknown) Signed by Bo Time: 2024-02-29 12:00:00 Reason: Location:\r\n", ""},
      {"/Subtype /Widget /FT /Sig /T (i) /V << /Contents <01> /ByteRange [] /Name (Cy) >>",
       "(Signer's identity unknown) Signed by Cy Time: Reason: Location:\r\n", "", false},
      {"/Subtype /Widget /FT /Tx /T (j) /V (typed)", "(Text) typed\r\n", "typed\r\n", false},
  };
  // The annotations follow five fixed objects: catalog, pages, page, structure root and the form
  // that a signature's appearance uses as 5 0 R. If another fixed object is inserted below, this
  // number has to grow with it.
  constexpr int kFirst = 6;
  std::string list;
  std::string kids;
  std::string expected = "\xEF\xBB\xBF";
  std::string expectedPlain = expected;
  std::vector<std::string> objects;
  for (const auto& [annotation, text, plainText, isTagged] : cases) {
    // Taken before the object is appended, so the size is the index of this annotation: the first
    // is object 6, the second object 7.
    const std::string reference = std::to_string(kFirst + objects.size()) + " 0 R ";
    list += reference;
    if (isTagged) kids += "<< /Type /OBJR /Pg 3 0 R /Obj " + reference + ">> ";
    expected += text;
    expectedPlain += plainText;
    objects.push_back("<< /Type /Annot /Rect [0 0 10 10] " + annotation + " >>");
  }
  // It stands on no page.
  expected += "(Signer's identity unknown) Signed by Di Time: Reason: Location:\r\n";
  // Put in front only now, because the catalog and the page need the finished list and the
  // structure root needs the finished kids. The field signed by Di is in the list of fields alone.
  objects.insert(objects.begin(),
                 {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 4 0 R /AcroForm << /Fields [" + list +
                      "<< /Subtype /Widget /FT /Sig /T (l) /V << /Contents <01> /ByteRange [] /Name (Di) >> >>] >> >>",
                  "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                  "<< /Type /Page /Parent 2 0 R /Annots [" + list + "] >>",
                  "<< /Type /StructTreeRoot /K << /S /Document /K [" + kids + "] >> >>",
                  test::Stream("BT /F 8 Tf 0 20 Td (E=a@b.c) Tj 0 -10 Td (Ann) Tj ET",
                               "/Subtype /Form /BBox [0 0 99 99] /Resources << /Font << /F << /Subtype /Type1 "
                               "/BaseFont /Helvetica >> >> >>")});
  editor_.Open(folder_.Write("a.pdf", test::Pdf(objects)));
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  EXPECT_EQ(test::Read(folder_.Path("a.txt")), expected);

  // The second pass reads the same document by its pages and without the descriptions in
  // parentheses. The signature without a page has no text there.
  editor_.Application().exportIgnoresStructure = true;
  editor_.Application().exportMode = 1;
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  EXPECT_EQ(test::Read(folder_.Path("a.txt")), expectedPlain);
}

TEST_F(Export, LeavesTheOldFileUntilTheNewOneIsThere) {
  const std::string source = folder_.Write("a.pdf", Tagged());
  // Both act once the position is above 0, when work is under way. The second checks for an active
  // document first, since progress may be reported again after it has closed it.
  const std::function<void(QN_ProgressBar&)> interruptions[] = {
      [](QN_ProgressBar& bar) { bar.cancelled = bar.position > 0; },
      [&](QN_ProgressBar& bar) {
        if (bar.position > 0 && editor_.Application().ActiveDocument()) editor_.Application().ActiveDocument()->Close();
      },
  };
  folder_.Write("old", "old");
  for (const char* type : {kText, kXml}) {
    for (const auto& interruption : interruptions) {
      // Opened anew for each round, because one of the interruptions closes the document.
      editor_.Open(source);
      editor_.onProgress = interruption;
      EXPECT_FALSE(SaveAs(type, "old"));
      // Switched off before the next document is opened, so that the interruption hits the export
      // alone.
      editor_.onProgress = nullptr;
      EXPECT_EQ(test::Read(folder_.Path("old")), "old");
    }
    // The target's folder does not exist, so the new file cannot be created, and this time the
    // user is told.
    editor_.Open(source);
    editor_.Expect(u"could not be exported");
    EXPECT_FALSE(SaveAs(type, "no folder/new", false));
  }
  // Also while the document is being tagged.
  editor_.Open(folder_.Write("a.pdf", kLine));
  editor_.onProgress = interruptions[0];
  EXPECT_FALSE(SaveAs(kXml, "old"));
  EXPECT_EQ(test::Read(folder_.Path("old")), "old");
  // Neither a half-written file nor a folder for pictures remains, although the document of the
  // first rounds has a picture.
  EXPECT_EQ(Files(), (std::vector<std::string>{"a.pdf", "old"}));
}

TEST_F(Export, EndsWhenTheDocumentClosesAtAnyStep) {
  // The tagged document goes through saving and export; the untagged one goes through the question
  // about tags as well.
  for (const std::string& source : {Tagged(), std::string(kUntagged)}) {
    // The document is marked as changed in each run, which brings up the question about saving, so
    // that closing is also tried around the messages.
    const int steps = editor_.CloseAtEveryStep(folder_.Write("a.pdf", source), [&] {
      editor_.Application().ActiveDocument()->Pdf()->SetChanged(true);
      editor_.Expect(u"must be saved", kAnswerYes);
      if (source == kUntagged) editor_.Expect(u"no tags");
      SaveAs(kXml, "a.xml", false);
    });
    // Guards the test itself: with hardly a step counted, the export would have ended early and
    // little would have been tried.
    EXPECT_GT(steps, 3);
  }
  windows::TakeShellCalls();
}

TEST_F(Export, AsksForTheFileAndOpensIt) {
  editor_.Open(folder_.Write("a.b.pdf", Tagged()));
  std::u16string proposed;
  // Queued before the button is pressed, because Press does not return until the dialog is closed.
  // The step runs while the dialog has the focus.
  windows::QueueStep([&] {
    auto& dialog = dynamic_cast<CFileDialog&>(*CWnd::FromHandle(GetFocus()));
    proposed = dialog.m_ofn.lpstrFile;
    dialog.Choose(Path("out.txt"));
  });
  editor_.Press("Home_Export_ToAccbleText");
  // Only the last extension is exchanged, so the dot within the name survives.
  EXPECT_EQ(proposed, u"a.b.txt");
  EXPECT_TRUE(std::filesystem::exists(folder_.Path("out.txt")));
  // One call, for the exported file. Taking it also clears the record for the check at the end.
  ASSERT_EQ(windows::TakeShellCalls().size(), 1u);

  // What is ticked counts at once, also for Save As.
  windows::QueueStep([] {
    constexpr DWORD kOpenAfterwards = 2019;
    auto& dialog = dynamic_cast<CFileDialog&>(*CWnd::FromHandle(GetFocus()));
    EXPECT_TRUE(dialog.GetIFileDialogCustomize()->controls[kOpenAfterwards].checked);
    // The tick is removed and the dialog then cancelled, so the setting has to be kept at the
    // moment of the click and not when a file is chosen.
    dialog.OnCheckButtonToggled(kOpenAfterwards, false);
    dialog.EndDialog(IDCANCEL);
  });
  editor_.Press("Home_Export_ToAccbleText");
  // Not quiet, so the file would be opened if the tick still counted.
  EXPECT_TRUE(SaveAs(kText, "out.txt", false));
  EXPECT_TRUE(windows::TakeShellCalls().empty());
}

TEST_F(Export, ReplacesOnlyWhatTheUserGivesUp) {
  const std::string document = folder_.Write("a.pdf", Tagged());
  // The link leads to the open document itself. Comparing names would not reveal that writing to
  // link.txt replaces a.pdf.
  std::filesystem::create_symlink("a.pdf", folder_.Path("link.txt"));
  editor_.Open(document);
  const auto choose = [&](const char* name) {
    // The path is copied into the step, which runs later, when the dialog is open and this call
    // has long returned.
    windows::QueueStep([path = Path(name)] { dynamic_cast<CFileDialog&>(*CWnd::FromHandle(GetFocus())).Choose(path); });
  };
  std::filesystem::permissions(folder_.Write("protected.txt", Tagged()), std::filesystem::perms::owner_read);
  for (const char* name : {"a.pdf", "link.txt", "protected.txt"}) {
    // Without a user to ask, the export simply fails for such targets.
    EXPECT_FALSE(SaveAs(kText, name)) << name;
    choose(name);
    editor_.Expect(u"already exists", kAnswerYes);
    // Agreeing to replace the file is not enough here; a second message follows, and cancelling it
    // ends the export.
    editor_.Expect(u"in use", kAnswerCancel);
    editor_.Press("Home_Export_ToAccbleText");
    // The content is compared in full, through the link as well, so even a partial write would be
    // noticed.
    EXPECT_EQ(test::Read(folder_.Path(name)), Tagged()) << name;
  }

  folder_.Write("old.txt", "old");
  // Two choices are queued because "No" leads back to the file dialog instead of ending the
  // export; the second choice answers it with a free name.
  choose("old.txt");
  editor_.Expect(u"already exists", kAnswerNo);
  choose("new.txt");
  editor_.Press("Home_Export_ToAccbleText");
  EXPECT_EQ(test::Read(folder_.Path("old.txt")), "old");
  choose("old.txt");
  editor_.Expect(u"already exists", kAnswerYes);
  editor_.Press("Home_Export_ToAccbleText");
  // The replaced file equals one written to a new name, so nothing of the old content is left
  // over.
  EXPECT_EQ(test::Read(folder_.Path("old.txt")), test::Read(folder_.Path("new.txt")));
  windows::TakeShellCalls();
}

// The first export tags the document, the second one finds it changed.
TEST_F(Export, GoesOnWhereNobodyCanBeAsked) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", kLine));
  test::HostCalls calls;
  // A host that has no place for messages leaves it to the plug-in not to open a box.
  calls.Answer(AppExtShowMessageDialog, [](QN_MessageDialog*) { return 0; });
  EXPECT_TRUE(SaveAs(kXml, "a.xml"));
  // The tags were added to the open document, not to a temporary copy.
  EXPECT_TRUE(document->IsChanged());
  // The document is changed by now, and the export goes on without the question about saving.
  EXPECT_TRUE(SaveAs(kText, "a.txt"));
  EXPECT_EQ(test::Read(folder_.Path("a.txt")),
            "\xEF\xBB\xBF"
            "A line of text.\r\n");
  // Being quiet skips questions, not permissions.
  document->exportAllowed = false;
  EXPECT_FALSE(SaveAs(kText, "b.txt"));
}

TEST_F(Export, ReadsTheTextThatTheStructureLeavesOut) {
  // The start and end enclose the same line of text, and the kids say what the only structure
  // element owns. That element never covers the line, so the text has to be found beside the
  // structure, unless it is marked as an artifact.
  const struct {
    const char* name;
    std::string start;
    std::string end;
    std::string kids;
    const char* text;
    const char* alternateText = "";
  } cases[] = {
      {"a stamp alone", "", "", "<< /Type /OBJR /Obj 5 0 R >>", "A line of text."},
      {"marks with nothing in them", "/Link << /MCID 0 >> BDC EMC", "", "0", "A line of text."},
      {"an artifact, left out on purpose", "/Artifact BMC", "EMC", "<< /Type /OBJR /Obj 5 0 R >>", ""},
      {"a picture that somebody has described",
       "/Figure << /MCID 0 >> BDC q 90 0 0 70 20 20 cm BI /W 1 /H 1 /CS /G /BPC 8 ID a EI Q EMC", "",
       "0 /Alt (A house)", "A line of text.", "A house"},
      {"a drawing that looks like decoration", "/Figure << /MCID 0 >> BDC 20 20 90 70 re f EMC", "", "0 /Alt (A door)",
       "A line of text.", "A door"},
  };
  for (const auto& [name, start, end, kids, text, alternateText] : cases) {
    editor_.Open(folder_.Write(
        "a.pdf", test::Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 6 0 R /MarkInfo << /Marked true >> >>",
                            "<< /Type /Pages /Kids [3 0 R] /Count 1 /MediaBox [0 0 200 200] >>",
                            "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Annots [5 0 R] /Resources << /Font << /F <<"
                            " /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> >> >> >>",
                            test::Stream(start + " BT /F 10 Tf 20 100 Td (A line of text.) Tj ET " + end),
                            "<< /Type /Annot /Subtype /Stamp /Rect [0 0 9 9] /StructParent 0 >>",
                            "<< /Type /StructTreeRoot /RoleMap << /Photo /Figure >> /K << /S /Photo /Pg 3 0 R /K " +
                                kids + " >> >>"})));
    EXPECT_TRUE(SaveAs(kText, "a.txt"));
    std::string lines = "\xEF\xBB\xBF";
    // The text comes before the description, as the line at y = 100 lies above the pictures, which
    // end at y = 90. Empty entries are skipped, since no blank line is written for them.
    for (const std::string line : {text, alternateText})
      if (!line.empty()) lines += line + "\r\n";
    EXPECT_EQ(test::Read(folder_.Path("a.txt")), lines) << name;
    EXPECT_TRUE(SaveAs(kXml, "a.xml"));
    // XPath gives an empty string for an element that does not exist, so the artifact case needs
    // no check of its own.
    EXPECT_EQ(Query("a.xml", "string(//P)"), text) << name;
    EXPECT_EQ(Query("a.xml", "string(//Figure/@Alt)"), alternateText) << name;
  }
}

// The heading is the only tagged content. It is painted second but lies highest, at y = 220, above
// the lines at 200 and 160 and the field at 100. The hidden field (/F 2) and the artifact are left
// out, and the second page is read although nothing there has a tag.
TEST_F(Export, ReadsWhatHasNoTagsBesideWhatHasSome) {
  const std::string page =
      "<< /Type /Page /Parent 2 0 R /Resources << /Font << /F << /Type /Font /Subtype /Type1"
      " /BaseFont /Helvetica >> >> >> ";
  const std::string field = "<< /Type /Annot /Subtype /Widget /FT /Tx /V ";
  editor_.Open(folder_.Write(
      "a.pdf",
      test::Pdf(
          {"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 7 0 R >>",
           "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 /MediaBox [0 0 300 300] >>",
           page + "/Contents 5 0 R /Annots [" + field + "(In no form) /Rect [20 100 90 112] >> " + field +
               "(Hidden) /F 2 /Rect [20 80 90 92] >>] >>",
           page + "/Contents 6 0 R >>",
           test::Stream("BT /F 10 Tf 20 200 Td (Before the heading.) Tj 0 20 Td /H1 << /MCID 0 >> BDC (Heading) Tj"
                        " EMC 0 -60 Td (Behind it.) Tj 0 -20 Td /Artifact BMC (Left out) Tj EMC ET"),
           test::Stream("BT /F 10 Tf 20 200 Td (Another page.) Tj ET"),
           "<< /Type /StructTreeRoot /K << /S /H1 /Pg 3 0 R /K 0 >> >>"})));
  ASSERT_TRUE(SaveAs(kText, "a.txt"));
  EXPECT_EQ(test::Read(folder_.Path("a.txt")),
            "\xEF\xBB\xBFHeading\r\nBefore the heading.\r\nBehind it.\r\nIn no form\r\nAnother page.\r\n");
}

TEST_F(Export, SaysWhenTheDocumentCannotBeSavedBefore) {
  // Marked as changed, so that the document has to be saved before it is exported.
  editor_.Open(folder_.Write("a.pdf", kLine))->Pdf()->SetChanged(true);
  // Another file takes the place of the opened one. Saving would destroy it, so saving has to
  // fail, and the export ends there.
  std::filesystem::rename(folder_.Write("b.pdf", "another program's work"), folder_.Path("a.pdf"));
  editor_.Expect(u"must be saved", kAnswerYes);
  editor_.Expect(u"could not be saved");
  EXPECT_FALSE(SaveAs(kText, "a.txt", false));
  // b.pdf was renamed and no a.txt was written. One name remains.
  EXPECT_EQ(Files(), std::vector<std::string>{"a.pdf"});
}

TEST_F(Export, RefusesWhatMayNotBeExported) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", Tagged()));
  document->Pdf()->SetChanged(true);
  // Declining to save gives up the export too.
  editor_.Expect(u"must be saved", kAnswerNo);
  EXPECT_FALSE(SaveAs(kXml, "a.xml", false));
  document->Pdf()->SetChanged(false);

  // Restriction is tested apart from the export permission below: here no types are offered at
  // all, and the message is another one.
  document->restrictionState = 1;
  EXPECT_TRUE(editor_.Application().saveAsTypes.Offer(document).empty());
  editor_.Expect(u"security settings");
  EXPECT_FALSE(SaveAs(kXml, "a.xml", false));
  document->restrictionState = 0;

  document->exportAllowed = false;
  // The button cannot be pressed, while Save As can still be called directly and then has to
  // refuse by itself.
  EXPECT_FALSE(editor_.Press("Home_Export_XML"));
  editor_.Expect(u"do not allow");
  EXPECT_FALSE(SaveAs(kText, "a.txt", false));
  // The host offers its other formats in the File menu; without them there is nothing left.
  EXPECT_EQ(editor_.Application().saveAsTypes.Offer(document).size(), 2u);
  editor_.Application().ribbon.Find("Home_Export_Other")->enabled = false;
  EXPECT_TRUE(editor_.Application().saveAsTypes.Offer(document).empty());
  EXPECT_EQ(Files(), std::vector<std::string>{"a.pdf"});
}

TEST_F(Export, LeavesADocumentAsItIsThatMayNotBeChanged) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", Tagged()));
  // The document has its tags already, so the export needs no change and the lock does not stand
  // in its way.
  document->editLocked = true;
  ASSERT_TRUE(SaveAs(kXml, "a.xml"));
  EXPECT_FALSE(document->IsChanged());
}

TEST_F(Export, AsksBeforeADocumentIsTagged) {
  QN_Document* document = editor_.Open(folder_.Write("a.pdf", kUntagged));
  editor_.Expect(u"no tags", kAnswerCancel);
  EXPECT_FALSE(SaveAs(kXml, "a.xml", false));
  EXPECT_EQ(Files(), std::vector<std::string>{"a.pdf"});
  // Cancelling leaves the document untouched as well: no structure tree has been started.
  EXPECT_FALSE(document->Pdf()->Catalog()->Value("StructTreeRoot"));

  // The last argument ticks the box against further questions, which the next export relies on.
  editor_.Expect(u"no tags", kAnswerOk, true);
  EXPECT_TRUE(SaveAs(kXml, "a.xml", false));
  editor_.Open(folder_.Write("b.pdf", kLine));
  EXPECT_TRUE(SaveAs(kXml, "b.xml", false));  // the user wants to be asked no more
  EXPECT_EQ(Query("b.xml", "string(//P)"), "A line of text.");

  // Where no tags can be made, the file would be empty.
  editor_.Open(folder_.Write("c.pdf", kLine))->editLocked = true;
  editor_.Expect(u"could not be exported");
  EXPECT_FALSE(SaveAs(kXml, "c.xml", false));
}

}  // namespace
}  // namespace accessibility_plugin
