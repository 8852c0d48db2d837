#include "platform/host/recognition/lines/formula_lines.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <string_view>
#include <utility>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/lines/line_traits.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

/// Whether the sign is a part of a bracket that is higher than any letter.
bool IsPartOfBracket(char16_t unit) { return (unit >= 0x239B && unit <= 0x23AE) || (unit >= 0xF8E5 && unit <= 0xF8FE); }

/// Whether the text has a sign that no sentence needs, or a letter that is made for formulas.
bool HasFormulaSign(std::u16string_view text) {
  constexpr std::u16string_view kSigns = u"±≠≈≡≤≥≪≫∼≃≅∝∈⊂⊆→⇒⇔↦∑∏∫∬∭∮√∂∇∞×−′\xD835";  // the lowest first
  constexpr char16_t kEqualInSymbolFont = 0xF03D;
  const auto isSign = [&](char16_t unit) {
    return unit == u'=' || unit == kEqualInSymbolFont ||
           (unit >= kSigns.front() && (kSigns.find(unit) != kSigns.npos || IsPartOfBracket(unit)));
  };
  return text == u"<" || text == u">" || std::ranges::any_of(text, isSign);
}

bool HasFormulaSign(const PagePieces& page, const LayoutLine& line) {
  return std::ranges::any_of(line.pieces, [&](int index) { return HasFormulaSign(page.texts[index].text); });
}

/// Whether the text consists of brackets and the like, which may be as high as the formula.
bool IsTallSign(std::u16string_view text) {
  constexpr std::u16string_view kSigns = u" ()[]{}|‖⟨⟩⌈⌉⌊⌋∑∏∐∫∬∭∮√⋂⋃⋀⋁⨁⨂";
  const auto isTall = [&](char16_t unit) {
    return IsPartOfBracket(unit) || IsVariationSelector(unit) || kSigns.find(unit) != kSigns.npos;
  };
  return !text.empty() && std::ranges::all_of(text, isTall);
}

/// Whether the text has a sign with smaller ones above and below it, as a sum has, or beside it, as a root has.
bool HasLimits(std::u16string_view text) { return text.find_first_of(u"∑∏∐∫∬∭∮√⋂⋃⋀⋁⨁⨂") != text.npos; }

/// Whether the line has a longer word than "max".
bool HasWord(const PagePieces& page, const LayoutLine& line) {
  constexpr std::ptrdiff_t kShortest = 4;
  return std::ranges::any_of(line.pieces, [&](int index) {
    return std::ranges::count_if(page.texts[index].text, IsLetterOfWord) >= kShortest;
  });
}

/// Whether the text begins with the name of a function, such as "sin(". This belongs to the formula.
bool NamesFunction(std::u16string_view text) {
  constexpr std::u16string_view kNames[] = {u"sin", u"cos", u"tan", u"cot", u"sec", u"csc", u"log", u"exp", u"max",
                                            u"min", u"sup", u"inf", u"lim", u"det", u"dim", u"deg", u"gcd", u"arg"};
  return std::ranges::any_of(kNames, [text](std::u16string_view name) { return text.starts_with(name); });
}

/// Whether the words of the line make a sentence. A formula has a few beside its signs, such as "otherwise", and
/// letters of several sizes.
bool IsProse(const PagePieces& page, const LayoutLine& line) {
  constexpr std::ptrdiff_t kShortest = 3;
  constexpr std::ptrdiff_t kLong = 5;
  constexpr int kMostInFormula = 2;
  std::ptrdiff_t letters = 0;
  std::ptrdiff_t inWords = 0;
  int words = 0;
  bool isOfWords = true;
  for (const int index : line.pieces) {
    const std::u16string& text = page.texts[index].text;
    const std::ptrdiff_t count = std::ranges::count_if(text, IsLetterOfWord);
    letters += count;
    isOfWords &= count >= kLong;
    if (count < kShortest || (count == kShortest && NamesFunction(text))) continue;
    inWords += count;
    ++words;
  }
  return isOfWords || words > kMostInFormula || (words == kMostInFormula && 2 * inWords > letters);
}

