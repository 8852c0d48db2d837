/*
 * Tidies the structure after an edit has taken content out of elements. While the content is still
 * in its place, the `Watch` methods walk up from each reference and list the elements around it,
 * the inner ones before the outer ones. After the edit the two find methods tell which links and
 * fields have lost their text, and `Delete` ends the round. It first frees notes, pictures and
 * captions and turns what is not heard into artifacts, then moves figures out of emptied elements,
 * and removes elements last, because each step changes what counts as empty for the next one.
 */
#include "engine/order/tagging/emptied_elements.h"

#include <algorithm>
#include <map>
#include <optional>
#include <ranges>

#include "engine/content/content_mgr.h"
#include "engine/content/provider_proxy.h"
#include "engine/order/pieces/page_references.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

/// Tells which references are heard. What is left of an element may stand on several pages, so several may be opened.
class HeardReferences {
 public:
  HeardReferences(CTagTree& tree, const std::set<ITagTree::Node>& borders) : tree_(tree), borders_(borders) {}

  // Borders are ruled out first, without opening a page. Whatever is not marked content, such as
  // an annotation, and content without a page count as heard at once. Only the rest is looked up,
  // and the result is kept by page index, so ten references on page 3 open that page once.
  bool Contain(const ITagTree::Node& reference) {
    if (borders_.contains(reference)) return false;
    const int index = reference->GetPageIndex();
    if (reference->GetKind() != kStructMarkedContent || index < 0) return true;
    auto known = pages_.find(index);
    if (known == pages_.end()) {
      const CQPD_PageProxy page = GetProviderProxy()->GetPageProxy(tree_.GetDocument(), index);
      known = pages_.emplace(index, PageReferences({tree_, page.GetPage()})).first;
    }
    return known->second.IsHeard(reference);
  }

 private:
  CTagTree& tree_;
  const std::set<ITagTree::Node>& borders_;
  std::map<int, PageReferences> pages_;
};

/// Collects the notes in the element, and with `withPictures` its pictures. False when the element says something else.
bool CollectGuests(const ITagTree::Node& element, bool withPictures, HeardReferences& heard, ITagTree::Nodes& guests) {
  // A note is taken as a whole, so its words do not count as words of the element. Other kids are
  // searched down to their references. The first one that is heard ends the search with the list
  // perhaps half filled, so the list is of use only when the result is true.
  for (int i = 0; const auto kid = element->GetChild(i); ++i) {
    if (IsOfType(kid, {u"Note", u"FENote"}) || (withPictures && IsOfType(kid, {u"Figure"}))) {
      guests.push_back(kid);
    } else if (kid->GetKind() != kStructElement ? heard.Contain(kid)
                                                : !CollectGuests(kid, withPictures, heard, guests)) {
      return false;
    }
  }
  return true;
}

/// Moves notes and pictures behind the text that they were in, when the text says nothing else.
void LetGuestsGo(CTagTree& tree, const ITagTree::Node& text, bool withPictures, HeardReferences& heard) {
  ITagTree::Nodes guests;
  if (HasFixedKids(text->GetParentNode()) || !CollectGuests(text, withPictures, heard, guests)) return;
  // The anchor moves on with each guest that was moved, which keeps their order: a paragraph with
  // the notes A and B becomes paragraph, A, B. If the text stayed the anchor, B would land before
  // A.
  ITagTree::Node last = text;
  for (const auto& guest : guests)
    if (HasContent(guest) && tree.MoveNode(guest, text->GetParentNode(), last)) last = guest;
}

/// Moves captions out of a figure that has lost its picture, because the text of the figure is not that of its caption.
void KeepCaptionsAlone(CTagTree& tree, const ITagTree::Node& figure, HeardReferences& heard) {
  std::set<ITagTree::Node> inCaptions;
  for (const auto& caption : PartsOf(figure).captions)
    for (const auto& reference : CollectContentKids(caption)) inCaptions.insert(reference);
  // Words of a caption are heard as well, so they are set aside before asking whether a picture is
  // left. A figure whose captions hold no content is left as it is.
  const auto isPicture = [&](const ITagTree::Node& one) { return !inCaptions.contains(one) && heard.Contain(one); };
  if (!inCaptions.empty() && !FindReference(figure, isPicture)) KeepCaptions(tree, figure);
}

}  // namespace

void EmptiedElements::Watch(const ITagTree::Node& reference) {
  // The search goes on above watched elements: they may have been put into another element since.
  for (auto element = reference->GetParentNode(); element && !element->IsRoot(); element = element->GetParentNode()) {
    if (!watched_.insert(element).second) continue;
    elements_.push_back(element);
    // The loop ends at once for anything but a figure. Borders are noted now, while the pictures
    // are still there. Later they do not count as heard, so a figure with nothing but its border
    // left is treated as emptied.
    for (int i = 0; const auto kid = IsOfType(element, {u"Figure"}) ? element->GetChild(i) : nullptr; ++i)
      if (IsBorderOfPictures(kid)) borders_.insert(kid);
  }
}

void EmptiedElements::Watch(const std::vector<PageObjectLocation>& objects) {
  for (const auto& reference : tree_.GetNodesOfContentItem(objects)) Watch(reference);
}

void EmptiedElements::Watch(QPD_Dictionary* annotation) {
  if (const auto reference = page_.FindReferenceTo(annotation)) Watch(reference);
}

