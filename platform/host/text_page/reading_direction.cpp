#include "platform/host/text_page/reading_direction.h"

#include <algorithm>
#include <string>

#include "platform/host/fonts/font.h"
#include "platform/interface/scripts.h"

namespace host {

namespace {

/// As far as it matters for the order on a line.
enum class Kind {
  kFromLeft,
  kFromRight,
  kArabic,
  kDigit,
  kArabicDigit,
  kPoint,  // stands within numbers: 1,250.50
  kSign,   // stands between them: 0791-555
  kUnit,   // stands beside them: 20%
  kTab,
  kOther
};

bool IsBetween(char16_t unit, char16_t first, char16_t last) { return unit >= first && unit <= last; }

bool IsAnyOf(char16_t unit, std::u16string_view units) { return units.find(unit) != units.npos; }

Kind KindOf(char16_t unit) {
  if (IsBetween(unit, u'0', u'9') || IsBetween(unit, 0x06F0, 0x06F9)) return Kind::kDigit;
  if (IsBetween(unit, 0x0660, 0x0669) || unit == 0x066B || unit == 0x066C) return Kind::kArabicDigit;
  if (unit == u'\t') return Kind::kTab;
  if (IsAnyOf(unit, u",./:\u00A0\u060C")) return Kind::kPoint;
  if (IsAnyOf(unit, u"+-\u2212")) return Kind::kSign;
  if (IsAnyOf(unit, u"#$%\u00A2\u00A3\u00A4\u00A5\u00B0\u00B1\u066A\u20AA\u20AC\u2030")) return Kind::kUnit;
  if (unit == 0x200E) return Kind::kFromLeft;  // the mark that says so
  const bool isHebrew = unit < 0x0600 || IsBetween(unit, 0xFB1D, 0xFB4F);
  if (::IsRightToLeft(unit)) return isHebrew ? Kind::kFromRight : Kind::kArabic;
  const bool isLetter = IsBetween(unit, u'A', u'Z') || IsBetween(unit, u'a', u'z') ||
                        (unit >= 0xC0 && unit != 0xD7 && unit != 0xF7 && !IsBetween(unit, 0x2000, 0x2BFF));
  return isLetter ? Kind::kFromLeft : Kind::kOther;
}

bool IsFromRight(Kind kind) { return kind == Kind::kFromRight || kind == Kind::kArabic; }
bool IsAnyDigit(Kind kind) { return kind == Kind::kDigit || kind == Kind::kArabicDigit; }

/// Of a letter, or of a word: its letters count more than its digits, and these more than its signs.
Kind KindOf(std::u16string_view text) {
  Kind first = Kind::kOther;
  for (size_t i = 0; i < text.size(); ++i) {
    const Kind kind = KindOf(text[i]);
    if (kind == Kind::kFromLeft || IsFromRight(kind)) return kind;
    if (i == 0 || (IsAnyDigit(kind) && !IsAnyDigit(first))) first = kind;
  }
  return first;
}

/// The texts of a line, given from left to right, among which some may run from the right.
class Line {
 public:
  explicit Line(const std::vector<std::u16string_view>& texts) : texts_(texts) {
    for (const std::u16string_view text : texts) kinds_.push_back(KindOf(text));
    goesOn_.assign(kinds_.size(), false);
  }

  std::vector<int> ReadFromRight() {
    std::vector<int> order;
    AppendFromRight(0, Count(), &order);
    return order;
  }

  std::vector<int> ReadFromLeft() {
    std::vector<int> order;
    for (int i = 0; i < Count(); ++i) {
      if (IsFromRight(kinds_[i])) {
        int last = i;
        for (int next = i; next < Count() && kinds_[next] != Kind::kFromLeft && kinds_[next] != Kind::kTab; ++next)
          if (IsFromRight(kinds_[next])) last = next;
        AppendFromRight(i, last + 1, &order);
        i = last;
      } else {
        order.push_back(i);
      }
    }
    return order;
  }

 private:
  int Count() const { return static_cast<int>(kinds_.size()); }

  void AppendFromRight(int first, int end, std::vector<int>* order) {
    JoinNumbers(first, end);
    JoinWords(first, end);
    for (int i = end; i > first;) {
      const int last = i--;
      while (i > first && goesOn_[i - 1]) --i;
      for (int k = i; k < last; ++k) order->push_back(k);
    }
  }

  /// Numbers run from the left in every script. Those with blanks between them are read one after the other.
  void JoinNumbers(int first, int end) {
    bool isArabic = std::ranges::find(kinds_, Kind::kArabic) != kinds_.end();
    for (int i = end; i-- > first;) {
      if (IsFromRight(kinds_[i])) isArabic = kinds_[i] == Kind::kArabic;
      if (!IsAnyDigit(kinds_[i])) continue;
      // Behind Arabic letters only points belong to a number.
      const bool takesSigns = kinds_[i] == Kind::kDigit && !isArabic;
      if (i > first && IsAnyDigit(kinds_[i - 1])) goesOn_[i - 1] = true;
      if (i > first + 1 && kinds_[i - 2] == kinds_[i] &&
          (kinds_[i - 1] == Kind::kPoint || (kinds_[i - 1] == Kind::kSign && takesSigns)))
        goesOn_[i - 2] = goesOn_[i - 1] = true;
      for (int unit = i; takesSigns && unit > first && kinds_[unit - 1] == Kind::kUnit;) goesOn_[--unit] = true;
      for (int unit = i; takesSigns && unit + 1 < end && kinds_[unit + 1] == Kind::kUnit;) goesOn_[unit++] = true;
    }
  }

