// Small tagged documents, and what the tests of page content ask of them.
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/content/content_mgr.h"
#include "tests/support/content_tree.h"
#include "tests/support/editor.h"
#include "tests/support/files.h"

namespace lumarch {

using Item = std::shared_ptr<IPDF_ContentItem>;

struct TaggedPage {
  std::string content;
  /// The types of its structure elements. Each has the content with the MCID of its place.
  std::vector<std::string> types;
};

/// Pages with the font F and the form Fm, which is painted at half its size.
inline std::string TaggedPdf(const std::vector<TaggedPage>& pages, const std::string& formContent = "") {
  const auto reference = [](size_t number) { return std::to_string(number) + " 0 R "; };
  // Two objects for each page come next, then the elements.
  std::vector<std::string> objects(6);
  std::vector<std::string> elements;
  std::string kids;
  std::string parents;
  std::string content;
  for (size_t i = 0; i < pages.size(); ++i) {
    const size_t page = objects.size() + 1;
    kids += reference(page);
    objects.push_back("<< /Type /Page /Parent 2 0 R /Contents " + reference(page + 1) + "/StructParents " +
                      std::to_string(i) + " >>");
    objects.push_back(test::Stream(pages[i].content));
    parents += std::to_string(i) + " [";
    for (size_t mcid = 0; mcid < pages[i].types.size(); ++mcid) {
      const size_t element = 6 + 2 * pages.size() + elements.size() + 1;
      elements.push_back("<< /S /" + pages[i].types[mcid] + " /P 6 0 R /Pg " + reference(page) + "/K " +
                         std::to_string(mcid) + " >>");
      parents += reference(element);
      content += reference(element);
    }
    parents += "] ";
  }
  objects[0] = std::string("<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 5 0 R ") +
               (elements.empty() ? "" : "/MarkInfo << /Marked true >> ") + ">>";
  objects[1] = "<< /Type /Pages /Count " + std::to_string(pages.size()) + " /Kids [" + kids +
               "] /MediaBox [0 0 200 200] /Resources << /Font << /F 3 0 R >> /XObject << /Fm 4 0 R >> >> >>";
  objects[2] = "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>";
  objects[3] = test::Stream(formContent,
                            "/Type /XObject /Subtype /Form /BBox [0 0 400 400] /Matrix [0.5 0 0 0.5 0 0] /Resources << "
                            "/Font << /F 3 0 R >> >>");
  objects[4] = "<< /Type /StructTreeRoot /K 6 0 R /ParentTree << /Nums [" + parents + "] >> >>";
  objects[5] = "<< /S /Document /P 5 0 R /K [" + content + "] >>";
  objects.insert(objects.end(), elements.begin(), elements.end());
  return test::Pdf(objects);
}

inline std::string Text(const std::string& text, int y) {
  return "BT /F 12 Tf 10 " + std::to_string(y) + " Td (" + text + ") Tj ET\n";
}

inline std::string Marked(const std::string& tag, int mcid, const std::string& content) {
  return "/" + tag + " <</MCID " + std::to_string(mcid) + ">> BDC\n" + content + "EMC\n";
}

class ContentTest : public ::testing::Test {
 protected:
  void Open(const std::string& pdf) {
    document_ = editor_.Open(folder_.Write("page.pdf", pdf));
    content_ = GetContentMgr().GetDocContent(document_->Pdf(), true);
    for (int i = 0; const Item page = content_->GetRootItem()->GetChild(i); ++i) content_->LoadPageItems(page);
  }

  Item GetPage(int index = 0) const { return content_->GetRootItem()->GetChild(index); }

  /// The first item whose line in the description is this.
  Item Find(const std::string& line, int page = 0) const { return Find(GetPage(page), line); }
  static Item Find(const Item& item, const std::string& line) {
    if (test::Describe(*item).starts_with(line + "\n")) return item;
    for (int i = 0; const Item child = item->GetChild(i); ++i) {
      if (const Item found = Find(child, line)) return found;
    }
    return nullptr;
  }

  /// The items of a page, which must be those that a fresh reading gives.
  std::string Tree(int page = 0) const {
    EXPECT_EQ(test::DescribeExactly(*GetPage(page)), test::DescribeFreshPage(document_->Pdf(), page));
    return test::Describe(*GetPage(page));
  }

  /// What another program reads from the document as it is now.
  std::string Saved(const std::string& command, const std::string& end = "") {
    const std::string path = folder_.Path("saved.pdf");
    EXPECT_TRUE(document_->SaveAs(path));
    int status = 0;
    const std::string complaints = test::Output("qpdf --check " + path, &status);
    EXPECT_EQ(status, 0) << complaints;
    return test::Output(command + " " + path + " " + end);
  }
  std::string StructText() { return Saved("pdfinfo -struct-text"); }
  std::string Source() { return Saved("qpdf --qdf", "-"); }
  test::TemporaryFolder folder_;
  test::Editor editor_;
  QN_Document* document_ = nullptr;
  std::shared_ptr<IPDF_DocContent> content_;
};

}  // namespace lumarch