std::vector<QPD_Dictionary*> EmptiedElements::FindLinksWithoutText() const {
  std::vector<QPD_Dictionary*> links;
  std::optional<PageReferences> page;
  for (const auto& element : elements_) {
    if (!tree_.ContainsNode(element)) continue;
    if (!page) page.emplace(page_);
    if (FindReference(element, [&](const ITagTree::Node& reference) { return page->IsHeard(reference); })) continue;
    // A link element and the paragraph around it may both be watched and lead to the same
    // annotation, hence the test for duplicates.
    for (const auto& reference : CollectContentKids(element))
      if (QPD_Dictionary* link = reference->GetReferencedObject();
          IsLinkAnnotation(link) && std::ranges::count(links, link) == 0)
        links.push_back(link);
  }
  return links;
}

std::vector<QPD_Dictionary*> EmptiedElements::FindFieldsWithoutText() const {
  std::vector<QPD_Dictionary*> fields;
  std::optional<PageReferences> page;
  // The fields themselves must not count as remaining text, or no element would qualify. `page` is
  // read only when this is called, and the loop fills it before that.
  const auto isOther = [&](const ITagTree::Node& reference) {
    return page->IsHeard(reference) && !IsWidgetAnnotation(reference->GetReferencedObject());
  };
  for (const auto& element : elements_) {
    if (!tree_.ContainsNode(element)) continue;
    if (!IsTextType(element->GetRoleMappedType()) && !IsOfType(element, {u"LI"})) continue;
    if (!page) page.emplace(page_);
    if (FindReference(element, isOther)) continue;
    for (const auto& reference : CollectContentKids(element))
      if (QPD_Dictionary* field = reference->GetReferencedObject();
          IsWidgetAnnotation(field) && std::ranges::count(fields, field) == 0)
        fields.push_back(field);
  }
  return fields;
}

void EmptiedElements::ReleaseRest() {
  HeardReferences heard(tree_, borders_);
  // This loop has to come before the next one. A note that is still in its paragraph would be
  // heard there, and the blanks left in that paragraph would not become artifacts.
  for (const auto& element : elements_) {
    if (!tree_.ContainsNode(element)) continue;
    if (IsTextType(element->GetRoleMappedType()))
      LetGuestsGo(tree_, element, /*withPictures=*/content_ == Content::kIsMoved, heard);
    if (IsOfType(element, {u"Figure"})) KeepCaptionsAlone(tree_, element, heard);
  }
  const auto counts = [&](const ITagTree::Node& reference) { return heard.Contain(reference); };
  std::set<ITagTree::Node> rest;
  for (const auto& element : elements_) {
    // This picks elements that still have content of which nothing is heard, such as a paragraph
    // with a single blank. The set takes a reference once, even if nested elements both lead to
    // it.
    if (!tree_.ContainsNode(element) || !HasContent(element) || FindReference(element, counts)) continue;
    for (const auto& reference : CollectContentKids(element)) rest.insert(reference);
  }
  // This must happen before the marks go, since the way up from a reference is lost with them. An
  // element between a blank and the watched paragraph may not be watched yet and is added here. It
  // also has to stay outside the loops over `elements_`, because `Watch` appends to that vector.
  for (const auto& reference : rest) Watch(reference);
  tree_.RemoveContentMarks({rest.begin(), rest.end()}, kLayoutArtifact, 0);
}

ITagTree::Nodes EmptiedElements::FindFigures(const ITagTree::Node& element) const {
  ITagTree::Nodes figures;
  for (int i = 0; const auto kid = element->GetChild(i); ++i) {
    // A watched figure is one that the edit takes content from, so it is not spared, but it is
    // still searched for other figures inside.
    const bool isFigure = IsOfType(kid, {u"Figure", u"Formula"}) && !watched_.contains(kid) &&
                          StandsForItself(StructNodeGetElement(kid->GetHostNode()));
    if (isFigure) {
      figures.push_back(kid);
    } else {
      std::ranges::copy(FindFigures(kid), std::back_inserter(figures));
    }
  }
  return figures;
}

void EmptiedElements::KeepFigures() {
  // Going backwards meets the outer element of a walk first. When a paragraph and the section
  // around it are both empty, a figure goes behind the section in one move, not behind the
  // paragraph first.
  for (const auto& element : elements_ | std::views::reverse) {
    if (!tree_.ContainsNode(element) || HasContent(element) || HasFixedParent(element) || KeepsEmptyKids(element))
      continue;
    ITagTree::Node last = element;
    for (const auto& figure : FindFigures(element))
      if (tree_.MoveNode(figure, element->GetParentNode(), last)) last = figure;
  }
}

bool EmptiedElements::KeepsEmptyKids(const ITagTree::Node& element) const {
  return IsOfType(element, {u"TR", u"THead", u"TBody", u"TFoot"}) ||
         (content_ == Content::kIsSilenced && IsGrouping(element));
}

void EmptiedElements::Delete() {
  ReleaseRest();
  KeepFigures();
  for (const auto& element : elements_) {
    // Deleting one element can take others in the list with it, such as a paragraph in an emptied
    // section, so each is looked up again before use. The inner loop stops when a kid cannot be
    // deleted, as it would otherwise meet the same last kid for ever.
    if (!tree_.ContainsNode(element)) continue;
    // All that is left in the element was empty before, and goes with it.
    if (!KeepsEmptyKids(element) && !HasContent(element))
      while (const auto kid = element->GetLastChild())
        if (!tree_.DeleteNode(kid, true)) break;
    tree_.DeleteWhenEmpty(element);
  }
  watched_.clear();
  elements_.clear();
}

}  // namespace lumarch