  /// What runs from the left together with all that stands between.
  void JoinWords(int first, int end) {
    const auto isWord = [&](int i) { return kinds_[i] == Kind::kFromLeft || kinds_[i] == Kind::kDigit; };
    for (int i = first, next; i < end; i = next + 1) {
      int begin = -1, last = -1;
      bool hasLetter = false;
      for (next = i; next < end && !IsFromRight(kinds_[next]) && kinds_[next] != Kind::kTab && !EndsNumber(next);
           ++next) {
        if (!isWord(next)) continue;
        if (begin < 0) begin = next;
        last = next;
        hasLetter = hasLetter || kinds_[next] == Kind::kFromLeft;
      }
      if (!hasLetter) continue;
      TakeBrackets(i, next, &begin, &last);
      std::fill(goesOn_.begin() + begin, goesOn_.begin() + last, true);
    }
  }

  /// The point behind the number of a heading, which is read from the right: the words that follow are no part of it.
  bool EndsNumber(int i) const {
    return kinds_[i] == Kind::kPoint && i > 0 && texts_[i - 1] == u" " && i + 1 < Count() && IsAnyDigit(kinds_[i + 1]);
  }

  /// A bracket at the end of words runs as they do when they hold the other one of the pair.
  void TakeBrackets(int first, int end, int* begin, int* last) const {
    constexpr std::u16string_view kOpening = u"([{";
    constexpr std::u16string_view kClosing = u")]}";
    const auto has = [this](int i, std::u16string_view brackets) {
      return texts_[i].find_first_of(brackets) != brackets.npos;
    };
    int opened = 0;
    int closed = 0;
    for (int i = *begin; i <= *last; ++i) {
      if (has(i, kOpening)) ++opened;
      if (has(i, kClosing)) opened > 0 ? --opened : ++closed;
    }
    for (int i = *last + 1; i < end && opened > 0 && !has(i, kOpening); ++i) {
      if (!has(i, kClosing)) continue;
      *last = i;
      --opened;
    }
    for (int i = *begin; i-- > first && closed > 0 && !has(i, kClosing);) {
      if (!has(i, kOpening)) continue;
      *begin = i;
      --closed;
    }
  }

  const std::vector<std::u16string_view>& texts_;
  std::vector<Kind> kinds_;
  /// Is read together with the next one, from the left.
  std::vector<bool> goesOn_;
};

}  // namespace

bool IsRightToLeft(std::u16string_view text) { return !text.empty() && ::IsRightToLeft(text.front()); }

bool HasLettersFromRight(const TextObject& text) {
  const QPD_Font* font = text.State().font;
  return font && std::ranges::any_of(text.Entries(), [font](const TextEntry& entry) {
           return !entry.IsKerning() && IsRightToLeft(font->Unicode(entry.code));
         });
}

double ShareFromRight(std::u16string_view text) {
  int fromRight = 0;
  int fromLeft = 0;
  for (const char16_t unit : text) {
    const Kind kind = KindOf(unit);
    fromRight += IsFromRight(kind);
    fromLeft += kind == Kind::kFromLeft;
  }
  return fromRight > 0 ? double(fromRight) / (fromRight + fromLeft) : 0;
}

bool RunsFromRight(const std::vector<std::u16string_view>& texts, bool isLikely) {
  constexpr std::u16string_view kStops = u".,:;!?\u2026\u060C\u061B\u061F\u06D4";
  std::u16string line;  // as it stands on the page
  for (const std::u16string_view text : texts) {
    if (IsFromRight(KindOf(text)))
      line.append(text.rbegin(), text.rend());
    else
      line += text;
  }
  const size_t first = line.find_first_not_of(u" \t\u00A0");
  if (first == line.npos) return isLikely;
  const size_t last = line.find_last_not_of(u" \t\u00A0");
  const bool endsLeft = IsAnyOf(line[first], kStops);
  // Behind a digit it may belong to the number of a list item.
  const bool endsRight = IsAnyOf(line[last], kStops) && last > first && !IsAnyDigit(KindOf(line[last - 1]));
  return endsLeft == endsRight ? isLikely : endsLeft;
}

bool IsVowelSign(std::u16string_view text) {
  constexpr std::u16string_view kBetweenLetters = u"\u05BE\u05C0\u05C3\u05C6";
  const char16_t first = text.empty() ? 0 : text.front();
  return (IsBetween(first, 0x0591, 0x05C7) && !IsAnyOf(first, kBetweenLetters)) || IsBetween(first, 0x0610, 0x061A) ||
         IsBetween(first, 0x064B, 0x065F) || first == 0x0670 || IsBetween(first, 0x06D6, 0x06DC) ||
         IsBetween(first, 0x06DF, 0x06E8);
}

std::vector<int> ReadingOrder(const std::vector<std::u16string_view>& texts, bool isFromRight) {
  Line line(texts);
  return isFromRight ? line.ReadFromRight() : line.ReadFromLeft();
}

}  // namespace host
