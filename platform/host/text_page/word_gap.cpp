#include "platform/host/text_page/word_gap.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>
#include <vector>

#include "platform/host/fonts/font.h"
#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/placed_text.h"
#include "platform/host/text_page/reading_direction.h"
#include "platform/host/text_page/spaced_words.h"
#include "platform/interface/blank_text.h"

namespace host {

namespace {

/// The least gap between words in lines that are set tightly. All gaps are in font sizes. Few letters are kerned so far
/// from the next one in words that are not spaced out.
constexpr double kNarrowest = 0.08;

using Texts = std::span<PlacedText>;

double GapOf(const TextEntry& kerning) { return -kerning.position / 1000; }

std::u16string SignOf(const PlacedText& text, const TextEntry& entry) {
  const QPD_Font* font = text.object->State().font;
  return font ? font->Unicode(entry.code) : std::u16string();
}

double GapBetween(const PlacedText& text, const PlacedText& next) {
  return text.width == next.width ? (next.start - text.end) / text.width : 0;
}

constexpr double kNarrowestSpacing = 0.05;
constexpr double kWidestSpacing = 0.25;      // single letters with blanks between them stand further apart
constexpr double kWidestBesideBlanks = 0.6;  // no gap parts words where blanks do, only columns

/// Calls back for each sign with the gap in front of it. Vowel signs have their places at letters: the ways there and
/// back are no gaps.
template <typename Use>
void ForAllSigns(Texts texts, Use use) {
  for (size_t i = 0; i < texts.size(); ++i) {
    double gap = i > 0 ? GapBetween(texts[i - 1], texts[i]) : 0;
    for (const TextEntry& entry : texts[i].object->Entries()) {
      if (entry.IsKerning()) {
        gap += GapOf(entry);
      } else if (const std::u16string sign = SignOf(texts[i], entry); !IsVowelSign(sign)) {
        use(texts[i], sign, std::exchange(gap, 0));
      }
    }
  }
}

/// Returns the first text of the line, or all signs there that are painted one by one. Those of table cells have
/// matrices of their own.
Texts FirstWords(Texts line) {
  const TextObject& first = *line.front().object;
  const auto goesOn = [&](const PlacedText& text) {
    return text.object->Entries().size() == 1 && text.object->State().font == first.State().font &&
           text.width == line.front().width && text.object->Place().matrix == first.Place().matrix;
  };
  return line.first(std::max<size_t>(1, std::ranges::find_if_not(line, goesOn) - line.begin()));
}

bool PaintBlanks(Texts texts) {
  bool isFound = false;
  ForAllSigns(
      texts, [&](const PlacedText&, const std::u16string& sign, double) { isFound |= !sign.empty() && IsBlank(sign); });
  return isFound;
}

/// Returns the gaps by which the letters of the texts are spaced out; none when they are not.
std::vector<double> GapsInWords(Texts texts) {
  enum class Kind { kOther, kLetter, kDigit };
  struct Pairs {
    size_t count = 0;
    std::vector<double> gaps;
  } letters, digits;
  Kind last = Kind::kOther;
  ForAllSigns(texts, [&](const PlacedText&, const std::u16string& sign, double gap) {
    // Only letters count: the dots that lead to a page number stand apart in any text, and so do Chinese characters.
    const bool isLetter = HasLetterOrDigit(sign) && !IsFullWidth(sign.front());
    const Kind kind = !isLetter ? Kind::kOther : IsDigit(sign.front()) ? Kind::kDigit : Kind::kLetter;
    // Both signs must be of the same kind, since a unit stands apart from its number in any text: "1.0 V".
    if (isLetter && kind == last) {
      Pairs& pairs = kind == Kind::kDigit ? digits : letters;
      ++pairs.count;
      if (gap >= kNarrowestSpacing) pairs.gaps.push_back(gap);
    }
    last = kind;
  });
  // Digits count when each has a gap, since those of a long number stand in groups.
  if (digits.gaps.size() == digits.count) {
    letters.count += digits.count;
    std::ranges::copy(digits.gaps, std::back_inserter(letters.gaps));
  }
  return 2 * letters.gaps.size() > letters.count ? letters.gaps : std::vector<double>();
}

/// Returns the gap before signs in a web address. Where a line could end, its signs stand apart from the letters on
/// both sides: in no other text do so many. Returns 0 for other text, and when the words stand no further apart, as
/// around the dashes of a letterhead.
double GapBeforeSigns(PlacedText& text) {
  constexpr std::u16string_view kSigns = u"./:_-";
  constexpr int kFewest = 3;
  std::vector<double> gaps;
  double leastBetweenWords = 1;
  bool isBehindLetter = false;
  ForAllSigns({&text, 1}, [&](const PlacedText&, const std::u16string& sign, double gap) {
    const bool isSign = sign.size() == 1 && kSigns.find(sign) != kSigns.npos;
    const bool isLetter = HasLetterOrDigit(sign);
    if (isSign && isBehindLetter && gap >= kNarrowestSpacing && gap < kWidestSpacing) gaps.push_back(gap);
    if (isLetter && isBehindLetter && gap > kWordGap) leastBetweenWords = std::min(leastBetweenWords, gap);
    isBehindLetter = isLetter;
  });
  if (std::ssize(gaps) < kFewest) return 0;
  const double usual = UsualGap(std::move(gaps));
  return kWordGap + usual < leastBetweenWords ? usual : 0;
}

bool IsOnLineOf(const PlacedText& text, const PlacedText& other) {
  return text.IsParallelTo(other) &&
         std::abs(text.baseline - other.baseline) < std::max(text.fontSize, other.fontSize) / 2;
}

/// True for a gap as narrow as that between words in lines that are set tightly.
bool IsNarrow(double gap) {
  constexpr double kWidest = 0.18;
  return gap >= kNarrowest && gap < kWidest;
}

/// The gaps between the signs of a line that no blanks part.
class LineGaps {
 public:
  explicit LineGaps(Texts line) {
    ForAllSigns(line, [this](const PlacedText& text, const std::u16string& sign, double gap) {
      // Character spacing may bring letters closer together. When kerning takes that back, this makes no gap.
      const TextState& state = text.object->State();
      Add(sign, gap + std::min(0.0, state.charSpace / std::abs(state.size)));
    });
  }

