// Headings between tables. No table goes on over a line that stands alone and is set off as its heading is.
#pragma once

#include <vector>

#include "platform/host/recognition/tables/table_area.h"

namespace host {

/// The lines of the page above and below the first heading in the area; nothing without one.
std::vector<std::vector<ChunkLine>> PartAtHeading(const std::vector<ChunkLine>& lines, const TableArea& area);

}  // namespace host
