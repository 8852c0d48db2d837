// Which elements may stand in which: tables, lists, tables of contents, Ruby and Warichu.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

/// Fails the element when it must not stand below its parent, or not in that place. Groups without a meaning of their
/// own ("NonStruct") count for nothing.
void ExaminePlace(Examination& examination, QPD_StructElement* element);

/// Puts what is missing between an element and its parent: an item into a list, a cell into a row.
void RepairNesting(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
