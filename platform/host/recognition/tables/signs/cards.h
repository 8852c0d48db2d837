// Cards side by side, such as the products of a shop, stand in lines like the rows of a table.
#pragma once

#include "platform/host/recognition/tables/rows/table_rows.h"

namespace host {

/// Whether the texts are such cards: each is painted with those below it, and not with those beside it.
bool AreCards(const PlacedLines& table, const TableRows& rows);

}  // namespace host
