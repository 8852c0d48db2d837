/*
 * Tags page content into an element while links, figures and elements that say how they are spoken
 * go along undivided. The constructor separates the content of such elements and notes in whole_
 * which of them a single group covers completely. TagInto then moves those as nodes, tags what
 * lies between them in runs, and lets Unite remove a level that has become needless. TakeLinks
 * brings link annotations together with the content under them. TagWithWholeElements collects the
 * annotations of a page before it changes that page, tags page by page, and calls TakeLinks when
 * all pages are done.
 */
#include "engine/order/whole_elements.h"

#include <algorithm>
#include <map>
#include <utility>

#include "engine/content/content_items_edit.h"
#include "engine/content/content_limits.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/content/rects.h"
#include "engine/content/replacement_text.h"
#include "engine/content/sequence_cutter.h"
#include "engine/content/text_measures.h"
#include "engine/order/emptied_elements.h"
#include "engine/order/link_tagger.h"
#include "engine/order/order_tagger.h"
#include "engine/order/page_references.h"
#include "engine/order/piece_order.h"
#include "engine/order/structure_place.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

/// Some writers put the annotation beside its text, without a "Link" around both.
bool IsLink(const ITagTree::Node& element) {
  if (IsOfType(element, {u"Link"})) return true;
  // For an element that is not inline, the condition is null at once and the loop never runs, so a
  // block with a link annotation among its kids does not count as a link.
  for (int i = 0; const auto kid = IsInline(element) ? element->GetChild(i) : nullptr; ++i)
    if (IsLinkAnnotation(kid->GetReferencedObject())) return true;
  return false;
}

// SaysHowToSpeak tests these kinds and TakeSpokenTexts copies them, so a kind added here both
// keeps an element whole and survives when Unite dissolves it.
constexpr uint32_t kSpokenTexts[] = {kStructLanguage, kStructAlternateText, kStructExpansion, kStructActualText};

bool IsPicture(const ITagTree::Node& element) { return IsOfType(element, {u"Figure", u"Formula"}); }

/// It says in which language its content is spoken, or what is spoken instead.
bool SaysHowToSpeak(const ITagTree::Node& element) {
  return (IsInline(element) || IsPicture(element) || IsTextType(element->GetRoleMappedType())) &&
         std::ranges::any_of(kSpokenTexts, [&](uint32_t kind) { return !element->GetText(kind).empty(); });
}

// A PDF rectangle may name its corners in any order. GoesOn compares heights with bottom and top,
// which needs them sorted.
FloatRect GetRect(QPD_Dictionary* annotation) {
  FloatRect rect = PDFDictionaryGetRect(annotation, "Rect");
  FloatRectNormalize(&rect);
  return rect;
}

/// The next text is painted right behind the other.
bool FollowsDirectly(const ContentPiece& last, const ContentPiece& next) {
  // Walks through the list from the object of last to that of next and fails on the first visible
  // text between them. If last ends at character 4 of object 7 and next starts at character 2 of
  // object 9, then object 7 from character 5, all of object 8 and characters 0 and 1 of object 9
  // must show nothing. Objects other than text do not interrupt. Two pieces of the same object, or
  // a next that comes first, give false.
  if (last.list != next.list || !last.IsText() || !next.IsText()) return false;
  const auto saysNothing = [](QPD_PageObject* object, int first, int end) {
    return PageObjectGetType(object) != kPageObjectText || HoldsNothingVisible(object, first, end);
  };
  bool isBetween = false;
  for (const auto& [position, object] : ListObjects(last.list)) {
    const int count = TextObjectCountChars(object);
    if (position == next.position) return isBetween && saysNothing(object, 0, next.first);
    if (isBetween && !saysNothing(object, 0, count)) return false;
    if (position != last.position) continue;
    if (!saysNothing(object, last.last + 1, count)) return false;
    isBetween = true;
  }
  return false;
}

/// A link over several lines has an annotation on each, and is one all the same.
bool GoesOn(QPD_Dictionary* link, const ContentPiece& last, QPD_Dictionary* other, const ContentPiece& next) {
  const FloatRect rect = GetRect(link);
  const float height = GetCentre(GetRect(other)).y;
  // The other annotation must be on another line: with a link from 700 to 712, one centred at 692
  // can go on, one centred at 706 cannot.
  return (height < rect.bottom || height > rect.top) && PDFLinksLeadAlike(link, other) && FollowsDirectly(last, next);
}

}  // namespace

