// The page objects behind the text that the user selected.
#pragma once

#include <map>
#include <vector>

#include "engine/tagtree/page_object_location.h"

namespace accessibility_plugin::CTextObjMgr {

/// The text objects with at least one selected character, by page index, each once; also those in forms on the page.
/// They come in the order of the selected characters, on a page that is selected as a whole in the order of its
/// content. Pages without any are left out, and so are pages that the current view does not show.
std::map<int, std::vector<lumarch::PageObjectLocation>> CollectSelectedTextObjects(QN_Document* document);

}  // namespace accessibility_plugin::CTextObjMgr
