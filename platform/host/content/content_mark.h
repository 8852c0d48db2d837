// One marked-content sequence of a content stream, BDC ... EMC or BMC ... EMC.
//
// All objects inside a sequence share its item, and equal items mean "the same sequence". Two neighbouring sequences
// with equal tag and properties are two items. Editing an item changes the sequence for all its objects.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/interface/types.h"

struct QPD_ContentMarkItem {
  enum ParameterType { kNone = 0, kNamed = 1, kInline = 3 };

  std::string tag;

  ParameterType Parameters() const { return parameters_; }
  /// The property dictionary, null when there is none. A named one stands in the resources, where other sequences may
  /// share it.
  QPD_Dictionary* Properties() const;
  /// The "MCID" of the properties, -1 when there is none.
  int Mcid() const;

  /// Gives the sequence a property dictionary of its own, a copy of the given one; null takes the properties away.
  void SetProperties(QPD_Dictionary* properties);

  /// An independent sequence with the same tag and properties.
  std::shared_ptr<QPD_ContentMarkItem> Copy() const;
  bool HasSameContent(const QPD_ContentMarkItem& other) const;

 private:
  ParameterType parameters_ = kNone;
};

namespace host {

using MarkItem = std::shared_ptr<QPD_ContentMarkItem>;
using MarkItems = std::vector<MarkItem>;
/// The sequences around an object, outermost first. Null for an object without marks. Shared between objects and never
/// changed in place.
using MarkList = std::shared_ptr<const MarkItems>;

/// The MCID of the innermost item that has one, -1 when none has.
int McidOf(const MarkList& marks);
bool HasTag(const MarkList& marks, std::string_view tag);

}  // namespace host