// A text of the other replaces that of the element; where the other has none, the element keeps
// its own.
void TakeSpokenTexts(ITagTreeNode& element, ITagTreeNode& other) {
  for (const uint32_t kind : kSpokenTexts)
    if (const std::u16string text = other.GetText(kind); !text.empty()) element.SetText(kind, text);
}

// Collects the candidates above each object, separates their objects, and only then checks which
// candidates are complete, since the check needs references that cover nothing beyond the chosen
// objects.
WholeElements::WholeElements(CTagTree& tree, QPD_Page* page, const std::vector<Objects>& groups)
    : tree_(tree), page_(page) {
  std::map<QPD_PageObjectHolder*, std::set<uint64_t>> inElements;
  std::vector<std::pair<Objects, std::set<ITagTree::Node>>> chosen;
  std::map<ITagTree::Node, bool> known;
  const auto canGoAlong = [&](const ITagTree::Node& element) {
    // Objects of one group share many ancestors, so the answer is kept for each element and worked
    // out once.
    const auto [entry, isNew] = known.try_emplace(element);
    if (isNew) entry->second = IsLink(element) || IsOfType(element, {u"Figure"}) || SaysHowToSpeak(element);
    return entry->second;
  };
  for (const Objects& group : groups) {
    auto& [objects, elements] = chosen.emplace_back();
    for (const PageObjectLocation& object : group) {
      bool isInside = false;
      // The walk goes on to the root, because a link may stand in a figure and each of them may
      // turn out to be whole.
      for (auto element = FindElement(object); element; element = element->GetParentNode()) {
        if (!canGoAlong(element)) continue;
        elements.insert(element);
        isInside = true;
      }
      if (!isInside) continue;
      objects.push_back(object);
      for (const PageObjectLocation& part : CollectReplacedObjects(object)) inElements[part.list].insert(part.position);
    }
  }
  // Without candidates the page content is not edited at all, and whole_ stays empty.
  if (inElements.empty()) return;
  {
    // The block ends the edit before PageReferences reads the page below.
    PageContentEdit edit(tree_.GetDocument());
    for (const auto& [list, positions] : inElements) SeparateObjects(edit, &tree_, page_, list, positions);
  }
  const PageReferences content(tree_, page_);
  for (const auto& [objects, elements] : chosen) {
    const ITagTree::Nodes nodes = tree_.GetNodesOfContentItem(objects);
    const std::set<ITagTree::Node> references(nodes.begin(), nodes.end());
    // The references are those of one group only. A link with one word in each of two groups is
    // complete in neither, stays out of whole_, and has its words tagged one by one.
    std::ranges::copy_if(elements, std::inserter(whole_, whole_.end()),
                         [&](const ITagTree::Node& element) { return content.ConsistsOf(element, references); });
  }
}

// Gives the parent of the object's reference, or null when the object is not tagged.
ITagTree::Node WholeElements::FindElement(const PageObjectLocation& object) {
  const auto node = tree_.FindObjectContentRefRaw(PDFPageGetDict(page_), object.list, GetObjectAtLocation(object));
  return node ? node->GetParentNode() : nullptr;
}

ITagTree::Node WholeElements::FindLink(const PageObjectLocation& object) {
  auto element = FindElement(object);
  while (element && !IsLink(element)) element = element->GetParentNode();
  return element;
}

// Each hit replaces the one before, so the result is the outermost whole element. The climb ends
// at an ancestor that also holds the target element, which could not be moved into its own
// descendant.
ITagTree::Node WholeElements::FindWhole(const PageObjectLocation& object, const ITagTree::Node& element) {
  const bool isText = PageObjectGetType(GetObjectAtLocation(object)) == kPageObjectText;
  ITagTree::Node whole;
  for (auto above = FindElement(object); above && !IsWithin(element, above); above = above->GetParentNode()) {
    // Words that turn out to be no picture are spoken themselves.
    const bool isNoPicture = isText && IsOfType(above, {u"Figure"}) && !IsPicture(element);
    // A word in a link in a figure, both whole, gives the figure when the target is a figure too,
    // but only the link when the target is a paragraph.
    if (whole_.contains(above) && !isNoPicture) whole = above;
  }
  return whole;
}

