/*
 * Decides which framed pieces belong to a picture and which to its caption, and parts a frame that
 * holds several of them. Some functions add cut-off pieces to the list or drop pieces that are
 * merely touched, one works on the tag tree, and others split the list into several. They weigh
 * two kinds of evidence: the tags around an object, and the looks of the page as boxes, gaps and
 * blocks of the reading order. PictureParts gathers its boxes, labels and captions once in the
 * constructor, and Contain then answers for single pieces from that state.
 */
#include "engine/order/picture_parts.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <set>
#include <utility>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/order/caption_place.h"
#include "engine/order/page_references.h"
#include "engine/order/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "platform/interface/geometry.h"
#include "platform/interface/page_object.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// The innermost one; empty for what is in none. Browsers put a caption into the figure that it is for.
ITagTree::Node FindFigure(CTagTree& tree, QPD_Page* page, const ContentPiece& piece) {
  QPD_PageObject* object = ObjectContainerGetAt(piece.list, piece.position);
  // The search stops at a Caption as well as at a Figure, so that a piece in the caption of a
  // figure does not climb past it to the figure itself.
  const ITagTree::Node node =
      FindAround(tree.FindObjectContentRefRaw(PDFPageGetDict(page), piece.list, object), {u"Figure", u"Caption"});
  return node && IsOfType(node, {u"Figure"}) ? node : nullptr;
}

/// The outermost figure around it with one caption, which browsers have in the figure and others behind it. Empty
/// without one.
ITagTree::Node FindCaptioned(ITagTree::Node figure) {
  // The climb goes on after a match and overwrites it, so the outermost match is what remains. A
  // caption inside and another directly behind count as two, and such a figure does not match.
  ITagTree::Node captioned;
  for (; figure; figure = FindAround(figure->GetParentNode(), {u"Figure"})) {
    const ITagTree::Node next = GetNextSibling(figure);
    if (PartsOf(figure).captions.size() + (next && IsOfType(next, {u"Caption"})) == 1) captioned = figure;
  }
  return captioned;
}

/// What a frame holds of a figure, and what it cuts off.
struct Drawing {
  FloatRect framed, all;
  ContentPieces lines;
  bool holdsWords = false;
  bool losesMore = false;

  // Exactly half is not enough: of a drawing of 100 by 100, a framed part of 100 by 50 fails and
  // one of 100 by 60 passes.
  bool IsMostlyFramed() const { return GetArea(framed) > GetArea(all) / 2; }
};

std::map<ITagTree::Node, Drawing> FindDrawings(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  std::map<ITagTree::Node, Drawing> drawings;
  std::set<uint64_t> framed;
  // The first pass sees just the framed pieces and lets both boxes grow together. The second pass
  // below widens only the box of the whole, and the difference is what the frame cuts off.
  for (const ContentPiece& piece : pieces) {
    // Pieces outside of drawings are noted too. A text object of which some characters are framed
    // counts as framed here, so its other characters are not reported as lost.
    framed.insert(piece.position);
    const ITagTree::Node figure = FindFigureOrFormula(tree, page, piece);
    if (!figure) continue;
    Drawing& drawing = drawings[figure];
    drawing.framed = drawing.all = FloatRectUnion(drawing.framed, piece.rect);
    drawing.holdsWords = drawing.holdsWords || (piece.IsText() && !IsBlankText(piece));
  }
  if (drawings.empty()) return drawings;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) {
      if (framed.contains(listed.position)) continue;
      const ContentPiece piece = MakePiece({page, list, listed.position}, matrix);
      // What has no extent can neither widen the box nor be missed, so it is passed over without a
      // search in the tree.
      const auto drawing =
          HasExtent(piece.rect) ? drawings.find(FindFigureOrFormula(tree, page, piece)) : drawings.end();
      if (drawing == drawings.end()) continue;
      drawing->second.all = FloatRectUnion(drawing->second.all, piece.rect);
      // Lines are kept so that the caller can add them. Of words and images it is enough to know
      // that some are cut off, since that forbids completing the drawing.
      if (IsPath(piece))
        drawing->second.lines.push_back(piece);
      else
        drawing->second.losesMore = true;
    }
  });
  return drawings;
}

