/*
 * Flattens a page into one string and a table of characters, so that a choice of text objects can
 * be put together again with the page's own spacing. The constructor fills the string, the table
 * and an index by object, and no method changes them later, so positions and offsets stay valid.
 * `Join` has `FindPlaces` turn pieces into positions in reading order and compares each with the
 * one written before: `IsBehind` decides whether the page's gap can be copied or a divider is made
 * up, and `IsRaisedOnNumber` asks for a space that the page lacks.
 */
#include "engine/export/page_texts.h"

#include <algorithm>
#include <cmath>
#include <unordered_set>

#include "engine/content/layers.h"
#include "platform/interface/arrays.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/holders.h"
#include "platform/interface/records.h"
#include "platform/interface/text_object.h"
#include "platform/interface/text_page.h"

namespace lumarch {

PageTexts::PageTexts(QPD_Page* page) {
  const HostHolder<PDFTextPageRelease> textPage(PDFTextPageNew(page, 0));
  if (!PDFTextPageIsParsed(textPage)) PDFTextPageParse(textPage);

  const HostHolder<DWordArrayDestroy> codes(DWordArrayNew());
  TextPageCharInfo read;
  read.codes = codes;
  const std::unordered_set<QPD_PageObject*> hidden = FindHiddenObjects(page);
  uint32_t gap = 0;
  int line = 0;
  const int count = PDFTextPageCountChars(textPage);
  characters_.reserve(count);
  text_.reserve(count);
  for (int i = 0; i < count; ++i) {
    PDFTextPageGetCharInfo(textPage, i, &read);
    // Skipped before anything is appended, so the spacing on both sides of a hidden character runs
    // together into one gap.
    if (hidden.contains(read.object)) continue;
    const auto start = static_cast<uint32_t>(text_.size());
    const int length = DWordArrayGetSize(codes);
    for (int k = 0; k < length; ++k) text_ += static_cast<char16_t>(DWordArrayGetAt(codes, k));
    if (!read.object) {
      line += text_.ends_with(u'\n');
      continue;
    }
    auto& [positions, isKnown] = objects_[read.object];
    const auto entry = static_cast<size_t>(read.index);
    if (isKnown.size() <= entry) isKnown.resize(entry + 1);
    // An entry that is painted again gets a row, which keeps the offsets in step, but no second
    // position. The first entry of a new object always gets one, so `positions` is never empty;
    // `GetGapBefore` relies on that.
    if (!isKnown[entry]) positions.push_back(static_cast<int>(characters_.size()));
    isKnown[entry] = true;
    characters_.push_back({gap, start, read.index, line});
    gap = static_cast<uint32_t>(text_.size());
  }
}

std::u16string_view PageTexts::GetGap(int position) const {
  const Character& character = characters_[position];
  return std::u16string_view(text_).substr(character.gap, character.text - character.gap);
}

// A character's text ends where the gap of the next one begins. The last has no next one and takes
// the rest of the string.
std::u16string_view PageTexts::GetText(int position) const {
  const size_t start = characters_[position].text;
  const bool isLast = position + 1 == static_cast<int>(characters_.size());
  return std::u16string_view(text_).substr(start, isLast ? text_.npos : characters_[position + 1].gap - start);
}

FloatRect PageTexts::GetBox(const Place& place) const {
  return TextObjectGetCharBBox(place.piece->object, characters_[place.position].entry);
}

bool PageTexts::HasWords() const { return !IsBlank(text_); }

bool PageTexts::HasWords(QPD_PageObject* object) const {
  const auto found = objects_.find(object);
  return found != objects_.end() &&
         std::ranges::any_of(found->second.positions, [&](int position) { return !IsBlank(GetText(position)); });
}

std::u16string_view PageTexts::GetGapBefore(const std::vector<TextPiece>& pieces) const {
  for (const TextPiece& piece : pieces) {
    const auto found = objects_.find(piece.object);
    if (found == objects_.end()) continue;
    const int position = found->second.positions.front();
    // Nothing stands before position 0, so a line end takes the place of its gap.
    return position == 0 ? kLineEnd : GetGap(position);
  }
  return {};
}

std::vector<PageTexts::Place> PageTexts::FindPlaces(const std::vector<TextPiece>& pieces) const {
  std::vector<Place> places;
  for (const TextPiece& piece : pieces) {
    const auto found = objects_.find(piece.object);
    if (found == objects_.end()) continue;
    // The range is tested by subtraction because `first + count` could overflow with the default
    // count. A piece with first 3 and count 2 takes entries 3 and 4.
    for (const int position : found->second.positions)
      if (const int entry = characters_[position].entry; entry >= piece.first && entry - piece.first < piece.count)
        places.push_back({position, &piece});
  }
  const auto isOther = [this](const Place& a, const Place& b) {
    return characters_[a.position].line != characters_[b.position].line || a.piece->sequence != b.piece->sequence;
  };
  // Sorts each stretch of one line and one sequence by position and leaves the order of the
  // stretches alone. `adjacent_find` stops at the last character of a stretch, so `end` moves one
  // on. Positions 7, 5, 6 on one line become 5, 6, 7; if 7 is on another line, it stays first.
  for (auto first = places.begin(), end = first; first != places.end(); first = end) {
    end = std::adjacent_find(first, places.end(), isOther);
    if (end != places.end()) ++end;
    std::ranges::stable_sort(first, end, {}, &Place::position);
  }
  return places;
}

// The first test also keeps `before.position + 1` within the table. A gap begins where the text
// before it ends, so equal offsets mean that nothing was written in between.
bool PageTexts::IsBehind(const Place& place, const Place& before) const {
  // A character of another piece follows only when the characters in between have no text, such as blanks that only
  // space out letters.
  return place.position > before.position &&
         (place.piece == before.piece || characters_[place.position].gap == characters_[before.position + 1].gap);
}

// `before` must not be empty, and must end with the character written last.
bool PageTexts::IsRaisedOnNumber(const Place& mark, std::span<const Place> before) const {
  constexpr float kHigher = 0.15F;  // of the height of the digit
  constexpr std::u16string_view kSigns = u".,;:!?)]%\u2019\u201C\u201D\u00AB\u00BB";
  const auto isDigit = [this](const Place& place) {
    const std::u16string_view text = GetText(place.position);
    return text.size() == 1 && text.front() >= u'0' && text.front() <= u'9';
  };
  if (mark.piece->object == before.back().piece->object || !isDigit(mark)) return false;
  // Walks back over signs and over characters without text, for which the search gives npos too.
  // In "2018." it stops at the 8; a letter or a blank also stops it, and then there is no number.
  const auto last = std::ranges::find_if(before.rbegin(), before.rend(), [this](const Place& place) {
    return GetText(place.position).find_first_not_of(kSigns) != std::u16string_view::npos;
  });
  if (last == before.rend() || !isDigit(*last)) return false;
  QPD_PageObject* number = last->piece->object;
  const FloatMatrix line = TextObjectGetTextMatrix(number);
  if (std::abs(line.b) > kHigher * line.a) return false;  // each digit of a number stands higher there
  const FloatRect digit = GetBox(*last);
  const float higher = kHigher * (digit.top - digit.bottom);
  const FloatRect note = GetBox(mark);
  // Fonts may have raised digits of their own, and others that hang below their line.
  const float foot = std::max(note.bottom, TextObjectGetPosY(mark.piece->object));
  // For a digit from 100 to 110 that stands on 100, `higher` is 1.5: the note's foot must be above
  // 101.5 and its top above 108.5.
  return foot > TextObjectGetPosY(number) + higher && note.top > digit.top - higher;
}

std::u16string PageTexts::Join(const std::vector<TextPiece>& pieces) const {
  std::u16string result;
  const Place* latest = nullptr;
  const std::vector<Place> places = FindPlaces(pieces);
  for (const Place& place : places) {
    const bool isJump = latest && !IsBehind(place, *latest);
    // An accent that was joined to its letter has no text left, and must not part the word.
    if (isJump && GetText(place.position).empty()) continue;
    if (latest && !isJump) {
      const std::u16string_view gap = GetGap(place.position);
      const bool isOtherCell = place.piece->cell != latest->piece->cell;
      // The span runs up to and including `latest`, which points into `places`, so that vector
      // must not change during the loop.
      const bool needsSpace = gap.empty() && (isOtherCell || IsRaisedOnNumber(place, {places.data(), latest + 1}));
      result += needsSpace ? u" " : gap;
    }
    // After a jump the gap in front of this character belongs to another neighbour, so only the
    // line numbers choose the divider.
    if (isJump) result += characters_[place.position].line == characters_[latest->position].line ? u" " : kLineEnd;
    result += GetText(place.position);
    // A skipped accent does not get here, so the next letter is still compared with the one before
    // the accent.
    latest = &place;
  }
  return result;
}

}  // namespace lumarch
