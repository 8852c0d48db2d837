// What it costs to find structure elements, in a document with 10,000 of them and in one with 100,000.
#include <benchmark/benchmark.h>

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/host/base/provide.h"
#include "platform/host/pdf/document.h"
#include "platform/host/pdf/provide.h"
#include "platform/host/structure/provide.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"
#include "tests/support/files.h"
#include "tests/support/host_operations.h"

namespace {

// Initialized before main, so the host is connected when the first benchmark calls it. The value
// itself is not read.
[[maybe_unused]] const bool kHost = test::ConnectHost({host::ProvideBase, host::ProvidePdf, host::ProvideStructure});

constexpr int kOnPage = 50;

std::string IdOf(int element) { return "element" + std::to_string(element); }

/// All elements are siblings, and each page has the content of 50.
std::string Tagged(int elements) {
  // The number of elements must be a multiple of kOnPage, or the last ones would name a page that
  // does not exist. 10,000 elements make 200 pages, objects 4 to 203, and the elements start at
  // 204.
  const int pages = elements / kOnPage;
  // The page tree and the structure root keep their places as objects 2 and 3 and are filled in
  // last, when their lists are complete.
  std::vector<std::string> objects{"<< /Type /Catalog /Pages 2 0 R /StructTreeRoot 3 0 R >>", "", ""};
  std::string pageList, elementList;
  for (int page = 0; page < pages; ++page) {
    pageList += std::to_string(4 + page) + " 0 R ";
    objects.push_back("<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] >>");
  }
  for (int element = 0; element < elements; ++element) {
    elementList += std::to_string(4 + pages + element) + " 0 R ";
    // Element 123 is on the third page, object 6, with content number 23.
    objects.push_back("<< /S /P /P 3 0 R /ID (" + IdOf(element) + ") /Pg " + std::to_string(4 + element / kOnPage) +
                      " 0 R /K " + std::to_string(element % kOnPage) + " >>");
  }
  objects[1] = "<< /Type /Pages /Count " + std::to_string(pages) + " /Kids [" + pageList + "] >>";
  objects[2] = "<< /Type /StructTreeRoot /K [" + elementList + "] >>";
  return test::Pdf(objects);
}

/// A document of each size, opened once.
QPD_Document* Document(int elements) {
  static std::map<int, std::unique_ptr<QPD_Document>> documents;
  // A reference into the map, so the document opened below is stored for later calls. Building
  // 100,000 elements again for each run would take long.
  std::unique_ptr<QPD_Document>& document = documents[elements];
  if (!document) {
    const test::TemporaryFolder folder;
    document = QPD_Document::Open(folder.Write("tagged.pdf", Tagged(elements)), "");
  }
  return document.get();
}

void ElementsOfPage(benchmark::State& state) {
  const int elements = static_cast<int>(state.range(0));
  QPD_Document* document = Document(elements);
  QPD_StructTree* tree = StructTreeOpen(document, 0, 1);
  int page = 0;
  for (auto _ : state) {
    int found = 0;
    // Counts the node and returns 0. The check for 50 below would fail if that value ended the
    // walk early.
    const auto count = [](QPD_StructNode*, void* data) { return ++*static_cast<int*>(data), 0; };
    StructTreeEnumPageNodes(tree, PDFDocumentGetPage(document, page), count, &found);
    if (found != kOnPage) state.SkipWithError("elements are missing");
    // 7 shares no factor with 200 or 2,000 pages, so every page is visited before one repeats, and
    // neighbours do not follow each other.
    page = (page + 7) % (elements / kOnPage);
  }
}
BENCHMARK(ElementsOfPage)->Arg(10'000)->Arg(100'000);

void ElementById(benchmark::State& state) {
  const int elements = static_cast<int>(state.range(0));
  QPD_StructTree* tree = StructTreeOpen(Document(elements), 0, 1);
  int element = 0;
  for (auto _ : state) {
    // Making the id is timed too, but costs nearly the same in both sizes.
    const std::string id = IdOf(element);
    if (!StructTreeFindElementById(tree, id.data(), static_cast<int>(id.size()))) state.SkipWithError("not found");
    // 97 shares no factor with either size, so the search reaches every element instead of staying
    // near the start.
    element = (element + 97) % elements;
  }
}
BENCHMARK(ElementById)->Arg(10'000)->Arg(100'000);

/// As for the next free id: it does not exist, and an element was changed before.
void MissingIdAfterEdit(benchmark::State& state) {
  QPD_StructTree* tree = StructTreeOpen(Document(static_cast<int>(state.range(0))), 0, 1);
  // Any element would do, as long as its dictionary belongs to the tree that is searched.
  QPD_Dictionary* element = PDFObjectGetDict(StructNodeGetDict(StructNodeFromElement(StructTreeGetKid(tree, 5))));
  int edit = 0;
  for (auto _ : state) {
    // A new number each time, so every search follows a real change. A lookup that remembers ids
    // must cope with that.
    PDFDictionarySetInteger(element, "R", ++edit);
    // All ids begin with "element", so a hit would be wrong.
    if (StructTreeFindElementById(tree, "new", 3)) state.SkipWithError("found");
  }
}
// Comparing the two sizes shows whether a miss after an edit grows with the document.
BENCHMARK(MissingIdAfterEdit)->Arg(10'000)->Arg(100'000);

}  // namespace
