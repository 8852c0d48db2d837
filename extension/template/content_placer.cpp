/*
 * Gives the text of the target to the new elements, one page at a time, by the boxes that came
 * from the template. For each page, `ClaimText` first settles which box gets which text, and only
 * then are the claims tagged in the tree. Once the pages are done, the references are sorted among
 * their sibling elements. Repeated blocks are kept out of the claims and get their own elements in
 * `WrapRepeatedBlocks`.
 */
#include "extension/template/content_placer.h"

#include <algorithm>
#include <functional>

#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "extension/template/content_order.h"
#include "platform/interface/geometry.h"

namespace accessibility_plugin {

namespace {

/// How far outside of a box its text is still found.
constexpr float kMargin = 3;
/// The margin of a box that lies in or beside a larger one: a link must not take the blanks of the line above.
constexpr float kMarginAtOtherBox = 1;

float GetArea(const TemplateContentBox* one) { return FloatRectWidth(one->box) * FloatRectHeight(one->box); }

// Goes up from the node to the one directly below a document element. Gives nothing if there is no
// such element above.
TagNode FindDocumentChildAncestor(const TagNode& node) {
  return FindAtOrAbove(node, [](lumarch::ITagTreeNode& one) {
    const TagNode parent = one.GetParentNode();
    return parent && GetNormalizedStructType(*parent) == u"document";
  });
}

}  // namespace

ContentPlacer::ContentPlacer(QPD_Document* target, lumarch::ITagTree& tree, const TargetNodeMap& counterparts,
                             const TemplateContentBoxes& boxes, const RepeatedBlockMap& blocks)
    : target_(target), tree_(tree), counterparts_(counterparts), blocks_(blocks) {
  // These are pointers into the caller's list, so it must already be mapped to the target and must
  // not change while the placer lives.
  for (const TemplateContentBox& box : boxes) boxes_[box.pageIndex].push_back(&box);
}

bool ContentPlacer::PlaceContentBoxes(const TemplateTagOptions& options, TemplateTagResult& counts) {
  bool goesOn = true;
  for (const auto& [pageIndex, boxes] : boxes_) {
    TextClaims claims(lumarch::GetProvider().GetPage(target_, pageIndex), GetRepeatedBlock(blocks_, pageIndex));
    goesOn = ClaimText(boxes, claims, options, counts);
    // Runs even if claiming stopped early, so the boxes placed before the failure still get their
    // text.
    claims.Tag(tree_);
    if (!goesOn) break;
  }
  SortReferencesByContent(target_, tree_);
  return goesOn;
}

bool ContentPlacer::ClaimText(Boxes boxes, TextClaims& claims, const TemplateTagOptions& options,
                              TemplateTagResult& counts) {
  lumarch::PageContentEdit edit(target_);
  // Largest first, as boxes are taken from the back. With areas 500, 40 and 500 the 40 is taken
  // first, then the second 500, then the first.
  std::ranges::stable_sort(boxes, std::greater(), GetArea);
  while (!boxes.empty()) {
    const TemplateContentBox& box = *boxes.back();
    boxes.pop_back();
    const auto isNear = [&](const TemplateContentBox* larger) {
      return lumarch::GetGap(larger->box, box.box) < kMargin;
    };
    // Only boxes still waiting are compared, and these are at least as large. So a link in a
    // paragraph gets the margin 1, while the paragraph, if it is taken last, gets 3.
    const float margin = std::ranges::any_of(boxes, isNear) ? kMarginAtOtherBox : kMargin;
    // The claim comes first in the condition, so a box that needs no text still takes what lies in
    // it.
    const bool isPlaced =
        claims.Claim(edit, FloatRectInflate(box.box, margin, margin), counterparts_[box.node]) || !box.needsText;
    ++(isPlaced ? counts.placedBoxes : counts.failedBoxes);
    if (!isPlaced && !options.continueOnFailure) return false;
  }
  return true;
}

void ContentPlacer::WrapRepeatedBlocks() {
  for (const auto& [pageIndex, objects] : blocks_) {
    const TagNode top = FindTopElementOfPage(pageIndex);
    const TagNode division = top ? AppendElement(tree_, top, u"Div") : nullptr;
    if (!division) continue;
    const TagNode paragraph = AppendElement(tree_, division, u"P");
    // If the content cannot be tagged, the division goes again, so that no empty one is left
    // behind.
    if (!paragraph || !tree_.TagPageContent(objects, paragraph, nullptr)) tree_.DeleteNodes({division});
  }
}

TagNode ContentPlacer::FindTopElementOfPage(int pageIndex) const {
  const auto page = boxes_.find(pageIndex);
  if (page == boxes_.end()) return nullptr;
  // Takes the first box in document order that leads to such an element. A page without boxes has
  // none, so its block is not wrapped.
  for (const TemplateContentBox* box : page->second)
    if (const TagNode top = FindDocumentChildAncestor(counterparts_[box->node])) return top;
  return nullptr;
}

}  // namespace accessibility_plugin
