/*
 * Tells pictures, captions and mere borders in a figure apart, and saves captions when their
 * picture moves away. The kids of a figure are sorted into `FigureParts`, from which both the
 * tests and the moves start. A border is recognized by its place on the page, not by its tags.
 * `KeepCaptionsWithout` uses that test to see whether a figure has anything left to show.
 */
#include "engine/tagtree/figure_parts.h"

#include <algorithm>

#include "engine/content/marked_objects.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_impl.h"
#include "platform/interface/blank_text.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/struct_node.h"
#include "platform/interface/struct_tree.h"

namespace lumarch {

using Node = ITagTree::Node;

namespace {

bool HasText(const Node& element) {
  return !IsBlank(element->GetText(kStructAlternateText)) || !IsBlank(element->GetText(kStructActualText));
}

FigureKid<Node> MakeKid(const Node& element) {
  const FigureKidKind kind = IsOfType(element, {u"Figure"})    ? FigureKidKind::kFigure
                             : IsOfType(element, {u"Caption"}) ? FigureKidKind::kCaption
                                                               : FigureKidKind::kOtherElement;
  return {element, kind, HasText(element)};
}

std::vector<FigureKid<Node>> FigureKidsOf(const Node& element) {
  std::vector<FigureKid<Node>> kids;
  for (int i = 0; const Node kid = element->GetChild(i); ++i) {
    // Kids of other kinds than elements and marked content are left out.
    if (kid->GetKind() == kStructElement)
      kids.push_back(MakeKid(kid));
    else if (kid->GetKind() == kStructMarkedContent)
      kids.push_back({kid});
  }
  return kids;
}

}  // namespace

FigureParts<Node> PartsOf(const Node& figure) { return {figure, FigureKidsOf}; }

bool IsPictureFrame(const Node& figure) {
  const auto showsNothing = [](const Node& content) {
    // Content that is on no page can't show anything, so it doesn't speak against a frame.
    return content->GetPageIndexes().empty() || IsBorderOfPictures(content);
  };
  return IsOfType(figure, {u"Figure"}) && IsBlank(figure->GetText(kStructAlternateText)) &&
         PartsOf(figure).IsPictureFrame(showsNothing);
}

bool IsBorderOfPictures(const Node& content) {
  const Node figure = content->GetKind() == kStructMarkedContent ? FindAround(content, {u"Figure"}) : nullptr;
  // A figure with more parts is a drawing and no frame, and each call would look through all of them.
  constexpr size_t kMostParts = 100;
  if (!figure || HasText(figure) || figure->GetChildCount() > kMostParts) return false;
  const FigureParts<Node> parts = PartsOf(figure);
  const int pageIndex = content->GetPageIndex();
  FloatRect inside;
  // Unites the places of the pictures, or of the captions when there are no pictures, on the page
  // of this content only.
  for (const Node& part : parts.pictures.empty() ? parts.captions : parts.pictures)
    inside = FloatRectUnion(inside, Unite(part->GetPageIndexes()[pageIndex]));
  if (!HasExtent(inside)) return false;
  QPD_Document* document = StructTreeGetDocument(StructNodeGetTree(content->GetHostNode()));
  const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(document, pageIndex);
  const std::vector<PlacedObject> drawn =
      MarkedObjects(page.GetPage()).FindListed(StructNodeGetMCR(content->GetHostNode()));
  // Each object must be a path whose box, in page coordinates, encloses all of `inside`. Around a
  // picture from 100 to 200 in both directions, a rectangle from 90 to 210 passes, but a single
  // line below it does not. Content that draws nothing passes too.
  return std::ranges::all_of(drawn, [&](const PlacedObject& line) {
    return PageObjectGetType(line.object) == kPageObjectPath &&
           FloatRectContains(MatrixTransformRect(line.matrix, PageObjectGetBBox(line.object)), inside);
  });
}

void KeepCaptions(CTagTree& tree, const Node& figure) {
  Node last = figure;
  for (const Node& caption : PartsOf(figure).captions) {
    // Asked anew for each caption, since the ones before have left the figure. The kids caption A,
    // picture, caption B end up as A, figure, B; with A and B both in front, both land before the
    // figure in their order.
    const bool isOnTop = figure->GetChild(0) == caption;
    tree.MoveNode(caption, figure->GetParentNode(), isOnTop ? figure->GetPrevSibling() : last);
    if (!isOnTop) last = caption;
  }
}

ITagTree::Node KeepCaptionsWithout(CTagTree& tree, const Node& picture, const Node& destination) {
  Node left;
  if (IsOfType(picture, {u"Caption"})) return left;
  Node going = picture;
  // Climbs until an element also holds the destination or has something else to show. Captions
  // move up one figure at a time: with a figure in a figure, the inner caption first lands in the
  // outer one and is taken out of that in the next round. The result is the last figure that lost
  // its captions, or empty if that one has a text of its own.
  for (Node around = going->GetParentNode(); around && !IsWithin(destination, around);
       around = going->GetParentNode()) {
    for (int i = 0; const Node kid = around->GetChild(i); ++i)
      if (kid != going && !IsOfType(kid, {u"Caption"}) && !IsBorderOfPictures(kid)) return left;
    if (IsOfType(around, {u"Figure"}) && around->GetChildCount() > 1) {
      KeepCaptions(tree, around);
      left = HasText(around) ? nullptr : around;
    }
    going = around;
  }
  return left;
}

}  // namespace lumarch
