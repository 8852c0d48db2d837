// Keeps the entries in step that lead from the tree to pages and content, and back.
#include <utility>
#include <vector>

#include "platform/host/structure/kid_list.h"
#include "platform/host/structure/reference_object.h"
#include "platform/host/structure/struct_tree.h"

namespace {

/// Calls `visit` for the node and all below it, in document order.
template <typename Node, typename Visit>
void ForEach(Node* top, Visit visit) {
  // A stack of its own replaces recursion, so deep trees do not use up the call stack. Kids go on
  // in reverse: for a and b, b is pushed first, then a is popped and finished with all below it
  // before b.
  std::vector<Node*> open{top};
  while (!open.empty()) {
    Node* node = open.back();
    open.pop_back();
    visit(node);
    if (node->Kind() != kStructElement) continue;
    const std::vector<QPD_StructNode*>& kids = static_cast<const QPD_StructElement*>(node)->Kids();
    open.insert(open.end(), kids.rbegin(), kids.rend());
  }
}

}  // namespace

void QPD_StructTree::SetPage(QPD_StructNode* node, QPD_Dictionary* page) {
  if (!node || node->tree_ != this) return;
  // Each run swaps the kept page with the present one, so the step works for undo and redo alike.
  if (host::ChangeLog* log = Log())
    log->Add([this, node, kept = node->Page()]() mutable { SetPage(node, std::exchange(kept, node->Page())); });
  const host::ChangeLog::Pause pause(document_);
  if (QPD_StructElement* element = node->Element()) {
    if (page) {
      element->Dict()->Set("Pg", page);
    } else if (element->Dict()->Has("Pg")) {
      element->Dict()->Remove("Pg");
    }
    // References below may have taken their page from this element. Their own page_ does not
    // change, so WritePage names it wherever the entry above no longer leads to it.
    ForEach(node, [this](QPD_StructNode* below) {
      if (below->kind_ != kStructElement) WritePage(static_cast<host::ContentReference*>(below));
    });
    return;
  }

  const bool linked = Contains(node);
  // The page is the key in byPage_, and the content may be part of the key in byContent_, so the
  // entries come out before the fields change and go in again after.
  if (linked) Unlink(node);
  auto* reference = static_cast<host::ContentReference*>(node);
  // Content that lies right on the page moves along with it. Content named elsewhere, such as in a
  // form, keeps its holder and changes only the page.
  if (reference->mcid_ >= 0 && reference->named_ == reference->page_) reference->named_ = page;
  reference->page_ = page;
  if (linked) Link(node);
}

void QPD_StructTree::Link(QPD_StructNode* top) {
  ForEach(top, [this](QPD_StructNode* node) {
    if (node->kind_ == kStructElement) {
      document_->Add(node->Dict());
      idTree_.Add(*node->Element());
      if (ids_) ids_->Note(node->Element());
    } else {
      auto* reference = static_cast<host::ContentReference*>(node);
      WritePage(reference);
      Note(reference);
    }
  });
  // This follows the walk, so that byContent_ and byPage_ hold the whole branch when the parent
  // tree is updated.
  UpdateParentTree(top);
}

void QPD_StructTree::Unlink(QPD_StructNode* top) {
  ForEach(top, [this](QPD_StructNode* node) {
    if (node->kind_ == kStructElement) {
      idTree_.Remove(*node->Element());
    } else {
      auto* reference = static_cast<host::ContentReference*>(node);
      // A reference that Note passed over has no places, so there is nothing to erase.
      if (!reference->places_) return;
      byContent_.erase(reference->places_->byContent);
      byPage_.erase(reference->places_->byPage);
      reference->places_.reset();
    }
  });
  UpdateParentTree(top);
}

void QPD_StructTree::Note(host::ContentReference* reference) {
  const bool isObject = reference->kind_ == kStructObjectReference;
  // Without a key to find it by, a reference gets no entry. An object reference needs no mcid.
  if (!reference->named_ || (!isObject && reference->mcid_ < 0)) return;
  // Several references may share a key. The iterators are kept so that Unlink erases exactly this
  // one.
  reference->places_ = {byContent_.emplace(std::pair(reference->named_, reference->mcid_), reference),
                        byPage_.emplace(reference->page_, reference)};
}

void QPD_StructTree::UpdateParentTree(QPD_StructNode* top) {
  edited_ = true;
  const host::ChangeLog::Pause pause(document_);
  ForEach(top, [this](QPD_StructNode* node) {
    if (node->kind_ == kStructElement) return;
    const auto* reference = static_cast<host::ContentReference*>(node);
    if (reference->kind_ == kStructObjectReference || reference->mcid_ >= 0)
      parentTree_.Update(reference->named_, reference->mcid_);
  });
}

void QPD_StructTree::BeforeSave() {
  // A tree without edits is saved as it was read.
  if (!edited_) return;
  const host::ChangeLog::Pause pause(document_);
  if (!Root()->IsName("Type", "StructTreeRoot")) Root()->Set("Type", host::NewName("StructTreeRoot"));
  std::vector<const QPD_StructElement*> elements;
  ForEach<QPD_StructNode>(&root_, [&](QPD_StructNode* node) {
    if (node == &root_) return;
    if (node->kind_ != kStructElement) {
      // A reference always gets its type, since without one some readers take it for an element.
      const bool isObject = node->kind_ == kStructObjectReference;
      if (node->Dict() && !node->Dict()->Has("Type"))
        node->Dict()->Set("Type", host::NewName(isObject ? "OBJR" : "MCR"));
      // The page is written before UpdateParentTree runs over the whole tree, and references never
      // reach the list of elements for idTree_.
      return WritePage(static_cast<host::ContentReference*>(node));
    }
    elements.push_back(node->Element());
    document_->Add(node->Dict());
    if (node->Dict()->GetDictionary("P") != node->parent_->Dict()) node->Dict()->Set("P", node->parent_->Dict());
  });
  UpdateParentTree(&root_);
  parentTree_.WriteNextNumber();
  idTree_.Write(elements);
  // This must come last, since UpdateParentTree sets the flag again.
  edited_ = false;
}

// Writes the page only where a reader would not arrive at it: first the reference's own "Pg"
// counts, then the nearest page above. The reference must have its parent already.
void QPD_StructTree::WritePage(host::ContentReference* reference) {
  QPD_Dictionary* page = reference->Dict() ? reference->Dict()->GetDictionary("Pg") : nullptr;
  for (const QPD_StructElement* above = reference->parent_; above && !page; above = above->parent_)
    page = above->Page();
  if (page == reference->page_ || !reference->page_) return;

  if (QPD_Dictionary* dictionary = reference->Dict()) {
    dictionary->Set("Pg", reference->page_);
    return;
  }
  // A bare number has no room for a page. If mcid 4 lies on page 2 below an element on page 1, the
  // number would be read as 4 on page 1, so a full object takes its place among the kids.
  QPD_Object* named = host::NewReferenceObject(document_, *reference, nullptr);
  const size_t index = reference->parent_->PlaceOf(reference);
  host::ReplaceKid(reference->parent_->Dict(), reference->object_, named, static_cast<int>(index));
  // The node has to follow, because Insert and Remove find the kid by this object.
  reference->object_ = named;
}
