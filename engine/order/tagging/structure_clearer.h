// Takes content out of the structure. Nothing here gives a document a structure that has none.
#pragma once

#include <functional>
#include <memory>
#include <vector>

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
/// Runs an edit that silences content items, by deleting them or making them artifacts. Elements that it leaves without
/// content go in the same undo step. Returns what the edit returns: false when it has changed nothing.
bool SilenceItems(QPD_Document* document, const std::vector<std::shared_ptr<IPDF_ContentItem>>& items,
                  const std::function<bool()>& edit);
/// Takes the annotation out of the structure.
void RemoveAnnotationReference(const TaggedPage& page, QPD_Dictionary* annotation);

}  // namespace lumarch
