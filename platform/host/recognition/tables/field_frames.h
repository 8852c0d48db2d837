// The frames that are painted around form fields. They stand in the cells of a table, and end none.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// The rules of the page that are no such frames.
std::vector<Rule> RulesBesideFields(const PagePieces& page);

}  // namespace host