class FormulaFinder {
 public:
  FormulaFinder(const PagePieces& page, const std::vector<LayoutLine>& lines)
      : page_(page), lines_(lines), leaders_(lines.size()), parts_(lines.size(), 1) {
    std::iota(leaders_.begin(), leaders_.end(), 0);
    for (const LayoutLine& line : lines) {
      boxes_.push_back(line.box);
      hasSign_.push_back(HasFormulaSign(page, line));
    }
  }

  /// Returns for each line the index of the first one of its formula; its own index when it is in none.
  std::vector<size_t> Find() {
    constexpr size_t kNear = 30;  // in the order of painting
    std::vector<bool> canBePart(lines_.size());
    for (size_t i = 0; i < lines_.size(); ++i) canBePart[i] = !lines_[i].look.isFixed && !IsProse(page_, lines_[i]);
    const auto joinIf = [&](auto areOfOneFormula) {
      for (size_t i = 0; i < lines_.size(); ++i)
        for (size_t k = i + 1; canBePart[i] && k < std::min(i + kNear, lines_.size()); ++k)
          if (canBePart[k] && LeaderOf(i) != LeaderOf(k) && areOfOneFormula(i, k)) Join(LeaderOf(i), LeaderOf(k));
    };
    joinIf([this](size_t i, size_t k) { return AreOfOneFormula(lines_[i], lines_[k]); });
    DropOthers();
    JoinWords(kNear);
    joinIf([this](size_t i, size_t k) { return GoesOnInRow(i, k); });
    for (size_t i = 0; i < lines_.size(); ++i)
      for (size_t k = i + 1; canBePart[i] && k < std::min(i + kNear, lines_.size()); ++k)
        if (IsNumberOf(i, k)) JoinUpTo(k, LeaderOf(i));
    for (size_t i = 0; i < lines_.size(); ++i) leaders_[i] = LeaderOf(i);
    return std::move(leaders_);
  }

 private:
  size_t LeaderOf(size_t line) const {
    while (leaders_[line] != line) line = leaders_[line];
    return line;
  }

  void Join(size_t one, size_t next) {
    const auto [leader, other] = std::minmax(one, next);
    leaders_[other] = leader;
    boxes_[leader] = Union(boxes_[leader], boxes_[other]);
    parts_[leader] += parts_[other];
    hasSign_[leader] = hasSign_[leader] || hasSign_[other];
  }

  /// Takes apart what is no formula. Parts without any sign of one are other texts, such as the numbers of a chart. A
  /// drawing has more parts than a formula.
  void DropOthers() {
    constexpr size_t kMost = 100;
    for (size_t i = 0; i < lines_.size(); ++i) leaders_[i] = LeaderOf(i);
    for (size_t i = 0; i < lines_.size(); ++i)
      if (!hasSign_[leaders_[i]] || parts_[leaders_[i]] > kMost) leaders_[i] = i;
  }

  /// Joins words to a formula when they are painted amid its parts and stand among them, such as "if the sum is even".
  void JoinWords(size_t near) {
    for (size_t i = 1; i < lines_.size(); ++i) {
      const size_t leader = LeaderOf(i - 1);
      const FloatRect& formula = boxes_[leader];
      const FloatRect& box = lines_[i].box;
      const float middle = (box.bottom + box.top) / 2;
      const bool isAmid =
          box.left > formula.left && box.left < formula.right && middle > formula.bottom && middle < formula.top;
      if (parts_[leader] == 1 || LeaderOf(i) != i || !isAmid) continue;
      for (size_t k = i + 1; k < std::min(i + near, lines_.size()); ++k)
        if (LeaderOf(k) == leader) {
          Join(leader, i);
          break;
        }
    }
  }

