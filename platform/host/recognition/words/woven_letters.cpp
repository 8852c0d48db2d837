#include "platform/host/recognition/words/woven_letters.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <span>
#include <utility>
#include <vector>

#include "platform/host/text_page/letters.h"
#include "platform/host/text_page/reading_direction.h"

namespace host {

namespace {

// Both are parts of the letter size.
constexpr double kOneBaseline = 0.1;
constexpr double kOverlap = 0.1;

/// Returns the box of the piece, turned so that its line runs from left to right.
FloatRect Along(const TextPiece& piece) { return TurnBack(piece.turn).Box(piece.box); }

bool GoesOn(const TextPiece& piece, const TextPiece& next) {
  return next.turn == piece.turn && std::abs(next.baseline - piece.baseline) < kOneBaseline * piece.size;
}

bool StepsBack(const TextPiece& piece, const TextPiece& next) { return Along(next).left < Along(piece).left; }

/// Whether a later piece fills a gap between two pieces that were painted before it. `order` has the pieces from left
/// to right. Where letters lie over others, the order of painting tells which belong together, and nothing is woven.
bool AreWoven(std::span<const TextPiece> pieces, std::span<const int> order) {
  const auto gapBefore = [&](size_t i) {
    return (Along(pieces[order[i]]).left - Along(pieces[order[i - 1]]).right) / pieces[order[i]].size;
  };
  for (size_t i = 1; i < order.size(); ++i)
    if (gapBefore(i) < -kOverlap) return false;
  for (size_t first = 0, end; first < order.size(); first = end) {
    for (end = first + 1; end < order.size() && order[end] == order[end - 1] + 1;) ++end;
    const bool fillsGap =
        first > 0 && end < order.size() && order[first - 1] < order[first] && order[end] < order[first];
    if (!fillsGap) continue;
    // Letters of formulas are painted late, too, but stand between signs and numbers.
    const double wordGap = pieces[order[first]].wordGap;
    const std::u16string& before = pieces[order[first - 1]].text;
    const std::u16string& behind = pieces[order[end]].text;
    if ((gapBefore(first) < wordGap && !before.empty() && IsLetter(before.back())) ||
        (gapBefore(end) < wordGap && !behind.empty() && IsLetter(behind.front())))
      return true;
  }
  return false;
}

/// Returns the last piece of the line that ends in front of `start`, from `piece` on.
int LastBefore(const std::vector<TextPiece>& texts, int piece, double start) {
  int last = piece;
  for (int next = piece + 1; next < std::ssize(texts) && GoesOn(texts[piece], texts[next]); ++next)
    if (Along(texts[next]).right < start + kOverlap * texts[next].size) last = next;
  return last;
}

/// Moves the blanks of woven lines behind the pieces where they stand.
void PlaceBlanks(PagePieces* page, const std::vector<bool>& isWoven) {
  std::vector<TextPiece>& texts = page->texts;
  for (BlankText& blank : page->blanks) {
    if (!isWoven[blank.behind]) continue;
    const int last =
        LastBefore(texts, blank.behind, TurnBack(texts[blank.behind].turn).X(blank.start.x, blank.start.y));
    texts[std::exchange(blank.behind, last)].hasBlankBehind = false;
    texts[last].hasBlankBehind = true;
  }
  for (int i = 0; i < std::ssize(texts); ++i) {
    TextPiece& piece = texts[i];
    if (!isWoven[i] || piece.blanksBehind == 0) continue;
    const int last = LastBefore(texts, i, Along(piece).right + piece.gapToBlank);
    if (last == i) continue;
    piece.count -= piece.blanksBehind;
    page->blanks.push_back({piece.object, piece.first + piece.count, std::exchange(piece.blanksBehind, 0), last});
    piece.hasBlankBehind = piece.isBlankAdded = false;
    texts[last].hasBlankBehind = true;
  }
  std::ranges::stable_sort(page->blanks, {}, &BlankText::behind);
}

/// Returns the pieces of the line from left to right if letters are woven into it; otherwise nothing.
std::vector<int> OrderOf(std::span<const TextPiece> line) {
  const auto runsFromRight = [](const TextPiece& piece) { return IsRightToLeft(piece.text); };
  if (std::ranges::adjacent_find(line, StepsBack) == line.end() || std::ranges::any_of(line, runsFromRight)) return {};
  std::vector<int> order(line.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&line](int piece) { return Along(line[piece]).left; });
  return AreWoven(line, order) ? order : std::vector<int>();
}

}  // namespace

void WeaveLetters(PagePieces* page) {
  const std::vector<TextPiece>& texts = page->texts;
  std::vector<int> order(texts.size());
  std::iota(order.begin(), order.end(), 0);
  std::vector<bool> isWoven(texts.size());
  for (size_t first = 0, end; first < texts.size(); first = end) {
    for (end = first + 1; end < texts.size() && GoesOn(texts[end - 1], texts[end]);) ++end;
    const std::vector<int> line = OrderOf({texts.begin() + first, texts.begin() + end});
    for (size_t i = 0; i < line.size(); ++i) order[first + i] = static_cast<int>(first) + line[i];
    std::fill_n(isWoven.begin() + first, line.size(), true);
  }
  if (std::ranges::find(isWoven, true) == isWoven.end()) return;
  page->Arrange(order);
  PlaceBlanks(page, isWoven);
}

}  // namespace host
