// Tells the days of a month from other tables.
#pragma once

#include "platform/host/recognition/tables/chunks/found_table.h"

namespace host {

/// Whether the cells count on from one to the next, as the days of a month do, whatever is noted behind them. No day
/// heads the others of its week, nor those below it.
bool IsCalendar(const PagePieces& page, const FoundTable& table);

}  // namespace host
