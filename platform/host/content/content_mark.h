// Marked-content sequences as page objects see them.
//
// An item is one BDC ... EMC (or BMC ... EMC) sequence of a content stream; all objects inside it share the item, and
// equal items mean "the same sequence". A mark is the list of items around an object, outermost first.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/interface/types.h"

struct QPD_ContentMarkItem {
  std::string tag;
  /// 0 no properties, 1 a named property list of the resources, 3 a dictionary written in place.
  int parameterType = 0;
  /// Property dictionary; for type 1 the one in the resources, which other sequences may share.
  QPD_Dictionary* properties = nullptr;
  /// Resource name of type 1.
  std::string name;

  /// The "MCID" of the properties, -1 when there is none.
  int Mcid() const;
};

namespace host {

using MarkItem = std::shared_ptr<QPD_ContentMarkItem>;
using MarkItems = std::vector<MarkItem>;
/// Null for an object without marks. Shared between objects and never changed in place.
using MarkList = std::shared_ptr<const MarkItems>;

/// The MCID of the innermost item that has one, -1 when none has.
int McidOf(const MarkList& marks);

}  // namespace host
