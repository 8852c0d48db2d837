#include "engine/order/structure_place.h"

#include <algorithm>
#include <set>

#include "engine/content/content_marks.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/document/page_index.h"
#include "engine/order/bare_figures.h"
#include "engine/order/caption_place.h"
#include "engine/order/field_place.h"
#include "engine/order/kid_place.h"
#include "engine/order/page_references.h"
#include "engine/order/table_grid.h"
#include "engine/order/table_rows.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "engine/tagtree/tree_position.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

/// Browsers wrap each paragraph in elements without a meaning: what is read behind it is no part of it.
TagNodeInsertPos PlaceBehind(Node last) {
  const auto isLeft = [](const Node& element) {
    return !element->IsRoot() && IsOfType(element, {u"NonStruct"}) && IsGrouping(element->GetParentNode());
  };
  while (!GetNextSibling(last) && isLeft(last->GetParentNode())) last = last->GetParentNode();
  return {last->GetParentNode(), last, nullptr};
}

/// Word processors describe a picture without any content of it.
bool FollowsBareFigure(Node node, const Node& element) {
  for (; node != element; node = node->GetParentNode())
    for (Node before = node->GetPrevSibling(); before; before = before->GetPrevSibling())
      if (!HasContent(before) && !IsEmpty(before)) return true;
  return false;
}

/// What is heard of the element begins with the object, which the reference stands for.
bool BeginsWith(CTagTree& tree, const Node& element, const Node& reference, const PageObjectLocation& object) {
  const PageReferences page(tree, object.page);
  const Node first = FindReference(element, [&](const Node& one) { return page.IsHeard(one); });
  if (first != reference || FollowsBareFigure(reference, element)) return false;
  const int mcid = GetObjectMCID(GetObjectAtLocation(object));
  for (const ListedObject& listed : ListObjects(object.list))
    if (GetObjectMCID(listed.object) == mcid && IsHeardThrough(reference, listed.object))
      return listed.position == object.position;
  return true;
}

/// Of what the page reads before the object and behind it, the element holds something from before it first, or none of
/// both.
bool BeginsBefore(CTagTree& tree, const Node& element, const ReadingOrder& order, const PageObjectLocation& object) {
  const Nodes before = tree.GetNodesOfContentItem(order.GetBefore(object));
  const Nodes behind = tree.GetNodesOfContentItem(order.GetBehind(order.GetPart(object).place));
  const std::set<Node> ahead(before.begin(), before.end()), rest(behind.begin(), behind.end());
  const int page = GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(object.page));
  const auto isAhead = [&](const Node& one) {
    return ahead.contains(one) || (one->GetPageIndex() >= 0 && one->GetPageIndex() < page);
  };
  const Node first = FindReference(element, [&](const Node& one) { return isAhead(one) || rest.contains(one); });
  return !first || isAhead(first);
}

/// Where the rest of the paragraph is that the object begins; without a parent when it begins none, or all of it. Lines
/// that a caption took along, one after the other, may have some of theirs back.
TagNodeInsertPos FindPlaceBeforeRest(CTagTree& tree, const ReadingOrder& order, int pageIndex,
                                     const PageObjectLocation& object, const Node& formerCaption = nullptr) {
  const auto isInBlock = [&, block = order.GetPart(object).block](const PageObjectLocation& other) {
    return block != 0 && order.GetPart(other).block == block;
  };
  const auto findHeard = [&](const PageObjectLocation& other) {
    const Node reference = isInBlock(other) ? FindReferenceTo(tree, other) : nullptr;
    const bool isHeard = reference && IsHeardThrough(reference, GetObjectAtLocation(other));
    const bool isLeft = formerCaption && IsWithin(reference, formerCaption);
    return isHeard && !isLeft && IsReadWithPage(reference, pageIndex) ? reference : nullptr;
  };
  const std::vector<PageObjectLocation> before = order.GetBefore(object);
  for (const PageObjectLocation& other : before)
    if (!formerCaption && findHeard(other)) return {};
  const BareFigures bareFigures(tree, object.page);
  for (const PageObjectLocation& other : order.GetBehind(order.GetPart(object).place)) {
    const Node reference = findHeard(other);
    if (!reference) continue;
    const Node element = reference->GetParentNode(), caption = FindAround(element, {u"Caption"});
    // Browsers have it in the figure.
    const Node block = IsGrouping(element) ? reference : caption ? caption : FindBlockAround(element);
    const auto describesPicture = [&](const PageObjectLocation& one) {
      const Node figure = bareFigures.FindAround(one);
      return figure && IsWithin(figure, block);
    };
    const bool isBehind = BeginsBefore(tree, block, order, object) || std::ranges::any_of(before, describesPicture);
    return {block->GetParentNode(), isBehind ? block : block->GetPrevSibling(), nullptr};
  }
  return {};
}

