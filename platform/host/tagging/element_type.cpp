/*
 * Maps the type of a recognised region to the name of a standard structure type, where only
 * headings also depend on the level.
 */
#include "platform/host/tagging/element_type.h"

#include <algorithm>

namespace host {

std::string ElementType(const Region& region) {
  switch (region.type) {
    case Region::kDocument:
      return "Document";
    case Region::kParagraph:
      return "P";
    case Region::kHeading:
      // There are names for six levels only, so level 0 gives "H1" and level 9 gives "H6".
      return "H" + std::to_string(std::clamp(region.level, 1, 6));
    case Region::kCaption:
      return "Caption";
    case Region::kNote:
      return "Note";
    case Region::kList:
      return "L";
    case Region::kListItem:
      return "LI";
    case Region::kLabel:
      return "Lbl";
    case Region::kListBody:
      return "LBody";
    case Region::kTableOfContents:
      return "TOC";
    case Region::kContentsEntry:
      return "TOCI";
    case Region::kTable:
      return "Table";
    case Region::kTableRow:
      return "TR";
    case Region::kHeaderCell:
      return "TH";
    case Region::kDataCell:
      return "TD";
    case Region::kFigure:
      return "Figure";
    case Region::kSpan:
      return "Span";
    case Region::kLink:
      return "Link";
    case Region::kField:
      return "Form";
    case Region::kAnnotation:
      return "Annot";
    case Region::kArtifact:
      return "Artifact";
  }
  // The switch has no default, so that a compiler can warn when a new region type has no case. A
  // value without a case ends here.
  return "NonStruct";
}

}  // namespace host
