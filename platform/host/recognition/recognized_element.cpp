/*
 * Turns the region tree of a page into a tree of elements with types from `recognized::Type`.
 * `Tree` makes the root and hands each top region to `AddRegion`, which adds an element, then a
 * leaf for each piece of content, then calls itself for the kids. Parents own their kids, so the
 * shared root keeps the whole tree alive.
 */
#include "platform/host/recognition/recognized_element.h"

#include <algorithm>

namespace host {

namespace {

uint32_t TypeOf(const Region& region) {
  using Element = RecognizedElement;
  switch (region.type) {
    case Region::kDocument:
      return Element::kDocument;
    case Region::kHeading:
      // Level 0 counts as 1 and level 9 as 6, so the sum stays within six types, which have to be
      // consecutive in the enum.
      return Element::kHeading1 + std::clamp(region.level, 1, 6) - 1;
    case Region::kCaption:
      return Element::kCaption;
    case Region::kNote:
      return Element::kNote;
    case Region::kList:
      return Element::kList;
    case Region::kListItem:
      return Element::kListItem;
    case Region::kLabel:
      return Element::kLabel;
    case Region::kListBody:
      return Element::kListBody;
    case Region::kTableOfContents:
      return Element::kTableOfContents;
    case Region::kContentsEntry:
      return Element::kContentsEntry;
    case Region::kTable:
      return Element::kTable;
    case Region::kTableRow:
      return Element::kTableRow;
    case Region::kHeaderCell:
      return Element::kHeaderCell;
    case Region::kDataCell:
      return Element::kDataCell;
    case Region::kSpan:
      return Element::kSpan;
    case Region::kLink:
      return Element::kLink;
    case Region::kAnnotation:
      return Element::kAnnotation;
    case Region::kFigure:
      return Element::kFigure;
    case Region::kField:
      return Element::kField;
    case Region::kArtifact:
      return Element::kArtifact;
    default:
      // Plain paragraphs take this way too.
      return Element::kParagraph;
  }
}

}  // namespace

std::shared_ptr<const RecognizedElement> RecognizedElement::Tree(const Region& regions, QPD_Dictionary* page) {
  auto root = std::make_shared<RecognizedElement>();
  root->box = regions.box;
  root->page = page;
  for (const Region& kid : regions.kids) root->AddRegion(kid);
  return root;
}

RecognizedElement* RecognizedElement::Add(uint32_t type, const FloatRect& box) {
  // Each kid has an allocation of its own, so pointers to it, also those of its kids to their
  // parent, stay good when this vector grows.
  kids.push_back(std::make_unique<RecognizedElement>());
  RecognizedElement* kid = kids.back().get();
  kid->type = type;
  kid->box = box;
  kid->parent = this;
  return kid;
}

void RecognizedElement::AddRegion(const Region& region) {
  RecognizedElement* element = Add(TypeOf(region), region.box);
  element->rowSpan = region.rowSpan;
  element->columnSpan = region.columnSpan;
  // Callers look for the text of a picture only in a figure inside a figure.
  if (region.type == Region::kFigure) element = element->Add(kFigure, region.box);
  // Leaves stand in front of the elements of the kids: a figure has its parts first, then its
  // texts.
  for (const RegionContent& content : region.content) element->Add(kContent, content.box)->content = content;
  for (const Region& kid : region.kids) element->AddRegion(kid);
}

}  // namespace host
