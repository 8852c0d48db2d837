#include "platform/host/annotations/annot_list.h"

#include <unordered_map>

#include "platform/host/base/boxes.h"

namespace {

/// The deepest chain of replies that is kept, since callers follow replies by recursion.
constexpr int kDeepestReply = 100;

}  // namespace

FloatRect QPD_Annot::Rect() const { return host::Ordered(dictionary_->GetRect("Rect")); }

QPD_AnnotList::QPD_AnnotList(const QPD_Dictionary* page) {
  const QPD_Array* array = page ? page->GetArray("Annots") : nullptr;
  for (int i = 0; array && i < array->Count(); ++i) {
    QPD_Object* annotation = array->Value(i);
    if (annotation && annotation->type == kPDFDictionary)
      annots_.emplace_back().dictionary_ = static_cast<QPD_Dictionary*>(annotation);
  }
  ReadReplies();
}

QPD_Annot* QPD_AnnotList::At(int index) { return index >= 0 && index < Count() ? &annots_[index] : nullptr; }

void QPD_AnnotList::ReadReplies() {
  std::unordered_map<const QPD_Dictionary*, int> indexes;
  for (int i = 0; i < Count(); ++i) indexes.emplace(annots_[i].dictionary_, i);

  constexpr int kNew = -1;
  constexpr int kOpen = -2;
  std::vector<int> depths(annots_.size(), kNew);
  std::vector<int> answered(annots_.size(), -1);
  for (int i = 0; i < Count(); ++i) {
    // Follows the chain up to an annotation that answers none, or whose own answer is known. An annotation that would
    // close a circle answers none.
    std::vector<int> chain;
    int next = i;
    while (next >= 0 && depths[next] == kNew) {
      depths[next] = kOpen;
      chain.push_back(next);
      const auto above = indexes.find(annots_[next].dictionary_->GetDictionary("IRT"));
      next = above == indexes.end() || depths[above->second] == kOpen ? -1 : above->second;
      answered[chain.back()] = next;
    }
    for (auto index = chain.rbegin(); index != chain.rend(); ++index) {
      const int above = answered[*index];
      depths[*index] = above < 0 ? 0 : depths[above] + 1;
      if (depths[*index] <= kDeepestReply) continue;
      depths[*index] = 0;
      answered[*index] = -1;
    }
  }
  for (int i = 0; i < Count(); ++i)
    if (answered[i] >= 0) annots_[answered[i]].replies_.push_back(&annots_[i]);
}
