#include "tests/support/tagged_file.h"

#include <gtest/gtest.h>

namespace test {
namespace {

std::string Shown(const char* text, int mcid, int y) {
  return "/P <</MCID " + std::to_string(mcid) + ">> BDC BT /F1 12 Tf 72 " + std::to_string(y) + " Td (" + text +
         ") Tj ET EMC\n";
}

std::string PageOf(const QPD_StructNode& node, QPD_Document* document) {
  const int index = node.Page() ? document->PageIndex(node.Page()->number) : -1;
  return index == 0 ? std::string() : std::to_string(index + 1).insert(0, 1, '@');
}

std::string Outline(QPD_StructNode* node, QPD_Document* document) {
  if (QPD_StructElement* element = node->Element()) {
    std::string outline = element->Type();
    for (QPD_StructNode* kid : element->Kids())
      outline.append(kid == element->Kids()[0] ? "(" : " ") += Outline(kid, document);
    return element->Kids().empty() ? outline : outline += ')';
  }
  if (QPD_MarkedContentRef* reference = node->MarkedContent()) {
    const bool inForm = reference->Content() && reference->Content() != reference->Page();
    return std::string(inForm ? "form:" : "") + std::to_string(reference->Mcid()) + PageOf(*node, document);
  }
  QPD_Dictionary* target = node->ObjectReference()->Target();
  return (target ? std::string(target->GetBytes("Subtype")) : "nothing") + PageOf(*node, document);
}

}  // namespace

std::string TaggedFile(const std::vector<std::string>& structure) {
  const std::string page =
      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 6 0 R >> /XObject << /Fm 7 0 R "
      ">> "
      ">> ";
  std::vector<std::string> objects = {
      "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 10 0 R /MarkInfo << /Marked true >> >>",
      "<< /Type /Pages /Kids [3 0 R 4 0 R] /Count 2 >>",
      page + "/Contents 5 0 R /Annots [8 0 R] /StructParents 0 >>",
      page + "/Contents 9 0 R /StructParents 1 >>",
      Stream(Shown("One", 0, 700) + Shown("Two", 1, 650) + "/Fm Do\n"),
      "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>",
      Stream(
          Shown("Inside", 0, 600),
          "/Type /XObject /Subtype /Form /BBox [0 0 595 842] /Resources << /Font << /F1 6 0 R >> >> /StructParents 2"),
      "<< /Type /Annot /Subtype /Link /Rect [72 640 200 660] /StructParent 3 >>",
      Stream(Shown("Three", 0, 700) + Shown("Four", 1, 650))};
  objects.insert(objects.end(), structure.begin(), structure.end());
  return Pdf(objects);
}

std::vector<std::string> UsualStructure() {
  return {
      "<< /Type /StructTreeRoot /K 11 0 R /ParentTree 17 0 R /ParentTreeNextKey 4 >>",
      "<< /Type /StructElem /S /Document /P 10 0 R /K [12 0 R 13 0 R 14 0 R] >>",
      "<< /Type /StructElem /S /H1 /P 11 0 R /Pg 3 0 R /K 0 >>",
      "<< /Type /StructElem /S /P /P 11 0 R /Pg 3 0 R /K [1 << /Type /MCR /Stm 7 0 R /MCID 0 >> << /Type /OBJR /Obj 8 "
      "0 R "
      ">>] >>",
      "<< /Type /StructElem /S /Sect /P 11 0 R /Pg 4 0 R /K [15 0 R 16 0 R] >>",
      "<< /Type /StructElem /S /P /P 14 0 R /K [0] >>",
      "<< /Type /StructElem /S /P /P 14 0 R /Pg 4 0 R /K 1 >>",
      "<< /Nums [0 [12 0 R 13 0 R] 1 [15 0 R 16 0 R] 2 [13 0 R] 3 13 0 R] >>",
  };
}

OpenFile::OpenFile(const std::string& content)
    : path_(folder_.Write("first.pdf", content)), document_(QPD_Document::Open(path_, "")) {}

void OpenFile::Reopen() {
  const std::string path = folder_.Path("saved.pdf");
  std::string message;
  ASSERT_TRUE(document_->Save(path, &message)) << message;
  int status = 0;
  const std::string report = Output("qpdf --check " + path, &status);
  EXPECT_EQ(status, 0) << report;
  document_ = QPD_Document::Open(path, "");
  path_ = path;
}

std::string OpenFile::SeenFromOutside() const { return Output("pdfinfo -struct-text " + path_); }

std::string Outline(QPD_Document* document) {
  const QPD_StructTree* tree = QPD_StructTree::Of(document);
  if (!tree) return "no structure";
  std::string outline;
  for (QPD_StructNode* kid : tree->Kids()) outline.append(outline.empty() ? "" : " ").append(Outline(kid, document));
  return outline;
}

std::string LostWaysBack(QPD_Document* document) {
  const QPD_StructTree* tree = QPD_StructTree::Of(document);
  if (!tree) return {};
  const host::NumberTree parents(tree->Root(), "ParentTree");
  std::string lost;
  std::vector<QPD_StructNode*> open = tree->Kids();
  while (!open.empty()) {
    QPD_StructNode* node = open.back();
    open.pop_back();
    if (QPD_StructElement* element = node->Element()) {
      open.insert(open.end(), element->Kids().begin(), element->Kids().end());
      continue;
    }
    if (!static_cast<host::ContentReference*>(node)->Named()) continue;
    QPD_Object* found = nullptr;
    if (QPD_MarkedContentRef* reference = node->MarkedContent()) {
      found = parents.Find(reference->Content()->GetInteger("StructParents", -1));
      if (found) found = found->Array() ? found->Array()->Value(reference->Mcid()) : nullptr;
    } else {
      found = parents.Find(node->ObjectReference()->Target()->GetInteger("StructParent", -1));
    }
    if (found != node->Parent()->Dict()) lost += Outline(node, document) + ' ';
  }
  return lost;
}

}  // namespace test
