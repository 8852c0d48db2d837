// Headings side by side, each over a column of its own.
#pragma once

#include <vector>

#include "platform/host/recognition/columns/page_part.h"

namespace host {

/// Puts each heading in front of its column, where a row of headings comes first and then one column after the other:
/// slides and programmes are often painted so. The parts go in the order of reading, and the text runs from the left.
void PutHeadsOnColumns(std::vector<PagePart>* parts);

}  // namespace host
