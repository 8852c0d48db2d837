#include "platform/host/tagging/element_attributes.h"

#include <algorithm>

#include "platform/host/pdf/number_array.h"
#include "platform/host/tagging/list_numbering.h"

namespace host {
namespace {

void WriteSpan(const char* key, int span, QPD_StructElement* cell) {
  if (span > 1) cell->SetAttribute("Table", key, NewInteger(span));
}

/// A row of header cells alone heads its columns; in any other row a header cell heads the row.
const char* ScopeIn(const Region& row) {
  const bool headsColumns =
      std::ranges::all_of(row.kids, [](const Region& cell) { return cell.type == Region::kHeaderCell; });
  return headsColumns ? "Column" : "Row";
}

}  // namespace

void WriteAttributes(const Region& region, const Region& parent, QPD_StructElement* element) {
  if (region.type == Region::kHeaderCell || region.type == Region::kDataCell) {
    WriteSpan("RowSpan", region.rowSpan, element);
    WriteSpan("ColSpan", region.columnSpan, element);
  }
  if (region.type == Region::kHeaderCell) element->SetAttribute("Table", "Scope", NewName(ScopeIn(parent)));
  if (region.type == Region::kList)
    if (const char* numbering = ListNumbering(region))
      element->SetAttribute("List", "ListNumbering", NewName(numbering));
  if (region.type == Region::kFigure) element->SetAttribute("Layout", "BBox", NewBox(region.box));
}

}  // namespace host
