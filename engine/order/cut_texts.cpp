/*
 * Decides which pieces of a framed selection to drop because the frame cuts their text, or because
 * the framed text runs around their picture. For the first, `FramedTexts` sorts the pieces by text
 * with the help of `TextFinder`, adds what the same texts have outside the frame, and then fills
 * `captions_`, `surrounded_` and `cut_` in that order, as each test reads the sets before it.
 * After that it is just asked about each piece. For the second, `LeaveOutPicturesInText` works on
 * the tag tree alone and compares the box of each picture with the other words in the frame. Both
 * share `RunAround`, which tells by boxes whether words enclose something.
 */
#include "engine/order/cut_texts.h"

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "engine/content/marked_content.h"
#include "engine/content/marked_objects.h"
#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/content/text_measures.h"
#include "engine/order/page_references.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "engine/tagtree/tag_tree_manager_impl.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// The element, or the block of the page for what has no tags.
using Text = std::pair<ITagTree::Node, int>;

// Gives words a key by which pieces of one text come together: the element for what is tagged, and
// a block number of the reading order for the rest.
class TextFinder {
 public:
  explicit TextFinder(QPD_Page* page) : tree_(FindTagTree(PDFPageGetDocument(page))) {}

  /// The paragraph, list, table or the like that the words are in; the page may show some in none.
  Text Find(const PageObjectLocation& object) {
    if (const ITagTree::Node element = FindElement(object)) return {element, 0};
    // The reading order is worked out once, at the first words without tags, so a page that is
    // tagged throughout does without it.
    if (!order_) order_.emplace(object.page);
    return {nullptr, order_->GetPart(object).block};
  }

  /// Empty for what has no tags.
  ITagTree::Node FindElement(const PageObjectLocation& object) const {
    const ITagTree::Node reference = tree_ ? FindReferenceTo(*tree_, object) : nullptr;
    if (!reference) return nullptr;
    // A table or list counts as one text, so words from two cells of a table get the same key.
    const ITagTree::Node list = FindTableOrList(reference);
    return FindBlockAround(list ? list : reference->GetParentNode());
  }

 private:
  const std::shared_ptr<CTagTree> tree_;
  std::optional<ReadingOrder> order_;
};

/// Some of the words stand beside the box, and others above or below it.
bool RunAround(const std::vector<FloatRect>& words, const FloatRect& box) {
  // Both kinds have to occur. Words that are just beside the box may be a neighbouring column, and
  // words that are just above or below may be plain paragraphs in a stack.
  const auto isBeside = [&](const FloatRect& word) { return AreLevel(word, box) && !ShareColumn(word, box); };
  const auto isInColumn = [&](const FloatRect& word) { return !AreLevel(word, box) && ShareColumn(word, box); };
  return std::ranges::any_of(words, isBeside) && std::ranges::any_of(words, isInColumn);
}

bool IsTable(const Text& text) { return text.first && IsOfType(text.first, {u"Table"}); }

bool IsPicture(const ITagTree::Node& block) { return block && IsOfType(block, {u"Figure", u"Caption"}); }

/// The words belong to a picture, which isn't made of words itself.
bool IsCaption(const Text& text, const MarkedObjects& page) {
  // From here on the block is known to exist, which the calls on it below rely on.
  if (!IsPicture(text.first)) return false;
  const auto showsPicture = [&](const ITagTree::Node& node) {
    if (!node || !IsOfType(node, {u"Figure"})) return false;
    const ITagTree::Nodes references = CollectContentKids(node);
    // A figure without any content references passes as a picture; one that refers to nothing but
    // words does not.
    return references.empty() || !AreOnlyWords(references, page);
  };
  // Word processors have the picture in its caption.
  for (int i = 0; const ITagTree::Node kid = text.first->GetChild(i); ++i)
    if (showsPicture(kid)) return true;
  // Otherwise the figure is the block itself or stands directly before or behind it.
  return showsPicture(text.first) || showsPicture(text.first->GetPrevSibling()) ||
         showsPicture(GetNextSibling(text.first));
}

/// What a frame holds of a text, and what it does not.
struct FramedText {
  // `inside` is the union of the boxes in `words`, which are the framed pieces, while `outside`
  // has the boxes of the same text that the frame leaves out.
  FloatRect inside;
  std::vector<FloatRect> words;
  std::vector<FloatRect> outside;

