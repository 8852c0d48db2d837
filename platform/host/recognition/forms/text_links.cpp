/*
 * Notes for each text of a page which link annotation it lies in, and tells when two annotations
 * are one link that runs over lines. The page is kept by reference and must outlive the object.
 */
#include "platform/host/recognition/forms/text_links.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "platform/host/annotations/link_target.h"
#include "platform/host/base/boxes.h"

namespace host {

TextLinks::TextLinks(const PagePieces& page) : page_(page), linkOf_(page.texts.size(), -1) {
  if (page.annotations.empty()) return;
  std::vector<std::pair<float, int>> byHeight;
  for (size_t i = 0; i < page.texts.size(); ++i)
    byHeight.push_back({(page.texts[i].box.bottom + page.texts[i].box.top) / 2, static_cast<int>(i)});
  std::sort(byHeight.begin(), byHeight.end());
  for (size_t i = 0; i < page.annotations.size(); ++i) {
    const FloatRect& box = page.annotations[i].box;
    if (page.annotations[i].kind != AnnotationPiece::kLink) continue;
    std::vector<int> texts;
    // The texts are sorted by the height of their middles, so the walk covers just those level
    // with the link. Index 0 lets a middle exactly at the lower edge count.
    for (auto text = std::lower_bound(byHeight.begin(), byHeight.end(), std::pair(box.bottom, 0));
         text != byHeight.end() && text->first <= box.top; ++text)
      if (HoldsCenter(box, page.texts[text->second].box)) texts.push_back(text->second);
    // A banner and its link may hide text.
    const auto isCovered = [&page](int text) { return page.texts[text].isCovered; };
    // Covered texts give way to visible ones, but stay when there are no others.
    if (!std::ranges::all_of(texts, isCovered)) std::erase_if(texts, isCovered);
    // Where links overlap, the later one wins.
    for (const int text : texts) linkOf_[text] = static_cast<int>(i);
  }
}

bool TextLinks::GoesOn(int text, int next) const {
  const int link = linkOf_[text];
  const int other = linkOf_[next];
  if (link < 0 || other < 0 || other == link) return false;
  const std::string target = LinkTarget(*page_.annotations[link].dictionary);
  return std::abs(page_.texts[text].baseline - page_.texts[next].baseline) > page_.texts[text].size / 2 &&
         !target.empty() && target == LinkTarget(*page_.annotations[other].dictionary);
}

}  // namespace host