// Gives the nearest language above the object. An ancestor that also holds the element ends the
// search, for its language reaches the element anyway.
std::u16string WholeElements::FindLanguage(const PageObjectLocation& object, const ITagTree::Node& element) {
  std::u16string language;
  for (auto above = FindElement(object); above && language.empty() && !IsWithin(element, above);
       above = above->GetParentNode())
    language = above->GetText(kStructLanguage);
  return language;
}

// Replaces an only kid by that kid's own kids, again and again while the new only kid is whole
// too. This avoids a paragraph in a paragraph after a complete element was moved in.
void WholeElements::Unite(const ITagTree::Node& element) {
  if (IsGrouping(element)) return;
  const auto canUnite = [&](const ITagTree::Node& kid) {
    // A link must remain an element to keep its meaning, and a picture may dissolve only into
    // another picture.
    return whole_.contains(kid) && !IsLink(kid) && (!IsPicture(kid) || IsPicture(element));
  };
  for (auto kid = element->GetLastChild(); element->GetChildCount() == 1 && canUnite(kid);) {
    TakeSpokenTexts(*element, *kid);
    // Kids are taken from the last to the first and each is put in front, which keeps their order:
    // of a, b, c first c moves, then b before it, then a. A failed move returns before the kid is
    // deleted, so nothing left in it is lost.
    while (const auto inner = kid->GetLastChild())
      if (!tree_.MoveNode(inner, element, nullptr)) return;
    tree_.DeleteNode(kid, /*recordUndo=*/true);
    kid = element->GetLastChild();
  }
  // Where blocks are not allowed, whole text elements that remain become spans and so keep their
  // language or replacement text.
  for (int i = 0; const auto kid = TakesNoBlocks(element) ? element->GetChild(i) : nullptr; ++i)
    if (whole_.contains(kid) && IsTextType(kid->GetRoleMappedType())) kid->SetType(u"Span");
}

// Turns a picture around a link into a link around the picture: Figure(Link(content, annotation))
// becomes Link(Figure(content), annotation).
void WholeElements::PutIntoLink(const ITagTree::Node& picture) {
  const auto link = picture->GetLastChild();
  if (picture->GetChildCount() != 1 || !IsOfType(link, {u"Link"})) return;
  // The link has to leave the picture first, or the picture would be moved into its own
  // descendant. A null anchor makes the picture the link's first kid, so what the loop has to sort
  // comes behind it.
  if (!tree_.MoveNode(link, picture->GetParentNode(), picture) || !tree_.MoveNode(picture, link, nullptr)) return;
  for (auto kid = GetNextSibling(picture); kid;) {
    // Taken before the move, after which the kid has other siblings.
    const auto next = GetNextSibling(kid);
    if (!kid->GetReferencedObject()) tree_.MoveNode(kid, picture, picture->GetLastChild());
    kid = next;
  }
  Unite(picture);
}

