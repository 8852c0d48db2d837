#include "engine/tagtree/tag_tree_manager_impl.h"

#include <utility>

#include "engine/content/provider_proxy.h"
#include "engine/document/document_record.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

namespace {

struct TreeOfDocument {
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
  if (const TreeOfDocument* known = FindDocumentPart<TreeOfDocument>(document)) return known->tree;
  HostHolder<StructTreeRelease> hostTree(StructTreeOpen(document, 0, option));
  if (!hostTree && create) hostTree.Reset(StructTreeOpen(document, 1, option));
  if (!hostTree) return nullptr;
  return DocumentRecord::Of(document).Part<TreeOfDocument>().tree = std::make_shared<CTagTree>(std::move(hostTree));
}

bool CTagTreeManager::PutTagTree(QPD_Document* document, std::shared_ptr<CTagTree> tree) {
  if (FindDocumentPart<TreeOfDocument>(document)) return false;
  DocumentRecord::Of(document).Part<TreeOfDocument>().tree = std::move(tree);
  return true;
}

void CTagTreeManager::ReleaseTagTree(QPD_Document* document) {
  if (DocumentRecord* record = DocumentRecord::Find(document)) record->RemovePart<TreeOfDocument>();
}

}  // namespace lumarch
