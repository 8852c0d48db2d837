// What must stay as it is when users edit a document's dictionaries by hand: the links of the page tree, the sides of
// page boxes, and whatever else holds the document together.
#pragma once

#include <string>

#include "ui/properties/edited_entry.h"

namespace accessibility_plugin::dictionary_rules {

bool CanDelete(const EditedEntry& entry);
bool CanChange(const EditedEntry& entry);
/// Whether the array or dictionary takes another entry.
bool CanAddTo(const EditedEntry& container);
bool IsValueSound(const EditedEntry& entry, const std::u16string& value);

/// Whether the entry's object is a dictionary of that "Type".
bool HasType(const EditedEntry* entry, const char* type);
/// Whether the key is that name, in any case of letters.
bool IsNamed(const EditedEntry& entry, const char16_t* name);
/// The "Kids" of a node of the page tree. Pages come and go through the editor, which keeps the tree whole.
bool IsPageList(const EditedEntry& entry);

}  // namespace accessibility_plugin::dictionary_rules
