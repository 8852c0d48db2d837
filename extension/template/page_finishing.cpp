/*
 * Brings each editable page of the target into its final state. Untagged text is attached to the
 * structure first, so that it too can be marked later. Then everything on the page that is no text
 * object is removed, and at last the marked content sequences that belong to the structure get a
 * flag. Pages that cannot be edited are left out of all three steps.
 */
#include "extension/template/page_finishing.h"

#include <unordered_set>

#include "engine/content/content_limits.h"
#include "engine/content/object_container.h"
#include "engine/content/page_content_edit.h"
#include "engine/content/provider_proxy.h"
#include "extension/elements.h"
#include "extension/page_text_entries.h"
#include "extension/template/untagged_text.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/pdf_page.h"

namespace accessibility_plugin {

namespace {

constexpr char kRealContent[] = "VELTO_TLogical_RealContent";

void RemoveAllButText(QPD_Document* document, QPD_Page* page) {
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
  // The positions are gathered first and removed in one call, as removing objects during the walk
  // would shift those still to come.
  std::vector<lumarch::PageObjectLocation> others;
  for (const auto& [position, object] : lumarch::ListObjects(list))
    if (PageObjectGetType(object) != kPageObjectText) others.push_back({page, list, position});
  RemovePageObjects(document, others);
}

bool IsRealContent(lumarch::ITagTree& tree, const PageTextEntry& text) {
  // Artifacts are ruled out without a lookup in the tree. Text that no node refers to gives an
  // empty list too and is not real content.
  const TagNodes references = text.isArtifact ? TagNodes() : tree.GetNodesOfContentItem({text.location});
  return !references.empty() &&
         !FindAtOrAbove(references.front(), [](auto& node) { return node.GetType() == u"Artifact"; });
}

/// Marks the text of the structure as real content. The page must have no forms.
void MarkRealContentOnPage(QPD_Document* document, QPD_Page* page, lumarch::ITagTree& tree) {
  lumarch::MarkItems sequences;
  std::unordered_set<QPD_ContentMarkItem*> seen;
  for (const PageTextEntry& text : CollectPageTextEntries(page)) {
    // A negative number means that the text has no marked content ID, so no structure element can
    // refer to it.
    const int mcid = lumarch::GetObjectMCID(text.object);
    if (mcid < 0) continue;
    // Sequences can be nested, and only the one that carries the text's own ID is wanted. Many
    // texts can share a sequence, so it is remembered at the first one, whose answer then holds
    // for the whole sequence.
    for (const lumarch::MarkItem& item : lumarch::GetMarkItems(text.object))
      if (item.GetMCID() == mcid && seen.insert(item.Get()).second && IsRealContent(tree, text))
        sequences.push_back(item);
  }
  // Without this, a page with nothing to mark would be edited for no reason.
  if (sequences.empty()) return;
  lumarch::PageContentEdit(document).ChangeSequences(page, PDFPageGetObjectHolder(page), sequences,
                                                     [](const lumarch::MarkItem& item) { item.SetFlag(kRealContent); });
}

}  // namespace

void FinishTargetPages(QPD_Document* target, lumarch::ITagTree& tree, const RepeatedBlockMap& blocks) {
  for (int i = 0, count = PDFDocumentGetPageCount(target); i < count; ++i) {
    QPD_Page* page = lumarch::GetProvider().GetPage(target, i);
    if (!lumarch::CanEditPage(page)) continue;
    AttachUntaggedPageText(page, tree, GetRepeatedBlock(blocks, i));
    RemoveAllButText(target, page);
    // Has to follow the removal, because it changes only sequences in the page's own object list
    // and forms must be gone by then.
    MarkRealContentOnPage(target, page, tree);
  }
}

}  // namespace accessibility_plugin
