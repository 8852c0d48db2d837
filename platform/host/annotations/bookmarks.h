// The bookmarks of a document.
#pragma once

#include <functional>

#include "platform/host/pdf/document.h"

namespace host {

/// Calls back for each bookmark once, in the order in which they are shown.
void ForEachBookmark(QPD_Document& document, const std::function<void(QPD_Dictionary& bookmark)>& visit);

}  // namespace host