/// The text stands right below the picture.
bool IsRightAbove(const Node& figure, const PageObjectLocation& text) {
  const int page = GetIndexOfPage(PDFPageGetDocument(text.page), PDFPageGetDict(text.page));
  const FloatRect picture = Unite(figure->GetPageIndexes()[page]), box = GetBoxOnPage(text);
  return HasExtent(picture) && StandsRightAbove(picture, box);
}

/// Behind the last content that is heard before the object; without a parent when there is none. Word processors tag a
/// picture where it is anchored, which may be far from where the page has it: there the text before it decides.
TagNodeInsertPos FindPlaceBehindContent(CTagTree& tree, const ReadingOrder& order, int pageIndex,
                                        const PageObjectLocation& object) {
  const auto isHeard = [&](const PageObjectLocation& other) {
    const Node reference = FindReferenceTo(tree, other);
    return reference && IsHeardThrough(reference, GetObjectAtLocation(other));
  };
  // What stands at the foot of the page is heard behind all that it has, though a box beside the text was read last.
  const bool isLast = std::ranges::none_of(order.GetBehind(order.GetPart(object).place), isHeard);
  Node passed, picture, end;
  const BareFigures bareFigures(tree, object.page);
  for (const PageObjectLocation& before : order.GetBefore(object)) {
    const Node reference = FindReferenceTo(tree, before);
    const Node element = reference ? reference->GetParentNode() : bareFigures.FindAround(before);
    if (!element) continue;
    // A drawn label tells of its item, though nothing is heard of it.
    if (reference && !IsHeardThrough(reference, GetObjectAtLocation(before)) && !IsOfType(element, {u"Lbl"})) continue;
    if (!IsReadWithPage(element, pageIndex)) continue;
    const Node last = reference && IsGrouping(element) ? reference : FindBlockAround(element);
    if (last == passed || last == picture) continue;
    if (isLast) {
      const Node note = FindAround(last, {u"Note"}), whole = note ? note : last;
      if (!end || GetIndexPath(end) < GetIndexPath(whole)) end = whole;
      continue;
    }
    // A picture that is set beside a text may be read before it and stand at its end.
    if (last != reference && !BeginsBefore(tree, last, order, object)) {
      passed = last;
    } else if (!picture && IsOfType(last, {u"Figure"}) && !IsRightAbove(last, object)) {
      picture = last;
    } else {
      return PlaceBehind(picture && GetIndexPath(last) < GetIndexPath(picture) ? picture : last);
    }
  }
  if (!picture) picture = end;
  return picture ? PlaceBehind(picture) : TagNodeInsertPos();
}

bool StandsBehind(const Node& node, const Node& sibling) {
  Node next = GetNextSibling(sibling);
  while (next && next != node) next = GetNextSibling(next);
  return next != nullptr;
}

