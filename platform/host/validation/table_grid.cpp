/*
 * Lays cells out row by row; the first row sets the width, and isRegular_ never turns true again
 * once a cell or row does not fit.
 */
#include "platform/host/validation/table_grid.h"

#include <algorithm>

namespace host {

namespace {

/// No real table is as wide; a damaged one must not take all memory.
constexpr size_t kMostColumns = 10000;

}  // namespace

void TableGrid::AddCell(int columns, int rows) {
  SkipTaken();
  const size_t end = column_ + std::clamp<size_t>(std::max(columns, 1), 1, kMostColumns);
  if (isFirstRow_ && end <= kMostColumns) taken_.resize(std::max(taken_.size(), end));
  isRegular_ = isRegular_ && end <= taken_.size();
  if (!isRegular_) return;
  for (; column_ < end; ++column_) {
    // SkipTaken finds only the first free column, so with taken_ at 0, 1 a cell of two columns
    // still meets the 1.
    isRegular_ = isRegular_ && taken_[column_] == 0;
    taken_[column_] = std::max(rows, 1);
  }
}

void TableGrid::EndRow() {
  SkipTaken();
  isRegular_ = isRegular_ && column_ == taken_.size();
  // A cell over 3 rows has 2 left, so the next row skips it.
  for (int& rows : taken_) rows = std::max(rows - 1, 0);
  column_ = 0;
  isFirstRow_ = false;
}

void TableGrid::EndSection() {
  isRegular_ = isRegular_ && std::ranges::all_of(taken_, [](int rows) { return rows == 0; });
}

void TableGrid::SkipTaken() {
  while (column_ < taken_.size() && taken_[column_] > 0) ++column_;
}

}  // namespace host
