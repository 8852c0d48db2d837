/*
 * Puts fields, links and comments into the structure or moves them within it. A chosen annotation
 * gets an element of the requested type, but a field gets a Form, set into an empty cell where it
 * stands in one, and for TD a cell around that. Annotations beside chosen texts go where those
 * texts lead them, unless the cell that they are in holds them back. Both ways can end in PutAt,
 * which keeps an element that already fits and deletes what a move leaves empty.
 */
#include "engine/order/annotation_tagger.h"

#include <optional>

#include "engine/content/marked_content.h"
#include "engine/content/reading_order.h"
#include "engine/order/document_place.h"
#include "engine/order/field_place.h"
#include "engine/order/page_references.h"
#include "engine/order/table_rows.h"
#include "engine/tagtree/annotation_places.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/shown_cells.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

using Node = ITagTree::Node;

void AnnotationTagger::TagAs(QPD_Dictionary* annotation, const std::u16string& type) {
  QPD_Dictionary* pageDict = PDFPageGetDict(page_);
  const Node reference = tree_.FindAnnotRefRaw(pageDict, annotation);
  // Without words it is nothing but a link.
  if (reference && IsLinkAnnotation(annotation)) return;
  if (IsWidgetAnnotation(annotation)) {
    // A field in a heading or a figure would be announced as such, or not at all.
    if (!reference || !IsOfType(reference->GetParentNode(), {u"Form"})) TagAlone(annotation, u"Form");
    // This comes last because the cell is built around the Form, which TagAlone may just have
    // made.
    if (type == u"TD") TagFieldAsCell(annotation);
    return;
  }
  TagAlone(annotation, type);
}

void AnnotationTagger::TagAlone(QPD_Dictionary* annotation, const std::u16string& type) {
  if (const TagNodeInsertPos inCell = FindPlaceInEmptyCell(annotation); inCell.parent) return PutAt(inCell, annotation);
  QPD_Dictionary* pageDict = PDFPageGetDict(page_);
  if (tree_.FindAnnotRefRaw(pageDict, annotation) || !GetUsedMCIDs(PDFPageGetObjectHolder(page_)).empty()) {
    tree_.SetAnnotationTagType(page_, annotation, type);
    return;
  }
  // The page has no content that it could stand beside.
  const ReadingOrder order(page_);
  const std::optional<int> place = order.FindPlace(annotation);
  // In reading order it goes behind the fields before it; an annotation for which the order has no
  // place goes to the end of the page.
  const TagNodeInsertPos behind = place
                                      ? PassFieldsBefore(tree_, page_, FindTopOfPage(tree_, pageIndex_), order, *place)
                                      : FindEndOfPage(tree_, pageIndex_);
  const Node element = CreateElement(OpenPlace(tree_, behind), type);
  tree_.CreateAnnotRefNode({element, nullptr, pageDict}, annotation);
}

void AnnotationTagger::TagFieldAsCell(QPD_Dictionary* field) {
  const Node reference = tree_.FindAnnotRefRaw(PDFPageGetDict(page_), field);
  if (!reference) return;
  const Node form = reference->GetParentNode();
  const Node cell = FindCellAround(form);
  // When the field is all that the cell holds, setting the type is enough; a new cell would leave
  // this one empty.
  if (cell && PageReferences(tree_, page_).ConsistsOf(cell, {reference})) {
    cell->SetType(u"TD");
    return;
  }
  // A cell with other content stays as it is: the new TD follows it as a sibling and takes the
  // form out of it. Without a cell the TD goes where the form stands.
  const TagNodeInsertPos place = cell ? TagNodeInsertPos{cell->GetParentNode(), cell, nullptr}
                                      : TagNodeInsertPos{form->GetParentNode(), form, nullptr};
  tree_.MoveNode(form, CreateElement(place, u"TD"), nullptr);
}

TagNodeInsertPos AnnotationTagger::FindPlaceInEmptyCell(QPD_Dictionary* annotation) {
  const Node reference = tree_.FindAnnotRefRaw(PDFPageGetDict(page_), annotation);
  if (!IsWidgetAnnotation(annotation) || (reference && FindCellAround(reference))) return {};
  const ReadingOrder order(page_);
  return ShownCells(tree_, page_, order).FindPlace(annotation);
}

void AnnotationTagger::PutAt(const TagNodeInsertPos& place, QPD_Dictionary* annotation) {
  QPD_Dictionary* page = PDFPageGetDict(page_);
  const char16_t* type = GetTypeOfAnnotation(annotation);
  const Node reference = tree_.FindAnnotRefRaw(page, annotation);
  const Node former = reference ? reference->GetParentNode() : nullptr;
  if (former && IsOfType(former, {type}) && PageReferences(tree_, page_).ConsistsOf(former, {reference})) {
    // Read before the move, which gives the element another parent.
    const Node around = former->GetParentNode();
    // An element that is its own anchor cannot go behind itself and stays where it is.
    if (former != place.anchor) tree_.MoveNode(former, place.parent, place.anchor);
    return tree_.DeleteWhenEmpty(around);
  }
  const Node element = tree_.CreateNode({{place.parent, place.anchor, page}, u"", type});
  tree_.CreateAnnotRefNode({element, nullptr, page}, annotation);
  // The former element had another type or more content than this annotation; it goes only if
  // nothing is left in it.
  if (former) tree_.DeleteWhenEmpty(former);
}

void AnnotationTagger::PutBesideTexts(const std::vector<QPD_Dictionary*>& annotations, const Node& lastTagged) {
  if (annotations.empty()) return;
  PlaceAnnotations(tree_, page_, annotations, [&](QPD_Dictionary* annotation, const TagNodeInsertPos& place) {
    const Node reference = tree_.FindAnnotRefRaw(PDFPageGetDict(page_), annotation);
    const Node cell = reference ? FindCellAround(reference) : nullptr;
    // An annotation in the cell that was just tagged stays there when the place beside the text
    // lies outside that cell.
    if (cell && cell == lastTagged && !IsWithin(place.parent, lastTagged)) return;
    // The words of its cell have left it, and those beside it are another cell's.
    const Node other = cell ? FindCellAround(place.parent) : nullptr;
    // With the annotation in cell A and the place in cell B it stays in A, unless the element
    // tagged last lies within B.
    if (other && other != cell && !(lastTagged && IsWithin(lastTagged, other))) return;
    // An empty cell in which the field stands comes before the place beside the text.
    const TagNodeInsertPos inCell = FindPlaceInEmptyCell(annotation);
    PutAt(inCell.parent ? inCell : place, annotation);
  });
}

Node AnnotationTagger::CreateElement(const TagNodeInsertPos& place, const std::u16string& type) {
  return tree_.CreateNode({{place.parent, place.anchor, PDFPageGetDict(page_)}, u"", type});
}

}  // namespace lumarch
