/*
 * Content that is tagged anew is split here into loose objects and elements that can move as they
 * are. The constructor collects the links, pictures and spoken elements around the objects, gives
 * their content marks of its own and keeps in `whole_` those that one group covers completely.
 * `TagInto` then walks a group in order, tags runs of loose objects, moves whole elements between
 * them and passes the anchor along. `Unite` and `PutInOrder` tidy up the result, so they need the
 * `whole_` and the places gathered before anything moved. `TagWithWholeElements` does this page by
 * page and takes the links over the content last.
 */
#include "engine/order/tagging/whole_elements.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/content/replacement_text.h"
#include "engine/content/sequence_cutter.h"
#include "engine/document/undo_manager.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/piece_order.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/order/places/kid_place.h"
#include "engine/order/tagging/link_tagger.h"
#include "engine/order/tagging/link_taker.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "engine/tagtree/kept_entries_undo_item.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_object.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

// `SaysHowToSpeak` tests these kinds and `TakeWhatIsSpoken` copies them. A kind added here changes
// both which elements go along and what survives when one is dissolved.
constexpr uint32_t kSpokenTexts[] = {kStructLanguage, kStructAlternateText, kStructExpansion, kStructActualText};
/// Entries that say how an element is spoken. The associated files may give a formula in MathML.
constexpr const char* kSpokenEntries[] = {"AF", "Phoneme", "PhoneticAlphabet"};

bool IsFigureOrFormula(const ITagTree::Node& element) { return IsOfType(element, {u"Figure", u"Formula"}); }

/// Whether the element tells the language of its content, or what is spoken in place of it.
bool SaysHowToSpeak(const ITagTree::Node& element) {
  // On any other kind of element, such entries don't count, so it doesn't go along because of
  // them.
  if (!IsInline(element) && !IsFigureOrFormula(element) && !IsTextType(element->GetRoleMappedType())) return false;
  const auto hasEntry = [&](const char* key) {
    return PDFDictionaryGetElement(element->GetNodeDict(), key) != nullptr;
  };
  // A text that is there but empty counts as none, whereas one of the dictionary entries counts as
  // soon as it exists.
  return std::ranges::any_of(kSpokenTexts, [&](uint32_t kind) { return !element->GetText(kind).empty(); }) ||
         std::ranges::any_of(kSpokenEntries, hasEntry) ||
         HasMathMLElements(StructNodeGetElement(element->GetHostNode()));
}

/// Moves the captions out of the figure when all else in it is taken, so that the picture keeps its text.
void LeaveCaptions(CTagTree& tree, const PageReferences& page, const ITagTree::Node& figure,
                   std::set<ITagTree::Node> taken) {
  // With picture A and caption B in a figure, taking A and B ends here, because the figure goes as
  // a whole. Taking A alone passes, and the test below succeeds once B is counted in. If a picture
  // C stays behind, that test fails too and the captions are left where they are.
  if (!IsOfType(figure, {u"Figure"}) || page.ConsistsOf(figure, taken)) return;
  for (const ITagTree::Node& caption : PartsOf(figure).captions)
    for (const ITagTree::Node& reference : CollectContentKids(caption)) taken.insert(reference);
  if (page.ConsistsOf(figure, taken)) KeepCaptions(tree, figure);
}

}  // namespace

// What the other element says replaces what this one said, and where the other one has nothing,
// this one keeps its own.
void TakeWhatIsSpoken(QPD_Document* document, ITagTreeNode& element, ITagTreeNode& other) {
  for (const uint32_t kind : kSpokenTexts)
    if (const std::u16string text = other.GetText(kind); !text.empty()) element.SetText(kind, text);
  for (const char* key : kSpokenEntries) {
    QPD_Object* value = PDFDictionaryGetElement(other.GetNodeDict(), key);
    if (!value) continue;
    // The undo item has to be filled before the entry is written, or it would keep the new value
    // instead of the old one.
    auto undo = std::make_unique<KeptEntriesUndoItem>(document);
    undo->Keep(element.GetNodeDict(), key);
    GetUndoManager().AddUndoItem(document, std::move(undo));
    // The value stays in the other element's dictionary, so this one gets a copy.
    PDFDictionarySetAt(element.GetNodeDict(), key, PDFObjectClone(value, 0), document);
  }
}

