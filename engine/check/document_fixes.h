// Repairs what a rule of the check has found, in place and without asking.
#pragma once

#include <functional>

#include "platform/interface/types.h"

namespace lumarch {

/// Bookmarks for the elements of some structure types, nested as these are.
struct BookmarkFixRequest {
  /// The outline item that gets the bookmarks; null for a new outline, which replaces an older one.
  QPD_Dictionary* parent = nullptr;
  /// The structure types that get bookmarks, as the document writes them.
  QS_WideStringArray* types = nullptr;
  /// The title of the item that holds the bookmarks in a new outline.
  QS_WideString* title = nullptr;
  /// Called for each page that the bookmarks lead to: percent of all pages, and the page's index. May be empty.
  std::function<void(int percent, int pageIndex)> progress;
};

/// Repairs what the rule with that number finds, so that the document passes it. The argument depends on the rule:
///
///   kTaggedRule      a progress record for the tagging, or null
///   kLanguageRule    the language as std::u16string
///   kTitleRule       four host strings: title, author, subject and keywords
///   kBookmarksRule   a BookmarkFixRequest
///   kTabOrderRule    nothing
///
/// False, and nothing done, for other rules and without the argument. Tagging and the tab order can be undone.
bool ApplyFix(QPD_Document* document, int rule, void* argument);

}  // namespace lumarch
