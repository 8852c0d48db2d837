#include "platform/host/structure/lost_content.h"

#include <algorithm>
#include <set>
#include <unordered_map>
#include <utility>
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

/// The page that a reference names for certain. A number alone means that of its element, and so does an annotation.
const QPD_Dictionary* NamedPage(const ContentReference& reference) {
  const QPD_Dictionary* dictionary = reference.Dict();
  const QPD_Dictionary* page = dictionary ? dictionary->GetDictionary("Pg") : nullptr;
  const bool isOfElement = !dictionary || reference.Kind() == kStructObjectReference;
  return page || !isOfElement ? page : reference.Parent()->Page();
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
    for (const ContentReference* reference : references_) {
      const auto page = pages_.find(NamedPage(*reference));
      if (page == pages_.end()) continue;
      page->second.isCertain |= page->second.Owner(*reference) == reference->Parent()->Dict();
      certain_.insert({reference->Named(), reference->Mcid()});
    }
  }

  std::unordered_set<const QPD_StructNode*> FindLost() {
    std::unordered_set<const QPD_StructNode*> lost;
    const bool arePagesNamed = ArePagesNamed();
    for (ContentReference* reference : references_)
      if (reference->Page() ? IsLost(reference) : arePagesNamed) lost.insert(reference);
    return lost;
  }

 private:
  struct Page {
    /// Whose the marked content is; null where the page does not tell.
    const QPD_Array* owners = nullptr;
    /// An element that names the page says the same. Copied pages bring the lists of others.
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

  /// Some writers never name a page. What they have tagged may be there all the same.
  bool ArePagesNamed() const {
    if (std::ranges::any_of(references_, [](const ContentReference* one) { return one->Page() != nullptr; }))
      return true;
    const auto leadsToElements = [](const auto& page) { return page.second.owners != nullptr; };
    return !parentTree_.Entries().empty() && std::ranges::none_of(pages_, leadsToElements);
  }

  bool IsLost(ContentReference* reference) {
    const auto page = pages_.find(reference->Page());
    const bool isInForm = reference->Mcid() >= 0 && reference->Named() != reference->Page();
    if (page == pages_.end()) return !isInForm || !LeaveToOtherPage(reference);
    if (NamedPage(*reference)) return false;
    if (isInForm) return !LeaveToOtherPage(reference);
    if (const QPD_ObjectRef* object = reference->ObjectReference())
      return object->TargetKind() == kStructAnnotation && !annotations_.contains(object->Target());
    if (certain_.contains({reference->Named(), reference->Mcid()})) return true;
    if (page->second.isCertain) return page->second.Owner(*reference) != reference->Parent()->Dict();
    // The others tell whose their content is, and this one has none.
    return !page->second.owners && std::ranges::any_of(pages_, [](const auto& one) { return one.second.isCertain; });
  }

  bool LeaveToOtherPage(ContentReference* reference) {
    QPD_Object* owner = reference->Named() ? reference->Named()->container : nullptr;
    const QPD_Stream* form = owner ? owner->Stream() : nullptr;
    if (!form) return false;
    const auto [known, isNew] = painted_.try_emplace(form);
    if (isNew) known->second = FindOtherPage(document_, form, nullptr);
    QPD_Dictionary* page = known->second;
    const ContentReference* there =
        page ? tree_.FindMarkedContent(reference->Named(), reference->Mcid(), page) : nullptr;
    if (!page || (there && there != reference && there->Page() == page)) return false;
    if (page != reference->Page()) tree_.SetPage(reference, page);
    return true;
  }

  QPD_StructTree& tree_;
  QPD_Document* document_;
  const std::vector<ContentReference*> references_;
  const NumberTree parentTree_;
  std::unordered_map<const QPD_Dictionary*, Page> pages_;
  /// What is named together with its page.
  std::set<std::pair<const QPD_Dictionary*, int>> certain_;
  std::unordered_set<const QPD_Dictionary*> annotations_;
  /// A page that paints the form; null when none does.
  std::unordered_map<const QPD_Stream*, QPD_Dictionary*> painted_;
};

}  // namespace

std::unordered_set<const QPD_StructNode*> FindLostContent(QPD_StructTree& tree) { return PageSearch(tree).FindLost(); }

}  // namespace host
