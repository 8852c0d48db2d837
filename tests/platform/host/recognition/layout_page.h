// Pages with little on them, and what is recognised there.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <initializer_list>
#include <map>
#include <span>

#include "platform/host/base/provide.h"
#include "platform/host/content/page_contents.h"
#include "platform/host/content/text_object.h"
#include "platform/host/recognition/provide.h"
#include "platform/interface/layout_recognition.h"
#include "tests/support/files.h"
#include "tests/support/host_operations.h"

namespace test {

inline const bool kIsHostThere = ConnectHost({host::ProvideBase, host::ProvideRecognition});

/// A line of text in 10 points, or larger.
inline std::string Line(int x, int y, const std::string& text, int size = 10, const char* font = "F1") {
  return "BT /" + std::string(font) + " " + std::to_string(size) + " Tf " + std::to_string(x) + " " +
         std::to_string(y) + " Td (" + text + ") Tj ET\n";
}

inline const std::string kRunningText = "running text that fills the whole line of its column";

/// Lines of it that fill a column from the place downwards.
inline std::string Text(int x, int y, int lines, int leading = 12) {
  std::string out;
  for (int i = 0; i < lines; ++i) out += Line(x, y - leading * i, kRunningText);
  return out;
}

/// A font made of pictures, 40 pixels for its size: "H", "n" for the code of "I", and for that of "J" the sign that
/// symbol fonts have in the place of "=".
inline std::string PicturedFont(int glyph, int width, const std::string& up = "1") {
  const std::string advance = std::to_string(width);
  const std::string picture = std::to_string(glyph) + " 0 R ";
  return "<< /Type /Font /Subtype /Type3 /FontMatrix [1 0 0 " + up +
         " 0 0] /FontBBox [0 0 0 0] /FirstChar 72 /LastChar 74 /Widths [" + advance + ' ' + advance + ' ' + advance +
         "] /Encoding << /Differences [72 /H /n /uniF03D] >> /CharProcs << /H " + picture + "/n " + picture +
         "/uniF03D " + picture + ">> >>";
}

/// Gives the small letters of a font other ones, from this code on, a wide question mark, for "!" the full stop of
/// Armenian, and for "#" a sign that only the font knows.
inline std::string LettersFrom(const std::string& code) {
  return Stream("1 begincodespacerange <00> <FF> endcodespacerange 4 beginbfrange <61> <7A> <" + code +
                "> <3F> <3F> <FF1F> <21> <21> <0589> <23> <23> <E00A> endbfrange");
}

/// They are half as wide as high. So are the blank and the full stop; with others it would be a font for program text.
inline std::string FontWith(const std::string& letters) {
  std::string widths;
  for (char code = ' '; code <= 'z'; ++code) widths += code == ' ' || code == '.' || code >= 'a' ? "500 " : "0 ";
  return "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /FirstChar 32 /LastChar 122 /Widths [" + widths +
         "] /ToUnicode " + letters + " 0 R >> ";
}

/// Pages of 600 by 800 points with these contents. F1 is Helvetica, F2 its bold face, F3 Courier, F4 Times, F5
/// Helvetica in italics, F6 has Georgian letters and F7 Hebrew ones; P, W, B and U are made of pictures, W with wide
/// letters, B with bold ones and U with such that are drawn downwards, as browsers do; I is an image of one pixel, G a
/// white ground of 50 by 50 points, and the layer L is hidden.
class Document {
 public:
  explicit Document(const std::vector<std::string>& pages, const std::string& entries = "") {
    std::vector<std::string> objects = {
        "<< /Type /Catalog /Pages 2 0 R /OCProperties << /OCGs [6 0 R] /D << /OFF [6 0 R] >> >> >>",
        "",
        "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
        "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Bold >>",
        test::Stream("x",
                     "/Type /XObject /Subtype /Image /Width 1 /Height 1 "
                     "/BitsPerComponent 8 /ColorSpace /DeviceGray"),
        "<< /Type /OCG /Name (L) >>",
        test::Stream("1 g -600 -800 1800 2400 re f", "/Type /XObject /Subtype /Form /BBox [0 0 50 50]"),
        test::Stream("22 0 2 0 20 27 d1 2 0 3 27 re 16 0 3 27 re f"),
        test::Stream("30 0 2 0 28 27 d1 2 0 3 27 re 24 0 3 27 re f"),
        test::Stream("25 0 2 0 22 27 d1 2 0 6 27 re 16 0 6 27 re f"),
        LettersFrom("10D0"),
        LettersFrom("05D0"),
        test::Stream("25 0 2 -27 22 0 d1 2 -27 6 27 re 16 -27 6 27 re f")};
    const std::string pictured = "/P " + PicturedFont(8, 22) + " /W " + PicturedFont(9, 30) + " /B " +
                                 PicturedFont(10, 25) + " /U " + PicturedFont(13, 25, "-1");
    std::string kids;
    for (const std::string& page : pages) {
      const std::string number = std::to_string(objects.size() + 2);
      kids += std::to_string(objects.size() + 1) + " 0 R ";
      objects.push_back("<< /Type /Page /Parent 2 0 R /MediaBox [0 0 600 800] /Contents " + number +
                        " 0 R /Resources << /Font << /F1 3 0 R /F2 4 0 R /F3 << /Subtype /Type1 /BaseFont /Courier >> "
                        "/F4 << /Type /Font /Subtype /Type1 /BaseFont /Times-Roman /Encoding /WinAnsiEncoding >> "
                        "/F5 << /Type /Font /Subtype /Type1 /BaseFont /Helvetica-Oblique >> "
                        "/F6 " +
                        FontWith("11") + "/F7 " + FontWith("12") + pictured +
                        " >> /XObject << /I 5 0 R /G 7 0 R >> "
                        "/Properties << /L 6 0 R >> >> " +
                        entries + " >>");
      objects.push_back(test::Stream(page));
    }
    objects[1] = "<< /Type /Pages /Kids [" + kids + "] /Count " + std::to_string(pages.size()) + " >>";
    document_ = QPD_Document::Open(folder_.Write("pages.pdf", test::Pdf(objects)), "");
  }

