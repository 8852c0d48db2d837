// Parts of marked content that are to be read at another place.
#pragma once

#include <set>

#include "engine/content/page_content_edit.h"

namespace lumarch {

class CTagTree;

/// Cuts the marked content of the list wherever such an object follows another or is followed by one. Each stretch then
/// has an MCID of its own and a reference under the same element, in content order. Sequences that hold only these
/// objects, or none, stay as they are.
void SeparateObjects(PageContentEdit& edit, CTagTree* tree, QPD_Page* page, QPD_PageObjectHolder* list,
                     const std::set<uint64_t>& positions);

}  // namespace lumarch
