/*
 * Turns the painted texts of a page or form into one run of characters and leads from these back
 * to objects and boxes. Parse places the texts, sorts them into lines, which point into `texts_`,
 * and reads the lines into `characters_`. The queries take indexes into that run, so a new Parse
 * makes earlier indexes stale. Boxes are measured on the first request and kept until the next
 * Parse; the search by area and the boxes of lines both draw on them.
 */
#include "platform/host/text_page/text_page.h"

#include <algorithm>

#include "platform/host/base/boxes.h"
#include "platform/host/content/form.h"
#include "platform/host/content/page.h"
#include "platform/host/text_page/reading_direction.h"

using host::PlacedText;

void QPD_TextPage::Parse() {
  boxes_.clear();
  if (seen_) {
    texts_.emplace(*seen_, host::PlacedTexts::Use::kLook);
  } else {
    texts_.emplace(page_ ? *page_->Content() : *form_);
  }
  host::TextLines lines;
  size_t count = 0;
  for (const PlacedText& text : texts_->All()) {
    lines.Add(text);
    // Only a size to reserve: kernings are counted though they paint nothing, and the blanks put
    // between words are not.
    count += text.object->Entries().size();
  }
  const auto read = [&](double shareFromRight) {
    // Starts afresh, so that a second reading replaces the first. Both go through the same lines;
    // only the share differs.
    characters_ = host::TextCharacters(shareFromRight);
    characters_.Reserve(count);
    for (const host::TextLine& line : lines.Lines()) characters_.AddLine(line);
  };
  read(0);
  // Read once more when some text runs from the right, since lines may be read otherwise when that is known.
  if (const double share = host::ShareFromRight(Text(0, -1)); share > 0) read(share);
}

QPD_TextPage::Range QPD_TextPage::Clamp(int first, int count) const {
  const int begin = std::clamp(first, 0, Count());
  // Summed in 64 bits, since a large `count` would overflow an int. The end goes by `first` as
  // given: of 10 characters, (-2, 5) yields 0 to 3, and (12, 3) the empty range 10 to 10.
  const int64_t end = count < 0 ? Count() : std::min<int64_t>(int64_t{first} + count, Count());
  return {begin, static_cast<int>(std::max<int64_t>(end, begin))};
}

std::u16string_view QPD_TextPage::Text(int first, int count) const {
  const auto [begin, end] = Clamp(first, count);
  return characters_.Text(begin, end);
}

QPD_PageObject* QPD_TextPage::Object(int index) const {
  if (index < 0 || index >= Count() || !characters_.All()[index].source) return nullptr;
  return const_cast<host::TextObject*>(characters_.All()[index].source->object);
}

int QPD_TextPage::Entry(int index) const { return index < 0 || index >= Count() ? -1 : characters_.All()[index].entry; }

const std::vector<FloatRect>& QPD_TextPage::Boxes() const {
  if (!boxes_.empty()) return boxes_;
  boxes_.reserve(characters_.All().size());
  const PlacedText* latest = nullptr;
  host::Matrix matrix;
  for (const Character& character : characters_.All()) {
    const PlacedText* source = character.source;
    if (source && source != latest) matrix = source->object->PreciseMatrix();
    if (source) latest = source;
    const FloatRect box = source ? source->object->CharBoxInText(character.entry) : FloatRect();
    // Empty boxes are stored, too, since boxes and characters share their indexes.
    boxes_.push_back(host::IsEmpty(box) ? FloatRect() : source->placement.Box(matrix.Box(box)));
  }
  return boxes_;
}

std::vector<bool> QPD_TextPage::Inside(const FloatRect& box) const {
  const std::vector<FloatRect>& boxes = Boxes();
  const int count = Count();
  std::vector<bool> inside(count);
  for (int i = 0; i < count; ++i) inside[i] = !host::IsEmpty(boxes[i]) && host::HoldsCenter(box, boxes[i]);

  // Blanks have no box. They are inside when the texts on both sides are, or a neighbour of their own object.
  for (int i = 0, end; i < count; i = end + 1) {
    // The run may have no blanks; then `end` is `i`, a character with a box, which is settled
    // already and stepped over.
    for (end = i; end < count && host::IsEmpty(boxes[end]);) ++end;
    const bool before = i > 0 && inside[i - 1];
    const bool after = end < count && inside[end];
    for (int blank = i; blank < end; ++blank) {
      const PlacedText* source = characters_.All()[blank].source;
      inside[blank] = (before && after) || (source && before && source == characters_.All()[i - 1].source) ||
                      (source && after && source == characters_.All()[end].source);
    }
  }
  return inside;
}

std::vector<QPD_TextPage::Range> QPD_TextPage::RangesIn(const FloatRect& box) const {
  std::vector<Range> ranges;
  const std::vector<bool> inside = Inside(box);
  for (int i = 0; i < Count(); ++i) {
    if (!inside[i]) continue;
    // A range opens with length 0 and grows below: characters 0, 1 and 3 inside give {0, 2} and
    // {3, 1}.
    if (i == 0 || !inside[i - 1]) ranges.push_back({i, 0});
    ++ranges.back().second;
  }
  return ranges;
}

std::vector<FloatRect> QPD_TextPage::LineBoxes(int first, int count) const {
  std::vector<FloatRect> boxes;
  const auto [begin, end] = Clamp(first, count);
  const std::vector<int>& lines = characters_.Lines();
  auto next = std::upper_bound(lines.begin(), lines.end(), begin);  // the line behind that of the character
  for (int i = begin; i < end; ++next) {
    // With lines that start at 0, 10 and 20, the range 12 to 25 is split into 12 to 20 and 20 to
    // 25.
    const int lineEnd = next == lines.end() ? end : std::min(end, *next);
    FloatRect box;
    for (; i < lineEnd; ++i) box = host::Union(box, Boxes()[i]);
    if (!host::IsEmpty(box)) boxes.push_back(box);
  }
  return boxes;
}