/// Behind the text that the page has in front of the object, though it is heard behind the element. Without a parent
/// where there is none, as behind a picture or its caption.
TagNodeInsertPos FindPlaceBehindLaterText(CTagTree& tree, int pageIndex, const Node& element,
                                          const PageObjectLocation& object) {
  const TagNodeInsertPos place = FindPlaceBehindContent(tree, ReadingOrder(object.page), pageIndex, object);
  const bool isInText = place.anchor && IsTextType(place.anchor->GetRoleMappedType()) &&
                        !IsOfType(place.anchor, {u"Caption"}) && StandsBehind(place.anchor, element);
  return isInText ? place : TagNodeInsertPos();
}

/// For all that a text has on this page, where it only went on by mistake. Without a parent for any other part.
TagNodeInsertPos FindPlaceOfTail(CTagTree& tree, int pageIndex, const Node& text,
                                 const std::vector<PageObjectLocation>& objects, const PageObjectLocation& first) {
  if (!IsTextType(text->GetRoleMappedType())) return {};
  const Nodes nodes = tree.GetNodesOfContentItem(objects);
  const std::set<Node> taken(nodes.begin(), nodes.end());
  const PageReferences page(tree, first.page);
  const auto staysOnPage = [&](const Node& one) {
    return one->GetPageIndex() == pageIndex && page.IsHeard(one) && !taken.contains(one);
  };
  return FindReference(text, staysOnPage) ? TagNodeInsertPos() : FindPlaceBehindLaterText(tree, pageIndex, text, first);
}

/// Somebody tagged a text so that stands in no table.
bool IsStrayCell(const Node& element) {
  return IsOfType(element, {u"TD", u"TH"}) && !IsOfType(element->GetParentNode(), {u"TR"});
}

void AddFields(const Node& element, std::set<Node>& references) {
  std::ranges::copy_if(CollectContentKids(element), std::inserter(references, references.end()),
                       [](const Node& reference) { return IsWidgetAnnotation(reference->GetReferencedObject()); });
}

/// The outermost list, note or stray cell that the objects are all of, but for fields in it that go along.
Node FindWholeGroup(CTagTree& tree, const std::vector<PageObjectLocation>& objects, bool takesFields) {
  const Nodes nodes = tree.GetNodesOfContentItem(objects);
  Nodes groups;
  for (Node above = nodes.empty() ? tree.GetRoot() : nodes.front(); !above->IsRoot(); above = above->GetParentNode())
    if (IsOfType(above, {u"L", u"TOC", u"Note"}) || IsStrayCell(above)) groups.push_back(above);
  if (groups.empty()) return nullptr;
  const PageReferences page(tree, objects.front().page);
  std::set<Node> references(nodes.begin(), nodes.end());
  if (takesFields) AddFields(groups.back(), references);
  const auto isWhole = [&](const Node& group) { return page.ConsistsOf(group, references); };
  const auto outermost = std::find_if(groups.rbegin(), groups.rend(), isWhole);
  return outermost == groups.rend() ? nullptr : *outermost;
}

/// The outermost list that ends with some of the objects, while others stand outside of it.
Node FindListBefore(CTagTree& tree, const std::vector<PageObjectLocation>& objects) {
  const Nodes nodes = tree.GetNodesOfContentItem(objects);
  Node list;
  for (Node above = nodes.empty() ? tree.GetRoot() : nodes.front(); !above->IsRoot(); above = above->GetParentNode())
    if (IsOfType(above, {u"L", u"TOC"})) list = above;
  if (!list || std::ranges::all_of(nodes, [&](const Node& node) { return IsWithin(node, list); })) return nullptr;
  const PageReferences page(tree, objects.front().page);
  Nodes heard = CollectContentKids(list);
  std::erase_if(heard, [&](const Node& reference) { return !page.IsHeard(reference); });
  return !heard.empty() && std::ranges::count(nodes, heard.back()) > 0 ? list : nullptr;
}

