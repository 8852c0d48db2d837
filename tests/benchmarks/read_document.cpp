// Opens a PDF file, reads the content of every page and walks the whole structure tree, and nothing else. For
// `compare_reading`, which measures it from outside.
//
//   read_document IN.pdf
//   read_document --make PAGES OUT.pdf    writes a tagged document of that many pages
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "platform/host/content/page_contents.h"
#include "platform/host/content/page_object_holder.h"
#include "platform/host/structure/struct_tree.h"
#include "tests/support/files.h"
#include "tests/tools/open.h"

namespace {

constexpr int kLinesOnPage = 40;

/// Each page has a section with a paragraph for each of its lines.
std::string Tagged(int pages) {
  std::vector<std::string> objects{
      "<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 3 0 R /MarkInfo << /Marked true >> >>", "", "",
      "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>"};
  std::string pageList, sections;
  for (int page = 0; page < pages; ++page) {
    const int number = static_cast<int>(objects.size()) + 1;
    const std::string pageReference = std::to_string(number) + " 0 R ";
    const std::string sectionReference = std::to_string(number + 2) + " 0 R ";
    std::string content = "BT /F 11 Tf 14 TL 50 780 Td ", paragraphs;
    std::vector<std::string> elements;
    for (int line = 0; line < kLinesOnPage; ++line) {
      const std::string mcid = std::to_string(line);
      content += "/P << /MCID " + mcid + " >> BDC (Line " + mcid + " of a page that has many of them) ' EMC ";
      elements.push_back("<< /S /P /P " + sectionReference + "/Pg " + pageReference + "/K " + mcid + " >>");
      paragraphs += std::to_string(number + 3 + line) + " 0 R ";
    }
    objects.push_back(
        "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F 4 0 R >> >> "
        "/Contents " +
        std::to_string(number + 1) + " 0 R >>");
    objects.push_back(test::Stream(content + "ET"));
    objects.push_back("<< /S /Sect /P 3 0 R /K [" + paragraphs + "] >>");
    objects.insert(objects.end(), elements.begin(), elements.end());
    pageList += pageReference;
    sections += sectionReference;
  }
  objects[1] = "<< /Type /Pages /Count " + std::to_string(pages) + " /Kids [" + pageList + "] >>";
  objects[2] = "<< /Type /StructTreeRoot /K [" + sections + "] >>";
  return test::Pdf(objects);
}

size_t CountNodes(const QPD_StructTree& tree) {
  size_t count = 0;
  std::vector<const std::vector<QPD_StructNode*>*> waiting{&tree.Kids()};
  while (!waiting.empty()) {
    const std::vector<QPD_StructNode*>& kids = *waiting.back();
    waiting.pop_back();
    count += kids.size();
    for (QPD_StructNode* kid : kids)
      if (const QPD_StructElement* element = kid->Element()) waiting.push_back(&element->Kids());
  }
  return count;
}

}  // namespace

int main(int count, char** arguments) {
  if (count == 4 && std::string_view(arguments[1]) == "--make") {
    std::ofstream(arguments[3], std::ios::binary) << Tagged(std::atoi(arguments[2]));
    return 0;
  }
  if (count != 2) {
    std::fputs("Usage: read_document IN.pdf\n", stderr);
    return 2;
  }
  const std::unique_ptr<QPD_Document> document = OpenOrExit(arguments[1]);
  size_t objects = 0;
  for (int i = 0; i < document->PageCount(); ++i)
    objects += host::PageContent(document.get(), document->Page(i))->Count();
  const QPD_StructTree* tree = QPD_StructTree::Of(document.get());
  std::printf("%d pages, %zu page objects, %zu structure nodes\n", document->PageCount(), objects,
              tree ? CountNodes(*tree) : 0);
  // Whoever measures reading does not want to wait for the tidying up.
  std::fflush(stdout);
  std::_Exit(0);
}
