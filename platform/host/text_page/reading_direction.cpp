#include "platform/host/text_page/reading_direction.h"

#include <algorithm>
#include <string>

#include "platform/host/fonts/font.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

using Kind = OrderKind;

bool IsAnyDigit(Kind kind) { return kind == Kind::kDigit || kind == Kind::kArabicDigit; }

/// Returns the kind of a letter or of a word. In a word, letters count more than digits, and these more than signs.
Kind KindOf(std::u16string_view text) {
  Kind first = Kind::kOther;
  for (size_t i = 0; i < text.size(); ++i) {
    const Kind kind = OrderKindOf(text[i]);
    if (kind == Kind::kFromLeft || IsLetterFromRight(kind)) return kind;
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
      if (IsLetterFromRight(kinds_[i])) {
        int last = i;
        for (int next = i; next < Count() && kinds_[next] != Kind::kFromLeft && kinds_[next] != Kind::kTab; ++next)
          if (IsLetterFromRight(kinds_[next])) last = next;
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

  /// Joins the digits and signs of numbers, which run from the left in every script. Numbers with blanks between them
  /// are read one after the other.
  void JoinNumbers(int first, int end) {
    bool isArabic = std::ranges::find(kinds_, Kind::kArabic) != kinds_.end();
    for (int i = end; i-- > first;) {
      if (IsLetterFromRight(kinds_[i])) isArabic = kinds_[i] == Kind::kArabic;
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

  /// Joins words that run from the left, together with all that stands between them.
  void JoinWords(int first, int end) {
    const auto isWord = [&](int i) { return kinds_[i] == Kind::kFromLeft || kinds_[i] == Kind::kDigit; };
    for (int i = first, next; i < end; i = next + 1) {
      int begin = -1, last = -1;
      bool hasLetter = false;
      for (next = i; next < end && !IsLetterFromRight(kinds_[next]) && kinds_[next] != Kind::kTab && !EndsNumber(next);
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

  /// True for the point behind the number of a heading that is read from the right: the words that follow are no part
  /// of it.
  bool EndsNumber(int i) const {
    return kinds_[i] == Kind::kPoint && i > 0 && texts_[i - 1] == u" " && i + 1 < Count() && IsAnyDigit(kinds_[i + 1]);
  }

  /// Takes a bracket at the end of words along when they hold the other one of the pair.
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
  /// Tells for each text whether it is read together with the next one, from the left.
  std::vector<bool> goesOn_;
};

}  // namespace

bool IsRightToLeft(std::u16string_view text) { return !text.empty() && IsFromRight(text.front()); }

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
    const Kind kind = OrderKindOf(unit);
    fromRight += IsLetterFromRight(kind);
    fromLeft += kind == Kind::kFromLeft;
  }
  return fromRight > 0 ? double(fromRight) / (fromRight + fromLeft) : 0;
}

bool RunsFromRight(const std::vector<std::u16string_view>& texts, bool isLikely) {
  std::u16string line;  // as it stands on the page
  for (const std::u16string_view text : texts) {
    if (IsLetterFromRight(KindOf(text)))
      line.append(text.rbegin(), text.rend());
    else
      line += text;
  }
  const size_t first = line.find_first_not_of(u" \t\u00A0");
  if (first == line.npos) return isLikely;
  const size_t last = line.find_last_not_of(u" \t\u00A0");
  const bool endsLeft = IsStop(line[first]);
  // A stop behind a digit does not tell, since it may belong to the number of a list item.
  const bool endsRight = IsStop(line[last]) && last > first && !IsAnyDigit(OrderKindOf(line[last - 1]));
  return endsLeft == endsRight ? isLikely : endsLeft;
}

bool IsVowelSign(std::u16string_view text) { return IsRightToLeft(text) && IsMark(text.front()); }

std::vector<int> ReadingOrder(const std::vector<std::u16string_view>& texts, bool isFromRight) {
  Line line(texts);
  return isFromRight ? line.ReadFromRight() : line.ReadFromLeft();
}

}  // namespace host