/// Behind the table or picture, or behind what has been taken out of it before and is read in front of the object. The
/// text beside a picture never was in it.
Node FindLastTakenOut(CTagTree& tree, const Node& block, const PageObjectLocation& object) {
  const Node parent = block->GetParentNode();
  const int page = GetIndexOfPage(PDFPageGetDocument(object.page), PDFPageGetDict(object.page));
  const FloatRect former = FloatRectUnion(Unite(block->GetPageIndexes()[page]), GetBoxOnPage(object));
  const auto wasInside = [&](const Node& kid) {
    const float middle = GetCentre(Unite(kid->GetPageIndexes()[page])).x;
    return former.left < middle && middle < former.right;
  };
  for (const PageObjectLocation& before : ReadingOrder(object.page).GetBefore(object)) {
    Node kid = FindReferenceTo(tree, before);
    if (!kid || IsWithin(kid, block) || !IsHeardThrough(kid, GetObjectAtLocation(before))) continue;
    if (!IsWithin(kid, parent)) return block;
    while (kid->GetParentNode() != parent) kid = kid->GetParentNode();
    return StandsBehind(kid, block) && wasInside(kid) ? kid : block;
  }
  return block;
}

/// A field may be all that the row has beside its label, and stand somewhere else in the structure.
bool HasFieldInRow(const Node& row, const PageObjectLocation& label) {
  QPD_Document* document = PDFPageGetDocument(label.page);
  const float height = GetCentre(GetBoxOnPage(label)).y;
  for (QPD_Dictionary* field : GetFieldsAt(label.page, height)) {
    const FloatRect box = PDFDictionaryGetRect(field, "Rect");
    const auto grid = TableGrid::FindAround(document, label.page, box);
    const Node cell = grid ? grid->FindCell(box) : nullptr;
    if (cell && cell->GetParentNode() == row && grid->IsEmptyHere(cell)) return true;
  }
  return false;
}

/// The cell that a text of the objects stays in. Whoever frames the first row or the last one says that it is a title
/// or a note, and whoever frames several cells that they are no row.
Node FindOwnCell(CTagTree& tree, const std::vector<PageObjectLocation>& objects, const Node& element) {
  const Node cell = FindCellAround(element);
  const Nodes nodes = tree.GetNodesOfContentItem(objects);
  if (!cell || !std::ranges::all_of(nodes, [&](const Node& node) { return IsWithin(node, cell); })) return nullptr;
  const PageReferences page(tree, objects.front().page);
  const Node row = cell->GetParentNode();
  const Nodes rows = CollectRows(FindTableOfRow(row));
  std::set<Node> chosen(nodes.begin(), nodes.end());
  // One cell alone is no table once it is a text, and the fields in it belong to that.
  if (IsOnlyCell(cell)) AddFields(cell, chosen);
  if (!page.ConsistsOf(row, chosen)) return cell;
  const bool isAtEdge = row == rows.front() || row == rows.back();
  return isAtEdge && !HasFieldInRow(row, objects.front()) ? nullptr : cell;
}

/// As `FindBlockAround`, but within the cell, if there is one.
Node FindBlockIn(const Node& cell, const Node& element) {
  if (!cell) return FindBlockAround(element);
  Node outermost = element;
  for (Node above = element; above != cell; above = above->GetParentNode())
    if (TakesNoBlocks(above)) outermost = above;
  return outermost;
}

/// What the innermost figure with a caption around it and its pictures holds the element in; empty when it is in none.
/// One that the objects are all of is not needed any more, nor is one that only keeps pictures together.
Node FindPartOfFrame(CTagTree& tree, const std::vector<PageObjectLocation>& objects, Node element) {
  const Nodes nodes = tree.GetNodesOfContentItem(objects);
  const PageReferences page(tree, objects.front().page);
  const auto isInFrame = [&](const Node& node) {
    const Node frame = node->GetParentNode();
    return IsPictureFrame(frame) && !PartsOf(frame).captions.empty() &&
           !page.ConsistsOf(frame, {nodes.begin(), nodes.end()});
  };
  while (!element->IsRoot() && !isInFrame(element)) element = element->GetParentNode();
  return element->IsRoot() ? nullptr : element;
}