  bool IsWholeAndLargerThan(const FramedText& other) const {
    // Strictly larger, so a text that is compared with itself, as the loops over `texts_` do,
    // fails here.
    return outside.empty() && GetArea(inside) > GetArea(other.inside);
  }
  bool IsCutAcross() const {
    // An edge runs through the lines when something outside stands at the height of the framed
    // part. With `inside` from 100 to 140, a rest centred at 120 is cut off its line, while one
    // centred at 90 is a line below and does not count.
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
    // There is a first word for each entry of `texts_`, since the constructor adds one as soon as
    // it makes an entry. Pieces on the line of that word do not make a second line, however many
    // they are.
    const auto isOther = [this](const FloatRect& word) { return !AreLevel(word, words.front()); };
    return std::ranges::any_of(words, isOther) || std::ranges::any_of(outside, isOther);
  }
};

class FramedTexts {
 public:
  FramedTexts(QPD_Page* page, const ContentPieces& pieces);

  /// Is the piece a part of a text that whoever draws the frame does not mean?
  bool IsOfCutText(const ContentPiece& piece) const {
    // Pieces that are no text stay, whatever becomes of the texts around them.
    const auto text = textOf_.find(piece.position);
    return piece.IsText() && text != textOf_.end() && cut_.contains(text->second);
  }

 private:
  void AddWhatIsOutside(QPD_Page* page, TextFinder& finder);
  bool IsCut(const Text& text, const FramedText& framed) const;
  /// A larger text, all of it in the frame, runs around it.
  bool IsSurrounded(const Text& text, const FramedText& framed) const;
  /// Several texts run around it, such as the parts of one that were not known to be one.
  bool IsCaptionAmongTexts(const Text& text, const FramedText& framed) const;
  /// A single line may be a word of the text around it, or its initial.
  bool IsBox(const Text& text, const FramedText& framed) const;

  std::map<Text, FramedText> texts_;
  std::map<uint64_t, Text> textOf_;
  bool isPictureFramed_ = false;
  std::set<Text> captions_, surrounded_, cut_;
};

FramedTexts::FramedTexts(QPD_Page* page, const ContentPieces& pieces) {
  TextFinder finder(page);
  for (const ContentPiece& piece : pieces) {
    const PageObjectLocation object = {page, piece.list, piece.position};
    if (!piece.IsText()) {
      // One framed piece of a figure or caption is enough. Then no text is treated as a caption,
      // since the frame takes in a picture as well.
      isPictureFramed_ = isPictureFramed_ || IsPicture(finder.FindElement(object));
      continue;
    }
    const Text text = finder.Find(object);
    // Noted before blanks are passed over, so that the blanks of a cut text are left out together
    // with its words.
    textOf_[piece.position] = text;
    if (IsBlankText(piece)) continue;
    FramedText& framed = texts_[text];
    framed.inside = FloatRectUnion(framed.inside, piece.rect);
    framed.words.push_back(piece.rect);
    // A piece may be a part of its text object. With ten entries and a piece from 3 to 6, the two
    // calls below look at 0 to 2 and at 7 to 9. For a piece that starts at 0 the first range is
    // empty.
    const auto addRest = [&](int first, int last) {
      QPD_PageObject* words = ObjectContainerGetAt(piece.list, piece.position);
      if (!HoldsNothingVisible(words, first, last + 1))
        framed.outside.push_back(GetCharRangeBox(words, first, last, piece.matrix, CharacterBox::kFont));
    };
    addRest(0, piece.first - 1);
    addRest(piece.last + 1, piece.entryCount - 1);
  }
  // With a single text there is no larger one beside it, so `cut_` stays empty and nothing is left
  // out.
  if (texts_.size() < 2) return;
  AddWhatIsOutside(page, finder);
  const MarkedObjects marked(page);
  for (const auto& [text, framed] : texts_)
    if (!isPictureFramed_ && IsCaption(text, marked)) captions_.insert(text);
  // A loop of its own, because `IsBox` looks for other surrounded texts and needs the set complete
  // before the next loop.
  for (const auto& [text, framed] : texts_)
    if (IsSurrounded(text, framed)) surrounded_.insert(text);
  for (const auto& [text, framed] : texts_)
    if (IsCut(text, framed)) cut_.insert(text);
}

void FramedTexts::AddWhatIsOutside(QPD_Page* page, TextFinder& finder) {
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) {
      // Objects with a framed piece have had their remaining characters added by the constructor.
      if (textOf_.contains(listed.position)) continue;
      const ContentPiece piece = MakePiece({page, list, listed.position}, matrix);
      if (!piece.IsText() || IsBlankText(piece)) continue;
      // Looked up without adding: a text that the frame does not touch must not get an entry, as
      // that would have no words.
      const auto text = texts_.find(finder.Find({page, list, listed.position}));
      // `Text()` is no element and block 0, so untagged words of that block gain nothing outside
      // here.
      if (text != texts_.end() && text->first != Text()) text->second.outside.push_back(piece.rect);
    }
  });
}