// Works in two phases. The loop settles annotations that have a link already and only gathers
// pieces for new ones; afterwards all pieces are cut in one go. Cutting within the loop could
// shift the positions that earlier pieces were recorded with.
void WholeElements::TakeLinks(const ITagTree::Node& element, const std::vector<QPD_Dictionary*>& links) {
  if (links.empty()) return;
  struct NewLink {
    std::vector<QPD_Dictionary*> annotations;
    /// A "Link" that stands elsewhere without text; empty when there is none.
    ITagTree::Node former;
    size_t pieceCount;
  };
  std::vector<NewLink> newLinks;
  /// Of the new links, one after the other.
  ContentPieces pieces;
  std::vector<size_t> linkOfPiece;
  EmptiedElements emptied(tree_, page_);
  const PageReferences before(tree_, page_);
  for (QPD_Dictionary* annotation : links) {
    const auto reference = tree_.FindAnnotRefRaw(PDFPageGetDict(page_), annotation);
    const auto former = reference ? reference->GetParentNode() : nullptr;
    const bool isInLink = former && IsLink(former);
    // A link that has content of its own besides the annotation stays as it is.
    if (isInLink && former->GetChildCount() > 1 && !before.ConsistsOf(former, {})) continue;
    const ContentPieces content = FindContentUnder(annotation);
    if (content.empty()) {
      // A link over nothing gets no new element, for that would have no word. The one that it has goes along: it must
      // not keep an empty table alive.
      if (!isInLink || IsGrouping(element) || IsWithin(element, former)) continue;
      // Noted before the move, since the parent of former is a different one afterwards.
      const auto around = former->GetParentNode();
      tree_.MoveNode(former, element, element->GetLastChild());
      tree_.DeleteWhenEmpty(around);
      continue;
    }
    // Has to happen while the reference is still in its old place; what it leaves empty is deleted
    // at the very end, when the moves are done.
    if (reference) emptied.Watch(reference);
    // Each line of a link may have an annotation of its own.
    if (const auto link = FindLink({page_, content[0].list, content[0].position})) {
      AddToLink(link, annotation);
      continue;
    }
    const auto isTaken = [&](const ContentPiece& piece) {
      return piece.position == content[0].position && piece.first <= content[0].last && piece.last >= content[0].first;
    };
    if (const auto taken = std::ranges::find_if(pieces, isTaken); taken != pieces.end()) {
      // linkOfPiece runs parallel to pieces, so the index of the piece found leads to the link
      // that it belongs to.
      newLinks[linkOfPiece[taken - pieces.begin()]].annotations.push_back(annotation);
      continue;
    }
    // Only the link added last is compared, with its latest annotation and piece, so the lines of
    // one link must come one after the other in links.
    if (!newLinks.empty() && GoesOn(newLinks.back().annotations.back(), pieces.back(), annotation, content[0])) {
      newLinks.back().annotations.push_back(annotation);
      newLinks.back().pieceCount += content.size();
    } else {
      newLinks.push_back({{annotation}, isInLink ? former : nullptr, content.size()});
    }
    std::ranges::copy(content, std::back_inserter(pieces));
    // Fills the new places with the index of the latest link: three pieces for the first link and
    // two for the second give 0, 0, 0, 1, 1.
    linkOfPiece.resize(pieces.size(), newLinks.size() - 1);
  }
  if (!newLinks.empty()) {
    const Objects objects = MakeOwnSequences(tree_, page_, pieces);
    ContentTagger tagger(tree_);
    auto next = objects.begin();
    for (const NewLink& one : newLinks) {
      // Cuts the objects into one slice for each link: counts of 3 and 2 give objects 0 to 2 and 3
      // to 4. This relies on MakeOwnSequences returning one object for each piece, in the same
      // order.
      const auto first = std::exchange(next, next + static_cast<std::ptrdiff_t>(one.pieceCount));
      const auto link = PutAround(tagger, {first, next}, one.former, element);
      for (QPD_Dictionary* annotation : one.annotations) AddToLink(link, annotation);
    }
  }
  emptied.Delete();
}

void WholeElements::AddToLink(const ITagTree::Node& link, QPD_Dictionary* annotation) {
  QPD_Dictionary* page = PDFPageGetDict(page_);
  const auto reference = tree_.FindAnnotRefRaw(page, annotation);
  // An annotation that came along with its former link is in place already and gets no second
  // reference.
  if (!reference || reference->GetParentNode() != link)
    tree_.CreateAnnotRefNode({link, link->GetLastChild(), page}, annotation);
}

