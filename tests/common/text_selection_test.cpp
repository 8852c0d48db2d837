// From selected text to the page objects behind it.
#include "common/text_selection.h"

#include <gtest/gtest.h>

#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_form.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/text_page.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace {

using accessibility_plugin::CTextObjMgr::CollectSelectedTextObjects;
using lumarch::PageObjectLocation;

std::string Word(const std::string& word, int y) {
  return "BT /F1 12 Tf 20 " + std::to_string(y) + " Td (" + word + ") Tj ET ";
}

/// Three pages that read "top outer inner bottom", the middle words in a form and in a form inside of it. The second
/// form also paints the first one again, as damaged files do.
std::string ThreePages() {
  const std::string form = "/Type /XObject /Subtype /Form /BBox [0 0 300 300] /Resources 6 0 R";
  return test::Pdf(
      {"<< /Type /Catalog /Pages 2 0 R >>",
       "<< /Type /Pages /Kids [3 0 R 4 0 R 5 0 R] /Count 3 /MediaBox [0 0 300 300] /Resources 6 0 R >>",
       "<< /Type /Page /Parent 2 0 R /Contents 7 0 R >>", "<< /Type /Page /Parent 2 0 R /Contents 7 0 R >>",
       "<< /Type /Page /Parent 2 0 R /Contents 7 0 R >>",
       "<< /Font << /F1 << /Type /Font /Subtype /Type1 /BaseFont /Helvetica >> >> "
       "/XObject << /Outer 8 0 R /Inner 9 0 R >> >>",
       test::Stream(Word("top", 250) + "/Outer Do " + Word("bottom", 50)),
       test::Stream(Word("outer", 200) + "/Inner Do", form), test::Stream(Word("inner", 150) + "/Outer Do", form)});
}

QPD_PageObject* ObjectAt(const PageObjectLocation& location) {
  QPD_Form* form = PageObjectHolderGetForm(location.list);
  return form ? PDFFormGetObjectAtPosition(form, location.position)
              : PDFPageGetObjectAtPosition(location.page, location.position);
}

/// The text that an object has on the page.
std::string TextOf(QPD_PageObject* object, QPD_TextPage* textPage) {
  std::string text;
  QS_DWordArray* codes = DWordArrayNew();
  for (int i = 0; i < PDFTextPageCountChars(textPage); ++i) {
    TextPageCharInfo character{.codes = codes};
    PDFTextPageGetCharInfo(textPage, i, &character);
    if (character.object == object) text += static_cast<char>(DWordArrayGetAt(codes, 0));
  }
  DWordArrayDestroy(codes);
  return text;
}

TEST(TextSelection, LeadsToEveryTextObjectOnce) {
  test::TemporaryFolder folder;
  test::Editor editor;
  QN_Document* document = editor.Open(folder.Write("pages.pdf", ThreePages()));
  EXPECT_TRUE(CollectSelectedTextObjects(document).empty());
  EXPECT_TRUE(CollectSelectedTextObjects(nullptr).empty());

  // From the middle of "outer" on to "top" on the last page, in pieces as a search may leave them.
  QN_TextSelection& selection = document->TextSelection();
  selection.ranges = {{0, {{7, 12}, {14, 99}}}, {2, {{0, 1}}}};
  selection.wholePages = {1};
  std::string found;
  for (const auto& [pageIndex, locations] : CollectSelectedTextObjects(document)) {
    found += std::to_string(pageIndex) + ":";
    for (const PageObjectLocation& location : locations) {
      EXPECT_EQ(location.page, document->Page(pageIndex)->Content());
      found.append(" ").append(TextOf(ObjectAt(location), DocumentGetTextPage(document, pageIndex, 0)));
    }
    found += "\n";
  }
  EXPECT_EQ(found,
            "0: outer inner bottom\n"
            "1: top outer inner bottom\n"
            "2: top\n");
}

}  // namespace
