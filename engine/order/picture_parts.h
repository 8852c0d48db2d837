// What belongs to a picture among the page content that a person frames.
#pragma once

#include <set>

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// The innermost one; empty for what is in none, or in the caption of a picture.
ITagTree::Node FindFigureOrFormula(CTagTree& tree, QPD_Page* page, const ContentPiece& piece);

/// For a frame that cuts through drawings. Leaves out what lies in it of one that it merely touches, for whoever frames
/// the text beside that, or another drawing; where there is none, a part of one may become a picture. Adds the lines
/// that are cut off one of which the frame holds most, with all words and images: nobody would hear of a picture of
/// nothing but lines.
void TakeDrawingsWhole(CTagTree& tree, QPD_Page* page, ContentPieces& pieces, bool arePicture);

/// For a frame around a picture that cuts its caption: adds the rest of that, and of another text that is mostly
/// framed.
void TakeCaptionsWhole(CTagTree& tree, QPD_Page* page, ContentPieces& pieces);

/// Where a figure holds its caption, too: its text is that of the picture, which keeps it when the two are parted.
void PutCaptionsBesidePictures(CTagTree& tree, QPD_Page* page, const ContentPieces& framed);

/// Pictures that have a caption each are several, also in one frame. Anything else is one.
std::vector<ContentPieces> PartCaptionedPictures(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

/// What pictures in a row have below them is several captions. All in one for anything else.
std::vector<ContentPieces> PartCaptionsInRow(CTagTree& tree, QPD_Page* page, const ContentPieces& pieces);

/// Pictures beside each other and the captions of all: each with what stands nearest to it. All in one where a picture
/// has none, or where there is other text.
std::vector<ContentPieces> PartPicturesWithCaptions(QPD_Page* page, const ContentPieces& framed);

/// Of what is framed with a caption: all that is no text, and what is written on a drawing, such as the names of its
/// parts. Where all words are those of a figure, the caption is among them: what the page shows apart from pictures.
class PictureParts {
 public:
  PictureParts(CTagTree& tree, QPD_Page* page, const ContentPieces& framed);

  /// False where texts have nothing beside them but rules and a ground.
  bool HavePicture() const { return hasPicture_; }
  bool Contain(const ContentPiece& piece) const;

 private:
  void FindCaptions(const ContentPieces& framed);

  CTagTree& tree_;
  QPD_Page* page_;
  std::vector<FloatRect> drawn_;
  /// Those with an image: a line at one of them underlines a link in the caption.
  std::vector<FloatRect> words_;
  FloatRect box_;
  /// Texts of a figure that are its caption.
  std::set<uint64_t> captions_;
  /// Texts without a figure that the page shows as parts of a drawing.
  std::set<uint64_t> labels_;
  bool hasPicture_ = false;
};

}  // namespace lumarch
