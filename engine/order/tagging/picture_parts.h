// What belongs to a picture among the page content that a person frames.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// The innermost one; empty for what is in none, or in the caption of a picture.
ITagTree::Node FindFigureOrFormula(const TaggedPage& page, const ContentPiece& piece);

/// For a frame that cuts through drawings. Leaves out what lies in it of one that it merely touches, for whoever frames
/// the text beside that, or another drawing; where there is none, a part of one may become a picture. Adds the lines
/// that are cut off one of which the frame holds most, with all words and images: nobody would hear of a picture of
/// nothing but lines.
void TakeDrawingsWhole(const TaggedPage& page, ContentPieces& pieces, bool arePicture);

/// Where a figure holds its caption, too: its text is that of the picture, which keeps it when the two are parted.
void PutCaptionsBesidePictures(const TaggedPage& page, const ContentPieces& framed);

/// Of what is framed with a caption: all that is no text, and what is written on a drawing, such as the names of its
/// parts.
class PictureParts {
 public:
  PictureParts(const TaggedPage& page, const ContentPieces& framed);

  /// False where texts have nothing beside them but rules and a ground.
  bool HavePicture() const { return hasPicture_; }
  bool Contain(const ContentPiece& piece) const;

 private:
  const TaggedPage page_;
  std::vector<FloatRect> drawn_;
  FloatRect box_;
  bool hasPicture_ = false;
};

}  // namespace lumarch
