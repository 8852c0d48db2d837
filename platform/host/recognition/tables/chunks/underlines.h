// Lines that set off the text above them, and part no rows.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

/// Returns the rules without those below headings and links, and without the bars of fractions.
std::vector<Rule> WithoutUnderlines(const PagePieces& page, std::vector<Rule> rules);

}  // namespace host
