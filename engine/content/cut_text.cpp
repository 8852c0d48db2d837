/*
 * Splits a text object in two by cloning it and trimming each copy to its own range of entries.
 * The trimmed clone is inserted first, and the original is shortened only when that has worked, so
 * a failed insertion leaves the text whole.
 */
#include "engine/content/cut_text.h"

#include <vector>

#include "engine/content/object_container.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/text_object.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

/// Leaves only the entries from `first` up to `end` in the text.
void KeepEntries(QPD_PageObject* text, int first, int end) {
  // Kerning in front of the first character becomes a part of the text's place.
  while (first + 1 < end && TextObjectGetCharPos(text, first).code == kKerningCode) ++first;
  const TextCharPos start = TextObjectGetCharPos(text, first);
  // The first kept character becomes the new origin of the text, so its place is carried through
  // the text matrix.
  const FloatPoint place = MatrixTransformPoint(TextObjectGetTextMatrix(text), {start.x, start.y});
  int count = 0;
  uint32_t* codes = nullptr;
  float* positions = nullptr;
  TextObjectGetCharsAndPositions(text, &count, &codes, &positions);
  const std::vector<uint32_t> keptCodes(codes + first, codes + end);
  // Entry i has its position at i - 1, as the first entry has none and counts as 0. With positions
  // {5, 9, 14} and `first` 2, the offset is 9 and entry 3 gets 14 - 9 = 5.
  const float offset = first > 0 ? positions[first - 1] : 0;
  std::vector<float> keptPositions;
  // A kerning entry holds an amount and not a place, so it is kept without the offset.
  for (int i = first + 1; i < end; ++i)
    keptPositions.push_back(positions[i - 1] - (codes[i] == kKerningCode ? 0 : offset));
  TextObjectBeforeSetChars(text);
  TextObjectSetCharsAndPositions(text, end - first, keptCodes.data(), keptPositions.data(), place.x, place.y);
  TextObjectAfterSetChars(text);
}

}  // namespace

uint64_t CutText(PageContentEdit& edit, const PageObjectLocation& location, int start) {
  QPD_PageObject* text = GetObjectAtLocation(location);
  QPD_PageObject* rest = PageObjectClone(text);
  KeepEntries(rest, start, TextObjectCountChars(text));
  const uint64_t position = edit.Insert(location, rest, GetMarkItems(text));
  if (position) edit.ChangeLook(location, [&](QPD_PageObject* object) { KeepEntries(object, 0, start); });
  return position;
}

}  // namespace lumarch
