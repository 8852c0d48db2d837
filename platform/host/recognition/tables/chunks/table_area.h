// Where text stands in columns like that of a table, whether rules help or not.
#pragma once

#include <utility>
#include <vector>

#include "platform/host/base/boxes.h"
#include "platform/host/recognition/tables/chunks/chunk_lines.h"

namespace host {

/// Lines of one table, each with the chunks that belong to it.
struct TableArea {
  std::vector<ChunkLine> lines;
  FloatRect box;
  /// Whether it stands between rules of its width.
  bool isRuled = false;
  /// The places where the columns part, as far as the ends of the pieces of its rules tell. Empty when they don't.
  std::vector<double> edges;
  /// The number of the row of each line. Empty unless a spreadsheet program has printed the page: all cells are known
  /// then.
  std::vector<int> rows;

  /// Whether its caption says that it is a table.
  bool isNamed = false;
  /// Whether somebody has framed it and says that it is a table.
  bool isTold = false;

  bool IsSpreadsheet() const { return !rows.empty(); }
  /// Whether it begins with a head in which some headings stand over others.
  bool HasGroupedHead() const { return !lines.empty() && lines.front().IsHead(); }
  /// Whether it needs no other sign of a table than its columns.
  bool IsCertain() const { return isTold || IsSpreadsheet(); }

  void AddAbove(ChunkLine line) {
    box = Union(box, BoxOf(line));
    lines.insert(lines.begin(), std::move(line));
  }
  void AddBelow(ChunkLine line) {
    box = Union(box, BoxOf(line));
    lines.push_back(std::move(line));
  }
};

}  // namespace host
