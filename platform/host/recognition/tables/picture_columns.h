// Columns of pictures, such as those of the goods on a price list. No text shows them.
#pragma once

#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Gives a table a first or last column where pictures stand beside its rows.
void AddPictureColumns(const PagePieces& page, FoundTable* table);

}  // namespace host
