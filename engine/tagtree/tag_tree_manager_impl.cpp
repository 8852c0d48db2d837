#include "engine/tagtree/tag_tree_manager_impl.h"

#include <utility>

#include "engine/content/provider_proxy.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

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
  if (const auto known = trees_.find(document); known != trees_.end()) return known->second;
  HostHolder<StructTreeRelease> hostTree(StructTreeOpen(document, 0, option));
  if (!hostTree && create) hostTree.Reset(StructTreeOpen(document, 1, option));
  if (!hostTree) return nullptr;
  return trees_[document] = std::make_shared<CTagTree>(std::move(hostTree));
}

bool CTagTreeManager::PutTagTree(QPD_Document* document, std::shared_ptr<CTagTree> tree) {
  return trees_.try_emplace(document, std::move(tree)).second;
}

}  // namespace lumarch
