// A document's structure as a whole: its entry in the catalog, and whether the document says that it is tagged.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

bool IsMarkedAsTagged(QPD_Document* document);
void SetMarkedAsTagged(QPD_Document* document, bool tagged);

/// Returns the "StructTreeRoot" dictionary; null when there is none. It becomes an object of its own, so that it
/// outlives its removal.
QPD_Dictionary* GetStructTreeRoot(QPD_Document* document);
void SetStructTreeRoot(QPD_Document* document, QPD_Dictionary* root);
void RemoveStructTreeRoot(QPD_Document* document);

}  // namespace lumarch
