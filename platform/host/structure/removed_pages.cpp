/*
 * Prunes the structure tree after pages have gone. The walk goes down to the references, drops
 * those whose page is in the set, then the elements that this leaves empty, so one pass clears
 * whole branches. Empty only reports on its own element; its caller takes that out. A reference
 * into a form is first offered to another page that paints the form.
 */
#include "platform/host/structure/removed_pages.h"

#include <algorithm>
#include <map>

#include "platform/host/content/form_pages.h"
#include "platform/host/structure/struct_tree.h"

namespace host {
namespace {

class PageRemoval {
 public:
  PageRemoval(QPD_StructTree& tree, const std::set<const QPD_Dictionary*>& removed) : tree_(tree), removed_(removed) {}

  /// Answers whether this has emptied the element.
  bool Empty(QPD_StructElement& element) {
    // A cell goes only with its row: those behind it would come under other headers.
    const bool isRow = element.MappedType() == "TR";
    bool hasLost = false;
    // Remove changes the list of kids, so the loop runs over a copy.
    for (QPD_StructNode* kid : std::vector(element.Kids())) {
      QPD_StructElement* below = kid->Element();
      if (!(below ? Empty(*below) : IsLost(static_cast<ContentReference&>(*kid)))) continue;
      hasLost = true;
      if (!isRow) tree_.Remove(kid);
    }
    // Emptied cells stay in a row until all are empty: with two of three emptied, the last is
    // still the third. In other elements any kid left fails the test, so only an empty list
    // counts.
    return hasLost && std::ranges::all_of(element.Kids(), [&](QPD_StructNode* kid) {
             return isRow && kid->Element() && kid->Element()->Kids().empty();
           });
  }

 private:
  bool IsLost(ContentReference& reference) {
    return removed_.contains(reference.Page()) && !LeaveToOtherPage(reference);
  }

  bool LeaveToOtherPage(ContentReference& reference) {
    QPD_Object* owner = reference.Named() ? reference.Named()->container : nullptr;
    const QPD_Stream* form = owner ? owner->Stream() : nullptr;
    if (!form) return false;
    // A null result is kept too, so the search runs once for each form.
    const auto [known, isNew] = otherPages_.try_emplace(form);
    if (isNew) known->second = FindOtherPage(tree_.Document(), form, reference.Page());
    QPD_Dictionary* page = known->second;
    // The look-up may fall back to a reference of another page, even this one, hence the test of
    // its page. If the other page has its own reference to the content, this one is dropped, or
    // the content would stand there twice.
    const ContentReference* there = page ? tree_.FindMarkedContent(reference.Named(), reference.Mcid(), page) : nullptr;
    if (!page || (there && there->Page() == page)) return false;
    tree_.SetPage(&reference, page);
    return true;
  }

  QPD_StructTree& tree_;
  const std::set<const QPD_Dictionary*>& removed_;
  /// A page that still paints the form; null when none does.
  std::map<const QPD_Stream*, QPD_Dictionary*> otherPages_;
};

}  // namespace

void RemovePagesFromStructure(QPD_Document* document, const std::set<const QPD_Dictionary*>& removed) {
  QPD_StructTree* tree = QPD_StructTree::Of(document);
  if (!tree) return;
  PageRemoval removal(*tree, removed);
  for (QPD_StructNode* top : std::vector(tree->Kids()))
    if (removal.Empty(*top->Element())) tree->Remove(top);
}

}  // namespace host
