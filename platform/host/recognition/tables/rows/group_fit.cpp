#include "platform/host/recognition/tables/rows/group_fit.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace host {

namespace {

constexpr double kNever = std::numeric_limits<double>::infinity();

double Middle(const Placed& placed) { return (placed.chunk->box.left + placed.chunk->box.right) / 2; }

class GroupFit {
 public:
  GroupFit(std::span<const Placed> below, const PlacedLines* table, bool haveGroups, std::vector<UpperHeading>* row)
      : below_(below), table_(table), haveGroups_(haveGroups), row_(*row) {}

  bool Place() {
    FindBest();
    bool isWhole = true;
    size_t first = 0;
    for (size_t i = 0; i < row_.size(); ++i) {
      const Group group = best_[i][first].group;
      isWhole = isWhole && group.first == first && (group.end > group.first || row_[i].isAlone);
      if (group.end > group.first) {
        row_[i].first = below_[group.first].first;
        row_[i].last = below_[group.end - 1].last;
      }
      first = group.end;
    }
    return isWhole && first == below_.size();
  }

 private:
  /// The headings below that one heading stands over, from `first` to before `end`.
  struct Group {
    size_t first;
    size_t end;
  };
  struct Choice {
    double cost;
    Group group;
  };

  /// Finds for each heading, together with all that follow it, how they stand best over the headings below from each
  /// one on. Goes from the last to the first.
  void FindBest() {
    // What a heading below costs that has none above it. A heading that is off its place by one font size costs 1.
    constexpr double kHeadless = 0.25;
    // What a heading costs that stands over none.
    constexpr double kOverNone = 1;
    const size_t size = below_.size();
    best_.assign(row_.size() + 1, std::vector<Choice>(size + 1));
    for (size_t first = 0; first <= size; ++first) best_.back()[first].cost = kHeadless * (size - first);
    for (size_t i = row_.size(); i-- > 0;)
      for (size_t first = size + 1; first-- > 0;) {
        Choice& best = best_[i][first];
        best = {(row_[i].isAlone ? 0 : kOverNone) + best_[i + 1][first].cost, {first, first}};
        if (first < size && kHeadless + best_[i][first + 1].cost < best.cost)
          best = {kHeadless + best_[i][first + 1].cost, best_[i][first + 1].group};
        for (size_t end = first + 1; end <= size && !IsUnderAnother(i, end - 1); ++end) {
          const double cost = CostOf(row_[i], {first, end}) + best_[i + 1][end].cost;
          if (cost < best.cost) best = {cost, {first, end}};
        }
      }
  }

  double CostOf(const UpperHeading& above, const Group& group) const {
    constexpr double kFarthest = 0.7;
    constexpr double kFlush = 1;  // in points
    constexpr double kMixed = 0.1;
    const Placed& first = below_[group.first];
    const Placed& last = below_[group.end - 1];
    const FloatRect& box = above.chunk->box;
    const bool isGroup = group.end > group.first + 1;
    if (above.isAlone || (isGroup && above.mayGoOn && !haveGroups_)) return kNever;
    double shift = std::min(std::abs(Middle(above) - (first.chunk->box.left + last.chunk->box.right) / 2),
                            std::abs(Middle(above) - (Middle(first) + Middle(last)) / 2));
    if (table_) shift = std::min(shift, ShiftInColumns(Middle(above), first.first, last.last));
    shift /= above.chunk->size;
    // If columns stand at even distances, years beside each other are more probably a group than years and a word are.
    const auto isNumber = [](const Placed& heading) { return heading.chunk->IsNumber(); };
    const auto numbers = std::count_if(&first, &last + 1, isNumber);
    const double mixed = numbers == 0 || numbers == &last + 1 - &first ? 0 : kMixed;
    const bool isFlush =
        std::abs(box.left - first.chunk->box.left) < kFlush || std::abs(box.right - last.chunk->box.right) < kFlush;
    if (isFlush && !(isGroup && above.mayGoOn)) return mixed;
    return shift < kFarthest ? shift + mixed : kNever;
  }

  /// Returns how far the middle of a heading is from that of the columns. Their cells may be as wide as their texts, or
  /// reach to where those of the columns beside them begin or end.
  double ShiftInColumns(double middle, int first, int last) const {
    const TableColumn& left = table_->Column(first);
    const TableColumn& right = table_->Column(last);
    double shift = std::abs(middle - (left.left + right.right) / 2);
    if (first > 0) shift = std::min(shift, std::abs(middle - (table_->Column(first - 1).right + right.right) / 2));
    if (last + 1 < table_->Columns())
      shift = std::min(shift, std::abs(middle - (left.left + table_->Column(last + 1).left) / 2));
    return shift;
  }

  bool IsUnderAnother(size_t heading, size_t below) const {
    const double middle = Middle(below_[below]);
    const auto isAbove = [middle](const UpperHeading& other) {
      return middle > other.chunk->box.left && middle < other.chunk->box.right;
    };
    const auto above = std::ranges::find_if(row_, isAbove);
    return above != row_.end() && above != row_.begin() + heading;
  }

  std::span<const Placed> below_;
  const PlacedLines* table_;
  bool haveGroups_;
  std::vector<UpperHeading>& row_;
  std::vector<std::vector<Choice>> best_;
};

}  // namespace

bool FitGroups(std::span<const Placed> below, const PlacedLines* table, bool haveGroups,
               std::vector<UpperHeading>* row) {
  return GroupFit(below, table, haveGroups, row).Place();
}

}  // namespace host
