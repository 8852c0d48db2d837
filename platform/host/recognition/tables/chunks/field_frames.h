// The frames that are painted around form fields, and the lines that somebody writes on. They stand in the cells of a
// table, and end none.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Returns the push buttons of the page. They may touch each other and the table above them, and yet are no cells.
std::vector<FloatRect> PushButtons(const PagePieces& page);
/// Returns the rules of the page without those frames and lines.
std::vector<Rule> RulesBesideFields(const PagePieces& page);

}  // namespace host