// Prefers visible text whose centre is in the rectangle, then a picture under its middle. Content
// outside of links comes before content in them, and an empty result means that there is nothing a
// link could be put around.
ContentPieces WholeElements::FindContentUnder(QPD_Dictionary* annotation) {
  const FloatRect rect = GetRect(annotation);
  const auto isArtifact = [&](const ContentPiece& piece) {
    const MarkItems marks = GetMarkItems(ObjectContainerGetAt(piece.list, piece.position));
    return std::ranges::count(marks, "Artifact", &MarkItem::GetTag) > 0;
  };
  ContentPieces content = CollectItemsInRect(page_, nullptr, rect, TextChoice::kCentres);
  std::erase_if(content, [&](const ContentPiece& piece) { return !piece.IsText() || isArtifact(piece); });
  // This is also true for an empty list, so an annotation without any text under it looks for
  // pictures too.
  if (std::ranges::all_of(content, IsBlankText)) {
    const FloatPoint centre = GetCentre(rect);
    const auto isUnder = [&](const ContentPiece& picture) {
      // A picture must have its own middle in the rectangle. A background from 0 to 600 has it at
      // 300 and is not taken by a link from 50 to 150.
      const FloatPoint middle = GetCentre(picture.rect);
      return FloatRectContainsPoint(rect, middle.x, middle.y) != 0;
    };
    content = CollectItemsAtPoint(page_, centre);
    for (ContentPiece& image : content)
      if (const auto form = FindTaggedForm(image); form && isUnder(*form)) image = *form;
    std::erase_if(content, [&](const ContentPiece& image) { return !isUnder(image) || isArtifact(image); });
  }
  const auto inLinks = std::ranges::stable_partition(content, [&](const ContentPiece& piece) {
    return !FindLink({page_, piece.list, piece.position});
  });
  const ContentPieces free(content.begin(), inLinks.begin());
  // With nothing but blanks outside of links, the content in links is returned, and TakeLinks then
  // adds the annotation to that link.
  if (std::ranges::all_of(free, IsBlankText)) return {inLinks.begin(), inLinks.end()};
  return CanTagPieces(page_, free, kTagAsReference) ? free : ContentPieces();
}

// Goes from the page inwards and returns the outermost enclosing form that is tagged as a whole,
// because then the form has the reference and not the image in it. Without such a form the result
// is empty.
std::optional<ContentPiece> WholeElements::FindTaggedForm(const ContentPiece& image) {
  QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page_);
  FloatMatrix matrix;
  for (QPD_PageObject* form : FindEnclosingForms(page_, image.list).value_or(std::vector<QPD_PageObject*>())) {
    if (tree_.FindObjectContentRefRaw(PDFPageGetDict(page_), list, form)) {
      const std::vector<ListedObject> siblings = ListObjects(list);
      return MakePiece({page_, list, std::ranges::find(siblings, form, &ListedObject::object)->position}, matrix);
    }
    // Multiplied in after the check, so a form is measured with the matrices of the forms around
    // it and without its own.
    matrix = MatrixConcat(FormObjectGetMatrix(form), matrix);
    list = GetFormObjects(form);
  }
  return std::nullopt;
}

// Puts the link where the first of the content stands in the tree, or at the end of the element
// when none of it is tagged yet. A given link is moved there instead of a new one being made.
ITagTree::Node WholeElements::PutAround(ContentTagger& tagger, const Objects& objects, ITagTree::Node link,
                                        const ITagTree::Node& element) {
  const ITagTree::Nodes references = tree_.GetNodesOfContentItem(objects);
  auto first = references.empty() ? nullptr : references.front();
  // What is in a figure with an alternate text is not heard.
  const auto around = first ? first->GetParentNode() : nullptr;
  // The figure goes into the link as a node only if the objects are all that it holds; otherwise
  // just the objects are tagged into the link.
  const bool isFigure = around && IsOfType(around, {u"Figure"}) &&
                        PageReferences(tree_, page_).ConsistsOf(around, {references.begin(), references.end()});
  if (isFigure) first = around;
  const auto parent = first ? first->GetParentNode() : element;
  // The place is read before anything moves. Without a previous sibling the anchor is null, which
  // puts the link first in its parent.
  const auto anchor = first ? first->GetPrevSibling() : element->GetLastChild();
  if (link) {
    tree_.MoveNode(link, parent, anchor);
  } else {
    link = tree_.CreateNode({{parent, anchor, PDFPageGetDict(page_)}, u"", u"Link"});
  }
  isFigure ? tree_.MoveNode(first, link, link->GetLastChild())
           : tree_.TagPageContent(tagger, objects, link, link->GetLastChild()) != nullptr;
  return link;
}