/// What is one with the chosen pieces of a text: behind a gap like that between columns the words for the next picture
/// begin. Blanks go with what is painted before them.
ContentPieces FindRun(const ContentPieces& chosen, const ContentPieces& text) {
  std::vector<FloatRect> reached;
  for (const ContentPiece& piece : chosen)
    if (HasExtent(piece.rect)) reached.push_back(piece.rect);
  std::set<uint64_t> taken;
  // The list grows while it is walked, so that words are reached from words step by step. It needs
  // the index and the copy of the rectangle, as adding to the vector may move its elements.
  for (size_t next = 0; next < reached.size(); ++next) {
    const FloatRect from = reached[next];
    // The limit is the height of the piece that is to be reached: at a height of 10, a gap of 9
    // joins it and a gap of 10 does not.
    for (const ContentPiece& piece : text)
      if (HasExtent(piece.rect) && GetGap(piece.rect, from) < FloatRectHeight(piece.rect) &&
          taken.insert(piece.position).second)
        reached.push_back(piece.rect);
  }
  ContentPieces run;
  bool isTaken = false;
  for (const ContentPiece& piece : text) {
    // A piece without extent has no gap to measure and takes the answer of the piece before it. At
    // the start of the text it is left out.
    isTaken = HasExtent(piece.rect) ? taken.contains(piece.position) : isTaken;
    if (isTaken) run.push_back(piece);
  }
  return run;
}

/// Captions of pictures in a row may look like one text, or like words of one picture: parts them where a gap that is
/// wider than a blank runs down between two pictures.
std::vector<ContentPieces> PartBelow(std::vector<FloatRect> pictures, ContentPieces words) {
  const FloatRect text = GetBox(words);
  // Pictures elsewhere in the frame must not count, or a gap between two of them could part words
  // that stand under neither.
  std::erase_if(pictures, [&](const FloatRect& picture) { return !StandsRightAbove(picture, text); });
  // Both lists run from left to right: adjacent_find compares direct neighbours only, and the
  // sweep over the words needs their left edges in rising order.
  std::ranges::sort(pictures, {}, &FloatRect::left);
  std::ranges::sort(words, {}, [](const ContentPiece& word) { return word.rect.left; });
  // Starting at the left edge of the text makes the first gap zero, so the first word cannot open
  // a second part and leave the first one empty.
  float size = 0, right = text.left;
  for (const ContentPiece& word : words) size = std::max(size, FloatRectHeight(word.rect));
  std::vector<ContentPieces> parts(1);
  for (const ContentPiece& word : words) {
    const auto isBetween = [&](const FloatRect& picture, const FloatRect& next) {
      // The two pictures must not overlap sideways, the words so far must end before the second
      // begins, and this word must begin behind the first.
      return picture.right <= next.left && right < next.left && picture.right < word.rect.left;
    };
    // With words 10 high that reach to 190, a word at 205 leaves a gap of 15, more than 5. Between
    // pictures that span 0 to 195 and 200 to 400 it opens a new part.
    if (word.rect.left - right > size / 2 && std::ranges::adjacent_find(pictures, isBetween) != pictures.end())
      parts.emplace_back();
    parts.back().push_back(word);
    // Words of several lines come mixed by their left edges, so the furthest right edge counts. A
    // gap in one line that a word of another line bridges does not part them.
    right = std::max(right, word.rect.right);
  }
  return parts;
}

}  // namespace

// A figure wins over a formula, even if the formula is nearer to the piece. The formula is
// searched for only when FindFigure returns nothing.
ITagTree::Node FindFigureOrFormula(CTagTree& tree, QPD_Page* page, const ContentPiece& piece) {
  if (const ITagTree::Node figure = FindFigure(tree, page, piece)) return figure;
  QPD_PageObject* object = ObjectContainerGetAt(piece.list, piece.position);
  return FindAround(tree.FindObjectContentRefRaw(PDFPageGetDict(page), piece.list, object), {u"Formula"});
}

