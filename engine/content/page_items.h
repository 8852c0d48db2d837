// The items of a page, made from what the page paints.
#pragma once

#include "engine/content/content_item_impl.h"

namespace lumarch {

/// Gives a page item without children the items of the page: first the group of its annotations, then its objects in
/// content order, each in the containers of the marked-content sequences around it.
void BuildPageItemChildren(CPDF_PageContentItem& pageItem, QPD_Page* page, QPD_AnnotList* annotations);

}  // namespace lumarch