  QPD_Page* Page(int index) {
    host::PageContent(document_.get(), document_->Page(index));
    return host::PageOf(document_.get(), document_->Page(index));
  }

 private:
  test::TemporaryFolder folder_;
  std::unique_ptr<QPD_Document> document_;
};

/// As the tag that is made of it: "P", "H1", "Table".
inline std::string NameOf(uint32_t type) {
  using namespace recognized;
  static const std::map<uint32_t, std::string> names = {{kTableOfContents, "TOC"},
                                                        {kContentsEntry, "TOCI"},
                                                        {kParagraph, "P"},
                                                        {kCaption, "Caption"},
                                                        {kList, "L"},
                                                        {kListItem, "LI"},
                                                        {kLabel, "Lbl"},
                                                        {kListBody, "LBody"},
                                                        {kTable, "Table"},
                                                        {kTableRow, "TR"},
                                                        {kHeaderCell, "TH"},
                                                        {kDataCell, "TD"},
                                                        {kTableHead, "THead"},
                                                        {kTableBody, "TBody"},
                                                        {kTableFoot, "TFoot"},
                                                        {kNote, "Note"},
                                                        {kLink, "Link"},
                                                        {kAnnotation, "Annot"},
                                                        {kFigure, "Figure"},
                                                        {kField, "Form"},
                                                        {kArtifact, "Artifact"}};
  const auto name = names.find(type);
  return name != names.end() ? name->second : "H" + std::to_string(type - kHeading1 + 1);
}

/// One recognition of a page, released at the end.
class Recognition {
 public:
  explicit Recognition(
      QPD_Page* page, const std::function<void(LROptions*)>& set = [](LROptions*) {})
      : context_(LRCreate(page)), root_(LRStructureElementRefCreate()) {
    set(LRGetOptions(context_));
    LRStart(context_);
    while (LRContinue(context_, nullptr) == 1) continue;
    EXPECT_EQ(LRContinue(context_, nullptr), 5);
    LRGetRootElement(context_, root_);
  }
  ~Recognition() {
    LRReleaseStructure(root_);
    LRRelease(context_);
    LRStructureElementRefRelease(root_);
  }

  /// Elements by their types and, in brackets, what is in them: "H1(Title) P(text)".
  std::string Outline() { return Outline(root_); }
  /// The boxes of all contents.
  const std::vector<FloatRect>& Boxes() {
    Outline();
    return boxes_;
  }

 private:
  std::string Outline(QPD_LR_StructureElementRef* element) {
    QPD_LR_ElementListRef* kids = LRElementListRefCreate();
    QPD_LR_ElementRef* kid = LRElementRefCreate();
    QPD_LR_StructureElementRef* structure = LRStructureElementRefCreate();
    LRStructureElementGetKids(element, kids);
    std::string out;
    for (int i = 0; i < LRElementListCount(kids); ++i) {
      LRElementListGetAt(kids, i, kid);
      LRElementAsStructureElement(kid, structure);
      const uint32_t type = LRElementGetType(kid);
      EXPECT_EQ(LRStructureElementIsEmpty(structure) != 0, LRIsContentType(type) != 0);
      if (!out.empty()) out += ' ';
      // Spans are everywhere and say nothing.
      if (LRIsContentType(type))
        out += Content(kid);
      else if (type == recognized::kSpan)
        out += Outline(structure);
      else
        out += NameOf(type) + '(' + Outline(structure) + ')';
    }
    LRStructureElementRefRelease(structure);
    LRElementRefRelease(kid);
    LRElementListRefRelease(kids);
    return out;
  }

  std::string Content(QPD_LR_ElementRef* kid) {
    LRContentElement* content = LRContentElementCreate();
    LRPageObjectElement* object = LRPageObjectElementCreate();
    LRElementAsContentElement(kid, content);
    LRContentElementGetPageObjectElement(content, object);
    int first = 0;
    int count = 0;
    LRContentElementGetCharRange(content, &first, &count);
    LRContentElementGetBBox(content, &boxes_.emplace_back(), 1);
    std::string text;
    const QPD_PageObject* page = LRPageObjectElementGetPageObject(object);
    if (!page)
      text = "annotation";
    else if (page->Type() != kPageObjectText)
      text = "picture";
    else
      for (int i = first; i < first + count; ++i)
        if (const host::TextEntry& entry = static_cast<const host::TextObject*>(page)->Entries()[i]; !entry.IsKerning())
          text += static_cast<char>(entry.code);
    LRPageObjectElementRelease(object);
    LRContentElementRelease(content);
    return text;
  }

  QPD_LR_Context* context_;
  QPD_LR_StructureElementRef* root_;
  std::vector<FloatRect> boxes_;
};

struct OutlineCase {
  const char* what;
  std::string content;
  std::string outline;
};

/// Each content fills a document of one page.
inline void ExpectOutlines(std::span<const OutlineCase> cases) {
  for (const auto& [what, content, outline] : cases) {
    Document document({content});
    EXPECT_EQ(Recognition(document.Page(0)).Outline(), outline) << what;
  }
}

inline void ExpectInOrder(const std::string& outline, std::initializer_list<const char*> words) {
  size_t last = 0;
  for (const char* word : words) {
    const size_t place = outline.find(word);
    EXPECT_TRUE(place != outline.npos && place >= last) << word << " in " << outline;
    last = place;
  }
}

}  // namespace test
