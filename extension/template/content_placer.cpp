#include "extension/template/content_placer.h"

#include <algorithm>
#include <functional>

#include "core/application.h"
#include "engine/content/rects.h"
#include "engine/order/order.h"
#include "extension/template/content_order.h"
#include "platform/interface/geometry.h"

namespace accessibility_plugin {

namespace {

/// How far outside of its box text is still found.
constexpr float kMargin = 3;
/// The same where it is taken from another box: a link must not take the blanks of the line above.
constexpr float kMarginInOtherBox = 1;

float GetArea(const TemplateContentBox* one) { return FloatRectWidth(one->box) * FloatRectHeight(one->box); }

bool IsKidOfDocument(lumarch::ITagTreeNode& node) {
  const TagNode parent = node.GetParentNode();
  return parent && GetNormalizedStructType(*parent) == u"document";
}

}  // namespace

ContentPlacer::ContentPlacer(QPD_Document* target, lumarch::ITagTree& tree, const TargetNodeMap& counterparts,
                             const TemplateContentBoxes& boxes, const RepeatedBlockMap& blocks)
    : target_(target), tree_(tree), counterparts_(counterparts), blocks_(blocks) {
  for (const TemplateContentBox& box : boxes) boxes_[box.pageIndex].push_back(&box);
}

bool ContentPlacer::PlaceContentBoxes(const TemplateTagOptions& options, TemplateTagResult& counts) {
  const bool isWhole =
      std::ranges::all_of(boxes_, [&](const auto& page) { return PlacePage(page.second, options, counts); });
  SortReferencesByContent(target_, tree_);
  return isWhole;
}

bool ContentPlacer::PlacePage(Boxes boxes, const TemplateTagOptions& options, TemplateTagResult& counts) {
  std::ranges::stable_sort(boxes, std::greater(), GetArea);
  for (auto next = boxes.begin(); next != boxes.end(); ++next) {
    const auto overlaps = [&](const TemplateContentBox* earlier) {
      return lumarch::GetGap(earlier->box, (*next)->box) < 0;
    };
    const bool isPlaced =
        PlaceContentBox(**next, std::any_of(boxes.begin(), next, overlaps) ? kMarginInOtherBox : kMargin);
    ++(isPlaced ? counts.placedBoxes : counts.failedBoxes);
    if (!isPlaced && !options.continueOnFailure) return false;
  }
  return true;
}

bool ContentPlacer::PlaceContentBox(const TemplateContentBox& box, float margin) {
  lumarch::IPDF_Order& order = *GetDocumentOrder(target_);
  const auto page = order.GetPageIterator(box.pageIndex);
  if (!page) return false;
  const auto text = page->GetItemsInRect(FloatRectInflate(box.box, margin, margin), true, true);
  // Only text is looked for, which a figure need not have.
  if (text->GetItems().empty()) return box.isFigure;
  return order.TagContentAs(box.isFigure ? lumarch::kTagAsFigure : lumarch::kTagAsParagraph, text,
                            counterparts_[box.node], GetRepeatedBlock(blocks_, box.pageIndex));
}

void ContentPlacer::WrapRepeatedBlocks() {
  for (const auto& [pageIndex, objects] : blocks_) {
    const TagNode top = FindTopElementOfPage(pageIndex);
    const TagNode division = top ? AppendElement(tree_, top, u"Div") : nullptr;
    if (!division) continue;
    const TagNode paragraph = AppendElement(tree_, division, u"P");
    if (!paragraph || !tree_.TagPageContent(objects, paragraph, nullptr)) tree_.DeleteNodes({division});
  }
}

TagNode ContentPlacer::FindTopElementOfPage(int pageIndex) const {
  const auto page = boxes_.find(pageIndex);
  if (page == boxes_.end()) return nullptr;
  for (const TemplateContentBox* box : page->second)
    if (const TagNode top = FindAtOrAbove(counterparts_[box->node], IsKidOfDocument)) return top;
  return nullptr;
}

}  // namespace accessibility_plugin
