// What all ways to tag chosen content have in common.
#pragma once

#include <string>

#include "engine/order/order.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// Returns the structure of the document, which gets one when it has none. Null when it may not have any.
std::shared_ptr<CTagTree> GetStructureForTagging(QPD_Document* document);

/// Writes into the figure where it is and how large, by what it shows.
void DescribeFigure(ITagTreeNode& figure, const ContentPieces& pieces);

/// Whether the pieces are form fields, with nothing but the lines around them.
bool AreOnlyFields(const ContentPieces& pieces);

/// Whether the content of the page lets the pieces be tagged so, see content_limits.h.
bool CanTagPieces(QPD_Page* page, ContentPieces pieces, uint32_t type);

/// Gives the marked content of the elements their types as tags. Content that was tagged before still has the type of
/// its former element.
void NameSequences(QPD_Document* document, QPD_Page* page, const ITagTree::Nodes& elements);

/// Takes out the lines and grounds of what is to be tagged. The lines of a drawing stay with its words, whatever these
/// become, because nobody would hear of a picture of nothing but lines.
void LeavePathsOut(QPD_Page* page, ContentPieces& pieces, uint32_t type);

}  // namespace lumarch
