#include "engine/order/tagging/link_taker.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/object_path.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/order/frame/framed_content.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/order/tagging/emptied_elements.h"
#include "engine/order/tagging/link_tagger.h"
#include "engine/order/tagging/new_elements.h"
#include "engine/tagtree/content_tagger.h"
#include "engine/tagtree/element_kinds.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/text_object.h"

namespace lumarch {

namespace {

using Node = ITagTree::Node;
using Objects = std::vector<PageObjectLocation>;

FloatRect GetRect(QPD_Dictionary* annotation) {
  FloatRect rect = PDFDictionaryGetRect(annotation, "Rect");
  FloatRectNormalize(&rect);
  return rect;
}

/// Whether the next text is painted right behind the last one.
bool FollowsDirectly(const ContentPiece& last, const ContentPiece& next) {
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

/// Whether a link goes on in the other one. A link over several lines has an annotation on each.
bool GoesOn(QPD_Dictionary* link, const ContentPiece& last, QPD_Dictionary* other, const ContentPiece& next) {
  const FloatRect rect = GetRect(link);
  const float height = GetCentre(GetRect(other)).y;
  return (height < rect.bottom || height > rect.top) && PDFLinksLeadAlike(link, other) && FollowsDirectly(last, next);
}

class LinkTaker {
 public:
  explicit LinkTaker(const TaggedPage& page) : page_(page), tree_(page.tree) {}

  void Take(const Node& element, const std::vector<QPD_Dictionary*>& links) {
    EmptiedElements emptied(page_);
    const PageReferences before(page_);
    for (QPD_Dictionary* annotation : links) {
      const Node reference = page_.FindReferenceTo(annotation);
      const Node around = reference ? reference->GetParentNode() : nullptr;
      const Node former = around && IsLink(around) ? around : nullptr;
      if (former && former->GetChildCount() > 1 && !before.ConsistsOf(former, {})) continue;
      const ContentPieces content = FindContentUnder(annotation);
      if (content.empty()) {
        if (former) MoveWithoutContent(former, element);
        continue;
      }
      if (reference) emptied.Watch(reference);
      // Each line of a link may have an annotation of its own, which joins the element of the first one.
      if (const Node link = FindLink(content[0])) {
        AddToLink(link, annotation);
      } else {
        Plan(annotation, former, content);
      }
    }
    Make(element);
    emptied.Delete();
  }

 private:
  struct NewLink {
    std::vector<QPD_Dictionary*> annotations;
    /// The "Link" without text that the annotation has elsewhere; empty when there is none.
    Node former;
    size_t pieceCount;
  };

  /// Returns the link that the piece is in; empty when it is in none.
  Node FindLink(const ContentPiece& piece) {
    const Node reference = tree_.FindObjectContentRefRaw(PDFPageGetDict(page_), piece.list, piece.GetPageObject());
    Node element = reference ? reference->GetParentNode() : nullptr;
    while (element && !IsLink(element)) element = element->GetParentNode();
    return element;
  }

  /// Moves a link that lies over nothing into the element. A link without one gets none, because it would have no word.
  /// The old one must not stay, or it would keep an empty table alive.
  void MoveWithoutContent(const Node& link, const Node& element) {
    if (IsGrouping(element) || IsWithin(element, link)) return;
    const Node around = link->GetParentNode();
    tree_.MoveNode(link, element, element->GetLastChild());
    tree_.DeleteWhenEmpty(around);
  }

  void Plan(QPD_Dictionary* annotation, const Node& former, const ContentPieces& content) {
    const auto isTaken = [&](const ContentPiece& piece) {
      return piece.position == content[0].position && piece.first <= content[0].last && piece.last >= content[0].first;
    };
    if (const auto taken = std::ranges::find_if(pieces_, isTaken); taken != pieces_.end()) {
      newLinks_[linkOfPiece_[taken - pieces_.begin()]].annotations.push_back(annotation);
      return;
    }
    if (!newLinks_.empty() && GoesOn(newLinks_.back().annotations.back(), pieces_.back(), annotation, content[0])) {
      newLinks_.back().annotations.push_back(annotation);
      newLinks_.back().pieceCount += content.size();
    } else {
      newLinks_.push_back({{annotation}, former, content.size()});
    }
    std::ranges::copy(content, std::back_inserter(pieces_));
    linkOfPiece_.resize(pieces_.size(), newLinks_.size() - 1);
  }

  void Make(const Node& element) {
    if (newLinks_.empty()) return;
    const Objects objects = MakeOwnSequences(page_, pieces_);
    ContentTagger tagger(tree_);
    auto next = objects.begin();
    for (const NewLink& one : newLinks_) {
      const auto first = std::exchange(next, next + static_cast<std::ptrdiff_t>(one.pieceCount));
      const Node link = PutAround(tagger, {first, next}, one.former, element);
      for (QPD_Dictionary* annotation : one.annotations) AddToLink(link, annotation);
    }
  }

  void AddToLink(const Node& link, QPD_Dictionary* annotation) {
    const auto reference = page_.FindReferenceTo(annotation);
    if (!reference || reference->GetParentNode() != link)
      tree_.CreateAnnotRefNode({link, link->GetLastChild(), PDFPageGetDict(page_)}, annotation);
  }

  /// Returns the text that the annotation lies on, or else the picture. Content that is in links already comes only
  /// when there is nothing else.
  ContentPieces FindContentUnder(QPD_Dictionary* annotation) {
    const FloatRect rect = GetRect(annotation);
    ContentPieces content = CollectItemsInRect(page_, nullptr, rect, TextChoice::kCentres);
    std::erase_if(content, [&](const ContentPiece& piece) { return !piece.IsText() || IsArtifact(piece); });
    if (std::ranges::all_of(content, IsBlankText)) {
      const FloatPoint centre = GetCentre(rect);
      const auto isUnder = [&](const ContentPiece& picture) {
        const FloatPoint middle = GetCentre(picture.rect);
        return FloatRectContainsPoint(rect, middle.x, middle.y) != 0;
      };
      content = CollectItemsAtPoint(page_, centre);
      for (ContentPiece& image : content)
        if (const auto form = FindTaggedForm(image); form && isUnder(*form)) image = *form;
      std::erase_if(content, [&](const ContentPiece& image) { return !isUnder(image) || IsArtifact(image); });
    }
    const auto inLinks =
        std::ranges::stable_partition(content, [&](const ContentPiece& piece) { return !FindLink(piece); });
    const ContentPieces free(content.begin(), inLinks.begin());
    if (std::ranges::all_of(free, IsBlankText)) return {inLinks.begin(), inLinks.end()};
    return CanTagPieces(page_, free, kTagAsReference) ? free : ContentPieces();
  }

  /// Returns the form around the picture that is tagged with all that is in it.
  std::optional<ContentPiece> FindTaggedForm(const ContentPiece& image) {
    QPD_PageObjectHolder* list = PDFPageGetObjectHolder(page_);
    FloatMatrix matrix;
    for (QPD_PageObject* form : FindEnclosingForms(page_, image.list).value_or(std::vector<QPD_PageObject*>())) {
      if (tree_.FindObjectContentRefRaw(PDFPageGetDict(page_), list, form)) {
        const std::vector<ListedObject> siblings = ListObjects(list);
        return MakePiece({page_, list, std::ranges::find(siblings, form, &ListedObject::object)->position}, matrix);
      }
      matrix = MatrixConcat(FormObjectGetMatrix(form), matrix);
      list = GetFormObjects(form);
    }
    return std::nullopt;
  }

  /// Puts the link around the content where that stands, or into the element when the content is not tagged yet.
  /// Without a link a new one is made.
  Node PutAround(ContentTagger& tagger, const Objects& objects, Node link, const Node& element) {
    const ITagTree::Nodes references = tree_.GetNodesOfContentItem(objects);
    auto first = references.empty() ? nullptr : references.front();
    // A figure goes into the link as a whole, because content in a figure with an alternate text is not heard.
    const auto around = first ? first->GetParentNode() : nullptr;
    const bool isFigure = around && IsOfType(around, {u"Figure"}) &&
                          PageReferences(page_).ConsistsOf(around, {references.begin(), references.end()});
    if (isFigure) first = around;
    const auto parent = first ? first->GetParentNode() : element;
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

  const TaggedPage page_;
  CTagTree& tree_;
  std::vector<NewLink> newLinks_;
  /// The content of the new links, one link after the other.
  ContentPieces pieces_;
  std::vector<size_t> linkOfPiece_;
};

}  // namespace

bool IsLink(const Node& element) {
  if (IsOfType(element, {u"Link"})) return true;
  for (int i = 0; const Node kid = IsInline(element) ? element->GetChild(i) : nullptr; ++i)
    if (IsLinkAnnotation(kid->GetReferencedObject())) return true;
  return false;
}

void TakeLinks(const TaggedPage& page, const Node& element, const std::vector<QPD_Dictionary*>& links) {
  if (!links.empty()) LinkTaker(page).Take(element, links);
}

}  // namespace lumarch
