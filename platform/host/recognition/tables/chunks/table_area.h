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
  /// Does it stand between rules of its width?
  bool isRuled = false;
  /// Where the columns part, as far as the rules tell: their pieces end there. Empty when they don't.
  std::vector<double> edges;
  /// By line, the number of its row. Empty unless a spreadsheet program has printed the page: all cells are known then.
  std::vector<int> rows;

  /// Does its caption say that it is a table?
  bool isNamed = false;
  /// Somebody has framed it and says that it is a table.
  bool isTold = false;

  bool IsSpreadsheet() const { return !rows.empty(); }
  /// Then it needs no other sign than its columns.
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
