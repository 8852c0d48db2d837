#include "engine/order/pieces/text_cutter.h"

#include <algorithm>
#include <numeric>

#include "engine/content/cut_text.h"
#include "engine/content/object_container.h"
#include "engine/content/replacement_text.h"
#include "engine/content/text_measures.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

/// Marks the text as shown from the left although its letters run from the right. Without that mark they would be heard
/// backwards.
void MarkAsReversed(PageContentEdit& edit, const PageObjectLocation& location) {
  MarkItems marks = GetMarkItems(GetObjectAtLocation(location));
  if (FindReplacement(marks) < marks.size() || std::ranges::any_of(marks, &MarkItem::IsReversed)) return;
  marks.emplace_back(MarkItem::kReversed, nullptr);
  edit.SetMarks(location, marks);
}

/// Cuts the text around the characters and returns the object that holds them. They are at its end then, or all of it.
PageObjectLocation SplitTextObject(PageContentEdit& edit, const PageObjectLocation& location, int first, int last) {
  QPD_PageObject* text = GetObjectAtLocation(location);
  if (!HoldsNothingVisible(text, last + 1, TextObjectCountChars(text))) CutText(edit, location, last + 1);
  if (HoldsNothingVisible(text, 0, first)) return location;
  const uint64_t position = CutText(edit, location, first);
  return position ? PageObjectLocation{location.page, location.list, position} : location;
}

}  // namespace

bool IsBlankText(const ContentPiece& piece) {
  return piece.IsText() && HoldsNothingVisible(piece.GetPageObject(), piece.first, piece.last + 1);
}

bool IsPartOfText(const ContentPiece& piece) {
  QPD_PageObject* text = piece.GetPageObject();
  return piece.IsText() && !(HoldsNothingVisible(text, 0, piece.first) &&
                             HoldsNothingVisible(text, piece.last + 1, TextObjectCountChars(text)));
}

std::vector<PageObjectLocation> SplitTextObjects(PageContentEdit& edit, QPD_Page* page, const ContentPieces& pieces) {
  std::vector<PageObjectLocation> locations(pieces.size());
  // The pieces of a text are cut off from its end to its beginning, so that what is in front keeps its place in the
  // object.
  std::vector<size_t> order(pieces.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, [&](size_t a, size_t b) { return pieces[a].first > pieces[b].first; });
  for (const size_t i : order) {
    const ContentPiece& piece = pieces[i];
    locations[i] = piece.GetLocation(page);
    if (piece.IsText()) locations[i] = SplitTextObject(edit, locations[i], piece.first, piece.last);
    if (piece.isReversed) MarkAsReversed(edit, locations[i]);
  }
  return locations;
}

std::vector<PageObjectLocation> SplitTextObjects(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces) {
  PageContentEdit edit(document);
  return SplitTextObjects(edit, page, pieces);
}

}  // namespace lumarch