/// Pictures that were framed together may have their texts beside them: all but the first one leave for these, each
/// with its caption.
bool FollowsPicture(CTagTree& tree, const Node& figure, const Node& reference, QPD_Page* page) {
  if (!IsOfType(figure, {u"Figure"})) return false;
  const PageReferences references(tree, page);
  const MarkedObjects marked(page);
  const auto isHeard = [&](const Node& one) { return references.IsHeard(one); };
  const auto isPicture = [&](const Node& one) { return isHeard(one) && !AreOnlyWords({one}, marked); };
  const Node first = FindReference(figure, isHeard);
  const Node second = FindReference(figure, [&](const Node& one) { return one != first && isPicture(one); });
  return second && isPicture(first) && GetIndexPath(second) <= GetIndexPath(reference);
}

/// A picture that the text stands right below is heard in front of it, wherever the page seems to have the picture.
TagNodeInsertPos PassPictureAbove(const TagNodeInsertPos& place, const PageObjectLocation& text) {
  const Node next = GetKidBehind(place.parent, place.anchor);
  const bool isText = PageObjectGetType(GetObjectAtLocation(text)) == kPageObjectText;
  if (!isText || !next || !IsOfType(next, {u"Figure"})) return place;
  return IsRightAbove(next, text) ? TagNodeInsertPos{place.parent, next, place.page} : place;
}

/// What has tags, in a cell if that is asked for, tells the place more surely than what is new. A picture without any,
/// such as one of a formula, has no place of its own among words, nor has one that is not read with the page.
const PageObjectLocation& FindFirstHeard(CTagTree& tree, const std::vector<PageObjectLocation>& objects, int pageIndex,
                                         bool isCell) {
  const auto isText = [](const PageObjectLocation& object) {
    return PageObjectGetType(GetObjectAtLocation(object)) == kPageObjectText;
  };
  const bool holdsText = std::ranges::any_of(objects, isText);
  const auto find = [&](const auto& accepts) {
    return std::ranges::find_if(objects, [&](const PageObjectLocation& object) {
      const Node reference = FindReferenceTo(tree, object);
      return accepts(object, reference) && IsHeardThrough(reference, GetObjectAtLocation(object));
    });
  };
  const auto hasPlace = [&](const PageObjectLocation&, const Node& reference) {
    return reference && IsReadWithPage(reference, pageIndex);
  };
  // Word processors have the label of a check box with that, at the end of the document.
  const auto hasOwnPlace = [&](const PageObjectLocation& object, const Node& reference) {
    const Node form = reference ? FindAround(reference, {u"Form"}) : nullptr;
    return hasPlace(object, reference) && !(form && IsGrouping(form->GetParentNode()));
  };
  const auto isInCell = [&](const PageObjectLocation&, const Node& reference) {
    return reference && FindCellAround(reference);
  };
  const auto isWord = [&](const PageObjectLocation& object, const Node&) { return !holdsText || isText(object); };
  auto first = isCell ? find(isInCell) : objects.end();
  if (first == objects.end()) first = find(hasOwnPlace);
  if (first == objects.end()) first = find(hasPlace);
  if (first == objects.end()) first = find(isWord);
  return first == objects.end() ? objects.front() : *first;
}

}  // namespace

TagNodeInsertPos FindPlaceInCell(CTagTree& tree, const Node& cell, const PageObjectLocation& object) {
  const Node reference = FindReferenceTo(tree, object);
  if (!reference || !IsWithin(reference, cell))
    return PassPictureAbove({cell, FindKidBefore(tree, cell, object), nullptr}, object);
  Node kid = reference;
  while (kid->GetParentNode() != cell) kid = kid->GetParentNode();
  return {cell, BeginsWith(tree, kid, reference, object) ? kid->GetPrevSibling() : kid, nullptr};
}

