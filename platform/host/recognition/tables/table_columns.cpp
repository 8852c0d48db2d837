#include "platform/host/recognition/tables/table_columns.h"

#include <algorithm>
#include <cmath>

namespace host {

namespace {

/// For each half point across the table: how many lines have text there, and how many have text on both sides of it but
/// none there.
class Profile {
 public:
  Profile(double left, double right) : left_(left), covered_(Count(right - left)), divided_(covered_.size()) {}

  int At(double x) const {
    return std::clamp(static_cast<int>(std::floor((x - left_) * kSteps)), 0, static_cast<int>(covered_.size()) - 1);
  }
  double Place(int step) const { return left_ + static_cast<double>(step) / kSteps; }
  int Steps() const { return static_cast<int>(covered_.size()); }

  void Cover(double from, double to, int count) { Add(&covered_, from, to, count); }
  void Divide(double from, double to) { Add(&divided_, from, to, 1); }

  int Covered(int step) const { return covered_[step]; }
  int Divided(int step) const { return divided_[step]; }

 private:
  static constexpr int kSteps = 2;
  static size_t Count(double width) { return static_cast<size_t>(std::clamp(width, 1.0, 5000.0) * kSteps) + 1; }

  void Add(std::vector<int>* counts, double from, double to, int count) {
    for (int step = At(from), end = At(to); step < end; ++step) (*counts)[step] += count;
  }

  double left_;
  std::vector<int> covered_;
  std::vector<int> divided_;
};

/// Text over a place where more lines are divided than not stands over several columns.
bool IsSpanning(const TextChunk& chunk, double size, const Profile& profile, int needed) {
  constexpr double kMargin = 0.3;
  const double margin = kMargin * size;
  for (int step = profile.At(chunk.box.left + margin); step < profile.At(chunk.box.right - margin); ++step)
    if (profile.Divided(step) >= needed && profile.Divided(step) >= profile.Covered(step)) return true;
  return false;
}

}  // namespace

std::vector<TableColumn> FindColumns(const std::vector<ChunkLine>& lines, const std::vector<TableRule>& vertical) {
  if (lines.empty()) return {};
  double left = lines.front().chunks.front().box.left;
  double right = left;
  for (const ChunkLine& line : lines) {
    left = std::min<double>(left, line.chunks.front().box.left);
    right = std::max<double>(right, line.chunks.back().box.right);
  }
  Profile profile(left, right);
  for (const ChunkLine& line : lines)
    for (size_t i = 0; i < line.chunks.size(); ++i) {
      profile.Cover(line.chunks[i].box.left, line.chunks[i].box.right, 1);
      if (i > 0) profile.Divide(line.chunks[i - 1].box.right, line.chunks[i].box.left);
    }

  const int needed = lines.size() > 3 ? 2 : 1;
  std::vector<const TextChunk*> narrow;
  std::vector<const TextChunk*> wide;
  for (const ChunkLine& line : lines)
    for (const TextChunk& chunk : line.chunks)
      (IsSpanning(chunk, line.size, profile, needed) ? wide : narrow).push_back(&chunk);
  for (const TextChunk* chunk : wide) profile.Cover(chunk->box.left, chunk->box.right, -1);

  constexpr double kStray = 0.12;  // of the lines that are divided there
  std::vector<bool> isText(profile.Steps());
  for (int step = 0; step < profile.Steps(); ++step)
    isText[step] = profile.Covered(step) > 0 && profile.Covered(step) > kStray * profile.Divided(step);
  // A column may have text in a few lines only.
  for (const TextChunk* chunk : narrow) {
    const int first = profile.At(chunk->box.left);
    const int end = profile.At(chunk->box.right);
    if (std::none_of(isText.begin() + first, isText.begin() + end, [](bool is) { return is; }))
      std::fill(isText.begin() + first, isText.begin() + end, true);
  }
  constexpr double kMostOfHeight = 0.6;
  const double height = lines.front().top - lines.back().bottom;
  for (const TableRule& rule : vertical)
    if (rule.position > left && rule.position < right && rule.Length() > kMostOfHeight * height)
      isText[profile.At(rule.position)] = false;

  std::vector<TableColumn> columns;
  for (int step = 0; step < profile.Steps(); ++step) {
    if (!isText[step]) continue;
    if (step == 0 || !isText[step - 1]) columns.push_back({profile.Place(step), 0});
    columns.back().right = profile.Place(step + 1);
  }
  return columns;
}

std::vector<TableColumn> ColumnsBetween(const std::vector<ChunkLine>& lines, const std::vector<double>& edges) {
  std::vector<TableColumn> columns(edges.size() + 1, {1e9, -1e9});
  for (const ChunkLine& line : lines)
    for (const TextChunk& chunk : line.chunks) {
      if (!KeepsToColumn(chunk, edges)) continue;
      const size_t at = FirstColumn(chunk, edges);
      columns[at].left = std::min<double>(columns[at].left, chunk.box.left);
      columns[at].right = std::max<double>(columns[at].right, chunk.box.right);
    }
  std::erase_if(columns, [](const TableColumn& column) { return column.left > column.right; });
  return columns;
}

}  // namespace host
