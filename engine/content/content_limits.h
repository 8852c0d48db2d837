// What may be done to page content. Every edit asks here before it changes anything, the structure included.
#pragma once

#include <vector>

#include "engine/tagtree/page_object_location.h"

namespace lumarch {

/// False when a change of the list would not reach the file: it, its page or a form around it could not be read whole.
/// False also for a list that is, or lies in, a form with tagged content that is painted more than once. A changed form
/// gets a stream of its own, and its tags go with one painting only: the others would not be read any more.
bool CanEditList(QPD_Page* page, QPD_PageObjectHolder* list);
/// The same for the lists of the objects, and for tagged content in the forms among them.
bool CanEditObjects(const std::vector<PageObjectLocation>& objects);
/// Whether the objects can get another place in the structure. In a form as above that needs whole sequences, which
/// stay as they are.
bool CanTagObjects(const std::vector<PageObjectLocation>& objects);
/// Whether the objects can leave the structure. In a form as above all that is tagged has to go at once.
bool CanUntagObjects(const std::vector<PageObjectLocation>& objects);
/// All that the page paints was read whole. For edits that learn only on their way what they touch.
bool CanEditPage(QPD_Page* page);

bool IsInSharedTaggedForm(QPD_Page* page, QPD_PageObjectHolder* list);
/// The page paints such a form.
bool HasSharedTaggedForm(QPD_Page* page);

/// Whether the objects may go to the list: nothing above speaks against it, no form would paint itself, and what enters
/// or leaves a form looks the same afterwards. What then covers what is the caller's affair.
bool CanMoveToList(const std::vector<PageObjectLocation>& objects, QPD_Page* page, QPD_PageObjectHolder* list);

}  // namespace lumarch
