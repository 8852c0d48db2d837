// Texts and pictures that a frame around another text cannot leave out.
#pragma once

#include "engine/order/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Whoever frames a paragraph that runs around a picture and below it cuts the caption, which is not meant: beside a
/// larger text that the frame holds as a whole, another one is left out where an edge runs through its lines, or where
/// the larger one runs around it.
void LeaveOutCutTexts(QPD_Page* page, ContentPieces& pieces);

/// For a frame that is to be a text: leaves out the picture that this runs around, with its caption.
void LeaveOutPicturesInText(CTagTree& tree, QPD_Page* page, ContentPieces& pieces);

}  // namespace lumarch
