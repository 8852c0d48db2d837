#include "platform/host/recognition/words/question_points.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <string_view>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/words/joined_words.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

// Both are parts of the letter size.
constexpr double kWidestSpace = 0.5;
constexpr double kOneLine = 0.3;

struct Points {
  /// What stands around the number: "(", "[" or "/", and the first letter of the unit, so that "1 mark" and "2 marks"
  /// are alike. One of the two may be 0.
  char16_t sign = 0;
  char16_t unit = 0;
  int value = 0;

  bool IsLike(const Points& other) const { return sign == other.sign && unit == other.unit; }
};

std::optional<Points> PointsOf(const std::u16string& words) {
  std::u16string solid = words;
  std::erase(solid, u' ');
  std::u16string_view text = solid;
  constexpr std::u16string_view kOpens = u"([/";
  constexpr std::u16string_view kCloses = u")]";
  constexpr size_t kMostDigits = 3;
  constexpr size_t kLongestUnit = 8;
  Points points;
  // The line in front of "/5" is room for the points that were reached.
  text.remove_prefix(std::min(text.find_first_not_of(u'_'), text.size()));
  if (!text.empty() && kOpens.find(text.front()) != kOpens.npos) {
    points.sign = text.front();
    text.remove_prefix(1);
    const bool isClosed = !text.empty() && kCloses.find(text.back()) != kCloses.npos;
    if (isClosed == (points.sign == u'/')) return {};
    if (isClosed) text.remove_suffix(1);
  }
  size_t digits = 0;
  for (; digits < std::min(text.size(), kMostDigits + 1) && IsDigit(text[digits]); ++digits)
    points.value = 10 * points.value + DigitOf(text[digits]);
  std::u16string_view unit = text.substr(digits);
  if (unit.ends_with(u'.')) unit.remove_suffix(1);
  if (digits == 0 || digits > kMostDigits || unit.size() > kLongestUnit || !std::ranges::all_of(unit, IsLetter))
    return {};
  if (!unit.empty()) points.unit = unit.front();
  if (points.sign == 0 && points.unit == 0) return {};
  return points;
}

/// Words at the end of a line, away from the others.
struct LineEnd {
  /// The index of the words.
  size_t words = 0;
  std::optional<Points> points;
  bool isBehindSentence = false;
  /// Whether the words stand right behind the text before them, because the line had no more room.
  bool isClose = false;
};

class PointFinder {
 public:
  explicit PointFinder(PagePieces* page) : page_(*page), words_(JoinWords(page->texts, kWidestSpace, kOneLine)) {}

  void Mark() {
    const auto arePoints = [](const JoinedWords& words) { return PointsOf(words.text).has_value(); };
    if (std::ranges::none_of(words_, arePoints)) return;
    ReadLineEnds();
    for (const auto* places : {&byRight_, &byLeft_})
      for (const auto& [place, ends] : *places)
        if (const std::optional<Points> points = CommonPoints(ends))
          for (const LineEnd& end : ends)
            if (end.points && end.points->IsLike(*points) && !BeginsInColumn(words_[end.words]))
              MarkTexts(words_[end.words]);
  }

 private:
  void ReadLineEnds() {
    constexpr double kNarrowest = 1.1;  // of the size: justified text has blanks as wide
    std::vector<size_t> order;
    for (size_t i = 0; i < words_.size(); ++i)
      if (words_[i].first->IsRunning()) order.push_back(i);
    const auto baseline = [this](size_t words) { return words_[words].first->baseline; };
    std::ranges::stable_sort(order, std::greater(), baseline);
    for (auto first = order.begin(), end = first; first != order.end(); first = end) {
      const double size = words_[*first].first->size;
      while (end != order.end() && baseline(*first) - baseline(*end) < kOneLine * size) ++end;
      std::ranges::sort(first, end, {}, [this](size_t words) { return words_[words].box.left; });
      for (auto next = first + 1; next < end; ++next) {
        const JoinedWords& before = words_[next[-1]];
        const JoinedWords& words = words_[*next];
        const double gap = words.box.left - before.box.right;
        const bool isClose = gap < kNarrowest * size;
        const LineEnd lineEnd = {*next, PointsOf(words.text), EndsSentence(before), isClose};
        const bool goesOn = next + 1 < end && words_[next[1]].box.left - words.box.right < kNarrowest * size;
        if (gap < -1 || (isClose && !lineEnd.points) || goesOn || IsRuledOff(before, words)) continue;
        byRight_[std::lround(words.box.right)].push_back(lineEnd);
        byLeft_[std::lround(words.box.left)].push_back(lineEnd);
      }
    }
  }

