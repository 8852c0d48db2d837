/*
 * Builds the order items of a page in steps. TaggedItemFinder walks the content tree and picks
 * what holds marked-content IDs, then the picked content is grouped or left single. With a tag
 * tree, PlaceAnnotations finally puts the annotations beside their anchors, cutting items where
 * needed. The page's content items must be loaded before.
 */
#include "engine/order/items/page_order.h"

#include <map>
#include <vector>

#include "engine/content/annot_anchors.h"
#include "engine/content/text_measures.h"
#include "engine/order/items/item_grouping.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

using Item = std::shared_ptr<IPDF_ContentItem>;

int CountMCIDs(const MCIDsByForm& mcids) {
  int count = 0;
  for (const auto& [form, ofForm] : mcids) count += static_cast<int>(ofForm.size());
  return count;
}

bool IsUntaggedForm(IPDF_ContentItem& item) { return item.GetType() == kContentForm && item.GetMCID(nullptr) < 0; }

/// Whether the item is a form without a tag, or holds one right below it. What is tagged then lies in the form.
bool HoldsUntaggedForm(IPDF_ContentItem& item) {
  if (item.GetType() == kContentForm) return IsUntaggedForm(item);
  for (int i = 0; const Item child = item.GetChild(i); ++i)
    if (IsUntaggedForm(*child)) return true;
  return false;
}

/// How an item is read.
enum class Reading { kNotAtAll, kWhole, kInParts };

// An item with one ID in all is read whole, with several it is split, and without one it is
// skipped. Two cases are split in spite of a single ID: an unmarked container if splitsContainers
// is set, and anything that is or directly holds an untagged form, because the ID then lies
// deeper.
Reading GetReading(IPDF_ContentItem& item, bool splitsContainers) {
  MCIDsByForm mcids;
  item.CollectMCIDs(mcids);
  const int count = CountMCIDs(mcids);
  if (count == 0) return Reading::kNotAtAll;
  const bool isLooseContainer = splitsContainers && item.GetType() == kContentContainer && item.GetMCID(nullptr) < 0;
  return count > 1 || isLooseContainer || HoldsUntaggedForm(item) ? Reading::kInParts : Reading::kWhole;
}

/// Whether the item has anything that can be seen or read.
bool HasContent(IPDF_ContentItem& item) {
  switch (item.GetType()) {
    case kContentText:
      return !HoldsNothingVisible(item.GetPageObject(), 0, TextObjectCountChars(item.GetPageObject()));
    case kContentPath:
    case kContentShading:
    case kContentImage:
      return true;
  }
  // Containers and forms have content as soon as something inside them has, at any depth.
  for (int i = 0; const Item child = item.GetChild(i); ++i)
    if (HasContent(*child)) return true;
  return false;
}

class TaggedItemFinder {
 public:
  explicit TaggedItemFinder(bool groupLikeItems) : groupLikeItems_(groupLikeItems) {}

  OrderItem FindOn(IPDF_ContentItem& page) {
    for (int i = 0; const Item child = page.GetChild(i); ++i) {
      const uint32_t type = child->GetType();
      // HasContent is asked only here, for what lies right on the page; Add doesn't ask it again
      // for the parts.
      if (type != kContentMarkedObject && type != kContentGroup && HasContent(*child)) Add(child, true);
    }
    // The result is moved out, so a finder serves for one page only.
    return std::move(found_);
  }

 private:
  void Add(const Item& item, bool isOnPage) {
    // While like items are grouped, an unmarked container with a single ID is split only right on
    // the page and can be read whole deeper down. Without grouping such containers are split at
    // every depth.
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
      // Text directly in a split item is passed over, and the search goes on in its other
      // children.
      if (type != kContentMarkedObject && type != kContentText) Add(child, false);
    }
  }

  const bool groupLikeItems_;
  OrderItem found_;
};

/// Whether the annotation is no item of its own: links are read with their text, and pop-up windows with their
/// annotation.
bool IsReadWithOthers(const AnnotAnchor& anchor) {
  const std::string subtype = HostBytes(PDFDictionaryGetString, anchor.annotation->GetAnnotDict(), "Subtype");
  return subtype == "Link" || subtype == "Popup";
}

/// Makes each annotation an item next to its anchor. An item with several pieces of content is cut there.
OrderItems PlaceAnnotations(const OrderItems& items, const std::vector<AnnotAnchor>& anchors) {
  std::map<Item, OrderItems> before;
  std::map<Item, OrderItems> behind;
  for (const AnnotAnchor& anchor : anchors)
    if (!IsReadWithOthers(anchor)) (anchor.after ? behind : before)[anchor.content].push_back({anchor.annotation});
  OrderItems placed;
  OrderItem part;
  const auto finishPart = [&] {
    if (!part.empty()) placed.push_back(std::exchange(part, {}));
  };
  const auto place = [&](const std::map<Item, OrderItems>& annotations, const Item& content) {
    const auto found = annotations.find(content);
    if (found == annotations.end()) return;
    // Cutting only where an annotation goes leaves other items whole. With an annotation behind b,
    // the item a, b, c becomes a, b, then the annotation, then c.
    finishPart();
    placed.insert(placed.end(), found->second.begin(), found->second.end());
  };
  for (const OrderItem& item : items) {
    for (const Item& content : item) {
      place(before, content);
      part.push_back(content);
      place(behind, content);
    }
    finishPart();
  }
  // An anchor that is behind no content at all puts its annotation at the end of the page.
  place(behind, nullptr);
  return placed;
}

}  // namespace

OrderItems CollectPageOrderItems(IPDF_ContentItem& page, CTagTree* tree, ContentRects& rects, bool groupLikeItems) {
  const OrderItem content = TaggedItemFinder(groupLikeItems).FindOn(page);
  OrderItems items;
  if (groupLikeItems) {
    ItemGrouping grouping(rects, tree != nullptr);
    for (const Item& one : content) grouping.AddToRunningGroup(one);
    items = grouping.Finish();
  } else {
    for (const Item& one : content) items.push_back({one});
  }
  // The anchors are tied to the ungrouped content, which is why PlaceAnnotations looks at each
  // piece within an item.
  return tree ? PlaceAnnotations(items, TieAnnotsToStructure(page, content, *tree)) : items;
}

}  // namespace lumarch
