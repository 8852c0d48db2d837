#include "engine/order/places/text_parter.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/tagtree/element_kinds.h"

namespace lumarch {

using Node = ITagTree::Node;
using Nodes = ITagTree::Nodes;

namespace {

/// Whether the object is the next line of the text before it. A note at the foot of the page is none.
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

bool StandsBeside(const Node& text, int pageIndex, const FloatRect& box) {
  const FloatRect own = Unite(text->GetPageIndexes()[pageIndex]);
  return HasExtent(own) && (own.right <= box.left || box.right <= own.left) && own.bottom < box.top &&
         box.bottom < own.top;
}

/// Returns the first of the references to a text that is heard behind the object. When a text only goes on over the
/// page, it stays whole around a note at the foot, and there is no such reference.
Nodes::const_iterator FindRest(const TaggedPage& page, const Nodes& references, const PageObjectLocation& object) {
  const ReadingOrder order(page);
  const std::vector<PageObjectLocation> objectsBefore = order.GetBefore(object);
  const Nodes before = page.tree.GetNodesOfContentItem(objectsBefore);
  const std::set<Node> ahead(before.begin(), before.end());
  const int place = order.GetPart(object).place;
  const auto isAhead = [&](const Node& one) {
    return ahead.contains(one) || one->GetPageIndex() < page.index ||
           order.FindPlace(one->GetReferencedObject()).value_or(place) < place;
  };
  const auto rest = std::find_if(references.rbegin(), references.rend(), isAhead).base();
  const bool isOnPage = rest != references.end() && (*rest)->GetPageIndex() == page.index;
  return isOnPage || StandsRightBelow(object, objectsBefore) ? rest : references.end();
}

}  // namespace

Node FindNext(const TagNodeInsertPos& place, const Node& top) {
  Node next = place.anchor ? GetNextSibling(place.anchor) : place.parent->GetChild(0);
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

TagNodeInsertPos OpenTextAround(const TaggedPage& page, const TagNodeInsertPos& place,
                                const std::vector<PageObjectLocation>& objects, const FloatRect& box) {
  const Node text = place.anchor;
  if (!text || !(IsTextType(text->GetRoleMappedType()) || IsInline(text))) return place;
  const Nodes chosen = page.tree.GetNodesOfContentItem(objects);
  const bool isPart = std::ranges::any_of(chosen, [&](const Node& reference) { return IsWithin(reference, text); });
  // Content that has its own place behind the text stays there.
  if (!isPart && (!chosen.empty() || StandsBeside(text, page.index, box))) return place;
  const PageReferences content(page);
  Nodes heard = CollectContentKids(text);
  std::erase_if(heard, [&](const Node& reference) { return !content.IsHeard(reference); });

  // The new text is heard between the references in front of `begin` and the rest.
  const auto isChosen = [&](const Node& one) { return std::ranges::find(chosen, one) != chosen.end(); };
  const auto begin =
      isPart ? std::find_if(heard.cbegin(), heard.cend(), isChosen) : FindRest(page, heard, objects.front());
  if (std::all_of(begin, heard.cend(), isChosen)) return place;
  if (begin == heard.cbegin()) return {place.parent, text->GetPrevSibling(), place.page};
  // A table stays whole, even when a word processor has put it into the paragraph.
  Node last = begin[-1];
  for (Node above = last; above != text; above = above->GetParentNode())
    if (HasFixedKids(above)) last = above;
  const auto staysInFront = [&](const Node& one) { return isChosen(one) || IsWithin(one, last); };
  if (std::all_of(begin, heard.cend(), staysInFront)) return place;
  PartBefore(page.tree, FindNext({last->GetParentNode(), last, nullptr}, text), text);
  return place;
}

}  // namespace lumarch
