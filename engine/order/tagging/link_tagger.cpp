/*
 * Puts a link annotation and the words it covers into one "Link" element, and finds links that lie
 * over text not tagged yet. For a selection, character ranges become a range of entries for each
 * text object, these become pieces, and the pieces are cut into marked content of their own, which
 * can then move in the structure without the text around it. All checks of `TagLinkText` come
 * before the first change, so a false result leaves the document as it was.
 */
#include "engine/order/tagging/link_tagger.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/provider_proxy.h"
#include "engine/content/rects.h"
#include "engine/content/sequence_cutter.h"
#include "engine/order/pieces/page_references.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/order/tagging/emptied_elements.h"
#include "engine/order/tagging/new_elements.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/arrays.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_annotation.h"
#include "platform/interface/pdf_page.h"
#include "platform/interface/text_page.h"
#include "platform/interface/value_records.h"

namespace lumarch {

namespace {

/// The first and the last entry of each text object.
using TextRanges = std::map<QPD_PageObject*, std::pair<int, int>>;

// Both arrays are read in parallel and an end belongs to its range, so they must have the same
// size, which `TagLinkText` checks. Characters without a text object are skipped.
TextRanges GetTextRanges(QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends) {
  TextRanges ranges;
  const HostHolder<DWordArrayDestroy> codes(DWordArrayNew());
  const int count = IntArrayGetSize(starts);
  for (int i = 0; i < count; ++i) {
    for (int character = IntArrayGetAt(starts, i); character <= IntArrayGetAt(ends, i); ++character) {
      TextPageCharInfo info;
      info.codes = codes;
      PDFTextPageGetCharInfo(textPage, character, &info);
      if (!info.object) continue;
      // A character may stand for several entries or report none: index 4 with count 2 ends at 5,
      // and with count 0 it ends at 4.
      const int last = info.index + std::max(info.count, 1) - 1;
      // The first character of an object sets its range and later ones widen it. Two selected
      // parts of one object, 3 to 4 and 7 to 8, thus become 3 to 8, including what lies between
      // them.
      auto& [first, end] = ranges.try_emplace(info.object, info.index, last).first->second;
      first = std::min(first, info.index);
      end = std::max(end, last);
    }
  }
  return ranges;
}

// The pieces come in the order of the object lists, not in that of the selection. Each is narrowed
// to the entries found for its object.
ContentPieces FindPieces(QPD_Page* page, const TextRanges& ranges) {
  ContentPieces pieces;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) {
      const auto range = ranges.find(listed.object);
      if (range == ranges.end()) continue;
      pieces.push_back(MakePiece({page, list, listed.position}, matrix));
      std::tie(pieces.back().first, pieces.back().last) = range->second;
    }
  });
  return pieces;
}

}  // namespace

// `LinkTaker::Make` cuts the result by counts of pieces, so there must be one location for each
// piece, in the same order. The edit ends with this function, because callers go on to
// `EmptiedElements::Delete`, which wants no other edit open.
std::vector<PageObjectLocation> MakeOwnSequences(const TaggedPage& page, const ContentPieces& pieces) {
  PageContentEdit edit(page.tree.GetDocument());
  const std::vector<PageObjectLocation> texts = SplitTextObjects(edit, page, pieces);
  std::map<QPD_PageObjectHolder*, std::set<uint64_t>> positions;
  for (const PageObjectLocation& text : texts) positions[text.list].insert(text.position);
  for (const auto& [list, ofList] : positions) SeparateObjects(edit, &page.tree, page, list, ofList);
  return texts;
}