void TakeDrawingsWhole(CTagTree& tree, QPD_Page* page, ContentPieces& pieces, bool arePicture) {
  // Measured once, before the list changes: the tests below must judge by what was framed at
  // first, not by what is left after pieces are taken out.
  const auto drawings = FindDrawings(tree, page, pieces);
  const auto isMeant = [](const auto& drawing) { return drawing.second.IsMostlyFramed(); };
  // For a picture, a frame without any drawing that it mostly holds stays as it is. This also
  // covers a frame that meets no drawing at all.
  if (arePicture && std::ranges::none_of(drawings, isMeant)) return;
  const auto isTouched = [&](const ContentPiece& piece) {
    const auto drawing = drawings.find(FindFigureOrFormula(tree, page, piece));
    if (drawing == drawings.end()) return false;
    const auto& [element, framed] = *drawing;
    // The lines of a formula that is taken apart stay with what is left of it.
    if (framed.losesMore && IsPath(piece) && IsOfType(element, {u"Formula"})) return true;
    // A drawing with framed words is not merely touched, however little of it the frame holds.
    return !framed.holdsWords && !framed.IsMostlyFramed();
  };
  // If everything would go, everything stays, so that a list with pieces in it does not end up
  // empty.
  if (!std::ranges::all_of(pieces, isTouched)) std::erase_if(pieces, isTouched);
  // This cannot add lines to a drawing whose pieces were just taken out: those had lost more than
  // lines or were not mostly framed, and either one fails here.
  for (const auto& [figure, drawing] : drawings)
    if (!drawing.losesMore && drawing.IsMostlyFramed()) std::ranges::copy(drawing.lines, std::back_inserter(pieces));
}

void TakeCaptionsWhole(CTagTree& tree, QPD_Page* page, ContentPieces& pieces) {
  // Without a picture or line in the frame there is nothing that a caption could belong to, and a
  // choice of words alone stays exactly as it was made.
  if (std::ranges::all_of(pieces, &ContentPiece::IsText)) return;
  const ReadingOrder order(page);
  // Captions of several pictures are one element after they were framed together.
  using Block = std::pair<ITagTree::Node, int>;
  // Gives the key under which pieces of one text meet: the element and the block on the page. An
  // empty element means that the piece is in no such text, and callers test for that.
  const auto findText = [&](const ContentPiece& piece) -> Block {
    const PageObjectLocation object = {page, piece.list, piece.position};
    const ITagTree::Node reference = piece.IsText() ? FindReferenceTo(tree, object) : nullptr;
    if (!reference) return {};
    const int block = order.GetPart(object).block;
    // Browsers have it in the figure.
    if (const ITagTree::Node caption = FindAround(reference, {u"Caption"})) return {caption, block};
    const ITagTree::Node text = FindBlockAround(reference->GetParentNode());
    return IsTextType(text->GetRoleMappedType()) ? Block(text, block) : Block();
  };
  struct Text {
    int framed = 0;
    ContentPieces chosen;
    ContentPieces whole;
  };
  std::map<Block, Text> texts;
  for (const ContentPiece& piece : pieces) {
    const Block text = findText(piece);
    if (!text.first) continue;
    // Counts characters and not pieces, since a piece may be a part of a text object. Entries 3 to
    // 7 count as 5.
    texts[text].framed += piece.last - piece.first + 1;
    texts[text].chosen.push_back(piece);
  }
  if (texts.empty()) return;
  ForEachObjectList(page, [&](QPD_PageObjectHolder* list, const FloatMatrix& matrix) {
    for (const ListedObject& listed : ListObjects(list)) {
      const ContentPiece piece = MakePiece({page, list, listed.position}, matrix);
      // Pieces in no text yield the empty key, which is not in the map because the loop above
      // skips it.
      const auto text = texts.find(findText(piece));
      if (text != texts.end()) text->second.whole.push_back(piece);
    }
  });
  for (const auto& [block, text] : texts) {
    // Measured against the run around the chosen words, not the whole block, so that words for a
    // neighbouring picture do not lower the framed share.
    const ContentPieces whole = FindRun(text.chosen, text.whole);
    int all = 0;
    for (const ContentPiece& piece : whole) all += piece.entryCount;
    // A caption is completed from any framed part. Other text needs more than half: of 20
    // characters, 10 leave it as it is and 11 bring in the rest.
    if (text.framed == all || (!IsOfType(block.first, {u"Caption"}) && 2 * text.framed <= all)) continue;
    // The framed parts go first, because the run holds the same characters as whole objects and
    // they would stand in the list twice. The run is put at the end, so the list is no longer in
    // its former order.
    std::erase_if(pieces, [&, of = block](const ContentPiece& piece) { return findText(piece) == of; });
    std::ranges::copy(whole, std::back_inserter(pieces));
  }
}