bool FramedTexts::IsCut(const Text& text, const FramedText& framed) const {
  const bool isSurrounded = surrounded_.contains(text);
  // A caption is cut when one larger text or several together run around it. Other texts must be
  // surrounded and look like a box of their own. What fails this may still be cut by an edge,
  // which is tested below.
  if (captions_.contains(text) ? isSurrounded || IsCaptionAmongTexts(text, framed)
                               : isSurrounded && IsBox(text, framed))
    return true;
  // What has no tags may be a cell beside others.
  return framed.IsCutAcross() && std::ranges::any_of(texts_, [&](const auto& other) {
           // For a tagged text it is enough that the larger one stands at its height. For one
           // without tags the box of the larger one must hold its centre.
           const bool isBeside =
               text.first ? other.second.IsBeside(framed.inside) : other.second.IsAround(framed.inside);
           return isBeside && other.second.IsWholeAndLargerThan(framed);
         });
}

bool FramedTexts::IsSurrounded(const Text& text, const FramedText& framed) const {
  const bool isCaption = captions_.contains(text);
  // Captions get past this line, as `IsCaption` accepts nothing but tagged figures and captions.
  if (!text.first || (!isCaption && IsPicture(text.first))) return false;
  return std::ranges::any_of(texts_, [&](const auto& other) {
    return other.second.IsWholeAndLargerThan(framed) &&
           (isCaption || (!IsTable(other.first) && !IsPicture(other.first.first))) &&
           RunAround(other.second.words, framed.inside);
  });
}

// Pools the words of the other texts, so one paragraph beside the caption and another one below it
// are enough together. Unlike in `IsSurrounded`, none of them has to be larger or wholly in the
// frame.
bool FramedTexts::IsCaptionAmongTexts(const Text& text, const FramedText& framed) const {
  std::vector<FloatRect> words;
  // Tables beside each other have a caption each.
  for (const auto& [other, all] : texts_)
    if (other != text && !IsPicture(other.first) && !IsTable(other))
      std::ranges::copy(all.words, std::back_inserter(words));
  return RunAround(words, framed.inside);
}

bool FramedTexts::IsBox(const Text& text, const FramedText& framed) const {
  // A single line still counts when another surrounded text stands in its column, as the lines of
  // a box do that were tagged one by one. The lookup cannot fail, since `surrounded_` is filled
  // from the keys of `texts_`.
  return framed.HasSeveralLines() || std::ranges::any_of(surrounded_, [&](const Text& other) {
           return other != text && ShareColumn(texts_.at(other).inside, framed.inside);
         });
}

}  // namespace

void LeaveOutCutTexts(QPD_Page* page, ContentPieces& pieces) {
  // All texts are judged before the first piece is erased, as each verdict depends on the others.
  const FramedTexts texts(page, pieces);
  std::erase_if(pieces, [&](const ContentPiece& piece) { return texts.IsOfCutText(piece); });
}

void LeaveOutPicturesInText(CTagTree& tree, QPD_Page* page, ContentPieces& pieces) {
  // A picture counts as one with its caption.
  const auto findBlock = [&](const ContentPiece& piece) -> ITagTree::Node {
    const ITagTree::Node reference =
        piece.annotation ? nullptr : FindReferenceTo(tree, {page, piece.list, piece.position});
    const ITagTree::Node block = reference ? FindBlockAround(reference->GetParentNode()) : nullptr;
    // The key of a figure is the caption behind it if there is one, so the boxes of both are
    // united in one entry and both go or stay together.
    const ITagTree::Node next = block && IsOfType(block, {u"Figure"}) ? GetNextSibling(block) : nullptr;
    return next && IsOfType(next, {u"Caption"}) ? next : block;
  };
  std::map<ITagTree::Node, FloatRect> pictures;
  std::vector<FloatRect> words;
  for (const ContentPiece& piece : pieces) {
    // Blanks would stretch the box of a picture or pass for words beside it.
    if (piece.annotation || IsBlankText(piece)) continue;
    if (const ITagTree::Node block = findBlock(piece); IsPicture(block)) {
      pictures[block] = FloatRectUnion(pictures[block], piece.rect);
    } else if (piece.IsText()) {
      words.push_back(piece.rect);
    }
  }
  std::erase_if(pictures, [&](const auto& picture) { return !RunAround(words, picture.second); });
  // Blanks are asked about this time and go with their picture. Annotations have no block, and
  // `pictures` has no entry for that, so they stay.
  std::erase_if(pieces, [&](const ContentPiece& piece) { return pictures.contains(findBlock(piece)); });
}

}  // namespace lumarch
