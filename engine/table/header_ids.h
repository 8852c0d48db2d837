// IDs for header cells, by which other cells can name them.
#pragma once

#include "engine/table/table_model.h"

namespace lumarch {

/// Gives an ID such as "R2C3_Name" to each header cell that is drawn and has none, or "R2C3_#1_Name" where that is
/// taken. The table must be laid out. True when an ID was written.
bool AssignHeaderIds(const CTableEditor_Table& table);

}  // namespace lumarch