  /// Whether both lines are parts of one formula. No lines of text stand as close to each other as these, unless they
  /// are in two columns.
  bool AreOfOneFormula(const LayoutLine& a, const LayoutLine& b) const {
    constexpr double kGap = 1;  // of the size
    const double em = std::max(a.look.size, b.look.size);
    const double gap = std::max(a.box.left - b.box.right, b.box.left - a.box.right);
    return gap < kGap * em && (StandBeside(a, b) || HasBarBetween(a.box, b.box) || HaveOneBracket(a, b));
  }

  /// Whether both lines have a part of the same bracket. Beside several rows, a bracket is made of parts above each
  /// other.
  bool HaveOneBracket(const LayoutLine& a, const LayoutLine& b) const {
    constexpr double kFarthest = 3;  // of the size
    constexpr float kFlush = 0.5;
    if (std::abs(a.baseline - b.baseline) > kFarthest * a.look.size) return false;
    const auto isPart = [&](int index) { return std::ranges::any_of(page_.texts[index].text, IsPartOfBracket); };
    return std::ranges::any_of(a.pieces, [&](int upper) {
      return isPart(upper) && std::ranges::any_of(b.pieces, [&](int lower) {
               return isPart(lower) && std::abs(page_.texts[upper].box.left - page_.texts[lower].box.left) < kFlush;
             });
    });
  }

  bool StandBeside(const LayoutLine& a, const LayoutLine& b) const {
    constexpr double kOneRow = 0.3;     // of the size
    constexpr double kNextLine = 0.85;  // of the size
    const bool isSign = IsTallSign(a.text);
    if (isSign != IsTallSign(b.text)) return isSign ? StandsBesideSign(a, b) : StandsBesideSign(b, a);
    const double step = std::abs(a.baseline - b.baseline) / std::max(a.look.size, b.look.size);
    const bool isNextRow = step > kOneRow && 2 * CommonWidth(a, b) > std::min(a.Width(), b.Width()) &&
                           (HasWord(page_, a) || HasWord(page_, b));
    return step < kNextLine && !isNextRow;
  }

  /// Whether the other line stands beside a tall sign, or is one of its limits. Many fonts hang tall signs from the
  /// top: what stands beside their middle seems to be lower, as do their limits.
  static bool StandsBesideSign(const LayoutLine& sign, const LayoutLine& other) {
    // All these are in sizes of the letters.
    constexpr double kAbove = 0.5;
    constexpr double kBeside = 1.9;
    constexpr double kBesideRows = 2.5;
    constexpr double kBelow = 2.3;
    constexpr double kLimit = 0.88;
    constexpr double kOverlap = 0.1;
    constexpr double kTouch = 0.1;
    const double em = sign.look.size;
    const double step = (sign.baseline - other.baseline) / std::max(em, other.look.size);
    if (step < -kAbove) return false;
    if (CommonWidth(sign, other) > kOverlap * em)
      return HasLimits(sign.text) && other.look.size < kLimit * em && step < kBelow;
    const bool beginsAtSign = std::abs(other.box.left - sign.box.right) < kTouch * em;
    return step < (beginsAtSign ? kBesideRows : kBeside);
  }

  static double CommonWidth(const LayoutLine& a, const LayoutLine& b) {
    return std::min(a.box.right, b.box.right) - std::max(a.box.left, b.box.left);
  }

  /// Whether the next line stands beside the formula as a whole.
  bool GoesOnInRow(size_t line, size_t next) const {
    constexpr double kGap = 1;  // of the size
    const size_t leader = LeaderOf(line);
    const LayoutLine& other = lines_[next];
    const FloatRect& box = boxes_[leader];
    const float middle = (other.box.bottom + other.box.top) / 2;
    const float gap = std::max(box.left - other.box.right, other.box.left - box.right);
    const bool isNextRow = gap < 0 && (parts_[leader] == 1 || 2 * other.Width() > box.right - box.left);
    return hasSign_[leader] && middle > box.bottom && middle < box.top && gap < kGap * other.look.size && !isNextRow;
  }

