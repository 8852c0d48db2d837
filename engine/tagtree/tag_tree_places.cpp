// Where new structure goes, so that it follows the content of the page.
#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/content/object_container.h"
#include "engine/document/edit_scope.h"
#include "engine/tagtree/annotation_places.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/places_behind.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;

/// The content that lies nearest to a rectangle: on the same line if there is any, else the nearest line.
class NearestContent {
 public:
  /// The "Rect" of an annotation may name any two opposite corners.
  explicit NearestContent(const FloatRect& rect) : rect_(rect) { FloatRectNormalize(&rect_); }

  // Keeps the content if it is at least as near as the best so far, and notes on which side of it
  // the rectangle lies.
  void Consider(const Node& reference, const FloatRect& box) {
    const float x = (rect_.left + rect_.right) / 2;
    const float y = (rect_.bottom + rect_.top) / 2;
    const float dx = std::abs(x - (box.left + box.right) / 2);
    const float dy = std::abs(y - (box.bottom + box.top) / 2);
    // The heights must truly overlap. A rectangle from 100 to 110 and a box from 110 to 120 only
    // touch (110 < 110 fails), so they are on different lines.
    const bool isOnLine = std::max(rect_.bottom, box.bottom) < std::min(rect_.top, box.top);
    const float gap = std::max({0.f, box.left - rect_.right, rect_.left - box.right});
    const Distance distance = {!isOnLine, isOnLine ? gap : dy, dx * dx + dy * dy};
    if (reference_ && distance > distance_) return;
    reference_ = reference;
    distance_ = distance;
    // The nearer edge tells the side. With its centre at x = 50, the rectangle is 10 from the left
    // edge of a box from 60 to 100 and 50 from the right edge, so it comes before. Between lines
    // the top edge is the start.
    const float toStart = isOnLine ? std::abs(box.left - x) : std::abs(box.top - y);
    const float toEnd = isOnLine ? std::abs(box.right - x) : std::abs(box.bottom - y);
    if (toStart != toEnd) isBefore_ = toStart < toEnd;
  }

  const Node& GetReference() const { return reference_; }
  /// Whether the rectangle comes before the content.
  bool IsBefore() const { return isBefore_; }

 private:
  FloatRect rect_;
  Node reference_;
  /// Content of another line is farther than all content of the same line, where the gap between the edges counts.
  using Distance = std::tuple<bool, float, float>;
  Distance distance_;
  bool isBefore_ = false;
};

}  // namespace

TagNodeInsertPos CTagTree::FindInsertPosNearRect(QPD_Page* page, const FloatRect& rect) {
  if (!PDFPageIsParsed(page)) PDFPageParseContent(page, nullptr);
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page);
  NearestContent nearest(rect);
  for (const ListedObject& listed : ListObjects(list)) {
    // Paths take no part, so a rule or a frame close by cannot win over text or an image.
    if (PageObjectGetType(listed.object) == kPageObjectPath) continue;
    if (const Node reference = FindObjectContentRefRaw(PDFPageGetDict(page), list, listed.object))
      nearest.Consider(reference, PageObjectGetBBox(listed.object));
  }
  // If the nearest content is in an artifact, the next nearest is not tried: the place is the end
  // of the document.
  if (!nearest.GetReference() || IsInArtifact(nearest.GetReference())) return GetEndOfDocument(GetRoot());
  TagNodeInsertPos place = GetHeardPlaceBehind(nearest.GetReference());
  // The anchor is the sibling that new structure goes behind, so one step back puts it before the
  // content. A first kid has no sibling before it, which leaves the anchor null.
  if (nearest.IsBefore()) place.anchor = place.anchor->GetPrevSibling();
  return place;
}

TagNodeInsertPos CTagTree::FindInsertPosBeforeObject(QPD_Page* page, QPD_PageObjectHolder* list, uint64_t position) {
  if (!list) list = PDFPageGetObjectHolder(page);
  // This first step only passes the object itself. If no position is left after it, nothing comes
  // before the object in the list.
  ObjectContainerGetPrev(list, &position);
  if (!position) return GetEnd(GetRoot());
  while (QPD_PageObject* object = ObjectContainerGetPrev(list, &position)) {
    const Node reference = FindObjectContentRefRaw(PDFPageGetDict(page), list, object);
    // The closest earlier object that is tagged and no artifact gives the place. Untagged objects
    // and artifacts in between are skipped.
    if (reference && !IsInArtifact(reference)) return GetPlaceBehind(reference);
    if (!reference && !position) return GetEnd(GetRoot());
  }
  // The walk gets here when the first object of the list is in an artifact and nothing behind it
  // gave a place.
  return {GetRoot(), nullptr, nullptr};
}

Node CTagTree::TagAnnotation(QPD_Page* page, QPD_Dictionary* annotation, const std::u16string& type) {
  if (!page || !annotation) return nullptr;
  const EditScope edit(GetDocument());
  TagNodeCreateInfo info = {{}, u"", type};
  PlaceAnnotations(*this, page, {annotation}, [&](QPD_Dictionary*, const TagNodeInsertPos& place) {
    // Assigns only the base part of the info, so the type that was set above stays.
    static_cast<TagNodeInsertPos&>(info) = place;
  });
  // An element of such a type may not stand inside a block that takes none. If the place found is
  // within a paragraph, a heading goes behind the paragraph, as its sibling.
  if (const Node block = FindBlockAround(info.parent); IsTextType(type) && TakesNoBlocks(block)) {
    info.anchor = block;
    info.parent = block->GetParentNode();
  }
  info.page = PDFPageGetDict(page);
  const Node element = CreateNode(info);
  if (element) CreateAnnotRefNode({element, nullptr, info.page}, annotation);
  return element;
}

// Retypes the element around the annotation if that affects nothing else, and otherwise moves the
// reference into a new element. An annotation without a reference is tagged afresh; without a page
// that fails and gives false.
bool CTagTree::SetAnnotationTagType(QPD_Page* page, QPD_Dictionary* annotation, const std::u16string& type) {
  const Node reference = page ? FindAnnotRefRaw(PDFPageGetDict(page), annotation) : nullptr;
  if (!reference) return TagAnnotation(page, annotation, type) != nullptr;
  const Node element = reference->GetParentNode();
  const bool holdsBlocks = IsGrouping(element) || HasFixedParent(element);
  // A heading in a paragraph or a cell would be read as a part of that.
  const Node block = IsTextType(type) ? FindBlockAround(element) : element;
  const EditScope edit(GetDocument());
  // With other kids in the element, a new type would change their meaning too. An element that
  // groups blocks or is bound to its parent keeps its type even if the annotation is its only kid.
  if (element->GetChildCount() == 1 && !holdsBlocks) {
    // Has to be read before the move, after which the element names its new parent. The old one
    // may have lost its last kid.
    const Node former = element->GetParentNode();
    if (block != element && MoveNode(element, block->GetParentNode(), block)) DeleteWhenEmpty(former);
    element->SetType(type);
    return true;
  }
  // With the reference as anchor, the new element becomes a kid of the present element, right
  // where the annotation was. With the block as anchor it becomes the block's next sibling.
  const Node anchor = holdsBlocks && block == element ? reference : block;
  TagNodeCreateInfo info = {{anchor->GetParentNode(), anchor, nullptr}, u"", type};
  info.page = PDFPageGetDict(page);
  // The new element has no kids yet, so the reference needs no anchor in it.
  return MoveNode(reference, CreateNode(info), nullptr);
}

}  // namespace lumarch
