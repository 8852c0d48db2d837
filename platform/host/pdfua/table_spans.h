// The spans of table cells: how many columns and rows a cell reaches over.
#pragma once

#include <string>

#include "platform/host/structure/table_layout.h"

namespace host {

void SetSpan(QPD_StructElement* cell, const std::string& key, size_t span);

/// Cuts spans that make a row wider than the others are.
void CutSpans(const TableLayout& layout);

}  // namespace host
