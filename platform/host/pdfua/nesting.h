// Which elements may stand in which: tables, lists, tables of contents, Ruby and Warichu.
#pragma once

#include "platform/host/pdfua/examination.h"

namespace host {

/// Fails the element when it must not stand below its parent, or not in that place. Groups without a meaning of their
/// own ("NonStruct") are looked through.
void ExaminePlace(Examination& examination, QPD_StructElement* element);

/// Adds the elements that are missing between an element and its parent: a list around an item, a row around a cell.
void RepairNesting(QPD_Document& document, const std::vector<Failure>& failures);

}  // namespace host
