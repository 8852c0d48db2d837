// What must stay as it is when users edit a document's dictionaries by hand: the links of the page tree, the sides of
// page boxes, and whatever else holds the document together.
//
// The rules look at what the document holds, not at what the user has made of it so far.
#pragma once

#include <string>

#include "ui/properties/edited_entry.h"

namespace accessibility_plugin::DictEditorEventHandler {

// These are not for the root.
bool CanDeleteEntry(const EditedEntry& entry);
bool CanEditEntry(const EditedEntry& entry);
bool CheckNewValue(const EditedEntry& entry, const std::u16string& value);
/// True when the array or dictionary takes another entry.
bool CanAddEntry(const EditedEntry& container);

/// True when the entry's object is a dictionary of that "Type". False for an empty entry.
bool HasType(const std::shared_ptr<const EditedEntry>& entry, const char* type);
/// True when the key is that name, in any case of letters.
bool IsNamed(const EditedEntry& entry, const char16_t* name);
/// True for the "Kids" of a node of the page tree. Pages come and go through the editor, which keeps the tree whole.
bool IsPageList(const EditedEntry& entry);
/// True for a box or the "Group" of a node of the page tree. An empty one would be inherited by all its pages.
bool IsInheritablePageTreeKey(const EditedEntry& entry);

}  // namespace accessibility_plugin::DictEditorEventHandler
