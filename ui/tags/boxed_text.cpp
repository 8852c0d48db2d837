#include "ui/tags/boxed_text.h"

#include <set>
#include <vector>

#include "platform/interface/arrays.h"
#include "platform/interface/document.h"
#include "platform/interface/geometry.h"
#include "platform/interface/holders.h"
#include "platform/interface/page.h"
#include "platform/interface/selection.h"
#include "platform/interface/text_page.h"

namespace accessibility_plugin {

namespace {

using RegionHolder = HostHolder<RectRegionDestroy>;

constexpr uint8_t kTextPageOptions[] = {0, 1, 0, 1, 0, 0};

/// Adds the lines of the characters in the box, without those that were taken before. Adds the box itself when it holds
/// no characters.
void AddTextRegionsOfRect(QPD_TextPage* textPage, const FloatRect& box, std::set<int>& taken, QS_RectRegion* region) {
  const int rangeCount = PDFTextPageCountRectRanges(textPage, box.left, box.top, box.right, box.bottom);
  if (rangeCount <= 0 && !FloatRectIsEmpty(box)) RectRegionAddRect(region, box);
  for (int i = 0; i < rangeCount; ++i) {
    int first = -1, count = 0;
    PDFTextPageGetRectRange(textPage, i, &first, &count);
    for (const int end = first + count; first < end; ++first) {
      const int begin = first;
      while (first < end && taken.insert(first).second) ++first;
      if (first > begin) PDFTextPageGetRangeRects(textPage, begin, first - begin, region, 1);
    }
  }
}

RegionHolder FindTextRegion(QPD_Page* page, const std::vector<FloatRect>& boxes) {
  RegionHolder region(RectRegionNew());
  const HostHolder<PDFTextPageRelease> textPage(PDFTextPageNewWithOptions(page, kTextPageOptions));
  if (!PDFTextPageParse(textPage)) return region;
  // Each character is taken once, since the box of a link lies on text that has a box of its own.
  std::set<int> taken;
  for (const FloatRect& box : boxes) AddTextRegionsOfRect(textPage, box, taken, region);
  return region;
}

}  // namespace

void CopyTextInBoxes(QN_Document* document, const PageBoxes& boxes) {
  if (boxes.empty()) return;
  const HostHolder<IntArrayDestroy> pageArray(IntArrayNew());
  const HostHolder<PtrArrayDestroy> regionArray(PtrArrayNew());
  std::vector<RegionHolder> regions;
  for (const auto& [page, rects] : boxes) {
    QS_RectRegion* region =
        regions.emplace_back(FindTextRegion(PageGetPDFPage(DocumentGetPage(document, page)), rects));
    PtrArrayAdd(regionArray, region);
    IntArrayAdd(pageArray, page);
  }
  TextSelectionCopyRegionText(DocumentGetTextSelection(document), pageArray, regionArray, 0);
}

}  // namespace accessibility_plugin
