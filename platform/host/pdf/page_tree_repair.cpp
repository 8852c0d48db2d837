/*
 * Walks the page tree once, depth first, and corrects it in place. The pages are those that the
 * document already finds; another dictionary met on the way is treated as a node. Counts add up
 * from the leaves as nodes are finished.
 */
#include "platform/host/pdf/page_tree_repair.h"

#include <unordered_set>
#include <vector>

namespace host {

void MendPageTree(QPD_Document& document) {
  // Collected before the first edit, because the walk below changes the tree that they are found
  // through.
  std::unordered_set<const QPD_Dictionary*> pages;
  for (int i = 0; i < document.PageCount(); ++i) pages.insert(document.Page(i));
  QPD_Dictionary* root = pages.empty() ? nullptr : document.Catalog()->GetDictionary("Pages");
  if (!root) return;

  // Writes only what differs. The root is passed no parent, and its "Parent" is not touched.
  const auto describe = [](QPD_Dictionary* dictionary, const char* type, QPD_Dictionary* parent) {
    if (!dictionary->IsName("Type", type)) dictionary->Set("Type", NewName(type));
    if (parent && dictionary->GetDictionary("Parent") != parent) dictionary->Set("Parent", parent);
  };
  struct Open {
    QPD_Dictionary* node;
    int next;
    int count;
  };
  std::vector<Open> path;
  std::unordered_set<const QPD_Dictionary*> seen{document.Catalog()};
  const auto enter = [&](QPD_Dictionary* node) {
    // The node becomes an object of its own, or it could not be named as a parent.
    document.Add(node);
    seen.insert(node);
    describe(node, "Pages", path.empty() ? nullptr : path.back().node);
    if (!node->GetArray("Kids")) node->Set("Kids", NewArray());
    path.push_back({node, 0, 0});
  };
  enter(root);
  while (!path.empty()) {
    auto& [node, next, count] = path.back();
    QPD_Array* kids = node->GetArray("Kids");
    if (next >= kids->Count()) {
      if (node->GetInteger("Count", -1) != count) node->Set("Count", NewInteger(count));
      // Copied because pop_back ends the entry that count refers to.
      const int inside = count;
      path.pop_back();
      if (!path.empty()) path.back().count += inside;
      continue;
    }
    QPD_Dictionary* kid = kids->At(next)->Dictionary();
    // next stays after a removal, as the following kid slides into the slot. Pages are not put
    // into seen, so one that is listed twice stays twice.
    if (!kid || seen.contains(kid)) {
      kids->RemoveAt(next);
      continue;
    }
    // Must come before enter, which may move the entries of path.
    ++next;
    if (!pages.contains(kid)) {
      enter(kid);
      continue;
    }
    describe(kid, "Page", node);
    ++count;
  }
}

}  // namespace host
