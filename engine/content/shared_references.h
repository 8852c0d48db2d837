// References to the content of forms that several pages paint.
#pragma once

#include <set>

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

/// Replaces the reference by one to the same content of the form on another page.
void MoveReferenceToPage(IInnerTagTree& tree, const ITagTree::Node& reference, QPD_PageObjectHolder* form,
                         QPD_Dictionary* page);

/// Call this when the page has lost the content with these MCIDs. Where another page paints it, too, that one gets the
/// references. Returns the MCIDs whose references nobody needs.
std::set<int> LeaveToOtherPage(IInnerTagTree& tree, QPD_Page* page, QPD_PageObjectHolder* list,
                               const std::set<int>& mcids);

}  // namespace lumarch