void PutCaptionsBesidePictures(CTagTree& tree, QPD_Page* page, const ContentPieces& framed) {
  // A set, so that a figure with many framed pieces is handed on once.
  std::set<ITagTree::Node> figures;
  // Browsers have blanks between several pictures in one figure.
  for (const ContentPiece& piece : framed)
    if (const ITagTree::Node figure = IsBlankText(piece) ? nullptr : FindFigure(tree, page, piece))
      figures.insert(figure);
  for (const ITagTree::Node& figure : figures) KeepCaptions(tree, figure);
}

std::vector<ContentPieces> PartCaptionedPictures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  std::vector<ContentPieces> pictures(1);
  // Remembers the answer for each figure, as many pieces may share one. The empty figure is a key
  // as well and leads to an empty answer.
  std::map<ITagTree::Node, ITagTree::Node> captioned;
  std::map<ITagTree::Node, size_t> places;
  size_t place = 0;
  for (const ContentPiece& piece : pieces) {
    const ITagTree::Node figure = FindFigure(tree, page, piece);
    const auto [known, isNew] = captioned.try_emplace(figure);
    if (isNew) known->second = FindCaptioned(figure);
    // What belongs to none goes with what is before it.
    if (known->second) place = places.try_emplace(known->second, places.size()).first->second;
    // The first captioned picture gets number 0 and shares the part that is there from the start
    // with whatever came before it.
    if (place == pictures.size()) pictures.emplace_back();
    pictures[place].push_back(piece);
  }
  return pictures;
}

std::vector<ContentPieces> PartCaptionsInRow(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces) {
  std::vector<ContentPieces> texts;
  ITagTree::Node last;
  for (const ContentPiece& piece : pieces) {
    const ITagTree::Node reference = FindReferenceTo(tree, {page, piece.list, piece.position});
    const ITagTree::Node text = reference ? FindBlockAround(reference->GetParentNode()) : nullptr;
    // For a blank the exchange is not reached, so blanks neither begin a text nor make the next
    // word of the same text look new.
    const bool isNext = !IsBlankText(piece) && std::exchange(last, text) != text;
    if (isNext || texts.empty()) texts.emplace_back();
    texts.back().push_back(piece);
  }
  std::vector<FloatRect> boxes;
  for (const ContentPieces& text : texts) boxes.push_back(GetBox(text));
  // They stand at several heights where their pictures end there. A frame that was too narrow may have left the ends of
  // lines, which stand beside nothing but their own text.
  const auto isLineOf = [&](const FloatRect& one, const FloatRect& other) {
    // With a first piece 12 high, boxes that share a column and are less than 6 apart count as
    // lines of one text.
    return ShareColumn(one, other) && GetGap(one, other) < FloatRectHeight(pieces.front().rect) / 2;
  };
  const auto goesOn = [&](const FloatRect& one) {
    return std::ranges::any_of(boxes, [&](const FloatRect& other) { return &one != &other && isLineOf(one, other); });
  };
  // Successive texts that share a column are one at whatever distance. The second test also finds
  // pairs that do not follow each other, but only where they are close.
  const bool areOne =
      std::ranges::adjacent_find(boxes, ShareColumn) != boxes.end() || std::ranges::any_of(boxes, goesOn);
  return areOne ? std::vector<ContentPieces>{pieces} : texts;
}

