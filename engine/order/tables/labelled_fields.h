// Which form fields of a new table are heard beside their label, and not in cells of their own.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/order/tables/recognized_table.h"

namespace lumarch {

/// Takes these fields out of the chosen pieces. The others stay where their cells were recognised: right beside the
/// label, or below the head of their column.
std::vector<QPD_Dictionary*> TakeLabelledFields(QPD_Page* page, const std::vector<RecognizedRow>& rows,
                                                ContentPieces& chosen);

}  // namespace lumarch
