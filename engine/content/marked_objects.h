// The marked content of a page: which objects the references of the structure tree stand for.
#pragma once

#include <map>
#include <utility>
#include <vector>

#include "engine/content/marked_content.h"

namespace lumarch {

/// Finds the objects of a reference, those in forms too. A form that is painted within marked content belongs to it
/// with all that it holds, unless the structure tree knows the marks in the form.
class MarkedObjects {
 public:
  /// Reads a parsed page as it is now.
  explicit MarkedObjects(QPD_Page* page);

  /// In the order of painting; empty for content that is not on the page.
  const std::vector<PlacedObject>& Find(QPD_MarkedContentRef* reference) const;

 private:
  /// The dictionary of the page or form that has the mark, and the MCID.
  using Key = std::pair<QPD_Dictionary*, int>;

  void AddList(QPD_PageObjectHolder* list, const FloatMatrix& toPage, const Key& around);

  QPD_Dictionary* page_;
  std::map<Key, std::vector<PlacedObject>> objects_;
  /// The marks in forms, by MCID alone: references may leave out which form they mean.
  std::map<int, Key> inForms_;
  int visited_ = 0;
};

}  // namespace lumarch
