// What belongs to a picture among the page content that a person frames.
#pragma once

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

/// Takes out what is drawn around an image or a figure: a border, a shadow, or the ground behind it and its caption.
void LeaveBordersOut(const TaggedPage& page, ContentPieces& pieces);

/// Tells which of the framed content belongs to the picture when a caption is framed with it: all that is no text, and
/// what is written on a drawing, such as the names of its parts.
class PictureParts {
 public:
  PictureParts(const TaggedPage& page, const ContentPieces& framed);

  /// False when there is nothing beside the texts but rules and a ground.
  bool HavePicture() const { return hasPicture_; }
  bool Contain(const ContentPiece& piece) const;

 private:
  const TaggedPage page_;
  std::vector<FloatRect> drawn_;
  FloatRect box_;
  bool hasPicture_ = false;
};

}  // namespace lumarch
