// What breaks PDF/UA, and what is left of it after a conversion.
#include "tests/platform/host/pdfua/conversion.h"

#include <gtest/gtest.h>

#include <pugixml.hpp>
#include <regex>
#include <sstream>

#include "platform/host/pdf/metadata.h"
#include "platform/host/pdfua/elements.h"
#include "platform/host/structure/struct_tree.h"
#include "platform/text/text.h"
#include "tests/platform/host/validation/sample.h"
#include "tests/support/damage.h"

namespace test {
namespace {

using host::Condition;

/// The font of the samples is not embedded.
const std::set<Condition> kWithout{Condition::kFontNotEmbedded};

// Broken and Convert leave out the same condition. If only one of them did, a conversion that
// succeeds could still be followed by a report of something broken.
std::string Broken(const std::string& path) { return BrokenConditions(path, kWithout); }
bool Convert(const std::string& path) { return ConvertToPdfUa(path, kWithout); }

// Runs each file of the table through an examination, a conversion and a second examination. The
// numbers have the ascending form that BrokenConditions gives, so "8197 8299" matches only if
// nothing else is wrong. Where something is left, the document lacks what a conversion cannot find
// out, such as the text for a picture, and Convert has to return false.
TEST(PdfUa, RepairsWhatTheDocumentTells) {
  // A case that sets the catalog replaces these default entries. One that only adds to them has to
  // start from this text, or the file would also lose its language and its shown title and report
  // 8228 and 8215 besides.
  const std::string good = Sample().catalog;
  // Ends with a blank so that a case can append more entries. As it stands the link has no
  // description, which adds 8290 to the 8289 of a link outside a Link element; with /Contents only
  // 8289 is reported.
  const std::string link = "/Subtype /Link /A << /S /URI /URI (http://example.org) >> ";
  // The annotations of a sample are numbered from object 20 on, so this makes the first annotation
  // the only field of the form. A case that uses it has to list its widget first.
  const std::string field = good + "/AcroForm << /Fields [20 0 R] >>";
  // This helper and the next two build samples that differ from a sound one in a single place, so
  // that the reported numbers come from that place alone.
  const auto root = [](const char* structure, const char* entries) {
    return Sample{.structure = structure, .root = entries};
  };
  const auto tree = [](const char* structure) { return Sample{.structure = structure}; };
  const auto catalog = [&](const std::string& entries) { return Sample{.catalog = good + entries}; };
  // Ties an annotation and its element together in both directions: the element refers to it by
  // @0, and its StructParent 1 leads through the parent tree to object 30, the first element. Only
  // what is wrong with the annotation itself, or with the page entries given, is then reported.
  const auto tagged = [](const std::string& annotation, const char* page = "/Tabs /S") {
    return Sample{.structure = "Annot(0 @0)",
                  .root = "/ParentTree << /Nums [1 30 0 R] >>",
                  .annotations = {annotation + " /StructParent 1"},
                  .page = page};
  };
  // The cells of a table, from 60 on, each at its place on the page.
  const auto placed = [](const std::string& rows, const std::string& places) {
    std::istringstream numbers(places);
    std::string content;
    // Reads pairs until none is left and gives each pair the next number. "30 700 210 700" puts
    // cell 60 at x 30 and cell 61 at x 210, both at height 700. There must be as many pairs as
    // numbers in the rows, in the same order, or cells would refer to content that is not on the
    // page.
    for (int mcid = 60, x, y; numbers >> x >> y; ++mcid) {
      content += "/TD <</MCID " + std::to_string(mcid) + ">> BDC BT /F1 12 Tf " + std::to_string(x) + " " +
                 std::to_string(y) + " Td (Text) Tj ET EMC ";
    }
    return Sample{.structure = "Document(Table(" + rows + "))", .content = content};
  };
  const std::string head = "TH{/A << /O /Table /Scope /Column >>}";
  // Claims two columns, whether or not the table has them. In the case of the head that is too
  // wide, heads at 30, 210 and 390 would take 2 + 2 + 1 columns. The data cells at 30, 120 and 210
  // show that the second head covers one column only, so its span becomes 1, and the row below
  // gets a fourth cell.
  const std::string wideHead = "TH{/A << /O /Table /Scope /Column /ColSpan 2 >>}";
  // Two heads above four data cells. The structure alone cannot tell which columns the heads
  // belong to; the places decide. With heads at 120 and 300 above data at 30, 120, 210 and 300, an
  // empty cell goes in front of each head. In the turned table the columns run down the page, so
  // the heights take over the part of the x values.
  const std::string twoHeads = "TR(" + head + "(60) " + head + "(61)) TR(TD(62) TD(63) TD(64) TD(65))";
  // Here the heads start at 30 and 210, above the first and the third of four columns. That fits
  // heads that span two columns as well as heads with an empty cell behind each, so the places do
  // not settle it.
  Sample merged = placed(twoHeads + " TR(TD(66) TD(67) TD(68) TD(69))",
                         "30 700 210 700 30 680 120 680 210 680 300 680 30 660 120 660 210 660 300 660");
  // Draws the grid that settles it. The frame goes from 25 to 385 and from 655 to 715, with rules
  // at 675 and 695. The upright at 205 runs through the full height, while those at 115 and 295
  // end at 695. The top row therefore has just two drawn cells, 25 to 205 and 205 to 385, each as
  // wide as two columns.
  merged.content +=
      "/Artifact BMC 25 655 360 60 re 25 675 m 385 675 l 25 695 m 385 695 l 205 655 m 205 715 l 115 655 m 115 695 l "
      "295 655 m 295 695 l S EMC";
  Sample single = merged;
  // Adds an explicit span of 1 to both heads and leaves the drawing as it is. What the tags say
  // outranks the drawn cells, so this table gets empty cells behind its heads instead of wider
  // heads.
  single.structure = std::regex_replace(single.structure, std::regex("/Column"), "/Column /ColSpan 1");
  // The fields broken and left are the conditions before and after the conversion. An empty left
  // also means that Convert has to succeed. What told holds is searched in the structure as
  // pdfinfo prints it, without blanks, colons and line ends: "TRTD/ColSpan2TRTDTD" shows a ColSpan
  // of 50 cut down to the two columns that the next row has.
  const struct {
    const char* name;
    Sample sample;
    const char* broken;
    const char* left;
    /// A part of the structure that comes out.
    const char* told = "";
  } cases[] = {
      {"nothing wrong", {}, "", ""},
      {"artifact in a tag",
       {.structure = "P(0 60)", .content = "/P <</MCID 60>> BDC /Artifact BMC /Im Do EMC EMC"},
       "8195",
       ""},
      {"tag in an artifact",
       {.structure = "P(0 60)", .content = "/Artifact BMC /P <</MCID 60>> BDC /Im Do EMC EMC"},
       "8196",
       ""},
      {"a tag that is an artifact itself",
       {.structure = "P(0 60)", .content = "/Artifact <</MCID 60>> BDC /Im Do EMC"},
       "8195",
       ""},
      {"elements that are artifacts",
       {.structure = "P(0) Artifact{/Alt (Line)}(P(60))",
        .root = "/RoleMap << /Artifact /P >>",
        .content = "/P <</MCID 60>> BDC /Im Do EMC"},
       "8196",
       ""},
      {"untagged text and line", {.content = "BT /F1 12 Tf 72 500 Td (More) Tj ET 72 400 m 99 400 l S"}, "8197", ""},
      {"untagged picture", {.content = "q 50 0 0 50 72 300 cm /Im Do Q"}, "8197", "8239"},
      {"tags in a form that is painted twice",
       {.structure = "P(0) Figure{/Alt (Square) /K << /Type /MCR /Stm 15 0 R /MCID 5 >>}",
        .content = "/Artifact BMC /Im Do EMC /Outer Do /Outer Do"},
       "8197 8299",
       ""},
      {"nothing at all", {.structure = ""}, "8197", ""},
      {"no structure", {.structure = "", .content = "BT /F1 12 Tf 72 500 Td (Text) Tj ET"}, "8197", ""},

      {"unknown type", tree("Chapter(0)"), "8200", ""},
      {"no type", tree("P((0))"), "8200", ""},
      {"circle", root("P(0)", "/RoleMap << /A /B /B /A >>"), "8202", ""},
      {"mapped standard type", root("Document(Caption(0))", "/RoleMap << /Caption /P >>"), "8203", "", "P(block)"},
      {"a note of PDF 2.0", root("P(0 Foot(1))", "/RoleMap << /Foot /FE_Note >>"), "8200", "", "Note"},
      {"what Word calls a picture and a note", tree("P(0 InlineShape{/Alt (x)}(1)) Footnote(2)"), "8200", "",
       "FigureNote"},
      {"signs of a formula", tree("Document(Formula{/Alt (x)}(math(mi(0))))"), "8200", "", "Span(inline)Span(inline)"},
      {"loose cells and items", tree("TR(TD(0)) LI(LBody(1)) TOCI(2)"), "8222 8223 8224", ""},
      {"other things in a table and a list", tree("Table(P(0) TR(TH{/A << /O /Table /Scope /Row >>} P(1))) L(P(2))"),
       "8222 8223", ""},
      {"parts of lists that lack two elements around them", tree("LBody(0) L(Span(1))"), "8223", ""},
      {"items of which one has a link, and one a list behind its body",
       tree("Document(L(LI(Lbl(0) NonStruct(1) Link(2) NonStruct(3)) LI(Lbl(4) NonStruct(5)) "
            "LI(LBody(6) L(LI(LBody(7))))))"),
       "8223", "",
       "Lbl(block)LBody(block)NonStructLink(inline)NonStructLI(block)Lbl(block)LBody(block)NonStructLI(block)LBody("
       "block)L("},
      {"an item whose text stands in a box", tree("L(LI(NonStruct(NonStruct(0) Code(1) NonStruct(2))))"), "8223", "",
       "LI(block)LBody(block)NonStructNonStructCode(inline)NonStruct"},
      {"a paragraph for a cell", tree("Document(Table(TR(P(0) TD(1)) TR(TD(2) TD(3))))"), "8222", "",
       "TRTDP(block)TDTRTDTD"},
      {"a short row", tree("Table(TR(TD(0) TD(1)) TR(TD(2)))"), "8222", ""},
      {"a table with a foot, and a short row",
       tree("Document(Table(TBody(TR(TD(0) TD(1)) TR(TD(2))) TFoot(TR(TD(3) TD(4)))))"), "8222", "", "TFootTRTDTD"},
      {"headings", tree("H2(0) H4(1) H2(2)"), "8245 8246", ""},
      {"headings that their styles call paragraphs",
       root("Document(H2(0) Heading#203(1))", "/RoleMap << /Heading#203 /P >>"), "8245", "", "H1(block)H2(block)"},
      {"plain headings", tree("Sect(H(0) H(1)) H1(2)"), "8249 8250", ""},
      {"header without scope", tree("Document(Table(TR(TH(0) TH(1)) TR(TH(2) TD(3))))"), "8253", "",
       "TRTH/Scope/ColumnTH/Scope/ColumnTRTH/Scope/RowTD"},
      {"headers beside a data cell",
       tree("Document(Table(TR(TD(0) TH(1) TH(2)) TR(TH(3) TD(4) TD(5)) TR(TD(6) TD(7) TH(8))))"), "8253", "",
       "TRTDTH/Scope/ColumnTH/Scope/ColumnTRTH/Scope/RowTDTDTRTDTDTH/Scope/Row"},
      {"rows with more headers than data",
       tree("Document(Table(TR(TH(0) TH(1) TH(2) TH(3)) TR(TH(4) TH(5) TH(6) TD(7)) TR(TH(8) TH(9) TH(10) TD(11))))"),
       "8253", "", "TRTH/Scope/RowTH/Scope/RowTH/Scope/RowTD"},
      {"a row that spans more columns than there are",
       tree("Table(TR(TD{/A << /O /Table /ColSpan 50 >>}(0)) TR(TD(1) TD(2)))"), "8222", "", "TRTD/ColSpan2TRTDTD"},
      {"spans over more columns and rows than there are, in front of other cells",
       tree("Table(TR(TD{/A << /O /Table /ColSpan 9 >>}(0) TD(1)) TR(TD{/A << /O /Table /RowSpan 2 >>}(2) TD(3)) "
            "TR(TD(4) TD(5)))"),
       "8222", "", "TRTD/ColSpan1TDTRTD/RowSpan1TDTRTDTD"},
      {"a head that is wider than what stands below, and one above nothing",
       placed("TR(" + wideHead + "(60) " + wideHead + "(61) " + head + "(62)) TR(TD(63) TD(64) TD(65))",
              "30 700 210 700 390 700 30 600 120 600 210 600"),
       "8222", "", "TH/ColSpan2/Scope/ColumnTH/ColSpan1/Scope/ColumnTH/Scope/ColumnTRTDTDTDTD"},
      {"heads that lack the first and the third", placed(twoHeads, "120 700 300 700 30 600 120 600 210 600 300 600"),
       "8222", "", "TRTDTH/Scope/ColumnTDTH/Scope/ColumnTR"},
      {"the same in a table that is turned", placed(twoHeads, "99 500 99 300 120 600 120 500 120 400 120 300"), "8222",
       "", "TRTDTH/Scope/ColumnTDTH/Scope/ColumnTR"},
      {"merged heads without their spans, in drawn cells", merged, "8222", "",
       "TRTH/ColSpan2/Scope/ColumnTH/ColSpan2/Scope/ColumnTRTDTDTDTD"},
      {"the same where the tags tell that they are not merged", single, "8222", "",
       "TRTH/ColSpan1/Scope/ColumnTDTH/ColSpan1/Scope/ColumnTDTRTDTDTDTD"},
      {"a number that is nearer to the next head than to the one it names",
       placed("TR(" + head + "(60) TH{/ID (a) /A << /O /Table /Scope /Column >>}(61) " + head +
                  "(62)) TR(TD(63) TD{/ID (b) /A << /O /Table /Headers [(a)] >>}(64))",
              "30 700 120 700 210 700 30 680 185 680"),
       "8222", "", "TRTDTD<b>/Headers[(a)]TD"},
      {"a number on the other side of its column than the head, in a table without a corner",
       placed("TR(" + head +
                  "(60) TH{/ID (a) /A << /O /Table /Scope /Column >>}(61)) "
                  "TR(TD(62) TD{/ID (b) /A << /O /Table /Headers [(a)] >>}(63)) TR(TD(64) TD(65) TD(66))",
              "115 700 180 700 30 680 230 680 30 660 140 660 230 660"),
       "8222", "", "TRTDTDTD<b>/Headers[(a)]TR"},
      {"a number beside a head of two rows that it names",
       placed("TR(TH{/ID (a) /A << /O /Table /Scope /Row /RowSpan 2 >>}(60) TD(61) TD(62)) "
              "TR(TD{/ID (b) /A << /O /Table /Headers [(a)] >>}(63))",
              "30 700 120 700 210 700 210 680"),
       "8222", "", "TRTDTD<b>/Headers[(a)]"},
      {"heads without a corner, above rows that all lack a number",
       placed("TR(TH{/ID (a) /A << /O /Table /Scope /Column >>}(60) " + head +
                  "(61)) TR(TD(62) TD{/A << /O /Table /Headers [(a)] >>}(63)) TR(TD(64))",
              "120 700 210 700 30 680 120 680 30 660"),
       "8222", "", "TRTDTH<a>/Scope/ColumnTH/Scope/ColumnTRTDTD/Headers[(a)]TDTRTDTDTD"},
      {"heads without a corner, where each row has one answer, so that the table looks whole",
       placed("TR(TH{/ID (a) /A << /O /Table /Scope /Column >>}(60) TH(61)) "
              "TR(TD(62) TD{/A << /O /Table /Headers [(a)] >>}(63))",
              "120 700 210 700 30 680 120 680"),
       "8253", "", "TRTDTH<a>/Scope/ColumnTH/Scope/ColumnTRTDTD/Headers[(a)]TD"},
      {"heads in two rows, above rows that all lack a number",
       placed("TR(TH{/A << /O /Table /Scope /Column /RowSpan 2 >>}(60) " + wideHead + "(61)) TR(" + head + "(62) " +
                  head + "(63)) TR(TD(64) TD(65))",
              "30 700 120 700 120 680 210 680 30 660 210 660"),
       "8222", "", "TH/ColSpan2/Scope/ColumnTRTH/Scope/ColumnTH/Scope/ColumnTRTDTDTD"},
      {"a number that names the head of its group of rows first",
       placed("TR(" + head + "(60) " + head +
                  "(61) TH{/ID (a) /A << /O /Table /Scope /Column >>}(62)) "
                  "TR(TH{/ID (g) /A << /O /Table /Scope /Row >>}(63) TD(64) TD(65)) "
                  "TR(TD(66) TD{/ID (b) /A << /O /Table /Headers [(g) (a)] >>}(67))",
              "30 700 120 700 210 700 30 680 120 680 210 680 30 660 210 660"),
       "8222", "", "TRTDTDTD<b>/Headers[(g)(a)]"},
      {"a data cell that names no header among others that do",
       tree("Table(TR(TH{/ID (a)}(0) TH{/ID (b)}(1)) TR(TD{/A << /O /Table /Headers [(a)] >>}(2) TD(3)))"), "8253", "",
       "TH<a>/Scope/ColumnTH<b>/Scope/Column"},
      {"header with another scope", tree("Table(TR(TH{/A << /O /Table /Scope /Up >>}(0) TD(1)))"), "8253", ""},
      {"a header that no cell is", tree("Table(TR(TH(0)) TR(TD{/A << /O /Table /Headers [(a)] >>}(1)))"), "8253", ""},
      {"a header that is a data cell",
       tree("Document(Table(TR(TD{/ID (a)}(0) TD{/A << /O /Table /Headers [(a)] >>}(1))))"), "8253", "", "TH<a>"},
      {"captions beside their pictures in a cell",
       tree("Document(Table(TR(TD(Figure{/Alt (a)}(0) Caption(1) Figure{/Alt (b)}(2) Caption(3) P(4)))))"), "", "",
       "TDFigureCaptionFigureCaptionP(block)"},
      {"the frame around a picture and its caption", tree("Document(Figure(Link(Figure{/Alt (a)}(0)) Caption(1)))"),
       "8239", "", "DivLink(inline)FigureCaption"},
      {"the frame around two pictures", tree("Document(Figure(Figure{/Alt (a)}(0) Figure{/Alt (b)}(1)))"), "8239", "",
       "DivFigureFigure"},
      {"two captions of a list", tree("L(Caption(0) Caption(1) LI(LBody(2)))"), "8223", ""},
      {"a link beside its text, and one beside its picture",
       {.structure = "Document(P(60 61) Figure{/Alt (House)}(62))",
        .content = "/P <</MCID 60>> BDC BT /F1 12 Tf 72 500 Td (See) Tj ET EMC /P <</MCID 61>> BDC BT /F1 12 Tf 99 500 "
                   "Td (here) Tj ET EMC /Figure <</MCID 62>> BDC q 50 0 0 50 72 300 cm /Im Do Q EMC",
        .annotations = {link + "/Contents (Here) /Rect [97 495 125 512]",
                        link + "/Contents (House) /Rect [72 300 122 350]"}},
       "8289",
       "",
       "P(block)Link(inline)Object90Link(inline)FigureObject100"},
      {"notes", tree("Note(0) Note{/ID (a)}(1) Note{/ID (a)}(2)"), "8266 8267", ""},
      {"picture and formula without text", tree("Figure(0) Formula(1)"), "8239 8260", "8239 8260"},
      {"empty text", tree("Figure{/ActualText ()}(0)"), "", ""},

      {"title not shown", {.catalog = "/Lang (en)"}, "8215", ""},
      {"a mark without a real language",
       {.structure = "P(0 60)", .content = "/P <</MCID 60 /Lang (1)>> BDC 9 9 m 99 99 l S EMC"},
       "8228",
       ""},
      {"no language",
       {.content = "/Artifact BMC BT /F1 12 Tf 72 500 Td (the end of the road, and you are not from it) Tj ET EMC",
        .catalog = "/ViewerPreferences << /DisplayDocTitle true >>"},
       "8228",
       ""},
      {"no language, and too few words to tell it",
       {.catalog = "/ViewerPreferences << /DisplayDocTitle true >>"},
       "8228",
       "8228 8233"},
      {"an artifact, where only the tags have a language",
       {.structure = "Document{/Lang (en)}(P(0))",
        .content = "/Artifact BMC BT /F1 12 Tf 72 500 Td (Page 1) Tj ET EMC",
        .catalog = "/ViewerPreferences << /DisplayDocTitle true >>"},
       "8228",
       ""},
      {"layers", catalog("/OCProperties << /D << /AS [] >> /Configs [<< >>] >>"), "8268 8269 8270", ""},
      {"embedded file", catalog("/Names << /EmbeddedFiles << /Names [(a) << /F (a.txt) /EF << >> >>] >> >>"), "8271",
       ""},

      {"link", {.annotations = {link}}, "8289 8290", ""},
      {"a link on the first of two pages",
       {.structure = "Document(P(0) P{/K << /Type /MCR /Pg 4 0 R /MCID 0 >>})", .annotations = {link}, .pages = 2},
       "8289 8290",
       "",
       "P(block)Link(inline)Object100P(block)"},
      {"a link whose text two elements have",
       {.structure = "Document(Link(0 @0) Link(1 @0))",
        .root = "/ParentTree << /Nums [1 32 0 R] >>",
        .annotations = {link + "/Contents (Here) /StructParent 1"}},
       "",
       ""},
      {"annotation in another element",
       {.structure = "P(0 @0)", .annotations = {"/Subtype /Text /Contents (Ask)"}},
       "8280",
       ""},
      {"stamp", tagged("/Subtype /Stamp /Rect [72 400 99 420]"), "8282", "8282"},
      {"field beside its label",
       {.annotations = {"/Subtype /Widget /FT /Tx /T (name) /Rect [110 695 200 712]"}, .catalog = field},
       "8283 8288",
       ""},
      {"field that only has a name",
       {.annotations = {"/Subtype /Widget /FT /Tx /T (name) /Rect [9 9 99 99]"}, .catalog = field},
       "8283 8288",
       "8283"},
      {"field that takes no room",
       {.annotations = {"/Subtype /Widget /FT /Tx /T (name) /Rect [9 9 9 9]"}, .catalog = field},
       "8283 8288",
       ""},
      {"signature",
       {.annotations = {"/Subtype /Widget /FT /Sig /T (one) /Rect [9 9 99 99] /V << /Name (Ann) >>"}, .catalog = field},
       "8283 8288",
       ""},
      {"description where no reader looks",
       {.annotations = {"/Subtype /Widget /Parent 11 0 R /TU (Name) /Rect [9 9 99 99]"}},
       "8283 8288",
       ""},
      {"two fields in one element",
       {.structure = "Form{/Alt (Colour)}(@0 @1)",
        .root = "/ParentTree << /Nums [1 30 0 R 2 30 0 R] >>",
        .annotations = {"/Subtype /Widget /StructParent 1", "/Subtype /Widget /StructParent 2"}},
       "8288",
       ""},
      {"a note and its pop-up",
       {.annotations = {"/Subtype /Popup /Parent 21 0 R", "/Subtype /Text /Contents (Ask)"}},
       "8280 8282",
       ""},
      {"a pop-up without a box", {.annotations = {"/Subtype /Popup /Contents (Ask) /Rect null"}}, "8280", ""},
      {"a pop-up without note", {.annotations = {"/Subtype /Popup"}}, "8280 8282", ""},
      {"a note whose box is empty",
       {.annotations = {"/Subtype /Text /Rect [9 9 9 9] /RC (<p>Ask</p>)"}},
       "8280 8282",
       ""},
      {"a note for print alone", {.annotations = {"/Subtype /Text /F 32 /Contents (Ask)"}}, "8280", ""},
      {"a hidden note", {.annotations = {"/Subtype /Text /F 2"}}, "", ""},
      {"tab order", tagged("/Subtype /Text /Contents (Ask)", ""), "8286", ""},
      {"unknown annotation", tagged("/Subtype /New /Contents (Ask)"), "", ""},
      {"unknown annotation without text", tagged("/Subtype /New"), "8282 8284", "8282 8284"},
      {"no way back from an annotation",
       {.structure = "Annot(0 @0)", .annotations = {"/Subtype /Text /Contents (Ask)"}},
       "8280",
       ""},
      {"trap net", {.annotations = {"/Subtype /TrapNet /F 2"}}, "8285", ""},
      {"printer's mark", {.annotations = {"/Subtype /PrinterMark /AP << /N 12 0 R >>"}}, "8296", ""},
      {"clip with an empty text",
       tagged("/Subtype /Screen /Contents (Film) /A << /R << /C << /S /MCD /CT () /Alt [() ()] >> >> >>"), "8293",
       "8293"},
  };
  const TemporaryFolder folder;
  for (const auto& [name, sample, broken, left, told] : cases) {
    // Every case writes over the same file. Convert saves to that path as well, so the second
    // examination reads what the conversion wrote and not a document in memory.
    const std::string path = folder.Write("sample.pdf", sample.File());
    EXPECT_EQ(Broken(path), broken) << name;
    // Compares the result with whether anything is expected to be left, so a conversion may
    // neither fail in silence nor claim success with something still broken.
    EXPECT_EQ(Convert(path), *left == '\0') << name;
    EXPECT_EQ(Broken(path), left) << name;
    // The program runs only for cases that expect a structure. For the others both strings are
    // empty, and an empty text is found at the start of any text, so the check below passes. The
    // doubled backslash leaves it to tr to read the line end.
    const std::string structure = *told ? Output("pdfinfo -struct " + path + " | tr -d ' :\\n'") : "";
    EXPECT_NE(structure.find(told), structure.npos) << name << ": " << structure;
  }
}

// Opens the converted file again, so that the parents are tested as they were saved.
TEST(PdfUa, LeadsFromElementsUpToTheRoot) {
  const TemporaryFolder folder;
  const std::string path = folder.Write("sample.pdf", Sample().File());
  ASSERT_TRUE(Convert(path));
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  const QPD_StructTree* tree = QPD_StructTree::Of(document.get());
  // Without this the loop would have nothing to check in an empty tree, and the test would pass.
  ASSERT_FALSE(tree->Kids().empty());
  // Compares pointers: the entry P of a top element has to lead to the root object itself, and a
  // dictionary with equal entries would not do.
  for (const QPD_StructNode* kid : tree->Kids()) EXPECT_EQ(kid->Dict()->GetDictionary("P"), tree->Root());
}

// An empty title makes the conversion look for one. The only H1 supplies it if no element with
// content stands before it; the empty P of the first case does no harm. With a filled paragraph in
// front, or with two H1, the title is the file name without its ending, hence "sample".
TEST(PdfUa, NamesADocumentWithoutTitleByItsOnlyHeading) {
  const TemporaryFolder folder;
  // The two blanks between the words are meant: the title comes out with one.
  const std::string river = "/H1 <</MCID 60>> BDC BT /F1 12 Tf 72 500 Td (The  river) Tj ET EMC ";
  const std::string lake = "/H1 <</MCID 61>> BDC BT /F1 12 Tf 72 400 Td (The lake) Tj ET EMC ";
  const struct {
    Sample sample;
    const char16_t* title;
  } cases[] = {{{.structure = "P() H1(60) P(0)", .content = river, .title = ""}, u"The river"},
               {{.structure = "P(0) H1(60)", .content = river, .title = ""}, u"sample"},
               {{.structure = "H1(60) H1(61)", .content = river + lake, .title = ""}, u"sample"}};
  for (const auto& [sample, title] : cases) {
    const std::string path = folder.Write("sample.pdf", sample.File());
    ASSERT_TRUE(Convert(path));
    // Reads the title from the metadata packet of the saved file.
    EXPECT_EQ(QPD_Document::Open(path, "")->Part<QPD_Metadata>().PacketText("Title"), title);
  }
}

// A document that claims a standard it does not keep must lose the claim, but only the claim to
// the part that the conversion is about.
TEST(PdfUa, ClaimsNothingThatADocumentDoesNotKeep) {
  const TemporaryFolder folder;
  const std::string path = folder.Write(
      "sample.pdf",
      Sample{.structure = "Figure(0)", .catalog = "/Lang (en) /ViewerPreferences << /DisplayDocTitle true >>"}.File());
  std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  document->Part<QPD_Metadata>().Create();
  // A false claim, as the figure has no text and a conversion cannot make one up. That is why 8239
  // is still reported after the conversion, while 8213 is gone.
  document->Part<QPD_Metadata>().SetUaPart(1);
  ASSERT_TRUE(document->Save(path));
  EXPECT_EQ(Broken(path), "8213 8239");
  EXPECT_FALSE(Convert(path));  // looks at the claim, too
  EXPECT_EQ(Broken(path), "8239");
  // What another part asks for is another matter.
  document = QPD_Document::Open(path, "");
  // Part 2 is not what the conversion checks, so its failure says nothing about this claim, which
  // has to survive. The helper's own check holds as well, since a part of 2 is not 1.
  document->Part<QPD_Metadata>().SetUaPart(2);
  ASSERT_TRUE(document->Save(path));
  EXPECT_FALSE(Convert(path));
  // Convert works on a document of its own and writes the file anew. The one at hand still has the
  // old state, so it is replaced before anything is read.
  document = QPD_Document::Open(path, "");
  EXPECT_EQ(document->Part<QPD_Metadata>().UaPart(), 2);
  // Readers look for this before they use any tag.
  EXPECT_TRUE(document->Catalog()->GetDictionary("MarkInfo")->GetBoolean("Marked"));
}

// The structure holds one element, which belongs to the comment, while the text of the page has no
// tags at all. A tree that is not empty must not be taken for a tagged page: the text gets
// paragraphs from its layout, and the element that was there keeps its text.
TEST(PdfUa, TagsPagesByTheirLayoutWhereOnlyACommentHasTags) {
  const TemporaryFolder folder;
  const std::string path =
      folder.Write("sample.pdf", Sample{.structure = "Annot{/Alt (Ask Ann)}(@0)",
                                        .content = "BT /F1 12 Tf 72 500 Td (First) Tj 0 -60 Td (Second) Tj ET",
                                        .annotations = {"/Subtype /Text /Contents (Ask)"}}
                                     .File());
  EXPECT_TRUE(Convert(path));
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  // Puts down each element of the page as its type, then its alternate text, then a blank. Only
  // the comment has such a text, so "AnnotAsk Ann" is one element, and the order shows that the
  // paragraphs come first. The lines of the sample are 60 apart at a size of 12, which makes them
  // two paragraphs.
  std::u16string elements;
  for (const QPD_StructElement* element : QPD_StructTree::Of(document.get())->ElementsOn(document->Page(0)))
    elements += text::FromUtf8(element->Type()) + element->Text(kStructAlternateText) + u" ";
  EXPECT_EQ(elements, u"Document P P AnnotAsk Ann ");
}

// The baselines are 14 apart at a size of 12, so both lines belong to one paragraph. No blank is
// painted between "Two" and "lines", and a reader that joins the strings would say "Twolines".
TEST(PdfUa, KeepsTheWordsOfLinesApart) {
  const std::string lines = "BT /F1 12 Tf 72 500 Td (Two) Tj 0 -14 Td (lines) Tj ET";
  // The first sample has no tags for this text and gets them by its layout. The second has both
  // lines in one marked sequence already, so the gap has to be mended inside existing tags.
  const Sample cases[] = {
      {.content = lines},
      // Browsers tag them together, without a blank.
      {.structure = "P(60)", .content = "/P <</MCID 60>> BDC " + lines + " EMC", .catalog = "/Lang (en)"}};
  const TemporaryFolder folder;
  for (const Sample& sample : cases) {
    const std::string path = folder.Write("sample.pdf", sample.File());
    EXPECT_TRUE(Convert(path));
    // Asks a program that has no part in the conversion, so the words count as other readers find
    // them.
    const std::string structure = Output("pdfinfo -struct-text '" + path + "'");
    EXPECT_NE(structure.find("Two lines"), std::string::npos) << structure;
  }
}

// Words whose letters are painted out of order, as happens when some letters come from another
// font, have to be read in the order of their places.
TEST(PdfUa, PutsLettersOfAnotherFontIntoTheirWords) {
  // The first array paints H, a gap, a blank with t, a gap and n; the second paints both letters e
  // into the gaps. In Helvetica H is 722 wide, which is 8.664 at size 12, just where the second
  // array starts. Its first e fills 722 to 1278. The next 556 skip the blank and t, and the second
  // e fills 1834 to 2390, where n begins. Read by place this is "He ten", read in the order of
  // painting "H tnee".
  const std::string line = "BT /F1 12 Tf 72 500 Td [(H) -556 ( t) -556 (n)] TJ 8.664 0 Td [(e) -556 (e)] TJ ET";
  // The third sample paints the end first: "e ten" starts at 80.664, then the position goes back
  // by 8.664 to 72 for the H.
  const Sample cases[] = {
      {.content = line},
      {.structure = "P(60)", .content = "/P <</MCID 60>> BDC " + line + " EMC", .catalog = "/Lang (en)"},
      {.structure = "P(60)",
       .content = "/P <</MCID 60>> BDC BT /F1 12 Tf 80.664 0 Td (e ten) Tj -8.664 0 Td (H) Tj ET EMC",
       .catalog = "/Lang (en)"}};
  const TemporaryFolder folder;
  for (const Sample& sample : cases) {
    const std::string path = folder.Write("sample.pdf", sample.File());
    EXPECT_TRUE(Convert(path));
    // Takes the quoted strings out of the output and removes quotes and line ends, so it does not
    // matter into how many strings the words are split.
    const std::string words = Output("pdfinfo -struct-text '" + path + "' | grep -o '\".*\"' | tr -d '\"\n'");
    EXPECT_NE(words.find("He ten"), std::string::npos) << words;
  }
}

// Hebrew runs from right to left, but a number within it is read from left to right. Turning the
// whole line around letter by letter would tear the number from its full stop.
TEST(PdfUa, LeavesNumbersAmongHebrewWordsWhole) {
  const TemporaryFolder folder;
  // Object 8 is Helvetica with a map that turns the codes from 61 to 68 into Hebrew letters from
  // U+05D0 on; object 7 is the plain font. The letters are painted at 150, the number at 120 and
  // the full stop at 116.66, which is left of the number because the sentence ends there. Read
  // correctly, the stop follows the number as "555.".
  const std::string path = folder.Write(
      "hebrew.pdf",
      Pdf({"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R /MarkInfo << /Marked true >> /Lang (he) >>",
           "<< /Type /Pages /Count 1 /Kids [3 0 R] /MediaBox [0 0 400 400] >>",
           "<< /Type /Page /Parent 2 0 R /Contents 4 0 R /StructParents 0 /Resources << /Font << /F 7 0 R /H 8 0 R >> "
           ">> >>",
           Stream("/P << /MCID 0 >> BDC BT /H 12 Tf 150 300 Td (ba) Tj /F 12 Tf -30 0 Td (555) Tj -3.34 0 Td (.) Tj ET "
                  "EMC"),
           "<< /Type /StructTreeRoot /K 6 0 R /ParentTree << /Nums [0 [6 0 R]] >> >>",
           "<< /S /P /P 5 0 R /Pg 3 0 R /K 0 >>", "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
           "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /ToUnicode 9 0 R >>",
           Stream("1 begincodespacerange <00> <FF> endcodespacerange 1 beginbfrange <61> <68> <05D0> endbfrange")}));
  EXPECT_TRUE(Convert(path));
  const std::string words = Output("pdfinfo -struct-text '" + path + "'");
  EXPECT_NE(words.find("555."), std::string::npos) << words;
}

// Both numbers in use are the highest that a signed integer of 32 bits can hold. Counting on from
// the highest number would overflow, so a new element needs a free number from elsewhere. Only the
// first sequence has an element; the second carries a number that no element knows.
TEST(PdfUa, GivesEachNewElementItsContentWhateverNumbersAreInUse) {
  const TemporaryFolder folder;
  const std::string path =
      folder.Write("sample.pdf", Sample{.structure = "P(2147483647)",
                                        .content = "/P <</MCID 2147483647>> BDC BT /F1 12 Tf 72 500 Td (One) Tj ET EMC "
                                                   "/P <</MCID 2147483646>> BDC BT /F1 12 Tf 72 400 Td (Two) Tj ET EMC"}
                                     .File());
  EXPECT_TRUE(Convert(path));
  // Compares the whole structure: each paragraph must have its own text, neither both nor none.
  // Warnings of the program are joined to the output and then filtered out, so that they do not
  // upset the comparison.
  EXPECT_EQ(Output("pdfinfo -struct-text '" + path + "' 2>&1 | grep -v Warning"),
            "Document\n  P (block)\n    \"One\"\n  P (block)\n    \"Two\"\n");
}

// The number 77 stands in the content twice, once on an empty sequence inside the paragraph and
// once on a sequence of its own, but no element has it. Were it left there, it would point to an
// element that does not exist, or to the wrong one if the number were given out again.
TEST(PdfUa, LeavesNoNumberOfALostElementBehind) {
  const TemporaryFolder folder;
  const std::string path = folder.Write(
      "sample.pdf", Sample{.structure = "P(0)",
                           .content = "/P <</MCID 0>> BDC BT /F1 12 Tf 72 500 Td (One) Tj ET "
                                      "/Span <</MCID 77>> BDC EMC BT /F1 12 Tf 99 500 Td (more) Tj ET EMC "
                                      "/P <</MCID 77>> BDC BT /F1 12 Tf 72 400 Td (Two) Tj ET /Span BMC EMC EMC"}
                        .File());
  EXPECT_TRUE(Convert(path));
  // Ends with the command that counts, so each check only appends its pattern. The content has to
  // be unpacked first, as grep could not find operators in compressed streams. It counts lines,
  // not matches.
  const std::string count = "qpdf --qdf --object-streams=disable '" + path + "' - | grep -c ";
  EXPECT_EQ(Output(count + "'MCID 77'"), "0\n");
  EXPECT_EQ(Output(count + "/Artifact"), "1\n") << "none cuts the sequence that has its element";
}

// The first of the two widths belongs to the highest code that a signed integer of 32 bits can
// hold, so the code of the second no longer fits into one. Without any structure the conversion
// has to read the layout, and with it the widths of this font.
TEST(PdfUa, ReadsTheLayoutOfTextInAFontWithNumbersThatNoneHas) {
  std::string file = Sample{.structure = "", .content = "BT /F1 12 Tf 72 500 Td (Text) Tj ET"}.File();
  const std::string font = "/BaseFont /Helvetica ";
  // Goes right behind the name of the base font, and so into the font dictionary that the text
  // uses.
  file.insert(file.find(font) + font.size(), "/FirstChar 2147483647 /Widths [500 500] ");
  const TemporaryFolder folder;
  EXPECT_TRUE(Convert(folder.Write("sample.pdf", file)));
}

// The number 5 stands in the content of the form Outer, but the reference does not name the form.
// By the standard a reference without Stm means the content of the page, where no such number
// exists.
TEST(PdfUa, WritesTheFormIntoAReferenceThatLeavesItOut) {
  const TemporaryFolder folder;
  const std::string path = folder.Write(
      "sample.pdf",
      Sample{.structure = "H1(0) Figure{/Alt (Square) /K << /Type /MCR /MCID 5 >>}", .content = "/Outer Do"}.File());
  EXPECT_TRUE(Convert(path));
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  const QPD_Dictionary* forms = document->Page(0)->GetDictionary("Resources")->GetDictionary("XObject");
  // Searches by the form and not by the page. A reference that still meant the page would not be
  // found here, and the assertion would stop the test before the pointer is used.
  const QPD_MarkedContentRef* reference =
      QPD_StructTree::Of(document.get())->FindMarkedContent(forms->GetStream("Outer")->Dict(), 5);
  ASSERT_TRUE(reference);
  EXPECT_EQ(reference->Parent()->Type(), "Figure");
}

// A form whose content belongs to elements may be painted once only, as its numbers cannot stand
// for two places. A form that merely looks tagged must not suffer from that rule.
TEST(PdfUa, LetsAFormWithoutTagsBePaintedAgain) {
  const TemporaryFolder folder;
  const std::string path = folder.Write("sample.pdf", Sample{.content = "/Artifact BMC /Fm Do /Fm Do EMC"}.File());
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  QPD_Dictionary* forms = document->Page(0)->GetDictionary("Resources")->GetDictionary("XObject");
  // Gives the form a key into the parent tree although no element refers to its content. This
  // entry is what makes the second painting count as 8299, and the conversion gets rid of that
  // without any loss.
  forms->GetStream("Fm")->Dict()->Set("StructParents", host::NewInteger(9));
  ASSERT_TRUE(document->Save(path));
  EXPECT_EQ(Broken(path), "8299");
  EXPECT_TRUE(Convert(path));
}

// PDF/UA-1 builds on PDF 1.7, so a header with a later version has to go back to it.
TEST(PdfUa, IsAKindOfPdf17) {
  const TemporaryFolder folder;
  for (const char* later : {"%PDF-2.0", "%PDF-1.8"}) {
    // The header "%PDF-x.y" has eight characters and so do both replacements, so no byte behind it
    // moves and the offsets in the file stay right.
    const std::string path = folder.Write("sample.pdf", Sample().File().replace(0, 8, later));
    EXPECT_TRUE(Convert(path));
    EXPECT_TRUE(Read(path).starts_with("%PDF-1.7")) << later;
  }
}

// The same words on two pages are either a repeated furnishing, which a reader should hear once,
// or text that goes on. The first case is a header cell, which counts as repeated although its
// height differs between the pages. The second is a paragraph at the same place on both. The third
// is a paragraph at 50 on one page and 700 on the next, so its word is said twice.
TEST(PdfUa, SaysOnceWhatIsPaintedAgain) {
  const auto tagged = [](const std::string& place) {
    return "/P <</MCID 60>> BDC BT /F1 12 Tf " + place + " Td (Town) Tj ET EMC";
  };
  // One element with content on both pages: number 60 on page object 3 and number 60 on page
  // object 4. That is no clash, since numbers count within one page's content.
  const std::string kids = "{/Pg 3 0 R /K [60 << /Type /MCR /Pg 4 0 R /MCID 60 >>]}";
  const struct {
    const char* name;
    std::string structure;
    std::string first;
    std::string second;
    const char* words = "\"Town\"\n";
  } cases[] = {
      {"the head of a table on each of its pages", "Table(TR(TH" + kids + "))", tagged("72 500"), tagged("72 700")},
      {"a box that stays in its place", "P" + kids, tagged("72 700"), tagged("72 700")},
      {"a paragraph that goes on with the same word", "P" + kids, tagged("72 50"), tagged("72 700"),
       "\"Town\"\n\"Town\"\n"},
  };
  const TemporaryFolder folder;
  for (const auto& [name, structure, first, second, words] : cases) {
    const std::string path =
        folder.Write("sample.pdf", Sample{.structure = structure, .content = first, .pages = 2}.File());
    std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    // The content given to the sample is for the first page only, so the second page gets its
    // stream here.
    QPD_Stream* content = host::NewStream(second);
    // A stream has to be an object of its own in the file, so it is added to the document before
    // the page refers to it.
    document->Add(content);
    document->Page(1)->Set("Contents", content);
    // Without these resources the name F1 would mean nothing on the second page, and its text
    // would have no font.
    document->Page(1)->Set("Resources", document->Page(0)->GetDictionary("Resources")->Clone());
    ASSERT_TRUE(document->Save(path));
    EXPECT_TRUE(Convert(path)) << name;
    EXPECT_EQ(Output("pdfinfo -struct-text '" + path + "' | grep -o '\".*\"'"), words) << name;
  }
}

// The annotation has no Contents, but its appearance paints the word "Draft". That word is what
// everyone sees, so it becomes the description.
TEST(PdfUa, TakesTheTextOfAnAnnotationFromWhatItShows) {
  const TemporaryFolder folder;
  const std::string path = folder.Write("sample.pdf", Sample{.annotations = {"/Subtype /FreeText"}}.File());
  std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  QPD_Dictionary* appearances = host::NewDictionary();
  QPD_Stream* shown = host::NewStream("BT /F1 12 Tf (Draft) Tj ET");
  document->Add(shown);
  // The appearance is a form with names of its own; the font F1 has to be found in its resources
  // to make its text readable.
  shown->Dict()->Set("Resources", document->Page(0)->GetDictionary("Resources")->Clone());
  appearances->Set("N", shown);
  document->Page(0)->GetArray("Annots")->Value(0)->Dictionary()->Set("AP", appearances);
  ASSERT_TRUE(document->Save(path));
  EXPECT_TRUE(Convert(path));
  // The description was written by Convert into the file, so the file is read again.
  document = QPD_Document::Open(path, "");
  EXPECT_EQ(document->Page(0)->GetArray("Annots")->Value(0)->Dictionary()->GetText("Contents"), u"Draft");
}

// The grey word at 73, 699 lies one unit beside the black one at 72, 700 and is its shadow, which
// a reader would say a second time. The third word stands 20 lower and is a true repetition. So
// just one ActualText may appear: none would leave the shadow audible, and two would silence a
// word that counts.
TEST(PdfUa, SilencesTheShadowsOfWords) {
  const TemporaryFolder folder;
  const std::string path =
      folder.Write("sample.pdf", Sample{.structure = "P(60)",
                                        .content = "/P <</MCID 60>> BDC BT /F1 12 Tf .6 g 73 699 Td (Town) Tj ET "
                                                   "BT /F1 12 Tf 0 g 72 700 Td (Town) Tj 0 -20 Td (Town) Tj ET EMC"}
                                     .File());
  EXPECT_TRUE(Convert(path));
  // The option a makes grep treat the output as text even if it holds other bytes.
  EXPECT_EQ(Output("qpdf --qdf --object-streams=disable '" + path + "' - | grep -ac ActualText"), "1\n");
}

// Three figures describe a place but have no content, and everything that is painted there is an
// artifact. The picture covers 72 to 172 and 500 to 600, which is exactly the box of the second
// figure. The first box reaches down to 480 and so takes in more than the picture. In the third
// box there is nothing but a rule one unit high.
TEST(PdfUa, GivesAPictureToTheFigureThatDescribesItsPlace) {
  const auto figure = [](const std::string& box) {
    return " Figure{/Alt (Hill) /Pg 3 0 R /A << /O /Layout /BBox [" + box + "] >>}()";
  };
  const TemporaryFolder folder;
  const std::string path = folder.Write(
      "sample.pdf",
      Sample{.structure = "P(60)" + figure("72 480 172 600") + figure("72 500 172 600") + figure("300 500 400 600"),
             .content = "/P <</MCID 60>> BDC BT /F1 12 Tf 72 700 Td (Town) Tj ET EMC "
                        "/Artifact BMC 72 500 100 100 re f EMC "
                        "/Artifact BMC 300 500 100 1 re f 72 40 400 1 re f EMC"}
          .File());
  EXPECT_TRUE(Convert(path));
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  std::string pictures;
  host::ForAllElements(QPD_StructTree::Of(document.get())->Kids(), [&](const QPD_StructElement* element) {
    // Writes the number of kids of each figure in the order of the tree, so "010" means that the
    // second figure alone got the picture.
    if (element->Type() == "Figure") pictures += std::to_string(element->Kids().size());
  });
  EXPECT_EQ(pictures, "010") << "Around a picture and its caption, around the picture, and around a rule alone.";
}

// Headers and footers are artifacts, but a link in them still needs an element, with its text
// taken from what is painted under it. Those elements go before or after the text of the page,
// depending on where they stand.
TEST(PdfUa, ReadsLinksOfRunningTitlesBesideThePage) {
  const std::string link = "/Subtype /Link /A << /S /URI /URI (x.org/1) >> /Rect ";
  const TemporaryFolder folder;
  // The moves add up: "Home" is at 72, 750, "Imprint" at 72, 30 and "us" at 400, 18. The first two
  // links cover "Imprint" and "us" and have the same target, the third covers "Home". The order of
  // the annotations thus differs from the order on the page.
  const std::string path =
      folder.Write("sample.pdf",
                   Sample{.structure = "Sect(P(60) P(61))",
                          .content = "/Artifact BMC BT /F1 12 Tf 72 750 Td (Home) Tj 0 -720 Td (Imprint) Tj 328 -12 Td "
                                     "(us) Tj ET EMC /P <</MCID 60>> BDC BT /F1 12 Tf 72 700 Td (Town) Tj ET EMC "
                                     "/P <</MCID 61>> BDC BT /F1 12 Tf 72 600 Td (River) Tj ET EMC",
                          .annotations = {link + "[72 28 120 42]", link + "[400 16 420 30]", link + "[72 748 110 762]"}}
                       .File());
  EXPECT_TRUE(Convert(path));
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  std::u16string read;
  host::ForAllElements(QPD_StructTree::Of(document.get())->Kids(), [&](const QPD_StructElement* element) {
    // Looks at the first kid of a Link only. If "us" had a Link that starts with its own
    // annotation, another word would show up in the result.
    const QPD_ObjectRef* link = element->Type() == "Link" ? element->Kids().front()->ObjectReference() : nullptr;
    read += link ? link->Target()->GetText("Contents") + u" " : element->Type() == "P" ? u"P " : u"";
  });
  EXPECT_EQ(read, u"Home P P Imprint ") << "The last link goes on in the next line.";
}

// A link needs a description even where no words lie under it. The samples go from the best source
// to the poorest: the content of the Link element, the text of a figure in it, its own alternate
// text, and at last the target.
TEST(PdfUa, DescribesLinksWithoutWords) {
  const std::string link = "/Subtype /Link /A << /S /URI /URI (x.org/1) >> /Rect ";
  const TemporaryFolder folder;
  // The first box lies far below the text but shares its element with the second, so both say
  // "Next". GoBack is the name of the action. The name "end" leads through the name tree to object
  // 4, the second page, and gives "2"; "top" leads through the older Dests dictionary to object 3
  // and gives "1". Nothing defines "gone", so the name itself is used.
  const std::string path = folder.Write(
      "sample.pdf", Sample{.structure = "P(Link(60 @0 @1) Link(Figure{/Alt (Home)}(61) @2) Link{/Alt (Map)}(@3) "
                                        "Link(@4) Link(@5) Link(@6) Link(@7))",
                           .content = "/P <</MCID 60>> BDC BT /F1 12 Tf 72 700 Td (Next) Tj ET EMC "
                                      "/Figure <</MCID 61>> BDC q 20 0 0 20 72 600 cm /Im Do Q EMC",
                           .annotations = {link + "[72 30 100 31]", link + "[72 698 100 712]", link + "[72 600 92 620]",
                                           link + "[300 600 400 620]", "/Subtype /Link /A << /S /Named /N /GoBack >>",
                                           "/Subtype /Link /A << /S /GoTo /D (end) >>", "/Subtype /Link /Dest /top",
                                           "/Subtype /Link /Dest (gone)"},
                           .catalog = Sample().catalog + "/Dests << /top << /D [3 0 R /Fit] >> >> "
                                                         "/Names << /Dests << /Names [(end) [4 0 R /Fit]] >> >>",
                           .pages = 2}
                        .File());
  EXPECT_TRUE(Convert(path));
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  std::u16string texts;
  const QPD_Array& annotations = *document->Page(0)->GetArray("Annots");
  // Goes through the annotations in the order of the page and not of the tree, so each word of the
  // result belongs to the annotation at the same position above.
  for (int i = 0; i < annotations.Count(); ++i) texts += annotations.Value(i)->Dictionary()->GetText("Contents") + u" ";
  EXPECT_EQ(texts, u"Next Next Home Map GoBack 2 1 gone ");
}

// The first field reaches from 684 to 702, beside the line at 700 but above the one at 680. By
// place alone it would be called "Your town". The header cell in the same row holds both lines and
// gives the whole label, and the second field works the same way with 660 and 640.
TEST(PdfUa, DescribesAFieldByTheWholeLabelInTheCellBesideIt) {
  const auto line = [](int mcid, int y, const std::string& words) {
    return "/P <</MCID " + std::to_string(mcid) + ">> BDC BT /F1 12 Tf 72 " + std::to_string(y) + " Td (" + words +
           ") Tj ET EMC ";
  };
  const Sample sample{.structure = "Document(Table(TR(TH(60 61) TD(@0)) TR(TH(62 63) TD(@1))))",
                      .content = line(60, 700, "Your town") + line(61, 680, "and street") +
                                 line(62, 660, "Your phone") + line(63, 640, "at home"),
                      .annotations = {"/Rect [200 684 300 702] /Subtype /Widget /FT /Tx /T (one)",
                                      "/Rect [200 644 300 662] /Subtype /Widget /FT /Tx /T (two)"},
                      .catalog = Sample().catalog + "/AcroForm << /Fields [20 0 R 21 0 R] >>"};
  const TemporaryFolder folder;
  const std::string path = folder.Write("sample.pdf", sample.File());
  // The result is not checked, since this test asks only for the descriptions.
  Convert(path);
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  const QPD_Array* fields = document->Catalog()->GetDictionary("AcroForm")->GetArray("Fields");
  EXPECT_EQ(fields->Value(0)->Dictionary()->GetText("TU"), u"Your town and street");
  EXPECT_EQ(fields->Value(1)->Dictionary()->GetText("TU"), u"Your phone at home");
}

// The flag 65536 makes the field a push button, whose words stand inside its box. "Send" starts at
// 112, within 108 to 160. "Then" is in the same paragraph as the button and stands in front of it
// like a label, but must not be taken.
TEST(PdfUa, NamesAButtonByTheWordsPrintedOnIt) {
  const Sample sample{.structure = "P(60 Form(@0)) P(61)",
                      .content =
                          "/P <</MCID 60>> BDC BT /F1 12 Tf 72 700 Td (Then) Tj ET EMC "
                          "/P <</MCID 61>> BDC BT /F1 12 Tf 112 700 Td (Send) Tj ET EMC",
                      .annotations = {"/Rect [108 696 160 714] /Subtype /Widget /FT /Btn /Ff 65536 /T (one)"},
                      .catalog = Sample().catalog + "/AcroForm << /Fields [20 0 R] >>"};
  const TemporaryFolder folder;
  const std::string path = folder.Write("sample.pdf", sample.File());
  Convert(path);
  const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  const QPD_Array* fields = document->Catalog()->GetDictionary("AcroForm")->GetArray("Fields");
  EXPECT_EQ(fields->Value(0)->Dictionary()->GetText("TU"), u"Send");
}

// Two boxes belong to one field in both rounds, but they mean different things. A text field shows
// the same input twice, so one description on the field is enough. The flag 32768 makes a group of
// radio buttons, where each button is a different answer and needs a text of its own, while the
// field gets none.
TEST(PdfUa, DescribesWhatIsTypedOnceAndEachButtonOfAGroup) {
  for (const auto& [type, ofField, ofWidgets] :
       {std::tuple("/FT /Tx", u"Yes", u""), std::tuple("/FT /Btn /Ff 32768", u"", u"Yes No ")}) {
    // A box ten units wide. With boxes at 72 and 172 the labels at 84 and 184 each begin two units
    // to the right of their box.
    const auto widget = [](int left) {
      return "/Subtype /Widget /Parent 22 0 R /Rect [" + std::to_string(left) + " 700 " + std::to_string(left + 10) +
             " 710]";
    };
    // The field is listed as the third annotation to get the object number 22 that the boxes name
    // as their parent. Its flag 2 hides it, so that it needs no element itself.
    const Sample sample{
        .structure = "P(Form(@0) 60 Form(@1) 61)",
        .content =
            "/P <</MCID 60>> BDC BT /F1 12 Tf 84 700 Td (Yes) Tj ET EMC "
            "/P <</MCID 61>> BDC BT /F1 12 Tf 184 700 Td (No) Tj ET EMC",
        .annotations = {widget(72), widget(172), "/F 2 /T (smoker) /Kids [20 0 R 21 0 R] " + std::string(type)},
        .catalog = Sample().catalog + "/AcroForm << /Fields [22 0 R] >>"};
    const TemporaryFolder folder;
    const std::string path = folder.Write("sample.pdf", sample.File());
    Convert(path);
    const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    const QPD_Array* fields = document->Catalog()->GetDictionary("AcroForm")->GetArray("Fields");
    EXPECT_EQ(fields->Value(0)->Dictionary()->GetText("TU"), ofField);
    // Collects the texts of the elements that have one. The empty result of the text field means
    // that no element got any.
    std::u16string texts;
    host::ForAllElements(QPD_StructTree::Of(document.get())->Kids(), [&](const QPD_StructElement* element) {
      const std::u16string text = element->Text(kStructAlternateText);
      if (!text.empty()) texts += text + u" ";
    });
    EXPECT_EQ(texts, ofWidgets) << "A text in place of the field would silence what was typed.";
  }
}

// The packet is one that lenient readers accept and strict ones refuse. It has an unusual prefix
// for RDF, Producer both as an attribute and as an element, two descriptions about different
// things, and the prefix xmp without a declaration.
TEST(PdfUa, LeavesMetadataThatStrictReadersTake) {
  const TemporaryFolder folder;
  const std::string path = folder.Write("sample.pdf", Sample().File());
  std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
  document->Part<QPD_Metadata>().Create();
  QPD_Stream* metadata = document->Catalog()->GetStream("Metadata");
  // The stream loses its type as well, and the conversion has to put it back.
  metadata->Dict()->Remove("Type");
  metadata->SetData(
      "<r:RDF xmlns:r=\"http://www.w3.org/1999/02/22-rdf-syntax-ns#\" xmlns:pdf=\"http://ns.adobe.com/pdf/1.3/\">"
      "<r:Description r:about=\"a\" pdf:Producer=\"First\"><pdf:Producer>Second</pdf:Producer></r:Description>"
      "<r:Description r:about=\"b\"><xmp:Label>Red</xmp:Label></r:Description></r:RDF>");
  ASSERT_TRUE(document->Save(path));
  EXPECT_TRUE(Convert(path));
  document = QPD_Document::Open(path, "");
  EXPECT_TRUE(document->Catalog()->GetStream("Metadata")->Dict()->IsName("Type", "Metadata"));
  // What the document told must still be there: the first Producer, the label, now with its prefix
  // declared, and the new claim.
  const std::string packet = document->Part<QPD_Metadata>().Packet();
  for (const char* part : {"First", "xmlns:xmp=", ">Red<", "pdfuaid:part"})
    EXPECT_NE(packet.find(part), packet.npos) << part;
  // A property may have one value only, so the second Producer goes. All descriptions in a packet
  // have to be about the same thing, so the one about "b" is gone while its label stays.
  for (const char* part : {"Second", "about=\"b\""}) EXPECT_EQ(packet.find(part), packet.npos) << part;
}

// PDF/A wants each schema that it does not know itself to be described in the packet, and that of
// PDF/UA is one of them. Without the description the new claim would break the older one. A
// document that makes no claim to PDF/A needs no description.
TEST(PdfUa, ExplainsItsClaimToArchives) {
  // An opened list with one entry, to be closed by the text in end after the address of a schema.
  // The prefixes e and s are not the usual ones, so the list has to be recognised by its
  // namespace.
  const std::string list =
      "<e:schemas xmlns:e='http://www.aiim.org/pdfa/ns/extension/'><rdf:Bag><rdf:li rdf:parseType='Resource'>"
      "<s:namespaceURI xmlns:s='http://www.aiim.org/pdfa/ns/schema#'>";
  const std::string end = "</s:namespaceURI></rdf:li></rdf:Bag></e:schemas>";
  const std::string own = "http://www.aiim.org/pdfua/ns/id/";
  const struct {
    std::string claim;
    std::string schemas;
    std::string explained;
  } cases[] = {
      {"", "", ""},
      {"pdfaid:part='2'", "", own + " "},
      {"pdfaid:part='2'", list + "http://example.org/" + end, "http://example.org/ " + own + " "},
      {"pdfaid:part='2'", list + own + end, own + " "},
  };
  const TemporaryFolder folder;
  for (const auto& [claim, schemas, explained] : cases) {
    const std::string path = folder.Write("sample.pdf", Sample().File());
    std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    document->Part<QPD_Metadata>().Create();
    document->Catalog()
        ->GetStream("Metadata")
        ->SetData(
            "<rdf:RDF xmlns:rdf='http://www.w3.org/1999/02/22-rdf-syntax-ns#'><rdf:Description rdf:about='a' "
            "xmlns:pdfaid='http://www.aiim.org/pdfa/ns/id/' " +
            claim + ">" + schemas + "</rdf:Description></rdf:RDF>");
    ASSERT_TRUE(document->Save(path));
    EXPECT_TRUE(Convert(path));
    const std::string packet = QPD_Document::Open(path, "")->Part<QPD_Metadata>().Packet();
    pugi::xml_document xml;
    // A packet that is no longer well formed ends the test here, instead of looking like one
    // without any schemas.
    ASSERT_TRUE(xml.load_string(packet.c_str()));
    std::string found;
    // The last step compares the local name, because the prefix differs between entries that were
    // there and those that were added. The addresses are joined in document order, each with a
    // blank behind it.
    for (const pugi::xpath_node& name : xml.select_nodes("//rdf:Bag/rdf:li/*[local-name()='namespaceURI']"))
      found += name.node().text().get() + std::string(" ");
    EXPECT_EQ(found, explained) << packet;
  }
}

// XFA may be dropped when the ordinary fields can stand in for it. When the document needs XFA to
// be shown at all, or has a signature as its only ordinary field, dropping it would lose the form.
// Then it stays, and the conversion has to fail with 8275.
TEST(PdfUa, LosesNoFormThatIsXfaAlone) {
  const struct {
    const char* type;
    bool needsRendering;
    bool isKept;
  } cases[] = {{"/Tx", false, false}, {"/Tx", true, true}, {"/Sig", false, true}};
  const TemporaryFolder folder;
  for (const auto& [type, needsRendering, isKept] : cases) {
    // The field has a description already, so that XFA is the only thing that can decide the
    // result.
    const Sample sample{.annotations = {std::string("/Subtype /Widget /T (name) /TU (Name) /FT ") + type},
                        .catalog = Sample().catalog + "/AcroForm << /Fields [20 0 R] >>"};
    const std::string path = folder.Write("sample.pdf", sample.File());
    std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    document->Catalog()->Set("NeedsRendering", host::NewBoolean(needsRendering));
    // Asking for dynamic rendering is what PDF/UA forbids, so the form breaks 8275 for as long as
    // this stream is there.
    document->Catalog()
        ->GetDictionary("AcroForm")
        ->Set("XFA", host::NewStream("<config><dynamicRender>required</dynamicRender></config>"));
    ASSERT_TRUE(document->Save(path));
    EXPECT_EQ(Convert(path), !isKept);
    EXPECT_EQ(Broken(path), isKept ? "8275" : "");
    EXPECT_EQ(QPD_Document::Open(path, "")->Catalog()->GetDictionary("AcroForm")->Has("XFA"), isKept);
  }
}

// Small files can ask for enormous work by repeating or chaining things. No time is measured here;
// a conversion that did all that work would show by not coming to an end.
TEST(PdfUa, IsSoonReachedHoweverOftenASmallFileRepeatsItself) {
  constexpr int kMany = 20'000;
  const auto repeat = [](const std::string& piece, int times) {
    std::string all;
    for (int i = 0; i < times; ++i) all += piece;
    return all;
  };
  std::string roles;
  // Maps R0 to R1, R1 to R2 and so on for 20,000 steps, and the last name is no standard type.
  // Following the chain anew from each of its names would take about 200 million steps.
  for (int i = 0; i < kMany; ++i) roles += "/R" + std::to_string(i) + " /R" + std::to_string(i + 1) + " ";
  // Names the same class 2,000 times on one cell, and that class has 20,000 attribute
  // dictionaries. With 21 such cells, looking at each one every time would mean 840 million
  // visits.
  const std::string names = "{/C [" + repeat("/X ", kMany / 10) + "]}";
  const std::string classes = "/ClassMap << /X [" + repeat("<< /O /Layout >> ", kMany) + "] >>";
  const struct {
    const char* name;
    Sample sample;
    bool isReached = true;
  } cases[] = {
      {"a long way from role to role", {.structure = "P(0)", .root = "/RoleMap << " + roles + ">>"}},
      {"rows that lack millions of cells",
       {.structure = "Table(TR(TD(0)" + repeat(" TD", 900) + ")" + repeat(" TR(TD)", kMany) + ")"},
       false},
      {"the same class again and again",
       {.structure = "Table(TR(TD" + names + "(0)" + repeat(" TD" + names, 20) + "))", .root = classes}},
  };
  const TemporaryFolder folder;
  for (const auto& [name, sample, isReached] : cases)
    EXPECT_EQ(Convert(folder.Write("a.pdf", sample.File())), isReached) << name;
}

// Text in a form that is painted many times needs tags for each place, which multiplies the
// content. If every copy also carried all the names of the others, the file would grow with the
// square of the places.
TEST(PdfUa, GivesEachPlaceOfAFormOnlyTheNamesThatItNeeds) {
  std::vector<std::string> objects = {"<< /Type /Catalog /Pages 2 0 R >>", "<< /Type /Pages /Count 1 /Kids [3 0 R] >>",
                                      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 612 792] /Contents 4 0 R /Resources "
                                      "<< /XObject << /X 6 0 R >> >> >>",
                                      Stream("/X Do"), "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>"};
  constexpr int kLast = 9;
  // The number of a form is its place in the list, so the forms have to be added in order right
  // after the font, object 5. Objects 6, 7 and 8 each paint the next one ten times, which brings
  // the text of object 9 to 10 * 10 * 10 = 1000 places.
  for (int form = 6; form < kLast; ++form)
    objects.push_back(Stream(
        "/X Do /X Do /X Do /X Do /X Do /X Do /X Do /X Do /X Do /X Do",
        "/Subtype /Form /BBox [0 0 612 792] /Resources << /XObject << /X " + std::to_string(form + 1) + " 0 R >> >>"));
  objects.push_back(Stream("BT /F 9 Tf 9 9 Td (Text) Tj ET",
                           "/Subtype /Form /BBox [0 0 612 792] /Resources << /Font << /F 5 0 R >> >>"));
  const TemporaryFolder folder;
  const std::string path = folder.Write("forms.pdf", Pdf(objects));
  Convert(path);
  constexpr size_t kForEachOfThousandPlaces = 1000;
  // Allows about a thousand bytes for each of the thousand places, so a million in all. The result
  // of the conversion does not matter here.
  EXPECT_LT(Read(path).size(), 1000 * kForEachOfThousandPlaces);
}

// Starts from a sample that already has many faults, so that a damaged copy leads the conversion
// through many of its repairs. What counts is that it ends without a crash.
TEST(PdfUa, GetsThroughDamagedFiles) {
  const Sample sample{.structure = "H2(0) Figure(60) Table(P(1) TR(TH(2) TD)) LI(Link(@0)) Note Odd(3)",
                      .root = "/RoleMap << /P /P >>",
                      .content = "/P <</MCID 60>> BDC /Mute 9 Tf BT (ab) Tj ET /Artifact BMC /Outer Do EMC EMC /Fm Do",
                      .annotations = {"/Subtype /Link /Dest [4 0 R /Fit]", "/Subtype /Widget /FT /Tx /T (name)"},
                      .catalog = "/AcroForm << /Fields [21 0 R] >>",
                      .page = "",
                      .pages = 2};
  const TemporaryFolder folder;
  int converted = 0;
  for (unsigned variant = 0; variant < 300; ++variant) {
    const std::string path = folder.Write("damaged.pdf", Damaged(sample.File(), variant));
    // ConvertToPdfUa uses the document without asking whether it could be opened, so files that
    // are beyond reading, or that have no pages left, are sorted out first.
    const std::unique_ptr<QPD_Document> document = QPD_Document::Open(path, "");
    if (!document || document->PageCount() == 0) continue;
    // Whether it succeeds is open, but the checks inside the helper still apply: it ends within
    // 200 steps, claims the standard only when it is done, and can save the file.
    Convert(path);
    ++converted;
  }
  // More than half of the 300 variants have to get as far as the conversion, or the test would
  // pass by skipping nearly everything.
  EXPECT_GT(converted, 150);
}

}  // namespace
}  // namespace test
