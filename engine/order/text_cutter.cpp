#include "engine/order/text_cutter.h"

#include <algorithm>
#include <numeric>

#include "engine/content/object_container.h"
#include "engine/content/replacement_text.h"
#include "engine/order/text_measures.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/text_object.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

/// Takes all other entries out of the text.
void KeepEntries(QPD_PageObject* text, int first, int end) {
  // Kerning in front of a text is a part of its place.
  while (first + 1 < end && IsKerning(text, first)) ++first;
  const TextCharPos start = TextObjectGetCharPos(text, first);
  const FloatPoint place = MatrixTransformPoint(TextObjectGetTextMatrix(text), {start.x, start.y});
  int count = 0;
  uint32_t* codes = nullptr;
  float* positions = nullptr;
  TextObjectGetCharsAndPositions(text, &count, &codes, &positions);
  const std::vector<uint32_t> keptCodes(codes + first, codes + end);
  const float offset = first > 0 ? positions[first - 1] : 0;
  std::vector<float> keptPositions;
  for (int i = first + 1; i < end; ++i) keptPositions.push_back(positions[i - 1] - (IsKerning(text, i) ? 0 : offset));
  TextObjectBeforeSetChars(text);
  TextObjectSetCharsAndPositions(text, end - first, keptCodes.data(), keptPositions.data(), place.x, place.y);
  TextObjectAfterSetChars(text);
}

/// Leaves the text with what is in front of `start`; the rest becomes an object right behind it.
uint64_t CutAt(PageContentEdit& edit, const PageObjectLocation& location, int start) {
  QPD_PageObject* text = GetObjectAtLocation(location);
  QPD_PageObject* rest = PageObjectClone(text);
  KeepEntries(rest, start, TextObjectCountChars(text));
  const uint64_t position = edit.Insert(location, rest, GetMarkItems(text));
  if (position) edit.ChangeLook(location, [&](QPD_PageObject* object) { KeepEntries(object, 0, start); });
  return position;
}

/// Without it somebody would hear the letters in the order in which they are shown.
void MarkAsReversed(PageContentEdit& edit, const PageObjectLocation& location) {
  MarkItems marks = GetMarkItems(GetObjectAtLocation(location));
  if (FindReplacement(marks) < marks.size() || std::ranges::any_of(marks, &MarkItem::IsReversed)) return;
  marks.emplace_back(MarkItem::kReversed, nullptr);
  edit.SetMarks(location, marks);
}

/// The characters are at the end of the object then, or are all of it.
PageObjectLocation SplitTextObject(PageContentEdit& edit, const PageObjectLocation& location, int first, int last) {
  QPD_PageObject* text = GetObjectAtLocation(location);
  if (!HoldsNothingVisible(text, last + 1, TextObjectCountChars(text))) CutAt(edit, location, last + 1);
  if (HoldsNothingVisible(text, 0, first)) return location;
  const uint64_t position = CutAt(edit, location, first);
  return position ? PageObjectLocation{location.page, location.list, position} : location;
}

}  // namespace

bool IsBlankText(const ContentPiece& piece) {
  return piece.IsText() &&
         HoldsNothingVisible(ObjectContainerGetAt(piece.list, piece.position), piece.first, piece.last + 1);
}

bool IsPartOfText(const ContentPiece& piece) {
  QPD_PageObject* text = ObjectContainerGetAt(piece.list, piece.position);
  return piece.IsText() && !(HoldsNothingVisible(text, 0, piece.first) &&
                             HoldsNothingVisible(text, piece.last + 1, TextObjectCountChars(text)));
}

std::vector<PageObjectLocation> SplitTextObjects(PageContentEdit& edit, QPD_Page* page, const ContentPieces& pieces) {
  std::vector<PageObjectLocation> locations(pieces.size());
  // From the end of each text to its beginning: what is in front keeps its place in the object.
  std::vector<size_t> order(pieces.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, [&](size_t a, size_t b) { return pieces[a].first > pieces[b].first; });
  for (const size_t i : order) {
    const ContentPiece& piece = pieces[i];
    locations[i] = {page, piece.list, piece.position};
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