WholeElements::WholeElements(const TaggedPage& page, const std::vector<Objects>& groups)
    : page_(page), tree_(page.tree) {
  std::map<QPD_PageObjectHolder*, std::set<uint64_t>> inElements;
  std::vector<std::pair<Objects, std::set<ITagTree::Node>>> chosen;
  std::map<ITagTree::Node, bool> known;
  const auto canGoAlong = [&](const ITagTree::Node& element) {
    // Objects of a group share many of their ancestors, so the answer for each element is
    // remembered after the first test.
    const auto [entry, isNew] = known.try_emplace(element);
    if (isNew) entry->second = IsLink(element) || IsFigureOrFormula(element) || SaysHowToSpeak(element);
    return entry->second;
  };
  for (const Objects& group : groups) {
    auto& [objects, elements] = chosen.emplace_back();
    for (const PageObjectLocation& object : group) {
      bool isInside = false;
      // The climb goes on to the top, because elements can be nested: for a span with a language
      // in a link, both are candidates.
      for (auto element = FindElement(object); element; element = element->GetParentNode()) {
        if (!canGoAlong(element)) continue;
        elements.insert(element);
        if (PageObjectGetType(GetObjectAtLocation(object)) == kPageObjectText) worded_.insert(element);
        isInside = true;
      }
      // Objects outside all candidates need no marks of their own and can't complete an element,
      // so they are left out of the comparison.
      if (!isInside) continue;
      objects.push_back(object);
      for (const PageObjectLocation& part : CollectReplacedObjects(object)) inElements[part.list].insert(part.position);
    }
  }
  // `whole_` stays empty then and the page content is not edited. `TagInto` treats each object as
  // a loose one.
  if (inElements.empty()) return;
  {
    // Without this step, one reference could cover a chosen object and one that stays, and the
    // element would pass for completely taken. The block ends the edit before the references of
    // the page are read.
    PageContentEdit edit(tree_.GetDocument());
    for (const auto& [list, positions] : inElements) SeparateObjects(edit, &tree_, page_, list, positions);
  }
  const PageReferences content(page_);
  // Groups are compared one by one. A link with one word in the first group and another in the
  // second is whole in neither, so it stays and loses both words.
  for (const auto& [objects, elements] : chosen) {
    const ITagTree::Nodes nodes = tree_.GetNodesOfContentItem(objects);
    const std::set<ITagTree::Node> references(nodes.begin(), nodes.end());
    // Captions have to leave first, so that the figure is then judged by what it still holds.
    for (const ITagTree::Node& element : elements) LeaveCaptions(tree_, content, element, references);
    std::ranges::copy_if(elements, std::inserter(whole_, whole_.end()),
                         [&](const ITagTree::Node& element) { return content.ConsistsOf(element, references); });
  }
}

ITagTree::Node WholeElements::FindElement(const PageObjectLocation& object) {
  const auto node = tree_.FindObjectContentRefRaw(PDFPageGetDict(page_), object.list, GetObjectAtLocation(object));
  return node ? node->GetParentNode() : nullptr;
}

ITagTree::Node WholeElements::FindWhole(const PageObjectLocation& object, const ITagTree::Node& element,
                                        bool isAmongTexts) {
  const int type = PageObjectGetType(GetObjectAtLocation(object));
  // A line drawn among words, such as one in a figure without an alternate text, counts as part of
  // the text. In a figure that has a text but no words of the groups, it is a picture.
  const auto belongsToText = [&](const ITagTree::Node& figure) {
    return type == kPageObjectText ||
           (isAmongTexts && type == kPageObjectPath && (worded_.contains(figure) || !SaysHowToSpeak(figure)));
  };
  ITagTree::Node whole;
  // The climb ends at the first ancestor that also holds the target, since that one can't move
  // into its own descendant. Later hits replace earlier ones, so the outermost whole element wins.
  for (auto above = FindElement(object); above && !IsWithin(element, above); above = above->GetParentNode()) {
    // An element that doesn't fit the new one is dissolved. Words that turn out to be no picture are spoken themselves,
    // and a picture without a text says nothing in a larger one.
    const bool isDissolved = IsFigureOrFormula(element) ? IsFigureOrFormula(above) && !SaysHowToSpeak(above)
                                                        : IsOfType(above, {u"Figure"}) && belongsToText(above);
    if (whole_.contains(above) && !isDissolved) whole = above;
  }
  return whole;
}

