/*
 * Works out which entries of a page's text objects belong to words inside a frame. The constructor
 * splits the page into words, measures them in page space and widens one range of entries per text
 * object by those whose middle is in the frame. Words without a visible box come last, since they
 * can join a range only once it exists. Find looks up the result.
 */
#include "engine/order/framed_words.h"

#include <algorithm>
#include <ranges>
#include <vector>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "platform/interface/arrays.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/geometry.h"
#include "platform/interface/holders.h"
#include "platform/interface/text_page.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

/// Chinese and Japanese put no blanks between their words.
bool IsWordByItself(char16_t character) {
  return (character >= 0x2E80 && character < 0xA000) || (character >= 0xF900 && character < 0xFB00) ||
         (character >= 0xFF00 && character < 0xFFF0);
}

std::vector<FramedWords::Word> ReadWords(QPD_Page* page) {
  const HostHolder<PDFTextPageRelease> textPage(PDFTextPageNew(page, 0));
  std::vector<FramedWords::Word> words;
  if (!textPage || !PDFTextPageParse(textPage)) return words;
  const HostHolder<DWordArrayDestroy> codes(DWordArrayNew());
  bool goesOn = false;
  for (int i = 0, count = PDFTextPageCountChars(textPage); i < count; ++i) {
    TextPageCharInfo info;
    info.codes = codes;
    PDFTextPageGetCharInfo(textPage, i, &info);
    // A blank without a text only spaces out the letters of its word.
    const bool isSilent = DWordArrayGetSize(codes) == 0;
    const auto character = static_cast<char16_t>(isSilent ? 0 : DWordArrayGetAt(codes, 0));
    if (!info.object || IsSpace(character)) {
      goesOn = false;
      continue;
    }
    if (!goesOn || IsWordByItself(character)) words.emplace_back();
    goesOn = !IsWordByItself(character);
    const int last = info.index + std::max(info.count, 1) - 1;
    auto& [first, end] = words.back().try_emplace(info.object, info.index, last).first->second;
    first = std::min(first, info.index);
    end = std::max(end, last);
  }
  return words;
}

}  // namespace

FramedWords::FramedWords(QPD_Page* page, const FloatRect& frame) {
  std::unordered_map<QPD_PageObject*, FloatMatrix> matrices;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) matrices.emplace(listed.object, matrix);
  });
  std::vector<Word> hidden;
  for (const Word& word : ReadWords(page)) {
    FloatRect box;
    for (const auto& [text, entries] : word) {
      // Texts outside the frame get a pair too, with -1 for nothing chosen. TakeAlong relies on
      // that, as a pair made by its lookup would read 0 to 0 and look chosen.
      entries_.try_emplace(text, -1, -1);
      box = FloatRectUnion(box,
                           GetCharRangeBox(text, entries.first, entries.second, matrices[text], CharacterBox::kGlyph));
    }
    if (!HasExtent(box)) {
      hidden.push_back(word);
      continue;
    }
    // The middle decides, so no word is cut: with a frame that ends at x 100, a word from 80 to
    // 110 is in and one from 90 to 120 is out.
    const FloatPoint middle = GetCentre(box);
    if (!FloatRectContainsPoint(frame, middle.x, middle.y)) continue;
    for (const auto& [text, entries] : word) {
      auto& [first, last] = entries_[text];
      first = first < 0 ? entries.first : std::min(first, entries.first);
      last = std::max(last, entries.second);
    }
  }
  // A word that is taken widens the range from which the next one is tested, so both directions
  // are needed to grow it at its end and at its start.
  for (const Word& word : hidden) TakeAlong(word);
  for (const Word& word : hidden | std::views::reverse) TakeAlong(word);
}

void FramedWords::TakeAlong(const Word& hidden) {
  for (const auto& [text, entries] : hidden) {
    auto& [first, last] = entries_[text];
    if (first < 0) continue;
    // With 3 to 7 chosen and a hidden word at 9 to 10, nothing visible at 8 makes the range 3 to
    // 10.
    if (last < entries.first && HoldsNothingVisible(text, last + 1, entries.first)) last = entries.second;
    if (entries.second < first && HoldsNothingVisible(text, entries.second + 1, first)) first = entries.first;
  }
}

// Has no value for a text without words; a first entry of -1 means that there are words but none
// was chosen.
std::optional<std::pair<int, int>> FramedWords::Find(QPD_PageObject* text) const {
  const auto entries = entries_.find(text);
  return entries == entries_.end() ? std::nullopt : std::optional(entries->second);
}

}  // namespace lumarch
