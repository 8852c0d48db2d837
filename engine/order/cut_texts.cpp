#include "engine/order/cut_texts.h"

#include <algorithm>
#include <map>
#include <set>
#include <vector>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/order/page_references.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// The paragraph, list, table or the like that the words are in; empty when they are in none.
ITagTree::Node FindText(CTagTree& tree, const PageObjectLocation& object) {
  const ITagTree::Node reference = FindReferenceTo(tree, object);
  const ITagTree::Node list = reference ? FindTableOrList(reference) : nullptr;
  return reference ? FindBlockAround(list ? list : reference->GetParentNode()) : nullptr;
}

/// What a frame holds of a text, and what it does not.
struct FramedText {
  FloatRect inside;
  std::vector<FloatRect> outside;

  bool IsWhole() const { return outside.empty(); }
  bool IsCutAcross() const {
    return std::ranges::any_of(outside, [this](const FloatRect& rest) { return IsBeside(rest); });
  }
  bool IsBeside(const FloatRect& other) const {
    const float middle = GetCentre(other).y;
    return inside.bottom < middle && middle < inside.top;
  }
};

}  // namespace

void LeaveOutCutTexts(QPD_Page* page, ContentPieces& pieces) {
  const auto tree = FindTagTree(PDFPageGetDocument(page));
  if (!tree) return;
  std::map<ITagTree::Node, FramedText> texts;
  std::map<uint64_t, ITagTree::Node> textOf;
  for (const ContentPiece& piece : pieces) {
    if (!piece.IsText()) continue;
    // What has no tags counts as one text.
    const ITagTree::Node text = FindText(*tree, {page, piece.list, piece.position});
    textOf[piece.position] = text;
    if (IsBlankText(piece)) continue;
    texts[text].inside = FloatRectUnion(texts[text].inside, piece.rect);
    const auto addRest = [&](int first, int last) {
      if (HoldsNothingVisible(ObjectContainerGetAt(piece.list, piece.position), first, last + 1)) return;
      texts[text].outside.push_back(GetCharRangeBox(ObjectContainerGetAt(piece.list, piece.position), first, last,
                                                    piece.matrix, CharacterBox::kFont));
    };
    addRest(0, piece.first - 1);
    addRest(piece.last + 1, piece.entryCount - 1);
  }
  if (texts.size() < 2) return;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) {
      if (textOf.contains(listed.position)) continue;
      const ContentPiece piece = MakePiece({page, list, listed.position}, matrix);
      if (!piece.IsText() || IsBlankText(piece)) continue;
      const auto text = texts.find(FindText(*tree, {page, list, listed.position}));
      if (text != texts.end() && text->first) text->second.outside.push_back(piece.rect);
    }
  });
  const auto isMeant = [&](const FramedText& text) {
    return !text.IsCutAcross() || std::ranges::none_of(texts, [&](const auto& other) {
      return other.second.IsWhole() && other.second.IsBeside(text.inside) &&
             GetArea(other.second.inside) > GetArea(text.inside);
    });
  };
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    const auto text = textOf.find(piece.position);
    return piece.IsText() && text != textOf.end() && texts.contains(text->second) && !isMeant(texts[text->second]);
  });
}

}  // namespace lumarch