std::set<uint64_t> WholeElements::FindSignsOfFormulas(const ITagTree::Node& element, const Objects& group) {
  const auto isFormula = [](const ITagTree::Node& whole) { return IsOfType(whole, {u"Formula"}); };
  // Without a whole formula no object can be its sign, and the pieces needn't be made.
  if (std::ranges::none_of(whole_, isFormula)) return {};
  // Boxes are kept per formula and object list. Artifacts are tested after the loop, when the
  // boxes are complete, because a sign may come before the formula's other objects in the group.
  std::map<std::pair<ITagTree::Node, QPD_PageObjectHolder*>, FloatRect> formulas;
  ContentPieces artifacts;
  for (const PageObjectLocation& object : group) {
    const ContentPiece piece = MakePiece(object, {});
    const auto whole = FindWhole(object, element, /*isAmongTexts=*/true);
    if (whole && isFormula(whole)) {
      FloatRect& box = formulas[{whole, object.list}];
      box = FloatRectUnion(box, piece.rect);
    } else if (IsArtifact(piece)) {
      artifacts.push_back(piece);
    }
  }
  std::set<uint64_t> signs;
  for (const ContentPiece& artifact : artifacts)
    for (const auto& [formula, box] : formulas)
      if (formula.second == artifact.list && MayPaintOver(box, artifact.rect)) signs.insert(artifact.position);
  return signs;
}

std::u16string WholeElements::FindLanguage(const PageObjectLocation& object, const ITagTree::Node& element) {
  std::u16string language;
  // The nearest language wins. The climb stops at an ancestor shared with the target, whose
  // language holds there as well.
  for (auto above = FindElement(object); above && language.empty() && !IsWithin(element, above);
       above = above->GetParentNode())
    language = above->GetText(kStructLanguage);
  return language;
}

ITagTree::Node WholeElements::FindOnlyElement(const ITagTree::Node& element, bool hasLinesBeside) {
  // This may be a content reference as well as an element; `Unite` turns it down because it isn't
  // in `whole_`.
  if (element->GetChildCount() == 1) return element->GetLastChild();
  ITagTree::Node only;
  // With lines beside it, marked content is passed over: content, figure, content gives the
  // figure, but a figure and a link give null.
  for (int i = 0; const auto kid = hasLinesBeside ? element->GetChild(i) : nullptr; ++i) {
    if (kid->GetKind() == kStructMarkedContent) continue;
    if (only || !IsFigureOrFormula(kid)) return nullptr;
    only = kid;
  }
  return only;
}

void WholeElements::Unite(const ITagTree::Node& element, bool hasLinesBeside) {
  if (IsGrouping(element)) return;
  // Links are never dissolved, and a picture goes up in another picture or formula but not in a
  // text.
  const auto canUnite = [&](const ITagTree::Node& kid) {
    // A formula that is chosen alone for another type is no formula, unless it says how it is spoken.
    const bool isPicture = IsFigureOrFormula(kid) && (IsOfType(kid, {u"Figure"}) || SaysHowToSpeak(kid));
    return whole_.contains(kid) && !IsLink(kid) && (!isPicture || IsFigureOrFormula(element));
  };
  // Each round dissolves one level, so a chain of nested elements is taken apart from the outside
  // in, and what an inner one says replaces what came from further out.
  for (auto kid = FindOnlyElement(element, hasLinesBeside); kid && canUnite(kid);) {
    TakeWhatIsSpoken(tree_.GetDocument(), *element, *kid);
    // Kids go from last to first, each right behind `kid`: of 1, 2, 3 first 3 moves, then 2 in
    // front of it, then 1, which keeps their order. A failed move has to end this, because the
    // last child would stay the same forever.
    while (const auto inner = kid->GetLastChild())
      if (!tree_.MoveNode(inner, element, kid)) return;
    tree_.DeleteNode(kid, /*recordUndo=*/true);
    kid = FindOnlyElement(element, hasLinesBeside);
  }
  // A paragraph that was moved into an element without room for blocks becomes a span and keeps
  // its language and texts.
  for (int i = 0; const auto kid = TakesNoBlocks(element) ? element->GetChild(i) : nullptr; ++i)
    if (whole_.contains(kid) && IsTextType(kid->GetRoleMappedType())) kid->SetType(u"Span");
}

