#include "platform/host/structure/lost_content.h"

#include <algorithm>
#include <set>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "platform/host/content/form_pages.h"
#include "platform/host/pdf/key_tree.h"

namespace host {
namespace {

std::vector<ContentReference*> ReferencesIn(const QPD_StructTree& tree) {
  std::vector<ContentReference*> references;
  std::vector<QPD_StructNode*> open(tree.Kids().rbegin(), tree.Kids().rend());
  while (!open.empty()) {
    QPD_StructNode* node = open.back();
    open.pop_back();
    if (const QPD_StructElement* element = node->Element())
      open.insert(open.end(), element->Kids().rbegin(), element->Kids().rend());
    else
      references.push_back(static_cast<ContentReference*>(node));
  }
  return references;
}

/// The page that a reference names for certain. For a number alone, and for an annotation, it is the page that the
/// element itself names.
const QPD_Dictionary* NamedPage(const ContentReference& reference) {
  const QPD_Dictionary* dictionary = reference.Dict();
  const QPD_Dictionary* page = dictionary ? dictionary->GetDictionary("Pg") : nullptr;
  const bool isOfElement = !dictionary || reference.Kind() == kStructObjectReference;
  return page || !isOfElement ? page : reference.Parent()->Page();
}

/// The form that holds the content; null when the page itself does.
const QPD_Stream* FormOf(const ContentReference& reference) {
  QPD_Object* holder = reference.Named() ? reference.Named()->container : nullptr;
  return holder ? holder->Stream() : nullptr;
}

class PageSearch {
 public:
  explicit PageSearch(QPD_StructTree& tree)
      : tree_(tree),
        document_(tree.Document()),
        references_(ReferencesIn(tree)),
        parentTree_(tree.Root(), "ParentTree") {
    for (int i = 0; i < document_->PageCount(); ++i)
      if (const QPD_Dictionary* page = document_->Page(i)) ReadPage(page);
    std::unordered_set<const QPD_Stream*> forms;
    for (const ContentReference* reference : references_) {
      const auto page = pages_.find(NamedPage(*reference));
      if (page == pages_.end()) {
        if (const QPD_Stream* form = FormOf(*reference)) forms.insert(form);
        continue;
      }
      page->second.isCertain |= page->second.Owner(*reference) == reference->Parent()->Dict();
      taken_.insert(PlaceOn(page->first, *reference));
    }
    pagesOfForms_ = FindPagesOf(document_, forms);
  }

  std::unordered_set<const QPD_StructNode*> FindLost() {
    std::unordered_set<const QPD_StructNode*> lost;
    if (!ArePagesNamed()) return lost;
    std::vector<ContentReference*> astray;
    for (ContentReference* reference : references_) {
      if (IsInForm(*reference)) {
        if (!IsPaintedOnItsPage(*reference)) astray.push_back(reference);
      } else if (IsLost(reference)) {
        lost.insert(reference);
      }
    }
    for (ContentReference* reference : astray)
      if (!LeaveToOtherPage(reference)) lost.insert(reference);
    return lost;
  }

 private:
  /// A page with the content that is named there.
  using Place = std::tuple<const QPD_Dictionary*, const QPD_Dictionary*, int>;
  static Place PlaceOn(const QPD_Dictionary* page, const ContentReference& reference) {
    return {page, reference.Named(), reference.Mcid()};
  }

  struct Page {
    /// The elements that own the page's marked content; null when the page does not tell.
    const QPD_Array* owners = nullptr;
    /// True when an element that names the page agrees with these owners. Copied pages bring the lists of others.
    bool isCertain = false;

    const QPD_Object* Owner(const ContentReference& reference) const {
      return owners && reference.Mcid() >= 0 ? owners->Value(reference.Mcid()) : nullptr;
    }
  };

  void ReadPage(const QPD_Dictionary* page) {
    QPD_Object* owners = parentTree_.Find(page->GetInteger("StructParents", -1));
    pages_[page].owners = owners ? owners->Array() : nullptr;
    const QPD_Array* annotations = page->GetArray("Annots");
    for (int i = 0; annotations && i < annotations->Count(); ++i)
      if (QPD_Object* annotation = annotations->Value(i)) annotations_.insert(annotation->Dictionary());
  }

  /// True when references name their pages, or when no page leads to elements any more. Some writers never name a page,
  /// and what they have tagged may be there all the same.
  bool ArePagesNamed() const {
    if (std::ranges::any_of(references_, [](const ContentReference* one) { return one->Page() != nullptr; }))
      return true;
    const auto leadsToElements = [](const auto& page) { return page.second.owners != nullptr; };
    return !parentTree_.Entries().empty() && std::ranges::none_of(pages_, leadsToElements);
  }

  bool IsLost(ContentReference* reference) const {
    const auto page = pages_.find(reference->Page());
    if (page == pages_.end()) return true;
    if (NamedPage(*reference)) return false;
    if (const QPD_ObjectRef* object = reference->ObjectReference())
      return object->TargetKind() == kStructAnnotation && !annotations_.contains(object->Target());
    if (taken_.contains(PlaceOn(reference->Page(), *reference))) return true;
    if (page->second.isCertain) return page->second.Owner(*reference) != reference->Parent()->Dict();
    // The content is lost when the other pages tell whose theirs is, and this one does not.
    return !page->second.owners && std::ranges::any_of(pages_, [](const auto& one) { return one.second.isCertain; });
  }

  static bool IsInForm(const ContentReference& reference) {
    return reference.Mcid() >= 0 && reference.Named() != reference.Page();
  }

  std::vector<QPD_Dictionary*>& PagesOf(const ContentReference& reference) { return pagesOfForms_[FormOf(reference)]; }

  /// True when the content is on the page that the element names. One further above says little: the names of lost
  /// pages are gone.
  bool IsPaintedOnItsPage(const ContentReference& reference) {
    if (const QPD_Dictionary* page = NamedPage(reference)) return pages_.contains(page);
    QPD_Dictionary* page = reference.Parent()->Page();
    return page && std::ranges::count(PagesOf(reference), page) > 0 && taken_.insert(PlaceOn(page, reference)).second;
  }

  /// Gives the reference to another page that paints the form and has none for it yet; false when there is no such
  /// page. Several pages may paint a form, each with a reference of its own.
  bool LeaveToOtherPage(ContentReference* reference) {
    for (QPD_Dictionary* page : PagesOf(*reference)) {
      if (!taken_.insert(PlaceOn(page, *reference)).second) continue;
      if (page != reference->Page()) tree_.SetPage(reference, page);
      return true;
    }
    return false;
  }

  QPD_StructTree& tree_;
  QPD_Document* document_;
  const std::vector<ContentReference*> references_;
  const NumberTree parentTree_;
  std::unordered_map<const QPD_Dictionary*, Page> pages_;
  /// The content that has its reference.
  std::set<Place> taken_;
  std::unordered_set<const QPD_Dictionary*> annotations_;
  /// The pages of the forms that a reference names without their page.
  std::unordered_map<const QPD_Stream*, std::vector<QPD_Dictionary*>> pagesOfForms_;
};

}  // namespace

std::unordered_set<const QPD_StructNode*> FindLostContent(QPD_StructTree& tree) { return PageSearch(tree).FindLost(); }

}  // namespace host
