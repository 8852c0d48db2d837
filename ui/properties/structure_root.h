// What a document's structure says for all its elements: role map and class map.
#pragma once

#include "ui/properties/edited_entry.h"

namespace accessibility_plugin {

/// "StructTreeRoot"; null for a document without structure.
QPD_Dictionary* GetStructureRoot(QN_Document* document);

/// Writes an edited dictionary of the structure's root, and makes it when the document has none yet. False when nothing
/// changed; otherwise the document is marked changed.
bool WriteStructureEntry(QN_Document* document, const char* key, EditedEntry& entry);

}  // namespace accessibility_plugin
