#include "platform/host/structure/lost_pages.h"

#include <algorithm>
#include <vector>

#include "platform/host/pdf/key_tree.h"
#include "platform/host/structure/lost_content.h"

namespace host {
namespace {

class PageRemoval {
 public:
  explicit PageRemoval(QPD_StructTree& tree) : tree_(tree), lost_(FindLostContent(tree)) {}

  void Run() {
    if (lost_.empty()) return;
    areGroupsNamed_ =
        std::ranges::any_of(tree_.Kids(), [](QPD_StructNode* top) { return IsGroupNamed(*top->Element()); });
    RemoveFrom(tree_.Kids());
    ForgetElements();
  }

 private:
  /// What is left of a node. A hollow one has never held anything.
  enum State { kKept, kHollow, kLost };

  State Empty(QPD_StructNode* node) {
    const QPD_StructElement* element = node->Element();
    if (!element) return lost_.contains(node) ? kLost : kKept;
    if (element->Kids().empty()) return StateOfEmpty(*element);
    // A cell goes only with its row, or those behind it would come under other headers.
    const bool isRow = element->MappedType() == "TR";
    const std::vector<State> states = isRow ? EmptyAll(element->Kids()) : RemoveFrom(element->Kids());
    if (std::ranges::count(states, kKept) > 0) return kKept;
    return std::ranges::count(states, kLost) > 0 ? kLost : kHollow;
  }

  /// True when the element, or one below it, names a page although it holds no content itself.
  static bool IsGroupNamed(const QPD_StructElement& element) {
    const auto isElement = [](QPD_StructNode* kid) { return kid->Element(); };
    return (element.Page() && std::ranges::all_of(element.Kids(), isElement)) ||
           std::ranges::any_of(element.Kids(),
                               [&](QPD_StructNode* kid) { return isElement(kid) && IsGroupNamed(*kid->Element()); });
  }

  State StateOfEmpty(const QPD_StructElement& element) const {
    const QPD_Dictionary* page = element.Page();
    if (!page) return areGroupsNamed_ ? kLost : kHollow;
    return tree_.Document()->PageIndex(page->number) < 0 ? kLost : kKept;
  }

  std::vector<State> EmptyAll(std::vector<QPD_StructNode*> kids) {
    std::vector<State> states;
    for (QPD_StructNode* kid : kids) states.push_back(Empty(kid));
    return states;
  }

  std::vector<State> RemoveFrom(std::vector<QPD_StructNode*> kids) {
    std::vector<State> states = EmptyAll(kids);
    // Hollow nodes go with what stands around them.
    for (auto hollow = std::ranges::find(states, kHollow); hollow != states.end();) {
      const auto end = std::find_if(hollow, states.end(), [](State state) { return state != kHollow; });
      const bool isAmidLost =
          (hollow == states.begin() || *(hollow - 1) == kLost) && (end == states.end() || *end == kLost);
      if (isAmidLost && end - hollow < static_cast<std::ptrdiff_t>(states.size())) std::fill(hollow, end, kLost);
      hollow = std::find(end, states.end(), kHollow);
    }
    for (size_t i = kids.size(); i-- > 0;)
      if (states[i] == kLost) tree_.Remove(kids[i]);
    return states;
  }

  /// Removes the lists of the lost pages, which would keep the elements in the file.
  void ForgetElements() {
    for (const auto& [number, value] : NumberTree(tree_.Root(), "ParentTree").Entries()) {
      QPD_Array* elements = value->Array();
      for (int i = 0; elements && i < elements->Count(); ++i) {
        QPD_Object* entry = elements->Value(i);
        const QPD_StructElement* element = entry ? tree_.FindElement(entry->Dictionary()) : nullptr;
        if (element && !tree_.Contains(element)) elements->SetAt(i, NewNull());
      }
    }
  }

  QPD_StructTree& tree_;
  const std::unordered_set<const QPD_StructNode*> lost_;
  /// True when elements without content name their pages. Empty ones that name none have then lost it.
  bool areGroupsNamed_ = false;
};

}  // namespace

void RemoveLostPages(QPD_StructTree& tree) { PageRemoval(tree).Run(); }

}  // namespace host
