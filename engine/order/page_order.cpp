/*
 * Turns the content tree of a page into a list of items that are read one after the other, each
 * with one or more pieces of tagged content. The content is gathered in the order in which the
 * page holds it, then grouped if asked for. Annotations come last, because their places are looked
 * up among the finished items and may cut a group in two. That lookup compares paths of child
 * indexes in the structure tree, so it is left out when there is no tree.
 */
#include "engine/order/page_order.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/order/item_grouping.h"
#include "engine/order/text_measures.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "engine/tagtree/tree_position.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

using Item = std::shared_ptr<IPDF_ContentItem>;

// Numbers are unique only within one content stream, so the same number in the page and in a form
// counts as two.
int CountMCIDs(const MCIDsByForm& mcids) {
  int count = 0;
  for (const auto& [form, ofForm] : mcids) count += static_cast<int>(ofForm.size());
  return count;
}

bool IsUntaggedForm(IPDF_ContentItem& item) { return item.GetType() == kContentForm && item.GetMCID(nullptr) < 0; }

/// Whether something in it is tagged by itself.
bool HoldsUntaggedForm(IPDF_ContentItem& item) {
  if (item.GetType() == kContentForm) return IsUntaggedForm(item);
  for (int i = 0; const Item child = item.GetChild(i); ++i)
    if (IsUntaggedForm(*child)) return true;
  return false;
}

/// What is read as it stands, or only in parts.
enum class Reading { kNotAtAll, kWhole, kInParts };

// Two numbers or more are separate sequences and have to be taken apart. A single one is still
// taken apart when the item is an untagged form or has one as a direct child, or when it is an
// untagged container and `splitsContainers` is set.
Reading GetReading(IPDF_ContentItem& item, bool splitsContainers) {
  MCIDsByForm mcids;
  item.CollectMCIDs(mcids);
  const int count = CountMCIDs(mcids);
  if (count == 0) return Reading::kNotAtAll;
  const bool isLooseContainer = splitsContainers && item.GetType() == kContentContainer && item.GetMCID(nullptr) < 0;
  return count > 1 || isLooseContainer || HoldsUntaggedForm(item) ? Reading::kInParts : Reading::kWhole;
}

/// Something would be seen or read there.
bool HasContent(IPDF_ContentItem& item) {
  switch (item.GetType()) {
    case kContentText:
      return !HoldsNothingVisible(item.GetPageObject(), 0, TextObjectCountChars(item.GetPageObject()));
    case kContentPath:
    case kContentShading:
    case kContentImage:
      return true;
  }
  // Other types are seen only through what they hold, so an empty container counts as nothing.
  for (int i = 0; const Item child = item.GetChild(i); ++i)
    if (HasContent(*child)) return true;
  return false;
}

class TaggedContent {
 public:
  explicit TaggedContent(bool groupLikeItems) : groupLikeItems_(groupLikeItems) {}

  // Moves the result out, so an instance serves one call. Only the direct children of the page are
  // checked for visible content; what lies deeper is judged by its numbers alone.
  OrderItem FindOn(IPDF_ContentItem& page) {
    for (int i = 0; const Item child = page.GetChild(i); ++i) {
      const uint32_t type = child->GetType();
      if (type != kContentMarkedObject && type != kContentGroup && HasContent(*child)) Add(child, true);
    }
    return std::move(found_);
  }

 private:
  void Add(const Item& item, bool isOnPage) {
    // An untagged container right on the page is split in either mode. Further down, one with a
    // single number stays whole while like items are grouped, unless it holds an untagged form.
    switch (GetReading(*item, isOnPage || !groupLikeItems_)) {
      case Reading::kNotAtAll:
        return;
      case Reading::kWhole:
        found_.push_back(item);
        return;
      case Reading::kInParts:
        break;
    }
    for (int i = 0; const Item child = item->GetChild(i); ++i) {
      const uint32_t type = child->GetType();
      if (type != kContentMarkedObject && type != kContentText) Add(child, false);
    }
  }

  const bool groupLikeItems_;
  OrderItem found_;
};

/// An annotation that has a box of its own, and where the structure has it. Links are read with their text.
struct PlacedAnnotation {
  std::vector<int> place;
  Item item;
};

