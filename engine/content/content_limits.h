// What may be done to page content. Every edit asks here before it changes anything, the structure included.
#pragma once

#include <vector>

#include "engine/tagtree/page_object_location.h"

namespace lumarch {

/// False when a change of the list would not reach the file, because the list, its page or a form around it could not
/// be read whole. False also when the list is or lies in a form with tagged content that is painted more than once. A
/// changed form gets a stream of its own, and its tags go with one painting only: in the others the text would be lost
/// to readers.
bool CanEditList(QPD_Page* page, QPD_PageObjectHolder* list);
/// Asks the same for the lists of the objects, and for tagged content in the forms among them.
bool CanEditObjects(const std::vector<PageObjectLocation>& objects);
/// Whether the objects can get another place in the structure. In a form that is painted more than once they must be
/// whole sequences, which stay as they are.
bool CanTagObjects(const std::vector<PageObjectLocation>& objects);
/// Whether the objects can leave the structure. In a form that is painted more than once all that is tagged has to go
/// at once.
bool CanUntagObjects(const std::vector<PageObjectLocation>& objects);
/// Whether all that the page paints was read whole. For edits that learn only on their way what they touch.
bool CanEditPage(QPD_Page* page);

bool IsInSharedTaggedForm(QPD_Page* page, QPD_PageObjectHolder* list);
/// Whether the page paints a form with tagged content that is painted more than once.
bool HasSharedTaggedForm(QPD_Page* page);

/// Whether the objects can go to the list: it and their own lists can be edited, no form would paint itself, and what
/// enters or leaves a form looks the same afterwards. The caller has to see to it what then covers what.
bool CanMoveToList(const std::vector<PageObjectLocation>& objects, QPD_Page* page, QPD_PageObjectHolder* list);

}  // namespace lumarch
