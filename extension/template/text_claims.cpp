/*
 * Hands out the text of one page in two steps. Claims cut text objects out of the page and note
 * for each object which claim owns it, without tagging anything. Tagging then walks the page's
 * text once in order, gathers neighbours with the same owner into runs and appends each run to its
 * element. All claims have to be made before that walk.
 */
#include "extension/template/text_claims.h"

#include "engine/content/content_limits.h"
#include "engine/content/rects.h"
#include "engine/order/frame/framed_content.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/text_cutter.h"
#include "extension/page_text_entries.h"

namespace accessibility_plugin {

TextClaims::TextClaims(QPD_Page* page, const std::vector<lumarch::PageObjectLocation>& leftOut)
    : page_(lumarch::CanEditPage(page) ? page : nullptr) {
  for (const lumarch::PageObjectLocation& object : leftOut) claims_[{object.list, object.position}] = kNobody;
}

bool TextClaims::Claim(lumarch::PageContentEdit& edit, const FloatRect& rect, const TagNode& element) {
  lumarch::ContentPieces pieces = lumarch::CollectItemsInRect(page_, nullptr, rect, lumarch::TextChoice::kGlyphs);
  std::erase_if(pieces, [](const lumarch::ContentPiece& piece) { return !piece.IsText(); });
  // Tested before the claimed pieces are dropped, so a rectangle whose text is already taken still
  // gives true.
  if (pieces.empty()) return false;
  std::erase_if(pieces, [&](const lumarch::ContentPiece& piece) {
    return claims_.contains({piece.list, piece.position});
  });
  // The size is the index that the element gets two lines further down. Index 0 is taken by the
  // empty entry, so the first claim has number 1.
  for (const lumarch::PageObjectLocation& object : lumarch::SplitTextObjects(edit, page_, pieces))
    claims_[{object.list, object.position}] = elements_.size();
  elements_.push_back(element);
  return true;
}

void TextClaims::Tag(lumarch::ITagTree& tree) const {
  struct Run {
    size_t claim;
    std::vector<lumarch::PageObjectLocation> objects;
  };
  std::vector<Run> runs;
  for (const PageTextEntry& text : CollectPageTextEntries(page_)) {
    const auto found = claims_.find({text.location.list, text.location.position});
    // A blank beyond the end of a line still parts it from the next.
    const bool isFreeBlank = !text.isArtifact && !lumarch::HasExtent(text.box) && !runs.empty();
    // An unclaimed blank takes the owner of the run before it. Owners 1, blank, 1 thus make one
    // run and not three.
    const size_t claim = found != claims_.end() ? found->second : isFreeBlank ? runs.back().claim : kNobody;
    if (runs.empty() || runs.back().claim != claim) runs.push_back({claim, {}});
    runs.back().objects.push_back(text.location);
  }
  // An element can have several runs: owners 1, 1, 2, 1 give three, and the last goes behind what
  // the first added. Runs of nobody meet the empty element and stay untagged.
  for (const auto& [claim, objects] : runs) {
    const TagNode& element = elements_[claim];
    // The root holds no content itself.
    const TagNode parent = element && element->IsRoot() ? AppendElement(tree, element, u"P") : element;
    if (parent) tree.TagPageContent(objects, parent, parent->GetLastChild());
  }
}

}  // namespace accessibility_plugin
