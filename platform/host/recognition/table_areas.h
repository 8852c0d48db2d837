// Finds where text stands in columns like that of a table, whether rules help or not.
#pragma once

#include <vector>

#include "platform/host/recognition/table_text.h"

namespace host {

/// Lines of one table, each with the chunks that belong to it.
struct TableArea {
  std::vector<ChunkLine> lines;
  FloatRect box;
  /// Does it stand between rules of its width?
  bool isRuled = false;
  /// Where the columns part, as far as the rules tell: their pieces end there. Empty when they don't.
  std::vector<double> edges;
};

/// `lines` with prose marked.
std::vector<TableArea> FindTableAreas(const std::vector<ChunkLine>& lines, const TableRules& rules);

}  // namespace host
