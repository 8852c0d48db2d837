// Tells tables from lists, contents, notes and forms, whose text stands in columns, too.
#pragma once

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

bool LooksLikeTable(const PlacedLines& table);

}  // namespace host
