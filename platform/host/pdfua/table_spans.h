// The spans of table cells: how many columns and rows a cell reaches over.
#pragma once

#include <string>

#include "platform/host/pdfua/content_boxes.h"
#include "platform/host/structure/table_layout.h"

namespace host {

void SetSpan(QPD_StructElement* cell, const std::string& key, size_t span);

/// Cuts spans that make a row wider than the table is.
void CutSpans(const TableLayout& layout, ContentBoxes& boxes);

}  // namespace host
