/*
 * Writes what a region knows beyond its type and content into its element, leaving out what is
 * empty or says nothing new.
 */
#include "platform/host/tagging/element_attributes.h"

#include "platform/host/pdf/number_array.h"
#include "platform/host/tagging/list_numbering.h"

namespace host {
namespace {

// A cell without the attribute spans one row or column anyway. One with `rowSpan` 2 and
// `columnSpan` 1 therefore gets RowSpan alone.
void WriteSpan(const char* key, int span, QPD_StructElement* cell) {
  if (span > 1) cell->SetAttribute("Table", key, NewInteger(span));
}

}  // namespace

void WriteAttributes(const Region& region, QPD_StructElement* element) {
  if (region.type == Region::kHeaderCell || region.type == Region::kDataCell) {
    WriteSpan("RowSpan", region.rowSpan, element);
    WriteSpan("ColSpan", region.columnSpan, element);
  }
  if (region.type == Region::kList)
    if (const char* numbering = ListNumbering(region))
      element->SetAttribute("List", "ListNumbering", NewName(numbering));
  if (!region.alternateText.empty()) element->SetText(kStructAlternateText, region.alternateText);
  if (!region.language.empty()) element->SetText(kStructLanguage, region.language);
  if (region.type == Region::kFigure) element->SetAttribute("Layout", "BBox", NewBox(region.box));
}

}  // namespace host