std::vector<QPD_Dictionary*> FindLinksOverNewText(const TaggedPage& page, const ContentPieces& pieces) {
  ContentPieces added = pieces;
  std::erase_if(added, [&](const ContentPiece& piece) {
    return !piece.IsText() || IsBlankText(piece) || !page.tree.GetNodesOfContentItem({piece.GetLocation(page)}).empty();
  });
  std::vector<QPD_Dictionary*> links;
  if (added.empty()) return links;
  // The test is made both ways because either box may be much the longer one. In a line from 0 to
  // 400, a link from 300 to 350 has its centre, 325, in the line, while the centre of the line,
  // 200, is outside the link.
  const auto holdsCentre = [](const FloatRect& outer, const FloatRect& inner) {
    const FloatPoint centre = GetCentre(inner);
    return FloatRectContainsPoint(outer, centre.x, centre.y) != 0;
  };
  const CQPD_AnnotListProxy annotations = GetProviderProxy()->GetAnnotListProxy(page.tree.GetDocument(), page.index);
  const PageReferences content(page);
  for (int i = 0, count = PDFAnnotListCount(annotations.GetAnnotList()); i < count; ++i) {
    QPD_Annot* annotation = PDFAnnotListGetAt(annotations.GetAnnotList(), i);
    QPD_Dictionary* link = PDFAnnotGetDict(annotation);
    const FloatRect box = PDFAnnotGetRect(annotation);
    const auto liesOver = [&](const ContentPiece& piece) {
      return holdsCentre(piece.rect, box) || holdsCentre(box, piece.rect);
    };
    if (!IsLinkAnnotation(link) || std::ranges::none_of(added, liesOver)) continue;
    const ITagTree::Node reference = page.FindReferenceTo(link);
    // A link that the structure does not refer to yet is taken. One that it does refer to is taken
    // only when its element holds nothing else that counts.
    if (!reference || content.ConsistsOf(reference->GetParentNode(), {})) links.push_back(link);
  }
  return links;
}

bool TagLinkText(QPD_Document* document, QPD_Page* page, QPD_TextPage* textPage, QS_IntArray* starts, QS_IntArray* ends,
                 QPD_Annot* link) {
  const auto tree = FindTagTree(document);
  if (!tree || !textPage || !link || IntArrayGetSize(starts) != IntArrayGetSize(ends)) return false;
  const ContentPieces pieces = FindPieces(page, GetTextRanges(textPage, starts, ends));
  if (pieces.empty()) return false;
  QPD_PageObjectHolder* list = pieces.front().list;
  const auto getMCID = [](const ContentPiece& piece) { return GetObjectMCID(piece.GetPageObject()); };
  const int mcid = getMCID(pieces.front());
  // One new element can stand in only one place, so the pieces must share both the list and the
  // number of their sequence. The same number in another list means other content.
  const bool isOneSequence = std::ranges::all_of(
      pieces, [&](const ContentPiece& piece) { return piece.list == list && getMCID(piece) == mcid; });
  if (mcid < 0 || !isOneSequence || !tree->FindMarkedContentRaw(PDFPageGetDict(page), list, mcid)) return false;

  // The link may already be in another element. That one is watched before the annotation leaves
  // it, and is deleted at the end if nothing else is left in it.
  EmptiedElements emptied({*tree, page});
  emptied.Watch(PDFAnnotGetDict(link));
  const std::vector<PageObjectLocation> texts = MakeOwnSequences({*tree, page}, pieces);

  const ITagTree::Nodes references = tree->GetNodesOfContentItem(texts);
  const ITagTree::Node paragraph = references.front()->GetParentNode();
  // The new element takes the place of the first chosen reference. When B is chosen in a paragraph
  // with A, B and C, the result is A, then the link with the annotation and B, then C.
  const ITagTree::Node element =
      tree->CreateNode({{paragraph, references.front()->GetPrevSibling(), PDFPageGetDict(page)}, u"", u"Link"});
  tree->AddContentItems({{PDFAnnotGetDict(link), page}}, element, nullptr);
  // The last child is asked for anew at each move, so the references keep their order behind the
  // annotation.
  for (const ITagTree::Node& reference : references) tree->MoveNode(reference, element, element->GetLastChild());
  NameSequences(document, page, {element});
  emptied.Delete();
  return true;
}

}  // namespace lumarch
