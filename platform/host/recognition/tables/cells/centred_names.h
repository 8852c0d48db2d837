// Names in the middle of several rows, such as a month beside its weeks.
#pragma once

#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Makes each name in the first column reach over the rows around it, where all names stand in the middle of theirs.
/// One between two rows has been taken for a row of its own.
void SpreadCentredNames(FoundTable* table);

}  // namespace host
