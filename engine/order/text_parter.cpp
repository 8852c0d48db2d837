#include "engine/order/text_parter.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/document/page_index.h"
#include "engine/order/content_piece.h"
#include "engine/order/former_cells.h"
#include "engine/order/kid_place.h"
#include "engine/order/table_place.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

namespace {

/// As the next line of a text does, and a note at the foot of the page does not.
bool StandsRightBelow(const PageObjectLocation& object, const std::vector<PageObjectLocation>& before) {
  if (before.empty() || before[0].list != object.list) return false;
  const auto getLine = [](const PageObjectLocation& text) {
    const ContentPiece piece = MakePiece(text, {});
    return piece.IsText() ? GetCharRangeBox(GetObjectAtLocation(text), 0, piece.last, {}, CharacterBox::kFont)
                          : piece.rect;
  };
  const FloatRect above = getLine(before[0]);
  const float gap = above.bottom - getLine(object).top;
  return std::abs(gap) < (above.top - above.bottom) / 2;
}

bool StandsBeside(const Node& text, QPD_Page* page, const FloatRect& box) {
  const int index = GetIndexOfPage(PDFPageGetDocument(page), PDFPageGetDict(page));
  const FloatRect own = Unite(text->GetPageIndexes()[index]);
  return HasExtent(own) && (own.right <= box.left || box.right <= own.left) && own.bottom < box.top &&
         box.bottom < own.top;
}

/// The page shows them as one paragraph.
bool IsPartOf(CTagTree& tree, const Node& text, const PageObjectLocation& object) {
  const ReadingOrder order(object.page);
  const int block = order.GetPart(object).block;
  return std::ranges::any_of(order.GetBehind(0), [&](const PageObjectLocation& other) {
    const Node reference = block != 0 && order.GetPart(other).block == block ? FindReferenceTo(tree, other) : nullptr;
    return reference && IsWithin(reference, text);
  });
}

/// The first of the references to a text that is heard behind the object. A text that only goes on over the page stays
/// whole around a note at its foot.
Nodes::const_iterator FindRest(CTagTree& tree, const Nodes& references, const PageObjectLocation& object) {
  const ReadingOrder order(object.page);
  const std::vector<PageObjectLocation> objectsBefore = order.GetBefore(object);
  const Nodes before = tree.GetNodesOfContentItem(objectsBefore);
  const std::set<Node> ahead(before.begin(), before.end());
  const int place = order.GetPart(object).place;
  const int page = GetIndexOfPage(tree.GetDocument(), PDFPageGetDict(object.page));
  const auto isAhead = [&](const Node& one) {
    return ahead.contains(one) || one->GetPageIndex() < page ||
           order.FindPlace(one->GetReferencedObject()).value_or(place) < place;
  };
  const auto rest = std::find_if(references.rbegin(), references.rend(), isAhead).base();
  const bool isOnPage = rest != references.end() && (*rest)->GetPageIndex() == page;
  return isOnPage || StandsRightBelow(object, objectsBefore) ? rest : references.end();
}

/// Browsers put a figure around several pictures, and around lists, quotes and the like that have a caption.
bool HoldsTextsOrPictures(const Node& element) {
  if (IsOfType(element, {u"Note"}) || IsPictureFrame(element)) return true;
  for (int i = 0; const Node kid = element->GetChild(i); ++i)
    if (IsOfType(kid, {u"P", u"L", u"BlockQuote"})) return true;
  return false;
}

/// Whoever took several texts for a picture, or some with one, takes them out one by one. The words on a drawing are no
/// texts of their own, and neither are the names below pictures side by side. `box` is around what is taken out between
/// the upper and the lower ones.
bool AreTextsApart(const Nodes& upper, const Nodes& lower, QPD_Page* page, const FloatRect& box) {
  const MarkedObjects objects(page);
  const bool isUpperText = AreOnlyWords(upper, objects), isLowerText = AreOnlyWords(lower, objects);
  if (isUpperText == isLowerText) return isUpperText;
  const int index = GetIndexOfPage(PDFPageGetDocument(page), PDFPageGetDict(page));
  const auto measure = [index](const Nodes& references) {
    FloatRect all;
    for (const Node& reference : references) all = FloatRectUnion(all, Unite(reference->GetPageIndexes()[index]));
    return all;
  };
  return measure(lower).top <= GetCentre(box).y && !Meet(measure(upper), measure(lower));
}

}  // namespace

