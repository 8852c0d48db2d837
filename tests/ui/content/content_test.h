// A small tagged document, open in the editor with the Content panel at hand.
#pragma once

#include <gtest/gtest.h>

#include "tests/support/content_panel_user.h"
#include "tests/support/expect_text.h"
#include "tests/support/files.h"

namespace test {

/// Page 1: the paragraph "Hello", the artifact "Page 1", a tagged footer, and two links of which the first is tagged.
/// Page 2: a paragraph of two texts, an image with metadata, a footer, an artifact.
/// Page 3: an artifact of two lines, and the untagged text "Deep" in a form within a form, both scaled and moved.
inline std::string ThreePages() {
  const auto text = [](int y, const std::string& words) {
    return "BT /F 10 Tf 20 " + std::to_string(y) + " Td (" + words + ") Tj ET ";
  };
  const auto tagged = [](int mcid, const std::string& content) {
    return "/P << /MCID " + std::to_string(mcid) + " >> BDC " + content + "EMC ";
  };
  const std::string font = "/Font << /F << /Subtype /Type1 /BaseFont /Helvetica >> >>";
  return Pdf({
      "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 9 0 R /MarkInfo << /Marked true >> >>",
      "<< /Type /Pages /Kids [3 0 R 4 0 R 5 0 R] /Count 3 /MediaBox [0 0 600 800] /Resources << " + font +
          " /XObject << /Im 17 0 R /Outer 19 0 R >> >> >>",
      "<< /Type /Page /Parent 2 0 R /Contents 6 0 R /StructParents 0 /Annots [15 0 R 16 0 R] >>",
      "<< /Type /Page /Parent 2 0 R /Contents 7 0 R /StructParents 1 >>",
      "<< /Type /Page /Parent 2 0 R /Contents 8 0 R >>",
      Stream(tagged(0, text(750, "Hello")) + "/Artifact BMC " + text(40, "Page 1") + "EMC " +
             tagged(1, text(20, "Foot A"))),
      Stream(tagged(0, text(750, "One") + text(730, " Two")) + "q 50 0 0 50 20 600 cm /Im Do Q " +
             tagged(1, text(20, "Foot B")) + "/Artifact BMC " + text(40, "Page 2") + "EMC"),
      Stream("/Artifact BMC 20 40 m 90 40 l S 20 45 m 90 45 l S EMC q 2 0 0 2 100 50 cm /Outer Do Q"),
      "<< /Type /StructTreeRoot /K [10 0 R 11 0 R 12 0 R 13 0 R 14 0 R] /ParentTreeNextKey 3 /ParentTree << /Nums [0 "
      "[10 0 R 11 0 R] 1 [12 0 R 13 0 R] 2 14 0 R] >> >>",
      "<< /S /P /P 9 0 R /Pg 3 0 R /K 0 >>",
      "<< /S /Note /P 9 0 R /Pg 3 0 R /K 1 >>",
      "<< /S /H1 /P 9 0 R /Pg 4 0 R /K 0 >>",
      "<< /S /Note /P 9 0 R /Pg 4 0 R /K 1 >>",
      "<< /S /Link /P 9 0 R /Pg 3 0 R /K << /Type /OBJR /Obj 15 0 R >> >>",
      "<< /Type /Annot /Subtype /Link /Rect [20 700 60 710] /Border [0 0 0] /StructParent 2 >>",
      "<< /Type /Annot /Subtype /Link /Rect [20 680 60 690] /Border [0 0 0] >>",
      Stream("x", "/Subtype /Image /Width 1 /Height 1 /ColorSpace /DeviceGray /BitsPerComponent 8 /Metadata 18 0 R"),
      Stream("<x:xmpmeta/>", "/Type /Metadata /Subtype /XML"),
      Stream("q 1.5 0 0 1.5 30 10 cm /Inner Do Q",
             "/Subtype /Form /BBox [0 0 300 300] /Resources << /XObject << /Inner 20 0 R >> >>"),
      Stream(text(100, "Deep"), "/Subtype /Form /BBox [0 0 200 200] /Resources << " + font + " >>"),
  });
}

class ContentTest : public ::testing::Test, protected ContentPanelUser {
 protected:
  ContentTest() : ContentPanelUser(editor_) {}

  /// What the tool says of the saved document; "%" stands for its path.
  std::string Saved(std::string tool) {
    document_->Save();
    return Output(tool.replace(tool.find('%'), 1, document_->Path()));
  }
  std::string SavedObjects() { return Saved("qpdf --qdf --object-streams=disable % - | tr -s ' \\n' ' '"); }
  std::string SavedStructure() { return Saved("pdfinfo -struct-text % 2>/dev/null | grep -v Object"); }
  void ThenConfirm() {
    editor_.Script().Then([](Kivra::Person& person) { person.Click(u"buttonBox:OK"); });
  }

  TemporaryFolder folder_;
  Editor editor_;
  QN_Document* document_ = editor_.Open(folder_.Write("report.pdf", ThreePages()));

  const Path kHello = {u"Page 1", u"Hello"};
  const Path kFootA = {u"Page 1", u"Foot A"};
  const Path kOneTwo = {u"Page 2", u"One Two"};
  const Path kImage = {u"Page 2", u"Image"};
};

}  // namespace test