void WholeElements::PutInOrder(const ITagTree::Node& element, const std::map<ITagTree::Node, size_t>& places) {
  if (IsFigureOrFormula(element)) return;
  std::vector<std::pair<size_t, ITagTree::Node>> kids;
  for (int i = 0; const auto kid = element->GetChild(i); ++i) {
    PutInOrder(kid, places);
    // Kids with places 4, none and 1 get the keys 4, 4 and 1. The stable sort makes that third,
    // first, second, so the one without a place still follows its neighbour.
    const auto first = FindReference(kid, [&](const ITagTree::Node& reference) { return places.contains(reference); });
    // A kid that has nothing of the group stays behind what is in front of it.
    kids.emplace_back(first ? places.at(first) : kids.empty() ? 0 : kids.back().first, kid);
  }
  if (std::ranges::is_sorted(kids, {}, &std::pair<size_t, ITagTree::Node>::first)) return;
  std::ranges::stable_sort(kids, {}, &std::pair<size_t, ITagTree::Node>::first);
  // Without an anchor, the first kid goes to the front, and each of the others goes behind the one
  // before it.
  ITagTree::Node last;
  for (const auto& [place, kid] : kids) {
    tree_.MoveNode(kid, element, last);
    last = kid;
  }
}

void WholeElements::PutIntoLink(const ITagTree::Node& picture) {
  const auto link = picture->GetLastChild();
  if (picture->GetChildCount() != 1 || !IsOfType(link, {u"Link"})) return;
  // The link has to leave the picture before the picture can go into it. The picture becomes its
  // first kid, in front of what the link held.
  if (!tree_.MoveNode(link, picture->GetParentNode(), picture) || !tree_.MoveNode(picture, link, nullptr)) return;
  for (auto kid = GetNextSibling(picture); kid;) {
    // Once the kid has moved, its next sibling would be looked for inside the picture.
    const auto next = GetNextSibling(kid);
    // Kids that refer to an object, such as the link's annotation, stay in the link beside the
    // picture.
    if (!kid->GetReferencedObject()) tree_.MoveNode(kid, picture, picture->GetLastChild());
    kid = next;
  }
  Unite(picture);
}

ITagTree::Node WholeElements::TagInto(ContentTagger& tagger, const ITagTree::Node& element, const Objects& group,
                                      ITagTree::Node anchor) {
  // Words that are taken out of a text in another language are still spoken in that language.
  std::set<std::u16string> languages;
  // This must be read before anything moves, because it depends on the old ancestors. An element
  // that already has content keeps its language as it is.
  if (!element->GetLastChild())
    for (const PageObjectLocation& object : group) languages.insert(FindLanguage(object, element));
  const bool holdsText = std::ranges::any_of(group, [](const PageObjectLocation& object) {
    return PageObjectGetType(GetObjectAtLocation(object)) == kPageObjectText;
  });
  bool hasLinesBeside = IsFigureOrFormula(element) && !element->GetLastChild();
  const std::set<uint64_t> signs = FindSignsOfFormulas(element, group);
  std::map<ITagTree::Node, size_t> places;
  // A reference that covers objects 2 and 3 gets place 2, as `emplace` keeps the first one.
  for (size_t i = 0; !whole_.empty() && i < group.size(); ++i)
    for (const auto& reference : tree_.GetNodesOfContentItem({group[i]})) places.emplace(reference, i);
  Objects run;
  std::set<ITagTree::Node> moved;
  ITagTree::Node last;
  const auto finishRun = [&] {
    const auto reference =
        run.empty() ? nullptr : tree_.TagPageContent(tagger, std::exchange(run, {}), element, anchor);
    if (reference) anchor = last = reference;
  };
  for (const PageObjectLocation& object : group) {
    // A sign is skipped without ending the run, and stays the artifact it is.
    if (signs.contains(object.position)) continue;
    const auto whole = FindWhole(object, element, holdsText);
    if (!whole) {
      // A loose object that can be heard means that the picture isn't alone with its lines, so
      // `Unite` must not look past it.
      hasLinesBeside = hasLinesBeside && !IsHeardThrough(nullptr, GetObjectAtLocation(object));
      run.push_back(object);
      continue;
    }
    // The loose objects in front have to be tagged first, so that the anchor is behind them when
    // the whole element moves.
    finishRun();
    tagger.PassTagged(object);
    // The element moves at its first object. For a, b, c, d with b and d in one link, the result
    // is a, the link with b and d, then c.
    if (!moved.insert(whole).second) continue;
    tree_.MoveNode(whole, element, anchor);
    anchor = last = whole;
  }
  finishRun();
  Unite(element, hasLinesBeside);
  // `Unite` may have dissolved the element. Its kids are then directly in the target, and that is
  // sorted instead.
  for (const auto& whole : moved) PutInOrder(tree_.ContainsNode(whole) ? whole : element, places);
  // Objects without a language add an empty one, so German words mixed with unmarked ones give two
  // entries and nothing is set. A language that the element has by now wins.
  if (languages.size() == 1 && !languages.begin()->empty() && element->GetText(kStructLanguage).empty())
    element->SetText(kStructLanguage, *languages.begin());
  return last && !tree_.ContainsNode(last) ? element->GetLastChild() : last;
}

