#include "engine/export/page_texts.h"

#include <algorithm>
#include <unordered_set>

#include "engine/content/layers.h"
#include "platform/interface/arrays.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/holders.h"
#include "platform/interface/page_object.h"
#include "platform/interface/records.h"
#include "platform/interface/scripts.h"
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

std::u16string_view PageTexts::GetText(int position) const {
  const size_t start = characters_[position].text;
  const bool isLast = position + 1 == static_cast<int>(characters_.size());
  return std::u16string_view(text_).substr(start, isLast ? text_.npos : characters_[position + 1].gap - start);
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
    return position == 0 ? kLineEnd : GetGap(position);
  }
  return {};
}

std::vector<PageTexts::Place> PageTexts::FindPlaces(const std::vector<TextPiece>& pieces) const {
  std::vector<Place> places;
  for (const TextPiece& piece : pieces) {
    const auto found = objects_.find(piece.object);
    if (found == objects_.end()) continue;
    for (const int position : found->second.positions)
      if (const int entry = characters_[position].entry; entry >= piece.first && entry - piece.first < piece.count)
        places.push_back({position, &piece});
  }
  const auto isOther = [this](const Place& a, const Place& b) {
    return characters_[a.position].line != characters_[b.position].line || a.piece->sequence != b.piece->sequence;
  };
  for (auto first = places.begin(), end = first; first != places.end(); first = end) {
    end = std::adjacent_find(first, places.end(), isOther);
    if (end != places.end()) ++end;
    std::ranges::stable_sort(first, end, {}, &Place::position);
  }
  return places;
}

bool PageTexts::IsBehind(const Place& place, const Place& before) const {
  // Nothing is read between two letters that a blank spaces out.
  return place.position > before.position &&
         (place.piece == before.piece || characters_[place.position].gap == characters_[before.position + 1].gap);
}

bool PageTexts::IsRaisedOnNumber(const Place& place, const Place& before, std::u16string_view text) const {
  constexpr float kSmaller = 0.85F;
  constexpr float kHigher = 0.15F;  // of the height of the number
  constexpr std::u16string_view kSigns = u".,;:!?)]%\u2019\u201C\u201D\u00AB\u00BB";
  const auto isDigit = [](char16_t unit) { return unit >= u'0' && unit <= u'9'; };
  const std::u16string_view mark = GetText(place.position);
  const size_t last = text.find_last_not_of(kSigns);
  if (place.piece->object == before.piece->object || mark.size() != 1 || !isDigit(mark.front()) || last == text.npos ||
      !isDigit(text[last]))
    return false;
  const FloatRect note = PageObjectGetBBox(place.piece->object);
  const FloatRect number = PageObjectGetBBox(before.piece->object);
  const float height = number.top - number.bottom;
  const bool isBeside = note.left > (number.left + number.right) / 2;  // of a page that is turned that tells nothing
  return isBeside && note.top - note.bottom < kSmaller * height && note.bottom > number.bottom + kHigher * height &&
         note.top > number.top - kHigher * height;
}

std::u16string PageTexts::Join(const std::vector<TextPiece>& pieces) const {
  std::u16string result;
  const Place* latest = nullptr;
  const std::vector<Place> places = FindPlaces(pieces);
  for (const Place& place : places) {
    const bool isJump = latest && !IsBehind(place, *latest);
    // An accent that its letter has taken parts no word.
    if (isJump && GetText(place.position).empty()) continue;
    if (latest && !isJump) {
      const std::u16string_view gap = GetGap(place.position);
      result += gap.empty() && IsRaisedOnNumber(place, *latest, result) ? u" " : gap;
    }
    if (isJump) result += characters_[place.position].line == characters_[latest->position].line ? u" " : kLineEnd;
    result += GetText(place.position);
    latest = &place;
  }
  return result;
}

}  // namespace lumarch
