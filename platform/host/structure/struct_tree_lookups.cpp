// What a structure tree knows by name, by content and by page.
#include <algorithm>
#include <functional>
#include <unordered_map>
#include <unordered_set>
#include <utility>

#include "platform/host/structure/struct_tree.h"

// Elements that were taken out are found as well, since Remove leaves byDictionary_ alone.
// StructTrees::FindLost relies on this.
QPD_StructElement* QPD_StructTree::FindElement(const QPD_Dictionary* dictionary) const {
  const auto element = byDictionary_.find(dictionary);
  return element == byDictionary_.end() ? nullptr : element->second;
}

QPD_StructElement* QPD_StructTree::FindId(std::string_view id) {
  // The ids are read on the first question only. From then on Link and ObjectChanged keep them up
  // to date.
  if (!ids_) {
    ids_.emplace();
    for (QPD_StructElement& element : elements_) ids_->Note(&element);
  }
  return ids_->Find(id);
}

void QPD_StructTree::ObjectChanged(QPD_Object* object) {
  if (!ids_) return;
  // A value inside a dictionary counts as a change to the dictionary that contains it.
  QPD_Object* dictionary = object->type == kPDFDictionary ? object : object->container;
  if (!dictionary) {
    // All ids are read anew when a string has changed: it may be an id that stands alone, and nobody knows which
    // element names it.
    if (object->type == kPDFString) ids_.reset();
    return;
  }
  const auto element = byDictionary_.find(static_cast<QPD_Dictionary*>(dictionary));
  if (element != byDictionary_.end()) ids_->Note(element->second);
}

QPD_MarkedContentRef* QPD_StructTree::FindMarkedContent(const QPD_Dictionary* content, int mcid,
                                                        const QPD_Dictionary* page) const {
  if (mcid < 0) return nullptr;
  const auto [first, last] = byContent_.equal_range({content, mcid});
  if (first == last) return nullptr;
  // One form may be drawn on several pages, so several references can share content and mcid. The
  // one on the wanted page wins; without such a one, or with a null page, the first is taken.
  const auto own = std::find_if(first, last, [&](const auto& entry) { return !page || entry.second->page_ == page; });
  return (own == last ? first : own)->second->MarkedContent();
}

QPD_ObjectRef* QPD_StructTree::FindObject(const QPD_Dictionary* object) const {
  // Object references are noted with mcid -1, the lowest key for their dictionary.
  const auto reference = byContent_.lower_bound({object, -1});
  const bool found = reference != byContent_.end() && reference->first == std::pair(object, -1);
  return found ? reference->second->ObjectReference() : nullptr;
}

std::vector<QPD_StructElement*> QPD_StructTree::ElementsOn(const QPD_Dictionary* page) const {
  // Only branches that lead to the page are visited. From each reference the climb goes up to the
  // first element already wanted, so each element is listed once below its parent, and the root,
  // wanted from the start, ends the climb.
  std::unordered_map<const QPD_StructElement*, std::vector<QPD_StructElement*>> wantedKids;
  std::unordered_set<const QPD_StructElement*> wanted{&root_};
  const auto [first, last] = byPage_.equal_range(page);
  for (auto reference = first; reference != last; ++reference)
    for (QPD_StructElement* element = reference->second->parent_; wanted.insert(element).second;
         element = element->parent_)
      wantedKids[element->parent_].push_back(element);

  std::vector<QPD_StructElement*> elements;
  std::vector<const QPD_StructElement*> open{&root_};
  while (!open.empty()) {
    const QPD_StructElement* element = open.back();
    open.pop_back();
    if (element != &root_) elements.push_back(const_cast<QPD_StructElement*>(element));
    std::vector<QPD_StructElement*>& kids = wantedKids[element];
    // Kids are sorted from last to first, since the stack gives back the last one pushed. Places
    // 0, 3 and 5 go on as 5, 3, 0, and 0 is visited first, which gives document order.
    std::ranges::sort(kids, std::greater(), [&](const QPD_StructNode* kid) { return element->PlaceOf(kid); });
    open.insert(open.end(), kids.begin(), kids.end());
  }
  return elements;
}
