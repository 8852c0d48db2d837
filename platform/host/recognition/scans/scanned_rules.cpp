#include "platform/host/recognition/scans/scanned_rules.h"

#include <algorithm>

#include "platform/host/recognition/scans/text_rows.h"
#include "platform/host/text_page/letters.h"

namespace host {

namespace {

bool IsBar(const TextPiece& piece) {
  return piece.isScanned && piece.IsRunning() && !piece.text.empty() &&
         piece.text.find_first_not_of(u'|') == piece.text.npos;
}

double MiddleOf(const TextPiece& piece) { return (piece.box.left + piece.box.right) / 2; }

struct Bar {
  TextPiece* piece;
  /// Whether the bar stands away from the words on both sides, as far as there are any, or where the row above or below
  /// has a gap between columns.
  bool isApart;
};

bool HasGapAt(const std::vector<TextPiece>& texts, const std::vector<int>& row, const TextPiece& bar) {
  constexpr double kWidest = 6;  // of the size, on each side: further away may be other text
  const double middle = MiddleOf(bar);
  const auto next = std::ranges::find_if(row, [&](int text) { return texts[text].box.right > middle; });
  if (next == row.begin() || next == row.end()) return false;
  const double before = middle - texts[*(next - 1)].box.right;
  const double behind = texts[*next].box.left - middle;
  return std::min(before, behind) > 0 && before + behind > bar.size && std::max(before, behind) < kWidest * bar.size;
}

/// Returns the bars behind which no sentence goes on.
std::vector<Bar> BarsIn(std::vector<TextPiece>& texts) {
  constexpr double kApart = 0.4;  // of the size
  std::vector<Bar> bars;
  if (std::ranges::none_of(texts, IsBar)) return bars;
  const std::vector<std::vector<int>> rows = TextRows(texts, true);
  for (size_t place = 0; place < rows.size(); ++place) {
    const std::vector<int>& row = rows[place];
    const auto isInGap = [&](const TextPiece& bar) {
      return (place > 0 && HasGapAt(texts, rows[place - 1], bar)) ||
             (place + 1 < rows.size() && HasGapAt(texts, rows[place + 1], bar));
    };
    for (size_t i = 0; i < row.size(); ++i) {
      TextPiece& piece = texts[row[i]];
      const TextPiece* last = i > 0 ? &texts[row[i - 1]] : nullptr;
      const TextPiece* next = i + 1 < row.size() ? &texts[row[i + 1]] : nullptr;
      if (!IsBar(piece) || (next && BeginsSmall(next->text))) continue;
      const double apart = kApart * piece.size;
      const bool isApart = (last || next) && (!last || piece.box.left - last->box.right > apart) &&
                           (!next || next->box.left - piece.box.right > apart);
      bars.push_back({&piece, isApart || (last && next && isInGap(piece))});
    }
  }
  return bars;
}

}  // namespace

void MarkScannedRules(std::vector<TextPiece>* texts) {
  constexpr ptrdiff_t kFewest = 3;  // below each other
  std::vector<Bar> bars = BarsIn(*texts);
  std::ranges::stable_sort(bars, {}, [](const Bar& bar) { return MiddleOf(*bar.piece); });
  const auto isRule = [&bars](const Bar& bar) {
    const double middle = MiddleOf(*bar.piece);
    const double near = bar.piece->size / 2;
    const auto place = [](const Bar& other) { return MiddleOf(*other.piece); };
    return bar.isApart || std::ranges::upper_bound(bars, middle + near, {}, place) -
                                  std::ranges::lower_bound(bars, middle - near, {}, place) >=
                              kFewest;
  };
  // If some bars are rules, the others are, too.
  if (std::ranges::any_of(bars, isRule))
    for (const Bar& bar : bars) bar.piece->isUnread = true;
}

}  // namespace host