// The annotations are under the first child of the page. Paths are compared index by index when
// sorting: {0, 2} comes before {0, 10}, and their parent {0} before both.
std::vector<PlacedAnnotation> FindAnnotations(IPDF_ContentItem& page, CTagTree& tree) {
  std::vector<PlacedAnnotation> found;
  const Item annotations = page.GetChild(0);
  for (int i = 0; const Item item = annotations ? annotations->GetChild(i) : nullptr; ++i) {
    const std::u16string name = item->GetDisplayText();
    const auto reference = tree.GetNodeByHandle(item->GetStructNode());
    if (reference && name != u"Popup" && name != u"Link") found.push_back({GetIndexPath(reference), item});
  }
  std::ranges::sort(found, {}, &PlacedAnnotation::place);
  return found;
}

/// Puts annotations next to the content that they are read with: behind what the structure has before them, or, where
/// there is nothing, in front of what follows.
class AnnotationPlacer {
 public:
  AnnotationPlacer(const OrderItems& items, CTagTree& tree) : items_(items) {
    for (const OrderItem& item : items) {
      for (const Item& content : item) {
        // Pieces of one element share a path and the last one wins, so what goes behind the
        // element lands after the last of them.
        if (const auto reference = tree.GetNodeByHandle(content->GetStructNode()))
          places_.insert_or_assign(GetIndexPath(reference), content.get());
      }
    }
  }

  OrderItems Place(const std::vector<PlacedAnnotation>& annotations) {
    for (const PlacedAnnotation& annotation : annotations) {
      // With content at {0, 1} and {0, 4}, an annotation at {0, 2} finds {0, 4} and goes behind
      // the piece at {0, 1}. One at {0, 0} finds {0, 1}, which is the first, and goes in front of
      // it.
      const auto next = places_.lower_bound(annotation.place);
      if (places_.empty()) {
        last_.push_back({annotation.item});
      } else if (next == places_.begin()) {
        before_[next->second].push_back({annotation.item});
      } else {
        behind_[std::prev(next)->second].push_back({annotation.item});
      }
    }
    OrderItems placed;
    const auto append = [&](const OrderItems& more) { placed.insert(placed.end(), more.begin(), more.end()); };
    for (const OrderItem& item : items_) {
      OrderItem part;
      // With an annotation behind B, the group A, B, C becomes A, B, then the annotation, then C.
      // The check for an empty part matters when the cut is at either end of a group.
      const auto finishPart = [&] {
        if (!part.empty()) placed.push_back(std::exchange(part, {}));
      };
      for (const Item& content : item) {
        if (const auto before = before_.find(content.get()); before != before_.end()) {
          finishPart();
          append(before->second);
        }
        part.push_back(content);
        if (const auto behind = behind_.find(content.get()); behind != behind_.end()) {
          finishPart();
          append(behind->second);
        }
      }
      finishPart();
    }
    append(last_);
    return placed;
  }

 private:
  // The maps hold raw pointers to pieces that these items own, so the items have to outlive the
  // placer.
  const OrderItems& items_;
  std::map<std::vector<int>, IPDF_ContentItem*> places_;
  std::map<IPDF_ContentItem*, OrderItems> before_;
  std::map<IPDF_ContentItem*, OrderItems> behind_;
  OrderItems last_;
};

}  // namespace

OrderItems CollectPageOrderItems(IPDF_ContentItem& page, CTagTree* tree, ContentRects& rects, bool groupLikeItems) {
  const OrderItem content = TaggedContent(groupLikeItems).FindOn(page);
  OrderItems items;
  if (groupLikeItems) {
    ItemGrouping grouping(rects, tree != nullptr);
    for (const Item& one : content) grouping.AddToRunningGroup(one);
    items = grouping.Finish();
  } else {
    // Every piece is an item of its own here, and `rects` stays as it was.
    for (const Item& one : content) items.push_back({one});
  }
  if (!tree) return items;
  const std::vector<PlacedAnnotation> annotations = FindAnnotations(page, *tree);
  return annotations.empty() ? items : AnnotationPlacer(items, *tree).Place(annotations);
}

}  // namespace lumarch
