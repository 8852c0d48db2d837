/*
 * Turns text in the page margins into header and footer artifacts that fit the place where they
 * are shown. `FixArtifacts` looks for artifacts whose subtype or attached edge disagrees with
 * their position, unwraps them and marks their text anew. A running title of the template takes a
 * shorter path: its box is mapped to the target page and goes straight to `MarkText`. Both paths
 * let `GetMargin` choose between header and footer, so they follow the same rule.
 */
#include "extension/template/pagination_artifacts.h"

#include <algorithm>

#include "engine/content/content_mgr.h"
#include "engine/content/rects.h"
#include "extension/page_geometry.h"
#include "extension/template/template_nodes.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_array.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_document.h"
#include "platform/interface/string_helpers.h"

namespace accessibility_plugin {

namespace {

using Item = lumarch::IPDF_DocContent::Item;
using Items = lumarch::IPDF_DocContent::Items;

struct Margin {
  const char* subtype;
  const char* edgeName;
  uint32_t edge;
};
constexpr Margin kHeader = {"Header", "Top", lumarch::kTopEdge};
constexpr Margin kFooter = {"Footer", "Bottom", lumarch::kBottomEdge};

std::vector<FloatRect> GetBoxes(lumarch::IPDF_ContentItem& item) {
  std::vector<FloatRect> boxes;
  item.CollectBBoxes(boxes);
  // Boxes without extent show no place and would only distort the united box.
  std::erase_if(boxes, [](const FloatRect& box) { return !lumarch::HasExtent(box); });
  return boxes;
}

// An item counts as soon as it or anything below it is text with an extent. The loop ends at the
// first index without a child.
bool HasText(lumarch::IPDF_ContentItem& item) {
  for (int i = 0; const Item child = item.GetChild(i); ++i)
    if (HasText(*child)) return true;
  return item.GetType() == lumarch::kContentText && lumarch::HasExtent(item.GetBBox());
}

bool IsAttachedTo(QPD_Dictionary* properties, const char* edgeName) {
  QPD_Array* edges = PDFDictionaryGetArray(properties, "Attached");
  for (int i = 0; i < PDFArrayGetCount(edges); ++i)
    if (HostBytes(PDFArrayGetString, edges, i) == edgeName) return true;
  return false;
}

/// Collects the texts that touch the rectangle and are no artifacts.
void CollectTextItemsInRect(const Item& item, const FloatRect& rect, Items& texts) {
  // Leaves out all that lies below an artifact as well, so text that is already marked is not
  // wrapped a second time.
  if (item->IsArtifact()) return;
  for (int i = 0; const Item child = item->GetChild(i); ++i) CollectTextItemsInRect(child, rect, texts);
  const auto touches = [&](const FloatRect& box) { return lumarch::GetGap(box, rect) <= 0; };
  // Each box is tested by itself. A text with boxes far apart is not hit by a rectangle that lies
  // in the gap between them.
  if (item->GetType() == lumarch::kContentText && std::ranges::any_of(GetBoxes(*item), touches)) texts.push_back(item);
}

class PageMargins {
 public:
  PageMargins(QPD_Document* document, int pageIndex)
      : content_(lumarch::GetContentMgr().GetDocContent(document, true)),
        page_(content_->GetRootItem()->GetChild(pageIndex)),
        geometry_(document, pageIndex) {
    // The items of the page have to be loaded before its children are walked.
    content_->LoadPageItems(page_);
  }

  /// Makes the text at the box the artifact that its place calls for. False when there is none.
  bool MarkText(const FloatRect& box) {
    constexpr float kReach = 3;
    Items texts;
    CollectTextItemsInRect(page_, FloatRectInflate(box, kReach, kReach), texts);
    // The margin is chosen by the box as given, not by the enlarged one that is used for the
    // search.
    const Margin& margin = GetMargin(box);
    return !texts.empty() &&
           content_->MarkItemsAsArtifact(texts, lumarch::kPaginationArtifact, margin.edge, margin.subtype);
  }

