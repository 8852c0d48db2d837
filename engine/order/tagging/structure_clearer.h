// Takes content out of the structure. Nothing here gives a document a structure that has none.
#pragma once

#include "engine/order/pieces/content_piece.h"
#include "engine/order/pieces/tagged_page.h"

namespace lumarch {

/// Takes the whole page out of the structure, with those of the figures without content that describe something on it.
/// Nothing on it has an MCID afterwards, and artifacts stay what they are.
void ClearPageStructure(QPD_Document* document, QPD_Page* page, const ITagTree::Nodes& bareFigures);
/// Makes whole objects artifacts, and takes annotations out of the structure.
void ClearItemsStructure(QPD_Document* document, QPD_Page* page, const ContentPieces& pieces);

/// Takes the objects out of the document's text.
void MakeArtifacts(QPD_Document* document, QPD_Page* page, const std::vector<PageObjectLocation>& objects);
/// Takes the annotation out of the structure.
void RemoveAnnotationReference(const TaggedPage& page, QPD_Dictionary* annotation);

}  // namespace lumarch
