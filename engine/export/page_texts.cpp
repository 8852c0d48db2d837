#include "engine/export/page_texts.h"

#include <algorithm>

#include "engine/content/layers.h"
#include "platform/interface/arrays.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/holders.h"
#include "platform/interface/records.h"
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

bool PageTexts::HasGapBefore(const std::vector<TextPiece>& pieces) const {
  for (const TextPiece& piece : pieces) {
    const auto found = objects_.find(piece.object);
    if (found == objects_.end()) continue;
    const int position = found->second.positions.front();
    return position == 0 || !GetGap(position).empty();
  }
  return false;
}

std::u16string PageTexts::Join(const std::vector<TextPiece>& pieces) const {
  std::u16string result;
  int latest = -1;
  for (const TextPiece& piece : pieces) {
    const auto found = objects_.find(piece.object);
    if (found == objects_.end()) continue;
    bool isFirst = true;
    for (const int position : found->second.positions) {
      const Character& character = characters_[position];
      if (character.entry < piece.first || character.entry - piece.first >= piece.count) continue;
      // Nothing is read between two letters that a blank spaces out.
      const bool isJump = isFirst && (position <= latest || character.gap != characters_[latest + 1].gap);
      // An accent that its letter has taken parts no word.
      if (isJump && GetText(position).empty()) continue;
      if (latest >= 0 && !isJump) result += GetGap(position);
      if (latest >= 0 && isJump) result += character.line == characters_[latest].line ? u" " : kLineEnd;
      result += GetText(position);
      latest = position;
      isFirst = false;
    }
  }
  return result;
}

}  // namespace lumarch