// Keeps the order of the group: for a, b, c with b in a whole link, a is tagged, the link is moved
// behind it, and c is tagged behind the link. Returns the last node placed, or null when there was
// none.
ITagTree::Node WholeElements::TagInto(ContentTagger& tagger, const ITagTree::Node& element, const Objects& group,
                                      ITagTree::Node anchor) {
  // What takes only a part of something in another language is still spoken in that.
  std::set<std::u16string> languages;
  // Must be asked before anything moves, as the former ancestors are out of reach later. An
  // element that already has kids takes over no language.
  if (!element->GetLastChild())
    for (const PageObjectLocation& object : group) languages.insert(FindLanguage(object, element));
  Objects run;
  std::set<ITagTree::Node> moved;
  ITagTree::Node last;
  const auto finishRun = [&] {
    const auto reference =
        run.empty() ? nullptr : tree_.TagPageContent(tagger, std::exchange(run, {}), element, anchor);
    // When tagging gives no reference, the anchor stays, and what follows goes behind the last
    // node that was placed.
    if (reference) anchor = last = reference;
  };
  for (const PageObjectLocation& object : group) {
    const auto whole = FindWhole(object, element);
    if (!whole) {
      // An element moves at the first of its objects; its further objects find it in moved and are
      // skipped. The pending run is finished first, so that it stays in front.
      run.push_back(object);
    } else if (moved.insert(whole).second) {
      finishRun();
      tree_.MoveNode(whole, element, anchor);
      anchor = last = whole;
    }
  }
  finishRun();
  Unite(element);
  // An object without a language adds an empty string, so German words mixed with unmarked ones
  // make two entries and nothing is set. A language that Unite has brought along is kept.
  if (languages.size() == 1 && !languages.begin()->empty() && element->GetText(kStructLanguage).empty())
    element->SetText(kStructLanguage, *languages.begin());
  // Unite may have dissolved the node placed last, and then the last kid of the element stands in
  // for it.
  return last && !tree_.ContainsNode(last) ? element->GetLastChild() : last;
}

namespace {

WholeElements::Objects PutInReadingOrder(CTagTree& tree, const WholeElements::Objects& ofPage,
                                         const ContentPieces& pieces) {
  if (!CanEditObjects(ofPage)) return ofPage;
  QPD_Page* page = ofPage[0].page;
  return SplitTextObjects(tree.GetDocument(), page, SortByReading(tree, page, pieces));
}

}  // namespace

// Returns the direct kid of the element after which further content can follow, or null when
// nothing was tagged.
ITagTree::Node TagWithWholeElements(QPD_Document* document, const std::vector<PageObjectLocation>& objects,
                                    const ITagTree::Node& element, const ITagTree::Node& anchor) {
  const auto tree = FindTagTree(document);
  if (!tree || !CanTagObjects(objects)) return nullptr;
  const EditScope edit(document);
  ITagTree::Node last;
  bool isTagged = false;
  std::vector<std::pair<QPD_Page*, std::vector<QPD_Dictionary*>>> links;
  for (auto first = objects.begin(); first != objects.end();) {
    // Takes neighbouring objects of one page together; a page that comes again after another gets
    // a run of its own.
    const auto end = std::find_if(first, objects.end(), [&](const auto& object) { return object.page != first->page; });
    ContentPieces pieces;
    std::transform(first, end, std::back_inserter(pieces), [](const auto& object) { return MakePiece(object, {}); });
    // Has to come before PutInReadingOrder, which may split text objects that these pieces refer
    // to by position.
    links.emplace_back(first->page, FindLinksOverNewText(*tree, first->page, pieces));
    const WholeElements::Objects ofPage = PutInReadingOrder(*tree, {first, end}, pieces);
    // Set once, for the first page; the content of later pages follows the node placed last.
    if (!last) last = anchor ? anchor : FindKidBefore(*tree, element, ofPage[0]);
    WholeElements whole(*tree, first->page, {ofPage});
    ContentTagger tagger(*tree);
    if (const auto node = whole.TagInto(tagger, element, ofPage, last)) {
      last = node;
      isTagged = true;
    }
    tagger.MoveTogether();
    first = end;
  }
  if (!isTagged) return nullptr;
  for (const auto& [page, ofPage] : links) WholeElements(*tree, page).TakeLinks(element, ofPage);
  // TakeLinks may have deleted the node, moved it away or put a link around it. In the last case
  // the climb below ends at the link, which is the direct kid.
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
    // A single item without a page object sends the complete list the plain way, so the items are
    // never divided between the two.
    if (!content || !content->GetPageObject())
      return !FindTagTree(document)->TagContentItems(items, element, anchor).empty();
    objects.push_back(pages.Locate(*content));
  }
  return TagWithWholeElements(document, objects, element, anchor) != nullptr;
}

}  // namespace lumarch