  /// Returns the gap between words; 0 without one. It must come again and again and be far wider than those between
  /// letters.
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
  /// Returns the number of signs that stand alone, as in words that are spaced out.
  std::ptrdiff_t CountLoneSigns(double widest) const {
    std::ptrdiff_t count = 0;
    for (size_t i = 1; i < gaps_.size(); ++i) count += gaps_[i - 1] > widest && gaps_[i] > widest;
    return count;
  }

  void Add(const std::u16string& sign, double gap) {
    const bool isBlank = !sign.empty() && IsBlank(sign);
    blanks_ += isBlank;
    // Gaps between digits do not count, since those of long numbers stand in groups.
    const bool isDigit = !sign.empty() && IsDigit(sign.front());
    // Gaps before other signs do not count: these begin no word, and where a line may end behind them, as in an
    // address, they stand a little apart.
    const bool isLetter = HasLetterOrDigit(sign);
    if (isBehindSign_ && !isBlank && !(isBehindDigit_ && isDigit)) gaps_.push_back(mayEndWord_ && isLetter ? gap : 0);
    // Gaps behind Chinese and Japanese characters do not count: these languages have no blanks.
    isBehindSign_ = !isBlank && !(!sign.empty() && IsIdeographic(sign.front()));
    mayEndWord_ = isLetter || sign == u"," || sign == u";";
    isBehindDigit_ = isDigit;
  }

