// A document's structure as a whole: its entry in the catalog, and whether the document says that it is tagged.
#pragma once

#include "platform/interface/types.h"

namespace lumarch {

bool IsMarkedAsTagged(QPD_Document* document);
void SetMarkedAsTagged(QPD_Document* document, bool tagged);

/// The "StructTreeRoot" dictionary, as an object of its own, so that it outlives its removal. Null when there is none.
QPD_Dictionary* GetStructTreeRoot(QPD_Document* document);
void SetStructTreeRoot(QPD_Document* document, QPD_Dictionary* root);
void RemoveStructTreeRoot(QPD_Document* document);

}  // namespace lumarch
