#include "platform/host/text_page/word_gap.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>
#include <vector>

#include "platform/host/fonts/font.h"
#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/placed_text.h"
#include "platform/host/text_page/spaced_words.h"
#include "platform/interface/blank_text.h"

namespace host {

namespace {

/// All gaps are of the size. Few letters are kerned so far from the next one in words that are not spaced out.
constexpr double kNarrowest = 0.08;

using Texts = std::span<PlacedText>;

double GapOf(const TextEntry& kerning) { return -kerning.position / 1000; }

std::u16string SignOf(const PlacedText& text, const TextEntry& entry) {
  const QPD_Font* font = text.object->State().font;
  return font ? font->Unicode(entry.code) : std::u16string();
}

/// How far kerning spaces out the letters of words; 0 where it does not.
double GapInWords(const PlacedText& text) {
  constexpr double kNarrowestSpacing = 0.1;
  constexpr double kWidest = 0.25;  // single letters with blanks between them stand further apart
  constexpr int kFewest = 4;
  const std::vector<TextEntry>& entries = text.object->Entries();
  // Hardly any text needs a look at its letters.
  const auto isWide = [](const TextEntry& entry) { return entry.IsKerning() && GapOf(entry) >= kNarrowestSpacing; };
  if (std::ranges::count_if(entries, isWide) < kFewest) return 0;

  std::vector<double> gaps;
  size_t pairs = 0;
  double gap = 0;
  bool isBehindLetter = false;
  for (const TextEntry& entry : entries) {
    if (entry.IsKerning()) {
      gap = GapOf(entry);
      continue;
    }
    // The dots that lead to a page number stand apart in any text.
    const bool isLetter = HasLetterOrDigit(SignOf(text, entry));
    if (isLetter && isBehindLetter) {
      ++pairs;
      if (gap >= kNarrowestSpacing) gaps.push_back(gap);
    }
    isBehindLetter = isLetter;
    gap = 0;
  }
  if (std::ssize(gaps) < kFewest || 2 * gaps.size() <= pairs) return 0;
  const double usual = UsualGap(std::move(gaps));
  return usual < kWidest ? usual : 0;
}

bool IsOnLineOf(const PlacedText& text, const PlacedText& other) {
  return text.IsParallelTo(other) &&
         std::abs(text.baseline - other.baseline) < std::max(text.fontSize, other.fontSize) / 2;
}

double GapBetween(const PlacedText& text, const PlacedText& next) {
  return text.width == next.width ? (next.start - text.end) / text.width : 0;
}

/// As words have it in lines that are set tightly.
bool IsNarrow(double gap) {
  constexpr double kWidest = 0.18;
  return gap >= kNarrowest && gap < kWidest;
}

/// The gaps between the signs of a line that no blanks part.
class LineGaps {
 public:
  explicit LineGaps(Texts line) {
    for (size_t i = 0; i < line.size(); ++i) {
      const TextState& state = line[i].object->State();
      squeeze_ = std::min(0.0, state.charSpace / std::abs(state.size));
      gap_ = i > 0 ? GapBetween(line[i - 1], line[i]) : 0;
      for (const TextEntry& entry : line[i].object->Entries()) Add(line[i], entry);
    }
  }

  /// The gap between words, where the same one comes again and again and stands far above those between letters.
  double BetweenWords() const {
    constexpr int kFewest = 3;
    constexpr double kAlike = 0.05;
    std::vector<double> narrow;
    std::ranges::copy_if(gaps_, std::back_inserter(narrow), IsNarrow);
    if (std::ssize(narrow) < kFewest) return 0;
    const double usual = UsualGap(std::move(narrow));
    const auto between = [&](double least, double most) {
      return std::ranges::count_if(gaps_, [&](double gap) { return gap > least * usual && gap < most * usual; });
    };
    constexpr double kWidestBlank = 0.6;
    const auto alike = between(1 - kAlike, 1 + kAlike);
    const bool comesAgain = alike >= kFewest && alike > blanks_ && 2 * alike <= std::ssize(gaps_);
    const bool standsOut =
        4 * between(0.5, 1 - kAlike) <= alike && 2 * between(1 + kAlike, kWidestBlank / usual) <= alike;
    return comesAgain && standsOut && 2 * CountLoneSigns(usual / 2) <= alike ? usual : 0;
  }

 private:
  /// Of words that are spaced out.
  std::ptrdiff_t CountLoneSigns(double widest) const {
    std::ptrdiff_t count = 0;
    for (size_t i = 1; i < gaps_.size(); ++i) count += gaps_[i - 1] > widest && gaps_[i] > widest;
    return count;
  }

  void Add(const PlacedText& text, const TextEntry& entry) {
    if (entry.IsKerning()) {
      gap_ += GapOf(entry);
      return;
    }
    const std::u16string sign = SignOf(text, entry);
    const bool isBlank = !sign.empty() && IsBlank(sign);
    blanks_ += isBlank;
    // The digits of long numbers stand in groups.
    const bool isDigit = !sign.empty() && IsDigit(sign.front());
    if (isBehindSign_ && !isBlank && !(isBehindDigit_ && isDigit))
      gaps_.push_back(HasLetterOrDigit(sign) ? gap_ + squeeze_ : 0);  // other signs begin no word
    // Chinese and Japanese have no blanks, whatever stands between their characters.
    isBehindSign_ = !isBlank && !(!sign.empty() && IsIdeographic(sign.front()));
    isBehindDigit_ = isDigit;
    gap_ = 0;
  }

  /// What brings letters closer together makes no gap when kerning takes it back.
  double squeeze_ = 0;
  double gap_ = 0;
  bool isBehindSign_ = false;
  bool isBehindDigit_ = false;
  std::vector<double> gaps_;
  int blanks_ = 0;
};

/// Hardly any line needs a look at its signs.
bool MayBeTight(Texts line) {
  constexpr int kFewest = 3;
  int count = 0;
  for (size_t i = 0; i < line.size() && count < kFewest; ++i) {
    if (i > 0) count += IsNarrow(GapBetween(line[i - 1], line[i]));
    for (const TextEntry& entry : line[i].object->Entries()) count += entry.IsKerning() && IsNarrow(GapOf(entry));
  }
  return count >= kFewest;
}

}  // namespace

void MeasureWordGaps(Texts texts) {
  constexpr double kOfGapBetweenWords = 0.8;
  for (auto first = texts.begin(), end = first; first != texts.end(); first = end) {
    while (end != texts.end() && IsOnLineOf(*end, *first)) ++end;
    if (end == first) ++end;
    const Texts line(first, end);
    const double tight = MayBeTight(line) ? kOfGapBetweenWords * LineGaps(line).BetweenWords() : 0;
    for (PlacedText& text : line)
      text.wordGap = tight > 0 ? tight : std::max(kWordGap, kWidestInWord * GapInWords(text));
  }
}

}  // namespace host
