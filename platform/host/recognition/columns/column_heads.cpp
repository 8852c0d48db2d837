#include "platform/host/recognition/columns/column_heads.h"

#include <algorithm>
#include <cmath>

#include "platform/host/base/boxes.h"

namespace host {

namespace {

bool StandInRow(const PagePart& one, const PagePart& other) {
  return other.size > 0 && std::abs(one.baseline - other.baseline) < 1 && !AreStacked(one.box, other.box);
}

bool IsLine(const PagePart& part) { return part.box.top - part.box.bottom < 2 * part.size; }

/// A heading, and the parts below it from `begin` to `end`.
struct HeadedColumn {
  size_t head;
  size_t begin;
  size_t end;
};

class ColumnFinder {
 public:
  /// The headings stand between `first` and `end`; their columns follow.
  ColumnFinder(const std::vector<PagePart>& parts, size_t first, size_t end)
      : parts_(parts), first_(first), end_(end) {}

  /// Returns the columns from the left. There are none where a heading has no text below it, or where the columns go on
  /// row by row. A part in smaller letters than its column stands below all of them.
  std::vector<HeadedColumn> Find() const {
    std::vector<HeadedColumn> columns;
    size_t next = end_;
    while (columns.size() < end_ - first_) {
      const size_t head = HeadOf(next);
      if (head == end_ || std::ranges::find(columns, head, &HeadedColumn::head) != columns.end()) return {};
      const size_t begin = next;
      while (HeadOf(next) == head && parts_[next].size >= parts_[begin].size) ++next;
      if (next < parts_.size() && IsRow(next - 1)) return {};
      columns.push_back({head, begin, next});
    }
    if (next + 1 < parts_.size() && StandInRow(parts_[next], parts_[next + 1])) return {};
    std::ranges::sort(columns, {}, [this](const HeadedColumn& column) { return parts_[column.head].box.left; });
    return columns;
  }

 private:
  /// Whether the part and the next one are lines side by side, such as the number of a title and its words.
  bool IsRow(size_t part) const {
    return StandInRow(parts_[part], parts_[part + 1]) && IsLine(parts_[part]) && IsLine(parts_[part + 1]);
  }

  /// Returns the only heading that the part stands below, in smaller letters or as an item of a list; `end_` if there
  /// is none.
  size_t HeadOf(size_t part) const {
    size_t found = end_;
    for (size_t head = first_; head < end_ && part < parts_.size(); ++head) {
      if (!ShareColumn(parts_[head].box, parts_[part].box)) continue;
      const bool isSetOff = parts_[head].size > parts_[part].size || (parts_[part].isItem && !parts_[head].isItem);
      if (found != end_ || parts_[head].box.bottom < parts_[part].box.top || !isSetOff) return end_;
      found = head;
    }
    return found;
  }

  const std::vector<PagePart>& parts_;
  const size_t first_;
  const size_t end_;
};

}  // namespace

void PutHeadsOnColumns(std::vector<PagePart>* parts) {
  for (size_t first = 0, end; first < parts->size(); first = end) {
    end = first + 1;
    while (end < parts->size() && StandInRow((*parts)[end - 1], (*parts)[end])) ++end;
    if (end - first < 2) continue;
    std::vector<PagePart> sorted;
    for (const HeadedColumn& column : ColumnFinder(*parts, first, end).Find()) {
      sorted.push_back((*parts)[column.head]);
      sorted.insert(sorted.end(), parts->begin() + column.begin, parts->begin() + column.end);
    }
    std::ranges::copy(sorted, parts->begin() + first);
  }
}

}  // namespace host
