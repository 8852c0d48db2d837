// Texts and pictures that a frame around another text cannot leave out.
#pragma once

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Whoever frames a paragraph that runs around a picture and below it cuts the caption, which is not meant: beside a
/// larger text that the frame holds as a whole, another one is left out where an edge runs through its lines.
void LeaveOutCutTexts(QPD_Page* page, ContentPieces& pieces);

/// The same for a caption that lies wholly in the frame, as the text goes on below it. Where the frame is to be a text,
/// the picture that the text runs around is not meant either.
void LeaveOutPicturesInText(CTagTree& tree, QPD_Page* page, ContentPieces& pieces, bool isForText);

}  // namespace lumarch
