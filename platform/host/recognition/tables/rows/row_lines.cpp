#include "platform/host/recognition/tables/rows/row_lines.h"

#include <algorithm>
#include <ranges>

#include "platform/host/recognition/tables/chunks/painted_rows.h"

namespace host {

bool AreNumbers(const TextChunk& upper, const TextChunk& lower) {
  const auto isOne = [](const TextChunk& chunk) { return chunk.IsNumber() || chunk.letters + chunk.digits == 0; };
  return isOne(upper) && isOne(lower);
}

/// Takes the second widest entry of a column as its width, where that is wider than the column itself: what two entries
/// fill, another one could have filled, too.
RowLines::RowLines(const PlacedLines& table, int headLines)
    : table_(table),
      headLines_(headLines),
      isLater_(FindLinesPaintedLater(table.Area().lines)),
      isNumbered_(FindNumberedLines()) {
  std::vector<double> widest(table_.Columns());
  for (int i = 0; i < table_.Columns(); ++i) widths_.push_back(table_.Column(i).right - table_.Column(i).left);
  for (const std::vector<Placed>& row : table_.Chunks())
    for (const auto& [chunk, column, last] : row) {
      if (column != last) continue;
      widths_[column] = std::max(widths_[column], std::min(widest[column], chunk->Width()));
      widest[column] = std::max(widest[column], chunk->Width());
    }
}

bool RowLines::IsWrappedIn(int column, const TextChunk& above, const TextChunk& below, double size) const {
  return host::IsWrapped(above, below, widths_[column], size);
}

bool RowLines::IsWrapped(int line) const {
  return line > 0 && std::ranges::all_of(table_.Chunks(line), [&](const Placed& lower) {
           return std::ranges::all_of(table_.Chunks(line - 1), [&](const Placed& upper) {
             return upper.first != lower.first || upper.last != lower.last ||
                    table_.IsWrapped(*upper.chunk, *lower.chunk, lower.first, table_.Line(line).size);
           });
         });
}

bool RowLines::TellsByCapitals(int column) const {
  for (int i = headLines_; i < table_.Lines(); ++i)
    for (const Placed& placed : table_.Chunks(i))
      if (placed.first == column && placed.chunk->startsWithCapital) return true;
  return false;
}

bool RowLines::IsWholeRow(int line) const {
  const std::vector<Placed>& row = table_.Chunks(line);
  return static_cast<int>(row.size()) == table_.Columns() && std::ranges::none_of(row, [this](const Placed& placed) {
           return placed.chunk->startsSmall && TellsByCapitals(placed.first);
         });
}

bool RowLines::IsPaintedLater(int line) const {
  const auto isFull = [this](int number) {
    return std::ssize(table_.Chunks(number)) == table_.Columns() &&
           std::ranges::all_of(table_.Chunks(number), [](const Placed& placed) { return placed.first == placed.last; });
  };
  return isLater_[line] && isFull(line) && isFull(line - 1);
}

bool RowLines::IsWithinText(int line) const {
  if (!IsPaintedLater(line)) return false;
  bool goesOn = false;
  for (int i = 0; i < table_.Columns(); ++i) {
    const TextChunk& upper = *table_.Chunks(line - 1)[i].chunk;
    const TextChunk& lower = *table_.Chunks(line)[i].chunk;
    if (AreNumbers(upper, lower) || AreSame(upper, lower)) return false;
    goesOn |=
        TellsByCapitals(i) && upper.GoesOnIn(lower) && (i == 0 || IsWrappedIn(i, upper, lower, table_.Line(line).size));
  }
  return goesOn;
}

bool RowLines::IsPaintedAsRow(int line) const {
  if (!IsPaintedLater(line)) return false;
  for (int i = 0; i < table_.Columns(); ++i) {
    const TextChunk& lower = *table_.Chunks(line)[i].chunk;
    if (!lower.startsSmall || !TellsByCapitals(i) ||
        !IsWrappedIn(i, *table_.Chunks(line - 1)[i].chunk, lower, table_.Line(line).size))
      return true;
  }
  return false;
}

bool RowLines::HasNextEntry(int line) const {
  const Placed& name = table_.Chunks(line).front();
  if (name.first > 0 || name.chunk->IsNumber() || (name.chunk->startsSmall && TellsByCapitals(0))) return false;
  if (IsWholeRow(line - 1) && IsWholeRow(line) &&
      !IsWrappedIn(0, *table_.Chunks(line - 1).front().chunk, *name.chunk, table_.Line(line).size))
    return true;
  return std::ranges::any_of(table_.Chunks(line), [&](const Placed& lower) {
    return lower.chunk->IsNumber() && std::ranges::any_of(table_.Chunks(line - 1), [&lower](const Placed& upper) {
             return upper.first == lower.first && upper.last == lower.last && upper.chunk->IsNumber();
           });
  });
}

std::vector<bool> RowLines::FindNumberedLines() const {
  constexpr int kFewest = 3;
  std::vector<bool> numbered(table_.Lines());
  int count = 0;
  const LineLabel* last = nullptr;
  for (int i = headLines_; i < table_.Lines(); ++i) {
    const Placed& name = table_.Chunks(i).front();
    if (name.first > 0 || !name.chunk->wording.label.IsNumbering()) continue;
    if (last && !last->IsFollowedBy(name.chunk->wording.label)) return std::vector<bool>(table_.Lines());
    last = &name.chunk->wording.label;
    numbered[i] = true;
    ++count;
  }
  return count < kFewest ? std::vector<bool>(table_.Lines()) : numbered;
}

bool RowLines::NamesNextRow(int first, int line) const {
  // A name may stand beside the middle of its row.
  const auto isNamed = [this](int number) { return table_.Chunks(number).front().first == 0; };
  const auto lines = std::views::iota(first, line);
  if (!isNamed(line) || std::ranges::none_of(lines, isNamed)) return false;
  if (isNumbered_[line]) return true;
  if (table_.Chunks(line).front().chunk->startsSmall && TellsByCapitals(0)) return false;
  return std::ranges::any_of(table_.Line(line).fields, [&](const FloatRect& lower) {
    const auto isAbove = [&lower](const FloatRect& upper) {
      return upper.left < lower.right && lower.left < upper.right;
    };
    return std::ranges::any_of(lines, [&](int i) { return std::ranges::any_of(table_.Line(i).fields, isAbove); });
  });
}

bool RowLines::IsPaintedOn(int first, int line) const {
  constexpr ptrdiff_t kFewestRows = 3;
  if (HasNextEntry(line)) return false;
  if (std::count(isLater_.begin() + headLines_, isLater_.end(), true) < kFewestRows) return false;
  for (const Placed& lower : table_.Chunks(line)) {
    const int begin = std::ranges::min(lower.chunk->texts);
    bool goesOn = false;
    bool hasNext = false;
    for (int i = first; i < line; ++i)
      for (const Placed& upper : table_.Chunks(i)) {
        goesOn |= upper.first == lower.first && std::ranges::max(upper.chunk->texts) + 1 == begin;
        hasNext |= std::ranges::min(upper.chunk->texts) > begin;
      }
    if (goesOn && hasNext) return true;
  }
  return false;
}

bool RowLines::IsFree(const Placed& placed, int line) const {
  return std::ranges::none_of(table_.Chunks(line), [&](const Placed& other) {
    return other.first <= placed.last && placed.first <= other.last;
  });
}

int RowLines::FindLineOf(int line) const {
  constexpr double kLowered = 0.4;  // of the size
  if (line == 0 || table_.Distance(line) >= kLowered * table_.Line(line).size) return line;
  const auto isLowered = [&](const Placed& placed) { return !IsFree(placed, line - 1); };
  return std::ranges::all_of(table_.Chunks(line), isLowered) ? line - 1 : line;
}

}  // namespace host
