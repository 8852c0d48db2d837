#include "engine/order/cut_texts.h"

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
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

/// The element, or the block of the page for what has no tags.
using Text = std::pair<ITagTree::Node, int>;

class TextFinder {
 public:
  explicit TextFinder(QPD_Page* page) : tree_(FindTagTree(PDFPageGetDocument(page))) {}

  /// The paragraph, list, table or the like that the words are in; the page may show some in none.
  Text Find(const PageObjectLocation& object) {
    const ITagTree::Node reference = tree_ ? FindReferenceTo(*tree_, object) : nullptr;
    if (!reference) {
      if (!order_) order_.emplace(object.page);
      return {nullptr, order_->GetPart(object).block};
    }
    const ITagTree::Node list = FindTableOrList(reference);
    return {FindBlockAround(list ? list : reference->GetParentNode()), 0};
  }

 private:
  const std::shared_ptr<CTagTree> tree_;
  std::optional<ReadingOrder> order_;
};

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
  bool IsAround(const FloatRect& other) const {
    const FloatPoint middle = GetCentre(other);
    return FloatRectContainsPoint(inside, middle.x, middle.y);
  }
};

/// Words, or a picture with all that is framed of it.
struct FramedBlock {
  ITagTree::Node element;
  FloatRect box;

  bool IsBeside(const FramedBlock& other) const {
    const float middle = GetCentre(box).y, otherMiddle = GetCentre(other.box).y;
    return (other.box.bottom < middle && middle < other.box.top) || (box.bottom < otherMiddle && otherMiddle < box.top);
  }
  bool SharesColumn(const FramedBlock& other) const { return box.left < other.box.right && other.box.left < box.right; }
};

/// Some of the words stand beside the picture, and others above or below it.
bool RunAround(const std::vector<FramedBlock>& words, const FramedBlock& picture) {
  bool areBeside = false, areInColumn = false;
  for (const FramedBlock& word : words) {
    if (word.element == picture.element) continue;
    const bool isBeside = word.IsBeside(picture), sharesColumn = word.SharesColumn(picture);
    areBeside = areBeside || (isBeside && !sharesColumn);
    areInColumn = areInColumn || (!isBeside && sharesColumn);
  }
  return areBeside && areInColumn;
}

}  // namespace

void LeaveOutCutTexts(QPD_Page* page, ContentPieces& pieces) {
  TextFinder finder(page);
  std::map<Text, FramedText> texts;
  std::map<uint64_t, Text> textOf;
  for (const ContentPiece& piece : pieces) {
    if (!piece.IsText()) continue;
    const Text text = finder.Find({page, piece.list, piece.position});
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
      const auto text = texts.find(finder.Find({page, list, listed.position}));
      if (text != texts.end() && text->first != Text()) text->second.outside.push_back(piece.rect);
    }
  });
  // What has no tags may be a cell beside others.
  const auto isMeant = [&](const Text& text) {
    const FramedText& cut = texts[text];
    return !cut.IsCutAcross() || std::ranges::none_of(texts, [&](const auto& other) {
      const bool isBeside = text.first ? other.second.IsBeside(cut.inside) : other.second.IsAround(cut.inside);
      return other.second.IsWhole() && isBeside && GetArea(other.second.inside) > GetArea(cut.inside);
    });
  };
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    const auto text = textOf.find(piece.position);
    return piece.IsText() && text != textOf.end() && texts.contains(text->second) && !isMeant(text->second);
  });
}

void LeaveOutPicturesInText(CTagTree& tree, QPD_Page* page, ContentPieces& pieces, bool isForText) {
  // A picture counts as one with its caption.
  const auto findBlock = [&](const ContentPiece& piece) -> ITagTree::Node {
    const ITagTree::Node reference =
        piece.annotation ? nullptr : FindReferenceTo(tree, {page, piece.list, piece.position});
    const ITagTree::Node block = reference ? FindBlockAround(reference->GetParentNode()) : nullptr;
    const ITagTree::Node next = block && IsOfType(block, {u"Figure"}) ? GetNextSibling(block) : nullptr;
    return next && IsOfType(next, {u"Caption"}) ? next : block;
  };
  std::map<ITagTree::Node, FloatRect> pictures;
  std::vector<FramedBlock> words;
  for (const ContentPiece& piece : pieces) {
    if (piece.annotation || IsBlankText(piece)) continue;
    const ITagTree::Node block = findBlock(piece);
    if (block && IsOfType(block, {u"Figure", u"Caption"})) {
      if (!piece.IsText() && !isForText) return;
      pictures[block] = FloatRectUnion(pictures[block], piece.rect);
    }
    // Tables beside each other have a caption each.
    if (piece.IsText() && (isForText || !block || !FindTableOrList(block))) words.push_back({block, piece.rect});
  }
  std::erase_if(pictures, [&](const auto& picture) { return !RunAround(words, {picture.first, picture.second}); });
  if (!pictures.empty())
    std::erase_if(pieces, [&](const ContentPiece& piece) { return pictures.contains(findBlock(piece)); });
}

}  // namespace lumarch