TagNodeInsertPos FindPlaceForContent(CTagTree& tree, int pageIndex, const std::vector<PageObjectLocation>& objects,
                                     NewElement kind) {
  const bool isCell = kind == NewElement::kCell;
  const PageObjectLocation& object = FindFirstHeard(tree, objects, pageIndex, isCell);
  const Node reference = FindReferenceTo(tree, object);
  if (!reference) {
    const ReadingOrder order(object.page);
    TagNodeInsertPos place = FindPlaceBeforeRest(tree, order, pageIndex, object);
    const bool isText = PageObjectGetType(GetObjectAtLocation(object)) == kPageObjectText;
    const bool mayBeCaption = isText && (kind == NewElement::kBlock || kind == NewElement::kParagraph);
    if (!place.parent && mayBeCaption) place = FindPlaceBelowPicture(tree, pageIndex, object);
    if (!place.parent) place = FindPlaceBehindContent(tree, order, pageIndex, object);
    if (!place.parent) place = FindTopOfPage(tree, pageIndex);
    place = PassFieldsBefore(tree, object.page, place, order, order.GetPart(object).place);
    place = PassPictureAbove(place, object);
    const Node cell = isCell ? FindCellAround(place.parent) : nullptr;
    return cell ? TagNodeInsertPos{cell->GetParentNode(), cell, nullptr} : place;
  }
  const Node element = reference->GetParentNode();
  if (IsGrouping(element)) return {element, reference->GetPrevSibling(), nullptr};
  if (const Node cell = isCell ? FindCellAround(element) : nullptr) {
    const Node row = cell->GetParentNode();
    return {row, FindKidBefore(tree, row, object), nullptr};
  }
  const bool isText = kind != NewElement::kBlock && !isCell;
  const Node ownCell = isText ? FindOwnCell(tree, objects, element) : nullptr;
  if (element == ownCell) return FindPlaceInCell(tree, ownCell, object);
  const Node group = isCell ? nullptr : FindWholeGroup(tree, objects, kind == NewElement::kParagraph);
  if (group && FindBlockIn(ownCell, group) == group) return {group->GetParentNode(), group, nullptr};
  if (const Node list = isCell ? nullptr : FindListBefore(tree, objects)) return {list->GetParentNode(), list, nullptr};
  if (const Node entry = FindAround(element, {u"TOCI"})) {
    Node kid = reference;
    while (kid->GetParentNode() != entry) kid = kid->GetParentNode();
    return {entry, BeginsWith(tree, kid, reference, object) ? kid->GetPrevSibling() : kid, nullptr};
  }
  const Node part = kind == NewElement::kBlock ? FindPartOfFrame(tree, objects, element) : nullptr;
  const Node former = part ? part : FindBlockIn(ownCell, element);
  const Node figure = part ? part->GetParentNode() : former;
  const bool mayLeave = kind == NewElement::kBlock && FollowsPicture(tree, figure, reference, object.page);
  const TagNodeInsertPos later =
      mayLeave ? FindPlaceBehindLaterText(tree, pageIndex, figure, object) : TagNodeInsertPos();
  if (later.parent) return later;
  if (const Node caption = isText && !ownCell ? FindAround(element, {u"Caption"}) : nullptr) {
    const TagNodeInsertPos place = FindPlaceBeforeRest(tree, ReadingOrder(object.page), pageIndex, object, caption);
    if (place.parent) return place;
  }
  if (BeginsWith(tree, former, reference, object)) return {former->GetParentNode(), former->GetPrevSibling(), nullptr};
  if (const TagNodeInsertPos place = FindPlaceOfTail(tree, pageIndex, former, objects, object); place.parent)
    return place;
  const bool isInText = IsTextType(former->GetRoleMappedType());
  const Node last =
      isInText ? PassPicturesAbove(tree, pageIndex, former, objects) : FindLastTakenOut(tree, former, object);
  return {former->GetParentNode(), last, nullptr};
}

}  // namespace lumarch
