// Puts the points that the questions of an exam are worth among the lines of a page.
#pragma once

#include <vector>

#include "platform/host/recognition/lines/layout_line.h"

namespace host {

/// Puts the points behind the lines that they stand beside, which become no wider. Returns the points that stand beside
/// none.
std::vector<int> JoinPoints(const PagePieces& page, const std::vector<int>& points, std::vector<LayoutLine>* lines);

/// Puts the points of a question, which may stand beside its first line, behind its last one. `question` are indexes
/// into the lines.
void MovePoints(const std::vector<int>& question, std::vector<LayoutLine>* lines);

}  // namespace host
