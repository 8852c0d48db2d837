/*
 * Opens a document's structure tree on demand and keeps it in the document's record, so that
 * callers share one object while the host answers with the same tree handle. Every look-up ends in
 * OpenTree, which returns the kept tree or drops it and makes a new one. Dropping it detaches the
 * tree, even when others still hold it.
 */
#include "engine/tagtree/tag_tree_manager_impl.h"

#include <utility>

#include "engine/content/provider_proxy.h"
#include "engine/document/document_record.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

namespace {

/// Holds the tree, and detaches it at the end, so that whoever still has it cannot edit through it.
struct TreeOfDocument {
  ~TreeOfDocument() {
    if (tree) tree->Detach();
  }

  std::shared_ptr<CTagTree> tree;
};

std::shared_ptr<CTagTree> OpenTree(QPD_Document* document, bool create, bool option = true) {
  if (!document || GetProvider().IsDocumentRestricted(document)) return nullptr;
  HostHolder<StructTreeRelease> hostTree(StructTreeOpen(document, 0, option));
  const TreeOfDocument* known = FindDocumentPart<TreeOfDocument>(document);
  if (known && known->tree->GetStructTreeHandle() == hostTree) return known->tree;
  // The old tree goes, because others may have removed or replaced the structure without telling.
  GetTagTreeManager().ReleaseTagTree(document);
  // Creating comes after the release, so the old tree is detached before new structure is made.
  if (!hostTree && create) hostTree.Reset(StructTreeOpen(document, 1, option));
  if (!hostTree) return nullptr;
  // The right side of an assignment is evaluated first, so the part is added only once its tree
  // exists. The look-up above relies on this when it uses the known tree without a null check.
  return DocumentRecord::Of(document).Part<TreeOfDocument>().tree = std::make_shared<CTagTree>(std::move(hostTree));
}

}  // namespace

std::shared_ptr<ITagTree> CTagTreeManager::GetTagTree(QPD_Document* document, bool create, bool option) {
  return OpenTree(document, create, option);
}

void CTagTreeManager::ReleaseTagTree(QPD_Document* document) {
  if (DocumentRecord* record = DocumentRecord::Find(document)) record->RemovePart<TreeOfDocument>();
}

ITagTreeManager& GetTagTreeManager() {
  static CTagTreeManager manager;
  return manager;
}

std::shared_ptr<CTagTree> FindTagTree(QPD_Document* document) { return OpenTree(document, /*create=*/false); }
std::shared_ptr<CTagTree> FindOrCreateTagTree(QPD_Document* document) { return OpenTree(document, /*create=*/true); }

std::shared_ptr<ITagTree> GetExistingTagTree(QPD_Document* document) { return FindTagTree(document); }
std::shared_ptr<IInnerTagTree> GetInnerTagTree(QPD_Document* document) { return FindTagTree(document); }
std::shared_ptr<ITagTree> GetOrCreateTagTree(QPD_Document* document) { return FindOrCreateTagTree(document); }

}  // namespace lumarch
