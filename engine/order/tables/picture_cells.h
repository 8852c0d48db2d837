// Where the pictures of a new table go that no recognised cell holds.
#pragma once

#include "engine/order/tables/table_plan.h"

namespace lumarch {

/// Puts the picture into the row that it stands beside: into an empty cell behind the text before it, or else to that
/// text. False when it stands alone.
bool PutBesideTexts(const ContentPiece& picture, std::vector<PlannedRow>& rows);

}  // namespace lumarch