namespace {

WholeElements::Objects PutInReadingOrder(const TaggedPage& page, const WholeElements::Objects& objects,
                                         const ContentPieces& pieces) {
  // Objects that can't be edited can't be split either, so they keep the order they were given in.
  if (!CanEditObjects(objects)) return objects;
  return SplitTextObjects(page.tree.GetDocument(), page, SortByReading(&page.tree, page, pieces));
}

}  // namespace

ITagTree::Node TagWithWholeElements(QPD_Document* document, const std::vector<PageObjectLocation>& objects,
                                    const ITagTree::Node& element, const ITagTree::Node& anchor) {
  const auto tree = FindTagTree(document);
  if (!tree || !CanTagObjects(objects)) return nullptr;
  const EditScope edit(document);
  ITagTree::Node last;
  bool isTagged = false;
  std::vector<std::pair<TaggedPage, std::vector<QPD_Dictionary*>>> links;
  // Each round takes a run of neighbouring objects on the same page, since tagging works on one
  // page at a time.
  for (auto first = objects.begin(), end = first; first != objects.end(); first = end) {
    end = std::find_if(first, objects.end(), [&](const auto& object) { return object.page != first->page; });
    const TaggedPage page(*tree, first->page);
    ContentPieces pieces;
    std::transform(first, end, std::back_inserter(pieces), [](const auto& object) { return MakePiece(object, {}); });
    // The links are looked for while the content is still tagged as before, and taken once all
    // pages are done.
    links.emplace_back(page, FindLinksOverNewText(page, pieces));
    const WholeElements::Objects ofPage = PutInReadingOrder(page, {first, end}, pieces);
    if (ofPage.empty()) continue;
    const auto heard = std::ranges::find_if(ofPage, [&](const PageObjectLocation& object) {
      return IsHeardThrough(FindReferenceTo(*tree, object), GetObjectAtLocation(object));
    });
    // The place comes from the first object that is heard, so that a line or ground in front
    // doesn't decide it. Later pages go on behind what the earlier ones left.
    if (!last) last = anchor ? anchor : FindKidBefore(page, element, heard == ofPage.end() ? ofPage[0] : *heard);
    WholeElements whole(page, {ofPage});
    ContentTagger tagger(*tree);
    if (const auto node = whole.TagInto(tagger, element, ofPage, last)) {
      last = node;
      isTagged = true;
    }
    tagger.MoveTogether();
  }
  if (!isTagged) return nullptr;
  for (const auto& [page, ofPage] : links) TakeLinks(page, element, ofPage);
  // Taking the links may have moved or dissolved the last node. Otherwise the climb below turns a
  // nested node into a direct kid of the element, and this test guarantees that it ends.
  if (!tree->ContainsNode(last) || !IsWithin(last, element)) return element->GetLastChild();
  while (last->GetParentNode() != element) last = last->GetParentNode();
  return last;
}

bool TagItemsWithWholeElements(QPD_Document* document, const std::vector<std::shared_ptr<IPDFTreeNode>>& items,
                               const ITagTree::Node& element, const ITagTree::Node& anchor) {
  ItemPages pages;
  std::vector<PageObjectLocation> objects;
  for (const auto& item : items) {
    const auto content = std::dynamic_pointer_cast<CPDF_ContentItem>(item);
    // One item that isn't page content sends the whole list to the plain way. Nothing has been
    // tagged by then, because the loop just locates objects.
    if (!content || !content->GetPageObject())
      return !FindTagTree(document)->TagContentItems(items, element, anchor).empty();
    objects.push_back(pages.Locate(*content));
  }
  return TagWithWholeElements(document, objects, element, anchor) != nullptr;
}

}  // namespace lumarch
