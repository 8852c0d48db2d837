#include "platform/host/text_page/text_lines.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "platform/host/fonts/font.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// All limits here are in font sizes.
constexpr double kBaselineShift = 0.5;  // raised and lowered text stays in its line
constexpr double kGapInSentence = 0.6;  // the most that lies between the words of a sentence

constexpr double kLarger = 2;  // raised and lowered signs are at least half as large as their text

double SizeOf(const PlacedText& a, const PlacedText& b) { return std::max(a.fontSize, b.fontSize); }

TextLine::const_iterator PlaceOf(const TextLine& line, const PlacedText& text) {
  return std::upper_bound(line.begin(), line.end(), text.start,
                          [](double start, const PlacedText* other) { return start < other->start; });
}

bool IsLetter(const PlacedText& text, const TextEntry& entry) {
  const QPD_Font* font = text.object->State().font;
  return font && !entry.IsKerning() && HasLetter(font->Unicode(entry.code));
}

/// True for an initial: a letter as high as several lines, which stands on the left of one of them. The first line goes
/// on behind it.
bool IsInitialOf(const PlacedText& letter, const PlacedText& text) {
  constexpr double kNextLine = 0.9;
  constexpr size_t kMostSigns = 2;  // a quotation mark may stand with it
  const double em = text.fontSize;
  if (letter.fontSize <= kLarger * em || letter.object->Entries().size() > kMostSigns) return false;
  const double gap = text.start - letter.end;
  const double height = text.baseline - letter.baseline;
  return letter.IsParallelTo(text) && gap > -0.5 * em && gap < em && height > kNextLine * em &&
         height < letter.fontSize &&
         std::ranges::any_of(letter.object->Entries(), [&](const TextEntry& entry) { return IsLetter(letter, entry); });
}

/// True when one text stands below the other and does not reach up to it. Below a large number the next line is as near
/// as a sign of its own line would be.
bool AreStacked(const PlacedText& a, const PlacedText& b) {
  constexpr double kHeight = 0.7;  // of capital letters, in font sizes
  const auto& [lower, upper] = a.baseline < b.baseline ? std::tie(a, b) : std::tie(b, a);
  return lower.baseline + kHeight * lower.fontSize < upper.baseline && a.start < b.end && b.start < a.end;
}

/// True when at most a space fits between the two.
bool AreNear(const PlacedText& left, const PlacedText& right) {
  return right.start - left.end < kGapInSentence * SizeOf(left, right);
}

/// Returns the text whose height counts as that of the line.
const PlacedText& MainTextOf(const TextLine& line) {
  return line.size() > 1 && IsInitialOf(*line[0], *line[1]) ? *line[1] : *line[0];
}

/// True for a text that is longer than the names of functions, such as "max".
bool IsWord(const PlacedText& text) {
  constexpr std::ptrdiff_t kShortest = 4;
  return std::ranges::count_if(text.object->Entries(), [&](const TextEntry& entry) { return IsLetter(text, entry); }) >=
         kShortest;
}

/// True when the text would come between the letters of a word in the line, or between two words. Letters may be
/// painted one by one: what stands below a word is not read within it, nor what stands below two words between them, as
/// beside the number of an item that is as high as two lines. The signs of a formula may come between others.
bool WouldTearWord(const TextLine& line, const PlacedText& text) {
  constexpr double kOneBaseline = 0.1;  // in font sizes
  const auto next = PlaceOf(line, text);
  if (next == line.begin() || next == line.end()) return false;
  const PlacedText& letter = **std::prev(next);
  const PlacedText& main = MainTextOf(line);
  const bool isSign = std::abs(letter.baseline - main.baseline) > kOneBaseline * letter.fontSize &&
                      main.fontSize <= kLarger * letter.fontSize && !IsWord(letter);
  return !isSign && AreNear(letter, **next) && AreStacked(letter, text);
}

bool IsOnBaseline(const TextLine& line, const PlacedText& text) {
  constexpr size_t kLongest = 10'000;  // no real line comes near; a text in front moves all that follow
  const PlacedText& first = MainTextOf(line);
  if (line.size() >= kLongest || !first.IsParallelTo(text)) return false;
  if (line.size() == 1 && IsInitialOf(first, text)) return true;
  if (AreStacked(first, text) || WouldTearWord(line, text)) return false;
  const double shift = std::abs(first.baseline - text.baseline);
  if (shift < kBaselineShift * SizeOf(first, text)) return true;
  // The size of the text in front counts, too: behind a small bullet a raised text stands higher than the bullet's own
  // size allows.
  const auto next = PlaceOf(line, text);
  return next != line.begin() && shift < kBaselineShift * (*std::prev(next))->fontSize;
}

/// True when the text touches what stands in the line, or only a space would fit between.
bool IsPartOf(const TextLine& line, const PlacedText& text) {
  const auto next = PlaceOf(line, text);
  return (next != line.begin() && AreNear(**std::prev(next), text)) || (next != line.end() && AreNear(text, **next));
}

}  // namespace

TextLine* TextLines::FirstBesideInitial(const PlacedText& text, size_t oldest) {
  TextLine* first = nullptr;
  for (size_t i = oldest; i < lines_.size(); ++i)
    if (IsInitialOf(text, *lines_[i].front()) && (!first || lines_[i].front()->baseline > first->front()->baseline))
      first = &lines_[i];
  return first;
}

void TextLines::Add(const PlacedText& text) {
  // The number of lines that are searched. Whatever follows on the same baseline belongs to the line, as the cells of a
  // table row do. Writers go back to earlier lines only to fill them up, and not far.
  constexpr size_t kLookBack = 16;
  const size_t oldest = lines_.size() - std::min(lines_.size(), kLookBack);
  if (TextLine* line = FirstBesideInitial(text, oldest)) {
    line->insert(line->begin(), &text);
    return;
  }
  for (size_t i = lines_.size(); i-- > oldest;) {
    TextLine& line = lines_[i];
    if (!IsOnBaseline(line, text) || (i + 1 < lines_.size() && !IsPartOf(line, text))) continue;
    line.insert(PlaceOf(line, text), &text);
    return;
  }
  lines_.push_back({&text});
}

}  // namespace host
