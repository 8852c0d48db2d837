// What belongs to a picture among the page content that a person frames.
#pragma once

#include <set>
#include <vector>

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Returns the innermost figure or formula around the piece; empty when there is none, and for the caption of a
/// picture.
ITagTree::Node FindFigureOrFormula(const TaggedPage& page, const ContentPiece& piece);

/// Treats drawings that the frame cuts through as a whole. Pieces of a drawing that it merely touches are left out,
/// because the frame is meant for the text beside it or for another drawing. When there is nothing else, they may
/// become a picture. Where the frame holds most of a drawing with all its words and images, the lines that it cuts off
/// are added: nobody would hear of a picture of nothing but lines.
void TakeDrawingsWhole(const TaggedPage& page, ContentPieces& pieces, bool arePicture);

/// Moves captions out of figures. The text of a figure is that of its picture, which keeps it when the two are parted.
void PutCaptionsBesidePictures(const TaggedPage& page, const ContentPieces& framed);

/// Tells which of the framed content belongs to the picture when a caption is framed with it: all that is no text, and
/// what is written on a drawing, such as the names of its parts.
class PictureParts {
 public:
  PictureParts(const TaggedPage& page, const ContentPieces& framed);

  /// False when there is nothing beside the texts but rules and a ground.
  bool HavePicture() const { return hasPicture_; }
  bool Contain(const ContentPiece& piece) const;
  /// Whether the piece is drawn around an image, as a border or a shadow is, or lies behind a picture and its caption.
  /// It belongs to neither.
  bool IsBorder(const ContentPiece& piece) const;

 private:
  bool IsBehindTexts(const ContentPiece& piece) const;

  const TaggedPage page_;
  /// The positions of texts that the editor recognises as parts of a picture, such as the numbers beside a plot.
  std::set<uint64_t> labels_;
  FloatRect texts_;
  std::vector<FloatRect> drawn_;
  FloatRect box_;
  bool hasPicture_ = false;
  /// Whether lines are a part of the picture.
  bool isDrawing_ = false;
};

}  // namespace lumarch
