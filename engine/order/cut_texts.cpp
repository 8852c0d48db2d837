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

bool AreBeside(const FloatRect& a, const FloatRect& b) {
  const float middle = GetCentre(a).y, other = GetCentre(b).y;
  return (b.bottom < middle && middle < b.top) || (a.bottom < other && other < a.top);
}

bool ShareColumn(const FloatRect& a, const FloatRect& b) { return a.left < b.right && b.left < a.right; }

/// Some of the words stand beside the box, and others above or below it.
bool RunAround(const std::vector<FloatRect>& words, const FloatRect& box) {
  const auto isBeside = [&](const FloatRect& word) { return AreBeside(word, box) && !ShareColumn(word, box); };
  const auto isInColumn = [&](const FloatRect& word) { return !AreBeside(word, box) && ShareColumn(word, box); };
  return std::ranges::any_of(words, isBeside) && std::ranges::any_of(words, isInColumn);
}

bool IsPicture(const ITagTree::Node& block) { return block && IsOfType(block, {u"Figure", u"Caption"}); }

/// What a frame holds of a text, and what it does not.
struct FramedText {
  FloatRect inside;
  std::vector<FloatRect> words;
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
  bool HasSeveralLines() const {
    const auto isOther = [this](const FloatRect& word) { return !AreBeside(word, words.front()); };
    return std::ranges::any_of(words, isOther) || std::ranges::any_of(outside, isOther);
  }
};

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
    texts[text].words.push_back(piece.rect);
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
  const bool isPictureFramed = std::ranges::any_of(pieces, [&](const ContentPiece& piece) {
    return !piece.IsText() && IsPicture(finder.Find({page, piece.list, piece.position}).first);
  });
  const auto isTable = [](const Text& text) { return text.first && IsOfType(text.first, {u"Table"}); };
  const auto isWholeAndLarger = [](const FramedText& other, const FramedText& text) {
    return other.IsWhole() && GetArea(other.inside) > GetArea(text.inside);
  };
  std::map<Text, FramedText> surrounded;
  for (const auto& text : texts) {
    const auto isAround = [&](const auto& other) {
      return isWholeAndLarger(other.second, text.second) && (IsPicture(text.first.first) || !isTable(other.first)) &&
             RunAround(other.second.words, text.second.inside);
    };
    if (text.first.first && std::ranges::any_of(texts, isAround)) surrounded.insert(text);
  }
  // Tables beside each other have a caption each.
  const auto isCaptionInText = [&](const Text& text) {
    std::vector<FloatRect> words;
    for (const auto& [other, framed] : texts)
      if (other != text && !IsPicture(other.first) && !isTable(other))
        std::ranges::copy(framed.words, std::back_inserter(words));
    return RunAround(words, texts[text].inside);
  };
  // A single line may be a word of the text around it, or its initial.
  const auto isBox = [&](const Text& text) {
    const FramedText& box = texts[text];
    return box.HasSeveralLines() || std::ranges::any_of(surrounded, [&](const auto& other) {
             return other.first != text && ShareColumn(other.second.inside, box.inside);
           });
  };
  const auto isMeant = [&](const Text& text) {
    const FramedText& cut = texts[text];
    if (IsPicture(text.first) ? !isPictureFramed && (surrounded.contains(text) || isCaptionInText(text))
                              : surrounded.contains(text) && isBox(text))
      return false;
    // What has no tags may be a cell beside others.
    return !cut.IsCutAcross() || std::ranges::none_of(texts, [&](const auto& other) {
      const bool isBeside = text.first ? other.second.IsBeside(cut.inside) : other.second.IsAround(cut.inside);
      return isBeside && isWholeAndLarger(other.second, cut);
    });
  };
  std::erase_if(pieces, [&](const ContentPiece& piece) {
    const auto text = textOf.find(piece.position);
    return piece.IsText() && text != textOf.end() && texts.contains(text->second) && !isMeant(text->second);
  });
}

void LeaveOutPicturesInText(CTagTree& tree, QPD_Page* page, ContentPieces& pieces) {
  // A picture counts as one with its caption.
  const auto findBlock = [&](const ContentPiece& piece) -> ITagTree::Node {
    const ITagTree::Node reference =
        piece.annotation ? nullptr : FindReferenceTo(tree, {page, piece.list, piece.position});
    const ITagTree::Node block = reference ? FindBlockAround(reference->GetParentNode()) : nullptr;
    const ITagTree::Node next = block && IsOfType(block, {u"Figure"}) ? GetNextSibling(block) : nullptr;
    return next && IsOfType(next, {u"Caption"}) ? next : block;
  };
  std::map<ITagTree::Node, FloatRect> pictures;
  std::vector<FloatRect> words;
  for (const ContentPiece& piece : pieces) {
    if (piece.annotation || IsBlankText(piece)) continue;
    if (const ITagTree::Node block = findBlock(piece); IsPicture(block)) {
      pictures[block] = FloatRectUnion(pictures[block], piece.rect);
    } else if (piece.IsText()) {
      words.push_back(piece.rect);
    }
  }
  std::erase_if(pictures, [&](const auto& picture) { return !RunAround(words, picture.second); });
  std::erase_if(pieces, [&](const ContentPiece& piece) { return pictures.contains(findBlock(piece)); });
}

}  // namespace lumarch
