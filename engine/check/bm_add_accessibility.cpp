#include "engine/check/bm_add_accessibility.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <vector>

#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "engine/tagtree/tag_tree_node.h"
#include "platform/interface/arrays.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

using Node = std::shared_ptr<ITagTreeNode>;

bool IsElement(const Node& node) { return node->GetKind() == kStructElement; }

/// The reference that the element's bookmark leads to: its own first marked content, else that of the first element in
/// it that has content, else an annotation. Empty when there is none.
Node FindFirstContent(const Node& element) {
  for (int i = 0; const Node kid = element->GetChild(i); ++i)
    if (StructNodeGetMCR(kid->GetHostNode())) return kid;
  Node object;
  for (int i = 0; const Node kid = element->GetChild(i); ++i) {
    if (const Node below = IsElement(kid) ? FindFirstContent(kid) : nullptr) return below;
    if (!object && !IsElement(kid)) object = kid;
  }
  return object;
}

/// Reads all references of a page at once, because the line ends between them show only then.
std::u16string ReadReferences(QPD_Document* document, int pageIndex,
                              const std::vector<QPD_MarkedContentRef*>& references) {
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, pageIndex);
  if (!page.GetPage()) return {};
  const MarkedObjects marked(page.GetPage());
  std::vector<PlacedObject> objects;
  for (QPD_MarkedContentRef* reference : references)
    std::ranges::copy(marked.FindListed(reference), std::back_inserter(objects));
  return ExtractObjectsText(document, PDFDocumentGetPage(document, pageIndex), objects);
}

/// Returns the text with single blanks in place of line ends and longer gaps, and with none at its ends.
std::u16string OnOneLine(const std::u16string& text) {
  std::u16string line;
  for (const char16_t character : text) {
    if (character > u' ') {
      line += character;
    } else if (!line.empty() && line.back() != u' ') {
      line += u' ';
    }
  }
  if (line.ends_with(u' ')) line.pop_back();
  return line;
}

/// Returns the text of the marked content that belongs to the element itself.
std::u16string ReadContent(QPD_Document* document, const Node& element) {
  std::map<int, std::vector<QPD_MarkedContentRef*>> pages;
  for (int i = 0; const Node kid = element->GetChild(i); ++i)
    if (QPD_MarkedContentRef* reference = StructNodeGetMCR(kid->GetHostNode()))
      pages[kid->GetPageIndex()].push_back(reference);
  std::u16string text;
  for (const auto& [pageIndex, references] : pages) text += ReadReferences(document, pageIndex, references) + u' ';
  return OnOneLine(text);
}

}  // namespace

BM_AddAccessibility::BM_AddAccessibility(QPD_Document* document, const BookmarkFixRequest& request)
    : document_(document), open_(document), request_(request), top_(request.parent), places_(document) {
  const int count = request.types ? WideStringArrayGetCount(request.types) : 0;
  for (int i = 0; i < count; ++i) types_.insert(HostText(WideStringArrayGetAt, request.types, i));
}

bool BM_AddAccessibility::RunAddBookmarks() {
  const auto tree = GetExistingTagTree(document_);
  if (!tree || !tree->GetRoot()) return false;
  AddChildItems(tree->GetRoot(), nullptr);
  return static_cast<bool>(open_);
}

void BM_AddAccessibility::AddChildItems(const Node& node, QPD_Dictionary* parent) {
  for (int i = 0; const Node kid = node->GetChild(i); ++i) {
    if (!IsElement(kid)) continue;
    QPD_Dictionary* item = types_.contains(kid->GetType()) ? AddOutlineItem(kid, parent) : nullptr;
    if (open_) AddChildItems(kid, item ? item : parent);
    if (!open_) return;
  }
}

QPD_Dictionary* BM_AddAccessibility::AddOutlineItem(const Node& element, QPD_Dictionary* parent) {
  const Node content = FindFirstContent(element);
  const FindingPlace place = content ? places_.LocateReference(content->GetHostNode()) : FindingPlace();
  const int pageIndex = place.pageIndex >= 0 ? place.pageIndex : element->GetPageIndex();
  QPD_Dictionary* page = pageIndex < 0 ? nullptr : PDFDocumentGetPage(document_, pageIndex);
  if (!page) return nullptr;
  ReportPage(pageIndex);
  if (!open_) return nullptr;

  std::u16string title = element->GetText(kStructTitle);
  if (title.empty() && content) title = ReadContent(document_, content->GetParentNode());
  if (title.empty()) title = element->GetType();
  if (!top_) top_ = CreateOutlinesRoot();
  if (!parent) parent = top_;
  QPD_Dictionary* item = NewItem(title, parent);
  QPD_Array* target = PDFArrayNew();
  PDFArrayAddReference(target, document_, PDFObjectGetObjNum(AsObject(page)));
  PDFArrayAddName(target, "XYZ");
  PDFArrayAddNumber(target, place.rect.left);
  PDFArrayAddNumber(target, place.rect.top);
  PDFArrayAddNumber(target, 0);
  PDFDictionarySetDirect(item, "Dest", AsObject(target));
  Refer(item, "SE", element->GetNodeDict());
  Append(item, parent);
  return item;
}

QPD_Dictionary* BM_AddAccessibility::CreateOutlinesRoot() {
  QPD_Dictionary* outlines = PDFDictionaryNew();
  PDFDocumentAddIndirectObject(document_, AsObject(outlines));
  PDFDictionarySetName(outlines, "Type", "Outlines");
  PDFDictionarySetInteger(outlines, "Count", 0);
  Refer(PDFDocumentGetRoot(document_), "Outlines", outlines);
  QPD_Dictionary* top = NewItem(TextOf(request_.title), outlines);
  Refer(outlines, "First", top);
  Refer(outlines, "Last", top);
  return top;
}

QPD_Dictionary* BM_AddAccessibility::NewItem(const std::u16string& title, QPD_Dictionary* parent) {
  QPD_Dictionary* item = PDFDictionaryNew();
  PDFDocumentAddIndirectObject(document_, AsObject(item));
  PDFDictionarySetUnicodeText(item, "Title", title.c_str());
  Refer(item, "Parent", parent);
  return item;
}

void BM_AddAccessibility::Append(QPD_Dictionary* item, QPD_Dictionary* parent) {
  if (QPD_Dictionary* last = PDFDictionaryGetDict(parent, "Last")) {
    Refer(last, "Next", item);
    Refer(item, "Prev", last);
  } else {
    Refer(parent, "First", item);
  }
  Refer(parent, "Last", item);
  // A negative count means that the parent is closed.
  const int count = PDFDictionaryGetInteger(parent, "Count");
  PDFDictionarySetInteger(parent, "Count", count < 0 ? count - 1 : count + 1);
}

void BM_AddAccessibility::Refer(QPD_Dictionary* from, const char* key, QPD_Dictionary* to) {
  if (from && to) PDFDictionarySetReferenceTo(from, key, document_, AsObject(to));
}

void BM_AddAccessibility::ReportPage(int pageIndex) {
  if (!reportedPages_.insert(pageIndex).second || !request_.progress) return;
  const int pageCount = PDFDocumentGetPageCount(document_);
  request_.progress(static_cast<int>(100 * reportedPages_.size() / pageCount), pageIndex);
}

}  // namespace lumarch
