#include "engine/order/tagging/picture_parts.h"

#include <algorithm>
#include <limits>
#include <map>
#include <set>

#include "engine/content/marked_content.h"
#include "engine/content/object_container.h"
#include "engine/content/reading_order.h"
#include "engine/content/rects.h"
#include "engine/order/pieces/text_cutter.h"
#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/figure_parts.h"
#include "platform/interface/geometry.h"
#include "platform/interface/pdf_page.h"

namespace lumarch {

namespace {

/// Returns the innermost figure around the piece; empty when there is none, and for a caption, which browsers put into
/// its figure.
ITagTree::Node FindFigure(const TaggedPage& page, const ContentPiece& piece) {
  QPD_PageObject* object = piece.GetPageObject();
  const ITagTree::Node node =
      FindAround(page.tree.FindObjectContentRefRaw(PDFPageGetDict(page), piece.list, object), {u"Figure", u"Caption"});
  return node && IsOfType(node, {u"Figure"}) ? node : nullptr;
}

/// What a frame holds of a figure, and what it cuts off.
struct Drawing {
  FloatRect framed, all;
  ContentPieces lines;
  bool holdsWords = false;
  bool losesMore = false;

  bool IsMostlyFramed() const { return GetArea(framed) > GetArea(all) / 2; }
};

std::map<ITagTree::Node, Drawing> FindDrawings(const TaggedPage& page, const ContentPieces& pieces) {
  std::map<ITagTree::Node, Drawing> drawings;
  std::set<uint64_t> framed;
  for (const ContentPiece& piece : pieces) {
    framed.insert(piece.position);
    const ITagTree::Node figure = FindFigureOrFormula(page, piece);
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
      const auto drawing = HasExtent(piece.rect) ? drawings.find(FindFigureOrFormula(page, piece)) : drawings.end();
      if (drawing == drawings.end()) continue;
      drawing->second.all = FloatRectUnion(drawing->second.all, piece.rect);
      if (IsPath(piece))
        drawing->second.lines.push_back(piece);
      else
        drawing->second.losesMore = true;
    }
  });
  return drawings;
}

}  // namespace

ITagTree::Node FindFigureOrFormula(const TaggedPage& page, const ContentPiece& piece) {
  if (const ITagTree::Node figure = FindFigure(page, piece)) return figure;
  QPD_PageObject* object = piece.GetPageObject();
  return FindAround(page.tree.FindObjectContentRefRaw(PDFPageGetDict(page), piece.list, object), {u"Formula"});
}

void TakeDrawingsWhole(const TaggedPage& page, ContentPieces& pieces, bool arePicture) {
  const auto drawings = FindDrawings(page, pieces);
  const auto isMeant = [](const auto& drawing) { return drawing.second.IsMostlyFramed(); };
  if (arePicture && std::ranges::none_of(drawings, isMeant)) return;
  const auto isTouched = [&](const ContentPiece& piece) {
    const auto drawing = drawings.find(FindFigureOrFormula(page, piece));
    if (drawing == drawings.end()) return false;
    const auto& [element, framed] = *drawing;
    // The lines of a formula that is taken apart stay with what is left of it.
    if (framed.losesMore && IsPath(piece) && IsOfType(element, {u"Formula"})) return true;
    return !framed.holdsWords && !framed.IsMostlyFramed();
  };
  if (!std::ranges::all_of(pieces, isTouched)) std::erase_if(pieces, isTouched);
  for (const auto& [figure, drawing] : drawings)
    if (!drawing.losesMore && drawing.IsMostlyFramed()) std::ranges::copy(drawing.lines, std::back_inserter(pieces));
}

void PutCaptionsBesidePictures(const TaggedPage& page, const ContentPieces& framed) {
  std::set<ITagTree::Node> figures;
  for (const ContentPiece& piece : framed)
    if (const ITagTree::Node figure = FindFigure(page, piece)) figures.insert(figure);
  for (const ITagTree::Node& figure : figures) KeepCaptions(page.tree, figure);
}

PictureParts::PictureParts(const TaggedPage& page, const ContentPieces& framed) : page_(page) {
  const ReadingOrder order(page);
  float lowestText = std::numeric_limits<float>::max();
  size_t wordCount = 0;
  for (const ContentPiece& piece : framed) {
    if (!piece.IsText() || IsBlankText(piece)) continue;
    ++wordCount;
    if (order.GetPart(piece.GetLocation(page)).isInFigure) labels_.insert(piece.position);
    // The letters may stick out of their ground.
    FloatRect line = piece.rect;
    line.bottom = line.top = GetCentre(line).y;
    texts_ = FloatRectUnion(texts_, line);
    lowestText = std::min(lowestText, piece.rect.top - piece.rect.bottom);
  }
  // Some of the texts are meant as the caption.
  if (labels_.size() == wordCount) labels_.clear();
  hasPicture_ = !HasExtent(texts_);
  // The lines around an image are its border, unless they belong to a drawing with words, on which the image is an
  // icon.
  const auto isImage = [](const ContentPiece& piece) { return !piece.IsText() && !IsPath(piece); };
  isDrawing_ = !labels_.empty() || std::ranges::none_of(framed, isImage);
  for (const ContentPiece& piece : framed) {
    if (piece.IsText()) continue;
    const bool isGround = IsBehindTexts(piece);
    const bool isRule = piece.rect.top - piece.rect.bottom < lowestText;
    hasPicture_ = hasPicture_ || !IsPath(piece) || (!isGround && !isRule) || FindFigure(page, piece);
    if (isGround || (!isDrawing_ && IsPath(piece))) continue;
    drawn_.push_back(piece.rect);
    box_ = FloatRectUnion(box_, piece.rect);
  }
}

bool PictureParts::Contain(const ContentPiece& piece) const {
  if (!piece.IsText()) return true;
  // A caption between two pictures has no drawing beside it.
  const FloatPoint middle = GetCentre(piece.rect);
  const auto isBeside = [&](const FloatRect& drawn) { return drawn.bottom < middle.y && middle.y < drawn.top; };
  return (FloatRectContainsPoint(box_, middle.x, middle.y) && std::ranges::any_of(drawn_, isBeside)) ||
         labels_.contains(piece.position) || FindFigure(page_, piece) != nullptr;
}

bool PictureParts::IsBehindTexts(const ContentPiece& piece) const { return FloatRectContains(piece.rect, texts_); }

bool PictureParts::IsBorder(const ContentPiece& piece) const {
  // Labels beside each other may stand in the outline of a plan.
  const bool hasCaption = HasExtent(texts_) && (texts_.bottom < box_.bottom || texts_.top > box_.top);
  return IsPath(piece) && (!isDrawing_ || (hasCaption && IsBehindTexts(piece))) && !FindFigure(page_, piece);
}

}  // namespace lumarch