  /// Whether the next line is the number at the end of the formula's row: "(8a)".
  bool IsNumberOf(size_t line, size_t next) const {
    constexpr double kOneBaseline = 0.1;  // of the size
    constexpr size_t kLongest = 8;
    const size_t leader = LeaderOf(line);
    const LayoutLine& other = lines_[next];
    return hasSign_[leader] && other.text.size() > 2 && other.text.size() < kLongest && other.text.front() == u'(' &&
           other.text.back() == u')' && other.text.find(u' ') == other.text.npos &&
           other.text.find_first_of(u"0123456789") != other.text.npos && boxes_[leader].right < other.box.left &&
           std::abs(lines_[line].baseline - other.baseline) < kOneBaseline * other.look.size;
  }

  /// Joins all lines from the first part of a formula to its number, in the order of painting. They belong to it,
  /// however far apart they stand.
  void JoinUpTo(size_t number, size_t first) {
    constexpr double kFarthest = 3;  // of the size, up and down
    const LayoutLine& last = lines_[number];
    const auto isInRow = [&](const LayoutLine& line) {
      return line.box.right < last.box.left && std::abs(line.baseline - last.baseline) < kFarthest * last.look.size;
    };
    if (!std::all_of(lines_.begin() + first, lines_.begin() + number, isInRow)) return;
    for (size_t i = first + 1; i <= number; ++i)
      if (LeaderOf(i) != LeaderOf(first)) Join(LeaderOf(first), LeaderOf(i));
  }

  /// Whether a bar is drawn between both places, as in a fraction.
  bool HasBarBetween(const FloatRect& a, const FloatRect& b) const {
    const FloatRect& upper = a.top > b.top ? a : b;
    const FloatRect& lower = a.top > b.top ? b : a;
    const float size = upper.top - upper.bottom;
    if (upper.bottom - lower.top > size / 2 || lower.bottom > upper.bottom) return false;
    const float left = std::max(a.left, b.left);
    const float right = std::min(a.right, b.right);
    const float widest = std::max(a.right - a.left, b.right - b.left);
    return std::ranges::any_of(page_.rules, [&](const Rule& rule) {
      return rule.isHorizontal && rule.position < upper.bottom + size / 4 && rule.position > lower.top - size / 4 &&
             rule.from < left + 1 && rule.to > right - 1 && rule.to - rule.from < widest + size;
    });
  }

  const PagePieces& page_;
  const std::vector<LayoutLine>& lines_;
  std::vector<size_t> leaders_;
  // These are known of each formula, by the index of its first line.
  std::vector<FloatRect> boxes_;
  std::vector<size_t> parts_;
  std::vector<bool> hasSign_;
};

}  // namespace

void JoinFormulas(const PagePieces& page, const LineTraits& traits, std::vector<LayoutLine>* lines) {
  const std::vector<size_t> leaders = FormulaFinder(page, *lines).Find();
  for (size_t i = 0; i < leaders.size(); ++i) {
    if (leaders[i] == i) continue;
    LayoutLine& formula = (*lines)[leaders[i]];
    LayoutLine& part = (*lines)[i];
    formula.isFormula = true;
    formula.pieces.insert(formula.pieces.end(), part.pieces.begin(), part.pieces.end());
    formula.box = Union(formula.box, part.box);
    part.pieces.clear();
  }
  for (LayoutLine& line : *lines) {
    if (!line.isFormula) continue;
    // Programs paint the parts of a formula in the order of reading, although these stand above and below each other.
    std::ranges::sort(line.pieces);
    traits.Read(&line);
    line.label = {};
  }
  std::erase_if(*lines, [](const LayoutLine& line) { return line.pieces.empty(); });
}

}  // namespace host
