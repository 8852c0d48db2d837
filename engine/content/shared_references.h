// References to the content of forms that several pages paint.
#pragma once

#include <set>

#include "engine/tagtree/tag_tree.h"

namespace lumarch {

/// Puts a reference of another page in the place of this one, to the same content of the form.
void MoveReferenceToPage(IInnerTagTree& tree, const ITagTree::Node& reference, QPD_PageObjectHolder* form,
                         QPD_Dictionary* page);

/// The page has lost the content with these MCIDs. Where another one paints it too, that gets the references. Answers
/// the MCIDs whose references nobody needs.
std::set<int> LeaveToOtherPage(IInnerTagTree& tree, QPD_Page* page, QPD_PageObjectHolder* list,
                               const std::set<int>& mcids);

}  // namespace lumarch
