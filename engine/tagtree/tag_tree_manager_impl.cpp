#include "engine/tagtree/tag_tree_manager_impl.h"

#include <utility>

#include "engine/content/provider_proxy.h"
#include "engine/document/document_record.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

namespace {

/// However the part goes, whoever still holds its tree cannot edit through it.
struct TreeOfDocument {
  ~TreeOfDocument() {
    if (tree) tree->Detach();
  }

  std::shared_ptr<CTagTree> tree;
};

}  // namespace

CTagTreeManager& GetTagTreeManagerImpl() {
  static CTagTreeManager manager;
  return manager;
}

ITagTreeManager& GetTagTreeManager() { return GetTagTreeManagerImpl(); }

std::shared_ptr<ITagTree> CTagTreeManager::GetTagTree(QPD_Document* document, bool create, bool option) {
  return FindTagTree(document, create, option);
}

std::shared_ptr<CTagTree> CTagTreeManager::FindTagTree(QPD_Document* document, bool create, bool option) {
  if (!document || GetProviderProxy()->IsDocumentRestricted(document)) return nullptr;
  HostHolder<StructTreeRelease> hostTree(StructTreeOpen(document, 0, option));
  const TreeOfDocument* known = FindDocumentPart<TreeOfDocument>(document);
  if (known && known->tree->GetStructTreeHandle() == hostTree) return known->tree;
  // Others may have removed or replaced the structure without a word.
  ReleaseTagTree(document);
  if (!hostTree && create) hostTree.Reset(StructTreeOpen(document, 1, option));
  if (!hostTree) return nullptr;
  return DocumentRecord::Of(document).Part<TreeOfDocument>().tree = std::make_shared<CTagTree>(std::move(hostTree));
}

void CTagTreeManager::ReleaseTagTree(QPD_Document* document) {
  if (DocumentRecord* record = DocumentRecord::Find(document)) record->RemovePart<TreeOfDocument>();
}

}  // namespace lumarch
