// Where the pictures and fields of a new table go that no recognised cell holds.
#pragma once

#include "engine/order/table_plan.h"

namespace lumarch {

/// The row that it stands beside takes the piece: a picture among the words of its line, a field in the empty cell of
/// its column. Else it goes into an empty cell behind the text before it, or with that text. False when it stands
/// alone.
bool PutBesideTexts(const ContentPiece& piece, std::vector<PlannedRow>& rows);

}  // namespace lumarch