std::vector<ContentPieces> PartPicturesWithCaptions(QPD_Page* page, const ContentPieces& framed) {
  const ReadingOrder order(page);
  std::vector<FloatRect> pictures;
  std::map<int, ContentPieces> blocks;
  for (const ContentPiece& piece : framed) {
    if (IsBlankText(piece)) continue;
    if (piece.IsText())
      blocks[order.GetPart({page, piece.list, piece.position}).block].push_back(piece);
    else
      pictures.push_back(piece.rect);
  }
  // A path may be a part of a drawing, and counting it as a picture of its own would upset the
  // matching of texts to pictures.
  if (pictures.size() < 2 || std::ranges::any_of(framed, IsPath)) return {framed};
  std::vector<ContentPieces> texts;
  for (const auto& [block, words] : blocks) std::ranges::move(PartBelow(pictures, words), std::back_inserter(texts));
  // Two pictures with three texts stay together, since one of the texts would be no caption.
  if (texts.size() != pictures.size()) return {framed};
  // The key has the first character besides the position, because several pieces may come from one
  // text object and belong to different pictures.
  std::map<std::pair<uint64_t, int>, size_t> owners;
  std::set<size_t> captioned;
  for (const ContentPieces& words : texts) {
    const FloatRect text = GetBox(words);
    // What stands below several is for all of them, or names the parts of one.
    const auto isBelow = [&](const FloatRect& picture) { return StandsRightAbove(picture, text); };
    if (std::ranges::count_if(pictures, isBelow) > 1) return {framed};
    const auto getDistance = [&](const FloatRect& picture) {
      // The sideways offset of the centres is added to the gap: at a gap of 5 to both pictures,
      // offsets of 10 and 120 give 15 and 125, and the first one wins.
      return GetGap(picture, text) + std::abs(GetCentre(picture).x - GetCentre(text).x);
    };
    const size_t owner = std::ranges::min_element(pictures, {}, getDistance) - pictures.begin();
    for (const ContentPiece& piece : words) owners[{piece.position, piece.first}] = owner;
    captioned.insert(owner);
  }
  // There are as many texts as pictures here, so if two texts choose the same picture, another has
  // none. Past this line they are paired one to one.
  if (captioned.size() < pictures.size()) return {framed};
  std::vector<ContentPieces> parts(pictures.size());
  size_t picture = 0, last = 0;
  for (const ContentPiece& piece : framed) {
    // Counts pictures in the same order as the loop that filled their list, so both loops must
    // pass over the same pieces. Blanks follow the piece before them, or go to the first part.
    if (!IsBlankText(piece)) last = piece.IsText() ? owners[{piece.position, piece.first}] : picture++;
    parts[last].push_back(piece);
  }
  return parts;
}

PictureParts::PictureParts(CTagTree& tree, QPD_Page* page, const ContentPieces& framed) : tree_(tree), page_(page) {
  FloatRect texts;
  float lowestText = std::numeric_limits<float>::max();
  for (const ContentPiece& piece : framed) {
    if (!piece.IsText() || IsBlankText(piece)) continue;
    texts = FloatRectUnion(texts, piece.rect);
    // The smallest height among the words, not the lowest place on the page. It is the measure by
    // which a path is thin enough for a rule.
    lowestText = std::min(lowestText, piece.rect.top - piece.rect.bottom);
  }
  // A frame without words holds nothing but a picture. With words, the loop below has to find
  // something that is more than a ground or a rule.
  hasPicture_ = !HasExtent(texts);
  // The lines beside an image are the border around it and its caption.
  const auto isImage = [](const ContentPiece& piece) { return !piece.IsText() && !IsPath(piece); };
  const bool hasImage = std::ranges::any_of(framed, isImage);
  for (const ContentPiece& piece : framed) {
    if (hasImage && piece.IsText() && !IsBlankText(piece)) words_.push_back(piece.rect);
    // A ground encloses the words of the whole frame. An image that does so still counts as a
    // picture, but is not added to the drawn boxes, or all words would seem to be written on it.
    const bool isGround = FloatRectContains(piece.rect, texts);
    const bool isRule = IsPath(piece) && piece.rect.top - piece.rect.bottom < lowestText;
    hasPicture_ = hasPicture_ || isImage(piece) || (!piece.IsText() && !isGround && !isRule) ||
                  (IsPath(piece) && FindFigure(tree, page, piece));
    if (piece.IsText() || isGround || (hasImage && IsPath(piece))) continue;
    drawn_.push_back(piece.rect);
    box_ = FloatRectUnion(box_, piece.rect);
  }
  // Must come last, as it reads hasPicture_ to decide whether lines can have labels.
  FindCaptions(framed);
}

