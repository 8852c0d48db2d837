// What all ways to tag chosen content have in common.
#pragma once

#include <string>

#include "engine/order/order.h"
#include "engine/order/pieces/content_piece.h"
#include "engine/tagtree/tag_tree_impl.h"

namespace lumarch {

/// The structure of the document, which gets one when it has none. Null when it may not have any.
std::shared_ptr<CTagTree> GetStructureForTagging(QPD_Document* document);

/// Where the figure is and how large, by what it shows.
void DescribeFigure(ITagTreeNode& figure, const ContentPieces& pieces);

/// Whether the content of the page lets the pieces be tagged so, see content_limits.h.
bool CanTagPieces(QPD_Page* page, ContentPieces pieces, uint32_t type);

/// Gives the marked content of the elements their types as tags: content that was tagged before has that of its former
/// one.
void NameSequences(QPD_Document* document, QPD_Page* page, const ITagTree::Nodes& elements);

/// They are the lines and grounds of what is tagged. Those of a drawing stay with its words, whatever these are: nobody
/// would hear of a picture of nothing but lines.
void LeavePathsOut(QPD_Page* page, ContentPieces& pieces, uint32_t type);

}  // namespace lumarch
