// The letters of the columns and the numbers of the rows, which a spreadsheet program may print around its cells. They
// are no part of what the sheet says.
#pragma once

#include <vector>

#include "platform/host/recognition/page_pieces.h"

namespace host {

void MarkSheetHeadings(std::vector<TextPiece>* texts);

}  // namespace host