void PictureParts::FindCaptions(const ContentPieces& framed) {
  const auto isWord = [](const ContentPiece& piece) { return piece.IsText() && !IsBlankText(piece); };
  const auto isBesideFigures = [&](const ContentPiece& piece) {
    return isWord(piece) && !FindFigure(tree_, page_, piece);
  };
  if (std::ranges::none_of(framed, isWord)) return;
  const ReadingOrder order(page_);
  const auto getBlock = [&](const ContentPiece& piece) {
    return order.GetPart({page_, piece.list, piece.position}).block;
  };
  // One word outside of a figure is enough to go by the looks: words in a block with a path become
  // labels, and no captions are noted.
  if (std::ranges::any_of(framed, isBesideFigures)) {
    // The numbers of a chart stand around its lines.
    std::set<int> drawings;
    for (const ContentPiece& piece : hasPicture_ ? framed : ContentPieces())
      if (!piece.IsText() && IsPath(piece)) drawings.insert(getBlock(piece));
    drawings.erase(0);
    for (const ContentPiece& piece : framed)
      if (isWord(piece) && drawings.contains(getBlock(piece))) labels_.insert(piece.position);
    return;
  }
  // From here on each word is in a figure, so the search finds one. The figure of the first word
  // stands for the frame when photos are looked for.
  const ITagTree::Node figure = FindFigure(tree_, page_, *std::ranges::find_if(framed, isWord));
  std::set<int> pictures = {0};
  bool isPhoto = false;
  for (const PageObjectLocation& object : order.GetBehind(0)) {
    const ContentPiece piece = MakePiece(object, {});
    if (piece.IsText()) continue;
    pictures.insert(getBlock(piece));
    isPhoto = isPhoto || (!IsPath(piece) && IsWithin(FindFigure(tree_, page_, piece), figure));
  }
  // An item of a list may hold its picture with the caption, and words beside a photo name no part of it.
  const bool areCaption = isPhoto && std::ranges::none_of(framed, IsPath);
  for (const ContentPiece& piece : framed)
    if (isWord(piece) && (areCaption || !pictures.contains(getBlock(piece)))) captions_.insert(piece.position);
}

bool PictureParts::Contain(const ContentPiece& piece) const {
  if (!piece.IsText()) {
    // A path 1 high at a word 10 high is an underline and stays out of the picture. Without an
    // image in the frame words_ is empty, and no path is refused.
    const auto isUnderlined = [&](const FloatRect& word) {
      return MayPaintOver(piece.rect, word) && FloatRectHeight(piece.rect) < FloatRectHeight(word) / 2;
    };
    return !IsPath(piece) || std::ranges::none_of(words_, isUnderlined);
  }
  // A caption between two pictures has neither beside it, and one below a photo may have a higher one beside it.
  const FloatPoint middle = GetCentre(piece.rect);
  const auto isBeside = [&](const FloatRect& drawn) { return drawn.bottom < middle.y && middle.y < drawn.top; };
  const auto isBelow = [&](const FloatRect& photo) {
    return photo.left < middle.x && middle.x < photo.right && middle.y < photo.bottom;
  };
  const auto isOn = [&](const FloatRect& photo) { return FloatRectContainsPoint(photo, middle.x, middle.y); };
  // words_ is filled only beside an image, so this holds for photos and not for drawings made of
  // lines alone.
  const bool isBelowPhoto =
      !words_.empty() && std::ranges::any_of(drawn_, isBelow) && std::ranges::none_of(drawn_, isOn);
  // Three ways lead in: lying within the common box at the height of something drawn, being a
  // label, or being tagged in a figure without being its caption. Standing below a photo closes
  // only the first.
  return (!isBelowPhoto && FloatRectContainsPoint(box_, middle.x, middle.y) && std::ranges::any_of(drawn_, isBeside)) ||
         labels_.contains(piece.position) || (!captions_.contains(piece.position) && FindFigure(tree_, page_, piece));
}

}  // namespace lumarch
