/*
 * Reads a document's structure into linked nodes and checks where a node may hang. The constructor
 * runs Read, which walks "K" down from the root with a stack of its own and has ReadKid make each
 * node. ReadKid refuses dictionaries met before, so the result is a true tree even if the file has
 * circles. Contains and Fits rely on the parent links set there, and Fits holds edits to the same
 * limits as reading.
 */
#include "platform/host/structure/struct_tree.h"

#include <optional>
#include <unordered_set>
#include <utility>
#include <vector>

#include "platform/host/structure/kid_list.h"
#include "platform/host/structure/struct_trees.h"

namespace {

/// The greatest depth of a tree. Real documents stay far below, and callers, who walk the tree by recursion, have to
/// get through.
constexpr int kMaxDepth = 500;

}  // namespace

QPD_StructTree* QPD_StructTree::Of(QPD_Document* document, bool create) {
  return document ? document->Part<host::StructTrees>().Current(create) : nullptr;
}

QPD_StructTree::QPD_StructTree(QPD_Document* document, QPD_Dictionary* root)
    : document_(document), root_(this, root), parentTree_(document, root, byContent_), idTree_(root) {
  // The parent tree works with the index byContent_, so the references are read before its
  // numbers.
  Read();
  parentTree_.ReadNumbers();
}

QPD_StructTree::~QPD_StructTree() {
  for (QPD_StructElement& element : elements_) host::Release(element.object_);
}

void QPD_StructTree::Read() {
  struct Open {
    QPD_StructElement* element;
    QPD_Dictionary* pageAbove;
    int depth;
  };
  std::vector<Open> open{{&root_, nullptr, 0}};
  // The "K" arrays that were read. One that serves several elements would multiply their kids.
  std::unordered_set<const QPD_Array*> seen;
  while (!open.empty()) {
    const auto [element, pageAbove, depth] = open.back();
    open.pop_back();
    QPD_Object* value = element->Dict()->Value("K");
    QPD_Array* array = value ? value->Array() : nullptr;
    // The element that comes later to a shared array stays without kids.
    if (array && !seen.insert(array).second) continue;

    QPD_Dictionary* page = element->Page() ? element->Page() : pageAbove;
    const int count = array ? array->Count() : 1;
    for (int i = 0; i < count; ++i) {
      QPD_Object* kid = array ? array->Value(i) : value;
      const std::optional<StructNodeKind> kind = host::KindOfKid(kid);
      // The root is at depth 0 and takes only elements. An element at depth 500 still takes
      // content, but no elements.
      if (!kind || (depth == 0 && *kind != kStructElement) || (depth == kMaxDepth && *kind == kStructElement)) continue;
      QPD_StructNode* node = ReadKid(kid, *kind, page);
      if (!node) continue;
      node->parent_ = element;
      node->place_ = element->kids_.size();
      element->kids_.push_back(node);
    }
    // The first kid is read next, so that content is noted in document order.
    for (auto kid = element->kids_.rbegin(); kid != element->kids_.rend(); ++kid)
      if (QPD_StructElement* below = (*kid)->Element()) open.push_back({below, page, depth + 1});
  }
}

QPD_StructNode* QPD_StructTree::ReadKid(QPD_Object* kid, StructNodeKind kind, QPD_Dictionary* page) {
  if (kind == kStructElement) {
    auto* dictionary = static_cast<QPD_Dictionary*>(kid);
    // The look-up makes a null entry, filled below. One already filled belongs to an ancestor or
    // to an element read elsewhere, and the place read first wins.
    QPD_StructElement*& element = byDictionary_[dictionary];
    if (element || dictionary == Root()) return nullptr;
    // A list never moves its items, so pointers to nodes stay good as it grows.
    return element = &elements_.emplace_back(this, dictionary);
  }

  auto* dictionary = kid->type == kPDFDictionary ? static_cast<QPD_Dictionary*>(kid) : nullptr;
  if (QPD_Dictionary* own = dictionary ? dictionary->GetDictionary("Pg") : nullptr) page = own;
  host::ContentReference* reference;
  if (kind == kStructObjectReference) {
    reference = &objectReferences_.emplace_back(this, kid);
    reference->named_ = dictionary->GetDictionary("Obj");
  } else {
    reference = &markedContent_.emplace_back(this, kid);
    reference->mcid_ = dictionary ? dictionary->GetInteger("MCID", -1) : kid->Integer();
    // A bare 7 below an element on page A names A and 7. With "Stm" the form is named instead,
    // while the page stays A; a "Stm" that leads to no dictionary gives null, not the page.
    reference->named_ = dictionary && dictionary->Has("Stm") ? dictionary->GetDictionary("Stm") : page;
  }
  reference->page_ = page;
  Note(reference);
  return reference;
}

bool QPD_StructTree::Contains(const QPD_StructNode* node) const {
  if (node == &root_) return false;
  while (node && node->parent_) node = node->parent_;
  return node == &root_;
}

bool QPD_StructTree::Fits(const QPD_StructNode& node, const QPD_StructElement& parent) const {
  if (isAbandoned_ || node.tree_ != this || parent.tree_ != this) return false;
  if (&parent == &root_ && node.kind_ != kStructElement) return false;
  // Counts the steps from the parent to its top, which gives the depth the node would get: 1 below
  // the root, 2 below a top-level element. Meeting the node on the way means it would hang below
  // itself.
  int depth = 0;
  for (const QPD_StructNode* above = &parent; above; above = above->parent_, ++depth)
    if (above == &node) return false;

  // The whole branch has to fit, not just its top. Below a parent at depth 498, a branch of three
  // levels of elements would reach 501 and is refused.
  std::vector<std::pair<const QPD_StructNode*, int>> open{{&node, depth}};
  while (!open.empty()) {
    const auto [below, at] = open.back();
    open.pop_back();
    if (below->kind_ != kStructElement) continue;
    if (at > kMaxDepth) return false;
    for (const QPD_StructNode* kid : static_cast<const QPD_StructElement*>(below)->kids_) open.push_back({kid, at + 1});
  }
  return true;
}