  /// Whether the words begin in another column of text, like "3 eggs." at the end of a paragraph there. More texts that
  /// are no points begin at the same place then.
  bool BeginsInColumn(const JoinedWords& words) const {
    int others = 0;
    for (const JoinedWords& other : words_)
      if (other.first->IsRunning() && std::lround(other.box.left) == std::lround(words.box.left))
        others += PointsOf(other.text) ? -1 : 1;
    return others > 0;
  }

  bool IsRuledOff(const JoinedWords& before, const JoinedWords& words) const {
    const double middle = words.first->Middle();
    return std::ranges::any_of(page_.rules, [&](const Rule& rule) {
      return !rule.isHorizontal && rule.from < middle && rule.to > middle && rule.position > before.box.right - 1 &&
             rule.position < words.box.left + 1;
    });
  }

  /// Whether the words end a sentence. Points such as the "1 Sam." of a list of abbreviations don't.
  static bool EndsSentence(const JoinedWords& words) {
    if (words.text.size() < 2) return false;
    const char16_t end = words.text.back();
    return (host::EndsSentence(end) || end == u'…') && HasLetter(words.text) && !PointsOf(words.text);
  }

  /// Returns what most of these line ends say, if they are points that stand beside sentences. Entries of a table stand
  /// beside names instead.
  static std::optional<Points> CommonPoints(const std::vector<LineEnd>& ends) {
    constexpr double kMost = 0.7;
    const auto first = std::ranges::find_if(ends, [](const LineEnd& end) { return end.points.has_value(); });
    if (first == ends.end()) return {};
    std::vector<const LineEnd*> alike;
    for (const LineEnd& end : ends)
      if (end.points && end.points->IsLike(*first->points)) alike.push_back(&end);
    const auto isInQuestion = [](const LineEnd* end) { return end->isBehindSentence || end->isClose; };
    const auto sentences = std::ranges::count_if(alike, &LineEnd::isBehindSentence);
    if (alike.size() < kMost * ends.size() || 2 * std::ranges::count_if(alike, isInQuestion) < std::ssize(alike) ||
        4 * sentences < std::ssize(alike))
      return {};
    return AreCounted(alike) ? std::nullopt : first->points;
  }

  /// Whether these are numbers of formulas: "(3)" alone, or "(3)" above "(4)".
  static bool AreCounted(const std::vector<const LineEnd*>& ends) {
    const Points& first = *ends.front()->points;
    return first.sign == u'(' && first.unit == 0 &&
           std::ranges::adjacent_find(ends, [](const LineEnd* above, const LineEnd* end) {
             return end->points->value != above->points->value + 1;
           }) == ends.end();
  }

  void MarkTexts(const JoinedWords& words) {
    const auto first = page_.texts.begin() + (words.first - page_.texts.data());
    for (auto text = first; text != page_.texts.end() && HoldsCenter(words.box, text->box); ++text)
      text->isPoints = true;
  }

  PagePieces& page_;
  const std::vector<JoinedWords> words_;
  /// The line ends by the places where they end and begin.
  std::map<long, std::vector<LineEnd>> byRight_;
  std::map<long, std::vector<LineEnd>> byLeft_;
};

}  // namespace

void MarkQuestionPoints(PagePieces* page) { PointFinder(page).Mark(); }

}  // namespace host
