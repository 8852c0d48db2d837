// Which MCIDs of a document are free.
#pragma once

#include <cstdint>
#include <unordered_map>

#include "platform/interface/types.h"

namespace lumarch {

/// Remembers the MCIDs of each list of page objects, so that a list is looked through once and not for every edit. It
/// is kept in the document's record.
class FreeMCIDs {
 public:
  explicit FreeMCIDs(QPD_Document* document) : document_(document) {}

  /// Returns an MCID that neither the content of the list nor the structure tree uses, and another one with each call.
  int Take(QPD_Page* page, QPD_PageObjectHolder* list);

 private:
  struct Known {
    int last = -1;
    /// The position of an object that stood in the list then. It is gone when the page was read anew.
    uint64_t witness = 0;
  };

  QPD_Document* document_;
  std::unordered_map<QPD_PageObjectHolder*, Known> lists_;
};

}  // namespace lumarch
