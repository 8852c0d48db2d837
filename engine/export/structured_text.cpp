/*
 * Tells which texts of a document its structure tree reaches, and from that whether the document
 * has to be tagged anew. NeedsTags collects the marked content references of the whole tree by
 * page, then reads page after page until a reference leads to words. FindReadableTexts splits the
 * texts of one page into tagged and untagged ones. FindLinePlace goes the other way, from a piece
 * of content up to the row, item or text around it.
 */
#include "engine/export/structured_text.h"

#include "engine/content/content_marks.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "engine/export/page_texts.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree.h"
#include "engine/tagtree/tag_tree_manager.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

namespace {

// Expects readable.tagged to be filled already, since whatever is missing there counts as
// untagged. A form marked as an artifact is passed over with all that is in it.
void FindUntagged(QPD_PageObjectHolder* list, const PageTexts& texts, ReadableTexts& readable) {
  for (const ListedObject& listed : ListObjects(list)) {
    if (readable.tagged.contains(listed.object)) continue;
    if (ContentMarkHasItem(ReadContentMark(listed.object), "Artifact")) continue;
    if (QPD_PageObjectHolder* form = GetFormObjects(listed.object)) {
      FindUntagged(form, texts, readable);
    } else if (texts.HasWords(listed.object)) {
      readable.untagged.insert(listed.object);
    }
  }
}

// One page with tagged text settles the answer. A document without any readable text also gives
// true, because new tags would have nothing to reach.
bool LeadsToText(MarkedContentByPage& references, QPD_Document* document) {
  bool hasText = false;
  const int count = PDFDocumentGetPageCount(document);
  for (int i = 0; i < count; ++i) {
    const CQPD_PageProxy page = LoadPrivatePage(document, i);
    const ReadableTexts texts =
        FindReadableTexts(page.GetPage(), PageTexts(page.GetPage()), references.On(PDFDocumentGetPage(document, i)));
    if (!texts.tagged.empty()) return true;
    hasText |= !texts.untagged.empty();
  }
  return !hasText;
}

}  // namespace

MarkedContentByPage::MarkedContentByPage(QPD_StructTree* tree) {
  const int count = StructTreeCountKids(tree);
  for (int i = 0; i < count; ++i) Collect(StructTreeGetKid(tree, i), false);
}

void MarkedContentByPage::Collect(QPD_StructElement* element, bool hasText) {
  const bool isFigure = GetMappedType(element) == "Figure";
  // Passed down by value, so an alternate text counts for all content below its element but not
  // for siblings. A figure adds nothing of its own, yet keeps what came from above.
  hasText = hasText || (!isFigure && !HostText(StructElementGetText, element, kStructAlternateText).empty());
  const int count = StructElementCountKids(element);
  for (int i = 0; i < count; ++i) {
    QPD_StructNode* kid = StructElementGetKid(element, i);
    if (QPD_StructElement* inner = StructNodeGetElement(kid)) Collect(inner, hasText);
    QPD_MarkedContentRef* reference = StructNodeGetMCR(kid);
    if (!reference) continue;
    pages_[StructNodeGetPage(kid)].push_back(reference);
    hasAlternateText_ |= hasText;
  }
}

ReadableTexts FindReadableTexts(QPD_Page* page, const PageTexts& texts,
                                const std::vector<QPD_MarkedContentRef*>& references) {
  ReadableTexts readable;
  if (!texts.HasWords()) return readable;
  const MarkedObjects content(page);
  for (QPD_MarkedContentRef* reference : references)
    for (const PlacedObject& placed : content.Find(reference))
      if (texts.HasWords(placed.object)) readable.tagged.insert(placed.object);
  FindUntagged(PDFPageGetObjectHolder(page), texts, readable);
  return readable;
}

bool NeedsTags(QPD_Document* document) {
  const std::shared_ptr<ITagTree> tree = GetExistingTagTree(document);
  QPD_StructTree* hostTree = tree ? tree->GetStructTreeHandle() : nullptr;
  if (StructTreeCountKids(hostTree) == 0) return true;
  MarkedContentByPage references(hostTree);
  // The alternate texts are asked first, because LeadsToText may have to load all pages.
  return !references.HasAlternateText() && !LeadsToText(references, document);
}

LinePlace FindLinePlace(QPD_StructNode* content) {
  LinePlace place;
  for (QPD_StructElement* above = StructNodeGetParent(content); above;
       above = StructNodeGetParent(StructNodeFromElement(above))) {
    const std::string type = GetMappedType(above);
    // A row or item wins over a text found below it: for P in TD in TR the result is the TR as
    // owner and the TD as cell. For an LI inside a TD the walk ends at the LI, and cell stays
    // null.
    if (type == "TR" || type == "LI" || type == "TOCI") return {above, place.cell};
    if (type == "TH" || type == "TD") place.cell = above;
    if (!place.owner && IsTextType(type)) place.owner = above;
  }
  return place;
}

}  // namespace lumarch