Node FindFrameInText(const Node& node) {
  const Node frame = FindAround(node, {u"Div", u"Sect", u"Aside"});
  for (Node above = frame; above; above = above->GetParentNode())
    if (IsTextType(above->GetRoleMappedType())) return frame;
  return nullptr;
}

Node FindNext(const TagNodeInsertPos& place, const Node& top) {
  Node next = GetKidBehind(place.parent, place.anchor);
  for (Node above = place.parent; above != top && !next; above = above->GetParentNode()) next = GetNextSibling(above);
  return next;
}

Nodes PartBefore(CTagTree& tree, Node node, const Node& text) {
  Nodes parts;
  while (node && node != text) {
    const Node element = node->GetParentNode();
    if (!node->GetPrevSibling()) {
      node = element;
      continue;
    }
    const Node rest = tree.CreateNode({{element->GetParentNode(), element, nullptr}, u"", element->GetType()});
    if (const std::u16string language = element->GetText(kStructLanguage); !language.empty())
      rest->SetText(kStructLanguage, language);
    ShareCellNotes(tree.GetDocument(), element, rest);
    for (Node next; node; node = next) {
      next = GetNextSibling(node);
      tree.MoveNode(node, rest, rest->GetLastChild());
    }
    parts.insert(parts.end(), {element, rest});
    if (element == text) break;
    node = rest;
  }
  return parts;
}

TagNodeInsertPos OpenTextAround(CTagTree& tree, const TagNodeInsertPos& place,
                                const std::vector<PageObjectLocation>& objects, const FloatRect& box) {
  const Node text = place.anchor;
  if (!text) return place;
  const Nodes chosen = tree.GetNodesOfContentItem(objects);
  const bool isPart = std::ranges::any_of(chosen, [&](const Node& reference) { return IsWithin(reference, text); });
  const bool isText = IsTextType(text->GetRoleMappedType()) || IsInline(text);
  const bool isTold = !text->GetText(kStructAlternateText).empty();
  if (!isText && (!isPart || isTold || !IsOfType(text, {u"Figure", u"Note"}))) return place;
  const auto isBeside = [&] {
    return StandsBeside(text, objects.front().page, box) && !IsPartOf(tree, text, objects.front());
  };
  // What has its own place behind the text already stays there. A caption may have taken a line out of its midst.
  const auto isApart = [&] {
    return IsWithin(chosen.front(), FindNext(place)) || !IsPartOf(tree, text, objects.front());
  };
  if (!isPart && (chosen.empty() ? isBeside() : isApart())) return place;
  const PageReferences page(tree, objects.front().page);
  Nodes heard = CollectContentKids(text);
  std::erase_if(heard, [&](const Node& reference) {
    // A text does not go on in a frame.
    return !page.IsHeard(reference) || (!isPart && IsWithin(FindFrameInText(reference), text));
  });

  // Behind these the new text is heard, in front of those.
  const auto isChosen = [&](const Node& one) { return std::ranges::find(chosen, one) != chosen.end(); };
  const Nodes shown = tree.GetNodesOfContentItem(LeaveLinesOut(objects));
  const auto begin =
      isPart ? std::ranges::find_first_of(std::as_const(heard), shown) : FindRest(tree, heard, objects.front());
  if (std::all_of(begin, heard.cend(), isChosen)) return place;
  if (begin == heard.cbegin()) return {place.parent, text->GetPrevSibling(), place.page};
  if (!isText && !HoldsTextsOrPictures(text)) {
    Nodes rest(begin, heard.cend());
    std::erase_if(rest, isChosen);
    if (!AreTextsApart({heard.cbegin(), begin}, rest, objects.front().page, box)) return place;
  }
  // Tables stay whole, which some word processors have in a paragraph.
  Node last = begin[-1];
  for (Node above = last; above != text; above = above->GetParentNode())
    if (HasFixedKids(above)) last = above;
  const auto staysInFront = [&](const Node& one) { return isChosen(one) || IsWithin(one, last); };
  if (std::all_of(begin, heard.cend(), staysInFront)) return place;
  const Nodes parts = PartBefore(tree, FindNext({last->GetParentNode(), last, nullptr}, text), text);
  if (!IsOfType(text, {u"Figure"}) || parts.empty()) return place;
  // A caption alone needs no figure.
  const Node rest = parts.back();
  if (const auto held = PartsOf(rest); held.pictures.empty() && held.ownContent.empty()) {
    KeepCaptions(tree, rest);
    tree.DeleteWhenEmpty(rest);
  }
  return place;
}

}  // namespace lumarch
