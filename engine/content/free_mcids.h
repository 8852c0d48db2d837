// Which MCIDs of a document are free.
#pragma once

#include <cstdint>
#include <unordered_map>

#include "platform/interface/types.h"

namespace lumarch {

/// A part of the document's record. Each list of page objects is looked through once, not for every edit.
class FreeMCIDs {
 public:
  explicit FreeMCIDs(QPD_Document* document) : document_(document) {}

  /// An MCID that neither the content of the list nor the structure tree uses. Each call answers another one.
  int Take(QPD_Page* page, QPD_PageObjectHolder* list);

 private:
  struct Known {
    int last = -1;
    /// The position of an object that stood in the list then. A page that is read anew has others.
    uint64_t witness = 0;
  };

  QPD_Document* document_;
  std::unordered_map<QPD_PageObjectHolder*, Known> lists_;
};

}  // namespace lumarch
