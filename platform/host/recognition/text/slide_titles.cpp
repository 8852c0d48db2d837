/*
 * Gathers the different wordings that wide pages show at one size, weight and height, and takes a
 * prominent line for a title where its place has several. Has only reads what Add stored, so the
 * rows of other slides must be added first.
 */
#include "platform/host/recognition/text/slide_titles.h"

#include <cmath>
#include <vector>

#include "platform/host/recognition/text/edge_lines.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Returns the words of the line without its numbers, which may change in a running title.
std::u16string WordsOf(const LayoutLine& line) {
  std::vector<int> numbers;
  return SortedWords(line.text, &numbers);
}

}  // namespace

bool IsSlide(const FloatRect& page) { return page.right - page.left > page.top - page.bottom; }

SlideTitles::Place SlideTitles::PlaceOf(const FloatRect& page, const LayoutLine& line) {
  // Rounding evens out small differences: sizes 23.9 and 24.1 both give 48.
  return {std::lround(2 * line.look.size), line.look.isBold, std::lround(page.top - line.baseline)};
}

void SlideTitles::Add(const FloatRect& page, const LayoutLine& row) {
  if (IsSlide(page) && HasLetter(row.text)) rows_[PlaceOf(page, row)].insert(WordsOf(row));
}

bool SlideTitles::Has(const FloatRect& page, const LayoutLine& line, const TextLook& body) const {
  constexpr double kLarger = 1.12;
  constexpr double kAsLarge = 0.95;
  const bool isLarger = line.look.size > kLarger * body.size;
  const bool isBolder = line.look.isBold && !body.isBold && line.look.size > kAsLarge * body.size;
  if (!IsSlide(page) || !HasLetter(line.text) || !(isLarger || isBolder)) return false;
  const auto rows = rows_.find(PlaceOf(page, line));
  // A row is stored with all its words, so a line that shares its baseline with other words
  // doesn't match alone and needs a second wording.
  return rows != rows_.end() && (rows->second.size() > 1 || (isLarger && rows->second.contains(WordsOf(line))));
}

}  // namespace host
