// Lists, contents, notes and forms have text in columns too. This tells tables from them.
#pragma once

#include "platform/host/recognition/tables/rows/placed_lines.h"

namespace host {

bool LooksLikeTable(const PlacedLines& table);

}  // namespace host