  bool isBehindSign_ = false;
  bool mayEndWord_ = false;
  bool isBehindDigit_ = false;
  std::vector<double> gaps_;
  int blanks_ = 0;
};

/// Gives a sign of a font of its own, such as a bracket, the gap of its neighbours: it stands as far from words that
/// are spaced out as their letters do. No stop goes by the word behind it, but those of Chinese are as wide as letters.
void GoByNeighbours(Texts line) {
  const auto isSign = [&](const PlacedText& text) {
    return std::ranges::none_of(text.object->Entries(), [&](const TextEntry& entry) {
      const std::u16string sign = entry.IsKerning() ? std::u16string() : SignOf(text, entry);
      return HasLetterOrDigit(sign) || IsLeader(sign) ||
             (!sign.empty() && IsStop(sign.front()) && !IsIdeographic(sign.front()));
    });
  };
  const auto goBy = [&](PlacedText& text, const PlacedText& other) {
    if (other.wordGap > text.wordGap && isSign(text)) text.wordGap = other.wordGap;
  };
  for (size_t i = 1; i < line.size(); ++i) goBy(line[i], line[i - 1]);
  for (size_t i = line.size(); i-- > 1;) goBy(line[i - 1], line[i]);
}

/// True when letters of the line may be spaced out. A quick look, since hardly any line needs a closer one.
bool MayBeSpacedOut(Texts line) {
  const auto isSpacing = [](double gap) { return gap >= kNarrowestSpacing && gap < kWidestBesideBlanks; };
  for (size_t i = 0; i < line.size(); ++i) {
    if (i > 0 && isSpacing(GapBetween(line[i - 1], line[i]))) return true;
    for (const TextEntry& entry : line[i].object->Entries())
      if (entry.IsKerning() && isSpacing(GapOf(entry))) return true;
  }
  return false;
}

/// Measures lines whose words are spaced out. False for other lines; nothing is done then. Programs are often shown so,
/// with their keywords in a font of their own, which are too short to be judged alone.
bool MeasureSpacedWords(Texts line) {
  size_t fewest = 4;
  double widest = kWidestSpacing;
  std::vector<std::pair<Texts, std::vector<double>>> parts;
  std::vector<double> all;
  for (Texts rest = line; !rest.empty(); rest = rest.subspan(parts.back().first.size())) {
    const Texts words = FirstWords(rest);
    const std::vector<double>& gaps = parts.emplace_back(words, GapsInWords(words)).second;
    if (gaps.empty()) continue;
    all.insert(all.end(), gaps.begin(), gaps.end());
    if (words.size() > 1) fewest = 2;  // kerning alone may leave such gaps in a short word
    if (PaintBlanks(words)) widest = kWidestBesideBlanks;
  }
  // Returns the gap between the letters; 0 when there are too few to tell.
  const auto spacingOf = [&](std::vector<double> gaps) {
    const double usual = gaps.size() < fewest ? 0 : UsualGap(std::move(gaps));
    return usual < widest ? usual : 0;
  };
  const double ofLine = spacingOf(std::move(all));
  if (ofLine == 0) return false;
  for (auto& [words, gaps] : parts) {
    if (gaps.empty()) continue;
    const double own = spacingOf(std::move(gaps));
    const double spacing = own > 0 ? own : ofLine;
    // Blanks are spaced out, too, on both sides.
    for (PlacedText& text : words) text.wordGap = spacing + std::max(kWordGap, spacing);
  }
  GoByNeighbours(line);
  return true;
}

/// True when the line may be set tightly. A quick look, since hardly any line needs a closer one.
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
    for (PlacedText& text : line) text.wordGap = kWordGap;
    if (MayBeSpacedOut(line)) {
      if (MeasureSpacedWords(line)) continue;
      for (PlacedText& text : line) text.wordGap += GapBeforeSigns(text);
    }
    if (!MayBeTight(line)) continue;
    if (const double gap = LineGaps(line).BetweenWords(); gap > 0)
      for (PlacedText& text : line) text.wordGap = kOfGapBetweenWords * gap;
  }
}

}  // namespace host
