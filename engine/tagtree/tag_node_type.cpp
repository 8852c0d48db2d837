// Changing the structure type of an element.
#include <set>
#include <vector>

#include "engine/content/marked_content_edits.h"
#include "engine/content/provider_proxy.h"
#include "engine/document/page_index.h"
#include "engine/document/undo_manager.h"
#include "engine/tagtree/element_ids.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/modify_tag_node_undo_item.h"
#include "engine/tagtree/tag_event_handler.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "engine/tagtree/word_blanks.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// Returns the pages of the marked content right below the element.
std::set<int> FindOwnPages(QPD_Document* document, QPD_StructElement* element) {
  std::set<int> pages;
  for (int i = StructElementCountKids(element) - 1; i >= 0; --i) {
    QPD_StructNode* kid = StructElementGetKid(element, i);
    if (StructNodeGetMCR(kid)) pages.insert(GetIndexOfPage(document, StructNodeGetPage(kid)));
  }
  pages.erase(-1);
  return pages;
}

}  // namespace

bool CTagTreeNode::SetType(const std::u16string& type) {
  QPD_Document* document = GetDocument();
  if (!document || IsRoot()) return false;
  // Keeps the pages open as long as the edit.
  std::vector<CQPD_PageProxy> pages;
  PageContentEdit edit(document);
  auto undo = std::make_unique<CModifyTagNodeUndoItem>(*this, document, kTagTypeChanged);
  const bool wasInline = IsInline(shared_from_this());
  RenamedHeaders headers;
  if (IsOfType(shared_from_this(), {u"TH"})) headers.AddLost(shared_from_this());
  if (!SetTypeCore(WideToUtf8(type))) return false;
  GetUndoManager().AddUndoItem(document, std::move(undo));
  headers.WriteLater(document);
  if (const std::u16string id = FindMissingId(GetElement()); !id.empty()) SetID(id);
  // A paragraph that becomes inline is read in one go with the text around it, and needs blanks there.
  if (const auto tree = FindTagTree(document); tree && IsInline(shared_from_this()) && !wasInline)
    SeparateWordsAround(*tree, shared_from_this());
  for (const int pageIndex : FindOwnPages(document, GetElement())) {
    QPD_Page* page = pages.emplace_back(GetProviderProxy()->GetPageProxy(document, pageIndex)).GetPage();
    RenameMarkedContentTags(edit, page, FindOwnMCIDs(page, GetElement()), WideToUtf8(type));
  }
  return true;
}

}  // namespace lumarch