  int FixArtifacts() {
    // An edit may change the items of the other artifacts, so they are looked for anew each time. The count makes sure
    // that none is made twice.
    const int misplaced = static_cast<int>(FindMisplaced().size());
    int remade = 0;
    for (; remade < misplaced; ++remade) {
      const Items left = FindMisplaced();
      if (left.empty()) break;
      // The box is taken before the unwrapping, as the item may not be usable afterwards.
      // Unwrapping must come before `MarkText`, which does not see text inside artifacts.
      const FloatRect box = lumarch::Unite(GetBoxes(*left.front()));
      if (!content_->UnwrapItems({left.front()}) || !MarkText(box)) break;
    }
    return remade;
  }

 private:
  const Margin& GetMargin(const FloatRect& box) const {
    // In view space y grows upwards, so a rotated page is judged as the reader sees it. On a page
    // 800 high, a centre at 700 makes a header and one at 40 a footer; exactly 400 still makes a
    // footer.
    return lumarch::GetCentre(geometry_.RectToPageViewSpace(box)).y > geometry_.GetViewHeight() / 2 ? kHeader : kFooter;
  }

  bool ReachesMargin(const FloatRect& box) const {
    const FloatRect shown = geometry_.RectToPageViewSpace(box);
    const float height = geometry_.GetViewHeight();
    // It is enough that the box reaches into a margin. If the share were 0.1 on a page 800 high, a
    // top of 720 or more or a bottom of 80 or less would do.
    return shown.top >= (1 - kPageMarginShare) * height || shown.bottom <= kPageMarginShare * height;
  }

  // Other pagination artifacts, those without text and those outside the margins are left alone. A
  // "Header" at the foot of the page is misplaced, and so is a "Footer" there that is not attached
  // to "Bottom".
  bool IsMisplacedHeaderFooter(lumarch::IPDF_ContentItem& item) const {
    QPD_Dictionary* properties = item.IsArtifact() ? item.GetMarkPropertyDict() : nullptr;
    if (!properties || HostBytes(PDFDictionaryGetString, properties, "Type") != "Pagination") return false;
    const std::string subtype = HostBytes(PDFDictionaryGetString, properties, "Subtype");
    if ((subtype != kHeader.subtype && subtype != kFooter.subtype) || !HasText(item)) return false;
    const FloatRect box = lumarch::Unite(GetBoxes(item));
    const Margin& margin = GetMargin(box);
    return ReachesMargin(box) && (subtype != margin.subtype || !IsAttachedTo(properties, margin.edgeName));
  }

  void CollectMisplaced(const Item& item, Items& misplaced) const {
    // Does not look inside a misplaced artifact, since that one is remade as a whole.
    if (IsMisplacedHeaderFooter(*item)) return misplaced.push_back(item);
    for (int i = 0; const Item child = item->GetChild(i); ++i) CollectMisplaced(child, misplaced);
  }

  Items FindMisplaced() const {
    Items misplaced;
    CollectMisplaced(page_, misplaced);
    return misplaced;
  }

  // The order of these members matters: `page_` is initialized from `content_`.
  std::shared_ptr<lumarch::IPDF_DocContent> content_;
  Item page_;
  PageGeometry geometry_;
};

/// Returns the box of the element's own content on the page. An element without any has the box of all that is below
/// it.
FloatRect GetNodeBox(lumarch::ITagTreeNode& element, int pageIndex) {
  // If the element has nothing of its own on this page, the lookup gives an empty box, which leads
  // to the fallback below.
  const FloatRect own = UniteOwnContentBoxes(element)[pageIndex];
  return lumarch::HasExtent(own) ? own : lumarch::Unite(element.GetPageIndexes()[pageIndex]);
}

}  // namespace

int FixHeaderFooterArtifacts(QPD_Document* document) {
  int remade = 0;
  // Each page gets its own `PageMargins`, so no items are carried from one page to the next.
  for (int i = 0, count = PDFDocumentGetPageCount(document); i < count; ++i)
    remade += PageMargins(document, i).FixArtifacts();
  return remade;
}

void MarkRunningTitleArtifacts(lumarch::ITagTreeNode& title, QPD_Document* templateDocument, QPD_Document* target) {
  const int page = title.GetPageIndex();
  const FloatRect box = GetNodeBox(title, page);
  // A title without a box has no place that could be looked up in the target.
  if (!lumarch::HasExtent(box)) return;
  if (const auto inTarget = PageGeometry(templateDocument, page).MapRectToTargetPage(box, PageGeometry(target, page)))
    PageMargins(target, page).MarkText(*inTarget);
}

}  // namespace accessibility_plugin
