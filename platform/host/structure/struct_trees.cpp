/*
 * Hands out the structure tree that belongs to the root in the catalog, and passes saves, replaced
 * forms and changed objects on to the trees. Current builds a tree when its root is first met and
 * wakes it when the root comes back. InForce only looks, so a save builds nothing. Trees are keyed
 * by the address of their root dictionary, and an abandoned one moves to a list of its own.
 */
#include "platform/host/structure/struct_trees.h"

#include "platform/host/pdf/change_log.h"
#include "platform/host/structure/lost_pages.h"

namespace host {
namespace {

// The next key is 0 because the parent tree starts empty.
QPD_Dictionary* NewRoot(QPD_Document* document, QPD_Dictionary* catalog) {
  QPD_Dictionary* parentTree = NewDictionary();
  parentTree->Set("Nums", NewArray());
  document->Add(parentTree);
  QPD_Dictionary* root = NewDictionary();
  root->Set("Type", NewName("StructTreeRoot"));
  root->Set("K", NewArray());
  root->Set("ParentTree", parentTree);
  root->Set("ParentTreeNextKey", NewInteger(0));
  document->Add(root);
  catalog->Set("StructTreeRoot", root);
  return root;
}

}  // namespace

QPD_StructTree* StructTrees::Current(bool create) {
  QPD_Dictionary* catalog = document_->Catalog();
  if (!catalog) return nullptr;
  QPD_Dictionary* root = catalog->GetDictionary("StructTreeRoot");
  if (!root && create) root = NewRoot(document_, catalog);
  if (!root) return nullptr;
  // The entry is there, with a null tree, before the tree is built, so loops over trees_ test for
  // null.
  std::unique_ptr<QPD_StructTree>& tree = trees_[root];
  if (!tree) {
    tree = std::make_unique<QPD_StructTree>(document_, root);
    // This is not recorded for undo, since nobody has edited the document with it.
    const ChangeLog::Pause pause(document_);
    // Clearing lost pages while reading must not make the document look edited, so the flag is put
    // back.
    const bool isChanged = document_->IsChanged();
    RemoveLostPages(*tree);
    document_->SetChanged(isChanged);
  } else if (tree.get() != latest_) {
    tree->Return();
  }
  return latest_ = tree.get();
}

QPD_StructTree* StructTrees::InForce() const {
  const QPD_Dictionary* catalog = document_->Catalog();
  const auto tree = trees_.find(catalog ? catalog->GetDictionary("StructTreeRoot") : nullptr);
  return tree == trees_.end() ? nullptr : tree->second.get();
}

const QPD_StructElement* StructTrees::FindLost(const QPD_Dictionary* element) const {
  const QPD_StructTree* inForce = InForce();
  const QPD_StructElement* lost = nullptr;
  // The search goes on after a find, since the tree in force may come later and decides the
  // answer.
  for (const auto& [root, tree] : trees_) {
    const QPD_StructElement* found = tree ? tree->FindElement(element) : nullptr;
    if (!found) continue;
    if (tree.get() == inForce && tree->Contains(found)) return nullptr;
    lost = found;
  }
  return lost;
}

void StructTrees::Abandon(const QPD_Dictionary* root) {
  const auto tree = trees_.find(root);
  if (tree == trees_.end() || !tree->second || tree->second.get() == InForce()) return;
  tree->second->Abandon();
  // The tree moves before its entry goes, so nodes held by callers, and latest_, still point at
  // something alive.
  abandoned_.push_back(std::move(tree->second));
  trees_.erase(tree);
}

void StructTrees::BeforeSave() {
  if (QPD_StructTree* tree = InForce()) tree->BeforeSave();
}

void StructTrees::FormReplaced(QPD_Dictionary* page, QPD_Dictionary* before, const QPD_PageObjectHolder& now) {
  // Only the tree in force follows. Any other one comes back with the content that it knows.
  if (QPD_StructTree* tree = Current(false)) tree->MoveContent(page, before, now);
}

void StructTrees::ObjectChanged(QPD_Object* object) {
  // Trees out of force hear of it too, since their ids must be right when they return.
  for (const auto& [root, tree] : trees_)
    if (tree) tree->ObjectChanged(object);
}

}  // namespace host
