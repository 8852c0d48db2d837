// What the user selected in a document: text, or one page object.
#pragma once

#include <map>
#include <set>
#include <utility>
#include <vector>

#include "platform/interface/types.h"

struct QN_TextSelection {
  /// The first and the last index of characters in the page's text.
  using Range = std::pair<int, int>;

  QN_Document* const document;
  std::map<int, std::vector<Range>> ranges;  // by page index
  std::set<int> wholePages;

  bool IsEmpty() const { return ranges.empty() && wholePages.empty(); }
  void Clear() {
    ranges.clear();
    wholePages.clear();
  }
};

/// A selected page object, and the list that holds it.
struct QN_PageTextSource {
  QPD_PageObject* object = nullptr;
  QPD_Form* form = nullptr;  // null in the page itself
};

/// One of the changes that a page-view event tells of.
struct QN_PageObjectChange {
  QPD_PageObjectHolder* holder;
  uint64_t position;
};

namespace host {

struct ObjectSelection {
  QN_PageView* pageView = nullptr;  // null: nothing is selected
  QN_PageTextSource source;
};

}  // namespace host
