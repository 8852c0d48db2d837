/*
 * Flattens the page tree into a list and keeps it in step with edits. Read walks the tree from the
 * catalog and fills four shared tables: places, indexes by number, nodes with their parents, and
 * numbered "Kids" arrays. ObjectChanged only marks them stale, and the next query reads again.
 * Insert and Remove change the tree first, then correct the tables through Shift where that is
 * possible, and let WriteCounts finish.
 */
#include "platform/host/pdf/page_tree.h"

#include "platform/host/pdf/document.h"

namespace host {
namespace {

constexpr std::string_view kInherited[] = {"Resources", "MediaBox", "CropBox", "Rotate"};

// A dictionary of type "Pages" without "Kids" is still a node, so it counts as an empty branch and
// not as a page.
bool IsNode(const QPD_Dictionary* dictionary) {
  return dictionary->GetArray("Kids") || dictionary->IsName("Type", "Pages");
}

}  // namespace

int PageTree::Count() {
  Read();
  return static_cast<int>(pages_.size());
}

// Count runs first and refreshes the list, so the index is checked against the current pages.
QPD_Dictionary* PageTree::Page(int index) { return index >= 0 && index < Count() ? pages_[index].page : nullptr; }

int PageTree::Index(uint32_t number) {
  Read();
  const auto place = indexes_.find(number);
  return place == indexes_.end() ? -1 : place->second;
}

void PageTree::ObjectChanged(const QPD_Object* object) {
  // Pages are in neither table, so an edit to a page keeps the list.
  if (nodes_.contains(object) || lists_.contains(object)) known_ = false;
}

void PageTree::AddPage(QPD_Dictionary* page, QPD_Dictionary* node, int position) {
  // A page that is written into its node gets a number, since pages are told apart by these. This is no edit.
  const bool changed = document_->IsChanged();
  const uint32_t number = document_->Add(page);
  document_->SetChanged(changed);
  // A page that the tree lists twice keeps its first index, as emplace does not overwrite.
  // indexes_ is then smaller than pages_, which Remove looks at.
  indexes_.emplace(number, static_cast<int>(pages_.size()));
  pages_.push_back({page, node, position});
}

void PageTree::Read() {
  if (known_) return;
  pages_.clear();
  indexes_.clear();
  nodes_.clear();
  lists_.clear();
  QPD_Dictionary* catalog = document_->Catalog();
  if (!catalog) return;
  // The catalog counts as seen, so a change to it makes the list stale and a kid that leads back
  // to it is skipped.
  nodes_[catalog] = {nullptr, 0};

  struct Open {
    QPD_Dictionary* node;
    int next;
    size_t pagesBefore;
  };
  std::vector<Open> path;
  const auto enter = [&](QPD_Dictionary* node, QPD_Dictionary* parent) {
    nodes_[node] = {parent, 0};
    if (QPD_Array* kids = node->GetArray("Kids"); kids && kids->number) lists_.insert(kids);
    path.push_back({node, 0, pages_.size()});
  };
  if (QPD_Dictionary* root = catalog->GetDictionary("Pages")) enter(root, nullptr);
  while (!path.empty()) {
    // These names refer into path, so they must not be used after enter or pop_back.
    auto& [node, next, pagesBefore] = path.back();
    QPD_Array* kids = node->GetArray("Kids");
    if (!kids || next >= kids->Count()) {
      // With 3 pages listed on entering and 8 now, the node has 5, those of nodes below included.
      nodes_[node].pages = static_cast<int>(pages_.size() - pagesBefore);
      path.pop_back();
      continue;
    }
    // Moves on before anything is skipped, so the position is the index in "Kids" and not a count
    // of pages.
    const int position = next++;
    QPD_Object* found = kids->Value(position);
    if (!found || found->type != kPDFDictionary) continue;
    QPD_Dictionary* kid = found->Dictionary();
    // A node that was seen before is left out: it would hold itself, or bring its pages twice.
    if (nodes_.contains(kid)) continue;
    if (IsNode(kid)) {
      enter(kid, node);
    } else {
      AddPage(kid, node, position);
    }
  }
  known_ = true;
}

// Climbs by the parents that Read noted, not by the "Parent" entries, which a file may have wrong.
QPD_Object* PageTree::NodeEntry(QPD_Dictionary* node, std::string_view key) const {
  while (node) {
    if (QPD_Object* value = node->Value(key)) return value;
    const auto known = nodes_.find(node);
    node = known == nodes_.end() ? nullptr : known->second.parent;
  }
  return nullptr;
}

// The page's own value comes first. A page outside the tree has no node to inherit from and gets
// null.
QPD_Object* PageTree::Entry(QPD_Dictionary* page, std::string_view key) {
  if (!page) return nullptr;
  if (QPD_Object* value = page->Value(key)) return value;
  const int index = Index(page->number);
  return index < 0 ? nullptr : NodeEntry(pages_[index].node, key);
}

void PageTree::ShieldFrom(QPD_Dictionary* node, QPD_Dictionary* page) {
  // True when the page lacks the key but would take it from the node or above. Under a node with
  // "Rotate" 90, a page without the key gets 0 and keeps its look.
  const auto hides = [&](std::string_view key) { return !page->Value(key) && NodeEntry(node, key); };
  if (hides("Rotate")) page->Set("Rotate", NewInteger(0));
  if (hides("Resources")) page->Set("Resources", NewDictionary());
  // A page without any size is left so, and takes that of its neighbours.
  if (QPD_Object* size = page->Value("MediaBox"); size && hides("CropBox")) page->Set("CropBox", size->Clone());
}

void PageTree::WriteCounts(QPD_Dictionary* node) {
  Read();
  while (node) {
    const auto [parent, pages] = nodes_[node];
    // Setting only what differs spares correct nodes an edit.
    if (node->GetInteger("Count", -1) != pages) node->Set("Count", NewInteger(pages));
    node = parent;
  }
  // The list stays valid, since counts do not change the order.
  known_ = true;
}

// Works on the list without the page in question: Insert calls it before adding the entry, Remove
// after erasing it. Positions move only within the same node, but indexes move for all later
// pages. Removing index 2 of 5 turns 3 and 4 into 2 and 3.
void PageTree::Shift(int index, QPD_Dictionary* node, int step) {
  for (auto place = pages_.begin() + index; place != pages_.end(); ++place)
    if (place->node == node) place->position += step;
  for (auto& [number, known] : indexes_)
    if (known >= index) known += step;
  for (; node; node = nodes_[node].parent) nodes_[node].pages += step;
  known_ = true;
}

void PageTree::Insert(int index, QPD_Dictionary* page) {
  QPD_Dictionary* catalog = document_->Catalog();
  if (!catalog || !page || !document_->Add(page)) return;
  QPD_Dictionary* node = catalog->GetDictionary("Pages");
  int position = 0;
  // The new page takes the place of the one at this index, in the same node. Otherwise it goes
  // behind the last page, or to the start of the root if there are no pages.
  if (index >= 0 && index < Count()) {
    node = pages_[index].node;
    position = pages_[index].position;
  } else if (Count() > 0) {
    node = pages_.back().node;
    position = pages_.back().position + 1;
  }
  if (!node) {
    node = NewDictionary();
    node->Set("Type", NewName("Pages"));
    document_->Add(node);
    catalog->Set("Pages", node);
  }
  if (!node->GetArray("Kids")) node->Set("Kids", NewArray());
  ShieldFrom(node, page);
  page->Set("Parent", node);
  // Has to be worked out before "Kids" changes, since Count and indexes_ must still describe the
  // old tree. In other cases the tables are left to the Read in WriteCounts.
  const bool isPlain = index >= 0 && index <= Count() && Count() > 0 && !indexes_.contains(page->number);
  node->GetArray("Kids")->InsertAt(position, page);
  if (isPlain) {
    Shift(index, node, 1);
    pages_.insert(pages_.begin() + index, {page, node, position});
    indexes_.emplace(page->number, index);
  }
  WriteCounts(node);
}

void PageTree::Remove(int index) {
  QPD_Dictionary* page = Page(index);
  if (!page) return;
  // Must happen while the page is still listed, because Entry finds its node by its index.
  for (std::string_view key : kInherited)
    if (!page->Value(key)) page->Set(key, Entry(page, key));
  const Place place = pages_[index];
  // Equal sizes mean that no page is listed twice. With a duplicate, erasing the number would lose
  // the other place too.
  const bool isEachPageOnce = indexes_.size() == pages_.size();
  place.node->GetArray("Kids")->RemoveAt(place.position);
  if (isEachPageOnce) {
    pages_.erase(pages_.begin() + index);
    indexes_.erase(page->number);
    Shift(index, place.node, -1);
  }
  page->Remove("Parent");
  WriteCounts(place.node);
}

}  // namespace host
